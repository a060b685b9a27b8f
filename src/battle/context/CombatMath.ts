/** A place in the scene, as `PositionComp` has it. */
export interface ScenePlace {
  readonly sceneX: number
  readonly sceneY: number
}

export const CombatMath = {
  deg2Rad: (degrees: number): number => (degrees * Math.PI) / 180,

  rad2Deg: (radians: number): number => (radians * 180) / Math.PI,

  /** Squared; the largest number if a position is missing. */
  getDistance(a: ScenePlace | null | undefined, b: ScenePlace | null | undefined): number {
    return a && b ? (a.sceneX - b.sceneX) ** 2 + (a.sceneY - b.sceneY) ** 2 : Number.MAX_VALUE
  },

  /** The display angle, from -90 down to -450 degrees, that turns a role standing at `from` towards `target`. */
  getNewAng(target: ScenePlace, from: ScenePlace): number {
    const radians = Math.atan2(target.sceneY - from.sceneY, target.sceneX - from.sceneX)
    return -CombatMath.rad2Deg(radians < 0 ? radians + 2 * Math.PI : radians) - 90
  },
}
