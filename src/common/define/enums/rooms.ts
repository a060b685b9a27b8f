export enum GameModeID {
  /** The ranked mode. */
  match5v1 = 1,
  free,
  NewMapAdventure,
  battleground,
  customRoom,
  hunting,
}

/** Rows of the mode-selection table. */
export enum SelectModeID {
  match5v1 = 1,
  placeGameHuman,
  battlegroundHuman,
  custom,
  hunting,
}

/** Pages of the room window's camp controller. */
export enum RoomMatchMode {
  humanMatch = 1,
  ghostMatch,
  battlegroundMoreMatch,
  battlegroundSingleMatch,
  customMatch,
  huntingMatch,
}

/** How a player comes into a team room. */
export enum enterTeamRoomType {
  Normal = 1,
  Convene,
  Invitation,
}

/** Which screen a room is created from, its `createRoomSourceID`. */
export enum CreateRoomSourceType {
  /** Free mode; the one when nothing is said. */
  ZiYouSai = 1,
  /** Trying out a role or skin. */
  ShiYong,
  /** New maps. */
  XinDiTuTanXian,
  /** Battleground. */
  DaTaoSha,
  /** Advanced trial. */
  JinJieShiLian,
  /** Hunting. */
  YouFen,
}

export enum RoomState {
  noReady = 1,
  ready,
}

export enum RoomPauseStatus {
  inRoom,
  pause,
}

export enum ONLINE_STATUS {
  ON = 1,
  OFF,
}

/** Refusals to let somebody into a room that make his invitation useless. */
export enum JOIN_ROOM_ERROR {
  GONE = 3,
  FULL = 4,
}

/** Why a room could not be left. In the first two cases the player is in no room any more. */
export enum EXIT_TEAM_ROOM_ERROR_TYPE {
  NOT_USER = 1,
  NOT_ROOM_ID,
  GAMEING,
}
