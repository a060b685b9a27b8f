import type { BoneData } from '#platform/skeleton/data'

/** y down; radians, clockwise. */
export interface BoneTransform {
  x: number
  y: number
  rotation: number
  scaleX: number
  scaleY: number
}

export class Bone {
  readonly name: string
  /** The set-up pose. Writing it changes the bone for good. */
  readonly origin: BoneTransform
  /** Added to set-up pose and animation; scales are multiplied. */
  readonly offset: BoneTransform = { x: 0, y: 0, rotation: 0, scaleX: 1, scaleY: 1 }
  private readonly data: BoneData
  private readonly changed: () => void

  constructor(data: BoneData, changed: () => void) {
    this.name = data.name
    this.data = data
    this.changed = changed
    this.origin = { x: data.x, y: data.y, rotation: data.rotation, scaleX: 1, scaleY: 1 }
  }

  /** Has to be called after changing `origin` or `offset` while no animation plays. */
  invalidUpdate(): void {
    this.changed()
  }

  engReset(): void {
    const { x, y, rotation } = this.data
    Object.assign(this.origin, { x, y, rotation, scaleX: 1, scaleY: 1 })
    Object.assign(this.offset, { x: 0, y: 0, rotation: 0, scaleX: 1, scaleY: 1 })
  }
}
