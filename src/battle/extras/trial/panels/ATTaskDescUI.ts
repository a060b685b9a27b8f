import { FuiComponent } from '#platform/ui/FuiComponent'

/** The trial's task, shown below the minimap. */
export class ATTaskDescUI extends FuiComponent {
  setData(text: string): void {
    this.getChild('desc').text = text
  }
}
