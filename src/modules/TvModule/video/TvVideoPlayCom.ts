import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { TvVideoPlayWindow } from '#modules/TvModule/video/TvVideoPlayWindow'
import { app } from '#platform/engine/App'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { WebView } from '#platform/engine/widgets/WebView'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { VideoPlayerCtrl } from '#services/video/VideoPlayerCtrl'

/**
 * Plays a video. Browsers use a player, phones a web view, whose page has controls of its own. Both are drawn above the
 * game, so the video is hidden, but goes on, while the game shows something over it (an "overlay").
 */
export class TvVideoPlayCom extends MyFuiComponent {
  /** The window that shows this player. */
  parentWnd: TvVideoPlayWindow | null = null
  /** In seconds. Always 0, because a phone's page doesn't tell its position. */
  readonly currentTime = 0
  private comVideoBox!: FuiComponent
  private player: VideoPlayer | WebView | null = null
  private readonly overlays = new Set<string>()

  setVideo({ videoUrl }: { videoUrl: string }): void {
    this.stop()
    const { node } = this.comVideoBox
    if (!app.isBrowser) {
      const page = node.addComponent(WebView)
      page.url = videoUrl
      this.player = page
      return
    }
    if (!node.getComponent(VideoPlayerCtrl)) node.addComponent(VideoPlayerCtrl)
    const player = node.addComponent(VideoPlayer)
    player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' })
    player.source = { url: videoUrl }
    player.play()
    this.player = player
  }

  /** For the same reason a video counts as playing until it is stopped. */
  isPlaying(): boolean {
    return true
  }

  play(): void {
    // A video begins by itself and goes on while it is hidden.
  }

  stop(): void {
    this.player?.destroy()
    this.player = null
    this.overlays.clear()
    this.comVideoBox.visible = true
  }

  cover(overlay: string): void {
    this.overlays.add(overlay)
    this.comVideoBox.visible = false
  }

  /** Does nothing if the overlay isn't open, so callers needn't check that. */
  uncover(overlay: string): void {
    if (this.overlays.delete(overlay)) this.comVideoBox.visible = this.overlays.size === 0
  }
}
