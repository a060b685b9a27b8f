/*
 * Fills the circle channel from the chat model and keeps the chosen circle there, in
 * curCircleInfo. Opening the page and changes to the list of circles go through
 * updateJoinCircleData, which picks a circle, while a tap on a group names one directly. Both end
 * in onCircleGroupItem, which stores the choice, redraws both lists, hands the lines to
 * MessageLists and calls the changed callback. The renderers read the arrays held here, so these
 * are replaced together with the item counts.
 */
import { ChatingType, DISPLAY_TYPE, GameModeID, InvitePageType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import { isCircle } from '#models/chat/SmallCircles'
import { DanModel } from '#models/DanModel'
import type { CircleID, SmallCircleInfo, SmallCircleMemberInfo } from '#models/vo/friends'
import type { ChatCircleGroupItem } from '#modules/Chating/circle/ChatCircleGroupItem'
import type { ChatCircleHeadItem } from '#modules/Chating/circle/ChatCircleHeadItem'
import type { ChatCircleSetCom } from '#modules/Chating/circle/ChatCircleSetCom'
import type { MessageLists } from '#modules/Chating/MessageLists'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { askToCreate } from '#widgets/features/social/circles'
import { openCard } from '#widgets/features/social/players'
import { SteadyList } from '#widgets/features/social/SteadyList'
import type { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage } from '#widgets/selectPage'

/**
 * Looks the proxy up at each use, so importing the module does not touch it yet.
 */
const chat = () => MVCMgr.chatingProxy

/** The circle channel: the player's circles, and the members and lines of the chosen one. */
export class CirclePage {
  private readonly groupList: FuiList
  private readonly headList: FuiList
  private readonly steadyGroups: SteadyList
  private readonly steadyHeads: SteadyList
  private readonly settings: ChatCircleSetCom
  /**
   * What the rows of groupList are drawn from. The index of a row is an index into this array.
   */
  private myCircleInfoList: readonly SmallCircleInfo[] = []
  /**
   * The members behind headList, replaced in the same step as its item count, so that a row index
   * always fits.
   */
  private members: readonly SmallCircleMemberInfo[] = []

  constructor(
    private readonly window: BaseWindow,
    private readonly lists: MessageLists,
    private readonly changed: () => void,
  ) {
    const onTap = (name: string, act: () => void) => window.getChildRecursive(name).onClick(act)
    this.groupList = window.getChildRecursive('groupList')
    this.headList = window.getChildRecursive('headList')
    this.settings = window.getChildRecursive('circleSetCom')
    this.steadyGroups = new SteadyList(this.groupList)
    this.steadyHeads = new SteadyList(this.headList)
    this.groupList.defaultItem = FuiPackage.itemUrl(UIDefine.Chating, 'CircleGroupItem')
    this.headList.defaultItem = FuiPackage.itemUrl(UIDefine.Chating, 'CircleHeadItem')
    this.groupList.itemRenderer = (index, row: ChatCircleGroupItem) => row.setGroupItemData(this.myCircleInfoList[index])
    this.groupList.onItemClick((row: ChatCircleGroupItem) => this.onCircleGroupItem(row.smallCircleInfo))
    this.headList.setVirtual()
    // The leader comes from the model's chosen circle and not from a field here, so curCircleInfo
    // has to be set before the heads are filled.
    this.headList.itemRenderer = (index, row: ChatCircleHeadItem) => row.setHeadItemData(this.members[index], chat().curCircleInfo?.leaderUserID)
    this.headList.onItemClick((row: ChatCircleHeadItem) => openCard({ userID: row.memberInfo.userID }))
    onTap('btnCreateCircle', onCreateCircle)
    onTap('btnCreateCircle1', onCreateCircle)
    onTap('btnSetCircle', () => this.toggleSettings())
    onTap('btnCircleInvite', () => ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Circle }))
  }

  /** Shows what the model knows at once; the server's answer then changes the model. */
  async initCircleData(): Promise<void> {
    // Forgets an earlier choice first, so that updateJoinCircleData prefers a circle with unread
    // lines again.
    chat().curCircleInfo = undefined
    this.updateJoinCircleData()
    await ChatHandler.instance.getSmallCircleList()
  }

  leave(): void {
    this.settings.visible = false
    chat().curCircleInfo = undefined
  }

  /** Keeps the chosen circle. Without one it chooses a circle with unread lines, or the first. */
  updateJoinCircleData(): void {
    const { myJoinCircleInfoList: circles, curCircleInfo, myCircleInfo } = chat()
    const hasNews = ({ circleID }: SmallCircleInfo) => chat().getLittleCircleRedNumByID(circleID) > 0
    this.myCircleInfoList = circles
    selectPage(this.window, 'hasCircleC', circles.length > 0)
    // Hides just this button for a player who has a circle. The handler it shares with
    // btnCreateCircle1 therefore tests for an own circle too.
    this.window.getChildRecursive('btnCreateCircle').visible = !myCircleInfo
    this.showInvitations()
    // The chosen circle is matched by object, not by ID. With circles A (0 unread), B (3 unread)
    // and C, a chosen C stays. If nothing is chosen, or the choice has left the list, B is taken,
    // and A if no circle has unread lines. An empty list gives undefined, which onCircleGroupItem
    // accepts.
    this.onCircleGroupItem(circles.find((circle) => circle === curCircleInfo) ?? circles.find(hasNews) ?? circles[0])
  }

  /** Leaves the lines alone, because the player may be reading older ones. */
  showInvitations(): void {
    this.window.getChildRecursive<RedPointButton>('btnCircleInvite').redDotNum = chat().myReciveInviteList.length
  }

  /** Called when the server has sent a circle's size. If that has changed, the members are requested. */
  checkMembers(circleID: CircleID): void {
    const circle = this.myCircleInfoList.find((one) => isCircle(one, circleID))
    // With num 5 and userNum 4 the details are requested, with 5 and 5 they are not. A circle that
    // is not in the list is ignored.
    if (circle && circle.num !== circle.userNum) ChatHandler.instance.getSmallCircleDetail(circleID)
  }

  private onCircleGroupItem(circle: SmallCircleInfo | undefined): void {
    // Compared before curCircleInfo is overwritten, otherwise it would be true each time and the
    // menu would stay open for the previous circle.
    const isSame = circle === chat().curCircleInfo
    chat().curCircleInfo = circle
    // Done before the group list is filled, so that the rows are drawn from the model's state
    // after this call.
    if (circle) chat().littleCircleRedCountByID(circle.circleID)
    if (!isSame) this.settings.visible = false
    this.steadyGroups.fill(() => {
      this.groupList.numItems = this.myCircleInfoList.length
      // An index of -1 leaves no group selected when there is no circle.
      this.groupList.selectedIndex = circle ? this.myCircleInfoList.indexOf(circle) : -1
    })
    this.steadyHeads.fill(() => {
      this.members = circle?.getUserList() ?? []
      this.headList.numItems = this.members.length
    })
    // Without a circle an empty list is passed, which replaces the lines of the previous one.
    this.lists.updateList(ChatingType.LittleCircle, circle ? chat().getCircleLines(circle.circleID) : [])
    this.changed()
  }

  private toggleSettings(): void {
    const circle = chat().curCircleInfo
    // Without a chosen circle the menu ends up hidden, whatever its state was. The circle is
    // handed over on opening, so the menu reflects the leader and the notification setting of that
    // moment.
    this.settings.visible = !!circle && !this.settings.visible
    if (circle && this.settings.visible) this.settings.setCircleSetData(circle)
  }
}

function onCreateCircle(): void {
  const grade = DanModel.inst.getStarConfig(DISPLAY_TYPE.free).getTypeData(CommConfig.inst.createCircleFreeLevel)
  const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
  // The better of the two camps counts: if the grade starts at 10 stars, 4 human and 12 ghost
  // stars are enough. If the table has no such grade, no level is demanded.
  if (grade && Math.max(humanStar, ghostStar) < grade.rang[0]) Toasts.show(`任意阵营自由赛等级达到${grade.name}，才能创建小圈哦`)
  else if (chat().myCircleInfo) Toasts.show('你已经创建了小圈，请不要重复操作哦！')
  else askToCreate('你确定要创建自己的小圈吗？')
}
