import type { BaseViewComp } from '#battle/comps/BaseViewComp'
import type { FanViewComp } from '#battle/comps/FanViewComp'
import type { PointViewComp } from '#battle/comps/PointViewComp'
import { CombatApi } from '#battle/context/CombatApi'
import { SightSegments } from '#battle/geometry/SightSegments'
import { SightTool } from '#battle/geometry/SightTool'
import { Vector2 } from '#battle/geometry/Vector2'
import { LightMgr } from '#battle/light/LightMgr'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import type { BattleShaderInfo } from '#battle/model/BattleShaderInfo'
import { CachedSight } from '#battle/scene/sight/CachedSight'
import { Config } from '#common/Config'
import type { Vec2 } from '#platform/util/geometry'

/** Computes the `sightPoly` of a view among the map's occluders, and gives the walls that bound it to the shadow renderer. */
export class SightCaster {
  private readonly segments = new SightSegments()
  private readonly candidates: BattleShaderInfo[] = []
  private readonly onScreen = { pointA: new Vector2(), pointB: new Vector2() }

  /** `facing` is in degrees. */
  castFan(fan: FanViewComp, center: Vec2, facing: number): void {
    SightTool.calcViewRect(center, fan.viewRange)
    const sight = cachedSightOf(fan)
    if (this.gatherIfChanged(sight, center, facing, fan.angle)) SightTool.testSight(facing, Config.flashlightAngle / 2, center, this.segments, sight)
    this.addShadowLines(sight, fan.lightID)
  }

  castAround(light: PointViewComp, center: Vec2): void {
    SightTool.calcViewRect(center, light.viewRange)
    this.castInViewRect(light, center)
  }

  castOverScreen(light: PointViewComp, center: Vec2): void {
    SightTool.calcViewRectByScreen(center)
    this.castInViewRect(light, center)
  }

  private castInViewRect(light: PointViewComp, center: Vec2): void {
    const sight = cachedSightOf(light)
    if (this.gatherIfChanged(sight, center, 0, 0)) SightTool.testPointLight(this.segments, center, sight)
    this.addShadowLines(sight, light.lightID)
  }

  /** Fills `segments` for the view rectangle, unless the sight is still up to date. */
  private gatherIfChanged(sight: CachedSight, center: Vec2, facing: number, fanAngle: number): boolean {
    const { viewRect, viewShape } = SightTool
    const occluders = CombatApi.sceneProxy.quadTree
    if (!sight.updateInputs(viewRect, facing, occluders.revision)) return false
    SightTool.getBaseViewRect(this.segments)
    const count = occluders.retrieveInto(viewShape, this.candidates)
    for (let i = 0; i < count; i++) {
      const occluder = this.candidates[i]
      if (occluder.isInViewPort(viewRect[0], viewRect[2], center, facing, fanAngle)) SightTool.addPolyInViewScope(occluder.poly, this.segments)
    }
    return true
  }

  private addShadowLines(sight: CachedSight, lightId: number | undefined): void {
    const index = LightMgr.inst.getLightRenderIndex(lightId)
    if (index === undefined) return
    for (let i = 0; i < sight.edgeCount; i++) {
      const { pointA, pointB } = sight.edgeAt(i)
      SightTool.getScreenPosByXY(pointA.x, pointA.y, this.onScreen.pointA)
      SightTool.getScreenPosByXY(pointB.x, pointB.y, this.onScreen.pointB)
      // The view light gets its walls from the flashlight and from the circle around the role.
      ShadowRenderMgr.inst.addLineForLight(this.onScreen, index, index === 0)
    }
  }
}

function cachedSightOf(view: BaseViewComp): CachedSight {
  const sight = view.sightPoly instanceof CachedSight ? view.sightPoly : new CachedSight()
  view.sightPoly = sight
  return sight
}
