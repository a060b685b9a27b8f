/** Arrows around the ghost that point at a coffer which is being opened. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { Held } from '#battle/ecs/Held'
import { EffectScript, setTransparent } from '#battle/scripts/effect/EffectScript'
import { skeletonOf } from '#battle/scripts/pointing'
import { Log } from '#common/Log'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { ON_ANI_PLAY_COMPLETE } from '#widgets/skins/AniDbSkin'

/** The arrow's distance from the ghost, and the distance within which it is hidden. */
const _RADIUS = 240
const _HIDE_DIST = 360
/** The pictures were drawn for these rounded values. */
const FULL_TURN = 6.283
const UPWARDS = 4.712

abstract class CofferPointer extends EffectScript {
  protected readonly coffer = new Held()
  /** The coffer's opened stages when the pointer was created. */
  protected openCount = 0
  protected skin: AniDbSkin | undefined

  protected get isOpening(): boolean {
    return this.coffer.entity?.boxComp?.isOpening ?? false
  }

  protected abstract onArmatureInited(skin: AniDbSkin): void

  /** Returns whether the pointer has ended. */
  protected abstract animate(skin: AniDbSkin): boolean

  protected override start(): boolean {
    const box = this.coffer.hold(this.m_pExData.boxEntity)?.boxComp
    this.openCount = box?.openCount ?? 0
    return !box
  }

  protected override step(): boolean {
    if (!this.skin) {
      this.skin = skeletonOf(this.m_pEntity)
      if (!this.skin) return false
      this.onArmatureInited(this.skin)
    }
    return this.animate(this.skin)
  }

  protected colourSlots(skin: AniDbSkin, names: string[]): void {
    const color = this.coffer.entity?.boxComp?.color ?? 0
    for (const slot of names.map((name) => skin.getSlot(name))) if (slot) slot.displayIndex = color - 1
  }

  /** Puts the pointer between source and coffer, and turns the bone. Returns their distance, or NaN if one of them was removed. */
  protected aim(skin: AniDbSkin, boneName: string): number {
    const myPos = this.source?.positionComp
    const boxPos = this.coffer.entity?.positionComp
    if (!myPos || !boxPos) {
      Log.w(`${this.scriptName}.updatePos`, `myPos: ${!!myPos}, boxPos: ${!!boxPos}`)
      return Number.NaN
    }
    const dx = boxPos.sceneX - myPos.sceneX
    const dy = boxPos.sceneY - myPos.sceneY
    const distance = Math.sqrt(dx * dx + dy * dy)
    const share = distance === 0 ? 0 : Math.min(_RADIUS, Math.floor(distance / 2)) / distance
    const follow = this.m_pEntity.followComp
    if (follow) {
      follow.disX = dx * share
      follow.disY = dy * share
    }
    const bone = skin.armature?.getBone(boneName)
    if (bone && distance !== 0) {
      const turn = Math.acos(-dx / distance)
      bone.offset.rotation = (dy < 0 ? FULL_TURN - turn : turn) - UPWARDS
      bone.invalidUpdate()
    }
    return distance
  }
}

function numbered(name: string, count: number): string[] {
  return Array.from({ length: count }, (_, i) => `${name}${i + 1}`)
}

/** A pointer with three animations for each stage: "2start", "2loop", "2end". */
class effect_1009 extends CofferPointer {
  private isShown = false
  private part: 'start' | 'loop' | 'end' | undefined

  protected override start(): boolean {
    setTransparent(this.m_pEntity, this.scriptName, true)
    return super.start()
  }

  protected onArmatureInited(skin: AniDbSkin): void {
    this.colourSlots(skin, ['bg', 'arrow', ...numbered('opened', this.openCount + 1)])
    skin.node.on(ON_ANI_PLAY_COMPLETE, this.onAnimComplete, this)
  }

  protected animate(skin: AniDbSkin): boolean {
    if (this.isRemoveMySelfEntity) return true
    const distance = this.aim(skin, 'arrowBone')
    if (this.isShown ? distance < _HIDE_DIST : distance >= _HIDE_DIST) {
      this.isShown = !this.isShown
      setTransparent(this.m_pEntity, this.scriptName, false)
      this.play(this.isShown ? 'start' : 'end')
    }
    if (this.isOpening) return false
    if (!this.isShown) this.removeEntity()
    else if (this.part !== 'end') this.play('end')
    return false
  }

  protected override release(): void {
    this.skin?.node.off(ON_ANI_PLAY_COMPLETE, this.onAnimComplete, this)
    setTransparent(this.m_pEntity, this.scriptName, false)
  }

  private onAnimComplete(): void {
    if (this.part === 'start') this.play('loop')
    else if (this.part === 'end' && this.isShown) this.removeEntity()
  }

  private play(part: 'start' | 'loop' | 'end'): void {
    this.part = part
    this.skin?.play(`${this.openCount + 1}${part}`, part === 'loop' ? -1 : 1)
  }
}

/** Times in the animation of `effect_1020`, in ms. */
const LOOP_START = 330
const LOOP_END = 830
const CLOSED = 930
const NEARLY_OVER = 50

/** A pointer with one animation for each stage. Its middle part is repeated during the opening. */
class effect_1020 extends CofferPointer {
  protected override start(): boolean {
    if (super.start()) return true
    this.outlastAnimation(true)
    this.playFrom(0)
    return false
  }

  protected override release(): void {
    this.outlastAnimation(false)
  }

  protected onArmatureInited(skin: AniDbSkin): void {
    this.colourSlots(skin, numbered('type', 3 + this.openCount))
  }

  protected animate(skin: AniDbSkin): boolean {
    const distance = this.aim(skin, 'root')
    const time = skin.currentTime()
    const isOver = skin.playComplete() || skin.getTotalTime() - time <= NEARLY_OVER
    if (!this.isOpening) {
      if (time >= LOOP_END || this.m_pEntity.effectComp?.willEnd || !skin.animationState) return isOver
      this.playFrom(LOOP_END)
    } else if (distance < _HIDE_DIST) {
      if (time < LOOP_END) this.playFrom(LOOP_END)
      else if (isOver) setTransparent(this.m_pEntity, this.scriptName, true)
    } else {
      setTransparent(this.m_pEntity, this.scriptName, false)
      if (time > LOOP_END) this.playFrom(time >= CLOSED ? 0 : LOOP_START)
    }
    return false
  }

  private outlastAnimation(isOn: boolean): void {
    const { effectComp } = this.m_pEntity
    if (effectComp) effectComp.outlastsAnimation = isOn
  }

  private playFrom(ms: number): void {
    const state = this.m_pEntity.displayComp.content.play(`ani${this.openCount}`, 1)
    if (state) state.currentTime = ms / 1000
  }
}

registerScripts({ effect_1009, effect_1020 })
