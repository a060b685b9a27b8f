import { TrialResult } from '#battle/define/ATGuideDefine'
import { reportResult } from '#battle/extras/trial/commands'
import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import { GlobalValue } from '#common/GlobalValue'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The button with which the player leaves a trial. It appears after a while. */
export class ATGuideGiveUpUI extends TrialPanel {
  private question: MyAlertWindow | undefined

  override onConstruct(): void {
    super.onConstruct()
    const button = this.getChild('btn')
    button.x -= GlobalValue.screenPaddingWidth
    button.node.on('touch-start', this.ask, this)
    this.visible = false
  }

  initData(settings: ATGuideTypeData | null): void {
    if (!settings) return
    this.after(settings.param?.time ?? 0, () => {
      this.visible = true
    })
  }

  /** Also closes the question, because a trial that is over can't be given up. */
  override dispose(): void {
    this.question?.dispose()
    super.dispose()
  }

  private ask(): void {
    if (!this.question?.parent) this.question = askSure('是否放弃本次试炼？', () => reportResult(TrialResult.GivenUp))
  }
}
