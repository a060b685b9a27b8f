import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { PassCheckLevelTypeData } from '#tables/readers/PassCheckLevelConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

/** A level, the level that it gives in the next season, and a bar that leads to it from the previous item. */
export class PassCheckLevelItem extends FuiComponent {
  setRewardItem(previous: PassCheckLevelTypeData | undefined, { level, inheritLevel }: PassCheckLevelTypeData): void {
    const from = previous?.level ?? 0
    const reached = PassCheckModel.inst.pass.level
    const bar = this.getChild<FuiProgressBar>('levelBar')
    for (const name of ['txtLevel', 'txtLevel1']) this.getChild(name).text = `${level}级`
    this.getChild('txtInherit').text = inheritLevel
    bar.visible = !!previous
    bar.max = level - from
    bar.value = Math.max(0, Math.min(reached, level) - from)
    selectPage(bar, 'aniC', reached > from && reached <= level)
    selectPage(this, 'inheritC', reached >= level)
  }
}
