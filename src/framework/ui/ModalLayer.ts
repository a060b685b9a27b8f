import { UIDefine } from '#common/define/UIDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** Darkens what lies below its window and takes the touches there. */
export class ModalLayer extends FuiComponent {
  /** Each touch that begins on it. */
  onTouched: () => void = () => {}

  /** At the bottom of `parent`, as large as that; without one, whoever asked places it. */
  static create(_parent: FuiComponent | null = null): ModalLayer | null {
    return FuiPackage.create(UIDefine.commui, 'ModalLayer', ModalLayer)
  }

  show(_animate = true): void {}
  hide(_animate = true): void {}
}
