/*
 * Shows the name, the description and three level columns of the achievement whose id comes with
 * the parameters. An id without a table row leaves the window unfilled.
 */
import { dayOfAchievement, describeAchievement, progressOf } from '#modules/PersonalSet/achievements/achievements'
import { ProfileDialog } from '#modules/PersonalSet/ProfileDialog'
import type { PersonalSetParams } from '#modules/PersonalSet/params'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiRichText } from '#platform/ui/FuiRichText'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { medalIn } from '#widgets/features/profile/medalIn'
import { selectPage } from '#widgets/selectPage'

const LEVELS = [1, 2, 3]

/** One achievement with its three levels. */
export class PersonalAchiInfoWindow extends ProfileDialog {
  private txtDesc!: FuiRichText

  override onStartUp({ id = 0 }: PersonalSetParams): void {
    const row = AchievementIDConfig.inst.getTypeData(id)
    if (!row) return
    const { num, times } = progressOf(id)
    if (this.windowFrame) this.windowFrame.title = row.name
    this.txtDesc.text = describeAchievement(row, num)
    for (const level of LEVELS) {
      const column = this.getChildRecursive<FuiComponent>(`comLv${level}`)
      // `times` is indexed from 0, so level 1 reads `times[0]`. A missing or zero time leaves the
      // date empty.
      const time = times[level - 1]
      medalIn(column.getChild('comIcon')).setLv(id, level)
      column.getChild('txtAdd').text = `+${row.exp[level - 1]}`
      column.getChild('txtTime').text = time ? dayOfAchievement(time) : ''
      // Goes by the number of times, not by their values: with two times, levels 1 and 2 are
      // marked as reached and level 3 isn't.
      selectPage(column, 'hasGet', times.length >= level)
    }
  }
}
