import { UIDefine } from '#common/define/UIDefine'

/** Shared by the loading screens of all modes: their tasks, and how much each counts in the total. */
export class BattleLoadTypeDefine {
  static readonly moduleName = UIDefine.BattleLoadModule
  static readonly TASK_RES_LOAD = 'TASK_RES_LOAD'
  static readonly TASK_MESH_INIT = 'TASK_MESH_INIT'
  static readonly TASK_BATTLE_DATA_INIT = 'TASK_BATTLE_DATA_INIT'
  static readonly RES_DATA = 0.8
  static readonly SCENE_MESH_DATA = 0.15
  static readonly BATTLE_DATA = 0.05
  /** Sent on the module's bus when the figure of a seat is loaded. */
  static readonly ROLE_IMG_LOAD_COMPLETE = 'ROLE_IMG_LOAD_COMPLETE'

  /** Stricter than `isAI`, by which the seats tell a computer player. */
  static checkUserAI(id: string | number): boolean {
    return String(id).startsWith('AI')
  }
}
