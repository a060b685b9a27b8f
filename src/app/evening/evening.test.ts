/** Checks that modules opened in the lobby leave nothing behind when they close. `EVENING_ROUNDS=5 npx vitest run src/app/evening` runs longer. */
import { afterAll, beforeAll, expect, it } from 'vitest'
import type { Counts } from '#app/battles/testing'
import { countAtRest } from '#app/battles/testing'
import { moduleCodes } from '#app/client'
import { enterLobby } from '#app/testing'
import { CallBackVo } from '#common/CallBackVo'
import type { GoodsType } from '#common/define/Enums'
import { ActivityModuleType, GiftGoodsType, InvitePageType, ItemId, ItemSubType, MEDIATYPE, StorePage } from '#common/define/Enums'
import { MainNotes } from '#common/define/MainNotes'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { countTextures } from '#platform/engine/render/Texture'
import { ActivityConfig } from '#tables/readers/ActivityConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'

const ROUNDS = Number(process.env.EVENING_ROUNDS ?? 1)
/** The lobby itself, and what belongs to a match or to its end. */
const MATCH = /^(?:HudMain|Agreement|guide|battleModule|Battle.*(?:Load|Setting).*|.*Settlement|GameoverAnim|Evaluate|DanUpdate|BattleTitle|BackRoom)$/i
/** Modules that only bring an icon. */
const ICONS = ['HudIcon', 'ActivityCenter2', 'NewYear', 'NewMap']
/** Pages that this guest isn't offered, a popup that only a rising role brings, and a team call, which closes itself outside of a room. */
const NOT_OFFERED = ['Convene', 'Activity11', 'Activity8', 'AssemblyOrder', 'BlessNewYear', 'NewPlayerTask', 'TestAct', 'RoleLevelImprovement']

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  await Promise.all(moduleCodes.map(({ load }) => load()))
  client = await enterLobby({ server: { guest: 'seasoned' } })
  MVCMgr.facade.subscribe(MainNotes.MODULE_OPEN_COMPLETE, { context: opened, notify: ({ body }) => opened.add(String(body)) })
})
afterAll(() => client.close())

const held = (fits: (item: ItemInfo) => boolean = () => true) => MVCMgr.itemProxy.itemList.find(fits)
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
  EquipUp: () => [{ itemInfo: held(({ itemTypeData }) => itemTypeData.subType === ItemSubType.Dao), data: { oldLevel: 3, newLevel: 4 } }],
  ExpBookBlessBag: () => [{ itemInfo: held() }],
  Gift: () => players('9001'),
  Invite: () => [InvitePageType.Recv, InvitePageType.Send, InvitePageType.Circle].map((type) => ({ type })),
  ItemGain: () => [{ data: { itemList: [held()] } }],
  ItemSell: () => [held()],
  ItemUse: () => [held()],
  NewRoleTips: () => [{ roleID: 104 }],
  PersonalInfo: () => players('9001', '9012'),
  RoleSkillVideo: () => [{ roleID: 104 }],
  RoleStory: () => [{ roleID: 101, storyId: 1 }],
  SelectCoupons: () => [{ shopTD: ShopConfig.inst.dicList[0], buyCb: new CallBackVo(() => {}) }],
  SixSquare: () => [{ itemInfo: held(({ id }) => id === ItemId.SIX_SQUARE) }],
  Store: () => Object.values(StorePage).map((gotoPage) => ({ gotoPage })),
  Survey: () => [{ questionNaire: 1 }],
  TitleGain: () => [{ data: [{ id: 1 }] }],
}

const opened = new Set<string>()

async function visit(id: string): Promise<void> {
  const { tester } = client
  for (const start of STARTS[id]?.() ?? [undefined]) {
    ModuleMgr.openModule(id, true, start as object)
    for (let waited = 0; waited < 500 && !ModuleMgr.moduleIsOpen(id); waited += 50) await tester.wait(50)
    await tester.wait(200)
  }
  ModuleMgr.closeModule(id)
  await tester.wait(50)
}

/** Back in the lobby, with no closed module kept. */
async function count(): Promise<Counts & { textures: number }> {
  ModuleMgr.disposeAllModule([UIDefine.HudMain])
  await client.tester.wait(500)
  return { ...(await countAtRest(client)), textures: countTextures() }
}

it('every module can be opened and closed without leaving nodes, listeners, timers or textures', async () => {
  const ids = moduleCodes.map(({ id }) => id).filter((id) => !MATCH.test(id) && !ICONS.includes(id) && !NOT_OFFERED.includes(id))
  const before = await count()
  for (const id of ids) await visit(id)
  // Pictures of players and roles that many screens show are kept.
  const { textures } = await count()
  for (let round = 0; round < ROUNDS; round++) for (const id of ids) await visit(id)
  const after = await count()
  expect(ids.filter((id) => !opened.has(id))).toEqual([])
  expect(client.errors).toEqual([])
  expect(client.serverLog).toEqual([])
  for (const kind of Object.keys(after) as (keyof typeof after)[]) expect(after[kind], kind).toBeLessThanOrEqual({ ...before, textures }[kind])
}, 600_000)
