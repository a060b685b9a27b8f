import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { bindToCommUi } from '#framework/load/uiClasses'
import { MVCMgr } from '#framework/MVCMgr'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { WindowFrame } from '#framework/module/WindowFrame'
import { Debounce } from '#framework/ui/Debounce'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RejoinAnswer } from '#session/battle/battleRecords'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ServerLogicMediator } from '#session/ServerLogicMediator'

/** Further clicks are ignored for this time. */
const CLICK_PAUSE_MS = 1500

/** Asks whether to go back into a battle that is still running. The lobby shows it. */
export class ReconnectWindow extends BaseWindow {
  override fullScreen = true
  override adaptScreen = true
  private readonly debounce = new Debounce(CLICK_PAUSE_MS)

  constructor() {
    super(UIDefine.commui, 'ReconnectWindow')
  }

  protected override initView(): void {
    const dialog = this.getComponent<FuiComponent>('winComp')
    dialog.getChild<WindowFrame>('winFrame').showClose = false
    // Not with `@Click`: the content has this class too, because its item is bound to it, so each click would be handled twice.
    dialog.getChild('sureBtn').onClick(this.onSure, this)
    dialog.getChild('btnClose').onClick(this.onDecline, this)
  }

  onSure(): void {
    if (!this.debounce.accepts()) return
    const session = ServerLogicMediator.instance
    session.selectReconnectFlag = true
    session.beReconnect = false
    PlayerHandler.instance.selectReconnect(RejoinAnswer.REJOIN, (reply) => {
      if (isAccepted(reply)) {
        this.close()
        return
      }
      // The battle may have ended while the answer was on its way; then there is nothing to ask any more.
      if (!this.isShowing || this.isClosing) return
      // The window stays open, so that the player can try again.
      session.selectReconnectFlag = false
      session.beReconnect = true
    })
  }

  onDecline(): void {
    if (!this.debounce.accepts()) return
    PlayerHandler.instance.selectReconnect(RejoinAnswer.DECLINE)
    this.giveUp()
  }

  /** The player won't return, or there is nothing left to return to. */
  giveUp(): void {
    // The server may say that the battle is over because the player has just declined.
    if (this.isClosing) return
    // Otherwise the lobby would ask again each time it opens.
    ServerLogicMediator.instance.beReconnect = false
    this.close()
    // What waits for the lobby, such as a tutorial and the popups after a login, has waited for this answer too.
    MVCMgr.facade.sendNotification(MainNotes.MODULE_OPEN_COMPLETE, UIDefine.HudMain)
  }

  private close(): void {
    this.hide(() => this.dispose())
  }
}

bindToCommUi(ReconnectWindow, 'ReconnectWindow')
