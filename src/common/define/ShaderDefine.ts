/** Endings of the materials that know light and shadow. */
export const ShadowQualityType = {
  HIGH: '',
  LOW: '_low',
  /** The lights reach the shader as a texture. */
  TEXTURE_SAMPLER: '_sampler',
} as const

/** Materials of bundle "shaders". */
export const ShaderDefine = {
  /** The engine's own. */
  Sprite2D: '2d-sprite',
  InteractiveGrass: 'InteractiveGrass',
  Fog: 'Fog',

  // The names of these shaders get a suffix: use `getShaderName`.
  ShadowDark: '2dShadowDark',
  /** For the role that the player looks at. */
  MainRoleMat: '2dShadowDark',
  ShadowOcclusion: '2dOcclusion',
  Shadow: '2dShadow',
  EnvDiffuse: '2dEnvDiffuse',
  changeColor: '2dChangeColor',
  SpriteNormalMap: '2dSpriteNormalMap',

  getShaderName(name: string): string {
    return name + ShadowQualityType.TEXTURE_SAMPLER
  },
} as const

/** How much light the shaders take; those for raw uniforms can do with less. */
export const ShaderUniformDefine = {
  MAX_LIGHT_NUM: 12,
  /** Occluding lines of each light. */
  MAX_LINE_NUM: 25,
  /** Lights that shine through everything. */
  MAX_UNTEST_LIGHT_NUM: 12,
  MAX_LIGHT_NUM_FOR_RAW: 8,
  MAX_LINE_NUM_FOR_RAW: 15,
  MAX_UNTEST_LIGHT_NUM_FOR_RAW: 7,
} as const
