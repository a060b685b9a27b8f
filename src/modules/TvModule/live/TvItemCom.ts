/*
 * Shows one player in a battle and lets the viewer open the profile, follow the player or watch.
 * setTvItem stores the player and the side of the channel, and the click handlers read them later;
 * before the first call they do nothing. A click to watch ends in a notice if it is too early, in
 * a question if the viewer would have to leave a room, and otherwise in watchLive.
 */
import { AUDIENCE_ENTRY_TYPE, AUDIENCE_TYPE, BundleDefine, DISPLAY_TYPE, LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { gradeOf } from '#modules/TvModule/live/grades'
import { streakText } from '#modules/TvModule/TvEnum'
import { CMD } from '#net/CMD'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { TvChannel, TvUser } from '#session/handlers/AudienceTvHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { NOT_READY, watchLive } from '#widgets/features/watchLive'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeInfoCom } from '#widgets/ranks/GradeInfoCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Channels that show only one side. Their cards don't show winning streaks. */
const SIDES: Partial<Record<TvChannel, AUDIENCE_ENTRY_TYPE>> = { human: AUDIENCE_ENTRY_TYPE.HUMAN, ghost: AUDIENCE_ENTRY_TYPE.GHOST }
const NAME_IN_THE_MIDDLE = 1
const PICTURE_SCALE = 0.6

/** The card of a player who is in a battle. */
export class TvItemCom extends MyFuiComponent {
  private labelWin!: FuiObject
  private headItem!: FuiComponent
  private txtName!: FuiObject
  private txtAudience!: FuiObject
  private box!: FuiComponent
  private danCom!: FuiComponent
  declare private grade: GradeInfoCom
  private entry: TvUser | undefined = undefined
  /**
   * undefined on channels without a fixed side: the card then shows the streak, and watching is
   * reported as WINNING_STREAK.
   */
  private side: AUDIENCE_ENTRY_TYPE | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    this.grade = CommHelper.setGradeInfo(this.danCom)
    this.txtAudience.visible = false
    this.box.setScale(PICTURE_SCALE, PICTURE_SCALE)
  }

  setTvItem(channel: TvChannel, entry: TvUser): void {
    this.entry = entry
    this.side = SIDES[channel]
    // Reads this.entry, so it must come after the assignment.
    this.setFocus()
    selectPageIfThere(this, 'sexC', entry.sex)
    selectPageIfThere(this, 'mode', entry.mode ?? 0)
    this.labelWin.visible = this.side === undefined
    this.labelWin.text = streakText(entry.winningStreakCnt)
    this.txtName.text = nameWithDots(entry.userName)
    // noble stands after the spread and so replaces the player's own value.
    showAvatar(this.headItem, { ...entry, noble: null })

    const skin = RoleSkinConfig.inst.getTypeData(entry.skinID, false)
    const display = entry.displayType || DISPLAY_TYPE.free
    // The side comes from the role of the worn skin, not from entry.roleID. An unknown skin has no
    // role, which gradeOf counts as human.
    const { kind, stars } = gradeOf(entry, skin?.roleID, display)
    this.grade.setData(kind, stars, NAME_IN_THE_MIDDLE, display)
    showPicture(this.box, BundleDefine.SKIN_LARGE_IMG, skin?.bigIcon)
  }

  setFocus(): void {
    if (this.entry) selectPage(this, 'btnPosC', MVCMgr.friendProxy.isInFollow(this.entry.userID))
  }

  @Click('headItem')
  onHead(): void {
    if (this.entry) ModuleMgr.openModule(UIDefine.PersonalInfo, false, { userID: this.entry.userID })
  }

  @Click('btnFocus')
  async onFollow(): Promise<void> {
    // The card may be filled with another player during the request. The constant keeps the follow
    // with the clicked one, while setFocus afterwards reads the state of whoever is shown by then.
    const entry = this.entry
    if (entry) await this.guarded(`follow ${entry.userID}`, () => FriendHandler.instance.addFollow(entry.userID))
    if (!this.isDisposed) this.setFocus()
  }

  @Click('btnAudience')
  onAudience(): void {
    const entry = this.entry
    if (!entry) return
    const entryType = this.side ?? AUDIENCE_ENTRY_TYPE.WINNING_STREAK
    // Keeps the player and the side of the moment of the click, even if the card is refilled while
    // the question is open.
    const watch = () => void watchLive(entry, AUDIENCE_TYPE.TV, entryType)
    // Both are in seconds. With a watchTime of 1000, a click at 999 is too early and one at 1000
    // isn't.
    const isEarly = ServerTime.instance.getTimeStampSeconds() < entry.watchTime
    // Nobody gives up his seat for a match that he can't see yet.
    if (!isEarly && MVCMgr.roomProxy.pauseRoom) {
      askSure('你当前处于房间内\n是否离开房间前往观战', () =>
        MatchHandler.instance.exitTeamRoom(({ code }) => {
          // Leaving must have succeeded, with code 0, and the TV must still be open, since the
          // player may have closed it before the reply.
          if (!code && ModuleMgr.moduleIsOpen(UIDefine.TvModule)) watch()
        }),
      )
      return
    }
    CMD.instance.operlog(LogId.Log_2722)
    if (isEarly) Toasts.show(NOT_READY)
    else watch()
  }

  override dispose(): void {
    // Undoes showAvatar while headItem still exists; super.dispose takes the children down.
    removeAvatar(this.headItem)
    super.dispose()
  }
}
