import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { KeyLights } from '#battle/hud/panel/joystick/KeyLights'
import type { MoveKey } from '#battle/hud/panel/joystick/keys'
import { MOVE_KEYS } from '#battle/hud/panel/joystick/keys'
import { EventDefine } from '#common/define/EventDefine'
import { LocalEventDispatcher } from '#framework/LocalEventDispatcher'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** W, A, S and D on the screen. The keyboard joystick receives their presses like those of real keys. */
export class KeyboardUI extends FuiComponent {
  private lights!: KeyLights

  override onConstruct(): void {
    super.onConstruct()
    this.lights = new KeyLights(this, 'letters')
    for (const key of MOVE_KEYS) {
      const { node } = this.getChild(key.button)
      node.on('touch-start', () => this.hold(key, true))
      node.on('touch-end', () => this.hold(key, false))
      node.on('touch-cancel', () => this.hold(key, false))
    }
  }

  override dispose(): void {
    this.lights.dispose()
    super.dispose()
  }

  private hold(key: MoveKey, isHeld: boolean): void {
    LocalEventDispatcher.getInst('Global').dispatchEvent(isHeld ? EventDefine.PRESS_KEYBOARD_UI : EventDefine.LOOSE_KEYBOARD_UI, { keyCode: key.letter })
    this.lights.highlight(key, isHeld)
  }
}

bindToBattleUi(KeyboardUI, BATTLE_UI, 'KeyboardUI')
