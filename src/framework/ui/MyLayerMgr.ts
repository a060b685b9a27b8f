import { BaseLayer } from '#framework/ui/BaseLayer'
import { FuiEvents } from '#platform/ui/FuiEvent'
import { FuiRoot } from '#platform/ui/FuiRoot'

/** Bottom to top. */
const layerNames = ['preRenderLayer', 'windowLayer', 'loaderLayer', 'gameMessageLayer', 'topBonusLayer'] as const

/** The layers of the screen, which decide what covers what. */
export class MyLayerMgr {
  private static _instance: MyLayerMgr | null = null

  /** For drawing textures once before their first use; always empty otherwise. */
  readonly preRenderLayer = new BaseLayer()
  readonly windowLayer = new BaseLayer()
  /** Loading views, and screens that cover all windows. */
  readonly loaderLayer = new BaseLayer()
  /** Alerts, toasts, notices, tutorial masks. */
  readonly gameMessageLayer = new BaseLayer()
  /** Rewards that the player receives. */
  readonly topBonusLayer = new BaseLayer()

  static get instance(): MyLayerMgr {
    MyLayerMgr._instance ??= new MyLayerMgr()
    return MyLayerMgr._instance
  }

  /** Called once, when there is a root. */
  initLayer(): void {
    const root = FuiRoot.inst
    this.windowLayer.name = 'windowLayer'
    // With a listener, the backdrop of modal windows blocks touches.
    root.modalLayer.on(FuiEvents.TOUCH_BEGIN, () => {})
    for (const name of layerNames) {
      this[name].node.name = name
      root.addChild(this[name])
    }
    root.windowLayer = this.windowLayer
  }
}
