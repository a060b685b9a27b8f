/*
 * Keeps the reason from the latest step and passes it to `refuse` when the base class reports a
 * touch on "img".
 */
import { refuse } from '#battle/context/player'
import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import type { TrialStep } from '#battle/extras/trial/TrialStep'

/** Covers the controls. A tap shows the reason. */
export class ATGuideMaskUI extends TrialPanel {
  private reason: string | undefined

  setData({ desc }: TrialStep): void {
    this.reason = desc
  }

  protected override onTouched(): void {
    refuse(this.reason)
  }
}
