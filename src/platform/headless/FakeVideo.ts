import type { ClockPort, VideoEvent, VideoField } from '#platform/ports'
import type { Matrix } from '#platform/util/Matrix'

/** A film that runs on the clock, as a test sees it: canvas pixels from the top left. */
export class FakeVideo implements VideoField {
  url: string | null = null
  /** Seconds. */
  duration = 5
  /** Whether playing is refused, like by a page before its first touch. */
  refuses = false
  stretched = false
  box = { x: 0, y: 0, width: 0, height: 0, opacity: 1, visible: false }
  private _time = 0
  /** When it began to play from `_time`; null while it stands. */
  private _since: number | null = null
  private _loading: unknown = null
  private _ending: unknown = null

  constructor(
    private readonly _clock: ClockPort,
    private readonly _on: (event: VideoEvent) => void,
    private readonly _shown: Set<FakeVideo>,
  ) {
    _shown.add(this)
  }

  get playing(): boolean {
    return this._since !== null
  }

  get time(): number {
    return Math.min(this.duration, this._time + (this._since === null ? 0 : (this._clock.now() - this._since) / 1000))
  }

  set time(seconds: number) {
    const wasPlaying = this.playing
    this.pause()
    this._time = seconds
    if (wasPlaying) this._run()
  }

  source(url: string | null): void {
    this.pause()
    this.url = url
    this._time = 0
    this._clock.clearTimer(this._loading)
    if (url) this._loading = this._clock.setTimer(() => this._on('ready-to-play'), 0)
  }

  play(): void {
    if (this.playing || this.refuses) return
    if (this._time >= this.duration) this._time = 0
    this._run()
  }

  pause(): void {
    this._time = this.time
    this._since = null
    this._clock.clearTimer(this._ending)
  }

  click(): void {
    this.refuses = false
    this._on('clicked')
  }

  place(world: Matrix, width: number, height: number, opacity: number, visible: boolean): void {
    this.box = { x: world.tx, y: world.ty, width: width * world.a, height: height * world.d, opacity, visible }
  }

  remove(): void {
    this.source(null)
    this._shown.delete(this)
  }

  private _run(): void {
    this._since = this._clock.now()
    const end = () => {
      this._since = null
      this._time = this.duration
      this._on('completed')
    }
    this._ending = this._clock.setTimer(end, (this.duration - this._time) * 1000)
  }
}
