import { CombatDefine } from '#battle/define/CombatDefine'
import { renderLights, viewLight } from '#battle/light/frameLights'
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
import type { MaterialValue } from '#platform/engine/render/Material'
import { Material } from '#platform/engine/render/Material'
import type { RenderTexture } from '#platform/engine/render/RenderTexture'
import { view } from '#platform/engine/view'
import { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'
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

  readonly dataProvider = new ShaderTextureDataProvider()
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
  private shadowMapScale = 1
  private boundLightingMap: RenderTexture | null = null
  private isOpeningPass = false
  /** Both are filled anew for each call, so that nothing is allocated. */
  private readonly line = new Float64Array(4)
  private readonly direction = new Float64Array(2)

  static get inst(): ShadowRenderMgr {
    ShadowRenderMgr.instance ??= new ShadowRenderMgr()
    return ShadowRenderMgr.instance
  }

  private constructor() {
    this.dataProvider.canvas = GlobalValue.getRenderScreenSize()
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
    if (this.materials.shadowMap) this.dataProvider.updateCenterViewLight(viewLight)
  }

  /** Degrees, clockwise from straight up. */
  setViewAngle(angle: number, force = false): void {
    if (angle === this.viewAngle && !force) return
    this.viewAngle = angle
    this.calcSightSideVec()
  }

  /** Every cone is as wide as the configured flashlight, whatever a role's own angle. */
  setViewRangeAngle(force = false): void {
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
    if (!isPassPlaying) this.dataProvider.updateLight(renderLights)
    const lineNum = this.dataProvider.updateWall(this.lineForLightMap)
    this.materials.shadowMap?.setProperty('lineNum', lineNum)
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
    this.dataProvider.canvas = GlobalValue.getRenderScreenSize()
    for (const material of Object.values(this.materials)) this.bind(material)
    this.updateViewLight()
  }

  setUseHighShadow(flag: 0 | 1): void {
    this.materials.shadowMapSampler?.setProperty('useHighShadow', flag)
  }

  setEnvColor(): void {
    const color = this.isOpeningPass ? brighten(this.envColor, OPENING_PASS_POWER) : this.envColor
    this.materials.shadowMap?.setProperty('environmentColor', color)
    this.materials.envDiffuse?.setProperty('environmentColor', color)
  }

  setDarkShadowColor(material: Material): void {
    const { r, g, b } = this.darkShadowColor
    material.setProperty('darkShadowColor', [r / 255, g / 255, b / 255, DARK_SHADOW_ALPHA])
  }

  /** Offers the material every input; it takes those that its program declares. */
  private bind(material: Material): void {
    const { canvas, imgData, samplerTexture } = this.dataProvider
    const scale = this.shadowMapScale
    const isLightingMap = material === this.materials.shadowMap
    const screen = (factor: number) => [canvas.width, canvas.height].map((pixels) => pixels * factor * (isLightingMap ? scale : 1))
    const inputs: Record<string, MaterialValue | null> = {
      imgData: samplerTexture,
      dataWidthDenom: 1 / imgData.width,
      dataHeightDenom: 1 / imgData.height,
      shadowMap: LightingMapRenderTexture.resultTexture,
      lightImg: LightImgCam.resultTexture,
      shadowMapScale: scale,
      denom: [scale / canvas.width, scale / canvas.height],
      screenSize: screen(1),
      halfScreenSize: screen(0.5),
      doubleScreenSize: screen(2),
      poissonDisk: SHADOW_SAMPLES.flatMap(([x, y]) => [x * this.poissonDiskParam, y * this.poissonDiskParam, 0, 0]),
      useHighShadow: Number(LocalStorageMgr.instance.getAntiAliasEnabled()),
      fogAlpha: 1,
    }
    for (const [name, value] of Object.entries(inputs)) if (value !== null) material.setProperty(name, value)
    this.setDarkShadowColor(material)
    this.setEnvColor()
    if (isLightingMap) this.setViewRangeAngle(true)
  }

  private calcSightSideVec(): void {
    const middle = (this.viewAngle ?? 0) - 90
    this.setDirection('midDir', middle)
    this.setDirection('leftDir', middle - this.viewRange / 2)
    this.setDirection('rightDir', middle + this.viewRange / 2)
  }

  private setDirection(name: string, degrees: number): void {
    this.direction[0] = Math.cos(degrees * RADIANS_PER_DEGREE)
    this.direction[1] = -Math.sin(degrees * RADIANS_PER_DEGREE)
    this.materials.shadowMap?.setProperty(name, this.direction)
  }
}

function brighten({ r, g, b }: Color, power: number): Color {
  const raise = (part: number) => 255 * (part / 255) ** power
  return new Color(raise(r), raise(g), raise(b))
}
