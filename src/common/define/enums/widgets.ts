/** Buttons of an alert, as bits, and the one that was pressed. */
export enum AlertBtnType {
  NONE = 0,
  SURE = 1,
  CANCEL = 2,
}

/** One horizontal and one vertical bit combine; an axis without a bit is centred. */
export enum AlignType {
  CENTER = 0,
  H_LEFT = 1,
  H_RIGHT = 2,
  V_TOP = 4,
  V_BOTTOM = 8,
  H_CENTER = 16,
}

/** How a picture is fitted to its box. */
export enum FixType {
  NONE,
  FIX_WIDTH,
  FIX_HEIGHT,
  /** Whole, with borders where the proportions differ. */
  SHOW_ALL,
  /** Covers the box, cut off where the proportions differ. */
  NO_BORDER,
}

/** Backgrounds that many windows share: items of "commui". */
export enum CommBgType {
  DEFAULT = 'CommBg',
  PAGE = 'CommPageBg',
}

/** Pages of the badge's controller "type". */
export enum RedDotType {
  NONE,
  EXCLAM,
  TEXT,
}

/** Rows of the red-dot table. */
export enum RedDotId {
  Role = 1,
  Box,
  Customize,
  FAQ,
  Mail,
  PassCheck,
  FirstCharge,
  MonthCard,
  ActivityCenter,
  NewPlayerTask,
  RewardGuide,
  AdvancedTest,
  UpgradeEquip,
  Survey,
  Trailer,
  WeekendGift,
  AdvancedGift,
  Activity29,
  Activity30,
  Activity33,
  Activity34,
  NeiCeZhuanShu,
}

/** Short toasts: items of "commui". */
export enum BLACK_TIPS_TYPE {
  ATLAS_FONT = 'BlackTipsAtlasFont',
  GAME = 'BlackTipsGame',
  LOBBY = 'BlackTipsLobby',
}

/** Bitmap fonts of the battle's toasts. */
export enum FuiBMF {
  ExchangePropFnt = 'ExchangePropFnt',
  HighlightFiveFnt = 'HighlightFiveFnt',
}

/** Kinds of scene sprites; ordinary ones have 0. */
export enum DisplayComType {
  PARTICLE = 1,
}

/** The place in which a player's decorative background is shown, which decides its layout. */
export enum FlowViewInMode {
  decorate = 'decorate',
  matchLoad = 'matchLoad',
  match5v1 = 'match5v1',
  battlegroundSingle = 'battlegroundSingle',
  battleground = 'battleground',
  customRoom = 'customRoom',
  huntingRoom = 'huntingRoom',
  settlement = 'settlement',
}

export enum BIG_BG_RES {
  BgTown = 'BgTown',
}

export enum mainDefine {
  mainBg = 'mainBg',
}
