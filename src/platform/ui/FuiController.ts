import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ControllerData } from '#platform/ui/format'

/** Something that depends on the page. */
export interface PageBound {
  fuiPageChanged(controller: FuiController): void
}

export class FuiController {
  readonly name: string

  constructor(
    readonly fuiOwner: FuiComponent,
    data: ControllerData,
  ) {
    this.name = data.name
  }

  selectedIndex = 0
  selectedPage = ''
  selectedPageId = ''

  hasPage(_name: string): boolean {
    return false
  }

  addPage(_name: string): void {}

  onChanged(_fn: (controller: FuiController) => void, _owner?: object): void {}
  offChanged(_fn: (controller: FuiController) => void, _owner?: object): void {}

  /** Page id by page name; null when there is none. */
  fuiPageId(_name: string): string | null {
    return null
  }

  get fuiPageIds(): string[] {
    return []
  }

  /** Gears are told first, then linked buttons and scroll panes (`late`), before the listeners. */
  fuiBind(_bound: PageBound, _late = false): void {}
  fuiUnbind(_bound: PageBound): void {}
}
