import { OneWindowMediator } from '#framework/module/MyModuleMediator'
import type { FeedbackParams } from '#modules/Feedback/FeedbackWindow'
import { FeedbackWindow } from '#modules/Feedback/FeedbackWindow'

export class FeedbackMediator extends OneWindowMediator<FeedbackParams>(FeedbackWindow, 'MainUI') {
  override configFiles = ['feedBack.csv']
}
