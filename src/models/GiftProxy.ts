import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import type { GiftChange, ReceivedGift, ReceivedGifts, RecommendFollowEntry } from '#models/vo/gifts'
import { BaseProxy } from '#platform/notify/BaseProxy'

/** Entries in a batch of recommendations from the top and from the bottom of the list. */
const FROM_TOP = 7
const FROM_BOTTOM = 3
/** Entries in a batch who aren't of the player's sex, if the list has enough of them. */
const OF_OTHER_SEX = 6
/** Upper part of the list that is marked as `big`. */
const BIG_PERCENT = 70

/** Gifts that the player has received, and players of the rankings who might be worth following. */
export class GiftProxy extends BaseProxy {
  static override readonly NAME = 'GiftProxy'

  receiveList: ReceivedGifts = { commList: [], specialList: [] }
  /** The highest `value` first. */
  rankRecommendFollowList: RecommendFollowEntry[] = []
  /** The same by user id. */
  rankRecommendFollow = new Map<string, RecommendFollowEntry>()

  // --- gifts

  setReceiveList({ commList, specialList }: Partial<ReceivedGifts>): void {
    this.receiveList = { commList: commList ?? [], specialList: specialList ?? [] }
  }

  newGiftReceive(gift: ReceivedGift): void {
    this.listOf(gift).push(gift)
    this.sendNotification(MainNotes.NEW_GIFT_RECEIVE, gift)
  }

  updateGiftReceive(changes: readonly GiftChange[]): void {
    for (const change of changes) {
      for (const gift of this.listOf(change)) if (gift.rid === change.rid) Object.assign(gift, change)
    }
    this.sendNotification(MainNotes.UPDATE_GIFT_RECEIVE, changes)
  }

  clearReceiveNew(giftID: number): void {
    for (const gift of this.getReceiveListByGiftID(giftID)) gift.isNew = false
  }

  getAllIReceiveGiftDataList(): ReceivedGift[] {
    return [...this.receiveList.commList, ...this.receiveList.specialList]
  }

  getReceiveListByGiftID(giftID: number): ReceivedGift[] {
    return this.getAllIReceiveGiftDataList().filter((gift) => Number(gift.giftID) === Number(giftID))
  }

  private listOf({ isComm }: GiftChange): ReceivedGift[] {
    return isComm ? this.receiveList.commList : this.receiveList.specialList
  }

  // --- recommendations

  setRankRecommendFollow(list: RecommendFollowEntry[]): void {
    this.rankRecommendFollow = new Map(list.map((entry) => [String(entry.userID), entry]))
    this.rankRecommendFollowList = list.sort((a, b) => b.value - a.value)
    for (const [position, entry] of list.entries()) {
      entry.opsex = entry.sex !== GlobalValue.userInfo.sex
      if (position < (BIG_PERCENT * list.length) / 100) entry.big = true
    }
  }

  /** Returns the next batch. Empty when all entries were used. */
  getNextRankRecommendFollow(): RecommendFollowEntry[] {
    const unused = this.rankRecommendFollowList.filter((entry) => !entry.hasUsed)
    const batch = [...unused.slice(0, FROM_TOP), ...unused.slice(FROM_TOP).reverse().slice(0, FROM_BOTTOM)]
    for (const entry of batch) entry.hasUsed = true
    const shortfall = OF_OTHER_SEX - batch.filter((entry) => entry.opsex).length
    this.replaceEntries(batch, shortfall > 0, Math.abs(shortfall))
    return batch
  }

  /** Replaces up to `count` entries of the batch by unused ones with that `opsex` and the same `big`. */
  private replaceEntries(batch: RecommendFollowEntry[], opsex: boolean, count: number): void {
    let missing = count
    for (const [slot, entry] of batch.entries()) {
      if (missing === 0) return
      if (entry.opsex === opsex) continue
      const other = this.rankRecommendFollowList.find((one) => !one.hasUsed && one.opsex === opsex && one.big === entry.big)
      if (!other) continue
      entry.hasUsed = false
      other.hasUsed = true
      batch[slot] = other
      missing--
    }
  }
}

MVCMgr.enter('giftProxy', GiftProxy)
