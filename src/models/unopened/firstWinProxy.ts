import { BaseProxy } from '#platform/notify/BaseProxy'

/** Keeps who gave what to whom for a first win. The page of the first win keeps that itself, so this model isn't registered. */
export class firstWinProxy extends BaseProxy {
  static override readonly NAME = 'firstWinProxy'

  broList: readonly string[] = []

  setData({ broList }: { broList?: readonly string[] }): void {
    this.broList = broList ?? []
  }
}
