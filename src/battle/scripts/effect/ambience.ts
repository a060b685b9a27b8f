/** Light, colour and sound of effects. */

import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { playSound } from '#battle/context/sounds'
import { LightMgr } from '#battle/light/LightMgr'
import type { MyLight } from '#battle/light/MyLight'
import { EffectScript } from '#battle/scripts/effect/EffectScript'
import { ShaderDefine } from '#common/define/ShaderDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Color } from '#platform/util/Color'
import { MusicConfig } from '#tables/readers/MusicConfig'

const TEST_LIGHTS = [
  { dx: 0, range: 90 },
  { dx: -35, range: 80 },
  { dx: -70, range: 60 },
  { dx: -105, range: 40 },
  { dx: -120, range: 30 },
]
const TEST_INTENSITY = 2
const SWAY = 10
const EASING_SECONDS = 0.4
/** A sound is played when the listener is this far inside its range, where it can be noticed. */
const RANGE_MARGIN = 50

/** For tests of the lights: a row of moving lights at the viewer, until the list of lights is rebuilt. */
class effect_1003 extends EffectScript {
  /** The places are kept here, because lights are pooled. */
  private places: MyLight['pos'][] = []
  private seconds = 0

  protected override start(): boolean {
    const { x, y } = CombatApi.viewEntity?.positionComp ?? this.m_pEntity.positionComp
    const white = new Color(255, 255, 255, 255)
    this.m_pEntity.positionComp.moveTo(x, y)
    this.places = TEST_LIGHTS.map(({ dx, range }) => LightMgr.inst.addLight(white, { x: x + dx, y }, range, TEST_INTENSITY, false).pos)
    return false
  }

  protected override step(sliceMs: number): boolean {
    this.seconds += sliceMs / 1000
    for (let i = 0; i < this.places.length; i++) this.places[i].x += SWAY * Math.sin(this.seconds)
    return false
  }
}

/** Eases a value to 1 while the effect moves, and to 0 while it doesn't. */
class effect_1004 extends EffectScript {
  readonly motion = { value: 1 }
  private isMoving = true
  private lastX = 0
  private lastY = 0
  private easing: { stop(): void } | undefined

  protected override start(): boolean {
    this.hasMoved()
    return false
  }

  protected override step(): boolean {
    if (this.hasMoved() === this.isMoving) return false
    this.isMoving = !this.isMoving
    this.easing?.stop()
    const value = Number(this.isMoving)
    this.motion.value = 1 - value
    this.easing = CombatApi.scope.tween(this.motion).to(EASING_SECONDS, { value }, { easing: 'sineInOut' }).start()
    return false
  }

  protected override release(): void {
    this.easing?.stop()
  }

  /** Whether the entity has moved since the last call. */
  private hasMoved(): boolean {
    const { sceneX, sceneY } = this.m_pEntity.positionComp
    const hasMoved = sceneX !== this.lastX || sceneY !== this.lastY
    this.lastX = sceneX
    this.lastY = sceneY
    return hasMoved
  }
}

/** Gives the effect the colour `color` when there is a hopping corpse in the battle. */
class effect_1018 extends EffectScript<{ color: string }> {
  protected override step(): boolean {
    const material = this.m_pEntity.displayComp.content.materialVariant
    if (!material?.name.includes(ShaderDefine.changeColor) || !CombatApi.battleProxy.hasJiangShi) return false
    material.setProperty('mainColor', Color.fromHex(this.m_pParam.color))
    return true
  }
}

/** Plays a sound once, when the viewed role comes near. */
class effect_1019 extends EffectScript<{ musicId: number }> {
  private squaredReach = 0

  protected override start(): boolean {
    const sound = MusicConfig.inst.getTypeData(this.m_pParam.musicId)
    if (sound) this.squaredReach = (sound.soundRange - RANGE_MARGIN) ** 2
    return !sound
  }

  protected override step(): boolean {
    const source = this.m_pEntity
    if (!GlobalValue.gameStart || GlobalValue.isInSettlement) return false
    if (CombatMath.getDistance(CombatApi.viewEntity?.positionComp, source.positionComp) >= this.squaredReach) return false
    playSound(this.m_pParam.musicId, { source, ignoreDistance: !!source.effectComp?.typeData.noLimitPx, checkHidden: true, reuse: false })
    return true
  }
}

registerScripts({ effect_1003, effect_1004, effect_1018, effect_1019 })
