/** Which modules can be opened from the lobby, and what they are told when they open. */
import { moduleCodes } from '#app/client'
import { CallBackVo } from '#common/CallBackVo'
import type { GoodsType } from '#common/define/Enums'
import { ActivityModuleType, GiftGoodsType, InvitePageType, ItemId, ItemSubType, MEDIATYPE, StorePage } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

/** The lobby itself, and what belongs to a match or to its end. */
const MATCH = /^(?:HudMain|Agreement|guide|battleModule|Battle.*(?:Load|Setting).*|.*Settlement|GameoverAnim|Evaluate|DanUpdate|BattleTitle|BackRoom)$/i
/** Modules that only bring an icon. */
const ICONS = ['HudIcon', 'ActivityCenter2', 'NewMap', 'ActivityDemo']
/** Pages that this guest isn't offered, a popup that only a rising role brings, and a team call, which closes itself outside of a room. */
const NOT_OFFERED = ['Convene', 'Activity11', 'Activity8', 'AssemblyOrder', 'BlessNewYear', 'NewPlayerTask', 'TestAct', 'RoleLevelImprovement']

/** Pages of another module's window, and what else has no window of its own. */
const WITHOUT_WINDOW = [
  ...[2, 3, 4, 7, 10, 12, 15, 29, 30, 31, 33, 34, 35, 36].map((number) => `Activity${number}`),
  'Announcement',
  'AuthorExposure',
  'BackCashPassCheck',
  'BeStronger',
  'FirstCharge',
  'OfficialAccount',
  'OneRmb',
  'RedeemPrize',
  'ShareGift',
  'StoreTreasureOpenBook',
  'TianLuoBlockade',
  'TopLayerModule',
]

export const openableModules = moduleCodes.map(({ id }) => id).filter((id) => !MATCH.test(id) && !ICONS.includes(id) && !NOT_OFFERED.includes(id))

export const windowModules = openableModules.filter((id) => !WITHOUT_WINDOW.includes(id))

const held = (fits: (item: ItemInfo) => boolean = () => true) => MVCMgr.itemProxy.itemList.find(fits)
const blade = () => held(({ itemTypeData }) => itemTypeData.subType === ItemSubType.Dao)
const players = (...userIDs: string[]) => userIDs.map((userID) => ({ userID, userName: '灯客', content: '晚上好', context: [], beType: 1 }))
const goods = (goodsType: GoodsType) => ShopConfig.inst.dicList.filter((row) => row.goodsType === goodsType).slice(0, 1)
const centers = [ActivityModuleType.ACTIVITY_CENTER, ActivityModuleType.DISCOUNT_CENTER]

/** For those that have to be told what to show, and for those with several pages. */
const STARTS: Record<string, () => unknown[]> = {
  ActivityCenter: () => [
    ...centers.flatMap((moduleType) => ActivityConfig.inst.dicList.map(({ id }) => ({ moduleType, gotoPage: id }))),
    ...['Announcement', 'RedeemPrize', 'OfficialAccount', 'ShareGift'].map((gotoPage) => ({ gotoPage })),
  ],
  Box: () => [{ type: 1 }, { type: 2 }],
  BuyGiftBag: () => GiftGoodsType.flatMap(goods).map(({ goodsType, shopID, subID }) => ({ type: goodsType, shopID, subID })),
  Chating: () => [0, 1, 2, 4, 5].map((type) => ({ type })),
  CommShare: () => [{ shareType: MEDIATYPE.WEB, param: {} }],
  Complain: () => players('9001'),
  CopyLevel: () => [{ itemInfo: held(({ itemTypeData }) => itemTypeData.subType === ItemSubType.DjfzCard) }],
  EquipUp: () => [{ itemInfo: blade(), data: { oldLevel: 3, newLevel: 4 } }],
  ExpBookBlessBag: () => [{ itemInfo: held() }],
  Gift: () => players('9001'),
  Invite: () => [InvitePageType.Recv, InvitePageType.Send, InvitePageType.Circle].map((type) => ({ type })),
  ItemGain: () => [{ data: { itemList: [held()] } }],
  ItemUpdate: () => [{ rid: blade()?.rid }],
  ItemSell: () => [held(({ itemTypeData, amount }) => !!itemTypeData.sellPrice?.money && amount > 1)],
  ItemUse: () => [held()],
  NewRoleTips: () => [{ roleID: 104 }],
  NoGhost: () => [{}, { isNewPlayer: 1, hideNoGhostTip: true }],
  NoKillGuide: () => [{}, { index: 2 }],
  PersonalInfo: () => players('9001', '9012'),
  RoleSkillDesc: () => [{ roleTD: RoleConfig.inst.getTypeData(301) }],
  RoleSkillVideo: () => [{ roleID: 104 }],
  RoleStory: () => [{ roleID: 101, storyId: 1 }],
  SelectCoupons: () => [{ shopTD: ShopConfig.inst.dicList[0], buyCb: new CallBackVo(() => {}) }],
  SixSquare: () => [{ itemInfo: held(({ id }) => id === ItemId.SIX_SQUARE) }],
  Store: () => Object.values(StorePage).map((gotoPage) => ({ gotoPage })),
  Survey: () => [{ questionNaire: 1 }],
  TitleGain: () => [{ data: [{ id: 1 }] }, { data: [{ id: 2 }, { id: 3 }] }],
}

/** One start record for each page or kind that the module shows. */
export function startsOf(id: string): unknown[] {
  return STARTS[id]?.() ?? [undefined]
}
