/** Packs of the two earned currencies, sold for the paid one. */
import { CallBackVo } from '#common/CallBackVo'
import type { LogId } from '#common/define/Enums'
import { LogType, MoneyName, ShopPageType } from '#common/define/Enums'
import { Log } from '#common/Log'
import { GlobalDefine } from '#framework/GlobalDefine'
import { askSure } from '#framework/ui/alerts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { canAfford, offerMore, TOO_POOR } from '#models/wallet'
import { CMD } from '#net/CMD'
import type { Reply } from '#net/reply'
import { showMessage } from '#net/reply'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { orderWithCoupons } from '#widgets/dialogs/rolePurchase'

/** How much of its page's currency a pack gives. */
export function amountOf({ pageType, bonus }: ShopTypeData): number {
  return pageType === ShopPageType.SMONEY ? bonus.smoney : bonus.money
}

/** Lets the player choose coupons, asks him to confirm, and sends the order. */
export function buyCurrencyPack(pack: ShopTypeData | null, logId: LogId): void {
  if (!pack) {
    Log.e('Store', '货币商品没有正确设置shopTypeData')
    return
  }
  CMD.instance.operlog(logId, LogType.OutBattle, [pack.shopID])
  const continueWith = (coupons?: readonly ItemInfo[]) => confirm(pack, coupons ?? [])
  if (!GlobalDefine.createCouponsWin(pack, new CallBackVo(continueWith))) continueWith()
}

function confirm(pack: ShopTypeData, coupons: readonly ItemInfo[]): void {
  const discount = coupons.reduce((sum, coupon) => sum + coupon.couponsPrice, 0)
  const cost = Math.max(0, (pack.price?.emoney ?? 0) - discount)
  if (!canAfford('emoney', cost)) {
    offerMore('emoney')
    return
  }
  const gives = pack.bonus.smoney ? 'smoney' : 'money'
  askSure(`确认花费${cost}${MoneyName.emoney}购买${pack.bonus[gives]}${MoneyName[gives]}？`, () => orderWithCoupons(pack, coupons, handleBuyRes))
}

/** The server has less money on record than the client: its own words say so. */
function handleBuyRes(reply: Reply): void {
  if (reply.code === TOO_POOR) showMessage(reply)
}
