import { beforeAll, expect, it, vi } from 'vitest'
import type { StartedClient } from '#app/testing'
import { startClient } from '#app/testing'
import { ServerTime } from '#common/ServerTime'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { assets } from '#platform/engine/assets/assets'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiList } from '#platform/ui/FuiList'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ComponentData } from '#platform/ui/format'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { AmountStepper } from '#widgets/features/AmountStepper'
import { CountdownText } from '#widgets/features/CountdownText'
import { showItemCell } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'
import type { PageOf } from '#widgets/features/PagedList'
import { PagedList } from '#widgets/features/PagedList'
import { queuePopup } from '#widgets/features/queuePopup'
import { TaskRow } from '#widgets/features/TaskRow'
import { putInto } from '#widgets/putInto'
import { holder, itemInfo, pageOf } from '#widgets/testing'

const PIECES = 'FeaturePieces'
let client: StartedClient

beforeAll(async () => {
  client = await startClient()
  let isThere = false
  assets.loadMany({ bundle: PIECES, dir: '' }, null, () => (isThere = true))
  await client.tester.until(() => isThere)
  FuiPackage.add(assets.getBundle(PIECES)!, `fui/${PIECES}`)
})

/** Answers that the test gives when it likes, by the number of the question. */
function later<T>() {
  const answers: ((value: T) => void)[] = []
  const ask = vi.fn(() => new Promise<T>((answer) => answers.push(answer)))
  const answer = async (question: number, value: T) => {
    answers[question](value)
    await client.tester.wait(1)
  }
  return { ask, answer }
}

it('a paged list takes each page once, keeps its rows on a refusal and drops pages of an earlier filling', async () => {
  const { ask, answer } = later<PageOf<string> | null>()
  const list = new PagedList(ask)
  list.loadMore()
  list.loadMore()
  await answer(0, { rows: ['a'], isLast: false })
  list.loadMore()
  list.reload()
  await answer(2, null)
  await answer(1, { rows: ['late'], isLast: true })
  list.loadMore()
  await answer(3, { rows: ['b'], isLast: true })
  expect([await list.loadMore(), list.rows, ask.mock.calls.flat()]).toEqual([false, ['a', 'b'], [1, 2, 1, 2]])
})

it('a popup frees its entry when it is closed, disposed, shows nothing or throws', async () => {
  const tips = GameTextTipsMgr.getInstance()
  const turns: number[] = []
  const [closed, disposed] = [tips.createAlert('一'), tips.createAlert('二')]
  const ways = [() => closed, () => disposed, () => null, () => Promise.reject(new Error('broken')), () => null]
  for (const [turn, way] of ways.entries()) queuePopup(() => turns.push(turn) && way())
  await client.tester.wait(100)
  expect(turns).toEqual([0])
  closed.hideNow()
  await client.tester.wait(100)
  expect(turns).toEqual([0, 1])
  disposed.dispose()
  await client.tester.wait(100)
  expect([turns, client.errors.splice(0).length]).toEqual([[0, 1, 2, 3, 4], 1])
})

it('a task row claims once for two taps, also beside another task that it shows meanwhile, and a reused row shows only its new task', async () => {
  const { ask: claim, answer } = later<void>()
  const row = holder().addChild(FuiPackage.create(PIECES, 'TaskRow', TaskRow)!)
  const cells = row.getChild<FuiList>('bonusList')
  row.show({ words: '赢一场', state: 'claimable', rewards: [itemInfo(801, { amount: 3 }), itemInfo(802)], claim })
  await client.tester.tap('$claimable')
  await client.tester.tap('$claimable')
  row.show({ words: '救一人', state: 'claimable', rewards: [], claim })
  await client.tester.tap('$claimable')
  expect(claim).toHaveBeenCalledTimes(2)
  row.show({ words: '赢一场', state: 'claimable', rewards: [itemInfo(801, { amount: 3 }), itemInfo(802)], claim })
  await client.tester.tap('$claimable')
  await answer(0)
  expect([claim.mock.calls.length, cells.numItems, cells.getChildAt<FuiComponent>(0)?.getChild('amount').text]).toEqual([2, 2, '3'])
  row.show({ words: '赢两场', state: 'claimed', rewards: [itemInfo(802)], claim })
  expect([client.tester.sees('$claimable'), cells.numItems, pageOf(cells.getChildAt(0), 'claimed')]).toEqual([false, 1, 1])
  row.dispose()
})

it("a task's words stand in the row, also if its button has a text of the same name", () => {
  const childIn = (item: string, child: string) => (FuiPackage.get(PIECES)!.item(item)!.fuiData as ComponentData).children.find(({ name }) => name === child)!
  childIn(childIn('TaskRow', 'btnGet').item!, '$claimable').name = 'title'
  const row = holder().addChild(FuiPackage.create(PIECES, 'TaskRow', TaskRow)!)
  row.show({ words: '赢一场', state: 'claimable', rewards: [], claim: vi.fn() })
  expect([row, row.btnGet].map((part) => part.getChild('title').text)).toEqual(['赢一场', '领取'])
  row.dispose()
})

it('an item gets one cell beside what its place already has', () => {
  const place = holder()
  place.addChild(new FuiObject())
  const cells = [801, 802].map((id) => showItemCell(place, id))
  expect([place.numChildren, cells[0] === cells[1], cells[1].itemTypeData?.id]).toEqual([2, true, 802])
})

it('a list that is filled and a holder that gets its only child lose what their package has drawn there', () => {
  const samples = () => [new FuiObject(), new FuiObject()]
  const list = holder().addChild(new FuiList())
  for (const sample of samples()) list.addChild(sample)
  fillList(list, 'commui/ItemBox', [801], (cell: ItemBox, id) => cell.initView(itemInfo(id)))
  expect(list.children.map((row) => row.packageItem?.name)).toEqual(['ItemBox'])

  const place = holder()
  const [drawn, one, other] = [...samples(), new FuiObject()]
  place.addChild(drawn)
  putInto(place, one)
  putInto(place, other)
  expect([place.children, drawn.isDisposed, one.isDisposed]).toEqual([[other], true, false])
})

it('the stepper stays between one and its limit', async () => {
  const view = holder().addChild(FuiPackage.create<FuiComponent>(PIECES, 'Stepper')!)
  const amounts: number[] = []
  const parts = { minus: view.getChild('subBtn'), plus: view.getChild('addBtn'), number: view.getChild('txtAmount'), max: view.getChild('maxBtn') }
  new AmountStepper(parts, (amount) => amounts.push(amount)).setLimit(9)
  for (const button of ['subBtn', 'addBtn', 'maxBtn', 'addBtn', 'subBtn']) await client.tester.tap(button)
  expect([amounts, client.tester.textOf('txtAmount')]).toEqual([[1, 2, 9, 8], '8'])
})

it('a countdown writes once a second and stops at zero', async () => {
  const format = vi.fn(String)
  const countdown = new CountdownText(holder(), format)
  const end = ServerTime.instance.getTimeStamp() / 1000 + 2.5
  await client.tester.until(() => !countdown.update(end))
  countdown.update(end - 1)
  expect(format.mock.calls.flat()).toEqual([2, 1, 0, 0])
})
