import { LogId } from '#common/define/enums/LogId'
import { RedDotId } from '#common/define/enums/widgets'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity22Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.AdvancedGift, clickKey: 'Activity22Icon_click', log: LogId.Log_2042 }
}
