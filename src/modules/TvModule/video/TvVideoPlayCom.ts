import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { app } from '#platform/engine/App'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { WebView } from '#platform/engine/widgets/WebView'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { VideoPlayerCtrl } from '#services/share/VideoPlayerCtrl'

/** From the end of the last overlay until the video continues. */
const RESUME_DELAY_MS = 500

/**
 * Plays a video. Browsers use a player, phones a web view, whose page has controls of its own. Both are drawn above the
 * game, so the video is hidden while the game shows something over it (an "overlay").
 */
export class TvVideoPlayCom extends MyFuiComponent {
  private comVideoBox!: FuiComponent
  private player: VideoPlayer | null = null
  private page: WebView | null = null
  private readonly overlays = new Set<string>()
  private resumesAfterOverlay = false

  setVideo({ videoUrl }: { videoUrl: string }): void {
    this.stop(true)
    const { node } = this.comVideoBox
    if (!app.isBrowser) {
      this.page = node.addComponent(WebView)
      this.page.url = videoUrl
      return
    }
    if (!node.getComponent(VideoPlayerCtrl)) node.addComponent(VideoPlayerCtrl)
    this.player = node.addComponent(VideoPlayer)
    // A video that becomes ready while something covers it must not start.
    const pauseIfCovered = () => {
      if (this.overlays.size > 0) this.pauseForOverlay()
    }
    this.player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' }, pauseIfCovered)
    this.player.source = { url: videoUrl }
    this.play()
  }

  isPlaying(): boolean {
    return this.player?.isPlaying() ?? false
  }

  play(): void {
    this.player?.play()
  }

  /** `release` also removes the player. */
  stop(release: boolean): void {
    this.player?.stop()
    if (!release) return
    this.player?.destroy()
    this.page?.destroy()
    this.player = this.page = null
    this.overlays.clear()
    this.resumesAfterOverlay = false
    this.unScheduleAll()
    this.comVideoBox.visible = true
  }

  cover(overlay: string): void {
    this.overlays.add(overlay)
    this.unScheduleAll()
    this.pauseForOverlay()
    this.comVideoBox.visible = false
  }

  /** Does nothing if the overlay isn't open, so callers needn't check that. */
  uncover(overlay: string): void {
    if (!this.overlays.delete(overlay) || this.overlays.size > 0) return
    this.comVideoBox.visible = true
    this.scheduleOnce(() => {
      if (this.resumesAfterOverlay) this.play()
      this.resumesAfterOverlay = false
    }, RESUME_DELAY_MS)
  }

  private pauseForOverlay(): void {
    this.resumesAfterOverlay ||= this.isPlaying()
    this.player?.pause()
  }
}
