import type { Container, Effect, Instruction, InstructionSet, WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions, Matrix } from 'pixi.js'
import type { Rect } from '#platform/util/geometry'

/** Clips a container to a rectangle. This costs almost nothing, and moving the content doesn't rebuild anything. */
export class ClipEffect implements Effect {
  readonly pipe = 'clip'
  readonly priority = 0
  /** In node space, y up, with x and y of the lower left corner. */
  rect: Rect
  readonly push: ClipInstruction
  readonly pop: ClipInstruction

  constructor(container: Container, rect: Rect) {
    this.rect = rect
    this.push = { renderPipeId: 'clip', canBundle: false, effect: this, container }
    this.pop = { renderPipeId: 'clip', canBundle: false, effect: null, container }
  }

  destroy(): void {}
}

interface ClipInstruction extends Instruction {
  /** null ends the present clip. */
  effect: ClipEffect | null
  container: Container
}

/** In pixels of the target; right and bottom aren't included. */
interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

const EVERYTHING: Readonly<Box> = { left: 0, top: 0, right: Number.MAX_SAFE_INTEGER, bottom: Number.MAX_SAFE_INTEGER }
const world = new Matrix()

class ClipPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' }
  /** The active clips, outermost first. Records beyond `depth` are kept for reuse. */
  private readonly boxes: Box[] = []
  private depth = 0

  constructor(private readonly renderer: WebGLRenderer) {}

  push(effect: ClipEffect, _container: Container, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions)
    instructions.add(effect.push)
  }

  pop(effect: ClipEffect, _container: Container, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions)
    instructions.add(effect.pop)
  }

  execute({ effect, container }: ClipInstruction): void {
    if (effect) this.enter(effect, container.groupTransform)
    else this.depth--
    this.apply()
  }

  destroy(): void {}

  /** A rotated node is clipped to the rectangle around its own. */
  private enter({ rect }: ClipEffect, inner: Matrix): void {
    const { a, b, c, d, tx, ty } = world.copyFrom(this.renderer.globalUniforms.globalUniformData.worldTransformMatrix).append(inner)
    const [alongX, alongY] = [a * rect.width, b * rect.width]
    const [upX, upY] = [-c * rect.height, -d * rect.height]
    const x = a * rect.x - c * rect.y + tx
    const y = b * rect.x - d * rect.y + ty
    const outer = this.boxes[this.depth - 1] ?? EVERYTHING
    this.boxes[this.depth] ??= { ...EVERYTHING }
    const box = this.boxes[this.depth++]
    box.left = Math.max(outer.left, Math.round(x + Math.min(0, alongX) + Math.min(0, upX)))
    box.top = Math.max(outer.top, Math.round(y + Math.min(0, alongY) + Math.min(0, upY)))
    box.right = Math.min(outer.right, Math.round(x + Math.max(0, alongX) + Math.max(0, upX)))
    box.bottom = Math.min(outer.bottom, Math.round(y + Math.max(0, alongY) + Math.max(0, upY)))
  }

  private apply(): void {
    const { gl, renderTarget } = this.renderer
    if (this.depth === 0) {
      gl.disable(gl.SCISSOR_TEST)
      return
    }
    const box = this.boxes[this.depth - 1]
    const target = renderTarget.renderTarget
    const width = Math.max(0, Math.min(box.right, target.pixelWidth) - box.left)
    const height = Math.max(0, Math.min(box.bottom, target.pixelHeight) - box.top)
    gl.enable(gl.SCISSOR_TEST)
    // The canvas counts its rows from below, textures theirs from the top.
    gl.scissor(box.left, target.isRoot ? target.pixelHeight - box.top - height : box.top, width, height)
  }
}

extensions.add(ClipPipe)
