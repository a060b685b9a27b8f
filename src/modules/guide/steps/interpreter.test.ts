/** Short lists of steps, run by a tutorial without screens or server. */

import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import type { OnlineClient } from '#app/testing'
import { enterLobby } from '#app/testing'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { humanRecord } from '#content/tutorials/records'
import type { Steps } from '#content/tutorials/steps'
import { pause, send, step, waitFor } from '#content/tutorials/steps'
import { MVCMgr } from '#framework/MVCMgr'
import { adaptRecord } from '#modules/guide/battle/snapshots'
import { ShortGuide } from '#modules/guide/steps/testing'
import { Notification } from '#platform/notify/Notification'

/**
 * Also the type that a jump notice must carry to reach this tutorial.
 */
const NAME = 'ShortGuide'

let client: OnlineClient

const run = (sections: Record<number, Steps>) => ShortGuide.run(NAME, sections)
const tell = (name: string, body?: unknown, type?: string) => MVCMgr.facade.sendNotification(name, body, type)
/**
 * No test here sends this notice, so a tutorial that gets to this step stays there.
 */
const rest = waitFor('GUIDE_TRAP_PUT')

beforeAll(async () => {
  client = await enterLobby()
})

// The tests share one name, so each tutorial is removed before the next is registered.
afterEach(() => void MVCMgr.facade.removeMediator(NAME))
afterAll(() => client.close())

test('a wait ends when all that it names has come, with the right bodies', () => {
  // Both notices must come, in whatever order. The `skillId` is compared with a body that has one:
  // 8 doesn't count and 7 does, while the notice without a body is accepted as it is.
  const both = step('WAIT_MVC_NOTICE', { noticeList: [MainNotes.GUIDE_ATTACK_COMPLETE, MainNotes.GUIDE_STEP_FINISH], skillId: 7 })
  const guide = run({ 1: [both, step('REST_BATTLE_DATA'), rest] })
  tell(MainNotes.GUIDE_STEP_FINISH)
  tell(MainNotes.GUIDE_ATTACK_COMPLETE, { skillId: 8 })
  expect(guide.current).toBe(1)
  tell(MainNotes.GUIDE_ATTACK_COMPLETE, { skillId: 7 })
  // Step 2 does nothing and ends at once, so the tutorial is already at 3 with two steps saved.
  expect([guide.current, guide.saved]).toEqual([3, [1, 2]])
})

// With `end` the sending step is over before its notice goes out, so step 2 is listening and ends
// too. Without it the notice is sent while step 1 is still current, and step 2 waits in vain.
test.each([
  [{ end: 1 }, 3],
  [{}, 2],
])('the next step hears what a step sends only if that ends first: %o', (param, current) => {
  expect(run({ 1: [send('GUIDE_STEP_FINISH', param), waitFor('GUIDE_STEP_FINISH'), rest] }).current).toBe(current)
})

test('a first step that waits for the lobby ends when that has opened before', () => {
  // One module of the list is enough: the lobby is open, the room isn't.
  expect(run({ 1: [step('WAIT_MVC_NOTICE_LIST', { moduleList: ['RoomModule', 'HudMain'] }), rest] }).current).toBe(2)
})

test('a jump saves what it passes and takes its timer along; one without a target is refused', async () => {
  // The numbers are 1 and 2, then 10 and 11.
  const guide = run({ 1: [pause(500), pause(500)], 10: [pause(2000), rest] })
  tell(MainNotes.GUIDE_JUMP_STEP, {}, NAME)
  tell(MainNotes.GUIDE_JUMP_STEP, { step: 10 }, 'another tutorial')
  expect([guide.current, guide.saved]).toEqual([1, []])

  tell(MainNotes.GUIDE_JUMP_STEP, { step: 10 }, NAME)
  // After a second the 500 ms of step 1 are long over, yet step 10 is still current, so the old
  // timer has gone. The 2000 ms of step 10 run out during the next wait.
  await client.tester.wait(1000)
  expect([guide.current, guide.saved]).toEqual([10, [1, 2]])
  await client.tester.wait(1100)
  expect(guide.current).toBe(11)
})

test('a logout ends no step, and what was lost with the connection is saved again', () => {
  const guide = run({ 1: [step('REST_BATTLE_DATA'), rest, step('REMOVE_GUI_EX', { name: 'any' }), rest] })
  // Both notices are handed to this tutorial alone, so the rest of the client doesn't log out.
  guide.handleNotification(new Notification(MainNotes.CLIENT_POMELO_RECONET_SUCCESS, undefined, undefined))
  guide.handleNotification(new Notification(MainNotes.USER_LOGOUT, undefined, undefined))
  // Step 1 is saved a second time after the reconnection. Step 2 is missing from the list because
  // the logout stopped it without ending it.
  expect([guide.current, guide.saved]).toEqual([undefined, [1, 1]])
})

test('a record is made the player’s, with his progress, and stays as it is itself', () => {
  const record = humanRecord()
  // The progress names just what has changed. The text 'null' and an item used twice both leave an
  // empty place, so the third item keeps its position. The box is found by its id, and the others
  // stay at 0.
  const progress = {
    heroList: [{ uid: 1000, pos: { x: 5, y: 6 }, attribs: { hp: 1 } }],
    userList: [{ guideUid: 1, itemList: ['null', { uid: 9, useCnt: 2 }, { uid: 8 }] }],
    boxList: [{ boxId: record.boxList![2].boxId, openedCount: 3 }],
    addItem: [{ uid: 3, cid: 800, pos: { x: 0, y: 0 } }],
  }
  const { heroList, userList, boxList, itemList, battleStatus } = adaptRecord(record, 5, progress)
  const { userID, userName } = GlobalValue.userInfo

  expect(heroList[0]).toMatchObject({ userID, pos: { x: 5, y: 6 }, attribs: { hp: 1, maxHp: 600, moveSpeed: 200, runSpeed: 280 } })
  expect(userList[0]).toMatchObject({ userID, userName, itemList: [null, null, { uid: 8 }] })
  expect(boxList?.map(({ openedCount }) => openedCount)).toEqual([0, 0, 3])
  expect([itemList?.length, battleStatus]).toEqual([1, 5])
  // Compared with a newly made record, which shows that the adapting wrote nothing into its
  // source.
  expect(record).toEqual(humanRecord())
})
