import { UIComboBox } from '#framework/ui/UIComboBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'

/** Chooses how many gifts to send. Each of its texts stands for a number, which is shown too. */
export class GiftCountBox extends UIComboBox {
  override onConstruct(): void {
    super.onConstruct()
    this.on(FuiEvents.STATUS_CHANGED, this.showCount, this)
  }

  get count(): number {
    return Number(this.value)
  }

  reset(): void {
    this.selectedIndex = 0
    this.showCount()
  }

  override showDropdown(): void {
    super.showDropdown()
    for (const [i, row] of (this.list?.children ?? []).entries()) (row as FuiComponent).getChild('txtVal').text = this.values[i]
  }

  private showCount(): void {
    this.getChild('txtVal').text = this.value
  }
}
