import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { NewPlayerTaskTypeData } from '#tables/readers/NewPlayerTaskConfig'
import { OwnedWindow } from '#widgets/features/OwnedWindow'
import { turnTo } from '#widgets/turnTo'

const ASKS_FOR_REWARD = 'EVENT_GET_ROLE_STORY_AWARD'

/** Tells where the roles' stories are read. */
export class NewPlayerStoryGuideWin extends OwnedWindow {
  override adaptScreen = true
  private _task: NewPlayerTaskTypeData | undefined

  setTaskData(task: NewPlayerTaskTypeData): void {
    this._task = task
    turnTo(this, 'titleC', Number(task.type === ASKS_FOR_REWARD))
  }

  override buttonTrigger(name: string): void {
    if (name === 'btnGo') RecommendRuleParser.parseRule(this._task?.rule)
    this.hide()
  }
}
