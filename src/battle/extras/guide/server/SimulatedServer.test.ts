/** The rules on a hero of plain records, with the rows of the two lessons. */

import { beforeEach, describe, expect, test } from 'vitest'
import { GuideClientBattleComp } from '#battle/comps/GuideClientBattleComp'
import type { World } from '#battle/extras/guide/server/PushRows'
import { SimulatedServer } from '#battle/extras/guide/server/SimulatedServer'
import { BattleServerRoute } from '#common/define/BattleServerRoute'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { answers } from '#content/tutorials/answers'
import { humanLesson, Skill, Status } from '#content/tutorials/cast'

/**
 * The `skill` lookup below adds the id to each entry; an id that isn't listed here gives
 * undefined.
 */
const SKILLS: Record<number, object | undefined> = {
  [Skill.attack]: { skillType: TypeDefine.SKILL_TYPE_ATTACK, distance: 260, CD: 2000, selectArg: { angles: [-50, 50] } },
  [Skill.stealth]: { CD: 20_000, nextUseTimes: [6000], nextSkillIdList: [Skill.appear] },
  [Skill.appear]: { CD: 0 },
  [Skill.dash]: { CD: 12_000, singingTime: 0, distance: 400 * TypeDefine.TABLE_UNITS },
}

/**
 * Both pairs of coordinates are kept equal, so a test can give one pair whichever of the two the
 * rules read.
 */
const place = (x: number, y: number) => ({ x, y, sceneX: x, sceneY: y })
const human = (key: string, x: number, y: number) => ({
  key,
  ownerBattleUserId: key,
  positionComp: place(x, y),
  attributeComp: { hp: 600, remainRescueCount: 2 },
})

/**
 * Builds a new world, state and server on each call, so that no test sees the stamina, souls or
 * open requests of another. The world is a stub: it logs what the server pushes, and tests change
 * its fields to set a scene.
 */
function battleOf(guideType: RoleType) {
  const pushes: [name: string, body: Record<string, unknown>][] = []
  const state = new GuideClientBattleComp()
  const hero = {
    key: '1000',
    positionComp: place(0, 0),
    attributeComp: { power: 100, maxPower: 100, soulNum: 2, soulMax: 2 },
    roleMoveComp: { isMove: false, getRealTargetPos: (_from: object, to: object) => to },
    displayComp: { unflagAngleBool() {} },
    skillComp: {},
  }
  const box = { key: String(humanLesson.keyBox.boxId), boxComp: { progress: 0 } }
  const world = {
    userId: '77',
    hero,
    passedTime: 1000,
    standing: [] as object[],
    torch: { useCnt: 1 },
    // A key without a row for this role gives null, and a push that needs the row is then left
    // out. The expected lists below therefore depend on which rows the lessons have.
    row: (key: string) => answers.find((row) => row.id === key && row.guideType === guideType) ?? null,
    skill: (id: number) => SKILLS[id] && { id, ...SKILLS[id] },
    entity: (): object => box,
    humans: (): object[] => world.standing,
    humansInPlay: () => [],
    bagItem: (): object => world.torch,
    emit(name: string, body: Record<string, unknown>) {
      if (name !== 'BATTLE_BRO_FRAME') pushes.push([name.replace('BATTLE_', ''), body])
      // The rules read the stamina from the hero's record, so the pushed values must be written
      // back. Otherwise the power would stay at 100 after a start, and `updatePower` would return
      // early because it equals the maximum.
      if (name === 'BATTLE_ATTRIBS_UPDATE' && body.heroUid === hero.key) Object.assign(hero.attributeComp, body)
    },
    notify() {},
    later() {},
  }
  const server = new SimulatedServer(world as unknown as World, state)
  /** Gives the names of what is pushed meanwhile. */
  const pass = (ms: number) => {
    // The clock moves before the update, so a time that falls exactly on the end of the pass
    // already counts as reached.
    const before = pushes.length
    world.passedTime += ms
    server.update(ms)
    return pushes.slice(before).map(([name]) => name)
  }
  // A request is answered at the very end of an update, after the timed checks. What it starts can
  // therefore go on only in the next `pass`, even if that one takes 0 ms.
  const ask = (route: string, request: object = {}) => {
    state.addRequestData(route, request)
    return pass(0)
  }
  const last = (name: string) => pushes.filter(([one]) => one === name).at(-1)?.[1]
  return { world, hero, box, state, pass, ask, last }
}

let battle: ReturnType<typeof battleOf>

describe('a human', () => {
  beforeEach(() => {
    battle = battleOf(RoleType.HUMAN)
  })

  test('pays for the start of a run, runs until his breath is gone, and gets it back slowly', () => {
    const { ask, pass, hero } = battle
    ask(BattleServerRoute.startRun)
    expect(hero.attributeComp).toMatchObject({ runState: 1, power: 50 })
    // The start has left 50. Nine steps of 5 bring it down to 5, and the tenth finds no more than
    // one step's cost left, so it sets 0 and stops the run.
    for (let i = 0; i < 10; i++) pass(100)
    expect(hero.attributeComp).toMatchObject({ runState: 0, power: 0 })
    pass(400)
    // Four steps of 2.5 give back 10, which is below the 50 needed for a start, so the request is
    // refused without a push.
    expect(ask(BattleServerRoute.startRun)).toEqual([])
    expect(hero.attributeComp.power).toBe(10)
  })

  test('loses an opening by moving, and finds the key at his feet when he sees one through', () => {
    const { ask, pass, hero, box, last } = battle
    const opening = () => ask(BattleServerRoute.openBox, { boxId: box.key })
    expect(opening()).toEqual(['BRO_OPEN_BOX', 'OPEN_BOX_SPEED'])
    Object.assign(hero, { positionComp: place(30, 40) }).roleMoveComp.isMove = true
    // The check for an open box comes first but finds progress 0; the check for movement then
    // cancels.
    expect(pass(10)).toEqual(['BRO_CANCEL_OPEN_BOX'])

    hero.roleMoveComp.isMove = false
    opening()
    // Nothing advances the progress in this test, so it is set to the value from which a box
    // counts as open.
    box.boxComp.progress = 99
    expect(pass(10)).toEqual(['BRO_BOX_DISAPPEAR', 'BRO_ITEM_APPEAR', 'BRO_OPEN_BOX_FINISH'])
    // The expected place is where the hero was put above, not one from the table.
    expect(last('BRO_ITEM_APPEAR')).toMatchObject({ cid: 800, pos: { x: 30, y: 40 } })
    const itemId = last('BRO_ITEM_APPEAR')?.uid
    expect(ask(BattleServerRoute.pickItem, { itemId })).toEqual(['HERO_ADD_ITEM', 'BRO_ITEM_DISAPPEAR'])
    expect(last('BRO_ITEM_DISAPPEAR')).toEqual({ itemId })
  })

  test('opens a door at once', () => {
    // This route has no handler, so the server just pushes the reply named here, with the request
    // as its body.
    battle.state.addRequestData(BattleServerRoute.openDoor, { doorId: 'door_1' }, 'BATTLE_BOR_OPEN_DOOR_FINISH')
    expect(battle.pass(0)).toEqual(['BOR_OPEN_DOOR_FINISH'])
  })

  test('rescues in ten seconds, unless an item takes his hands', () => {
    const { ask, pass } = battle
    const rescuing = () => ask(BattleServerRoute.rescue, { targetHeroUid: humanLesson.mate.heroUid })
    rescuing()
    expect(ask(BattleServerRoute.useItem, { id: 806 })).toContain('BRO_RESCUE_CANCEL')
    // The cancelled rescue would have been due by now. Its finish time is back at 0, so nobody is
    // revived and only the charging of the item ends.
    expect(pass(10_000)).toEqual(['CANCEL_ITEM_ENERGY_STORAGE'])

    rescuing()
    expect(pass(9999)).toEqual([])
    expect(pass(1)).toEqual(['BRO_REVIVE', 'BRO_RESCUE_FINISH'])
  })

  test('uses his item up when he lets it go, unless he has aimed past the ghost', () => {
    const { ask, last, world } = battle
    world.entity = () => human('1005', 100, 30)
    // Seen from the hero at (0, 0), the target at (100, 30) lies at about 0.29 radians. PI points
    // away from it and 1.2 is about 0.9 off, so both miss, and the item stays for the next round.
    for (const radian of [Math.PI, 1.2]) {
      ask(BattleServerRoute.useItem, { id: 806 })
      expect(ask(BattleServerRoute.finishEnergyStorageItem, { radian })).toEqual(['USE_ITEM'])
    }
    ask(BattleServerRoute.useItem, { id: 806 })
    expect(ask(BattleServerRoute.finishEnergyStorageItem, { radian: 0 })).toEqual(['USE_ITEM', 'HERO_REMOVE_ITEM', 'ADD_STATUS'])
    // Every `ask` takes 0 ms, so the clock still stands at 1000 and the status lasts 3000 ms.
    expect(last('ADD_STATUS')).toMatchObject({ statusId: Status.dazzled, params: { applyTime: 1000, endTime: 4000 } })
    expect(ask(BattleServerRoute.useItem, { id: 806 })).toEqual([])
  })
})

describe('the ghost', () => {
  const cast = (skillId: number, radian = 0) => battle.ask(BattleServerRoute.cast, { skillId, radian })

  beforeEach(() => {
    battle = battleOf(RoleType.GHOST)
  })

  // A human 100 units away is in reach, one at 140 is not. Since y grows downwards, facing down is
  // PI / 2.
  test.each([
    ['ahead', 100, 0, 0, true],
    ['below, when he faces down', 0, 100, Math.PI / 2, true],
    ['too far ahead', 140, 0, 0, false],
    ['behind him', -60, 0, 0, false],
  ])('strikes at a human %s', (_where, x, y, radian, isHit) => {
    battle.world.standing = [human('1001', x, y)]
    expect(cast(Skill.attack, radian).includes('ATTACK')).toBe(isHit)
    // A miss is reported too, with an empty list of targets.
    expect(battle.last('SKILL_HIT_TRAGET')).toMatchObject({ userID: '77', targetHeroUids: isHit ? ['1001'] : [] })
  })

  test('dashes for as long as the way takes', () => {
    cast(Skill.dash, Math.PI)
    // The cast was accepted after `casts.update` had run, so one more update is needed before the
    // dash gets its status.
    battle.pass(0)
    expect(battle.last('ADD_STATUS')).toMatchObject({ params: { terminus: { x: expect.closeTo(-400), y: 0 } } })
    expect(battle.pass(390)).toEqual([])
    expect(battle.pass(20)).toEqual(['CLEAR_STATUS', 'OVER_CAST'])
  })

  // The ways to leave are functions because this table is built before `beforeEach` has set
  // `battle`.
  test.each([
    ['by its second stage', () => cast(Skill.appear)],
    ['by an attack', () => cast(Skill.attack)],
    ['when the time is over', () => battle.pass(6100)],
  ])('spends a soul on stealth, and leaves it %s', (_how, leave) => {
    cast(Skill.stealth)
    expect(battle.last('ATTRIBS_UPDATE')).toMatchObject({ soul: 1 })
    // The 6100 ms of the last case go just past the 6000 in `nextUseTimes`. Other pushes may come
    // along, such as those of the attack itself.
    expect(leave()).toEqual(expect.arrayContaining(['UPDATE_SKILL', 'CLEAR_STATUS']))
    expect(battle.state.skillNextUseEndTimeDic.size).toBe(0)
  })
})
