import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** A text at the lower edge of the screen. Without a `lastTime`, the next step begins at once. */
export class ATPlayStory extends TrialPanel {
  initData(row: ATGuideTypeData): void {
    const { msg = '', lastTime = 0 } = row.param ?? {}
    const leave = () => this.getTransition('t1').play(() => this.dispose())
    this.getChild<FuiComponent>('downUI').getChild('msgTxt').text = Tagged.of(msg)
    this.getTransition('t0').play(lastTime > 0 ? null : leave)
    if (lastTime <= 0) this.endStep(row)
    else {
      this.after(lastTime, () => {
        leave()
        this.endStep(row)
      })
    }
  }
}
