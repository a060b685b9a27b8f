import { FuiComponent } from '#platform/ui/FuiComponent'

/** What the trial asks for, below the minimap. */
export class ATTaskDescUI extends FuiComponent {
  setData(text: string): void {
    this.getChild('desc').text = text
  }
}
