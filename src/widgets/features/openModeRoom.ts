import type { RoleType } from '#common/define/Enums'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import type { SelectModeTypeData } from '#tables/readers/SelectModeConfig'

/** Opens a room with all that a row of the mode selection asks for. */
export function openModeRoom(camp: RoleType, { modeId, battleType, createRoomArg }: SelectModeTypeData): void {
  CreateRoomRule.inst.openRoomWin(camp, modeId, -1, -1, { ...(battleType ? { battleType } : {}), ...createRoomArg })
}
