/*
 * Shows a grade as a badge with a name and a number of stars. `setData` passes the stars to the
 * inner `GradeStar`, which finds the grade, and then reads that grade back for the texts and the
 * layout. The display type is kept in a field, because `setNum` and `setAlign` can also be called
 * on their own.
 */
import type { GradeType } from '#common/define/Enums'
import { DISPLAY_TYPE, GradeSubType } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import { DanModel } from '#models/DanModel'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import type { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPage } from '#widgets/selectPage'

/** A grade's badge with its name and its stars. */
export class GradeInfoCom extends FuiComponent {
  private displayType = DISPLAY_TYPE.dan

  get gradeStar(): GradeStar {
    return this.getChild('gradeStar')
  }

  get starTypeData(): BaseStarTypeData | null {
    return this.gradeStar.starTypeData
  }

  private get isTop(): boolean {
    return this.gradeStar.bigID === GradeSubType.WangZhe
  }

  setData(gradeType: GradeType, stars?: number | null, align = 0, displayType: DISPLAY_TYPE = DISPLAY_TYPE.dan): void {
    const total = stars ?? 0
    this.displayType = displayType
    // Display types 0 and 1 share page 0; 2 gives page 1.
    selectPage(this, 'displayTypeC', Math.max(0, displayType - 1))
    this.gradeStar.setData(gradeType, total, displayType)
    const band = this.starTypeData
    // The badge keeps its former grade when no grade has this total, so the range, both ends
    // included, is checked before its name is used.
    if (!band || total < band.rang[0] || total > band.rang[1]) return
    this.getChild('nameTxt').text = band.name
    this.setNum(total)
    this.setAlign(align)
  }

  setNum(stars: number): void {
    selectPage(this, 'state', this.isTop)
    this.getChild('numTxt').text = DanModel.inst.getStarConfig(this.displayType).getLevelInfoByStar(stars)?.curDanStar ?? 0
  }

  /** 0: the name is above the line with the stars. 1: the name is in the middle, and there is no line with stars. */
  setAlign(align: number): void {
    // The free mode overrides `align`, and the top grade turns 1 into 0.
    if (this.displayType === DISPLAY_TYPE.free) selectPage(this, 'align', 1)
    else if (align === 0 || align === 1) selectPage(this, 'align', this.isTop ? 0 : align)
  }
}

bindToCommUi(GradeInfoCom, 'GradeInfoCom')
