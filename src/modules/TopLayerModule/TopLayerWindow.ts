import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Log } from '#common/Log'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { Invitation } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopDanGradingCom } from '#modules/TopLayerModule/child/TopDanGradingCom'
import { TopNewRewardTipCom } from '#modules/TopLayerModule/child/TopNewRewardTipCom'
import { FuiRoot } from '#platform/ui/FuiRoot'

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

  updateMsg(invitation?: Invitation | null): void {
    if (invitation && !GlobalValue.isInBattle && !ModuleMgr.moduleIsOpen(UIDefine.BattleLoadModule)) this.danGradingCom.updateMsg(invitation)
  }

  $INVITE_ADD = this.updateMsg

  /** If a dialog is open, the tip is postponed until the lobby is the top window. On other screens the player could tap on it by mistake. */
  private isTipPostponed = false

  showNewRewardTip(): void {
    this.isTipPostponed = isDialogOnTop()
    if (this.isTipPostponed) return
    const reason = reasonNotToShowTip()
    if (!reason) {
      this.newRewardTipCom.showTip()
      return
    }
    Log.d('TopLayerWindow', reason)
    this.hideNewRewardTip()
  }

  $ACTIVITY_HAS_NEW_REWARD = this.showNewRewardTip

  $ON_WINDOW_REMOVED(): void {
    if (this.isTipPostponed && ModuleMgr.getOpenedModule(UIDefine.HudMain)?.mainWin?.isTop) this.showNewRewardTip()
  }

  hideNewRewardTip(): void {
    this.isTipPostponed = false
    if (this.newRewardTipCom.visible) this.newRewardTipCom.hideTip()
  }

  $ACTIVITY_CENTER_OPEN_COMPLETE = this.hideNewRewardTip
}

function isDialogOnTop(): boolean {
  const top = FuiRoot.inst.windowLayer.children.filter((child) => child instanceof BaseWindow).pop()
  return top instanceof BaseWindow && top.showModal && !top.fullScreen
}

function reasonNotToShowTip(): string | null {
  const battle = [UIDefine.BattleLoadModule, UIDefine.BattleModule].find((id) => ModuleMgr.moduleIsOpen(id))
  if (battle) return `模块 ${battle} 已打开，不显示提示`
  return MVCMgr.activityProxy.activityCenterIsOnTop ? '活动中心已打开，不显示提示' : null
}
