/** Lets one request out at a time: a second tap while the first waits for its answer does nothing. Components have `guarded` for this. */
export class RequestGuard {
  private _isBusy = false

  get isBusy(): boolean {
    return this._isBusy
  }

  /** undefined for a tap that was ignored. The guard opens again however the request ends. */
  async run<R>(request: () => Promise<R>): Promise<R | undefined> {
    if (this._isBusy) return undefined
    this._isBusy = true
    try {
      return await request()
    } finally {
      this._isBusy = false
    }
  }
}
