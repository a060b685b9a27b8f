/*
 * Fills the two optional boxes of an icon's design: construction puts a picture loader and a red
 * dot into those that exist, and `setData` later loads the picture.
 */
import { AlignType } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import { UIButton } from '#framework/ui/UIButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

export const ICON_BUNDLE = 'gameIcon'

/** An icon of the lobby. Icons with their own design can lack the picture or the red dot. */
export class ActivityIconComp extends UIButton {
  redDot: RedDotCom | undefined
  private loader: ImageLoaderCom | undefined

  override onConstruct(): void {
    super.onConstruct()
    const box = this.findChild<FuiComponent>('box')
    const redDotBox = this.findChild<FuiComponent>('redDotBox')
    if (box) {
      this.loader = ImageLoaderCom.create(box)
      // Hidden until `setData` gets a URL, so an icon without one shows no empty loader.
      this.loader.visible = false
    }
    if (redDotBox) this.redDot = RedDotCom.create(redDotBox)
  }

  setData(url: string): void {
    // A design without the box has no loader, and its own look stays as it is.
    if (!url || !this.loader) return
    this.loader.visible = true
    this.loader.setAlign(AlignType.V_TOP)
    this.loader.loadBundle(ICON_BUNDLE, url)
  }
}

bindToCommUi(ActivityIconComp, 'IconCom')
