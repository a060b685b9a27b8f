import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** The bubble that explains a setting. It ignores touches unless its screen enables them. */
export class SettingTips extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  /** The height is right at once, so that the caller can place the tips. */
  setTipsData(row: { tips: unknown }): void {
    this.getChild('txtDesc').text = String(row.tips)
    this.ensureSize()
  }
}

bindToCommUi(SettingTips, 'SettingTips')
