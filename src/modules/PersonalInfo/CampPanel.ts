import { BundleDefine, DISPLAY_TYPE, FixType, GradeType, RoleType } from '#common/define/Enums'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { CardUser } from '#modules/PersonalInfo/card'
import { bestRole, gradeLabel } from '#modules/PersonalInfo/card'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { starsOf } from '#widgets/features/profile/grades'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'

/** One camp's half of a card: the grade, and the best equipped role. */
export class CampPanel {
  private readonly _badge: GradeStar

  constructor(
    private readonly _window: BaseWindow,
    private readonly _name: 'Human' | 'Ghost',
  ) {
    this._badge = CommHelper.setGradeStar(this._child(`img${_name}Section`), undefined, null, true)
  }

  show(user: CardUser): void {
    const [side, camp] = this._name === 'Human' ? [GradeType.FiveEle, RoleType.HUMAN] : [GradeType.Judge, RoleType.GHOST]
    const displayType = user.displayType ?? DISPLAY_TYPE.dan
    const stars = starsOf(user.modeData?.[displayType], side)
    this._badge.setData(side, stars, displayType)
    this._child(`lab${this._name}Section`).text = gradeLabel(stars, displayType)

    const role = bestRole(user, camp)
    const picture = this._child(`comRole${this._name}`)
    this._child(`comState${this._name}`).visible = picture.visible = role !== undefined
    if (!role) return
    this._child(`txtFinish${this._name}`).text = String(role.value)
    showPicture(picture, BundleDefine.SKIN_LARGE_IMG, `${role.id}01_b`).setFixed(FixType.FIX_HEIGHT)
  }

  private _child(name: string): FuiComponent {
    return this._window.getChildRecursive(name)
  }
}
