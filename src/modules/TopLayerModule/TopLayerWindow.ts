import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { DialogStack } from '#framework/module/DialogStack'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { Invitation } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopDanGradingCom } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopNewRewardTipCom } from '#modules/TopLayerModule/child/TopNewRewardTipCom'

/** Above every window: invitations, and the tip at a new reward. Touches go through the rest of it. */
export class TopLayerWindow extends MyModuleWindow {
  override showModal = false
  override adaptScreen = true

  private danGradingCom!: TopDanGradingCom
  private newRewardTipCom!: TopNewRewardTipCom

  protected override initComponents(): void {
    this.registerComponent('DanGradingCom', TopDanGradingCom)
    this.registerComponent('NewRewardTipCom', TopNewRewardTipCom)
  }

  updateMsg(invitation?: Invitation | null): void {
    if (invitation && !GlobalValue.isInBattle && !ModuleMgr.moduleIsOpen(UIDefine.BattleLoadModule)) this.danGradingCom.updateMsg(invitation)
  }

  $INVITE_ADD = this.updateMsg

  /** A dialog comes first, and then the tip waits for the lobby: elsewhere it would come between the player and a tap. */
  private tipWaits = false

  showNewRewardTip(): void {
    this.tipWaits = DialogStack.isOpen
    if (this.tipWaits) return
    const reason = reasonAgainstTip()
    if (!reason) {
      this.newRewardTipCom.showTip()
      return
    }
    Log.d('TopLayerWindow', reason)
    this.hideNewRewardTip()
  }

  $ACTIVITY_HAS_NEW_REWARD = this.showNewRewardTip

  $ON_WINDOW_REMOVED(): void {
    if (this.tipWaits && ModuleMgr.getOpenedModule(UIDefine.HudMain)?.mainWin?.isTop) this.showNewRewardTip()
  }

  hideNewRewardTip(): void {
    this.tipWaits = false
    if (this.newRewardTipCom.visible) this.newRewardTipCom.hideTip()
  }

  $ACTIVITY_CENTER_OPEN_COMPLETE = this.hideNewRewardTip
}

function reasonAgainstTip(): string | null {
  const battle = [UIDefine.BattleLoadModule, UIDefine.BattleModule].find((id) => ModuleMgr.moduleIsOpen(id))
  if (battle) return `模块 ${battle} 已打开，不显示提示`
  return MVCMgr.activityProxy.activityCenterIsOnTop ? '活动中心已打开，不显示提示' : null
}
