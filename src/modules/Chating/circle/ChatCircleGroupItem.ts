import { isMe } from '#common/users'
import { MVCMgr } from '#framework/MVCMgr'
import { MyComponent } from '#framework/module/MyComponent'
import { UIButton } from '#framework/ui/UIButton'
import type { SmallCircleInfo } from '#models/vo/friends'
import { announcesLines } from '#modules/Chating/circle/announcesLines'
import { SMALL_BADGE } from '#modules/Chating/circle/smallBadge'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { CommConfig } from '#tables/readers/CommConfig'
import { showName } from '#widgets/features/profile/playerName'
import { WithFrames } from '#widgets/features/social/WithFrames'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage } from '#widgets/selectPage'

/** One of the player's circles. */
export class ChatCircleGroupItem extends WithFrames(MyComponent(UIButton)) {
  declare smallCircleInfo: SmallCircleInfo

  private headPos!: FuiComponent
  private txtCircleName!: FuiTextField
  private txtMembers!: FuiTextField
  private redDotBox!: FuiComponent

  declare private dot: RedDotCom

  override onConstruct(): void {
    super.onConstruct()
    this.dot = RedDotCom.create(this.redDotBox)
  }

  setGroupItemData(circle: SmallCircleInfo): void {
    const leader = circle.leaderUserInfo
    this.smallCircleInfo = circle
    this.showHead(this.headPos, leader ?? {}, SMALL_BADGE)
    showName(this.txtCircleName, { userName: isMe(circle.leaderUserID) ? '我的小圈' : leader?.userName, noble: leader?.noble })
    this.txtMembers.text = `${circle.userNum}/${CommConfig.inst.smallCircleMaxMembers}`
    selectPage(this, 'showTip', announcesLines(circle))
    this.dot.showCount(MVCMgr.chatingProxy.getLittleCircleRedNumByID(circle.circleID))
  }
}
