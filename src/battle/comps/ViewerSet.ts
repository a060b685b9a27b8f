/** The viewers of one entity. It is refilled in every tick, for which a `Set` would allocate memory each time. */
export class ViewerSet {
  size = 0
  private readonly viewers: string[] = []

  has(viewer: string): boolean {
    return this.indexOf(viewer) >= 0
  }

  add(viewer: string): void {
    if (!this.has(viewer)) this.viewers[this.size++] = viewer
  }

  delete(viewer: string): void {
    const index = this.indexOf(viewer)
    if (index >= 0) this.viewers[index] = this.viewers[--this.size]
  }

  clear(): void {
    this.size = 0
  }

  /** For the component pool. */
  reset(): void {
    this.clear()
  }

  private indexOf(viewer: string): number {
    const index = this.viewers.indexOf(viewer)
    return index < this.size ? index : -1
  }
}
