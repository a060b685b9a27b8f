import { expect, test, vi } from 'vitest'
import { SEND_GIFT_TYPE } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GiftSentWindow } from '#modules/Gift/unopened/GiftSentWindow'
import { addItem } from '#server/belongings'
import { ANSWERED, receivedOf } from '#server/social/gifts'
import { SoundMgr } from '#services/sound/SoundMgr'
import { closeOverBattle } from '#session/battle/overBattle'
import { listOf, touchPointOf } from '#widgets/features/items/testing'
import { Town } from '#widgets/features/social/testing'

const town = new Town()
const SEND = 'WispwoldArea.giftHandler.sendGift'
const held = (itemID: number) => MVCMgr.itemProxy.getItemTotalAmount(itemID)

async function chooseCount(box: string, count: number): Promise<void> {
  await town.tester.tap(box)
  await town.tester.tap(`list/${count}`)
}

/** Closes the hint of the sent gift, which covers everything. */
async function passHints(): Promise<void> {
  await town.tester.until(() => town.tester.sees('SendGiftHintCom'))
  await town.tester.wait(4000)
  if (town.tester.sees('SendGiftHintCom')) await town.tester.tap('SendGiftHintCom')
  await town.tester.wait(7000)
}

test('in a battle the window goes with the gift, and a tap on it while it fades sends no other', async () => {
  const { tester, client } = town
  const played = vi.spyOn(SoundMgr.instance, 'playEffect')
  const before = held(103)
  ModuleMgr.openModule(UIDefine.Gift, false, { userID: '9001', giftID: 3 })
  await tester.reads('赠送礼物')
  await tester.wait(500)
  const send = touchPointOf(UIDefine.Gift, 'btnSend')
  GlobalValue.isInBattle = true
  client.ports.input.tap(...send)
  await tester.until(() => held(103) < before)
  GlobalValue.isInBattle = false
  client.ports.input.tap(...send)
  await passHints()
  expect([before - held(103), ModuleMgr.moduleIsOpen(UIDefine.Gift)]).toEqual([1, false])
  expect(played).toHaveBeenCalledWith(SoundEnum.Character_Got)
})

test('held gifts go first and the rest is bought, once; the other player gets them and a red packet appears', async () => {
  const { tester, me } = town
  const other = await town.meet('other')
  const { smoney } = me
  const [sendCb, closeCb] = [vi.fn(), vi.fn()]
  ModuleMgr.openModule(UIDefine.Gift, false, { userID: other.player.userID, giftID: 2, sendCb, closeCb })
  await chooseCount('cbbSendNum', 10)
  expect(tester.textOf('txtCostMoney')).toBe('150')
  town.game.faults.add({ at: SEND, delay: 3000 })
  await tester.tap('btnSend')
  await town.agree('确定花费青玉150\n购买纸鸢X5吗？')
  await tester.tap('btnSend')
  expect(await other.waitForPush('msgNewGiftReceive')).toMatchObject({ giftID: 2, num: 10, userID: me.userID })
  await passHints()
  expect([smoney - me.smoney, held(102), tester.textOf('txtCostMoney'), sendCb.mock.calls]).toEqual([150, 0, '300', [[2]]])

  const { paperID } = other.pushesOf('msgAppearRedPaper').at(-1)!
  const grab = () => other.lobby('pubActivity.redPaperHandler.grabRedPaper', { paperID })
  expect([(await grab()).code, (await grab()).code]).toEqual([0, 1])
  // The question whether to buy goes when the window opens for somebody else, and at the end of a battle.
  await tester.tap('btnSend')
  await tester.until(() => tester.sees('sureBtn'))
  ModuleMgr.openModule(UIDefine.Gift, false, { userID: '9001', giftID: 2, closeCb })
  await tester.until(() => !tester.sees('sureBtn'))
  await tester.tap('btnSend')
  await tester.until(() => tester.sees('sureBtn'))
  closeOverBattle()
  await tester.until(() => !tester.sees('btnSend'))
  expect(tester.sees('sureBtn')).toBe(false)
  expect(closeCb).toHaveBeenCalledOnce()
})

test('without the money nothing is sent, a refusal is told, and a returned gift is marked', async () => {
  const { tester, me } = town
  const { emoney } = me
  ModuleMgr.openModule(UIDefine.Gift, false, { userID: '9001', giftID: 6, rid: '1', returnGiftID: 1, type: SEND_GIFT_TYPE.ReturnGift })
  await chooseCount('cbbSendNum', 1314)
  await tester.reads('余额不足')
  await tester.tap('btnSend')
  await tester.tap('sureBtn')
  await tester.wait(500)
  await tester.tap('cancelBtn')
  await town.tapAt('热饺子')
  town.refuse(SEND)
  await tester.tap('btnSend')
  await tester.reads('服务器繁忙')
  await tester.tap('btnSend')
  await passHints()
  expect([me.emoney, receivedOf(town.client.player).list[0].flag]).toEqual([emoney, ANSWERED])
})

test('a gift of the bag goes to a followed player who is found by id or name', async () => {
  const { tester } = town
  const friend = MVCMgr.friendProxy.getFriendInfo('9003')!
  const { charm } = friend
  MVCMgr.itemProxy.useItem(MVCMgr.itemProxy.getFirstItemByItemId(101)!)
  await tester.reads('壕气值:10')
  expect(town.textsOf('txtName')).toContain('夜航船')
  await town.tester.type('txtFind', '路人')
  await tester.tap('btnFind')
  await tester.reads('请输入已关注的玩家昵称/ID')
  await town.tester.type('txtFind', '9003')
  await tester.tap('btnFind')
  await tester.until(() => tester.count('btnGive') === 1)
  await tester.tap('btnGive')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.UseGift))
  await passHints()
  expect([friend.charm - charm, held(101)]).toEqual([10, 4])
  expect(MVCMgr.chatingProxy.getUserDataByUserId('9003')?.record.at(-1)?.content).toBe('谢谢你的一盏清茶！')
})

test('the popup of a sent gift closes its module', async () => {
  ModuleMgr.openModule(UIDefine.Gift, false, { userID: '9001' })
  await town.tester.reads('赠送礼物')
  ModuleMgr.getOpenedModule(UIDefine.Gift)?.openModuleWindow(GiftSentWindow, 'GiftSentWindow', { startArgs: [{ giftID: 1, sendNum: 3, richVal: 30 }] })
  await town.tester.reads('X3')
  await town.tester.tap('btnOK')
  await town.tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.Gift))
})

test('who owns one gift and gives it to two players at once is asked before the second is bought', async () => {
  const { tester, me } = town
  const { smoney } = me
  addItem(town.client.player, 102, 1, town.game)
  await tester.until(() => held(102) === 1)
  town.game.faults.add({ at: SEND, delay: 1500 })
  for (const userID of ['9001', '9003']) {
    ModuleMgr.openModule(UIDefine.Gift, false, { userID, giftID: 2 })
    await tester.reads('赠送礼物')
    await tester.tap('btnSend')
    ModuleMgr.closeModule(UIDefine.Gift)
  }
  await passHints()
  expect(smoney - me.smoney).toBe(0)
})

test('the same for a gift of the bag', async () => {
  const { tester, me } = town
  const { smoney } = me
  addItem(town.client.player, 102, 1, town.game)
  await tester.until(() => held(102) === 1)
  MVCMgr.itemProxy.useItem(MVCMgr.itemProxy.getFirstItemByItemId(102)!)
  await tester.until(() => tester.count('btnGive') > 1)
  town.game.faults.add({ at: SEND, delay: 1500 })
  for (const row of listOf(UIDefine.UseGift, 'userList').children.slice(0, 2)) await tester.tapRow(row, 'btnGive')
  await passHints()
  expect(smoney - me.smoney).toBe(0)
})
