/*
 * Draws one line of a CouponChoice as a list row, with its icon, value, count, expiry and
 * currency. The window's list renderers fill a row through setCouponsItem, which also stores the
 * line, and the window later reads that line back to learn which coupon was tapped and whether to
 * mark the row as selected.
 */
import { BundleDefine } from '#common/define/Enums'
import { MyComponent } from '#framework/module/MyComponent'
import type { SelectCouponInfo } from '#modules/SelectCoupons/CouponChoice'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** The pages of the controllers "moneyType". */
const CURRENCIES = ['money', 'smoney', 'emoney', 'stone']
const ICON_SCALE = 0.7

/** The page of one of these currencies; if there are several, the one that comes first in `CURRENCIES`. */
export function currencyPage(currencies: readonly string[]): number {
  // The order of `CURRENCIES` decides, not that of the argument: ['stone', 'smoney'] gives 1. With
  // no known currency findIndex returns -1, which becomes page 0, the same as for 'money'.
  const page = CURRENCIES.findIndex((currency) => currencies.includes(currency))
  return Math.max(0, page)
}

export class SelectCouponsItem extends MyComponent(FuiButton) {
  couponInfo!: SelectCouponInfo
  private pos!: FuiComponent
  private costLabel!: FuiComponent
  private txtCost!: FuiObject
  private txtDesc!: FuiObject
  private txtNum!: FuiObject
  private txtOuttime!: FuiObject

  setCouponsItem(line: SelectCouponInfo, usable = true): void {
    const { itemTypeData: row, expiredTimeStr, expried, misc } = line.itemInfo
    // Kept as the same object, because CouponChoice finds a chosen line by identity; a copy would
    // never count as selected.
    this.couponInfo = line
    this.title = row.name
    this.pos.setScale(ICON_SCALE, ICON_SCALE)
    showPicture(this.pos, BundleDefine.ITEM_ICON, row.icon)
    this.txtCost.text = line.couponsPrice
    this.txtNum.text = `拥有数量:${line.couponsCnt}`
    this.txtOuttime.text = expiredTimeStr || '......'
    this.txtDesc.text = Tagged.of(row.specialDesc)
    // Prices on the record itself go before those of the table row. Just the currency names are
    // used here; the amount comes from the line.
    selectPage(this.costLabel, 'moneyType', currencyPage(Object.keys(misc?.couponsPrice ?? row.couponsPrice ?? {})))
    selectPage(this, 'showOuttimeC', expried)
    selectPageIfThere(this, 'ends', !!expiredTimeStr)
    selectPage(this, 'conditionC', !!row.specialDesc)
    selectPage(this, 'isShow', usable)
    this.touchable = usable
  }

  setSelectBtn(isSelected: boolean): void {
    this.selected = isSelected
  }
}
