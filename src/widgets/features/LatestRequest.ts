/** Numbers the requests of a screen, so that only the answer to the latest one is used. */
export class LatestRequest {
  private number = 0

  /** Call it when a request is sent. The result tells whether that is still the latest one. */
  begin(): () => boolean {
    const number = ++this.number
    return () => number === this.number
  }

  /** Answers that are still on their way are ignored. */
  cancel(): void {
    this.number++
  }
}
