/*
 * Plays whole battles through the real controls, with simulated fingers and taps, and checks them
 * mainly by the requests that were sent. Each test enters its own battle, brings about a situation
 * by placing roles or changing the match directly, and leaves at the end. The waits between steps
 * give frames, requests and answers time to pass, so a check has to come after the wait that
 * belongs to it.
 */
import { expect, it } from 'vitest'
import { enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { finger, give, tap } from '#battle/hud/controls/testing'
import { watchToasts } from '#battle/link/testing'
import { passedTime } from '#common/BattleTime'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { STATUS } from '#server/battle/tuning'

it('runs with one finger while another walks, and searches a box once for a double tap', async () => {
  const battle = await enterBattle({ quiet: true })
  // Walking goes on until `release` below, so the run button has to work beside a finger that is
  // already down.
  battle.steer(0)
  const run = finger(battle, 'runBtn')
  await battle.wait(500)
  expect(battle.hero.roleMoveComp.isRunning).toBe(true)
  // Another finger takes over.
  const next = finger(battle, 'runBtn')
  // The second finger still holds the button, so lifting the first must not stop the run; the
  // empty list below proves it.
  run.lift()
  await battle.frames(6)
  expect(battle.sent('stopRun')).toEqual([])
  next.lift()
  battle.release()
  await battle.wait(500)
  expect(battle.sent('stopRun')).toHaveLength(1)

  // Coffers are left out, because the test expects an `openBox` request and an item to pick.
  const box = battle.match.boxes.all.find((one) => !battle.match.boxes.coffers.includes(one))!
  await battle.place({ x: box.pos.x, y: box.pos.y + 40 })
  await battle.wait(300)
  tap(battle, 'openBoxBtn')
  // Follows with no frame in between, so the first tap itself has to block the second.
  tap(battle, 'openBoxBtn')
  await battle.wait(400)
  expect(battle.sent('openBox')).toHaveLength(1)
  await battle.until(() => battle.tester.sees('PickItemUI/nameTxt'))
  await battle.wait(300)
  tap(battle, 'PickItemUI/nameTxt')
  await battle.frames(4)
  expect(battle.sent('pickItem')).toHaveLength(1)
  await battle.leave()
})

it('asks once for the rescue of a teammate whom it stands beside', async () => {
  const battle = await enterBattle({ quiet: true })
  const mate = battle.match.seats.find((seat) => seat !== battle.seat && seat.camp === battle.seat.camp)!
  await battle.place(battle.seat.hero.pos, mate.userID)
  // Far more damage than is needed, so that the teammate is surely down.
  battle.match.life.hit(mate.hero, 10_000, { caster: mate.hero, cause: {}, radian: 0 })
  // Nothing is tapped here: standing beside the teammate is enough to send the request.
  await battle.until(() => battle.sent('rescue').length > 0)
  await battle.until(() => battle.heroOf(mate.userID).attributeComp.hp > 0)
  // Counted only after the teammate has hit points again, so a repeat during the rescue would show
  // up.
  expect(battle.sent('rescue')).toHaveLength(1)
  await battle.leave()
})

it('uses an aimed item once for a double tap, not at all over the cancel area, and drops it by the switch', async () => {
  // Starting without items puts the given one into the first box, `itemIconBox0`.
  const battle = await enterBattle({ quiet: true, itemIds: [] })
  await give(battle, 810)
  const aim = finger(battle, 'itemIconBox0')
  const layer = battle.window!.contentPane!.getChild<FuiComponent>('uiScaleLayer')
  const [arrow] = layer.children
  // The aim's arrow has to start in the middle of the screen's width.
  expect(layer.localToGlobal(arrow.x, arrow.y).x).toBeCloseTo(GlobalValue.getScreenSize().width / 2)
  // Lifting the finger over the cancel area gives up the aim, so the item is still there for the
  // double tap.
  aim.moveTo('comWheelCancel')
  aim.lift()
  await battle.frames(4)
  expect(battle.sent('useItem')).toEqual([])
  tap(battle, 'itemIconBox0')
  tap(battle, 'itemIconBox0')
  await battle.wait(1500)
  expect(battle.sent('useItem')).toHaveLength(1)

  await give(battle, 815)
  tap(battle, 'btnDrop')
  await battle.frames(2)
  tap(battle, 'mouseRightDropTip')
  expect(LocalStorageMgr.instance.dontShowMouseRightBtnDropItemTip).toBe(false)
  tap(battle, 'itemIconBox0')
  await battle.frames(4)
  expect(battle.sent('dropItem')).toHaveLength(1)
  await battle.leave()
})

it('keeps a skill with a limited number of uses lit while it cools down, and a press says that it does', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 103 })
  const toasts = watchToasts()
  const button = CombatApi.hud('HUD_HUMAN_CONTROL_UI')!.getChild<FuiComponent>('skillBtn')
  const [skill] = battle.hero.skillComp.skillDic.values()
  const look = () => [button.getController('c1').selectedIndex, button.getChild('cdTxt').visible, button.getChild('useCntTxt').text]
  // Two uses left and a cooldown with five seconds to go, written straight into the hero's skill,
  // so that no cast is needed to get there.
  Object.assign(skill, { remainTimes: 2, endTime: passedTime() + 5000 })
  await battle.frames(3)
  // Page 0 is the lit look; the countdown and the number of uses are shown together with it.
  expect(look()).toEqual([0, true, '2'])
  tap(battle, 'skillIconBox')
  await battle.frames(2)
  // The press is answered by a message alone, and no cast is sent.
  expect([toasts, battle.sent('cast')]).toEqual([['技能冷却中，请稍后使用'], []])
  await battle.leave()
})

it('lets the ghost attack once for a double tap, and eliminate the human whose turn it is', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const toasts = watchToasts()
  // A skill that still cools down would refuse the first tap.
  await battle.until(() => [...battle.hero.skillComp.skillDic.values()].every((skill) => !skill.isCd))
  await battle.wait(1000)
  tap(battle, 'attackComp')
  tap(battle, 'attackComp')
  await battle.wait(3000)
  expect(battle.sent('cast')).toHaveLength(1)

  const button = CombatApi.hud('HUD_GHOST_CONTROL_UI')!.getChild<FuiComponent>('killBtn')
  const turn = () => ['turn', 'element'].map((name) => button.getController(name).selectedIndex)
  // Brings the human of the given element to the ghost and downs them there, within reach of the
  // kill button.
  const down = async (element: number) => {
    const human = battle.match.seats.find((seat) => seat !== battle.seat && battle.heroOf(seat.userID).attributeComp.FiveElements === element)!
    await battle.place(battle.seat.hero.pos, human.userID)
    battle.match.life.hit(human.hero, 10_000, { caster: battle.seat.hero, cause: {}, radian: 0 })
    await battle.wait(500)
    return human
  }
  // Element 2 goes down first although it is the turn of element 1, which makes the refusal below
  // possible.
  await down(2)
  expect(battle.tester.sees('killBtn')).toBe(false)
  // The button stays hidden while the ghost has this status, even with a downed human beside him.
  battle.match.statuses.clear(battle.seat.hero, STATUS.truce)
  await battle.wait(500)
  // The first number is 1 while the human within reach isn't the one whose turn it is; the second
  // is the element that is due.
  expect(turn()).toEqual([1, 1])
  tap(battle, 'killBtn')
  // The list has been kept since the start of the battle, so this also shows that the double tap
  // on the attack gave no message.
  expect(toasts).toEqual(['无法淘汰，请先淘汰金'])
  const due = await down(1)
  expect(turn()).toEqual([0, 1])
  tap(battle, 'killBtn')
  await battle.until(() => battle.heroOf(due.userID).attributeComp.isDie)
  await battle.wait(500)
  // With element 1 eliminated the turn passes to element 2, whose human is already down, so the
  // button is ready at once.
  expect(turn()).toEqual([0, 2])
  await battle.leave()
})
