import type { FanViewComp } from '#battle/comps/FanViewComp'
import type { PointViewComp } from '#battle/comps/PointViewComp'
import { CombatApi } from '#battle/context/CombatApi'
import { BattleInt } from '#battle/define/BattleInt'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { SightTool } from '#battle/geometry/SightTool'
import { Vector2 } from '#battle/geometry/Vector2'
import { renderLights, viewLight } from '#battle/light/frameLights'
import { MyLight } from '#battle/light/MyLight'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { GlobalValue } from '#common/GlobalValue'
import { view } from '#platform/engine/view'
import type { Color } from '#platform/util/Color'
import type { Vec2 } from '#platform/util/geometry'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** A node of the list of entities that carry a point light. */
export interface LightNode {
  readonly entity: CoreEntity
  readonly pointViewComp: PointViewComp
  readonly positionComp: Vec2
  readonly next: LightNode | undefined
}

const UNLIMITED_RANGE = 9999
const RANGE_AFTER_BATTLE = 200
const NO_POSITION: Vec2 = { x: 0, y: 0 }
const onScreen = new Vector2()

/** The lights of the current tick: the viewed role's own, and the point lights that it may see by. One for the whole run. */
export class LightMgr {
  static readonly inst = new LightMgr()

  readonly viewLight = viewLight
  readonly lights = [viewLight]
  readonly renderLights = renderLights
  /** Leading entries of both lists that belong to the view light. */
  readonly mainViewRenderLightNum = 1
  /** Limits of the view light's range: "global" switches it on and off, "viewCom" is the viewed role's. The smaller counts; after the battle, the larger. */
  private readonly mulInt = new BattleInt(UNLIMITED_RANGE)
  private readonly viewLightScenePos: Vec2 = { x: 0, y: 0 }
  private viewComp: FanViewComp | PointViewComp | undefined
  private readonly spareLights: MyLight[] = []

  // --- point lights

  addLight(color: Color, pos: Vec2, range: number, intensity = 1.2, calcOcclusion = false): MyLight {
    const light = this.spareLights.pop() ?? new MyLight([1, 1, 1, 1], pos, intensity, range)
    light.takeNewId()
    light.setColor(color)
    light.pos = pos
    light.range = range
    light.intensity = intensity
    light.calcOcclusion = calcOcclusion
    this.lights.push(light)
    return light
  }

  removeLight(id: number): void {
    const at = this.lights.findIndex((light) => light.id === id)
    if (at >= this.mainViewRenderLightNum) this.lights.splice(at, 1)
  }

  /** Point lights live for one tick, and so does the `lightID` that their components get here. */
  updateLightsData(nodes: { readonly head: LightNode | undefined }): void {
    this.recyclePointLights()
    for (let node = nodes.head; node; node = node.next) {
      const { pointViewComp: comp } = node
      if (!comp.enable || !shinesForViewer(node)) continue
      comp.lightID = this.addLight(comp.lightColor, node.positionComp, comp.lightRange, comp.intensityScale * comp.lightIntensity, comp.calcOcclusion).id
    }
  }

  calcLightsInViewPort(): void {
    truncate(renderLights, this.mainViewRenderLightNum)
    if (this.viewComp) this.setViewRange(this.viewComp.lightRange)
    ShadowRenderMgr.inst.updateViewLight()
    const { width, height } = view.size
    const scale = GlobalValue.renderScale
    const zoom = SceneViewPortMgr.inst.getSceneScale()
    for (let i = this.mainViewRenderLightNum; i < this.lights.length; i++) {
      const light = this.lights[i]
      const { x, y } = SightTool.getScreenPosByXY(light.pos.x, light.pos.y, onScreen)
      const reach = (zoom * light.range) / scale
      if (x + reach <= 0 || y + reach <= 0 || x - reach >= width || y - reach >= height) continue
      light.setRenderPos(x * scale, (height - y) * scale)
      renderLights.push(light)
    }
  }

  /** undefined for a light that isn't drawn in this tick. */
  getLightRenderIndex(id: number | undefined): number | undefined {
    for (let i = 0; i < renderLights.length; i++) if (renderLights[i].id === id) return i
    return undefined
  }

  // --- the view light

  /** Without a component, the values of the last one are used again. */
  setViewLightData(comp = this.viewComp): void {
    if (!comp) {
      console.warn('传入的扇形光为空')
      return
    }
    this.viewComp = comp
    ShadowRenderMgr.inst.setViewRangeAngle()
    this.setViewColor(comp.lightColor)
    this.setViewIntensity(comp.lightIntensity)
    this.setViewRange(comp.lightRange)
  }

  setViewRange(range: number, isGlobal = false): void {
    this.mulInt.setFlagValue(isGlobal ? 'global' : 'viewCom', range)
    viewLight.range = this.mulInt.value
  }

  setViewIntensity(intensity: number): void {
    viewLight.intensity = intensity
  }

  setViewColor(color: Color): void {
    viewLight.setColor(color)
  }

  /** Screen units, y from the bottom edge. The render scale may have changed even where the position has not. */
  setViewPos(x: number, y: number): void {
    const pos = this.viewLightScenePos
    pos.x = Math.round(x)
    pos.y = Math.round(y)
    viewLight.pos.x = pos.x * GlobalValue.renderScale
    viewLight.pos.y = pos.y * GlobalValue.renderScale
    viewLight.setRenderPos(viewLight.pos.x, viewLight.pos.y)
  }

  onLight(): void {
    this.setViewRange(UNLIMITED_RANGE, true)
  }

  offLight(): void {
    this.setViewRange(0, true)
  }

  /** Called at the end of a battle: lights the whole town and shows everybody. */
  fullLightAnim(): void {
    ShadowRenderMgr.inst.clearLastFrameData()
    this.mulInt.isMin = false
    this.setViewRange(RANGE_AFTER_BATTLE, true)
    this.setViewIntensity(1)
    CombatDefine.myResBool.flag('LightMgr')
  }

  dispose(): void {
    this.mulInt.isMin = true
    this.viewComp = undefined
    this.recyclePointLights()
    truncate(renderLights, this.mainViewRenderLightNum)
  }

  private recyclePointLights(): void {
    while (this.lights.length > this.mainViewRenderLightNum) {
      const light = this.lights.pop() as MyLight
      light.pos = NO_POSITION
      this.spareLights.push(light)
    }
  }
}

/** The viewer's own light is the view light. One that has an owner shines only for those it is shared with. */
function shinesForViewer({ entity, pointViewComp: { shareViewList } }: LightNode): boolean {
  const viewer = CombatApi.viewEntity
  if (entity.key === viewer?.key) return false
  if (!entity.ownerBattleUserId) return true
  return !!viewer && (shareViewList.has(viewer.key) || shareViewList.has(viewer.ownerBattleUserId))
}

/** Removes entries one by one, because setting the length would free the array's memory in every tick. */
function truncate(list: unknown[], count: number): void {
  while (list.length > count) list.pop()
}
