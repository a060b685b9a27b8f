/** What the buttons of both panels have in common. */

import { CombatApi } from '#battle/context/CombatApi'
import { ScriptDefine } from '#battle/context/ScriptDefine'
import { keyCodeOf } from '#battle/hud/panel/joystick/keys'
import { onTouches } from '#battle/hud/pieces/touches'
import { Config } from '#common/Config'
import { app } from '#platform/engine/App'
import { KeyCode } from '#platform/engine/input'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ScriptRef } from '#tables/ScriptRef'
import { selectPage } from '#widgets/selectPage'

/** Buttons that come and go have this scale, and shrink to 1 while they are pressed. */
const RELEASED_SCALE = 1.2

/** `button` of a touch that the middle or right mouse button makes. */
export const MIDDLE_BUTTON = 1
export const RIGHT_BUTTON = 2

/** Whose hero the buttons belong to. A spectator sees them, but can't use them. */
export enum ControlsLook {
  Playing,
  Watching,
}

/** Wires a button that comes and goes, and hides it at first. */
export function onPress(button: FuiComponent, owner: object, press: () => void): void {
  hideButton(button)
  onTouches(button, owner, press, () => showReleased(button))
}

export function showReleased(button: FuiObject): void {
  button.setScale(RELEASED_SCALE, RELEASED_SCALE)
}

export function hideButton(button: FuiComponent): void {
  const effect = button.findChild('clickMc')
  button.visible = false
  if (effect) effect.visible = false
}

export function playClickMc(button: FuiComponent): void {
  const effect = button.findChild<FuiComponent>('clickMc')
  button.setScale(1, 1)
  if (!effect) return
  effect.visible = true
  effect.getTransition('t0').play(() => {
    effect.visible = false
  })
}

/** The hand that a tutorial has put on the button, if there is one. Taps on it are for the button. */
export function showTutorialHand(button: FuiComponent, isShown: boolean, name = 'HandWaveCom'): void {
  const hand = button.findChild(name)
  if (!hand) return
  hand.visible = isShown
  hand.touchable = false
}

/** Shows on a button that the space key does the same. A phone has no keys. */
export function showSpaceHint(button: FuiComponent, isShown = true): void {
  selectPage(button, 'spaceCtrl', isShown && !Config.isPhone)
}

/** Makes the space key press and release a button. A key that is held down repeats its event, but presses only once. */
export function listenToSpace(button: FuiComponent, down: () => void, up: () => void): void {
  showSpaceHint(button)
  if (app.isNative) return
  let isDown = false
  for (const type of ['down', 'up'] as const) {
    CombatApi.scope.listenKey(type, (event) => {
      if (button.isDisposed || keyCodeOf(event) !== KeyCode.SPACE || isDown === (type === 'down')) return
      isDown = !isDown
      ;(isDown ? down : up).call(button)
    })
  }
}

/** The script that a table cell names. */
export function createScript<Script extends object>(cell: ScriptRef, where: string): Script {
  if (!cell.name) throw new Error(`${where}脚本错误`)
  return ScriptDefine.create<Script>(cell.name, where)
}
