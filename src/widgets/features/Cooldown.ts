import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'

/** Limits how often a button can be pressed. The pause counts from the last press that was accepted. */
export class Cooldown {
  private lastPress = Number.NEGATIVE_INFINITY

  /** `tooSoon`: what the player reads at a press within the pause; "" for nothing. */
  constructor(
    private readonly seconds: number,
    private readonly tooSoon = '点击太频繁了，请稍后再试',
  ) {}

  /** The cool-down that this row of the common table names. */
  static of(id: string): Cooldown {
    return new Cooldown(Number(CommConfig.inst.getTypeData(id)?.dataValue ?? 0))
  }

  /** Whether this press counts. */
  accepts(): boolean {
    const isDue = now() - this.lastPress >= this.seconds * 1000
    if (isDue) this.lastPress = now()
    else if (this.tooSoon) Toasts.show(this.tooSoon)
    return isDue
  }

  reset(): void {
    this.lastPress = Number.NEGATIVE_INFINITY
  }
}
