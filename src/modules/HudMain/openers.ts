import { FriendPage, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'

/** What most buttons of the lobby do: the tap goes into the behaviour log, and a module opens. */
export function logAndOpen(log: LogId, module: string, params?: object | number, showLoading = true): void {
  CMD.instance.operlog(log)
  ModuleMgr.openModule(module, showLoading, params)
}

export function openFriends(): void {
  logAndOpen(LogId.Log_2025, UIDefine.Friend, MVCMgr.friendProxy.newRecommend ? FriendPage.find : undefined)
}
