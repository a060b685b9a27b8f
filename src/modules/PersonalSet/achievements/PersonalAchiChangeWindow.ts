/*
 * Lets the player pick, from the achievements he has reached, the ones that others see. Opening
 * the window builds new entries, keeps those with a level above 0 and marks those in the saved
 * `show` list. A tap changes `chosen` and draws the list again from it. The choice stays local
 * until the OK button sends the ids; cancelling closes the window without sending it.
 */
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { Toasts } from '#framework/ui/Toasts'
import { MAX_SHOWN_ACHIEVEMENTS } from '#models/vo/userRecords'
import { freshEntries, ownAchievements } from '#modules/PersonalSet/achievements/achievements'
import { ProfileDialog } from '#modules/PersonalSet/ProfileDialog'
import { isAccepted } from '#net/reply'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { AchievementHandler } from '#session/handlers/AchievementHandler'
import type { AchIdInfo } from '#tables/readers/AchievementIDConfig'
import { medalIn } from '#widgets/features/profile/medalIn'
import { selectPage } from '#widgets/selectPage'

export class PersonalAchiChangeItemCom extends MyComponent(FuiButton) {
  private txtTitle!: FuiTextField
  private comIcon!: FuiComponent

  initData({ data, lv }: AchIdInfo, isChosen: boolean): void {
    this.txtTitle.text = data.name
    medalIn(this.comIcon).setLv(data.id, lv)
    selectPage(this, 'lv', lv)
    selectPage(this, 'sel', isChosen)
  }
}

/** The player chooses which achievements he shows to others. */
export class PersonalAchiChangeWindow extends ProfileDialog {
  private lstItem!: FuiList
  private entries: AchIdInfo[] = []
  /**
   * Holds the same objects as `entries` and compares them by identity. Both have to be rebuilt
   * together, because `freshEntries` makes new objects at each call.
   */
  private chosen = new Set<AchIdInfo>()

  protected override initComponents(): void {
    this.registerComponent('AchiChangeItem', PersonalAchiChangeItemCom)
  }

  protected override initEvent(): void {
    this.lstItem.itemRenderer = (index, cell) => (cell as PersonalAchiChangeItemCom).initData(this.entries[index], this.chosen.has(this.entries[index]))
    // The list isn't made virtual, so a cell's child index is also its index in `entries`.
    this.lstItem.onItemClick((cell: FuiObject) => this.toggle(this.entries[this.lstItem.getChildIndex(cell)]))
  }

  override onStartUp(): void {
    const shown = ownAchievements().show ?? []
    this.entries = freshEntries().filter(({ lv }) => lv > 0)
    this.chosen = new Set(this.entries.filter(({ data }) => shown.includes(data.id)))
    this.lstItem.numItems = this.entries.length
    if (this.entries.length > 0) this.lstItem.scrollToView(0)
  }

  private toggle(entry: AchIdInfo): void {
    if (this.chosen.has(entry)) this.chosen.delete(entry)
    else if (this.chosen.size < MAX_SHOWN_ACHIEVEMENTS) this.chosen.add(entry)
    else Toasts.show(`最多展示${MAX_SHOWN_ACHIEVEMENTS}个成就哦~`)
    // The count is unchanged; setting it again makes the list render its cells with the new
    // choice.
    this.lstItem.numItems = this.entries.length
  }

  @Click('btnOK')
  onConfirm(): void {
    // Going through `entries` sends the ids in the order of the list, not in the order of the
    // taps. With nothing chosen, an empty array is sent.
    const ids = this.entries.filter((entry) => this.chosen.has(entry)).map(({ data }) => data.id)
    void this.closeAfter(`choose ${ids}`, async () => {
      const isChanged = await isAccepted(AchievementHandler.instance.setShow(ids))
      if (isChanged) Toasts.show('修改成功')
      return isChanged
    })
  }

  @Click('btnCancel')
  onCancel(): void {
    this.closeWindow()
  }
}
