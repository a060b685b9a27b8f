import { Debounce } from '#framework/ui/Debounce'
import { Toasts } from '#framework/ui/Toasts'
import { CommConfig } from '#tables/readers/CommConfig'

/** A pause after each press that counted. Unlike with `Debounce`, a player who presses too soon is told so. */
export class Cooldown extends Debounce {
  constructor(
    seconds: number,
    private readonly tooSoon = '点击太频繁了，请稍后再试',
  ) {
    super(seconds * 1000)
  }

  /** The cool-down that this row of the common table names. */
  static of(id: string): Cooldown {
    return new Cooldown(Number(CommConfig.inst.getTypeData(id)?.dataValue ?? 0))
  }

  /** Whether this press counts. */
  override accepts(): boolean {
    const isDue = super.accepts()
    if (!isDue) Toasts.show(this.tooSoon)
    return isDue
  }
}
