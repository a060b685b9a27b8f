/** Currencies, as prices name them. The first three are also fields of the user. */
export enum MoneyType {
  money = 'money',
  smoney = 'smoney',
  emoney = 'emoney',
  star = 'star',
  stone = 'stone',
  jingcui = 'jingcui',
}

/** What texts call the currencies. */
export const MoneyName = {
  money: '铜钱',
  smoney: '青玉',
  emoney: '朱玉',
} as const

/** Lists of gifts go by the currency they cost, the cheapest first. */
export const MoneyTypeSort: Readonly<Record<string, number>> = {
  money: 1,
  smoney: 2,
  emoney: 3,
  star: 4,
  stone: 5,
  jingcui: 6,
}

export enum GoodsType {
  EQUIP_GIFT_BAG = 3,
  SKILL_GIFT_BAG,
  PROP_GIFT_BAG,
}

/** Goods that are bought in the gift-bag module. */
export const GiftGoodsType: readonly number[] = [GoodsType.EQUIP_GIFT_BAG, GoodsType.SKILL_GIFT_BAG, GoodsType.PROP_GIFT_BAG]

/** `pageType` of a shop row: one less than the page's `StorePage`. Roles stand on the page of their camp. */
export enum ShopPageType {
  ROLE = 1,
  SMONEY = 4,
  MONEY = 5,
  ITEM = 7,
}

export enum ShopRecommendType {
  ROLE = 1,
  ITEM,
  SKIN,
}

/** The values are one higher than `onlyShow` of a shop row. */
export enum ShopOnlyShow {
  CAN_BUY = 1,
  ONLY_SHOW,
}

/** Shop rows that the room's item picker offers. */
export enum shopItem {
  daoItemId = 50001,
  guiItemId = 50003,
}

/** Rows of the table of offers that are paid for in steps. */
export enum MultiplePayId {
  /** Ends a box's waiting time. */
  MP_1 = 1,
  /** Opens the box that a battle left over. */
  MP_2 = 2,
  /** Packs of keys for the nesting dolls. */
  dollKeys = 3,
  /** Draws the refreshing shop's stock anew. */
  stockRefresh = 4,
  /** Unlocks the three lines of the blockade's tasks. */
  blockade = 5,
  /** Exchanges vouchers. */
  diYongJin = 6,
}

/** Coupons, `quanType` of their items. */
export enum QuanType {
  MONEY_QUAN = 1,
  SMONEY_QUAN,
  COMM_ROLE_QUAN,
  COMM_SKIN_QUAN,
  EXCLUSIVE_ROLE_QUAN,
  EXCLUSIVE_SKIN_QUAN,
}

/** Keys of a bonus record. */
export enum BonusType {
  ROLE = 'roleList',
  SKIN = 'skinList',
  MONEY = 'money',
  SMONEY = 'smoney',
  EMONEY = 'emoney',
  GIFT = 'giftList',
  ITEM = 'itemList',
  TITLE = 'titleList',
  FRAME = 'frameList',
  BOX = 'boxs',
  CUSTOMIZE = 'customizeList',
}

/** What an entry of a reward list is. */
export enum RewardType {
  item = 1,
  avatar,
  gift,
  frame,
  title,
  role,
  skin,
  head,
  box,
  customize,
}
