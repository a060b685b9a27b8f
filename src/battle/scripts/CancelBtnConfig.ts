import { ScriptDefine } from '#battle/context/ScriptDefine'
import { BaseCancelSkill, CancelMode } from '#battle/scripts/BaseCancelSkill'
import type { ScriptRef } from '#tables/ScriptRef'

/** The behaviour of the cancel area during one touch of a skill button. */
export class CancelBtnConfig {
  static readonly followTouch = CancelMode.followTouch
  static readonly delayAutoRemove = CancelMode.delayAutoRemove

  readonly onCancelScript: BaseCancelSkill
  readonly mode: CancelMode

  constructor(cell?: ScriptRef | null) {
    this.onCancelScript = cell ? ScriptDefine.create<BaseCancelSkill>(cell.name, '', cell.param) : new BaseCancelSkill()
    this.mode = this.onCancelScript.mode
  }
}
