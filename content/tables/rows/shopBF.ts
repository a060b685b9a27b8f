/*
 * Lists the goods of a second shop in one table with its settings. The row `config` holds the
 * refresh times and amounts, and the others are numbered by their position, so inserting goods
 * renumbers those after them.
 */
import { ItemId } from '#common/define/Enums'
import { soldInShards } from '../customizations'
import { sample } from '../sample'
import { forGym } from './item'

/**
 * `iconId` is more than a picture: the link at the end treats it as an item id.
 */
type Goods = [iconId: number, amount: number, price: object, desc: string]

/**
 * Shard goods are appended from `soldInShards`. A pack has five shards whatever the customization
 * needs; `materialRequire` only goes into the words.
 */
const goods: Goods[] = [
  [ItemId.EXP_CARD, 5, { money: 300 }, '五本初级经验书，每本100点角色经验。'],
  [ItemId.EXP_CARD2, 2, { smoney: 60 }, '两本中级经验书，每本500点角色经验。'],
  [ItemId.EXP_CARD3, 1, { emoney: 12 }, '一本高级经验书，2000点角色经验。'],
  [ItemId.BOX_TICKET, 3, { money: 900 }, '三张秒开券，立即打开宝箱时每张抵一个小时。'],
  [ItemId.DOUBLE_EXP_COUNT, 1, { smoney: 20 }, '接下来获胜的三局对战获得双倍经验。'],
  [ItemId.TRAINING_GYM_TICKET, 2, { smoney: 40 }, forGym('两张入场券，送角色去训练。')],
  [ItemId.TREASURE_TICKET, 1, { emoney: 10 }, '可以夺宝一次。'],
  [ItemId.RENAME_CARD, 1, { emoney: 60 }, '给自己换一个名字。'],
  [801, 5, { money: 1000 }, '五卷纱布，出门前带上一卷。'],
  [811, 5, { money: 1000 }, '五只摄魂铃，审判者的好帮手。'],
  ...soldInShards.map(
    ({ materialId, materialRequire, name }): Goods => [materialId, 5, { smoney: 200 }, `五片碎片，集齐${materialRequire}片可以合成“${name}”。`],
  ),
]

/**
 * The settings row has no `iconId`, so its item link is undefined. Its `id` is a word, which is
 * why the goods have theirs as strings, too.
 */
export default sample(
  'shopBF',
  [
    { id: 'config', misc: { refreshTime: ['12:00', '20:00'], refreshAmount: 10, daySpcCnt: 5 } },
    ...goods.map(([iconId, amount, price, desc], i) => ({ id: String(i + 1), shopID: i + 1, iconId, amount, price, desc })),
  ],
  { item: (row) => [row.iconId] },
)
