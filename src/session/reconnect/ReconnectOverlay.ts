import { ChannelFun } from '#common/ChannelFun'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import { ReconnectUI } from '#session/reconnect/ReconnectUI'
import { SingleTimer } from '#session/SingleTimer'

/** ms: a loss that is mended sooner goes unseen. */
const SHOW_DELAY = 1500
/** ms that the way back into a battle may take after the lobby connection is back. */
const REMOVE_DELAY = 3000

/** When `ReconnectUI` comes and goes. */
export class ReconnectOverlay {
  private m_pReconnectUI: ReconnectUI | null = null
  private readonly m_pShowReconnetUICookie = new SingleTimer()
  private readonly m_pReconnectCookie = new SingleTimer()
  /** The overlay is shown, or will be soon. */
  private isDue = false

  showReconnectUI(): void {
    this.m_pReconnectCookie.cancel()
    // Paying leaves the app, which always cuts the connection.
    if (this.isDue || ChannelFun.isPaying?.()) return
    this.isDue = true
    this.m_pShowReconnetUICookie.set(SHOW_DELAY, () => {
      this.m_pReconnectUI = new ReconnectUI()
      this.m_pReconnectUI.createContent(null, false)
      MyLayerMgr.instance.loaderLayer.addChild(this.m_pReconnectUI)
    })
  }

  removeSoon(): void {
    this.m_pReconnectCookie.set(REMOVE_DELAY, () => this.remove())
  }

  remove(): void {
    this.isDue = false
    this.m_pShowReconnetUICookie.cancel()
    this.m_pReconnectCookie.cancel()
    this.m_pReconnectUI?.dispose()
    this.m_pReconnectUI = null
  }
}
