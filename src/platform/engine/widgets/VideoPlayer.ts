import type { BufferAsset } from '#platform/engine/assets/BufferAsset'
import { classNamed } from '#platform/engine/components'
import { guard, ports } from '#platform/engine/current'
import { life } from '#platform/engine/life'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { isInSight, placeOver, placeOverScreen } from '#platform/engine/widgets/place'
import type { VideoEvent, VideoField } from '#platform/ports'

export type VideoSource = { clip: BufferAsset } | { url: string }
type VideoListener = (player: VideoPlayer, event: VideoEvent) => void
/** A function, or the names of a component on the same node and of its method. */
export type VideoHandler = VideoListener | { component: string; handler: string }

let isInBackground = false
life.on('hide', () => {
  isInBackground = true
})
life.on('show', () => {
  isInBackground = false
})

/** Shows a film above the canvas, at its node's position. */
export class VideoPlayer extends NodeComponent {
  /** Of all films, from 0 to 1. */
  static volume = 1
  /** Covers the whole screen instead of the node's box. */
  fullScreen = false
  keepAspectRatio = true
  eventHandlers: VideoHandler[] = []
  private _source: VideoSource | null = null
  private video: VideoField | null = null
  /** It only waits because the page is in the background, where browsers go on playing a film's sound. */
  private playsOnReturn = false

  get source(): VideoSource | null {
    return this._source
  }

  /** Stops the old film. "ready-to-play" comes when the new one has loaded. */
  set source(source: VideoSource | null) {
    this._source = source
    this.video?.source(source && ('clip' in source ? source.clip.nativeUrl : source.url))
  }

  /** Seconds. */
  get currentTime(): number {
    return this.video?.time ?? 0
  }

  set currentTime(seconds: number) {
    if (this.video) this.video.time = seconds
  }

  /** Restarts a film that has ended, and loads one anew that has failed. Browsers may refuse before the player's first touch, and then nothing happens. */
  play(): void {
    if (!this._source) return
    if (isInBackground) this.playsOnReturn = true
    else this.video?.play()
  }

  pause(): void {
    this.playsOnReturn = false
    this.video?.pause()
  }

  resume(): void {
    this.play()
  }

  stop(): void {
    this.pause()
    this.currentTime = 0
  }

  isPlaying(): boolean {
    return this.video?.playing ?? false
  }

  protected override engAdded(): void {
    this.video = ports().overlay?.video((event) => this.tell(event)) ?? null
    if (!this.video) return
    lateListeners.add(this.place, this)
    life.on('hide', this.hide, this)
    life.on('show', this.show, this)
    this.place()
  }

  protected override engRemoved(): void {
    lateListeners.remove(this.place, this)
    life.off('hide', this.hide, this)
    life.off('show', this.show, this)
    this.video?.remove()
    this.video = null
  }

  private hide(): void {
    this.playsOnReturn = this.isPlaying()
    if (this.playsOnReturn) this.video?.pause()
  }

  private show(): void {
    if (this.playsOnReturn) this.play()
    this.playsOnReturn = false
  }

  private place(): void {
    if (!this.video) return
    this.video.stretched = !this.keepAspectRatio
    const isSeen = isInSight(this.node)
    // Browsers stop a film that begins muted and gets its sound before the player's first touch.
    this.video.volume = isSeen || !this.video.playing ? VideoPlayer.volume : 0
    const place = this.fullScreen ? placeOverScreen : placeOver
    place(this.node, this.video, isSeen)
  }

  private tell(event: VideoEvent): void {
    for (const handler of [...this.eventHandlers]) if (this.isValid) guard(this.call, this, handler, event)
  }

  private call(handler: VideoHandler, event: VideoEvent): void {
    if (typeof handler === 'function') {
      handler(this, event)
      return
    }
    const type = classNamed(handler.component) as typeof NodeComponent | null
    const methods = (type && this.node.getComponent(type)) as Record<string, VideoListener | undefined> | null
    methods?.[handler.handler]?.(this, event)
  }
}
