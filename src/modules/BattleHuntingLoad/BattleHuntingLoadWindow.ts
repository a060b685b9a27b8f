/*
 * Adapts the team loading window to the hunting mode by supplying the number of seats, the room's
 * members and the order in which users are listed.
 */
import { GameModeID } from '#common/define/Enums'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import type { LoadUser } from '#services/battleLoad/records'
import { TeamLoadWindow, teamOf } from '#services/battleLoad/TeamLoadWindow'
import { TipType } from '#tables/readers/MatchLoadTipsConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'

/** Shows all the hunters, team by team. */
export class BattleHuntingLoadWindow extends TeamLoadWindow {
  protected override readonly tipType = TipType.HUNTING

  protected override countSeats(): number {
    const mode = ModeConfig.inst.getTypeData(GameModeID.hunting)
    // Two ghosts per team and four teams give 8 seats; without a row for the mode there are none.
    return mode ? mode.ghostNum * mode.teamsNum : 0
  }

  protected override roomMembers(): LoadUser[] {
    return MVCMgr.roomProxy.camp ? MVCMgr.roomProxy.huntingUserList() : []
  }

  protected override getUserlist(listed: readonly LoadUser[]): LoadUser[] {
    // For a repeated user id the Map keeps the first one's place but the last one's record.
    const users = [...new Map(listed.map((user) => [user.userID, user])).values()]
    const own = teamOf(
      users.find(({ userID }) => isMe(userID)),
      users,
    )
    const others = users.filter((user) => !own.includes(user))
    // A missing team id sorts as 0, and users of equal id keep their order.
    return [...own, ...others.sort((a, b) => (a.teamID ?? 0) - (b.teamID ?? 0))]
  }
}
