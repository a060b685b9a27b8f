/*
 * Checks how confirming a role for the room behaves while the server's answer about a trial card
 * is still open. The server calls are replaced by mocks, and the answers wait in `answers` until a
 * test releases them with `answerAll`. The module under test keeps its open requests between
 * calls, so each test answers everything before it ends.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { CHANGE_ROLE_ENTRY_TYPE, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { startModels } from '#models/testing'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { confirmChoice } from '#modules/ChangeRole/confirm'
import { CMD } from '#net/CMD'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { RoleTypeData } from '#tables/readers/RoleConfig'

startModels()

const [CARD, OTHER_CARD] = [105, 106]
const answers: ((code: number) => void)[] = []
const costItem = vi.spyOn(ItemHandler.instance, 'costItem').mockImplementation(() => new Promise((answered) => answers.push(answered)))
const selectRole = vi.spyOn(MatchHandler.instance, 'selectRole').mockImplementation(() => {})
vi.spyOn(CMD.instance, 'operlog').mockImplementation(() => {})
// Each role has a card of its own number, of which the bag holds several.
vi.spyOn(ItemConfig.inst, 'getTykListByRoleId').mockImplementation((id) => [{ id, day: 1 } as ItemTypeData])
vi.spyOn(MVCMgr.itemProxy, 'getItemListByItemId').mockImplementation((id) => [{ rid: `card ${id}`, expried: false } as ItemInfo])

/** Confirms a role that the player doesn't own, for his room. The result tells whether the chooser was closed. */
function confirm(id: number): () => boolean {
  const close = vi.fn()
  const roleTD = { id, type: RoleType.HUMAN } as RoleTypeData
  // Not awaited, because the promise stays open until `answerAll` runs. Role 105 gets skin 10501.
  void confirmChoice(CHANGE_ROLE_ENTRY_TYPE.ROOM, { roleTD, skinID: id * 100 + 1, isChange: true }, close)
  return () => close.mock.calls.length > 0
}

async function answerAll(code: number): Promise<void> {
  // `splice(0)` empties the queue, so a later call doesn't answer the same requests again.
  for (const answer of answers.splice(0)) answer(code)
  // Lets the promise callbacks that follow the answers run before the test checks anything.
  await new Promise(setImmediate)
}

beforeEach(() => {
  costItem.mockClear()
  selectRole.mockClear()
})

test('a chooser that was opened anew before the answer takes no second trial card', async () => {
  confirm(CARD)
  const isClosed = confirm(CARD)
  // Needs no waiting: the card is requested before the first `await` in the confirming code is
  // reached.
  expect(costItem.mock.calls).toEqual([[`card ${CARD}`, 1]])
  await answerAll(0)
  expect(isClosed()).toBe(true)
  expect(selectRole.mock.calls).toEqual([[CARD, CARD * 100 + 1]])

  // The card is used up, so the next wish takes another one.
  confirm(CARD)
  expect(costItem).toHaveBeenCalledTimes(2)
  await answerAll(0)
})

test('only the role that was confirmed last is taken', async () => {
  const isFirstClosed = confirm(CARD)
  const isSecondClosed = confirm(OTHER_CARD)
  await answerAll(0)
  // Both cards are accepted, but the second wish has replaced the first, which therefore neither
  // selects its role nor closes.
  expect([isFirstClosed(), isSecondClosed()]).toEqual([false, true])
  expect(selectRole.mock.calls).toEqual([[OTHER_CARD, OTHER_CARD * 100 + 1]])
})
