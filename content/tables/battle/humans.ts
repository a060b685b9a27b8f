/** The skills of the five lanterns, and the disguise of hiders. */
import { INTERRUPT_TYPE, StatusProp } from '#common/define/Enums'
import { StatusDefine as Rule } from '#common/define/StatusDefine'
import { fx } from '#content/skeletons/fx'
import type { Kit, Status } from './kit'
import * as k from './kit'
import { Action, ProgressBar, script } from './kit'
import { Sound } from './sounds'

/**
 * Skin ids, handed as they are to `applyArg` of status 1111 below. The row holds this very array
 * and no copy, so code that imports it must not sort or change it in place.
 */
export const DISGUISES = [11911, 11912, 11913, 11914]

/**
 * The human counterpart of the ghosts' casting pose, shared by the active skills below. The healer
 * plays it only once his gathering is over, because he has another pose until then.
 */
const casts = k.acts(Action.cast)

/** The lasting status of a human. Every human has exactly one, so it also carries the hint that teaches newcomers to run. */
const lasting = (id: number, name: string, more: Status): Status => ({
  id,
  name,
  clientScriptList: [script('status_2005', { num: 3, time: 15_000, power: 0.8, desc: '按住这里可以奔跑' })],
  ...more,
})

/**
 * The flash covers a fan of 380 by 70 degrees, and effect 1011 is drawn with the same two numbers,
 * so players see what is hit. It gives status 1011, which the spotlight in items.ts gives too: a
 * longer blindness here makes that item stronger as well. The passive skill does nothing by
 * itself. Row 1012 gives the human the lasting status, and its `CofferSpeed` of 15 is the number
 * that the text promises.
 */
const metal = k.ownedBy(
  { roleId: 101 },
  {
    skill: [
      {
        ...k.active(1011, '金光', 'flash', 35),
        ...k.byArrow(380),
        desc: '灯笼骤然大亮，使面前的审判者失明%s秒。',
        descArgs: k.values(2),
        decCD: [11],
        effects: [1011],
        castClientScripts: script('Cast_1013', k.atEnemies(380)),
        startClientScripts: [casts, k.shows(1011)],
      },
      { ...k.passive(1012, '巧手', 'key'), desc: '开启玄关的速度提高%s%。', descArgs: k.values(15) },
    ],
    skill_item_effect: [{ id: 1011, ...k.fan(380, 70), ...k.give(1011) }, k.givesSelf(1012)],
    status: [
      { ...k.timed(1011, '失明', 'blind', 2, '什么也看不见，持续{0}秒'), clientRule: [Rule.STATUS_TYPE_VIEW], startEffect: 10_115 },
      lasting(1012, '巧手', { statusProps: [[StatusProp.CofferSpeed, 15]] }),
    ],
    effect: [
      { id: 1011, ...fx('beam', 'lamp', 380, 70), ...k.facing, startSound: Sound.flash },
      { id: 10_115, ...fx('mark', 'lamp', 34, 'blind'), ...k.overHead },
    ],
  },
)

/**
 * The length of the healer's gathering. The singing time, the span in which it can be interrupted
 * and the two animations all use it, so that the bar, the pose and the effect end together.
 */
const WIND_UP_MS = 800
/**
 * Removes the effect that `Skill_Swing_1002` shows. It is needed both when the gathering is
 * cancelled and when the healing starts, so both lists begin with it.
 */
const stopsGathering = script('Skill_Comm_1003', { effect_list: [10_211] })

/**
 * The healing can be broken off by the player or by moving, and the span [0, 800] covers the whole
 * gathering, so there is no late moment at which walking away is free. The radius of 220 stands in
 * the reach, the healing circle and both of its effects, and the 100 points in the text and the
 * row. The rustling leaves of effect 1022 are shown to their owner alone. They belong to the
 * lasting status, so they last as long as it does.
 */
const wood = k.ownedBy(
  { roleId: 102 },
  {
    skill: [
      {
        ...k.active(1021, '回春', 'heal', 60),
        ...k.reaching(220),
        desc: '站定片刻，为自己和身边的队友恢复%s点生命。',
        descArgs: k.values(100),
        effects: [1021],
        singingTime: WIND_UP_MS,
        interruptTypes: [INTERRUPT_TYPE.INITIATIVE, INTERRUPT_TYPE.MOVE],
        interruptSingingTimes: [0, WIND_UP_MS],
        misc: { singingShowCancel: 1 },
        preStartClientScripts: [
          script('Skill_Swing_1001', { totalTime: WIND_UP_MS, action_id: Action.gather }),
          script('Skill_Swing_1002', { totalTime: WIND_UP_MS, effect_id: 10_211 }),
          script('Skill_Swing_1003', { barType: ProgressBar.healing, soundId: Sound.gather }),
        ],
        preCancleClientScripts: [stopsGathering, k.acts(Action.none)],
        startClientScripts: [stopsGathering, casts, k.shows(1021)],
      },
      { ...k.passive(1022, '藏叶', 'hide'), desc: '脚步很轻，穿过草丛也不会发出声音。' },
    ],
    skill_item_effect: [{ id: 1021, ...k.circle(220, { who: 'friend' }), ...k.heal({ hp: 100 }) }, k.givesSelf(1022)],
    status: [lasting(1022, '藏叶', { clientRule: [Rule.STATUS_TYPE_MUTE_MOVE_SOUND, Rule.STATUS_TYPE_GRASS_NO_SOUND], startEffect: 1022 })],
    effect: [
      { id: 1021, ...fx('ring', 'good', 220), ...k.atFeet, startSound: Sound.heal },
      { id: 10_211, ...fx('gather', 'good', 220), ...k.atFeet },
      { id: 1022, particleID: 1, loop: -1, topside: 8, shaderName: 'noAdd', ...k.following(30), showType: k.SeenBy.owner, scripts: [script('effect_1011')] },
    ],
  },
)

/**
 * Both skills work only on the one who has them, so both rows are `givesSelf`: 1031 for a status
 * of 4 seconds and 1032 for the lasting one. The 4 appears in the text and in the status. The
 * passive skill has no picture, since all it does is raise `DangerWarning`.
 */
const water = k.ownedBy(
  { roleId: 103 },
  {
    skill: [
      {
        ...k.active(1031, '踏浪', 'dash', 20),
        desc: '%s秒内移动速度提高%s点。',
        descArgs: k.values(4, 202),
        effects: [1031],
        startClientScripts: [casts, script('comm_1003', { musicId: Sound.dash })],
      },
      { ...k.passive(1032, '听潮', 'sense'), desc: '更早听见审判者靠近。' },
    ],
    skill_item_effect: [k.givesSelf(1031), k.givesSelf(1032)],
    status: [
      { ...k.timed(1031, '踏浪', 'fast', 4, '跑得更快，持续{0}秒'), statusProps: k.faster(80, 80), startEffect: 1031 },
      lasting(1032, '听潮', { statusProps: [[StatusProp.DangerWarning, 100]] }),
    ],
    effect: [{ id: 1031, ...fx('trail', 'lamp', 40), ...k.fading, scripts: [script('effect_1017', { speed: 0.1, soundId: Sound.rush })] }],
  },
)

/**
 * Shared by the row that hits and the effect that flies, which would otherwise drift apart on the
 * way.
 */
const FIRE_SPEED = 700

/**
 * `k.shot` yields several rows, so it is spread into the list beside the passive one. Whoever is
 * hit gets status 1041, slower by the negative numbers in `faster`. The range of 600 is repeated
 * in the arrow, the aiming script and the shot. Flame 10_411 is tied to the bolt by `synId`. The
 * bursts are numbered from the shot: 10 * 1041 + 2 = 10_412 on a body, and + 3 = 10_413 where it
 * stays in place.
 */
const fire = k.ownedBy(
  { roleId: 104 },
  {
    skill: [
      {
        ...k.active(1041, '火弹', 'bolt', 25),
        ...k.byArrow(600),
        desc: '掷出一团火，使命中的审判者减速%s秒。',
        descArgs: k.values(4),
        effects: [1041],
        castClientScripts: script('Cast_1011', k.atEnemies(600)),
        startClientScripts: [casts],
      },
      { ...k.passive(1042, '余烬', 'burn'), desc: '救起队友的速度提高%s%。', descArgs: k.values(30) },
    ],
    skill_item_effect: [...k.shot(1041, 600, FIRE_SPEED, k.give(1041)), k.givesSelf(1042)],
    status: [
      { ...k.timed(1041, '灼伤', 'slow', 4, '脚步变慢，持续{0}秒'), statusProps: k.faster(-160, -160), startEffect: 10_415 },
      lasting(1042, '余烬', { statusProps: [[StatusProp.RescueSpeed, 30]] }),
    ],
    effect: [
      {
        id: 1041,
        ...fx('bolt', 'lamp', 20),
        ...k.flying(1041, FIRE_SPEED),
        startSound: Sound.throw,
        pointLightId: 5,
        synId: 10_411,
        misc: { syncFlowParent: 0 },
      },
      { id: 10_411, particleID: 2, loop: -1, topside: 2, shaderName: 'noAdd', posType: 1, scripts: [script('effect_1012', { offset: { x: 0, y: 12 } })] },
      { id: 10_412, ...fx('burst', 'lamp', 70), ...k.onBody, startSound: Sound.hit },
      { id: 10_413, ...fx('burst', 'lamp', 70), ...k.staying() },
      { id: 10_415, ...fx('mark', 'lamp', 34, 'burn'), ...k.overHead },
    ],
  },
)

/**
 * The shield is status 1051: it ends after 4 seconds, or is used up by the single hit in
 * `HitsBlocked`, and `breakEffect` is the look of that. The bubble's script watches the same
 * status id, so the two must be renumbered together. The small mark 10_511 is set up by
 * `initClientScripts` and not by casting. Its height of 112 is given twice, to `following` and in
 * `param`.
 */
const earth = k.ownedBy(
  { roleId: 105 },
  {
    skill: [
      {
        ...k.active(1051, '护身', 'guard', 30),
        desc: '%s秒内抵挡一次攻击。',
        descArgs: k.values(4),
        effects: [1051],
        initClientScripts: [script('Skill_Other_1002', { effect_id: 10_511 })],
        startClientScripts: [casts],
      },
      { ...k.passive(1052, '厚土', 'shield'), desc: '开启箱子的速度提高%s%。', descArgs: k.values(35) },
    ],
    skill_item_effect: [k.givesSelf(1051), k.givesSelf(1052)],
    status: [
      { ...k.timed(1051, '护身', 'shield', 4, '抵挡一次攻击，持续{0}秒'), statusProps: [[StatusProp.HitsBlocked, 1]], startEffect: 1051, breakEffect: 10_512 },
      lasting(1052, '厚土', { statusProps: [[StatusProp.BoxSpeed, 35]] }),
    ],
    effect: [
      { id: 1051, ...fx('zone', 'lamp', 70), ...k.following(54), startSound: Sound.shield, scripts: [script('effect_1015', { statusId: 1051 })] },
      {
        id: 10_511,
        ...fx('mark', 'lamp', 20, 'guard'),
        ...k.following(112, { followInfloorHide: 1 }),
        param: { offsetX: -42, offsetY: 112 },
        showType: k.SeenBy.side,
      },
      { id: 10_512, ...fx('burst', 'lamp', 90), ...k.onBody, startSound: Sound.shield },
    ],
  },
)

/**
 * The disguise is a status of 15 seconds, the number in the text too, that carries the list of
 * possible skins. It uses effect 1111 as both its start and its end, so the same puff covers the
 * change into a thing and the change back.
 */
const hider = k.ownedBy(
  { roleId: 119 },
  {
    skill: [
      {
        ...k.active(1111, '变身', 'double', 20),
        desc: '变成镇上随处可见的东西，持续%s秒。',
        descArgs: k.values(15),
        effects: [1111],
        misc: { needJoystick: 1 },
        castClientScripts: script('Cast_1020', { resName: 'skinStrip' }),
        startClientScripts: [casts],
      },
    ],
    skill_item_effect: [k.givesSelf(1111)],
    status: [
      {
        ...k.timed(1111, '变身', 'double', 15, '看起来是件东西，持续{0}秒'),
        clientRule: [Rule.STATUS_TYPE_USE_ROLEINFO_ICON],
        applyArg: { effectStatusList: { TRANSFIGURATION: { skinIds: DISGUISES } } },
        startEffect: 1111,
        endEffect: 1111,
      },
    ],
    effect: [
      { id: 1111, ...fx('puff', 'lamp', 60), ...k.following(30), startSound: Sound.vanish },
      // A mark by which hiders recognise each other.
      { id: 11_111, ...fx('mark', 'lamp', 24, 'human'), ...k.overHead },
    ],
  },
)

/**
 * Each kit is already bound to its role, so nothing is added here. A kit that isn't in this list
 * has no effect, since none of them is exported.
 */
export const humanKits: Kit[] = [metal, wood, water, fire, earth, hider]
