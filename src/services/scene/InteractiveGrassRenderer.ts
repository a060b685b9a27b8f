import { Sprite } from '#platform/engine/render/Sprite'
import type { Vec2 } from '#platform/util/geometry'
import { InteractiveGrassAssembler } from '#services/scene/InteractiveGrassAssembler'

/** A picture of grass for the material that lets it sway. */
export class InteractiveGrassRenderer extends Sprite {
  /** The assembler has the same two objects. */
  private readonly uv_offset: Vec2 = { x: 1, y: 1 }
  private readonly swingAncor: Vec2 = { x: 1, y: 1 }
  private grass = new InteractiveGrassAssembler()

  /** 0 to 1. */
  setProgress(progress: number): void {
    this.grass.progress = progress
    this.markVertices()
  }

  setUvOffset(x: number, y: number): void {
    this.uv_offset.x = x
    this.uv_offset.y = y
    this.markVertices()
  }

  setSwingAncor(x: number, y: number): void {
    this.swingAncor.x = x
    this.swingAncor.y = y
    this.markVertices()
  }

  FlushProperties(): void {
    this.grass.uv_offset = this.uv_offset
    this.grass.swingAncor = this.swingAncor
    this.markVertices()
  }

  override _resetAssembler(): void {
    this.grass = new InteractiveGrassAssembler()
    this.FlushProperties()
    this.assembler = this.grass
  }
}
