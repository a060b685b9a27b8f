/** Keys, and items that players find in boxes or bring with them. */
import { INTERRUPT_TYPE, ItemPageType, ItemSubType, ItemType } from '#common/define/Enums'
import { StatusDefine as Rule } from '#common/define/StatusDefine'
import type { FxColour } from '#content/skeletons/fx'
import { drawn, fx } from '#content/skeletons/fx'
import type { Item } from '../itemRow'
import { item } from '../itemRow'
import { elements } from './fiveElements'
import { CHILLED } from './ghosts'
import type { Kit } from './kit'
import * as k from './kit'
import { Action, ProgressBar, script } from './kit'
import { Sound } from './sounds'

/**
 * Taken out of the enum at run time, to serve as keys of `OWNED` and for comparison. `ItemSubType`
 * therefore can't become a `const enum`, which TypeScript doesn't allow to be destructured.
 */
const { DaoJu, GuiJu, BattleItem } = ItemSubType

/** Rows of the prompt table. */
const [CLEARED, RUNNING_OUT] = [19, 51]
/**
 * Added to an item's id to number its effect on the ground, for example 40_000 + 801 = 40_801.
 * This keeps those rows clear of the effects numbered from ten times the id.
 */
const ON_THE_GROUND = 40_000
/**
 * Has a name because `usable` must recognise this one item. The label and the summoning row use it
 * as well, so they can't disagree with that test.
 */
const DOUBLE = 810

/** By sub-type: columns of props, which can be owned and brought along. Other battle items are only found. */
const OWNED: Record<number, Item> = {
  [DaoJu]: { pageType: ItemPageType.FiveEle, exchangeMoney: 20, sellPrice: { money: 20 } },
  [GuiJu]: { pageType: ItemPageType.Judge, exchangeMoney: 20, sellPrice: { money: 20 } },
}

/**
 * The order matters: the tuple is spread as the first arguments of `item`, and the functions below
 * pick its parts by position. `sign` also chooses the drawings, `loot_` plus the sign on the
 * ground and the sign itself above the user's head.
 */
type Label = [id: number, subType: ItemSubType, quality: number, sign: string, name: string, desc: string]

/** The item, and the effect that shows it on the ground. */
function carried(label: Label, more: Item, url = `loot_${label[3]}`): Required<Pick<Kit, 'item' | 'effect'>> {
  // The rest of the label is passed on whole, and the sign has already been read for the default
  // of `url`.
  const [id, subType] = label
  // One number for both rows below: the item names the effect by it, and the effect has it as its
  // id.
  const skinId = ON_THE_GROUND + id
  // Later spreads win: first the defaults, then the columns of owned props, then `more`. So the
  // firework's `useCnt` of 2 replaces the 1. For found items `OWNED[subType]` is undefined, and
  // spreading that adds nothing.
  return {
    item: [item(...label, { type: ItemType.BATTLE, subID: id, useCnt: 1, skinId, ...OWNED[subType], ...more })],
    effect: [{ id: skinId, ...drawn(url, 'idle'), className: 'ItemAniSkin', shaderName: 'noAdd', viewRadius: 24 }],
  }
}

/**
 * The item does everything in the kit's `skill_item_effect` that isn't started by another row there. Every use shows the item above its user's
 * head.
 */
function usable(label: Label, { useItemClientScripts = [], ...more }: Item, kit: Kit): Kit {
  // The gap in the pattern skips the quality.
  const [id, subType, , sign] = label
  // Decides by the sub-type alone whether the user takes the ghosts' pose and colour or those of
  // the lanterns.
  const isGhosts = subType === GuiJu
  const deeds = kit.skill_item_effect ?? []
  // The ids of rows that another row starts. They are left out of the item's `effects`, or they
  // would also run at once on use: if row 1 applies row 2, the item lists only 1.
  const brought = deeds.flatMap((deed) => deed.applyEffects ?? [])
  // For item 801 this is 8019. The ending 9 is reserved for this effect, so a kit must not give it
  // to a row of its own.
  const used = 10 * id + 9
  // `useItemClientScripts` was taken out of `more` on purpose. Left in, it would replace this list
  // and the item would no longer appear above the head. The item's own scripts run first, so the
  // spotlight stops aiming before its user takes the new pose.
  const own = carried(label, {
    effects: deeds.map((deed) => deed.id).filter((deed) => !brought.includes(deed)),
    useItemClientScripts: [...useItemClientScripts, script('item_1001', { effect_id: used, action_id: isGhosts ? Action.ghostCast : Action.cast })],
    ...more,
  })
  // Opponents mustn't see who has made a double of himself.
  const isSecret = id === DOUBLE && { showType: k.SeenBy.side }
  // `isSecret` is false for every other item, and spreading false adds nothing. It comes last so
  // that its `showType` wins over that of `overHead`.
  const shown = { id: used, ...fx('pop', isGhosts ? 'ghost' : 'lamp', 40, sign), ...k.overHead, startSound: Sound.use, ...isSecret }
  // `item` and `effect` replace those of the kit, so the kit's effects are added again at the end
  // of the list. Statuses and deeds come through the spread.
  return k.ownedBy({ itemId: id }, { ...kit, item: own.item, effect: [...own.effect, shown, ...(kit.effect ?? [])] })
}

/**
 * Chooses the script that answers the player's press. Items without it, such as the potion, set no
 * such column.
 */
const input = (name: string, param?: object) => ({ doUseItemClientScripts: script(name, param) })
/** Without `aim` it first points where the hero looks. */
const byArrow = (name: string, range: number, aim?: object) => ({
  ...input(name, aim),
  requireArg: { radius: range },
  misc: { needJoystick: 1, arrowName: 'arrow' },
})
/**
 * `range` is how far away the place may be, and `radius` the size of the circle drawn there, so it
 * should equal the area of the deed: 130 for the firework in both. This fills `misc` whole, and an
 * item that adds its own `misc` afterwards would lose the joystick and the circle.
 */
const byCircle = (name: string, range: number, radius: number, obstacle: number) => ({
  ...input(name, { obstacle, selfCamp: 0, hp: 100_000 }),
  requireArg: { radius: range },
  misc: { needJoystick: 1, areaCircleName: 'circle', itemArrowAreaSmallRad: radius },
})
/**
 * A complete `misc` for a status. One that needs more in that column must spread this into it, as
 * the umbrella does.
 */
const countingDown = { promptList: [{ id: RUNNING_OUT, subType: 1 }] }
/**
 * For items that take time to use. Besides moving and the player's own wish, casting a skill
 * breaks them off too, unlike the healer's gathering.
 */
const brokenByMoving = { interruptTypes: [INTERRUPT_TYPE.INITIATIVE, INTERRUPT_TYPE.MOVE, INTERRUPT_TYPE.CAST_SKILL] }

/**
 * Built before the list because its effect is changed there. It isn't made by `usable`, so it has
 * no deeds and no picture for its use, and its drawing has a name without the usual prefix.
 */
const key = carried([800, BattleItem, 2, 'key', '钥匙', '把同色的玄关开启一次。'], { misc: { isKey: 1 } }, 'key')

/**
 * The five master keys get their ids and their coffer colour from the number of the element: metal
 * gives item 2001, `keyColor` 1 and the drawing `loot_keyAll_metal`. Renumbering an element
 * therefore renames its key. Each takes 20 seconds to use and is lost to any of the three
 * interruptions above.
 */
const keys: Kit[] = [
  // Keys come out of boxes, so the preloader can't see them in a snapshot. They are loaded with every map.
  { ...key, effect: key.effect.map((row) => ({ ...row, ...k.onEveryMap })) },
  ...elements.map(({ id, name, colour }) =>
    carried(
      [2000 + id, BattleItem, 5, 'keyAll', `${name}万能匙`, `不必走近，就能把${name}玄关开启一次。`],
      { useTime: 20_000, ...brokenByMoving, ...input('itemUse_1003'), misc: { isSuperKey: 1, keyColor: id, bar_type: ProgressBar.superKey } },
      `loot_keyAll_${colour}`,
    ),
  ),
]

/**
 * Ends the running script `item_2002` by its name, so the name must match the one started before
 * use. Both finishing and cancelling need it.
 */
const stopsBandaging = script('comm_1004', { script_name: 'item_2002' })

/**
 * The bandage restores 300, and its reminder has the same number as `hp`, to be changed with it.
 * The mugwort clears status 20_111, which the ghosts' hand defines, and also takes down the prompt
 * `CHILLED` that came with it.
 */
const remedies = [
  usable(
    [801, DaoJu, 1, 'bandage', '纱布', '站定包扎两秒，恢复一段生命。'],
    {
      useTime: 2000,
      ...brokenByMoving,
      ...input('itemUse_1002', { starNum: 10 }),
      misc: { bar_type: ProgressBar.healing, bar_sound: Sound.gather, battleItemUsePkgName: 'BandageUse' },
      preUseItemClientScripts: [script('item_2002', { effect_id: 801, action_id: Action.work, move_action_id: Action.work })],
      useItemClientScripts: [stopsBandaging],
      canclePreClientScripts: [stopsBandaging],
      useItemPromptClientScript: script('item_Prompt_1001', { starNum: 10, hp: 300, times: 3000, showTime: 5000, desc: '受伤了，包扎一下吧' }),
    },
    { skill_item_effect: [{ id: 801, ...k.self, ...k.heal({ hp: 300 }) }], effect: [{ id: 801, ...fx('trail', 'good', 40), ...k.atFeet }] },
  ),
  usable([804, DaoJu, 2, 'tea', '热茶', '喝下后立即恢复全部体力。'], input('itemUse_1010'), {
    skill_item_effect: [{ id: 804, ...k.self, ...k.heal({ power: 1000 }) }],
  }),
  usable(
    [808, BattleItem, 2, 'regen', '艾草', '驱散身上的阴寒。'],
    { ...input('itemUse_1006'), misc: { clearStatusProType: CLEARED }, useItemClientScripts: [script('comm_1009', { id: CHILLED })] },
    { skill_item_effect: [{ id: 808, ...k.self, ...k.clear(20_111) }] },
  ),
]

/**
 * The times are repeated in the text, in seconds, and in the rows, in milliseconds where a deed
 * counts them. The umbrella's fading list must end with its status: at 5000 ms and at 6000 ms for
 * a status of 6 seconds. The kite's arrow is as long as its dash, 300, so it shows where the
 * flight ends.
 */
const escapes = [
  usable(
    [802, DaoJu, 2, 'potion', '疾行药水', '喝下后的五秒内跑得更快。'],
    { misc: { battleItemUsePkgName: 'PotionUse' } },
    {
      skill_item_effect: [k.givesSelf(802)],
      status: [{ ...k.timed(802, '疾行', 'fast', 5, '跑得更快，持续{0}秒'), statusProps: k.faster(60, 60), startEffect: 802, misc: countingDown }],
      effect: [{ id: 802, ...fx('trail', 'lamp', 40), ...k.fading, scripts: [script('effect_1017', { speed: 0.1, soundId: Sound.rush })] }],
    },
  ),
  usable([807, BattleItem, 3, 'lock', '门闩', '闩上身边的门，八秒内审判者打不开它。'], input('itemUse_1001', { distance: k.squared(140) }), {
    skill_item_effect: [{ id: 807, ...k.lockDoor(8000) }],
  }),
  usable(
    [809, BattleItem, 4, 'umbrella', '纸伞', '撑开后的六秒内，对手看不见你。'],
    { useTime: 500, misc: { bar_type: ProgressBar.hiding } },
    {
      skill_item_effect: [k.givesSelf(809)],
      status: [
        {
          ...k.timed(809, '隐身', 'unseen', 6, '对手看不见你，持续{0}秒'),
          clientRule: [
            Rule.STATUS_TYPE_VISIBLE_CAMP,
            Rule.STATUS_TYPE_NO_FIND_BY_SEARCH,
            Rule.STATUS_TYPE_NO_LUOPAN_SEARCH,
            Rule.STATUS_TYPE_HIDE_FLOWW_EFFECT,
          ],
          clientScriptList: [
            script('status_2006', {
              list: [
                { time: 5000, alpha: 0.45 },
                { time: 6000, alpha: 0.75 },
              ],
            }),
          ],
          startEffect: 809,
          misc: { ...countingDown, visableAlpha: 0.75 },
        },
      ],
      effect: [{ id: 809, ...fx('puff', 'lamp', 60), ...k.staying(30), startSound: Sound.vanish }],
    },
  ),
  usable([DOUBLE, BattleItem, 4, 'double', '纸人', '放出一个和你一模一样的纸人，它会向前走，碰到墙就停下，八秒后消失。'], byArrow('itemUse_1011', 300), {
    skill_item_effect: [{ id: DOUBLE, ...k.summon(8000) }],
    // The first effect is shown on the hero and his double when the hero is hit, the second when the double is hit.
    effect: [
      { id: 8101, ...fx('ring', 'lamp', 70), ...k.atFeet },
      { id: 8102, ...fx('puff', 'lamp', 60), ...k.staying(30) },
    ],
  }),
  usable([815, BattleItem, 3, 'kite', '风筝', '乘着风向前滑出一段距离。'], byArrow('itemUse_1011', 300), { skill_item_effect: [{ id: 815, ...k.dash(300) }] }),
]

/**
 * The type of box that the crane's pointer looks for. Other boxes don't attract it.
 */
const KEY_BOX = 102

/**
 * The crane works through a status of 20 seconds, whose start effect is the pointer, and the
 * pointer's script does the searching. The incense has no status, so its 10_000 ms are given to
 * the deed itself.
 */
const finders = [
  usable(
    [803, DaoJu, 4, 'crane', '纸鹤', '放出纸鹤，它会为你指出最近的钥匙箱。'],
    { exData: { customize: 1 } },
    {
      skill_item_effect: [k.givesSelf(803)],
      status: [{ ...k.timed(803, '引路', 'crane', 20, '纸鹤指着最近的钥匙箱，持续{0}秒'), startEffect: 803 }],
      effect: [{ id: 803, ...k.pointer('lamp'), scripts: [script('effect_1006', { type: KEY_BOX, distance: k.squared(120) })] }],
    },
  ),
  usable(
    [816, BattleItem, 2, 'incense', '问路香', '十秒内看得见附近的箱子里装着什么。'],
    { exData: { customize: 1 } },
    { skill_item_effect: [{ id: 816, ...k.peek(700, 10_000) }] },
  ),
]

/**
 * The arrow, the aiming, the view while charging, the fan that hits and the beam that is drawn all
 * use it. The player can thus see as far as he can shoot.
 */
const AIM_RANGE = 700
/**
 * Undoes, one by one, the four scripts that start the charging: the looping effect 8061, the
 * timer, the camera and the wider view. It is used for firing and for cancelling, so a script
 * added to `startEnergyClientScripts` needs its opposite here.
 */
const stopsAiming = [
  script('item_1002', { effect_id: 8061 }),
  script('comm_1004', { script_name: 'item_2001' }),
  script('comm_1005', { tweenValue: 0.02 }),
  script('comm_1008', { delay: 300 }),
]

/**
 * The firework's throw is one effect that leads by `nextId` to the bang 8052, drawn with the same
 * 130 as the circle that stuns. The spotlight gives status 1011 from humans.ts and so blinds for
 * as long as the metal lantern's flash. `sling` can be called here because function declarations
 * are hoisted, while the constants it uses must already stand above.
 */
const weapons = [
  usable(
    [805, BattleItem, 3, 'firework', '爆竹', '扔出爆竹，把附近的对手震晕片刻。'],
    { aiType: 1, useCnt: 2, ...byCircle('itemUse_1012', 400, 130, 2), useItemClientScripts: [k.shakes(6)] },
    {
      skill_item_effect: [
        { id: 805, ...k.place({ life: 600, radius: 0 }), clientEffectId: 805 },
        { id: 8051, ...k.circle(130, { aimed: 1 }), ...k.give(805) },
      ],
      status: [
        {
          ...k.timed(805, '眩晕', 'stun', 1.2, '什么也做不了，持续{0}秒'),
          clientRule: [
            Rule.STATUS_TYPE_NO_MOVE,
            Rule.STATUS_TYPE_NO_USE_SKILL,
            Rule.STATUS_TYPE_NO_USE_KILL,
            Rule.STATUS_TYPE_NO_USE_ITEM,
            Rule.STATUS_TYPE_NO_OPEN_DOOR,
          ],
          clientScriptList: k.struggling,
          startEffect: 8055,
        },
      ],
      effect: [
        {
          id: 805,
          ...fx('mark', 'lamp', 30, 'firework'),
          viewRadius: 30,
          startSound: Sound.throw,
          scripts: [script('effect_1001', { speed: 1100 })],
          nextId: 8052,
          misc: { nextFlowParent: 0 },
        },
        { id: 8052, ...fx('burst', 'lamp', 130), ...k.staying(), startSound: Sound.bang },
        { id: 8055, ...fx('mark', 'lamp', 34, 'stun'), ...k.overHead },
      ],
    },
  ),
  usable(
    [806, BattleItem, 4, 'spotlight', '聚光灯', '按住并拖动来瞄准，松手时射出一道强光，使远处的审判者失明。'],
    {
      useCnt: 2,
      ...input('itemUse_1008', { ...k.atEnemies(AIM_RANGE), arrowLength: AIM_RANGE, collisionRadius: 1 }),
      requireArg: { radius: AIM_RANGE },
      // A finger that rests on the slot charges the item, so its tips are shown only during the cool-down.
      misc: { needJoystick: 1, arrowName: 'arrow', arrowName_s: 'arrowSmall', cdShowTips: 1 },
      startEnergyClientScripts: [
        script('item_1001', { effect_id: 8061, action_id: Action.aim }),
        script('item_2001', { showTimeName: 'ChargeTimeUI', ypos: 170 }),
        script('comm_1006', { cameraRadius: 520, tweenValue: 0.02 }),
        script('comm_1007', { viewScope: AIM_RANGE }),
      ],
      useItemClientScripts: [...stopsAiming, k.shows(806)],
      // The aiming pose stays until another action replaces it.
      cancelEnergyClientScripts: [...stopsAiming, k.acts(Action.cast)],
    },
    {
      skill_item_effect: [{ id: 806, ...k.fan(AIM_RANGE, 24), ...k.give(1011) }],
      effect: [
        { id: 806, ...fx('beam', 'lamp', AIM_RANGE, 24), ...k.facing, startSound: Sound.flash },
        { id: 8061, ...fx('gather', 'lamp', 70), ...k.atFeet, loop: -1 },
      ],
    },
  ),
  sling([821, BattleItem, 2, 'bolt', '弹弓', '射出一颗石子，造成100点伤害。'], 'itemUse_1011', 100, 'lamp'),
  sling([822, BattleItem, 4, 'thunder', '连弩', '自动瞄准的弩箭，造成150点伤害。'], 'itemUse_1013', 150, 'water'),
]

/**
 * Makes a weapon of five shots, in which only the label, the aiming script, the damage and the
 * colour differ. The damage is also written in the label's text and must be changed there too.
 * Item 821 gets the bursts 8212 and 8213.
 */
function sling(label: Label, aiming: string, damage: number, colour: FxColour): Kit {
  const [id] = label
  // The range serves the arrow, the aiming and the shot, and the speed both the shot and its
  // picture.
  const [range, speed] = [600, 900]
  return usable(
    label,
    { useCnt: 5, ...byArrow(aiming, range, k.atEnemies(range)) },
    {
      skill_item_effect: k.shot(id, range, speed, k.damage(damage)),
      effect: [
        { id, ...fx('bolt', colour, 14), ...k.flying(id, speed), startSound: Sound.throw },
        { id: 10 * id + 2, ...fx('burst', 'lamp', 70), ...k.onBody },
        { id: 10 * id + 3, ...fx('burst', 'lamp', 70), ...k.staying() },
      ],
    },
  )
}

/** The radius of the bell's alert, and by how many per cent it grows with each human who is out. */
export const ALERT = { distance: 400, percent: 10 }
/**
 * No size is passed, unlike with `fx`: the radius goes to the bell's status script through
 * `ALERT`. The colour is part of the drawing's name, so only colours with such a drawing will do.
 */
const alertRing = (id: number, colour: FxColour) => ({ id, ...drawn(`alert_${colour}`, 'loop0'), ...k.atFeet, topside: 6, shaderName: 'noAdd' })

/**
 * The sub-type `GuiJu` in each label makes `usable` choose the ghosts' pose and colour. The bell
 * and the mirror give a status to their user, and its script does the work. The strip seals two
 * coffers for 8 seconds with the look of effect 2014, which ghosts.ts defines. The portal's 450 is
 * both how far one can aim and how far one is moved.
 */
const ofGhosts = [
  usable(
    [811, GuiJu, 1, 'bell', '摄魂铃', '摇响后的十秒内，走进铃声范围的五行者都会暴露。'],
    {},
    {
      skill_item_effect: [k.givesSelf(811)],
      status: [
        {
          ...k.timed(811, '警觉', 'bell', 10, '察觉得到附近的五行者，持续{0}秒'),
          clientScriptList: [script('status_2001', { ...ALERT, start_effect_id: 8111, end_effect_id: 8112 })],
        },
      ],
      effect: [alertRing(8111, 'ghost'), alertRing(8112, 'danger')],
    },
  ),
  usable([812, GuiJu, 2, 'mirror', '铜镜', '照出最近的五行者所在的方向。'], input('itemUse_1009'), {
    skill_item_effect: [k.givesSelf(812)],
    status: [
      {
        ...k.timed(812, '照影', 'mirror', 8, '铜镜指着最近的五行者，持续{0}秒'),
        clientScriptList: [script('status_1001', { selfCamp: 0, start_effect_id: 812 })],
      },
    ],
    effect: [{ id: 812, ...k.pointer('ghost') }],
  }),
  usable(
    [813, GuiJu, 2, 'curse', '封条', '把开启得最多的两座玄关封住八秒。'],
    { ...input('itemUse_1007'), misc: { blockEffectId: 2014 } },
    { skill_item_effect: [{ id: 813, ...k.seal(2, 8000) }] },
  ),
  usable(
    [814, GuiJu, 4, 'portal', '移形符', '瞬间移动到选定的地方。'],
    { useCnt: 2, ...byCircle('itemUse_1004', 450, 40, 0) },
    { skill_item_effect: [{ id: 814, ...k.blink(450) }] },
  ),
]

/**
 * A new item in one of the groups is included by itself, but a new group must be added here.
 */
export const itemKits: Kit[] = [...keys, ...remedies, ...escapes, ...finders, ...weapons, ...ofGhosts]
