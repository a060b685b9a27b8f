/*
 * Fits the shared team loading screen to the battleground mode. The mode's table gives the number
 * of seats, which also chooses the page of the view, while the two list methods pick the users to
 * show.
 */
import { GameModeID, RoleType } from '#common/define/Enums'
import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import type { LoadUser } from '#services/battleLoad/records'
import { viewerAmong } from '#services/battleLoad/records'
import { TeamLoadWindow, teamOf } from '#services/battleLoad/TeamLoadWindow'
import { TipType } from '#tables/readers/MatchLoadTipsConfig'
import { ModeConfig } from '#tables/readers/ModeConfig'
import { selectPage } from '#widgets/selectPage'

/** Shows the player's own team only; a spectator sees that of the player whom he watches. */
export class BattlegroundLoadWindow extends TeamLoadWindow {
  protected override readonly tipType = TipType.BATTLEGROUND

  protected override initView(): void {
    super.initView()
    // A team size of 4 gives 4 seats and `false`; a size of 1 gives 0 seats and `true`.
    selectPage(this.uiCom, 'typeC', !(this.countSeats() > 0))
  }

  /** There are no team-mates when everybody fights alone. */
  protected override countSeats(): number {
    const teamSize = ModeConfig.inst.getTypeData(GameModeID.battleground)?.humanNum ?? 0
    return teamSize > 1 ? teamSize : 0
  }

  protected override roomMembers(): LoadUser[] {
    // A player outside the human camp gets an empty list.
    return MVCMgr.roomProxy.camp === RoleType.HUMAN ? MVCMgr.roomProxy.battlegroundUserList() : []
  }

  protected override getUserlist(users: readonly LoadUser[]): LoadUser[] {
    // The watched player counts only when the player himself is not among the users.
    return teamOf(users.find(({ userID }) => isMe(userID)) ?? viewerAmong(users), users)
  }
}
