import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'

export const TOO_FAST = '点击太快啦，缓一缓再试哦'
const PAUSE_MS = 1000

/** Lets a button react only once in a second. */
export class TapPause {
  private acceptedAt = Number.NEGATIVE_INFINITY

  constructor(private readonly tooFastText: string) {}

  /** false: the tap came too soon, and a toast has said so. */
  acceptTap(): boolean {
    const isAccepted = now() - this.acceptedAt >= PAUSE_MS
    if (isAccepted) this.acceptedAt = now()
    else Toasts.show(this.tooFastText)
    return isAccepted
  }
}
