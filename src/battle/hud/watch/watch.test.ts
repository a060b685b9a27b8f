/*
 * Plays battles through a test client and checks whom the view is on, which portrait is marked and
 * which requests went out. The player acts by taps on the screen, his teammates directly through
 * `battle.match`, and some frames pass after each step before anything is read. The helpers share
 * `battle` and `mates`, which are filled anew before each test of the first block. The rank titles
 * need no battle and are checked as a table at the end.
 */
import { afterEach, beforeEach, describe, expect, it, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntityType } from '#battle/define/EntityType'
import { getBattleRankTitleStr } from '#battle/hud/watch/rankTitles'
import type { UiAliveInfo } from '#battle/hud/watch/UiAliveInfo'
import { DamageType } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { Seat } from '#server/battle/state'
import { rowOf } from '#server/tables'

let battle: TestBattle
/** By seat. */
let mates: Seat[]

/**
 * These are functions so that each call reads the current panels, also after a reconnect.
 */
const bar = () => battle.window!.panel.watchTargetSwitch
const portraits = () => bar().getChild<FuiComponent>('aliveInfoContainer').children as UiAliveInfo[]
const chosen = () => portraits().find(({ selected }) => selected)?.roleInfo?.userID
/**
 * This can differ from the marked portrait: just after an elimination the view is still on the old
 * hero while nobody is marked.
 */
const viewed = () => CombatApi.viewEntity?.ownerBattleUserId

async function tap({ userID }: Seat): Promise<void> {
  // A point 30 units inside lies near the middle of a portrait of size 59. The seat must have a
  // portrait, or the lookup throws.
  const { x, y } = portraits()
    .find(({ roleInfo }) => roleInfo?.userID === userID)!
    .localToGlobal(30, 30)
  battle.client.ports.input.tap(x, y)
  await battle.frames(4)
}

/**
 * Brings the hero down but not out, so a teammate can still rescue him.
 */
async function fall({ hero }: Seat): Promise<void> {
  battle.match.life.damage(hero, 9999, DamageType.DenseFog)
  await battle.frames(4)
}

async function eliminate(seat: Seat): Promise<void> {
  await fall(seat)
  battle.match.life.eliminate(seat.hero)
  await battle.frames(4)
}

describe('a human', () => {
  beforeEach(async () => {
    battle = await enterBattle({ quiet: true })
    // The tester's own seat is left out, so a camp of five gives four mates.
    mates = battle.match.campOf(battle.seat.camp).filter((seat) => seat !== battle.seat)
  })
  afterEach(() => battle.leave())

  it('who is down may watch a teammate, and gets view and joystick back with his rescue', async () => {
    const state = () => ({ bar: bar().visible, viewed: viewed(), joystick: battle.tester.sees('joystickUI') })
    await fall(battle.seat)
    // A downed player is still in: all five portraits are there, and his own is marked.
    expect([state(), chosen(), portraits().length]).toEqual([{ bar: true, viewed: battle.userID, joystick: true }, battle.userID, 5])

    // The hero is being steered when the view leaves him, so the joystick vanishes while in use;
    // userHandle must not stay true afterwards.
    battle.steer(0)
    await battle.frames(3)
    const released = vi.spyOn(battle.hero.collisionComp, 'removeCollision')
    await tap(mates[1])
    battle.release()
    expect([state(), battle.hero.roleMoveComp.userHandle]).toEqual([{ bar: true, viewed: mates[1].userID, joystick: false }, false])
    expect(released).toHaveBeenCalledWith(CombatDefine.COLLISION_USER_DANGER_WARNING)
    released.mockRestore()

    await battle.place(battle.seat.hero.pos, mates[0].userID)
    battle.match.act(mates[0].userID, 'rescue', { targetHeroUid: battle.seat.hero.uid, radian: 0 })
    await battle.frames(4)
    // The view returns once the rescue is under way, while the bar stays until the hero has hp
    // again.
    expect(state()).toEqual({ bar: true, viewed: battle.userID, joystick: true })
    await battle.until(() => battle.hero.attributeComp.hp > 0)
    await battle.frames(2)
    // The bar moves a downed player's camera on the client itself, so no 'substitute' request may
    // have been sent.
    expect([state(), battle.sent('substitute')]).toEqual([{ bar: false, viewed: battle.userID, joystick: true }, []])
  })

  it('who watches a teammate in the middle of an opening sees how far he is, also after a reconnect', async () => {
    const { bags, boxes } = battle.match
    const [coffer] = boxes.coffers
    const [{ hero, userID }] = mates
    // Gives false for a hidden widget and otherwise the bar's value, so one comparison covers
    // both.
    const shown = () => {
      const widget = CombatApi.hud('HUD_PROGRESS_COFE_BOX')!
      return widget.visible && (widget.getChild<FuiLoader>('barLoader').component as FuiProgressBar).value
    }
    // A precision of -1 accepts differences below 10 / 2 = 5, which leaves room for the progress
    // made between two readings.
    const progress = () => expect.closeTo(boxes.progressOf(coffer.opening!), -1)
    await fall(battle.seat)
    bags.add(mates[0], bags.newItem(rowOf('item', 800)!, coffer.color))
    await battle.place({ x: coffer.pos.x, y: coffer.pos.y + 60 }, userID)
    battle.match.act(userID, 'openBox', { boxId: coffer.uid, radian: 0 })
    await battle.wait(2000)
    // The opening runs, but the player still views himself, so no progress shows.
    expect([hero.task?.kind, shown()]).toEqual(['opening', false])
    await tap(mates[0])
    expect(shown()).toEqual(progress())

    // With the view back on himself, the reconnected client starts without the widget and must
    // show the right progress for an opening that began before it connected.
    await tap(battle.seat)
    await battle.reconnect()
    expect(shown()).toBe(false)
    await tap(mates[0])
    expect(shown()).toEqual(progress())
  })

  it('who is out follows the first teammate after two seconds, moves on when that one goes, and can leave', async () => {
    // Advice to find a key and open the box of the same color; it must go once the player is out.
    const advice = '找到钥匙，去开同色玄关'
    expect(battle.tester.words()).toContain(advice)
    await eliminate(battle.seat)
    expect(battle.tester.words()).not.toContain(advice)
    expect([viewed(), chosen(), CombatApi.hud('HUD_MOVE_CONTROL_UI')]).toEqual([battle.userID, undefined, undefined])
    expect(battle.tester.textOf('remainComp/txt')).toBe('还有4名队友在竞赛,还有机会')
    await battle.wait(2200)
    expect([viewed(), chosen()]).toEqual([mates[0].userID, mates[0].userID])

    // A touch within the two seconds wins.
    await eliminate(mates[0])
    // Two of five are out, and nobody is marked until the delay ends or a portrait is tapped.
    expect([portraits().length, chosen()]).toEqual([3, undefined])
    await tap(mates[3])
    await battle.wait(2200)
    // Tapping the marked portrait again sends nothing: the list holds one request for the default
    // target and one for the tapped mate.
    await tap(mates[3])
    expect(battle.sent('substitute').map(({ userID }) => userID)).toEqual([mates[0].userID, mates[3].userID])

    await battle.tester.tap('btnExit2')
    await battle.tester.reads('旁观队友获胜，你将一同获胜')
    await battle.tester.tap('cancelBtn')
    await battle.wait(500)
    expect(battle.sent('exitTeamRoom')).toEqual([])
  })

  it('who is out goes on following the same teammate after a reconnect; asking for a hero without a portrait ends after one more try', async () => {
    const { match } = battle
    const box = match.boxes.all.find(({ row }) => row.type === EntityType.ItemBox)!
    await eliminate(battle.seat)
    await battle.wait(3200)
    // This mate starts on a box while another one is followed, so the search bar has to appear
    // through the change of view.
    await battle.place({ x: box.pos.x, y: box.pos.y + 30 }, mates[2].userID)
    match.act(mates[2].userID, 'openBox', { boxId: box.uid, radian: 0 })
    await tap(mates[2])
    expect(battle.tester.sees('searchBarUI')).toBe(true)
    await battle.reconnect()
    expect([viewed(), chosen(), battle.tester.sees('searchBarUI')]).toEqual([mates[2].userID, mates[2].userID, true])
    // Waiting past the two seconds shows that no default choice replaces the restored target.
    await battle.wait(2300)
    expect([viewed(), chosen(), battle.tester.sees('audienceUI/mc'), battle.tester.sees('btnExit2')]).toEqual([mates[2].userID, mates[2].userID, false, true])

    // The player's own role is out and has no portrait, so the bar falls back once to the default
    // target, the first mate.
    CombatApi.facade.sendNotification(CombatDefine.EVT_CHANGE_WATCH_ALIVE, CombatApi.battleProxy.getMyRoleInfo())
    await battle.frames(4)
    expect([viewed(), chosen()]).toEqual([mates[0].userID, mates[0].userID])
  })
})

// 'role101t2' yields role 101, since the number ends at the first "t". 'constructor' would find an
// inherited member in a plain object, but not in a Map.
it.each([
  [{ rankName: 'role101t2', rankID: 3 }, '全服第3金铃'],
  [{ rankName: '5', rankID: 12 }, '救助榜No.12'],
  [{ rankName: 'saveCnt' }, '救人最多'],
  [{ rankName: 'constructor' }, ''],
  [undefined, ''],
])('the rank title of %j reads "%s"', async (title, expected) => {
  await battleClient()
  expect(getBattleRankTitleStr(title)).toBe(expected)
})
