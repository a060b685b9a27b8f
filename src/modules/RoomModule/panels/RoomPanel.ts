import { GameModeID, RoleType, RoomMatchMode } from '#common/define/Enums'
import type { RoomProxy } from '#models/RoomProxy'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** What the window calls in a room's panel. The optional methods concern other members, so a panel with one seat doesn't have them. */
export interface RoomPanel extends FuiComponent {
  setData(): void
  resetUi(): void
  updateSelectItems(userID: string, itemList: RoomMemberVo['itemList']): void
  updateSelectRole(member: RoomMemberVo): void
  updateRoleData(member: RoomMemberVo): void
  owerChange?(): void
  stateChange?(member: RoomMemberVo): void
  userEnterSeat?(member: RoomMemberVo, changePos: number): void
  userLeaveSeat?(member: RoomMemberVo): void
  // Custom rooms only.
  updateAudienceCommentartorCount?(): void
  updateApplyCommentartorCount?(body?: { totalNum?: number }): void
  updateRoomInfo?(): void
}

/** undefined for a mode that has no rooms. */
export function panelKindOf({ mode, camp, roomCount }: Pick<RoomProxy, 'mode' | 'camp' | 'roomCount'>): RoomMatchMode | undefined {
  const byCamp = camp === RoleType.HUMAN ? RoomMatchMode.humanMatch : RoomMatchMode.ghostMatch
  const kinds: Partial<Record<GameModeID, RoomMatchMode>> = {
    [GameModeID.match5v1]: byCamp,
    [GameModeID.free]: byCamp,
    [GameModeID.battleground]: roomCount > 1 ? RoomMatchMode.battlegroundMoreMatch : RoomMatchMode.battlegroundSingleMatch,
    [GameModeID.customRoom]: RoomMatchMode.customMatch,
    [GameModeID.hunting]: RoomMatchMode.huntingMatch,
  }
  return kinds[mode]
}
