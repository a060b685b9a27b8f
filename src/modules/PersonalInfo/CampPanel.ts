/*
 * Fills one camp's side of a player's card. The name given to the constructor both completes the
 * names of the child components, such as `imgHumanSection`, and decides in `show` which grades and
 * roles are read. The badge is made once per panel, and `show` refills it for whichever user is
 * passed.
 */
import { BundleDefine, FixType, GradeType, RoleType } from '#common/define/Enums'
import type { BaseWindow } from '#framework/module/BaseWindow'
import type { CardUser } from '#modules/PersonalInfo/card'
import { bestRole, gradeLabel } from '#modules/PersonalInfo/card'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { starsOf } from '#widgets/features/profile/grades'
import { shownGrades } from '#widgets/features/social/players'
import { showPicture } from '#widgets/pictures/showPicture'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'

/** One camp's half of a card: the grade, and the best equipped role. */
export class CampPanel {
  private readonly badge: GradeStar

  constructor(
    private readonly window: BaseWindow,
    private readonly name: 'Human' | 'Ghost',
  ) {
    this.badge = CommHelper.setGradeStar(this.child(`img${name}Section`), undefined, null, true)
  }

  show(user: CardUser): void {
    const [side, camp] = this.name === 'Human' ? [GradeType.FiveEle, RoleType.HUMAN] : [GradeType.Judge, RoleType.GHOST]
    const { displayType, ...grades } = shownGrades(user)
    const stars = starsOf(grades, side)
    this.badge.setData(side, stars, displayType)
    this.child(`lab${this.name}Section`).text = gradeLabel(stars, displayType)

    const role = bestRole(user, camp)
    const picture = this.child(`comRole${this.name}`)
    // Without a role of this camp both parts become invisible, which also hides what an earlier
    // user left in them.
    this.child(`comState${this.name}`).visible = picture.visible = role !== undefined
    // Role 101 gives the picture name `10101_b`; without a role, undefined is passed instead of a
    // name.
    showPicture(picture, BundleDefine.SKIN_LARGE_IMG, role && `${role.id}01_b`).setFixed(FixType.FIX_HEIGHT)
    if (role) this.child(`txtFinish${this.name}`).text = String(role.value)
  }

  private child(name: string): FuiComponent {
    return this.window.getChildRecursive(name)
  }
}
