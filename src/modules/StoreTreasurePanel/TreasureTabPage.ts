/*
 * Shows the selected prize and opens the tab's popups. A popup is created on first use, given its
 * data, shown, and reused on later calls. StoreTreasureWindow reads two of them to pass on updates
 * and hides them all when the tab closes; disposal happens together with the page.
 */
import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { StoreTreasureExchWin } from '#modules/StoreTreasurePanel/win/StoreTreasureExchWin'
import { StoreTreasureGiftBagWin } from '#modules/StoreTreasurePanel/win/StoreTreasureGiftBagWin'
import { StoreTreasureHelpWin } from '#modules/StoreTreasurePanel/win/StoreTreasureHelpWin'
import { StoreTreasureRewardWin } from '#modules/StoreTreasurePanel/win/StoreTreasureRewardWin'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { TreasureTypeData } from '#tables/readers/TreasureConfig'
import { PrizeType } from '#widgets/features/shop/treasure/prizes'
import { TreasurePage } from '#widgets/features/shop/treasure/TreasurePage'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** Kinds of prizes that are shown as a picture. */
const PICTURE_PRIZES = [5, 6, 7]

/** The treasure page of the shop's tab. It has popups of its own; its animations are modules. */
export class TreasureTabPage extends TreasurePage {
  /**
   * Undefined until openRewards first runs; StoreTreasureWindow relies on this to skip the
   * refresh.
   */
  rewardWin: StoreTreasureRewardWin | undefined = undefined
  exchWin: StoreTreasureExchWin | undefined = undefined
  private helpWin: StoreTreasureHelpWin | undefined = undefined
  private giftBagWin: StoreTreasureGiftBagWin | undefined = undefined
  private treasureIcon!: FuiComponent

  protected override showPrize(prize: TreasureTypeData): void {
    const { type, bigRes } = prize
    const picture = ImageLoaderCom.inside(this.treasureIcon)
    // Picture and preview are both cleared first, because the previous prize may have used either
    // one. A type that matches none of the branches therefore leaves both empty.
    picture.clear()
    this.preview.clear()
    // Customize prizes load an object, with bigRes serving as several of the names. The types 5, 6
    // and 7 load a plain picture, and other known types are left to the base class.
    if (type === PrizeType.Customize) picture.loadFuiObj(BundleDefine.TREASURE_ICON, bigRes, bigRes, null, null, null, bigRes)
    else if (PICTURE_PRIZES.includes(type)) picture.loadBundle(BundleDefine.TREASURE_ICON, bigRes)
    else if (type in PrizeType) super.showPrize(prize)
  }

  openExchange(id?: number): void {
    this.exchWin ??= new StoreTreasureExchWin()
    // Runs on each call, so a reused popup gets the new id, or undefined when none is given.
    this.exchWin.setTreasureExchData({ id })
    this.exchWin.show()
  }

  /**
   * Notices call this without an argument, so the bag then starts with a count of 1.
   */
  openStarBag(count = 1): void {
    this.giftBagWin ??= new StoreTreasureGiftBagWin()
    this.giftBagWin.setGiftBag(count)
    this.giftBagWin.show()
  }

  protected openRewards(): void {
    this.rewardWin ??= new StoreTreasureRewardWin()
    this.rewardWin.setRewardData()
    this.rewardWin.show()
  }

  protected openHelp(): void {
    this.helpWin ??= new StoreTreasureHelpWin()
    this.helpWin.setHelpData()
    this.helpWin.show()
  }

  /**
   * The cookie travels with the callback to the module, unlike in the store's windows, where
   * playInStore handles the release.
   */
  protected playBook(delayCookie: number, cb?: () => void): void {
    ModuleMgr.openModule(UIDefine.StoreTreasureOpenBook, true, { delayCookie, cb })
  }

  protected playDiscount(delayCookie: number, cb: () => void): void {
    ModuleMgr.openModule(UIDefine.StoreTreasureZhe, true, { delayCookie, cb })
  }

  /**
   * Contains just the popups created so far, so hiding or disposing never touches an undefined
   * one.
   */
  private get popups(): BaseWindow[] {
    return [this.rewardWin, this.exchWin, this.helpWin, this.giftBagWin].filter((popup) => popup !== undefined)
  }

  /** The popups close with the tab, because the tab keeps them up to date. */
  hidePopups(): void {
    // Hiding keeps the instances, so the next opening reuses them.
    for (const popup of this.popups) popup.hide()
  }

  override dispose(): void {
    // The popups are separate windows held by this page, so they are disposed here before the base
    // class cleans up.
    for (const popup of this.popups) popup.dispose()
    super.dispose()
  }
}
