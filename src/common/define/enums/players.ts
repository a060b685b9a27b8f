export enum USER_SEX {
  NONE,
  MAN,
  WOMAN,
}

/** A friend's status. The server also sends 2 for a spectator, which no screen treats as any of these. */
export enum USER_STATUS {
  Offline = 0,
  OnlineFree = 1,
  OnlineBattle = 3,
  OnlineRoom = 4,
}

export enum USER_GAME_STATUS {
  NO_LOGIN_BATTLE = 1,
  LOGIN_BATTLE,
}

/** Positions in the user's flag text `astring`, from 1. */
export enum BYTE_DEFINE {
  FRIEND_NEW_RECOMMEND = 1,
  RECEIVE_GIFT,
}

/** Which tutorial a new player gets first. */
export enum GuideSeqType {
  HumanFirst = 1,
  GhostFirst,
}

/** Scores from which a player's credit has its name. */
export enum CreditLevel {
  average = 80,
  good = 90,
  excellent = 100,
}

export enum CreditScoreReason {
  GM = 1,
  finishGame,
  good,
  escape,
  isOnHook,
}

/** Decorations, `type` of their table. */
export enum FrameType {
  Head = 1,
  Chat = 2,
  Barrage = 3,
  ChatColor = 4,
  Flow = 5,
  paint = 7,
}

/** Kinds of customizations, and the keys under which the user's choices lie. */
export enum CustomizeType {
  moveFx = 1,
  itemFx,
  hallwayFx,
  honorTip,
  sticker,
  reviveFx,
  knockoutFx,
  sprayPaint,
}

/** Chosen for each role, or once for the player. */
export enum CustomizeUseType {
  ROLE = 1,
  PLAYER,
}

/** What the choices are kept by. */
export enum CustomizeUseSubType {
  COMM = 1,
  ITEM,
  POS,
  ROLE_TYPE,
}

/** A day's share; absent before it. */
export enum DayShareGiftStatus {
  Shared = 1,
  Received,
}

/** What VIP players can hide of their privileges: bit value - 1 of their `setUp`. */
export enum HIDE_TYPE {
  symbol = 1,
  chatColor,
  chatQipao,
  like,
  nameColor,
  danMuColor,
  /** Parts of the profile page. */
  zhuYeSkin,
}

/** What VIPs may have: rows of the table of privileges. */
export enum Privilege {
  CHAT_COLOR = 1,
  BARRAGE_COLOR,
  SYMBOL,
  EXP,
  NAME_COLOR,
  BUBBLE = 7,
  LIKE,
  HEAD_FRAME,
  BAG,
  PAINT,
}
