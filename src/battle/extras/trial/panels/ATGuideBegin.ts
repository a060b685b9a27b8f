import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The banner at the beginning of a trial. Without a `lastTime`, the next step begins at once. */
export class ATGuideBegin extends TrialPanel {
  initData(row: ATGuideTypeData): void {
    const lastTime: number = row.param?.lastTime ?? 0
    if (lastTime <= 0) {
      this.animate('t0', () => this.dispose())
      this.endStep(row)
      return
    }
    this.animate('t0')
    this.after(lastTime, () => {
      this.endStep(row)
      this.dispose()
    })
  }
}
