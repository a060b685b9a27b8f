/**
 * Plain record of a talent's id and level; `roleId` stays undefined until assigned.
 */
export class RoleTalentInfo {
  talentId = 0
  talentLevel = 0
  roleId: number | undefined
}
