import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { TrialStep } from '#battle/extras/trial/TrialStep'
import { Toasts } from '#framework/ui/Toasts'

/** Keeps the player's hands off the controls, and says why. */
export class ATGuideMaskUI extends TrialPanel {
  private _reason: string | undefined

  setData({ desc }: TrialStep): void {
    this._reason = desc
  }

  protected override onTouched(): void {
    if (this._reason) Toasts.show(this._reason)
  }
}
