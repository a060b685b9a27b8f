import { current } from '#platform/engine/current'
import { Renderable } from '#platform/engine/render/Renderable'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { Face } from '#platform/ports'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import type { Armature } from '#platform/skeleton/Armature'
import type { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import type { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'

/** `autoSearch` is true only while an armature with several atlases is built. */
export const armatureFactory = { autoSearch: false }

export class ArmatureDisplay extends Renderable {
  skeletonAsset: SkeletonAsset | null = null
  atlasAsset: AtlasAsset | null = null
  premultipliedAlpha = true
  protected override engMakeFace(): Face | null {
    return current.draw?.createMesh() ?? null
  }

  buildArmature(_name: string, _node: SceneNode): void {}
  armature(): Armature | null {
    return null
  }
  on(_type: 'complete', _fn: (state: AnimationState) => void, _owner?: object): void {}
  off(_type: 'complete', _fn: (state: AnimationState) => void, _owner?: object): void {}
}
