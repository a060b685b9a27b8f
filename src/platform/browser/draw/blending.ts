import type { BLEND_MODES, WebGLRenderer } from 'pixi.js'
import type { BlendFactor } from '#platform/ports'

const GL_FACTORS: Record<BlendFactor, 'ZERO' | 'ONE' | 'SRC_COLOR' | 'SRC_ALPHA' | 'DST_COLOR' | 'DST_ALPHA' | 'ONE_MINUS_SRC_ALPHA' | 'ONE_MINUS_SRC_COLOR'> =
  {
    zero: 'ZERO',
    one: 'ONE',
    srcColor: 'SRC_COLOR',
    srcAlpha: 'SRC_ALPHA',
    dstColor: 'DST_COLOR',
    dstAlpha: 'DST_ALPHA',
    oneMinusSrcAlpha: 'ONE_MINUS_SRC_ALPHA',
    oneMinusSrcColor: 'ONE_MINUS_SRC_COLOR',
  }

/** The drawing library's name for a pair of blend factors. */
export function blendName(src: BlendFactor, dst: BlendFactor): BLEND_MODES {
  return src === 'one' && dst === 'oneMinusSrcAlpha' ? 'normal' : (`${src}-${dst}` as BLEND_MODES)
}

/** Registers all pairs with the drawing library, which forgets them when the graphics context is lost. */
export function addBlendModes(renderer: WebGLRenderer): void {
  const { gl, state } = renderer
  const modes = (state as unknown as { blendModesMap: Record<string, number[]> }).blendModesMap
  const factors = Object.entries(GL_FACTORS)
  for (const [src, glSrc] of factors) for (const [dst, glDst] of factors) modes[`${src}-${dst}`] = [gl[glSrc], gl[glDst]]
}
