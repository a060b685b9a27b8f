import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { NodeComponent } from '#platform/engine/NodeComponent'
import type { Camera } from '#platform/engine/render/Camera'
import { RenderTexture } from '#platform/engine/render/RenderTexture'

/** Keeps a camera drawing into a texture that follows the canvas's size. Every subclass declares a `resultTexture` of its own. */
export abstract class TargetCamera extends NodeComponent {
  /** null until the first battle. */
  static resultTexture: RenderTexture | null = null
  camera!: Camera
  /** Size of the target as a share of the canvas, in each direction. */
  protected readonly share: number = 1

  attach(camera: Camera): void {
    this.camera = camera
    this.recreateTexture()
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.recreateTexture, this)
  }

  override onDestroy(): void {
    globalBus().removeEventListener(MainNotes.WINDOW_RESIZE, this.recreateTexture, this)
    this.setTexture(null)
  }

  private recreateTexture(): void {
    const { width, height } = GlobalValue.getRenderScreenSize()
    this.setTexture(new RenderTexture(width * this.share, height * this.share))
  }

  private setTexture(texture: RenderTexture | null): void {
    const kind = this.constructor as typeof TargetCamera
    this.camera.targetTexture?.destroy()
    this.camera.targetTexture = kind.resultTexture = texture
  }
}
