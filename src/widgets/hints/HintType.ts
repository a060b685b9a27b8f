/** Kinds of the lobby's hints. Each has one component, which is reused. */
export enum HintType {
  Chating,
  ExpCard,
  SkinCard,
  DoubleExpCard,
  /** An item cell that other hints contain; never shown alone. */
  LevelReward,
  PassCheckExp,
  SendGift,
  GiftAnnounce,
  Customize,
}
