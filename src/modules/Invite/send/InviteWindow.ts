/*
 * Shows three pages of candidates and sends invitations to them. `showPage` is the one way to a
 * page: opening, tabs and both refresh buttons lead there, and it loads, sorts and shows the
 * players. Loading is asynchronous, so each call begins a new `query`, and only the latest answer
 * may change the list. The rows read `userList` by index and share one `Invitations`, which keeps
 * the pauses across pages until the window is opened again.
 */
import { GameModeID } from '#common/define/Enums'
import { DAY_MS } from '#common/durations'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { Toasts } from '#framework/ui/Toasts'
import type { Candidate, Inviter } from '#modules/Invite/send/candidates'
import { InvitePage, sortList } from '#modules/Invite/send/candidates'
import { Invitations } from '#modules/Invite/send/Invitations'
import { InviteUserItem } from '#modules/Invite/send/InviteUserItem'
import { findNearby, NO_LOCATION, offersNearby } from '#modules/Invite/send/nearby'
import { isAccepted } from '#net/reply'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import { GpsState, LocationMgr } from '#services/location/LocationMgr'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { InviteHandler } from '#session/handlers/InviteHandler'
import { Cooldown } from '#widgets/features/Cooldown'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { haveSamePlayers } from '#widgets/features/social/sorting'
import { selectPage } from '#widgets/selectPage'

const PLAYERS_SHOWN = 5
const NO_PLAYERS_TEXT = '暂时没有玩家可推荐，请稍后再试'

/** Invites players into the room: recommended strangers, followed players, people nearby. */
export class InviteWindow extends SocialDialog {
  override showModal = false

  @Controller('page') private page!: FuiController
  private lstUser!: FuiList

  private userList: Candidate[] = []
  /** The server's last list, of which `PLAYERS_SHOWN` are shown at a time. */
  private recommList: Candidate[] = []
  /**
   * Index in `recommList` of the first player shown; it can lie beyond the end, which makes the
   * next load ask the server.
   */
  private recommStart = 0
  private shownPage = InvitePage.recommended
  private readonly invitations = new Invitations()
  private readonly refreshes = Cooldown.of('inviteRefreshCd')
  private readonly query = new LatestRequest()

  protected override initComponents(): void {
    this.registerComponent('UserItem', InviteUserItem)
  }

  protected override initEvent(): void {
    this.lstUser.setVirtual()
    // Called whenever a row comes into view, so it reads the current list and page rather than
    // values from when the window was set up.
    this.lstUser.itemRenderer = (index, row: InviteUserItem) => row.setData(this.userList[index], this.shownPage === InvitePage.nearby, this.invitations)
    this.page.onChanged(() => {
      // `showPage` sets the controller itself. It updates `shownPage` first, so its own change
      // stops here and only a tab pressed by the player loads a page.
      if (this.page.selectedIndex !== this.shownPage) this.showPage(this.page.selectedIndex)
    })
  }

  override onStartUp(params?: { gameModeID?: number }): void {
    const isCustom = params?.gameModeID === GameModeID.customRoom
    this.recommList = []
    this.recommStart = 0
    this.invitations.clear()
    this.refreshes.reset()
    // Needed although `showPage` follows: that clears the list only when the page changes, and the
    // last opening may have ended on the same page.
    this.showUsers([])
    selectPage(this, 'modeC', isCustom)
    selectPage(this, 'vicinity', !offersNearby())
    void this.showPage(isCustom ? InvitePage.followed : InvitePage.recommended)
  }

  override onHide(): void {
    super.onHide()
    // An answer that arrives after hiding no longer counts as current and is dropped.
    this.query.cancel()
  }

  /** Shows a page of candidates. An answer for another page is ignored. Returns the new rows, if there are any. */
  private async showPage(page: InvitePage, nextPlayers = false): Promise<Candidate[] | undefined> {
    // Checked before anything changes, so the old page with its players stays and only the tab
    // jumps back.
    if (page === InvitePage.nearby && LocationMgr.instance.GPSState === GpsState.FAILED) {
      Toasts.show(NO_LOCATION)
      this.page.selectedIndex = this.shownPage
      return undefined
    }
    // Players of the old page must not stand under the new tab while it loads. On the same page
    // they stay until the answer is there.
    if (page !== this.shownPage) this.showUsers([])
    this.shownPage = page
    this.page.selectedIndex = page
    // Makes earlier calls outdated. `findNearby` gets the same check, so it stops waiting for a
    // position once the player has moved on.
    const isCurrent = this.query.begin()
    const loaders = {
      [InvitePage.recommended]: () => this.loadRecomm(nextPlayers),
      [InvitePage.followed]: loadFollowed,
      [InvitePage.nearby]: () => findNearby(isCurrent),
    }
    const found = await loaders[page]()
    // During the wait another page may have been opened or the window disposed; going on would put
    // these players on the wrong page.
    if (!isCurrent() || this.isDisposed) return undefined
    if (found) this.showUsers(sortList(page, found, describeInviter()))
    // Also runs after a failed load, where the old players stay. The "empty" page is set only here
    // and not when the list is cleared, so it doesn't appear because of a page change before the
    // answer.
    this.updateEmpty()
    return found && this.userList
  }

  private async loadRecomm(nextPlayers: boolean): Promise<Candidate[] | undefined> {
    if (nextPlayers) this.recommStart += PLAYERS_SHOWN
    // With 12 players, the starts 0, 5 and 10 show 5, 5 and 2 of them. The next step gives 15,
    // which is past the end, so a new list is requested and shown from 0. If that request is
    // refused, the start stays at 15 and the next press asks again. Without `nextPlayers`, players
    // still in the list are shown again without a request.
    if (this.recommStart >= this.recommList.length) {
      const reply = await InviteHandler.instance.getInviteUsers()
      if (!isAccepted(reply)) return undefined
      this.recommList = reply.inviteUsers ?? []
      this.recommStart = 0
    }
    return this.recommList.slice(this.recommStart, this.recommStart + PLAYERS_SHOWN)
  }

  private showUsers(users: Candidate[]): void {
    this.userList = users
    this.lstUser.numItems = users.length
    this.lstUser.scrollToView(0)
  }

  private updateEmpty(): void {
    selectPage(this, 'empty', this.userList.length === 0)
  }

  private async refresh(nextPlayers: boolean): Promise<void> {
    if (!this.refreshes.accepts()) return
    // Stays valid for the comparison below, because `showUsers` replaces the array instead of
    // changing it.
    const before = this.userList
    const shown = await this.showPage(this.shownPage, nextPlayers)
    if (!shown || this.shownPage !== InvitePage.recommended) return
    // After "change", the same players again mean that the server has no others. After a plain
    // refresh the same players are normal, so only an empty list gets the message.
    if (shown.length === 0 || (nextPlayers && haveSamePlayers(shown, before))) Toasts.show(NO_PLAYERS_TEXT)
  }

  @Click('btnChange')
  onChange(): void {
    void this.refresh(true)
  }

  @Click('btnRefresh')
  onRefresh(): void {
    void this.refresh(false)
  }

  /** Invites all players who are in view. */
  @Click('btnInviteAll')
  onInviteAll(): void {
    // The list is virtual: its children are the rows on display, not one for each entry of
    // `userList`.
    void this.invitations.inviteAll((this.lstUser.children as InviteUserItem[]).map((row) => row.candidate))
  }

  @Click('btnBack')
  onBack(): void {
    this.close()
  }
}

/** After a failed request: the follows that the model has. */
async function loadFollowed(): Promise<Candidate[]> {
  await FriendHandler.instance.getFollow()
  return MVCMgr.friendProxy.getInvitableFollowList()
}

function describeInviter(): Inviter {
  const { sex, city, province = '' } = GlobalValue.userInfo
  // Whole days by the server's clock, to be comparable with `createDate`; the phone's clock could
  // be a day off.
  return { sex, city, province, today: Math.floor(ServerTime.instance.getTimeStamp() / DAY_MS) }
}
