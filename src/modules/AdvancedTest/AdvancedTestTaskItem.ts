import { CreateRoomSourceType, GameModeID, LogId, LogType, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { CMD } from '#net/CMD'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { AdvancedTestHandler } from '#session/handlers/AdvancedTestHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import { RewardUtil } from '#session/rules/RewardUtil'
import type { ATTaskTypeData } from '#tables/readers/ATTaskConfig'
import { ATTaskConfig } from '#tables/readers/ATTaskConfig'
import { RewardRow } from '#widgets/features/RewardRow'
import { selectPage } from '#widgets/selectPage'

/** Of a common item cell. */
const CELL_SCALE = 0.6

export class AdvancedTestTaskItem extends MyFuiComponent {
  private labIdxR!: FuiTextField
  private labIdxB!: FuiTextField
  private labTask!: FuiTextField
  private labTip!: FuiTextField
  private lstBonus!: FuiList
  declare private rewards: RewardRow
  private taskId = 0

  override onConstruct(): void {
    super.onConstruct()
    this.rewards = new RewardRow(this.lstBonus, CELL_SCALE)
  }

  setData({ id, index, camp, task, tip, bonus }: ATTaskTypeData): void {
    const state = ATTaskConfig.inst.getState(id)
    this.taskId = id
    this.labIdxR.text = this.labIdxB.text = index
    this.labTask.text = Tagged.of(`任  务：${task}`)
    this.labTip.text = Tagged.of(`提  示：${StringUtil.replaceWrapLine(tip ?? '')}`)
    this.rewards.show(RewardUtil.analysisBonus(bonus) ?? [])
    selectPage(this, 'camp', String(camp))
    selectPage(this, 'state', state)
  }

  @Click('btnRecv')
  onClaim(): void {
    const { taskId } = this
    void this.guarded(`claim ${taskId}`, () => AdvancedTestHandler.instance.getReward(taskId))
  }

  /** The room is the same for every trial, because the server knows the task's camp. After the battle this module opens again. */
  @Click('btnEnter')
  onEnter(): void {
    const wish = { createRoomSourceID: CreateRoomSourceType.JinJieShiLian, ATtaskId: this.taskId, battleType: TypeDefine.BATTLE_TYPE_ATGUIDE }
    CMD.instance.operlog(LogId.Log_2032, LogType.OutBattle, [this.taskId])
    CreateRoomRule.inst.openRoomWin(RoleType.HUMAN, GameModeID.match5v1, -1, -1, wish)
  }
}
