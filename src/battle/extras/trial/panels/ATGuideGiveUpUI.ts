import { TrialResult } from '#battle/define/ATGuideDefine'
import { reportResult } from '#battle/extras/trial/commands'
import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import type { MyAlertWindow } from '#framework/ui/MyAlertWindow'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ATGuideTypeData } from '#tables/readers/ATGuideConfig'

/** The button with which the player leaves a trial. It appears after a while. */
export class ATGuideGiveUpUI extends TrialPanel {
  private question: MyAlertWindow | undefined
  private button!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.button = this.getChild('btn')
    this.button.x -= GlobalValue.screenPaddingWidth
    this.button.node.on('touch-start', this.ask, this)
    this.visible = false
  }

  /** The panel lies above all windows, and the button would lie beside the cross of the settings. */
  override onUpdate(): void {
    this.button.visible = !ModuleMgr.moduleIsOpen(UIDefine.BattleSettingModule)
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
