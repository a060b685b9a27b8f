import { Click } from '#framework/module/bindings'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Pack } from '#widgets/features/activity/packs'
import type { Task } from '#widgets/features/TaskRow'
import { TaskRow } from '#widgets/features/TaskRow'
import { writePrice } from '#widgets/money/writePrice'
import { selectPage } from '#widgets/selectPage'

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
  private shown: GiftOrPack | undefined = undefined

  override show(entry: GiftOrPack): void {
    super.show(entry)
    const { price, state, zk = FULL_PRICE } = entry
    this.shown = entry
    this.btnGet.visible = !price
    selectPage(this, 'buy', price?.costType ?? 'free')
    selectPage(this, 'buyed', state === 'claimed')
    selectPage(this, 'zk', zk !== FULL_PRICE)
    this.txtZk.text = `${zk}折`
    writePrice(this.btnBuy, price?.costType, price?.costValue ?? '')
  }

  @Click('btnBuy')
  onBuy(): void {
    this.shown?.claim()
  }
}
