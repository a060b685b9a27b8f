import { BundleDefine } from '#common/define/Enums'
import { GuideDefine } from '#common/define/GuideDefine'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { LoadMgr } from '#framework/load/LoadMgr'
import { INTRO_FILM } from '#modules/guide/battle/preloads'
import type { Story, StoryView } from '#modules/guide/screens/intro/Story'
import { isOnline } from '#modules/guide/steps/facts'
import { PingMgr } from '#net/PingMgr'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { retryUntilLoaded } from '#session/guide/retryLoading'

/** Time for the loading view to be drawn, and from the start of the film until other files may be loaded. */
const DRAW_DELAY_MS = 15
const PRELOAD_DELAY_MS = 1000
/** A screen that is higher than this share of its width shows the film at half its height. */
const TALL_SCREEN = 0.8
/** Left free above and below it together. */
const FREE_HEIGHT = 120

/** The story as a film. */
export class FilmStory implements Story {
  private player: VideoPlayer | undefined
  private timer: TimerId
  private isLoading = true
  /** Where the package has placed the box. */
  private readonly top: number

  constructor(
    private readonly stage: StoryView,
    private readonly onPlaying: () => void,
    private readonly failed: () => void,
  ) {
    this.top = stage.box.y
    stage.view.visible = false
    FullViewLoading.showLoading(GuideDefine.LOAD_NAME, '正在解析视频文件')
    const load = (failed: () => void) => LoadMgr.getInstance().loadRes(BundleDefine.GUIDE, INTRO_FILM, BufferAsset, (clip) => this.play(clip), failed)
    this.timer = timers.once(() => retryUntilLoaded(load), DRAW_DELAY_MS)
  }

  /** The end is only reported while there is a connection; the skip button works again when it is back. */
  canEnd(): boolean {
    return this.player !== undefined && isOnline()
  }

  dispose(): void {
    timers.clear(this.timer)
    this.endLoading()
    this.stage.view.off(FuiEvents.SIZE_CHANGED, this.fit, this)
    this.player?.destroy()
    this.player = undefined
  }

  private play(clip: BufferAsset): void {
    if (!this.isLoading) return
    const { view, box } = this.stage
    this.fit()
    view.on(FuiEvents.SIZE_CHANGED, this.fit, this)

    this.player = box.node.addComponent(VideoPlayer)
    this.player.eventHandlers.push((player, event) => {
      if (event === 'completed') this.stage.ended()
      else if (event === 'failed') this.failed()
      // A browser may refuse to play before a tap on the film.
      else if (event === 'clicked') player.play()
    })
    this.player.source = { clip }
    view.visible = true
    this.endLoading()
    this.player.play()
    this.timer = timers.once(this.onPlaying, PRELOAD_DELAY_MS)
    PingMgr.instance.startPingCollect()
  }

  /** The film covers all that is drawn. It stands in the middle, or as much higher as the skip button below it needs. */
  private fit(): void {
    const { view, box } = this.stage
    box.height = view.height / view.width > TALL_SCREEN ? view.height / 2 : view.height - FREE_HEIGHT
    const aboveButton = view.getChild('jumpBtn').localToGlobal(0, 0).y - box.height
    box.setPosition((view.width - box.width) / 2, Math.max(this.top, Math.min((view.height - box.height) / 2, aboveButton)))
  }

  private endLoading(): void {
    if (this.isLoading) FullViewLoading.closeLoading(GuideDefine.LOAD_NAME)
    this.isLoading = false
  }
}
