import { UIDefine } from '#common/define/UIDefine'
import { defineModule } from '#framework/module/defineModule'
import { FeedbackIcon } from '#modules/Feedback/FeedbackIcon'
import { FeedbackMediator } from '#modules/Feedback/FeedbackMediator'
import type { FeedbackParams } from '#modules/Feedback/FeedbackWindow'

declare module '#framework/module/startRecords' {
  interface StartRecords {
    Feedback: FeedbackParams
  }
}

export const register = defineModule(UIDefine.Feedback, FeedbackMediator, FeedbackIcon)
