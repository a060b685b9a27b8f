import { Config } from '#common/Config'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { NodeComponent } from '#platform/engine/NodeComponent'

/** Keeps a node in proportion to the screen. For images of the whole screen that are drawn at a smaller scale, such as light and shadows. */
export class SizeAdapter extends NodeComponent {
  /** Factor of the screen's size; -1: the scale of the shadow map, which depends on the player's settings. */
  scale = -1
  private shadowMapScale = 1

  override start(): void {
    this.shadowMapScale = Config.shadowMapScale
    this.fit()
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.fit, this)
  }

  override update(): void {
    if (this.shadowMapScale === Config.shadowMapScale) return
    this.shadowMapScale = Config.shadowMapScale
    this.fit()
  }

  override onDestroy(): void {
    globalBus().removeEventListener(MainNotes.WINDOW_RESIZE, this.fit, this)
  }

  private fit(): void {
    const { width, height } = GlobalValue.getScreenSize()
    const scale = this.scale === -1 ? this.shadowMapScale : this.scale
    this.node.setSize(width * scale, height * scale)
    this.node.setPosition(-width / 2, -height / 2)
  }
}
