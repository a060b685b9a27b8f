/*
 * Runs the entry animation together with a countdown, then the exit animation, and only after that
 * sends the exit note and disposes itself.
 */
import { TrialPanel } from '#battle/extras/trial/panels/TrialPanel'
import { notify } from '#battle/link/common'
import { MainNotes } from '#common/define/MainNotes'
import type { FuiComponent } from '#platform/ui/FuiComponent'

const COUNTDOWN_MS = 3000

/** Congratulates the player, counts down and leaves the battle. */
export class ATGuidePass extends TrialPanel {
  initData(): void {
    const count = this.getChild<FuiComponent>('txt').getChild('countTxt')
    this.animate('t0')
    // 3000 ms gives 3, 2, 1, 0. No timer follows the 0, so the exit starts once.
    this.countDown(COUNTDOWN_MS, (seconds) => {
      count.text = seconds
      if (seconds === 0) this.animate('t1', () => this.leave())
    })
  }

  private leave(): void {
    notify(MainNotes.EXIT_BATTLE)
    this.dispose()
  }
}
