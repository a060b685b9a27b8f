/*
 * Draws the level, season and experience from the pass model at each call, and keeps nothing
 * itself. Tabs reach it through showLevel in PassTab.
 */
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

/** The player's level and his progress in it. */
export class PassExpCom extends FuiComponent {
  setExpData(hasBackground = true): void {
    const { pass, maxLevel, levelProgress } = PassCheckModel.inst
    // A level of 0 or none is shown as 1.
    const level = pass.level || 1
    const isTop = level >= maxLevel
    // Longer numbers are drawn smaller: level 9 at 1.4, level 10 at 1.1, and the top level at 1.
    const scale = isTop ? 1 : level < 10 ? 1.4 : 1.1
    this.getChild('txtLevel').text = level
    this.getChild('txtLevel').setScale(scale, scale)
    this.getChild('txtVs').text = `S${pass.vs}`
    this.getChild('txtExp').text = levelProgress.value
    this.getChild('txtMaxExp').text = `/${levelProgress.max}`
    for (const name of ['txtExp', 'txtMaxExp']) this.getChild(name).visible = !isTop
    const bar = this.getChild<FuiProgressBar>('expBar')
    bar.max = levelProgress.max
    bar.value = levelProgress.value
    selectPage(this, 'bgC', hasBackground)
  }
}
