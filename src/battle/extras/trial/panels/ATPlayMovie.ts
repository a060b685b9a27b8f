import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

const PROMPT = '点击开始试炼 '

/** A page with an explanation. After some time for reading, a tap closes it. */
export class ATPlayMovie extends TrialPanel {
  /** The row that a tap ends. Set when the countdown is over. */
  private rowToEnd: ATGuideTypeData | undefined

  initData(row: ATGuideTypeData): void {
    const prompt = this.getChild<FuiComponent>('mc').getChild('numTxt')
    this.countDown(row.param?.lastTime ?? 0, (seconds) => {
      prompt.text = seconds > 0 ? PROMPT + seconds : PROMPT
      prompt.alpha = seconds > 0 ? 0.5 : 1
      if (seconds === 0) this.rowToEnd = row
    })
  }

  protected override onTouched(): void {
    if (!this.rowToEnd) return
    this.endStep(this.rowToEnd)
    this.dispose()
  }
}
