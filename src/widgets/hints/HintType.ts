/** Kinds of the lobby's hints; each has one component for the run. */
export enum HintType {
  Chating,
  ExpCard,
  SkinCard,
  DoubleExpCard,
  /** Only a cell that other hints may hold. */
  LevelReward,
  PassCheckExp,
  SendGift,
  GiftAnnounce,
  Customize,
}
