/*
 * Fills a panel, which ignores touches, with the icon of one item row. The row goes through the
 * inherited setData, and getTypeData reads it back from the inherited m_pData, so the two agree as
 * long as setUIData is the way in. The alpha is set when t0 finishes, whatever value the
 * transition left.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { IconBox } from '#battle/hud/pieces/IconBox'
import type { ItemPop } from '#battle/world/systems/BoxSystem'
import { BundleDefine, FixType } from '#common/define/Enums'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { selectPage } from '#widgets/selectPage'

const PICTURE_HEIGHT = 40

/** Floats over a box, and shows what it is going to give. */
export class BattlePreItem extends BaseBattleUI<ItemTypeData> implements ItemPop {
  private picture!: IconBox

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.picture = new IconBox(this.getChild('box'), FixType.FIX_HEIGHT, PICTURE_HEIGHT)
  }

  setUIData(row: ItemTypeData): void {
    this.setData(row)
    this.picture.show(BundleDefine.ITEM_ICON, row.icon)
    // The flag is inverted: a key item passes false, any other item true.
    selectPage(this, 'type', !row.isKey)
    // In other packages the transition may end paler.
    this.getTransition('t0').play(() => {
      this.alpha = 1
    })
  }

  getTypeData(): ItemTypeData | null {
    return this.m_pData
  }
}

bindToBattleUi(BattlePreItem, BATTLE_UI, 'preItemUI')
