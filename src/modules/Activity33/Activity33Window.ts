import { UIDefine } from '#common/define/UIDefine'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { FieldInterests } from '#models/activity/BaseActivityWindow'
import { ContestPanel } from '#modules/Activity33/child/ContestPanel'
import { ContestRow } from '#modules/Activity33/child/ContestRow'
import { endFields } from '#modules/Activity33/contest'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { hasNewStars } from '#widgets/features/activity/pageLinks'

/** The rules open by themselves once for each edition. The key stores the last one. */
const RULES = { key: 'activity33Rule', edition: '3' }

/** A contest on the two lists of the ranked match. */
export class Activity33Window extends ActivityPage {
  private txtActEndTime!: FuiObject
  private comHuman!: ContestPanel
  private comGhost!: ContestPanel

  /** None, because the page shows nothing of its record. */
  override get listFieldInterests(): FieldInterests {
    return []
  }

  protected override initComponents(): void {
    this.registerComponent('comRank', ContestPanel)
    this.registerComponent('rankItem', ContestRow)
  }

  override onStartUp(): void {
    const [, month, day, hour, minute] = endFields()
    // The font draws the letters as the words for month and day.
    this.txtActEndTime.text = `${month}e${day}r${hour}:${minute}`
    super.onStartUp()
    this.checkOpenRule()
  }

  private checkOpenRule(): void {
    if (LocalStorageMgr.instance.getLocalStorage(RULES.key) !== RULES.edition) this.scheduleOnce(this.onRule, 100, this)
    LocalStorageMgr.instance.setLocalStorage(RULES.key, RULES.edition)
  }

  override onHide(): void {
    super.onHide()
    this.unschedule(this.onRule, this)
  }

  $USER_DATA_UPDATE({ data }: { data: object }): void {
    if (hasNewStars(data)) this.refreshIfShown()
  }

  protected refresh(): void {
    this.comHuman.updateRank()
    this.comGhost.updateRank()
  }

  @Click('btnRefresh')
  onRefresh(): void {
    this.refresh()
    Toasts.show('成功刷新排行榜')
  }

  @Click('btnRule')
  onRule(): void {
    ModuleMgr.openModule(UIDefine.Activity33, true, { page: 1 })
  }
}
