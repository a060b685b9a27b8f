/*
 * Shows one slot of the followed player's bag as an icon with a count. Updates arrive by polling,
 * so the last item and the last count are kept, and the icon or text is touched just when its
 * value differs. A touch opens tips for the item held at that moment.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { BattleMiscMgr, touchRecord } from '#battle/hud/panel/BattleMiscMgr'
import { BattleAudienceBaseItem } from '#battle/hud/watch/BattleAudienceBaseItem'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import { BundleDefine, FixType } from '#common/define/Enums'
import type { RawTouch } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

/** How far the tips reach over the slot's corner. */
const TIPS_OVERLAP = 30

/** An item and its remaining uses; a finger on it shows what it does. */
export class BattleAudienceBagItem extends BattleAudienceBaseItem {
  private m_pInfo: BagItemInfo | undefined
  private shownUses = 0
  private picture!: ImageLoaderCom

  override onConstruct(): void {
    super.onConstruct()
    const box = this.getChild<FuiComponent>('box')
    this.picture = ImageLoaderCom.createLite(box)
    this.picture.setFixed(FixType.SHOW_ALL)
    box.node.on('touch-start', this.showTips, this)
  }

  updateInfo(item: BagItemInfo | undefined): void {
    // Items are compared by identity. A use spent on the same object doesn't reload the icon and
    // is caught by the count below.
    if (item !== this.m_pInfo) {
      this.m_pInfo = item
      this.picture.visible = !!item?.typeData
      if (item?.typeData) this.picture.loadBundle(BundleDefine.ITEM_ICON, item.typeData.battleBagIcon)
    }
    const uses = item?.useCnt ?? 0
    if (uses === this.shownUses) return
    this.shownUses = uses
    this.getChild('numTxt').text = uses > 1 ? uses : ''
    selectPage(this, 'c1', uses > 1)
  }

  private showTips(touch: RawTouch): void {
    const tips = BattleMiscMgr.instance.createItemTips(this.m_pInfo?.curTypeData, true, false, touchRecord(touch))
    // The tips end 30 units right of and below the slot's upper left corner: for a slot at (500,
    // 400) and tips of 200 by 120, they start at (330, 310). Without tips the optional call skips
    // its arguments too.
    const { x, y } = this.localToGlobal()
    tips?.setPosition(x - tips.width + TIPS_OVERLAP, y - tips.height + TIPS_OVERLAP)
  }
}

bindToBattleChild(BattleAudienceBagItem, 'audienceUI', 'item0', 'item1', 'item2', 'item3')
