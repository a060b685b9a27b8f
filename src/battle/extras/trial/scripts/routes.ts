/** Objectives with several areas, which are marked one after the other. There can be only one at a time, because marker and arrow have fixed keys. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { ATGuideDefine } from '#battle/define/ATGuideDefine'
import { EntitySubType } from '#battle/define/EntityType'
import { heroOf } from '#battle/extras/guide/actors'
import type { HandPlace } from '#battle/extras/trial/scripts/HandHint'
import { HandHint } from '#battle/extras/trial/scripts/HandHint'
import type { Area } from '#battle/extras/trial/scripts/TrialScript'
import { isInside, TimedScript } from '#battle/extras/trial/scripts/TrialScript'
import { HeldEffect } from '#battle/scripts/HeldEffect'
import { OwnSound } from '#battle/scripts/OwnSound'
import { SoundMgr } from '#services/sound/SoundMgr'
import { listOf } from '#tables/listOf'

const MARKER = 'ATGuidePoint'
const ARROW = 'ATGuideArrow'

interface Stop extends Area {
  /** Played when the area is done. */
  soundId?: number
}

interface RouteParam {
  list?: Stop[]
  /** "num" in this text is replaced by the progress. */
  desc?: string
  /** Guide uid of the role that the arrow stays with. */
  followGuideUid?: number
  /** The introduction. It is stopped when another sound is played. */
  preSoundId?: number
}

abstract class Route<Param = unknown> extends TimedScript<Param & RouteParam> {
  private readonly marker = new HeldEffect()
  private readonly arrow = new HeldEffect()
  private done = 0

  /** Returns whether the area is done. */
  protected abstract visit(stop: Stop): boolean

  protected override start(): boolean {
    const source = heroOf(this.m_pParam.followGuideUid)
    const pointer = { source, force: MARKER, key: ARROW }
    this.marker.create(ATGuideDefine.POINT_EFFECT_ID, { key: MARKER })
    if (source) this.arrow.create(ATGuideDefine.ARROR_EFFECT_ID, pointer)
    return super.start()
  }

  protected override step(sliceMs: number): boolean {
    const { list, desc = '' } = this.m_pParam
    const stops = listOf(list)
    const isLate = this.countDown(sliceMs)
    const stop = stops.at(this.done)
    if (stop) this.mark(stop)
    if (stop && this.visit(stop)) this.done++
    this.m_pExData.descUI?.setData(desc.replace('num', this.done > 0 ? `${this.done}/${stops.length}` : ''))
    this.showTime()
    if (this.done === stops.length) return this.win()
    return isLate && this.fail()
  }

  protected override release(): void {
    this.arrow.remove()
    this.marker.remove()
  }

  protected stopIntroduction(): void {
    const { preSoundId } = this.m_pParam
    if (preSoundId) SoundMgr.instance.getPlayingAudioById(preSoundId)?.stopAllEffect()
  }

  private mark({ x, y, w, h }: Area): void {
    this.marker.entity?.positionComp.jumpTo(x + w / 2, y + h / 2)
  }
}

/** Walk into each area in turn. */
class ATGuide_1004 extends Route {
  protected visit(stop: Stop): boolean {
    if (!isInside(this.m_pEntity, stop)) return false
    if (stop.soundId) {
      this.stopIntroduction()
      SoundMgr.instance.playEffect(stop.soundId)
    }
    return true
  }
}

/** Put a trap into each area in turn. */
class ATGuide_1007 extends Route<{ skillId: number; hand?: HandPlace }> {
  private readonly hand = new HandHint()
  private readonly sound = new OwnSound()
  private wasInside = false

  protected visit(stop: Stop): boolean {
    const isThere = isInside(this.m_pEntity, stop)
    if (!isThere) this.hand.hide()
    else if (!this.wasInside) this.offerTrap()
    this.wasInside = isThere
    if (!this.m_pCreator.getEntitysBysubType(EntitySubType.Trap).some((trap) => isInside(trap, stop))) return false
    this.hand.hide()
    this.stopIntroduction()
    this.sound.stop()
    this.sound.play(stop.soundId)
    return true
  }

  protected override release(): void {
    this.hand.dispose()
    super.release()
  }

  private offerTrap(): void {
    const { skillId, hand } = this.m_pParam
    this.hand.show(this.m_pExData.mainUI, hand)
    if (this.m_pEntity.skillComp.getSkillInfo(skillId)?.isCd) this.command('resetSkillCDByClient', { skillId })
  }
}

registerScripts({ ATGuide_1004, ATGuide_1007 })
