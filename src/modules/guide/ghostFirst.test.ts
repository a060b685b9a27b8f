import { afterAll, beforeAll, expect, test } from 'vitest'
import { readWords } from '#app/tour/readScreen'
import { GameModeID, ItemId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Pupil } from '#modules/guide/testing'

let pupil: Pupil

beforeAll(async () => {
  pupil = await Pupil.logIn('ghost')
})

afterAll(() => pupil.client.close())

test("the first page's button looks barred until the countdown has ended", async () => {
  const { tester } = pupil.client
  await pupil.follow(() => tester.words().includes('守住玄关'))
  const button = () => readWords().get('guide/cofferInfoUI')?.at(-1)
  await tester.until(() => button() === '[barred] · 3 · 知道了')
  await tester.until(() => button() === '知道了')
})

test('a player who does as he is told gets through the lesson, a real match, and to his first human', async () => {
  const { userInfo } = pupil.player
  await pupil.follow(() => userInfo.guideG.isOver)

  expect([...pupil.heard].join()).toMatch(/摇杆.*击倒.*处决.*冲撞.*潜行.*悄悄.*处决.*守住/)
  expect(userInfo.modeData[GameModeID.free].ghostGameCnt).toBe(1)
  expect(MVCMgr.roleProxy.hasRole(105)).toBe(true)
})

test("and then through the humans' lesson and match, to its reward", async () => {
  const { userInfo } = pupil.player
  await pupil.follow(() => userInfo.guide.isOver)

  expect(userInfo.modeData[GameModeID.free].humanGameCnt).toBe(1)
  expect(userInfo.packData).toContainEqual(expect.objectContaining({ id: ItemId.BOX_TICKET, amount: 2 }))
  expect([pupil.client.serverLog, pupil.client.errors]).toEqual([[], []])
})
