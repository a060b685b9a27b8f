/*
 * Drives the hints through one lobby client, which is logged in once, so that what a test changes
 * stays for the next ones. A hint is started by a push of the test server or by a direct call of
 * `HintMgr`, and is then followed by the names and texts on the screen. Whether it has released
 * the popup queue shows in an extra entry that is queued behind it. Errors that the client has
 * collected on the way fail the run at the end.
 */
import { afterAll, beforeAll, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { CustomizeType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { ItemInfo } from '#models/vo/ItemInfo'
import { assets } from '#platform/engine/assets/assets'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { grant } from '#server/belongings'
import { CustomizeHandler } from '#session/handlers/CustomizeHandler'
import { HintMgr } from '#widgets/hints/HintMgr'
import type { LevelRewardHintItemBox } from '#widgets/hints/LevelRewardHintItemBox'

let client: Awaited<ReturnType<typeof enterLobby>>
const hints = HintMgr.instance

const push = (name: string, body: object) => client.server.game.push(client.player, name, body)
const untilShown = (names: string) => client.tester.until(() => client.tester.sees(names))
/**
 * The limit of 8000 leaves time for a hint that nobody taps, such as `ExpHintCom`, to close by
 * itself.
 */
const untilGone = (names: string) => client.tester.until(() => !client.tester.sees(names), 8000)

/** Adds an entry to the end of the popup queue. The result tells whether it has been reached. */
function nextPopup(): () => boolean {
  let hasCome = false
  // The entry releases itself at once, so that it doesn't hold up the popups behind it.
  MVCMgr.delayProxy.addDelayHandler((cookie) => {
    hasCome = true
    MVCMgr.delayProxy.delDelayNotice(cookie)
  })
  // A function instead of the value, because the flag changes later; `until` can call it again and
  // again.
  return () => hasCome
}

beforeAll(async () => {
  client = await enterLobby()
})

afterAll(async () => {
  expect(client.errors).toEqual([])
  await client.close()
})

it('a hint that cannot be shown does not block the popup queue', async () => {
  // Only the next load fails, then the spy calls the real function again. The skin 10102 can be
  // shown otherwise, as the next test does.
  vi.spyOn(assets, 'loadBundle').mockImplementationOnce((_name, _options, done) => done?.(new Error('offline'), null))
  MVCMgr.delayProxy.addDelayHandler((cookie) => hints.showSkinHint(10102, 0, cookie))
  MVCMgr.delayProxy.addDelayHandler((cookie) => hints.showSkinHint(404, 0, cookie))
  MVCMgr.delayProxy.addDelayHandler((cookie) => hints.showCustomizeHint(404, CustomizeType.moveFx, cookie))
  // This entry stands behind the three hints, so a single one that keeps its cookie makes the wait
  // fail.
  await client.tester.until(nextPopup())
  expect(hints.curHintCount).toBe(0)
})

it('the hint of a new skin ignores early taps, uses the skin only if the server accepts, and closes once', async () => {
  const { tester, player, server } = client
  // The spy only records here; the notifications are still sent.
  const sent = vi.spyOn(MVCMgr.facade, 'sendNotification')
  push('msgBonusSkin', { skinID: 10102, day: 7 })
  await untilShown('SkinHintCom/btnBattle')
  // Queued while the hint is open. It must still be waiting after the skin is used, and come only
  // when the hint closes.
  const hasNextCome = nextPopup()
  expect([tester.textOf('nameCom'), tester.textOf('txtDay')]).toEqual(['上元红妆', '7天'])
  // If this early tap closed the hint, the button below would be gone.
  await tester.tap('SkinHintCom/skinDBCom')
  await tester.wait(1500)

  // The server refuses, because the player doesn't own the skin there yet.
  await tester.tap('btnBattle')
  // A refusal changes nothing on the screen that could be waited for, hence the fixed time.
  await tester.wait(500)
  expect([tester.sees('btnBattle'), tester.sees('hasBattleCom')]).toEqual([true, false])
  // Written straight into the server's record, without a push, so that the same tap is now
  // accepted.
  player.userInfo.roleData[101].skins[10102] = { id: 10102, day: -1, forever: 1 }
  await tester.tap('btnBattle')
  await untilShown('hasBattleCom')
  expect([player.userInfo.useRole.last.skinID, hasNextCome()]).toEqual([10102, false])

  await tester.tap('SkinHintCom/skinDBCom')
  // The second tap comes while the hint is already closing, and must not send `SKIN_HINT_CLOSE`
  // again.
  await tester.tap('SkinHintCom/skinDBCom')
  await tester.until(hasNextCome)
  const notes = sent.mock.calls.filter(([name]) => name === MainNotes.SHOW_SKIN_HINT || name === MainNotes.SKIN_HINT_CLOSE)
  expect(notes).toEqual([MainNotes.SHOW_SKIN_HINT, MainNotes.SKIN_HINT_CLOSE].map((name) => [name, { skinId: 10102 }]))

  // This time the hint comes from a real grant, and without a number of days the text for them is
  // hidden.
  grant(player, { skinList: [{ id: 30102 }] }, server.game)
  await untilShown('SkinHintCom/btnBattle')
  expect(tester.sees('txtDay')).toBe(false)
  await tester.wait(1500)
  await tester.tap('shareBtn')
  await untilGone('SkinHintCom')
})

it('the hint of a gift counts heroism up and closes after its animation', async () => {
  const { tester } = client
  for (const num of [1, 3]) {
    push('msgSendGiftUpdate', { giftID: 1, num, heroism: 30, totalHeroism: 130 })
    await untilShown('SendGiftHintCom/txtHeroism')
    const hasNextCome = nextPopup()
    // The total of 130 already includes the gift's 30, so the count starts at 100. A single gift
    // shows no "x1".
    expect([tester.textOf('txtHeroism'), tester.textOf('txtGiftCount')]).toEqual(['100', num > 1 ? 'x3' : undefined])
    await tester.tap('SendGiftHintCom')
    await tester.until(() => Number(tester.textOf('txtHeroism')) > 110)
    // A value between 110 and 115 proves that the number climbs instead of jumping to 130.
    expect(Number(tester.textOf('txtHeroism'))).toBeLessThan(115)
    await tester.until(() => tester.textOf('txtHeroism') === '130')
    // The queue is released as the last step of closing, so the hint has to be gone once the next
    // entry comes.
    await tester.until(hasNextCome, 8000)
    expect(tester.sees('SendGiftHintCom')).toBe(false)
  }
})

it('a new customization can be used at once, on the current human role', async () => {
  const { tester, player } = client
  // Replaced, so that no request is sent and only the arguments are checked.
  const use = vi.spyOn(CustomizeHandler.inst, 'useCustomize').mockImplementation(() => {})
  push('msgDshowCustomize', { customizeID: 7010, customizeType: CustomizeType.moveFx })
  await untilShown('CustomizeHintCom/LotusSteps')
  expect(tester.textOf('nameLab')).toMatch(/^.+·步步生莲$/)
  await tester.wait(1500)
  await tester.tap('btnUse')
  await untilGone('CustomizeHintCom')
  expect(use).toHaveBeenCalledWith({ customizeType: CustomizeType.moveFx, customizeID: 7010, roleID: player.userInfo.useRole[1].roleID })
})

it('another message or announcement is shown for the full time, whether the last one still stands or is just closing', async () => {
  const { tester } = client
  // The same word is the last chat message and the sender's name of the announcement, so one
  // comparison covers both hints.
  const show = (content: string) => {
    hints.showChatHint({ userDetails: { userID: '7', userName: '小满' }, record: [{ content: '早' }, { content }] })
    hints.showGiftAnnounceHint({
      paperID: 1,
      canGrap: true,
      sendData: { userID: '7', userName: content, giftID: 1, num: 2 },
      receiveData: { userName: '阿桃' },
    })
  }
  const shown = () => [tester.textOf('msgTxt'), tester.textOf('txtFrom')]
  show('一')
  await tester.wait(2000)
  // The first round replaces hints that have stood for 2000. The second starts 4800 + 280 = 5080
  // after the last show, when they are just closing. Each time the new words must still be there
  // after 4800, which a timer left over from the previous show would prevent.
  for (const words of ['二', '三']) {
    show(words)
    await tester.wait(4800)
    expect(shown()).toEqual([words, words])
    await tester.wait(280)
  }
  await tester.wait(320)
  expect(shown()).toEqual([undefined, undefined])

  const open = vi.spyOn(ModuleMgr, 'openModule').mockImplementation(() => {})
  show('四')
  await tester.tap('btnQuang')
  await tester.tap('ChatHintCom')
  expect(open.mock.calls).toMatchObject([
    ['PersonalInfo', true, { userID: '7', from: 'Chating' }],
    ['Chating', false, { userID: '7' }],
  ])
  open.mockRestore()
})

it('a hint over the whole screen can also be closed in a battle, when the UI gets no clicks', async () => {
  const shows = { DoubleExpHintCom: () => hints.showDoubleExpHint(0), SkinHintCom: () => hints.showSkinHint(10102) }
  for (const [name, show] of Object.entries(shows)) {
    await show()
    await client.tester.wait(1500)
    // Stands for the battle: clicks are off, so only the hint's own "touch-end" listener can close
    // it. It is set back for the next hint.
    FuiRoot.inst.touchable = false
    client.ports.input.tap(640, 60)
    await untilGone(name)
    FuiRoot.inst.touchable = true
  }
})

it('the experience hint is shown only for a gain within a level; a repeated pass hint releases all its queue entries', async () => {
  const { tester } = client
  const role = (level: number, exp: number) => ({ id: 101, level, exp })
  // Neither a new level nor an unchanged value counts as a gain to show; from 100 to 180 within
  // level 3 gives "+80".
  await hints.showExpDiff(role(3, 100), role(4, 0))
  await hints.showExpDiff(role(3, 100), role(3, 100))
  await tester.wait(100)
  expect(tester.sees('ExpHintCom')).toBe(false)
  await hints.showExpDiff(role(3, 100), role(3, 180))
  await tester.reads('+80')
  await untilGone('ExpHintCom')

  MVCMgr.delayProxy.addDelayHandler((cookie) => hints.showPassCheckExpHint({ addExp: 5, level: 1 }, null, cookie))
  await tester.reads('+5')
  // Shown again without a cookie while the first one is still held. Closing must release that one,
  // or the entry below is never reached.
  await hints.showPassCheckExpHint({ addExp: 6, level: 1 })
  await tester.until(nextPopup())
  expect(tester.sees('PassCheckExpCom')).toBe(false)
})

it('the hint of double experience has a close button; a reward cell shows amounts above 1', async () => {
  await hints.showDoubleExpHint(1)
  await client.tester.tap('type1/closeBtn')
  expect(client.tester.sees('DoubleExpHintCom')).toBe(false)

  const cell = FuiUtil.createObject<LevelRewardHintItemBox>('CommHint', 'LevelRewardHintItemBox')!
  // The same cell is used twice, so the 3 also has to bring back the text that the 1 has hidden.
  const counts = [1, 3].map((amount) => {
    cell.setData(Object.assign(new ItemInfo(), { id: 801, amount }))
    return cell.getChild('txtNum')?.visible && cell.getChild('txtNum')?.text
  })
  expect(counts).toEqual([false, '3'])
})
