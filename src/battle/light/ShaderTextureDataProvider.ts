import type { MyLight } from '#battle/light/MyLight'
import { MyTextureRawDataRGBA } from '#battle/light/MyTextureRawDataRGBA'
import { WallLines } from '#battle/light/WallLines'
import { ShaderUniformDefine } from '#common/define/ShaderDefine'
import { DataTexture } from '#platform/engine/render/DataTexture'
import type { Size } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

const { MAX_LIGHT_NUM, MAX_LINE_NUM } = ShaderUniformDefine
const COLUMNS = 2 * MAX_LINE_NUM
/** Below the rows of walls stand two groups of three rows: colours, places, strengths. */
const STOPPED_BY_WALLS = MAX_LIGHT_NUM
const THROUGH_WALLS = MAX_LIGHT_NUM + 3
const ROWS = THROUGH_WALLS + 3
/** Added to both numbers of a wall's end, which may lie off the canvas. */
const WALL_SHIFT = 5000
/** Two bytes hold hundreds and rest. */
const LARGEST_COORDINATE = 25599
/** Pixels of the range that is written as 255. */
const LONGEST_RANGE = 5000

/** Packs lights and walls into the texture that the lighting programs read; `content/shaders/programs/lamps.glsl` unpacks it. */
export class ShaderTextureDataProvider {
  readonly imgData = new MyTextureRawDataRGBA().create(COLUMNS, ROWS)
  readonly samplerTexture = new DataTexture(this.imgData.width, this.imgData.height)
  /** Pixels. Places of lights are written from half a canvas left of and below it. */
  canvas: Size = { width: 0, height: 0 }

  clearLastFrameData(): void {
    this.imgData.reset()
  }

  updateCenterViewLight(light: MyLight): void {
    this.writeLight(light, 0, STOPPED_BY_WALLS, 0)
  }

  /** All but the first, which is the view light. */
  updateLight(lights: readonly MyLight[]): void {
    let stopped = 1
    let through = 0
    for (let i = 1; i < lights.length; i++) {
      if (lights[i].calcOcclusion) this.writeLight(lights[i], stopped++, STOPPED_BY_WALLS, through)
      else this.writeLight(lights[i], through++, THROUGH_WALLS, 0)
    }
  }

  /** Gives the number of lines of all lights together. */
  updateWall({ counts, ends }: WallLines): number {
    let total = 0
    for (let light = 0; light < counts.length; light++) {
      total += counts[light]
      for (let end = 0, at = WallLines.placeOf(light, 0); end < 2 * counts[light]; end++, at += 2) {
        this.writePoint(end, light, Math.trunc(ends[at] + WALL_SHIFT), Math.trunc(ends[at + 1] + WALL_SHIFT))
      }
    }
    return total
  }

  uploadData(): void {
    this.samplerTexture.update(this.imgData.data)
  }

  /** Walls stand in the row of a light's render index, which is its column plus the lights before it that walls don't stop. */
  private writeLight({ color, brightness, renderPos, intensity, range }: MyLight, column: number, row: number, skipped: number): void {
    if (column >= COLUMNS) return
    const rangeCode = Math.min(255, Math.trunc((255 * range * SceneViewPortMgr.inst.getSceneScale()) / LONGEST_RANGE))
    const full = 255 * brightness
    this.imgData.setPixel(column, row, Math.round(full * color[0]), Math.round(full * color[1]), Math.round(full * color[2]), 255)
    this.writePoint(column, row + 1, Math.trunc(renderPos.x + this.canvas.width / 2), Math.trunc(renderPos.y + this.canvas.height / 2))
    this.imgData.setPixel(column, row + 2, Math.trunc(intensity), rangeCode, skipped)
  }

  private writePoint(column: number, row: number, x: number, y: number): void {
    const heldX = Math.max(0, Math.min(LARGEST_COORDINATE, x))
    const heldY = Math.max(0, Math.min(LARGEST_COORDINATE, y))
    this.imgData.setPixel(column, row, Math.trunc(heldX / 100), heldX % 100, Math.trunc(heldY / 100), heldY % 100)
  }
}
