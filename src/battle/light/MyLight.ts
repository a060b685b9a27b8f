import type { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'

/** Red, green and blue from 0 to 1, then the intensity. */
export type LightColor = [red: number, green: number, blue: number, intensity: number]

let nextId = 0

export class MyLight {
  id = nextId++
  /** Canvas pixels from the left and bottom edges. */
  readonly renderPos: Vec2 = { x: 0, y: 0 }
  readonly screenPos: Vec2 = { x: 0, y: 0 }
  /** Whether walls cast shadows from this light. */
  calcOcclusion = true

  constructor(
    readonly color: LightColor,
    /** Only for point lights: the live position of the entity. */
    public pos: Vec2,
    intensity: number,
    /** Canvas pixels at zoom 1, with the device's pixel ratio included. */
    public range: number,
  ) {
    this.intensity = intensity
  }

  static setLuminance(color: LightColor, intensity: number): void {
    color[3] = intensity
  }

  get intensity(): number {
    return this.color[3]
  }

  set intensity(intensity: number) {
    MyLight.setLuminance(this.color, intensity)
  }

  setColor({ r, g, b }: Color): void {
    this.color[0] = r / 255
    this.color[1] = g / 255
    this.color[2] = b / 255
  }

  setRenderPos(x: number, y: number): void {
    this.renderPos.x = this.screenPos.x = x
    this.renderPos.y = this.screenPos.y = y
  }

  /** A light that is reused gets a new id, so that ids of earlier frames don't find it. */
  takeNewId(): void {
    this.id = nextId++
  }
}
