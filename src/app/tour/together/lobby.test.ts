/** What one player uses in the lobby again: his settings, the day's gift, the news, and popups that follow each other. */
import { beforeEach, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { OnePlayer } from '#app/tour/together/testing'
import { CustomizeType, GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS } from '#common/durations'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { takeRewards } from '#modules/ItemGain/testing'
import { announceVersion } from '#server/announcement'
import { grant, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import { modeRecord } from '#server/guestKinds'
import { updateActivity } from '#server/handlers/activityHandler'
import { listOf } from '#widgets/features/items/testing'

/**
 * Shared by all the cases, so whatever one of them sets on it stays set for the next unless it is
 * put back, as `beforeEach` does for the lobby flag.
 */
const one = new OnePlayer()
const { open, later } = one
/** Shown in the activity center until the player has read it. */
const announce = (title: string, info: string, imgRes = ''): Step => [
  `announce "${title || info}"`,
  () => announceVersion(one.player, one.game, { title, info, imgRes, isRead: 0 }),
]

/**
 * A constant can stand in a case more than once, since it keeps no state between its runs.
 */
const closeSettings: Step = ['close them', () => ModuleMgr.closeModule(UIDefine.PersonalSet)]
const effect = (title: string, id: number): Step => [title, () => grant(one.player, { customizeList: [{ id, customizeType: CustomizeType.moveFx }] }, one.game)]
/**
 * Rows count from 1 here, so `strategy(2)` taps `children[1]`. The list is looked up when the step
 * runs, after the guide has been opened.
 */
const strategy = (row: number): Step => [`tap strategy ${row}`, () => one.client.tester.tapRow(listOf(UIDefine.FAQ, 'lstItem').children[row - 1])]

/**
 * Changes nothing for the player, but from here on the notes take the lobby into account. The two
 * cases that need it have it as their first step.
 */
const lookAtLobby: Step = [
  'look at the lobby',
  () => {
    one.notes.isLobbyShown = true
  },
]

/**
 * The keys name both the tests and their record files. The steps of a case build on each other: in
 * "marks in the lobby" the play record goes from 3 to 1 and then to 5, and the same panels are
 * opened again after each change.
 */
const cases: Record<string, Step[]> = {
  'marks in the lobby': [
    lookAtLobby,
    'btnStartGame',
    'doubleExp',
    'uiSkin/btnClose',
    'btnCustomize',
    ['close the effects', () => ModuleMgr.closeModule(UIDefine.Customize)],
    effect('a new effect', 7010),
    ['take it', () => takeRewards(one.client.tester)],
    'btnCustomize',
    ['close the effects', () => ModuleMgr.closeModule(UIDefine.Customize)],
    'btnFAQ',
    strategy(2),
    strategy(3),
    'btnBack',
    one.account('he has played as a human only', () => ({ modeData: { [GameModeID.free]: modeRecord(3, 0) } })),
    'btnStartGame',
    one.account('and less', () => ({ modeData: { [GameModeID.free]: modeRecord(1, 0) } })),
    'uiSkin/btnClose',
    'btnStartGame',
    'uiSkin/btnClose',
    'btnFAQ',
    'btnStra',
    'btnBack',
    one.account('he has played more, and taken all that the guide lists', () => {
      // Runs when the step asks for the fields, so both activities are marked as taken before the
      // account itself is changed.
      for (const map of [11, 35]) updateActivity(one.player, map, { reward: 1 }, one.game)
      const finish = { 2: 1, 3: 1, 4: 1 }
      // Eight bits set, which makes 255.
      return { modeData: { [GameModeID.free]: modeRecord(5, 0) }, rewardGuide: { finish }, sevenDaysFlag: 0b1111_1111 }
    }),
    'btnFAQ',
    'btnStra',
    'btnBack',
  ],
  'a room that waits': [
    lookAtLobby,
    'btnHunting',
    'btnLeave',
    'btnStartGame',
    'btnHuman',
    'sureBtn',
    'btnLeave',
    'btnMC',
    later('btnLeave'),
    [
      'the connection is lost, and the room with it',
      async () => {
        one.game.drop(one.player)
        // Follows the drop without a wait between, so the room is already gone when the client is
        // back.
        one.game.rooms.leave(one.player)
        // The client reconnects without a tap, and later steps need it to be online.
        await one.client.tester.until(() => one.game.isOnline(one.player))
      },
    ],
    [
      'a reward while a dialog is open',
      async () => {
        // The dialog has to be open first, so that the finished task reaches a screen that is
        // already taken. The step after this one closes it.
        GameTextTipsMgr.getInstance().createAlert('稍等')
        updateUser(one.player, { taskDaily: { actNum: 0, doing: { 1: { num: 1 } }, finish: [] } }, one.game)
        await one.client.tester.wait(1000)
      },
    ],
    'sureBtn',
  ],
  'new things': [
    ['a skin for three days', () => grant(one.player, { skinList: [{ id: 10102, day: 3 }] }, one.game)],
    ['another one for ever', () => grant(one.player, { skinList: [{ id: 30102 }] }, one.game)],
    later('btnBattle'),
    'SkinHintCom',
    later('SkinHintCom'),
    ['two decorations run out', () => one.game.push(one.player, 'msgFrameTimeOut', { list: [103, 202] })],
    'btnOK',
    'btnOK',
  ],
  announcements: [
    announce('灯会', '今夜开幕', 'lanternFair'),
    open(UIDefine.ActivityCenter),
    'lstTop/Announcement',
    announce('', '灯会改到明晚'),
    'lstTop/RedeemPrize',
    announce('灯会', '明晚见', 'lanternFair'),
    'lstTop/Announcement',
  ],
  settings: [
    'btnSetting',
    'btnMute',
    'btnBgSound',
    'btnFrame',
    'btnPic0',
    'btnNear',
    'btnOp0',
    'btnPicTips',
    'btnOpTips',
    closeSettings,
    'btnSetting',
    'btnStandard',
    closeSettings,
    'btnSetting',
    'btnRenew',
    'btnOpTips',
  ],
  'first wins': [
    open(UIDefine.FirstWin),
    'btnSend',
    'lstGift/GiftItem',
    'SendGiftUI/btnClose',
    'btnSend',
    'SendGiftUI/btnSend',
    'lstGift/GiftItem',
    'SendGiftUI/btnSend',
    'sureBtn',
    later('GetGiftUI/btnClose'),
    [
      'a new day',
      async () => {
        const { ports, tester } = one.client
        // `midnightBefore` gives seconds and the clock wants milliseconds. Last midnight plus a
        // day minus 3000 ms is 23:59:57 of the current day, so the wait of 20 seconds below passes
        // midnight after 3 and leaves 17 for the client to send a request.
        ports.clock.setWall(midnightBefore(one.game.seconds) * 1000 + DAY_MS - 3000)
        // It begins with the client's next request.
        await tester.wait(20_000)
      },
    ],
    'btnChange',
    ['he wins', () => one.game.emit(one.player, { type: 'finishCombat', mode: GameModeID.free, roleType: RoleType.HUMAN, result: BattleResult.WON, count: 1 })],
    'btnSend',
    'lstGift/GiftItem',
    'SendGiftUI/btnSend',
    'sureBtn',
  ],
}

beforeEach(() => {
  // The flag lives on the shared object, so without this the cases after "a room that waits" would
  // inherit it and their records would change.
  one.notes.isLobbyShown = false
})

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // Plays the steps first, then compares their text with the case's file. The matcher is
  // asynchronous and has to be awaited for a difference to fail the test.
  await expect(await one.watch(steps)).toMatchFileSnapshot(`records/lobby/${name}.txt`)
})
