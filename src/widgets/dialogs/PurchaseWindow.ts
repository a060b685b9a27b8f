import type { CallBackVo } from '#common/CallBackVo'
import type { MoneyType } from '#common/define/Enums'
import { AlertBtnType, BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { BaseWindow } from '#framework/module/BaseWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TextValue } from '#platform/ui/text/Tagged'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

export type Currency = `${MoneyType}`

/** The fields of the shop's table that the dialogs need. */
export interface Goods {
  type: number
  name: string
  desc: string
  icon: string
}

const ANSWERS: Readonly<Record<string, AlertBtnType>> = { sureBtn: AlertBtnType.SURE, canleBtn: AlertBtnType.CANCEL }

/** Base of the dialogs that ask before the player pays. The callback gets the pressed button and the result of `resultOf`, and has to send the request itself. */
export class PurchaseWindow extends BaseWindow {
  protected callback: CallBackVo | null = null
  /** Also by one that gives no answer, such as a close button of its own. */
  protected closesByAnyButton = true
  protected body!: FuiComponent

  constructor(resName: string) {
    super(UIDefine.commui, resName)
    this.createContent(null, false)
    this.body = this.getComponent('winCom')!
    this.registerButtons(this.body)
  }

  override buttonTrigger(name: string): void {
    const button = ANSWERS[name]
    // A second click on a dialog that is just closing must not buy twice.
    if (!this.isShowing || this.trHide?.playing || (button === undefined && !this.closesByAnyButton)) return
    this.hide()
    if (button !== undefined) this.answer(button)
  }

  protected answer(button: AlertBtnType): void {
    this.callback?.handeler?.call(this.callback.thisObj, button, ...this.resultOf(button))
  }

  protected resultOf(button: AlertBtnType): [result?: object] {
    const customArg = this.callback?.arg?.[0]
    return [button === AlertBtnType.SURE ? { num: this.count, customArg } : { customArg }]
  }

  protected get count(): number {
    return 1
  }

  // --- filling

  protected part<T extends FuiObject = FuiObject>(name: string): T {
    return this.body.getChild<T>(name)
  }

  /** `texts`: by the names of the children. */
  protected write(texts: Readonly<Record<string, TextValue>>): void {
    for (const [name, text] of Object.entries(texts)) this.part(name).text = text
  }

  protected showPrice(currency: Currency, price: number): void {
    selectPage(this.body, 'ctrlType', currency)
    this.write({ numTxt: price })
  }

  /** The loader in this child. */
  protected loaderIn(name: string): ImageLoaderCom {
    return ImageLoaderCom.inside(this.part(name), ImageLoaderCom.create)
  }

  /** The picture that the caller names, else that of the goods. */
  protected showIcon(goods: Goods, iconName?: string, bundleName?: string): void {
    const loader = this.loaderIn('itemIcon')
    if (iconName && bundleName) loader.loadBundle(bundleName, iconName)
    else loader.loadBundle(BundleDefine.SHOP_ICON, goods.icon)
  }
}
