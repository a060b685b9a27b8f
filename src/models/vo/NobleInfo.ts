/** A player's VIP record. */
export interface NobleInfo {
  /** 0: none. */
  level?: number
  hisLevel?: number
  exp?: number
  /** What the player hides of it, see `HIDE_TYPE`. */
  setUp?: number
}
