/*
 * Plays through the help book in a running client: the chats, the strategies, the quiz and the
 * popup. One client serves all tests, so they depend on their order: each goes on from the window
 * and the player's progress that the one before left. Taps go through the tester by name, or
 * through `tapWords` by the text on the screen.
 */
import { afterAll, afterEach, assert, beforeAll, expect, test } from 'vitest'
import { enterLobby } from '#app/testing'
import { FAQPage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { sightsUnder } from '#platform/ui/sights'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned' } })
})

// Holds after each test, so an error that changes nothing on the screen still fails the test
// during which it came up.
afterEach(() => expect([client.serverLog, client.errors]).toEqual([[], []]))
afterAll(() => client.close())

/** The questions' or the strategies' page. */
function rightPage(): FuiComponent {
  return ModuleMgr.getOpenedModule(UIDefine.FAQ)!.mainWin!.getChildRecursive<FuiLoader>('ldrRight').component!
}

/**
 * Takes the last match if the words appear more than once. A sight's position is a fraction of the
 * canvas, so x = 0.5 on a canvas 800 wide is tapped at 400.
 */
async function tapWords(words: string): Promise<void> {
  await client.tester.wait(700)
  const sight = sightsUnder(app.scene.root)
    .filter(({ text }) => text === words)
    .at(-1)
  assert(sight, `nothing says "${words}"`)
  const { width, height } = app.getCanvasSize()
  client.ports.input.tap(sight.x * width, sight.y * height)
  await client.tester.wait(1)
}

test('a question shows its chat, and only the branch of its camp is open', async () => {
  const { tester, player } = client
  await tester.tap('btnFAQ')
  await tester.tap('btnHuman')
  await tester.reads('全队合力开满三座玄关就赢了。\n就算')
  await tapWords('倒地了怎么办')
  // One bubble for the question and two for the answer, of which one shows a picture.
  expect([tester.count('MyChat'), tester.count('AIChat'), tester.count('ldrImg')]).toEqual([1, 2, 1])

  await tester.tap('btnGhost')
  await tester.reads('审判者要怎样才能赢？')
  expect(tester.words()).not.toContain('倒地了怎么办')
  await tapWords('为什么不能处决')
  const [bubble] = rightPage()
    .getChild<FuiList>('lstRight')
    .children.filter((one) => (one as FuiComponent).findChild('ldrImg')?.visible) as FuiComponent[]
  const picture = bubble.getChild('ldrImg')
  // The bubble has to grow beyond its picture, not just beyond its text.
  expect(bubble.height).toBeGreaterThan(picture.y + picture.height)

  const pane = rightPage().getChild<FuiList>('lstRight').scrollPane!
  // Makes the bubble three views high and scrolls one view into it. If a tap scrolled the item
  // into view, `posY` would go back to the bubble's top.
  bubble.height = 3 * pane.viewHeight
  pane.posY = bubble.y + pane.viewHeight
  await tester.tapRow(bubble)
  await tester.wait(500)
  expect(pane.posY).toBe(bubble.y + pane.viewHeight)
  expect(player.userInfo.townWiki.index).toBe(0b100)
})

test('a strategy pays once; it keeps its place until the list is opened anew', async () => {
  const { tester, player } = client
  // The first three characters are enough to tell the entries apart. The last is the placeholder,
  // which has no strategy.
  const titles = () => sightsUnder(app.scene.root).flatMap(({ path, text }) => (path.at(-1) === 'StraItem' ? text.slice(0, 3) : []))
  await tester.tap('btnStra')
  expect(titles()).toEqual(['听心跳', '五行相', '草丛里', '等待下'])

  await tapWords('五行相生，救人更快')
  const picture = ImageLoaderCom.inside(rightPage().getChild('comImg'))
  await tester.until(() => picture.curTexture !== null)
  await tester.tap('lstBonus/reward0')
  expect(await takeRewards(tester)).toEqual(['铜钱×200'])
  // Claiming removes the reward, but the entry is still second, because the update that follows
  // doesn't sort.
  expect([tester.sees('lstBonus/reward0'), player.userInfo.townWiki.flag, titles()[1]]).toEqual([false, 0b10, '五行相'])

  await tester.tap('btnStra')
  // The list is built anew here. Without a reward the entry sorts by its plain index instead of
  // the negative one, and so drops from second to third place.
  expect(titles()).toEqual(['听心跳', '草丛里', '五行相', '等待下'])
})

test('the quiz names the first fault, remembers the choices, stands a refusal and pays once', async () => {
  const { tester, server } = client
  const submit = async (answer: string) => {
    await tester.tap('btnSubmit')
    await tester.reads(answer)
  }
  await tester.tap('btnQA')
  await tapWords('两座')
  await submit('第1题回答错误，再想想')
  // The first question allows a single choice, so this tap also takes back the wrong one.
  await tapWords('三座')
  await submit('第2题还没作答哦')
  await tapWords('金')

  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('btnSubmit'))
  await tester.tap('btnQA')
  // The reopened quiz complains about the third question first, which shows that the right answers
  // to the first two were kept.
  await submit('第3题还没作答哦')
  await tapWords('木钥匙')
  await submit('第3题答案还不够完整哦')
  await tapWords('水钥匙')
  await submit('第3题回答错误')
  await tester.until(() => !tester.words().includes('第3题回答错误'))
  // An option marked as wrong still counts as chosen, so the same answer gets the same verdict
  // again.
  await submit('第3题回答错误')
  // A tap on the option marked as wrong takes it back.
  await tapWords('水钥匙')
  await tapWords('木万能匙')

  // The server refuses the claim once. The window must stay open, so that the next tap on the
  // button can succeed.
  server.game.faults.add({ at: 'WispwoldArea.playerHandler.townWikiHandle', reply: { code: 1, errMsg: '请稍后再试' } })
  await submit('请稍后再试')
  await tester.tap('btnSubmit')
  expect(await takeRewards(tester)).toEqual(['青玉×30'])
  expect([tester.sees('btnSubmit'), tester.sees('btnQA')]).toEqual([false, false])
})

test('the popup about a new strategy leads to the strategies', async () => {
  const { tester } = client
  await tester.tap('btnBack')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.FAQ))
  // Discards the closed module, so the popup is opened by a fresh one and not by the book used
  // above.
  ModuleMgr.disposeModule(UIDefine.FAQ)
  ModuleMgr.openModule(UIDefine.FAQ, true, { type: FAQPage.StrategyTip })
  await tester.tap('btnGo')
  await tester.reads('等待下次见到神秘人')
})
