export interface BoneTransform {
  x: number
  y: number
  rotation: number
  scaleX: number
  scaleY: number
}

export class Bone {
  readonly name!: string
  /** Set-up pose of this armature; writing it turns the bone for good. */
  readonly origin!: BoneTransform
  /** Added on top of set-up pose and animation. */
  readonly offset!: BoneTransform
  /** Makes a written transform count, also when nothing plays. */
  invalidUpdate(): void {}
}
