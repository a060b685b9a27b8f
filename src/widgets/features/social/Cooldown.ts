import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'

/** Limits how often a button can be pressed. The time counts from the last press that was accepted. */
export class Cooldown {
  private lastPress = Number.NEGATIVE_INFINITY

  constructor(
    private readonly seconds: number,
    private readonly tooSoon = '点击太频繁了，请稍后再试',
  ) {}

  /** The cool-down that this row of the common table names. */
  static of(id: string): Cooldown {
    return new Cooldown(Number(CommConfig.inst.getTypeData(id)?.dataValue ?? 0))
  }

  /** Whether this press counts. If not, the player is told to wait. */
  accepts(): boolean {
    const isDue = now() - this.lastPress >= this.seconds * 1000
    if (isDue) this.lastPress = now()
    else Toasts.show(this.tooSoon)
    return isDue
  }

  reset(): void {
    this.lastPress = Number.NEGATIVE_INFINITY
  }
}
