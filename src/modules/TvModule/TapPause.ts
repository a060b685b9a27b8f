import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'

export const TOO_FAST = '点击太快啦，缓一缓再试哦'
const PAUSE_MS = 1000

/** Lets a button react only once in a second. */
export class TapPause {
  private acceptedAt = Number.NEGATIVE_INFINITY

  constructor(private readonly tooFastText: string) {}

  /** 0: the next tap is accepted. */
  get remainingMs(): number {
    return Math.max(0, this.acceptedAt + PAUSE_MS - now())
  }

  /** false: the tap came too soon, and a toast has said so. */
  acceptTap(): boolean {
    const isAccepted = this.remainingMs === 0
    if (isAccepted) this.acceptedAt = now()
    else Toasts.show(this.tooFastText)
    return isAccepted
  }
}
