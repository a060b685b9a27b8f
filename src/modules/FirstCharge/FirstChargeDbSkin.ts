import { FuiComponent } from '#platform/ui/FuiComponent'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'

/** The place of a moving figure. */
export class FirstChargeDbSkin extends FuiComponent {
  private figure: RoleFigure | undefined = undefined

  /** To be called at every opening, because a battle may have released the figure's skeleton. */
  addRoleDB(skin: number, scale: number): void {
    const box = this.getChild<FuiComponent>('dbBox')
    this.figure ??= new RoleFigure(box, AT_ORIGIN)
    this.figure.show(skin)
    box.setScale(scale, scale)
  }

  override dispose(): void {
    this.figure?.free()
    super.dispose()
  }
}
