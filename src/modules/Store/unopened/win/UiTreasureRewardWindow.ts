/*
 * Shows the weekly boxes in a store window and connects them with the store. Asking for stars
 * opens the gift bag window, and the book animation goes through playInStore, which releases the
 * cookie at once if the store is no longer open.
 */
import { playInStore } from '#modules/Store/unopened/win/playInStore'
import { TreasureWindow } from '#modules/Store/unopened/win/TreasureWindow'
import { UiTreasureGiftBagWindow } from '#modules/Store/unopened/win/UiTreasureGiftBagWindow'
import { UiTreasureOpenBookWindow } from '#modules/Store/unopened/win/UiTreasureOpenBookWindow'
import type { UserUpdate } from '#widgets/features/shop/StoreDefine'
import { WeeklyBoxes } from '#widgets/features/shop/treasure/WeeklyBoxes'

export class UiTreasureRewardWindow extends TreasureWindow<WeeklyBoxes> {
  protected override initComponents(): void {
    this.registerComponent('TreasureReward', WeeklyBoxes)
  }

  protected override initEvent(): void {
    this.content.getStars = () => this.moduleMediator.openModuleWindow(UiTreasureGiftBagWindow, 'TreasureGiftBag')
    this.content.playBook = (cookie) => playInStore(this.moduleMediator, UiTreasureOpenBookWindow, 'TreasureOpenBook', cookie)
  }

  override onStartUp(): void {
    // Start-up passes true; the refreshes below pass false.
    this.content.updateData(true)
  }

  $USER_DATA_UPDATE({ data }: UserUpdate): void {
    // User updates that carry no treasure data are ignored.
    if (data?.treasure) this.content.updateData(false)
  }

  $ITEM_DATA_UPDATE(): void {
    this.content.updateData(false)
  }
}
