import type { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { AttribsPush, PushName } from '#battle/define/pushes'
import type { Id, StatusParams } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { Vec2 } from '#platform/util/geometry'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

/** The record in a row of the table `guideClientBattle`: the body of a push, or settings for the simulated server. */
export interface RowBody {
  [field: string]: unknown
  /** Ids of statuses or skills. */
  list?: number[]
  /** ms */
  time?: number
  /** Units a second. */
  speed?: number
  skillId?: number
  pos?: Vec2
  params?: StatusParams & { dtime?: number }
}

/** The parts of the battle that the simulated server uses. */
export interface World {
  readonly userId: Id
  readonly hero: RoleEntity
  /** Battle time. */
  readonly passedTime: number
  row(key: string): { arg?: RowBody | null } | null
  skill(skillId: number | undefined): SkillTypeData | null
  entity(key: Id | undefined): CoreEntity | undefined
  humans(): CoreEntity[]
  /** Hero keys of the humans who haven't been eliminated. */
  humansInPlay(): Id[]
  bagItem(uid: Id): BagItemInfo | undefined
  emit(name: PushName, body?: object): void
  notify(name: string): void
  /** Calls `action` after this many ms of real time. */
  later(action: () => void, ms: number): void
}

/** Rows use the id 1, as a number or a text, for the player. */
const isPlaceholder = (id: unknown) => String(id) === '1'

/** Sends the pushes of a server from the rows of the table `guideClientBattle`. If there is no row, nothing is sent. */
export class PushRows {
  constructor(
    readonly world: World,
    readonly state: GuideClientBattleComp,
  ) {}

  has(name: string, id: Id): boolean {
    return this.row(name, id) !== null
  }

  /** A copy of the row's record. */
  body(name: string, id: Id): RowBody | undefined {
    const arg = this.row(name, id)?.arg
    return arg ? structuredClone(arg) : undefined
  }

  /** The row's record with the player's user id. */
  usersBody(name: string, id: Id): RowBody | undefined {
    const body = this.body(name, id)
    if (body && isPlaceholder(body.userID)) body.userID = this.world.userId
    return body
  }

  /** The row's record with the player's user id and the key of his hero. */
  ownBody(name: string, id: Id): RowBody | undefined {
    const body = this.usersBody(name, id)
    if (body && isPlaceholder(body.heroUid)) body.heroUid = this.world.hero.key
    return body
  }

  /** The record of a status that begins now. */
  statusBody(name: string, id: Id): RowBody | undefined {
    const body = this.ownBody(name, id)
    const { passedTime, hero } = this.world
    if (body && isPlaceholder(body.targetUid)) body.targetUid = hero.key
    const params = body?.params
    if (params?.applyTime !== undefined) params.applyTime = passedTime
    if (params?.endTime !== undefined) params.endTime = passedTime + (params.keepTime ?? 0)
    return body
  }

  list(name: string, id: Id): number[] {
    return this.row(name, id)?.arg?.list ?? []
  }

  emit(name: PushName, body: RowBody | undefined, fields?: object): void {
    if (body) this.world.emit(name, { ...body, ...fields })
  }

  /** Sends the row's record without changes. */
  doEmitRoute(name: PushName, id: Id): void {
    this.emit(name, this.body(name, id))
  }

  setAttribs(attribs: Omit<AttribsPush, 'heroUid'>): void {
    this.world.emit('BATTLE_ATTRIBS_UPDATE', { heroUid: this.world.hero.key, ...attribs })
  }

  /** Removes the statuses that the row lists. */
  clearStatuses(name: string, id: Id): void {
    for (const status of this.list(name, id)) this.emit('BATTLE_CLEAR_STATUS', this.ownBody('BATTLE_CLEAR_STATUS', status))
  }

  /** Whether the time has come. 0 means that no time is set. */
  isDue(time: number): boolean {
    return time > 0 && this.world.passedTime >= time
  }

  private row(name: string, id: Id): ReturnType<World['row']> {
    return this.world.row(name.endsWith('_') ? name + id : `${name}_${id}`)
  }
}
