/** Chat channels, and the pages of their tabs; no tab is -1. */
export enum ChatingType {
  WorldChannel,
  PrivateChannel,
  GiftChannel,
  RoomChannel,
  WinChannel,
  LittleCircle,
}

/** `chatType` of a line in the world channel; a plain line may have none. */
export enum ChatContentType {
  MSG,
  CONVENE,
  NOTICE,
  /** Made by the client itself, never sent. */
  FRIENDWIN,
  SHARE,
}

/** `type` of a line that is sent to the world channel: convene calls go as `difPid`. */
export enum WORLD_CHAT_TYPE {
  all = 1,
  difPid,
}

/** What a card in the world channel shows. */
export enum ShareType {
  TITLE = 1,
  ACHIEVEMENT,
  EQUIP,
  ACTIVITY,
}

/** What a player refuses or hides: flag n is bit n - 1 of `friendIndex`. */
export enum FRIENDINDEX {
  /** Room invitations of strangers. */
  FORBIDINVITE = 1,
  HIDECOMBATGAIN,
  FORBIDFOLLOWED,
  /** Spectators. */
  FORBITLOOKON,
  /** Private messages of strangers. */
  FORBITMSG,
  FORBIDRECOMMEND,
  FORBIDDETAIL,
  SMALLCIRCLEINVITE,
}

/** What a convene line in the world channel shows of its sender. */
export enum ConveneShowType {
  EMPTY,
  SHOW_DAN,
  EQUIP_FINISH,
}

/** The screen from which a gift is sent. */
export enum SEND_GIFT_TYPE {
  Game = 1,
  Audience,
  Friend,
  Settlement,
  Chat,
  Ranking,
  ReturnGift,
}

/** Whether a complaint is sent during a battle; `type` of the reason table. */
export enum ComplainType {
  IN_BATTLE = 1,
  NOT_IN_BATTLE,
}

/** The author of the words that a complaint is about. */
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

/** Pages of the friend window, which takes one as its start record. */
export enum FriendPage {
  follows,
  fans,
  find,
  black,
  likes,
  /** No page is shown yet, so any page is a change. */
  none,
}
