/*
 * Assembles everything the shop sells from a few builders, one for each kind of goods, which fill
 * in price, picture, contents and coupons. Equipment bags are generated from the finished role
 * rows and single items borrow their words from the item rows, so both tables must load before
 * this one and must not import it. Builders work with `shopID`; the last step copies it to `id`.
 * Changes to single goods are spread over a builder's result, where the later value wins.
 */
import { GoodsType, ItemId, RoleType, ShopPageType, StorePage, shopItem } from '#common/define/Enums'
import type { TableRow } from '#tables/tableColumns'
import { LEVEL_ODDS, roleBagOf, SKILL_BAGS } from '../giftBags'
import { sample } from '../sample'
import items from './item'
import roles from './role'

type Goods = Partial<TableRow<'shop'>>
type Currency = 'money' | 'smoney' | 'emoney'

const SKIN = 11
const DAILY = 1
const ROLE_COUPON = 131
const SKIN_COUPON = 132
const PACK_COUPON = 139
/** The `onlyShow` of what the treasure's stones buy. */
const FROM_TREASURE = 4

/**
 * Sets the price and the currency shown from one argument, so the two can't disagree. Spreading it
 * over goods replaces both.
 */
const costs = (amount: number, currency: Currency) => ({ price: { [currency]: amount }, showCurrencyType: currency })

/** Roles and skins are sold under their own ids: coupons rely on it. Its first skin shows a role. */
function role(id: number, type: RoleType, name: string, desc: string, smoney: number): Goods {
  // Role 101 is shown with skin10101, whose id is the role's id times 100 plus 1.
  const icon = `skin${id * 100 + 1}`
  const figure = { bonus: { roleList: [{ id, forever: 1 }] }, misc: { roleID: id, roleType: type }, coupons: [ROLE_COUPON] }
  return { shopID: id, pageType: ShopPageType.ROLE, type, name, desc, icon, ...costs(smoney, 'smoney'), ...figure }
}

function skin(id: number, roleID: number, name: string, desc: string, emoney: number): Goods {
  // Skins take coupons through `couponsMix`, with a maximum for each, while roles list plain ids
  // in `coupons`. The link for items at the end has to read both forms.
  const figure = { bonus: { skinList: [{ id, forever: 1 }] }, misc: { roleID }, couponsMix: [{ id: SKIN_COUPON, max: 3 }] }
  return { shopID: id, pageType: ShopPageType.ROLE, type: SKIN, name, desc, icon: `skin${id}`, ...costs(emoney, 'emoney'), ...figure }
}

/** Offered with the picture and the words of the item. */
function item(shopID: number, id: number, more: Goods): Goods {
  // The cast hides that `find` may come back empty: an id without an item row throws here, while
  // the module loads. `more` is spread last, so a caller can give its own `desc`, as the box
  // ticket does.
  const { icon, name, desc } = items.rows.find((row) => row.id === id) as TableRow<'item'>
  return { shopID, pageType: ShopPageType.ITEM, icon, name, desc, bonus: { itemList: [{ id, amount: 1 }] }, ...more }
}

/** The shop shows these goods, but their button leads to the exchange on the treasure page. */
function fromTreasure(goods: Goods): Goods {
  const rule = { notifyName: 'Store', notifyParam: { gotoPage: StorePage.Treasure, subPage: 1 } }
  // Undefined overrides the price and mixed coupons that the builder set. `misc` is merged, not
  // replaced, so the role id stays beside the new rule. Spreading `costs` over the result brings a
  // price back, as for role 115.
  return { ...goods, onlyShow: FROM_TREASURE, price: undefined, couponsMix: undefined, misc: { ...goods.misc, rule } }
}

/**
 * What `bags` needs for a pair of goods. `dropID`, `cost` and `tickets` are taken out there and
 * don't reach the rows under these names.
 */
interface Bag extends Goods {
  shopID: number
  dropID: number
  cost: [amount: number, currency: Currency]
  /** The tickets that pay for one bag and for five bags. */
  tickets?: [ItemId, ItemId]
}

/** One bag, or five for the price of four. */
function bags({ dropID, cost: [amount, currency], tickets, ...bag }: Bag): Goods[] {
  // The item bag at 200 gives one row at 200 and one at 800, the latter named with ×5 and holding
  // its drop id five times. Both carry the first row's id as `subID`, which ties them together.
  const option = (index: number, draws: number, paid: number): Goods => ({
    ...bag,
    ...costs(amount * paid, currency),
    subID: bag.shopID,
    shopID: bag.shopID + index,
    name: draws > 1 ? `${bag.name}×${draws}` : bag.name,
    bonus: { dropIDList: Array(draws).fill(dropID) },
    disItemID: tickets?.[index],
  })
  // The index is both the offset of the id and the place in `tickets`. Since the larger offer
  // takes `shopID` + 1, the ids of two bags must be at least 2 apart.
  return [option(0, 1, 1), option(1, 5, 4)]
}

const onItemPage = (goodsType: GoodsType, roleType: RoleType) => ({ pageType: ShopPageType.ITEM, goodsType, misc: { roleType } })
/**
 * One line per level; the position in `LEVEL_ODDS` gives the level, starting at 1.
 */
const levelOdds = LEVEL_ODDS.map((odds, i) => `${i + 1}级装备：${odds}%`).join('\n')

/**
 * Skill bags use one number as shop id and drop id. So do the role bags, whose `roleBagOf` id is
 * also the `storeId` in `role.ts`; hidden roles are filtered out and get none.
 */
const giftBags: Bag[] = [
  {
    ...onItemPage(GoodsType.PROP_GIFT_BAG, RoleType.HUMAN),
    shopID: shopItem.daoItemId,
    dropID: 1,
    icon: 'potion_3',
    name: '道具礼包',
    desc: '随机获得五行者的道具。',
    cost: [200, 'money'],
    dropDesc: '纱布：60%\n疾行药水：30%\n纸鹤：10%',
    tickets: [ItemId.DJ_TICKET1, ItemId.DJ_TICKET5],
  },
  {
    ...onItemPage(GoodsType.PROP_GIFT_BAG, RoleType.GHOST),
    shopID: shopItem.guiItemId,
    dropID: 2,
    icon: 'bell_3',
    name: '诡具礼包',
    desc: '随机获得审判者的诡具。',
    cost: [200, 'money'],
    dropDesc: '摄魂铃：70%\n铜镜：30%',
    tickets: [ItemId.GJ_TICKET1, ItemId.GJ_TICKET5],
  },
  {
    ...onItemPage(GoodsType.SKILL_GIFT_BAG, RoleType.HUMAN),
    shopID: SKILL_BAGS[RoleType.HUMAN],
    dropID: SKILL_BAGS[RoleType.HUMAN],
    icon: 'skill_4',
    name: '道术礼包',
    desc: '随机获得五行者的道术。',
    cost: [500, 'money'],
    tickets: [ItemId.DS_TICKET1, ItemId.DS_TICKET5],
  },
  {
    ...onItemPage(GoodsType.SKILL_GIFT_BAG, RoleType.GHOST),
    shopID: SKILL_BAGS[RoleType.GHOST],
    dropID: SKILL_BAGS[RoleType.GHOST],
    icon: 'curse_4',
    name: '诡术礼包',
    desc: '随机获得审判者的诡术。',
    cost: [500, 'money'],
    tickets: [ItemId.GS_TICKET1, ItemId.GS_TICKET5],
  },
  // Not listed on a page of the shop: the role's equipment screen offers them.
  ...(roles.rows as TableRow<'role'>[])
    .filter(({ isShow }) => isShow)
    .map(
      ({ id, name }): Bag => ({
        shopID: roleBagOf(id),
        dropID: roleBagOf(id),
        goodsType: GoodsType.EQUIP_GIFT_BAG,
        misc: { roleID: id },
        icon: 'equip_4',
        name: `${name}的行囊`,
        desc: `随机获得${name}能用的装备。`,
        dropDesc: levelOdds,
        cost: [30, 'smoney'],
      }),
    ),
]

/** Four packs of a currency, bought with the paid one. Larger packs are better value. */
function packs(firstID: number, pageType: ShopPageType, gives: Currency, sizes: Record<string, number>): Goods[] {
  // Matched to `sizes` by position, so a fifth size would have no price. For money the packs give
  // 100, 105, 110 and about 115 coins for each unit paid.
  const prices = [10, 60, 180, 680]
  // Relies on the order in which the names were written, which objects keep for keys that aren't
  // whole numbers. The smallest pack, level 0, takes no coupon.
  return Object.entries(sizes).map(([name, amount], level) => ({
    shopID: firstID + level,
    pageType,
    icon: gives,
    name,
    desc: `获得${amount}枚。`,
    bonus: { [gives]: amount },
    ...costs(prices[level], 'emoney'),
    misc: { currencyLevel: level, resName: `${gives}${level}` },
    couponsMix: level > 0 ? [{ id: PACK_COUPON, max: 2 }] : undefined,
  }))
}

/**
 * A role's row here has the id that `role.ts` writes to `shopId`, so a visible role needs an
 * entry. The zero prices are placeholders: 112 and 115 get theirs from `costs` afterwards, and
 * 30102 has its price removed.
 */
export default sample(
  'shop',
  [
    role(101, RoleType.HUMAN, '金铃', '灯笼一亮，审判者也要闭眼。', 300),
    role(102, RoleType.HUMAN, '青禾', '药铺的学徒，总能把队友救回来。登录有礼即得。', 300),
    role(103, RoleType.HUMAN, '听澜', '在河边长大，没有人追得上。完成10场对战即得。', 480),
    role(104, RoleType.HUMAN, '小焰', '爆竹坊的孩子，口袋里全是火。完成20场自由赛即得。', 480),
    role(105, RoleType.HUMAN, '阿岳', '石匠的肩膀，挡得住一次重击。', 680),
    role(106, RoleType.HUMAN, '霜华', '冬夜里最亮的那一盏。完成3场自由赛即得。', 480),
    role(108, RoleType.HUMAN, '松涛', '山里的采药人，认得每一味草。通过全部新手试炼即得。', 480),
    role(109, RoleType.HUMAN, '祁翔', '送信的少年，脚下生风。完成首日的新手任务即得。', 480),
    role(110, RoleType.HUMAN, '红绡', '戏班的台柱，袖里藏着火。', 680),
    role(111, RoleType.HUMAN, '石兰', '石缝里开的花，风吹不倒。', 680),
    { ...role(112, RoleType.HUMAN, '银钩', '锁匠的女儿，没有开不了的锁。', 0), ...costs(388, 'emoney'), coupons: undefined },
    // Still announced, so the shop doesn't sell her yet. The price is her worth in the challenge that gives her away.
    { ...fromTreasure(role(115, RoleType.HUMAN, '云汐', '潮水涨落，她都听得见。', 0)), ...costs(388, 'emoney') },
    role(301, RoleType.GHOST, '残灯', '提着熄灭的灯，寻找还亮着的。登录有礼即得。', 680),
    role(302, RoleType.GHOST, '冷烛', '烛泪结成了冰，还在找火。审判者获胜3场即得。', 680),
    role(308, RoleType.GHOST, '夜巡', '更声停了，它就在你身后。', 880),
    skin(10102, 101, '上元红妆', '为灯会缝的新衣。单数赛季的进阶通行证满级即得。', 288),
    skin(10302, 103, '月白', '像河面上的月光。达成赛季皮肤的目标即得。', 168),
    skin(10502, 105, '秋山', '满山的叶子都黄了。达成新秀之礼的目标即得。', 168),
    skin(10504, 105, '碧岩', '雨后的青石。首充好礼中可得。', 288),
    skin(10803, 108, '松间雪', '落在松枝上的第一场雪。双数赛季的进阶通行证满级即得。', 168),
    skin(11102, 111, '春桃', '桃花开的时候穿它。石兰成长满级即得。', 168),
    skin(30802, 308, '赤更', '三更天的红衣。首充好礼中可得。', 288),
    fromTreasure(skin(30102, 301, '青磷', '荒坟间飘来的冷火。登录有礼第8天即得。', 0)),
    ...giftBags.flatMap(bags),
    item(20_002, ItemId.DOUBLE_EXP_COUNT, costs(20, 'smoney')),
    item(20_003, ItemId.DOUBLE_EXP_TIME, costs(20, 'smoney')),
    item(20_004, ItemId.RENAME_CARD, costs(60, 'emoney')),
    item(20_005, ItemId.TRAINING_GYM_SPEED_UP, costs(10, 'smoney')),
    item(50_011, ItemId.EXP_CARD2, { ...costs(30, 'smoney'), isBatch: 1 }),
    item(50_012, ItemId.BOX_TICKET, { ...costs(300, 'money'), limitType: DAILY, limitTimes: 3, desc: '立即打开宝箱时，每张抵一个小时。每天限购3张。' }),
    ...packs(60_001, ShopPageType.MONEY, 'money', { 一串铜钱: 1000, 一袋铜钱: 6300, 一匣铜钱: 19_800, 一箱铜钱: 78_000 }),
    ...packs(60_011, ShopPageType.SMONEY, 'smoney', { 几片青玉: 100, 一袋青玉: 630, 一匣青玉: 1980, 一箱青玉: 7800 }),
  ].map((goods) => ({ ...goods, id: goods.shopID })),
  {
    item: (row) => [...(row.coupons ?? []), ...(row.couponsMix ?? []).map(({ id }: { id: number }) => id)],
    // Reads `bonus` without a check, so goods without one would throw here; each builder sets it.
    drop: (row) => row.bonus.dropIDList ?? [],
    // Only bags have a `subID`; for other goods this is undefined.
    shop: (row) => [row.subID],
  },
)
