/** Kinds of the lobby's hints; each has one component for the run. */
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
