/*
 * Introduces the questionnaire and sends the player to the step he still lacks. onStart checks
 * from the earliest step to the last: owning a ghost, finishing its tutorial, having played a
 * match with it. Whoever has done all three gets the questionnaire itself. The other cases ask
 * first and close this window after a yes.
 */
import { ActivityId, GameModeID, LogId, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure, showAlert } from '#framework/ui/alerts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { SurveyOpenParams } from '#modules/Survey/SurveyBaseWindow'
import { SurveyBaseWindow } from '#modules/Survey/SurveyBaseWindow'
import { SurveyWindow2 } from '#modules/Survey/SurveyWindow2'
import { CMD } from '#net/CMD'
import { QuestionHandler } from '#session/handlers/QuestionHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'

/** Bit 1 of the player's `questionNaire.index`. */
const INTRODUCED = 1
/** A human role of this level earns the player his first ghost. */
const FIRST_GHOST_LEVEL = 3

/** Opens the questionnaire for players who have played a ghost, and helps the others to play one. No screen opens this window yet. */
export class SurveyWindow extends SurveyBaseWindow {
  override onStartUp(params: SurveyOpenParams): void {
    super.onStartUp(params)
    // Reported once: an index of 0 or 2 lacks bit 1 and is sent, 1 or 3 has it and is not.
    if (!((GlobalValue.userInfo.questionNaire?.index ?? 0) & INTRODUCED)) void QuestionHandler.instance.setIndex(INTRODUCED, params.questionNaire)
  }

  @Click('btnStart')
  onStart(): void {
    const user = GlobalValue.userInfo
    CMD.instance.operlog(LogId.Log_2725)
    // The order matters: the later questions make sense only for a player who owns a ghost.
    if (MVCMgr.roleProxy.getGhostRoleList().length === 0) this.explainFirstGhost()
    else if (user.isGhostGuide())
      this.confirmAndGo('你当前还没上手过审判者\n是否前往审判者新手教学？', () => ModuleMgr.openModule(UIDefine.GetHongYueModule, false))
    else if (user.getModeData(GameModeID.free).ghostGameCnt) {
      // The questionnaire gets the same parameters, including the mail's id. This window goes only
      // when the other is ready, so there is no gap between them.
      this.moduleMediator.openModuleWindow(SurveyWindow2, 'TestUI', { startArgs: [this.params], ready: () => this.dispose() })
    } else this.confirmAndGo('你当前还没有使用审判者参赛过\n是否立即前往比赛？', () => CreateRoomRule.inst.openRoom(RoleType.GHOST, GameModeID.match5v1))
  }

  private explainFirstGhost(): void {
    // One human role of level 3 is enough to claim the ghost. Below that there is nowhere to send
    // the player, so he gets a plain notice and this window stays.
    if (MVCMgr.roleProxy.getHumanRoleList().some(({ level }) => level >= FIRST_GHOST_LEVEL)) {
      this.confirmAndGo('你当前还没有审判者\n是否立即前往领取？', () => ActivityMgr.openActivity(ActivityId.RoleGoals))
    } else showAlert('你当前还没有审判者\n将任意五行者升至3级可免费领取审判者进行比赛哦！')
  }

  private confirmAndGo(question: string, go: () => void): void {
    // Nothing is opened or closed here unless the player confirms.
    askSure(question, () => {
      go()
      this.dispose()
    })
  }
}
