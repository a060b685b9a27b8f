import { AlignType } from '#common/define/enums/widgets'
import { bindToCommUi } from '#framework/load/uiClasses'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export const ICON_BUNDLE = 'gameIcon'

/** An icon of the lobby. One with a look of its own may do without a picture or a red dot. */
export class ActivityIconComp extends UIButton {
  redDot: RedDotCom | undefined
  private _loader: ImageLoaderCom | undefined

  override onConstruct(): void {
    super.onConstruct()
    const box = this.findChild<FuiComponent>('box')
    const redDotBox = this.findChild<FuiComponent>('redDotBox')
    if (box) {
      this._loader = ImageLoaderCom.create(box)
      this._loader.visible = false
    }
    if (redDotBox) this.redDot = RedDotCom.create(redDotBox)
  }

  setData(url: string): void {
    if (!url || !this._loader) return
    this._loader.visible = true
    this._loader.setAlign(AlignType.V_TOP)
    this._loader.loadBundle(ICON_BUNDLE, url)
  }
}

bindToCommUi(ActivityIconComp, 'IconCom')
