/*
 * Tells the player how many human games are still needed before the ghost can be taken, and offers
 * the step that fits. onStartUp compares the games played with REQUIRED_GAMES and sets the pages,
 * the close button and the finger. The buttons then act through fadeOut, with the real action in
 * its callback. isNewPlayer, kept from the start parameters, decides whether the close button is
 * there and whether onGo sets the hand flag.
 */
import { GameModeID, LogId, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { MissingRoleWindow } from '#widgets/features/guide/MissingRoleWindow'
import { selectPage } from '#widgets/selectPage'

export interface NoGhostParams {
  /** Above 0: the window is part of the tutorial and can't be closed. */
  isNewPlayer?: number
  /**
   * Any truthy value counts, because onStartUp turns it into a boolean.
   */
  hideNoGhostTip?: unknown
}

/** Free games as a human. */
const REQUIRED_GAMES = 1

export class NoGhostWindow extends MissingRoleWindow {
  private btnGet!: FuiButton
  private btnClose!: FuiButton
  private txtCount!: FuiTextField
  private lblRemain!: FuiLabel
  private isNewPlayer = false

  protected override initEvent(): void {
    super.initEvent()
    this.hintOnTap('guideClickUI')
    this.onRelease('btnGet', () => this.fadeOut(() => this.takeGhost()))
  }

  override onStartUp({ isNewPlayer = 0, hideNoGhostTip }: NoGhostParams = {}): void {
    // With no games played, 1 remains; with 3 played, 1 - 3 = -2 is raised to 0.
    const remaining = Math.max(0, REQUIRED_GAMES - GlobalValue.userInfo.getModeData(GameModeID.free).humanGameCnt)
    this.isNewPlayer = isNewPlayer > 0
    this.btnClose.visible = !this.isNewPlayer
    this.txtCount.text = REQUIRED_GAMES
    this.lblRemain.title = String(remaining)
    // Holds only for a partly met requirement: with 3 games required and 1 played, 2 remain. With
    // 1 required, a whole count leaves 0 or 1, and the page stays off.
    selectPage(this, 'showRemain', remaining > 0 && remaining < REQUIRED_GAMES)
    selectPage(this, 'canGetReward', remaining === 0)
    selectPage(this, 'hideNoGhostTip', Boolean(hideNoGhostTip))
    // The else branch matters when the window starts again, because a finger from an earlier start
    // could still be there.
    if (remaining === 0) this.addFingerTip(this.btnGet)
    else this.removeFingerTip(this.btnGet)
  }

  /** The finger can only be placed once the window is on the screen. */
  override onShown(): void {
    super.onShown()
    this.orderFingerTip()
  }

  @Click('btnGo')
  onGo(): void {
    this.fadeOut(() => {
      // A start from the tutorial leaves the flag untouched.
      if (!this.isNewPlayer) GlobalDefine.noGhostGuideHand = true
      this.playAs(RoleType.HUMAN)
    })
  }

  @Click('btnClose')
  onClose(): void {
    this.fadeOut(() => MVCMgr.facade.sendNotification(MainNotes.HUMAIN_BTN_HAND_MC))
  }

  protected override fadeOut(then: () => void): void {
    // Removed before the fade begins, so that the finger doesn't point at a button that is
    // vanishing.
    this.removeFingerTip(this.btnGet)
    super.fadeOut(then)
  }

  /** The module closes with its last window. */
  protected end(): void {
    this.dispose()
  }

  private takeGhost(): void {
    CMD.instance.operlog(LogId.Log_1802)
    ModuleMgr.closeModule(UIDefine.RoleEquip)
    MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_GHOST_BTN_CLICK)
  }
}
