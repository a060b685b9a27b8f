import { ChannelFun } from '#common/ChannelFun'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ReconnectUI } from '#session/reconnect/ReconnectUI'
import { SingleTimer } from '#session/SingleTimer'

/** Nothing is shown if the connection is restored sooner. */
const SHOW_DELAY_MS = 1500
/** How long the overlay stays after the lobby connection is restored, because the return to a battle takes a moment. */
const REMOVE_DELAY_MS = 3000

/** Shows and removes `ReconnectUI`. */
export class ReconnectOverlay {
  private m_pReconnectUI: ReconnectUI | null = null
  private readonly m_pShowReconnetUICookie = new SingleTimer()
  private readonly m_pReconnectCookie = new SingleTimer()
  /** The overlay is shown, or will be soon. */
  private isDue = false

  showReconnectUI(): void {
    this.m_pReconnectCookie.cancel()
    if (this.isDue) return
    this.isDue = true
    this.showSoon()
  }

  private showSoon(): void {
    this.m_pShowReconnetUICookie.set(SHOW_DELAY_MS, () => {
      // Not while paying, which opens another app and thereby always closes the connection.
      if (ChannelFun.isPaying?.()) {
        this.showSoon()
        return
      }
      this.m_pReconnectUI = new ReconnectUI()
      this.m_pReconnectUI.createContent(null, false)
      MyLayerMgr.instance.loaderLayer.addChild(this.m_pReconnectUI)
    })
  }

  removeSoon(): void {
    this.m_pReconnectCookie.set(REMOVE_DELAY_MS, () => this.remove())
  }

  remove(): void {
    this.isDue = false
    this.m_pShowReconnetUICookie.cancel()
    this.m_pReconnectCookie.cancel()
    this.m_pReconnectUI?.dispose()
    this.m_pReconnectUI = null
  }
}
