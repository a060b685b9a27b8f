import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The banner with which a trial begins. Without a `lastTime` the steps go on while it plays. */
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
