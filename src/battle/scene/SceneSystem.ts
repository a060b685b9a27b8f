/*
 * Keeps the scene component that its node listener delivers and drives the map from it in each
 * tick. The music needs no scene, the frame rate check needs the component, and culling, grass and
 * rain also need a viewed display with content. Items are placed only if their display is a
 * `SceneSprite` and the component is already there, so the scene node has to be added before them.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import { FrameRateWatch } from '#battle/scene/FrameRateWatch'
import { MapCulling } from '#battle/scene/map/MapCulling'
import { SceneDisplayNode, SceneNode } from '#battle/scene/nodes'
import type { SceneComp } from '#battle/scene/SceneComp'
import type { SceneMain } from '#battle/scene/SceneMain'
import { SceneSounds } from '#battle/scene/SceneSounds'
import { view } from '#platform/engine/view'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Rect } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'
import { SceneSprite } from '#widgets/skins/SceneSprite'

/** Puts scene items on their layers, and in every tick looks after the map: its sounds, the frame rate, which images are drawn. */
export class SceneSystem extends BaseSystem<SceneMain> {
  override lazy = true
  private scene: SceneComp | undefined
  private sounds = new SceneSounds()
  private readonly frameRate = new FrameRateWatch()
  private readonly culling = new MapCulling()
  /**
   * Refilled in each tick instead of allocated. `MapCulling` copies the numbers, so overwriting
   * them is harmless.
   */
  private readonly seen = new Rect()

  override initSystem(engine: SceneMain): void {
    super.initSystem(engine)
    this.addAddedListener(SceneNode, this.onSceneAdded)
    this.addRemovedListner(SceneNode, this.onSceneRemoved)
    this.addAddedListener(SceneDisplayNode, this.onDisplayAdded)
    this.addRemovedListner(SceneDisplayNode, this.onDisplayRemoved)
  }

  override update(sliceMs: number, engineTimeMs: number): void {
    this.sounds.playSceneSound(engineTimeMs)
    const { scene } = this
    if (!scene) return
    this.frameRate.checkFrameRate(sliceMs)
    const viewed = scene.viewDisComp
    if (!viewed?.content) return
    CombatApi.airLayer?.ecsUpdate()
    this.updateMapView(scene, viewed.content, engineTimeMs)
    this.sounds.checkRainingSound(viewed.entity.positionComp)
  }

  /** Called after all sounds have been unloaded. */
  restartSounds(): void {
    // A new object drops the unloaded audio items. Its next play time is 0, so music starts again
    // with the next update in which the game is running.
    this.sounds = new SceneSounds()
  }

  override dispose(): void {
    this.scene = undefined
  }

  private onSceneAdded({ sceneComp }: SceneNode): void {
    this.scene = sceneComp
  }

  private onSceneRemoved(): void {
    this.scene = undefined
  }

  private onDisplayAdded({ display: { display, layer, addInBg } }: SceneDisplayNode): void {
    if (display instanceof SceneSprite) this.scene?.addSceneItem(display, layer, addInBg)
  }

  private onDisplayRemoved({ display: { display, layer } }: SceneDisplayNode): void {
    if (display instanceof SceneSprite) this.scene?.removeSceneItem(display, layer)
  }

  private updateMapView({ mapImgList, livelyImages, combatScene }: SceneComp, viewer: FuiObject, engineTimeMs: number): void {
    const { seen } = this
    const zoom = SceneViewPortMgr.inst.getSceneScale()
    // Turns the scene's shift on screen into a rectangle in scene units. With combatScene.x at
    // -600, a zoom of 1.5 and a view 1200 wide, it starts at 400 and is 800 wide.
    seen.x = -combatScene.x / zoom
    seen.y = -combatScene.y / zoom
    seen.width = view.size.width / zoom
    seen.height = view.size.height / zoom
    // Comes before the loop below, since grass that was hidden here doesn't react to the viewer.
    this.culling.update(mapImgList, seen)
    // Grass sways once the role's place differs from the first sample, so with whole numbers a
    // move within one unit, say from 10.2 to 10.7, doesn't count.
    const x = Math.floor(viewer.x)
    const y = Math.floor(viewer.y)
    const patch = CombatApi.sceneProxy.isInGrass(x, y)
    for (let i = 0; i < livelyImages.length; i++) {
      livelyImages[i].updateInteractiveGrass(x, y, engineTimeMs)
      // Runs for hidden images too, so a fade goes on out of view. At 0.13 per tick, going from 0
      // to 1 takes 8 ticks.
      livelyImages[i].coverViewer(patch)
    }
  }
}
