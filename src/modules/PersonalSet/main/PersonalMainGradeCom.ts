import { DISPLAY_TYPE, GameModeID, GradeSubType, GradeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import { Star1Config } from '#tables/readers/Star1Config'
import { Star2Config } from '#tables/readers/Star2Config'
import { freeLevelName, starsOf } from '#widgets/features/profile/grades'
import { CommHelper } from '#widgets/ranks/CommHelper'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** One star of a grade. */
export class PersonalStarCountCom extends FuiComponent {
  /** 1: the star is filled. */
  initData(value: number): void {
    selectPage(this, 'state', value)
  }
}

/** The player's rank on one side: the ranked grade with its stars, or the free level with its progress. */
export class PersonalMainGradeCom extends MyFuiComponent {
  private belowCom!: FuiComponent
  private starList!: FuiList
  private levelProgress!: FuiProgressBar
  private txtLevelName!: FuiTextField
  private recordTxt!: FuiTextField
  private numTxt!: FuiTextField
  private gradeStar!: FuiComponent
  declare private badge: GradeStar

  override onConstruct(): void {
    super.onConstruct()
    this.badge = CommHelper.setGradeStar(this.gradeStar, undefined, null, true)
  }

  initData(kind: GradeType, mode: GameModeID): void {
    const record = GlobalValue.userInfo.getModeData(mode)
    const side = kind === GradeType.FiveEle ? 'human' : 'ghost'
    const isRanked = mode === GameModeID.match5v1
    const stars = starsOf(record, kind)
    const band = (isRanked ? Star1Config.inst : Star2Config.inst).getDataByStar(stars)
    this.txtLevelName.font = `ui://${UIDefine.PersonalSet}/${side}_level_fnt`
    selectPage(this, 'type', kind)
    for (const part of [this, this.belowCom]) selectPageIfThere(part, 'ladder', isRanked)
    if (!band) return
    this.badge.setData(kind, stars, isRanked ? DISPLAY_TYPE.dan : DISPLAY_TYPE.free)
    if (!isRanked) {
      this.showLevel(band, stars, record[`${side}StarScore`])
      return
    }
    this.showGrade(band, stars)
    const [wins, games] = [record[`${side}WinCnt`], record[`${side}GameCnt`]]
    this.recordTxt.text = games ? `${wins}胜/${games}场` : '暂未参赛'
  }

  private showGrade({ rang: [first, last], bigID, subID, name }: BaseStarTypeData, stars: number): void {
    const isTop = bigID === GradeSubType.WangZhe
    selectPage(this, 'state', isTop)
    selectPageIfThere(this, 'bigID', bigID)
    selectPageIfThere(this, 'subID', subID)
    this.txtLevelName.text = name
    this.numTxt.text = stars - first + 1
    this.starList.itemRenderer = (index, star) => (star as PersonalStarCountCom).initData(Number(stars >= first + index))
    this.starList.numItems = isTop ? 0 : last - first + 1
  }

  private showLevel(band: BaseStarTypeData, stars: number, points: number): void {
    const [first, last] = band.rang
    this.txtLevelName.text = freeLevelName(band)
    this.levelProgress.max = (last - first + 1) * band.starScore
    this.levelProgress.value = (stars - first) * band.starScore + points
  }
}
