import type { DISPLAY_TYPE } from '#common/define/Enums'
import { GradeType, RoleType } from '#common/define/Enums'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { UiTextField } from '#framework/ui/UiTextField'
import type { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { campOf } from '#modules/RoomModule/roomActions'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { shownGrades } from '#widgets/features/social/players'
import type { BadgeOptions } from '#widgets/frames/FrameBox'
import { BADGE } from '#widgets/frames/FrameBox'
import { FrameMgr } from '#widgets/frames/FrameMgr'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeInfoCom } from '#widgets/ranks/GradeInfoCom'
import { TitleIcon } from '#widgets/ranks/TitleIcon'

export interface Grade {
  type: GradeType
  stars: number
  displayType: DISPLAY_TYPE
}

/** What the member has reached on that side, in the mode that he has chosen to show. */
export function gradeOf(member: RoomMemberVo, side: RoleType): Grade {
  const { displayType, humanStar, ghostStar } = shownGrades(member)
  return side === RoleType.HUMAN ? { type: GradeType.FiveEle, stars: humanStar, displayType } : { type: GradeType.Judge, stars: ghostStar, displayType }
}

/** Shows avatar, name, grade and title of a member, in the children of a card or panel. */
export class NamePlate {
  readonly avatar: FuiComponent
  private readonly name: UiTextField
  private readonly grade: GradeInfoCom
  readonly title: TitleIcon
  private readonly badge: BadgeOptions | undefined

  constructor(owner: FuiComponent) {
    this.avatar = FuiUtil.getChildRecursive(owner, 'userBox')
    this.name = FuiUtil.getChildRecursive(owner, 'nameTxt')
    this.grade = CommHelper.setGradeInfo(FuiUtil.getChildRecursive(owner, 'starComp'))
    this.title = TitleIcon.create(FuiUtil.getChildRecursive(owner, 'titleIcon'))
    this.badge = placeOfBadge(this.avatar)
  }

  show(member: RoomMemberVo, grade: Grade): void {
    const { headFrameID, avatar, noble, useTitle } = member
    FrameMgr.instance.setFrameUi(this.avatar, headFrameID, avatar, noble, this.badge)
    this.grade.setData(grade.type, grade.stars, 1, grade.displayType)
    this.title.setData(useTitle?.id, useTitle?.lv, campOf(member))
    this.name.color = NoblePrivilegeConfig.inst.getNameColor(noble)
    this.showName(member.userName)
  }

  showName(name: string): void {
    this.name.text = nameWithDots(name)
    void this.name.replaceSensitiveWord()
  }

  clear(): void {
    FrameMgr.instance.removeFrameUi(this.avatar)
  }
}

/** Beside the avatar, where there is a place for it; else on the avatar's corner. */
function placeOfBadge(avatar: FuiComponent): BadgeOptions | undefined {
  const place = avatar.parent?.findChild('noblePos')
  if (!place) return undefined
  const { width, height } = place
  const scale = width / BADGE.width
  return { scaleX: scale, scaleY: scale, pos: { x: place.x - avatar.x + width / 2, y: place.y - avatar.y + height / 2 } }
}
