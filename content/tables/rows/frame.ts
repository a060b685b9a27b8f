/*
 * Lists what players can decorate themselves with, from head frames and bubbles to scrolls, in one
 * table told apart by `type`. The constants before the rows are groups of cells that are spread
 * into them: how a thing is come by, and where to go for it. Where a row has `time`, it is in
 * days, and the item's description may repeat it, as the two scrolls with 30 days do in `item.ts`.
 */
import { ActivityId, FrameType, StorePage } from '#common/define/Enums'
import { sample } from '../sample'

/**
 * The type of the rows that colour a player's name. They alone carry `isExtra`.
 */
const NAME_COLOR = 6
/**
 * For what everybody owns from the start. One row of each type has it, and none of these rows has
 * an item. A new type needs such a row too, or players start without a choice.
 */
const usual = { isDefault: true, getSource: '默认拥有' }
/**
 * A jump to the treasure page of the shop, used as `gotoScript`.
 */
const treasure = { notifyName: 'Store', notifyParam: { gotoPage: StorePage.Treasure } }
/**
 * Unlike the other jumps this one names an activity and no `notifyName`. The monthly, weekly and
 * season cards share it.
 */
const cards = { activityId: ActivityId.Cards }
const pass = { notifyName: 'PassCheck' }
/**
 * `endScript` is a script kept as text. It is still false on the seventh day itself, when the
 * reward is due, and true from the eighth on.
 */
const firstWeek = { getSource: '第7天的登录奖励', gotoScript: { notifyName: 'SevenDaysLogin' }, endScript: 'return loginDay > 7;' }
/**
 * Level and text come from one number, so they can't differ: `noble(5)` gives `nobleLv` 5 and the
 * source '贵族5级'.
 */
const noble = (nobleLv: number) => ({ nobleLv, getSource: `贵族${nobleLv}级`, gotoScript: { notifyName: 'VIP' } })

/** The `icon` of frames and bubbles is their package in `ui/frameUi.ts`. */
export default sample(
  'frame',
  [
    { id: 1, type: FrameType.Head, name: '黄铜', icon: 'HeadBrass', ...usual },
    { id: 102, type: FrameType.Head, name: '灯会', icon: 'HeadLantern', itemID: 6102, getSource: '夺宝', gotoScript: treasure },
    { id: 103, type: FrameType.Head, name: '月华', icon: 'HeadMoon', itemID: 6103, ...noble(5) },
    { id: 201, type: FrameType.Chat, name: '夜色', icon: 'BubbleNight', ...usual },
    { id: 202, type: FrameType.Chat, name: '灯笼', icon: 'BubbleLantern', itemID: 6202, ...noble(3) },
    { id: 301, type: FrameType.Barrage, name: '纸白弹幕', icon: 'barragePaper', color: [251, 240, 216], colorName: '纸白', ...usual },
    { id: 302, type: FrameType.Barrage, name: '灯黄弹幕', icon: 'barrageLamp', color: [255, 203, 98], colorName: '灯黄', ...noble(4) },
    { id: 401, type: FrameType.ChatColor, name: '纸白文字', icon: 'wordsPaper', color: [251, 240, 216], colorName: '纸白', ...usual },
    { id: 402, type: FrameType.ChatColor, name: '青玉文字', icon: 'wordsJade', color: [127, 215, 154], colorName: '青玉', ...noble(2) },
    { id: 500, type: FrameType.Flow, name: '静夜', icon: 'lamp_1', ...usual },
    { id: 501, type: FrameType.Flow, name: '流萤', icon: 'recommend_4', itemID: 6501, time: 30, getSource: '月卡，或周卡(7天)', gotoScript: cards },
    { id: 8002, type: FrameType.Flow, name: '四时流光', icon: 'elementCycle_5', itemID: 608_002, time: 90, getSource: '季卡', gotoScript: cards },
    { id: 601, type: NAME_COLOR, name: '纸白名字', color: [251, 240, 216], colorName: '纸白', isExtra: true, ...usual },
    { id: 602, type: NAME_COLOR, name: '灯黄名字', color: [255, 203, 98], colorName: '灯黄', isExtra: true, ...noble(3) },
    { id: 603, type: NAME_COLOR, name: '朱红名字', color: [255, 138, 108], colorName: '朱红', isExtra: true, ...noble(7) },
    // Battles show the scrolls above 12001.
    { id: 12001, type: FrameType.paint, name: '素卷', icon: 'plainScroll', ...usual },
    { id: 12002, type: FrameType.paint, name: '暮色', icon: 'duskScroll', itemID: 612_002, time: 30, getSource: '进阶通行证50级', gotoScript: pass },
    { id: 12004, type: FrameType.paint, name: '紫夜', icon: 'nobleScroll', ...noble(6) },
    { id: 12003, type: FrameType.paint, name: '霜天', icon: 'frostScroll', itemID: 612_003, time: 30, ...firstWeek },
  ],
  { item: (row) => [row.itemID] },
)
