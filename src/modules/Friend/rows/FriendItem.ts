import { AUDIENCE_TYPE, ChatingType, FriendPage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { askSure } from '#framework/ui/alerts'
import type { Listed } from '#modules/Friend/friendLists'
import { canBeWatched, statusText } from '#modules/Friend/friendLists'
import { FriendItemBase } from '#modules/Friend/rows/FriendItemBase'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { userFoundIn } from '#session/handlers/playerReplies'
import { CommConfig } from '#tables/readers/CommConfig'
import { watchFriend } from '#widgets/features/social/watchFriend'
import { selectPageIfThere } from '#widgets/selectPage'

const REFRESHED = ['userName', 'avatar', 'humanStar', 'ghostStar', 'headFrameID', 'sex', 'status', 'battleStartTime', 'battleWatchTime']

/** A follow or a fan. */
export class FriendItem extends FriendItemBase {
  override type: FriendPage.follows | FriendPage.fans = FriendPage.follows

  private labStatus!: FuiTextField
  private btnFollow!: FuiButton
  private btnLookon!: FuiButton

  override setData(record: Listed): void {
    super.setData(record)
    this.labStatus.text = statusText(record, this.nowSeconds)
    selectPageIfThere(this, 'status', record.status ?? 0)
    this.btnFollow.visible = !this.isFollowed
    this.btnLookon.visible = canBeWatched(record, Number(CommConfig.inst.getTypeData('friendTVStar')?.dataValue), this.nowSeconds)
  }

  @Click('btnDel')
  onDelete(): void {
    const { userID } = this.record
    if (this.type === FriendPage.follows) askSure(`确认不再关注${this.nickname}？`, () => this.wnd.delFollow(userID))
    else askSure(`删除粉丝会降低人气\n确定要删除${this.nickname}么？`, () => this.wnd.delFans(userID))
  }

  @Click('btnChat')
  onChat(): void {
    ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.PrivateChannel, userID: this.record.userID })
  }

  @Click('btnLookon')
  onWatch(): void {
    const { record } = this
    void this.guarded(`watch ${record.userID}`, async () => {
      if (!(await watchFriend(record, AUDIENCE_TYPE.FRIEND))) await this.refresh(record)
    })
  }

  /** The row may show another player when the answer arrives. */
  private async refresh(record: Listed): Promise<void> {
    const reply = await PlayerHandler.instance.getUserDetails(record.userID)
    const user = userFoundIn(reply)
    if (!user) return
    // Servers may leave out a 0, which is the status of who has gone offline.
    if (!reply.code) record.status = 0
    // Of a player who hides his details only some fields are known.
    for (const field of REFRESHED) if (Reflect.get(user, field) !== undefined) Reflect.set(record, field, Reflect.get(user, field))
    if (this.record === record && !this.isDisposed) this.setData(record)
  }
}
