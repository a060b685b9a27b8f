/** The skills of ghosts: attacking and killing, which all of them can, and those of the seeker, the frozen candle and the night watch. */
import { CSV_STATUS_TYPE, StatusProp } from '#common/define/Enums'
import { StatusDefine as Rule } from '#common/define/StatusDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { drawn, fx } from '#content/skeletons/fx'
import type { Kit } from './kit'
import * as k from './kit'
import { Action, ProgressBar, script } from './kit'
import { Sound } from './sounds'

/** Webs can't be spun nearer to a coffer than this. */
export const MIN_DISTANCE_TO_COFFERS = 200
/** Rows of the prompt table. */
export const [FRIGHTENED, CHILLED] = [13, 14]

/**
 * Goes into `misc.entitySubType` of the web's placed row. It is a kind of entity and not a row id,
 * so it may not be swapped for one of the ids around it.
 */
const TRAP = 401
/**
 * One value shared by the skills below, alone or through `gathering`, so changing it in place
 * would change the pose of all of them. The attack and the killing above use poses of their own.
 */
const casts = k.acts(Action.ghostCast)

/** The server itself gives the statuses 201 and 80015 when the attack hits. */
const everyGhost: Kit = {
  skill: [
    {
      ...k.active(2010, '挥袖', 'attack', 2),
      ...k.reaching(130),
      skillType: TypeDefine.SKILL_TYPE_ATTACK,
      desc: '挥袖攻击面前的五行者。',
      // For the lesson alone, whose attack reaches all around: beginners run past their victim and strike without turning.
      selectArg: { angles: [-179, 181] },
      decCD: [13],
      effects: [2010],
      misc: { needRad: 1 },
      castClientScripts: script('Cast_Attack_01'),
      startClientScripts: [k.acts(Action.attack), k.shows(2010)],
      resultClientScripts: [script('Skill_Result_1001', { hit_effectId: 20_103, hitNoDamage_action: Action.recoil })],
    },
    { ...k.passive(2012, '寻光', 'track'), desc: '看得见五行者%s秒内留下的足迹。', descArgs: k.values(4) },
    {
      ...k.active(2019, '处决', 'kill', 0.8),
      skillType: TypeDefine.SKILL_TYPE_KILL,
      desc: '按金、木、水、火、土的顺序，淘汰倒地的五行者。',
      // The first effect makes the victim's place that of the whole cast. So the second is shown there too, but in the look that the ghost has chosen.
      startClientScripts: [k.acts(Action.kill), script('Skill_Comm_1004', { effect_id: 20_191 }), k.shows(2019), k.shakes(10)],
    },
  ],
  skill_item_effect: [{ id: 2010, ...k.fan(130, 100, { max: 1 }), ...k.damage(300) }, k.givesSelf(2012)],
  status: [
    {
      ...k.timed(201, '受惊', 'fast', 3, '受到惊吓，跑得更快'),
      statusProps: k.faster(38, 55),
      startEffect: 201,
      misc: { promptList: [{ id: FRIGHTENED, subType: 0 }] },
    },
    { id: 80_015, name: '收招', keepTime: 1000, clientRule: [Rule.STATUS_TYPE_NO_MOVE, Rule.STATUS_TYPE_NO_USE_SKILL], misc: { isClient: 1 } },
    { id: 2012, name: '寻光' },
  ],
  effect: [
    { id: 201, ...fx('trail', 'lamp', 40), ...k.atFeet },
    { id: 2010, ...fx('beam', 'ghost', 130, 100), ...k.facing, startSound: Sound.swing },
    { id: 20_101, ...fx('burst', 'danger', 70), ...k.onBody, startSound: Sound.hit },
    // A light flies from the downed hero to the ghost.
    {
      id: 20_102,
      ...fx('glow', 'lamp', 30),
      loop: -1,
      removeTime: 4000,
      viewRadius: 30,
      scripts: [script('effect_1014', { speed: 0.25, statusId: 2012, effect_id: 20_104 })],
    },
    { id: 20_103, ...fx('ring', 'ghost', 70), ...k.atFeet },
    { id: 20_104, ...fx('glow', 'lamp', 70), ...k.onBody },
    { id: 2019, ...fx('burst', 'danger', 120), ...k.staying(20), startSound: Sound.kill },
    { id: 20_191, ...fx('puff', 'ghost', 60), ...k.staying() },
  ].map((row) => ({ ...row, ...k.onEveryMap })),
}

/**
 * Both the row that hits and the picture that flies take their speed from here. With two separate
 * numbers the bolt could be drawn ahead of the hit or behind it.
 */
const HAND_SPEED = 800

/**
 * The skill starts row 2011, and whoever the shot meets gets two statuses: 2011 holds him for 1.5
 * seconds, and 20_111 slows his opening and rescuing for 20. The range of 480 stands in the arrow,
 * the aiming script and the shot, and the 1.5 in the text and the status, so each must be changed
 * everywhere at once. The effects 20_112 and 20_113 follow the numbering of the other shots, ten
 * times the shot's id plus 2 and 3. The web borrows both of them and status 20_111, and the
 * mugwort in items.ts clears that status by its number.
 */
const hand: Kit = {
  skill: [
    {
      ...k.active(2011, '鬼手', 'grasp', 17),
      ...k.byArrow(480),
      desc: '伸出鬼手，把命中的五行者定住%s秒。',
      descArgs: k.values(1.5),
      decCD: [12],
      effects: [2011],
      castClientScripts: script('Cast_1011', k.atEnemies(480)),
      startClientScripts: [casts],
    },
  ],
  skill_item_effect: k.shot(2011, 480, HAND_SPEED, k.give(2011, 20_111)),
  status: [
    {
      ...k.timed(2011, '定身', 'root', 1.5, '无法移动，持续{0}秒'),
      clientRule: [Rule.STATUS_TYPE_NO_MOVE, Rule.STATUS_TYPE_NO_OPEN_ACTION, Rule.STATUS_TYPE_NO_RESUE],
      clientScriptList: k.struggling,
      startEffect: 20_115,
    },
    {
      ...k.timed(20_111, '阴寒', 'freeze', 20, '阴寒缠身，开玄关和救人变慢'),
      statusType: CSV_STATUS_TYPE.STATUS_TYPE_ATTACK_BUFF,
      clientRule: [Rule.STATUS_OPEN_COFFER_BOX_BAR_DE_BUFF, Rule.STATUS_RESCUE_BAR_DE_BUFF],
      statusProps: [
        [StatusProp.CofferSpeed, -20],
        [StatusProp.RescueSpeed, -20],
      ],
      startEffect: 20_111,
      misc: { maxFloor: 2, promptList: [{ id: CHILLED, subType: 0 }] },
    },
  ],
  effect: [
    { id: 2011, ...fx('bolt', 'ghost', 24, 'grasp'), ...k.flying(2011, HAND_SPEED), startSound: Sound.haunt },
    { id: 20_111, ...fx('trail', 'ghost', 40), ...k.atFeet },
    { id: 20_112, ...fx('burst', 'ghost', 70), ...k.onBody, startSound: Sound.hit },
    { id: 20_113, ...fx('puff', 'ghost', 60), ...k.staying() },
    { id: 20_115, ...fx('mark', 'ghost', 34, 'root'), ...k.overHead },
  ],
}

/**
 * The skill places row 2013, which lasts 60 seconds, and stepping on it applies row 20_131, which
 * gives the web's own status and the chill 20_111. That chill and the effects 20_112 and 20_113
 * are defined with the hand, so this kit depends on the hand's being there for the same ghost. The
 * radius of 60 is repeated in the aiming circle, the placed row and the picture.
 * `MIN_DISTANCE_TO_COFFERS` feeds the casting script, squared, and also the zone 20_134 that
 * ghosts see, so the limit that is drawn stays the one that is checked.
 */
const web: Kit = {
  skill: [
    {
      ...k.active(2013, '结网', 'web', 25),
      ...k.byCircle(360, 60),
      desc: '在地上结一张网，把踩到的五行者缠住%s秒。不能结在玄关附近。',
      descArgs: k.values(2),
      effects: [2013],
      castClientScripts: script('Cast_1017', {
        selfCamp: 0,
        hp: 100_000,
        farDistance: 1,
        update: 1,
        cofferDistance: k.squared(MIN_DISTANCE_TO_COFFERS),
        desc: '不能在玄关附近结网',
      }),
      startClientScripts: [casts],
    },
  ],
  skill_item_effect: [
    {
      id: 2013,
      ...k.place({ life: 60_000, radius: 60, once: 1, handleTime: 2000 }),
      clientEffectId: 2013,
      removeEffectId: 20_113,
      applyEffects: [20_131],
      carshScriptList: [script('effectItem_1001', { effect_id: 20_112, isUser: 1 })],
      misc: { entitySubType: TRAP, noAngle: 1, dismantleEffectId: 20_113, collisionData: { radius: 110 } },
    },
    { id: 20_131, ...k.give(2013, 20_111) },
  ],
  status: [
    {
      ...k.timed(2013, '缠身', 'web', 2, '被网缠住，持续{0}秒'),
      clientRule: [Rule.STATUS_TYPE_NO_MOVE, Rule.STATUS_TYPE_NO_USE_ITEM],
      clientScriptList: [script('status_2002', { action_start_id: Action.struggle, action_end_id: Action.none, effect_id: 20_135 })],
    },
  ],
  effect: [
    {
      id: 2013,
      ...fx('zone', 'ghost', 60, 'web'),
      viewRadius: 60,
      startSound: Sound.haunt,
      smallMapTagId: 5,
      misc: { useViewByCamp: 1 },
      scripts: [script('effect_1013', { selfCamp: 1, alpha: 0.08, radius: 150 }), script('effect_2003', { effect_id: 20_132, target_effect_id: 20_133 })],
    },
    { id: 20_132, ...fx('mark', 'danger', 24, 'report'), ...k.following(40) },
    { id: 20_133, ...fx('mark', 'ghost', 24, 'signal'), ...k.following(40) },
    { id: 20_134, ...fx('zone', 'danger', MIN_DISTANCE_TO_COFFERS), ...k.following(0), showType: k.SeenBy.ghost },
    { id: 20_135, ...drawn('cocoon', 'idle'), ...k.atFeet, topside: 8, shaderName: 'noAdd' },
  ],
}

/** A second during which the ghost gathers its strength, shown as that effect. */
const GATHERING_MS = 1000
/**
 * Returns the columns that a skill needs to be cast with a delay: 1000 ms of gathering, then the
 * cast, then 600 ms of recovery. The id must be that of an effect made by `gathered` in the same
 * kit. The columns are spread into the skill's row, so a `startClientScripts` written after them
 * would replace this one and lose the script that ends the effect.
 */
const gathering = (effect: number) => {
  // The gathering can end in two ways, by being cancelled or by the cast, and both lists below
  // begin with this script. If either lacked it, the looping effect would stay on the ghost after
  // the gathering is over.
  const stops = script('comm_1011', { effect_list: [effect] })
  return {
    singingTime: GATHERING_MS,
    backswingTime: 600,
    preStartClientScripts: [
      script('Skill_Swing_1001', { totalTime: GATHERING_MS, action_id: Action.ghostGather }),
      script('Skill_Swing_1003', { barType: ProgressBar.casting, soundId: Sound.gather }),
      script('comm_1012', { effect_list: [effect] }),
    ],
    preCancleClientScripts: [stops, k.acts(Action.none)],
    startClientScripts: [stops, casts, k.shakes(6)],
    startClientBackSwingScripts: [script('Skill_Back_Swing_1003', { barType: ProgressBar.casting })],
  }
}
/**
 * The picture loops, so its length doesn't depend on the drawing, and normally `gathering` ends it
 * after 1000 ms. `removeTime` is twice that, 2000 ms, which leaves the whole gathering covered and
 * still bounds the effect. Both columns come after the spreads so that they win over whatever
 * those set.
 */
const gathered = (id: number) => ({ id, ...fx('gather', 'ghost', 140), ...k.atFeet, loop: -1, removeTime: 2 * GATHERING_MS })

/**
 * Acts on a coffer and not on a player, so the kit has no status. The seal's look is found through
 * `misc.blockEffectId`, and the ghosts' item 813 points to the same effect 2014, so renumbering it
 * here would break that item too. The duration is written twice in different units: 15 seconds for
 * the text and 15_000 ms for the seal. The start scripts come from `gathering`, and its argument
 * 20_141 must match the effect made at the end.
 */
const sealing: Kit = {
  skill: [
    {
      ...k.active(2014, '封关', 'lock', 60),
      desc: '把开启得最多的一座玄关封住%s秒。',
      descArgs: k.values(15),
      effects: [2014],
      ...gathering(20_141),
      misc: { blockEffectId: 2014 },
      castClientScripts: script('Cast_1008'),
    },
  ],
  skill_item_effect: [{ id: 2014, ...k.seal(1, 15_000) }],
  effect: [{ id: 2014, ...fx('zone', 'ghost', 56, 'root'), ...k.following(28), topside: 2, startSound: Sound.seal }, gathered(20_141)],
}

/**
 * In seconds, as the text and the status want it. The placed row counts in milliseconds and
 * multiplies it: 1000 * 30 = 30_000. So the eye and the status that tells the ghost it is still
 * open run out together.
 */
const WATCHING = 30

/**
 * One cast starts two rows: 2015 places the eye, and 20_151 gives the ghost himself the status
 * that shows how long it will last. The rows 20_152 and 20_153 aren't in the skill's `effects`,
 * because the eye applies them to those who pass. One reveals them for 4000 ms and the other gives
 * the status that tells them so for 4 seconds, so these two times must stay equal. The radius of
 * 260 is both the area that the eye watches and the size of its picture. The two values in
 * `descArgs` fill the text in order, first the 30 seconds and then the 4.
 */
const eye: Kit = {
  skill: [
    {
      ...k.active(2015, '鬼眼', 'sense', 45),
      ...k.reaching(4100),
      desc: '在镇上任何地方睁开一只眼，%s秒内经过的五行者会暴露%s秒。',
      descArgs: k.values(WATCHING, 4),
      effects: [2015, 20_151],
      castClientScripts: script('Cast_1005'),
      startClientScripts: [casts],
      endClientScripts: [script('Skill_End_1001', { effect_id: 20_154, time: 1000 })],
      promptClientScript: script('Skill_Prompt_1002', {
        gameNum: 3,
        times: 20_000,
        desc: '找不到人？放一只鬼眼吧',
        showTime: 5000,
        skillId: 2011,
        inviewTime: 8000,
        viewDesc: '用鬼眼守住他的去路',
      }),
    },
  ],
  skill_item_effect: [
    { id: 2015, ...k.place({ life: 1000 * WATCHING, radius: 260 }), clientEffectId: 2015, applyEffects: [20_152, 20_153], misc: { noAngle: 1 } },
    k.givesSelf(20_151),
    { id: 20_152, ...k.reveal(4000) },
    { id: 20_153, ...k.give(2015) },
  ],
  status: [
    {
      ...k.timed(2015, '暴露', 'exposed', 4, '被鬼眼看见了，持续{0}秒'),
      clientRule: [Rule.STATUS_MINMAP_FLAG_PLAYER, Rule.STATUS_SHOW_IN_SMALLMAP_BY_ADDHERO],
      startEffect: 20_155,
    },
    { ...k.timed(20_151, '鬼眼', 'sense', WATCHING, '鬼眼还睁着，持续{0}秒'), clientScriptList: [script('status_1006', { selfCamp: 0 })] },
  ],
  effect: [
    { id: 2015, ...fx('zone', 'ghost', 260, 'exposed'), viewRadius: 260, smallMapTagId: 6, grassVisible: 1, misc: { useViewByCamp: 1 } },
    { id: 20_154, ...fx('pop', 'ghost', 40, 'sense'), ...k.overHead, startSound: Sound.haunt },
    { id: 20_155, ...fx('mark', 'ghost', 34, 'exposed'), ...k.overHead },
  ],
}

/**
 * Each of the three skills lists one row in `effects`, and helper rows with seven digits are
 * reached through `applyEffects`: stepping on the wax runs 3_021_011, and finding the nearest
 * player runs 3_023_011. The wax lies for 15 seconds, but its slowing lasts 4. It is `faster` with
 * negative numbers, so a sign lost there would turn the slowing into a help. The cold wave reaches
 * 260 in both the skill and its circle, and its gathering uses the effect 3_022_011 made below.
 * The revealing takes 4000 ms and its status 4 seconds, which must agree.
 */
const frozenCandle: Kit = {
  skill: [
    {
      ...k.active(302_101, '烛泪', 'candle', 18),
      ...k.byCircle(400, 120),
      desc: '滴下一片烛泪，%s秒内踩上去的五行者脚步变慢。',
      descArgs: k.values(15),
      effects: [302_101],
      castClientScripts: script('Cast_1016', { ...k.atEnemies(400), update: 1 }),
      startClientScripts: [casts],
    },
    {
      ...k.active(302_201, '寒潮', 'freeze', 25),
      ...k.reaching(260),
      desc: '凝神片刻，冻住身边的五行者%s秒。',
      descArgs: k.values(2.5),
      effects: [302_201],
      ...gathering(3_022_011),
    },
    {
      ...k.active(302_301, '寻火', 'exposed', 40),
      desc: '找到离你最近的一盏灯，让他暴露%s秒。',
      descArgs: k.values(4),
      effects: [302_301],
      startClientScripts: [casts],
    },
  ],
  skill_item_effect: [
    { id: 302_101, ...k.place({ life: 15_000, radius: 120 }), clientEffectId: 302_101, applyEffects: [3_021_011], misc: { noAngle: 1 } },
    { id: 3_021_011, ...k.give(302_101) },
    { id: 302_201, ...k.circle(260), ...k.give(302_201) },
    { id: 302_301, ...k.nearest(1), ...k.reveal(4000), applyEffects: [3_023_011] },
    { id: 3_023_011, ...k.give(302_301) },
  ],
  status: [
    { ...k.timed(302_101, '沾蜡', 'slow', 4, '脚下沾了蜡，持续{0}秒'), statusProps: k.faster(-120, -180), startEffect: 3_021_012 },
    {
      ...k.timed(302_201, '冻结', 'freeze', 2.5, '冻住了，持续{0}秒'),
      clientRule: [Rule.STATUS_TYPE_NO_MOVE, Rule.STATUS_TYPE_NO_OPEN_ACTION, Rule.STATUS_TYPE_NO_RESUE],
      clientScriptList: k.struggling,
      startEffect: 3_022_012,
    },
    {
      ...k.timed(302_301, '暴露', 'exposed', 4, '被冷烛找到了，持续{0}秒'),
      clientRule: [Rule.STATUS_MINMAP_FLAG_PLAYER, Rule.STATUS_SHOW_IN_SMALLMAP_BY_ADDHERO],
      startEffect: 3_023_012,
    },
  ],
  effect: [
    { id: 302_101, ...fx('zone', 'ghost', 120, 'candle'), viewRadius: 120, startSound: Sound.haunt },
    { id: 3_021_012, ...fx('trail', 'ghost', 40), ...k.atFeet },
    gathered(3_022_011),
    { id: 3_022_012, ...fx('mark', 'ghost', 34, 'freeze'), ...k.overHead, startSound: Sound.hit },
    { id: 3_023_012, ...fx('mark', 'ghost', 34, 'exposed'), ...k.overHead, startSound: Sound.haunt },
  ],
}

/**
 * How long the puff of smoke stays. The script that hides the ghost at the start gets 100 ms more,
 * 700 in all, so he doesn't reappear between the end of the smoke and the moment when the status
 * takes over.
 */
const VANISHING_MS = 600

/**
 * Stealth is a skill of two stages. The first gives status 308_101 for 6 seconds and opens the
 * second, 308_102, for the same 6000 ms, and casting the second clears that status early. So the 6
 * in the text, the status and `nextUseTimes` must be changed together, or the second stage could
 * outlast what it ends. The second stage is written out without `k.active` and has a cool-down of
 * 0, so `skillsOf` leaves it alone. The dash repeats its range of 400 and the blink its 450 in the
 * arrow or circle, the aiming script and the row that moves the ghost.
 */
const nightWatch: Kit = {
  skill: [
    {
      ...k.active(308_101, '潜行', 'unseen', 25),
      skillSubType: TypeDefine.SKILL_SUB_TYPE_MORE,
      nextSkillIdList: [308_102],
      nextUseTimes: [6000],
      desc: '隐去身形%s秒，可以穿门而过；出手就会现身。',
      descArgs: k.values(6),
      useSoul: true,
      effects: [308_101],
      castClientScripts: script('Cast_1009'),
      // After that only the status may hide him, because it can end without the second stage being cast.
      startClientScripts: [
        script('Skill_Other_1003', { action_id: Action.ghostCast, effect_id: 3_081_011, time: 200 }),
        script('comm_1002', { time: VANISHING_MS + 100 }),
      ],
    },
    {
      id: 308_102,
      name: '现身',
      icon: 'ghost',
      desc: '提前结束潜行。',
      skillType: TypeDefine.SKILL_TYPE_MORE,
      CD: 0,
      unShow: 1,
      effects: [308_102],
      startClientScripts: [script('Skill_Other_1004', { effect_id: 3_081_011 }), script('Skill_Comm_1005', { action_id: Action.ghostCast })],
    },
    {
      ...k.active(308_201, '冲撞', 'dash', 25),
      ...k.byArrow(400),
      desc: '向前猛冲一段距离。',
      effects: [308_201],
      castClientScripts: script('Cast_1000', k.atEnemies(400)),
      startClientScripts: [
        casts,
        script('comm_1013', {
          targetScale: 0.6,
          scaleSpeed: 0.004,
          resumeScaleSpeed: 0.003,
          scaleDelayTime: 200,
          targetAlpha: 0.4,
          alphaSpeed: 0.006,
          resumeAlphaSpeed: 0.004,
          alphaDelayTime: 200,
        }),
      ],
    },
    {
      ...k.active(308_501, '移形', 'blink', 30),
      ...k.byCircle(450, 40),
      desc: '瞬间移动到选定的地方。',
      effects: [308_501],
      castClientScripts: script('Cast_1016', { ...k.atEnemies(450), farDistance: 1, update: 1 }),
      startClientScripts: [casts, script('comm_1001'), script('comm_1002', { time: 200 }), k.shows(308_501)],
    },
  ],
  skill_item_effect: [k.givesSelf(308_101), { id: 308_102, ...k.self, ...k.clear(308_101) }, { id: 308_201, ...k.dash(400) }, { id: 308_501, ...k.blink(450) }],
  status: [
    {
      ...k.timed(308_101, '潜行', 'unseen', 6, '五行者看不见你，持续{0}秒'),
      clientRule: [Rule.STATUS_TYPE_VISIBLE_CAMP, Rule.STATUS_TYPE_NO_FIND_BY_SEARCH, Rule.STATUS_NO_SHOW_DANGERWARN, Rule.STATUS_TYPE_CORSS_DOOR],
      clientScriptList: [script('status_1004', { skill_id: 308_101, effect_list: [3_081_011] })],
      startEffect: 308_101,
    },
  ],
  effect: [
    { id: 308_101, ...fx('trail', 'ghost', 40), ...k.following(0, { follow_visible: 0 }), scripts: [script('effect_1016', { statusId: 308_101, camp: 0 })] },
    { id: 3_081_011, ...fx('puff', 'ghost', 60), ...k.following(40), removeTime: VANISHING_MS, startSound: Sound.vanish },
    { id: 308_501, ...fx('puff', 'ghost', 60), ...k.staying(40), startSound: Sound.vanish },
  ],
}

/** The skills of one ghost. A piece of equipment that all ghosts can wear makes them ready sooner. */
function skillsOf(roleId: number, kit: Kit): Kit {
  // Rows without a cool-down, or with 0 like the second stage of stealth, have nothing to shorten
  // and pass unchanged. The others are copied, with 14 added after the reductions they have: the
  // hand's [12] becomes [12, 14], and a row without the column gets [14]. The kit that was passed
  // in isn't changed.
  const skill = kit.skill?.map((row) => (row.CD ? { ...row, decCD: [...(row.decCD ?? []), 14] } : row))
  // `skill` stands after the spread so that the new rows replace the old ones. The other tables of
  // the kit go through as they are, and the owner is added to the result.
  return k.ownedBy({ roleId }, { ...kit, skill })
}

/**
 * The shared kit stays outside `skillsOf`: it belongs to no single ghost, and its attack keeps the
 * one reduction 13. The seeker's skills are four kits for readability, each bound to 301
 * separately. The kits above aren't exported, so a new one takes effect only when it is listed
 * here.
 */
export const ghostKits: Kit[] = [
  everyGhost,
  ...[hand, web, sealing, eye].map((kit) => skillsOf(301, kit)),
  skillsOf(302, frozenCandle),
  skillsOf(308, nightWatch),
]
