import { UIDefine } from '#common/define/UIDefine'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { itemCellIn } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

/** Adds the package's list of rewards to the holder. */
export function addRewards(holder: FuiComponent, bonus: Bonus): FuiComponent {
  const content = holder.addChild(FuiPackage.create<FuiComponent>(UIDefine.FirstCharge, 'ItemList')!)
  fillList(content.getChild<FuiList>('itemList'), 'FirstCharge/Item', RewardUtil.analysisBonus(bonus), showReward)
  return content
}

function showReward(row: FuiComponent, reward: ItemInfo): void {
  const { name, daoAndShuFive, guiAndShuJudge } = reward.itemTypeData
  const isEquipment = daoAndShuFive || guiAndShuJudge
  const cell = itemCellIn(row.getChild('box'))
  cell.initView(reward)
  cell.showItemAni()
  cell.setForever()
  cell.setNum(isEquipment ? 0 : reward.amount)
  row.getChild('txtItem').text = reward.name || name
  selectPage(row, 'showC', isEquipment)
}
