import { CombatDefine } from '#battle/define/CombatDefine'
import { TouchableSkin } from '#battle/skins/TouchableSkin'

/** An item box or a key box. It moves when the player comes near. */
export class BoxAniSkin extends TouchableSkin {
  /** True while the arrow that points newcomers to the box is shown. */
  arrowGuideFlag = false
  protected readonly clickEvent = CombatDefine.BOX_ON_CLICK

  override appear(): void {
    super.appear()
    if (this.isValidate()) this.playAppear()
  }

  override disAppear(): void {
    super.disAppear()
    if (this.isValidate()) this.play('idle')
  }

  protected playAppear(): void {
    this.play('appear', 1)
  }

  override free(): void {
    this.arrowGuideFlag = false
    super.free()
  }
}
