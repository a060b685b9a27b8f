/** What the chat keeps: words for whom they were written, and the place where the player reads. */
import { beforeEach, expect, test, vi } from 'vitest'
import { ChatingType, ShareType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { Town } from '#widgets/features/social/testing'

const town = new Town()
const chat = () => MVCMgr.chatingProxy
const FIELD = 'inputCom/inputTxt'

const open = (type: ChatingType, userID?: string) => ModuleMgr.openModule(UIDefine.Chating, false, { type, userID })
/**
 * Waits before reading, because the private channel is filled asynchronously after it has been
 * opened.
 */
const field = async () => {
  await town.tester.wait(500)
  return town.tester.textOf(FIELD)
}

beforeEach(() => {
  // Empties the model's draft, so that text written in one test cannot show up in the next.
  chat().inputCacheTxt = ''
})

test('a draft waits for whom it was written, in the open chat and after it was closed', async () => {
  const { tester } = town
  const [aunt, other] = [town.game.findPlayer('9001')!, (await town.meet('other', '另一位灯客')).player]
  open(ChatingType.PrivateChannel, aunt.userID)
  await tester.wait(500)
  open(ChatingType.PrivateChannel, other.userID)
  await tester.wait(500)
  await tester.type(FIELD, '只告诉你')
  // The draft belongs to the other player, so the world channel has an empty field and sending
  // there just brings the hint that nothing was entered.
  await tester.tap('tabWorldBtn')
  await tester.tap('sendBtn')
  await tester.reads('你还没输入内容')
  await tester.tap('tabPrivateBtn')
  await town.tapAt(aunt.userInfo.userName)
  expect(await field()).toBe('')
  await town.tapAt('另一位灯客')
  expect(await field()).toBe('只告诉你')
  // From here the window has been closed, so the draft has to come from something that outlives
  // it.
  await tester.tap('backBtn')
  open(ChatingType.PrivateChannel, aunt.userID)
  expect(await field()).toBe('')
  open(ChatingType.PrivateChannel, other.userID)
  expect(await field()).toBe('只告诉你')

  // Said while the player was looking at another channel already.
  town.game.faults.add({ at: 'friend.friendHandler.chat', delay: 1000 })
  // The answer is delayed by 1000 ms and the test waits 1500 ms in the world channel, so it
  // arrives there. Afterwards the draft has to be gone and the conversation must hold exactly one
  // line.
  await tester.tap('sendBtn')
  await tester.tap('tabWorldBtn')
  await tester.wait(1500)
  open(ChatingType.PrivateChannel, other.userID)
  expect([await field(), chat().getUserDataByUserId(other.userID)?.record.length]).toEqual(['', 1])
})

test('a card for the world waits there, and goes when something else is written', async () => {
  const { tester } = town
  // Puts the draft straight into the model: the text, an empty addressee for the world, and the
  // card that goes with it.
  Object.assign(chat(), { inputCacheTxt: '[称号：守夜人]', inputAddressee: '', shareContent: { shareType: ShareType.TITLE, titleID: 1 } })
  open(ChatingType.WorldChannel)
  expect(await field()).toBe('[称号：守夜人]')
  open(ChatingType.PrivateChannel, '9001')
  expect(await field()).toBe('')
  await tester.tap('tabWorldBtn')
  // Looking at a private chat without typing costs neither the text nor the card.
  expect([await field(), !!chat().shareContent]).toEqual(['[称号：守夜人]', true])
  open(ChatingType.PrivateChannel, '9001')
  await tester.wait(500)
  // Typing to somebody replaces the draft, and the card attached to it must go as well, or it
  // would be sent with unrelated text.
  await tester.type(FIELD, '在吗')
  await tester.tap('tabWorldBtn')
  expect([await field(), chat().shareContent]).toEqual(['', null])
})

test("the New Year's activity takes a greeting", async () => {
  const { tester } = town
  const tell = vi.spyOn(ActivityHandler.instance, 'doActivity')
  open(ChatingType.PrivateChannel, '9001')
  await tester.wait(3100)
  await tester.type(FIELD, '新年快乐')
  await tester.tap('sendBtn')
  // The spy still calls the real method, so its first result is a promise of the server's code. If
  // no call was made there is no first result and the test fails.
  expect(await tell.mock.results[0].value).toBe(0)
})

test('who reads the newest lines still does when the window gets higher and lower again', async () => {
  const { tester, client } = town
  open(ChatingType.WorldChannel)
  await tester.wait(500)
  for (let i = 1; i <= 40; i++) chat().updateWorldChat({ content: `第${i}句`, userID: '9002' })
  // Tries both directions, first the higher screen and then the lower one. After each change the
  // last rendered line must still be the 40th.
  for (const height of [960, 720]) {
    client.ports.screen.resize(1280, height)
    await tester.wait(500)
    expect(town.textsOf('msgTxt').at(-1)).toBe('第40句')
  }
})
