import { GlobalValue } from '#common/GlobalValue'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'

/** Seconds below which the clock is red, and below which it is one pulsing digit. */
const URGENT = 60
const LAST_SECONDS = 10

/** The time that is left. Scripts call it in every slice. */
export class ATGuideTimeUI extends FuiComponent {
  declare private _green: FuiComponent
  declare private _red: FuiComponent
  declare private _redEcho: FuiComponent

  override onConstruct(): void {
    super.onConstruct()
    this._green = this.getChild('greenCom')
    this._red = this.getChild('redCom')
    this._redEcho = this.getChild('redCom4Fx')
    this._red.visible = this._redEcho.visible = false
    this.x = (GlobalValue.getScreenSize().width - this.width) / 2
  }

  initData(seconds: number): void {
    if (seconds >= URGENT) this._showCalm(seconds)
    else if (seconds >= LAST_SECONDS) this._showUrgent(seconds)
    else this._showLast(seconds)
  }

  private _showCalm(seconds: number): void {
    this._red.visible = this._redEcho.visible = false
    this._green.visible = true
    this._green.alpha = 1
    writeDigits(seconds, this._green)
  }

  private _showUrgent(seconds: number): void {
    const change = this.getTransition('t0')
    if (!this._red.visible) change.play()
    else if (!change.playing) this._green.visible = false
    this._red.getController('c1').selectedIndex = 0
    this._red.visible = true
    // The green clock shows through while the colours change.
    writeDigits(seconds, this._green, this._red, this._redEcho)
  }

  private _showLast(seconds: number): void {
    const page = this._red.getController('c1')
    this._red.visible = true
    this._green.visible = false
    if (page.selectedIndex === 0) writeDigits(seconds, this._red, this._redEcho)
    page.selectedIndex = 1
    const digit = this._red.getChild<FuiLabel>('mc')
    const pulse = digit.getTransition('t0')
    if (pulse.playing) return
    digit.title = String(seconds)
    pulse.play()
  }
}

/** Minutes and seconds; hours are dropped. */
function writeDigits(seconds: number, ...displays: FuiComponent[]): void {
  const digits = String((Math.floor(seconds / 60) % 60) * 100 + (seconds % 60)).padStart(4, '0')
  for (const display of displays) for (let i = 0; i < digits.length; i++) display.getChild(`txt${i}`).text = digits[i]
}
