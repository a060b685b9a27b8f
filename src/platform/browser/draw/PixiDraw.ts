/*
 * Serves the engine's drawing port with pixi.js: it makes nodes and faces, and sends both whole
 * passes and single nodes through one private method that gives the renderer a container, a matrix
 * and a target. Containers hang under named roots, of which `setRoot` fills the default one and
 * `render` draws those that a pass lists. Text faces share one cache, and a new scale or new fonts
 * make it forget its contents before the texts redraw. A new canvas size is only noted at first
 * and takes effect with the next draw to the screen.
 */
import type { RenderOptions } from 'pixi.js'
import { Container, Matrix as PixiMatrix, WebGLRenderer } from 'pixi.js'
import '#platform/browser/draw/MaterialBatcher'
import '#platform/browser/draw/PictureBatcher'
import '#platform/browser/draw/withoutEval'
import { addBlendModes } from '#platform/browser/draw/blending'
import { Groups } from '#platform/browser/draw/Groups'
import { MeshView } from '#platform/browser/draw/MeshView'
import { PixiNode } from '#platform/browser/draw/PixiNode'
import { ShapesView } from '#platform/browser/draw/ShapesView'
import { SpriteView } from '#platform/browser/draw/SpriteView'
import { StatsPanel } from '#platform/browser/draw/StatsPanel'
import { TextCache } from '#platform/browser/draw/TextCache'
import { TextView } from '#platform/browser/draw/TextView'
import { freeTexture, pixiTexture, setWrap } from '#platform/browser/draw/textures'
import type { DataTexture } from '#platform/engine/render/DataTexture'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Texture } from '#platform/engine/render/Texture'
import type { DrawNode, DrawPass, DrawPort, GraphicsFace, MeshFace, SpriteFace, TextFace } from '#platform/ports'
import { Color } from '#platform/util/Color'
import type { Size } from '#platform/util/geometry'
import type { Matrix } from '#platform/util/Matrix'

/**
 * Transparent, but not null, so a target is still cleared before a single node is drawn into it.
 */
const NOTHING = new Color(0, 0, 0, 0)
/** Of the page, before the game draws anything. */
const PAGE_COLOR = '#0a1024'
/**
 * Both matrices are overwritten by later draws, so their values hold only for the current one.
 */
const transform = new PixiMatrix()
const inverse = new PixiMatrix()

/** Draws with the library's renderer and its tree of containers, and with our own batchers. */
export class PixiDraw implements DrawPort {
  private readonly groups = new Groups()
  /** The temporary parent of a node that is drawn alone. */
  private readonly soloParent = new Container()
  private readonly words: TextCache
  /**
   * Nothing here adds or removes entries. The text faces get the set for that, and `redrawTexts`
   * reaches them through it.
   */
  private readonly texts = new Set<TextView>()
  private readonly stats: StatsPanel
  private canvas: Size = { width: 0, height: 0 }

  private constructor(private readonly renderer: WebGLRenderer) {
    this.words = new TextCache(renderer)
    this.stats = new StatsPanel(renderer)
    addBlendModes(renderer)
    // The renderer is already initialised here, hence the direct call above. The listener is for a
    // context restored after a loss, when the contents of textures are gone too.
    renderer.runners.contextChange.add({
      contextChange: () => {
        addBlendModes(renderer)
        this.words.redraw()
      },
    })
  }

  /**
   * The only way to get an instance, because the renderer's initialisation is asynchronous and the
   * constructor needs it finished. Rejects if there is only WebGL 1.
   */
  static async start(canvas: HTMLCanvasElement, antialias: boolean): Promise<PixiDraw> {
    const renderer = new WebGLRenderer()
    await renderer.init({
      canvas,
      width: canvas.width,
      height: canvas.height,
      antialias,
      skipExtensionImports: true,
      backgroundAlpha: 1,
      background: PAGE_COLOR,
    })
    // A new drawing surface is black, and the first frame takes a moment.
    renderer.render(new Container())
    if (renderer.context.webGLVersion < 2) throw new Error('our batchers need WebGL 2')
    return new PixiDraw(renderer)
  }

  createNode(): DrawNode {
    return new PixiNode(this.groups)
  }

  createSprite(): SpriteFace {
    return new SpriteView()
  }

  createMesh(): MeshFace {
    return new MeshView()
  }

  createGraphics(): GraphicsFace {
    return new ShapesView()
  }

  createText(): TextFace {
    return new TextView(this.words, this.texts)
  }

  setRoot(root: DrawNode): void {
    // An earlier root is detached, not destroyed.
    const stage = this.groups.root('default')
    stage.removeChildren()
    stage.addChild((root as PixiNode).container)
  }

  /**
   * Only the first group clears, so that the later ones are drawn over it. An empty list of groups
   * draws nothing and doesn't clear either.
   */
  render({ groups, target, view, clear }: DrawPass): void {
    let color = clear
    for (const group of groups) {
      this.draw(this.groups.root(group), target, view, color)
      color = null
    }
  }

  /** Takes the node out of its tree meanwhile, so that its parents' position, opacity and visibility don't count. */
  renderNode(node: DrawNode, target: RenderTexture, view: Matrix): void {
    const { container } = node as PixiNode
    const { parent, visible } = container
    // Read before the move, because adding the container to another parent takes it out of this
    // one.
    const index = parent?.getChildIndex(container) ?? 0
    this.soloParent.addChild(container)
    container.visible = true
    // Brings the matrix up to date with the latest position, angle and scale, since the draw below
    // cancels exactly this matrix. The node's own opacity still counts.
    container.updateLocalTransform()
    this.draw(this.soloParent, target, view, NOTHING, container.localTransform)
    container.visible = visible
    if (parent) parent.addChildAt(container, index)
    else this.soloParent.removeChild(container)
  }

  readPixels(target: RenderTexture): Uint8Array {
    const { pixels, width, height } = this.renderer.texture.getPixels(pixiTexture(target))
    const rows = new Uint8Array(pixels.length)
    // Turns the order of rows around. With 2 by 3 pixels, row 0 goes to byte (3 - 1 - 0) * 2 * 4 =
    // 16, the start of the last row.
    for (let row = 0; row < height; row++) rows.set(pixels.subarray(row * width * 4, (row + 1) * width * 4), (height - 1 - row) * width * 4)
    return rows
  }

  /** Resized only before the next frame, because resizing clears the canvas. */
  resize(canvas: Size, units: Size): void {
    this.canvas = { width: canvas.width, height: canvas.height }
    // Pixels per unit: 1080 pixels for 720 units give 1.5. If only the width changes, the scale
    // stays and the texts needn't be redrawn.
    const scale = canvas.height / units.height
    if (scale === this.words.scale) return
    this.words.scale = scale
    this.redrawTexts()
  }

  setWrap(texture: Texture): void {
    setWrap(texture)
  }

  prepare(texture: Texture): void {
    this.renderer.texture.initSource(pixiTexture(texture).source)
  }

  upload(texture: DataTexture): void {
    pixiTexture(texture).source.update()
  }

  free(texture: Texture): void {
    freeTexture(texture)
  }

  clearTextCache(): void {
    this.words.freeEmptyPages()
  }

  showStats(stats: { frameRate: number; frameTime: number } | null): void {
    this.stats.show(stats, this.groups.nodes)
  }

  /** Called when the page's fonts have got more characters. */
  redrawTexts(): void {
    this.words.forget()
    for (const text of this.texts) text.redraw()
  }

  private draw(container: Container, target: RenderTexture | null, view: Matrix, clear: Color | null, local?: PixiMatrix): void {
    // Needed for turning y over as well: at a height of 720, a ty of 100 becomes 620. Flipping y
    // on both sides of the matrix negates b and c, but cancels out for d.
    const height = (target ?? this.canvas).height
    if (!target && (height !== this.renderer.height || this.canvas.width !== this.renderer.width)) {
      this.renderer.resize(this.canvas.width, height)
    }
    // The library counts pixels from the top, and its y runs down inside as well.
    transform.set(view.a, -view.b, -view.c, view.d, view.tx, height - view.ty)
    // The container applies its local matrix first, then this inverse undoes it, which leaves just
    // the view. Inverting works in place, so it's done on a copy and not on the container's own
    // matrix.
    if (local) transform.append(inverse.copyFrom(local).invert())
    const options: RenderOptions = { container, transform, clear: clear !== null }
    if (target) options.target = pixiTexture(target)
    if (clear) options.clearColor = premultiplied(clear)
    this.renderer.render(options)
  }
}

/**
 * Colour parts from 0 to 255 become fractions already multiplied by the opacity. White with an
 * alpha of 51 gives 255 * 51 / 255² = 0.2 for each part, and 0.2 for alpha.
 */
function premultiplied({ r, g, b, a }: Color): [number, number, number, number] {
  const factor = a / 255 ** 2
  return [r * factor, g * factor, b * factor, a / 255]
}
