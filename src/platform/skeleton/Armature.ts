/*
 * Turns skeleton data into a pose: one transform for each bone and a picture and opacity for each
 * slot. Time and pose are separate steps: `advanceTime` moves the playing animation and any
 * transition on and sets `engChanged`, and a later `engPose` samples the tracks at the time
 * reached and clears the flag. Bones, slots and the player report their own changes through
 * callbacks that set the same flag. Bones, slots and animation tracks are matched by index, so
 * their order must stay that of the data.
 */
import { AnimationPlayer } from '#platform/skeleton/AnimationPlayer'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import type { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import { Bone } from '#platform/skeleton/Bone'
import type { ArmatureData, BoneField, Upright } from '#platform/skeleton/data'
import { stepAt, valueAt } from '#platform/skeleton/data'
import { makePicture } from '#platform/skeleton/pictures'
import { Slot } from '#platform/skeleton/Slot'

/**
 * If two entries share a name, the later one wins.
 */
const byName = <T extends { name: string }>(list: readonly T[]) => new Map(list.map((one) => [one.name, one]))

/**
 * A missing track gives `otherwise`, the value that changes nothing: 0 for sums, 1 for factors.
 * Cursors belong to the state, so the two animations of a transition don't disturb each other's
 * search.
 */
function boneValue(state: AnimationState, bone: number, field: BoneField, otherwise: number): number {
  const track = state.engData.bones[bone]?.[field]
  return track ? valueAt(track, state.currentTime, state.engCursors) : otherwise
}

/** An animated skeleton. Updates only advance its time; the pose is computed once a frame, if it is visible. */
export class Armature {
  readonly animation: AnimationPlayer
  /** Whether the pose has to be computed again. */
  engChanged = true
  /** Whether frames and the world clock advance its time while it is shown. */
  engIsTimed = true
  /** The transform of each bone in skeleton space, as six numbers; y down. */
  readonly engTransforms: Float64Array
  readonly engSlots: readonly Slot[]
  private readonly bones: readonly Bone[]
  private readonly boneByName: ReadonlyMap<string, Bone>
  private readonly slotByName: ReadonlyMap<string, Slot>
  private disposed = false

  constructor(
    private readonly data: ArmatureData,
    atlases: readonly AtlasAsset[],
    private readonly completed: (state: AnimationState) => void,
  ) {
    const changed = () => {
      this.engChanged = true
    }
    this.bones = data.bones.map((bone) => new Bone(bone, changed))
    this.engSlots = data.slots.map(
      (slot) =>
        new Slot(
          slot,
          slot.displays.map((display) => makePicture(display, atlases)),
          changed,
        ),
    )
    this.boneByName = byName(this.bones)
    this.slotByName = byName(this.engSlots)
    this.engTransforms = new Float64Array(this.bones.length * 6)
    // Starting an animation also turns timing back on, so an armature taken off the clock moves
    // again.
    const begun = () => {
      this.engChanged = true
      this.engIsTimed = true
    }
    this.animation = new AnimationPlayer(data.animations, begun, () => this.reset())
  }

  get upright(): Upright | undefined {
    return this.data.upright
  }

  getSlot(name: string): Slot | null {
    return this.slotByName.get(name) ?? null
  }

  getBone(name: string): Bone | null {
    return this.boneByName.get(name) ?? null
  }

  /** Also works while the armature is hidden. */
  advanceTime(seconds: number): void {
    const { engState: state, engFade: fade } = this.animation
    // The transition runs on even if the new animation is stopped, and ignores its `timeScale`.
    // The old state isn't advanced, so it blends from a frozen pose.
    if (fade) {
      this.engChanged = true
      fade.left -= seconds
      if (fade.left <= 0) this.animation.engFade = null
    }
    if (!state?.engRunning) return
    this.engChanged = true
    // The callback comes last because it may start another animation, which nothing here may then
    // overwrite.
    if (state.engAdvance(seconds)) this.completed(state)
  }

  dispose(): void {
    if (this.disposed) return
    this.disposed = true
    this.animation.reset()
  }

  get engDisposed(): boolean {
    return this.disposed
  }

  /** Computes the pose from set-up pose, animation, and changes by code; parents first. */
  engPose(): void {
    this.engChanged = false
    const state = this.animation.engState
    for (let i = 0; i < this.bones.length; i++) this.placeBone(i, state)
    // The slots then keep what they last showed, while the bones still move.
    if (state && !state.displayControl) return
    for (let i = 0; i < this.engSlots.length; i++) {
      const tracks = state?.engData.slots[i]
      const index = tracks?.index ? stepAt(tracks.index, state!.currentTime, state!.engCursors) : null
      const alpha = tracks?.alpha ? valueAt(tracks.alpha, state!.currentTime, state!.engCursors) : null
      this.engSlots[i].engAnimate(index, alpha)
    }
  }

  private placeBone(i: number, state: AnimationState | null): void {
    const { origin, offset } = this.bones[i]
    let x = origin.x + offset.x
    let y = origin.y + offset.y
    let turn = origin.rotation + offset.rotation
    let scaleX = origin.scaleX * offset.scaleX
    let scaleY = origin.scaleY * offset.scaleY
    // During a transition, bones without tracks in the new animation are sampled too, since the
    // old one may have moved them and they must ease back.
    if (state && (state.engData.bones[i] || this.animation.engFade)) {
      x += this.animated(i, 'x', state, 0)
      y += this.animated(i, 'y', state, 0)
      turn += this.animated(i, 'rot', state, 0)
      scaleX *= this.animated(i, 'sx', state, 1)
      scaleY *= this.animated(i, 'sy', state, 1)
    }
    const cos = turn === 0 ? 1 : Math.cos(turn)
    const sin = turn === 0 ? 0 : Math.sin(turn)
    this.write(i * 6, this.data.bones[i].parent * 6, cos * scaleX, sin * scaleX, -sin * scaleY, cos * scaleY, x, y)
  }

  /**
   * Blends linearly from the old value to the new one. With old 10, new 20 and 0.1 of 0.4 seconds
   * left, the result is 20 + (10 - 20) * 0.1 / 0.4 = 17.5.
   */
  private animated(bone: number, field: BoneField, state: AnimationState, otherwise: number): number {
    const value = boneValue(state, bone, field, otherwise)
    const fade = this.animation.engFade
    return fade ? value + ((boneValue(fade.from, bone, field, otherwise) - value) * fade.left) / fade.seconds : value
  }

  /**
   * Multiplies the local matrix by the parent's, which must already hold this pose's values, so
   * parents need lower indices. A negative parent marks a root. A parent scaled by 2 at x 10 puts
   * a child with x 5 at 2 * 5 + 10 = 20.
   */
  private write(at: number, parent: number, a: number, b: number, c: number, d: number, x: number, y: number): void {
    const p = this.engTransforms
    if (parent < 0) {
      p[at] = a
      p[at + 1] = b
      p[at + 2] = c
      p[at + 3] = d
      p[at + 4] = x
      p[at + 5] = y
      return
    }
    p[at] = p[parent] * a + p[parent + 2] * b
    p[at + 1] = p[parent + 1] * a + p[parent + 3] * b
    p[at + 2] = p[parent] * c + p[parent + 2] * d
    p[at + 3] = p[parent + 1] * c + p[parent + 3] * d
    p[at + 4] = p[parent] * x + p[parent + 2] * y + p[parent + 4]
    p[at + 5] = p[parent + 1] * x + p[parent + 3] * y + p[parent + 5]
  }

  /**
   * Run by the player's own `reset`, which drops the animation first, so the next pose is the bare
   * set-up pose.
   */
  private reset(): void {
    for (const bone of this.bones) bone.engReset()
    for (const slot of this.engSlots) slot.engReset()
    this.engChanged = true
  }
}
