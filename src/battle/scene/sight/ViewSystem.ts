import { PointSightViewNode, ViewNode } from '#battle/comps/sightNodes'
import { CombatApi } from '#battle/context/CombatApi'
import { BaseSystem } from '#battle/ecs/BaseSystem'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { NodeList } from '#battle/ecs/NodeList'
import { SightTool } from '#battle/geometry/SightTool'
import { Vector2 } from '#battle/geometry/Vector2'
import { LightImgCam } from '#battle/light/LightImgCam'
import { LightMgr } from '#battle/light/LightMgr'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { SightCaster } from '#battle/scene/sight/SightCaster'
import { namesViewer, ViewerRules } from '#battle/scene/sight/ViewerRules'
import type { Creator } from '#battle/world/Creator'
import { TypeDefine } from '#common/define/TypeDefine'
import { view } from '#platform/engine/view'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** Once a tick, after the camera has moved: computes what the viewed role's flashlight and the lights shared with it reach, then decides who is in view. */
export class ViewSystem extends BaseSystem {
  override priority = 21
  override lazy = true

  private targets!: NodeList<ViewNode>
  private lights!: NodeList<PointSightViewNode>
  private readonly caster = new SightCaster()
  /** Where the viewed role is drawn: a little behind its logical position. */
  private readonly eye = new Vector2()
  private readonly eyeOnScreen = new Vector2()
  private readonly rules = new ViewerRules(this.eye)

  override initSystem(engine: Creator): void {
    super.initSystem(engine)
    this.targets = this.getNodeList(ViewNode)
    this.lights = this.getNodeList(PointSightViewNode)
  }

  override update(): void {
    this.testView()
  }

  testView(): void {
    const viewer = CombatApi.viewEntity
    const display = viewer?.displayComp
    if (!viewer || !display?.content) return
    this.eye.set(display.content.x, display.content.y)
    if (CombatApi.sceneProxy.sceneInited) this.updateLight(viewer, display.angle)
    if (!viewer.isRole()) return
    this.updateViewsEnableState(viewer)
    this.rules.decideAll(viewer, this.targets, this.lights)
  }

  /** `angle` is the display's: -(facing + 90) degrees. */
  private updateLight(viewer: CoreEntity, angle: number): void {
    const shadows = ShadowRenderMgr.inst
    SightTool.holdScene()
    shadows.clearLastFrameData()
    LightMgr.inst.updateLightsData(this.lights)
    LightMgr.inst.calcLightsInViewPort()
    this.calcViewSight(viewer, angle)
    this.calcLightSight(viewer)

    const { x, y } = SightTool.getScreenPosByPoint(this.eye, this.eyeOnScreen)
    SightTool.releaseScene()
    LightMgr.inst.setViewPos(x, view.size.height - y)
    shadows.updateViewLight()
    shadows.setViewAngle(inOneTurn(-angle))
    const picture = LightImgCam.imgNode
    if (picture) {
      if (picture.angle !== inOneTurn(angle)) picture.angle = inOneTurn(angle)
      LightImgCam.setOffset(SceneViewPortMgr.inst.getOffsetX(), -SceneViewPortMgr.inst.getOffsetY())
    }
    shadows.updateData()
  }

  private calcViewSight({ fanViewComp }: CoreEntity, angle: number): void {
    if (fanViewComp?.enable && !isBattleground()) this.caster.castFan(fanViewComp, this.eye, inOneTurn(-angle - 90))
  }

  private calcLightSight(viewer: CoreEntity): void {
    for (let node = this.lights.head; node; node = node.next) {
      const light = node.pointViewComp
      if (!light.enable || !light.calcOcclusion || (light.shareViewList.size > 0 && !namesViewer(light.shareViewList, viewer))) continue
      if (node.entity !== viewer) this.caster.castAround(light, node.positionComp)
      else if (isBattleground()) this.caster.castOverScreen(light, this.eye)
      else this.caster.castAround(light, this.eye)
    }
  }

  private updateViewsEnableState(viewer: CoreEntity): void {
    for (let node = this.lights.head; node; node = node.next) {
      const light = node.pointViewComp
      if (light.shareViewList.size > 0) light.enable = namesViewer(light.shareViewList, viewer)
    }
  }
}

/** A battleground has no flashlights: a role sees all around. */
function isBattleground(): boolean {
  return CombatApi.battleProxy.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND
}

function inOneTurn(degrees: number): number {
  return (degrees + 720) % 360
}
