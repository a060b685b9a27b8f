/*
 * Finds the grade for a number of stars in the table of the display type and selects the matching
 * pages of the badge. The found row stays in `starTypeData`, where `GradeInfoCom` reads it.
 * Subclasses change how the step within a grade is shown by overriding `showStep`.
 */
import type { GradeType } from '#common/define/Enums'
import { DISPLAY_TYPE } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import { DanModel } from '#models/DanModel'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { BaseStarTypeData } from '#tables/BaseStarConfig'
import { selectPage } from '#widgets/selectPage'

/** The badge of the grade that a number of stars has reached. */
export class GradeStar extends FuiComponent {
  gradeType: GradeType | undefined
  displayType: DISPLAY_TYPE | undefined
  /** The shown grade. It doesn't change for a number of stars that no grade has. */
  starTypeData: BaseStarTypeData | null = null

  get bigID(): number | undefined {
    return this.starTypeData?.bigID
  }

  setData(gradeType: GradeType, stars?: number | null, displayType: DISPLAY_TYPE = DISPLAY_TYPE.dan): void {
    const isFree = displayType === DISPLAY_TYPE.free
    this.gradeType = gradeType
    this.displayType = displayType
    selectPage(this, 'displayType', isFree)
    const band = DanModel.inst.getStarConfig(displayType).getDataByStar(stars)
    // Without a row, the grade and step on show stay as they were, while the type below is still
    // updated.
    if (band) {
      this.starTypeData = band
      selectPage(this, 'grade', band.bigID)
      this.showStep(this.art('gradeLoader'), band.subID)
    }
    selectPage(this.art(isFree ? 'levelLoader' : 'gradeLoader'), 'type', gradeType)
  }

  /**
   * `art` is null while the loader holds no component, so overrides must accept that too.
   */
  protected showStep(art: FuiComponent | null, step: number): void {
    const number = art?.findChild('numTxt')
    if (number) number.text = step
  }

  private art(loaderName: string): FuiComponent | null {
    return this.getChild<FuiLoader>(loaderName).component ?? null
  }
}

// One class serves both items, so the big badge needs the same controllers and loaders.
bindToCommUi(GradeStar, 'GradeStar', 'GradeStarBig')
