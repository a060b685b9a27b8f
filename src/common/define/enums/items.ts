/** `type` of the item table. */
export enum ItemType {
  USUAL = 1,
  EQUIP,
  BATTLE,
}

/** `subType` of the item table. Equipment lies from `Dao` to `ShuJudge`. */
export enum ItemSubType {
  Money = 1,
  /** Equipment of humans: common, then of one role. */
  Dao = 2,
  ShuFive = 3,
  /** Equipment of ghosts: common, then of one role. */
  Gui = 4,
  ShuJudge = 5,
  /** Props that humans take into a battle. */
  DaoJu = 6,
  /** Props that ghosts take into a battle. */
  GuiJu = 7,
  BattleItem = 8,
  MoneyBag = 9,
  Gift = 10,
  ShuJudgeUpgradeCard = 11,
  SKIN = 12,
  SkinPiece = 13,
  RolePiece = 14,
  RoleExperienceCard = 15,
  SkinExperienceCard = 16,
  ExclusiveExpBook = 17,
  /** Copies the level of one role to another. */
  DjfzCard = 18,
  ShuFiveUpgradeCard = 19,
  LimitCntBag = 20,
  /** Coupons. */
  Quan = 21,
  Title = 22,
  Head = 23,
  HeadFrame = 24,
  ChatBubble = 25,
  FlowView = 26,
  Customize = 27,
  Other = 28,
}

/** The sub-types of equipment by what they are for. */
export enum EquipType {
  HUMAN_BASE = 2,
  HUMAN_SKILL = 3,
  GHOST_BASE = 4,
  GHOST_SKILL = 5,
}

/** Also the levels of talents. */
export enum ItemQuality {
  White = 1,
  Green,
  Blue,
  Purple,
  Orange,
}

/** Text colours of the qualities on dark ground. */
export enum ItemQualityColor {
  colorWhite = '#FFFFFF',
  colorGreen = '#B9F5AE',
  colorBlue = '#9FDCFF',
  colorPurple = '#E3B9FF',
  colorOrange = '#FFDB8F',
}

/** `pageType` of the item table: whose items they are. */
export enum ItemPageType {
  FiveEle = 1,
  Judge,
  Other,
}

/** What lists of items are filtered by. */
export enum ItemFilterType {
  TYPE = 1,
  SUBTYPE,
  ROLE,
  EUIPPED,
  UN_EQUIP,
  EUIPPED_ON_ROLE,
  UN_EQUIP_ON_ROLE,
}

export enum SortType {
  DESCENDING = 1,
  INCREASE,
}
