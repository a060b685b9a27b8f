import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** The bubble that explains a setting. It ignores touches unless its screen enables them. */
export class SettingTips extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  /** The height is right at once, so that the caller can place the tips. */
  setTipsData(row: { tips: unknown }): void {
    this.getChild('txtDesc').text = Tagged.of(String(row.tips))
    this.ensureSize()
  }
}

bindToCommUi(SettingTips, 'SettingTips')
