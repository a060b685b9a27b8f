/*
 * Lists personal invitations and team calls from two models in one list. Opening the window or an
 * accepted refresh rebuilds all rows; in between, rows only disappear, each one telling the window
 * through `removeMsg`. Since a row removes its request from the model first, a later rebuild
 * doesn't bring it back.
 */
import { FRIENDINDEX } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import type { ChatMessage } from '#models/vo/chat'
import type { InviteInfo } from '#models/vo/friends'
import { ConveneMsgItem } from '#modules/Invite/received/ConveneMsgItem'
import { InviteMsgItem } from '#modules/Invite/received/InviteMsgItem'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiClass } from '#platform/ui/kinds'
import { Cooldown } from '#widgets/features/Cooldown'
import { bindPrivacySwitch } from '#widgets/features/social/privacy'
import { SocialDialog } from '#widgets/features/social/SocialDialog'
import { sortedBy } from '#widgets/features/social/sorting'
import { selectPage } from '#widgets/selectPage'

/** Invitations and team calls, the newest first. New ones are listed when the player presses "refresh". */
export class InviteMsgWindow extends SocialDialog {
  protected override frameOptions = { showClose: true }

  private lstMsg!: FuiList
  private btnRefuse!: FuiButton

  /**
   * `declare` adds just the type and creates no field, so constructing this class can't reset what
   * `initEvent` assigns.
   */
  declare private showRefusing: () => void
  private readonly refreshes = Cooldown.of('inviteRefreshCd')

  protected override initEvent(): void {
    this.showRefusing = bindPrivacySwitch(this.btnRefuse, FRIENDINDEX.FORBIDINVITE, 'forbids')
  }

  override onStartUp(): void {
    // A freshly opened window can be refreshed at once, whatever was pressed before it was closed.
    this.refreshes.reset()
    this.showRefusing()
    this.listRequests()
  }

  private listRequests(): void {
    const rows = [
      ...MVCMgr.inviteProxy.getInviteList().map((invitation) => this.rowFor(InviteMsgItem, invitation)),
      ...MVCMgr.chatingProxy.getValidConveneList().map((call) => this.rowFor(ConveneMsgItem, call)),
    ]
    this.lstMsg.removeChildren(0, -1, true)
    // Sorts both kinds together by time of arrival; the greatest `recvTime` comes first.
    for (const row of sortedBy(rows, ({ user }) => user.recvTime)) this.lstMsg.addChild(row)
    this.updateEmpty()
  }

  /**
   * Both kinds use the same layout and differ only in class. The cast is needed because the
   * compiler can't tell which request fits `cls`; the callers must pair them correctly.
   */
  private rowFor<Item extends InviteMsgItem | ConveneMsgItem>(cls: FuiClass<Item>, request: Item['user']): Item {
    const row = FuiPackage.create(this.contentPkgName, 'InviteMsgItem', cls)!
    row.wnd = this
    row.setData(request as InviteInfo & ChatMessage)
    return row
  }

  removeMsg(row: FuiObject): void {
    // The row has to go before the children are counted, or the last one would keep the "empty"
    // page from showing.
    row.dispose()
    this.updateEmpty()
  }

  private updateEmpty(): void {
    selectPage(this, 'empty', this.lstMsg.numChildren === 0)
  }

  @Click('btnClear')
  onClear(): void {
    // Loops over a copy, because each `onIgnore` takes its row out of the list and would make a
    // loop over the live children skip rows.
    for (const row of [...this.lstMsg.children] as (InviteMsgItem | ConveneMsgItem)[]) row.onIgnore()
  }

  @Click('btnRefresh')
  onRefresh(): void {
    if (this.refreshes.accepts()) this.listRequests()
  }
}
