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

/** Draws nothing and records the calls, so that tests can check what would be visible and how many changes were sent. */
export class RecordingDraw implements DrawPort {
  /** The number of changes that nodes and faces have sent. */
  pushes = 0
  /** The number of nodes and faces that haven't been destroyed. */
  livingCount = 0
  /** The passes of the last frame: "camera: groups -> target". */
  passes: string[] = []
  private root: RecordedNode | null = null
  private frame = -1
  private readonly cut = new Set<RecordedNode>()

  createNode(): DrawNode {
    this.livingCount++
    return new RecordedNode(this)
  }

  createSprite(): SpriteFace {
    return this.face('sprite')
  }

  createMesh(): MeshFace {
    return this.face('mesh')
  }

  createGraphics(): GraphicsFace {
    return this.face('graphics')
  }

  createText(): TextFace {
    return this.face('text')
  }

  setRoot(root: DrawNode): void {
    this.root = root as RecordedNode
  }

  render({ camera, groups, target }: DrawPass): void {
    this.pass(`${camera.node.name}: ${groups.join(', ')} -> ${describeTarget(target)}`)
  }

  renderNode(_node: DrawNode, target: RenderTexture): void {
    this.pass(`one node -> ${describeTarget(target)}`)
  }

  readPixels(target: RenderTexture): Uint8Array {
    return new Uint8Array(target.width * target.height * 4)
  }

  resize(): void {}
  setWrap(): void {}
  prepare(): void {}
  upload(): void {}
  free(): void {}
  clearTextCache(): void {}
  showStats(): void {}

  /** A line for each visible node, with its children indented. Nodes that are drawn apart from their parents come last. */
  dump(): string {
    const lines: string[] = []
    this.root?.describe(0, lines)
    for (const node of this.cut) {
      lines.push(`${node.cut}:`)
      node.describe(1, lines)
    }
    return lines.join('\n')
  }

  noteCut(node: RecordedNode): void {
    if (node.cut) this.cut.add(node)
    else this.cut.delete(node)
  }

  private face(kind: string): RecordedFace {
    this.livingCount++
    return new RecordedFace(this, kind)
  }

  private pass(line: string): void {
    if (this.frame !== frames.count) this.passes = []
    this.frame = frames.count
    this.passes.push(line)
  }
}

function describeTarget(target: RenderTexture | null): string {
  return target ? `${target.width} x ${target.height}` : 'screen'
}

class RecordedNode implements DrawNode {
  cut: string | null = null
  private place = '(0, 0)'
  private visible = true
  private opacity = 255
  private face: RecordedFace | null = null
  private clip: Rect | null = null
  private stencil = ''
  private readonly children: RecordedNode[] = []

  constructor(private readonly draw: RecordingDraw) {}

  setTransform(x: number, y: number, angle: number, scaleX: number, scaleY: number): void {
    this.draw.pushes++
    this.place = `(${round(x)}, ${round(y)})${angle === 0 ? '' : ` turned ${round(angle)}`}${scaleX === 1 && scaleY === 1 ? '' : ` scaled ${round(scaleX)}, ${round(scaleY)}`}`
  }

  setVisible(on: boolean): void {
    this.draw.pushes++
    this.visible = on
  }

  setOpacity(value: number): void {
    this.draw.pushes++
    this.opacity = value
  }

  insert(child: DrawNode, index: number): void {
    this.draw.pushes++
    this.children.splice(index, 0, child as RecordedNode)
  }

  remove(child: DrawNode): void {
    this.draw.pushes++
    this.children.splice(this.children.indexOf(child as RecordedNode), 1)
  }

  setFace(face: Face | null): void {
    this.draw.pushes++
    this.face = face as RecordedFace | null
  }

  setClip(rect: Rect | null): void {
    this.draw.pushes++
    this.clip = rect
  }

  setStencil(shape: DrawNode | null, inverted: boolean): void {
    this.draw.pushes++
    this.stencil = shape ? ` ${inverted ? 'outside' : 'inside'} a shape` : ''
  }

  batchApart(): void {
    this.draw.pushes++
  }

  drawInGroup(group: string | null): void {
    this.draw.pushes++
    this.cut = group
    this.draw.noteCut(this)
  }

  placeSeparately(_world: Matrix, _opacity: number, _visible: boolean): void {}

  destroy(): void {
    this.draw.livingCount--
    this.cut = null
    this.draw.noteCut(this)
  }

  describe(depth: number, lines: string[]): void {
    if (!this.visible) return
    const clip = this.clip ? ` clipped to ${round(this.clip.width)} x ${round(this.clip.height)}` : ''
    const opacity = this.opacity === 255 ? '' : ` opacity ${round(this.opacity)}`
    lines.push(`${'  '.repeat(depth)}${this.place}${opacity}${clip}${this.stencil}${this.face?.describe() ?? ''}`)
    for (const child of this.children) if (!child.cut) child.describe(depth + 1, lines)
  }
}

/** Stands for all kinds of faces. */
class RecordedFace implements SpriteFace, MeshFace, GraphicsFace, TextFace {
  private box = ''
  private look = ''
  private material = ''
  private content = ''
  private readonly shapes: Shape[] = []

  constructor(
    private readonly draw: RecordingDraw,
    private kind: string,
  ) {}

  setBox(width: number, height: number): void {
    this.draw.pushes++
    this.box = ` ${round(width)} x ${round(height)}`
  }

  setLook(color: Color, gray: boolean): void {
    this.draw.pushes++
    this.look = `${color.toNumber() === 0xffffff ? '' : ` ${color.toHex()}`}${gray ? ' gray' : ''}`
  }

  setMaterial(material: Material): void {
    this.draw.pushes++
    this.material = material.shader ? ` in "${material.name}"` : ''
  }

  setFrame(frame: SpriteFrame | null): void {
    this.draw.pushes++
    this.content = frame ? ` "${frame.name}"` : ' empty'
  }

  setFill(sprite: Sprite): void {
    this.draw.pushes++
    this.kind = sprite.type
  }

  setMesh(_format: unknown, _vertices: ArrayBuffer, _indices: Uint16Array, indexCount: number): void {
    this.draw.pushes++
    this.content = ` of ${indexCount / 3} triangles`
  }

  setTexture(_texture: Texture | null): void {
    this.draw.pushes++
  }

  setRuns(_runs: readonly MeshRun[]): void {
    this.draw.pushes++
  }

  add(shape: Shape): void {
    this.draw.pushes++
    this.shapes.push(shape)
    this.content = ` of ${this.shapes.length} shapes`
  }

  keep(count: number): void {
    this.draw.pushes++
    this.shapes.length = count
    this.content = ` of ${count} shapes`
  }

  setBlock(block: TextBlock | null): void {
    this.draw.pushes++
    this.content = ` "${block?.runs.map((run) => run.text).join(' ') ?? ''}"`
  }

  destroy(): void {
    this.draw.livingCount--
  }

  describe(): string {
    return ` ${this.kind}${this.content}${this.box}${this.look}${this.material}`
  }
}

function round(value: number): number {
  return Math.round(value * 100) / 100
}
