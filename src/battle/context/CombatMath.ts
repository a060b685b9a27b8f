/** A place in the scene, as `PositionComp` has it. */
export interface ScenePlace {
  readonly sceneX: number
  readonly sceneY: number
}

/** Figures and pointers are drawn pointing up. The server rounds the quarter turn like this, too. */
const QUARTER_TURN = 1.57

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

/** The display angle of what points in a direction in radians. */
export function angleOfRadian(radian: number): number {
  return -CombatMath.rad2Deg(radian + QUARTER_TURN)
}

/** The direction in radians of an aiming arrow, whose rotation is in degrees. */
export function radianOfArrow(rotation: number): number {
  return CombatMath.deg2Rad(rotation) - QUARTER_TURN
}
