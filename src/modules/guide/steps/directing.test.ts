/** The steps and role scripts that the sample tutorials don't use, in the ghost's lesson. */

import { afterAll, afterEach, beforeAll, expect, test } from 'vitest'
import { CombatApi } from '#battle/context/CombatApi'
import { cofferOfColor } from '#battle/context/player'
import { EntitySubType, EntityType } from '#battle/define/EntityType'
import { heroOf } from '#battle/extras/guide/actors'
import { MainNotes } from '#common/define/MainNotes'
import { ghostLesson, Skill, Status, tile } from '#content/tutorials/cast'
import type { Steps } from '#content/tutorials/steps'
import { at, page, pause, put, script, send, step, waitFor } from '#content/tutorials/steps'
import { ClientGhostGuide2Mediator } from '#modules/guide/ClientGhostGuide2Mediator'
import { runIn, ShortGuide } from '#modules/guide/steps/testing'
import { Pupil } from '#modules/guide/testing'
import { KeyCode } from '#platform/engine/input'
import { GhostGuide2Config } from '#tables/readers/GhostGuide2Config'
import { MusicConfig } from '#tables/readers/MusicConfig'

/**
 * The cast is looked up once and shared by all tests, which run in a single battle, so a role
 * keeps the place and health that an earlier test gave it.
 */
const { me, metal, wood, others, coffer } = ghostLesson
const [water, fire, earth] = others
/**
 * Steps count up from the number of their section, so the steps of section 1 stay far below 100.
 * The tutorial arrives at 100 either by a jump or by running off the end of section 1.
 */
const END = 100
/**
 * Holds the tutorial where it is. Nothing here sends this notice except the test of the voices,
 * which uses it to go on.
 */
const rest = waitFor('GUIDE_OPEN_MINMAP')
const toEnd = { step: END }
const [HERE, THERE] = [tile(28, 24), tile(30, 24)]
/**
 * The extra fields come last, so a case can replace the speed. The mere presence of `add` puts the
 * role on the list of those whose arrival is awaited.
 */
const walk = ({ guideUid }: typeof me, more?: object) => step('GUIDE_MOVE_TO_POINT', { guideUid, ...at(THERE), speed: 300, ...more })
const setHp = ({ guideUid }: typeof me, hp: number) => step('GUIDE_SET_HP', { guideUid, hp })
const cast = (skillId: number) => step('GUIDE_CAST_SKILL', { skillId, radian: 0 })

let pupil: Pupil

/** Under the name by which the role scripts know the ghost's tutorial. */
const run = (...steps: Steps) => ShortGuide.run('ClientGhostGuide2Mediator', { 1: steps, [END]: [rest] })

/**
 * Resolves once the tutorial stands at END, so it proves that each wait has ended or a jump was
 * made. The battle stays as the steps leave it, which lets a test call this several times and look
 * at the roles in between.
 */
async function finish(...steps: Steps): Promise<void> {
  const guide = run(steps)
  await pupil.client.tester.until(() => guide.current === END, 8000)
}

// One login serves the whole file, because the tests build on the same running battle. The text
// must be on the screen before the first steps are sent.
beforeAll(async () => {
  pupil = await Pupil.logIn('ghost', { guideG: { id: 100, isOver: false } })
  await pupil.client.tester.reads('光圈')
  // Later tests cast stealth and dash, so this message about both goes out before the first of
  // them.
  run(send('GUIDE_SET_SKILL_FORBID', { guideId: me.guideUid, list: [Skill.stealth, Skill.dash], add: 0 }))
})

// Checked after each test, so an error that doesn't keep the tutorial from reaching its step still
// makes the test fail.
afterEach(() => expect(pupil.client.errors).toEqual([]))
afterAll(() => pupil.client.close())

// Each row relies on metal standing at HERE with full health and on wood having 300.
// GUIDE_CHECK_ONE jumps when health isn't full, so metal goes on and wood jumps. GUIDE_CHECK_TWO
// and GUIDE_CHECK_POS ask the same question about the place and jump on opposite answers. The last
// row jumps because the player has none of item 0, so there is nothing to teach.
test.for<[string, object, boolean]>([
  ['GUIDE_CHECK_ONE', { guideId: metal.guideUid }, false],
  ['GUIDE_CHECK_ONE', { guideId: wood.guideUid }, true],
  ['GUIDE_CHECK_TWO', { guideId: metal.guideUid, ...HERE }, false],
  ['GUIDE_CHECK_POS', { guideId: metal.guideUid, ...HERE }, true],
  ['GUIDE_CHECK_THREE', { guideUid: wood.guideUid, ...at(HERE) }, false],
  ['CHECK_PLAYER_VISIBLE', { guideId: metal.guideUid, trueJump: 1 }, false],
  ['CHECK_PLAYER_VISIBLE', { guideId: metal.guideUid, flaseJump: 1 }, true],
  ['CHECK_HAS_EQUIP', { roleId: me.roleId, itemId: 0 }, true],
])('%s with %o jumps: %s', ([kind, param, jumps]) => {
  // Nothing is awaited, so placing, wounding and checking must all happen within this call.
  // Without a jump the tutorial stays at the rest that follows the check.
  const guide = run(put(metal, HERE), setHp(wood, 300), { typeFun: kind, param: { ...param, ...toEnd } }, rest)
  expect(guide.current === END).toBe(jumps)
})

// In each case the last wait, or a script with `toEnd`, has to bring the tutorial to END. Scripts
// are set before the event that they watch for. In the first case both roles have the same way to
// go, but at speeds 300 and 150, so the wait must outlast metal's arrival until wood is there too.
// The cases depend on their order: fire goes down with 0 health in one and gets up with 600 in the
// next, and the ghost must hide before he can show again.
test.for<[string, Steps]>([
  [
    'all who were sent have arrived',
    [put(metal, HERE), put(wood, HERE), walk(metal, { add: 1 }), walk(wood, { add: 1, speed: 150 }), waitFor('GUIDE_ROLE_MOVE_POINT')],
  ],
  [
    'the player enters an area',
    [put(me, HERE), step('GUIDE_MOVETO_AREA', { posX: THERE.x - 20, posY: THERE.y - 20, width: 40, height: 40 }), walk(me), waitFor('GUIDE_ROLE_MOVE_AREA')],
  ],
  ['a role reaches a point', [put(metal, HERE), script(metal, 'role_2009', { ...at(THERE), ...toEnd }), walk(metal), rest]],
  ['a role leaves its place', [put(metal, HERE), script(metal, 'role_2012', toEnd), walk(metal), rest]],
  ['the player is near', [put(me, HERE), script(earth, 'role_2018', { moveDistance: 0 }), put(earth, HERE), rest]],
  ['a role is hurt', [script(water, 'role_2008', {}), setHp(water, 300), waitFor('GUIDE_HIT_BY_ATTACK', { guideId: water.guideUid })]],
  ['a role is down', [put(fire, HERE), script(fire, 'role_2005', { time: 0 }), walk(fire), script(fire, 'role_2003', toEnd), setHp(fire, 0), rest]],
  ['a role stands again', [script(fire, 'role_2014'), setHp(fire, 600), waitFor('GUIDE_RESCURE_SUCCESS')]],
  ['a role is out', [script(water, 'role_2015'), step('GUIDE_SET_PLAYER_OVER', { guideUid: water.guideUid }), waitFor('GUIDE_PLAYER_OVER')]],
  ['a mask has gone by itself', [step('CREATE_GUI_EX', { name: 'FllowTxtCom4', delayTime: 300 }), waitFor('GUIDE_MASK_UI_CLOSE')]],
  [
    'the ghost has hidden',
    [step('GUIDE_DO_SCRIPT', { guideId: me.guideUid, type: 1, script: { name: 'role_2007', param: {} }, data: toEnd }), cast(Skill.stealth), rest],
  ],
  [
    'he shows again',
    [script(me, 'role_2002'), step('GUIDE_STATUS', { guideId: me.guideUid, statusId: Status.unseen }), waitFor('GUIDE_STATUS_CANCLE_VISIBLE')],
  ],
])('the tutorial goes on when %s', ([, steps]) => finish(steps))

test('hiding lasts for the seconds of its status', async () => {
  // A hero who can't be found counts as not hidden.
  const isHidden = () => !!heroOf(me.guideUid)?.statusComp.hasStatus(Status.unseen)
  // The two looks are about 4 and 7 seconds after the cast, so the status has to end between them.
  await finish(put(me, HERE), cast(Skill.stealth), pause(4000))
  expect(isHidden()).toBe(true)
  await finish(pause(3000))
  expect(isHidden()).toBe(false)
})

test('a skill that is practised is ready again at once, and goes where the step says', async () => {
  // The same object serves the wait, the script and the cast data, so it names the ghost both as
  // `guideId` and as `guideUid`.
  const dash = { guideId: me.guideUid, guideUid: me.guideUid, skillId: Skill.dash }
  // Fetched once and read after both lessons, so the test relies on the battle changing this
  // object in place.
  const skill = heroOf(me.guideUid)?.skillComp.getSkillInfo(Skill.dash)
  // The pause shows that the skill is still cooling down a second after the dash. Otherwise its
  // being ready later would prove nothing about the script.
  await finish(put(me, HERE), cast(Skill.dash), waitFor('GUIDE_ATTACK_COMPLETE', dash), pause(1000))
  expect(skill?.isCd).toBe(true)
  await finish(
    step('GUIDE_DO_SCRIPT', { ...dash, type: 1, script: { name: 'role_2006', param: dash }, data: dash }),
    step('GUIDE_SET_CAST_DATA', { ...dash, param: { radian: 1 } }),
    pause(300),
  )
  expect([skill?.isCd, skill?.castDataByTable]).toEqual([false, { radian: 1 }])
})

test('things are hidden and brought back, and a role is turned', async () => {
  const box = { type: EntityType.CofferBox, guideUid: coffer.guideUid }
  // Looks the two up anew at each call. One that is missing gives undefined, which equals neither
  // 0 nor 1.
  const alphas = () => [cofferOfColor(coffer.color), heroOf(metal.guideUid)].map((entity) => entity?.displayComp?.alphaInt.value)
  await finish(step('GUIDE_SHOW_ENTITY', { ...box, hide: 1 }), step('GUIDE_HIDE_PLAYER', { list: [metal.guideUid] }))
  expect(alphas()).toEqual([0, 0])
  // The box comes back by the same kind of step without `hide`. Metal was hidden by
  // GUIDE_HIDE_PLAYER, but GUIDE_SHOW_ENTITY brings him back too.
  await finish(step('GUIDE_SHOW_ENTITY', box), step('GUIDE_SHOW_ENTITY', { subType: EntitySubType.Hum, guideUid: metal.guideUid }))
  expect(alphas()).toEqual([1, 1])

  // The angle is approached gradually, so the pause gives the turn time to finish.
  await finish(step('GUIDE_SER_ROTATION', { guideUid: metal.guideUid, angle: 180 }), step('SET_MAP_HIDE_OFFON', { hide: 1 }), pause(1000))
  // 180 and -180 are the same direction, hence the absolute value. With 0 digits the angle may be
  // off by less than half a degree.
  expect(Math.abs(heroOf(metal.guideUid)?.displayComp.lerpAngle ?? 0)).toBeCloseTo(180, 0)
})

test('one voice at a time, and a keyboard chooses its own', async () => {
  const { tester, ports } = pupil.client
  // The table's address of the voice is compared with what is playing now, not with what has been
  // played.
  const hears = (id: number) => ports.audio.playing.some(({ clip }) => clip === MusicConfig.getInstance().dic[id].url)
  const only = (id: number, other: number) => tester.until(() => hears(id) && !hears(other), 3000)
  // The steps have the numbers 1 to 6, with a rest after each sound step. The random list has a
  // single entry, so the choice is certain: 3002 must replace 3011, which was chosen because this
  // client has a keyboard.
  const guide = run(
    step('PLAY_SOUND', { name: 3002, pcName: 3011 }),
    rest,
    step('PLAY_SOUND_RANDOM', { list: [3002] }),
    rest,
    step('GUIDE_REMOVE_SOUND', { name: 3002 }),
    rest,
  )
  const goOn = () => guide.sendNotification(MainNotes.GUIDE_OPEN_MINMAP)
  await only(3011, 3002)
  goOn()
  await only(3002, 3011)
  goOn()
  // Step 5 stops the voice within the notification itself, so there is nothing to wait for.
  expect([guide.current, hears(3002)]).toEqual([6, false])
})

test('a role goes down and out without a call, if a step says so', async () => {
  const { tester, ports } = pupil.client
  // Tells whether something was heard within half a second of the event.
  const isCalled = async (happen: () => unknown) => {
    // Emptied in place, because the audio port goes on writing to this same array.
    ports.audio.log.length = 0
    await happen()
    await tester.wait(500)
    // The wind blows now and then.
    return ports.audio.log.some(({ clip }) => clip !== 'wind')
  }
  // Earth first gets 600 health and then 0, so each call is a real fall, also when he was already
  // down.
  const fall = () => {
    for (const hp of [600, 0]) CombatApi.link.attributes.$BATTLE_ATTRIBS_UPDATE({ heroUid: earth.heroUid, hp })
  }
  const leave = ({ guideUid }: typeof me) => finish(step('GUIDE_SET_PLAYER_OVER', { guideUid }))
  const list = [earth.guideUid]

  // Both lists are set, but just one is taken back below. That shows that falling and leaving are
  // silenced separately.
  await finish(step('GUIDE_SET_NO_PLAY_SOUND_INFLOOR', { list }), step('GUIDE_SET_NO_PLAY_SOUND_OUT', { list }))
  expect(await isCalled(fall)).toBe(false)
  await finish(step('GUIDE_REMOVE_NO_PLAY_SOUND_INFLOOR', { list }))
  expect(await isCalled(fall)).toBe(true)
  // A sound that the fall brings late would otherwise be counted as one of the departure.
  await tester.wait(4000)
  // The two departures are awaited one after the other, so each has the log to itself. Earth is
  // still on the list for leaving, and fire never was.
  expect([await isCalled(() => leave(earth)), await isCalled(() => leave(fire))]).toEqual([false, true])
})

test('the hint about the attack key stays away once the player has used it', async () => {
  const { tester, ports } = pupil.client
  const hint = { name: 'attackKeyBorad', type: 10, keyDesc: '按空格键攻击', centerX: 1, posY: 560 }
  const show = step('GUIDE_CREATE_GHOST_ATTACK_KEYBOARD_UI', hint)
  const hide = step('GUIDE_REMOVE_GHOST_ATTACK_KEYBOARD_UI', hint)
  // Unlike `run`, this starts the ghost's real tutorial class with its own table. Each call begins
  // a new run at step 1.
  const runGhost = (...steps: Steps) => runIn(ClientGhostGuide2Mediator, GhostGuide2Config.inst, { 1: [...steps, rest] })
  runGhost(show)
  await tester.reads('按空格键攻击')
  runGhost(hide)
  expect(tester.sees('attackKeyBorad')).toBe(false)
  runGhost(show)
  // Pressing the key takes the hint away, and the next run must not show it again. So the use is
  // remembered beyond a single run.
  ports.input.key('down', KeyCode.SPACE)
  ports.input.key('up', KeyCode.SPACE)
  await tester.until(() => !tester.sees('attackKeyBorad'))
  runGhost(show)
  expect(tester.sees('attackKeyBorad')).toBe(false)
})

test('a trap counts only where the step wants it', () => {
  // Hides the imported `put` within this test. The x of the place serves as uid, so the two traps
  // are different effects.
  const put = (pos: typeof HERE) => CombatApi.link.effects.$BATTLE_CREATE_EFFECT({ effectId: 2013, effectUid: pos.x, heroUid: me.heroUid, pos } as never)
  // A square of 40 by 40 with THERE in its middle. HERE, two tiles to the left, is outside it.
  const area = { guideId: me.guideUid, data: { x: THERE.x - 20, y: THERE.y - 20, w: 40, h: 40 } }
  const guide = run(send('GUIDE_SET_TRAP_AREA', area), waitFor('GUIDE_TRAP_PUT'))
  put(HERE)
  // The trap at HERE must leave the tutorial waiting at step 2. The one at THERE ends that wait,
  // and with it section 1.
  expect(guide.current).toBe(2)
  put(THERE)
  expect(guide.current).toBe(END)
})

test('a player who is held is told why', async () => {
  // The reason is set before the status that holds the player, so it is there when he first tries
  // to move.
  await finish(
    step('GUIDE_SET_FORBIT_DESC', { guideUid: me.guideUid, desc: '先看完再走' }),
    step('GUIDE_STATUS', { guideId: me.guideUid, statusId: Status.held, status_type: 1 }),
    pause(200),
  )
  await pupil.client.tester.tap('joystickUI/bg')
  await pupil.client.tester.reads('先看完再走')
  expect(heroOf(me.guideUid)?.roleMoveComp.isMove).toBe(false)
})

test('a page can be read also by a player who is still attacking', async () => {
  const { tester } = pupil.client
  // There is no section 100 here: once the page is closed, the tutorial just rests.
  runIn(ClientGhostGuide2Mediator, GhostGuide2Config.inst, { 1: [page('outFiveComp'), rest] })
  await tester.reads('按顺序处决')
  // Four taps, 400 ms apart, are what a player in the middle of an attack would do. The page has
  // to stay open through all of them.
  for (let i = 0; i < 4; i++) {
    await tester.tap('ghostControlUI/attackComp')
    await tester.wait(400)
  }
  expect(tester.words()).toContain('按顺序处决')
  // The tap on the page itself comes after a quiet time of 2 seconds, and that one closes it.
  await tester.wait(2000)
  await tester.tap('outFiveComp/img')
  await tester.until(() => !tester.words().includes('按顺序处决'))
})
