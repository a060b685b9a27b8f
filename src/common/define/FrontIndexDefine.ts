/**
 * What the server remembers for the client's screens, by position in the user's flag texts. `GlobalDefine` reads them;
 * only the server changes them, when the player handler asks for it.
 */
export const FrontIndexDefine = {
  // `frontIndex`: seen or done once and for all.
  roomHumanRuleRedPoint: 0,
  roomGhostRuleRedPoint: 1,
  firstOpenEquipIndex: 2,
  firstOpenPassCheckIndex: 3,
  hongyueEquipGuideIndex: 4,
  /** Composing good items is no longer asked about. */
  selectItemCompose: 5,
  trainningActivationOpen: 6,
  speedCardFingerTips: 7,
  customActivationOpen: 8,
  backgroundActivationOpen: 9,
  newStrategyOpen: 10,
  newMapOpen: 11,
  battlegroundRule: 12,
  huntingRule: 13,
  landingTomorrowRule: 14,
  /** Cleared again when there is a new mode or map to show. */
  showModeOrMapAn: 15,
  newMapOpen35: 16,
  match5v1ActivationOpen: 17,
  smallCircleFirstOpen: 18,
  firstOpenSpecialLoad: 19,

  // `frontDayIndex`: not to be shown again today.
  equipUpdateRedPoint: 0,
  itemUpdateIndex: 1,
  trailerIndex: 2,
  activity38index: 3,
  activity39index: 4,
} as const
