/** The values given here are those of a screen without a battle: everything is lit. */
import type { MaterialRecipe } from '#platform/engine/render/Material'

/**
 * Lists the materials by path, each with a vertex program, a fragment program and the properties
 * it starts with. The recipes are written out as JSON, so they can hold only plain values, and the
 * fragment's name also becomes the path of a shader asset built from the program of that name.
 * Groups of properties that several materials need are shared as constants and spread into the
 * recipes.
 */
const WHITE = [1, 1, 1, 1]
const blurring = { size: [1280, 720] }
/** What `light.glsl` reads. */
const lit = { shadowMap: 'texture', denom: [0, 0] } satisfies MaterialRecipe['properties']

/**
 * Each fragment name must have a program file, or building the shaders throws. A fragment should
 * also serve one recipe only, because a shader asset is made for every recipe under its fragment's
 * path. The sizes belong together: `halfScreenSize` is half of the 1280 by 720 used elsewhere.
 * `leftDir` lies 60 degrees to the left of `midDir`, since sin 60° is 0.866 and cos 60° is 0.5.
 */
export const materials: Record<string, MaterialRecipe> = {
  GaussianBlur: { vertex: 'sprite', fragment: 'GaussianBlur', properties: blurring },
  BlurVertical: { vertex: 'sprite', fragment: 'BlurVertical', properties: blurring },
  BlurHorizontal: { vertex: 'sprite', fragment: 'BlurHorizontal', properties: blurring },
  WaveEffect: { vertex: 'sprite', fragment: 'WaveEffect', properties: { shadowMap: 'texture', shadowMapScale: 1, screenSize: [1280, 720] } },
  Fog: { vertex: 'sprite', fragment: 'Fog', properties: { ...lit, mainColor: WHITE, fogAlpha: 1 } },
  InteractiveGrass: { vertex: 'grass', fragment: 'InteractiveGrass', properties: lit },
  '2dShadowMap_sampler': {
    vertex: 'sprite',
    fragment: '2dShadowMap',
    defines: { USE_LIGHT_IMG: true },
    properties: {
      imgData: 'texture',
      lightImg: 'texture',
      lineNum: 0,
      environmentColor: WHITE,
      shadowMapScale: 1,
      halfScreenSize: [640, 360],
      leftDir: [-0.866, 0.5],
      midDir: [0, 1],
    },
  },
  '2dEnvDiffuse_sampler': { vertex: 'sprite', fragment: '2dEnvDiffuse', properties: { environmentColor: WHITE } },
  '2dShadow_sampler': { vertex: 'sprite', fragment: '2dShadow', properties: { ...lit, useHighShadow: 0, poissonDisk: Array(16).fill(0) } },
  '2dShadowDark_sampler': { vertex: 'sprite', fragment: '2dShadowDark', properties: { ...lit, darkShadowColor: [0, 0, 0, 0.45] } },
  '2dOcclusion_sampler': { vertex: 'sprite', fragment: '2dOcclusion', properties: lit },
  '2dSpriteNormalMap_sampler': {
    vertex: 'lit',
    fragment: '2dSpriteNormalMap',
    properties: { ...lit, normalMap: 'texture', imgData: 'texture', halfScreenSize: [640, 360] },
  },
  '2dChangeColor_sampler': { vertex: 'sprite', fragment: '2dChangeColor', properties: { mainColor: [1, 1, 1, 0] } },
}
