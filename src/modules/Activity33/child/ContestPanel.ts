/*
 * Shows how the player stands in the contest of one camp, in one of three views: the result once
 * the end time has passed, the place among neighbours while it pays, or the grade still needed.
 * updateRank picks the view after asking RankHandler for the camp's list, and the three private
 * show methods fill in the texts. Bands and rewards come from the contest module. The camp is read
 * from the controller at every use, so a switch of camp needs a new call of updateRank.
 */
import { DateUtil } from '#common/DateUtil'
import { GameModeID, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ServerTime } from '#common/ServerTime'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { ContestRow, GradeView } from '#modules/Activity33/child/ContestRow'
import { showGrade } from '#modules/Activity33/child/ContestRow'
import { bandsOf, endFields, getBonusValue, LISTS, nextBetterRank } from '#modules/Activity33/contest'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { OwnRankEntry, RankEntry } from '#session/handlers/RankHandler'
import { RankHandler } from '#session/handlers/RankHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { activity33Config } from '#tables/readers/activity33Config'
import { RankingConfig } from '#tables/readers/RankingConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage } from '#widgets/selectPage'

/**
 * Rows shown at most, the player's own included.
 */
const ROWS = 3

/** The player's place and score in the contest of one camp. The package's controller "camp" says which one. */
export class ContestPanel extends MyFuiComponent implements GradeView {
  comGradeIcon!: FuiComponent
  txtGrade!: FuiObject
  txtStar!: FuiObject
  private txtEndTime!: FuiObject
  private txtEndRank!: FuiObject
  private txtEndReward!: FuiObject
  private lstRank!: FuiList
  private txtNextBit!: FuiObject
  private txtNextReward!: FuiObject
  private txtNextReward2!: FuiObject
  private txtReward!: FuiObject
  private readonly latest = new LatestRequest()

  private get camp(): number {
    return this.getController('camp').selectedIndex
  }

  async updateRank(): Promise<void> {
    const end = DateUtil.configToDate(endFields().join('~'))
    const isOver = ServerTime.instance.getServerDate() >= end
    // Taken before the await: a later call makes this one outdated, so a slow answer can't
    // overwrite the newer one.
    const isCurrent = this.latest.begin()
    selectPage(this, 'end', isOver)
    const lists = RankHandler.instance
    const reply = await (isOver ? lists.getLastRanking(LISTS[this.camp]) : lists.getRanking(LISTS[this.camp], 1))
    if (!reply || !isCurrent() || this.isDisposed) return
    const { ranking = 0 } = reply.info
    const band = activity33Config.inst.getRankIndex(this.camp, ranking)
    // After the end any place above 0 counts, even outside the bands; while the contest runs, the
    // place must lie in a band.
    selectPage(this, 'up', isOver ? ranking > 0 : band >= 0)
    if (isOver) this.showResult(ranking, end)
    else if (band >= 0) this.showPlace(reply.info, band)
    else this.showRequirement(reply.info)
  }

  private showResult(ranking: number, end: Date): void {
    this.txtEndTime.text = DateUtil.millisecondsToDate(end.getTime(), 'hh:mm')
    this.txtEndRank.text = ranking
    this.txtEndReward.text = getBonusValue(this.camp, ranking)
  }

  private showPlace({ ranking, aroundArr = [] }: OwnRankEntry, band: number): void {
    const camp = this.camp
    // Starts one entry above the player: found at index 4, entries 3 to 5 are shown. At index 0,
    // or if the player isn't in the list, Math.max keeps the start at 0.
    const from = Math.max(0, aroundArr.findIndex(({ uid }) => uid === GlobalValue.userInfo.uid) - 1)
    const shown = aroundArr.slice(from, from + ROWS)
    fillList<RankEntry, ContestRow>(this.lstRank, 'Activity33/rankItem', shown, (row, entry) => row.show(entry, camp))
    selectPage(this, 'first', band === 0)
    // If places 4 to 10 pay the same and place 3 pays something else, a player on place 7 gets 3
    // here, and the next line shows 4 places to climb.
    const better = nextBetterRank(camp, ranking)
    this.txtNextBit.text = ranking - better
    this.txtNextReward.text = getBonusValue(camp, better)
    this.txtNextReward2.text = getBonusValue(camp, 1)
  }

  /** Shows how many stars it takes to get a reward. */
  private showRequirement({ ranks, last_score = 0 }: OwnRankEntry): void {
    const camp = this.camp
    const last = bandsOf(camp).at(-1)?.last ?? 0
    // The list counts as full when ranks[0] reaches the last place of the last band. Then it takes
    // one star more than last_score, so 41 for a score of 40; otherwise the requirement from the
    // ranking table is shown.
    const isListFull = (ranks?.[0] ?? 0) >= last
    const requirement = RankingConfig.inst.getTypeData(LISTS[camp])?.requirement ?? 0
    showGrade(this, camp, isListFull ? last_score + 1 : requirement)
    this.txtReward.text = getBonusValue(camp, last)
  }

  @Click('btnGo')
  @Click('btnGo2')
  @Click('btnGo3')
  onGo(): void {
    CreateRoomRule.inst.openRoomWin(this.camp === 0 ? RoleType.HUMAN : RoleType.GHOST, GameModeID.match5v1)
  }

  @Click('comFive')
  onHumanList(): void {
    ModuleMgr.openModule(UIDefine.Rank, true, { selectIdx: 0 })
  }

  @Click('comJudge')
  onGhostList(): void {
    ModuleMgr.openModule(UIDefine.Rank, true, { selectIdx: 1 })
  }
}
