/*
 * Masks containers through the stencil buffer, with an effect that describes the mask and a render
 * pipe that carries it out. While instructions are collected, push() puts one step before the
 * shape and one after it, and pop() adds the closing step. While drawing, execute() runs these
 * steps in the same order and keeps the nesting depth in the render target's maskStackIndex.
 * Importing this module registers the pipe.
 */
import type { Container, Effect, Instruction, InstructionSet, WebGLRenderer } from 'pixi.js'
import { ExtensionType, extensions, Geometry, GlProgram, Shader, STENCIL_MODES } from 'pixi.js'
import { building } from '#platform/browser/draw/NodeView'

/** Clips a container to the pixels that another one draws, or to all others. */
export class StencilEffect implements Effect {
  /**
   * Must equal the name in StencilPipe.extension and the renderPipeId in STEPS, by which Pixi
   * finds the pipe.
   */
  readonly pipe = 'shape'
  readonly priority = 1

  constructor(
    readonly shape: Container,
    readonly inverted: boolean,
  ) {}

  destroy(): void {}
}

type Step = 'add shape' | 'cut shape out' | 'show' | 'end'

interface ShapeInstruction extends Instruction {
  action: Step
}

/**
 * The steps hold nothing about a particular mask, so all masks share these four objects.
 */
const STEPS = Object.fromEntries(
  (['add shape', 'cut shape out', 'show', 'end'] as const).map((action) => [action, { renderPipeId: 'shape', canBundle: false, action }]),
) as unknown as Record<Step, ShapeInstruction>

/**
 * Each nested mask adds 1 to the stencil value of the pixels that it lets through. For an inverted mask, 1 is added
 * everywhere and subtracted inside the shape. At the end 1 is subtracted everywhere, so that each shape is drawn only
 * once. So masks can be nested, inverted or not.
 */
class StencilPipe {
  static readonly extension = { type: [ExtensionType.WebGLPipes], name: 'shape' }
  private cover: { geometry: Geometry; shader: Shader } | null = null

  constructor(private readonly renderer: WebGLRenderer) {}

  push({ shape, inverted }: StencilEffect, _container: Container, instructions: InstructionSet): void {
    const { batch } = this.renderer.renderPipes
    // Closes the open batch, so that what was collected earlier isn't drawn under the new stencil
    // state.
    batch.break(instructions)
    instructions.add(STEPS[inverted ? 'cut shape out' : 'add shape'])
    // Saved and put back, because a shape can contain masks whose own push() would otherwise end
    // the outer one's flag.
    const outer = building.shape
    building.shape = true
    shape.includeInBuild = true
    shape.collectRenderables(instructions, this.renderer, null as never)
    shape.includeInBuild = false
    building.shape = outer
    batch.break(instructions)
    instructions.add(STEPS.show)
  }

  pop(_effect: StencilEffect, _container: Container, instructions: InstructionSet): void {
    this.renderer.renderPipes.batch.break(instructions)
    instructions.add(STEPS.end)
  }

  execute({ action }: ShapeInstruction): void {
    const { renderTarget, stencil, colorMask } = this.renderer
    const target = renderTarget.getGpuRenderTarget(renderTarget.renderTarget) as unknown as { maskStackIndex: number }
    const level = target.maskStackIndex
    if (action === 'show') {
      stencil.setStencilMode(STENCIL_MODES.MASK_ACTIVE, level)
      colorMask.setMask(15)
      return
    }
    // Shape and cover may change only the stencil, so colours stay off until 'show' or the end of
    // the mask.
    colorMask.setMask(0)
    if (action === 'end') {
      // At level 2 the cover lowers 2 to 1 and the outer mask is active again; at level 1 it
      // lowers 1 to 0 and the test is switched off.
      stencil.setStencilMode(STENCIL_MODES.RENDERING_MASK_REMOVE, level)
      this.drawCover()
      target.maskStackIndex = level - 1
      stencil.setStencilMode(level === 1 ? STENCIL_MODES.DISABLED : STENCIL_MODES.MASK_ACTIVE, level - 1)
      colorMask.setMask(15)
      return
    }
    renderTarget.ensureDepthStencil()
    // Only pixels equal to level are raised, so overlapping parts of a shape count once. Inverted
    // at level 0: the cover raises all to 1, the shape lowers its own pixels to 0, and 'show'
    // draws where 1 is left.
    stencil.setStencilMode(STENCIL_MODES.RENDERING_MASK_ADD, level)
    target.maskStackIndex = level + 1
    if (action === 'add shape') return
    this.drawCover()
    stencil.setStencilMode(STENCIL_MODES.RENDERING_MASK_REMOVE, level + 1)
  }

  destroy(): void {
    this.cover?.geometry.destroy(true)
    this.cover?.shader.destroy(true)
    this.cover = null
  }

  /** Draws a triangle that covers everything. */
  private drawCover(): void {
    // Made at first use. The long edge runs through (1, 1), so the whole clip square from -1 to 1
    // lies inside.
    this.cover ??= {
      geometry: new Geometry({ attributes: { aPosition: { buffer: new Float32Array([-1, -1, 3, -1, -1, 3]), format: 'float32x2' } } }),
      shader: new Shader({
        glProgram: new GlProgram({
          name: 'cover',
          vertex: '#version 300 es\nin vec2 aPosition;\nvoid main() { gl_Position = vec4(aPosition, 0., 1.); }',
          fragment: '#version 300 es\nprecision mediump float;\nout vec4 color;\nvoid main() { color = vec4(1.); }',
        }),
        resources: {},
      }),
    }
    const { geometry, shader } = this.cover
    this.renderer.shader.bind(shader)
    this.renderer.geometry.bind(geometry, shader.glProgram)
    this.renderer.geometry.draw('triangle-list', 3, 0)
  }
}

extensions.add(StencilPipe)
