/** Effects that fly: throws, shots, souls, and the spirits of humans who escape. */
import { CombatApi } from '#battle/context/CombatApi'
import { CombatMath } from '#battle/context/CombatMath'
import { registerScripts } from '#battle/context/ScriptDefine'
import { EntitySubType } from '#battle/define/EntityType'
import type { ClientData } from '#battle/define/pushes'
import type { Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { Held } from '#battle/ecs/Held'
import { snapToAxis } from '#battle/frames/displacement'
import { ColliderTest } from '#battle/geometry/ColliderTest'
import type { PolyDefault } from '#battle/geometry/PolyDefault'
import { AIM_TREES } from '#battle/scripts/aimTargets'
import { EffectScript } from '#battle/scripts/effect/EffectScript'
import { turnDisplay } from '#battle/scripts/pointing'

/** Within this distance on each axis, the effect has arrived. */
const ARRIVAL_DISTANCE = 10
const ESCAPE_SECONDS = 0.5
const EFFECT_THROUGH_THE_DOOR = 6013

/** `speed` is in units a second. */
class StraightFlight<Param, Extra> extends EffectScript<Param & { speed: number }, Extra> {
  protected speedX = 0
  protected speedY = 0

  protected get isAtRest(): boolean {
    return this.speedX === 0 && this.speedY === 0
  }

  protected setCourse(radians: number): void {
    // The record's speed is per second, but slices are in milliseconds: 600 becomes 0.6, so a
    // slice of 50 ms covers 30 units.
    const speed = this.m_pParam.speed / 1000
    this.speedX = snapToAxis(Math.cos(radians)) * speed
    this.speedY = snapToAxis(Math.sin(radians)) * speed
  }

  protected fly(ms: number): void {
    const place = this.m_pEntity.positionComp
    place.moveTo(place.x + this.speedX * ms, place.y + this.speedY * ms)
  }
}

/** A throw: flies from a hero to the place in the record, and ends there. */
class effect_1001 extends StraightFlight<unknown, { data?: { heroUid?: Id } | null }> {
  private endX = 0
  private endY = 0

  protected override start(): boolean {
    const { data, posX = 0, posY = 0 } = this.m_pExData
    const from = this.m_pCreator.getEntity(data?.heroUid)?.positionComp
    this.endX = posX
    this.endY = posY
    // Without a hero there is no starting point. If the record has `data` but its hero is not
    // found, the result is false with no course set, and the first `step` ends the effect as being
    // at rest.
    if (!from) return !data
    this.m_pEntity.positionComp.jumpTo(from.sceneX, from.sceneY)
    // If start and end coincide, `Math.atan2(0, 0)` would give 0 and send the throw along the x
    // axis. No course is set instead, so the first `step` ends it.
    if (posX !== from.sceneX || posY !== from.sceneY) this.setCourse(Math.atan2(posY - from.sceneY, posX - from.sceneX))
    return false
  }

  protected override step(sliceMs: number): boolean {
    const { x, y, sceneX, sceneY } = this.m_pEntity.positionComp
    // The test for rest must come before the division below, whose divisor is the squared speed.
    if (this.isAtRest || (Math.abs(this.endX - sceneX) < ARRIVAL_DISTANCE && Math.abs(this.endY - sceneY) < ARRIVAL_DISTANCE)) return this.endWithEntity()
    // The effect would fly past its end in this step.
    const msLeft = Math.sqrt(((this.endX - x) ** 2 + (this.endY - y) ** 2) / (this.speedX ** 2 + this.speedY ** 2))
    // Remaining distance over speed gives the time left. With 30 units to go at 0.6 units per ms,
    // that is 50 ms, so a slice of 100 ms is cut to 50 and stops at the end point.
    this.fly(Math.min(sliceMs, msLeft))
    return false
  }
}

/**
 * Scratch objects shared by all shots, to avoid allocating in each step. They hold nothing between
 * steps: both points are rewritten before the query, and the obstacle list is emptied after the
 * test.
 */
const stride = { pointList: [0, 1].map(() => ({ x: 0, y: 0 })) }
const nearObstacles: PolyDefault[] = []

/** A shot: flies in a direction until the effect ends, or with `obstacle` 1 until it meets an obstacle. */
class effect_1002 extends StraightFlight<{ obstacle?: number; obstacleEffectId?: number }, { radian?: number; clientData?: ClientData }> {
  protected override start(): boolean {
    const { positionComp: place, displayComp } = this.m_pEntity
    const { radian, angle, clientData, posX = place.x, posY = place.y } = this.m_pExData
    // An explicit `radian` wins, even 0, then `angle` in degrees, then the client's `radian`, then
    // 0. An `angle` of 0 becomes minus 90 degrees, and 90 becomes minus 180.
    const direction = radian ?? (angle === undefined ? (clientData?.radian ?? 0) : -CombatMath.deg2Rad(angle + 90))
    turnDisplay(displayComp, direction)
    place.jumpTo(posX, posY)
    this.setCourse(direction)
    return false
  }

  protected override step(sliceMs: number): boolean {
    if (this.isAtRest) return true
    const place = this.m_pEntity.positionComp
    const from = stride.pointList[0]
    const to = stride.pointList[1]
    // The old position must be copied before `fly` changes it. The test then covers the whole
    // stretch of this slice, so a fast shot cannot jump over a thin obstacle between two
    // positions.
    from.x = place.sceneX
    from.y = place.sceneY
    this.fly(sliceMs)
    if (this.m_pParam.obstacle !== 1) return false
    to.x = place.sceneX
    to.y = place.sceneY
    CombatApi.meshMap.retrieve(stride, nearObstacles, AIM_TREES)
    const isStopped = ColliderTest.testCollider(from, to, 0, nearObstacles)
    nearObstacles.length = 0
    if (!isStopped) return false
    // Created before the shot ends, because the shot's own entity is the source.
    this.m_pCreator.createEffect(this.m_pParam.obstacleEffectId, { source: this.m_pEntity })
    return this.endWithEntity()
  }
}

/** A soul: follows a hero with `speed` units per ms on each axis, while he has the status. */
class effect_1014 extends EffectScript<{ speed: number; statusId: number; effect_id?: number }, { posHeroUid?: Id }> {
  private readonly hero = new Held()
  /** The status may be added later than the effect. */
  private hasSeenStatus = false

  protected override start(): boolean {
    return !this.hero.hold(this.m_pCreator.getEntity(this.m_pExData.posHeroUid))
  }

  protected override step(sliceMs: number): boolean {
    const hero = this.hero.entity
    if (!hero?.isRole() || hero.attributeComp.hurtInfloor) return this.endWithEntity()
    const { speed, statusId, effect_id } = this.m_pParam
    const hasStatus = hero.statusComp.hasStatus(statusId)
    // A missing status ends the soul only after an earlier step has seen it. Until then the soul
    // keeps flying and waits for the status.
    if (this.hasSeenStatus && !hasStatus) return this.endWithEntity()
    this.hasSeenStatus = hasStatus
    const place = this.m_pEntity.positionComp
    const goal = hero.positionComp
    place.moveTo(stepTowards(place.x, goal.x, speed * sliceMs), stepTowards(place.y, goal.y, speed * sliceMs))
    // `stepTowards` lands on the rounded-down goal, so the comparison must round down too. A goal
    // of 100.7 is reached at 100.
    if (place.x !== Math.floor(goal.x) || place.y !== Math.floor(goal.y)) return false
    // A soul that arrives before the status was added ends without this effect.
    if (hasStatus) this.m_pCreator.createEffect(effect_id, { source: hero })
    return this.endWithEntity()
  }
}

function stepTowards(from: number, goal: number, reach: number): number {
  // The step may overshoot, so the result is the goal when the step lands within `reach` of it on
  // either side. With goal 100.7 and reach 6, 80 gives 86, while 90 gives 96, which is 4.7 away,
  // and so returns 100.
  const next = goal > from ? from + reach : from - reach
  return Math.abs(goal - next) <= reach ? Math.floor(goal) : next
}

/** Hides its source and flies to the nearest escape door. */
class effect_2008 extends EffectScript {
  private readonly door = new Held()
  private flight: { stop(): void } | undefined

  protected override start(): boolean {
    const visible = this.source?.visibleComp
    if (visible) {
      visible.childValidate = false
      visible.visibleBool.flag(this.scriptName)
    }
    const squaredDistanceTo = (door: CoreEntity) => CombatMath.getDistance(door.positionComp, this.m_pEntity.positionComp)
    // Without any door the first element is undefined, and `step` then does nothing.
    this.door.hold(this.m_pCreator.getEntitysBysubType(EntitySubType.EscapeDoor).sort((a, b) => squaredDistanceTo(a) - squaredDistanceTo(b))[0])
    return false
  }

  protected override step(): boolean {
    const goal = this.door.entity?.positionComp
    if (!goal || this.flight) return false
    // Started once, as the stored flight blocks later steps. The door's coordinates are read here,
    // so the flight does not follow a door that moves afterwards.
    this.flight = CombatApi.scope
      .tween(this.m_pEntity.positionComp)
      .to(ESCAPE_SECONDS, { x: goal.x, y: goal.y })
      .call(() => {
        // The door is looked up again because it may have gone during the flight.
        if (this.door.entity) this.m_pCreator.createEffect(EFFECT_THROUGH_THE_DOOR, { source: this.door.entity })
      })
      .start()
    return false
  }

  /** The position component is pooled, so the flight would otherwise move its next entity. */
  protected override release(): void {
    this.flight?.stop()
  }
}

registerScripts({ effect_1001, effect_1002, effect_1014, effect_2008 })
