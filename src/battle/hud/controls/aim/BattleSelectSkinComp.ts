/*
 * The choice among the skin icons is held only as the page of controller "c1", which is written on
 * selection and read back as the result.
 */
import { bindArrowKind } from '#battle/context/arrows'
import { IconBox } from '#battle/hud/pieces/IconBox'
import { BundleDefine, FixType } from '#common/define/Enums'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { selectPage } from '#widgets/selectPage'
import { SceneSprite } from '#widgets/skins/SceneSprite'

const SKIN_HEIGHT = 50

/** Three skins around the hero, of which the stick's direction chooses one. */
export class BattleSelectSkinComp extends SceneSprite {
  private boxes!: IconBox[]

  override onConstruct(): void {
    super.onConstruct()
    this.boxes = [0, 1, 2].map((i) => new IconBox(this.getChild(`box${i}`), FixType.FIX_HEIGHT, SKIN_HEIGHT))
  }

  /** Counted from 1; 0: no skin is chosen. */
  get selectedIndex(): number {
    return this.getController('c1').selectedIndex
  }

  setController(page: number): void {
    selectPage(this, 'c1', page)
  }

  /**
   * Walks the boxes, not the ids, so ids past the third are ignored.
   */
  setSkinIdList(skinIds: readonly number[]): void {
    for (const [i, box] of this.boxes.entries()) box.show(BundleDefine.SKIN_LARGE_IMG, RoleSkinConfig.inst.getTypeData(skinIds[i], false)?.smallIcon)
    // Without this, an earlier choice would carry over to the new list: page 2 would now mean the
    // new `skinIds[1]`.
    this.setController(0)
  }
}

bindArrowKind('skinStrip', BattleSelectSkinComp)
