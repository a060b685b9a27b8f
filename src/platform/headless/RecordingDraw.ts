import { frames } from '#platform/engine/loop'
import type { Material } from '#platform/engine/render/Material'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import type { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { Shape } from '#platform/engine/render/shapes'
import type { Texture } from '#platform/engine/render/Texture'
import type { TextBlock } from '#platform/engine/render/text'
import type { DrawNode, DrawPass, DrawPort, Face, GraphicsFace, MeshFace, MeshRun, SpriteFace, TextFace } from '#platform/ports'
import type { Color } from '#platform/util/Color'
import type { Rect } from '#platform/util/geometry'
import type { Matrix } from '#platform/util/Matrix'

/** Draws nothing, but keeps what it was told: a test sees what would be on the screen, and how much was said for it. */
export class RecordingDraw implements DrawPort {
  /** Changes that nodes and what they show have pushed. */
  pushes = 0
  /** Nodes and faces that have been made and not been destroyed. */
  living = 0
  /** Passes of the latest frame: "camera: groups -> target". */
  passes: string[] = []
  private _root: RecordedNode | null = null
  private _frame = -1
  private readonly _cut = new Set<RecordedNode>()

  createNode(): DrawNode {
    this.living++
    return new RecordedNode(this)
  }

  createSprite(): SpriteFace {
    return this._face('sprite')
  }

  createMesh(): MeshFace {
    return this._face('mesh')
  }

  createGraphics(): GraphicsFace {
    return this._face('graphics')
  }

  createText(): TextFace {
    return this._face('text')
  }

  setRoot(root: DrawNode): void {
    this._root = root as RecordedNode
  }

  render({ camera, groups, target }: DrawPass): void {
    this._pass(`${camera.node.name}: ${groups.join(', ')} -> ${describeTarget(target)}`)
  }

  renderNode(_node: DrawNode, target: RenderTexture): void {
    this._pass(`one node -> ${describeTarget(target)}`)
  }

  readPixels(target: RenderTexture): Uint8Array {
    return new Uint8Array(target.width * target.height * 4)
  }

  resize(): void {}
  setWrap(): void {}
  upload(): void {}
  free(): void {}
  clearTextCache(): void {}
  showStats(): void {}

  /** What is to be seen, a line for each node, children further in; then the subtrees that are drawn in groups of their own. */
  dump(): string {
    const lines: string[] = []
    this._root?.describe(0, lines)
    for (const node of this._cut) {
      lines.push(`${node.cut}:`)
      node.describe(1, lines)
    }
    return lines.join('\n')
  }

  noteCut(node: RecordedNode): void {
    if (node.cut) this._cut.add(node)
    else this._cut.delete(node)
  }

  private _face(kind: string): RecordedFace {
    this.living++
    return new RecordedFace(this, kind)
  }

  private _pass(line: string): void {
    if (this._frame !== frames.count) this.passes = []
    this._frame = frames.count
    this.passes.push(line)
  }
}

function describeTarget(target: RenderTexture | null): string {
  return target ? `${target.width} x ${target.height}` : 'screen'
}

class RecordedNode implements DrawNode {
  cut: string | null = null
  private _place = '(0, 0)'
  private _visible = true
  private _opacity = 255
  private _face: RecordedFace | null = null
  private _clip: Rect | null = null
  private _stencil = ''
  private readonly _children: RecordedNode[] = []

  constructor(private readonly _draw: RecordingDraw) {}

  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void {
    this._draw.pushes++
    this._place = `(${round(x)}, ${round(y)})${angle === 0 ? '' : ` turned ${round(angle)}`}${scaleX === 1 && scaleY === 1 ? '' : ` scaled ${round(scaleX)}, ${round(scaleY)}`}`
  }

  setVisible(on: boolean): void {
    this._draw.pushes++
    this._visible = on
  }

  setOpacity(value: number): void {
    this._draw.pushes++
    this._opacity = value
  }

  insert(child: DrawNode, index: number): void {
    this._draw.pushes++
    this._children.splice(index, 0, child as RecordedNode)
  }

  remove(child: DrawNode): void {
    this._draw.pushes++
    this._children.splice(this._children.indexOf(child as RecordedNode), 1)
  }

  setFace(face: Face | null): void {
    this._draw.pushes++
    this._face = face as RecordedFace | null
  }

  setClip(rect: Rect | null): void {
    this._draw.pushes++
    this._clip = rect
  }

  setStencil(shape: DrawNode | null, inverted: boolean): void {
    this._draw.pushes++
    this._stencil = shape ? ` ${inverted ? 'outside' : 'inside'} a shape` : ''
  }

  batchApart(): void {
    this._draw.pushes++
  }

  cutTo(group: string | null): void {
    this._draw.pushes++
    this.cut = group
    this._draw.noteCut(this)
  }

  placeCut(_world: Matrix, _opacity: number, _visible: boolean): void {}

  destroy(): void {
    this._draw.living--
    this.cut = null
    this._draw.noteCut(this)
  }

  describe(depth: number, lines: string[]): void {
    if (!this._visible) return
    const clip = this._clip ? ` clipped to ${round(this._clip.width)} x ${round(this._clip.height)}` : ''
    const opacity = this._opacity === 255 ? '' : ` opacity ${round(this._opacity)}`
    lines.push(`${'  '.repeat(depth)}${this._place}${opacity}${clip}${this._stencil}${this._face?.describe() ?? ''}`)
    for (const child of this._children) if (!child.cut) child.describe(depth + 1, lines)
  }
}

/** Every kind of face at once: nobody calls members of another kind. */
class RecordedFace implements SpriteFace, MeshFace, GraphicsFace, TextFace {
  private _box = ''
  private _look = ''
  private _material = ''
  private _content = ''
  private readonly _shapes: Shape[] = []

  constructor(
    private readonly _draw: RecordingDraw,
    private _kind: string,
  ) {}

  setBox(width: number, height: number): void {
    this._draw.pushes++
    this._box = ` ${round(width)} x ${round(height)}`
  }

  setLook(color: Color, gray: boolean): void {
    this._draw.pushes++
    this._look = `${color.toNumber() === 0xffffff ? '' : ` ${color.toHex()}`}${gray ? ' gray' : ''}`
  }

  setMaterial(material: Material): void {
    this._draw.pushes++
    this._material = material.shader ? ` in "${material.name}"` : ''
  }

  setFrame(frame: SpriteFrame | null): void {
    this._draw.pushes++
    this._content = frame ? ` "${frame.name}"` : ' empty'
  }

  setFill(sprite: Sprite): void {
    this._draw.pushes++
    this._kind = sprite.type
  }

  setMesh(_format: unknown, _vertices: ArrayBuffer, _indices: Uint16Array, indexCount: number): void {
    this._draw.pushes++
    this._content = ` of ${indexCount / 3} triangles`
  }

  setTexture(_texture: Texture | null): void {
    this._draw.pushes++
  }

  setRuns(_runs: readonly MeshRun[]): void {
    this._draw.pushes++
  }

  add(shape: Shape): void {
    this._draw.pushes++
    this._shapes.push(shape)
    this._content = ` of ${this._shapes.length} shapes`
  }

  keep(count: number): void {
    this._draw.pushes++
    this._shapes.length = count
    this._content = ` of ${count} shapes`
  }

  setBlock(block: TextBlock | null): void {
    this._draw.pushes++
    this._content = ` "${block?.runs.map((run) => run.text).join(' ') ?? ''}"`
  }

  destroy(): void {
    this._draw.living--
  }

  describe(): string {
    return ` ${this._kind}${this._content}${this._box}${this._look}${this._material}`
  }
}

function round(value: number): number {
  return Math.round(value * 100) / 100
}
