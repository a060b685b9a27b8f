/** The tip about new rewards appears only in the lobby, when nothing covers it. */
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { isBusy, isRejoining } from '#session/rules/popups'
import { CommConfig } from '#tables/readers/CommConfig'

const TAG = 'ActivityMediator'

const lobby = () => ModuleMgr.getOpenedModule(UIDefine.HudMain)

const reasonsToWait: [reason: string, holds: () => unknown][] = [
  ['登录中还未打开主界面', () => !TypeDefine.logicSucAndOpenHud],
  ['新手引导未完成', () => GlobalValue.userInfo.isGhostGuide() || GlobalValue.userInfo.isNewPlayer()],
  ['正在房间界面', () => ModuleMgr.moduleIsOpen(UIDefine.RoomModule)],
  ['正在比赛/匹配', () => isBusy() || ModuleMgr.moduleIsOpen(UIDefine.BattleLoadModule)],
  ['正在处理断线重连', isRejoining],
  ['主界面不在顶层显示', () => lobby() && !lobby()?.relatedViews[0]?.isTop],
  ['未打开主界面', () => !lobby()],
]

/** Shows the tip now or, if something speaks against it, once the login queue finds the lobby uncovered. */
export function showOrDelayRewardTip(): void {
  const { activityProxy } = MVCMgr
  if (!CommConfig.inst.acEnableNewRewardTip) {
    Log.d(TAG, '不显示活动领奖提示（配置表中功能未启用）')
    return
  }
  if (activityProxy.activityCenterIsOnTop) return
  const [reason] = reasonsToWait.find(([, holds]) => holds()) ?? []
  if (!reason) {
    activityProxy.showNewRewardTip()
    return
  }
  Log.d(TAG, `暂不显示活动领奖提示（${reason}）`)
  activityProxy.isNewRewardTipDelayed = true
}
