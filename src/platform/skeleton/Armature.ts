import type { AnimationPlayer } from '#platform/skeleton/AnimationPlayer'
import type { Bone } from '#platform/skeleton/Bone'
import type { Slot } from '#platform/skeleton/Slot'

export class Armature {
  readonly animation!: AnimationPlayer
  getSlot(_name: string): Slot | null {
    return null
  }
  getBone(_name: string): Bone | null {
    return null
  }
  /** Also while hidden. */
  advanceTime(_seconds: number): void {}
  dispose(): void {}
}
