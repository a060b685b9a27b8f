/*
 * Turns the record of a battle into ranked teams and draws them. rankTeams groups the users by
 * camp and adds up their rounds; HuttingItem shows the total of one team and hands its first two
 * members to two HuttingRoleItem children. Both items remember whether they were filled, so a
 * place that never was keeps its original look.
 */
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { UiTextField } from '#framework/ui/UiTextField'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { showMasked, showVip } from '#widgets/features/results/looks'
import { roundsTotalOf, usersOf } from '#widgets/features/results/record'
import { openProfile } from '#widgets/features/results/resultActions'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPage } from '#widgets/selectPage'

export interface Team {
  totalScore: number
  list: SettlementUser[]
}

/** The best team first. Of teams with the same score, the one with the lower camp number comes first. */
export function rankTeams(record: IBattleSettlement): Team[] {
  const users = usersOf(record)
  // This order decides ties, because the later sort by score is stable. The comparison has to be
  // numeric: the default sort compares text and would put camp 10 before camp 2.
  const camps = [...new Set(users.map(({ camp }) => camp))].sort((a, b) => a - b)
  const teams = camps.map((camp) => {
    const list = users.filter((user) => user.camp === camp)
    return { list, totalScore: list.reduce((sum, user) => sum + roundsTotalOf(user), 0) }
  })
  // Camps 1, 2 and 3 with the totals 5, 9 and 5 come out as 2, 1, 3.
  return teams.sort((a, b) => b.totalScore - a.totalScore)
}

export class HuttingRoleItem extends MyFuiComponent {
  private box!: FuiComponent
  private vipBox!: FuiLoader
  private nameTxt!: UiTextField
  private scoreTxt!: FuiTextField

  private user: SettlementUser | undefined = undefined

  /** Without a player the place looks as the package has drawn it. */
  setData(user: SettlementUser | undefined): void {
    // Has to be read before the user is replaced, since only a place that showed a player needs
    // clearing.
    const wasTaken = this.user !== undefined
    this.user = user
    if (!user) {
      if (wasTaken) this.clear()
      return
    }
    selectPage(this, 'c1', isMe(user.userID))
    showVip(this.vipBox, user)
    showMasked(this.nameTxt, user.userName)
    this.scoreTxt.text = `得分：${roundsTotalOf(user)}`
    // Coming after the spread, null replaces the user's own noble value.
    showAvatar(this.box, { ...user, noble: null })
  }

  private clear(): void {
    selectPage(this, 'c1', 0)
    this.vipBox.visible = false
    this.nameTxt.text = this.scoreTxt.text = ''
    removeAvatar(this.box)
  }

  @Click()
  onTap(): void {
    openProfile(this.user, UIDefine.HuttingSettlement)
  }

  override dispose(): void {
    removeAvatar(this.box)
    super.dispose()
  }
}

/** A team with its first two members. */
export class HuttingItem extends FuiComponent {
  private isTaken = false

  setData(team: Team | undefined): void {
    // A missing team or a missing second member passes undefined, and the place then empties
    // itself.
    for (const i of [0, 1]) this.getChild<HuttingRoleItem>(`item${i}`).setData(team?.list[i])
    // The text is blanked only if a team was shown before. A total of 12.7 is shown as 12.
    if (team || this.isTaken) this.getChild('scoreTxt').text = team ? Math.trunc(team.totalScore) : ''
    this.isTaken = team !== undefined
  }
}
