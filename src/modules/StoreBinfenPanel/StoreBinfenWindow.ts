/*
 * Hosts the BinfenPage as a tab of the shop. The window opens the page at start-up, passes user
 * updates on unfiltered, so that the page decides what they change, and closes the page along with
 * itself.
 */
import { BinfenPage } from '#widgets/features/shop/binfen/BinfenPage'
import { StoreBinfenItem } from '#widgets/features/shop/binfen/StoreBinfenItem'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'
import { StoreTabWindow } from '#widgets/features/shop/StoreTabWindow'

export class StoreBinfenWindow extends StoreTabWindow<BinfenPage> {
  protected override initComponents(): void {
    this.registerComponent('MainUI', BinfenPage)
    this.registerComponent('BinfenItem', StoreBinfenItem)
  }

  override onStartUp(): void {
    this.page.open(true)
  }

  $USER_DATA_UPDATE(update: UserUpdate): void {
    this.page.onUserDataUpdate(update)
  }

  override onClose(): void {
    this.page.close()
  }
}
