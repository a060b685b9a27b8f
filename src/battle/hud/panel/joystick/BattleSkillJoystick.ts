import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'

/** Aims a skill or an item. Its button hides it at the release, so it doesn't fade out. */
export class BattleSkillJoystick extends MyJoystick {
  protected override tweenEndAlpha(): void {}

  /** Its button has accepted the press, wherever that was. A stick that didn't follow it would never be hidden. */
  protected override checkTouchable(): boolean {
    return true
  }
}

bindToBattleUi(BattleSkillJoystick, BATTLE_UI, 'skillJoystick')
