/*
 * Mirrors held movement keys on a component's buttons by listening to the engine's input from
 * construction until `dispose`. The owner must call `dispose`, as the global listeners would
 * otherwise go on selecting buttons of a component that is gone.
 */
import type { KeyEvent, MoveKey } from '#battle/hud/panel/joystick/keys'
import { MOVE_KEYS, moveKeyOf } from '#battle/hud/panel/joystick/keys'
import { MainNotes } from '#common/define/MainNotes'
import { globalBus } from '#framework/LocalEventDispatcher'
import { input } from '#platform/engine/input'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'

/** Selects a component's buttons "keyW" to "keyD" while their keys are held. */
export class KeyLights {
  constructor(
    private readonly host: FuiComponent,
    private readonly keys: 'letters' | 'lettersAndArrows',
  ) {
    input.onKey('down', this.onDown, this)
    input.onKey('up', this.onUp, this)
    globalBus().addEventListener(MainNotes.CANVAS_FOCUS_OUT, this.clearAll, this)
  }

  highlight(key: MoveKey, isHeld: boolean): void {
    this.host.getChild<FuiButton>(key.button).selected = isHeld
  }

  dispose(): void {
    input.offKey('down', this.onDown, this)
    input.offKey('up', this.onUp, this)
    globalBus().removeEventListener(MainNotes.CANVAS_FOCUS_OUT, this.clearAll, this)
  }

  private onDown(event: KeyEvent): void {
    this.update(event, true)
  }

  private onUp(event: KeyEvent): void {
    this.update(event, false)
  }

  private update(event: KeyEvent, isHeld: boolean): void {
    const key = moveKeyOf(event)
    // An arrow finds the same entry as its letter, so with 'letters' the key code is compared too,
    // and the arrows light nothing.
    if (key && (this.keys === 'lettersAndArrows' || key.letter === event.keyCode)) this.highlight(key, isHeld)
  }

  /**
   * A key let go while the canvas has no focus may send no "up", and its button would stay
   * selected.
   */
  private clearAll(): void {
    for (const key of MOVE_KEYS) this.highlight(key, false)
  }
}
