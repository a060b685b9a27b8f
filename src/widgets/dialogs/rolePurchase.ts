import { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, BundleDefine } from '#common/define/Enums'
import { GlobalDefine } from '#framework/GlobalDefine'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { offerMore, TOO_POOR } from '#models/wallet'
import { CMD } from '#net/CMD'
import type { Reply, ReplyFn } from '#net/reply'
import { listOf } from '#tables/listOf'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { LogIds } from '#widgets/dialogs/BuyRoleWindow'

/** Buys a role or a skin: first the choice of coupons, then the dialog, then the request. `closed` isn't called if the player cancels the choice. */
export function buyRole(
  goods: ShopTypeData,
  skin: RoleSkinTypeData,
  logIds?: LogIds | null,
  closed?: ((button: AlertBtnType) => void) | null,
  mayPay = () => true,
): void {
  const ask = (coupons?: readonly ItemInfo[] | null) => {
    const answered = new CallBackVo((button: AlertBtnType) => {
      const bought = ({ code }: Reply) => code === TOO_POOR && offerMore(goods.showCurrencyType)
      if (button === AlertBtnType.SURE && mayPay()) orderWithCoupons(goods, coupons ?? [], bought)
      closed?.(button)
    })
    const { showPrice, showCurrencyType } = goods
    GameTextTipsMgr.getInstance().createBuyRoleWindow(
      showPrice,
      showCurrencyType,
      goods,
      answered,
      String(skin.itemId),
      BundleDefine.ITEM_ICON,
      logIds,
      coupons,
    )
  }
  if (!GlobalDefine.createCouponsWin(goods, new CallBackVo(ask))) ask()
}

/** Only the last of the coupons that can't be combined, and all others. A coupon that the goods list as both counts as the former, as in the choice. */
export function orderWithCoupons(goods: ShopTypeData, coupons: readonly ItemInfo[], answered: ReplyFn): void {
  const isSole = ({ id }: ItemInfo) => listOf(goods.coupons).includes(id)
  const single = coupons.filter(isSole).at(-1)
  const mix = coupons.filter((coupon) => !isSole(coupon) && goods.couponsMixList.includes(coupon.id)).map(({ rid }) => ({ rid, amount: 1 }))
  CMD.instance.shopBuy(goods.shopID, 1, goods.showCurrencyType, answered, true, single?.rid, mix)
}
