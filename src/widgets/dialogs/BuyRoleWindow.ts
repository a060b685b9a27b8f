import type { CallBackVo } from '#common/CallBackVo'
import { AlertBtnType, LogId, LogType, RoleType } from '#common/define/Enums'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { CMD } from '#net/CMD'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged } from '#platform/ui/text/Tagged'
import { RewardUtil } from '#session/rules/RewardUtil'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import type { Currency } from '#widgets/dialogs/PurchaseWindow'
import { PurchaseWindow } from '#widgets/dialogs/PurchaseWindow'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

/** Rows of the behaviour table; 0 is not logged. */
export type LogIds = readonly [sure?: number, cancel?: number]

/** The `type` of goods that contain a skin and several extras. */
const SKIN = 11
const GIFTS: Readonly<Record<number, string>> = { [RoleType.HUMAN]: '赠：使用皮肤时，奔跑速度+', [RoleType.GHOST]: '赠：使用皮肤时，移动速度+' }

/** Asks before a role or a skin is bought. The price is reduced by the coupons that were chosen before. */
export class BuyRoleWindow extends PurchaseWindow {
  private shopId = 0
  private logIds: LogIds = []
  private coupons: readonly ItemInfo[] | undefined

  constructor() {
    super('buyRoleWindow')
  }

  setData(
    price: number,
    currency: Currency,
    goods: ShopTypeData,
    callback: CallBackVo | null,
    iconName?: string,
    bundleName?: string,
    logIds?: LogIds | null,
    coupons?: readonly ItemInfo[] | null,
  ): void {
    this.callback = callback
    this.shopId = goods.id
    this.logIds = logIds ?? []
    this.coupons = coupons ?? undefined
    const discount = (coupons ?? []).reduce((sum, coupon) => sum + coupon.couponsPrice, 0)
    this.write({ nameTxt: goods.name, descTxt: Tagged.of(goods.desc) })
    this.showPrice(currency, Math.max(0, price - discount))
    selectPage(this.body, 'ctrlSkin', goods.type === SKIN)
    if (goods.type === SKIN) this.showRewards(RewardUtil.analysisBonus(goods.bonus) ?? [])
    else this.showIcon(goods, iconName, bundleName)
  }

  private showRewards(rewards: readonly ItemInfo[]): void {
    fillList(this.part<FuiList>('lstReward'), 'commui/ItemBox', rewards, (row: ItemBox, reward) => row.initView(reward))
    const skin = RoleSkinConfig.inst.getTypeData(rewards[0]?.skinID, false)
    const gift = GIFTS[skin?.roleTypeData?.type ?? 0]
    const speed = skin?.skinProps?.[0]?.[1]
    this.write({ txtDesc: gift && speed !== undefined ? gift + speed : '' })
  }

  protected override answer(button: AlertBtnType): void {
    const [sure = LogId.Log_3419, cancel = 0] = this.logIds
    if (button === AlertBtnType.SURE && sure > 0) CMD.instance.operlog(sure, LogType.OutBattle, [{ shopId: this.shopId }])
    if (button === AlertBtnType.CANCEL && cancel > 0) CMD.instance.operlog(cancel)
    super.answer(button)
  }

  protected override resultOf(button: AlertBtnType): [object] {
    return [{ ...super.resultOf(button)[0], itemList: this.coupons }]
  }
}
