import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FeedbackIcon } from '#modules/Feedback/FeedbackIcon'
import { FeedbackMediator } from '#modules/Feedback/FeedbackMediator'

export function register(): void {
  ModuleMgr.registerModule(UIDefine.Feedback, FeedbackMediator)
  ModuleMgr.registerIcon(UIDefine.Feedback, FeedbackIcon)
}
