/*
 * Lets the player choose one of two skins and shows how far both camps are from the grade that it
 * takes. `initView` fills in what stays fixed, such as the dates, the amounts and the tiles, and
 * connects the two buttons. `refresh` draws what depends on the record: `choiceOf` turns it into
 * controller pages and a state for each skin, and the camps' stars come from the player's data. A
 * tap asks `choiceOf` again and, after a confirmation, sends the choice.
 */
import { DISPLAY_TYPE, GameModeID, ItemId, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { monthAndDay } from '#common/serverDays'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { ActivityMgr } from '#models/activity/ActivityMgr'
import { Activity8ItemCom } from '#modules/Activity8/Activity8ItemCom'
import { FIRST_SKIN, middleOf, SECOND_SKIN } from '#modules/Activity8/figures'
import type { Launch, LaunchArgs } from '#modules/Activity8/launch'
import { choiceOf, SkinState } from '#modules/Activity8/launch'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { Star2Config } from '#tables/readers/Star2Config'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage } from '#widgets/selectPage'

const CHOICE_PHASE = 3
/**
 * The keys are names of children; `initView` gives each of them the item whose tips it shows.
 */
const TILES = { comTwo: 401_011, comJY: 102_031, comQX: 109_021, comGold: ItemId.MONEY, comSmoney: ItemId.SMONEY }
/** The package's items for them. */
const TILE_ITEMS = [8, 9, 10, 11, 12].map((n) => `Component${n}`)
const SKIN_NAMES = ['简樱', '祁翔']
const BADGE_SCALE = 1.3
/**
 * The order counts: a camp's position is the index of its badge and also the first argument of the
 * badge's `setData`.
 */
const CAMPS = [
  { camp: RoleType.HUMAN, field: 'humanStar', icon: 'humanIcon', mark: 'comGradeHuman' },
  { camp: RoleType.GHOST, field: 'ghostStar', icon: 'ghostIcon', mark: 'comGradeGhost' },
] as const

/** The choice between two skins, for those who qualify in the last test phase. */
export class Activity8Window extends ActivityPage<Launch, LaunchArgs> {
  private labGold!: FuiTextField
  private labsmoney!: FuiTextField
  private labGrade!: FuiTextField
  private labTime!: FuiObject
  private labLoginTime!: FuiObject
  private badges: GradeStar[] = []

  /**
   * Makes the tiles `Activity8ItemCom`, which `initView` relies on when it sets their
   * `itemTypeData`.
   */
  protected override initComponents(): void {
    for (const item of TILE_ITEMS) this.registerComponent(item, Activity8ItemCom)
  }

  protected override initView(): void {
    super.initView()
    const { dayBonus, neiCeTime, firstLoginTime, needStar } = this.args
    // The amounts in the texts are those of the first day's gift of phase 1. One that is left out
    // counts as 0.
    const { money = 0, smoney = 0 } = dayBonus[1][0]
    this.labGold.setVar('num', money).flushVars()
    this.labsmoney.setVar('num', smoney).flushVars()
    const grade = Star2Config.inst.getDataByStar(needStar[CHOICE_PHASE].humanStar)?.name ?? ''
    // Most names end in the step, as in "黄金二段".
    this.labGrade.setVar('grade', grade.endsWith('段') ? grade : `${grade}段位`).flushVars()
    // The date is the last day that still counts, hence 24:00, the end of that day.
    this.labTime.text = `${monthAndDay(neiCeTime[CHOICE_PHASE].endTime)}24:00`
    this.labLoginTime.text = `${monthAndDay(firstLoginTime[CHOICE_PHASE].endTime)}24:00`
    this.badges = CAMPS.map(({ icon }) => CommHelper.setGradeStar(this.getChildRecursive(icon)))
    for (const badge of this.badges) badge.setScale(BADGE_SCALE, BADGE_SCALE)
    for (const [tile, id] of Object.entries(TILES)) this.getChildRecursive<Activity8ItemCom>(tile).itemTypeData = ItemConfig.inst.getTypeData(id)
    for (const i of SKIN_NAMES.keys()) this.buttonOf(i).onClick(() => this.choose(i))
  }

  private buttonOf(skin: number): FuiComponent {
    return this.getChildRecursive(`btnPhase${skin + 1}`)
  }

  override onStartUp(): void {
    super.onStartUp()
    const second = this.getChildRecursive<FuiComponent>('comRole2')
    this.showFigure(this.getChildRecursive('comRole1'), FIRST_SKIN)
    this.showFigure(second, SECOND_SKIN, middleOf(second))
  }

  protected refresh(): void {
    // What is left in `pages` is selected by name, so a field added to `Choice` must either be a
    // controller of this window or be taken out here.
    const { skins, entry, ...pages } = choiceOf(this.record)
    for (const [controller, page] of Object.entries({ ...pages, finish: entry.reach ? 1 : 0 })) selectPage(this.contentPane, controller, page)
    for (const [i, state] of skins.entries()) selectPage(this.buttonOf(i), 'state', state)
    for (const [i, { camp, field, mark }] of CAMPS.entries()) {
      const stars = GlobalValue.userInfo.getModeData(GameModeID.free)[field]
      const grade = this.getChildRecursive<FuiComponent>(mark)
      this.badges[i].setData(i, stars, DISPLAY_TYPE.free)
      // `bigID` counts from 1 and the pages from 0, so 3 selects page 2. Stars without a row fall
      // back to the first page.
      selectPage(grade, 'grade', (Star2Config.inst.getDataByStar(stars)?.bigID ?? 1) - 1)
      // Having qualified marks both camps. Before that each camp has its own bit in `flag`, and
      // `&` binds tighter than `||`, so the bit is tested first.
      selectPage(grade, 'c1', !!(entry.reach || (entry.flag ?? 0) & camp))
    }
    ActivityMgr.setCustomData(this.activityId, { ...this.record })
  }

  /**
   * The state is worked out anew at the tap, from the record as it is then. Apart from a locked
   * and an open skin, a tap has no effect.
   */
  private choose(skin: number): void {
    const state = choiceOf(this.record).skins[skin]
    if (state === SkinState.LOCKED) Toasts.show('将五行者和审判者均升至黄金段位，才可选择哦')
    else if (state === SkinState.OPEN) {
      // Skins are counted from 1 in the request: the second one, index 1, is sent as 2, the number
      // for which `choiceOf` shows it as chosen and the first one as passed over.
      askSure(`确定要选择${SKIN_NAMES[skin]}·灵能特工皮肤\n作为公测时的奖励吗？`, () => this.send('selectReward', { phase: CHOICE_PHASE, selectID: skin + 1 }))
    }
  }
}
