/** Leaving a battle before its end: when it is allowed, what it costs, and whom to tell. */
import { GameModeID, LogId, LogType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { BattleSettingData } from '#modules/BattleSettingModule/BattleSettingData'
import { CMD } from '#net/CMD'
import type { RunningBattle } from '#services/settings/settingHooks'
import { settingHooks } from '#services/settings/settingHooks'
import { costsCredit } from '#session/battle/battleRecords'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'
import { CommConfig } from '#tables/readers/CommConfig'

const QUESTION = '你确定要离开游戏吗？'

/** Seconds until the player may leave. */
export function secondsLocked(data: BattleSettingData | undefined): number {
  const battle = settingHooks.battleProxy()
  if (!battle || !data || canLeaveAnytime(battle)) return 0
  const elapsed = (ServerTime.instance.getTimeStamp() - data.beginTime) / 1000
  const limit = CommConfig.inst.getGiveUpDisableTimeSec(battle.getMyRoleInfo()?.roleType ?? data.roleType)
  return Math.max(0, Math.trunc(limit - elapsed + 1))
}

function canLeaveAnytime({ battleType, mode }: RunningBattle): boolean {
  const isCustom = battleType === TypeDefine.BATTLE_TYPE_NORMAL && mode === GameModeID.customRoom
  return GlobalValue.isAudience || isCustom || battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY
}

/** A trial ends at once, everything else after a question, which is returned. `close` lets the window fade. */
export function leave(data: BattleSettingData | undefined, close: () => void): MyAlertWindow | null {
  const battle = settingHooks.battleProxy()
  if (battle?.battleType === TypeDefine.BATTLE_TYPE_TRY_TO_PLAY) {
    leaveTrial(battle, close)
    return null
  }
  return askSure(question(battle), () => (GlobalValue.isAudience ? stopWatching(data, close) : giveUp(battle, close)))
}

/** Asked anew when he answers the question, because he may be eliminated while he reads it. */
function isOut(battle: RunningBattle | null): boolean {
  const me = battle?.getMyRoleInfo()
  return me ? settingHooks.isDie(me.heroUid) : false
}

function question(battle: RunningBattle | null): string {
  if (GlobalValue.isAudience || isOut(battle)) return '你确定要退出观战吗？'
  if (isLesson(battle)) return '要跳过剩下的教学吗？'
  if (battle?.mode === GameModeID.customRoom) return `${QUESTION}\n(最后1位真人参赛者离开后,比赛将立即结束)`
  if (battle && !costsCredit(battle)) return QUESTION
  return `${QUESTION}\n中途离开将扣除信誉${GlobalValue.userInfo.leavingCost}分,影响后续体验`
}

/** A lesson's battle has no server, so leaving it costs nothing. It is skipped to its end, because the tutorial would wait for it otherwise. */
function isLesson(battle: RunningBattle | null): boolean {
  return battle?.battleType === TypeDefine.BATTLE_TYPE_GUIDEGHOST || battle?.battleType === TypeDefine.BATTLE_TYPE_GUIDEHUMAN
}

function leaveTrial(battle: RunningBattle, close: () => void): void {
  const me = battle.getMyRoleInfo()
  if (!me) return
  const hero = battle.getHeroInfoByUid(me.heroUid)
  const exitParams = { battleType: battle.battleType, mode: battle.mode, roleID: hero?.roleId, skinID: hero?.skinId }
  ServerLogicMediator.instance.battle.leaveTryOut(exitParams)
  close()
}

function stopWatching(data: BattleSettingData | undefined, close: () => void): void {
  ServerLogicMediator.instance.battle.stopWatching()
  MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE, data)
  MVCMgr.facade.sendNotification(MainNotes.DISCONNECT_BATTLE)
  close()
}

function giveUp(battle: RunningBattle | null, close: () => void): void {
  const isDead = isOut(battle)
  CMD.instance.operlog(LogId.Log_1108, LogType.InBattle, [isDead ? '被淘汰' : '逃跑'])
  if (isLesson(battle)) {
    CMD.instance.skipToCombatEnd()
    close()
    return
  }
  if (battle?.mode === GameModeID.customRoom) Toasts.show('自定义退出，不扣信誉分')
  const closeSettings = () => ModuleMgr.closeModule(UIDefine.BattleSettingModule)
  // His results lead him out, and they come on the match's own connection. After a lost one he first has to go back there.
  if (isDead) MatchHandler.instance.exitTeamRoom(closeSettings)
  else
    ServerLogicMediator.instance.battle.leaveMatch(() => {
      MVCMgr.facade.sendNotification(MainNotes.EXIT_BATTLE)
      closeSettings()
    })
}
