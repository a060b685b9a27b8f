/** The ids that the shop's gift bags, their drops and the roles share. */
import { RoleType } from '#common/define/Enums'

/** A role's own bag of equipment; the id after it is the same bag five times. */
export const roleBagOf = (roleID: number) => 400_000 + roleID * 10

/** Bags of the skill equipment of a whole camp. Tickets in the bag lead to these ids. */
export const SKILL_BAGS = { [RoleType.HUMAN]: 30_001, [RoleType.GHOST]: 31_001 } as const

/** Per cent of a bag's draws by the level of the piece. */
export const LEVEL_ODDS = [70, 25, 5]
