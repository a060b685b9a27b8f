/** Item rows of what is opened, joined or traded in from the bag. For what is opened, `exData` is the bonus inside. */
import { ItemId, ItemSubType } from '#common/define/Enums'
import { item } from './itemRow'

const { Other, Dao, Gui } = ItemSubType

/**
 * The third argument of `item` is one above the level: a level 2 charm passes 3, a level 3 charm
 * passes 4.
 */
function square(id: ItemId, sign: string, name: string, roles: number, subType: ItemSubType, level: number) {
  // Any subtype other than `Dao` gets the wording for the other camp.
  const [camp, art] = subType === Dao ? ['五行者', '道术'] : ['审判者', '诡术']
  // Text and `useArg` are made from the same parameters, so the promised number of roles and level
  // match the data.
  const desc = `选定${roles}位${camp}，获得一件${level}级${art}，它的额外属性只会落在这些角色身上。`
  return item(id, Other, level + 1, sign, name, desc, { useArg: { roles, subType, level } })
}

/**
 * Makes the single ticket and the fivefold one of a kind; their signs differ only in the ending,
 * as in `toolTicket1` and `toolTicket5`.
 */
function tickets(kind: string, sign: string, single: ItemId, fivefold: ItemId) {
  return [
    item(single, Other, 3, `${sign}1`, `${kind}礼包券`, `可以免费购买一次${kind}礼包。`),
    item(fivefold, Other, 4, `${sign}5`, `${kind}五连券`, `可以免费购买一次${kind}礼包×5。`),
  ]
}

/**
 * The texts of the rows written out here repeat numbers from their data by hand: 90 days in
 * `exData.day`, and 20 and 30 shards in `useArg.amount`. Change both together, because nothing
 * here compares them.
 */
export const supplies = [
  square(ItemId.SIX_SQUARE, 'charm6', '六合道符', 6, Dao, 2),
  square(ItemId.FOUR_SQUARE, 'charm4', '四象道符', 4, Dao, 3),
  square(ItemId.THREE_SQUARE, 'charm3', '三才诡符', 3, Gui, 3),
  item(ItemId.SCREEN_EYE, Other, 4, 'sense', '幕眼(1天)', '一天之内，作为五行者参加5v1比赛时能看到队友发现的玄关。'),
  ...tickets('道具', 'toolTicket', ItemId.DJ_TICKET1, ItemId.DJ_TICKET5),
  ...tickets('诡具', 'curseTicket', ItemId.GJ_TICKET1, ItemId.GJ_TICKET5),
  ...tickets('道术', 'artTicket', ItemId.DS_TICKET1, ItemId.DS_TICKET5),
  ...tickets('诡术', 'darkArtTicket', ItemId.GS_TICKET1, ItemId.GS_TICKET5),
  item(608_002, ItemSubType.FlowView, 5, 'firework', '四时流光', '季卡专属的流景，使用后可以拥有90天。', { exData: { day: 90 } }),
  item(121, Other, 3, 'gift', '行囊补给', '打开可以得到一件道具和一些铜钱。', { isBatch: 1, sellPrice: { money: 50 }, exData: { money: 50, dropIDList: [1] } }),
  item(122, ItemSubType.LimitCntBag, 4, 'crate', '夜巡百宝匣', '打开可以得到一件诡具。', { isBatch: 1, exData: { dropIDList: [2] } }),
  item(141, ItemSubType.RolePiece, 4, 'shard-skin11501', '云汐碎片', '集齐20片可以兑换五行者云汐，缺少的碎片可以用青玉补足。', {
    exchangeSmoney: 5,
    useArg: { roleID: 115, amount: 20, make: { smoney: 1 }, pro: 30 },
  }),
  item(142, ItemSubType.SkinPiece, 5, 'shard-skin10102', '上元红妆碎片', '集齐30片可以兑换金铃的皮肤“上元红妆”。', {
    exchangeMoney: 100,
    useArg: { skinID: 10102, amount: 30 },
  }),
]
