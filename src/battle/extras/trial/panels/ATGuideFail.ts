import { CombatApi } from '#battle/context/CombatApi'
import { TrialResult } from '#battle/define/ATGuideDefine'
import { isLinkDown, reportResult } from '#battle/extras/trial/commands'
import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Lets the player leave or try again. The server does what he has chosen. */
export class ATGuideFail extends TrialPanel {
  /** Set by the first tap. The socket repeats the request until it is answered, so a second tap would restart the trial twice. */
  private hasChosen = false

  override onConstruct(): void {
    super.onConstruct()
    const sheet = this.getChild<FuiComponent>('mc')
    sheet.getChild('exitBtn').node.on('touch-start', () => this.choose(TrialResult.Left))
    sheet.getChild('restartBtn').node.on('touch-start', () => {
      if (!isLinkDown()) this.choose(TrialResult.Restart)
    })
  }

  initData(): void {
    this.animate('t0')
  }

  private choose(result: TrialResult): void {
    if (this.hasChosen) return
    this.hasChosen = true
    CombatApi.battleProxy.restStartGameFlag = result === TrialResult.Restart
    const leave = () => {
      if (!this.isDisposed) this.animate('t1', () => this.dispose())
    }
    reportResult(result, leave, () => {
      this.hasChosen = CombatApi.battleProxy.restStartGameFlag = false
    })
  }
}
