import { afterAll, afterEach, describe, expect, it, onTestFinished, vi } from 'vitest'
import { ItemId, LogId, SELECT_ITEM_ENTRY_TYPE } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { RoomMemberVo } from '#models/vo/RoomMemberVo'
import { breakthroughTip } from '#modules/Bag/attach/BagItemAttachedCom'
import type { BagItem } from '#modules/Bag/child/BagItem'
import { takeRewards } from '#modules/ItemGain/testing'
import { ItemSelectBox } from '#modules/ItemSelect/unopened/ItemSelectBox'
import { CMD } from '#net/CMD'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { addItem, amountHeld, changeAmount, grant, takeItems, updateUser } from '#server/belongings'
import { newItem } from '#server/newPlayer'
import { CommConfig } from '#tables/readers/CommConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { ItemBox } from '#widgets/cells/ItemBox'
import { amountAt } from '#widgets/features/items/AmountWindow'
import { belongingsAroundLogin, cutDuring, enterSeasoned, forgetFlag, listOf, tapItem, touchPointOf } from '#widgets/features/items/testing'
import { PassCheckModel } from '#widgets/features/pass/PassCheckModel'
import { holder, itemInfo, pageOf } from '#widgets/testing'

const client = await enterSeasoned()
const { tester, server, player, ports } = client
const held = (id: number) => [MVCMgr.itemProxy.getItemTotalAmount(id), amountHeld(player, id)]
const ITEMS = 'WispwoldArea.itemHandler.'
/** A piece of equipment that a role wears. */
const WORN = 4004

const describes = (itemID: number) => tester.textOf('itemInfoCom/nameTxt') === ItemConfig.inst.getTypeData(itemID)?.name

const boxIn = (cell: BagItem) => cell.children.find((child) => child instanceof ItemBox)!

async function openOn(itemID: number): Promise<void> {
  ModuleMgr.openModule('Bag', false, { itemID })
  await tester.until(() => describes(itemID))
}

afterEach(async () => {
  ModuleMgr.closeModule('Bag')
  await tester.wait(400)
  expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []])
})
afterAll(() => client.close())

it('opens from the lobby, and its pages hold what belongs to each camp', async () => {
  await tester.tap('btnBag')
  await tester.reads(`${player.userInfo.packData.length}/`)
  await tester.tap('tabJudgeBtn')
  await tester.reads('使用:审判者')
  await tapItem(client, listOf('Bag', 'itemList'), ({ id }) => id === 4224)
  await tester.reads('突破V级,将随机激活以上任一角色属性')
  // In other tables, a VIP level brings more room.
  const size = vi.spyOn(CommConfig.inst, 'bagMaxSize', 'get').mockReturnValue(204)
  updateUser(player, { noble: player.userInfo.noble }, server.game)
  await tester.reads(`${player.userInfo.packData.length}/204`)
  size.mockRestore()
  expect(tester.words()).toMatch(/突破IV级\n/)
  await tester.tap('backBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen('Bag'))
})

it.each([
  [801, 3, 'composeBtn'],
  [ItemId.EXP_CARD, 1, 'useBtn'],
])('item %i, if the table gives it type %i, has %s', async (id, type, button) => {
  const row = ItemConfig.inst.getTypeData(id)!
  const { type: own } = row
  onTestFinished(() => void Object.assign(row, { type: own }))
  row.type = type
  await openOn(id)
  expect(tester.sees(button)).toBe(true)
})

it('uses several at once, and a second tap while the server thinks uses no more', async () => {
  await openOn(121)
  await tester.tap('useBtn')
  await tester.tap('addBtn')
  expect(tester.textOf('countTxt')).toBe('2/5')
  server.game.faults.add({ at: `${ITEMS}costItem`, delay: 2500 })
  await tester.tap('confirmBtn')
  await tester.tap('confirmBtn')
  expect(await takeRewards(tester)).toContain('铜钱×100')
  expect([held(121), tester.sees('confirmBtn')]).toEqual([[3, 3], false])
})

it('after a cut the window offers what is left, and goes with the last one', async () => {
  await openOn(121)
  await tester.tap('useBtn')
  await tester.tap('addBtn')
  await cutDuring(client, 'itemHandler.costItem', () => tester.tap('confirmBtn'))
  expect([held(121), tester.textOf('countTxt')]).toEqual([[1, 1], '1/1'])
  await cutDuring(client, 'itemHandler.costItem', () => tester.tap('confirmBtn'))
  expect([held(121), tester.sees('confirmBtn')]).toEqual([[0, 0], false])
})

it('a held button counts on, the thumb follows the finger, and the bag forgets what was new', async () => {
  grant(player, { itemList: [{ id: 121, amount: 50 }] }, server.game)
  await takeRewards(tester)
  await openOn(121)
  await tester.tap('useBtn')
  await tester.wait(500)
  const at = (name: string) => touchPointOf('ItemUse', name)
  const holding = ports.input.press(...at('addBtn'))
  await tester.wait(1100)
  ports.input.release(holding)
  await tester.wait(300)
  expect(tester.textOf('countTxt')).toMatch(/^[78]\/50$/)
  const counted = tester.textOf('countTxt')
  const leaving = ports.input.press(...at('addBtn'))
  ports.input.move(leaving, ...at('countTxt'))
  await tester.wait(700)
  ports.input.release(leaving)
  expect(tester.textOf('countTxt')).toBe(counted)
  const dragging = ports.input.press(...at('barBtn'))
  ports.input.move(dragging, ...at('addBtn'))
  ports.input.release(dragging)
  await tester.reads('50/50')
  await tester.tap('cancelBtn')
  expect(MVCMgr.itemProxy.getFirstItemByItemId(121)?.isNew).toBe(true)
  ModuleMgr.closeModule('Bag')
  expect(MVCMgr.itemProxy.getFirstItemByItemId(121)?.isNew).toBe(false)
})

it('what comes after a window was closed is still new when the cache drops that window', async () => {
  const windows = ['ItemSelect', 'ChangeProfile']
  for (const id of windows) {
    ModuleMgr.openModule(id, false)
    await tester.until(() => !!ModuleMgr.getOpenedModule(id)?.mainWin?.isVisible())
    ModuleMgr.closeModule(id)
  }
  const [item] = MVCMgr.itemProxy.itemList
  item.isNew = true
  GlobalDefine.newHeadList = [10102]
  for (const id of windows) ModuleMgr.disposeModule(id)
  expect([item.isNew, GlobalDefine.newHeadList]).toEqual([true, [10102]])
})

it('sells some of a stack, and tells why when it may not', async () => {
  const { money } = player.userInfo
  await openOn(802)
  server.game.faults.add({ at: `${ITEMS}sellItem`, reply: { code: 1, errMsg: '今天不收货' } })
  await tester.tap('sellBtn')
  await tester.tap('confirmBtn')
  await tester.reads('今天不收货')
  await tester.until(() => !tester.sees('confirmBtn'))
  await tester.tap('sellBtn')
  for (const _ of [1, 2]) await tester.tap('addBtn')
  expect(tester.textOf('txtSellPrice')).toBe('60')
  await tester.tap('confirmBtn')
  await takeRewards(tester)
  expect(GlobalValue.userInfo.money).toBe(money + 60)
  const cell = listOf('Bag', 'itemList').children.find((row) => (row as BagItem).itemInfo?.id === 802) as BagItem
  expect(boxIn(cell).itemBaseBox.numTxt.text).toBe(String(held(802)[0]))
  await openOn(WORN)
  await tester.tap('sellBtn')
  await tester.tap('confirmBtn')
  await tester.reads('请先卸下')
})

it('offers no more cards than the pass needs for its last level, and uses none for a tap on the fading window', async () => {
  grant(player, { itemList: [{ id: ItemId.PASS_CHECK_EXP_CARD, amount: 20 }] }, server.game)
  await takeRewards(tester)
  const need = vi.spyOn(PassCheckModel.inst, 'maxLevelNeedExp', 'get').mockReturnValue(650)
  await openOn(ItemId.PASS_CHECK_EXP_CARD)
  await tester.tap('useBtn')
  await tester.reads('1/7')
  await tester.wait(500)
  const confirm = touchPointOf('ItemUse', 'confirmBtn')
  const [before] = held(ItemId.PASS_CHECK_EXP_CARD)
  await tester.tap('confirmBtn')
  await tester.until(() => !ModuleMgr.moduleIsOpen('ItemUse'))
  ports.input.tap(...confirm)
  await tester.until(() => !tester.sees('confirmBtn'))
  expect(held(ItemId.PASS_CHECK_EXP_CARD)).toEqual([before - 1, before - 1])
  need.mockRestore()
})

it('cards for double experience start the boosts that the lobby shows, one for a double tap, however quick the answer', async () => {
  for (const [id, words] of [
    [ItemId.DOUBLE_EXP_COUNT, '成功使用双倍经验卡(3胜)'],
    [ItemId.DOUBLE_EXP_TIME, '成功使用双倍经验卡(30分钟)'],
  ] as const) {
    addItem(player, id, 2, server.game)
    await openOn(id)
    const [, before] = held(id)
    await tester.tap('useBtn')
    await tester.reads(words)
    await tester.wait(600)
    await tester.tap('useBtn')
    await tester.wait(400)
    expect(held(id)).toEqual([before - 1, before - 1])
  }
  await tester.until(() => GlobalValue.userInfo.douExpTime > 0)
  expect(GlobalValue.userInfo.douExpCnt).toBe(3)
  expect(GlobalValue.userInfo.douExpTime - ports.clock.wall() / 1000).toBeCloseTo(1800, -1)
})

it('the second of two quick taps on the last one of an item is not for the next entry', async () => {
  takeItems(player, ItemId.DOUBLE_EXP_COUNT, held(ItemId.DOUBLE_EXP_COUNT)[0] - 1, server.game)
  await openOn(ItemId.DOUBLE_EXP_COUNT)
  await tester.wait(500)
  const taps = vi.spyOn(CMD.instance, 'operlog')
  const use = touchPointOf('Bag', 'useBtn')
  ports.input.tap(...use)
  await tester.until(() => !describes(ItemId.DOUBLE_EXP_COUNT))
  await tester.wait(50)
  ports.input.tap(...use)
  expect(taps.mock.calls).toEqual([[LogId.Log_3006]])
  taps.mockRestore()
})

/** Three of them make the other green prop of the humans. */
const GREEN = 804

it('composes three props; a refusal keeps the slots and holds no popup back', async () => {
  const [before] = held(GREEN)
  forgetFlag(FrontIndexDefine.selectItemCompose)
  await openOn(GREEN)
  await tester.tap('composeBtn')
  await tester.reads('系统检测到放入了')
  await tester.tap('sureBtn')
  await tester.until(() => !tester.sees('sureBtn'))
  await tester.tap('ComposeUI/composeBtn')
  await tester.reads('需放入3种道具，才可合成哦')
  const tapProp = () => tapItem(client, listOf('Bag', 'itemList'), ({ id }) => id === GREEN)
  for (const _ of [1, 2]) await tapProp()
  // With no slot free, a tap takes one out.
  await tapProp()
  await tester.reads('还需选择1种道具')
  await tapProp()
  server.game.faults.add({ at: `${ITEMS}compoundItem`, reply: { code: 1, errMsg: '炉火未旺' } })
  await tester.tap('ComposeUI/composeBtn')
  await tester.reads('炉火未旺')
  expect([tester.textOf('needtxt'), tester.textOf('costTxt')]).toEqual(['请点击合成', '300'])
  await tester.tap('ComposeUI/composeBtn')
  expect(await takeRewards(tester)).toEqual(['疾行药水×1'])
  expect([held(GREEN)[0], tester.textOf('needtxt'), tester.textOf('costTxt')]).toEqual([before - 3, '还需选择3种道具', '0'])
  await tester.tap('ComposeUI/backBtn')
  await tester.until(() => tester.sees('totalTxt'))
})

it('a cut while composing is paid once, and lets later popups come', async () => {
  grant(player, { itemList: [{ id: GREEN, amount: 6 }] }, server.game)
  await takeRewards(tester)
  ModuleMgr.openModule('Bag', false, { type: 1, itemInfo: MVCMgr.itemProxy.getFirstItemByItemId(GREEN) })
  await tester.tap('cancelBtn')
  await tester.until(() => !tester.sees('cancelBtn') && tester.textOf('needtxt') === '还需选择3种道具')
  await tapItem(client, listOf('Bag', 'itemList'), ({ id }) => id === GREEN)
  await tester.tap('sureBtn')
  await tester.until(() => !tester.sees('sureBtn'))
  for (const _ of [1, 2]) await tapItem(client, listOf('Bag', 'itemList'), ({ id }) => id === GREEN)
  const left = player.userInfo.money - Number(tester.textOf('costTxt'))
  await cutDuring(client, 'itemHandler.compoundItem', () => tester.tap('composeBtn'))
  expect([GlobalValue.userInfo.money, tester.textOf('needtxt')]).toEqual([left, '还需选择3种道具'])
  grant(player, { money: 5 }, server.game)
  expect(await takeRewards(tester)).toEqual(['铜钱×5'])
})

it("a role's own book is used, and at the role's top level thrown away", async () => {
  const role = MVCMgr.roleProxy.getRoleInfo(105)!
  const [book] = Object.values(role.typeData.expItemIds ?? [])
  // Without a push to the client, which would bring the popups of a new level.
  const setLevel = (level: number) => {
    for (const record of [role, player.userInfo.roleData[105]]) Object.assign(record, { level, exp: 0 })
  }
  grant(player, { itemList: [{ id: book, amount: 2 }] }, server.game)
  await takeRewards(tester)
  const [before] = held(book)
  setLevel(role.typeData.maxLevel - 1)
  await openOn(book)
  await tester.tap('useBtn')
  await tester.until(() => role.exp === 300 && held(book)[0] === before - 1)
  setLevel(role.typeData.maxLevel)
  // Sooner, it would be the second tap of two quick ones.
  await tester.wait(1000)
  await tester.tap('useBtn')
  await tester.reads('你确定要丢弃吗？')
  await tester.tap('sureBtn')
  await tester.until(() => held(book)[0] === 0)
  expect(tester.textOf('totalTxt')).toMatch(`${player.userInfo.packData.length}/`)
})

it('a square item asks for its roles, and the piece that it gives has just those', async () => {
  await openOn(ItemId.THREE_SQUARE)
  await tester.tap('useBtn')
  await tester.tap('btnUse')
  await tester.reads('需要先选中3位角色喔')
  for (const [i, row] of listOf('SixSquare', 'lstRole').children.entries()) {
    row.name = `role${i}`
    await tester.tap(row.name)
  }
  const [x, y] = touchPointOf('SixSquare', 'slCount')
  ports.input.tap(x + 20, y)
  expect(tester.textOf('txtCount')).toMatch(/^[2-9]$/)
  await tester.tap('btnUse')
  await takeRewards(tester)
  expect(MVCMgr.itemProxy.getItemInfoByRid(player.userInfo.packData.at(-1).rid)?.entryRoles).toEqual([301, 302, 308])

  // When the stack that was opened is used up, the next one goes on.
  const { packData } = player.userInfo
  const opened = packData.find(({ id }: { id: number }) => id === ItemId.THREE_SQUARE)
  const next = newItem(9001, ItemId.THREE_SQUARE, 0)
  packData.push(next)
  changeAmount(player, next, 1, server.game)
  changeAmount(player, opened, -opened.amount, server.game)
  await tester.wait(200)
  await tester.tap('btnUse')
  await takeRewards(tester)
  await tester.until(() => !ModuleMgr.moduleIsOpen('SixSquare'))
})

it('missing pieces are paid for, and make the role', async () => {
  const { smoney } = player.userInfo
  await openOn(141)
  await tester.reads('5/20')
  await tester.tap('exchBtn')
  await tester.tap('sureBtn')
  await tester.until(() => MVCMgr.roleProxy.hasRole(115))
  expect([held(141), player.userInfo.smoney]).toEqual([[0, 0], smoney - 15 * 30])
  await tester.reads('点击空白处继续')
  await tester.wait(3000)
  ports.input.tap(20, 400)
  await tester.until(() => !tester.words().includes('点击空白处继续'))
})

it('leaves the player with just what a new login brings', async () => {
  const [before, after] = await belongingsAroundLogin(client, player)
  expect(before).toEqual(after)
})

it('a thousand entries make no more cells than fit on the screen', async () => {
  const { packData } = player.userInfo
  MVCMgr.itemProxy.init(Array.from({ length: 1000 }, (_, i) => ({ rid: `many${i}`, id: 4001, amount: 1 })))
  ModuleMgr.openModule('Bag', false, { itemRID: 'many900' })
  await tester.reads('轻身')
  const list = listOf('Bag', 'itemList')
  expect([list.numItems, list.itemAt(900) !== null]).toEqual([1000, true])
  expect(list.numChildren).toBeLessThanOrEqual(35)
  // The mark stays with its entry, although the cells are used for others in between.
  const marked = () => (list.children as BagItem[]).flatMap((cell) => (boxIn(cell).btnSelected ? (cell.itemInfo?.rid ?? '') : []))
  expect(marked()).toEqual(['many900'])
  list.scrollToView(0)
  await tester.wait(100)
  expect(marked()).toEqual([])
  list.scrollToView(900)
  await tester.wait(100)
  expect(marked()).toEqual(['many900'])
  // When the entry has gone, the mark stays in sight.
  MVCMgr.itemProxy.updateItem([{ rid: 'many900', id: 4001, amount: 0 }])
  await tester.wait(100)
  expect(marked()).toEqual([(list.children[0] as BagItem).itemInfo?.rid])
  MVCMgr.itemProxy.init(packData)
})

it('as the chooser of looks the prop list falls back on its last entry, and only tells what was chosen', async () => {
  const told = vi.spyOn(MVCMgr.facade, 'sendNotification')
  ModuleMgr.openModule('ItemSelect', true, { entryType: SELECT_ITEM_ENTRY_TYPE.CUSTOMIZE, selectId: 1 })
  await tester.until(() => tester.sees('okBtn'))
  expect([tester.sees('btnBuy'), tester.sees('takeBtn')]).toEqual([false, false])
  await tester.tap('okBtn')
  expect(told).toHaveBeenCalledWith(MainNotes.CUSTOMIZE_ITEM_CHANGED, { id: ItemConfig.inst.customizeItems.at(-1)?.id })
  told.mockRestore()
})

it('of the props nothing is selected while the carried one is missing in the bag; after a change of the bag the first is', async () => {
  const room = vi.spyOn(MVCMgr.roomProxy, 'getInfoByuserID').mockReturnValue(Object.assign(new RoomMemberVo(), { itemList: [{ rid: 'gone' }] }))
  ModuleMgr.openModule('ItemSelect', true, {})
  await tester.until(() => tester.sees('ItemSelectUI/itemList'))
  const offers = [tester.sees('takeBtn')]
  MVCMgr.facade.sendNotification(MainNotes.ITEM_DATA_UPDATE)
  offers.push(tester.sees('takeBtn'))
  expect(offers).toEqual([false, true])
  room.mockRestore()
  ModuleMgr.closeModule('ItemSelect')

  const place = holder()
  const box = place.addChild(FuiPackage.create('ItemSelect', 'ItemSelectBox', ItemSelectBox)!)
  box.initView(itemInfo(802))
  box.onClickObj()
  expect([box.getChild('nameTxt').text, pageOf(box, 'state')]).toEqual([ItemConfig.inst.getTypeData(802)!.name, 1])
  place.dispose()
})

describe("the room's item slot", () => {
  const carried = () => MVCMgr.roomProxy.getInfoByuserID(player.userID)?.itemList ?? []

  it('tells of a carried prop only when the server has agreed', async () => {
    await tester.tap('btnStartGame')
    await tester.wait(5000)
    await tester.tap('btnHuman')
    await tester.tap('item1/itemIcon')
    server.game.faults.add({ at: 'WispwoldArea.matchHandler.selectItem', reply: { code: 1, errMsg: '现在不能更换' } })
    await tester.tap('takeBtn')
    await tester.reads('现在不能更换')
    await tester.until(() => !tester.sees('takeBtn'))
    await tester.tap('item1/itemIcon')
    await tester.tap('takeBtn')
    await tester.reads('成功装备道具:')
    await tester.until(() => carried().length === 1 && !tester.sees('takeBtn'))
    expect(tester.sees('item1/itemIcon/box')).toBe(true)
  })

  it('leads to composing, whose way back leaves no bag open, and takes the prop off', async () => {
    await tester.tap('item1/itemIcon')
    await tester.tap('btnCompose')
    await tester.tap('ComposeUI/backBtn')
    await tester.until(() => !ModuleMgr.moduleIsOpen('Bag'))
    await tester.tap('cancelBtn')
    await tester.reads('成功卸下道具:')
    await tester.until(() => carried().length === 0 && !tester.sees('cancelBtn'))
    expect(tester.sees('item1/itemIcon/box')).toBe(false)
    await tester.tap('item1/itemIcon')
    await tester.until(() => tester.sees('takeBtn'))
  })
})

it.each([
  [0, 0],
  [57, 1],
  [58, 2],
  [380, 10],
])('a thumb at %i of 380 asks for %i of 10', (x, amount) => expect(amountAt(x, 380, 10) + 0).toBe(amount))

it.each<[number, number[], string]>([
  [0, [], '突破IV/V级，将激活额外属性'],
  [0, [101], '突破IV级,将额外激活金铃1条随机属性'],
  [1, [], '突破V级,将随机激活以上任一角色属性'],
  [2, [101], ''],
])('with %i entries and the roles %j the tip is "%s"', (active, roles, tip) => expect(breakthroughTip(active, roles)).toBe(tip))

it('a sale that is confirmed again because nothing shows the first one is carried out once', async () => {
  await openOn(802)
  const [before] = held(802)
  server.game.faults.add({ at: `${ITEMS}sellItem`, delay: 5000 })
  await tester.tap('sellBtn')
  await tester.tap('confirmBtn')
  await tester.until(() => !tester.sees('confirmBtn'))
  await tester.tap('sellBtn')
  await tester.tap('confirmBtn')
  await tester.reads('上一笔还在确认，请稍候')
  await tester.tap('cancelBtn')
  await takeRewards(tester)
  await tester.wait(1000)
  expect(before - held(802)[1]).toBe(1)
})
