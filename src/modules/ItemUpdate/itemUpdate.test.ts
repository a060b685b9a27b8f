/*
 * Runs the upgrade window against a test server, from choosing cards to the end of the bar's
 * animation, and checks a material's box by itself. Both tests share one client, which is opened
 * before them and closed after the last.
 */
import { afterAll, afterEach, expect, it, onTestFinished } from 'vitest'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { ItemUpdateBox } from '#modules/ItemUpdate/unopened/ItemUpdateBox'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import { addItem } from '#server/belongings'
import { enterSeasoned, listOf, tapItem } from '#widgets/features/items/testing'
import { holder, itemInfo, pageOf } from '#widgets/testing'

const client = await enterSeasoned()
const { tester, server, player } = client

/** One level below the top. */
const PIECE = 4014
/** Enough of them for the last level. */
const CARD = 4902

// `splice(0)` returns the entries and empties the list, so an error fails the test that caused it
// and not the next one as well.
afterEach(() => expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []]))
afterAll(() => client.close())

it('on the way to the last level both bars move alike, also if the server tells the piece’s old id as text', async () => {
  const { game } = server
  // Bound, because the replacement calls it as a plain function. Only the level-up message is
  // altered, and the original returns even if the test fails.
  const push = game.push.bind(game)
  game.push = (to, name, body) => push(to, name, name === 'msgEquipLeveUp' ? { ...body, oldItemID: String(body?.oldItemID) } : body)
  onTestFinished(() => {
    game.push = push
  })
  addItem(player, PIECE, 1, game)
  addItem(player, CARD, 20, game)
  // The piece is looked up right after this with `!`, so it has to arrive no later than the cards.
  await tester.until(() => !!MVCMgr.itemProxy.getFirstItemByItemId(CARD))
  ModuleMgr.openModule('ItemUpdate', false, { rid: MVCMgr.itemProxy.getFirstItemByItemId(PIECE)!.rid })
  await tester.until(() => tester.sees('updateBtn'))
  const toast = '升级所需经验已达上限'
  // Each tap on the stack chooses one more card. Cells of cards already chosen have no `rid`; a
  // tap there would put a card back, hence the condition.
  while (!tester.words().includes(toast)) await tapItem(client, listOf('ItemUpdate', 'itemList'), (item) => item.id === CARD && !!item.rid)
  await tester.tap('updateBtn')
  await tester.until(() => tester.sees('txtClose'))
  // One level takes at most 600 ms of pause and 500 ms of movement, so the animation is over by
  // then.
  await tester.wait(3000)
  const bars = ['curExpBar', 'nextExpBar'].map((name) => ModuleMgr.getOpenedModule('ItemUpdate')!.mainWin!.getChildRecursive<FuiProgressBar>(name))
  // The last level takes 0 experience and gets no segment. The bar therefore stops at the full 800
  // of the level before, and the other bar copies it.
  expect(bars.map(({ value, max }) => [value, max])).toEqual([
    [800, 800],
    [800, 800],
  ])
})

it('a material’s box has its quality and experience, and none for an empty place', () => {
  const box = holder().addChild(FuiPackage.create('ItemUpdate', 'ItemUpdateBox', ItemUpdateBox)!)
  const bar = box.getChild<FuiProgressBar>('expBar')
  const looks = [itemInfo(4013, { misc: { feedExp: 30 } }), itemInfo(4015), undefined].map((item) => {
    box.initView(item)
    return [pageOf(box, 'quality'), bar.visible, bar.value, bar.max, box.touchable]
  })
  // The second piece has no further level, so its bar is full at 100 of 100. The empty place only
  // hides the bar, which keeps those numbers because the same box is used three times.
  expect(looks).toEqual([
    [3, true, 30, 400, true],
    [5, true, 100, 100, true],
    [0, false, 100, 100, false],
  ])
})
