import { AnimatedBox } from '#modules/TrainingGym/replay/AnimatedBox'
import type { FuiObject } from '#platform/ui/FuiObject'

/** Shows the progress of a coffer's opening. */
export class UiOpenCofferBoxProgress extends AnimatedBox {
  protected readonly transitionsFor = { showing: 'show', hiding: 'hide' }
  private txtValue!: FuiObject
  private percent = -1

  updateValue(value: number): void {
    const percent = Math.floor(Math.min(100, value))
    if (percent !== this.percent) this.txtValue.text = `${percent}%`
    this.percent = percent
  }
}
