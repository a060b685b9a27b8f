import { FriendPage, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'

/** Records the tap in the behaviour log and opens a module, as most buttons of the lobby do. */
export function logAndOpen(log: LogId, module: string, params?: object | number, showLoading = true): void {
  CMD.instance.operlog(log)
  ModuleMgr.openModule(module, showLoading, params)
}

export function openFriends(): void {
  logAndOpen(LogId.Log_2025, UIDefine.Friend, MVCMgr.friendProxy.newRecommend ? FriendPage.find : undefined)
}
