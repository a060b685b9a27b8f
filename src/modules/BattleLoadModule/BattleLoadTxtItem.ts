import { DISPLAY_TYPE, GradeType } from '#common/define/Enums'
import { isAI } from '#models/isAI'
import type { Grade } from '#modules/BattleLoadModule/SeatWords'
import { SeatWords } from '#modules/BattleLoadModule/SeatWords'
import type { LoadUser } from '#services/battleLoad/records'
import { shownGrades } from '#widgets/features/social/players'
import { selectPage } from '#widgets/selectPage'

/** The words of a human's seat. */
export class BattleLoadTxtItem extends SeatWords {
  protected override readonly paintSuffix = '_0'

  override setData(user: LoadUser | null, own?: LoadUser): void {
    super.setData(user, own)
    selectPage(this, 'c1', !user)
  }

  protected override gradeOf(user: LoadUser): Grade {
    const displayType = user.displayType || (isAI(user.userID) ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free)
    return { type: GradeType.FiveEle, stars: shownGrades({ ...user, displayType }).humanStar, displayType }
  }
}
