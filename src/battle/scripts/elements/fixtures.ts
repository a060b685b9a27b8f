/** Elements that show the state that the server sends. */

import type { DisplayComp } from '#battle/comps/DisplayComp'
import { SceneElementNode } from '#battle/comps/nodes'
import type { SceneElementComp } from '#battle/comps/SceneElementComp'
import { registerScripts } from '#battle/context/ScriptDefine'
import {
  SCENEELEMENT_COFFIN_STATUS as Coffin,
  SCENEELEMENT_FLAME_STATUS as Flame,
  SCENEELEMENT_LIGHT_STATUS as Light,
  SceneElementDropType,
} from '#battle/define/BattleEnums'
import { EntitySubType } from '#battle/define/EntityType'
import type { EffectEntity } from '#battle/ecs/CoreEntity'
import { Animator, ElementScript, ONCE } from '#battle/scripts/elements/ElementScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { OneShotScript } from '#battle/scripts/OneShotScript'
import { passedTime } from '#common/BattleTime'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/** Copies the record of its table cell into the element's `DisplayComp`. */
export class sceneElement_0001 extends OneShotScript<Partial<DisplayComp>, unknown, EffectEntity> {
  protected run(): void {
    const { displayComp: display } = this.m_pEntity
    const { layer, addInBg } = display
    Object.assign(display, this.m_pParam)
    // The element faces its old way and lies on its old layer already.
    if (this.m_pParam.angle !== undefined) display.mustAngle = this.m_pParam.angle
    this.m_pCreator.changeLayer(display, layer, addInBg)
  }
}

/** Does nothing. Tables name it. */
export class sceneElement_1001 extends ElementScript {}

/** The longest times until the first and the next flicker in ms, the lowest intensity, and its rise in each update. */
const FLICKER = { first: 4000, next: 600, least: 0.8, recovery: 0.07 }

/** A lit lamp flickers. */
export class sceneElement_2001 extends ElementScript {
  private untilDipMs = Math.random() * FLICKER.first

  protected override step(sliceMs: number): boolean {
    const { skin } = this
    const { pointViewComp: light, sceneElementComp: state } = this.m_pEntity
    if (!light || state?.status === Light.DARK || !(skin instanceof AniDbSkin && skin.getSlot('glow'))) return false
    light.intensityScale = Math.min(1, light.intensityScale + FLICKER.recovery)
    this.untilDipMs -= sliceMs
    if (this.untilDipMs > 0) return false
    light.intensityScale = FLICKER.least + (1 - FLICKER.least) * Math.random()
    this.untilDipMs = Math.random() * FLICKER.next
    return false
  }
}

/** A candle's flame. Its colour changes only after it has gone out. */
export class sceneElement_2003 extends ElementScript<{ effect_list: [green: number, yellow: number] }> {
  private readonly flame = new HeldEffect()

  protected override step(): boolean {
    const status = this.m_pEntity.sceneElementComp?.status
    if (status === undefined) return true
    const id = this.m_pParam.effect_list[status === Flame.green ? 0 : 1]
    if (status === Flame.none) this.flame.remove()
    else if (id && !this.flame.isWanted) this.flame.create(id, { source: this.m_pEntity })
    return false
  }

  protected override release(): void {
    this.flame.remove()
  }
}

/** A coffin. It glows while it is closed and its candle burns green. Its opening animation depends on its content. */
export class sceneElement_2004 extends ElementScript<{ effect_id: number }> {
  private readonly glow = new HeldEffect()
  private readonly animator = new Animator()
  private candleKey = ''

  protected override step(): boolean {
    const state = this.m_pEntity.sceneElementComp
    if (!state) return false
    const flame = state.status === Coffin.OPEN ? Flame.none : this.candle(state)?.status
    if (flame === Flame.none) this.glow.remove()
    else if (flame === Flame.green && !this.glow.isWanted) this.glow.create(this.m_pParam.effect_id, { source: this.m_pEntity })
    this.animate(state)
    return false
  }

  protected override release(): void {
    this.glow.remove()
  }

  private animate({ status, dropData }: SceneElementComp): void {
    const { animator, skin } = this
    if (status === Coffin.CLOSE) animator.switchTo(skin, 'idle')
    if (status !== Coffin.OPEN) return
    if (dropData) animator.switchTo(skin, dropData.dropType === SceneElementDropType.monster ? 'open1' : 'open2', ONCE)
    else animator.switchTo(skin, 'play')
  }

  private candle({ typeData }: SceneElementComp): SceneElementComp | undefined {
    for (let node = this.m_pCreator.getNodeList(SceneElementNode).head; node && !this.candleKey; node = node.next) {
      if (node.entity.subType === EntitySubType.LaZu && node.entity.id === typeData.candleId) this.candleKey = node.entity.key
    }
    return this.m_pCreator.getEntity(this.candleKey)?.sceneElementComp
  }
}

/** Plays the animation of the last entry whose `time`, in ms since the element's creation, has passed. */
export class sceneElement_3005 extends ElementScript<{ timeList: { time: number; aniName: string }[] }> {
  private readonly animator = new Animator()

  protected override step(): boolean {
    const { timeList } = this.m_pParam
    const age = passedTime() - (this.m_pEntity.sceneElementComp?.createTime ?? 0)
    let last = timeList.length - 1
    while (last >= 0 && timeList[last].time >= age) last--
    if (last >= 0) this.animator.switchTo(this.skin, timeList[last].aniName)
    return false
  }
}

registerScripts({ sceneElement_0001, sceneElement_1001, sceneElement_2001, sceneElement_2003, sceneElement_2004, sceneElement_3005 })
