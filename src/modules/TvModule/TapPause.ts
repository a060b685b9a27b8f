import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'

export const TOO_FAST = '点击太快啦，缓一缓再试哦'
const PAUSE = 1000

/** Lets a button count once a second. */
export class TapPause {
  private acceptedAt = Number.NEGATIVE_INFINITY

  constructor(private readonly rebuke: string) {}

  /** ms until the next tap counts. */
  get rest(): number {
    return Math.max(0, this.acceptedAt + PAUSE - now())
  }

  /** A tap that comes too soon gets the toast. */
  accept(): boolean {
    const isAccepted = this.rest === 0
    if (isAccepted) this.acceptedAt = now()
    else Toasts.show(this.rebuke)
    return isAccepted
  }
}
