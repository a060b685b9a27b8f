import type { ClockPort, VideoEvent, VideoField } from '#platform/ports'
import type { Matrix } from '#platform/util/Matrix'

/** A film that only runs on the clock. Position and size are canvas pixels from the top left. */
export class FakeVideo implements VideoField {
  url: string | null = null
  /** Seconds. */
  duration = 5
  /** Set it to refuse playing, as browsers do before the first touch. */
  refuses = false
  stretched = false
  volume = 1
  box = { x: 0, y: 0, width: 0, height: 0, opacity: 1, visible: false }
  private _time = 0
  /** When playing began, from `_time` on; null while it is paused. */
  private since: number | null = null
  private loading: unknown = null
  private ending: unknown = null

  constructor(
    private readonly clock: ClockPort,
    private readonly on: (event: VideoEvent) => void,
    private readonly shown: Set<FakeVideo>,
  ) {
    shown.add(this)
  }

  get playing(): boolean {
    return this.since !== null
  }

  get time(): number {
    return Math.min(this.duration, this._time + (this.since === null ? 0 : (this.clock.now() - this.since) / 1000))
  }

  set time(seconds: number) {
    const wasPlaying = this.playing
    this.pause()
    this._time = seconds
    if (wasPlaying) this.run()
  }

  source(url: string | null): void {
    this.pause()
    this.url = url
    this._time = 0
    this.clock.clearTimer(this.loading)
    if (url) this.loading = this.clock.setTimer(() => this.on('ready-to-play'), 0)
  }

  play(): void {
    if (this.playing || this.refuses) return
    if (this._time >= this.duration) this._time = 0
    this.run()
  }

  pause(): void {
    this._time = this.time
    this.since = null
    this.clock.clearTimer(this.ending)
  }

  click(): void {
    this.refuses = false
    this.on('clicked')
  }

  fail(): void {
    this.pause()
    this.on('failed')
  }

  place(world: Matrix, width: number, height: number, opacity: number, visible: boolean): void {
    this.box = { x: world.tx, y: world.ty, width: width * world.a, height: height * world.d, opacity, visible }
  }

  remove(): void {
    this.source(null)
    this.shown.delete(this)
  }

  private run(): void {
    this.since = this.clock.now()
    const end = () => {
      this.since = null
      this._time = this.duration
      this.on('completed')
    }
    this.ending = this.clock.setTimer(end, (this.duration - this._time) * 1000)
  }
}
