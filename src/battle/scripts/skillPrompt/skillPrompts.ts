/** Hints on skill buttons for a player with few games as the ghost. Times are ms. */
import type { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { isPlaying } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseSkillPromptScript } from '#battle/scripts/skillPrompt/BaseSkillPromptScript'
import { GameModeID } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'

interface PromptParam {
  /** The highest number of games as the ghost with which the hint is still shown. */
  gameNum: number
  /** Time without a human in view, after which `desc` is shown. */
  times: number
  desc: string
  /** 0: it stays. */
  showTime?: number
}

interface TwoPromptsParam extends PromptParam {
  /** Another skill of the role. */
  skillId: number
  /** Time with a human in view while that skill cools down, after which `viewDesc` is shown. */
  inviewTime: number
  viewDesc: string
}

abstract class GhostPrompt<P extends PromptParam> extends BaseSkillPromptScript<P> {
  protected aloneFor = 0
  private shownFor = 0
  private humans: CoreEntity[] | undefined

  override OnInitData(name: string, param: P, info: BattleSkillInfo): boolean {
    super.OnInitData(name, param, info)
    if (!isPlaying(CombatApi.controlEntity) || CombatApi.battleProxy.instanceTypeData?.showSkillPrompt === false) return true
    return GlobalValue.userInfo.getModeData(GameModeID.free).ghostGameCnt > param.gameNum || LocalStorageMgr.instance.getSkillPrompt(this.storedName)
  }

  override update(elapsed: number): void {
    if (!this.m_pEnable || !GlobalValue.gameStart || !isPlaying(CombatApi.controlEntity)) return
    if (!this.m_pSkillUsePrompt) {
      this.count(elapsed)
      return
    }
    this.shownFor += elapsed
    if (this.shownFor > (this.m_pParam.showTime || Number.POSITIVE_INFINITY) || this.isDone()) this.OnTouch()
  }

  /** Called in every update while no hint is shown. */
  protected abstract count(elapsed: number): void

  /** Whether the hint isn't needed any more. */
  protected isDone(): boolean {
    return this.checkInView()
  }

  protected checkInView(): boolean {
    this.humans ??= CombatApi.creator.getEntitysBysubType(EntitySubType.Hum)
    return this.humans.some(isHumanInView)
  }

  protected countAlone(elapsed: number): void {
    this.aloneFor += elapsed
    if (this.aloneFor > this.m_pParam.times) this.show(this.m_pParam.desc)
  }

  protected show(words: string): void {
    this.m_pSkillUsePrompt = words
    this.shownFor = 0
    this.showPromptDesc()
  }
}

function isHumanInView({ subType, viewVisibleComp }: CoreEntity): boolean {
  return subType === EntitySubType.Hum && !!viewVisibleComp?.isInView
}

/** The ghost has souls to spend, and has seen nobody for a while. */
class Skill_Prompt_1001 extends GhostPrompt<PromptParam> {
  protected count(elapsed: number): void {
    if (!CombatApi.controlEntity?.attributeComp?.soulNum || this.m_pInfo.isCd || this.checkInView()) this.aloneFor = 0
    else this.countAlone(elapsed)
  }
}

/** The ghost has seen nobody for a while, or follows somebody while its other skill cools down. */
class Skill_Prompt_1002 extends GhostPrompt<TwoPromptsParam> {
  private chasingFor = 0

  protected count(elapsed: number): void {
    if (this.m_pInfo.isCd) {
      this.aloneFor = this.chasingFor = 0
    } else if (this.checkInView()) {
      this.aloneFor = 0
      this.checkViewPrmmpt(elapsed)
    } else {
      this.chasingFor = 0
      this.countAlone(elapsed)
    }
  }

  protected override isDone(): boolean {
    return this.m_pSkillUsePrompt === this.m_pParam.desc ? this.checkInView() : this.checkAttack()
  }

  private checkViewPrmmpt(elapsed: number): void {
    const { skillId, inviewTime, viewDesc } = this.m_pParam
    this.chasingFor = CombatApi.controlEntity?.skillComp?.getSkillInfo(skillId)?.isCd ? this.chasingFor + elapsed : 0
    if (this.chasingFor > inviewTime) this.show(viewDesc)
  }

  private checkAttack(): boolean {
    const actions = CombatApi.controlEntity?.roleActionComp
    const id = actions?.actionTypeData?.id
    return !!id && (id === actions.ghostTypeData?.attackShieldAniId || id === actions.ghostTypeData?.attackHitAniId)
  }
}

registerScripts({ Skill_Prompt_1001, Skill_Prompt_1002 })
