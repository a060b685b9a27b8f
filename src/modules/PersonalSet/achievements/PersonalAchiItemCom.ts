/*
 * Draws one achievement as a row with its medal, progress and marks, and handles the taps on it.
 * `initData` fills the row from an entry and keeps that entry for the handlers. A press opens the
 * details, while the share button offers a card with the current progress.
 */
import { ShareType } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { dayOfAchievement, progressOf, thresholdOf } from '#modules/PersonalSet/achievements/achievements'
import { AchiPopup, openAchiPopup } from '#modules/PersonalSet/params'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiEvent } from '#platform/ui/FuiEvent'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { AchIdInfo } from '#tables/readers/AchievementIDConfig'
import { medalIn } from '#widgets/features/profile/medalIn'
import { offerCard } from '#widgets/features/profile/offerCard'
import { selectPage } from '#widgets/selectPage'

export class PersonalAchiItemCom extends MyFuiComponent {
  private txtTitle!: FuiTextField
  private txtProg!: FuiTextField
  private txtGetTime!: FuiTextField
  private txtAdd!: FuiTextField
  private prog!: FuiProgressBar
  private iconBox!: FuiComponent
  declare private entry: AchIdInfo

  initData(entry: AchIdInfo): void {
    const { data, lv, time, change, isNew } = entry
    const { num } = progressOf(data.id)
    const goal = thresholdOf(data, num)
    this.entry = entry
    this.txtTitle.text = data.name
    this.txtProg.text = `${num}/${goal}`
    // The goal stays at the last threshold once all are reached, so the count can exceed it: 120
    // of 100 would give 120, and is capped at 100.
    this.prog.value = Math.min(100, (100 * num) / goal)
    this.txtGetTime.text = lv > 0 && time ? dayOfAchievement(time) : ''
    this.txtAdd.text = `+${change ?? 0}`
    // An achievement without a level still shows the medal of level 1; the "lv" page below gets
    // the real 0.
    medalIn(this.iconBox).setLv(data.id, lv || 1)
    selectPage(this, 'lv', lv)
    selectPage(this, 'add', !!change)
    selectPage(this, 'new', !!isNew)
  }

  @Click()
  onPress(): void {
    // The entry belongs to the list, which renders its rows from it again. Changing just the page
    // would bring the mark back at the next rendering.
    this.entry.isNew = false
    selectPage(this, 'new', 0)
    openAchiPopup(AchiPopup.Detail, this.entry.data.id)
  }

  @Click('btnShare')
  onShare(event: FuiEvent): void {
    // The button lies inside the row, whose own click handler would open the details as well.
    event.stopPropagation()
    const { data, lv } = this.entry
    offerCard('成就', data.name, { shareType: ShareType.ACHIEVEMENT, achID: data.id, achLevel: lv, achNum: progressOf(data.id).num })
  }
}
