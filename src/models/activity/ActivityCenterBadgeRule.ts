import { ActivityListBadgeType } from '#common/define/Enums'

/** Badges on the tabs of a center. */
export class ActivityCenterBadgeRule {
  /** By activity id; without a rule a tab has none. */
  static readonly rule: Readonly<Record<number, ((id: number) => ActivityListBadgeType) | undefined>> = {
    15: () => ActivityListBadgeType.TIME_LIMIT,
    99999: () => ActivityListBadgeType.NONE,
  }
}
