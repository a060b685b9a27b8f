/*
 * Shows one pack of the activity and sells it. setGiftData has to come first: it picks the pack by
 * the camp's number and keeps it for showLimit and the purchase. showLimit can then be called
 * again whenever the activity's record changes. A purchase goes from the confirmation to the
 * payment check and then to the guarded request.
 */
import type { RoleType } from '#common/define/Enums'
import { ActivityId, MoneyName } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { payOrOfferMore } from '#models/wallet'
import type { AdvancedGiftItemBox } from '#modules/TestAct/AdvancedGiftItemBox'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { activityRecord } from '#tables/activityRecord'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import type { Pack } from '#widgets/features/activity/packs'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

/**
 * `limitType` is the key under which the record counts purchases, `limitTimes` the number allowed.
 */
interface LimitedPack extends Pack {
  limitType: number
  limitTimes: number
}

/** The pack of one camp. */
export class AdvancedGiftListItem extends MyFuiComponent {
  private itemList!: FuiList
  private btnBuy!: FuiButton
  declare private pack: LimitedPack
  private buyID = 0
  private tips = ''

  setGiftData(buyID: RoleType): void {
    const row = ActivityConfig.inst.getTypeData(ActivityId.AdvancedGifts)!
    this.buyID = buyID
    this.pack = row.activityRuleArg[buyID]
    // The tips are optional; without them the confirmation ends after the question.
    this.tips = row.displayRuleArg?.[buyID]?.tips ?? ''
    this.btnBuy.text = this.pack.costValue
    fillList(this.itemList, 'TestAct/ItemBox', RewardUtil.analysisBonus(this.pack.bonus), (row: AdvancedGiftItemBox, reward) => row.setData(reward))
  }

  showLimit(): void {
    const { limitType, limitTimes } = this.pack
    // Any missing level of the record counts as nothing bought. With a limit of 1, a count of 0
    // leaves the pack on sale and a count of 1 marks it as sold out.
    const bought = activityRecord(ActivityId.AdvancedGifts)?.buyLimit?.[limitType]?.[this.buyID] ?? 0
    selectPage(this, 'stateC', bought >= limitTimes)
  }

  @Click('btnBuy')
  onClickBuy(): void {
    // The key is the one that `guarded` uses below, so a tap during a running purchase doesn't
    // even open the confirmation.
    if (this.isUnderWay('buy') || MVCMgr.activityProxy.isActivityExpired(ActivityId.AdvancedGifts, true)) return
    const { costValue } = this.pack
    // Wrapped in a function, because the request may start only after the confirmation and the
    // check of the player's money.
    const buy = () => this.guarded('buy', () => ActivityHandler.instance.doActivity(ActivityId.AdvancedGifts, 'buy', { buyID: this.buyID }))
    askSure(tagged`确定花费${costValue}${MoneyName.emoney}购买五行进阶礼包吗？\n${Tagged.of(this.tips)}`, () => payOrOfferMore('emoney', costValue, buy))
  }
}
