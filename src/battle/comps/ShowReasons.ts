/** The reasons why an entity is revealed to each user. */
export class ShowReasons {
  private readonly byUser = new Map<string, Set<string>>()

  add(userId: string | number, reason: string): void {
    const reasons = this.byUser.get(String(userId))
    if (reasons) reasons.add(reason)
    else this.byUser.set(String(userId), new Set([reason]))
  }

  delete(userId: string | number, reason: string): void {
    this.byUser.get(String(userId))?.delete(reason)
  }

  hasAny(userId: string | number): boolean {
    return (this.byUser.get(String(userId))?.size ?? 0) > 0
  }

  /** Reasons of statuses begin with the status id, so they are searched by a part of their text. */
  hasPart(userId: string | number, part: string): boolean {
    const reasons = this.byUser.get(String(userId))
    if (reasons?.size) for (const reason of reasons) if (reason.includes(part)) return true
    return false
  }

  anyUserHasPart(part: string): boolean {
    for (const userId of this.byUser.keys()) if (this.hasPart(userId, part)) return true
    return false
  }

  /** For the component pool. */
  reset(): void {
    this.byUser.clear()
  }
}
