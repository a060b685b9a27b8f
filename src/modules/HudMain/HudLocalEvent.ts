/** Events on the lobby's own bus. */
export const HudLocalEvent = {
  /** A hint has slid in. */
  HINT_MOVE_COMPLETE: 'HINT_MOVE_COMPLETE',
} as const
