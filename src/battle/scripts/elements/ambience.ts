/** Elements that react to the places of roles: with a sound, a colour, or by becoming visible. */

import { RoleNode } from '#battle/comps/nodes'
import { CombatApi } from '#battle/context/CombatApi'
import type { ScenePlace } from '#battle/context/CombatMath'
import { CombatMath } from '#battle/context/CombatMath'
import { refuse } from '#battle/context/player'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { HinderType } from '#battle/geometry/HinderType'
import type { Segment } from '#battle/geometry/Line2D'
import { Line2D } from '#battle/geometry/Line2D'
import { ElementScript } from '#battle/scripts/elements/ElementScript'
import { OwnSound } from '#battle/scripts/OwnSound'
import { GlobalValue } from '#common/GlobalValue'
import { MusicConfig } from '#tables/readers/MusicConfig'

/** The tutorial's walls are visible while the viewed role is within `distance` of one of their lines. */
export class sceneElement_2002 extends ElementScript<{ lineList: Segment[]; distance: number; debug?: number }> {
  private lines: Line2D[] = []
  /** Whether the tutorial has been notified since the role came near. */
  private hasNotified = false

  protected override start(): boolean {
    this.lines = this.m_pParam.lineList.map(({ pointA, pointB }) => new Line2D(pointA, pointB))
    if (this.m_pParam.debug === 1) for (const { pointA, pointB } of this.lines) CombatApi.debugMeshMap?.drawMapGraph([pointA, pointB])
    this.show(false)
    return false
  }

  protected override step(): boolean {
    const viewer = CombatApi.viewEntity
    if (!viewer?.positionComp) return false
    let isNear = false
    for (let i = 0; i < this.lines.length && !isNear; i++) isNear = Math.abs(this.lines[i].pointDistance(viewer.positionComp)) < this.m_pParam.distance
    this.show(isNear)
    if (!isNear) this.hasNotified = false
    else if (!this.hasNotified && isAtAirWall(viewer)) {
      this.hasNotified = true
      refuse('请跟随指引前往目标点哦')
    }
    return false
  }

  protected override release(): void {
    this.show(true)
  }

  private show(isShown: boolean): void {
    this.m_pEntity.visibleComp?.visibleBool.setFlagValue(this.scriptName, isShown)
  }
}

function isAtAirWall(role: CoreEntity): boolean {
  const obstacle = role.roleMoveComp?.cornerPoly
  return obstacle?.hinderType === HinderType.TABLE && CombatApi.sceneProxy.airWallPolyList.some(({ id }) => id === obstacle.id)
}

abstract class SoundScript<Param> extends ElementScript<Param> {
  protected sound = new OwnSound()

  protected override release(): void {
    this.sound.stop()
  }
}

/** The sound of all water on the map. Its volume depends on the nearest water. */
export class sceneElement_2005 extends SoundScript<{ musicId: number }> {
  private range = 0
  /** Collected when the battle has started, because all of them exist then. */
  private waters: ScenePlace[] | undefined

  protected override start(): boolean {
    this.sound = new OwnSound(this.m_pParam.musicId)
    this.range = MusicConfig.inst.getTypeData(this.m_pParam.musicId)?.soundRange ?? 0
    return false
  }

  protected override step(): boolean {
    const ear = CombatApi.viewEntity?.positionComp
    if (GlobalValue.isInSettlement) this.sound.stop()
    if (GlobalValue.isInSettlement || !GlobalValue.gameStart || !ear) return false
    this.waters ??= this.m_pCreator
      .getEntitysBysubType(EntitySubType.Water)
      .flatMap(({ sceneElementComp: state, positionComp: at }) => (at && state?.typeData.waterSound ? { sceneX: at.sceneX, sceneY: at.sceneY } : []))
    let least = Number.MAX_VALUE
    for (let i = 0; i < this.waters.length; i++) least = Math.min(least, CombatMath.getDistance(ear, this.waters[i]))
    this.sound.keepWithin(Math.sqrt(least), this.range)
    return false
  }
}

const CHECK_MS = 100

/** Plays a sound when a hero enters the `radius`. */
export class sceneElement_2006 extends SoundScript<{ radius: number; soundDistance: number; soundId: number }> {
  private untilCheckMs = CHECK_MS
  /** Keys of the roles that were outside at the last check. */
  private readonly outside = new Set<string>()

  protected override start(): boolean {
    this.sound = new OwnSound(this.m_pParam.soundId)
    return false
  }

  protected override step(sliceMs: number): boolean {
    if (!GlobalValue.gameStart || !CombatApi.viewEntity) return false
    this.untilCheckMs = this.sound.isPlaying ? CHECK_MS : this.untilCheckMs - sliceMs
    if (this.untilCheckMs > 0) return false
    this.untilCheckMs = CHECK_MS
    for (let node = this.m_pCreator.getNodeList(RoleNode).head; node; node = node.next) if (node.entity.subType !== EntitySubType.Other) this.check(node.entity)
    return false
  }

  private check(role: CoreEntity): void {
    const { radius, soundDistance } = this.m_pParam
    const distance = this.squaredDistanceTo(role)
    if (distance > radius ** 2) this.outside.add(role.key)
    else if (this.outside.delete(role.key) && (role !== CombatApi.viewEntity || distance <= soundDistance ** 2)) this.sound.play()
  }
}

/** Makes the fog red when the player's hero, or the watched one, comes nearer than `distance`. At `nearDistance` it is reddest. */
export class sceneElement_3002 extends ElementScript<{ distance: number; nearDistance: number }> {
  protected override step(): boolean {
    const hero = this.m_pCreator.getEntity(CombatApi.battleProxy.getMyRoleInfo()?.heroUid)
    this.tint(Math.sqrt(this.squaredDistanceTo(hero)))
    return false
  }

  protected override release(): void {
    this.tint(Number.POSITIVE_INFINITY)
  }

  private tint(distance: number): void {
    CombatApi.airLayer?.updateflow(distance, this.m_pParam.distance, this.m_pParam.nearDistance)
  }
}

registerScripts({ sceneElement_2002, sceneElement_2005, sceneElement_2006, sceneElement_3002 })
