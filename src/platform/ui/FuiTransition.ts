import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { TransitionData } from '#platform/ui/format'

export class FuiTransition {
  readonly name: string
  /** From `play`, the delay included, to the end or `stop`. */
  readonly playing: boolean = false
  autoPlay: boolean
  /** 0 freezes. */
  timeScale = 1
  /** Standing: at every end, whoever started it. */
  onEnd: (() => void) | null = null

  constructor(
    readonly owner: FuiComponent,
    data: TransitionData,
  ) {
    this.name = data.name
    this.autoPlay = data.auto === true
  }

  /** `times` -1: endless; `from` and `to` in seconds of the authored time, `to` -1: the end. */
  play(_done: (() => void) | null = null, _times = 1, _delay = 0, _from = 0, _to = -1): void {}

  stop(_toEnd = true, _runDone = false): void {}

  /** Runs each time the play head passes that label. */
  hook(_label: string, _fn: () => void): void {}

  clearHooks(): void {}

  /** As its owner comes on the stage. */
  fuiPlayAuto(): void {}
}
