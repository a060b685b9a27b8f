import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { SevenDaysLoginHandler } from '#session/handlers/SevenDaysLoginHandler'

export const CHOICE_DAY = 2

/** The player chooses one of two roles. */
export class SevenDaysLoginSelectRewardWindow extends MyModuleWindow {
  @Click('btnGetJianying')
  onHuman(): void {
    this.choose(1)
  }

  @Click('btnGetSichu')
  onGhost(): void {
    this.choose(0)
  }

  /** The window closes even if the server refuses. */
  private choose(flag: number): void {
    void this.closeAfter('choice', async () => {
      await new Promise((answered) => SevenDaysLoginHandler.instance.getReward(CHOICE_DAY, flag, answered))
      return true
    })
  }

  @Click('btnClose')
  override closeWindow(): void {
    this.hide()
  }
}
