import { DateUtil } from '#common/DateUtil'
import type { RoleSubType } from '#common/define/Enums'
import { RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import type { UsedRole } from '#models/vo/userRecords'
import { BaseConfig } from '#tables/BaseConfig'
import { derived } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'
import { tableHooks } from '#tables/tableHooks'

const misc = settingsOf('misc')

/** A role that players can be. Distances are scene units. */
export class RoleTypeData extends rowOf<'role'>() {
  type!: RoleType
  subType!: RoleSubType
  /** The first one comes with the role. */
  skinList!: number[]
  /** In the order of the skill buttons. */
  skills!: number[]
  passiveSkills!: number[] | null
  showSkills!: number[] | null
  norAttack = 0
  battleScripts!: ScriptRef[] | null
  /** Scripts that start when the role is hit. */
  hitScripts!: ScriptRef[] | null
  maxLevel = 0
  /** Books that give it experience. */
  expItemIds!: number[] | null
  /** The kinds of equipment bonuses that its panel lists. */
  equipDivDesc!: number[] | null
  /** Degrees. */
  viewRangeAngle = 0
  fanLightId = 0
  fanScope = 0
  pointLightId = 0
  centerScope = 0
  showHalo = 1
  smallMapTagId = 0
  /** The kind of body, which decides how steps sound on different grounds. */
  roleShapeType = 1
  oxygenSubtract = 0
  /** Goods of the shop: a special offer for the role, and the role itself. */
  storeId = 0
  shopId = 0
  /** Whether it can train in the gym: "0" no, "1" yes, or the date from which it can. */
  trainingOpen = '0'
  isShow = 0
  preload = 0

  @misc.value(0) readonly appearEffectId!: number
  @misc.value(0) readonly disAppearEffectId!: number
  @misc.flag(true) readonly autoSelectFire!: boolean
  @misc.isAbsent() readonly ghostHitEatSoul!: boolean
  @misc.value('') readonly roleMapPointResName!: string
  @misc.value() private readonly callRoleList!: number[] | undefined

  get defaultSkin(): number {
    return listOf(this.skinList)[0]
  }

  /** Roles that it can summon. */
  getCallRoleList(): number[] | undefined {
    return this.callRoleList
  }
}

type Roles = readonly RoleTypeData[]

export class RoleConfig extends BaseConfig<RoleTypeData> {
  declare static readonly inst: RoleConfig
  protected readonly typeDataClass = RoleTypeData

  private readonly humans = derived((rows: Roles) => shownOf(rows, RoleType.HUMAN))
  private readonly ghosts = derived((rows: Roles) => shownOf(rows, RoleType.GHOST))

  get allHumanList(): Roles {
    return this.humans(this.dicList)
  }

  get allGhostList(): Roles {
    return this.ghosts(this.dicList)
  }

  getListByType(type: RoleType): RoleTypeData[] {
    return shownOf(this.dicList, type)
  }

  /** For battles: their server may have newer roles than this client. Such a role is shown as the first one of its type. */
  getPlayed(id: number, type: RoleType | undefined): RoleTypeData | null {
    return this.getTypeData(id) ?? this.dicList.find((row) => row.type === type && row.isShow) ?? null
  }

  /** The roles that every battle needs. */
  getPreloadList(): RoleTypeData[] {
    return Object.values(this.dic).filter((row) => row.preload === 1)
  }

  checkRoleOpenInTraining(id: number): boolean {
    const open = this.getTypeData(id)?.trainingOpen
    if (!open || open === '0') return false
    return open === '1' || ServerTime.instance.getServerDateValue() > DateUtil.configToMillisecond(open)
  }

  // --- sorted by what the player has

  /** The last used one, then those that the player has, then the others; lower levels first. */
  getAllSortedHumanList(): RoleTypeData[] {
    return this.sortedFrom(this.allHumanList, GlobalValue.userInfo?.lastHumanId)
  }

  getAllSortedGhostList(): RoleTypeData[] {
    return this.sortedFrom(this.allGhostList, GlobalValue.userInfo?.lastGhostId)
  }

  /** The player's own roles come first, then the others. */
  getAllSortedList(descending?: boolean): RoleTypeData[] {
    return ownedFirst([...this.allHumanList, ...this.allGhostList], descending ? this.rankInfoDesc : this.rankInfo)
  }

  readonly rankInfo = (a: RoleTypeData, b: RoleTypeData): number => roleLevel(a.id) - roleLevel(b.id)

  readonly rankInfoDesc = (a: RoleTypeData, b: RoleTypeData): number => this.rankInfo(b, a)

  private sortedFrom(rows: Roles, last: UsedRole | undefined): RoleTypeData[] {
    const lastUsed = rows.filter((row) => row.id === last?.roleID && isOwned(row))
    const others = rows.filter((row) => !lastUsed.includes(row))
    return [...lastUsed, ...ownedFirst(others, this.rankInfo)]
  }
}

/** The level that the player has reached with a role; 1 for a role that he never had. */
export function roleLevel(id: number): number {
  return tableHooks.roles.getRoleInfo(id)?.level ?? 1
}

function isOwned(row: RoleTypeData): boolean {
  return !!tableHooks.roles.getRoleInfo(row.id)?.hasRole
}

function ownedFirst(rows: Roles, order: (a: RoleTypeData, b: RoleTypeData) => number): RoleTypeData[] {
  const owned = rows.filter(isOwned)
  const others = rows.filter((row) => !owned.includes(row))
  return [...owned.sort(order), ...others.sort(order)]
}

function shownOf(rows: Roles, type: RoleType): RoleTypeData[] {
  return rows.filter((row) => row.type === type && row.isShow)
}

registerTable('role', RoleConfig)
