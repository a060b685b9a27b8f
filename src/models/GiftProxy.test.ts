/*
 * Checks received gifts and batches of recommendations on the one proxy that this import enters
 * into `MVCMgr`. The tests share it, so each first sets the list it needs.
 */
import '#models/GiftProxy'
import { expect, test } from 'vitest'
import { MVCMgr } from '#framework/MVCMgr'
import { startModels } from '#models/testing'
import type { ReceivedGift } from '#models/vo/gifts'

const { heard } = startModels()
const gifts = MVCMgr.giftProxy
MVCMgr.userProxy.init({ userID: '7', sex: 1 })

const gift = (rid: string, giftID: number, isComm: boolean) => ({ rid, giftID, isComm, isNew: true }) as ReceivedGift

test('gifts stand in the list of their kind, are changed there, and are seen by their id', () => {
  gifts.setReceiveList({ commList: [gift('a', 1, true)] })
  heard()
  gifts.newGiftReceive(gift('a', 1, false))
  gifts.newGiftReceive(gift('b', 2, true))
  // Both lists hold an 'a'; `isComm` false directs the change to the special one, so only the last
  // row shows flag 2.
  gifts.updateGiftReceive([{ rid: 'a', isComm: false, flag: 2 }])
  gifts.clearReceiveNew(1)
  expect(gifts.getAllIReceiveGiftDataList().map(({ rid, isNew, flag }) => `${rid} ${isNew} ${flag}`)).toEqual([
    'a false undefined',
    'b true undefined',
    'a false 2',
  ])
  expect(heard().map(([name]) => name)).toEqual(['NEW_GIFT_RECEIVE', 'NEW_GIFT_RECEIVE', 'UPDATE_GIFT_RECEIVE'])
})

/** Each letter stands for a player, from the top; "o" is of the other sex. */
function batchesOf(players: string, count: number): number[][] {
  // The lowest value goes in first, so the expected ids also prove the sorting.
  gifts.setRankRecommendFollow([...players].map((letter, place) => ({ userID: `${place}`, sex: letter === 'o' ? 2 : 1, value: -place })).reverse())
  return Array.from({ length: count }, () => gifts.getNextRankRecommendFollow().map((entry) => Number(entry.userID)))
}

// In the second case the first pick, 0 to 6 and 19 to 17, has three of the other sex instead of
// six. 7 and 8 replace 3 and 4 within the upper 70 percent, 14 replaces 19 below it.
test.each([
  ['nobody is left to exchange', 'o...o.....', [[0, 1, 2, 3, 4, 5, 6, 9, 8, 7], []]],
  [
    'too few of the other sex: those who make room come next time',
    'ooo....oo.....oo....',
    [
      [0, 1, 2, 7, 8, 5, 6, 14, 18, 17],
      [3, 4, 9, 10, 11, 12, 13, 19, 16, 15],
    ],
  ],
  ['too many of the other sex', 'ooooooo.............', [[7, 1, 2, 3, 4, 5, 6, 19, 18, 17]]],
])('recommendations when %s', (_name, players, batches) => {
  expect(batchesOf(players, batches.length)).toEqual(batches)
})
