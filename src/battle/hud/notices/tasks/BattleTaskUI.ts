import { bindToHudKey, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattleBaseTaskUI } from '#battle/hud/notices/tasks/BattleBaseTaskUI'
import type { BattleGameTaskUI } from '#battle/hud/notices/tasks/BattleGameTaskUI'
import { isDone } from '#battle/hud/notices/tasks/BattleGameTaskUI'
import type { BattleTaskInfo } from '#battle/model/BattleTaskInfo'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const LINE_HEIGHT = 30

/** The player's own task above the goal of his side. It sets the height of its box, which the prompts follow. */
export class BattleTaskUI extends BaseBattleUI {
  private m_pBox: FuiComponent | null = null
  private m_pHeightEx = 0
  private m_pGameTaskUI: BattleGameTaskUI | null = null
  private m_pCampTaskUI: BattleBaseTaskUI | null = null

  get allHeight(): number {
    return this.m_pBox?.height ?? 0
  }

  setBox(box: FuiComponent): void {
    this.m_pBox = box
    this.touchable = false
    box.addChild(this)
  }

  createUI(): void {
    const task = getCurTaskInfo()
    this.m_pGameTaskUI = task ? createBattleUi<BattleGameTaskUI>('BattleGameTaskUI') : null
    if (this.m_pGameTaskUI) this.addChild(this.m_pGameTaskUI).info = task
    const goal = CombatApi.battleProxy.instanceTypeData?.taskFuiResData
    this.m_pCampTaskUI = goal?.bundle ? createBattleUi<BattleBaseTaskUI>(goal.resName, goal.bundle) : null
    if (this.m_pCampTaskUI) this.addChild(this.m_pCampTaskUI).onEcsUpdate()
    this.updateBoxHeight()
  }

  /** Reserves this height below the lines for another widget. */
  setHeightEx(extra: number): void {
    this.m_pHeightEx = extra
    this.updateBoxHeight()
  }

  /** For a player who is out. His side's goal stays. */
  endOwnTasks(): void {
    this.m_pGameTaskUI?.dispose()
    this.m_pGameTaskUI = null
    this.updateBoxHeight()
  }

  override OnEcsUpdate(): void {
    const line = this.m_pGameTaskUI
    this.m_pCampTaskUI?.onEcsUpdate()
    line?.onEcsUpdate()
    if (!line?.isComplete) return
    line.info = taskAt((line.info?.typeData?.step ?? 0) + 1)
    if (line.info) return
    this.endOwnTasks()
  }

  private updateBoxHeight(): void {
    const lines = [this.m_pGameTaskUI, this.m_pCampTaskUI].filter((line) => line !== null)
    for (const [i, line] of lines.entries()) line.y = i * LINE_HEIGHT
    if (this.m_pBox) this.m_pBox.height = this.m_pHeightEx + lines.length * LINE_HEIGHT
  }
}

function taskAt(step: number): BattleTaskInfo | undefined {
  return CombatApi.battleProxy.getMyRoleInfo()?.getTaskByStep(step)
}

/** The first unfinished one; the chain ends at a missing step. Whoever is out has none. */
function getCurTaskInfo(): BattleTaskInfo | undefined {
  if (CombatApi.battleProxy.getMyRoleInfo()?.isOver) return undefined
  let step = 1
  while (isDone(taskAt(step))) step++
  return taskAt(step)
}

bindToHudKey(BattleTaskUI, EcsDefine.HUD_GAME_TASK_UI)
