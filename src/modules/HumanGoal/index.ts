/*
 * Registers a popup whose btnGo button sends a notification that leads to the humans' guide.
 */
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { defineModule } from '#framework/module/defineModule'
import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import { GuidePopupWindow } from '#widgets/features/guide/GuidePopupWindow'

/** Invites to the humans' tutorial. The tutorial closes the window. */
class HumanGoalWindow extends GuidePopupWindow {
  protected override initEvent(): void {
    super.initEvent()
    this.hintOnTap('guideClickUI')
    // The handler sends the notification through the facade and does nothing else, so the window
    // stays open until the receiver of GUIDE_GO_HUMAN_GUIDE deals with it.
    this.onRelease('btnGo', () => MVCMgr.facade.sendNotification(MainNotes.GUIDE_GO_HUMAN_GUIDE))
  }
}

class HumanGoalMediator extends OneWindowMediator(HumanGoalWindow, 'MainUI', { showLoading: true }) {}

export const register = defineModule(UIDefine.HumanGoal, HumanGoalMediator)
