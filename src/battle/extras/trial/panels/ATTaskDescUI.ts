import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged } from '#platform/ui/text/Tagged'

/** The trial's task, shown below the minimap. */
export class ATTaskDescUI extends FuiComponent {
  setData(text: string): void {
    this.getChild('desc').text = Tagged.of(text)
  }
}
