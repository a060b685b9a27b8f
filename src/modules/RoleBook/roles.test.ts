/** The role book and the screens around it, with one seasoned guest. */

import { afterAll, afterEach, beforeAll, describe, expect, it, onTestFinished, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { readWords } from '#app/tour/readScreen'
import { Config } from '#common/Config'
import { ItemId, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { writeTable } from '#content/tables/writeTable'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { showAlert } from '#framework/ui/alerts'
import type { ChangeRoleIcon } from '#modules/ChangeRole/child/ChangeRoleIcon'
import type { CopyLevelRoleCom } from '#modules/CopyLevel/CopyLevelRoleCom'
import type { ExpBookRoleCardItem } from '#modules/ExpBookBlessBag/child/ExpBookRoleCardItem'
import { takeRewards } from '#modules/ItemGain/testing'
import type { UiRoleListItemRoleBook } from '#modules/RoleBook/child/UiRoleListItemRoleBook'
import type { UiRoleSkinPanel } from '#modules/RoleBook/child/UiRoleSkinPanel'
import type { UiRoleStoryDescitem } from '#modules/RoleBook/child/UiRoleStoryDescitem'
import type { UiRoleStoryPanel } from '#modules/RoleBook/child/UiRoleStoryPanel'
import type { RoleBookOpenParams } from '#modules/RoleBook/RoleBookEvent'
import { isAccepted } from '#net/reply'
import { Sprite } from '#platform/engine/render/Sprite'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { bindGears } from '#platform/ui/FuiGears'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { addItem, changeAmount, give, takeItems } from '#server/belongings'
import { newItem } from '#server/newPlayer'
import { gag } from '#server/speech'
import { rows } from '#server/tables'
import { topAlert } from '#session/alerts'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { ConfigInit } from '#tables/ConfigInit'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { SkillConfig } from '#tables/readers/SkillConfig'
import { tableColumns } from '#tables/tableColumns'
import { cutDuring, touchPointOf } from '#widgets/features/items/testing'

let client: Awaited<ReturnType<typeof enterLobby>>

const clearScreen = () => ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])

/** The sample has no talents, because no button leads to their page. */
function bringTalents(): void {
  const texts = { talentDesc: '移动速度提高X点', simpleTalentDesc: '移速+X', paramListX: [1, 2, 3, 4, 5] }
  const talent = (roleId: number, i: number) => ({ roleId, talentId: i + 1, level: 5 * i + 5, talentType: 1, levelUpCost: [0, 2, 4, 6, 8], ...texts })
  const talents = [101, 105].flatMap((roleId) => Array.from({ length: 10 }, (_, i) => talent(roleId, i)))
  ;(rows('roleTalent') as object[]).push(...talents)
  ConfigInit.inst.getParser('roleTalent')?.(writeTable('roleTalent', tableColumns.roleTalent, talents))
}

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned', battles: 'stepped' } })
  bringTalents()
  await client.tester.wait(6000)
  clearScreen()
})

afterEach(async () => {
  clearScreen()
  await client.tester.wait(2100)
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})

afterAll(() => client.close())

const serverRole = (id: number) => client.player.userInfo.roleData[id]
const refuseOnce = (route: string) => client.server.game.faults.add({ at: `WispwoldArea.${route}`, reply: { code: 1, errMsg: '稍后再试' } })
/** For requests after which the client says nothing. */
const loseAnswer = (route: string) => client.server.game.faults.add({ at: `WispwoldArea.${route}`, drop: true })
const closed = (id: string) => client.tester.until(() => !ModuleMgr.moduleIsOpen(id))

function shown<T extends FuiObject>(module: string, name: string): T {
  return ModuleMgr.getOpenedModule(module)!.mainWin!.getChildRecursive<T>(name)
}

async function tapRow<T extends FuiObject>(list: FuiList, fits: (row: T) => boolean, inside = ''): Promise<void> {
  await client.tester.until(() => (list.children as T[]).some(fits))
  await client.tester.tapRow((list.children as T[]).find(fits)!, inside)
}

async function openBook(params: RoleBookOpenParams): Promise<void> {
  ModuleMgr.openModule(UIDefine.RoleBook, false, params)
  await client.tester.until(() => client.tester.sees('btnHumanPage'))
  await client.tester.wait(300)
}

async function useFromBag(itemId: number): Promise<void> {
  await MVCMgr.itemProxy.useItem(MVCMgr.itemProxy.getFirstItemByItemId(itemId))
}

describe('the role book', () => {
  it('opens from the lobby with the current role, changes pages and tabs, and can be opened again', async () => {
    const { tester } = client
    await tester.tap('btnRole')
    await tester.reads('灯铺的小女儿')
    expect(tester.sees('hasBattleCom')).toBe(true)
    await tester.tap('btnAttribute')
    await tester.reads('奔跑速度')
    await tester.tap('btnGhostPage')
    await tester.reads('再没有人点过的灯')
    expect(tester.sees('roleSkinPanel')).toBe(true)
    await tester.wait(1000)
    await tester.tap('btnHumanPage')
    await tapRow<UiRoleListItemRoleBook>(shown<FuiComponent>('RoleBook', 'humanPage').getChild('roleList'), (row) => row.roleTypeData.id === 103)
    await tester.reads('在河边长大')
    expect(tester.sees('expCom')).toBe(false)
    await tester.tap('btnStory')
    await tester.reads('听澜的故事正在制作中')
    await tester.tap('btnClose')
    await closed('RoleBook')
    await tester.tap('btnRole')
    await tester.reads('灯铺的小女儿')
    await tester.until(() => tester.sees('BgTown'))
    expect(shown<FuiComponent>('RoleBook', 'skinBgCom').numChildren).toBe(2)
  })

  it('wears a skin and puts its role into use, also after a refusal', async () => {
    const { tester, player } = client
    await openBook({ roleID: 105, skinID: 10502 })
    await tester.tap('btnDress')
    await tester.until(() => serverRole(105).useSkinID === 10502 && !tester.sees('btnDress'))
    refuseOnce('playerHandler.setUseRole')
    await tester.tap('btnBattle')
    await tester.wait(300)
    expect(tester.sees('hasBattleCom')).toBe(false)
    await tester.tap('btnBattle')
    await tester.reads('出战中')
    expect(player.userInfo.useRole[RoleType.HUMAN]).toEqual({ roleID: 105, skinID: 10502 })
  })

  it('a new skin of the role in use is worn in battles, and stays in the middle of the strip, also if the server tells of the role before the account', async () => {
    const { tester, player, server } = client
    const push = server.game.push.bind(server.game)
    const news: (() => void)[] = []
    const delaying = vi.spyOn(server.game, 'push').mockImplementation((to, name, body) => {
      if (name === 'sendObjectUpdate') news.push(() => push(to, name, body))
      else push(to, name, body)
      if (name === 'msgUpdateRole') for (const send of news.splice(0)) send()
    })
    onTestFinished(() => delaying.mockRestore())
    for (const skinID of [10501, 10502]) {
      await openBook({ roleID: 105 })
      const panel = shown<UiRoleSkinPanel>('RoleBook', 'roleSkinPanel')
      panel.scrollToView(skinID - 10501, true)
      await tester.tap('btnDress')
      await tester.wait(500)
      expect([player.userInfo.useRole[RoleType.HUMAN].skinID, tester.sees('btnDress')]).toEqual([skinID, false])
    }
  })

  it('shows how much coupons save on an unowned role, and shows the role as owned after the purchase', async () => {
    const { tester, player, server } = client
    await openBook({ roleID: 111 })
    await tester.reads('你有优惠券，可省100')
    expect([tester.textOf('priceCom/txtPrice'), tester.sees('btnTry'), tester.sees('btnTryRole')]).toEqual(['680', true, false])
    give(player, { roleList: [{ id: 111 }] }, server.game)
    await tester.until(() => tester.sees('btnCom/btnBattle'))
    expect(['btnBuyRole', 'btnTry', 'quanLabel'].filter((name) => tester.sees(name))).toEqual([])
    await tester.until(() => tester.sees('skinCom'))
    await tester.wait(3000)
    client.ports.input.tap(8, 360)
    await tester.until(() => !tester.sees('skinCom'))
  })

  it('the button for what is got elsewhere keeps the words that the package has for that way', async () => {
    await openBook({ roleID: 301 })
    const button = shown<FuiObject>('RoleBook', 'btnOwned')
    const pages = Object.fromEntries(button.parent!.getController('ctrlState').fuiPageIds.map((id, page) => [id, `第${page}种途径`]))
    bindGears(button, { is: 'component', at: [0, 0], gears: { text: { by: 'ctrlState', pages } } }, button.parent!)
    shown<UiRoleSkinPanel>('RoleBook', 'roleSkinPanel').scrollToView(1, true)
    await client.tester.until(() => client.tester.sees('btnOwned'))
    expect(client.tester.textOf('btnOwned')).toBe('第5种途径')
  })

  it('after a trial the player returns to the book, even if he had cancelled a trial from the shop before', async () => {
    const createTeamRoom = vi.spyOn(MatchHandler.instance, 'createTeamRoom').mockReturnValue(undefined)
    GlobalValue.exitBattleOpen = { moduleName: UIDefine.Store }
    await openBook({ roleID: 112 })
    await client.tester.tap('btnTry')
    expect([createTeamRoom.mock.calls.length, GlobalValue.exitBattleOpen]).toEqual([1, null])
    createTeamRoom.mockRestore()
  })

  it('a second tap on the trial does not use up the next card, which the bar shows before the role has come', async () => {
    const { tester, player, server } = client
    const [{ id }] = ItemConfig.inst.getTykListByRoleId(115)
    const next = newItem(9001, id, 0)
    player.userInfo.packData.push(next)
    changeAmount(player, next, 1, server.game)
    await openBook({ roleID: 115 })
    const use = vi.spyOn(MVCMgr.itemProxy, 'useItem').mockReturnValue(new Promise(() => {}))
    await tester.tap('btnTryRole')
    const used = player.userInfo.packData.find(({ rid }: { rid: string }) => rid === use.mock.calls[0][0]?.rid)
    const { amount } = used
    changeAmount(player, used, -amount, server.game)
    await tester.wait(300)
    await tester.tap('btnTryRole')
    expect(use).toHaveBeenCalledTimes(1)
    use.mockRestore()
    const [left] = player.userInfo.packData.filter((item: { id: number }) => item.id === id)
    changeAmount(player, left, amount - 1, server.game)
  })

  it('activates a talent only if the server accepts', async () => {
    const { tester, player, server } = client
    addItem(player, ItemId.GROW_UP_POINT, 5, server.game)
    await openBook({ roleID: 101, selectType: 4 })
    await tester.tap('item1')
    refuseOnce('roleHandler.upRoleTalent')
    await tester.tap('btnActive')
    await tester.reads('稍后再试')
    expect(tester.words()).not.toContain('成功激活')
    await tester.tap('btnActive')
    await tester.reads('成功激活成长属性')
    expect(serverRole(101).talent).toEqual({ 1: 1 })
    await tester.until(() => !tester.sees('btnActive'))
    await tester.tap('item1')
    await tester.reads('移动速度提高1点')
    expect(tester.sees('btnActive')).toBe(false)
    const raisable = () => readWords().get('RoleBook/MainWindow')!.join().split('(exp)').length - 1
    const before = [tester.textOf('txtPoints'), raisable()]
    takeItems(player, ItemId.GROW_UP_POINT, 4, server.game)
    await tester.until(() => tester.textOf('txtPoints') === '1')
    expect([before, raisable()]).toEqual([['5', 1], 0])
  })

  it('plays a skill’s film after a tap on its icon, until the screen closes', async () => {
    const { tester } = client
    await openBook({ roleID: 101 })
    const skills = shown<FuiList>('RoleBook', 'skillIconList')
    skills.children[0].name = 'skill'
    // A finger that comes from elsewhere doesn't tap the icon.
    const passing = client.ports.input.press(...touchPointOf(UIDefine.RoleBook, 'txtInfomation'))
    client.ports.input.move(passing, ...touchPointOf(UIDefine.RoleBook, 'skill'))
    client.ports.input.release(passing)
    await tester.wait(300)
    expect(ModuleMgr.moduleIsOpen(UIDefine.RoleSkillVideo)).toBe(false)
    const finger = client.ports.input.press(...touchPointOf(UIDefine.RoleBook, 'skill'))
    await tester.wait(400)
    expect(readWords().get('commui/SkillInfoPanel')).toContain('灯笼骤然大亮，使面前的审判者失明2秒。')
    client.ports.input.release(finger)
    await tester.wait(300)
    expect(ModuleMgr.moduleIsOpen(UIDefine.RoleSkillVideo)).toBe(false)
    await tester.tap('skill')
    await tester.until(() => tester.sees('closeBtn'))
    const { node } = shown('RoleSkillVideo', 'skillMovieBox')
    expect(node.getComponent(VideoPlayer)?.source).toEqual({ url: `${Config.remoteAppResUrl}skillVideo/flash.mp4?ver=101` })
    expect(tester.textOf('txtSkillDesc')).toContain(SkillConfig.inst.getTypeData(1011)?.name)
    await tester.tap('closeBtn')
    await closed('RoleSkillVideo')
    expect(tester.sees('btnHumanPage')).toBe(true)
  })

  it('an alert is seen above the screen of a skill that has no film', async () => {
    const { tester } = client
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: 102 })
    await tester.until(() => tester.sees('closeBtn'))
    const onSure = vi.fn()
    showAlert('你的帐号在异地登录，请重新登录', onSure)
    await tester.wait(300)
    await tester.tap('sureBtn')
    expect(onSure).toHaveBeenCalledOnce()
  })

  it('a skill’s film, which covers everything, is hidden under alerts, and closes for the notice of a gag', async () => {
    const { tester, ports, player, server } = client
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: 101 })
    await tester.until(() => tester.sees('closeBtn'))
    const isFilmSeen = () => [...ports.overlay.videos].some(({ box }) => box.visible)
    await tester.until(isFilmSeen)
    for (const alert of [() => topAlert('服务器维护中'), () => showAlert('你的帐号在异地登录，请重新登录', () => {})]) {
      const shown = alert()
      await tester.until(() => !isFilmSeen())
      shown.dispose()
      await tester.until(isFilmSeen)
    }
    gag(player, -1, '刷屏@123', server.game)
    await tester.reads('刷屏')
    await closed('RoleSkillVideo')
    gag(player, 0, '', server.game)
    await tester.reads('已解除禁言')
    await tester.tap('sureBtn')
  })
})

describe('stories', () => {
  it('gives a chapter’s reward once, and does not open a locked chapter', async () => {
    const { tester } = client
    await openBook({ roleID: 102, selectType: 3 })
    await tester.reads('青禾:2/3')
    await tester.reads('Lv.13解锁')
    await tapRow<UiRoleStoryDescitem>(shown('RoleBook', 'storyList'), (row) => row.roleStoryTD?.storyId === 2)
    await tester.reads('第2章 一点火星')
    await tester.tap('btnGet')
    expect(await takeRewards(tester)).toContain('铜钱×300')
    await tester.reads('已领取')
    await tester.tap('btnNext')
    await tester.reads('当前角色不足13级，第3章未解锁')
    await tester.tap('btnLast')
    await tester.reads('第1章')
    expect(shown<UiRoleStoryPanel>('RoleBook', 'roleStoryPanel').firstStoryId).toBe(0)
    expect(await isAccepted((answered) => PlayerHandler.instance.getRoleStoryAward(2, 102, answered))).toBe(false)
  })

  it('asks for a vote after half of a chapter, and marks the vote only if the server accepts', async () => {
    const { tester } = client
    await openBook({ roleID: 101, selectType: 3, openStory: true, canVote: true })
    await tester.reads('第1章 灯铺的铃')
    await tester.reads('12人')
    shown<FuiList>('RoleStory', 'chapterList').scrollPane?.scrollToBottom()
    const look = () => shown<FuiComponent>('RoleStory', 'voteLabel').parent?.parent?.children.at(-1) as FuiComponent
    const marks = () =>
      look()
        .getChild<FuiList>('voteList')
        .children.map((row) => (row as FuiComponent).getController('bgC').selectedIndex)
    refuseOnce('roleHandler.addRolePlotVote')
    await tester.tap('option2')
    await tester.tap('sureBtn')
    await tester.reads('稍后再试')
    expect(marks()).toEqual([0, 0, 0])
    await tester.until(() => !tester.sees('sureBtn'))
    await tester.tap('option2')
    await tester.tap('sureBtn')
    await tester.reads('13人')
    expect(marks()).toEqual([2, 1, 2])
    await tester.until(() => !tester.sees('sureBtn'))
    await tester.tap('btnRecruit')
    await tester.until(() => tester.textOf('txtTopic') === '桥头借火')
    expect(tester.sees('voteList')).toBe(false)
    await tester.tap('RecruitAuthorWin/btnClose')
    await openBook({ roleID: 105, selectType: 3, openStory: true, canVote: true })
    await tester.tap('voteLabel')
    await tester.reads('阿岳为什么总走在最后？')
  })
})

describe('levels', () => {
  async function passPopup(words: string): Promise<void> {
    const { tester, ports } = client
    await tester.reads(words)
    ports.input.tap(8, 360)
    await tester.wait(4100)
    expect(ModuleMgr.moduleIsOpen(UIDefine.RoleLevelImprovement)).toBe(true)
    ports.input.tap(8, 360)
    await closed('RoleLevelImprovement')
  }

  it('a role’s own book is used at once, general ones on their own screen; after a new level the new chapter can be opened', async () => {
    const { tester } = client
    await openBook({ roleID: 105 })
    await tester.tap('roleSkinPanel/expCom')
    await tester.until(() => serverRole(105).exp === 300)
    await openBook({ roleID: 102 })
    await tester.tap('roleSkinPanel/expCom')
    await tester.tap('btnUse2')
    await tester.until(() => tester.textOf('labCard2') === '4')
    await tester.tap('btnUse2')
    await tester.tap('btnGoStory')
    await closed('RoleLevelImprovement')
    expect(serverRole(102)).toMatchObject({ level: 13, exp: 350 })
    await tester.reads('青禾:3/3')
  })

  it('a blessing bag can be divided between roles of both tabs, up to its amount', async () => {
    const { tester } = client
    await useFromBag(ItemId.JUNIOR_EXP_BLESS_BAG)
    await tester.tap('btnSure')
    await tester.reads('未选择角色')
    const add = (id: number) => tapRow<ExpBookRoleCardItem>(shown('ExpBookBlessBag', 'roleList'), (card) => card.roleInfo?.id === id, 'btnAdd')
    await add(101)
    await add(101)
    await tester.tap('tabGhost')
    for (let i = 0; i < 4; i++) await add(301)
    expect(tester.textOf('labelTotalNum')).toBe('5/5')
    await tester.tap('btnSure')
    await tester.until(() => MVCMgr.itemProxy.getItemTotalAmount(ItemId.JUNIOR_EXP_BLESS_BAG) === 0)
    expect([serverRole(101).exp, serverRole(301).exp]).toEqual([200, 300])

    await useFromBag(ItemId.GUI_SHU_2)
    await tester.reads('诡书只能分给审判者')
    await add(301)
    const held = () => MVCMgr.itemProxy.getItemTotalAmount(ItemId.GUI_SHU_2)
    const before = held()
    const sure = touchPointOf('ExpBookBlessBag', 'btnSure')
    await tester.tap('btnCancel')
    client.ports.input.tap(...sure)
    await closed('ExpBookBlessBag')
    await tester.wait(200)
    expect(held()).toBe(before)
  })

  it('the copy card gives a role the level of another; closing its screen during the request releases the popup queue', async () => {
    const { tester, server } = client
    async function fill(): Promise<void> {
      await useFromBag(151)
      await tester.tap('btnOK')
      await tester.reads('请选择提供等级的角色')
      for (const card of ['srcCom', 'dstCom']) {
        await tester.tap(card)
        await tester.tap('btnSure')
        await closed('ChangeRole')
      }
    }
    await fill()
    server.game.faults.add({ at: 'WispwoldArea.itemHandler.costItem', silent: true, reply: { code: 1 } })
    await tester.tap('btnOK')
    await tester.tap('btnOK')
    await tester.tap('btnCancel')
    await closed('CopyLevel')

    await fill()
    const { id } = shown<CopyLevelRoleCom>('CopyLevel', 'dstCom').roleInfo!
    await tester.tap('btnOK')
    await closed('CopyLevel')
    await passPopup('新的装备槽位')
    expect([serverRole(id).level, MVCMgr.itemProxy.getItemTotalAmount(151)]).toEqual([20, 4])
  })
})

describe('after a lost connection the screens show the state of the server, and work again', () => {
  it('a skin, and a role in use', async () => {
    const { tester, player } = client
    const skinID = MVCMgr.roleProxy.getRoleInfo(105)?.useSkinID === 10501 ? 10502 : 10501
    await openBook({ roleID: 105, skinID })
    loseAnswer('playerHandler.setUseSkinID')
    await tester.tap('btnDress')
    await tester.until(() => serverRole(105).useSkinID === skinID && !tester.sees('btnDress'))
    await openBook({ roleID: 103 })
    loseAnswer('playerHandler.setUseRole')
    await tester.tap('btnBattle')
    await tester.reads('出战中')
    expect(player.userInfo.useRole[RoleType.HUMAN].roleID).toBe(103)
  })

  it('a talent', async () => {
    const { tester, server } = client
    await openBook({ roleID: 105, selectType: 4 })
    await tester.tap('item1')
    server.game.faults.add({ at: 'WispwoldArea.roleHandler.upRoleTalent', drop: true })
    await tester.tap('btnActive')
    await tester.reads('成功激活')
    expect(tester.words()).not.toContain('正在确认')
    await tester.until(() => !tester.sees('btnActive'))
    expect(serverRole(105).talent).toEqual({ 1: 1 })
  })

  it('a chapter’s reward and a vote', async () => {
    const { tester } = client
    await openBook({ roleID: 101, selectType: 3 })
    await tapRow<UiRoleStoryDescitem>(shown('RoleBook', 'storyList'), (row) => row.roleStoryTD?.storyId === 3)
    await tester.reads('第3章 金光')
    loseAnswer('roleHandler.getRoleStoryAward')
    await tester.tap('btnGet')
    await tester.reads('已领取')
    await openBook({ roleID: 105, selectType: 3, openStory: true, canVote: true })
    await tester.tap('voteLabel')
    await tester.tap('option1')
    await cutDuring(client, 'roleHandler.addRolePlotVote', () => tester.tap('sureBtn'))
    await tester.tap('voteLabel')
    await tester.tap('option1')
    expect(tester.sees('sureBtn')).toBe(false)
  })

  it('experience books, and levels that were gained meanwhile', async () => {
    const { tester, server, player } = client
    await openBook({ roleID: 103 })
    serverRole(105).level = 27
    server.game.drop(player)
    await tester.reads('Lv.27')
    await openBook({ roleID: 301 })
    await tester.tap('roleSkinPanel/expCom')
    const before = Number(await tester.until(() => tester.sees('btnUse')).then(() => tester.textOf('labCard')))
    const { exp } = serverRole(301)
    await cutDuring(client, 'itemHandler.costItem', () => tester.tap('btnUse'))
    await tester.until(() => tester.textOf('labCard') === String(before - 1))
    await tester.tap('btnUse')
    await tester.until(() => tester.textOf('labCard') === String(before - 2))
    expect(serverRole(301).exp - exp).toBe(200)
  })
})

it('without any book, the button for experience says where some comes from', async () => {
  const { tester, player, server } = client
  for (const id of [ItemId.EXP_CARD, ItemId.EXP_CARD2, ItemId.EXP_CARD3]) takeItems(player, id, MVCMgr.itemProxy.getItemTotalAmount(id), server.game)
  await openBook({ roleID: 102 })
  await tester.tap('roleSkinPanel/expCom')
  await tester.reads('获取经验')
  expect(tester.textOf('txtChest')).toBe('3')
  await tester.tap('btnGo')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.Box))
})

it('the skill popup and the popup of a new role show their role', async () => {
  const { tester } = client
  ModuleMgr.openModule(UIDefine.RoleSkillDesc, false, { roleTD: RoleConfig.inst.getTypeData(301) })
  await tester.reads('审判者·残灯技能')
  await tester.reads('主动技·')
  ModuleMgr.openModule('NewRoleTips', false, { roleID: 308 })
  await tester.until(() => tester.sees('roleImg') && shown<FuiObject>('NewRoleTips', 'roleImg').node.getComponent(Sprite)?.spriteFrame?.rect.width === 300)
  await tester.tap('btnClose')
  await closed('NewRoleTips')
})

it('outside a room, for a training, a chosen role gets its skin, and the player keeps his own role', async () => {
  const own = GlobalValue.userInfo.lastHumanId?.roleID
  const role = MVCMgr.roleProxy.getRoleInfo(105)!
  const skin = [10501, 10502].find((id) => id !== role.useSkinID)!
  MatchHandler.instance.selectRole(105, skin)
  await client.tester.until(() => role.useSkinID === skin)
  expect([own === 105, GlobalValue.userInfo.lastHumanId?.roleID]).toEqual([false, own])
})

it('the chooser offers no skin that has expired, and begins with a role that the player still has', async () => {
  const { tester } = client
  onTestFinished(() => void vi.restoreAllMocks())
  const [inUse, role] = [GlobalValue.userInfo.lastHumanId!.roleID, 105].map((id) => MVCMgr.roleProxy.getRoleInfo(id)!)
  const worn = role.skinList[1]
  for (const expired of [inUse, role.getRoleSkinInfo(worn)!]) vi.spyOn(expired, 'hasRole', 'get').mockReturnValue(false)
  vi.spyOn(role, 'useSkinID', 'get').mockReturnValue(worn)
  const resultCb = vi.fn()
  ModuleMgr.openModule(UIDefine.ChangeRole, false, { camp: RoleType.HUMAN, oldId: inUse.id, resultCb })
  await tester.until(() => tester.sees('btnSure'))
  expect(tester.textOf('txtLevel')).toMatch(/Lv/)
  await tapRow<ChangeRoleIcon>(shown('ChangeRole', 'headList'), (icon) => icon.roleTD.id === role.id)
  await tester.tap('btnSure')
  expect(resultCb.mock.calls).toEqual([[RoleType.HUMAN, '105', role.typeData.defaultSkin]])
})

it('in a room the player can change role and skin, and use a trial card for an unowned role', async () => {
  const { tester, server, player } = client
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: 6 })
  await tester.tap('btnHuman')
  await tester.until(() => tester.sees('btnChangeRole'))
  const seat = () => server.game.rooms.of(player)?.members.get(player)
  async function choose(id: number): Promise<void> {
    await tester.wait(1000)
    await tester.tap('btnChangeRole')
    await tester.until(() => tester.sees('headList'))
    await tapRow<ChangeRoleIcon>(shown('ChangeRole', 'headList'), (icon) => icon.roleTD.id === id)
    await tester.tap('btnSkill')
    await tester.reads('类型:主动')
    await tester.tap('btnSure')
    await tester.until(() => seat()?.roleID === id && !ModuleMgr.moduleIsOpen(UIDefine.ChangeRole))
  }
  await choose(104)
  expect(player.userInfo.useRole[RoleType.HUMAN].roleID).toBe(104)
  await choose(105)
  expect(seat()?.skinID).toBe(serverRole(105).useSkinID)
  // The dress that the account wears meanwhile isn't the seat's.
  const skinID = seat()?.skinID === 10501 ? 10502 : 10501
  PlayerHandler.instance.setUseSkinID(105, skinID)
  await tester.until(() => GlobalValue.userInfo.lastHumanId?.skinID === skinID)
  await choose(105)
  await tester.until(() => seat()?.skinID === skinID)
  await choose(115)
  expect([MVCMgr.roleProxy.getRoleInfo(115)?.day, MVCMgr.itemProxy.getTykAmount(115)]).toEqual([3, 4])
})
