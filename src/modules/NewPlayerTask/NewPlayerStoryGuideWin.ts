import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { NewPlayerTaskTypeData } from '#tables/readers/NewPlayerTaskConfig'
import { OwnedWindow } from '#widgets/features/OwnedWindow'
import { selectPage } from '#widgets/selectPage'

const ASKS_FOR_REWARD = 'EVENT_GET_ROLE_STORY_AWARD'

/** Tells where the roles' stories are read. */
export class NewPlayerStoryGuideWin extends OwnedWindow {
  override adaptScreen = true
  private _task: NewPlayerTaskTypeData | undefined

  setTaskData(task: NewPlayerTaskTypeData): void {
    this._task = task
    selectPage(this, 'titleC', task.type === ASKS_FOR_REWARD)
  }

  override buttonTrigger(name: string): void {
    if (name === 'btnGo') RecommendRuleParser.parseRule(this._task?.rule)
    this.hide()
  }
}
