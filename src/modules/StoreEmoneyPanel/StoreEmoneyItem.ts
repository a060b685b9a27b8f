/*
 * Fills one cell with a product's amounts, price and icon, and keeps the product so that the page
 * can read its id on a click.
 */
import { MoneyName } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ShopRMBTypeData } from '#tables/readers/ShopRMBConfig'
import { selectPageIfThere } from '#widgets/selectPage'

/** A pack of the paid currency. */
export class StoreEmoneyItem extends MyFuiComponent {
  shopRmbTD!: ShopRMBTypeData
  private txtSend!: FuiObject
  private txtMoney!: FuiObject
  private btnBuy!: FuiButton
  private iconBox!: FuiComponent

  setEmoneyItem(product: ShopRMBTypeData): void {
    const { id, emoney, extra_emoney, price } = product
    this.shopRmbTD = product
    this.name = `product${id}`
    this.txtSend.text = extra_emoney
    // An extra_emoney of 0 or undefined switches the extra page off.
    selectPageIfThere(this, 'extra', !!extra_emoney)
    this.txtMoney.text = `${emoney}${MoneyName.emoney}`
    this.btnBuy.title = `${price}元`
    // The price also picks the icon: a price of 6 gives the title 6元 and the resource Emoney6, so
    // a new price needs an image of that name.
    this.iconBox.addChild(FuiUtil.createExObject(UIDefine.StoreEmoneyPanel, `Emoney${price}`))
  }
}
