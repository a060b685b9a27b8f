/*
 * Gathers the items from three kinds of sources: lists written here, lists imported ready-made,
 * and items derived from the rows of skins, gifts and customizations. The derived ones take their
 * ids, names and pictures from those rows, so a change there shows up here by itself. The last
 * call joins the lists and names, for each row, the rows of other tables that it refers to.
 */
import { ItemId, ItemSubType, QuanType, RoleType, StorePage } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { rowsOfKits } from '../battle/kits'
import { withScriptLinks } from '../battle/scriptLinks'
import { earnedEntries } from '../customizations'
import { equipment } from '../equipment'
import { inGym } from '../gymCommentary'
import { item } from '../itemRow'
import { giftRoles } from '../loginRewards'
import { roleItems } from '../roleItems'
import { sample } from '../sample'
import { supplies } from '../supplies'
import gifts from './gift'
import { UNLOCK } from './mode'
import roles from './role'
import skins from './skin'
import { freeLevelFrom } from './star_2'

const { Money, Other } = ItemSubType
/**
 * Given to goods that simply add an amount, such as experience books and the money bag.
 */
const several = { isBatch: 1 }

/**
 * `item` takes id, kind, quality, picture, name and description, then further cells. The three
 * with an `attribName` are those that prices are given in; `costType` in `gift.ts` uses the same
 * words.
 */
const currencies = [
  item(ItemId.MONEY, Money, 2, 'money', '铜钱', '镇上通用的钱，每局对战都能挣到一些。', { attribName: 'money' }),
  item(ItemId.SMONEY, Money, 3, 'smoney', '青玉', '温润的玉片，可以换取角色和道具。', { attribName: 'smoney' }),
  item(ItemId.EMONEY, Money, 4, 'emoney', '朱玉', '难得一见的宝玉，可以换取珍贵的皮肤。', { attribName: 'emoney' }),
  item(ItemId.STAR, Money, 4, 'star', '星币', '没有夺宝券的时候，可以用它夺宝。'),
  item(ItemId.STONE, Money, 5, 'stone', '灵石', '夺宝得来的奇石，可以兑换稀有外观。'),
  // The bag can't use money, and this leads to the shop that takes it.
  item(ItemId.JING_CUI, Other, 4, 'jingcui', '精粹', '多余的外观化成的精华。'),
]

/** Also sold to beginners, who can't use it yet. */
export const forGym = (words: string) => `${words}训练馆在自由赛${freeLevelFrom(UNLOCK.gym)}开放。`

/**
 * Where a description names an amount, a cell often repeats it for the code, and both must change
 * together: the first book says 100 and has `exp: 100`, and the hour of '秒开券' is a `reduceTime` of
 * 3600 seconds.
 */
const goods = [
  item(ItemId.GROW_UP_POINT, Other, 3, 'talent', '成长点', '用来提升角色的天赋。'),
  item(ItemId.ORDINARY_ADV_PASS_CHECK, Other, 4, 'pass', '进阶通行证', '解锁本赛季通行证的进阶奖励。'),
  item(ItemId.EXP_ADV_PASS_CHECK, Other, 5, 'pass', '豪华通行证', '解锁进阶奖励，并立即提升通行证等级。'),
  item(ItemId.DOUBLE_EXP_COUNT, Other, 3, 'exp', '双倍经验卡(3胜)', '接下来获胜的三局对战获得双倍经验。'),
  item(ItemId.DOUBLE_EXP_TIME, Other, 4, 'time', '双倍经验卡(30分钟)', '三十分钟内的对战获得双倍经验。'),
  item(ItemId.RENAME_CARD, Other, 4, 'edit', '改名卡', '给自己换一个名字。'),
  item(ItemId.RMB_TICKET, Other, 4, 'rmbTicket', '抵用金', '可以在抵用金商店里代替充值，一枚抵一元。'),
  item(ItemId.EXP_CARD, Other, 2, 'bookLow', '初级经验书', '使一名角色获得100点经验。', { ...several, exp: 100 }),
  item(ItemId.EXP_CARD2, Other, 3, 'bookMiddle', '中级经验书', '使一名角色获得500点经验。', { ...several, exp: 500 }),
  item(ItemId.EXP_CARD3, Other, 4, 'bookHigh', '高级经验书', '使一名角色获得2000点经验。', { ...several, exp: 2000 }),
  item(ItemId.ACT, Other, 2, 'activity', '活跃度', '完成每日任务得到的活跃度。'),
  item(ItemId.TRAINING_GYM_TICKET, Other, 3, 'passTicket', '入场券', forGym('送一名角色去训练馆训练一次。')),
  item(ItemId.TRAINING_GYM_SPEED_UP, Other, 3, 'faster', '加速卡', forGym('让训练加快一倍。')),
  item(ItemId.PASS_CHECK_EXP_CARD, Other, 3, 'levelUp', '通行证经验', '获得100点通行证经验。', { ...several, judgeArg: { exp: 100 } }),
  item(ItemId.BOX_TICKET, Other, 3, 'key', '秒开券', '立即打开宝箱时，每张抵一个小时。', { clientArg: { reduceTime: 3600 } }),
  item(ItemId.TAOWA_KEY, Other, 4, 'keyAll', '套娃钥匙', '活动期间可以打开一只妙趣套娃，之后只能卖掉。', { sellPrice: { money: 10 } }),
  item(ItemId.TREASURE_TICKET, Other, 4, 'map', '夺宝券', '可以夺宝一次。'),
  item(ItemId.PASS_CHECK_QUAN, Other, 3, 'profile', '通行券', '在通行证的“兑换”页换取奖品。'),
  item(120, ItemSubType.MoneyBag, 3, 'luck', '铜钱福袋', '打开可以得到一把铜钱。', { ...several, exData: { money: 500 } }),
]

/**
 * `couponsPrice` is what one coupon takes off, and in which currency. `superposition` stands only
 * where the description allows more than one at a time, so two skin coupons take off 40 `emoney`,
 * while the one for roles is used singly.
 */
const coupons = [
  item(139, ItemSubType.Quan, 3, 'couponMoney', '兑换优惠券', '兑换铜钱或青玉时抵用10朱玉(60朱玉起)，每次最多用两张。', {
    couponsPrice: { emoney: 10 },
    specialDesc: '60朱玉起可用',
    clientArg: { quanType: QuanType.MONEY_QUAN, superposition: 1, rule: { notifyName: 'Store', notifyParam: { gotoPage: StorePage.Money } } },
  }),
  item(131, ItemSubType.Quan, 3, 'couponRole', '角色优惠券', '购买角色时抵用100青玉。', {
    couponsPrice: { smoney: 100 },
    clientArg: { quanType: QuanType.COMM_ROLE_QUAN },
  }),
  item(132, ItemSubType.Quan, 4, 'couponSkin', '皮肤优惠券', '购买皮肤时抵用20朱玉，可以叠加。', {
    couponsPrice: { emoney: 20 },
    clientArg: { quanType: QuanType.COMM_SKIN_QUAN, superposition: 1 },
  }),
]

const boxes = [
  item(901, Other, 2, 'crate', '木宝箱', '装着一些铜钱和常见的道具。'),
  item(902, Other, 3, 'coffer', '铜宝箱', '装着不少铜钱，也许还有道术。'),
  item(903, Other, 5, 'boxSafe', '金宝箱', '沉甸甸的，里面一定有好东西。'),
]

/** Two items for each skin: one that stands for the skin, or for the role if it is the role's first skin, and the skin's portrait. */
const looks = skins.rows
  .filter(({ itemId }) => itemId)
  .flatMap((row) => {
    // Rows from `sample` may lack cells as far as the types know. The filter has only made sure of
    // `itemId`; the cast vouches for the rest.
    const skin = row as TableRow<'skin'>
    // `find` gives undefined for a `roleID` that no role has, which the cast keeps in the type so
    // that the check below is not forgotten.
    const role = roles.rows.find(({ id }) => id === skin.roleID) as TableRow<'role'> | undefined
    // The skin's own row is refused then, and says why.
    if (!role) return []
    // The skin and its portrait share one picture, named after the skin's id: 10102 gives
    // 'skin10102', which its trial card uses as well.
    const figure = `skin${skin.id}`
    const camp = role.type === RoleType.HUMAN ? '五行者' : '审判者'
    // The first skin in `skinList` is the look that a role comes with, so its item speaks of the
    // role instead of the skin. Putting another skin first therefore changes the descriptions of
    // both.
    const desc = role.skinList[0] === skin.id ? `永久获得${camp}${role.name}。` : `永久获得${role.name}的皮肤“${skin.name}”。`
    return [
      item(skin.itemId, ItemSubType.SKIN, skin.quality, figure, skin.name, desc, { clientArg: { roleID: role.id, skinID: skin.id, forever: 1 } }),
      item(skin.avatarItemId, ItemSubType.Head, skin.quality, figure, `${skin.name}头像`, '可以在个人名片里换上。'),
    ]
  })

/**
 * Each card gives its role or skin and the days in `clientArg`, again in the list in `exData`, and
 * in words in the description. All of them must agree: 5101 says role 102 and 3 days in each.
 */
const trials = [
  item(5101, ItemSubType.RoleExperienceCard, 2, 'skin10201', '青禾体验卡', '使用后可以体验青禾三天。', {
    clientArg: { roleID: 102, day: 3 },
    exData: { roleList: [{ id: 102, day: 3 }] },
  }),
  item(5102, ItemSubType.SkinExperienceCard, 3, 'skin10102', '上元红妆体验卡', '使用后可以体验皮肤“上元红妆”七天。', {
    clientArg: { roleID: 101, skinID: 10102, day: 7 },
    exData: { skinList: [{ id: 10102, day: 7 }] },
  }),
]

/** The testers' skins are only announced; nobody can own them yet. */
const launchSkins = [
  item(102_031, ItemSubType.SKIN, 5, 'skin11102', '简樱·灵能特工', '公测时发放的内测专属皮肤。'),
  item(109_021, ItemSubType.SKIN, 5, 'skin10901', '祁翔·灵能特工', '公测时发放的内测专属皮肤。'),
  item(401_011, ItemSubType.SKIN, 5, 'gift', '灵能特工二选一', '两款内测专属皮肤，任选其一。'),
]

/**
 * A title's item names the title in `exData`, and so does the material that raises it: 6011 has
 * the same `titleId` 1 as 6001. The materials have an `exchangeMoney` because a title at its
 * highest level has no use for them; `commStr` holds the question asked then. The items from 6102
 * on are named as `itemID` by rows of `frame`, so their ids can't change on one side only.
 */
const honours = [
  item(6001, ItemSubType.Title, 3, 'relight', '点灯人', '称号：总在队友倒下时赶到。', { exData: { titleId: 1 } }),
  item(6002, ItemSubType.Title, 4, 'ghost', '夜巡使', '称号：没有一盏灯逃得过。', { exData: { titleId: 2 } }),
  item(6003, ItemSubType.Title, 5, 'title', '萤谷元老', '称号：小镇最早的居民。', { exData: { titleId: 3 } }),
  item(6004, ItemSubType.Title, 2, 'lamp', '灯会常客', '称号：哪里有灯会，哪里就有你。', { exData: { titleId: 4 } }),
  item(6005, ItemSubType.Title, 4, 'rank', '榜上有名', '称号：排行榜上的熟面孔。', { exData: { titleId: 5 } }),
  item(6006, ItemSubType.Title, 3, 'story', '小镇说书人', '称号：镇上的故事都从你这里传开。', { exData: { titleId: 6 } }),
  item(6011, Other, 3, 'candle', '灯芯', '用来提升称号“点灯人”的等级。', { exp: 1, exchangeMoney: 50, exData: { titleId: 1 } }),
  item(6012, Other, 3, 'incense', '更香', '用来提升称号“夜巡使”的等级。', { exp: 1, exchangeMoney: 50, exData: { titleId: 2 } }),
  item(6102, ItemSubType.HeadFrame, 4, 'lamp', '灯会头像框', '挂着小灯笼的头像框。'),
  item(6103, ItemSubType.HeadFrame, 5, 'vip', '月华头像框', '贵族专属的头像框。'),
  item(6202, ItemSubType.ChatBubble, 4, 'chat', '灯笼气泡', '暖洋洋的聊天气泡。'),
  item(612_002, Other, 4, 'news', '暮色绘卷', '在加载画面和对战里展开，可以拥有30天。'),
  item(612_003, Other, 4, 'news', '霜天绘卷', '在加载画面和对战里展开，可以拥有30天。'),
  item(6501, ItemSubType.FlowView, 4, 'recommend', '流萤', '在房间、加载和结算画面里，萤火虫绕着你飞舞。'),
]

/**
 * Each earned look gives two items: the look itself and the shards it is made of. `customizeList`
 * holds what using the item brings, while `refCustomize` only says which look the shards belong
 * to. The number of shards in the text comes from the entry, so it follows `materialRequire`.
 */
const customizations = earnedEntries.flatMap(({ id, type, name, sign, itemId, materialId, materialRequire }) => [
  item(itemId, ItemSubType.Customize, 4, sign, name, '使用后可以在定制里换上。', { exData: { customizeList: [{ customizeType: type, id }] } }),
  item(materialId, ItemSubType.Customize, 3, `shard-${sign}`, `${name}碎片`, `集齐${materialRequire}片可以合成“${name}”。`, {
    exData: { refCustomize: { type, id } },
    exchangeMoney: 10,
  }),
])

/**
 * Works from the finished rows of `gift`, so a new gift gets its item without a change here. From
 * 200 charm on the quality is 5: that holds for the fireworks with 200 and the lamp with 520, and
 * the other gifts get 3. The conversions are there because the cells of those rows have loose
 * types.
 */
const presents = gifts.rows.map(({ itemID, fxRes, name, charm }) =>
  item(Number(itemID), ItemSubType.Gift, Number(charm) >= 200 ? 5 : 3, String(fxRes), String(name), `送给关注的人，对方的魅力值增加${charm}点。`),
)

/**
 * All these lists share one space of ids, so a new item needs an id that neither the lists here
 * nor the imported ones use. Items of the kits go through `inGym` first, as their effects do in
 * `effect.ts`.
 */
export default sample(
  'item',
  [
    ...currencies,
    ...goods,
    ...coupons,
    ...inGym('item', rowsOfKits('item')),
    ...boxes,
    ...equipment,
    ...supplies,
    ...roleItems,
    ...giftRoles,
    ...looks,
    ...trials,
    ...launchSkins,
    ...honours,
    ...presents,
    ...customizations,
  ],
  withScriptLinks({
    // An item without effects refers to nothing, hence the empty list.
    skill_item_effect: (row) => row.effects ?? [],
    // Either cell may be absent, and the list then holds undefined in its place.
    effect: (row) => [row.skinId, row.misc?.blockEffectId],
    item: (row) => [row.subID, row.nextID],
    // A role can be named in two ways: as the owner of the item, or in `clientArg`, as trial card
    // 5101 does with 102.
    role: (row) => [row.owner, row.clientArg?.roleID],
    skin: (row) => [row.clientArg?.skinID],
    // Covers the titles and also the materials that raise them.
    title: (row) => [row.exData?.titleId],
    // Only the ids of the list's entries count. Without a `divDesc` the whole chain gives
    // undefined, which becomes an empty list; a `divDesc` that is there must have its `descList`.
    valueDesc: (row) => row.divDesc?.descList.map(({ id }: { id: number }) => id) ?? [],
  }),
)
