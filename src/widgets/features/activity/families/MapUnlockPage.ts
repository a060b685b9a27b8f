/*
 * Builds a badge for each camp and the reward row once in `initView`, then redraws them from the
 * activity's record in `refresh`, which relies on them being there. A camp's star count picks its
 * grade, and its bit in `flag` decides whether that grade or the camp's finish group shows. Across
 * both camps, `flag` opens the claim and `reward` ends it.
 */
import { DateUtil } from '#common/DateUtil'
import { DISPLAY_TYPE, GameModeID, GradeType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { dayNumber } from '#common/serverDays'
import { Click } from '#framework/module/bindings'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Bonus } from '#session/rules/RewardUtil'
import { RewardUtil } from '#session/rules/RewardUtil'
import { Star2Config } from '#tables/readers/Star2Config'
import { ActivityPage } from '#widgets/features/activity/ActivityPage'
import { pointAt } from '#widgets/features/activity/pageContract'
import { RewardRow } from '#widgets/features/RewardRow'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage } from '#widgets/selectPage'

interface Opening {
  /** A bit for each camp that has reached its goal: its role type. */
  flag: number
  /**
   * 0 or missing until the reward is claimed; after that the button is disabled and the finger
   * leaves it.
   */
  reward: number
}

/**
 * `name` is part of the children's names in the package, such as `gradeMan` and `grpManFinish`, so
 * the two must change together.
 */
const CAMPS = [
  { name: 'Man', bit: RoleType.HUMAN, gradeType: GradeType.FiveEle, field: 'humanStar' },
  { name: 'Ghost', bit: RoleType.GHOST, gradeType: GradeType.Judge, field: 'ghostStar' },
] as const

/** The reward for a map that has opened, beside the player's grade in each camp. `firstLoginTime` is a day as yyyyMMdd. */
export abstract class MapUnlockPage extends ActivityPage<Opening, { bonus: Bonus; firstLoginTime: number }> {
  /** Where packages leave room for the badges. */
  protected abstract readonly badgeSpot: { x: number; y: number; scale: number }
  /** Of the rewards, if they are common item cells. */
  protected readonly rewardScale: number = 1
  private lstReward!: FuiList
  private btnGet!: FuiObject
  /**
   * In the order of `CAMPS`, since `refresh` finds a camp's badge by its index there.
   */
  private badges: GradeStar[] = []
  private rewards!: RewardRow

  protected override initView(): void {
    super.initView()
    this.badges = CAMPS.map(({ name }) => this.makeBadge(this.gradeOf(name)))
    this.rewards = new RewardRow(this.lstReward, this.rewardScale)
  }

  private makeBadge(grade: FuiComponent): GradeStar {
    const { x, y, scale } = this.badgeSpot
    const badge = CommHelper.setGradeStar(grade, undefined, null, true)
    // Child 0 is drawn first, so the package's own parts of the grade lie over the badge.
    grade.setChildIndex(badge, 0)
    badge.setScale(scale, scale)
    badge.setPosition(x, y)
    return badge
  }

  /** What else the package shows of a camp's grade. */
  protected abstract showGrade(grade: FuiComponent, step: number, isReached: boolean): void

  private gradeOf(camp: string): FuiComponent {
    return this.getChildRecursive(`grade${camp}`)
  }

  protected refresh(): void {
    const { flag = 0, reward = 0 } = this.record
    const { userInfo } = GlobalValue
    for (const [i, { name, bit, gradeType, field }] of CAMPS.entries()) {
      const stars = userInfo.getModeData(GameModeID.free)[field]
      // Without a table row for these stars both fall back to 1, which selects page 0 of `grade`
      // and passes step 1 to `showGrade`.
      const { bigID = 1, subID = 1 } = Star2Config.inst.getDataByStar(stars) ?? {}
      const grade = this.gradeOf(name)
      this.badges[i].setData(gradeType, stars, DISPLAY_TYPE.free)
      selectPage(grade, 'grade', bigID - 1)
      this.showGrade(grade, subID, !!(flag & bit))
      grade.visible = !(flag & bit)
      this.getChildRecursive(`grp${name}Finish`).visible = !grade.visible
    }
    this.rewards.show(RewardUtil.analysisBonus(this.args.bonus), !!reward)
    // As yyyyMMdd numbers, days compare in calendar order: 20240201 is above 20240131. A first
    // login on the very day given in the args counts too.
    selectPage(this.contentPane, 'c1', dayNumber(DateUtil.stampToDate(userInfo.firstLoginTime)) >= this.args.firstLoginTime)
    // One camp's bit is enough; the goal needn't be reached in both.
    selectPage(this.contentPane, 'canGet', !!flag)
    this.btnGet.enabled = !reward
    pointAt(this.btnGet, !!flag && !reward)
  }

  @Click('btnGet')
  onGet(): void {
    this.logClaim()
    this.send('getReward')
  }
}
