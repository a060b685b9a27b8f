import { afterAll, afterEach, expect, it, onTestFinished, vi } from 'vitest'
import { storyOf } from '#app/story/testing'
import { readWords } from '#app/tour/readScreen'
import { ItemId, ItemSubType, ShareType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { previewOf, segmentsOf } from '#modules/ItemUpdate/levels'
import { Materials } from '#modules/ItemUpdate/Materials'
import { groupCandidates } from '#modules/RoleEquip/comm/candidates'
import type { UiEquipsBagPanel } from '#modules/RoleEquip/components/UiEquipsBagPanel'
import { describeEffect } from '#modules/RoleEquip/components/UiEquipsEffectPanel'
import type { UiRoleListItem } from '#modules/RoleEquip/components/UiRoleListItem'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { addItem, takeItems, updateRole } from '#server/belongings'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { itemInfoOf } from '#widgets/features/items/cells'
import { cardOfRole } from '#widgets/features/items/EquipCard'
import type { EquipSlot } from '#widgets/features/items/EquipSlot'
import { belongingsAroundLogin, cutDuring, enterSeasoned, forgetFlag, listOf, tapItem } from '#widgets/features/items/testing'
import type { RedPointButton } from '#widgets/marks/RedPointButton'

const chapter = storyOf()
const client = await enterSeasoned()
const { tester, server, player } = client
const role = () => MVCMgr.roleProxy.getRoleInfo(101)!
const idIn = (pos: number) => MVCMgr.itemProxy.getItemInfoByRid(role().equipList[pos])?.id
const piece = (id: number, misc = {}, rid = ''): ItemInfo => Object.assign(itemInfoOf(ItemConfig.inst.getTypeData(id)!, 1), { misc, rid })

async function pick(fits: (item: ItemInfo) => boolean): Promise<void> {
  await tester.wait(300)
  await tapItem(client, ModuleMgr.getOpenedModule('RoleEquip')!.mainWin!.getChildRecursive('equipList'), fits)
}

afterEach(() => expect([client.serverLog.splice(0), client.errors.splice(0)]).toEqual([[], []]))
afterAll(() => client.close())

chapter('shows an introduction only at the first visit, and selects the first empty slot', async () => {
  forgetFlag(FrontIndexDefine.firstOpenEquipIndex)
  await tester.tap('btnEquip')
  await tester.tap('btnKnow')
  await tester.until(() => !tester.sees('btnKnow'))
  await tester.tap('btnClose')
  await tester.tap('btnEquip')
  await tester.reads('选择装备')
  await tester.wait(500)
  expect([tester.sees('btnKnow'), tester.textOf('slot8/nextOpenLevel'), tester.textOf('slot9/nextOpenLevel')]).toEqual([false, '35级开启', '40级开启'])
})

chapter('says so once if the player looks for pieces that suit the role, and has none', async () => {
  const toasts = vi.spyOn(Toasts, 'show')
  ModuleMgr.getOpenedModule('RoleEquip')!.mainWin!.getChildRecursive<UiEquipsBagPanel>('equipBagPanel').upDateInfo([])
  for (const _ of ['on', 'off']) {
    await tester.tap('btnSelectEquip')
    await tester.wait(300)
  }
  expect(toasts.mock.calls).toEqual([['这里没有适合该角色的装备']])
  toasts.mockRestore()
  // Brings the player's own pieces back.
  updateRole(player, 101, {}, server.game)
})

chapter('fills one slot after another, but a role can wear only two pieces of a kind', async () => {
  const score = role().equipsValue
  await pick(({ id }) => id === 4014)
  await tester.reads('成功装备')
  await tester.until(() => idIn(3) === 4014 && role().equipsValue > score)
  await tester.wait(500)
  expect(ModuleMgr.getOpenedModule('RoleEquip')!.mainWin!.getChildRecursive<EquipSlot>('slot5').selected).toBe(true)
  await tester.tap('slot6')
  await pick(({ itemTypeData }) => itemTypeData.subID === 4021)
  await tester.until(() => !!idIn(6))
  await tester.tap('slot7')
  ModuleMgr.getOpenedModule('RoleEquip')!.mainWin!.getChildRecursive<ReturnType<typeof listOf>>('equipList').scrollToView(99)
  await pick(({ itemTypeData }) => itemTypeData.subID === 4011)
  await tester.reads('相同的装备只能携带两件哦')
  expect(player.userInfo.roleData[101].equipList).toEqual(role().equipList)

  // One of the two can be replaced by a third, though.
  const { 3: replaced } = role().equipList
  await tester.tap('slot3')
  await pick(({ itemTypeData }) => itemTypeData.subID === 4011)
  await tester.until(() => role().equipList[3] !== replaced)
})

chapter('takes a piece off; a new level opens a slot', async () => {
  await tester.tap('slot6')
  await tester.tap('btnUnloadEquip')
  await tester.until(() => !idIn(6))
  updateRole(player, 101, { level: 35 }, server.game)
  await tester.until(() => tester.textOf('slot10/nextOpenLevel') === '45级开启')
  expect(tester.sees('slot8/nextOpenLevel')).toBe(false)
  takeItems(player, ItemId.EXP_CARD3, 1, server.game)
  await tester.tap('btnGoEquip')
  await tester.until(() => !ModuleMgr.moduleIsOpen('RoleLevelImprovement') && tester.sees('slot8/UnLockAni'))
  expect(readWords().get('RoleEquip/MainWindow')).toEqual(
    expect.arrayContaining([expect.stringContaining('[on] · (10101) · LV.35'), '(bookHigh_4) · 4 · 经验书']),
  )
})

chapter('upgrades a piece with cards and with equipment that another role wears: level, bonus and score rise', async () => {
  const { rid } = MVCMgr.itemProxy.getItemInfoByRid(role().equipList[2])!
  await tester.tap('slot2')
  await tester.tap('btnUpgradeEquip')
  await tester.tap('updateBtn')
  await tester.reads('请选择升级材料')
  await tester.tap('btn2')
  const grid = listOf('ItemUpdate', 'itemList')
  await tapItem(client, grid, ({ id }) => id === 4002)
  await tester.reads('Lv.50')
  await tester.tap('btnSure')
  await tester.until(() => !tester.sees('btnSure'))
  for (const _ of [1, 2, 3]) await tapItem(client, grid, (item) => item.id === 4901 && !!item.rid)
  expect([tester.textOf('costTxt'), tester.textOf('nextDescTxt')]).toEqual(['400', 'Lv.4 灯光范围+40'])
  await tester.tap('updateBtn')
  await tester.reads('已突破IV级')
  await tester.tap('txtClose')
  await tester.until(() => tester.sees('degreeBox/txtDegree'))
  await tester.wait(3000)
  expect([MVCMgr.itemProxy.getItemInfoByRid(rid)?.id, MVCMgr.itemProxy.getItemTotalAmount(4901)]).toEqual([4014, 2])
  expect(Object.keys(MVCMgr.roleProxy.getRoleInfo(103)!.equipList)).toEqual(['1', '2'])
  await tester.tap('backBtn')
})

it('the client has the same data as after a new login', async () => {
  const [before, after] = await belongingsAroundLogin(client, player)
  expect(before).toEqual(after)
})

chapter('after a lost connection the slots show the state of the server, and an upgrade is paid only once', async () => {
  await tester.tap('slot3')
  await cutDuring(client, 'itemHandler.unloadEquip', () => tester.tap('btnUnloadEquip'))
  expect([idIn(3), tester.sees('slot3/txtName')]).toEqual([undefined, false])
  const { money } = player.userInfo
  await tester.tap('slot1')
  await tester.tap('btnUpgradeEquip')
  await tester.until(() => tester.sees('updateBtn'))
  await tapItem(client, listOf('ItemUpdate', 'itemList'), ({ id }) => id === 4901)
  const cost = Number(tester.textOf('costTxt'))
  await cutDuring(client, 'itemHandler.feedEquip', () => tester.tap('updateBtn'))
  await tester.tap('updateBtn')
  await tester.reads('请选择升级材料')
  expect([player.userInfo.money, MVCMgr.itemProxy.getItemTotalAmount(4901)]).toEqual([money - cost, 1])
  await tester.tap('backBtn')
})

chapter('the camp button changes the camp, and the equipment can be shared in the chat', async () => {
  await tester.tap('btnHumanPage')
  await tester.until(() => tester.sees('ghostPage'))
  await tester.tap('btnHumanPage')
  await tester.tap('btnHide')
  await tester.tap('btnShare')
  await tester.tap('btnSend')
  await tester.reads('(今日还可发送5次名片)')
  await tester.tap('sureBtn')
  expect(MVCMgr.chatingProxy.shareContent).toMatchObject({ shareType: ShareType.EQUIP, roleID: 103, equipInfoList: { 1: { id: 4025 } } })
  expect(ModuleMgr.moduleIsOpen('RoleEquip')).toBe(false)
  await tester.wait(1000)
  ModuleMgr.disposeAllModule(['HudMain', 'TopLayerModule'])
})

it("shows another player's equipment from a chat message", async () => {
  const msgWorldItem = JSON.parse(JSON.stringify({ ...cardOfRole(role()), userID: '9012', userName: '[b]远客', headFrameID: 1 }))
  ModuleMgr.openModule('EquipTips', true, { type: 2, chatOpen: true, msgWorldItem })
  await tester.reads('铃音不绝')
  client.server.game.faults.add({ at: 'friend.friendHandler.addFollow', drop: true })
  await tester.tap('btnFollow')
  await tester.reads('已关注')
  expect(tester.sees('btnSend')).toBe(false)
  await tester.tap('btnCloseShare')
})

it('the rules close by a tap beside them', async () => {
  ModuleMgr.openModule('EquipTips', true, { type: 1 })
  await tester.until(() => tester.sees('RuleUI/bg'))
  await tester.wait(500)
  client.ports.input.tap(20, 400)
  await tester.until(() => !tester.sees('RuleUI'))
})

it('the popup of a new slot opens the role, and the upgrade card opens the right camp', async () => {
  ModuleMgr.openModule('RoleEquipSolt', true, { roleInfo: MVCMgr.roleProxy.getRoleInfo(301), level: 10 })
  await tester.tap('btnGo')
  await tester.until(() => tester.textOf('slot1/txtName') === '夜行')
  await tester.tap('MainWindow/btnClose')
  MVCMgr.itemProxy.useItem(MVCMgr.itemProxy.getFirstItemByItemId(4901))
  await tester.tap('btnSelectEquip')
  await tester.until(() => tester.sees('humanPage'))
  // The dot of a role with a new slot goes when he looks at the role.
  updateRole(player, 105, { newSlot: 1 }, server.game)
  const { mainWin } = ModuleMgr.getOpenedModule('RoleEquip')!
  const row = (mainWin!.getChildRecursive<FuiComponent>('humanPage').getChild<FuiList>('roleList').children as UiRoleListItem[]).find(
    ({ roleInfo }) => roleInfo.id === 105,
  )!
  const dots = () => [row.redDot, mainWin!.getChildRecursive<RedPointButton>('btnHumanPage').redDot]
  await tester.until(() => dots().every(Boolean))
  await tester.tapRow(row)
  await tester.until(() => !dots().some(Boolean))
})

it('the popup of a new level shows it also if the server tells of the level before it sends the piece', async () => {
  const push = server.game.push.bind(server.game)
  const pieces: (() => void)[] = []
  server.game.push = (to, name, body) => {
    if (name === 'updateItem') pieces.push(() => push(to, name, body))
    else push(to, name, body)
    if (name === 'msgEquipLeveUp') for (const send of pieces.splice(0)) send()
  }
  onTestFinished(() => {
    server.game.push = push
  })
  for (const id of [4013, 4023]) {
    addItem(player, id, 1, server.game)
    addItem(player, 4902, 2, server.game)
    for (const send of pieces.splice(0)) send()
    await tester.until(() => !!MVCMgr.itemProxy.getFirstItemByItemId(id))
    ModuleMgr.openModule('ItemUpdate', false, { rid: MVCMgr.itemProxy.getFirstItemByItemId(id)!.rid })
    await tester.until(() => tester.sees('updateBtn'))
    for (const _ of [1, 2]) await tapItem(client, listOf('ItemUpdate', 'itemList'), (item) => item.id === 4902 && !!item.rid)
    await tester.tap('updateBtn')
    await tester.until(() => tester.sees('txtClose'))
    expect(tester.words('itemTipsPos')).toContain('已突破IV级')
    await tester.tap('txtClose')
    await tester.wait(3000)
    await tester.tap('backBtn')
  }
})

it('a new level is told of the piece that was fed, also if the player looks at another meanwhile', async () => {
  for (const id of [4013, 4023]) addItem(player, id, 1, server.game)
  addItem(player, 4902, 2, server.game)
  await tester.until(() => !!MVCMgr.itemProxy.getFirstItemByItemId(4023))
  const open = async (id: number) => {
    ModuleMgr.openModule('ItemUpdate', false, { rid: MVCMgr.itemProxy.getFirstItemByItemId(id)!.rid })
    await tester.until(() => tester.sees('updateBtn'))
  }
  const { rid } = MVCMgr.itemProxy.getFirstItemByItemId(4013)!
  await open(4013)
  for (const _ of [1, 2]) await tapItem(client, listOf('ItemUpdate', 'itemList'), (item) => item.id === 4902 && !!item.rid)
  server.game.faults.add({ at: 'WispwoldArea.itemHandler.feedEquip', delay: 4000 })
  await tester.tap('updateBtn')
  await tester.tap('backBtn')
  await open(4023)
  await tester.until(() => MVCMgr.itemProxy.getItemInfoByRid(rid)?.id === 4014)
  await tester.wait(1000)
  const praised = ModuleMgr.getOpenedModule('EquipUp')?.startUpParams?.itemInfo as ItemInfo | undefined
  for (const id of ['EquipUp', 'ItemUpdate']) ModuleMgr.disposeModule(id)
  expect([undefined, 4014]).toContain(praised?.id)
})

it('each of two pieces that are fed at once is told of only while it is shown', async () => {
  const pieceOf = (id: number) => MVCMgr.itemProxy.getFirstItemByItemId(id)
  for (const id of [4013, 4023]) addItem(player, id, 1, server.game)
  addItem(player, 4902, 4, server.game)
  await tester.until(() => !!pieceOf(4013) && !!pieceOf(4023))
  const [slow, shown] = [pieceOf(4013)!.rid, pieceOf(4023)!.rid]
  const open = vi.spyOn(ModuleMgr, 'openModule')
  onTestFinished(() => open.mockRestore())
  server.game.faults.add({ at: 'WispwoldArea.itemHandler.feedEquip', delay: 3000 })
  for (const rid of [slow, shown]) {
    ModuleMgr.openModule('ItemUpdate', false, { rid })
    await tester.until(() => tester.sees('updateBtn'))
    for (const _ of [1, 2]) await tapItem(client, listOf('ItemUpdate', 'itemList'), (item) => item.id === 4902 && !!item.rid)
    await tester.tap('updateBtn')
  }
  await tester.until(() => MVCMgr.itemProxy.getItemInfoByRid(slow)?.id === 4014)
  await tester.wait(1000)
  for (const id of ['EquipUp', 'ItemUpdate']) ModuleMgr.disposeModule(id)
  const told = open.mock.calls.flatMap(([id, , record]) => (id === 'EquipUp' ? (record as { itemInfo: ItemInfo }).itemInfo.rid : []))
  expect(told).toEqual([shown])
})

it('a new level is not told of a piece that was of the same kind when it was fed earlier', async () => {
  for (const _ of [1, 2]) addItem(player, 4013, 1, server.game)
  addItem(player, 4902, 4, server.game)
  const kind = () => MVCMgr.itemProxy.getItemListByItemId(4013)
  await tester.until(() => kind().length >= 2)
  const [earlier, fed] = kind().map(({ rid }) => rid)
  const open = vi.spyOn(ModuleMgr, 'openModule')
  onTestFinished(() => open.mockRestore())
  const show = async (rid: string) => {
    ModuleMgr.openModule('ItemUpdate', false, { rid })
    await tester.until(() => tester.sees('updateBtn'))
  }
  const isRaised = (rid: string) => MVCMgr.itemProxy.getItemInfoByRid(rid)?.id === 4014
  for (const rid of [earlier, fed]) {
    await show(rid)
    for (const _ of [1, 2]) await tapItem(client, listOf('ItemUpdate', 'itemList'), (item) => item.id === 4902 && !!item.rid)
    if (rid === fed) server.game.faults.add({ at: 'WispwoldArea.itemHandler.feedEquip', delay: 4000 })
    await tester.tap('updateBtn')
    if (rid === earlier) await tester.until(() => isRaised(earlier))
    ModuleMgr.disposeModule('EquipUp')
  }
  await show(earlier)
  await tester.until(() => isRaised(fed))
  await tester.wait(1000)
  for (const id of ['EquipUp', 'ItemUpdate']) ModuleMgr.disposeModule(id)
  expect(open.mock.calls.filter(([id]) => id === 'EquipUp')).toHaveLength(1)
})

it('the materials of another piece are shown from the first one', async () => {
  const pieces = MVCMgr.itemProxy.getItemDatasBySubType([ItemSubType.ShuFive])
  const places = []
  for (const { rid } of [pieces[0], pieces.at(-1)!]) {
    ModuleMgr.openModule('ItemUpdate', false, { rid })
    await tester.until(() => tester.sees('updateBtn'))
    const { scrollPane } = listOf('ItemUpdate', 'itemList')
    places.push(scrollPane!.posY)
    scrollPane!.scrollToBottom()
    await tester.wait(100)
    places.push(scrollPane!.posY > 0)
    await tester.tap('backBtn')
    await tester.until(() => !ModuleMgr.moduleIsOpen('ItemUpdate'))
  }
  expect(places).toEqual([0, true, 0, true])
})

it.each<[feedExp: number, materials: number[], want: object]>([
  [30, [], { levelsGained: 0, exp: 30, max: 100, full: false }],
  [50, [4001], { levelsGained: 1, exp: 0, full: false }],
  [0, [4902], { levelsGained: 2, exp: 100, max: 400 }],
  [0, [4902, 4902, 4902, 4902], { levelsGained: 4, exp: 0, max: 0, full: true }],
])('the preview of a first level with %i experience, upgraded with %j', (feedExp, materials, want) => {
  const materialItems = materials.map((id) => piece(id))
  expect(previewOf(piece(4001, { feedExp }), materialItems)).toMatchObject(want)
})

it('the bar is filled once for each gained level, and does not move at the top level', () => {
  const runs = segmentsOf({ oldItemID: 4003, oldFeedExp: 200, oldLevel: 3, newLevel: 5, newFeedExp: 0 })
  expect(runs.map(({ from, to, ms }) => [from, to, ms])).toEqual([
    [200, 400, 250],
    [0, 800, 500],
  ])
})

it('each tap on a stack adds one card; when all places are taken, cards are replaced first', () => {
  const materials = new Materials(piece(4001))
  const stack = materials.candidates[0]
  for (let taps = 0; taps < stack.amount; taps++) materials.toggle(stack)
  expect(materials.portions).toEqual([{ rid: stack.rid, amount: 5 }])
  materials.toggle(materials.candidates[1])
  expect([materials.has(stack), materials.chosen.length, materials.countOf(stack)]).toEqual([false, 4, 1])
})

it('equal plain pieces are one group, good ones are listed singly; only pieces for a role can be listed', () => {
  const items = [piece(4002, { entryRoleGroup: [102] }, '1'), piece(4001, { entryRoleGroup: [101] }, '2'), piece(4004, {}, '3'), piece(4004, {}, '4')]
  expect(groupCandidates(items, 101, false).map(({ itemInfo }) => itemInfo?.rid)).toEqual(['3', '4', '1'])
  expect(groupCandidates(items, 101, true).map(({ specialItemInfo }) => specialItemInfo?.rid)).toEqual(['2'])
})

it.each([
  [12.6, '%', 30, '13%/30%'],
  [12.5, '秒', 30, '12.5/30'],
  [-30, '', 30, '30/30'],
  [60, '', 0, '60'],
])('shows an effect of %d%s with the cap %d as %s', (value, unit, maxValue, text) => expect(describeEffect({ value, unit, maxValue }).text).toBe(text))

it('a tap that comes just after a late answer puts nothing into the next slot', async () => {
  ModuleMgr.openModule('RoleEquip', false, { gotoRoleId: 102 })
  await tester.until(() => tester.sees('equipList'))
  await tester.wait(500)
  const worn = () => Object.values(player.userInfo.roleData[102].equipList).filter(Boolean).length
  const shown = () => Object.values(MVCMgr.roleProxy.getRoleInfo(102)!.equipList).filter(Boolean).length
  const before = worn()
  server.game.faults.add({ at: 'WispwoldArea.itemHandler.loadEquip', delay: 500 })
  const list = listOf('RoleEquip', 'equipList')
  await tester.tapRow(list.children[0])
  await tester.until(() => shown() > before)
  await tester.tapRow(list.children[0])
  await tester.wait(1000)
  expect(worn() - before).toBe(1)
})
