import { Toasts } from '#framework/ui/Toasts'
import { now } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'

/** A button that may be pressed only so often. The time counts from the last press that was accepted. */
export class Cooldown {
  private last = Number.NEGATIVE_INFINITY

  constructor(
    private readonly seconds: number,
    private readonly tooSoon = '点击太频繁了，请稍后再试',
  ) {}

  /** The cool-down that this row of the common table names. */
  static of(id: string): Cooldown {
    return new Cooldown(Number(CommConfig.inst.getTypeData(id)?.dataValue ?? 0))
  }

  /** false: the player has been told to wait. */
  accepts(): boolean {
    const isDue = now() - this.last >= this.seconds * 1000
    if (isDue) this.last = now()
    else Toasts.show(this.tooSoon)
    return isDue
  }

  reset(): void {
    this.last = Number.NEGATIVE_INFINITY
  }
}
