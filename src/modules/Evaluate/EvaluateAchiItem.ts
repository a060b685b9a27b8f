/*
 * Shows the name of an achievement with the amount gained, as in "name+3", beside a medal that the
 * first `setData` creates and later ones reuse. An unknown id leaves the name empty.
 */
import { GlobalValue } from '#common/GlobalValue'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { AchIcon } from '#widgets/ranks/AchIcon'

/** An achievement that the battle has advanced. */
export class EvaluateAchiItem extends FuiComponent {
  private medal: AchIcon | undefined

  setData(id: number, amount: number): void {
    this.getChild('lab').text = `${AchievementIDConfig.inst.getTypeData(id)?.name ?? ''}+${amount}`
    this.medal ??= AchIcon.create(this.getChild('icon'))
    this.medal.setData(id, GlobalValue.userInfo.achievement)
  }
}
