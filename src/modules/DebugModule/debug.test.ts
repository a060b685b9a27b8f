/*
 * Drives the debug bar, the debug window and the managers' menu through a test client, as a tester
 * would by tapping and typing. The lobby tests look at requests, open modules and shared debug
 * flags, while the battle test compares the cheats with the state of the match on the server.
 * Helpers open the window and submit single rows. Tests put back what they change in shared state,
 * such as the bar's place, and several end by expecting an empty list of errors.
 */
import { expect, test, vi } from 'vitest'
import { battleClient, enterBattle } from '#app/battles/testing'
import { exportToPage, testSettlement } from '#app/debugExports'
import { seasonedManager } from '#app/testing'
import { DebugValue } from '#common/DebugValue'
import { GameModeID } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { DelayNoticeProxy } from '#models/DelayNoticeProxy'
import { sectorAt } from '#modules/DebugModule/popups/DebugTestSkillUI'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { globals } from '#platform/util/globals'
import { rows } from '#server/tables'
import { BgWindow } from '#widgets/dialogs/BgWindow'

// As at the start of the page, before anybody has signed in.
exportToPage()

/**
 * The helpers below call this again beside the test's own call, so it has to lead to the client
 * that the test already holds.
 */
const manager = () => battleClient(seasonedManager)
const isOpen = () => ModuleMgr.moduleIsOpen(UIDefine.DebugModule)

/**
 * Returns once the window's tab is visible, since a tap on the bar doesn't mean that the window is
 * ready.
 */
async function open(): Promise<void> {
  const { tester } = await manager()
  await tester.tap('btnDebug')
  await tester.until(() => tester.sees('tabComm'))
}

/**
 * Submits a row by its button. The wait leaves time for a reply, and for a window that closes
 * itself a moment after the action.
 */
async function send(row: string, text: string): Promise<void> {
  const { tester } = await manager()
  await tester.type(`${row}/inputTxt`, text)
  await tester.tap(`${row}/btn`)
  await tester.wait(500)
}

test('a drag points at one of three sectors, or at none', () => {
  // Points 60 away from the centre fall into sectors 0, 1 and 2 by their direction, while 20 is
  // too near and 101 too far.
  expect([sectorAt(0, 60), sectorAt(-60, 0), sectorAt(60, 0), sectorAt(20, 0), sectorAt(0, 101)]).toEqual([0, 1, 2, undefined, undefined])
})

test('the lobby tools set stars, pings and switches, and show made-up screens', async () => {
  const { tester, player, requests, errors, ports } = await manager()
  // The bar is dragged by its ground.
  const bar = FuiRoot.inst.getChild('debugBar')
  const place = { x: bar.x, y: bar.y }
  const drag = ports.input.press(place.x + 4, place.y + 4)
  for (const moved of [10, 40]) ports.input.move(drag, place.x + 4 + moved, place.y + 4)
  ports.input.release(drag)
  // The finger ends 40 away but the bar moves 30: the way counts from the first move, at 10. The
  // drag must not open the window either.
  expect([bar.x - place.x, bar.y - place.y, isOpen()]).toEqual([30, 0, false])
  bar.setPosition(place.x, place.y)

  await open()
  await tester.tap('btnDuanWei')
  // Not a number, so nothing may be sent. The single GM request counted below belongs to the 17.
  await send('freeGhostStar', 'many')
  await send('freeGhostStar', '17')
  expect([player.userInfo.modeData[GameModeID.free].ghostStar, requests.filter(({ route }) => route.includes('GMHandler')).length]).toEqual([17, 1])
  await tester.tap('duanWeiPanel/exitBtn')
  await tester.tap('btnPing')
  await tester.tap('pingPanel/btn')
  await tester.until(() => requests.at(-1)!.route.endsWith('updatePingList'))

  await tester.tap('pingPanel/exitBtn')
  await tester.tap('btnTestSkill')
  const { x, y } = FuiUtil.getChildRecursive(FuiRoot.inst, 'testSkill').localToGlobal(0, 60)
  // The finger goes down away from the popup and is then moved onto it; the label has to change
  // before the release.
  const finger = ports.input.press(5, 5)
  ports.input.move(finger, x, y)
  expect(tester.textOf('txt0')).toBe('选中')
  ports.input.release(finger)

  await tester.tap('tabReconnect')
  await tester.tap('lstMidway')
  // One tap must arm one disconnection point and no other. The flags are shared, so they are
  // cleared before one of them can cut the connection later.
  expect([...DebugValue.disconnectFlags.values()]).toEqual([true])
  DebugValue.disconnectFlags.clear()
  await send('musicComp', '1000')

  await tester.tap('tabUi')
  await tester.tap('testSetting')
  await tester.tap('patchServers/label')
  await tester.reads('当前热更服务器：')
  await tester.tap('patchServers/label')
  await tester.reads('正式服')
  await tester.tap('debugSetting/btnClose')
  expect(tester.sees('debugSetting')).toBe(false)
  // The row adds its own brackets, which makes `[{"id":]`. That doesn't parse, so no screen opens
  // and the window stays.
  await send('testTitleGain', '{"id":')
  expect(isOpen()).toBe(true)
  // Any text will do here, because the row uses it as a mere trigger. The window closes on a
  // timer, hence the wait for both conditions.
  await send('testDanSettlement', 'x')
  await tester.until(() => !isOpen() && ModuleMgr.moduleIsOpen(UIDefine.DanUpdate))
  await tester.wait(3000)
  ModuleMgr.closeModule(UIDefine.DanUpdate)
  expect(errors).toEqual([])
})

test('the console plays the screens after a made-up battle', async () => {
  const { tester, errors } = await manager()
  expect([globals.lookup('ModuleMgr'), globals.lookup('testSettleStr')]).toEqual([ModuleMgr, expect.stringContaining('#USRID')])
  testSettlement()
  // The order is part of the test: each screen has to come up after the one before it has been
  // closed.
  for (const screen of [UIDefine.GameoverAnim, UIDefine.BattleTitle, UIDefine.Evaluate, UIDefine.DanUpdate]) {
    await tester.until(() => ModuleMgr.moduleIsOpen(screen))
    await tester.wait(500)
    if (screen === UIDefine.DanUpdate) MVCMgr.delayProxy.delDelayNoticeByState(DelayNoticeProxy.STATE_SETTLEMENT)
    ModuleMgr.closeModule(screen)
  }
  BgWindow.inst.hideWithAni()
  await tester.wait(3000)
  expect(errors).toEqual([])
})

test('the example module opens a second window, and closes with its last', async () => {
  const { tester, errors } = await manager()
  ModuleMgr.openModule('TestModule')
  await tester.tap('btnTest')
  const windows = ModuleMgr.getOpenedModule('TestModule')!.relatedViews
  await tester.until(() => windows.length === 2)
  // Goes over a copy, since disposing a window may take it out of the list that is being walked.
  for (const window of [...windows]) window.dispose()
  expect([ModuleMgr.moduleIsOpen('TestModule'), errors]).toEqual([false, []])
})

test('the bar cuts the connection, and the client comes back', async () => {
  const { tester, player, server } = await manager()
  await tester.tap('btnExpand')
  const reconnected = vi.fn()
  // One mock serves as the subscriber's identity and as its handler.
  MVCMgr.facade.subscribe(MainNotes.CLIENT_POMELO_RECONET_SUCCESS, { context: reconnected, notify: reconnected })
  await tester.tap('btnReconnectTimer')
  await tester.until(() => reconnected.mock.calls.length > 0)
  expect(server.game.isOnline(player)).toBe(true)
  await tester.wait(2000)
  // Turns the bar back to the page it had, which the bar also writes to storage.
  await tester.tap('btnExpand')
})

test('in a battle the window opens at its battle page, and the server obeys', async () => {
  const battle = await enterBattle({ quiet: true })
  const { tester, match, seat } = battle
  await open()
  // The typed `methods` must lose against the one that the row sets: the hero loses 1 point and
  // doesn't die.
  await send('costHp', '{"hp":1,"methods":"heroDie"}')
  await battle.frames(5)
  expect([seat.hero.attribs.hp, isOpen(), FuiRoot.inst.touchable]).toEqual([seat.hero.attribs.maxHp - 1, false, true])
  await open()
  // This row leaves the window open, so `aiOff` can be tapped without opening it again.
  await send('aiDebug', '{"isOpen":1}')
  expect(match.quiet).toBe(false)
  await tester.tap('aiOff')
  await battle.frames(3)
  expect(match.quiet).toBe(true)

  const { hero } = seat
  // Kept for at least 5000, so that the status can't run out by itself before `removeBuff` is
  // tried.
  const status = rows('status').find(({ keepTime = 0 }) => keepTime >= 5000)!.id!
  const item = rows('item').find(({ misc }) => misc?.isSuperKey)!.id
  // Gives `flashPos` its destination, and is then the victim of `heroDie`.
  const other = match.seats.find((one) => one !== seat && one.roleType === seat.roleType)!
  const there = { x: Math.round(other.hero.pos.x), y: Math.round(other.hero.pos.y) }
  const hasStatus = () => hero.statuses.has(status)
  // The order matters: `removeBuff` needs the status that `addBuff` has set, and `heroDie` comes
  // last because it takes the other player out.
  const cheats: [row: string, text: string, hasWorked: () => boolean][] = [
    ['addBuff', String(status), hasStatus],
    ['removeBuff', String(status), () => !hasStatus()],
    [
      'addBattleItem',
      String(item),
      () =>
        Object.values(seat.bags)
          .flat()
          .some((held) => held?.row.id === item),
    ],
    ['flashPos', JSON.stringify(there), () => Math.hypot(hero.pos.x - there.x, hero.pos.y - there.y) < 50],
    ['heroDie', String(other.hero.uid), () => other.overTime !== null],
  ]
  // Each of these rows closes the window, so it is opened anew for every cheat.
  for (const [row, text, hasWorked] of cheats) {
    await open()
    await send(row, text)
    await battle.frames(3)
    expect(hasWorked(), row).toBe(true)
  }

  // These act on the client's view. Nothing is compared here; an error would show up in
  // `takeErrors` at the end.
  for (const [row, text] of [
    ['changeView', String(hero.uid)],
    ['pointComp', '{"x":9,"y":9}'],
    ['createrEff', String(rows('effect')[0].id)],
  ]) {
    await open()
    await send(row, text)
  }
  for (const button of ['hideNameBtn', 'outUidBtn', 'roleState']) {
    await open()
    await tester.tap(button)
    await battle.frames(3)
  }

  // The menu's box is larger than its closed button, and takes no touches from the battle below.
  const menu = FuiRoot.inst.getChild('gmMenu')
  const below = vi.fn()
  FuiRoot.inst.node.on('touch-start', below)
  // The first tap lands in the empty corner of the box and must reach the root. The second hits
  // the button, which stops it, so the listener hears one of the two.
  battle.client.ports.input.tap(menu.x + menu.width - 2, menu.y + menu.height - 2)
  battle.client.ports.input.tap(menu.x + 10, menu.y + 10)
  FuiRoot.inst.node.off('touch-start', below)
  expect(below).toHaveBeenCalledOnce()

  // While a battle runs no window takes touches, except the questions of the managers' menu.
  await tester.tap('btnGM')
  await tester.tap('btnClearChat')
  await tester.tap('sureBtn')
  await battle.until(() => battle.sent('callingGMMethods').length === 1)

  await open()
  // Neither this button nor the next closes the window, so `humanWin` can still be tapped in the
  // same one.
  await tester.tap('addSuperKey')
  await tester.tap('restCDbtn')
  await battle.until(() => match.boxes.all.at(-1)?.content?.row.misc?.isSuperKey)
  // The match can also be ended by who is out of it.
  match.life.eliminate(hero)
  await tester.tap('humanWin')
  // The seat whose hero has just been taken out must still be among the winners.
  await battle.until(() => match.outcome?.winners.includes(seat) === true)
  expect(battle.takeErrors()).toEqual([])
})
