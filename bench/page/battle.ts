/** The drawing of a battle: the real town with its materials, figures that move, and a HUD above them. */
import { Container, RenderTexture, Sprite as TheirSprite } from 'pixi.js'
import { SceneDefine } from '#battle/define/SceneDefine'
import { renderLights, viewLight } from '#battle/light/frameLights'
import { LightImgCam } from '#battle/light/LightImgCam'
import { MyLight } from '#battle/light/MyLight'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { switchLighting } from '#battle/light/stage'
import { addImageLayers } from '#battle/scene/map/imageLayers'
import { MapCulling } from '#battle/scene/map/MapCulling'
import { SceneComp } from '#battle/scene/SceneComp'
import { Config } from '#common/Config'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { Material } from '#platform/engine/render/Material'
import { Sprite } from '#platform/engine/render/Sprite'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import { SceneNode } from '#platform/engine/SceneNode'
import { view } from '#platform/engine/view'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { Rect } from '#platform/util/geometry'
import { CommConfig } from '#tables/readers/CommConfig'
import { MapTypeData } from '#tables/readers/MapConfig'
import type { Pair } from '../measure'
import type { Stages } from './Stages'
import { textureOf } from './ui'

/**
 * The constructor adds the layers in this order, so the list also sets their order among the
 * world's children.
 */
const MAP_LAYERS = [SceneDefine.SCENE_BG_LAYER_ZERO, SceneDefine.SCENE_BG_LAYER, SceneDefine.GRASS_LAYER, SceneDefine.WALL_LAYER, SceneDefine.SCENE_FORNT_LAYER]
/** The parts of six figures and of what stands about; the pieces of a HUD. */
const MOVING = 150
const STANDING = 200
/** Frames of one run: a single one is too short for the page's clock. */
const FRAMES = 10
/** How far the camera moves in a frame, in scene units: as far as a running hero. */
const STEP = 4

/** The same town on both stages. */
class Town {
  private readonly scene = new SceneComp()
  private readonly ourWorld = new FuiComponent()
  /**
   * Pixi moves a render group by one transform and need not place each sprite anew, so the
   * reference is a fast one.
   */
  private readonly theirWorld = new Container({ isRenderGroup: true })
  private readonly ourFigures: FuiImage[]
  private readonly theirFigures: Container[]
  private readonly culling = new MapCulling()
  private readonly seen = new Rect(0, 0, 1280, 720)
  /**
   * One counter for each side, so both take the same camera path from frame 0, however their runs
   * are interleaved.
   */
  private readonly frames = { ours: 0, theirs: 0 }
  readonly smallPicture: SpriteFrame

  constructor({ ours, theirs }: Stages) {
    Config.useInteractiveGrass = true
    ours.addChild(this.ourWorld).node.batchApart()
    for (const name of MAP_LAYERS) {
      this.scene.addLayer(name, this.ourWorld.addChild(new FuiComponent()))
      this.scene.getLayer(name)?.node.batchApart()
    }
    const pictures = FuiPackage.create('town', 'map') as FuiComponent
    addImageLayers(this.scene, pictures, new MapTypeData())
    // The images lie two levels down: the children of the town picture are layers, and their
    // children are the images. Place, size and picture are read from them before `dispose` below.
    const images = pictures.children.flatMap((layer) => (layer as FuiComponent).children as FuiImage[])
    // The first `addChild` returns the world, so the sprites land in it and not on the stage.
    theirs.addChild(this.theirWorld).addChild(...images.flatMap(spritesOf))
    this.smallPicture = images.at(-1)?.spriteFrame as SpriteFrame
    pictures.dispose()

    const texture = textureOf(this.smallPicture)
    const addOurs = (parent: FuiComponent) => parent.addChild(Object.assign(new FuiImage(), { spriteFrame: this.smallPicture, width: 20, height: 20 }))
    const addTheirs = (parent: Container) => parent.addChild(new TheirSprite({ texture, width: 20, height: 20 }))
    this.ourFigures = Array.from({ length: MOVING }, () => addOurs(this.ourWorld))
    this.theirFigures = Array.from({ length: MOVING }, () => addTheirs(this.theirWorld))
    // Standing pieces are children of the stage and not of the world, so the camera's moves leave
    // them where they are.
    for (let i = 0; i < STANDING; i++) {
      addOurs(ours)
      addTheirs(theirs)
    }
  }

  /** On our side images out of view are hidden too, as in a battle. */
  moveOurs(): void {
    const place = cameraAt(this.frames.ours++)
    this.seen.x = this.seen.y = place
    // The world moves against the camera. In frame 3 the place is 12, so the world goes to -12,
    // -12.
    this.ourWorld.setPosition(-place, -place)
    this.culling.update(this.scene.mapImgList, this.seen)
    // Figures travel with the camera to stay in view: figure 5 goes to 17, 12 in frame 3, which
    // the shifted world brings back to 5, 0 on the stage. They still get a new place within the
    // world.
    for (let i = 0; i < MOVING; i++) this.ourFigures[i].setPosition(place + i, place)
  }

  moveTheirs(): void {
    const place = cameraAt(this.frames.theirs++)
    this.theirWorld.position.set(-place, -place)
    for (let i = 0; i < MOVING; i++) this.theirFigures[i].position.set(place + i, place)
  }
}

/** The camera's place: it moves down the town's diagonal again and again. */
const cameraAt = (frame: number) => (frame * STEP) % 1600

/** A tiled image is a sprite for each tile: the library's own tiling sprite would break its batches. */
function spritesOf({ x, y, width, height, spriteFrame, spriteType }: FuiImage): Container[] {
  const texture = textureOf(spriteFrame as SpriteFrame)
  const tile = spriteType === 'tiled' ? (spriteFrame as SpriteFrame).rect : { width, height }
  const sprites: Container[] = []
  // Columns and rows are added as long as they begin inside the image, so the last ones may reach
  // past its edge: a width of 250 with tiles of 100 gives sprites at 0, 100 and 200, and the last
  // ends at 300. A tile needs a size above zero for the loops to end.
  for (let left = 0; left < width; left += tile.width) {
    for (let top = 0; top < height; top += tile.height)
      sprites.push(new TheirSprite({ texture, x: x + left, y: y + top, width: tile.width, height: tile.height }))
  }
  return sprites
}

const repeat = (frame: () => void) => () => {
  for (let i = 0; i < FRAMES; i++) frame()
}

function cameraMoving(stages: Stages): Pair {
  const town = new Town(stages)
  return {
    name: 'battle drawing: ten frames of the town with the camera moving, beside the bare library with a render group',
    goal: 1.3,
    ours: repeat(() => {
      town.moveOurs()
      stages.drawOurs()
    }),
    theirs: repeat(() => {
      town.moveTheirs()
      stages.drawTheirs()
    }),
    afterRun: () => stages.finish(),
  }
}

// --- the light pass

const LAMPS = 5
const WALLS_OF_A_LAMP = 12

/** The main scene's "LightingMapImg". */
function addLightingMap(picture: SpriteFrame): SceneNode {
  const node = new SceneNode('LightingMapImg')
  app.scene.find('Canvas')?.addChild(node)
  node.group = 'LightingMap'
  const sprite = Object.assign(node.addComponent(Sprite), { spriteFrame: picture, dstBlend: 'zero' })
  sprite.setMaterial(assets.getBundle('shaders')?.get('2dShadowMap_sampler', Material) ?? null)
  node.setSize(view.size.width * Config.shadowMapScale, view.size.height * Config.shadowMapScale)
  return node
}

const wall = { pointA: { x: 0, y: 100 }, pointB: { x: 0, y: 200 } }

function addLights(): void {
  const shadows = ShadowRenderMgr.inst
  // This runs once in the set-up and again in each measured frame of our side, so it starts by
  // clearing. The two updates come after the last line has been added.
  shadows.clearLastFrameData()
  // Sixty walls stand 20 apart and go to the lamps in turn: lamp 2 gets walls 2, 7, 12 and so on,
  // at x 40, 140, 240. The last argument is true just for lamp 0.
  for (let i = 0; i < LAMPS * WALLS_OF_A_LAMP; i++) {
    wall.pointA.x = wall.pointB.x = 20 * i
    shadows.addLineForLight(wall, i % LAMPS, i % LAMPS === 0)
  }
  shadows.updateViewLight()
  shadows.updateData()
}

/** In screens: the pictures under the node, as far as they lie on the screen, each pixel as often as it is drawn. */
function shadedArea(node: SceneNode): number {
  // An inactive node hides its whole subtree, so its children are not visited.
  if (!node.active) return 0
  const inner = node.children.reduce((sum, child) => sum + shadedArea(child), 0)
  if (!node.getComponent(Sprite)) return inner
  // The anchor is a share of the size, so this is the corner with the smallest local x and y,
  // taken to the world.
  const { x, y } = node.toWorld(-node.anchorX * node.width, -node.anchorY * node.height)
  // The overlap of a stretch with the screen, as a share of the screen. From -100 with a length of
  // 300 on 1280, 200 remain, which gives 0.156. A stretch wholly outside would give a negative
  // overlap, which becomes 0.
  const share = (from: number, length: number, screen: number) => Math.max(0, Math.min(from + length, screen) - Math.max(from, 0)) / screen
  return inner + share(x, node.width, view.size.width) * share(y, node.height, view.size.height)
}

function lightPass(stages: Stages): Pair {
  const town = new Town(stages)
  const lightingMap = addLightingMap(town.smallPicture)
  // An empty table: the night gets its default colour.
  CommConfig.init('string\n{key:[key]}\nkey\n')
  switchLighting(true)
  LightImgCam.loadLightImg()
  addLights()
  viewLight.range = 470
  // The list is imported and outlives this function, so lights that stand in it already count, and
  // the loop adds just what is lacking up to five.
  while (renderLights.length < LAMPS) renderLights.push(new MyLight([1, 1, 1, 1], { x: 0, y: 0 }, 1, 260))
  const targets = [RenderTexture.create(app.getCanvasSize()), RenderTexture.create(app.getCanvasSize())]
  const sheet = new TheirSprite(textureOf(town.smallPicture))
  const drawCalls = (isLit: boolean) => {
    // Leaves the light in the state it was asked for. The last count below draws lit first and
    // unlit second, and so ends with the light off.
    switchLighting(isLit)
    return stages.countDrawCalls()
  }
  const lightArea = () => {
    const flashlight = LightImgCam.resultTexture as { width: number }
    // The squared ratio of the widths turns a share of the view into a share of the canvas's
    // pixels: a result texture half as wide counts a quarter. This takes both to have the same
    // proportions.
    return shadedArea(lightingMap) + shadedArea(LightImgCam.imgNode as SceneNode) * (flashlight.width / app.getCanvasSize().width) ** 2
  }
  const rounded = (screens: number) => Math.round(screens * 100) / 100
  return {
    name: 'battle drawing: the same with five lamps and their walls, beside two more passes of one sprite each',
    // The reference packs no lights and uploads no texture, so the goal allows more.
    goal: 2,
    ours: repeat(() => {
      town.moveOurs()
      addLights()
      stages.drawOurs()
    }),
    theirs: repeat(() => {
      town.moveTheirs()
      for (const target of targets) stages.renderer.render({ container: sheet, target })
      stages.drawTheirs()
    }),
    afterRun: () => stages.finish(),
    counts: [
      { name: 'battle drawing: screens shaded by the light pass', goal: 0.25, read: () => rounded(lightArea()) },
      { name: 'battle drawing: screens shaded by the lit town', goal: 3, read: () => rounded(shadedArea(stages.ours.node)) },
      { name: 'battle drawing: draw calls of a frame', goal: 20, read: () => drawCalls(true) },
      { name: 'battle drawing: draw calls of the light pass', goal: 2, read: () => drawCalls(true) - drawCalls(false) },
    ],
    // The light switch outlives the pair, so it is turned off before the next pair is made.
    cleanUp: () => switchLighting(false),
  }
}

export default [cameraMoving, lightPass]
