import type { AlignType, GradeType } from '#common/define/Enums'
import { BundleDefine, DISPLAY_TYPE } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { UiTextField } from '#framework/ui/UiTextField'
import { isAI } from '#models/isAI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { BattleLoadBaseItem } from '#services/battleLoad/BattleLoadBaseItem'
import type { LoadUser } from '#services/battleLoad/records'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { NoblePrivilegeConfig } from '#tables/readers/NoblePrivilegeConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { scaleHolder } from '#widgets/scaleHolder'
import { selectPage } from '#widgets/selectPage'

/** Frames with higher ids are painted ones. */
const PAINT_INT = 12001

export interface Grade {
  type: GradeType
  stars: number
  displayType: DISPLAY_TYPE
}

/** The texts and signs on the seats of both sides: the player's name, role, VIP level, grade and painted frame. */
export abstract class SeatWords extends BattleLoadBaseItem {
  /** Suffix of the painted frames' pictures that have the size of this seat. */
  protected abstract readonly paintSuffix: string
  /** Where the picture of the role's name stands in its holder. */
  protected readonly nameAlign: AlignType | undefined = undefined
  protected nameTxt?: UiTextField
  private namePos!: FuiComponent
  private vipIcon!: FuiComponent
  private danPos!: FuiComponent
  private paintIcon!: FuiComponent
  private gradeStar: GradeStar | undefined = undefined

  override onConstruct(): void {
    super.onConstruct()
    scaleHolder(this.danPos, 0.6)
    scaleHolder(this.namePos, 1.1, 0.5, 0.5)
  }

  protected abstract gradeOf(user: LoadUser): Grade

  /** `own` is the viewer's record; a spectator has none. */
  setData(user: LoadUser | null, own?: LoadUser): void {
    this.seat(user)
    if (user && this.nameTxt) this.showName(this.nameTxt, user, nameOf(user))
    const nameRes = user && RoleConfig.inst.getTypeData(user.roleID)?.nameRes
    showPicture(this.namePos, BundleDefine.ROLE_NAME, nameRes ? `${nameRes}_r` : null, this.nameAlign)
    this.showVip(user)
    this.showPaint(user?.emakiFrameID ?? 0)
    // Players don't see the grades of the other side.
    if (user && own && sideOf(user) === sideOf(own)) this.showGrade(this.gradeOf(user))
    else selectPage(this, 'showC', DISPLAY_TYPE.DEFAULT)
  }

  private showVip(user: LoadUser | null): void {
    const isVip = NoblePrivilegeConfig.inst.canShowVip(user?.noble)
    selectPage(this, 'vip', isVip)
    showPicture(this.vipIcon, BundleDefine.VIP_ICON, isVip ? `${user?.noble?.level}_c` : null)
  }

  private showPaint(frameID: number): void {
    const frame = frameID > PAINT_INT ? FrameConfig.inst.getDataById(frameID) : null
    selectPage(this, 'paintC', !!frame)
    showPicture(this.paintIcon, BundleDefine.FRAME_ICON, frame && frame.icon + this.paintSuffix)
  }

  private showGrade({ type, stars, displayType }: Grade): void {
    selectPage(this, 'showC', displayType)
    this.gradeStar ??= CommHelper.setGradeStar(this.danPos)
    this.gradeStar.setData(type, stars, displayType)
  }
}

/** Bots whose strength was chosen are named after it. */
function nameOf({ userID, userName, aiLevel }: LoadUser): string {
  return isAI(userID) && aiLevel ? `${GlobalValue.robotName[aiLevel]}机器人` : userName
}

function sideOf({ roleID }: LoadUser): number | undefined {
  return RoleConfig.inst.getTypeData(roleID)?.type
}
