/** Cast scripts under a real finger. Most are named by no skill of the sample, so a copy of the hero's own skill names them. */
import { beforeAll, expect, it, onTestFinished, vi } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { BattleSkillInfo } from '#battle/comps/BattleSkillInfo'
import { CombatApi } from '#battle/context/CombatApi'
import { EcsDefine } from '#battle/define/EcsDefine'
import type { CastRequest } from '#battle/define/requests'
import type { BattleHumanSkillItem } from '#battle/hud/controls/skills/BattleHumanSkillItem'
import { finger, give, levelDoor, tap } from '#battle/hud/controls/testing'
import { watchToasts } from '#battle/link/testing'
import { passedTime } from '#common/BattleTime'
import { BattleBagItemOperationMode } from '#common/define/Enums'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Point } from '#server/battle/points'
import type { Seat } from '#server/battle/state'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

const HERE = { x: 900, y: 960 }
const RANGE = 300
const TAP = { needJoystick: false }
const ARROW = { needJoystick: true, skillArrowName: 'arrow' }
const CIRCLE = { needJoystick: true, skillArrowAreaName: 'circle' }

let battle: TestBattle
let toasts: unknown[]
let casts: CastRequest[]

beforeAll(() => battleClient({ draw: false }))

async function enter(): Promise<void> {
  battle = await enterBattle({ quiet: true, roleId: 103, itemIds: [] })
  toasts = watchToasts()
  casts = []
  // Records the requests instead of sending them, so the server never answers a cast and the tests
  // set later stages themselves.
  const spy = vi.spyOn(CombatApi.link.skills, 'cast').mockImplementation((request) => void casts.push(request))
  onTestFinished(() => spy.mockRestore())
  await battle.place(HERE)
}

/**
 * Puts a copy of the hero's skill 1031 on the main button, run by the script of the given name.
 * The copy keeps its skillId, so requests of its first stage name 1031. The result is the object
 * the button holds, so a test can still change its status or distance.
 */
function putOnButton(name: string, param: object | null, columns: object): BattleSkillInfo {
  const own = battle.hero.skillComp.getSkillInfo(1031)!
  // Turns each column into a property descriptor for Object.create. The new columns hide those of
  // the real row, the others are inherited from it, and the row that other tests share stays as it
  // was.
  const cells = Object.entries({ castClientScripts: { name, param }, ...columns }).map(([column, value]) => [column, { value }])
  const skill = new BattleSkillInfo(own.skillId, Object.create(own.skillTypeData, Object.fromEntries(cells)))
  skill.distance = RANGE
  CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)!.getChild<BattleHumanSkillItem>('skillBtn').setData(skill, null, battle.hero)
  return skill
}

/**
 * The picture now on the button, to be compared by identity.
 */
function pictureOnButton() {
  const box = CombatApi.hud(EcsDefine.HUD_HUMAN_CONTROL_UI)!.getChild<FuiComponent>('skillIconBox')
  return ImageLoaderCom.inside(box.getChildAt<FuiComponent>(0)!).sprite.spriteFrame
}

/** Gives the request, the toast, or nothing. */
async function press(radian?: number): Promise<unknown> {
  // This wait counts as battle time: the test of the drawn card relies on two presses taking more
  // than 1600 together.
  await battle.wait(800)
  toasts.length = 0
  const thumb = finger(battle, 'skillIconBox')
  if (radian !== undefined) thumb.push(radian, 200)
  await battle.frames(2)
  thumb.lift()
  // A request goes before a toast. It is also taken out of casts, so a later look at casts finds
  // just what came after this press.
  return casts.pop() ?? toasts.pop()
}

function mate(): Seat {
  return battle.match.campOf(battle.seat.camp).find((seat) => seat !== battle.seat)!
}

function knockDown({ hero }: Seat): void {
  // The hero is his own caster, so no opponent is needed.
  battle.match.life.hit(hero, 10_000, { caster: hero, cause: {}, radian: 0 })
}

/**
 * The y axis points down, so a radian of Math.PI / 2 aims at a place below and -Math.PI / 2 above.
 */
const below = ({ x, y }: Point, by: number) => ({ x, y: y + by })
const firstBox = () => battle.match.boxes.all.find(({ content }) => content)!

// Remedies and additions are functions, because the table is built before any battle has been
// entered.
it.each<[name: string, param: object | null, refusal: string, remedy: () => unknown, adds?: () => object]>([
  ['Cast_1001', null, '被击倒后才可以使用', () => knockDown(battle.seat)],
  ['Cast_1002', null, '身上未携带钥匙，无法使用', () => give(battle, 800, 1)],
  [
    'Cast_1003',
    null,
    '未看到可搜寻物品，无需使用',
    () => battle.place(below(firstBox().pos, 40)),
    () => ({ boxUidList: expect.arrayContaining([String(firstBox().uid)]) }),
  ],
  ['Cast_1006', { distance: 100 ** 2 }, '请在红色圈外布置天袭', () => battle.place(below(battle.match.boxes.coffers[0].pos, 100))],
])('%s tells why not, until its condition holds', async (name, param, refusal, remedy, adds) => {
  await enter()
  // At 99 from the coffer the square is 9801, less than the 10000 of Cast_1006, so it refuses. Its
  // remedy moves the hero to exactly 100, which is no longer less and passes.
  await battle.place(below(battle.match.boxes.coffers[0].pos, 99))
  putOnButton(name, param, TAP)
  expect(await press()).toContain(refusal)
  await remedy()
  expect(await press()).toEqual({ skillId: 1031, ...adds?.() })
  await battle.leave()
})

it('starts arrow and circle on the nearest role that counts', async () => {
  await enter()
  const aimAt = (radian: number) => ({ radian: expect.closeTo(radian, 1) })
  const friends = { selfCamp: 1, distance: RANGE }
  // Walking with radian 0 leaves the hero facing right, the direction expected below whenever no
  // role counts as a target.
  await battle.walk(0, 100)
  await battle.place(HERE)
  await battle.place(below(HERE, 180), mate().userID)
  putOnButton('Cast_1000', friends, ARROW)
  expect(await press()).toMatchObject(aimAt(Math.PI / 2))
  putOnButton('Cast_1012', friends, ARROW)
  // A friend who stands doesn't count for this script, so the arrow keeps the hero's direction;
  // once he is knocked down, it points at him.
  expect(await press()).toMatchObject(aimAt(0))
  knockDown(mate())
  expect(await press()).toMatchObject(aimAt(Math.PI / 2))
  putOnButton('Cast_1016', { selfCamp: 0, farDistance: 1 }, CIRCLE)
  // No target counts here, so the circle starts at full range to the right, near x 1200. A
  // precision of -1 tolerates a deviation of less than 5.
  expect(await press()).toMatchObject({ pos: { x: expect.closeTo(HERE.x + RANGE, -1), y: expect.closeTo(HERE.y, -1) } })
  // A circle for friends is the hero's own, too.
  putOnButton('Cast_1016', { ...friends, hp: 100_000, farDistance: 1 }, CIRCLE)
  expect(await press()).toMatchObject({ pos: { x: expect.closeTo(HERE.x, -1), y: expect.closeTo(HERE.y, -1) } })
  await battle.leave()
})

it('leads a circle that a walking hero leaves behind, because the server would find it out of range', async () => {
  await enter()
  putOnButton('Cast_1016', { selfCamp: 0 }, CIRCLE)
  // How far the requested place lies from the hero horizontally, for an aim to the left; the value
  // is negative.
  const offset = async () => {
    const { pos } = (await press(Math.PI)) as CastRequest
    return pos!.x - battle.hero.positionComp.sceneX
  }
  const standing = await offset()
  battle.steer(0)
  await battle.frames(10)
  // He walks right, away from the circle, so the place is moved 50 along with him. Walking left,
  // towards the circle, needs no such lead, and the offset is that of standing still.
  expect(await offset()).toBeCloseTo(standing + 50, 0)
  battle.steer(Math.PI)
  await battle.frames(10)
  expect(await offset()).toBeCloseTo(standing, 0)
  await battle.leave()
})

it('sends nothing of an aim with the tap of the next stage, even if the finger came down too early', async () => {
  await enter()
  const skill = putOnButton('Cast_1000', null, { ...ARROW, nextSkillIdList: [1032] })
  expect(await press(0)).toHaveProperty('clientData')
  const first = pictureOnButton()
  // Changes the object that the button already holds, as if the first stage had just succeeded.
  // The finger comes down right after that, before the button has waited.
  Object.assign(skill, { status: 1, startTime: passedTime() })
  const thumb = finger(battle, 'skillIconBox')
  await battle.wait(800)
  thumb.lift()
  // The earlier request was popped by press, so this is the whole second one: it names the next
  // skill and carries no clientData.
  expect(casts).toEqual([{ skillId: 1032 }])
  expect(pictureOnButton()).not.toBe(first)
  await battle.leave()
})

it('keeps aims out of walls, and a web away from coffers', async () => {
  await enter()
  const door = levelDoor(battle)
  const up = -Math.PI / 2
  await battle.place(below(door.shape.middle, 100))
  putOnButton('Cast_1010', null, ARROW)
  const thumb = finger(battle, 'skillIconBox')
  thumb.push(up)
  await battle.frames(2)
  // The door's middle is 100 away, so a shorter arrow shows that it ends at the obstacle.
  expect(battle.window!.contentPane!.getChild<FuiComponent>('uiScaleLayer').children[0].height).toBeLessThan(100)
  // Lifting the finger on the cancel area must drop the aim without a request.
  thumb.moveTo('comWheelCancel')
  thumb.lift()
  expect(casts).toEqual([])

  // At full deflection the mark lies 10 short of the range.
  putOnButton('Cast_1004', null, CIRCLE).distance = 110
  // With a range of 110 the mark lies 100 away: upwards that is the middle of the door, which is
  // barred, downwards it is free ground.
  expect([await press(up), await press(-up)]).toEqual([undefined, expect.objectContaining({ skillId: 1031 })])
  await battle.place(below(battle.match.boxes.coffers[0].pos, 100))
  putOnButton('Cast_1017', { cofferDistance: 100 ** 2, desc: '[b]太近了[/b]' }, CIRCLE).distance = 110
  // Upwards the mark hits the coffer itself, at distance 0; downwards it is 200 away, and 40000
  // isn't less than 10000. The toast comes without the markup of desc.
  expect([await press(up), await press(-up)]).toEqual(['太近了', expect.objectContaining({ skillId: 1031 })])
  await battle.leave()
})

it('has a slot chosen for a transformation, unless the waiting cancel area is tapped', async () => {
  await enter()
  putOnButton('Cast_1014', { mode: BattleBagItemOperationMode.TRANSFORM }, { onCancelScript: { name: 'CancelSkill_1000' } })
  await give(battle, 805)
  // Item 805 alone doesn't satisfy the script. It stays in the first slot, which is why only the
  // second slot is offered once 802 has been given.
  expect(await press()).toBe('身上未携带1级道具，无法使用')
  const potion = await give(battle, 802)
  // Tells whether the first slot, the second slot and the cancel area can be seen, after a wait in
  // which the cancel area has time to appear.
  const offers = async () => {
    await battle.wait(500)
    return ['item0/btnOperation', 'item1/btnOperation', 'comWheelCancel'].map((names) => battle.tester.sees(names))
  }
  await press()
  expect(await offers()).toEqual([false, true, true])
  tap(battle, 'comWheelCancel')
  expect(await offers()).toEqual([false, false, false])
  await press()
  await offers()
  tap(battle, 'item1/btnOperation')
  // Touching the slot sends the request and closes the choice. The cancelled attempt before has
  // left nothing in casts.
  expect([await offers(), casts]).toEqual([[false, false, false], [{ skillId: 1031, itemUid: String(potion.uid) }]])
  await battle.leave()
})

it('plays a drawn card only after its drawing has been shown', async () => {
  await enter()
  const second = battle.hero.skillComp.getSkillInfo(1032)!
  const skill = putOnButton('Cast_1018', { pokerList: { 7: { type: 1, skillId: 1011 } }, effect_id: 1011 }, { nextSkillIdList: [second.skillId] })
  await battle.frames(2)
  // Effect 5 has no card in pokerList, so the script must go on to 7.
  second.handleEffects = [5, 7]
  Object.assign(skill, { status: 1, startTime: passedTime() })
  // About 800 after the drawing began, the press is ignored silently. The second comes after 1600
  // and meets the condition of a type 1 card, an item used before.
  expect(await press()).toBeUndefined()
  expect(await press()).toBe('尚未使用过道具，请稍后使用')
  second.lastUseItemId = 802
  expect([await press(), battle.tester.sees('skillItemIconBox')]).toEqual([{ skillId: second.skillId }, true])
  await battle.leave()
})

it('hints at the eye to a new ghost who finds nobody, until he touches its button', async () => {
  battle = await enterBattle({ as: 'ghost', roleId: 301, quiet: true })
  await battle.until(() => battle.tester.sees('usePromptUI'), 60_000)
  expect(battle.tester.words()).toContain('找不到人？放一只鬼眼吧')
  // The touch itself removes the hint; no update is awaited before the check.
  tap(battle, 'skillIconBox3')
  expect(battle.tester.sees('usePromptUI')).toBe(false)
  await battle.leave()
})
