/*
 * Keeps the icon's dot in step with friendProxy.newRecommend and opens the friend module on a tap.
 */
import { FriendPage, LogId } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import { BaseModuleIconMediator } from '#widgets/icons/BaseModuleIconMediator'

/** Has a dot while there are new recommendations. */
export class FriendIcon extends BaseModuleIconMediator {
  override initView(): void {
    // The dot gets 1 however many are new: 5 recommendations also give 1.
    this.redDotNum(MVCMgr.friendProxy.newRecommend > 0 ? 1 : 0)
  }

  override listNotificationInterests(): string[] {
    return [MainNotes.FRIEND_NEW_RECOMMEND]
  }

  override handleNotification(): void {
    this.initView()
  }

  override onIconClick(): void {
    CMD.instance.operlog(LogId.Log_2025)
    // New recommendations lead to the find page. Otherwise no page is named, and the default in
    // FriendWindow is the follows.
    ModuleMgr.openModule(UIDefine.Friend, true, MVCMgr.friendProxy.newRecommend > 0 ? FriendPage.find : undefined)
  }
}
