import type { ButtonState } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { PopupDirection } from '#platform/ui/FuiRoot'

export class FuiComboBox extends FuiComponent {
  items: string[] = []
  values: string[] = []
  icons: string[] | null = null
  selectedIndex = -1
  value = ''
  title = ''
  itemsChanged = false
  dropdown: FuiComponent | null = null
  list: FuiList | null = null
  visibleItemCount = 10
  popupDirection: PopupDirection = 'auto'

  setState(_state: ButtonState): void {}

  /** Game classes replace it. */
  showDropdown(): void {}
}
