/** Particle emitters that scripts control. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { Vector2 } from '#battle/geometry/Vector2'
import { EffectScript } from '#battle/scripts/effect/EffectScript'
import { BattleParticleCom } from '#battle/skins/BattleParticleCom'
import type { Vec2 } from '#platform/util/geometry'

/** Particles a second. */
const WALKING_RATE = 3
const RUNNING_RATE = 6
const ENDLESS = -1

/** The effect's emitter; undefined until its file has been loaded. */
function emitterOf({ displayComp: { content } }: EffectEntity): BattleParticleCom['particleSystem'] {
  if (!(content instanceof BattleParticleCom)) return null
  content.setCustom(true)
  return content.particleSystem?.custom ? content.particleSystem : null
}

/** Leaves that whirl up while the viewed role moves through grass. */
class effect_1011 extends EffectScript {
  protected override step(): boolean {
    const emitter = emitterOf(this.m_pEntity)
    const role = CombatApi.viewEntity
    if (!emitter || !role?.isRole()) return false
    const { roleMoveComp: move, positionComp: place } = role
    const stirs = move.isMove && CombatApi.sceneProxy.isInGrass(place.sceneX, place.sceneY) !== 0
    // An emitter removes itself at the end of its duration, so it is only paused by its rate.
    emitter.duration = ENDLESS
    emitter.emissionRate = stirs ? (move.isRunning ? RUNNING_RATE : WALKING_RATE) : 0
    return false
  }
}

const turnedOffset = { x: 0, y: 0 }

/** The particles and the effect's `offset` turn with the display. */
class effect_1012 extends EffectScript<{ offset: Vec2 }> {
  protected override step(): boolean {
    const { displayComp, positionComp: place } = this.m_pEntity
    const emitter = emitterOf(this.m_pEntity)
    const clockwise = -displayComp.angle
    if (emitter) emitter.startSpin = emitter.endSpin = clockwise
    Vector2.rotateAroundOrigin(this.m_pParam.offset, CombatMath.deg2Rad(clockwise), false, turnedOffset)
    place.moveTo(place.x + turnedOffset.x, place.y + turnedOffset.y)
    return false
  }
}

registerScripts({ effect_1011, effect_1012 })
