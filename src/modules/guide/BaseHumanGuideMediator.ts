import { LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { BaseGuideMediator } from '#modules/guide/BaseGuideMediator'
import { isRunning } from '#modules/guide/steps/facts'
import type { Step, StepKinds } from '#modules/guide/steps/Step'
import { actThenEnd } from '#modules/guide/steps/Step'
import { STEP_KINDS } from '#modules/guide/steps/stepKinds'
import { CMD } from '#net/CMD'
import { isRejoining } from '#session/rules/popups'

const HUMAN_KINDS: StepKinds = {
  ...STEP_KINDS,
  // The tables still have this step, but the servers learn the role in other ways.
  GUIDE_SEND_ROERID: actThenEnd(() => {}),

  // The step ends at once if what it waits for has happened already.
  WAIT_MVC_NOTICE_LIST(param, guide, step) {
    const { moduleList, noticeList } = param
    const isOpen = !isRunning(UIDefine.BattleModule) && !isRejoining() && moduleList?.some(isRunning)
    const isSettled = GlobalValue.isInSettlement && guide.checkBattleType(param) && noticeList?.includes(MainNotes.GAME_SETTLEMENT)
    if (isOpen || isSettled) guide.endCurGuideNode(step)
  },
}

/** A tutorial of the humans. It is over when the server says so. */
export abstract class BaseHumanGuideMediator extends BaseGuideMediator {
  protected readonly battleType = TypeDefine.BATTLE_TYPE_GUIDEHUMAN
  protected override kinds = HUMAN_KINDS

  get guideId(): number {
    return GlobalValue.userInfo.guideId
  }

  protected addStep({ id, logId }: Step): void {
    CMD.instance.addStep(id)
    if (logId) CMD.instance.operlog(logId, GlobalValue.reconnectExitBattle ? LogType.OutBattle : LogType.InBattle)
  }
}
