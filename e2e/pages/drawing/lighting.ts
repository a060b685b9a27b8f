/** A yard at night, fed the way a battle feeds the materials: a flashlight that points right, a wall, and two lamps. */
import { assets } from '#platform/engine/assets/assets'
import { DataTexture } from '#platform/engine/render/DataTexture'
import type { MaterialValue } from '#platform/engine/render/Material'
import { Material } from '#platform/engine/render/Material'
import { RenderTexture } from '#platform/engine/render/RenderTexture'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SceneNode } from '#platform/engine/SceneNode'
import { Color } from '#platform/util/Color'
import { Rect } from '#platform/util/geometry'
import { InteractiveGrassRenderer } from '#services/scene/InteractiveGrassRenderer'
import { NormalLightSpriteRender } from '#services/scene/NormalLightSpriteRender'
import { addCamera, addNode, addSprite, material, stripes, white } from './kit'

/**
 * The lighting map is drawn at a quarter of the screen's width and height, 320 x 180, in the lower
 * left corner of its larger target.
 */
const SCALE = 0.25
/** The normals of a ridge: the left half faces left, the right half right. */
const ridge = await stripes('#2580da', '#da80da')
/** Green and black between two red neighbours on its page. */
const tuft = new SpriteFrame(await stripes('#ff0000', '#00ff00', '#000000', '#ff0000'), new Rect(32, 0, 64, 64))

/**
 * The map and the grass are null until showLighting has filled them in; the target exists from the
 * start because setLights and the second camera both need it.
 */
export const lighting = {
  Material,
  material,
  map: null as unknown as Sprite,
  grass: null as unknown as InteractiveGrassRenderer,
  target: new RenderTexture(1280, 720),
}

/**
 * Each entry fills a cell of 5 x 5 equal pixels, so the texture has 50 columns and 18 rows of
 * cells. A lamp takes three rows in one column, for colour, place and range.
 */
function packLamps(): DataTexture {
  const bytes = new Uint8Array(250 * 90 * 4)
  const cell = (column: number, row: number, values: number[]) => {
    // For column 1, row 12 and i 7 the pixel is x 7, y 61, which begins at byte (61 x 250 + 7) x 4
    // = 61028.
    for (let i = 0; i < 25; i++) bytes.set(values, ((row * 5 + Math.floor(i / 5)) * 250 + column * 5 + (i % 5)) * 4)
  }
  // A coordinate is split into hundreds and rest, and the byte array drops fractions: 1040 becomes
  // 10 and 40. It must not be negative, hence the offsets that lamp and wall add.
  const point = (x: number, y: number) => [x / 100, x % 100, y / 100, y % 100]
  const lamp = (column: number, row: number, color: number[], x: number, y: number, range: number) => {
    cell(column, row, [...color, 255])
    cell(column, row + 1, point(x + 640, y + 360))
    // A range of 500 gives 25.5 and is stored as 25.
    cell(column, row + 2, [1, (255 * range) / 5000])
  }
  /** Upright, in two parts that meet. */
  const wall = (row: number, x: number, from: number, to: number) => {
    const middle = (from + to) / 2
    // The wall from 420 to 520 becomes the points 420, 470, 520 and 470, side by side in columns 0
    // to 3.
    for (const [column, y] of [from, middle, to, middle].entries()) cell(column, row, point(5000 + x, 5000 + y))
  }
  lamp(0, 12, [255, 255, 255], 400, 360, 500)
  wall(0, 600, 420, 520)
  lamp(1, 12, [0, 0, 255], 120, 100, 200)
  wall(1, 150, 0, 200)
  lamp(0, 15, [255, 0, 0], 120, 480, 100)
  const texture = new DataTexture(250, 90)
  texture.update(bytes)
  return texture
}

function setLights(): void {
  // The two walls have two parts each, hence 4 lines. The directions have length 1: the middle one
  // points right, and the left one is 60 degrees above it.
  const values: Record<string, MaterialValue> = {
    imgData: packLamps(),
    lineNum: 4,
    leftDir: { x: 0.5, y: 0.866 },
    midDir: { x: 1, y: 0 },
    environmentColor: new Color(64, 64, 64),
    darkShadowColor: [0, 0, 0, 0.45],
    shadowMap: lighting.target,
    shadowMapScale: SCALE,
    denom: [SCALE / 1280, SCALE / 720],
    poissonDisk: [-9.4, -4, 0, 0, 9.5, -7.7, 0, 0, -0.9, -9.3, 0, 0, 3.4, 2.9, 0, 0],
  }
  for (const { path } of assets.getBundle('shaders')?.list('', Material) ?? []) {
    for (const [name, value] of Object.entries(values)) material(path).setProperty(name, value)
  }
  material('2dShadowMap_sampler').setProperty('halfScreenSize', [640 * SCALE, 360 * SCALE])
}

export function showLighting(root: SceneNode): void {
  // As in a battle, the yard has batches of its own and is moved as a whole.
  const yard = addNode(root, -300, 100)
  yard.name = 'yard'
  yard.batchApart()
  /** With a variant, as the skins have it. */
  const put = (name: string, shader: string, x: number, y: number, change: Partial<Sprite> = {}, type = Sprite) => {
    const sprite = addSprite(yard, { spriteFrame: white, ...change }, 60, 60, type)
    sprite.node.name = name
    // The caller gives scene coordinates: (640, 360) becomes (940, 260) inside the yard, which
    // lies at (-300, 100).
    sprite.node.setPosition(x - yard.x, y - yard.y)
    sprite.setMaterial(material(shader).variant(sprite))
    return sprite
  }
  addCamera(root).clearColor = new Color(0, 0, 0)
  Object.assign(addCamera(root), { groups: ['LightingMap'], targetTexture: lighting.target, clearColor: new Color(0, 0, 0, 0) })
  // Centred at (160, 90), so it covers 0 to 320 across and 0 to 180 upright. The destination
  // factor of zero keeps earlier content from being mixed in.
  lighting.map = addSprite(addNode(root, 640 * SCALE, 360 * SCALE), { spriteFrame: white, dstBlend: 'zero' }, 1280 * SCALE, 720 * SCALE)
  lighting.map.node.group = 'LightingMap'
  lighting.map.setMaterial(material('2dShadowMap_sampler'))

  const floor = put('floor', '2dShadow_sampler', 640, 360).node
  floor.setSize(1280, 720)
  floor.color = new Color(128, 128, 128)
  put('other, lit', '2dOcclusion_sampler', 520, 360)
  put('other, dark', '2dOcclusion_sampler', 60, 660)
  put('viewer, lit', '2dShadowDark_sampler', 590, 360)
  put('viewer, dark', '2dShadowDark_sampler', 1100, 660)
  put('roof', '2dEnvDiffuse_sampler', 660, 360)
  put('same colour', '2dChangeColor_sampler', 200, 660)
  // These sprites share a shader but not a colour, so the colour goes on each one's own variant.
  put('changed colour', '2dChangeColor_sampler', 270, 660).getMaterial().setProperty('mainColor', Color.fromHex('#00ff80'))
  put('changed and gray', '2dChangeColor_sampler', 340, 660, { gray: true }).getMaterial().setProperty('mainColor', Color.fromHex('#00ff00'))
  put('fog', 'Fog', 410, 660, { srcBlend: 'srcColor', dstBlend: 'dstAlpha' }).getMaterial().setProperty('mainColor', Color.fromHex('#ff0000'))
  put('water', 'WaveEffect', 520, 290)
  lighting.grass = put('grass', 'InteractiveGrass', 590, 290, { spriteFrame: tuft }, InteractiveGrassRenderer) as InteractiveGrassRenderer
  for (const [name, x, y, angle] of [
    ['ridge', 660, 290, 0],
    ['ridge, turned', 560, 200, 90],
    ['no normals', 640, 200, 0],
  ] as const) {
    const sprite = put(name, '2dSpriteNormalMap_sampler', x, y, {}, NormalLightSpriteRender)
    sprite.node.angle = angle
    sprite.node.color = new Color(160, 160, 160)
    // One sprite goes without the map, to show what the renderer does on its own.
    if (name !== 'no normals') sprite.getMaterial().setProperty('normalMap', ridge)
  }
  setLights()
}
