/** Turns pointers towards a place. */
import type { DisplayComp } from '#battle/comps/DisplayComp'
import type { ScenePlace } from '#battle/context/CombatMath'
import { angleOfRadian } from '#battle/context/CombatMath'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import type { Bone } from '#platform/skeleton/Bone'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Three quarters of a turn, rounded as the pictures were drawn. */
const UPWARDS = 4.71

/** The direction in radians, from 0 to a full turn; NaN if both places are the same. */
function directionTo(target: ScenePlace, from: ScenePlace): number {
  const dx = target.sceneX - from.sceneX
  const dy = target.sceneY - from.sceneY
  const radians = Math.acos(dx / Math.sqrt(dx * dx + dy * dy))
  return dy < 0 ? 2 * Math.PI - radians : radians
}

export function turnDisplay(display: DisplayComp, radians: number): void {
  if (!Number.isNaN(radians)) display.mustAngle = angleOfRadian(radians)
}

/** Returns undefined until the skeleton has been loaded. */
export function skeletonOf(effect: EffectEntity | undefined): AniDbSkin | undefined {
  const skin = effect?.displayComp.content
  return skin instanceof AniDbSkin && skin.isValidate() ? skin : undefined
}

/** Turns the whole effect, once it has a skeleton. */
export function pointEffect(effect: EffectEntity, target: ScenePlace): void {
  if (skeletonOf(effect)) turnDisplay(effect.displayComp, directionTo(target, effect.positionComp))
}

/** Turns only the arrow of a pointer. The rest stays upright. */
export class Needle {
  private bone: Bone | null | undefined
  private restRotation = 0

  point(skin: AniDbSkin | undefined, target: ScenePlace, from: ScenePlace): void {
    if (!this.bone) {
      this.bone = skin?.armature?.getBone('knowBone')
      this.restRotation = this.bone?.origin.rotation ?? 0
    }
    this.turn(directionTo(target, from) - UPWARDS)
  }

  /** Resets the arrow, because the skeleton is pooled. */
  release(): void {
    this.turn(this.restRotation)
    this.bone = undefined
  }

  private turn(rotation: number): void {
    if (!this.bone || Number.isNaN(rotation) || this.bone.origin.rotation === rotation) return
    this.bone.origin.rotation = rotation
    this.bone.invalidUpdate()
  }
}
