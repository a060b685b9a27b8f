/*
 * Puts four movement buttons on the screen and sends their touches over the global bus as key
 * presses with the letter's key code. Since no real key event arises, `hold` also has to set the
 * light itself; `KeyLights` adds the lights for a real keyboard.
 */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { KeyLights } from '#battle/hud/panel/joystick/KeyLights'
import type { MoveKey } from '#battle/hud/panel/joystick/keys'
import { MOVE_KEYS } from '#battle/hud/panel/joystick/keys'
import { onTouches } from '#battle/hud/pieces/touches'
import { EventDefine } from '#common/define/EventDefine'
import { globalBus } from '#framework/LocalEventDispatcher'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** W, A, S and D on the screen. The keyboard joystick receives their presses like those of real keys. */
export class KeyboardUI extends FuiComponent {
  private lights!: KeyLights

  override onConstruct(): void {
    super.onConstruct()
    this.lights = new KeyLights(this, 'letters')
    for (const key of MOVE_KEYS) {
      const press = () => this.hold(key, true)
      const release = () => this.hold(key, false)
      onTouches(this.getChild(key.button), this, press, release)
    }
  }

  override dispose(): void {
    this.lights.dispose()
    super.dispose()
  }

  private hold(key: MoveKey, isHeld: boolean): void {
    // The event carries only a `keyCode`, which is what the keyboard joystick's listeners look the
    // direction up by.
    globalBus().dispatchEvent(isHeld ? EventDefine.PRESS_KEYBOARD_UI : EventDefine.LOOSE_KEYBOARD_UI, { keyCode: key.letter })
    this.lights.highlight(key, isHeld)
  }
}

bindToBattleUi(KeyboardUI, BATTLE_UI, 'KeyboardUI')
