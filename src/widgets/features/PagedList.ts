import { LatestRequest } from '#widgets/features/LatestRequest'

export interface PageOf<Row> {
  rows: readonly Row[]
  isLast: boolean
}

/** Rows that the server sends page by page. No page is added twice, and none that was requested before a reload. */
export class PagedList<Row> {
  rows: readonly Row[] = []
  private pages = 0
  private isComplete = false
  private isLoading = false
  private readonly latest = new LatestRequest()

  /** `fetch` gets pages from 1 on, and gives null for a refusal. */
  constructor(private readonly fetch: (page: number) => Promise<PageOf<Row> | null>) {}

  /** Begins again with the first page. The old rows stay until that arrives. true: `rows` has changed. */
  reload(): Promise<boolean> {
    return this.load(1)
  }

  /** Adds the next page, unless one is being loaded or there is none. true: `rows` has changed. */
  async loadMore(): Promise<boolean> {
    return !this.isLoading && !this.isComplete && this.load(this.pages + 1)
  }

  clear(): void {
    this.latest.cancel()
    this.rows = []
    this.pages = 0
    this.isComplete = false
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
      this.isComplete = answer.isLast
      return true
    } finally {
      if (isCurrent()) this.isLoading = false
    }
  }
}
