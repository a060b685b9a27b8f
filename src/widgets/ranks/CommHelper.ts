/*
 * Creates badge components from the common UI package, adds them to a container and, if a number
 * of stars is given, fills them at once. The three setters share `add` and differ in the item and
 * class they pass to it. Each returns its badge, so that the caller can update it later through
 * `setData`.
 */
import type { GradeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ObjUtil } from '#common/ObjUtil'
import { getQualityColor, qualityLightColor } from '#common/qualityColors'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiClass } from '#platform/ui/FuiPackage'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { GradeInfoCom } from '#widgets/ranks/GradeInfoCom'
import { GradeLittleStar } from '#widgets/ranks/GradeLittleStar'
import { GradeStar } from '#widgets/ranks/GradeStar'

/** Creates badges of grades in their containers. Without stars they are empty until their `setData` is called. */
export class CommHelper {
  static readonly getQualityColor = getQualityColor
  static readonly qualityLightColor = qualityLightColor

  static setGradeStar(container: FuiComponent, gradeType?: GradeType, stars?: number | null, big = false): GradeStar {
    const badge = add(container, big ? 'GradeStarBig' : 'GradeStar', GradeStar)
    // A count of 0 is treated like a missing one, so the badge stays unfilled.
    if (stars) badge.setData(gradeType ?? 0, stars)
    return badge
  }

  static setGradeInfo(container: FuiComponent, gradeType?: GradeType, stars?: number | null, align?: number): GradeInfoCom {
    const badge = add(container, 'GradeInfoCom', GradeInfoCom)
    // An `align` left out becomes 0 through the default of `setData`.
    if (stars) badge.setData(gradeType ?? 0, stars, align)
    return badge
  }

  static setGradeLittleStar(container: FuiComponent, gradeType?: GradeType, stars?: number | null): GradeLittleStar {
    const badge = add(container, 'GradeLittleStar', GradeLittleStar)
    if (stars) badge.setData(gradeType ?? 0, stars)
    return badge
  }

  /** For plain data only. */
  static deepCloneObj<T>(value: T): NonNullable<T> | null {
    return ObjUtil.deepCopy(value) ?? null
  }
}

/**
 * Doesn't look for an earlier badge: a second call for the same container adds another child, so
 * keep the returned badge for updates.
 */
function add<Badge extends FuiComponent>(container: FuiComponent, item: string, type: FuiClass<Badge>): Badge {
  return container.addChild(FuiPackage.create(UIDefine.commui, item, type)!)
}
