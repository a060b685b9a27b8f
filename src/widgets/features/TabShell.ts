import { reportError } from '#platform/engine/current'
import { Latest } from '#widgets/features/Latest'

export interface TabPages<Key, Page> {
  /** Makes or loads the page of a tab. null: it can't be had. */
  open(key: Key): Page | null | Promise<Page | null>
  show(page: Page, key: Key): void
  /** For a page that was shown, and for one that came after another tab had been chosen. */
  close(page: Page, key: Key): void
}

/** Tabs whose pages may take a while: however quickly they are switched, the one chosen last is shown. */
export class TabShell<Key, Page> {
  private readonly _latest = new Latest()
  private _chosen: Key | undefined
  private _shown: { page: Page; key: Key } | null = null

  constructor(private readonly _pages: TabPages<Key, Page>) {}

  /** Key of the chosen tab, whose page may still be loading. undefined after a page has failed, so that its tab can be tried again. */
  get chosen(): Key | undefined {
    return this._chosen
  }

  get page(): Page | null {
    return this._shown?.page ?? null
  }

  async select(key: Key): Promise<void> {
    if (key === this._chosen) return
    this.clear()
    this._chosen = key
    const isCurrent = this._latest.begin()
    const page = await this._open(key)
    if (!isCurrent()) {
      // If the tab was chosen again meanwhile, both openings may have given the same page, which must stay.
      if (page !== null && key !== this._chosen) this._pages.close(page, key)
    } else if (page === null) this._chosen = undefined
    else {
      this._shown = { page, key }
      this._pages.show(page, key)
    }
  }

  /** Has to be called when the window hides. */
  clear(): void {
    const shown = this._shown
    this._latest.drop()
    this._chosen = undefined
    this._shown = null
    if (shown) this._pages.close(shown.page, shown.key)
  }

  private async _open(key: Key): Promise<Page | null> {
    try {
      return await this._pages.open(key)
    } catch (error) {
      reportError(error)
      return null
    }
  }
}
