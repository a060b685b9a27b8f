/**
 * How far beside its source something is shown. `offsetY` counts upwards, as the effect table does: what belongs over a figure has its height, not the
 * negative of it. Places in the scene count downwards.
 */
export interface SceneOffset {
  /** To the right. */
  offsetX?: number
  /** Up. */
  offsetY?: number
}
