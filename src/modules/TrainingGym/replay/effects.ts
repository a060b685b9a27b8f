/** The small animations of the package "gymEffect". */
import { BundleDefine } from '#common/define/Enums'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

const FOLDER = 'fui'
const PLAYED = 'effect-played'

/** Plays its first transition once and is then removed. Without a transition it stays until its parent is disposed. */
export class UiOntShotEffect extends FuiComponent {
  override onConstruct(): void {
    super.onConstruct()
    this.getTransitionAt(0)?.play(() => this.emit(PLAYED))
  }
}

/** Shows the effect centred on this point. */
export function loadEffect(parent: FuiComponent, resName: string, x: number, y: number, isOneShot = false): ImageLoaderCom {
  const loader = parent.addChild(ImageLoaderCom.createLite())
  loader.touchable = false
  loader.setPivot(0.5, 0.5, true)
  loader.setPosition(x, y)
  const onLoaded = (effect: FuiComponent) => effect.on(PLAYED, () => loader.dispose())
  loader.loadFuiObj(BundleDefine.GYM_EFFECT, BundleDefine.GYM_EFFECT, resName, isOneShot ? UiOntShotEffect : FuiComponent, onLoaded, null, FOLDER)
  return loader
}
