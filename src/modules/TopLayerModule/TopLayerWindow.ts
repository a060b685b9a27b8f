/*
 * Decides whether a notice may show, puts the page in the right place and hands the notice to its
 * component. The mediator calls the public methods for the notice that opened the module. Later
 * notices arrive through the `$` fields, which are named after notifications and point at the same
 * methods.
 */
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { Invitation } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopDanGradingCom } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopNewRewardTipCom } from '#modules/TopLayerModule/child/TopNewRewardTipCom'
import { mayCome } from '#session/rules/popups'
import { selectPageIfThere } from '#widgets/selectPage'

/** Lies above every window and shows invitations and the tip about new rewards. Touches beside them reach the windows below. */
export class TopLayerWindow extends MyModuleWindow {
  override showModal = false
  override adaptScreen = true

  private danGradingCom!: TopDanGradingCom
  private newRewardTipCom!: TopNewRewardTipCom

  protected override initComponents(): void {
    this.registerComponent('DanGradingCom', TopDanGradingCom)
    this.registerComponent('NewRewardTipCom', TopNewRewardTipCom)
  }

  protected override initView(): void {
    super.initView()
    // An opaque pane would take the touches beside the notices.
    if (this.contentPane) this.contentPane.opaque = false
  }

  /** It opens by itself: whoever is typing goes on. */
  override requestFocus(): void {}

  updateMsg(invitation?: Invitation | null): void {
    // The module can be opened without data, so a missing invitation is simply dropped.
    if (!invitation || !mayCome('invitation')) return
    this.place()
    this.danGradingCom.updateMsg(invitation)
  }

  $INVITE_ADD = this.updateMsg

  /** Over the lobby the notices leave the money free, over other screens the lists below their heads. */
  private place(): void {
    // If the lobby isn't open, the chain yields undefined and `!!` makes it false, which selects
    // the page for other screens.
    selectPageIfThere(this.contentPane, 'overLobby', !!ModuleMgr.getOpenedModule(UIDefine.HudMain)?.relatedViews[0]?.isTop)
  }

  $ON_WINDOW_ADDED = this.place

  $ON_WINDOW_REMOVED = this.place

  showNewRewardTip(): void {
    const reason = reasonNotToShowTip()
    if (!reason) {
      this.place()
      this.newRewardTipCom.showTip()
      return
    }
    Log.d('TopLayerWindow', reason)
    // A tip that is already up goes too, for instance when a battle has begun loading since.
    this.hideNewRewardTip()
  }

  $ACTIVITY_HAS_NEW_REWARD = this.showNewRewardTip

  hideNewRewardTip(): void {
    // Without this check the closing animation would also play for a tip that isn't there.
    if (this.newRewardTipCom.visible) this.newRewardTipCom.hideTip()
  }

  $ACTIVITY_CENTER_OPEN_COMPLETE = this.hideNewRewardTip
}

function reasonNotToShowTip(): string | null {
  // Null means that the tip may show. The text is only logged.
  const battle = [UIDefine.BattleLoadModule, UIDefine.BattleModule].find((id) => ModuleMgr.moduleIsOpen(id))
  if (battle) return `模块 ${battle} 已打开，不显示提示`
  return MVCMgr.activityProxy.activityCenterIsOnTop ? '活动中心已打开，不显示提示' : null
}
