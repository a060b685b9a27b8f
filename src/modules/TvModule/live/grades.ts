import type { DISPLAY_TYPE } from '#common/define/Enums'
import { GradeType, RoleType } from '#common/define/Enums'
import type { TvUser } from '#session/handlers/AudienceTvHandler'
import { RoleConfig } from '#tables/readers/RoleConfig'

/** The player's stars on the role's side. A role that isn't in the table counts as human. */
export function gradeOf({ modeData }: TvUser, roleID: number | undefined, display: DISPLAY_TYPE): { kind: GradeType; stars: number } {
  const isGhost = RoleConfig.inst.getTypeData(roleID, false)?.type === RoleType.GHOST
  return { kind: isGhost ? GradeType.Judge : GradeType.FiveEle, stars: modeData?.[display]?.[isGhost ? 'ghostStar' : 'humanStar'] ?? 0 }
}
