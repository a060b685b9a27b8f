import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** A text hint. The HUD places and removes it. */
export class ATGuideTxtUI extends FuiComponent {
  setTxt(text: string): void {
    this.getChild('txt').text = Tagged.of(text)
  }
}
