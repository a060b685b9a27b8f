/*
 * Creates the hand on the first `show` that finds its host, and afterwards only switches its
 * visibility. Later places have no effect until `dispose`.
 */
import { createBattleUi } from '#battle/context/battleUi'
import { TRIAL_UI } from '#battle/extras/trial/panels/TrialPanel'
import { childAtPath } from '#battle/hud/panel/HudOverlays'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

export interface HandPlace {
  posX?: number
  posY?: number
  /** Child names joined by "-". */
  parent?: string
}

/** A waving hand over a control of the HUD. Without a place, nothing is shown. */
export class HandHint {
  private hand: FuiObject | null = null

  show(root: FuiComponent | undefined, { posX = 0, posY = 0, parent }: HandPlace = {}): void {
    const host = this.hand || !root ? undefined : childAtPath(root, parent)
    // If the host or the package item is missing, `hand` stays null and the next `show` tries
    // again.
    const made = host && createBattleUi('HandWaveCom', TRIAL_UI)
    if (made) {
      this.hand = host.addChild(made)
      made.name = 'HandWaveCom'
      // Taps must reach the control under the hand.
      made.touchable = false
      made.setPosition(posX, posY)
    }
    if (this.hand) this.hand.visible = true
  }

  hide(): void {
    if (this.hand) this.hand.visible = false
  }

  dispose(): void {
    this.hand?.dispose()
    // Lets a later `show` create a new hand, also in another place.
    this.hand = null
  }
}
