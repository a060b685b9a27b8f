/*
 * Shows the weekly boxes and what can be done from them. The content knows neither the shop's
 * windows nor its modules: it gets both ways out as callbacks, one to buy star coins and one to
 * play the book.
 */
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { TreasurePopup } from '#modules/StoreTreasurePanel/win/TreasurePopup'
import { StoreNotes } from '#widgets/features/shop/StoreDefine'
import { WeeklyBoxes } from '#widgets/features/shop/treasure/WeeklyBoxes'

export class StoreTreasureRewardWin extends TreasurePopup<WeeklyBoxes> {
  constructor() {
    super('TreasureReward', WeeklyBoxes)
    this.content.getStars = () => MVCMgr.facade.sendNotification(StoreNotes.OPEN_STAR_BUY_BAG)
    // The cookie is handed on to the book's module with its start parameters.
    this.content.playBook = (delayCookie) => ModuleMgr.openModule(UIDefine.StoreTreasureOpenBook, true, { delayCookie })
  }

  setRewardData(): void {
    this.updateData(true)
  }

  /**
   * setRewardData passes true when it fills the window; other callers choose for themselves.
   */
  updateData(fresh: boolean): void {
    this.content.updateData(fresh)
  }
}
