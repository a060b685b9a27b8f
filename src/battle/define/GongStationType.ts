/** What the altar's panel shows. */
export enum GongStationType {
  None,
  UnableSacrifice,
  SacrificeCD,
  SacrificeEvent,
  BuffEvent,
  GhostBoyEvent,
  GhostOldManEvent,
  AnswerFiveTips,
  AnswerLocation,
}
