import { expect, it, vi } from 'vitest'
import { CustomizeType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { CustomizeTabItem } from '#modules/Customize/CustomizeTabItem'
import { takeRewards } from '#modules/ItemGain/testing'
import { app } from '#platform/engine/App'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { grant, updateRole, updateUser } from '#server/belongings'
import { endExpiredEffects } from '#server/usedEffects'
import { SoundMgr } from '#services/sound/SoundMgr'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { Town } from '#widgets/features/social/testing'

const town = new Town()

async function tap(...names: string[]): Promise<void> {
  for (const name of names) {
    await town.tester.tap(name)
    await town.tester.wait(500)
  }
}

const windowOf = (module: string) => ModuleMgr.getOpenedModule(module)!.mainWin!
const tapSlot = (list: string, index: number) =>
  tapCell(windowOf(UIDefine.Customize).getChildRecursive<FuiLoader>('contentLoader').component!.getChild(list), index)

async function tapCell(list: FuiList, index: number): Promise<void> {
  const cell = list.getChildAt(index)!
  const { x, y } = cell.localToGlobal(cell.width / 2, cell.height / 2)
  const scale = app.getCanvasSize().width / FuiRoot.inst.width
  town.client.ports.input.tap(x * scale, y * scale)
  await town.tester.wait(300)
}

it('an announcement is used with all roles, a movement effect only with the one that is shown', async () => {
  const { tester } = town
  await tap('btnCustomize', 'honorTipTab')
  await tester.reads('第 1 次')
  expect(tester.words()).toMatch(/剩余\d天/)
  await town.tapAt('碧水传音')
  await tap('btnUse')
  await tester.reads('荣耀播报已装备')
  expect([town.me.useCustomize[CustomizeType.honorTip], tester.textOf('txtName')]).toEqual([7240, '碧水传音'])
  await tap('btnGhost')
  await tester.reads('累计')
  expect(tester.textOf('txtName')).toBe('碧水传音')

  await tap('moveFxTab', 'btnHuman')
  await town.tapAt('踏浪而行')
  await tap('btnUse')
  await tester.reads('移动特效已装备')
  expect(town.me.roleData[101].useCustomize).toEqual({ [CustomizeType.moveFx]: 7210 })
  await tap('btnGhost')
  expect(tester.textOf('txtName')).toBe('幽光')
  await tap('itemFxTab')
  await tap('moveFxTab', 'btnBack')
  expect(ModuleMgr.moduleIsOpen(UIDefine.Customize)).toBe(false)
})

it('a ghost floats as ghosts do again when the movement effect that was chosen for him has run out', async () => {
  const { game, me } = town
  const { player } = town.client
  const owned = me.haveCustomize[CustomizeType.moveFx]
  updateRole(player, 301, { useCustomize: { [CustomizeType.moveFx]: 7210 } }, game)
  me.haveCustomize[CustomizeType.moveFx] = { 7210: { endTime: game.seconds - 1 } }
  endExpiredEffects(player, game)
  me.haveCustomize[CustomizeType.moveFx] = owned
  await tap('btnCustomize', 'btnGhost')
  await town.tester.reads('使用中')
  expect(town.tester.textOf('txtName')).toBe('幽光')
})

it('makes an entry of its pieces, and still offers that after a refusal', async () => {
  const { tester } = town
  ModuleMgr.openModule(UIDefine.Customize, true, { type: CustomizeType.hallwayFx, id: 7030 })
  town.refuse('WispwoldArea.customizeHandler.compoundCustomize')
  await tester.reads('满天烟火')
  const owned = () => Number(/\d+/.exec(tester.textOf('txtHasNum')!))
  const before = owned()
  for (const answer of ['服务器繁忙', '已解锁']) {
    await tester.reads('满天烟火')
    await tester.wait(400)
    await tester.tap('btnCombine')
    await town.agree('是否用')
    await tester.reads(answer)
  }
  await takeRewards(tester)
  expect(owned()).toBe(before + 1)
  expect([tester.sees('btnUse'), town.me.haveCustomize[3][7030].forever, MVCMgr.itemProxy.getItemTotalAmount(7103)]).toEqual([true, 1, 0])
})

it('leads to the page of the shop that has a missing entry', async () => {
  ModuleMgr.openModule(UIDefine.Customize, true, { type: CustomizeType.moveFx })
  await town.tapAt('步步生莲')
  await town.tester.tap('btnGo2Get')
  await town.tester.reads('星灯夺宝')
})

it('a missing entry leads to where it is sold, and is unlocked by its item', async () => {
  const { tester } = town
  const lotus = { type: CustomizeType.moveFx, id: 7010 }
  ModuleMgr.openModule(UIDefine.Customize, true, lotus)
  await tester.reads('前往获得')
  await tester.wait(500)
  await tap('btnGo2Get')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.Store))
  ModuleMgr.disposeModule(UIDefine.Store)
  grant(town.client.player, { itemList: [{ id: lotus.id, amount: 1 }] }, town.game)
  await takeRewards(tester)
  ModuleMgr.openModule(UIDefine.Customize, true, lotus)
  await tester.reads('解锁')
  await tester.wait(500)
  await tester.tap('btnUseItem')
  await tester.until(() => tester.sees('btnUse') && tester.textOf('txtName') === '步步生莲')
  expect(town.me.haveCustomize[lotus.type][lotus.id].forever).toBe(1)
  await takeRewards(tester)
})

it('sets the switch of random use back when the server refuses', async () => {
  await tap('btnCustomize', 'reviveFxTab')
  town.refuse('WispwoldArea.customizeHandler.setRandomCustomizes')
  await tap('btnRandom')
  expect(town.tester.words()).not.toContain('随机使用中')
  await tap('btnRandom')
  await town.tester.wait(4000)
  expect([town.tester.words(), town.me.randomCustomize]).toEqual([expect.stringContaining('随机使用中'), { 6: 1 }])
})

it('moves a sticker between manual slots at once; sprays repeat, and are saved on leaving', async () => {
  await tap('btnCustomize', 'stickerTab')
  await tapSlot('lstManual', 5)
  await tapSlot('lstAuto', 0)
  await town.tapAt('喝口茶')
  await tapSlot('lstManual', 6)
  await town.tester.reads('你还没有这个表情')
  await tapSlot('lstManual', 1)
  expect(town.me.useCustomize[CustomizeType.sticker]).toEqual({ 1: { 2: 3, 5: 1, 11: 1 }, 2: { 0: 1, 1: 2, 2: 3 } })

  await tap('sprayPaintTab')
  await tapSlot('lst', 1)
  await tap('btnCancel', 'btnSetting')
  await tapSlot('lst', 2)
  expect(town.me.useCustomize[CustomizeType.sprayPaint]).toEqual({ 0: 1 })
  await tap('btnBack')
  expect(town.me.useCustomize[CustomizeType.sprayPaint]).toEqual({ 0: 1, 2: 1 })
})

it('when a spray runs out, it is no longer offered for use or for a slot, and the others can still be saved', async () => {
  const { tester, game, me } = town
  const { sprayPaint } = CustomizeType
  const umbrella = me.haveCustomize[sprayPaint][7280]
  const { endTime } = umbrella
  const tellClient = () => game.push(town.client.player, 'msgUpdateHaveCustomize', { customizeType: sprayPaint, customizeID: 7280, updata: umbrella })
  ModuleMgr.openModule(UIDefine.Customize, true, { type: sprayPaint, id: 7280 })
  await tester.reads('油纸伞')
  await tester.wait(500)
  await tapSlot('lst', 3)
  umbrella.endTime = game.seconds + 2
  tellClient()
  await tester.wait(1000)
  const page = () => windowOf(UIDefine.Customize).getChildRecursive<FuiComponent>('listPanel').getController('isLocked').selectedIndex
  expect(page()).toBe(0)
  await tester.wait(2000)
  expect(page()).toBe(1)
  await tapSlot('lst', 4)
  await tester.reads('你还没有')
  await town.tapAt('灯笼')
  await tapSlot('lst', 5)
  await tap('btnSubmit')
  expect(me.useCustomize[sprayPaint]).toEqual({ 0: 1, 2: 1, 5: 1 })
  umbrella.endTime = endTime
  tellClient()
})

it('a double tap on a filled slot exchanges its sticker, and only a later tap takes that out', async () => {
  const held = () => Reflect.get(town.me.useCustomize, CustomizeType.sticker)[1][2]
  await tap('btnCustomize', 'stickerTab')
  expect(held()).toBe(3)
  await tapSlot('lstManual', 2)
  await tapSlot('lstManual', 2)
  expect(held()).toBe(1)
  await tapSlot('lstManual', 2)
  expect(held()).toBeUndefined()
})

it('a slot whose sticker no longer exists can be filled again, and another one is sent as empty', async () => {
  const { useCustomize } = town.me
  const stickers = { 1: { 0: 9999, 5: 9998 }, 2: {} }
  updateUser(town.client.player, { useCustomize: { ...useCustomize, [CustomizeType.sticker]: stickers } }, town.game)
  await tap('btnCustomize', 'stickerTab')
  await tapSlot('lstManual', 0)
  await tap('btnSubmit')
  // The client reports the missing row.
  town.client.serverLog.length = 0
  const slots = town.me.useCustomize[CustomizeType.sticker][1]
  updateUser(town.client.player, { useCustomize }, town.game)
  expect(slots).toEqual({ 0: 1 })
})

it('shows a change that is still on its way when the player comes back, and does not undo it when he leaves', async () => {
  const { inst } = CustomizeHandler
  const late: (() => void)[] = []
  const send = inst.useCustomize.bind(inst)
  const slow = vi.spyOn(inst, 'useCustomize').mockImplementation((...request) => void late.push(() => send(...request)))
  await tap('btnCustomize', 'stickerTab')
  await tapSlot('lstManual', 9)
  await tap('btnGhost', 'btnHuman', 'btnSubmit')
  expect(town.tester.words()).not.toMatch(/表情已保存|没变化/)
  for (const arrives of late.splice(0)) arrives()
  slow.mockRestore()
  await town.tester.reads('表情已保存')

  // The reply comes before the push that changes the player's record.
  const push = vi.spyOn(town.game, 'push').mockReturnValue()
  await tap('btnSetting')
  await tapSlot('lstManual', 8)
  await tap('btnGhost', 'btnHuman')
  const held = push.mock.calls.splice(0)
  push.mockRestore()
  for (const one of held) town.game.push(...one)
  await tap('moveFxTab')
  expect(town.me.useCustomize[CustomizeType.sticker][1]).toMatchObject({ 8: 1 })
})

it('follows the role and the item that are chosen on the screens for that', async () => {
  const { tester } = town
  await tap('btnCustomize', 'btnChangeRole')
  await tester.until(() => tester.sees('btnSure'))
  await tapCell(windowOf(UIDefine.ChangeRole).getChildRecursive('headList'), 1)
  await tap('btnSure')
  await town.tapAt('踏浪而行')
  await tap('btnUse')
  expect(town.me.roleData[108].useCustomize).toEqual({ 1: 7210 })

  await tap('itemFxTab', 'btnSelectItem')
  await tester.until(() => tester.sees('okBtn'))
  await tapCell(windowOf(UIDefine.ItemSelect).getChildRecursive('itemList'), 1)
  await tap('okBtn', 'moveFxTab', 'itemFxTab')
  expect(tester.textOf('txtName')).toBe('一缕青烟')
})

it('lets the sound that ends an effect ring out while the next round begins', async () => {
  const { Exp_Up, Score_Seal } = SoundEnum
  for (const row of EffectConfig.inst.dicList) {
    if (row.customizeStartSoundId === Exp_Up) vi.spyOn(row, 'customizeEndSoundId', 'get').mockReturnValue(Score_Seal)
  }
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  const rounds = () => played.mock.calls.flatMap(([id], call) => (id === Exp_Up ? call : []))
  await tap('btnCustomize', 'reviveFxTab')
  await town.tester.until(() => rounds().length === 2)
  const [first, second] = rounds()
  expect(played.mock.calls[first + 1][0]).toBe(Score_Seal)
  expect([first, first + 1, second].map((call) => played.mock.results[call].value.disposed)).toEqual([true, false, false])
  vi.restoreAllMocks()
})

it('previews and uses knockout effects, though no tab leads to them', async () => {
  await tap('btnCustomize')
  const tab = windowOf(UIDefine.Customize).getChildRecursive<CustomizeTabItem>('reviveFxTab')
  tab.setBtnData(CustomizeType.knockoutFx, false, false)
  await tap('knockoutFxTab')
  await tapCell(windowOf(UIDefine.Customize).getChildRecursive<FuiComponent>('listPanel').getChild('lst'), 1)
  await tap('btnUse')
  await town.tester.reads('淘汰特效已装备')
  // Long enough for a whole round of the preview.
  await town.tester.wait(4000)
  expect(town.me.useCustomize[CustomizeType.knockoutFx]).toBe(7270)
})
