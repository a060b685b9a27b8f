/*
 * Offers a choice between getting the human and playing as a ghost. Both buttons fade the window
 * out and act in the callback, and the page shown depends on whether at least one free game as a
 * ghost has been played.
 */
import { GameModeID, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { MissingRoleWindow } from '#widgets/features/guide/MissingRoleWindow'
import { selectPage } from '#widgets/selectPage'

export class NoHumanWindow extends MissingRoleWindow {
  private ui!: FuiComponent

  protected override initEvent(): void {
    super.initEvent()
    this.hintOnTap('img')
    this.onRelease('btnGet', () => this.fadeOut(() => MVCMgr.facade.sendNotification(MainNotes.GUIDE_GET_HUMAN_BTN_CLICK)))
    this.onRelease('btnGo', () => {
      // Only a connection known to be lost stops the tap. Without a clientPomelo the left side is
      // undefined, which isn't false, so the game goes ahead.
      if (CMD.instance.clientPomelo?.isConnected() !== false) this.fadeOut(() => this.playAs(RoleType.GHOST))
    })
  }

  override onStartUp(): void {
    selectPage(this.ui, 'c1', GlobalValue.userInfo.getModeData(GameModeID.free).ghostGameCnt >= 1)
  }

  protected end(): void {
    this.disposeModule()
  }
}
