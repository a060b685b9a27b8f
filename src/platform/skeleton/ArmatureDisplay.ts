import { current } from '#platform/engine/current'
import { GuardedEmitter } from '#platform/engine/GuardedEmitter'
import { Renderable } from '#platform/engine/render/Renderable'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { MeshFace } from '#platform/ports'
import type { AnimationState } from '#platform/skeleton/AnimationState'
import { Armature } from '#platform/skeleton/Armature'
import type { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import type { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { SkeletonMesh } from '#platform/skeleton/SkeletonMesh'
import { hideArmature, showArmature } from '#platform/skeleton/worldClock'
import { Rect } from '#platform/util/geometry'

/** The game sets `autoSearch` while it builds an armature whose pictures are in several textures. */
export const armatureFactory = { autoSearch: false }

/** Shows an armature of a skeleton. Its origin is at the node. */
export class ArmatureDisplay extends Renderable {
  declare protected engFace: MeshFace | null
  /** May be set only once. */
  skeletonAsset: SkeletonAsset | null = null
  /** Has no effect: textures are always premultiplied when they are uploaded. */
  premultipliedAlpha = false
  engArmature: Armature | null = null
  private readonly atlases: AtlasAsset[] = []
  private readonly events = new GuardedEmitter()
  private mesh: SkeletonMesh | null = null

  get atlasAsset(): AtlasAsset | null {
    return this.atlases.at(-1) ?? null
  }

  /** Each assignment adds an atlas. Set them in order. */
  set atlasAsset(atlas: AtlasAsset | null) {
    if (atlas && !this.atlases.includes(atlas)) this.atlases.push(atlas)
  }

  /** Shows the armature with that name; none if the name is unknown. The node takes touches in the armature's box. */
  buildArmature(name: string, node: SceneNode): void {
    this.engArmature?.dispose()
    this.engArmature = null
    this.mesh = null
    node.engHitBox = null
    const data = this.skeletonAsset?.engArmatures.get(name)
    if (!data || !this.isValid) return
    const searchesAll = armatureFactory.autoSearch || this.atlases.some((atlas) => atlas.autoSearch)
    this.engArmature = new Armature(data, searchesAll ? this.atlases : this.atlases.slice(0, 1), (state) => this.events.emit('complete', state))
    this.mesh = new SkeletonMesh(this.engArmature)
    node.engHitBox = new Rect(-data.width / 2, 0, data.width, data.height)
    // Also drawn when the node is in no scene, because a capture may need it.
    this.engDrawPose()
  }

  armature(): Armature | null {
    return this.engArmature?.engDisposed ? null : this.engArmature
  }

  /** Called when an animation has played all its repetitions. */
  on(type: 'complete', fn: (state: AnimationState) => void, owner?: object): void {
    this.events.on(type, fn, owner)
  }

  off(type: 'complete', fn: (state: AnimationState) => void, owner?: object): void {
    this.events.off(type, fn, owner)
  }

  override onEnable(): void {
    if (this.engArmature) this.engArmature.engIsTimed = true
    showArmature(this)
  }

  override onDisable(): void {
    hideArmature(this)
  }

  override onDestroy(): void {
    this.engArmature?.dispose()
    this.node.engHitBox = null
  }

  engDrawPose(): void {
    if (!this.engArmature?.engChanged) return
    this.engArmature.engPose()
    if (this.engFace) this.mesh?.pushTo(this.engFace)
  }

  protected override engMakeFace(): MeshFace | null {
    return current.draw?.createMesh() ?? null
  }
}
