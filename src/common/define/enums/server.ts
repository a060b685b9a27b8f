/** Why a server ended the connection, as its push "onKick" says; also why the client gave it up itself. */
export enum KICK_TYPE {
  GAME_OVER = 1,
  NO_BATTLE_OBJ,
  GM_SEAL,
  GM_KICK,
  MAINTAIN,
  RECONNET,
  RECONNET_FAIL,
  LOGIN_ERROR,
  MULTIPLE_LOGIN,
  ANTI_ADDICTION,
}

/** Codes with which the connector refuses a login. */
export enum LOGIN_ERROR_CODE {
  ERROR = 1,
  /** The account is signed in elsewhere. */
  OUT_OFF_TOWN,
  FREEZED,
  BE_KICK,
}

/** How far a battle is on the server, in order. */
export enum BATTLE_STATUS {
  WAIT_USER_LOGIN = 1,
  LOADING,
  /** The opening pass plays. */
  WAIT_USER_REQUEST_START,
  RUNNING,
  /** A settlement with any other status ends the battle only for its receiver. */
  ENDED = 6,
}

/** How a battle is reached: directly, or through a connector of its own. */
export enum ClientBattleType {
  battleConnector = 1,
}

export enum RECONNECT_FAIL_TYPE {
  roomConnectFail = 1,
}

/** Websocket, or KCP, which only phone hosts offer. */
export enum ScoketType {
  tcp = 1,
  udp = 2,
}

/** The network that a phone host sends everything through; the host speaks these words. */
export enum ForceNetType {
  none = 'none',
  wwan = 'wwan',
}

/** Platforms by the id that the channel gives, which is a text. */
export enum PlatformID {
  LumoTarn = 176,
  pindle = 177,
}

/** Sent with the gate login when a tester has chosen. */
export enum SelectServerPlatformType {
  None,
  Android,
  IOS,
}

/** From this privilege on a user is a game manager. */
export enum PRIVILEGE {
  G_MANAGE = 1,
}

/** Features that game managers can close while the game runs. */
export enum FUNCTION_SWITCH {
  CHAT = 1,
  RENAME,
  RANKING,
  ACTIVITY_4,
  GAME_BARRAGE_VOICE,
  ROOM_VOICE,
  GAME_VOICE,
}

/** Anomalies that the client reports by number. */
export enum ClientBugAppearEnum {
  BUG_XX_21803 = 21803,
}
