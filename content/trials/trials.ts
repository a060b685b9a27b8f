/** The sample's trials, all in the town: what the lobby shows of each, whom the server puts on the map, and what the client does. */
import { RoleType } from '#common/define/Enums'
import type { CastMember, Step } from './steps'
import { attach, detach, hint, opening, PLAYER, play, Script, script, step, waitFor, within } from './steps'

export interface TrialSample {
  /**
   * Must be unique, since `castOf` takes the first match and a repeated id would hide the later
   * cast.
   */
  id: number
  /** Only trials for beginners have it; all others belong to a camp. */
  star?: number
  camp: RoleType
  /**
   * The aim of the whole trial. The `goal` given to `opening` may be just the first part: trial 12
   * starts with the gauze, and its second objective announces the way back.
   */
  task: string
  tip: string
  bonus: object
  /** The player first. */
  cast: readonly CastMember[]
  /**
   * Starts with `opening`. Rows that clear an arrow, an effect or a script at the end stand after
   * `play`; before it they would run while the player is still at it.
   */
  steps: readonly Step[]
}

/**
 * The `guideUid`s beside PLAYER, which is 1. Steps name heroes by them, so each one used there
 * must stand in the cast.
 */
const [MATE, FOE] = [2, 3]
/**
 * Elements of humans, and colours too. In trial 4 the key, the small coffer and the arrow must all
 * have METAL, as a key opens only a coffer of its own colour.
 */
const [METAL, WOOD] = [1, 2]
/**
 * Trial 12 needs the same id in four places: the player's `itemIds`, two scripts, and the notice
 * that it waits for.
 */
const BANDAGE = 801
const [BLOW, WEB] = [2010, 2013]
const EXP_BOOK = 21

/**
 * Role and element follow from the number: the player gets 101 and METAL, anyone else 102 and
 * WOOD. So `human(MATE, 1300, 960)` has role 102, element 2 and undefined `itemIds`.
 */
const human = (guideUid: number, x: number, y: number, itemIds?: number[]): CastMember => {
  const isPlayer = guideUid === PLAYER
  return { guideUid, roleId: isPlayer ? 101 : 102, element: isPlayer ? METAL : WOOD, pos: { x, y }, itemIds }
}
const ghost = (guideUid: number, x: number, y: number): CastMember => ({ guideUid, roleId: 301, pos: { x, y } })
/**
 * For trials whose steps don't name the foe. It is at least 1700 from the player's start in y
 * (2760 against 1060 in trial 4). Several casts share this one object, so it must not be changed
 * for one of them.
 */
const farGhost = ghost(FOE, 1440, 2760)
/**
 * Turns a centre into a corner and a size: `around(1000, 960)` is x 940, y 900, 120 wide and high;
 * with size 160, `around(1050, 960, 160)` starts at 970, 880.
 */
const around = (x: number, y: number, size = 120) => ({ x: x - size / 2, y: y - size / 2, w: size, h: size })
const books = (amount: number) => [{ id: EXP_BOOK, amount }]

/** The coffer of metal stands in the open, on the town's square. */
export const COFFER_PLACES = [7, 0, 1, 2, 5]
/**
 * Both the foe's place in trial 22 and the spot of the map warning, so that the two stay together
 * if she is moved.
 */
const BY_COFFER = { x: 1680, y: 1450 }

/**
 * The effect follows the player and is directed at the given hero. Trials 4 and 11 create their
 * own for the coffer and the goal, but under the same key, so that `noPointer` removes those as
 * well.
 */
const pointerTo = (guideUid: number) => step('CREATE_EFFECT', { key: 'pointer', effectId: 48, followGuideUid: PLAYER, force: 'player', guideUid })
const noPointer = step('REMOVE_EFFECT', { key: 'pointer' })

/**
 * `within` hands one `time` to the clock and to the script that judges, so both change together.
 * Trial 12 has a limit of its own for the walk, 10,000, and detaches TIME_LIMIT before it;
 * otherwise the first 15,000 would run on and could lose the trial. In trial 5 the reporting and
 * the judging are attached before the foe starts to move, so that they cover her whole flight.
 */
export const trials: readonly TrialSample[] = [
  {
    id: 1,
    star: 1,
    camp: RoleType.HUMAN,
    task: '依次走到三个光圈',
    tip: '跟着脚下的箭头走',
    bonus: { money: 300 },
    cast: [human(PLAYER, 700, 960), farGhost],
    steps: within(30_000, (time) => [
      ...opening({ story: '夜里的小镇岔路多，先认一认路吧。', goal: '依次走到光圈', time }),
      attach(
        PLAYER,
        script(Script.WALK_THROUGH, {
          time,
          desc: '依次走到光圈num',
          followGuideUid: PLAYER,
          list: [around(1000, 960), around(1400, 1040), around(1750, 900)],
        }),
      ),
    ]),
  },
  {
    id: 2,
    star: 1,
    camp: RoleType.HUMAN,
    task: '救起倒地的同伴',
    tip: '站在同伴身边不动，就会开始救援',
    bonus: { money: 300, itemList: books(1) },
    cast: [human(PLAYER, 1000, 960), human(MATE, 1300, 960), farGhost],
    steps: within(30_000, (time) => [
      ...opening({ story: '同伴倒在了街上，快去扶她起来。', goal: '救起同伴', time, staging: [step('SET_HP', { guideUid: MATE, hp: 0 })] }),
      pointerTo(MATE),
      hint('走到她身边，站着别动'),
      attach(PLAYER, script(Script.RESCUE, { guideUid: MATE, time })),
      play,
      noPointer,
    ]),
  },
  {
    id: 3,
    star: 1,
    camp: RoleType.GHOST,
    task: '击倒一名五行者',
    tip: '命中两次才能击倒',
    bonus: { money: 300, smoney: 10 },
    cast: [ghost(PLAYER, 1000, 960), human(FOE, 1300, 960)],
    steps: within(25_000, (time) => [
      ...opening({ story: '今夜你是审判者。街上那盏灯，吓得不敢动了。', goal: '击倒五行者', time }),
      pointerTo(FOE),
      attach(PLAYER, script(Script.KNOCK_DOWN, { guideUid: FOE, time })),
      waitFor('GUIDE_ATTACK_COMPLETE', { skillId: BLOW }),
      hint('收招之后再出手，两下才能击倒'),
      play,
      noPointer,
    ]),
  },
  {
    id: 4,
    star: 2,
    camp: RoleType.HUMAN,
    task: '用钥匙开启一次玄关',
    tip: '钥匙只能开同色的玄关',
    bonus: { money: 500, itemList: books(2) },
    cast: [human(PLAYER, 1680, 1060), farGhost],
    steps: within(70_000, (time) => [
      ...opening({
        story: '拿好这把金钥匙，金玄关就在广场上。',
        goal: '开启金玄关',
        time,
        staging: [step('CREATE_KEY', { guideUid: PLAYER, color: METAL })],
      }),
      step('SHOW_SMALL_COFFER', { list: [METAL] }),
      step('CREATE_EFFECT', { key: 'pointer', effectId: 48, followGuideUid: PLAYER, force: 'CofferBox', color: METAL }),
      attach(PLAYER, script(Script.WATCH_COFFER, { time })),
      play,
      noPointer,
    ]),
  },
  {
    id: 5,
    star: 2,
    camp: RoleType.GHOST,
    task: '追上逃跑的五行者',
    tip: '她已经受伤，一下就能击倒',
    bonus: { money: 500, smoney: 20 },
    cast: [ghost(PLAYER, 500, 960), human(FOE, 800, 960)],
    steps: within(15_000, (time) => [
      ...opening({ story: '她受了伤，跑不快。别让她逃过这条街。', goal: '追上并击倒她', time, staging: [step('SET_HP', { guideUid: FOE, hp: 300 })] }),
      pointerTo(FOE),
      attach(FOE, script(Script.REPORT_PLACE)),
      attach(PLAYER, script(Script.CATCH, { guideUid: FOE, time, stopGuideUid: FOE })),
      step('MOVE_TO_POINT', { guideUid: FOE, posX: 2700, posY: 960, speed: 120 }),
      play,
      noPointer,
      detach(FOE, Script.REPORT_PLACE),
    ]),
  },
  {
    id: 11,
    camp: RoleType.HUMAN,
    task: '趁审判者没醒，跑到街尾',
    tip: '按住奔跑键会快得多',
    bonus: { money: 800, smoney: 20 },
    cast: [human(PLAYER, 500, 960), ghost(FOE, 200, 960)],
    steps: within(8000, (time) => [
      ...opening({ story: '审判者就在身后打盹。光靠走是来不及的，跑！', goal: '跑到街尾的光圈', time }),
      step('CREATE_EFFECT', { key: 'goal', effectId: 60, posX: 2260, posY: 960 }),
      step('CREATE_EFFECT', { key: 'pointer', effectId: 48, followGuideUid: PLAYER, force: 'goal' }),
      attach(PLAYER, script(Script.REACH_PLACE, { time, rectangle: [2200, 820, 200, 280] })),
      play,
      noPointer,
      step('REMOVE_EFFECT', { key: 'goal' }),
    ]),
  },
  {
    id: 12,
    camp: RoleType.HUMAN,
    task: '包扎伤口，再回到广场',
    tip: '包扎时走动会被打断',
    bonus: { money: 800, itemList: books(3) },
    cast: [human(PLAYER, 1680, 900, [BANDAGE]), farGhost],
    steps: within(15_000, (time) => [
      ...opening({ story: '带着伤走不远，先用纱布包扎一下。', goal: '使用纱布', time, staging: [step('SET_HP', { guideUid: PLAYER, hp: 300 })] }),
      attach(PLAYER, script(Script.TIME_LIMIT, { time })),
      attach(PLAYER, script(Script.HAND_ON_ITEM, { itemId: BANDAGE, parent: 'HumanControlUI-item0', posX: 40, posY: 40 })),
      // Ends the step when the bandage is gone, because the end of its use isn't reported while the connection is lost.
      attach(PLAYER, script(Script.END_WITH_ITEM, { itemId: BANDAGE })),
      // Not as soon as the server has accepted the use: whoever walks off then breaks it off.
      waitFor('BATTLE_ITEM_USE_COMPLETE', { itemId: BANDAGE }),
      detach(PLAYER, Script.TIME_LIMIT, Script.HAND_ON_ITEM, Script.END_WITH_ITEM),
      attach(PLAYER, script(Script.WALK_THROUGH, { time: 10_000, desc: '回到广场', followGuideUid: PLAYER, list: [around(1680, 1250)] })),
    ]),
  },
  {
    id: 21,
    camp: RoleType.GHOST,
    task: '在两处路口结网',
    tip: '走进光圈，结网会立刻冷却完毕',
    bonus: { money: 800, smoney: 20 },
    cast: [ghost(PLAYER, 700, 960), human(FOE, 1440, 2760)],
    steps: within(40_000, (time) => [
      ...opening({ story: '好猎手不追，只等。在必经的路口结上网。', goal: '在光圈里结网', time }),
      // `param` has no point, so the web falls at the ghost's feet, wherever the player aims.
      step('SET_CAST_DATA', { guideUid: PLAYER, skillId: WEB, param: { radian: 0 } }),
      attach(
        PLAYER,
        script(Script.PUT_TRAPS, {
          time,
          desc: '在光圈里结网num',
          followGuideUid: PLAYER,
          skillId: WEB,
          list: [around(1050, 960, 160), around(1700, 960, 160)],
          hand: { parent: 'ghostControlUI-skillItem1', posX: 57, posY: 57 },
        }),
      ),
    ]),
  },
  {
    id: 22,
    camp: RoleType.GHOST,
    task: '打断正在开玄关的人',
    tip: '只要命中一次，她就会停手',
    bonus: { money: 800, itemList: books(3) },
    cast: [ghost(PLAYER, 1750, 960), human(FOE, BY_COFFER.x, BY_COFFER.y)],
    steps: within(15_000, (time) => [
      ...opening({ story: '广场上的玄关亮了，有人在开它。', goal: '打断开玄关的人', time }),
      step('SHOW_MAP_WARN', { pos: BY_COFFER, durationTime: 4000 }),
      pointerTo(FOE),
      attach(FOE, script(Script.OPEN_COFFER, { color: METAL, openTime: 5000, idleTime: 800, removeCancel: 1 })),
      attach(PLAYER, script(Script.INTERRUPT, { time, guideUidList: [FOE], scriptName: script(Script.OPEN_COFFER).name })),
      play,
      noPointer,
      detach(FOE, Script.OPEN_COFFER),
    ]),
  },
]

/**
 * Undefined for an id that no trial has, and for an undefined `taskId`, which equals no id.
 * `castOf(5)` gives the ghost at 500, 960 and the human at 800, 960, in the trial's own array, not
 * a copy.
 */
export function castOf(taskId: number | undefined): readonly CastMember[] | undefined {
  return trials.find(({ id }) => id === taskId)?.cast
}
