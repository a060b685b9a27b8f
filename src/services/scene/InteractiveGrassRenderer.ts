/*
 * Stores the sway settings in the one assembler it owns and marks the vertices after each change,
 * so that they are written again.
 */
import { Sprite } from '#platform/engine/render/Sprite'
import { InteractiveGrassAssembler } from '#services/scene/InteractiveGrassAssembler'

/** A picture of grass for the material that lets it sway. */
export class InteractiveGrassRenderer extends Sprite {
  private readonly grass = new InteractiveGrassAssembler()

  /** 0 to 1. */
  setProgress(progress: number): void {
    this.grass.progress = progress
    this.markVertices()
  }

  setUvOffset(x: number, y: number): void {
    this.grass.uv_offset = { x, y }
    this.markVertices()
  }

  setSwingAncor(x: number, y: number): void {
    this.grass.swingAncor = { x, y }
    this.markVertices()
  }

  FlushProperties(): void {
    this.markVertices()
  }

  /**
   * Hands out the same assembler each time, so settings made earlier survive a reset.
   */
  override _resetAssembler(): void {
    this.assembler = this.grass
  }
}
