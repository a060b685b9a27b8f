/*
 * Plays the gestures of slot and stick on item scripts inside one battle that all tests share, and
 * checks the requests, toasts and effects that follow. take swaps in a new item and its script,
 * press and release act out a finger, and each test then reads what was sent. Items, spies and the
 * script are cleared after each test, but the hero's place carries over, so a test that moves the
 * hero must bring him back.
 */
import { afterAll, afterEach, beforeAll, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers } from '#battle/context/player'
import { ScriptDefine } from '#battle/context/ScriptDefine'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { ghostOf, shownEffects, watchToasts } from '#battle/link/testing'
import type { BagItemInfo } from '#battle/model/BagItemInfo'
import type { BaseItemUse } from '#battle/scripts/itemUse/BaseItemUse'
import { item_Prompt_1001 } from '#battle/scripts/itemUse/item_Prompt_1001'
import { reachByField } from '#battle/scripts/itemUse/itemObstacles'
import { passedTime } from '#common/BattleTime'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { rowOf } from '#server/tables'

const SQUARE = { x: 1040, y: 1000 }
let battle: TestBattle
let layer: FuiComponent
let item: BagItemInfo
let script: BaseItemUse

/** Puts the item into the bag, with the script that its slot would make. */
async function take(id: number): Promise<void> {
  const { bags } = battle.match
  const made = bags.newItem(rowOf('item', id)!)
  bags.add(battle.seat, made)
  // The frames bring the new item to the client's own role info, which the next line reads without
  // a check.
  await battle.frames(2)
  item = CombatApi.battleProxy.getMyRoleInfo()!.getItemByUid(made.uid)!
  const cell = item.typeData!.doUseItemClientScripts
  script = ScriptDefine.create<BaseItemUse>(cell?.name ?? 'BaseItemUse')
  script.initData(item, cell?.param)
  battle.client.requests.length = 0
}

/**
 * Degrees count from the x axis, while rotation is 90 ahead of them. For 0 the thumb is at (90, 0)
 * and the rotation is 90, which itemUse_1008 would turn back into 0 radians.
 */
function stick(degrees: number): [JoystickData, boolean, MyJoystick] {
  const radian = (degrees * Math.PI) / 180
  const thumb = { x: 90 * Math.cos(radian), y: 90 * Math.sin(radian) }
  return [{ radian, rotation: degrees + 90 } as JoystickData, false, { thumb, visible: true } as MyJoystick]
}

/**
 * The default aim comes last: it needs the arrow or circle of createUI, and in itemUse_1008 it
 * replaces the direction that the stick's begin has stored.
 */
function press(): void {
  expect(script.OnUserTouchBegin()).toBe(true)
  script.createUI(layer, null)
  script.OnJoystickTouchBegin(...stick(0))
  script.arrowDefautSelectarget()
}

/**
 * The slot ends before the stick. itemUse_1008 fires in the first call, and its stick handler only
 * clears up.
 */
async function release(): Promise<void> {
  script.OnUserTouchEnd()
  script.OnJoystickTouchEnd(null, false)
  script.removeFromParent()
  await battle.frames(3)
}

beforeAll(async () => {
  battle = await enterBattle({ quiet: true })
  layer = new FuiComponent()
  await battle.place(SQUARE)
})
afterEach(async () => {
  // Spies go first, so that the cleanup below runs on the real CombatApi.
  vi.restoreAllMocks()
  script?.dispose()
  for (const { uid } of CombatApi.battleProxy.getMyRoleInfo()!.bagDic.values()) battle.match.act(battle.userID, 'dropItem', { itemId: Number(uid) })
  await battle.frames(2)
})
afterAll(() => {
  layer.dispose()
  return battle.leave()
})

// release ends both slot and stick, yet just one toast may appear. A sendTime of 0 shows that the
// slot wasn't blocked.
it.each([
  [801, '健康状态无法使用'],
  [804, '你体力已满，无需使用'],
  [807, '附近没有可进行封锁的门'],
  [808, '你身上没有损伤，无需使用'],
])('item %i is refused with "%s"', async (id, text) => {
  await take(id)
  const toasts = watchToasts()
  await release()
  expect([toasts, battle.sent('useItem'), item.sendTime]).toEqual([[text], [], 0])
})

it('a stunned hero hears why only at the release; afterwards a tap sends one use', async () => {
  await take(802)
  const toasts = watchToasts()
  battle.hero.statusComp.addStatus(805)
  // The elements are evaluated from left to right, so the length is taken before the release,
  // while the array itself also shows the later toast.
  expect([script.OnUserTouchBegin(), toasts.length, script.OnUserTouchEnd(), toasts]).toEqual([false, 0, false, ['无法使用道具!']])
  battle.hero.statusComp.removeStatus(805)
  script.OnUserTouchEnd()
  expect(item.sendTime - passedTime()).toBe(200 + CombatApi.pingValue)
  await battle.frames(3)
  expect(battle.sent('useItem')).toMatchObject([{ id: 802, itemId: Number(item.uid) }])
  expect(shownEffects()).toContain(8029)
})

it('a throw follows the nearest opponent, and goes to the rim ahead without one', async () => {
  await take(805)
  battle.hero.displayComp.mustAngle = -90
  // The request ends at the spy, so the server doesn't use up the item between the releases.
  const sent = vi.spyOn(CombatApi.link.requests, 'useItem').mockImplementation(() => {})
  press()
  script.OnJoystickTouchEnd(null, false)
  await battle.place({ x: SQUARE.x + 90, y: SQUARE.y + 20 }, ghostOf(battle).ownerBattleUserId)
  // The stick has only begun, not moved, so this update aims again, now at the opponent. The last
  // release is over the cancel area and adds no third call.
  script.OnEcsUpdate(34)
  script.OnJoystickTouchEnd(null, false)
  script.OnJoystickTouchEnd(null, true)
  expect(sent.mock.calls.map(([, use]) => use?.pos)).toEqual([
    { x: SQUARE.x + 390, y: SQUARE.y },
    { x: SQUARE.x + 90, y: SQUARE.y + 20 },
  ])
})

it('a throw through a closed door is refused, and a bolt bars that door', async () => {
  const door = CombatApi.creator.getEntityList().find(({ doorComp }) => doorComp?.angle === 90 && !doorComp.opened)!
  await battle.place({ x: door.positionComp!.x - 50, y: door.positionComp!.y })
  await take(805)
  press()
  script.OnJoystickTouchMove(...stick(0))
  expect(script.OnJoystickTouchEnd(null, false)).toBe(false)
  // afterEach disposes only the latest script, and take is about to replace this one.
  script.dispose()
  await take(807)
  await release()
  expect(battle.sent('useItem')).toMatchObject([{ id: 807, doorId: door.key }])
  // Later tests expect the hero on the square, away from doors.
  await battle.place(SQUARE)
})

it('a charge starts at the press, tells of real turns, and fires once', async () => {
  await take(806)
  press()
  await battle.frames(3)
  expect(battle.hero.scriptComp.hasScript('item_2001')).toBe(true)
  // The two degrees from 90 to 92 are about 0.035 radians, less than the 0.05 that itemUse_1008
  // reports. So the last updateDir and the shot both keep a quarter turn.
  for (const degrees of [90, 92]) script.OnJoystickTouchMove(...stick(degrees))
  await release()
  expect(battle.sent('updateDir').at(-1)?.dir).toBeCloseTo(Math.PI / 2)
  expect([battle.hero.scriptComp.hasScript('item_2001'), shownEffects().includes(8061)]).toEqual([false, false])

  // This press is refused, so no charge is begun, and neither the release nor the cancel after it
  // may send anything.
  expect(script.OnUserTouchBegin()).toBe(false)
  await release()
  script.UserTouchEndCancle()
  expect(battle.sent('finishEnergyStorageItem')).toMatchObject([{ radian: Math.PI / 2 }])
  expect([battle.sent('useItem').length, battle.sent('cancelUseItem').length]).toEqual([1, 0])
})

it('a charge that a reconnect finds without a finger is cancelled once, and the item is ready again', async () => {
  await take(806)
  script.OnUserTouchBegin()
  await battle.frames(3)
  await battle.reconnect()
  // No stick data was given, so the first update cancels the charge and zeroes its timeout. The
  // other two must not cancel again.
  for (let i = 0; i < 3; i++) script.OnEcsUpdate(34)
  await battle.frames(3)
  expect(battle.sent('cancelUseItem')).toHaveLength(1)
  expect([battle.hero.scriptComp.hasScript('item_2001'), battle.hero.attributeComp.clientUseItem, script.OnUserTouchBegin()]).toEqual([false, null, true])
  // The successful press in the check above has begun another charge, which must not outlive the
  // test.
  script.UserTouchEndCancle()
})

// A length of 40 is tested at 20 and 40, and 50 at thirds, since 50 / 20 is rounded up to 3 steps.
// A distance of exactly 20 is still free, and an unknown one counts as 20.
it.each([
  [40, 19.9, 20],
  [40, 20, 40],
  [50, 19.9, 50 / 3],
  [50, undefined, 50],
])('a beam of %i, %s away from obstacles, reaches %d', (length, distance, reach) => {
  expect(reachByField({ x: 0, y: 0 }, 0, length, { samplerSDF: () => distance })).toBeCloseTo(reach)
})

it('a super key opens its coffer from afar, and a second tap stops that', async () => {
  await take(2000 + battle.hero.attributeComp.FiveElements)
  // Only the first tap is refused; the second reaches the real check.
  const refusal = vi.spyOn(CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)!, 'checkOpenBox').mockReturnValueOnce(false)
  await release()
  expect([refusal.mock.calls.length, item.sendTime]).toEqual([1, 0])
  await release()
  await release()
  expect(['openBoxByItem', 'cancelOpenBox', 'useItem'].map((operation) => battle.sent(operation).length)).toEqual([1, 1, 0])
})

it('a hurt novice is reminded once a battle, after a calm without a break', async () => {
  await take(802)
  const warning = { parent: null as object | null }
  const param = { starNum: 1000, hp: 10_000, times: 100, showTime: 50, desc: '包扎' }
  const prompt = new item_Prompt_1001()
  const after = (ms: number) => [prompt.update(ms), String(item.usePromptDesc)]
  vi.spyOn(CombatApi, 'hud').mockReturnValue(warning as never)
  expect(prompt.OnInitData('item_Prompt_1001', param, item)).toBe(false)
  // These 90 ms of calm are lost when the warning shows up. The count starts again, so 100 ms
  // aren't enough yet, and one more brings the text, which stays for 50.
  after(90)
  warning.parent = {}
  after(1)
  warning.parent = null
  expect([after(100), after(1), after(50)]).toEqual([
    [false, ''],
    [false, '包扎'],
    [true, ''],
  ])
  expect(new item_Prompt_1001().OnInitData('item_Prompt_1001', param, item)).toBe(true)
})

// The last column holds functions, because the table is built before beforeAll has entered the
// battle.
it.each([
  [
    'itemUse_1005',
    '所有五行者属性已暴露，无法使用',
    () => vi.spyOn(CombatApi.battleProxy.getMyRoleInfo()!, 'getServerKnowFiveElemId').mockReturnValue(1 as never),
  ],
  ['itemUse_1007', '所有玄关已封闭，无需使用该道具', () => allCoffers().map(({ boxComp }) => vi.spyOn(boxComp!, 'isLock', 'get').mockReturnValue(true))],
  ['itemUse_1009', '对手当前隐匿踪迹，无法看到', () => vi.spyOn(ghostOf(battle).statusComp, 'isVisible', 'get').mockReturnValue(true)],
])('%s is usable until "%s"', async (name, text, spoil) => {
  await take(802)
  // Item 802 only serves as a carrier here; the script is chosen by name, not by the item's table
  // cell.
  script = ScriptDefine.create<BaseItemUse>(name)
  script.initData(item)
  vi.spyOn(CombatApi.link.requests, 'useItem').mockImplementation(() => {})
  const toasts = watchToasts()
  expect(script.OnUserTouchEnd()).toBe(true)
  spoil()
  expect([script.OnUserTouchEnd(), toasts]).toEqual([false, [text]])
})
