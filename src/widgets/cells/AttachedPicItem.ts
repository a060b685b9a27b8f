/*
 * Draws one role in the row of candidates that AttachedPropItem lists: initView picks the page for
 * an open or closed role, then loads or clears the portrait.
 */
import type { ItemSubType } from '#common/define/Enums'
import { BundleDefine } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { isHumanEquip } from '#widgets/cells/equipShapes'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { BOTTOM } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/**
 * The members go to selectPage as page numbers 0, 1 and 2, so their order must match the pages of
 * "state".
 */
enum State {
  OPEN,
  CLOSED_HUMAN,
  CLOSED_GHOST,
}

/** A role to which a piece of equipment may give a property. */
export class AttachedPicItem extends FuiComponent {
  private portrait!: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.portrait = new PictureSlot(this.getChild('iconCom'), BOTTOM)
    this.portrait.container?.setScale(1.1, 1.1)
  }

  initView(roleId: number, subType: ItemSubType, closed = false): void {
    const closedState = isHumanEquip(subType) ? State.CLOSED_HUMAN : State.CLOSED_GHOST
    selectPage(this, 'state', closed ? closedState : State.OPEN)
    // A closed role is treated like one without a skin, so a cell that is filled again drops the
    // portrait of its former role.
    const skin = closed ? null : firstSkinOf(roleId)
    if (skin) this.portrait.load(BundleDefine.SKIN_LARGE_IMG, skin.tipBigIcon)
    else this.portrait.clear()
  }
}

bindToCommUi(AttachedPicItem, 'AttachedPicItem')
