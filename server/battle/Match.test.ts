/** The rules, with persons on all seats. */
import { describe, expect, test } from 'vitest'
import { CustomizeType, GameModeID, RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { Match } from '#server/battle/Match'
import type { Operation } from '#server/battle/operations'
import type { Point } from '#server/battle/points'
import { heading } from '#server/battle/points'
import { isHuman } from '#server/battle/rules/conditions'
import { Settlement } from '#server/battle/Settlement'
import type { Entrant } from '#server/battle/seating'
import { botCard, planOf } from '#server/battle/seating'
import type { Hero, Item } from '#server/battle/state'
import { framesOf, LIFE, STANDARD, STATUS } from '#server/battle/tuning'
import { readRequest } from '#server/requests'
import { rowOf } from '#server/tables'

/** A place on the northern street, with room on all sides. */
const STREET = { x: 1200, y: 960 }
const [ATTACK, KILL] = [2010, 2019]
const [FIREWORK, UMBRELLA, TELEPORT, DISGUISE, CHILL] = [805, 809, 814, 1111, 20_111]
const beside = ({ x, y }: Point, across = 40, down = 0) => ({ x: x + across, y: y + down })

let match: Match
/** By element, the lowest first. */
let humans: Hero[]
let ghost: Hero

/** A running match whose ghost has had his head start. All humans play the same role. */
function begin({ human = 102, ghostRole = 301, battleType = TypeDefine.BATTLE_TYPE_NORMAL } = {}): void {
  const person = (userID: string, camp: number, roleId: number): Entrant => ({ userID, card: { userName: userID }, camp, roleId, isBot: false, itemIds: [801] })
  const entrants = [...['a', 'b', 'c', 'd', 'e'].map((id) => person(id, RoleType.HUMAN, human)), person('ghost', RoleType.GHOST, ghostRole)]
  start(battleType, entrants)
  ;[ghost, ...humans] = [...match.seats].sort((a, b) => a.element - b.element).map(({ hero }) => hero)
  wait(STANDARD.headStart + 300)
}

function start(battleType: number, entrants: Entrant[]): void {
  match = new Match({ ...planOf({ mode: GameModeID.free, battleType }, entrants, 1, 1), quiet: true })
  match.start(1e12)
}

/** Pushes since the last call, without their prefix and without frames. */
function pushed(): [string, Body][] {
  return match.takePushes().flatMap(({ name, body }): [string, Body][] => (name === 'BATTLE_BRO_FRAME' ? [] : [[name.replace('BATTLE_', ''), body]]))
}

const names = (pushes = pushed()) => pushes.map(([name]) => name)
const bodiesOf = (name: string, pushes = pushed()) => pushes.flatMap(([one, body]) => (one === name ? body : []))

function wait(ms: number): [string, Body][] {
  for (let i = 0; i <= framesOf(ms); i++) match.step()
  return pushed()
}

function act(hero: Hero, operation: Operation, body: Body = {}): [string, Body][] {
  match.takePushes()
  expect(match.act(hero.seat.userID, operation, readRequest(body))).toEqual({ code: 0 })
  return pushed()
}

function give({ seat }: Hero, id: number, color = 0): Item {
  const item = match.bags.newItem(rowOf('item', id)!, color)
  match.bags.add(seat, item)
  return item
}

function strike(victim: Hero): [string, Body][] {
  wait(2000)
  ghost.pos = beside(victim.pos, -60)
  return act(ghost, 'cast', { skillId: ATTACK, radian: 0 })
}

function knockDown(victim: Hero): void {
  match.life.hit(victim, 600, { caster: ghost, cause: {}, radian: 0 })
}

/** Puts the hero beside the coffer of that colour, with its key. */
function atCoffer(hero: Hero, color: number): Body {
  const coffer = match.boxes.coffers[color - 1]
  hero.pos = beside(coffer.pos)
  give(hero, 800, color)
  return { boxId: coffer.uid }
}

const elementOf = (type: number) => match.elements.all.find(({ row }) => row.type === type)!

describe('a refusal changes nothing', () => {
  const cases: Record<string, (one: Hero, other: Hero) => [Hero, Operation, Body]> = {
    'too far from a coffer': (one) => {
      const request = atCoffer(one, 1)
      one.pos = beside(one.pos, 90)
      return [one, 'openBox', request]
    },
    'a key of another colour': (one) => {
      const { boxId } = atCoffer(humans[4], 2)
      atCoffer(one, 1)
      one.pos = humans[4].pos
      return [one, 'openBox', { boxId }]
    },
    'a sealed coffer': (one) => {
      match.boxes.seal(match.boxes.coffers[0], 5000, { skillId: 2014 })
      return [one, 'openBox', atCoffer(one, 1)]
    },
    'a coffer that another opens': (one, other) => {
      act(other, 'openBox', atCoffer(other, 1))
      return [one, 'openBox', atCoffer(one, 1)]
    },
    'a downed opener': (one) => {
      knockDown(one)
      return [one, 'openBox', atCoffer(one, 1)]
    },
    'a full bag': (one) => {
      const third = match.bags.newItem(give(one, 800, 1).row, give(one, 800, 2).color)
      match.bags.putDown(third, one.pos)
      return [one, 'pickItem', { itemId: third.uid }]
    },
    "another's item": (one, other) => [one, 'useItem', { itemId: give(other, 802).uid }],
    'a kite of a hero who is held': (one) => {
      match.statuses.give(one, 2011)
      return [one, 'useItem', { itemId: give(one, 815).uid }]
    },
    'a skill that cools down': (one) => {
      strike(one)
      return [ghost, 'cast', { skillId: ATTACK }]
    },
    'a passive skill': (one) => [one, 'cast', { skillId: 1022 }],
    'a kill in the first minute': (one) => {
      knockDown(one)
      ghost.pos = one.pos
      return [ghost, 'cast', { skillId: KILL, targetHeroUid: one.uid }]
    },
    'the kill of the wrong element': (_one, other) => {
      match.statuses.clear(ghost, STATUS.truce)
      knockDown(other)
      ghost.pos = other.pos
      return [ghost, 'cast', { skillId: KILL, targetHeroUid: other.uid }]
    },
    'a rescue by the enemy': (one) => {
      knockDown(one)
      ghost.pos = one.pos
      return [ghost, 'rescue', { targetHeroUid: one.uid }]
    },
    'a door closed on somebody': (one) => {
      const [{ id: doorId, shape }] = match.doors.all
      one.pos = shape.middle
      act(one, 'openDoor', { doorId })
      return [one, 'closeDoor', { doorId }]
    },
    'an escape door that is not open': (one) => {
      one.pos = elementOf(310).pos
      return [one, 'sceneHandle', { uid: elementOf(310).uid }]
    },
    'a running ghost': () => [ghost, 'startRun', {}],
    'a target that is no point': (one) => [one, 'startMove', { target: { x: 'far', y: 1 } }],
    'a slot that is none': (one) => [one, 'moveKey', { sourcePos: 0, targetPos: 2 }],
    'a player who is out': (one) => {
      match.life.eliminate(one)
      return [one, 'stopMove', {}]
    },
  }

  test.each(Object.keys(cases))('%s', (name) => {
    begin()
    const [hero, operation, body] = cases[name](humans[0], humans[1])
    const before = match.snapshot()
    match.takePushes()
    expect(match.act(hero.seat.userID, operation, readRequest(body))).toMatchObject({ code: 1 })
    expect([match.takePushes(), match.snapshot()]).toEqual([[], before])
  })
})

describe('moving', () => {
  test('a hero walks in rounded steps, and stops at his target without a push', () => {
    begin()
    ghost.pos = STREET
    act(ghost, 'startMove', { target: beside(STREET, 30, -40) })
    match.step()
    expect(ghost.pos).toEqual(beside(STREET, 4.89, -6.53))
    expect([wait(1000), ghost.pos]).toEqual([[], beside(STREET, 30, -40)])
  })

  test('a closed door cuts a walk short, also one that closes on the way; a fence only stops the ghost', () => {
    begin()
    const [one, other] = humans
    const [{ id: doorId, shape }] = match.doors.all
    const across = { target: beside(shape.middle, 0, -100) }
    one.pos = other.pos = beside(shape.middle, 0, 100)
    const cut = { target: { x: shape.middle.x, y: shape.bounds.bottom + 10 }, adjustFlag: true }
    expect(act(one, 'startMove', across)).toMatchObject([['BRO_START_MOVE', cut]])
    act(other, 'openDoor', { doorId })
    expect(act(one, 'startMove', across)).toMatchObject([['BRO_START_MOVE', { ...across, adjustFlag: undefined }]])
    expect(act(other, 'closeDoor', { doorId })).toMatchObject([
      ['BRO_CLOSE_DOOR_FINISH', {}],
      ['BRO_START_MOVE', cut],
    ])

    const fence = match.ground.obstacles.find(({ group }) => group === 'table_sp')!.middle
    one.pos = ghost.pos = beside(fence, 0, 50)
    expect([one, ghost].map((hero) => act(hero, 'startMove', { target: beside(fence, 0, -50) })[0][1].adjustFlag)).toEqual([undefined, true])
  })

  test('a client with a wrong position is corrected; a hero who cannot walk gets a move that leads nowhere, and a push when he can', () => {
    begin()
    const [one] = humans
    expect(names(act(one, 'startMove', { pos: beside(one.pos, 201), target: beside(one.pos) }))).toEqual(['BRO_START_MOVE', 'ADJUST_POS'])
    match.statuses.give(one, 2011)
    expect(act(one, 'startMove', { target: beside(one.pos), id: 4 })).toMatchObject([
      ['BRO_START_MOVE', { target: one.pos, id: 4 }],
      ['BRO_STOP_MOVE', {}],
    ])
    expect(names(wait(1500))).toEqual(['CLEAR_STATUS', 'LIMIT_MOVE'])
  })

  test('running costs stamina until none is left', () => {
    begin()
    const [one] = humans
    one.pos = { x: 200, y: STREET.y }
    expect(act(one, 'startRun')).toMatchObject([['ATTRIBS_UPDATE', { power: 606, runState: 1 }]])
    act(one, 'startMove', { target: { x: 2800, y: STREET.y } })
    wait(1000)
    expect(one.pos.x).toBeCloseTo(200 + 280 * 1.054, -1)
    expect(bodiesOf('ATTRIBS_UPDATE', wait(11_200))).toContainEqual({ heroUid: one.uid, runState: 0 })
  })

  test('a diver runs out of air and then of life', () => {
    begin()
    const [one] = humans
    one.pos = match.ground.waters[0].middle
    wait(200)
    expect(act(one, 'dive')).toMatchObject(expect.arrayContaining([['ADD_STATUS', expect.objectContaining({ statusId: 302 })]]))
    expect([bodiesOf('ATTACK', wait(9800)), bodiesOf('ATTACK', wait(1300))]).toMatchObject([[], [{ damage: 60, damageType: 3 }]])
    one.pos = STREET
    wait(4200)
    expect([one.attribs.oxygen, one.attribs.moveSpeed, [...one.statuses.keys()]]).toEqual([100, 200, [1022]])
  })
})

describe('coffers', () => {
  test('a coffer of the own element opens faster, as it does with each loss; an interruption keeps the key', () => {
    begin()
    const [one, other] = humans
    const request = atCoffer(one, 1)
    expect(bodiesOf('OPEN_BOX_SPEED', act(one, 'openBox', request))).toMatchObject([{ progress: 0, speed: 6.5 }])
    expect(bodiesOf('BRO_CANCEL_OPEN_BOX', act(one, 'startMove', { target: one.pos }))).toMatchObject([{ interruptType: 2 }])
    act(one, 'openBox', request)
    wait(10_000)
    match.life.eliminate(other)
    expect(bodiesOf('OPEN_BOX_SPEED')).toMatchObject([{ progress: expect.closeTo(65.4, 0), speed: 7.25 }])
    expect(names(wait(4600))).not.toContain('BRO_OPEN_BOX_FINISH')
    expect(names(wait(300)).join()).toContain('HERO_REMOVE_ITEM,BRO_OPEN_BOX_FINISH')
    expect([one.statuses.has(201_001), one.seat.evaluate]).toEqual([true, { 1: [1, 100] }])
  })

  test.each([
    ['of another element warns the ghost', 2, 1],
    ['of the own element is opened without a warning', 1, 0],
  ])('a coffer %s', (_, color, warnings) => {
    begin()
    act(humans[0], 'openBox', atCoffer(humans[0], color))
    expect(bodiesOf('BRO_MINIMAP_WARN', wait(22_000))).toHaveLength(warnings)
  })

  test('who has the eye for coffers learns of those that his teammates find', () => {
    begin()
    const [one, other] = humans
    one.seat.card.muYanTime = 2e9
    const [{ uid: boxId }] = match.boxes.coffers
    expect(bodiesOf('BOX_COLOR', act(other, 'recordColor', { boxId }))).toContainEqual({ userID: one.seat.userID, boxId })
  })

  test('of two seals on a coffer the longer one counts', () => {
    begin()
    const [coffer] = match.boxes.coffers
    match.boxes.seal(coffer, 15_000, { skillId: 2014 })
    match.boxes.seal(coffer, 8000, { itemId: 813 })
    wait(10_000)
    expect(match.boxes.isSealed(coffer)).toBe(true)
  })

  test('a seal ends an opening, also one from afar', () => {
    begin()
    const [one] = humans
    const itemUid = give(one, 2001).uid
    expect(act(one, 'openBoxByItem', { itemUid })).toMatchObject([
      ['BRO_OPEN_BOX', { isUseItemOpen: true, itemUid }],
      ['OPEN_BOX_SPEED', { speed: 5 }],
    ])
    expect(names(act(ghost, 'cast', { skillId: 2014 }))).toEqual(['PREPARE_CAST'])
    expect(names(wait(1700))).toEqual([
      'CAST',
      'EFFECT_BROKEN_ARRAY_BLOCK',
      'BRO_CANCEL_OPEN_BOX',
      'START_SKILL_BACKSWING',
      'FINISH_SKILL_BACKSWING',
      'OVER_CAST',
    ])
    expect(match.snapshot().boxList[0]).toMatchObject({ blcokType: 'skill', blockSourceId: 2014, openerIds: [] })
  })

  test('the third full one wins the match, for the eliminated too', () => {
    begin()
    match.life.eliminate(humans[4])
    for (const color of [3, 3, 3, 1, 1, 1, 2, 2, 2]) {
      expect(match.outcome).toBeNull()
      act(humans[0], 'openBox', atCoffer(humans[0], color))
      wait(20_000)
    }
    const { completeSafes, teamResult, userData } = new Settlement(match).record()
    expect([completeSafes, teamResult]).toEqual([[2, 0, 1].map((i) => match.boxes.coffers[i].uid), { 1: 1, 2: 2 }])
    expect([humans[0], humans[4], ghost].map(({ seat }) => userData?.[seat.userID])).toMatchObject([
      { result: 1, titleList: [{ id: 1 }, { id: 3, cnt: 9 }] },
      { result: 1, status: 2, titleList: [] },
      { result: 2 },
    ])
    // Nobody is unmatched in what two have done equally often.
    humans[4].seat.evaluate = humans[0].seat.evaluate
    const titles = Object.values(new Settlement(match).record().userData ?? {}).flatMap(({ titleList = [] }) => titleList.map(({ id }) => id))
    expect(titles).toEqual([1])
  })
})

describe('life', () => {
  test('a human is down after two hits and loses his keys; when he is down for the third time he is out', () => {
    begin()
    const [rescuer, victim] = humans
    victim.pos = STREET
    give(victim, 800, 1)
    expect(names(strike(victim)).filter((name) => name !== 'ATTRIBS_UPDATE')).toEqual([
      'CAST',
      'SKILL_HIT_TRAGET',
      'ATTACK',
      'ADD_STATUS',
      'ADD_STATUS',
      'OVER_CAST',
    ])
    expect([victim.attribs, ghost.isHeld]).toMatchObject([{ hp: 300, moveSpeed: 238, runSpeed: 335 }, true])
    rescuer.pos = beside(STREET, 130)
    for (const timesRescued of [1, 2]) {
      strike(victim)
      expect([victim.attribs.moveSpeed, match.bags.onGround.length]).toEqual([50, 1])
      const [{ startTime, finishTime }] = bodiesOf('BRO_RESCUE_START', act(rescuer, 'rescue', { targetHeroUid: String(victim.uid) }))
      expect(act(rescuer, 'rescue', { targetHeroUid: victim.uid })).toEqual([])
      // Metal restrains wood.
      expect(finishTime - startTime).toBe(13_000)
      expect(bodiesOf('BRO_REVIVE', wait(13_000))).toEqual([{ heroUid: victim.uid, beRescueCount: timesRescued, hp: 300 }])
    }
    expect(bodiesOf('USER_GAME_OVER', strike(victim))).toEqual([{ userID: victim.seat.userID, attackUserID: 'ghost', overDamag: 1 }])
  })

  test('a hit misses heroes behind the ghost, and a shield blocks one hit', () => {
    begin({ human: 105 })
    const [one] = humans
    ghost.pos = STREET
    one.pos = beside(STREET, -60)
    expect(bodiesOf('SKILL_HIT_TRAGET', act(ghost, 'cast', { skillId: ATTACK, radian: 0 }))).toMatchObject([{ targetHeroUids: [] }])
    act(one, 'cast', { skillId: 1051 })
    const pushes = strike(one)
    expect([bodiesOf('ATTACK', pushes), bodiesOf('CLEAR_STATUS', pushes), one.attribs.hp]).toMatchObject([
      [{ damage: 0 }],
      [{ params: { isBreak: true } }],
      600,
    ])
  })

  test('after the first minute the ghost kills in the order of the elements; the last human may escape', () => {
    begin()
    const last = humans.pop()!
    wait(60_000 - STANDARD.headStart)
    for (const victim of humans) {
      knockDown(victim)
      wait(800)
      ghost.pos = victim.pos
      const told = names(act(ghost, 'cast', { skillId: KILL, targetHeroUid: victim.uid }))
      expect(told.filter((name) => /CAST|JUDGE|GAME_OVER/.test(name))).toEqual(['CAST', 'JUDGE', 'USER_GAME_OVER', 'OVER_CAST'])
    }
    const [{ uid }] = bodiesOf('BRO_SCENE_ELEMENT_UPDATE', wait(20_000))
    last.pos = match.elements.openEscapeDoor!.pos
    act(last, 'sceneHandle', { uid })
    wait(6000)
    expect(new Settlement(match).record()).toMatchObject({ teamResult: { 1: 2, 2: 1 }, userData: { [last.seat.userID]: { result: 1, openEscapeDoor: uid } } })
  })
})

test('whom the ghost downs as the last in play is eliminated, too', () => {
  begin()
  const [last, ...others] = humans
  for (const one of others) match.life.eliminate(one, ghost.seat)
  knockDown(last)
  match.step()
  expect([ghost.seat.eliminations, match.outcome?.winners]).toEqual([5, [ghost.seat]])
})

describe('skills and items', () => {
  test('a wind-up that a move breaks costs no cool-down', () => {
    begin()
    const [one] = humans
    one.attribs.hp = 100
    act(one, 'cast', { skillId: 1021 })
    expect(names(act(one, 'startMove', { target: beside(one.pos) }))).toEqual(['CANCEL_PREPARE_SKILL', 'BRO_START_MOVE'])
    act(one, 'cast', { skillId: 1021 })
    expect([names(wait(800)), one.attribs.hp]).toEqual([['CAST', 'ATTRIBS_UPDATE', 'OVER_CAST'], 200])
  })

  test('a shot stops and slows its target, in layers; a web stays where it was aimed, and can be dismantled', () => {
    begin()
    const [one, other] = humans
    ghost.pos = STREET
    one.pos = beside(STREET, 300)
    act(ghost, 'cast', { skillId: 2011, radian: 0 })
    expect(names(wait(400)).filter((name) => /EFFECT|STATUS/.test(name) && name !== 'UPDATE_EFFECT')).toEqual([
      'EFFECT_CRASH',
      'ADD_STATUS',
      'ADD_STATUS',
      'REMOVE_EFFECT',
    ])
    expect(ghost.seat.evaluate).toEqual({ 12: [1, 10] })
    const [web] = bodiesOf('CREATE_EFFECT', act(ghost, 'cast', { skillId: 2013, pos: beside(STREET, -999) }))
    expect(web.pos).toEqual(beside(STREET, -360))
    other.pos = beside(web.pos, 100)
    act(other, 'handleEffect', { effectUid: web.effectUid })
    one.pos = web.pos
    const pushes = wait(0)
    expect([bodiesOf('UPDATE_STATUS', pushes), names(pushes).filter((name) => name.endsWith('EFFECT'))]).toMatchObject([
      [{ params: { floor: 2 } }],
      ['INTERRUPT_HANDLE_EFFECT', 'REMOVE_EFFECT'],
    ])
  })

  test('a shot ends at a tree, and a firework that lands in one stuns all around it', () => {
    begin()
    const tree = { x: 780, y: 740 }
    ghost.pos = beside(tree, -120)
    const hits = [beside(tree, 120), beside(ghost.pos, 0, 240)].map((place) => {
      humans[0].pos = place
      act(ghost, 'cast', { skillId: 2011, radian: heading(ghost.pos, place) })
      return bodiesOf('EFFECT_CRASH', wait(20_000)).length
    })
    expect(hits).toEqual([0, 1])
    act(humans[0], 'useItem', { itemId: give(humans[0], FIREWORK).uid, pos: beside(tree, 5) })
    wait(300)
    expect(ghost.statuses.has(FIREWORK)).toBe(true)
  })

  test('a dash slides and a blink jumps as far as the way is clear', () => {
    begin({ ghostRole: 308 })
    ghost.pos = { x: 300, y: STREET.y + 60 }
    const [{ params }] = bodiesOf('ADD_STATUS', act(ghost, 'cast', { skillId: 308_201, radian: Math.PI }))
    expect([params.terminus, names(wait(1000)).at(-1), ghost.pos]).toEqual([{ x: 54, y: ghost.pos.y }, 'LIMIT_MOVE', params.terminus])
    expect(bodiesOf('FLASH_POS', act(ghost, 'cast', { skillId: 308_501, pos: beside(ghost.pos, 999) }))).toMatchObject([{ pos: { x: 504 } }])
  })

  test.each([
    ['its second stage', 308_102],
    ['an attack', ATTACK],
    ['a kill', KILL],
  ])('hiding takes a soul, and %s ends it', (_way, skillId) => {
    begin({ ghostRole: 308 })
    const [one] = humans
    match.statuses.clear(ghost, STATUS.truce)
    knockDown(one)
    ghost.pos = one.pos
    expect(match.act('ghost', 'cast', { skillId: 308_102 }).code).toBe(1)
    const begun = act(ghost, 'cast', { skillId: 308_101 })
    expect([bodiesOf('UPDATE_SKILL', begun), ghost.attribs.soul]).toMatchObject([[{ skillId: 308_101, status: 1 }], 1])
    wait(1000)
    const ended = act(ghost, 'cast', { skillId })
    expect([bodiesOf('CLEAR_STATUS', ended)[0], bodiesOf('UPDATE_SKILL', ended)]).toMatchObject([{ statusId: 308_101 }, [{ skillId: 308_101, status: 0 }]])
    wait(25_000)
    expect(ghost.attribs.soul).toBe(2)
  })

  test('whoever is in a closed door when his hiding ends is put beside it, because he could not walk out', () => {
    begin({ ghostRole: 308 })
    const [{ shape }] = match.doors.all
    act(ghost, 'cast', { skillId: 308_101 })
    ghost.pos = shape.middle
    wait(6000)
    expect(ghost.pos).toEqual({ x: shape.middle.x, y: shape.bounds.bottom + ghost.radius })
  })

  test('a blink leads to the other side of a wall', () => {
    begin({ ghostRole: 308 })
    const behind = { x: 560, y: 1300 }
    ghost.pos = beside(behind, -120)
    expect(match.lines.isOpen(ghost.pos, behind)).toBe(false)
    act(ghost, 'cast', { skillId: 308_501, pos: behind })
    expect(ghost.pos).toEqual(behind)
  })

  test('spilt wax slows heroes who step on it; the cold wave freezes all around; the nearest human whom nothing hides is found at any distance', () => {
    begin({ ghostRole: 302 })
    const [one, other, ...others] = humans
    for (const hero of others) hero.pos = beside(STREET, -2000, 800)
    ;[ghost.pos, one.pos, other.pos] = [STREET, beside(STREET, 200), beside(STREET, 900)]
    act(ghost, 'cast', { skillId: 302_101, pos: one.pos })
    expect(bodiesOf('ATTRIBS_UPDATE', wait(0))).toEqual([{ heroUid: one.uid, moveSpeed: 80, runSpeed: 100 }])
    // He stays in it.
    expect(bodiesOf('ADD_STATUS', wait(5000))).toMatchObject([{ targetUid: one.uid, statusId: 302_101 }])
    act(ghost, 'cast', { skillId: 302_201 })
    expect(bodiesOf('ADD_STATUS', wait(1000))).toMatchObject([{ targetUid: one.uid, statusId: 302_201 }])
    wait(600)
    one.pos = beside(STREET, -1000)
    expect(bodiesOf('BRO_MINIMAP_SHOW_HERO', act(ghost, 'cast', { skillId: 302_301 }))).toMatchObject([{ showUid: other.uid }])
    wait(40_000)
    match.statuses.give(other, UMBRELLA)
    expect(bodiesOf('BRO_MINIMAP_SHOW_HERO', act(ghost, 'cast', { skillId: 302_301 }))).toMatchObject([{ showUid: one.uid }])
  })

  test('a ghost can go elsewhere by an item while he still stands after a hit', () => {
    begin()
    humans[0].pos = beside(STREET, 300)
    strike(humans[0])
    act(ghost, 'useItem', { itemId: give(ghost, TELEPORT).uid, pos: STREET })
    expect(ghost.pos).toEqual(STREET)
  })

  test('a charged item fires when its button is released, and cools down between its uses', () => {
    begin()
    const [one] = humans
    const itemId = give(one, 806).uid
    ;[one.pos, ghost.pos] = [STREET, beside(STREET, 500)]
    act(one, 'useItem', { itemId })
    expect(names(wait(10_000))).toContain('CANCEL_ITEM_ENERGY_STORAGE')
    act(one, 'useItem', { itemId })
    expect(names(act(one, 'finishEnergyStorageItem', { radian: 0 }))).toEqual([
      'USE_ITEM',
      'ADD_STATUS',
      'EVALUATE',
      'USER_ATTRIB_UPDATE',
      'BEGIN_ITEM_BACKWARD',
      'HERO_UPDATE_ITEM',
    ])
    expect(match.act(one.seat.userID, 'useItem', { itemId }).code).toBe(1)
  })

  test('who has looked into the boxes around him still knows what is in them after a reconnect', () => {
    begin()
    const [one, other] = humans
    const { uid, pos } = match.boxes.all.find(({ content }) => content)!
    one.pos = pos
    const [{ showInfo }] = bodiesOf('BRO_ITEM_PRE_SHOW', act(one, 'useItem', { itemId: give(one, 816).uid }))
    const knownTo = ({ seat }: Hero) => match.snapshot(seat).boxList.find(({ boxId }) => boxId === uid)?.preItems
    expect(showInfo).toContainEqual({ boxUid: uid, ...knownTo(one) })
    expect(knownTo(other)).toBeUndefined()
  })

  test('a locked door pushes out heroes who stand in it, and opens only for its own camp', () => {
    begin()
    const [one] = humans
    const [{ id: doorId, shape }] = match.doors.all
    one.pos = ghost.pos = beside(shape.middle, 0, 1)
    act(one, 'openDoor', { doorId })
    act(one, 'useItem', { itemId: give(one, 807).uid, doorId })
    expect([one.pos.y, match.act('ghost', 'openDoor', { doorId }).code]).toEqual([shape.bounds.bottom + 10, 1])
    expect(names(act(one, 'openDoor', { doorId }))).toEqual(['EFFECT_CLEAR_DOOR_BAN', 'BOR_OPEN_DOOR_FINISH'])
  })

  test('a double walks on its own and disappears at the first hit', () => {
    begin()
    const [one] = humans
    one.pos = STREET
    match.statuses.give(one, CHILL)
    wait(19_500)
    const [{ uid }] = bodiesOf('CREATE_HERO', act(one, 'useItem', { itemId: give(one, 810).uid, radian: 0 }))
    const double = match.heroes.find(uid)!
    const chilled = () => [one, double].map(({ statuses }) => statuses.has(CHILL))
    expect(chilled()).toEqual([true, true])
    wait(1000)
    expect(chilled()).toEqual([false, false])
    match.moves.stop(double)
    strike(double)
    expect([bodiesOf('REMOVE_HERO', wait(100)), one.attribs.hp]).toEqual([[{ heroUid: uid }], 600])
  })

  test('an altar takes an item and then cools down; the generator switches the lamps; a coffin gives what its list promises', () => {
    begin()
    const [one] = humans
    const { uid, pos } = elementOf(302)
    // With code 1 the client would say that he has nothing to offer.
    expect(match.act(one.seat.userID, 'openGongStation', { uid })).toMatchObject({ code: 3 })
    one.pos = beside(pos, 0, 50)
    expect(names(act(one, 'pray', { uid, itemUid: give(one, 802).uid }))).toEqual([
      'HERO_REMOVE_ITEM',
      'ADD_STATUS',
      'ATTRIBS_UPDATE',
      'BRO_GONG_STATION_EVENT',
    ])
    expect(match.act(one.seat.userID, 'openGongStation', { uid })).toEqual({ code: 2, errMsg: '30000' })
    ghost.pos = elementOf(304).pos
    act(ghost, 'sceneHandle', { uid: elementOf(304).uid })
    expect(bodiesOf('BRO_SCENE_ELEMENT_UPDATE', wait(3000)).map(({ status }) => status)).toEqual(Array(9).fill(0))
    one.pos = beside(elementOf(307).pos, 0, 50)
    act(one, 'sceneHandle', { uid: elementOf(307).uid })
    const [{ dropData }] = bodiesOf('BRO_SCENE_ELEMENT_UPDATE', wait(3000))
    expect(match.bags.itemsOf(one.seat, 'item').map(({ row }) => row.id)).toContain(dropData?.dropItemIdList[0])
  })
})

test('a sticker that a player has chosen for the start shows itself then', () => {
  const useCustomize = { [CustomizeType.sticker]: { [RoleType.HUMAN]: { 11: 2 } } }
  start(TypeDefine.BATTLE_TYPE_NORMAL, [{ userID: 'me', card: { useCustomize }, camp: RoleType.HUMAN, isBot: false }])
  expect(bodiesOf('BRO_STICKER', wait(1000))).toEqual([{ userID: 'me', stickerId: 2 }])
})

test('in a hunt, a player shows the stickers that he has chosen as a human', () => {
  const useCustomize = { [CustomizeType.sticker]: { [RoleType.HUMAN]: { 1: 3 } } }
  start(TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, [{ userID: 'me', card: { useCustomize }, camp: 1, isBot: false }])
  expect(bodiesOf('BRO_STICKER', act(match.seatOf('me')!.hero, 'useSticker', { customizeID: 3 }))).toEqual([{ userID: 'me', stickerId: 3 }])
})

test('messages reach the players for whom they are meant, also from a player who is out', () => {
  begin()
  match.life.eliminate(match.seats[0].hero)
  const told = (operation: Operation, body: Body) => {
    match.takePushes()
    match.act('a', operation, body)
    return match.takePushes().map(({ name, to }) => `${name} ${to ?? 'all'}`)
  }
  expect(told('broadcastMinimap', { type: 1, camp: 2, x: 1, y: 2 })).toEqual(['BATTLE_BRO_MINIMAP a,b,c,d,e'])
  expect(told('behaviorLike', { userID: 'b' })).toEqual(['BATTLE_BRO_BEHAVIOR_LIKE all'])
  expect(told('ping', { ping: 40, frameID: 3, color: 0 })).toEqual(['BATTLE_BRO_USER_PING record'])
  expect([told('behaviorLike', { userID: 'a' }), told('useSticker', { customizeID: -1 })]).toEqual([[], []])
  told('shieldVoice', { shieldUserID: 'b', flag: true })
  told('changeVoiceStatus', { voiceType: 'microphone', status: 2 })
  expect(match.snapshot().userList[0]).toMatchObject({ shieldList: ['b'], microphoneStatus: 2 })
})

describe('other kinds of battle', () => {
  const person = (camp: number): Entrant => ({ userID: 'me', card: {}, camp, isBot: false })

  test('a bot plays for an idle person until he is back', () => {
    start(TypeDefine.BATTLE_TYPE_NORMAL, [person(RoleType.GHOST)])
    match.quiet = false
    const { hero } = match.seatOf('me')!
    expect(bodiesOf('ILLEGAL_WARNING', wait(44_000))).toMatchObject([{ button: '我还在' }])
    expect(names(act(hero, 'closeAiTakeOver'))).toEqual([])
    expect(names(wait(34_000))).not.toContain('ILLEGAL_WARNING')
    expect(bodiesOf('ILLEGAL_WARNING', wait(12_000))).toMatchObject([{ button: '我还在' }, { button: '我回来了' }])
    expect([!!hero.move, match.act('me', 'stopMove').code]).toEqual([true, 1])
    expect(names(act(hero, 'closeAiTakeOver'))).toEqual(['BRO_STOP_MOVE', 'USER_ATTRIB_UPDATE'])
  })

  test('whoever was cut off plays on when he is back; whoever had done nothing before is still asked', () => {
    start(TypeDefine.BATTLE_TYPE_NORMAL, [person(RoleType.GHOST)])
    match.quiet = false
    const seat = match.seatOf('me')!
    const isTakenOver = [1000, 50_000].flatMap((idle) => {
      wait(idle)
      match.takeOver.onDisconnect(seat)
      wait(50_000)
      // His new connection is lost, too.
      match.takeOver.onDisconnect(seat)
      const whileAway = seat.isTakenOver
      match.takeOver.onReconnect(seat)
      return [whileAway, seat.isTakenOver]
    })
    expect(isTakenOver).toEqual([true, false, true, true])
  })

  test('players who hide, wait for help or for the ghost to go, or talk do not count as idle', () => {
    const isLeftAlone = (meanwhile: (hero: Hero) => void, battleType = TypeDefine.BATTLE_TYPE_NORMAL) => {
      start(battleType, [person(RoleType.HUMAN)])
      const { hero, userID } = match.seatOf('me')!
      // Without a ghost who finds him, and without friends who help him up.
      for (const seat of match.seats) if (seat.userID !== userID) seat.overTime = 0
      match.quiet = false
      for (let i = 0; i < 5; i++) {
        meanwhile(hero)
        if (names(wait(10_000)).includes('ILLEGAL_WARNING')) return false
      }
      return true
    }
    const ways: [string, (hero: Hero) => void, battleType?: number][] = [
      ['in grass', (hero) => Object.assign(hero, { pos: match.ground.grass[0].middle })],
      ['disguised', (hero) => Object.assign(hero, { skinId: 11911 })],
      ['near the ghost', (hero) => Object.assign(match.seats.at(-1)!.hero, { pos: beside(hero.pos, 450) })],
      ['down', (hero) => Object.assign(hero.attribs, { hp: 0 })],
      ['chatting', () => void match.act('me', 'useSticker', {})],
      ['hiding in a hunt', () => {}, TypeDefine.BATTLE_TYPE_BATTLE_HUNTING],
      ['standing', () => {}],
      ['only seeing things', () => void match.act('me', 'knowFiveElem', { userID: 'AI1' })],
    ]
    const isPlay = ways.filter(([, meanwhile, battleType]) => isLeftAlone(meanwhile, battleType)).map(([way]) => way)
    expect(isPlay).toEqual(['in grass', 'disguised', 'near the ghost', 'down', 'chatting', 'hiding in a hunt'])
  })

  test('in a custom room the voice chat takes nobody for a teammate of the other camp', () => {
    const members = [RoleType.HUMAN, RoleType.GHOST].map((camp) => ({ ...person(camp), userID: `${camp}`, card: { roomID: 7 } }))
    const teamsIn = (mode: GameModeID) => {
      const { userList } = new Match(planOf({ mode, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, members, 1, 1)).snapshot()
      return userList.flatMap(({ roomID }) => roomID || [])
    }
    expect([teamsIn(GameModeID.free), teamsIn(GameModeID.customRoom)]).toEqual([[7, 7], []])
  })

  test('bots play as well as the persons whom they meet, by the stars that these have on their side', () => {
    const levelAgainst = (...stars: number[]) => {
      const persons = stars.map((ghostStar, i) => ({ ...person(i + 1), card: { modeData: { [GameModeID.free]: { ghostStar, humanStar: 99 } } } }))
      return planOf({ mode: GameModeID.hunting, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING }, persons, 1, 1).seats.at(-1)!.botLevel
    }
    expect([levelAgainst(14), levelAgainst(15), levelAgainst(300), levelAgainst(0, 60), levelAgainst()]).toEqual([1, 2, 4, 3, undefined])
    // The results of a custom room call them by that level.
    const owner = { ...person(RoleType.HUMAN), card: { modeData: { [GameModeID.free]: { humanStar: 300 } } } }
    const customRoom = new Match(planOf({ mode: GameModeID.customRoom, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, [owner], 1, 1))
    expect(new Settlement(customRoom).record().userData).toMatchObject({ me: { aiLevel: 0 }, AI1: { aiLevel: 4 } })
  })

  test('the humans whom a ghost meets get better one after the other, on his way up the free mode', () => {
    const strengthAgainst = (ghostStar: number) => {
      const ghost = { ...person(RoleType.GHOST), card: { modeData: { [GameModeID.free]: { ghostStar } } } }
      const { seats } = planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, [ghost], 1, 1)
      return seats.reduce((sum, { isBot, botLevel = 0 }) => sum + (isBot ? botLevel : 0), 0)
    }
    const strengths = Array.from({ length: 70 }, (_, star) => strengthAgainst(star))
    const steps = strengths.slice(1).map((strength, i) => strength - strengths[i])
    expect([strengths[14], strengths[69], Math.min(...steps), Math.max(...steps)]).toEqual([5, 20, 0, 1])
  })

  test('no two players of a match have the same name, also if the room has brought bots', () => {
    const robots = [3, 2].map((number) => ({ ...person(RoleType.HUMAN), userID: `AI${number}`, card: botCard(number) }))
    const { seats } = planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NORMAL }, robots, 1, 1)
    expect(new Set(seats.map(({ card }) => card.userName)).size).toBe(6)
  })

  test('a novice finds his key, which counts for his first task, and gets a hint who can be killed next', () => {
    start(TypeDefine.BATTLE_TYPE_NOVICEHUMAN, [person(RoleType.HUMAN)])
    const { hero, element } = match.seatOf('me')!
    const [gift] = match.snapshot().itemList
    expect([gift.color, gift.tyroItem, match.seats.at(-1)?.botLevel]).toEqual([element, true, 1])
    const [{ battleTasks }] = bodiesOf('UPDATE_BATTLE_TASK', act(hero, 'pickItem', { itemId: gift.uid }))
    expect(battleTasks.map(({ cnt }: Body) => cnt)).toEqual([1, 0, 0])
    match.seats.at(-1)!.hero.pos = hero.pos
    expect(bodiesOf('NEW_PLAYER_RULE_HINT', wait(1000))).toEqual([{ id: 52 }])
    const elements = Array.from({ length: 20 }, (_, seed) => {
      const plan = planOf({ mode: GameModeID.free, battleType: TypeDefine.BATTLE_TYPE_NOVICEHUMAN }, [person(RoleType.HUMAN)], 1, seed)
      return new Match(plan).seatOf('me')!.element
    })
    // Metal can be killed at the first fall.
    expect([...new Set(elements)].sort()).toEqual([2, 3, 4, 5])

    // Somebody goes out before his turn, by his third fall.
    const [metal, , , fire] = match.seats.filter(({ element }) => element).sort((a, b) => a.element - b.element)
    ghost = match.seats.at(-1)!.hero
    fire.hero.timesRescued = 2
    knockDown(fire.hero)
    expect(bodiesOf('NEW_PLAYER_RULE_HINT')).toMatchObject([{ fiveElemId: metal.element, userID: fire.userID }])
  })

  test('in the battleground a rescue stops the time of a downed player, and there is no fog in the safe rooms', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_GROUND, [person(1)])
    const [me, mate, enemy, enemyMate] = match.seats.map(({ hero }) => hero)
    ghost = enemy
    wait(0)
    knockDown(mate)
    const [{ dieTime }] = bodiesOf('BRO_DIE_TIME')
    act(me, 'rescue', { targetHeroUid: mate.uid })
    wait(5000)
    expect(bodiesOf('BRO_DIE_TIME', act(me, 'startMove', { target: me.pos }))).toMatchObject([{ dieTime: expect.closeTo(dieTime + 5000, -3) }])
    const [{ safeRooms }] = bodiesOf('SAFE_ROOM', wait(11_000))
    act(me, 'stopMove')
    me.pos = match.ground.rooms.find(({ props }) => props.roomID === safeRooms[0])!.middle
    enemyMate.attribs.hp = enemy.attribs.hp = 30
    wait(20_000)
    expect([me.attribs.hp, mate.seat.overTime !== null, match.mode.teamRank, match.mode.dismissed]).toEqual([600, true, { 2: 6 }, [enemy.seat, enemyMate.seat]])
  })

  test('in the fog the time of a downed player runs twice as fast', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_GROUND, [person(1)])
    const [, mate, enemy] = match.seats.map(({ hero }) => hero)
    ghost = enemy
    wait(30_100)
    knockDown(mate)
    const inFog = bodiesOf('ATTRIBS_UPDATE', wait(14_500)).filter((body: Body) => body.duWuFrame)
    expect(inFog.at(-1)).toMatchObject({ heroUid: mate.uid, duWuFrame: 420 })
    expect(mate.seat.overTime).toBeNull()
    wait(1000)
    expect(mate.seat.overTime).not.toBeNull()
  })

  test('the results of a battleground tell how each player went out, and the fog is named for its victims', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_GROUND, [person(1)])
    const [one, mate, enemy] = match.seats
    match.life.eliminate(one.hero)
    match.life.eliminate(mate.hero, enemy)
    expect(bodiesOf('USER_GAME_OVER')).toMatchObject([
      { attackUserID: '', overDamag: 2 },
      { attackUserID: enemy.userID, overDamag: 1 },
    ])
    const { userData = {} } = new Settlement(match).record()
    expect([one, mate, enemy].map(({ userID }) => userData[userID].outType)).toEqual([2, 1, 0])
  })

  test('in hunting the teams take turns, and a round ends early when all hiders are out', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, [{ ...person(1), roleId: 308 }])
    const sides = () => match.seats.map(({ hero }) => hero.roleType).join('')
    expect(sides()).toBe('111111')
    expect(
      names(wait(15_000))
        .filter((name) => /HERO|USER_ATTRIB/.test(name))
        .slice(0, 3),
    ).toEqual(['USER_ATTRIB_UPDATE', 'CREATE_HERO', 'REMOVE_HERO'])
    // The order of the teams is drawn.
    expect(sides()).toBe('112211')
    const [hunter] = match.seats.filter(({ hero }) => hero.roleType === RoleType.GHOST)
    ghost = hunter.hero
    for (let downs = 0; downs < 3; downs++) {
      for (const { hero } of match.seats) if (hero.roleType === RoleType.HUMAN) knockDown(hero)
      expect(names(wait(5000))).not.toContain('USER_GAME_OVER')
    }
    expect([sides(), match.mode.summaryOf(hunter).roundScores]).toEqual(['221111', [{ score: 12 * 70, roleType: RoleType.GHOST }]])
    expect(match.seatOf('me')!.hero.role.id).toBe(308)
  })

  test('in hunting, whoever goes on hiding keeps his disguise and what he has found, and hunters have neither', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, [person(1)])
    wait(0)
    for (const { hero } of match.seats) {
      give(hero, UMBRELLA)
      match.statuses.give(hero, DISGUISE)
    }
    wait(5000)
    const has = match.seats.map(({ hero, bags }) => [hero.roleType, hero.statuses.has(DISGUISE), bags.item.some(Boolean)].join())
    expect([...new Set(has)].sort()).toEqual(['1,true,true', '2,false,false'])
  })

  test('in hunting, whoever lies when a round ends hides on where he is, with what he has found, and nobody is shown his place', () => {
    start(TypeDefine.BATTLE_TYPE_BATTLE_HUNTING, [person(1)])
    wait(15_000)
    ghost = match.seats.find(({ hero }) => !isHuman(hero))!.hero
    const hiders = match.seats.filter(({ hero }) => isHuman(hero))
    for (const { hero } of hiders) {
      hero.timesRescued = LIFE.maxRescues
      give(hero, UMBRELLA)
      knockDown(hero)
    }
    const places = hiders.map(({ hero }) => hero.pos)
    expect(names(wait(5000))).not.toContain('BRO_REVIVE')
    const hidesOn = hiders.map(({ hero, bags }, i) => isHuman(hero) && [hero.attribs.hp, hero.pos === places[i], bags.item.some(Boolean)].join())
    expect(hidesOn.filter(Boolean)).toEqual(['600,true,true', '600,true,true'])
  })
})
