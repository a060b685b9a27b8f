/*
 * Registers the module that opens one of three gift bag windows, chosen by the goods type in the
 * start parameters. A window that is found gets the completion report as its ready callback. A
 * type without a window reports completion at once and closes the module again.
 */
import { GoodsType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { MyModuleMediator } from '#framework/module/MyModuleMediator'
import type { WindowClass } from '#framework/module/WindowOpening'
import type { BaseGiftBagWindow, GiftBagOpenParams } from '#modules/BuyGiftBag/BaseGiftBagWindow'
import { UiGifBagWindow3 } from '#modules/BuyGiftBag/UiGifBagWindow3'
import { UiGifBagWindow4 } from '#modules/BuyGiftBag/UiGifBagWindow4'
import { UiGifBagWindow5 } from '#modules/BuyGiftBag/UiGifBagWindow5'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    BuyGiftBag: GiftBagOpenParams
  }
}

const WINDOWS: Partial<Record<number, WindowClass<BaseGiftBagWindow>>> = {
  [GoodsType.EQUIP_GIFT_BAG]: UiGifBagWindow3,
  [GoodsType.SKILL_GIFT_BAG]: UiGifBagWindow4,
  [GoodsType.PROP_GIFT_BAG]: UiGifBagWindow5,
}

class BuyGiftBagMediator extends MyModuleMediator<GiftBagOpenParams> {
  override configFiles = ['shop.csv']

  override startModule(params: GiftBagOpenParams, isPreload = false): void {
    super.startModule(params, isPreload)
    const cls = WINDOWS[params.type]
    // Both branches use this, so that whoever waits for the opening also hears of it when there is
    // no window for the type.
    const ready = () => this.dispatchModuleOpenComplete()
    // The component's name is built from the type, so a new entry in WINDOWS also needs a
    // component of that name: type 7 would ask for GifBagWindow7.
    if (cls) this.openModuleWindow(cls, `GifBagWindow${params.type}`, { ready, startArgs: [params] })
    else {
      ready()
      this.closeModule()
    }
  }
}

export const register = defineModule(UIDefine.BuyGiftBag, BuyGiftBagMediator)
