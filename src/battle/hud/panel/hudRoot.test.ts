/*
 * Runs the battle HUD against a test battle with a server and a client, and checks what a player
 * would see or cause: steering, widgets per role, statuses, hints, places after a resize, tips and
 * fog. Each test in the first group enters its own battle, acts through input, server statuses or
 * the panel, lets frames or time pass, and then reads the widgets. The tests after that group call
 * the status description directly and need no battle.
 */
import { afterEach, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { enterBattle } from '#app/battles/testing'
import { StatusInfo } from '#battle/comps/StatusInfo'
import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { BattlePromptTxt } from '#battle/hud/notices/prompts/BattlePromptTxt'
import { BattleMiscMgr } from '#battle/hud/panel/BattleMiscMgr'
import { gatherHudFacts } from '#battle/hud/panel/hudFacts'
import { describeStatus } from '#battle/hud/panel/status/describeStatus'
import { CAMP_WIDGETS } from '#battle/hud/panel/widgetRows'
import { RoleType } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { globalBus } from '#framework/LocalEventDispatcher'
import { SettingsMgr } from '#framework/stored/SettingsMgr'
import { app } from '#platform/engine/App'
import { input as engineInput, KeyCode } from '#platform/engine/input'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { BattleOptions } from '#server/battle/testing'
import { ItemConfig } from '#tables/readers/ItemConfig'
import type { StatusTypeData } from '#tables/readers/StatusConfig'

/** A place on the square, with room on all sides. */
const OPEN_GROUND = { x: 960, y: 1440 }

/**
 * Set by `enter` and left again in `afterEach`, so a test in the group has to call `enter` before
 * it touches this.
 */
let battle: TestBattle

/**
 * The options are spread last, so a test can override `quiet` as well.
 */
async function enter(options: BattleOptions = {}): Promise<void> {
  battle = await enterBattle({ quiet: true, ...options })
}

/**
 * A function and not a constant, because every test has a battle of its own, and with it another
 * window and panel.
 */
const panel = () => battle.window!.panel

describe('in a battle', () => {
  // Spies and the screen padding outlive a battle, so they are undone here even when a test fails
  // halfway.
  afterEach(async () => {
    vi.restoreAllMocks()
    GlobalValue.screenPaddingWidth = 0
    await battle.leave()
  })

  it('a held key walks on until it is let go, and the server ends where the client does', async () => {
    await enter()
    await battle.place(OPEN_GROUND)
    const { input } = battle.client.ports
    input.key('down', KeyCode.S)
    // If `moveSpeed` is meant per second, 2.5 s of walking gives 2.5 times the speed; the limit of
    // 2.2 below leaves room for the start and for the delay to the server.
    await battle.wait(2500)
    input.key('up', KeyCode.S)
    await battle.frames(8)
    const { x, y } = battle.seat.hero.pos
    expect(y - OPEN_GROUND.y).toBeGreaterThan(2.2 * battle.hero.roleMoveComp.moveSpeed)
    await battle.wait(500)
    // A precision of -0.5 allows a difference below 10^0.5 / 2, about 1.58 units. The server's
    // place was read 500 ms earlier, so the client must have settled there and not walked on.
    expect([battle.hero.positionComp.x, battle.hero.positionComp.y]).toEqual([expect.closeTo(x, -0.5), expect.closeTo(y, -0.5)])
  })

  it('the events between two frames come to at most one begin, one move and one release', async () => {
    await enter()
    const move = battle.hero.roleMoveComp
    // The spies replace the real movement and write down what reaches it: the radian of a begin or
    // move, or 'stop'.
    const calls: string[] = []
    vi.spyOn(move, 'handleJoyStickMove').mockImplementation((radian) => void calls.push(radian.toFixed(0)))
    vi.spyOn(move, 'stopJoyStickMove').mockImplementation(() => void calls.push('stop'))
    const stick = CombatApi.hud('HUD_MOVE_CONTROL_UI')!.getChild('ui')
    const applied = async (events: string) => {
      // The radian is the event's index in the list, so the outcome tells which event was used: '0
      // 2' for 'Begin Move Move' means the begin, then the last move, with move 1 dropped.
      for (const [i, event] of events.split(' ').entries()) stick.emit(`onTouch${event}`, { radian: i, angle: i, rotation: i })
      await battle.frames(1)
      return calls.splice(0).join(' ')
    }
    // The cases run in this order on one stick. A begin that is ended within the same frame leaves
    // only the stop, while an end before a begin is called after it, as in '1 stop', or dropped
    // once a move follows.
    const cases = { 'Begin Move Move': '0 2', 'Move Move': '1', 'Begin Move End': 'stop', 'End Begin': '1 stop', 'End Begin Move': '1 2' }
    for (const [events, expected] of Object.entries(cases)) expect(await applied(events), events).toBe(expected)

    CombatApi.battleProxy.getMyRoleInfo()!.isAiTakeOver = true
    // While the AI steers the hero, a begin and a move do nothing, but an end must still stop him.
    expect([await applied('Begin Move'), await applied('End')]).toEqual(['', 'stop'])
    CombatApi.battleProxy.getMyRoleInfo()!.isAiTakeOver = false
    battle.match.statuses.give(battle.seat.hero, 303)
    // The status is given on the server, so the client needs some frames before it can refuse the
    // stick.
    await battle.frames(3)
    expect(await applied('Begin Move')).toBe('')
  })

  it('each kind of player gets his own widgets', async () => {
    await enter()
    const namesFor = (roleType: RoleType, isSpectator = false) => {
      // `gatherHudFacts` reads this flag during the call, so it is put back right after and can't
      // reach the running battle. `isNewHuman` is fixed to false to keep the result independent of
      // the test player's number of games.
      GlobalValue.isAudience = isSpectator
      const facts = { ...gatherHudFacts(roleType, battle.window!.snapshot), isNewHuman: false }
      GlobalValue.isAudience = false
      return CAMP_WIDGETS.filter(({ when }) => when(facts)).map(({ name }) => name)
    }
    // The names come in the order of `CAMP_WIDGETS`, which is also the order of building, so a
    // moved row fails here too.
    const human = ['HumanControlUI', 'PickItemUI', 'dangerWarnUI', 'audienceUI', 'centerItemPromptUI', 'BattleOxygenBarUI']
    expect(namesFor(RoleType.HUMAN)).toEqual(human)
    expect(namesFor(RoleType.GHOST)).toEqual(['ghostControlUI'])
    expect(namesFor(RoleType.ALL)).toEqual([...human, 'ghostControlUI'])
    expect(namesFor(RoleType.HUMAN, true)).toEqual(['HumanControlUI', 'dangerWarnUI', 'ghostControlUI'])

    // In a hunt players change sides, and a spectator may watch another role.
    const shownFor = (roleType: RoleType) => {
      panel().audience.updateControlPanelType(roleType)
      return (['HUD_HUMAN_CONTROL_UI', 'HUD_PICK_UI', 'HUD_DANGER_WARN_UI'] as const).map((key) => panel().widgets.get(key)?.visible)
    }
    // `get` gives undefined for a disposed widget. The false values therefore show that the
    // human's widgets are only hidden and can return when the role changes back.
    expect([RoleType.GHOST, RoleType.HUMAN].map(shownFor)).toEqual([
      [false, false, false],
      [true, true, true],
    ])
  })

  it('a widget without its item is reported, and the minimap has the art of its tags', async () => {
    await enter()
    // `createBattleUi` runs first and reports the missing item by its name; `store` then gets no
    // widget and reports the key. That is why two errors are expected, in this order.
    expect(panel().widgets.addDuringBattle('HUD_SHOOT_OUT_UI', createBattleUi('NoSuchItem'))).toBeUndefined()
    expect(battle.takeErrors().map(String)).toEqual([expect.stringContaining('NoSuchItem'), expect.stringContaining('HUD_SHOOT_OUT_UI')])
    await battle.until(() => FuiPackage.has('smallMapPoint', 'lamp'))
  })

  it('the status bar follows the statuses, and explains one while a finger is on it', async () => {
    await enter()
    const { tester, match, seat } = battle
    for (const id of [802, 803]) match.statuses.give(seat.hero, id)
    await battle.frames(3)
    const bar = CombatApi.hud('HUD_STATUS_UI')!
    const icons = tester.count('BattleStatusComp')
    // The hero may have other statuses as well, so the number of icons is only bounded from below.
    // The bar is 46 wide per icon: 92 for two.
    expect([icons >= 2, bar.width]).toEqual([true, 46 * icons])

    // Half of 46, so the finger lands in the middle of the first icon.
    const first = bar.localToGlobal(23, 23)
    const finger = battle.client.ports.input.press(first.x, first.y)
    await battle.wait(1000)
    expect([tester.textOf('tips/nameTxt'), tester.textOf('tips/cdTxt')]).toEqual(['疾行', 'CD:4s'])
    battle.client.ports.input.release(finger)
    expect(tester.sees('statusUI/tips')).toBe(false)
    // More than 5.5 s have passed since the statuses were given, and exactly one has run out. The
    // bar must close the gap and become 46 narrower.
    await battle.wait(4500)
    expect([tester.count('BattleStatusComp'), bar.width]).toEqual([icons - 1, 46 * (icons - 1)])
  })

  it('a thumb on a status that lies on the joystick steers, also when the status has ended', async () => {
    await enter()
    // These distances put the joystick where the first status icon is, so that one press could
    // mean either of them.
    SettingsMgr.inst.setWheelSideDistance(90)
    SettingsMgr.inst.setSkillSideDistance(90)
    panel().updateJoystickPos()
    panel().onResize()
    const { match, seat, tester, hero } = battle
    for (const id of [802, 803]) match.statuses.give(seat.hero, id)
    await battle.frames(3)
    const { x, y } = CombatApi.hud('HUD_STATUS_UI')!.localToGlobal(23, 23)
    const finger = battle.client.ports.input.press(x, y)
    await battle.frames(6)
    expect([hero.roleMoveComp.isMove, tester.sees('statusUI/tips')]).toEqual([true, false])
    // The icon under the finger disappears in the middle of the drag. Steering must not depend on
    // it, so the hero still moves with no icon left.
    for (const id of [802, 803]) match.statuses.clear(seat.hero, id)
    await battle.frames(6)
    expect([hero.roleMoveComp.isMove, tester.count('BattleStatusComp')]).toEqual([true, 0])
    battle.client.ports.input.release(finger)
    // The settings manager is shared beyond this battle, and `afterEach` doesn't touch it, so the
    // distances are set to 50 here for the tests that follow.
    SettingsMgr.inst.setWheelSideDistance(50)
    SettingsMgr.inst.setSkillSideDistance(50)
  })

  it('the tips of a status that the server gives without an end count nothing down', async () => {
    await enter()
    // The message is pushed straight to the client, since the point is an `endTime` of 0, which
    // means no end. The tips then show the name and hide the countdown.
    battle.push('BATTLE_ADD_STATUS', { targetUid: battle.seat.hero.uid, statusId: 802, params: { endTime: 0 } })
    await battle.frames(3)
    const { x, y } = CombatApi.hud('HUD_STATUS_UI')!.localToGlobal(23, 23)
    const finger = battle.client.ports.input.press(x, y)
    await battle.wait(1000)
    expect([battle.tester.sees('tips/nameTxt'), battle.tester.sees('tips/cdTxt')]).toEqual([true, false])
    battle.client.ports.input.release(finger)
  })

  it('a hint is placed as its record says, and the timer of an old one leaves a new one of its name alone', async () => {
    await enter()
    const { overlays } = panel()
    const hint = { name: 'focusoutUI', packName: 'battleModule' }
    GlobalValue.screenPaddingWidth = 30
    overlays.createGuideUI({ ...hint, parent: 'joystickUI', addBg: 0, posX: -100, left: 0, centerY: 0, delayTime: 500 })
    const stick = CombatApi.hud('HUD_MOVE_CONTROL_UI')!
    // A negative `posX` counts from the right edge of the parent, and the screen padding of 30 is
    // added: a stick 300 wide would give 300 - 100 + 30 = 230. Being child 0, the hint lies behind
    // the stick's other parts.
    expect(stick.children[0]).toMatchObject({ name: hint.name, x: stick.width - 100 + 30, y: stick.height / 2 })

    overlays.removeGuideUI(hint)
    // With an unknown parent the hint goes on the panel itself, on top of its other children.
    overlays.createGuideUI({ ...hint, parent: 'no-such-child', delayTime: 1000 })
    // After 700 ms the first hint's 500 ms are over, and the second, which has the same name, must
    // still be there. After 400 ms more, 1100 in all, its own 1000 ms are over too.
    await battle.wait(700)
    expect(panel().children.at(-1)?.name).toBe(hint.name)
    await battle.wait(400)
    expect(battle.tester.sees(hint.name)).toBe(false)

    globalBus().dispatchEvent(MainNotes.CANVAS_FOCUS_OUT)
    expect(battle.tester.sees('focusoutUI')).toBe(true)
    globalBus().dispatchEvent(MainNotes.CANVAS_FOCUS_IN)
    expect(battle.tester.sees('focusoutUI')).toBe(false)
  })

  it('a screen of another size keeps the fog, the pick-up list and an open card at their places', async () => {
    await enter()
    const { screen } = battle.client.ports
    const fog = CombatApi.airLayer!.children[0]
    const list = CombatApi.hud('HUD_PICK_UI')!
    CombatApi.hud('HUD_MISC_UI')!.showSkillHintUI({ id: 1 })
    const card = panel().children.find((child) => child.packageItem?.name === 'SkillHintUI')!
    // The gap between a widget's right edge and the padded right edge of the screen. If it is the
    // same at each width, the widget has kept to the right side.
    const places = () => [list, card].map(({ x, width }) => GlobalValue.getScreenSize().width - GlobalValue.screenPaddingWidth - x - width)
    const before = places()
    for (const width of [1680, 1280]) {
      screen.resize(width, 720)
      await battle.frames(1)
      // The fog is half as wide again as the screen: 2520 wide at x 840 for a screen of 1680, and
      // 1920 at x 640 for 1280.
      expect([fog.width, fog.x, ...places()], `${width}`).toEqual([1.5 * width, width / 2, ...before])
    }
  })

  it('a widget stands on another screen where it would have been put there', async () => {
    await enter({ battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING })
    const { screen } = battle.client.ports
    const keys = ['HUD_EVALUATE_RANK_UI', 'HUD_EVALUATE_COUNT_UI', 'HUD_HUNTING_EYE_UI', 'HUD_HUMAN_CONTROL_UI'] as const
    panel().overlays.findGhostBoyTips(1)
    const tips = panel().children.find((child) => child.packageItem?.name === 'FindGhostBoyTips')!
    panel().overlays.createGuideUI({ name: 'focusoutUI', packName: 'battleModule', centerX: 1, posY: -120 })
    const hint = panel().getChild('focusoutUI')
    const places = () => keys.map((key) => `${key} ${[CombatApi.hud(key)!.x, CombatApi.hud(key)!.y].map(Math.round)}`)
    for (const [width, height] of [
      [1560, 720],
      [1024, 768],
      [1280, 720],
    ]) {
      screen.resize(width, height)
      await battle.frames(1)
      // The places after the resize have to be read before `placeNew` moves the widgets. Placing
      // them afresh must then change nothing, to the whole unit.
      const kept = places()
      for (const key of keys) panel().layout.placeNew(key)
      expect(kept, `${width} x ${height}`).toEqual(places())
      expect([tips.x + tips.width / 2, tips.y + tips.height / 2]).toEqual([panel().width / 2, panel().height / 2])
      // `centerX: 1` isn't an offset, as the hint's middle lies exactly at half the width. A
      // `posY` of -120 counts from the bottom: 600 on a height of 720, and 648 on 768.
      expect([hint.x + hint.width / 2, hint.y]).toEqual([panel().width / 2, panel().height - 120])
    }
  })

  it('tips close when their own finger has gone 5 units or lifts, whatever other fingers do', async () => {
    await enter()
    const { input } = battle.client.ports
    // The id must be read after the press, which the order within the array ensures. `ypos` counts
    // from the bottom of a screen 720 high, so the press at 300 has 420 there.
    const hold = () => [input.press(700, 300), { id: engineInput.latestId, xpos: 700, ypos: 720 - 300 }] as const
    const isShown = async (name: string) => {
      // Leaves time for tips that open or close with a delay. The search starts at the scene's
      // root, so it finds them wherever they were added.
      await battle.wait(400)
      return findSight(sightsUnder(app.scene.root), name) !== undefined
    }
    const [first, touch] = hold()
    BattleMiscMgr.instance.createSkillTips(1011, 101, touch)
    await battle.walk(0, 100)
    // From 700 to 704 is 4 units, which keeps the tips open; 705 makes it 5 and closes them. The
    // walk before it must not count as a movement of this finger.
    input.move(first, 704, 300)
    expect(await isShown('txtSkillName')).toBe(true)
    input.move(first, 705, 300)
    expect(await isShown('txtSkillName')).toBe(false)
    input.release(first)

    const [second, again] = hold()
    BattleMiscMgr.instance.createItemTips(ItemConfig.inst.getTypeData(801), true, false, again)
    // These item tips stay open although their finger moves 60 units, so only its release closes
    // them.
    input.move(second, 760, 300)
    expect(await isShown('ItemTips')).toBe(true)
    input.release(second)
    expect(await isShown('ItemTips')).toBe(false)
  })

  it('the fog reddens towards danger and turns white once it is far; a prompt fills its two rows', async () => {
    await enter()
    const fog = CombatApi.airLayer!
    const change = vi.spyOn(fog, 'changeFogColor')
    const colorAt = (distance: number) => {
      fog.updateflow(distance, 500, 100)
      fog.ecsUpdate()
      return change.mock.lastCall?.[0]
    }
    // Between 500 and 100 the red grows evenly: 300 is halfway, so green and blue are at half, 80
    // in hex. The order matters: at 600 the fog was never coloured, so no call has been made,
    // while 501 comes after red and has to bring white back.
    expect([600, 300, 50, 501].map(colorAt)).toEqual([undefined, '#ff8080', '#ff0000', '#FFFFFF'])

    const prompt = createBattleUi<BattlePromptTxt>('BattlePromptTxt')!
    prompt.setData(['a', ' ', 'br', 'b', 'c'])
    // 'br' ends the first row. Before it, 'a' and the blank go to `txt0` and `txt1`, the blank as
    // an empty text; after it, 'b' and 'c' go to `desc0` and `desc1`.
    expect([prompt.height, ...['txt0', 'txt1', 'desc0', 'desc1'].map((name) => prompt.getChild(name).text)]).toEqual([52, 'a', '', 'b', 'c'])
    // The prompt was never added to the panel, so nothing else here would dispose it.
    prompt.dispose()
  })
})

// `{0}` stands for the seconds left and `{3}` for the value of property 3, which becomes a
// percentage before a % sign: 0.15 reads 15. Only the first occurrence of a mark is replaced, so a
// second one stays as it is.
it.each([
  ['{0}秒，keepTime秒，{0}', 0, '2秒，2.5秒，{0}'],
  ['加速{3}%', 0.15, '加速15%'],
  ['加速{3}%', 0.125, '加速12.5%'],
  ['加速{3}，{3}%', 2, '加速2，{3}%'],
])('a description "%s" with the value %f reads "%s"', (desc, value, expected) => {
  // `reamainTime` is in seconds and `keepTime` in milliseconds, so 2 stays 2 and 2500 reads 2.5.
  expect(describeStatus(desc, { reamainTime: 2, keepTime: 2500, statusProps: [[3, value]], isforever: false })).toBe(expected)
})

it('a status to which the server gives no end lasts for ever, whatever its row says', () => {
  // The row says 5 s and not for ever, yet the `endTime` of 0 wins. The condition is assigned
  // after the constructor has run, so `isforever` can't be settled there.
  const status = Object.assign(new StatusInfo(1, { keepTime: 5000, isforever: false } as StatusTypeData), { condition: { endTime: 0 } })
  expect([status.isforever, describeStatus('持续{0}秒', status)]).toEqual([true, '持续∞秒'])
})
