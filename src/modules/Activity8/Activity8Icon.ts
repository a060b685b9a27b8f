import { LogId } from '#common/define/enums/LogId'
import { RedDotId } from '#common/define/enums/widgets'
import { ActivityTipIcon } from '#widgets/features/activity/ActivityTipIcon'

export class Activity8Icon extends ActivityTipIcon {
  protected readonly plan = { dot: RedDotId.NeiCeZhuanShu, log: LogId.Log_2035 }
}
