/** Events between the widgets of a battle, sent by `hudBus()`. */
export class BattleEvent {
  static readonly HUMAN_SKILL_PROMPT_UI = 'HUMAN_SKILL_PROMPT_UI'
  static readonly AUDIENCE_REMAIN_UI_COMPLETE = 'AUDIENCE_REMAIN_UI_COMPLETE'
  static readonly HANDLE_ITEM = 'HANDLE_ITEM'
  static readonly TRANSFORM_ITEM = 'TRANSFORM_ITEM'
  static readonly RESET_TIEM_OPERATION = 'RESET_TIEM_OPERATION'
  /** The player follows another hero now, and `CombatApi.viewEntity` is that one. Who shows things by what the viewed player may see decides again. */
  static readonly VIEWER_CHANGED = 'VIEWER_CHANGED'
}
