/** Kinds of the client's error reports. */
export enum ClientLogEnum {
  WAIT_USER_LOGIN = 1,
  WAIT_USER_LOAD = 2,
  WAIT_USER_REQUEST_START = 3,
  GAME_START = 4,
  GAME_OVER = 6,
  /** The state of a room contradicts itself; `RoomSubId` says how. */
  ROOM_ERROR = 7,
  /** A battle's loading bar stands still. */
  BATTLE_LOAD_BAR_NUM = 8,
  /** An uncaught error, or one that its place reports itself. */
  JS_ERROR = 9,
  ANDROID_ERROR = 10,
  /** A table lacks a row. */
  CONFIG_ERROR = 11,
  /** The seat pictures of a battle's loading screen. */
  MATCH_ERROR = 12,
  TRAINING_LOG = 13,
  DOWN_VIDEO_ERR_LOG = 14,
  /** A battle falls back from KCP to a websocket. */
  BATTLE_UDP_FAIL = 15,
  /** The connection was lost while the host forces everything through mobile data. */
  FORCENET_WWAN = 16,
}

/** What was wrong with a room. */
export enum RoomSubId {
  /** A member changed whom the screen does not show. */
  ROOM_SUB_1 = 1,
  /** A member was already ready in the data of a room. */
  ROOM_SUB_2,
  /** The room's data came while its screen was open. */
  ROOM_SUB_3,
  /** The player left while the battle module is open. */
  ROOM_SUB_4,
  /** The screen is still open after the player left. */
  ROOM_SUB_5,
  /** A member without an id has left. */
  ROOM_SUB_6,
  /** The request to leave got no reply. */
  ROOM_SUB_7,
  /** A match starts without times or without success. */
  ROOM_SUB_8,
}
