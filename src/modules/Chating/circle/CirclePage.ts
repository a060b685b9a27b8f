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
import { ChatHandler } from '#session/handlers/ChatHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import { askToCreate } from '#widgets/features/social/circles'
import { openCard } from '#widgets/features/social/players'
import type { RedPointButton } from '#widgets/marks/RedPointButton'
import { selectPage } from '#widgets/selectPage'

const chat = () => MVCMgr.chatingProxy

/** The circle channel: the player's circles, and the members and lines of the chosen one. */
export class CirclePage {
  private readonly _groupList: FuiList
  private readonly _headList: FuiList
  private readonly _settings: ChatCircleSetCom
  private _myCircleInfoList: readonly SmallCircleInfo[] = []
  private _members: readonly SmallCircleMemberInfo[] = []

  constructor(
    private readonly _window: BaseWindow,
    private readonly _lists: MessageLists,
    private readonly _changed: () => void,
  ) {
    const onTap = (name: string, act: () => void) => _window.getChildRecursive(name).onClick(act)
    this._groupList = _window.getChildRecursive('groupList')
    this._headList = _window.getChildRecursive('headList')
    this._settings = _window.getChildRecursive('circleSetCom')
    this._groupList.itemRenderer = (index, row: ChatCircleGroupItem) => row.setGroupItemData(this._myCircleInfoList[index])
    this._groupList.onItemClick((row: ChatCircleGroupItem) => this.onCircleGroupItem(row.smallCircleInfo))
    this._headList.setVirtual()
    this._headList.itemRenderer = (index, row: ChatCircleHeadItem) => row.setHeadItemData(this._members[index], chat().curCircleInfo?.leaderUserID)
    this._headList.onItemClick((row: ChatCircleHeadItem) => openCard({ userID: row.memberInfo.userID }))
    onTap('btnCreateCircle', onCreateCircle)
    onTap('btnCreateCircle1', onCreateCircle)
    onTap('btnSetCircle', () => this.openSettings())
    onTap('btnCircleInvite', () => ModuleMgr.openModule(UIDefine.Invite, true, { type: InvitePageType.Circle }))
  }

  /** Shows what the model knows at once; the server's answer then changes the model. */
  async initCircleData(): Promise<void> {
    chat().curCircleInfo = undefined
    this.updateJoinCircleData()
    await ChatHandler.instance.getSmallCircleList()
  }

  leave(): void {
    this._settings.visible = false
    chat().curCircleInfo = undefined
  }

  /** The chosen circle stays; else one with unread lines is taken, or the first. */
  updateJoinCircleData(): void {
    const { myJoinCircleInfoList: circles, curCircleInfo, myCircleInfo, myReciveInviteList } = chat()
    const hasNews = ({ circleID }: SmallCircleInfo) => chat().getLittleCircleRedNumByID(circleID) > 0
    this._myCircleInfoList = circles
    selectPage(this._window, 'hasCircleC', circles.length > 0)
    this._window.getChildRecursive('btnCreateCircle').visible = !myCircleInfo
    this._window.getChildRecursive<RedPointButton>('btnCircleInvite').redDotNum = myReciveInviteList.length
    this.onCircleGroupItem(circles.find((circle) => circle === curCircleInfo) ?? circles.find(hasNews) ?? circles[0])
  }

  /** The server has told a circle's new size; who came or went has to be asked. */
  checkMembers(circleID: CircleID): void {
    const circle = this._myCircleInfoList.find((one) => isCircle(one, circleID))
    if (circle && circle.num !== circle.userNum) ChatHandler.instance.getSmallCircleDetail(circleID)
  }

  private onCircleGroupItem(circle: SmallCircleInfo | undefined): void {
    const isSame = circle === chat().curCircleInfo
    chat().curCircleInfo = circle
    if (circle) chat().littleCircleRedCountByID(circle.circleID)
    if (!isSame) this._settings.visible = false
    this._groupList.numItems = this._myCircleInfoList.length
    this._groupList.selectedIndex = circle ? this._myCircleInfoList.indexOf(circle) : -1
    this._members = circle?.getUserList() ?? []
    this._headList.numItems = this._members.length
    this._lists.updateList(ChatingType.LittleCircle, circle ? chat().getCircleLines(circle.circleID) : [], isSame)
    this._changed()
  }

  private openSettings(): void {
    const circle = chat().curCircleInfo
    if (circle) this._settings.setCircleSetData(circle)
    this._settings.visible = !!circle
  }
}

function onCreateCircle(): void {
  const grade = DanModel.inst.getStarConfig(DISPLAY_TYPE.free).getTypeData(CommConfig.inst.createCircleFreeLevel)
  const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
  if (grade && Math.max(humanStar, ghostStar) < grade.rang[0]) Toasts.show(`任意阵营自由赛等级达到${grade.name}，才能创建小圈哦`)
  else if (chat().myCircleInfo) Toasts.show('你已经创建了小圈，请不要重复操作哦！')
  else askToCreate('你确定要创建自己的小圈吗？')
}
