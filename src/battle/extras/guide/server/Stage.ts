import type { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { AttribsPush, PushName } from '#battle/define/pushes'
import type { Id, Pos, StatusParams } from '#battle/define/snapshot'
import type { CoreEntity, RoleEntity } from '#battle/ecs/CoreEntity'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { SkillTypeData } from '#tables/readers/SkillConfig'

/** The body of a push as a row of the table has it, or a record that the rules read. */
export interface RowBody {
  [field: string]: unknown
  /** Status rows or skills to go through. */
  list?: number[]
  /** ms */
  time?: number
  /** Units a second. */
  speed?: number
  skillId?: number
  pos?: Pos
  params?: StatusParams & { dtime?: number }
}

/** All that the rules know of the battle around them. */
export interface World {
  readonly userId: Id
  readonly hero: RoleEntity
  /** Battle time. */
  readonly now: number
  row(key: string): { arg?: RowBody | null } | null
  skill(skillId: number | undefined): SkillTypeData | null
  entity(key: Id | undefined): CoreEntity | undefined
  humans(): CoreEntity[]
  /** Hero keys of the humans who aren't out. */
  humansInPlay(): Id[]
  bagItem(uid: Id): BagItemInfo | undefined
  emit(name: PushName, body?: object): void
  notify(name: string): void
  /** After so many ms of real time. */
  later(action: () => void, ms: number): void
}

/** Stands for the player in a row, as a number or as a text. */
const isPlaceholder = (id: unknown) => String(id) === '1'

/** Finds the rows that say what a server would push, fills them in and sends them. A row that is missing sends nothing. */
export class Stage {
  constructor(
    readonly world: World,
    readonly state: GuideClientBattleComp,
  ) {}

  has(name: string, id: Id): boolean {
    return this.row(name, id) !== null
  }

  /** A copy: the row itself never changes. */
  body(name: string, id: Id): RowBody | undefined {
    const arg = this.row(name, id)?.arg
    return arg ? structuredClone(arg) : undefined
  }

  /** The row's body, with the player's user id in place of the placeholder. */
  usersBody(name: string, id: Id): RowBody | undefined {
    const body = this.body(name, id)
    if (body && isPlaceholder(body.userID)) body.userID = this.world.userId
    return body
  }

  /** The same, also with the key of the player's hero. */
  ownBody(name: string, id: Id): RowBody | undefined {
    const body = this.usersBody(name, id)
    if (body && isPlaceholder(body.heroUid)) body.heroUid = this.world.hero.key
    return body
  }

  /** A status that begins now. */
  statusBody(name: string, id: Id): RowBody | undefined {
    const body = this.ownBody(name, id)
    const { now, hero } = this.world
    if (body && isPlaceholder(body.targetUid)) body.targetUid = hero.key
    const params = body?.params
    if (params?.applyTime !== undefined) params.applyTime = now
    if (params?.endTime !== undefined) params.endTime = now + (params.keepTime ?? 0)
    return body
  }

  list(name: string, id: Id): number[] {
    return this.row(name, id)?.arg?.list ?? []
  }

  emit(name: PushName, body: RowBody | undefined, fields?: object): void {
    if (body) this.world.emit(name, { ...body, ...fields })
  }

  /** The row of that push, as it stands. */
  doEmitRoute(name: PushName, id: Id): void {
    this.emit(name, this.body(name, id))
  }

  setAttribs(attribs: Omit<AttribsPush, 'heroUid'>): void {
    this.world.emit('BATTLE_ATTRIBS_UPDATE', { heroUid: this.world.hero.key, ...attribs })
  }

  /** Removes the statuses listed in that row. */
  clearStatuses(name: string, id: Id): void {
    for (const status of this.list(name, id)) this.emit('BATTLE_CLEAR_STATUS', this.ownBody('BATTLE_CLEAR_STATUS', status))
  }

  /** A time that is set, and has come. */
  isDue(time: number): boolean {
    return time > 0 && this.world.now >= time
  }

  private row(name: string, id: Id): ReturnType<World['row']> {
    return this.world.row(name.endsWith('_') ? name + id : `${name}_${id}`)
  }
}
