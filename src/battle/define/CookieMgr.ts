/** Provides a new number each time, for unique keys. */
export class CookieMgr {
  private static last = 0

  static get cookie(): number {
    return ++CookieMgr.last
  }
}
