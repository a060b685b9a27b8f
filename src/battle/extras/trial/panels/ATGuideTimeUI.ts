/*
 * Shows a number of seconds in one of three styles, chosen anew by each `initData` call. The
 * clocks are lasting children whose visibility and page are switched. The calm style also undoes
 * the red ones, because `TrialScreen` keeps this panel for the next run.
 */
import { GlobalValue } from '#common/GlobalValue'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'

/** Below the first number of seconds the clock is red. Below the second it is a single pulsing digit. */
const RED_BELOW = 60
const DIGIT_BELOW = 10

/** The remaining time. Scripts update it in every slice. */
export class ATGuideTimeUI extends FuiComponent {
  declare private green: FuiComponent
  declare private red: FuiComponent
  declare private redEcho: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this.green = this.getChild('greenCom')
    this.red = this.getChild('redCom')
    this.redEcho = this.getChild('redCom4Fx')
    this.red.visible = this.redEcho.visible = false
    this.x = (GlobalValue.getScreenSize().width - this.width) / 2
  }

  initData(seconds: number): void {
    if (seconds >= RED_BELOW) this.showCalm(seconds)
    else if (seconds >= DIGIT_BELOW) this.showUrgent(seconds)
    else this.showLast(seconds)
  }

  private showCalm(seconds: number): void {
    this.red.visible = this.redEcho.visible = false
    this.green.visible = true
    this.green.alpha = 1
    writeDigits(seconds, this.green)
  }

  private showUrgent(seconds: number): void {
    const change = this.getTransition('t0')
    // The first call in this range starts the change. Later calls hide the green clock once it has
    // finished.
    if (!this.red.visible) change.play()
    else if (!change.playing) this.green.visible = false
    // Leaves the single-digit page, which `showLast` may have selected earlier.
    this.red.getController('c1').selectedIndex = 0
    this.red.visible = true
    // The green clock shows through while the colours change.
    writeDigits(seconds, this.green, this.red, this.redEcho)
  }

  private showLast(seconds: number): void {
    const page = this.red.getController('c1')
    this.red.visible = true
    this.green.visible = false
    // Runs only on the first call, since the page becomes 1 below. For 9 it writes 0009.
    if (page.selectedIndex === 0) writeDigits(seconds, this.red, this.redEcho)
    page.selectedIndex = 1
    const digit = this.red.getChild<FuiLabel>('mc')
    const pulse = digit.getTransition('t0')
    // A running pulse keeps its digit, so frequent calls don't restart it.
    if (pulse.playing) return
    digit.title = String(seconds)
    pulse.play()
  }
}

/** Shows minutes and seconds, without hours. */
function writeDigits(seconds: number, ...displays: FuiComponent[]): void {
  // 754 gives 12 * 100 + 34, so "1234". 65 gives "0105", padded because `txt0` to `txt3` each need
  // a digit.
  const digits = String((Math.floor(seconds / 60) % 60) * 100 + (seconds % 60)).padStart(4, '0')
  for (const display of displays) for (let i = 0; i < digits.length; i++) display.getChild(`txt${i}`).text = digits[i]
}
