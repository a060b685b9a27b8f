/** Numbers what a screen asks for, so that the answer to an earlier question can be dropped. */
export class Latest {
  private number = 0

  /** The function tells whether this question is still the last one. */
  begin(): () => boolean {
    const number = ++this.number
    return () => number === this.number
  }

  /** No answer that is still out counts any more. */
  drop(): void {
    this.number++
  }
}
