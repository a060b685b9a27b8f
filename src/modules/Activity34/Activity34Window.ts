/*
 * Shows what the next grade of the free mode pays, today's amount and the total, and until when
 * the activity runs. initView fills in what stays fixed: the first paid grade and the end. refresh
 * draws the rest, also after an update that brings new stars. The last amount shown is kept in
 * local storage, so the light flashes only when today's amount differs from it. The button opens a
 * room for the same mode.
 */
import { DateUtil } from '#common/DateUtil'
import { GameModeID, GradeType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { Star2Config } from '#tables/readers/Star2Config'
import { flash, hideUntilPlayed } from '#widgets/effects'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { hasNewStars } from '#widgets/features/activity/pageLinks'
import { lastCamp } from '#widgets/features/roles/roleFacts'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'

/** Daily emoney for the player's grade in the free mode. `emoney` lists it from the grade `startID` on. */
export class Activity34Window extends ActivityPage<{ total: number }, { startID: number; emoney: number[] }> {
  private comGrade!: FuiComponent
  private comLight!: FuiComponent
  private txtStart!: FuiObject
  private txtMonth!: FuiObject
  private txtDate!: FuiObject
  private txtHour!: FuiObject
  private txtminute!: FuiObject
  private txtMaxStar!: FuiObject
  private txtCurStar!: FuiObject
  private txtDesc!: FuiTextField
  private txtDescMoney!: FuiObject
  private txtToday!: FuiObject
  private txtTotal!: FuiObject
  private badge!: GradeStar

  protected override initView(): void {
    super.initView()
    hideUntilPlayed(this.comLight)
    // The badge is made once here and only gets new data later, so this has to run before
    // showNextGrade.
    this.badge = CommHelper.setGradeStar(this.comGrade, undefined, null, true)
    this.txtStart.text = Star2Config.inst.getTypeData(this.args.startID)?.bigName ?? ''
    this.showEnd()
  }

  /** An end at midnight is written as 24:00 of the day before. */
  private showEnd(): void {
    const end = new Date(this.typeData.endTimeMs)
    // An end on 1 May at 00:00 is shown as month 4, day 30, hour 24. Seconds don't count here, so
    // 00:00:30 is midnight too.
    const isMidnight = end.getHours() === 0 && end.getMinutes() === 0
    const lastDay = isMidnight ? DateUtil.dayBefore(end) : end
    this.txtMonth.text = StringUtil.PrefixInteger(lastDay.getMonth() + 1, 2)
    this.txtDate.text = StringUtil.PrefixInteger(lastDay.getDate(), 2)
    this.txtHour.text = isMidnight ? 24 : end.getHours()
    this.txtminute.text = StringUtil.PrefixInteger(end.getMinutes(), 2)
  }

  override onStartUp(): void {
    // Hidden before the inherited start, so that a flash set off during it isn't put out again.
    this.comLight.visible = false
    super.onStartUp()
  }

  $USER_DATA_UPDATE({ data }: { data: object }): void {
    if (hasNewStars(data)) this.refreshIfShown()
  }

  protected refresh(): void {
    this.showNextGrade()
    const today = MVCMgr.activityProxy.getActivity34Emoney()
    // Compared before the next line stores the new amount; the other way round the two would be
    // equal and the light would never flash. An amount of 0 is stored but doesn't flash.
    if (today > 0 && today !== LocalStorageMgr.instance.activity34TodayEmoney) flash(this.comLight)
    LocalStorageMgr.instance.activity34TodayEmoney = today
    this.txtToday.text = today
    this.txtTotal.text = this.record.total ?? 0
    // Tells everybody who shows the activity's dot to check it again.
    ActivityMgr.setCustomData(this.activityId, null)
  }

  private showNextGrade(): void {
    const { startID, emoney } = this.args
    const { humanStar, ghostStar, maxStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    const ladder = Star2Config.inst
    const present = ladder.getDataByStar(maxStar)
    // The grade after the best one reached, but not below the first paid one: with startID 5, a
    // present id of 3 gives 5 and one of 7 gives 8. If the ladder has no such grade, its last one
    // is taken.
    const next = ladder.getTypeData(Math.max(startID, (present?.id ?? 0) + 1), false) ?? ladder.dicList.at(-1)!
    this.badge.setData(humanStar >= ghostStar ? GradeType.FiveEle : GradeType.Judge, next.rang[0])
    this.txtMaxStar.text = present?.name ?? ''
    this.txtCurStar.text = next.name
    this.txtDesc.setVar('name', next.name).flushVars()
    // The list starts at startID, so grade 8 with startID 5 reads entry 3; a grade beyond the list
    // shows 0.
    this.txtDescMoney.text = emoney[next.id - startID] ?? 0
  }

  /** Leads to a game of the mode whose grade is paid, with the better camp; if both are equal, with that of the last role. */
  @Click('btnGo')
  onGo(): void {
    const { humanStar, ghostStar } = GlobalValue.userInfo.getModeData(GameModeID.free)
    const better = humanStar > ghostStar ? RoleType.HUMAN : RoleType.GHOST
    CreateRoomRule.inst.openRoomWin(humanStar === ghostStar ? lastCamp() : better, GameModeID.free)
  }
}
