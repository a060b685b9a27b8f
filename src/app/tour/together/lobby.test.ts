/** What one player uses in the lobby again: his settings, the day's gift, the news, and popups that follow each other. */
import { expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { OnePlayer } from '#app/tour/together/testing'
import { GameModeID, RoleType } from '#common/define/Enums'
import { BattleResult } from '#common/define/settlement'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS } from '#common/durations'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { announceVersion } from '#server/announcement'
import { grant } from '#server/belongings'
import { midnightBefore } from '#server/days'

const one = new OnePlayer()
const { open, later } = one
/** Shown in the activity center until the player has read it. */
const announce = (title: string, info: string, imgRes = ''): Step => [
  `announce "${title || info}"`,
  () => announceVersion(one.player, one.game, { title, info, imgRes, isRead: 0 }),
]

const cases: Record<string, Step[]> = {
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
    ['close them', () => ModuleMgr.closeModule(UIDefine.PersonalSet)],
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

it.each(Object.entries(cases))('%s', async (name, steps) => {
  await expect(await one.watch(steps)).toMatchFileSnapshot(`records/lobby/${name}.txt`)
})
