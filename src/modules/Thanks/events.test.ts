/** Tests the small event screens with an experienced guest. */

import { afterAll, afterEach, beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { UIInputText } from '#framework/ui/UIInputText'
import { takeRewards } from '#modules/ItemGain/testing'
import type { SurveyWindow2 } from '#modules/Survey/SurveyWindow2'
import { SurveyWindow } from '#modules/Survey/unopened/SurveyWindow'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { GIFT_CODE } from '#server/announcement'
import { mailsOf } from '#server/social/mail'
import { ActivityHandler } from '#session/handlers/ActivityHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { QuestionHandler } from '#session/handlers/QuestionHandler'
import { openTab } from '#widgets/features/activity/testing'

/**
 * One logged-in client serves all the tests, so what a test does to the player is still there for
 * those after it.
 */
let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' }, isGreeted: true })
})

// Closes what the test has opened, except for the main screen and the top layer, and leaves six
// seconds in which late failures can still turn up.
afterEach(async () => {
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  await client.tester.wait(6000)
  // splice empties both logs while reading them, so the errors of one test are not counted again
  // after the next.
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})

afterAll(() => client.close())

const closed = (id: string) => client.tester.until(() => !ModuleMgr.moduleIsOpen(id))

/**
 * Assigns the text and then calls the change handler itself, so that the field's filter runs as it
 * would for typing. The text of the returned input may therefore be shorter than the one passed
 * in.
 */
function type(module: string, name: string, text: string): UIInputText {
  const input = ModuleMgr.getOpenedModule(module)!.mainWin!.getChildRecursive<UIInputText>(name)
  input.text = text
  input.onTextChange(text, input)
  return input
}

// Has to be the first test, because it starts from the popup that follows the login.
it('the eighth login reward is the only popup after the login', async () => {
  const { tester } = client
  await tester.until(() => tester.sees('day8'))
  await tester.tap('uiCom/btnClose')
  await tester.tap('sureBtn')
  await closed(UIDefine.SevenDaysLogin)
  // Time for another popup to appear; it would get in the way of the tap on the board's button.
  await tester.wait(6000)
  await tester.tap('btnThanks')
  await tester.reads('鸣谢榜')
})

it('the board of suggestions opens with the newest phase, also without an answer about its likes, and accepts one like for each entry', async () => {
  const { tester } = client
  // The first request for the likes is refused. The message and the entries must both appear, and
  // the next phase then gets its likes from an ordinary answer.
  client.server.game.faults.add({ at: 'WispwoldArea.activityHandler.doActivity', reply: { code: 1, errMsg: '稍后再说' } })
  await tester.tap('btnThanks')
  await tester.reads('稍后再说')
  await tester.reads('想看看高手是怎么玩的')
  await tester.tap('lstPhase/phase')
  await tester.reads('审判者总是找不到人')
  expect(tester.textOf('btnZan')).toBe('6人点赞')
  await tester.tap('btnZan')
  await tester.reads('感谢支持')
  await tester.tap('btnBack')
  // The board is opened afresh, so the 7 comes from the server and not from the row that added one
  // to its own 6.
  await tester.tap('btnThanks')
  await tester.tap('lstPhase/phase')
  await tester.reads('7人点赞')
  const list = ModuleMgr.getOpenedModule(UIDefine.Thanks)!.mainWin!.getChildRecursive<FuiList>('lstItem')
  // Of the two entries in this phase only the liked one has its button off, which shows that the
  // like was also recorded for the player.
  expect(list.children.map((item) => (item as FuiComponent).getChild('btnZan').enabled)).toEqual([true, false])
  await tester.tap('btnRefresh')
  await tester.reads('成功刷新')
})

it('a survey keeps its answers when it is closed or refused, shows unanswered questions, and gives the reward of its mail', async () => {
  const { tester, player } = client
  const open = () => ModuleMgr.openModule(UIDefine.Survey, true, { questionNaire: 1, mailRid: '4' })
  const window = () => ModuleMgr.getOpenedModule(UIDefine.Survey)!.mainWin as SurveyWindow2
  async function chooseFirst(question: number): Promise<void> {
    const view = window().getChildRecursive<FuiList>('lstQuestion').getChildAt<FuiComponent>(question)!
    // The options have no names of their own to tap by, so the first child in the option group
    // gets one that is unique to its question.
    view.children.find(({ group }) => group?.name === 'grpOption')!.name = `first${question}`
    await tester.tap(`first${question}`)
    await tester.wait(600)
  }
  open()
  await tester.tap('btnNext')
  await tester.reads('第1题还没作答哦')
  await chooseFirst(0)
  await tester.tap('btnClose')
  await closed(UIDefine.Survey)

  open()
  await tester.until(() => tester.sees('btnNext'))
  // The complaint moves on from question 1 to question 2, so the answer given before the window
  // was closed has been kept.
  window().onSubmit()
  await tester.reads('第2题还没作答哦')
  await chooseFirst(1)
  type(UIDefine.Survey, 'txtInput', '好'.repeat(400))
  // The field is full at 400 characters, and one more is cut off.
  expect(type(UIDefine.Survey, 'txtInput', `${'好'.repeat(400)}a`).text).toHaveLength(400)
  // Only the first submission is refused. The second tap succeeds without any new input, so the
  // refusal has not cost the answers.
  client.server.game.faults.add({ at: 'WispwoldArea.questionHandler.commitAnswer', reply: { code: 1, errMsg: '稍后再说' } })
  await tester.tap('btnSubmit')
  await tester.reads('稍后再说')
  await tester.tap('btnSubmit')
  expect(await takeRewards(tester)).toEqual(['青玉×50'])
  expect(mailsOf(player).find(({ rid }) => rid === '4')?.state).toBe(3)
  // Sending the same survey again gives 1, the code that the refusals in these tests use.
  expect(await QuestionHandler.instance.commitAnswer({}, 1)).toBe(1)
})

it('the survey’s introduction opens the questions for a player who has played a ghost', async () => {
  const { tester, player } = client
  ModuleMgr.openModule(UIDefine.Survey, true, { questionNaire: 1 })
  await tester.until(() => tester.sees('btnNext'))
  // The introduction is opened by hand as a second window of the module that is already open.
  ModuleMgr.getOpenedModule(UIDefine.Survey)!.openModuleWindow(SurveyWindow, 'MainUI', { startArgs: [{ questionNaire: 1 }] })
  await tester.tap('btnStart')
  await tester.until(() => !tester.sees('btnStart') && player.userInfo.questionNaire.index === 3)
})

it('the code from the announcement can be redeemed once', async () => {
  const { tester } = client
  await openTab(client, UIDefine.RedeemPrize)
  // The filter drops the hyphen, the space, "0", "l" and "O", and keeps "9", "1" and "I".
  expect(type(UIDefine.RedeemPrize, 'inputCode', 'a-b0 l9O1I').text).toBe('ab91I')
  // Both characters are filtered out, so the field is empty when the button is tapped.
  type(UIDefine.RedeemPrize, 'inputCode', 'o0')
  await tester.tap('btnOK')
  await tester.reads('兑换码不能为空')
  const input = type(UIDefine.RedeemPrize, 'inputCode', GIFT_CODE)
  await tester.tap('btnOK')
  // The rewards are awaited before the text is read, as the elements are evaluated in order. An
  // accepted code empties the field, while the refused one below stays in it.
  expect([await takeRewards(tester), input.text]).toEqual([expect.arrayContaining(['铜钱×1888']), ''])
  type(UIDefine.RedeemPrize, 'inputCode', GIFT_CODE)
  await tester.tap('btnOK')
  await tester.reads('该兑换码已经使用过了')
  expect(input.text).toBe(GIFT_CODE)
})

it('sharing the card gives the day’s reward', async () => {
  const { tester, player } = client
  await openTab(client, UIDefine.ShareGift)
  await tester.reads(player.userInfo.inviteCode)
  await tester.tap('btnShare')
  await tester.tap('btnGetReward')
  expect(await takeRewards(tester)).toEqual(['青玉×10'])
  await tester.reads('今天的奖励已领取')
})

it('the blockade can be bought once; its first line of tasks opens a day later, the others count at once', async () => {
  const { tester, player, server } = client
  // Taken out as a number before the purchase, so the difference further down is the price paid.
  const { emoney } = player.userInfo
  await openTab(client, 40)
  await tester.tap('item1/btnState')
  await tester.tap('sureBtn')
  await tester.reads('任务已解锁')
  expect([emoney - player.userInfo.emoney, tester.sees('item0/btnState')]).toEqual([60, false])
  // Called past the window, to see that the server itself refuses a second purchase and, in the
  // next line, a claim on the line that is still waiting.
  expect(await PlayerHandler.instance.multiplePay({ id: 5, moneyType: 2 })).toBe(1)
  expect(await ActivityHandler.instance.getReward(40, { id: 1 })).toBe(1)

  // The question must be gone before the tab beneath it can be tapped.
  await tester.until(() => !tester.sees('sureBtn'))
  // The names count from 0, so this is the tab of the second line. Its first task can be claimed
  // at once, its second has yet to be played.
  await tester.tap('btnCashBack1')
  await tester.tap('item0/btnState')
  expect(await takeRewards(tester)).toEqual(['朱玉×20'])
  expect(tester.textOf('item1/btnState')).toBe('前往')
  await tester.tap('item1/btnState')
  await tester.reads('训练馆规则')
  // Leaves the training hall that the task's button has opened. The page starts anew afterwards,
  // so the tab is chosen again.
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  await tester.wait(1000)
  await openTab(client, 40)
  await tester.tap('btnCashBack1')
  // Stands for a visit to the training camp: the open page must change its button to a claim
  // without being reopened.
  server.game.emit(player, { type: 'startTrainingCamp', count: 1 })
  await tester.until(() => tester.textOf('item1/btnState') === '领取')
  await tester.tap('item1/btnState')
  expect(await takeRewards(tester)).toEqual(['青玉×80'])
})
