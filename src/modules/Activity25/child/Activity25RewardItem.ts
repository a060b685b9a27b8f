import { Click } from '#framework/module/bindings'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Pack } from '#widgets/features/activity/packs'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { turnTo } from '#widgets/turnTo'

export interface GiftOrPack extends Task {
  /** In tenths of the full price. */
  zk?: number
  /** Only for packs that are sold: `claim` buys them. */
  price?: Required<Omit<Pack, 'bonus'>>
}

const FULL_PRICE = 10

export class Activity25RewardItem extends TaskRow {
  private btnBuy!: FuiObject
  private txtZk!: FuiObject
  private _shown: GiftOrPack | undefined

  override show(entry: GiftOrPack): void {
    super.show(entry)
    const { price, state, zk = FULL_PRICE } = entry
    this._shown = entry
    this.comClaim.visible = !price
    turnTo(this, 'buy', price?.costType ?? 'free')
    turnTo(this, 'buyed', Number(state === 'claimed'))
    turnTo(this, 'zk', Number(zk !== FULL_PRICE))
    this.txtZk.text = `${zk}折`
    this.btnBuy.text = price?.costValue ?? ''
  }

  @Click('btnBuy')
  onBuy(): void {
    this._shown?.claim()
  }
}
