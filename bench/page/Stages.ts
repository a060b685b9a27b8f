import { Container, WebGLRenderer } from 'pixi.js'
import { browserPorts } from '#platform/browser/index'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { runFrame } from '#platform/engine/loop'
import { Camera } from '#platform/engine/render/Camera'
import { SceneNode } from '#platform/engine/SceneNode'
import { registerScene } from '#platform/engine/scenes'
import { view } from '#platform/engine/view'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { Color } from '#platform/util/Color'

export const FRAME = 1 / 60

const canvasOf = (id: string) => document.getElementById(id) as HTMLCanvasElement

/** Our engine on one canvas, the bare drawing library on another. Both are small: filling pixels is not what is measured. */
export class Stages {
  readonly ours = FuiRoot.create()
  readonly theirs = new Container({ scale: view.scale })

  private constructor(readonly renderer: WebGLRenderer) {}

  static async open(): Promise<Stages> {
    registerScene('bench', (root) => {
      const eye = new SceneNode('Canvas')
      eye.setPosition(640, 360)
      root.addChild(eye)
      eye.addComponent(Camera).clearColor = new Color(0, 0, 0)
    })
    const ports = await browserPorts(canvasOf('ours'))
    // Frames come only when a bench asks for one.
    ports.clock.onFrame = () => {}
    app.boot(ports, 'bench')
    for (const path of ['commui/commui', 'HudMain/HudMain', 'map/town']) await new Promise((resolve) => FuiPackage.addBuiltIn(path, resolve))
    for (const name of ['shaders', 'lightImg'])
      await new Promise((resolve) => assets.loadBundle(name, null, (_error, bundle) => bundle?.loadDir('', null, resolve)))
    app.onScriptError = (_file, _line, _message, error) => reportError(error)
    const renderer = new WebGLRenderer()
    await renderer.init({ canvas: canvasOf('theirs'), ...app.getCanvasSize(), antialias: true, skipExtensionImports: true })
    return new Stages(renderer)
  }

  /** A whole frame of the engine. */
  drawOurs(): void {
    runFrame(FRAME)
  }

  drawTheirs(): void {
    this.renderer.render(this.theirs)
  }

  /** The number of draw calls in one frame of the engine. */
  countDrawCalls(): number {
    const gl = canvasOf('ours').getContext('webgl2') as WebGL2RenderingContext
    const { drawElements } = gl
    let calls = 0
    gl.drawElements = (...args) => {
      calls++
      drawElements.apply(gl, args)
    }
    this.drawOurs()
    gl.drawElements = drawElements
    return calls
  }

  /** Waits for the graphics device, so that neither side pays for what the other has queued. */
  finish(): void {
    for (const id of ['ours', 'theirs']) {
      const gl = canvasOf(id).getContext('webgl2') as WebGL2RenderingContext
      gl.readPixels(0, 0, 1, 1, gl.RGBA, gl.UNSIGNED_BYTE, new Uint8Array(4))
    }
  }

  clear(): void {
    this.ours.removeChildren(0, -1, true)
    for (const child of this.theirs.removeChildren()) child.destroy({ children: true })
    // Both free removed objects only in their next frame.
    this.drawOurs()
    this.drawTheirs()
    this.finish()
  }
}
