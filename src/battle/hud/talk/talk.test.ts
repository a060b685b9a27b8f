import { afterEach, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { finger } from '#battle/hud/controls/testing'
import { NoticeItemBase } from '#battle/hud/talk/barrage/NoticeItemBase'
import { shownEffects, watchToasts } from '#battle/link/testing'
import { BattleBarrageType, BattleChatChannel, CustomizeType, MicroStatus, RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { typing } from '#platform/engine/input'
import { fuiConfig } from '#platform/ui/config'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { Seat } from '#server/battle/state'
import type { BattleOptions } from '#server/battle/testing'

const { Camp, Entire } = BattleChatChannel
const [CHARM, SPRAYED_LAMP] = [62, 81]

// Packages may lack the button that answers a notice.
fuiConfig.skipsOptional = false

let battle: TestBattle
let mate: Seat

async function enter(options: BattleOptions = {}): Promise<void> {
  const { player } = await battleClient()
  player.userInfo.useCustomize = { [CustomizeType.sticker]: { [RoleType.HUMAN]: { 0: 404, 3: 2, 12: 1 } }, [CustomizeType.sprayPaint]: { 0: 1 } }
  battle = await enterBattle({ quiet: true, ...options })
  mate = battle.match.campOf(battle.seat.camp).find((seat) => seat !== battle.seat) ?? battle.seat
}

afterEach(async () => {
  vi.restoreAllMocks()
  await battle.leave()
})

const notices = () => CombatApi.hud('HUD_NOTICE_UI')!.children.filter((child) => child instanceof NoticeItemBase)
const panel = () => CombatApi.hud('HUD_CHAT_UI')!
const mateSays = (desc: string, channel = Camp) => battle.match.act(mate.userID, 'broadcastChannel', { channel, desc })

async function tap(...paths: string[]): Promise<void> {
  for (const path of paths) {
    await battle.tester.tap(path)
    await battle.frames(3)
  }
}

async function tapAt(object: FuiObject, x: number, y: number): Promise<void> {
  const point = object.localToGlobal(x, y)
  battle.client.ports.input.tap(point.x, point.y)
  await battle.frames(3)
}

it('phrases, typed words, stickers and spray paints go out within their limits and come back on the screen', async () => {
  await enter()
  const toasts = watchToasts()
  await tap('btnChat')
  await tapAt(panel(), 200, 90)
  expect([panel().visible, notices().map(({ barrageInfo }) => barrageInfo.desc)]).toEqual([false, ['我找到钥匙了']])

  await tap('btnChat', 'tabEntire', 'btnInputText', 'btnOK')
  const field = FuiUtil.getChildRecursive(panel().parent!, 'txtInput')
  field.text = `a${'字'.repeat(20)}`
  await tap('btnOK')
  await battle.wait(2000)
  await tap('btnOK')
  expect(battle.sent('broadcastChannel').at(-1)).toMatchObject({ channel: Entire, logChat: `a${'字'.repeat(19)}` })
  await battle.wait(2000)
  await tap('btnChat', 'tabCamp', 'btnInputText')
  battle.client.ports.input.type('这边')
  await tap('btnOK')
  expect(battle.sent('broadcastChannel').at(-1)).toMatchObject({ channel: Camp, logChat: '这边' })

  await tap('btnChat', 'tabSticker')
  for (let i = 0; i < 2; i++) await tapAt(panel(), 100, 90)
  await tapAt(panel(), 300, 90)
  expect(battle.sent('useSticker')).toMatchObject([{ customizeID: 2 }])
  expect(shownEffects()).toContain(CHARM)
  expect(CombatApi.battleProxy.chat.chatRecord.at(-1)?.content).toBe('(表情)比心')
  await tap('tabSprayPaint')
  for (let i = 0; i < 2; i++) await tapAt(panel(), 100, 90)
  expect(shownEffects()).toContain(SPRAYED_LAMP)
  expect(toasts).toEqual(['请输入文字', '消息发太快了，先缓缓哦', '最大输入字数20个', '表情发太快了，先缓缓哦', '喷漆发太快了，先缓缓哦'])
})

it('a line is also typed in a phone’s app, whose page has no other field for it, and takes no more than may be sent', async () => {
  await enter()
  const { facts, input } = battle.client.ports
  facts.isNative = true
  await tap('btnChat', 'btnInputText')
  input.type('灯'.repeat(21))
  input.type('\n')
  facts.isNative = false
  await battle.frames(3)
  expect(battle.sent('broadcastChannel')).toMatchObject([{ channel: Camp, logChat: '灯'.repeat(20) }])
})

it('a finger beside the line ends the typing when it leaves, so that a skill can be held or aimed above the keyboard', async () => {
  await enter()
  const { input } = battle.client.ports
  await tap('btnChat', 'btnInputText')
  const finger = input.press(300, 300)
  await battle.wait(500)
  expect(typing.field).not.toBeNull()
  input.release(finger)
  await battle.wait(500)
  expect([typing.field, battle.tester.sees('btnOK')]).toEqual([null, false])
})

it('typed words stay while an alert is answered, and the line keeps its keyboard when it can’t be sent yet', async () => {
  await enter()
  const { input } = battle.client.ports
  await tap('btnChat', 'btnInputText')
  finger(battle, 'btnOK').lift()
  // An iPhone shows its keyboard only for a field that begins during a touch.
  expect(typing.field).not.toBeNull()
  input.type('\n')
  await battle.frames(3)
  input.type('这边')
  await battle.frames(1)
  battle.push('BATTLE_ILLEGAL_WARNING', { content: '托管中', button: '我回来了' })
  await battle.tester.reads('托管中')
  await battle.tester.tap('sureBtn')
  await battle.wait(500)
  await tap('btnOK')
  expect(battle.sent('broadcastChannel')).toMatchObject([{ logChat: '这边' }])
})

it('a finger that has been down since an earlier message leaves the next one its keyboard', async () => {
  await enter()
  const { input } = battle.client.ports
  await tap('btnChat', 'btnInputText')
  const finger = input.press(300, 300)
  input.type('这边')
  await tap('btnOK', 'btnChat', 'btnInputText')
  input.release(finger)
  await battle.wait(500)
  expect([battle.sent('broadcastChannel').length, typing.field === null, battle.tester.sees('btnOK')]).toEqual([1, false, true])
})

it('whoever speaks while the connection breaks is told that nobody may have heard it', async () => {
  await enter()
  battle.client.server.game.faults.add({ at: 'WispwoldBattle.battleHandler.broadcastChannel', drop: true })
  await tap('btnChat')
  await tapAt(panel(), 200, 90)
  await battle.tester.reads('刚才的发言可能没有发出')
})

it('a ghost has neither signals, voice nor a camp to talk to', async () => {
  await enter({ as: 'ghost' })
  await tap('btnChat')
  expect(['rightButtonsUI/btnDanger', 'microBtn', 'tabCamp'].filter((name) => battle.tester.sees(name))).toEqual([])
  expect(panel().curChannel).toBe(Entire)
})

it('a burst of lines stays bounded and drains, tags stay letters, and a block clears its channel alone', async () => {
  await enter()
  for (let i = 0; i < 50; i++) {
    mateSays(`[b]${i}`, i % 2 ? Camp : Entire)
    CombatApi.facade.sendNotification(MainNotes.AUDIENCE_ROOM_CHAT, { userID: 'x', userName: '[b]', content: `[size=90]${i}` })
  }
  await battle.frames(3)
  expect(notices()).toHaveLength(24)
  expect(notices().at(-1)?.getChild('txtDesc')).toMatchObject({ text: '：[b]49', markup: false })
  expect(CombatApi.hud('HUD_CHAT_RECORD_UI')?.height).toBeLessThanOrEqual(5 * 30)

  await tap('btnChat', 'btnBlock')
  expect(new Set(notices().map(({ barrageInfo }) => barrageInfo.channel))).toEqual(new Set([Entire]))
  await battle.wait(8000)
  expect(notices()).toEqual([])
})

it('lines that four players write in the same moment can all be read', async () => {
  await enter()
  for (const words of ['金', '木', '水', '火']) mateSays(words)
  await battle.frames(3)
  expect(notices().map(({ y }) => y)).toEqual([0, 60, 120, 180])
})

it('a notice that names a player may have colours, but not the tags that could fill the screen', async () => {
  await enter()
  const desc = '[color=#ff0000][size=99]大[/size][/color]'
  for (const userID of ['', mate.userID]) battle.push('BATTLE_BRO_CHANNEL', { channel: Entire, barrageType: BattleBarrageType.KNOW_HALLWAY, userID, desc })
  await battle.frames(3)
  expect(notices().map((notice) => notice.getChild('txtDesc').text)).toEqual(['大', '[size=99]大[/size]'])
  expect(CombatApi.battleProxy.chat.chatRecord.slice(-2).map(({ content }) => content.at(-1))).toEqual(['大', '大'])
})

it('a notice is answered once, and a pressed one waits for its complaint', async () => {
  await enter()
  mateSays('</br>系统：假的')
  mateSays('大家来我这里集合')
  await battle.wait(3000)
  const [plain, answerable] = notices()
  expect([plain.y, answerable.y]).toEqual([0, 60])
  await tapAt(answerable.getChild('btnReply'), 48, 18)
  expect([battle.sent('broadcastChannel'), battle.tester.sees('btnReply')]).toMatchObject([[{ channel: Camp, desc: '收到，马上到' }], false])

  const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  await tapAt(plain, 60, 20)
  await battle.wait(300)
  const { realX } = plain
  const thumb = finger(battle, 'btnReport')
  battle.steer(0)
  thumb.lift()
  await battle.wait(6000)
  expect(plain.realX).toBe(realX)
  const complaint = open.mock.calls[0][2] as { userID: string; context: string }
  expect([complaint.userID, complaint.context.split('</br>').length]).toEqual([mate.userID, 3])
  CombatApi.facade.sendNotification(MainNotes.MODULE_CLOSED, 'Complain')
  await battle.frames(3)
  expect(plain.realX).toBeLessThan(realX)

  open.mockRestore()
  vi.spyOn(ModuleMgr, 'hasModule').mockImplementation((id) => id !== 'Complain')
  await tapAt(plain, 60, 20)
  await battle.wait(300)
  expect(plain.isReporting).toBe(true)
  await tap('btnReport')
  expect(plain.isReporting).toBe(false)
})

it('a signal is dragged onto the map while the other thumb comes down on the stick, a like is answered, the speaker is switched, and a gift shows for a while', async () => {
  await enter()
  const drag = finger(battle, 'rightButtonsUI/btnDanger')
  drag.moveTo('settingBtn')
  await battle.wait(400)
  battle.steer(0)
  await battle.wait(400)
  drag.moveTo('container/mapComp')
  drag.lift()
  battle.release()
  await battle.wait(400)
  expect([battle.sent('broadcastMinimap'), battle.tester.sees('container/mapComp')]).toMatchObject([[{ type: 1 }], false])

  battle.match.act(mate.userID, 'behaviorLike', { userID: battle.userID, likeType: 1 })
  await battle.frames(3)
  await tap('btnReplyLike')
  expect([battle.sent('behaviorLike'), battle.tester.sees('btnReplyLike')]).toMatchObject([[{ likeType: 3 }], false])

  await tap('radioBtn')
  await tapAt(FuiUtil.getChildRecursive(CombatApi.hud('HUD_SMALL_MAP_UI')!, 'radioList'), 27, 32)
  expect([battle.sent('changeVoiceStatus'), battle.tester.sees('radioTip')]).toMatchObject([[{ voiceType: 'loudspeaker', status: MicroStatus.Mute }], true])

  CombatApi.facade.sendNotification(MainNotes.AUDIENCE_ROOM_SEND_GIFT, { sendUserID: 'x', sendName: '客', receiveUserID: battle.userID, giftId: 2, giftNum: 3 })
  await battle.until(() => battle.tester.sees('giftFxUI/gift'), 3000)
  expect(battle.tester.textOf('tfSender')).toBe('[观众]客')
  await battle.wait(5200)
  expect(battle.tester.sees('giftFxUI/gift')).toBe(false)
})
