import type { FriendPage } from '#common/define/Enums'
import { GradeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ServerTime } from '#common/ServerTime'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Listed } from '#modules/Friend/friendLists'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { shortNameOf, showName } from '#widgets/features/profile/playerName'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { followPlayer, showGrade, shownGrades, showSex } from '#widgets/features/social/players'
import { selectPageIfThere } from '#widgets/selectPage'

/** The methods of the window that rows call. */
export type RowOwner = Record<'delFollow' | 'delFans' | 'delBlack' | 'delRecommend', (userID: string) => void>

/** At any depth, because packages may put them into a group of their own. */
function buttonsIn(component: FuiComponent): FuiButton[] {
  return component.children.flatMap((child) => {
    if (child instanceof FuiButton) return [child]
    return child instanceof FuiComponent ? buttonsIn(child) : []
  })
}

/** The common part of all rows of the friend window. A tap opens the player's card. */
export class FriendItemBase<Data extends Listed = Listed> extends PlayerRow {
  declare wnd: RowOwner
  declare record: Data
  /** The page that the row belongs to, if its class is used on several. */
  type?: FriendPage = undefined

  private imgHead!: FuiComponent
  private labNick!: FuiTextField
  private imgHumanSection!: FuiComponent
  private imgGhostSection!: FuiComponent
  private labHumanSection!: FuiTextField
  private labGhostSection!: FuiTextField

  override onConstruct(): void {
    super.onConstruct()
    for (const button of buttonsIn(this)) button.onClick((event: FuiEvent) => event.stopPropagation?.())
  }

  setData(record: Data): void {
    const { displayType, humanStar, ghostStar } = shownGrades(record)
    this.record = record
    this.showHead(this.imgHead, record)
    showName(this.labNick, record)
    showSex(this, record.sex)
    selectPageIfThere(this, 'new', !!record.isNew)
    this.labHumanSection.text = showGrade(this.imgHumanSection, GradeType.FiveEle, humanStar, displayType)?.name
    this.labGhostSection.text = showGrade(this.imgGhostSection, GradeType.Judge, ghostStar, displayType)?.name
  }

  protected get isFollowed(): boolean {
    return MVCMgr.friendProxy.isInFollow(this.record.userID)
  }

  /** With fractions, because the time from which a battle can be watched is exact to the ms. */
  protected get nowSeconds(): number {
    return ServerTime.instance.getTimeStamp() / 1000
  }

  /** The name as it is written in questions to the player. */
  protected get nickname(): string {
    return shortNameOf(this.record)
  }

  /** Not `openCard`, which does nothing for the player himself: he can find himself. */
  @Click()
  @Click('btnInfo', { optional: true })
  onInfo(): void {
    const { userID, userName } = this.record
    ModuleMgr.openModule(UIDefine.PersonalInfo, false, { userID, userName, from: UIDefine.Friend })
  }

  @Click('btnFollow', { optional: true })
  onFollow(): void {
    const { userID } = this.record
    if (!this.isFollowed) void this.guarded(`follow ${userID}`, () => followPlayer(userID))
  }
}
