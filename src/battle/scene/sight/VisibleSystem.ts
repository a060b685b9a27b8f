/*
 * Combines the separate reasons for hiding something into one visible state per display. The order
 * in `update` matters: the sight result is written first, then come the player rules, which may
 * drop that flag again or force a state, and last `updateAllItem` adds grass, reads the combined
 * `visible` and cuts what is off screen. Without a viewed entity that has a position, nothing
 * changes and the displays stay as they were.
 */
import { PlayerVisibleNode, PointSightViewNode, VisibleNode, VisibleViewNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { NodeList } from '#battle/ecs/NodeList'
import { updatePlayer } from '#battle/scene/sight/playerRules'
import { isHumanOrGhost } from '#battle/scene/sight/ViewerRules'
import type { Creator } from '#battle/world/Creator'
import { view } from '#platform/engine/view'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** Once a tick, after sight and partitions: shows or hides every display. */
export class VisibleSystem extends BaseSystem {
  override priority = 24
  override lazy = true

  private displays!: NodeList<VisibleNode>
  private players!: NodeList<PlayerVisibleNode>
  private lights!: NodeList<PointSightViewNode>
  private sighted!: NodeList<VisibleViewNode>
  /** How far from its middle the screen shows the scene. Window and zoom may change during a battle. */
  private screenRadius = 0

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.displays = this.getNodeList(VisibleNode)
    this.players = this.getNodeList(PlayerVisibleNode)
    this.lights = this.getNodeList(PointSightViewNode)
    this.sighted = this.getNodeList(VisibleViewNode)
  }

  override update(): void {
    const viewer = CombatApi.viewEntity
    if (!viewer?.positionComp) return
    this.updateViewItem()
    if (viewer.isRole()) for (let node = this.players.head; node; node = node.next) updatePlayer(node, viewer)
    this.updateAllItem(viewer, CombatApi.sceneProxy.isInGrass(viewer.positionComp.sceneX, viewer.positionComp.sceneY))
  }

  private updateViewItem(): void {
    for (let node = this.sighted.head; node; node = node.next) {
      node.visibleComp.visibleBool.setFlagValue(CombatDefine.UNVISIBLE_TYPE_VIEW, node.viewComp.ignoreVisible || node.viewComp.isInView)
    }
  }

  private updateAllItem(viewer: CoreEntity, viewerGrass: number): void {
    // Half the screen's diagonal, enlarged when zoomed out: 800 by 600 gives 500, and 1000 at a
    // scale of 0.5. Zooming in leaves it at 500.
    this.screenRadius = Math.sqrt(view.size.width ** 2 + view.size.height ** 2) / 2 / Math.min(1, SceneViewPortMgr.inst.getSceneScale())
    for (let node = this.displays.head; node; node = node.next) {
      const { visibleComp, displayComp, posComp } = node
      if (!displayComp.content) continue
      this.updateViewGrass(node, viewer, viewerGrass)
      // A delay of 2 hides the display for two updates and lets the third decide. It does not run
      // down while there is no content, because of the check above.
      if (visibleComp.delayShowFrame > 0) {
        visibleComp.delayShowFrame--
        displayComp.content.visible = false
        continue
      }
      visibleComp.updateShape(posComp, displayComp)
      displayComp.content.visible = visibleComp.visible && !this.isOffScreen(node, viewer)
    }
  }

  /** Grass hides other camps from a viewer who is not in the same patch and has no light in it. */
  private updateViewGrass({ entity, visibleComp, displayComp, posComp }: VisibleNode, viewer: CoreEntity, viewerGrass: number): void {
    const canHide = displayComp.grassVisible !== 1 && entity.camp !== viewer.camp
    const grass = canHide ? CombatApi.sceneProxy.isInGrass(posComp.sceneX, posComp.sceneY) : 0
    // True means that grass does not hide the display. 0 stands for no grass, and the lights are
    // searched last, only for a patch the viewer is not in.
    visibleComp.visibleBool.setFlagValue(CombatDefine.UNVISIBLE_TYPE_GRASS, grass === 0 || grass === viewerGrass || this.hasLightIn(grass))
  }

  private hasLightIn(grass: number): boolean {
    for (let node = this.lights.head; node; node = node.next) {
      if (node.pointViewComp.enable && CombatApi.sceneProxy.isInGrass(node.positionComp.sceneX, node.positionComp.sceneY) === grass) return true
    }
    return false
  }

  private isOffScreen({ entity, visibleComp, posComp }: VisibleNode, viewer: CoreEntity): boolean {
    // For these the distance is never a reason to hide; `visible` alone decides.
    if (entity.type === EntityType.UI || entity.type === EntityType.Door || isHumanOrGhost(entity)) return false
    // The object's own radius is added, so that one whose middle lies past the edge stays while
    // part of it may reach into the screen. A `viewRadius` of 0 falls back to the bounds.
    return CombatMath.getDistance(posComp, viewer.positionComp) > (this.screenRadius + (visibleComp.viewRadius || visibleComp.boundsRadius)) ** 2
  }
}
