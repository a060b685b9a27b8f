import { colorBitGl, compileHighShaderGlProgram, generateTextureBatchBitGl, getBatchSamplersUniformGroup, roundPixelsBitGl, Shader } from 'pixi.js'

/** Adds the flags of pieces to the library's shader for batches, which rounds positions if the flags are exactly 1. */
const flagsBit = {
  name: 'flags',
  vertex: {
    header: 'out float vFlags;',
    main: 'vFlags = aTextureIdAndRound.x;',
    end: 'if (aTextureIdAndRound.x > 1.5 && mod(aTextureIdAndRound.x, 2.) > 0.5) gl_Position.xy = roundPixels(gl_Position.xy, uResolution);',
  },
  fragment: {
    header: 'in float vFlags;',
    end: `
      if (vFlags > 3.5 && outColor.a < 0.5) discard;
      if (mod(vFlags, 4.) > 1.5) finalColor.rgb = vec3(dot(finalColor.rgb, vec3(0.3, 0.59, 0.11)));
    `,
  },
}

export class PictureShader extends Shader {
  /** The library reads it when its limits change. */
  readonly maxTextures: number

  constructor(maxTextures: number) {
    super({
      glProgram: compileHighShaderGlProgram({ name: 'pictures', bits: [colorBitGl, generateTextureBatchBitGl(maxTextures), roundPixelsBitGl, flagsBit] }),
      resources: { batchSamplers: getBatchSamplersUniformGroup(maxTextures) },
    })
    this.maxTextures = maxTextures
  }
}
