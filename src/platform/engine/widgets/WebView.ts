import { ports, reportError } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { isInSight, placeOver } from '#platform/engine/widgets/place'
import type { PageField } from '#platform/ports'

/** Relative addresses are allowed too. */
function isWebPage(url: string): boolean {
  try {
    return /^https?:$/.test(new URL(url, 'https://localhost').protocol)
  } catch {
    return false
  }
}

/** Shows a web page above the canvas, at its node's position. */
export class WebView extends NodeComponent {
  private _url = ''
  private page: PageField | null = null

  get url(): string {
    return this._url
  }

  /** Refuses `javascript:` and the like, which would run in the game's own page; addresses come from servers and tables. */
  set url(url: string) {
    if (!isWebPage(url)) {
      reportError(new Error(`"${url}" is no address of a web page`))
      return
    }
    this._url = url
    this.page?.open(url)
  }

  /** Shows HTML. Scripts in it don't run. */
  setBody(html: string): void {
    this._url = ''
    this.page?.show(html)
  }

  protected override engAdded(): void {
    this.page = ports().overlay?.page() ?? null
    if (!this.page) return
    lateListeners.add(this.place, this)
    this.place()
  }

  protected override engRemoved(): void {
    lateListeners.remove(this.place, this)
    this.page?.remove()
    this.page = null
  }

  private place(): void {
    if (this.page) placeOver(this.node, this.page, isInSight(this.node))
  }
}
