/** Chat channels, and the pages of their tabs; no tab is -1. */
export enum ChatingType {
  WorldChannel,
  PrivateChannel,
  GiftChannel,
  RoomChannel,
  WinChannel,
  LittleCircle,
}

/** What a convene line in the world channel shows of its sender. */
export enum ConveneShowType {
  EMPTY,
  SHOW_DAN,
  EQUIP_FINISH,
}

/** Where a gift is sent from. */
export enum SEND_GIFT_TYPE {
  Game = 1,
  Audience,
  Friend,
  Settlement,
  Chat,
  Ranking,
  ReturnGift,
}

/** Where a complaint is filed; `type` of the reason table. */
export enum ComplainType {
  IN_BATTLE = 1,
  NOT_IN_BATTLE,
}

/** Whose words are complained about. */
export enum ComplainBeType {
  PLAYER = 1,
  SYSTEM,
}

export enum CIRCLE_CHANGE_TYPE {
  create = 1,
  leave,
  enter,
  kick,
}

/** Whether a small circle announces its messages. */
export enum CircleTipType {
  noTip,
  tip,
}

/** How a spectator came into a battle, which decides where leaving it leads. */
export enum AUDIENCE_TYPE {
  TV = 1,
  FRIEND,
  CHAT_WIN,
  RECORD,
  COMMENTATOR,
  CUSTOM_AUDIENCE,
}

/** `entryType` of the request that enters a live battle. */
export enum AUDIENCE_ENTRY_TYPE {
  WINNING_STREAK = 1,
  HUMAN,
  GHOST,
  FRIEND,
}

/** Why the spectator TV recommends a player. */
export enum RECOMMEND_TYPE {
  winningStreak = 1,
}

/** What is shared; the host gets these numbers. */
export enum MEDIATYPE {
  WEB = 1,
  IMAGE,
  VIDEO,
  MUSIC,
  EMOJI,
  SCREEN,
}
