import { CombatDefine } from '#battle/define/CombatDefine'
import { viewLight } from '#battle/light/frameLights'
import { LightImgCam } from '#battle/light/LightImgCam'
import { LightingMapRenderTexture } from '#battle/light/LightingMapRenderTexture'
import { ShaderTextureDataProvider } from '#battle/light/ShaderTextureDataProvider'
import { WallLines } from '#battle/light/WallLines'
import { Config } from '#common/Config'
import { BundleDefine } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { LoadMgr } from '#framework/load/LoadMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Material } from '#platform/engine/render/Material'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import { view } from '#platform/engine/view'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { CommConfig } from '#tables/readers/CommConfig'

/** The materials of the bundle "shaders" that know of light. */
const MATERIALS = {
  shadowMap: `2dShadowMap${Config.shadowQuality}`,
  envDiffuse: `2dEnvDiffuse${Config.shadowQuality}`,
  shadowMapSampler: `2dShadow${Config.shadowQuality}`,
  shadowDark: `2dShadowDark${Config.shadowQuality}`,
  occlusion: `2dOcclusion${Config.shadowQuality}`,
  spriteNormalMap: `2dSpriteNormalMap${Config.shadowQuality}`,
  wave: 'WaveEffect',
  fog: 'Fog',
  grass: 'InteractiveGrass',
}
type MaterialName = keyof typeof MATERIALS

/** Soft shadows are sampled at these offsets from a pixel, in a circle of radius 1. */
const SHADOW_SAMPLES = [
  [-0.94201624, -0.39906216],
  [0.94558609, -0.76890725],
  [-0.094184101, -0.9293887],
  [0.34495938, 0.2938776],
]
const DARK_SHADOW_ALPHA = 0.45
/**
 * The opening pass, in which the camera flies over the town before play starts, has no lights. In the plain colour of the night the map would be nearly
 * black, so each part of that colour, as a share of the most, is raised to this power.
 */
const OPENING_PASS_POWER = 0.25
const RADIANS_PER_DEGREE = Math.PI / 180

/** Hands the lights and walls of each tick to the materials that draw light and shadow. One for the whole run. */
export class ShadowRenderMgr {
  private static instance: ShadowRenderMgr | undefined

  readonly dataProvider = new ShaderTextureDataProvider(this)
  /** Each is missing until it is loaded. */
  readonly materials: Partial<Record<MaterialName, Material>> = {}
  readonly lineForLightMap = new WallLines()
  envColor = Color.fromHex(CommConfig.inst.envColor || '1e3444')
  darkShadowColor = Color.fromHex('091218')
  /** Only the testers' light panel shows it. */
  centerLightLimit = 1.2
  /** Pixels. */
  poissonDiskParam = 10

  /** Degrees: where the cone points, and how wide it is. */
  private viewAngle: number | undefined
  viewRange = 90
  /** The size of the lighting map, as a share of the canvas in each direction. */
  shadowMapScale = 1
  private boundLightingMap: RenderTexture | null = null
  private isOpeningPass = false
  /** These are filled anew for each call, so that nothing is allocated. */
  private readonly line = new Float64Array(4)
  private readonly viewLightData = new Float64Array(4)
  private readonly leftDir = new Float64Array(2)
  private readonly rightDir = new Float64Array(2)
  private readonly midDir = new Float64Array(2)

  static get inst(): ShadowRenderMgr {
    ShadowRenderMgr.instance ??= new ShadowRenderMgr()
    return ShadowRenderMgr.instance
  }

  private constructor() {
    this.dataProvider.calcDenom()
    for (const [name, path] of Object.entries(MATERIALS) as [MaterialName, string][]) {
      LoadMgr.getInstance().loadRes(BundleDefine.SHADER, path, Material, (material) => {
        this.materials[name] = material
        this.bind(material)
      })
    }
    globalBus().addEventListener(MainNotes.WINDOW_RESIZE, this.onResize, this)
  }

  // --- called in every tick, in this order

  clearLastFrameData(): void {
    this.clearWalls()
    this.dataProvider.clearLastFrameData()
  }

  clearWalls(): void {
    this.lineForLightMap.clear()
  }

  /** The ends are screen units, y down; they are copied. */
  addLineForLight({ pointA, pointB }: { pointA: Vec2; pointB: Vec2 }, renderIndex: number, skipDuplicate = false): void {
    const { line } = this
    const scale = GlobalValue.renderScale
    line[0] = pointA.x * scale
    line[1] = (view.size.height - pointA.y) * scale
    line[2] = pointB.x * scale
    line[3] = (view.size.height - pointB.y) * scale
    this.lineForLightMap.add(renderIndex, line, skipDuplicate)
  }

  updateViewLight(): void {
    if (!this.materials.shadowMap) return
    const { color, renderPos, intensity, range } = viewLight
    this.viewLightData[0] = Math.round(renderPos.x)
    this.viewLightData[1] = Math.round(renderPos.y)
    this.viewLightData[2] = intensity
    this.viewLightData[3] = range * SceneViewPortMgr.inst.getSceneScale()
    this.dataProvider.updateCenterViewLight(color, this.viewLightData)
  }

  /** Degrees, clockwise from straight up. */
  setViewAngle(angle: number, force = false): void {
    if (angle === this.viewAngle && !force) return
    this.viewAngle = angle
    this.calcSightSideVec()
  }

  /** Every cone is as wide as the configured flashlight, whatever a role's own angle. */
  setViewRangeAngle(_angle?: number, force = false): void {
    if (this.viewRange === Config.flashlightAngle && !force) return
    this.viewRange = Config.flashlightAngle
    this.calcSightSideVec()
  }

  updateData(): void {
    const isUpToDate = this.shadowMapScale === Config.shadowMapScale && this.boundLightingMap === LightingMapRenderTexture.resultTexture
    if (!isUpToDate) this.resetRenderUniformParam()
    // During the opening pass there are no lights, because they are placed for the player's own view.
    const isPassPlaying = CombatDefine.SHOW_ALL_MAP_NODE && viewLight.range === 0
    if (isPassPlaying !== this.isOpeningPass) {
      this.isOpeningPass = isPassPlaying
      this.setEnvColor()
    }
    if (!isPassPlaying) this.dataProvider.updateLight()
    this.dataProvider.updateWall()
    this.dataProvider.uploadData()
  }

  // --- called when settings or the screen change

  onResize(): void {
    this.resetRenderUniformParam()
  }

  /** Gives every material the sizes and render targets as they are now. */
  resetRenderUniformParam(): void {
    this.shadowMapScale = Config.shadowMapScale
    this.boundLightingMap = LightingMapRenderTexture.resultTexture
    this.dataProvider.calcDenom()
    for (const material of Object.values(this.materials)) this.bind(material)
    this.updateViewLight()
  }

  setUseHighShadow(flag: 0 | 1): void {
    this.dataProvider.setUseHighShadow(flag)
  }

  get shownEnvColor(): Color {
    return this.isOpeningPass ? brighten(this.envColor, OPENING_PASS_POWER) : this.envColor
  }

  setEnvColor(): void {
    this.dataProvider.initEnvColor()
  }

  setDarkShadowColor(material: Material): void {
    const { r, g, b } = this.darkShadowColor
    this.dataProvider.setDarkShadowColor(material, [r / 255, g / 255, b / 255, DARK_SHADOW_ALPHA])
  }

  /** Offers the material every input; it takes those that its program declares. */
  private bind(material: Material): void {
    const provider = this.dataProvider
    const isLightingMap = material === this.materials.shadowMap
    const lightingMap = LightingMapRenderTexture.resultTexture
    const lightImage = LightImgCam.resultTexture
    provider.setSamplerTexture(material)
    provider.initCustomData(material)
    if (lightingMap) provider.setShadowMapTexture(material, lightingMap)
    if (lightImage) provider.setLightImg(material, lightImage)
    provider.setShadowMapScale(material, this.shadowMapScale)
    provider.setDenom(material)
    provider.setScreenSize(material, isLightingMap)
    const samples = SHADOW_SAMPLES.flatMap(([x, y]) => [x * this.poissonDiskParam, y * this.poissonDiskParam, 0, 0])
    provider.setPossionDisk(material, samples)
    provider.setUseHighShadow(Number(LocalStorageMgr.instance.getAntiAliasEnabled()))
    material.setProperty('fogAlpha', 1)
    this.setDarkShadowColor(material)
    this.setEnvColor()
    if (isLightingMap) this.setViewRangeAngle(undefined, true)
  }

  private calcSightSideVec(): void {
    const middle = (this.viewAngle ?? 0) - 90
    pointTo(this.midDir, middle)
    pointTo(this.leftDir, middle - this.viewRange / 2)
    pointTo(this.rightDir, middle + this.viewRange / 2)
    this.dataProvider.calcSightSideVec(this.leftDir, this.rightDir, this.midDir)
  }
}

function pointTo(direction: Float64Array, degrees: number): void {
  direction[0] = Math.cos(degrees * RADIANS_PER_DEGREE)
  direction[1] = -Math.sin(degrees * RADIANS_PER_DEGREE)
}

function brighten({ r, g, b }: Color, power: number): Color {
  const raise = (part: number) => 255 * (part / 255) ** power
  return new Color(raise(r), raise(g), raise(b))
}
