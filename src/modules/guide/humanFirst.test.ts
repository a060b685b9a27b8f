import { afterAll, beforeAll, expect, test } from 'vitest'
import { GameModeID, ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Pupil } from '#modules/guide/testing'

let pupil: Pupil

beforeAll(async () => {
  pupil = await Pupil.logIn('human')
})

afterAll(() => pupil.client.close())

test('a player who does as he is told gets through the lesson, a real match, and to his first ghost', async () => {
  const { userInfo } = pupil.player
  await pupil.follow(() => userInfo.guide.isOver)

  expect([...pupil.heard].join()).toMatch(/摇杆.*跑到.*钥匙箱.*捡起来.*玄关.*队友倒地.*道具箱.*瞄准.*脱身/)
  // One after the other, never two at once.
  expect([...new Set(pupil.usable.values())]).toEqual(['', '钥匙箱', '玄关', '道具箱'])
  expect(userInfo.modeData[GameModeID.free].humanGameCnt).toBe(1)
  expect(MVCMgr.roleProxy.hasRole(308)).toBe(true)
})

test("and then through the ghost's lesson and match, to its reward", async () => {
  const { userInfo } = pupil.player
  await pupil.follow(() => userInfo.guideG.isOver && pupil.step === undefined)

  expect(userInfo.modeData[GameModeID.free].ghostGameCnt).toBe(1)
  expect(userInfo.packData).toContainEqual(expect.objectContaining({ id: ItemId.BOX_TICKET, amount: 2 }))
  expect([pupil.client.serverLog, pupil.client.errors]).toEqual([[], []])
})
