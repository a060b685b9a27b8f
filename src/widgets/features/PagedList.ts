import { LatestRequest } from '#widgets/features/LatestRequest'

export interface PageOf<Row> {
  rows: readonly Row[]
  isLast: boolean
}

/** Rows that a server gives out page by page. No page is taken twice, and none of a list that has been begun anew. */
export class PagedList<Row> {
  rows: readonly Row[] = []
  private pages = 0
  private _isComplete = false
  private isLoading = false
  private readonly latest = new LatestRequest()

  /** `fetch` gets pages from 1 on, and gives null for a refusal. */
  constructor(private readonly fetch: (page: number) => Promise<PageOf<Row> | null>) {}

  get isComplete(): boolean {
    return this._isComplete
  }

  /** From the first page. The old rows stay until it is there. true: `rows` has changed. */
  reload(): Promise<boolean> {
    return this.load(1)
  }

  /** The next page, unless one is on the way or there is none. true: `rows` has changed. */
  async more(): Promise<boolean> {
    return !this.isLoading && !this._isComplete && this.load(this.pages + 1)
  }

  clear(): void {
    this.latest.cancel()
    this.rows = []
    this.pages = 0
    this._isComplete = false
    this.isLoading = false
  }

  private async load(page: number): Promise<boolean> {
    const isCurrent = this.latest.begin()
    this.isLoading = true
    try {
      const answer = await this.fetch(page)
      if (!answer || !isCurrent()) return false
      this.rows = page === 1 ? answer.rows : [...this.rows, ...answer.rows]
      this.pages = page
      this._isComplete = answer.isLast
      return true
    } finally {
      if (isCurrent()) this.isLoading = false
    }
  }
}
