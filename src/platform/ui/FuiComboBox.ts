import { guard } from '#platform/engine/current'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { PopupDirection } from '#platform/ui/FuiPopups'
import { POPUP_CLOSED } from '#platform/ui/FuiPopups'
import { FuiTextInput } from '#platform/ui/FuiTextInput'
import { registerKind } from '#platform/ui/kinds'
import type { ButtonState } from '#platform/ui/states'
import { showLook } from '#platform/ui/states'

/** Shows one of several texts. A press opens a list of all of them. */
export class FuiComboBox extends FuiLabel {
  values: string[] = []
  visibleItemCount = 10
  popupDirection: PopupDirection = 'auto'
  /** True if the items have changed since the list was filled. */
  itemsChanged = false

  private _items: string[] = []
  private _icons: string[] | null = null
  private _selectedIndex = -1
  private dropdownUrl = ''
  private _dropdown: FuiComponent | null = null

  get items(): string[] {
    return this._items
  }

  /** Set a new array to change them; changes inside the old one aren't noticed. */
  set items(items: string[]) {
    this._items = items
    this.itemsChanged = true
    if (this._selectedIndex >= items.length) this.selectedIndex = -1
    else if (this._selectedIndex >= 0) this.showChoice()
  }

  get icons(): string[] | null {
    return this._icons
  }

  set icons(icons: string[] | null) {
    this._icons = icons
    this.itemsChanged = true
    if (this._selectedIndex >= 0) this.showChoice()
  }

  /** -1 if nothing is chosen. */
  get selectedIndex(): number {
    return this._selectedIndex
  }

  set selectedIndex(index: number) {
    if (index === this._selectedIndex) return
    this._selectedIndex = index
    this.showChoice()
  }

  get value(): string {
    return this.values[this._selectedIndex] ?? ''
  }

  set value(value: string) {
    this.selectedIndex = this.values.indexOf(value)
  }

  private showChoice(): void {
    this.title = this._items[this._selectedIndex] ?? ''
    this.icon = this._icons?.[this._selectedIndex] ?? ''
  }

  setState(state: ButtonState): void {
    showLook(this, state)
  }

  // --- the list that opens

  get dropdown(): FuiComponent | null {
    if (!this._dropdown && this.dropdownUrl) this.makeDropdown()
    return this._dropdown
  }

  get list(): FuiList | null {
    return this.dropdown?.findChild<FuiList>('list') ?? null
  }

  private makeDropdown(): void {
    const dropdown = FuiPackage.createFromUrl<FuiComponent>(this.dropdownUrl)
    this.dropdownUrl = ''
    this._dropdown = dropdown
    const list = dropdown?.findChild<FuiList>('list')
    if (!dropdown || !list) return
    dropdown.addRelation(list, 'height')
    dropdown.on(POPUP_CLOSED, () => this.setState('up'))
    list.onItemClick(this.pick, this)
  }

  /** Game classes override it. */
  showDropdown(): void {
    const { dropdown, list, root } = this
    if (!dropdown || !list || !root) return
    if (this.itemsChanged) this.fill(list)
    this.clearChoice(list)
    dropdown.width = this.width
    root.togglePopup(dropdown, this, this.popupDirection)
    if (dropdown.parent) this.setState('down')
  }

  /** Game classes override it. */
  protected clearChoice(list: FuiList): void {
    list.clearSelection()
  }

  private fill(list: FuiList): void {
    this.itemsChanged = false
    list.returnAllToPool()
    this._items.forEach((item, i) => {
      const row = list.addFromPool()
      if (!row) return
      row.name = this.values[i] ?? ''
      row.text = item
      row.icon = this._icons?.[i] ?? ''
    })
    list.resizeToFit(this.visibleItemCount)
  }

  private pick(row: FuiObject): void {
    this._selectedIndex = this.list?.getChildIndex(row) ?? -1
    // Also if the same item is chosen again, because the player may have typed another text into the title.
    this.showChoice()
    this.root?.hidePopup(this._dropdown)
    this.fuiNotify(FuiEvents.STATUS_CHANGED)
  }

  // --- touches, packages, life

  override fuiEmit(type: string, event: FuiEvent): void {
    // A press on a title that is a text input doesn't open the list.
    const isPress = type === FuiEvents.TOUCH_BEGIN && event.button === 0 && !(event.initiator instanceof FuiTextInput)
    if (isPress) guard(this.showDropdown, this)
    super.fuiEmit(type, event)
  }

  protected override fuiSet(member: string, value: unknown): void {
    if (member === 'dropdown') this.dropdownUrl = value as string
    else super.fuiSet(member, value)
  }

  override dispose(): void {
    super.dispose()
    this._dropdown?.dispose()
  }
}

registerKind('comboBox', FuiComboBox)
