import { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { MVCMgr } from '#framework/MVCMgr'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { RoomMaxEquipsValue } from '#modules/RoomModule/seats/RoomMaxEquipsValue'
import { now } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

/** A second tap within this time is ignored, on buttons that change the room. */
export const TAP_PAUSE_MS = 2000

/** State and events that the parts of the room screen share. */
export class RoomDefine {
  /** Opens the picker of robot levels for a seat. */
  static readonly CUSTOM_EVENT_ROBOT = 'CUSTOM_EVENT_ROBOT'
  static readonly CUSTOM_EVENT_CONVENE = 'CUSTOM_EVENT_CONVENE'
  /** The player has come back to a paused room, and its seats are not laid out yet. */
  static backRoom = false
  /** When the last start or exit was requested. A second request must wait, because the two would conflict. */
  static startMatchTime = 0
  private static badge: RoomMaxEquipsValue | null = null

  static get bus(): LocalEventDispatcher {
    return LocalEventDispatcher.getInst(UIDefine.RoomModule)
  }

  /** false: too soon after the last one. */
  static acceptStartOrExit(): boolean {
    if (now() - RoomDefine.startMatchTime < TAP_PAUSE_MS) return false
    RoomDefine.startMatchTime = now()
    return true
  }

  static showEquipsValue(seat: FuiComponent & { memberInfo: RoomMemberVo | undefined }): void {
    RoomDefine.resetDataEquipValue()
    const roleType = seat.memberInfo?.typeData?.type ?? RoleType.HUMAN
    const item = badgeFor(MVCMgr.roomProxy.mode, roleType)
    const badge = FuiPackage.create(UIDefine.RoomModule, item, RoomMaxEquipsValue)
    if (!badge) return
    seat.addChild(badge)
    const isInCorner = item === 'MaxEquipsValue'
    const share = isInCorner ? 1 : 0.5
    badge.setPosition((seat.width - badge.width) * share, (seat.height - badge.height) * share)
    badge.setEquipsValue(roleType, equipsValueOf(seat.memberInfo), isInCorner ? badge.width - seat.width : 0)
    RoomDefine.badge = badge
  }

  /** Sorts records downwards by the first field, and those that are equal in it upwards by the second one. */
  static compareArrRole<Field extends string>(first: Field, second: Field) {
    return (a: Record<Field, number>, b: Record<Field, number>): number => b[first] - a[first] || a[second] - b[second]
  }

  static resetDataEquipValue(): void {
    if (RoomDefine.badge?.isDisposed === false) RoomDefine.badge.dispose()
    RoomDefine.badge = null
  }
}

export function equipsValueOf(member: RoomMemberVo | undefined): number {
  return member?.roleInfo?.equipsValue ?? 0
}

function badgeFor(mode: GameModeID, roleType: RoleType): string {
  if (mode === GameModeID.battleground || mode === GameModeID.hunting) return 'MaxEquipsValue1'
  return mode === GameModeID.customRoom && roleType === RoleType.GHOST ? 'MaxEquipsValue2' : 'MaxEquipsValue'
}
