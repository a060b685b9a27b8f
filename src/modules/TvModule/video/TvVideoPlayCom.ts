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
  private _player: VideoPlayer | null = null
  private _page: WebView | null = null
  private readonly _overlays = new Set<string>()
  private _playsAfterwards = false

  /** Whole seconds. */
  get currentTime(): number {
    return Math.floor(this._player?.currentTime ?? 0)
  }

  setVideo({ videoUrl }: { videoUrl: string }): void {
    this.stop(true)
    const { node } = this.comVideoBox
    if (!app.isBrowser) {
      this._page = node.addComponent(WebView)
      this._page.url = videoUrl
      return
    }
    if (!node.getComponent(VideoPlayerCtrl)) node.addComponent(VideoPlayerCtrl)
    this._player = node.addComponent(VideoPlayer)
    // A video that becomes ready while something covers it must not start.
    const holdBack = () => this._overlays.size > 0 && this._hold()
    this._player.eventHandlers.push({ component: 'VideoPlayerCtrl', handler: 'onVideoPlayerEvent' }, holdBack)
    this._player.source = { url: videoUrl }
    this.play()
  }

  isPlaying(): boolean {
    return this._player?.isPlaying() ?? false
  }

  play(): void {
    this._player?.play()
  }

  /** `release` also removes the player. */
  stop(release: boolean): void {
    this._player?.stop()
    if (!release) return
    this._player?.destroy()
    this._page?.destroy()
    this._player = this._page = null
    this._overlays.clear()
    this._playsAfterwards = false
    this.unScheduleAll()
    this.comVideoBox.visible = true
  }

  cover(overlay: string): void {
    this._overlays.add(overlay)
    this.unScheduleAll()
    this._hold()
    this.comVideoBox.visible = false
  }

  /** May be called for every way in which the overlay can end. */
  uncover(overlay: string): void {
    if (!this._overlays.delete(overlay) || this._overlays.size > 0) return
    this.comVideoBox.visible = true
    this.scheduleOnce(() => {
      if (this._playsAfterwards) this.play()
      this._playsAfterwards = false
    }, RESUME_AFTER)
  }

  private _hold(): void {
    this._playsAfterwards ||= this.isPlaying()
    this._player?.pause()
  }
}
