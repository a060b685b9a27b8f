import { FuiComboBox } from '#platform/ui/FuiComboBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'

const WISHES = { 一心一意: 1, 十全十美: 10, 六六大顺: 66, 天长地久: 99, 我喜欢你: 520, 一生一世: 1314 }

/** Chooses how many gifts to send. Each of the numbers stands for a wish. */
export class GiftCountBox extends FuiComboBox {
  override onConstruct(): void {
    super.onConstruct()
    this.items = Object.keys(WISHES)
    this.values = Object.values(WISHES).map(String)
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
