/*
 * Sets up both packs once from the activity's args and, on each refresh, enables only the buttons
 * whose limit still allows a purchase. A tap goes to the subclass's `offer`, which calls `buy`
 * after the player agrees; `buy` then leads through the payment to the server request.
 */
import { isStillPaying, payOrOfferMore } from '#models/wallet'
import type { FuiList } from '#platform/ui/FuiList'
import { RewardUtil } from '#session/rules/RewardUtil'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import type { Pack } from '#widgets/features/activity/packs'
import { RewardRow } from '#widgets/features/RewardRow'

/**
 * These ids are at once the keys in the args, the endings of the children's names and the `buyID`
 * sent to the server.
 */
const PACKS = [1, 2] as const
export type PackId = (typeof PACKS)[number]

/** Two packs for emoney, each with a limit: "btnBuy1" and "lstBonus1", and the same with 2. */
export abstract class TwoPacksPage<Args = object> extends ActivityPage<object, Args & Record<PackId, Pack>> {
  /** Asks the player, and calls `buy` if he is sure. */
  protected abstract offer(id: PackId, pack: Pack): void

  protected override initView(): void {
    super.initView()
    for (const id of PACKS) {
      const pack: Pack = this.args[id]
      const button = this.getChildRecursive(`btnBuy${id}`)
      button.text = pack.costValue
      button.onClick(() => {
        // While a payment is still running a tap does nothing, so no second offer opens over it.
        if (!isStillPaying()) this.offer(id, pack)
      })
      new RewardRow(this.getChildRecursive<FuiList>(`lstBonus${id}`)).show(RewardUtil.analysisBonus(pack.bonus))
    }
  }

  protected refresh(): void {
    for (const id of PACKS) this.getChildRecursive(`btnBuy${id}`).enabled = ActivityConfig.inst.canBuyLimitItem(this.activityId, id)
  }

  protected buy(buyID: PackId): void {
    const { costType = 'emoney', costValue } = this.args[buyID]
    // The request sits in the callback, so it is left to `payOrOfferMore` whether the purchase
    // goes out.
    payOrOfferMore(costType, costValue, () => this.request('buy', { buyID }))
  }
}
