import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupBy } from '#tables/derived'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { OwnRole } from '#tables/tableHooks'
import { tableHooks } from '#tables/tableHooks'

/** A talent of one role. Its descriptions hold the letters X, N and M in place of values. */
export class RoleTalentTypeData extends rowOf<'roleTalent'>() {
  /** The role level that unlocks it. */
  level!: number
  /** By talent level, from 1. */
  paramListX: number[] | null = []
  paramListN: number[] | null = []
  paramListM: number[] | null = []
  /** Growth points, by the talent level that is raised. */
  levelUpCost!: number[] | null

  getUpCost(talentLevel: number): number {
    return this.levelUpCost?.[talentLevel] ?? 0
  }

  /** Picture names: the level follows. */
  get talentImg(): string {
    return `talent_${this.talentType}_`
  }

  paramX(talentLevel: number): number {
    return valueAt(this.paramListX, talentLevel)
  }

  paramN(talentLevel: number): number {
    return valueAt(this.paramListN, talentLevel)
  }

  paramM(talentLevel: number): number {
    return valueAt(this.paramListM, talentLevel)
  }

  analysysTalentDeac(talentLevel: number): string {
    return this.fill(this.talentDesc, talentLevel)
  }

  analysysSimpleTalentDesc(talentLevel: number): string {
    return this.fill(this.simpleTalentDesc, talentLevel)
  }

  private fill(text: string, talentLevel: number): string {
    return text
      .replace('X', String(this.paramX(talentLevel)))
      .replace('N', String(this.paramN(talentLevel)))
      .replace('M', String(this.paramM(talentLevel)))
  }
}

/** A talent that isn't raised yet shows what its first level brings. */
function valueAt(values: number[] | null, talentLevel: number): number {
  return values?.[Math.max(0, talentLevel - 1)] ?? 0
}

export class RoleTalentConfig extends BaseConfig<RoleTalentTypeData> {
  declare static readonly inst: RoleTalentConfig
  protected readonly typeDataClass = RoleTalentTypeData

  private readonly byRole = derived((rows: readonly RoleTalentTypeData[]) =>
    groupBy(
      [...rows].sort((a, b) => a.talentId - b.talentId),
      (row) => row.roleId,
    ),
  )

  getRoleTalentList(roleId: number): readonly RoleTalentTypeData[] {
    return this.byRole(this.dicList).get(roleId) ?? []
  }

  /** The role has a talent to activate that the player hasn't looked at yet. */
  showTalentRedPoint(role: OwnRole): boolean {
    return this.hasToActivate(role, 'RoleItemTalent')
  }

  roleTalentLeftRed(): boolean {
    return tableHooks.roles.getAllRoleList().some((role) => this.showTalentRedPoint(role))
  }

  hasRoleActiveTalent(): boolean {
    return tableHooks.roles.getAllRoleList().some((role) => this.hasToActivate(role, 'allRoleTalent'))
  }

  getActiveOrUpByRole(roleId: number): boolean {
    const role = tableHooks.roles.getRoleInfo(roleId)
    return !!role?.hasRole && this.hasToActivate(role)
  }

  /** `notes`: the role book's marks of talents that were looked at, by role. */
  private hasToActivate({ id, level }: OwnRole, notes?: string): boolean {
    const seen = notes && tableHooks.roles.getCustomData(notes)?.[id]
    return this.getRoleTalentList(id).some(
      (talent) => level >= talent.level && tableHooks.roles.getRoleTalentInfo(id, talent.talentId).talentLevel <= 0 && !seen?.[talent.talentId],
    )
  }
}

registerTable('roleTalent', RoleTalentConfig)
