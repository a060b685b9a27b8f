import { FuiComponent } from '#platform/ui/FuiComponent'

/** A hint in words; the HUD places it and takes it away. */
export class ATGuideTxtUI extends FuiComponent {
  setTxt(text: string): void {
    this.getChild('txt').text = text
  }
}
