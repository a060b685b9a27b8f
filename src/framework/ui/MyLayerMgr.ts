import { BaseLayer } from '#framework/ui/BaseLayer'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** Bottom to top. */
const layerNames = ['preRenderLayer', 'windowLayer', 'loaderLayer', 'gameMessageLayer', 'topBonusLayer'] as const

/** Whatever opens a screen element, it stands on one of these layers, so that they always lie over each other in the same way. */
export class MyLayerMgr {
  private static _instance: MyLayerMgr | null = null

  /** Textures that are drawn once before their first use; nothing stays here. */
  readonly preRenderLayer = new BaseLayer()
  readonly windowLayer = new BaseLayer()
  /** Loading views, and screens that cover all windows. */
  readonly loaderLayer = new BaseLayer()
  /** Alerts, toasts, notices, tutorial masks. */
  readonly gameMessageLayer = new BaseLayer()
  /** What the player gains. */
  readonly topBonusLayer = new BaseLayer()

  static get instance(): MyLayerMgr {
    MyLayerMgr._instance ??= new MyLayerMgr()
    return MyLayerMgr._instance
  }

  /** Once, as soon as there is a root. */
  initLayer(): void {
    const root = FuiRoot.inst
    this.windowLayer.name = 'windowLayer'
    // With a listener of its own the backdrop of modal windows keeps touches to itself.
    root.modalLayer.on(FuiEvents.TOUCH_BEGIN, () => {})
    for (const name of layerNames) {
      this[name].node.name = name
      root.addChild(this[name])
    }
    root.windowLayer = this.windowLayer
  }
}
