/** Numbers that are given out once in a run of the client, for keys that must not meet. */
export class CookieMgr {
  private static last = 0

  static get cookie(): number {
    return ++CookieMgr.last
  }
}
