/** Pages of the game-manager module, which shows the notices of a gag or a seal to players, too. */
export enum GmTap {
  dismissRoomTap = 1,
  roomListTap,
  searchUserTap,
  banSpeakTap,
  sealOrBanUserTap,
  sealAccountTap,
  warnTap,
  complainTap,
}

/** Actions of game managers; `type` of their reasons in the table. */
export enum GmType {
  GM_WARN = 1,
  GM_KICK_GAME,
  /** Ends a room. */
  GM_JIANSAN,
  /** Gags. */
  GM_BAN,
  /** Closes an account. */
  GM_SEAL,
}

/** What the page `warnTap` does, its `subIdx`. `dismissRoomTap` opens the last one. */
export enum GmMeasure {
  Warn,
  Kick,
  Dismiss,
}

/** The notice that the page `sealOrBanUserTap` shows, its `subIdx`. */
export enum PenaltyNotice {
  LiftGag,
  Sealed,
  Gagged,
  LiftSeal,
}
