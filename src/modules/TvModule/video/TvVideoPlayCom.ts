import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { app } from '#platform/engine/App'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { WebView } from '#platform/engine/widgets/WebView'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { VideoPlayerCtrl } from '#services/share/VideoPlayerCtrl'

/** ms between the end of the last overlay and playing again. */
const RESUME_AFTER = 500

/**
 * Plays a video: browsers in a player, phones in a web view, whose page has controls of its own. Both lie above all
 * that the game draws, so the video gives way to every overlay.
 */
export class TvVideoPlayCom extends MyFuiComponent {
  private comVideoBox!: FuiComponent
  private player: VideoPlayer | null = null
  private page: WebView | null = null
  private readonly overlays = new Set<string>()
  private playsAfterwards = false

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
    const holdBack = () => {
      if (this.overlays.size > 0) this.hold()
    }
    this.player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' }, holdBack)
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
    this.playsAfterwards = false
    this.unScheduleAll()
    this.comVideoBox.visible = true
  }

  cover(overlay: string): void {
    this.overlays.add(overlay)
    this.unScheduleAll()
    this.hold()
    this.comVideoBox.visible = false
  }

  /** May be called for every way in which the overlay can end. */
  uncover(overlay: string): void {
    if (!this.overlays.delete(overlay) || this.overlays.size > 0) return
    this.comVideoBox.visible = true
    this.scheduleOnce(() => {
      if (this.playsAfterwards) this.play()
      this.playsAfterwards = false
    }, RESUME_AFTER)
  }

  private hold(): void {
    this.playsAfterwards ||= this.isPlaying()
    this.player?.pause()
  }
}
