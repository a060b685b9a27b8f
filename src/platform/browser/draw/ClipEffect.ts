import type { Container, Effect, Instruction, InstructionSet, Matrix, WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions } from 'pixi.js'
import type { Rect } from '#platform/util/geometry'

/** Clips a container to a box. A scissor costs next to nothing, and moving what is inside builds nothing anew. */
export class ClipEffect implements Effect {
  readonly pipe = 'clip'
  readonly priority = 0
  /** Node space, y up; x and y are the lower left corner. */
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
  /** null: back to the clip outside of it. */
  effect: ClipEffect | null
  container: Container
}

/** Pixels of the target, right and bottom are the first ones outside. */
interface Box {
  left: number
  top: number
  right: number
  bottom: number
}

class ClipPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'clip' }
  private readonly _boxes: Box[] = []

  constructor(private readonly _renderer: WebGLRenderer) {}

  push(effect: ClipEffect, _container: Container, instructions: InstructionSet): void {
    this._renderer.renderPipes.batch.break(instructions)
    instructions.add(effect.push)
  }

  pop(effect: ClipEffect, _container: Container, instructions: InstructionSet): void {
    this._renderer.renderPipes.batch.break(instructions)
    instructions.add(effect.pop)
  }

  execute({ effect, container }: ClipInstruction): void {
    if (effect) this._boxes.push(this._boxOf(effect, container.groupTransform))
    else this._boxes.pop()
    this._apply(this._boxes.at(-1))
  }

  destroy(): void {}

  /** A turned node gets the box around its own. */
  private _boxOf({ rect }: ClipEffect, inner: Matrix): Box {
    const outer = this._renderer.globalUniforms.globalUniformData.worldTransformMatrix
    const xs: number[] = []
    const ys: number[] = []
    for (const x of [rect.x, rect.x + rect.width]) {
      for (const y of [-rect.y, -rect.y - rect.height]) {
        const groupX = inner.a * x + inner.c * y + inner.tx
        const groupY = inner.b * x + inner.d * y + inner.ty
        xs.push(outer.a * groupX + outer.c * groupY + outer.tx)
        ys.push(outer.b * groupX + outer.d * groupY + outer.ty)
      }
    }
    const around = this._boxes.at(-1)
    return {
      left: Math.max(Math.round(Math.min(...xs)), around?.left ?? 0),
      top: Math.max(Math.round(Math.min(...ys)), around?.top ?? 0),
      right: Math.min(Math.round(Math.max(...xs)), around?.right ?? Number.MAX_SAFE_INTEGER),
      bottom: Math.min(Math.round(Math.max(...ys)), around?.bottom ?? Number.MAX_SAFE_INTEGER),
    }
  }

  private _apply(box: Box | undefined): void {
    const { gl, renderTarget } = this._renderer
    if (!box) {
      gl.disable(gl.SCISSOR_TEST)
      return
    }
    const target = renderTarget.renderTarget
    const width = Math.max(0, Math.min(box.right, target.pixelWidth) - box.left)
    const height = Math.max(0, Math.min(box.bottom, target.pixelHeight) - box.top)
    gl.enable(gl.SCISSOR_TEST)
    // The canvas counts its rows from below, textures theirs from the top.
    gl.scissor(box.left, target.isRoot ? target.pixelHeight - box.top - height : box.top, width, height)
  }
}

extensions.add(ClipPipe)
