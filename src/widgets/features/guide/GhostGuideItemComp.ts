import { CommUI } from '#framework/ui/CommUI'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { GhostGuideConfig } from '#tables/readers/GhostGuideConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'

interface Reward {
  id: number
  amount: number
}

const CELL_SCALE = 0.7
const SLOTS = ['item0', 'item1', 'item2']

/** A reward of the ghost's tutorial. The windows that show rewards register it for their item "itemComp". */
export class GhostGuideItemComp extends FuiComponent {
  private cell!: ItemBaseBox

  /** Shows the rewards of that step, as far as the container has places for them. */
  static showRewards(container: FuiComponent, stepId: number): void {
    const rewards: Reward[] = GhostGuideConfig.inst.getTypeData(stepId, false)?.param?.data?.itemList ?? []
    for (const [i, name] of SLOTS.entries()) {
      const slot = FuiUtil.getChildRecursive<GhostGuideItemComp>(container, name)
      slot.visible = i < rewards.length
      if (slot.visible) slot.setData(rewards[i])
    }
  }

  override onConstruct(): void {
    super.onConstruct()
    const place = this.getChild<FuiComponent>('boxComp')
    this.cell = place.addChild(CommUI.itemBaseBox<ItemBaseBox>())
    this.cell.showBg(false)
    this.cell.setScale(CELL_SCALE, CELL_SCALE)
    this.cell.setPivot(0.5, 0.5, true)
    this.cell.setPosition(place.width / 2, place.height / 2)
  }

  setData({ id, amount }: Reward): void {
    this.getChild('numTxt').text = amount
    this.cell.initView(ItemConfig.inst.getTypeData(id))
  }
}
