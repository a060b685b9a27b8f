/** The VIP badge on the small heads of circles. */
export const SMALL_BADGE = { scaleX: 0.35, scaleY: 0.35, pos: { x: 6, y: 8 } }
