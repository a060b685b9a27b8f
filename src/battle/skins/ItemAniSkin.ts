import { CombatDefine } from '#battle/define/CombatDefine'
import { TouchableSkin } from '#battle/skins/TouchableSkin'

/** An item on the ground. */
export class ItemAniSkin extends TouchableSkin {
  protected readonly clickEvent = CombatDefine.ITEM_ON_CLICK

  /** A skeleton may have a picture for each element, as that of our keys does. A snapshot may change the colour at any time. */
  override update(): void {
    const color = this.entity?.itemComp?.color
    const slot = color ? this.getSlot('byElement') : null
    if (color && slot) slot.displayIndex = color - 1
  }
}
