/*
 * Shows one season challenge as a list row and reacts to its two buttons. setChallengeItem
 * compares the player's progress with the task's target, picks the page and keeps the task, so a
 * later tap acts on the task last given to the row. One button follows the task's rule, the other
 * claims the reward by the task's id.
 */
import { LogId } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { PassCheckDefine } from '#modules/UiPassCheck/PassCheckDefine'
import { CMD } from '#net/CMD'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { PassCheckChallengeTypeData } from '#tables/readers/PassCheckChallengeConfig'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { selectPage } from '#widgets/selectPage'

/** Pages of "typeC". */
enum StatePage {
  UNFINISHED,
  UNFINISHED_WITH_BUTTON,
  READY,
  TAKEN,
}

export class PassCheckChallengeItem extends MyFuiComponent {
  private task!: PassCheckChallengeTypeData

  setChallengeItem(task: PassCheckChallengeTypeData): void {
    // A task without an entry in the pass data counts as 0 done and not taken.
    const { num = 0, finish = 0 } = PassCheckModel.inst.pass.challengeTask[task.id] ?? {}
    const unreached = task.rule ? StatePage.UNFINISHED_WITH_BUTTON : StatePage.UNFINISHED
    this.task = task
    this.getChild('txtExp').text = task.exp
    this.getChild('txtTitle').text = Tagged.of(task.title)
    this.getChild('txtContent').text = Tagged.of(task.desc).replace('{num}', () => tagged`[color=#DCA30C]${num}[/color][color=#FFFFFF]/${task.num}[/color]`)
    // A taken reward wins over the count: 5 of 5 is READY, but TAKEN once finish is set.
    selectPage(this, 'typeC', finish ? StatePage.TAKEN : num >= task.num ? StatePage.READY : unreached)
  }

  @Click('btnGo')
  onGo(): void {
    CMD.instance.operlog(LogId.Log_3628)
    RecommendRuleParser.parseRule(this.task.rule)
  }

  @Click('btnGet')
  onGet(): void {
    CMD.instance.operlog(LogId.Log_3627)
    const { id } = this.task
    PassCheckDefine.claim(`challenge ${id}`, (handler, answered) => handler.cmdGetChallengeTaskReward(id, answered))
  }
}
