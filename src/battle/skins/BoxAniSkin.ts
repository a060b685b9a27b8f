import { CombatDefine } from '#battle/define/CombatDefine'
import { TouchableSkin } from '#battle/skins/TouchableSkin'

/** An item box or a key box. It stirs when the player comes near. */
export class BoxAniSkin extends TouchableSkin {
  /** The arrow that shows newcomers the box is on. */
  arrowGuideFlag = false
  protected readonly clickEvent = CombatDefine.BOX_ON_CLICK

  override appear(): void {
    super.appear()
    if (this.isValidate()) this.greet()
  }

  override disAppear(): void {
    super.disAppear()
    if (this.isValidate()) this.play('idle')
  }

  protected greet(): void {
    this.play('appear', 1)
  }

  override free(): void {
    this.arrowGuideFlag = false
    super.free()
  }
}
