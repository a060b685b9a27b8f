import type { MyLight } from '#battle/light/MyLight'
import { MyTextureRawDataRGBA } from '#battle/light/MyTextureRawDataRGBA'
import { WallLines } from '#battle/light/WallLines'
import { ShaderUniformDefine } from '#common/define/ShaderDefine'
import { DataTexture } from '#platform/engine/render/DataTexture'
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
export class ShaderTextureDataProvider {
  readonly imgData = new MyTextureRawDataRGBA().create(COLUMNS, ROWS)
  readonly samplerTexture = new DataTexture(this.imgData.width, this.imgData.height)
  /** Pixels. Positions of lights are counted from half a canvas to the left of it and below it, because lights may lie outside. */
  canvas: Size = { width: 0, height: 0 }

  clearLastFrameData(): void {
    this.imgData.reset()
  }

  updateCenterViewLight(light: MyLight): void {
    this.writeLight(light, 0, SHADOWED_LIGHTS_ROW, 0)
  }

  /** All but the first, which is the view light. */
  updateLight(lights: readonly MyLight[]): void {
    let shadowedCount = 1
    let unshadowedCount = 0
    for (let i = 1; i < lights.length; i++) {
      if (lights[i].calcOcclusion) this.writeLight(lights[i], shadowedCount++, SHADOWED_LIGHTS_ROW, unshadowedCount)
      else this.writeLight(lights[i], unshadowedCount++, UNSHADOWED_LIGHTS_ROW, 0)
    }
  }

  /** Returns the number of lines of all lights together. */
  updateWall({ counts, ends }: WallLines): number {
    let total = 0
    for (let light = 0; light < counts.length; light++) {
      total += counts[light]
      for (let end = 0, at = WallLines.startOf(light, 0); end < 2 * counts[light]; end++, at += 2) {
        this.writePoint(end, light, Math.trunc(ends[at] + WALL_OFFSET), Math.trunc(ends[at + 1] + WALL_OFFSET))
      }
    }
    return total
  }

  uploadData(): void {
    this.samplerTexture.update(this.imgData.data)
  }

  /** A light's walls are in the row of its render index, which is its column plus `unshadowedBefore`: the lights before it that cast no shadows. */
  private writeLight({ color, renderPos, intensity, range }: MyLight, column: number, row: number, unshadowedBefore: number): void {
    if (column >= COLUMNS) return
    const rangeCode = Math.min(255, Math.trunc((255 * range * SceneViewPortMgr.inst.getSceneScale()) / MAX_RANGE))
    this.imgData.setPixel(column, row, Math.round(255 * color[0]), Math.round(255 * color[1]), Math.round(255 * color[2]), 255)
    this.writePoint(column, row + 1, Math.trunc(renderPos.x + this.canvas.width / 2), Math.trunc(renderPos.y + this.canvas.height / 2))
    this.imgData.setPixel(column, row + 2, Math.trunc(intensity), rangeCode, unshadowedBefore)
  }

  private writePoint(column: number, row: number, x: number, y: number): void {
    const heldX = Math.max(0, Math.min(MAX_COORDINATE, x))
    const heldY = Math.max(0, Math.min(MAX_COORDINATE, y))
    this.imgData.setPixel(column, row, Math.trunc(heldX / 100), heldX % 100, Math.trunc(heldY / 100), heldY % 100)
  }
}
