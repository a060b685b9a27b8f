/** Players tap twice from habit. What the first tap brings to the same place must not be hit by the second one. */
import { expect, it } from 'vitest'
import { spots } from '#app/monkey/spots'
import { GameModeID, RoleType, StorePage } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiObject } from '#platform/ui/FuiObject'
import { findSight, sightsUnder } from '#platform/ui/sights'
import { amountHeld, takeItems } from '#server/belongings'
import { seatResident } from '#server/residentRooms'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { Town } from '#widgets/features/social/testing'

const FREE_MATCH = 6
const COUPON = 139

// No search finds a match, which would cover the next case's screen.
const town = new Town({ server: { guest: 'seasoned', maxMatches: 0 } })

/**
 * One double tap to check. `open` brings up `button`, the first tap on it brings up `next`, and
 * `state` is compared before and after the second tap. It must therefore return something that
 * `!==` can tell apart.
 */
interface Case {
  button: string
  /** Share of the screen, if `next` lies beside its middle. */
  at?: { x: number; y: number }
  /** What a tap on it brings to the same place. */
  next: string
  open(): Promise<void>
  /** What a tap on `next` changes. */
  state(): unknown
}

/**
 * A count, so it changes whether a tap follows somebody or stops following.
 */
const followed = () => town.game.residents.filter(({ userID }) => MVCMgr.friendProxy.isInFollow(userID)).length

async function leaveRoom(): Promise<void> {
  // Waits for the server's answer, so that the room is gone before the caller goes on. Without a
  // room there is nothing to ask for.
  if (town.game.rooms.of(town.client.player)) await new Promise((answered) => MatchHandler.instance.exitTeamRoom(answered))
}

/** Of another owner. */
async function joinRoom(): Promise<void> {
  // Starts from a fresh room, since an earlier case may have left the player in one. The player
  // creates the room, a resident is seated in it, and the broadcast then names that resident as
  // the owner. The client so shows the button for being ready, which an owner doesn't get.
  const { client, tester, game } = town
  await leaveRoom()
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: FREE_MATCH })
  await tester.tap('btnHuman')
  await tester.reads('开始游戏')
  const room = game.rooms.of(client.player)!
  const [owner] = game.residents
  seatResident(owner, room, game)
  room.broadcast('roomOwnerInfo', { userID: owner.userID })
}

const cases: Record<string, Case> = {
  'a pack of coins': {
    button: 'goods60003',
    at: { x: 0.62, y: 0.62 },
    next: 'sureBtn',
    async open() {
      // A player with coupons is asked for them first.
      takeItems(town.client.player, COUPON, amountHeld(town.client.player, COUPON), town.game)
      ModuleMgr.openModule(UIDefine.Store, false, { gotoPage: StorePage.Money })
    },
    state: () => GlobalValue.userInfo.emoney,
  },
  'the button that asks how many star coins': {
    button: 'MainUI/btnGift',
    next: 'slCount',
    open: async () => ModuleMgr.openModule(UIDefine.StoreTreasurePanel),
    state: () => town.tester.textOf('txtMoneyCount'),
  },
  'the button that leads to the recharge packs': {
    button: 'btnPay',
    next: 'product8',
    open: async () => ModuleMgr.openModule(UIDefine.Activity24),
    // Turned into text because the orders are an object that may be changed in place. Compared by
    // reference, it would look the same after a purchase.
    state: () => JSON.stringify(town.client.player.record.parts.orders),
  },
  "a friend's card": {
    button: 'lstFollow/btnInfo',
    at: { x: 0.85, y: 0.845 },
    next: 'btnCancel',
    open: async () => ModuleMgr.openModule(UIDefine.Friend),
    state: followed,
  },
  'the button that follows a player': {
    button: 'btnFollow',
    next: 'btnCancel',
    async open() {
      // Searched for each time, because the case with the friend's card changes who is followed.
      // At least one resident must be left who isn't.
      const { userID } = town.game.residents.find((one) => !MVCMgr.friendProxy.isInFollow(one.userID))!
      ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID })
    },
    state: followed,
  },
  'the button that wears a title': {
    button: 'btnSet',
    next: 'btnUnset',
    async open() {
      ModuleMgr.openModule(UIDefine.TitleSetting)
      // Takes the title off first, so that `btnSet` is there to be tapped.
      await town.tester.tap('btnUnset')
    },
    state: () => !!town.me.useTitle,
  },
  'the button that says one is ready': {
    button: 'prepareBtn',
    next: 'cancleBtn',
    open: joinRoom,
    state: () => MVCMgr.roomProxy.myRoomMemberVo?.status,
  },
  'the last button of the results': {
    button: 'btnClose',
    next: 'panelLoader/startBtn',
    async open() {
      // The results' last button leads back to a room, from which `startBtn` can begin the next
      // search.
      await joinRoom()
      const { userID } = town.client.player
      const user = { userID, userName: '', roleID: 101, skinId: 10101, camp: 1, roleType: RoleType.HUMAN, result: 1, mode: GameModeID.free }
      const data = { frameId: 1, battleStatus: 6, battleType: 3, videoID: 1, userData: { [userID]: user } }
      ModuleMgr.openModule(UIDefine.Settlement, false, { data, delayCookie: 0 })
    },
    // True while the room is searching. It stays so, because the server is set to find no matches.
    state: () => town.game.matchmaker.isWaiting(town.game.rooms.of(town.client.player)!),
  },
}

/**
 * Converts two opposite corners to global coordinates, so boxes of objects with different parents
 * can be compared.
 */
function boxOf(object: FuiObject): { left: number; top: number; right: number; bottom: number } {
  const [{ x: left, y: top }, { x: right, y: bottom }] = [object.localToGlobal(0, 0), object.localToGlobal(object.width, object.height)]
  return { left, top, right, bottom }
}

// The first one, because the last one ends with a search, whose screen would cover this one.
it('the cards of the mode screen, which a tap uses up at once, lie where the lobby has no button', async () => {
  const { tester } = town
  // Collected before the mode screen opens, so these are the lobby's buttons. Their boxes are
  // stored as plain numbers and don't depend on what happens to the buttons later.
  const buttons = spots().flatMap(({ object }) => (object instanceof FuiButton ? object : []))
  // With an empty list the comparison below would pass without checking anything.
  expect(buttons.length).toBeGreaterThan(20)
  const places = buttons.map((button) => ({ name: button.name, ...boxOf(button) }))
  ModuleMgr.openModule(UIDefine.SelectMode)
  await tester.until(() => tester.sees('winExp') && tester.sees('doubleExp'))
  await tester.wait(500)
  const cards = spots().flatMap(({ path, object }) => (object && /Exp$/.test(path) ? object : []))
  expect(cards).toHaveLength(2)
  for (const card of cards) {
    const { left, top, right, bottom } = boxOf(card)
    // Two boxes overlap if each begins before the other ends, in both directions. Touching edges
    // don't count: a card from 100 to 200 and a button from 200 to 260 fail `left < right`, as 200
    // < 200 is false.
    expect(places.filter((one) => one.left < right && one.right > left && one.top < bottom && one.bottom > top)).toEqual([])
  }
})

it('whoever has left the results can start the next match at once', async () => {
  const { client, tester } = town
  const { button, next, open, state } = cases['the last button of the results']
  await open()
  await tester.wait(1500)
  for (const names of [button, next]) {
    // Looked up inside the loop, because `next` appears only after the first tap.
    const { x, y } = findSight(sightsUnder(app.scene.root), names)!
    const { width, height } = app.getCanvasSize()
    client.ports.input.tap(x * width, y * height)
    await tester.wait(400)
  }
  expect(state()).toBe(true)
  // Ends the search along with the room, so the cases below don't start in it.
  await leaveRoom()
})

it.each(Object.entries(cases))('a double tap on %s does no more than one tap', async (_, { button, at, next, open, state }) => {
  const { client, tester } = town
  await open()
  await tester.until(() => tester.sees(button))
  // Results take no taps while they appear.
  await tester.wait(1500)
  // Computed once, so all three taps hit the same point, whatever has appeared there meanwhile.
  // Shares become pixels: 0.62 of a canvas 1000 wide is 620.
  const { x, y } = at ?? findSight(sightsUnder(app.scene.root), button)!
  const { width, height } = app.getCanvasSize()
  const tap = () => client.ports.input.tap(x * width, y * height)
  tap()
  await tester.wait(400)
  expect(tester.sees(next)).toBe(true)
  // Taken after the first tap, whose own effect is allowed. Only what the second tap changes
  // counts.
  const before = state()
  tap()
  await tester.wait(600)
  // `next` must still be shown as well, since a second tap that closed it would also have hit
  // something.
  expect([tester.sees(next), state()]).toEqual([true, before])
  // It is there for whoever means it.
  tap()
  // Also proves that the point was aimed well. If it missed `next`, the second tap would have
  // changed nothing for the wrong reason, and this wait would not end.
  await tester.until(() => state() !== before)
  // A purchase ends with popups.
  await tester.wait(2000)
})
