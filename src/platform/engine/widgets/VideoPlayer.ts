import type { BufferAsset } from '#platform/engine/assets/BufferAsset'
import { classNamed } from '#platform/engine/components'
import { guard, ports } from '#platform/engine/current'
import { life } from '#platform/engine/life'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { placeOver, placeOverScreen } from '#platform/engine/widgets/place'
import type { VideoEvent, VideoField } from '#platform/ports'

export type VideoSource = { clip: BufferAsset } | { url: string }
type VideoListener = (player: VideoPlayer, event: VideoEvent) => void
/** A function, or a method of a component on the same node, by the names of both. */
export type VideoHandler = VideoListener | { component: string; handler: string }

/** A film over the drawing, in the place of its node. */
export class VideoPlayer extends NodeComponent {
  /** Covers the whole screen instead of the node's box. */
  fullScreen = false
  keepAspectRatio = true
  eventHandlers: VideoHandler[] = []
  private _source: VideoSource | null = null
  private _video: VideoField | null = null
  /** It stands only because nobody is looking. */
  private _waits = false

  get source(): VideoSource | null {
    return this._source
  }

  /** Ends what was playing; "ready-to-play" follows. */
  set source(source: VideoSource | null) {
    this._source = source
    this._video?.source(source && ('clip' in source ? source.clip.nativeUrl : source.url))
  }

  /** Seconds. */
  get currentTime(): number {
    return this._video?.time ?? 0
  }

  set currentTime(seconds: number) {
    if (this._video) this._video.time = seconds
  }

  /** After the end it starts again. A page that has not been touched may refuse: nothing happens then. */
  play(): void {
    if (this._source) this._video?.play()
  }

  pause(): void {
    this._waits = false
    this._video?.pause()
  }

  resume(): void {
    this.play()
  }

  stop(): void {
    this.pause()
    this.currentTime = 0
  }

  isPlaying(): boolean {
    return this._video?.playing ?? false
  }

  protected override engAdded(): void {
    this._video = ports().overlay?.video((event) => this._tell(event)) ?? null
    if (!this._video) return
    lateListeners.add(this._place, this)
    life.on('hide', this._hide, this)
    life.on('show', this._show, this)
    this._place()
  }

  protected override engRemoved(): void {
    lateListeners.remove(this._place, this)
    life.off('hide', this._hide, this)
    life.off('show', this._show, this)
    this._video?.remove()
    this._video = null
  }

  /** In the background a page's films would be heard on. */
  private _hide(): void {
    this._waits = this.isPlaying()
    if (this._waits) this._video?.pause()
  }

  private _show(): void {
    if (this._waits) this._video?.play()
    this._waits = false
  }

  private _place(): void {
    if (!this._video) return
    this._video.stretched = !this.keepAspectRatio
    if (this.fullScreen) placeOverScreen(this.node, this._video)
    else placeOver(this.node, this._video)
  }

  private _tell(event: VideoEvent): void {
    for (const handler of [...this.eventHandlers]) if (this.isValid) guard(this._call, this, handler, event)
  }

  private _call(handler: VideoHandler, event: VideoEvent): void {
    if (typeof handler === 'function') {
      handler(this, event)
      return
    }
    const type = classNamed(handler.component) as typeof NodeComponent | null
    const methods = (type && this.node.getComponent(type)) as Record<string, VideoListener | undefined> | null
    methods?.[handler.handler]?.(this, event)
  }
}
