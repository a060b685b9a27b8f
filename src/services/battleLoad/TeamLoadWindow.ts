import type { FuiList } from '#platform/ui/FuiList'
import type { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import type { Tips } from '#services/battleLoad/MatchLoadWindow'
import { MatchLoadWindow, tipsMissing } from '#services/battleLoad/MatchLoadWindow'
import type { LoadUser } from '#services/battleLoad/records'
import { TeamLoadHeadItem } from '#services/battleLoad/TeamLoadHeadItem'
import { TeamLoadItem } from '#services/battleLoad/TeamLoadItem'
import type { TipType } from '#tables/readers/MatchLoadTipsConfig'
import { MatchLoadTipsConfig } from '#tables/readers/MatchLoadTipsConfig'
import { selectPage } from '#widgets/selectPage'

/** The loading screen of a battle of teams: one row of avatars that ends with the player's own. */
export abstract class TeamLoadWindow extends MatchLoadWindow {
  protected override readonly dropsLoginPopups = false
  protected abstract readonly tipType: TipType
  private imgLoaditemList!: FuiList

  protected abstract countSeats(): number

  /** The members of the room who are shown while matching, the player first. */
  protected abstract roomMembers(): readonly LoadUser[]

  /** The players of the battle who are shown, the player first. */
  protected abstract getUserlist(users: readonly LoadUser[]): readonly LoadUser[]

  private get items(): readonly TeamLoadItem[] {
    return this.imgLoaditemList.children as readonly TeamLoadItem[]
  }

  protected override initComponents(): void {
    this.registerComponent('LoadImgItem', TeamLoadItem)
    this.registerComponent('LoadHeadItem', TeamLoadHeadItem)
  }

  protected override initView(): void {
    super.initView()
    this.imgLoaditemList.returnAllToPool()
    for (let left = this.countSeats(); left > 0; left--) this.imgLoaditemList.addFromPool()
    this.fill([])
  }

  override setData(): void {
    this.fill(this.roomMembers(), this.items.length)
  }

  protected override seatUsers(users: readonly LoadUser[]): BattleLoadBaseItem[] {
    const shown = this.getUserlist(users).slice(0, this.items.length)
    this.fill(shown)
    const seats = this.items.slice(0, shown.length).map(({ head }) => head)
    return seats.reverse()
  }

  /** Backwards through the first `count` seats. */
  private fill(users: readonly LoadUser[], count = users.length): void {
    for (const [i, item] of this.items.entries()) item.setData(users[count - 1 - i] ?? null)
  }

  protected override chooseTips(): Tips {
    selectPage(this.uiCom, 'c1', 1)
    return { rows: MatchLoadTipsConfig.inst.getTipsDescList(this.tipType), fallback: tipsMissing(this.tipType) }
  }

  protected override onClose(): void {
    super.onClose()
    this.fill([])
  }
}

/** The team of `leader`, with him at its head. */
export function teamOf(leader: LoadUser | undefined, users: readonly LoadUser[]): LoadUser[] {
  return leader ? [leader, ...users.filter((user) => user !== leader && user.teamID === leader.teamID)] : []
}
