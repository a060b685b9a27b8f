/** Statuses that the rules give, and effects that code names by number. */

import { StatusProp } from '#common/define/Enums'
import { StatusDefine as Rule } from '#common/define/StatusDefine'
import { drawn, fx } from '#content/skeletons/fx'
import type { TableRow } from '#tables/tableColumns'
import sprayPaints from '../rows/sprayPaint'
import { elements } from './fiveElements'
import type { Effect, Kit } from './kit'
import * as k from './kit'
import { script } from './kit'
import { Sound } from './sounds'

/** The line under the ghost's aims that says why there is no button. */
const NO_KILL_YET = 52

const rules: Kit = {
  status: [
    // 11, 12 and 16 are given to the player when a trial has been decided. The server doesn't know them, so they outlast a reconnect.
    { id: 11, name: '止步', misc: { reconnectRemove: 1 }, clientRule: [Rule.STATUS_TYPE_NO_MOVE, Rule.STATUS_TYPE_NO_RUM] },
    {
      id: 12,
      name: '停手',
      misc: { reconnectRemove: 1 },
      clientRule: [Rule.STATUS_TYPE_NO_USE_ITEM, Rule.STATUS_TYPE_NO_RESUE, Rule.STATUS_TYPE_NO_OPEN_ACTION],
    },
    { id: 13, name: '隐藏', misc: { reconnectRemove: 1 }, clientRule: [Rule.STATUS_TYPE_VISIBLE] },
    { id: 16, name: '收势', misc: { reconnectRemove: 1 }, clientRule: [Rule.STATUS_TYPE_NO_USE_SKILL, Rule.STATUS_TYPE_NO_USE_KILL] },
    { id: 303, name: '等待指引', clientRule: [Rule.STATUS_GUIDE_NO_MOVE] },
    // The script reports a ghost with less life than `hp`. That is always so here, so the tutorial hears at once that its ghost is hit.
    { id: 304, name: '晃眼', startEffect: 304, clientScriptList: [script('role_2008', { hp: 10_000 })] },
    {
      id: 105_001,
      name: '冲刺',
      clientRule: [Rule.STATUS_MOVE_BY_SKILL, Rule.STATUS_TYPE_FORBID_SEND_MOVE, Rule.STATUS_NO_ANGLE, Rule.STATUS_TYPE_CHANGE_ROLE_RUN_ACTION],
      applyArg: { effectStatusList: { DASH: { speed: 1000 } } },
      clientScriptList: [script('status_2007')],
      startEffect: 105_001,
    },
    // Nobody is out of a match before it has properly begun.
    {
      ...k.timed(202, '开场', 'wait', 60, '开场{0}秒内不能处决倒地的人'),
      clientRule: [Rule.STATUS_TYPE_NO_USE_KILL],
      misc: { promptList: [{ id: NO_KILL_YET, subType: 2 }] },
    },
    { id: 203, name: '不可处决', clientRule: [Rule.STATUS_TYPE_NO_USE_KILL] },
    { ...k.timed(201_001, '首开', 'unlock', 0, '第一个开启玄关，之后开得更快'), statusProps: [[StatusProp.CofferSpeed, 10]] },
    {
      id: 301,
      name: '涉水',
      clientRule: [Rule.STATUS_TYPE_WADE],
      statusProps: k.faster(-50, -80),
      clientScriptList: [script('status_1009', { effect_list: [3011, 3012], soundId: Sound.wade })],
    },
    {
      ...k.timed(302, '潜水', 'water', 0, '藏在水下，留意剩下的气'),
      clientRule: [Rule.STATUS_TYPE_DIVE, Rule.STATUS_TYPE_NO_RUM, Rule.STATUS_TYPE_NO_USE_ITEM, Rule.STATUS_TYPE_MUTE_MOVE_SOUND],
      clientScriptList: [script('status_2006')],
      startEffect: 302,
    },
  ],
  effect: [
    { id: 105_001, ...fx('trail', 'lamp', 40), ...k.atFeet, startSound: Sound.dash },
    { id: 304, ...fx('mark', 'lamp', 34, 'blind'), ...k.overHead },
    { id: 3011, ...fx('halo', 'water', 46), ...k.atFeet },
    { id: 3012, ...fx('ring', 'water', 60), ...k.atFeet, loop: -1 },
    { id: 302, ...fx('trail', 'water', 40), ...k.atFeet },
  ],
}

const altar: Kit = {
  status: [
    {
      ...k.timed(305, '赐福', 'relight', 30, '脚步变沉，但开玄关更快，还感觉得到审判者在哪里'),
      clientRule: [Rule.STATUS_OPEN_COFFER_BOX_BAR_ADD_BUFF],
      statusProps: [[StatusProp.CofferSpeed, 20], ...k.faster(-10, -15)],
      clientScriptList: [script('status_1007', { standEffectId: 3051, moveEffectId: 3052, runEffectId: 3052 })],
      startEffect: 305,
    },
    {
      ...k.timed(306, '诅咒', 'curse', 20, '开箱子变慢'),
      clientRule: [Rule.STATUS_TYPE_HUMAN_MAP_POINT_ORANGE, Rule.STATUS_OPEN_ITEM_BOX_BAR_DE_BUFF, Rule.STATUS_OPEN_KEY_BOX_BAR_DE_BUFF],
      statusProps: [[StatusProp.BoxSpeed, -25]],
      startEffect: 306,
    },
  ],
  effect: [
    { id: 305, ...k.pointer('ghost'), scripts: [script('effect_2004', { selfCamp: 0 })] },
    { id: 3051, ...fx('halo', 'good', 52), ...k.fading },
    { id: 3052, ...fx('trail', 'good', 40), ...k.fading },
    { id: 306, ...fx('mark', 'danger', 30, 'curse'), ...k.overHead, scripts: [script('effect_1021')] },
    { id: 76, ...drawn('encounter', 'newAnimation'), ...k.overHead, topside: 8, shaderName: 'noAdd' },
    { id: 3006, ...drawn('ghostBoyLeaves', 'out', 1), topside: 8, shaderName: 'noAdd', ...k.staying(30), startSound: Sound.vanish },
  ],
}

const COFFER_FULL = [990_003, 990_006, 990_009, 990_012, 990_015]

const byElement = elements.flatMap(({ id, colour }): Effect[] => [
  // Reminds the ghost of an element that he knows, even in the dark.
  { id: 41 + id, ...fx('ring', colour, 140), grassVisible: 1 },
  { id: 899_050 + id, ...fx('halo', colour, 36), ...k.atFeet },
  { id: 70 + id, ...fx('ring', colour, 140), ...k.atFeet },
  { id: 85 + id, ...fx('pop', colour, 40, colour), ...k.overHead },
  { id: COFFER_FULL[id - 1], ...fx('burst', colour, 130), param: { offsetY: 30 } },
])

const onFigures: Effect[] = [
  { id: 33, ...fx('glow', 'lamp', 50), ...k.atFeet },
  { id: 899_050, ...fx('halo', 'lamp', 36), ...k.atFeet },
  { id: 899_056, ...fx('mark', 'danger', 30, 'relight'), ...k.following(84) },
  { id: 899_064, ...fx('mark', 'danger', 44, 'kill'), ...k.following(92) },
  { id: 899_067, ...fx('halo', 'good', 36), ...k.atFeet },
  { id: 899_068, ...fx('halo', 'danger', 36, 'dashed'), ...k.atFeet },
  { id: 899_065, ...fx('mark', 'ghost', 26, 'wait'), ...k.following(84) },
  {
    id: 899_057,
    ...drawn('footprint', 'newAnimation', 1),
    topside: 6,
    shaderName: 'noAdd',
    viewRadius: 10,
    removeTime: 4000,
    backGroundPlay: 1,
    misc: { need_angle: 1 },
  },
  { id: 58, ...drawn('shadow', 'newAnimation', 0), ...k.atFeet, topside: 6, shaderName: 'noAdd' },
  // Ghosts leave no prints, which would betray where one has hidden.
  { id: 59, ...drawn('drift', 'newAnimation'), ...k.fading, topside: 6, shaderName: 'noAdd', scripts: [script('effect_1017', { speed: 0.1 })] },
  ...['like', 'charm', 'invite'].map((icon, i) => ({ id: 61 + i, ...fx('pop', 'lamp', 40, icon), ...k.overHead })),
  { id: 7050, ...fx('pop', 'lamp', 40, 'tea'), ...k.overHead },
  { id: 85, ...fx('puff', 'wood', 60), ...k.staying(20), grassVisible: 1 },
  { id: 111, ...fx('glow', 'good', 70), ...k.onBody, startSound: Sound.heal },
  { id: 509, ...fx('mark', 'ghost', 34, 'exposed'), ...k.overHead },
  { id: 516, ...fx('glow', 'lamp', 90), ...k.onBody, startSound: Sound.heal },
  { id: 524, ...fx('gather', 'lamp', 70), ...k.atFeet, loop: -1 },
  // On a coffer that somebody opens who has chosen a look for that.
  { id: 615, ...fx('pop', 'lamp', 60, 'gate'), param: { offsetY: 60 } },
  { id: 6013, ...fx('burst', 'lamp', 130), param: { offsetY: 20 }, startSound: Sound.flash },
  { id: 6014, ...fx('glow', 'lamp', 30), loop: -1, removeTime: 700, scripts: [script('effect_2008')] },
]

const pointers: Effect[] = [
  { id: 47, ...k.pointer('lamp'), scripts: [script('effect_1007', { distance: k.squared(120) })] },
  { id: 48, ...k.pointer('lamp'), showType: 0, scripts: [script('effect_1005')] },
  { id: 49, ...k.pointer('lamp'), showType: 0, scripts: [script('effect_2001')] },
  { id: 60, ...fx('zone', 'lamp', 60, 'signal') },
  { id: 66, ...drawn('cofferPointer', '1start', 0), ...k.fading, topside: 8, shaderName: 'noAdd', scripts: [script('effect_1009')] },
]

const paints = sprayPaints.rows as TableRow<'sprayPaint'>[]
const FIRST_PAINT = 81

/** What each spray paint leaves on the ground: its own picture. */
const sprayed: Kit = {
  skill_item_effect: paints.map(({ id }, i) => ({
    id,
    ...k.place({ life: 20_000, radius: 0 }),
    clientEffectId: FIRST_PAINT + i,
    misc: { noAngle: 1 },
  })),
  effect: paints.map(({ resId }, i) => ({ id: FIRST_PAINT + i, ...fx('zone', 'lamp', 40, resId), viewRadius: 40 })),
}

const named: Kit = { effect: [...byElement, ...onFigures, ...pointers] }

/** Effects that code or the server uses directly. No role or item names them, so they are preloaded with the map. */
export const commonKits: Kit[] = [rules, altar, sprayed, named].map((kit) => ({ ...kit, effect: kit.effect?.map((row) => ({ ...row, ...k.onEveryMap })) }))
