/** What there is to do in the town, each by the control that a player would use. */
import { beforeAll, expect, it } from 'vitest'
import type { TestBattle } from '#app/battles/testing'
import { battleClient, enterBattle } from '#app/battles/testing'
import { CombatApi } from '#battle/context/CombatApi'
import { allCoffers } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import { MIDDLE_BUTTON, RIGHT_BUTTON } from '#battle/hud/controls/pieces/touchControls'
import { finger, give, levelDoor, skillButton, tap } from '#battle/hud/controls/testing'
import { watchToasts } from '#battle/link/testing'
import { rowLike } from '#battle/world/testing'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Point } from '#server/battle/points'
import { isUnder } from '#server/battle/rules/conditions'
import { rowOf } from '#server/tables'
import { RoleActionConfig } from '#tables/readers/RoleActionConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

const [KEY, BANDAGE, POTION, CRANE, TEA, FIREWORK, SPOTLIGHT, UMBRELLA, KITE, INCENSE] = [800, 801, 802, 803, 804, 805, 806, 809, 815, 816]
const STUNNED = 805

beforeAll(() => battleClient({ draw: false }))

async function standBy(battle: TestBattle, { x, y }: Point, below = 60): Promise<void> {
  await battle.place({ x, y: y + below })
  await battle.wait(400)
}

async function doubleTap(battle: TestBattle, names: string): Promise<void> {
  tap(battle, names)
  await battle.frames(1)
  if (battle.tester.sees(names)) tap(battle, names)
  await battle.wait(400)
}

function carried({ seat }: TestBattle) {
  return seat.bags.item.map((item) => item?.row.id)
}

it('opens a coffer with its key only, shows the bar meanwhile, and gives it up for the stick', async () => {
  const battle = await enterBattle({ quiet: true })
  const toasts = watchToasts()
  const coffer = battle.match.boxes.coffers.find(({ color }) => color === 2)!
  await standBy(battle, coffer.pos)
  expect(battle.tester.sees('cofeBoxBar')).toBe(false)
  await doubleTap(battle, 'openBoxBtn')
  expect(toasts).toEqual(['身上缺少木钥匙，无法开木玄关'])

  const isLit = () => CombatApi.hud('HUD_HUMAN_CONTROL_UI')!.getChild<FuiComponent>('openBoxBtn').getController('lit').selectedIndex === 0
  expect(isLit()).toBe(false)
  await give(battle, KEY, 2)
  expect(isLit()).toBe(true)
  const { boxComp } = allCoffers().find((one) => one.boxComp?.color === 2)!
  boxComp?.addOpenUserID('somebody')
  await battle.frames(1)
  expect(isLit()).toBe(false)
  boxComp?.removeOpenUserID('somebody')
  await battle.frames(1)
  expect(isLit()).toBe(true)
  await doubleTap(battle, 'openBoxBtn')
  expect([battle.sent('openBox').length, battle.tester.sees('cofeBoxBar')]).toEqual([1, true])
  await battle.walk(0, 100)
  expect([coffer.opening, battle.tester.sees('cofeBoxBar'), battle.hero.roleActionComp.actionTypeData]).toEqual([null, false, null])

  // A press during the last steps is carried out when the hero stands.
  battle.steer(Math.PI)
  await battle.frames(4)
  tap(battle, 'openBoxBtn')
  battle.release()
  await battle.until(() => coffer.stages === 1)
  await battle.frames(4)
  expect([battle.tester.sees('cofeBoxBar'), battle.tester.sees('key0/mc')]).toEqual([false, false])

  for (const stages of [2, 3]) {
    expect(battle.tester.sees('openBoxBtn')).toBe(true)
    await give(battle, KEY, 2)
    tap(battle, 'openBoxBtn')
    await battle.until(() => coffer.stages === stages)
    await battle.frames(20)
  }
  expect(battle.tester.sees('openBoxBtn')).toBe(false)
  await battle.leave()
})

it('opens a door, and closes it once the button has cooled down', async () => {
  const battle = await enterBattle({ quiet: true })
  const door = levelDoor(battle)
  await standBy(battle, door.shape.middle, 50)
  await doubleTap(battle, 'OperationBtn')
  expect([door.isOpen, battle.sent('openDoor').length, battle.sent('closeDoor').length]).toEqual([true, 1, 0])
  await battle.wait(1500)
  battle.client.ports.audio.log.length = 0
  await doubleTap(battle, 'OperationBtn')
  await battle.frames(3)
  expect([door.isOpen, battle.client.ports.audio.log.filter(({ clip }) => clip === 'door').length]).toEqual([false, 1])
  await standBy(battle, door.shape.middle, 300)
  expect(battle.tester.sees('OperationBtn')).toBe(false)
  await battle.leave()
})

/** One more item lies that far away, within reach. */
async function enterWithFullBag(distance = 0): Promise<TestBattle> {
  const battle = await enterBattle({ quiet: true, itemIds: [] })
  const { bags } = battle.match
  for (const id of [BANDAGE, POTION, CRANE, TEA]) await give(battle, id)
  const { x, y } = battle.seat.hero.pos
  bags.putDown(bags.newItem(rowOf('item', INCENSE)!), { x: x + distance, y })
  await battle.wait(600)
  return battle
}

it('exchanges from a full bag, and drops by dragging and by the right button', async () => {
  const battle = await enterWithFullBag()
  await doubleTap(battle, 'PickItemUI/nameTxt')
  await doubleTap(battle, 'item1/btnOperation')
  expect(carried(battle)).toEqual([BANDAGE, INCENSE, CRANE, TEA])
  expect(battle.sent('useItem')).toEqual([])

  const drag = finger(battle, 'itemIconBox2')
  drag.push(Math.PI, 300)
  await battle.frames(2)
  drag.lift()
  tap(battle, 'itemIconBox3', RIGHT_BUTTON)
  await battle.frames(4)
  expect(carried(battle)).toEqual([BANDAGE, INCENSE, undefined, undefined])
  expect(battle.sent('useItem')).toEqual([])
  await battle.leave()
})

it.each([
  ['walking', true, [BANDAGE, INCENSE, CRANE, TEA]],
  ['standing, and begins to walk just before he taps a slot', false, [BANDAGE, POTION, CRANE, TEA]],
])('uses nothing up when he is asked what to exchange while %s', async (_, isWalking, held) => {
  const battle = await enterWithFullBag(40)
  if (isWalking) battle.steer(0)
  await battle.frames(3)
  tap(battle, 'PickItemUI/nameTxt')
  await battle.wait(300)
  battle.steer(0)
  await battle.frames(3)
  expect(battle.hero.roleMoveComp.isMove).toBe(true)
  tap(battle, 'itemIconBox1')
  await battle.wait(400)
  expect([battle.sent('useItem'), carried(battle)]).toEqual([[], held])
  await battle.leave()
})

it('uses an item that is tapped right after another one was exchanged', async () => {
  const battle = await enterWithFullBag()
  await doubleTap(battle, 'PickItemUI/nameTxt')
  for (const slot of ['itemIconBox1', 'itemIconBox1', 'itemIconBox2']) {
    tap(battle, slot)
    await battle.frames(3)
  }
  await battle.wait(400)
  expect(carried(battle)).toEqual([BANDAGE, INCENSE, undefined, TEA])
  await battle.leave()
})

it('uses an item that is tapped right after dropping was switched off', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [POTION] })
  for (const button of ['btnDrop', 'btnDrop', 'itemIconBox0']) {
    tap(battle, button)
    await battle.frames(3)
  }
  expect(battle.sent('useItem')).toHaveLength(1)
  await battle.leave()
})

it('leaves everything where it was when two thumbs drag at once, whichever lifts first', async () => {
  const battle = await enterWithFullBag()
  await give(battle, KEY, 1)
  const panel = CombatApi.hud('HUD_HUMAN_CONTROL_UI')!
  const order = () => panel.children.map(({ name }) => name)
  const before = order()
  for (const [first, second] of [
    ['itemIconBox0', 'itemIconBox2'],
    ['itemIconBox2', 'itemIconBox0'],
    ['itemIconBox1', 'key0/bg'],
  ]) {
    const thumbs = [first, second].map((slot) => finger(battle, slot))
    for (const thumb of thumbs) thumb.push(Math.PI, 100)
    await battle.frames(2)
    expect(order()).not.toEqual(before)
    for (const thumb of thumbs) thumb.takeAway()
    await battle.frames(2)
    expect(order()).toEqual(before)
  }
  await battle.leave()
})

it('moves a key to the other slot, exchanges it, and drops it', async () => {
  const battle = await enterBattle({ quiet: true })
  const { bags } = battle.match
  const colours = () => battle.seat.bags.key.map((key) => key?.color)
  const drag = async (from: string, to: string) => {
    const thumb = finger(battle, from)
    thumb.moveTo(to)
    await battle.frames(2)
    thumb.lift()
    await battle.wait(500)
  }
  await give(battle, KEY, 1)
  await drag('key0/bg', 'key1/bg')
  expect([colours(), battle.tester.sees('key0/mc'), battle.tester.sees('key1/mc')]).toEqual([[undefined, 1], false, true])
  await give(battle, KEY, 2)
  await drag('key0/bg', 'key1/bg')
  expect([colours(), battle.tester.sees('key0/mc'), battle.tester.sees('key1/mc')]).toEqual([[1, 2], true, true])

  bags.putDown(bags.newItem(rowOf('item', KEY)!, 3), battle.seat.hero.pos)
  await battle.wait(600)
  await doubleTap(battle, 'PickItemUI/nameTxt')
  await doubleTap(battle, 'key0/bg')
  expect(colours()).toEqual([3, 2])
  await drag('key0/bg', 'runBtn')
  tap(battle, 'key1/bg', RIGHT_BUTTON)
  await battle.frames(4)
  expect(colours()).toEqual([undefined, undefined])
  await battle.leave()
})

it('can do nothing while downed, and everything again once rescued', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 103, itemIds: [POTION] })
  const { match, seat } = battle
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  const tapBoth = async () => {
    for (const button of ['skillIconBox', 'itemIconBox0']) tap(battle, button)
    await battle.wait(400)
    return [battle.sent('cast').length, battle.sent('useItem').length]
  }
  match.life.hit(seat.hero, 10_000, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.place(seat.hero.pos, mate.userID)
  await battle.wait(1000)
  if (!seat.bags.item[0]) await give(battle, POTION)
  expect(await tapBoth()).toEqual([0, 0])
  match.act(mate.userID, 'rescue', { targetHeroUid: seat.hero.uid })
  await battle.until(() => battle.tester.sees('RescueUI'))
  await battle.until(() => battle.hero.attributeComp.hp > 0)
  await battle.wait(500)
  expect(await tapBoth()).toEqual([1, 1])
  await battle.leave()
})

it('crawls on when he falls while the stick is held, and walks on when he is rescued', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  battle.steer(0)
  await battle.frames(6)
  match.life.hit(seat.hero, 10_000, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.frames(6)
  expect([seat.hero.attribs.hp, !!seat.hero.move]).toEqual([0, true])
  await battle.place(seat.hero.pos, mate.userID)
  match.act(mate.userID, 'rescue', { targetHeroUid: seat.hero.uid })
  await battle.until(() => seat.hero.attribs.hp > 0)
  await battle.frames(6)
  expect(seat.hero.move).toBeTruthy()
  await battle.leave()
})

it('walks on as a hunter when the round begins while the stick is held', async () => {
  // The team that hunts first.
  const battle = await enterBattle({ quiet: true, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, camp: 2 })
  battle.steer(0)
  await battle.until(() => battle.seat.hero.roleType === RoleType.GHOST)
  await battle.frames(6)
  expect(battle.seat.hero.move).toBeTruthy()
  await battle.leave()
})

it('opens an umbrella beside the teammate whom he is rescuing', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  match.life.hit(mate.hero, 10_000, { caster: mate.hero, cause: {}, radian: 0 })
  await standBy(battle, mate.hero.pos)
  await give(battle, UMBRELLA)
  await battle.wait(800)
  expect(battle.sent('rescue')).toHaveLength(1)
  tap(battle, 'itemIconBox0')
  await battle.wait(1000)
  expect(isUnder(seat.hero, 'STATUS_TYPE_VISIBLE_CAMP')).toBe(true)
  await battle.leave()
})

it('rescues a teammate beside him although another one lies behind a closed door', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const [behind, near] = match.campOf(seat.camp).filter((other) => other !== seat)
  const { middle } = levelDoor(battle).shape
  for (const { hero } of [behind, near]) match.life.hit(hero, 10_000, { caster: hero, cause: {}, radian: 0 })
  await battle.place({ x: middle.x, y: middle.y - 45 }, behind.userID)
  await battle.place({ x: middle.x - 60, y: middle.y + 40 }, near.userID)
  await battle.place({ x: middle.x, y: middle.y + 40 })
  await battle.until(() => battle.sent('rescue').length > 1)
  expect(new Set(battle.sent('rescue').map(({ targetHeroUid }) => targetHeroUid)).size).toBe(2)
  await battle.until(() => battle.heroOf(near.userID).attributeComp.hp > 0)
  expect(battle.heroOf(behind.userID).attributeComp.hp).toBe(0)
  await battle.leave()
})

it.each(['human', 'ghost'] as const)('turns the lamp wheel as the %s', async (as) => {
  const battle = await enterBattle({ as, quiet: true })
  const wheel = battle.match.elements.all.find(({ row }) => row.type === EntitySubType.ElectricGenerator)!
  await standBy(battle, wheel.pos)
  tap(battle, 'commOperationBtn')
  await battle.wait(400)
  expect([battle.sent('sceneHandle').length, battle.tester.sees('progressBar')]).toEqual([1, true])
  await battle.until(() => wheel.status === 0)
  await battle.frames(4)
  expect(battle.tester.sees('progressBar')).toBe(false)
  await battle.leave()
})

it('dives and surfaces by the door button', async () => {
  const battle = await enterBattle({ quiet: true })
  await standBy(battle, { x: 1240, y: 2440 }, 0)
  for (const isUnderWater of [true, false]) {
    tap(battle, 'OperationBtn')
    await battle.wait(1000)
    expect(isUnder(battle.seat.hero, 'STATUS_TYPE_DIVE')).toBe(isUnderWater)
  }
  await battle.leave()
})

it('keeps the ghost from a barred door for as long as its ring shows', async () => {
  const battle = await enterBattle({ as: 'ghost', quiet: true })
  const toasts = watchToasts()
  const door = levelDoor(battle)
  await standBy(battle, door.shape.middle, 50)
  const { hero: caster } = battle.match.seats.find(({ camp }) => camp !== battle.seat.camp)!
  caster.pos = door.shape.middle
  battle.match.doors.lock({ caster, doorId: door.id, cause: {}, radian: 0 }, 3000)
  await battle.wait(1000)
  tap(battle, 'OperationBtn')
  expect([battle.tester.sees('DoorLockCom'), toasts]).toEqual([true, ['该门已被上锁，无法开启']])
  await battle.wait(3000)
  await doubleTap(battle, 'OperationBtn')
  expect([battle.tester.sees('DoorLockCom'), door.isOpen]).toEqual([false, true])
  await battle.leave()
})

it.each([
  ['itemIconBox0', '喝下后的五秒内跑得更快'],
  ['skillIconBox', '灯笼骤然大亮'],
])('explains %s while a finger rests on it', async (button, words) => {
  const battle = await enterBattle({ quiet: true, roleId: 101, itemIds: [POTION] })
  const toasts = watchToasts()
  for (const isStunned of [false, true]) {
    if (isStunned) battle.hero.statusComp.addStatus(805)
    const thumb = finger(battle, button)
    await battle.wait(1200)
    expect(battle.tester.words()).toContain(words)
    thumb.lift()
    await battle.wait(600)
    expect(battle.tester.words()).not.toContain(words)
  }
  expect([battle.sent('useItem'), toasts]).toEqual([[], []])
  await battle.leave()
})

it('uses an item that was pressed just before its cooldown ended', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [POTION] })
  const item = CombatApi.battleProxy.getMyRoleInfo()!.getItemByIndex(CombatDefine.BAG_TYPE_ITEM, 0)!
  for (const cooldown of [5000, 60]) {
    Object.assign(item, { useTime: passedTime(), useCD: passedTime() + cooldown })
    const thumb = finger(battle, 'itemIconBox0')
    await battle.wait(100)
    thumb.lift()
    await battle.frames(2)
    expect(battle.sent('useItem')).toHaveLength(cooldown > 100 ? 0 : 1)
  }
  await battle.leave()
})

it('uses an aimed item after a long look at its description, unless that ends over the cancel area', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [KITE] })
  for (const isCancelled of [true, false]) {
    const thumb = finger(battle, 'itemIconBox0')
    await battle.wait(1200)
    expect(battle.tester.words()).toContain('乘着风向前滑出一段距离')
    if (isCancelled) thumb.moveTo('comWheelCancel')
    await battle.frames(2)
    thumb.lift()
    await battle.wait(400)
    expect(battle.sent('useItem')).toHaveLength(isCancelled ? 0 : 1)
  }
  await battle.leave()
})

it('aims a skill with one finger while others walk and use an item, and casts nothing over the cancel area or by the middle button', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 101, itemIds: [POTION] })
  await battle.place({ x: 900, y: 960 })
  battle.steer(0)
  tap(battle, 'skillIconBox', MIDDLE_BUTTON)
  for (const isCancelled of [true, false]) {
    const thumb = finger(battle, 'skillIconBox')
    thumb.push(Math.PI)
    await battle.frames(6)
    if (isCancelled) tap(battle, 'itemIconBox0')
    if (isCancelled) thumb.moveTo('comWheelCancel')
    thumb.lift()
    await battle.frames(6)
  }
  expect(battle.sent('cast')).toMatchObject([{ radian: expect.closeTo(Math.PI, 1) }])
  expect(battle.sent('useItem')).toHaveLength(1)
  expect([!!battle.seat.hero.move, battle.tester.sees('comWheelCancel')]).toEqual([true, false])
  await battle.leave()
})

it.each(['first', 'last'])('lets two fingers that aim at the same time cancel, also if the %s one begins', async (which) => {
  const battle = await enterBattle({ quiet: true, roleId: 101, itemIds: [KITE] })
  await battle.place({ x: 900, y: 960 })
  const thumbs = ['skillIconBox', 'itemIconBox0'].map((button) => finger(battle, button))
  for (const thumb of thumbs) thumb.push(Math.PI)
  await battle.frames(6)
  for (const thumb of which === 'first' ? thumbs : thumbs.reverse()) {
    thumb.push(Math.PI / 2)
    thumb.moveTo('comWheelCancel')
    thumb.lift()
    await battle.frames(6)
  }
  expect([battle.sent('useItem'), battle.sent('cast'), battle.tester.sees('comWheelCancel')]).toEqual([[], [], false])
  await battle.leave()
})

it('casts an aimed skill whose button was pressed at its corner, and puts the stick away', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 101 })
  await battle.place({ x: 900, y: 960 })
  const thumb = finger(battle, 'skillIconBox', 0, 54)
  await battle.frames(4)
  expect(battle.tester.sees('skillJoystick')).toBe(true)
  thumb.lift()
  await battle.frames(6)
  expect([battle.sent('cast').length, battle.tester.sees('skillJoystick')]).toEqual([1, false])
  await battle.leave()
})

it('neither casts, uses nor drops what was held when the system takes the finger away', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 101, itemIds: [KITE, BANDAGE] })
  await give(battle, KEY, 1)
  for (const [from, pixels] of [
    ['skillIconBox', 60],
    ['itemIconBox0', 60],
    ['itemIconBox1', 300],
    ['key0/bg', 300],
  ] as const) {
    const thumb = finger(battle, from)
    thumb.push(Math.PI, pixels)
    await battle.frames(3)
    thumb.takeAway()
    await battle.wait(400)
  }
  expect(['cast', 'useItem', 'dropItem'].flatMap((operation) => battle.sent(operation))).toEqual([])
  expect([battle.tester.sees('skillJoystick'), battle.tester.sees('comWheelCancel')]).toEqual([false, false])
  await battle.leave()
})

it('keeps an aimed item that is aimed again while it cools down', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [] })
  await give(battle, SPOTLIGHT)
  for (let i = 0; i < 2; i++) {
    const thumb = finger(battle, 'itemIconBox0')
    await battle.wait(300)
    thumb.push(Math.PI, 120)
    await battle.wait(500)
    thumb.lift()
    await battle.wait(1000)
  }
  expect([battle.sent('useItem').length > 0, battle.sent('dropItem')]).toEqual([true, []])
  await battle.leave()
})

it('keeps an item that is aimed while the hero is stunned, tells why it is not thrown, and lets who is down drop it', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [FIREWORK] })
  const { match, seat } = battle
  const toasts = watchToasts()
  const pull = async () => {
    const thumb = finger(battle, 'itemIconBox0')
    await battle.wait(100)
    thumb.push(Math.PI, 120)
    await battle.wait(300)
    thumb.lift()
    await battle.frames(4)
  }
  battle.hero.statusComp.addStatus(STUNNED)
  await pull()
  expect([carried(battle)[0], toasts]).toEqual([FIREWORK, ['无法使用道具!']])
  battle.hero.statusComp.removeStatus(STUNNED)
  match.life.hit(seat.hero, 10_000, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.wait(500)
  expect(carried(battle)[0]).toBe(FIREWORK)
  await pull()
  expect(carried(battle)[0]).toBeUndefined()
  await battle.leave()
})

it('casts no skill whose description was read while it cooled down, and one that was pressed just before that ended', async () => {
  const battle = await enterBattle({ quiet: true, roleId: 102 })
  const skill = battle.hero.skillComp.getSkillInfo(1021)!
  const casts = async (cooldown: number, heldFor: number) => {
    skill.endTime = passedTime() + cooldown
    await battle.frames(2)
    const thumb = finger(battle, 'skillIconBox')
    await battle.wait(heldFor)
    thumb.lift()
    await battle.frames(4)
    return battle.sent('cast').length
  }
  expect([await casts(1500, 2000), await casts(100, 400)]).toEqual([0, 1])
  await battle.leave()
})

it('opens the door although a hint for beginners lies over the button', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [BANDAGE] })
  const { match, seat } = battle
  const door = levelDoor(battle)
  await standBy(battle, door.shape.middle, 50)
  match.life.hit(seat.hero, 300, { caster: seat.hero, cause: {}, radian: 0 })
  await battle.until(() => battle.tester.sees('usePromptUI'))
  tap(battle, 'OperationBtn')
  await battle.wait(400)
  expect(door.isOpen).toBe(true)
  await battle.leave()
})

it('takes a web apart', async () => {
  const battle = await enterBattle({ quiet: true, bots: [301] })
  const { match } = battle
  const ghost = match.seats.find(({ camp }) => camp !== battle.seat.camp)!
  await battle.place({ x: 900, y: 960 }, ghost.userID)
  match.skills.startCoolDowns(ghost.hero, 0)
  expect(match.act(ghost.userID, 'cast', { skillId: 2013, pos: { x: 1000, y: 960 } }).code).toBeFalsy()
  await battle.place({ x: 1095, y: 960 })
  await battle.wait(1000)
  await doubleTap(battle, 'commOperationBtn')
  expect([battle.sent('handleEffect').length, battle.tester.sees('progressBar')]).toEqual([1, true])
  await battle.wait(2200)
  expect([battle.tester.sees('commOperationBtn'), battle.tester.sees('progressBar'), battle.hero.roleActionComp.actionTypeData]).toEqual([false, false, null])
  await battle.leave()
})

it('switches the generator that a teammate has just switched', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const generator = match.elements.all.find(({ row }) => row.type === EntitySubType.ElectricGenerator)!
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  await standBy(battle, generator.pos)
  await battle.place({ x: generator.pos.x + 40, y: generator.pos.y + 40 }, mate.userID)
  match.perform(mate, 'sceneHandle', { uid: generator.uid })
  await battle.wait(3500)
  tap(battle, 'commOperationBtn')
  await battle.wait(3500)
  expect([battle.sent('sceneHandle').length, generator.status]).toEqual([1, 1])
  await battle.leave()
})

it('opens the box that was tapped on the way, although another one is nearer and was touched right after it', async () => {
  const battle = await enterBattle({ quiet: true })
  const { bags, boxes, ground } = battle.match
  const places = [0, 50].map((dx) => ({ x: 960 + dx, y: 1470 }))
  for (const place of places) {
    Object.assign(ground.places, { box: [place] })
    boxes.addBox(EntityType.ItemBox, bags.newItem(rowOf('item', POTION)!))
  }
  const [near, tapped] = places.map((place) => boxes.all.find(({ pos }) => pos === place)!)
  await battle.place({ x: 985, y: 1440 })
  battle.steer(Math.PI)
  await battle.frames(4)
  for (const { uid } of [tapped, near]) {
    const entity = CombatApi.creator.getEntity(uid)!
    entity.displayComp!.content.node.emit(CombatDefine.BOX_ON_CLICK, { entity })
  }
  for (const direction of [0, Math.PI]) {
    battle.steer(direction)
    await battle.wait(170)
  }
  // The button shows that box, so it may be pressed for it too.
  tap(battle, 'openBoxBtn')
  battle.release()
  const isOpening = () => [near, tapped].map(({ opening }) => !!opening)
  await battle.until(() => isOpening().includes(true), 2000)
  expect(isOpening()).toEqual([false, true])
  await battle.leave()
})

it('rescues a teammate although the hero has begun to play with his lantern', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  const longWait = rowLike(RoleActionConfig.inst, battle.hero.roleActionComp.humanTypeData!.norHitAni, { loopTimes: 50 })
  const { attributeComp } = battle.hero
  attributeComp.roleSkinTypeData = Object.assign(Object.create(attributeComp.roleSkinTypeData), {
    standAniIdList: [longWait],
    standAniRandomTimeList: [100, 100],
  })
  await battle.walk(0, 100)
  await battle.wait(1000)
  expect(battle.hero.roleActionComp.isCasual).toBe(true)
  const mate = match.campOf(seat.camp).find((other) => other !== seat)!
  await battle.place({ x: seat.hero.pos.x + 30, y: seat.hero.pos.y }, mate.userID)
  match.life.hit(mate.hero, 10_000, { caster: mate.hero, cause: {}, radian: 0 })
  await battle.wait(1000)
  expect(battle.sent('rescue')).toHaveLength(1)
  await battle.leave()
})

it('closes the altar when its player is hit', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [POTION] })
  const { elements, life } = battle.match
  const altar = elements.all.find(({ row }) => row.type === EntitySubType.GongStation)!
  await standBy(battle, altar.pos)
  tap(battle, 'commOperationBtn')
  await battle.wait(400)
  expect(battle.tester.sees('GongStation')).toBe(true)
  life.hit(battle.seat.hero, 10_000, { caster: battle.seat.hero, cause: {}, radian: 0 })
  await battle.wait(500)
  expect(battle.tester.sees('GongStation')).toBe(false)
  await battle.leave()
})

it('makes an offering at the altar', async () => {
  const battle = await enterBattle({ quiet: true, itemIds: [POTION] })
  const altar = battle.match.elements.all.find(({ row }) => row.type === EntitySubType.GongStation)!
  await standBy(battle, altar.pos)
  tap(battle, 'commOperationBtn')
  await battle.wait(400)
  expect(battle.sent('openGongStation')).toHaveLength(1)
  const [holder] = CombatApi.hud('HUD_HUMAN_CONTROL_UI')!.getChild<FuiComponent>('itemIconBox0').children as FuiComponent[]
  const hasPicture = () => ImageLoaderCom.inside(holder).curTexture !== null
  expect(hasPicture()).toBe(true)
  await battle.tester.tap('GongStation/imgContainer')
  await battle.wait(400)
  expect([battle.sent('pray').length, carried(battle)[0], battle.tester.sees('itemIconBox0'), hasPicture()]).toEqual([1, undefined, true, false])
  await standBy(battle, altar.pos, 300)
  await battle.wait(500)
  expect(battle.tester.sees('GongStation')).toBe(false)
  await battle.leave()
})

it('lights a candle, and not again while it burns', async () => {
  const battle = await enterBattle({ quiet: true })
  const toasts = watchToasts()
  await standBy(battle, battle.match.elements.all.find(({ row }) => row.type === EntitySubType.LaZu)!.pos)
  for (const _ of [1, 2]) {
    tap(battle, 'commOperationBtn')
    await battle.wait(3500)
  }
  expect(toasts).toEqual([expect.stringMatching(/^蜡烛刚被点过，\d+秒后才能再次点燃$/)])
  await battle.leave()
})

it('hides as the ghost, which takes a soul, and shows himself again when he likes', async () => {
  const battle = await enterBattle({ as: 'ghost', roleId: 308, quiet: true })
  const { match, seat } = battle
  match.skills.startCoolDowns(seat.hero, 0)
  await battle.wait(1000)
  const souls = battle.hero.attributeComp.soulNum
  const hides = async () => {
    tap(battle, skillButton(battle, 308_101))
    await battle.wait(1000)
    return isUnder(seat.hero, 'STATUS_TYPE_VISIBLE_CAMP')
  }
  expect.soft([await hides(), await hides()]).toEqual([true, false])
  expect(battle.hero.attributeComp.soulNum).toBe(souls - 1)
  await battle.leave()
})

// The file's last, for it ends the match, and the results stay on the screen.
it('escapes as the last one', async () => {
  const battle = await enterBattle({ quiet: true })
  const { match, seat } = battle
  for (const mate of match.campOf(seat.camp)) if (mate !== seat) match.life.eliminate(mate.hero)
  await battle.until(() => !!match.elements.openEscapeDoor)
  const { pos } = match.elements.openEscapeDoor!
  await standBy(battle, pos, pos.y < 1000 ? 60 : -60)
  await doubleTap(battle, 'commOperationBtn')
  await battle.until(() => match.elements.escape?.seat === seat)
  expect(battle.takeErrors()).toEqual([])
})
