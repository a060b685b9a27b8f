import { ports, reportError } from '#platform/engine/current'
import { lateListeners } from '#platform/engine/loop'
import { NodeComponent } from '#platform/engine/NodeComponent'
import { placeOver } from '#platform/engine/widgets/place'
import type { PageField } from '#platform/ports'

/** A relative address is one of our own host. */
function isWebPage(url: string): boolean {
  const { protocol } = new URL(url, 'https://localhost')
  return protocol === 'https:' || protocol === 'http:'
}

/** A page of the web over the drawing, in the place of its node. */
export class WebView extends NodeComponent {
  private _url = ''
  private page: PageField | null = null

  get url(): string {
    return this._url
  }

  /** Addresses come from servers and tables: one that would run as a script in our own page is refused. */
  set url(url: string) {
    if (!URL.canParse(url, 'https://localhost') || !isWebPage(url)) {
      reportError(new Error(`"${url}" is no address of a web page`))
      return
    }
    this._url = url
    this.page?.open(url)
  }

  /** Shows the text as a page without scripts. */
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
    if (this.page) placeOver(this.node, this.page)
  }
}
