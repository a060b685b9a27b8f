/*
 * A small guide window that holds one task and, from its go button, hands that task's rule to the
 * rule parser and hides. setTaskData belongs before show, since both the title page and the rule
 * come from the stored task.
 */
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { NewPlayerTaskTypeData } from '#tables/readers/NewPlayerTaskConfig'
import { selectPage } from '#widgets/selectPage'

const CLAIM_STORY_REWARD = 'EVENT_GET_ROLE_STORY_AWARD'

/** Shows where the player can read the stories of the roles. */
export class NewPlayerStoryGuideWin extends OwnedWindow {
  private task: NewPlayerTaskTypeData | undefined = undefined

  setTaskData(task: NewPlayerTaskTypeData): void {
    this.task = task
    selectPage(this, 'titleC', task.type === CLAIM_STORY_REWARD)
  }

  @Click('btnGo')
  onGo(): void {
    RecommendRuleParser.parseRule(this.task?.rule)
    this.hide()
  }

  @Click('btnClose')
  onCloseClick(): void {
    this.hide()
  }
}
