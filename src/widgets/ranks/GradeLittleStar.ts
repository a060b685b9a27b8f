import type { GradeType } from '#common/define/Enums'
import { DISPLAY_TYPE } from '#common/define/Enums'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { GradeStar } from '#widgets/ranks/GradeStar'
import { selectPageIfThere } from '#widgets/selectPage'

/** A badge for rows of lists. It is too small to show the number of stars. */
export class GradeLittleStar extends GradeStar {
  override setData(gradeType: GradeType, stars?: number | null, displayType: DISPLAY_TYPE = DISPLAY_TYPE.free): void {
    super.setData(gradeType, stars, displayType)
  }

  protected override showStep(art: FuiComponent | null, step: number): void {
    selectPageIfThere(art, 'danLevel', step)
  }
}

bindToCommUi(GradeLittleStar, 'GradeLittleStar')
