/*
 * Runs the camera once per update, in a fixed order: zoom, centring, fog, and finally the scene's
 * offset for `SightTool`. Each step builds on the one before, since the role's place on the screen
 * depends on the zoom and the offset on the centring. Without a viewed role the scene keeps its
 * position.
 */
import { CombatApi } from '#battle/context/CombatApi'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import { SightTool } from '#battle/geometry/SightTool'
import { view } from '#platform/engine/view'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** The fog moves against the viewed role; at the map's edge it has moved by this share of the screen. */
const FOG_SHIFT = 0.25

/** The camera: zooms the scene and keeps the viewed role in the middle of the screen. */
export class MapMoveSystem extends BaseSystem {
  override lazy = true
  private isInRoom = false
  private readonly onScreen: Vec2 = { x: 0, y: 0 }

  override update(): void {
    const scene = CombatApi.sceneMain?.sceneComp
    if (!scene) return
    const { combatScene } = scene
    const zoom = SceneViewPortMgr.inst.getSceneScale()
    combatScene.setScale(zoom, zoom)
    scene.uiScaleLayer.setScale(zoom, zoom)
    const role = scene.viewDisComp?.content
    if (role) {
      this.centre(combatScene, role)
      this.shiftFog(role)
    }
    this.dimFogIndoors()
    // Read after centring, so that it matches this update's position. A scene at -140 gives 140.
    SightTool.screenPoint.x = Math.round(-combatScene.x)
    SightTool.screenPoint.y = Math.round(-combatScene.y)
  }

  private centre(combatScene: FuiObject, role: Vec2): void {
    const viewPort = SceneViewPortMgr.inst
    const { x, y } = combatScene.localToGlobal(role.x, role.y, this.onScreen)
    // Moves the scene by the role's distance from its target. With the target at 360, the role at
    // 400 and the scene at -100, the result is -140.
    const sceneX = combatScene.x + view.size.width / 2 + viewPort.getOffsetX() - x
    const sceneY = combatScene.y + view.size.height / 2 + viewPort.getOffsetY() - y
    combatScene.setPosition(sceneX, sceneY)
  }

  private shiftFog(role: Vec2): void {
    const { mapWidth, mapHeight } = CombatApi.meshMap
    // On a screen 800 wide this gives 200 at the map's left edge, 0 in its middle and -200 at the
    // right edge.
    const x = (1 - (2 * role.x) / mapWidth) * view.size.width * FOG_SHIFT
    const y = (1 - (2 * role.y) / mapHeight) * view.size.height * FOG_SHIFT
    CombatApi.airLayer?.setPosition(x, y)
  }

  private dimFogIndoors(): void {
    const fog = CombatApi.airLayer
    const place = CombatApi.viewEntity?.positionComp
    if (!fog?.visible || !place) return
    const isInRoom = CombatApi.sceneProxy.isInRoom(place.x, place.y) !== 0
    // Starts an animation only when the role enters or leaves a room, not on every update.
    if (isInRoom === this.isInRoom) return
    this.isInRoom = isInRoom
    if (isInRoom) fog.animHide()
    else fog.animShow()
  }
}
