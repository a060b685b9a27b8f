import { renderLights } from '#battle/light/frameLights'
import type { LightColor } from '#battle/light/MyLight'
import { MyTextureRawDataRGBA } from '#battle/light/MyTextureRawDataRGBA'
import { ShaderDataProvider } from '#battle/light/ShaderDataProvider'
import { WallLines } from '#battle/light/WallLines'
import { ShaderUniformDefine } from '#common/define/ShaderDefine'
import { GlobalValue } from '#common/GlobalValue'
import { DataTexture } from '#platform/engine/render/DataTexture'
import type { Material } from '#platform/engine/render/Material'
import type { Texture } from '#platform/engine/render/Texture'
import type { Size } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

const { MAX_LIGHT_NUM, MAX_LINE_NUM } = ShaderUniformDefine
const COLUMNS = 2 * MAX_LINE_NUM
// Below the rows of walls are the lights that cast shadows, then the others. Each group has three rows: colours, positions, strengths.
const SHADOWED_LIGHTS_ROW = MAX_LIGHT_NUM
const UNSHADOWED_LIGHTS_ROW = MAX_LIGHT_NUM + 3
const ROWS = UNSHADOWED_LIGHTS_ROW + 3
/** Added to both numbers of a wall's end, which may lie off the canvas. */
const WALL_OFFSET = 5000
/** A coordinate is written as two bytes: its hundreds and the remainder. */
const MAX_COORDINATE = 25599
/** The range, in pixels, that is written as 255. */
const MAX_RANGE = 5000

/** Packs lights and walls into the texture that the lighting programs read; `content/shaders/programs/lamps.glsl` unpacks it. */
export class ShaderTextureDataProvider extends ShaderDataProvider {
  readonly imgData = new MyTextureRawDataRGBA().create(COLUMNS, ROWS)
  readonly samplerTexture = new DataTexture(this.imgData.width, this.imgData.height)
  /** Pixels. Positions of lights are counted from half a canvas to the left of it and below it, because lights may lie outside. */
  canvas: Size = { width: 0, height: 0 }
  /** What turns a pixel of the canvas into a place in the lighting map. */
  private denom = [0, 0]
  /** Filled anew for each light, so that nothing is allocated. */
  private readonly lightData = new Float64Array(4)

  // --- inputs of a material, which takes those that its program declares

  override setSamplerTexture(material: Material): void {
    material.setProperty('imgData', this.samplerTexture)
  }

  override initCustomData(material: Material): void {
    material.setProperty('dataWidthDenom', 1 / this.imgData.width)
    material.setProperty('dataHeightDenom', 1 / this.imgData.height)
  }

  override calcDenom(): void {
    const { shadowMapScale } = this.renderer
    this.canvas = GlobalValue.getRenderScreenSize()
    this.denom = [shadowMapScale / this.canvas.width, shadowMapScale / this.canvas.height]
  }

  override setDenom(material: Material): void {
    material.setProperty('denom', this.denom)
  }

  override setShadowMapTexture(material: Material, texture: Texture): void {
    material.setProperty('shadowMap', texture)
  }

  override setShadowMapScale(material: Material, scale: number): void {
    material.setProperty('shadowMapScale', scale)
  }

  override setLightImg(material: Material, texture: Texture): void {
    material.setProperty('lightImg', texture)
  }

  override setPossionDisk(material: Material, samples: ArrayLike<number>): void {
    material.setProperty('poissonDisk', samples)
  }

  /** The lighting map is smaller than the canvas. */
  override setScreenSize(material: Material, isLightingMap: boolean): void {
    const scale = isLightingMap ? this.renderer.shadowMapScale : 1
    const size = (factor: number) => [this.canvas.width * scale * factor, this.canvas.height * scale * factor]
    material.setProperty('screenSize', size(1))
    material.setProperty('halfScreenSize', size(0.5))
    material.setProperty('doubleScreenSize', size(2))
  }

  override setDarkShadowColor(material: Material, color: ArrayLike<number>): void {
    material.setProperty('darkShadowColor', color)
  }

  // --- inputs of particular materials

  override setUseHighShadow(flag: number): void {
    this.renderer.materials.shadowMapSampler?.setProperty('useHighShadow', flag)
  }

  override initEnvColor(): void {
    const { shownEnvColor, materials } = this.renderer
    materials.shadowMap?.setProperty('environmentColor', shownEnvColor)
    materials.envDiffuse?.setProperty('environmentColor', shownEnvColor)
  }

  override calcSightSideVec(left: ArrayLike<number>, right: ArrayLike<number>, middle: ArrayLike<number>): void {
    const { shadowMap } = this.renderer.materials
    shadowMap?.setProperty('leftDir', left)
    shadowMap?.setProperty('rightDir', right)
    shadowMap?.setProperty('midDir', middle)
  }

  // --- the data of a tick

  override clearLastFrameData(): void {
    this.imgData.reset()
  }

  override updateCenterViewLight(color: LightColor, data: ArrayLike<number>): void {
    this.writeLight(color, data, 0, SHADOWED_LIGHTS_ROW, 0)
  }

  /** All but the first, which is the view light. */
  override updateLight(): void {
    const zoom = SceneViewPortMgr.inst.getSceneScale()
    const data = this.lightData
    let shadowedCount = 1
    let unshadowedCount = 0
    for (let i = 1; i < renderLights.length; i++) {
      const { color, renderPos, intensity, range, calcOcclusion } = renderLights[i]
      data[0] = renderPos.x
      data[1] = renderPos.y
      data[2] = intensity
      data[3] = range * zoom
      if (calcOcclusion) this.writeLight(color, data, shadowedCount++, SHADOWED_LIGHTS_ROW, unshadowedCount)
      else this.writeLight(color, data, unshadowedCount++, UNSHADOWED_LIGHTS_ROW, 0)
    }
  }

  override updateWall(): void {
    const { counts, ends } = this.renderer.lineForLightMap
    let total = 0
    for (let light = 0; light < counts.length; light++) {
      total += counts[light]
      for (let end = 0, at = WallLines.startOf(light, 0); end < 2 * counts[light]; end++, at += 2) {
        this.writePoint(end, light, Math.trunc(ends[at] + WALL_OFFSET), Math.trunc(ends[at + 1] + WALL_OFFSET))
      }
    }
    this.renderer.materials.shadowMap?.setProperty('lineNum', total)
  }

  override uploadData(): void {
    this.samplerTexture.update(this.imgData.data)
  }

  /** A light's walls are in the row of its render index, which is its column plus `unshadowedBefore`: the lights before it that cast no shadows. */
  private writeLight(color: LightColor, data: ArrayLike<number>, column: number, row: number, unshadowedBefore: number): void {
    if (column >= COLUMNS) return
    const rangeCode = Math.min(255, Math.trunc((255 * data[3]) / MAX_RANGE))
    this.imgData.setPixel(column, row, Math.round(255 * color[0]), Math.round(255 * color[1]), Math.round(255 * color[2]), 255)
    this.writePoint(column, row + 1, Math.trunc(data[0] + this.canvas.width / 2), Math.trunc(data[1] + this.canvas.height / 2))
    this.imgData.setPixel(column, row + 2, Math.trunc(data[2]), rangeCode, unshadowedBefore)
  }

  private writePoint(column: number, row: number, x: number, y: number): void {
    const heldX = Math.max(0, Math.min(MAX_COORDINATE, x))
    const heldY = Math.max(0, Math.min(MAX_COORDINATE, y))
    this.imgData.setPixel(column, row, Math.trunc(heldX / 100), heldX % 100, Math.trunc(heldY / 100), heldY % 100)
  }
}
