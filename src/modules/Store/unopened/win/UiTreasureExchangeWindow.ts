/*
 * Shows the entries for a treasure exchange in a store window. Start-up sorts the configured
 * entries and hands them to the content together with an optional id. Later user and item updates
 * refresh just the belongings, while a gained role makes the content select again.
 */
import { PoolItem } from '#modules/Store/unopened/panel/PoolItem'
import { TreasureWindow } from '#modules/Store/unopened/win/TreasureWindow'
import { TreasureExchangeConfig } from '#tables/readers/TreasureExchangeConfig'
import { StoneExchange, sortedForExchange } from '#widgets/features/shop/treasure/StoneExchange'

export class UiTreasureExchangeWindow extends TreasureWindow<StoneExchange> {
  override adaptScreen = true

  protected override initComponents(): void {
    this.registerComponent('TreasureExchange', StoneExchange)
    this.registerComponent('PoolItem', PoolItem)
  }

  protected override initEvent(): void {
    this.content.close = () => this.closeWindow()
  }

  override onStartUp(params?: { id?: number }): void {
    // Without params the id is undefined and the list is still filled.
    this.content.showEntries(sortedForExchange(TreasureExchangeConfig.inst.dicList), params?.id)
  }

  $USER_DATA_UPDATE(): void {
    this.content.updateBelongings()
  }

  $ITEM_DATA_UPDATE(): void {
    this.content.updateBelongings()
  }

  $ROLE_DATA_ADD(): void {
    this.content.selectAgain()
  }
}
