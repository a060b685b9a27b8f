import { afterEach, beforeAll, describe, expect, it, vi } from 'vitest'
import { enterLobby } from '#app/testing'
import { ByteTool } from '#common/ByteTool'
import { ConveneShowType, GameModeID, ItemSubType, MicroStatus, RoleType, RoomState } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import type { RoomBaseHumanUI } from '#modules/RoomModule/panels/RoomBaseHumanUI'
import { RoomHumanUI } from '#modules/RoomModule/panels/RoomHumanUI'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiEvents } from '#platform/ui/FuiEvent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Body } from '#server/answers'
import { refuse } from '#server/answers'
import { takeItems, updateUser } from '#server/belongings'
import type { Fault } from '#server/Faults'
import type { Peer } from '#server/Peer'
import type { Player } from '#server/Player'
import { seatResident, USUAL_ROOM } from '#server/residentRooms'
import { objectionToInviting } from '#server/social/invitations'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { forgetFlag } from '#widgets/features/items/testing'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'

let client: Awaited<ReturnType<typeof enterLobby>>

beforeAll(async () => {
  client = await enterLobby({ server: { guest: 'seasoned', battles: 'stepped' } })
  await client.tester.wait(1500)
  ModuleMgr.disposeAllModule([UIDefine.HudMain, UIDefine.TopLayerModule])
  await client.tester.tap('btnStartGame')
  await client.tester.wait(5000)
})

/** Each test ends in a room. Cancels the search for a match, if there is one, and leaves the room. */
afterEach(async () => {
  const { tester, server, player, errors, serverLog } = client
  const room = server.game.rooms.of(player)
  await tester.wait(2000)
  if (room) server.game.matchmaker.cancel(room, player)
  await tester.wait(2500)
  await tester.tap('exitBtn')
  await tester.until(() => tester.sees('modeList') && !tester.sees('exitBtn'))
  await tester.wait(2500)
  expect([errors.splice(0), serverLog.splice(0)]).toEqual([[], []])
})

const ENTRIES = { free: 6, battleground: 3, custom: 4, hunting: 5 }

async function enterRoom(mode: keyof typeof ENTRIES, button: string) {
  const { tester, server, player } = client
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: ENTRIES[mode] })
  await tester.tap(button)
  await tester.until(() => tester.sees('btnLeave'))
  return { tester, player, game: server.game, room: server.game.rooms.of(player)! }
}

describe('a team of humans', () => {
  it('calls a teammate, bans him from the room, pauses, returns and starts', async () => {
    const { tester, game, room, player } = await enterRoom('free', 'btnHuman')
    expect(ModuleMgr.moduleIsOpen(UIDefine.SelectMode)).toBe(false)
    updateUser(player, { frontIndex: ByteTool.setBytesBit(player.userInfo.frontIndex, FrontIndexDefine.roomHumanRuleRedPoint + 1, 0) }, game)
    await tester.until(() => tester.sees('ruleBtn/kit.dot'))
    await tester.tap('ruleBtn')
    await tester.until(() => !tester.sees('ruleBtn/kit.dot') && ModuleMgr.moduleIsOpen(UIDefine.GameRuleModule))
    ModuleMgr.closeModule(UIDefine.GameRuleModule)

    await tester.tap('btnConvene')
    await tester.reads('自由赛·五行者队伍')
    const sent = vi.spyOn(ChatHandler.instance, 'convene')
    await tester.tap('chkFinishDegree')
    await tester.tap('btnSend')
    expect(sent.mock.lastCall?.[0]).toMatchObject({ conveneShowType: ConveneShowType.EQUIP_FINISH, equipsValue: player.userInfo.roleData[101].equipsValue })
    await tester.reads('已点灯')
    expect([tester.sees('item2/closeBtn'), tester.sees('item1/closeBtn')]).toEqual([true, false])
    const [, mate] = room.members.keys()
    await tester.until(() => !tester.sees('btnSend'))
    await tester.tap('btnConvene')
    await tester.tap('btnSend')
    await tester.reads('召集消息处于CD中')
    await tester.tap('btnClose')
    await tester.until(() => !tester.sees('btnSend'))

    room.update(mate, { status: RoomState.noReady })
    room.broadcast('roomCancelPrepare', { userID: mate.userID })
    await tester.reads('未点灯')
    await tester.tap('panelLoader/startBtn')
    await tester.reads('有人未准备，无法开始游戏')
    await tester.tap('item2/closeBtn')
    await tester.reads(`确定将${mate.userInfo.userName}请出房间？`)
    await tester.tap('selectedBox')
    await tester.tap('sureBtn')
    await tester.until(() => !tester.sees('item2/closeBtn') && !tester.sees('sureBtn'))
    expect([game.rooms.isBanned(mate, room), objectionToInviting(player, mate, game)]).toEqual([true, refuse('对方刚被请出房间，暂时无法邀请')])

    await tester.tap('btnLeave')
    await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
    await tester.tap('btnMC')
    await tester.until(() => !tester.sees('btnMC') && tester.sees('exitBtn'))
    await tester.tap('panelLoader/startBtn')
    await tester.until(() => game.matchmaker.isWaiting(room))
  })

  it('after the tutorial the start button reacts to the end of a tap, even if the panel was built before', async () => {
    const { game, room } = await enterRoom('free', 'btnHuman')
    const isNew = vi.spyOn(GlobalValue.userInfo, 'isNewPlayer').mockReturnValue(true)
    const start = FuiUtil.createObject(UIDefine.RoomModule, 'HumanUI', RoomHumanUI)!.getChild('startBtn')
    isNew.mockRestore()
    start.emit(FuiEvents.TOUCH_BEGIN)
    await client.tester.wait(500)
    expect(game.matchmaker.isWaiting(room)).toBe(false)
    start.emit(FuiEvents.CLICK)
    await client.tester.until(() => game.matchmaker.isWaiting(room))
  })

  it('sends chat messages within the limits, and a resident answers', async () => {
    const { tester, game, room } = await enterRoom('free', 'btnHuman')
    seatResident(game.residents[0], room, game)
    const { panelLoader } = ModuleMgr.getOpenedModule(UIDefine.RoomModule)!.mainWin as unknown as { panelLoader: FuiLoader }
    const panel = panelLoader.component as RoomBaseHumanUI
    const send = async (line: string, answer: string) => {
      panel.getChild('inputTxt').text = line
      await tester.tap('sendBtn')
      await tester.reads(answer)
    }
    await send('', '你还没输入内容，无法发送哦')
    await send('走吧', '提灯的阿婆：')
    await send('快点', '消息发太快了，先缓缓哦')
    await tester.wait(2000)
    await send('走吧', '这句重复了呦，说点别的吧')
    await tester.tap('sureBtn')
    await tester.until(() => !tester.sees('sureBtn'))
    game.faults.add({ at: 'WispwoldArea.chatHandler.roomChat', times: 2, reply: { code: 1, errMsg: '房间聊天已关闭' } })
    await send('听得到吗', '房间聊天已关闭')
    await tester.wait(2000)
    expect(await panel.sendBtnClick()).toBe(1)
    panel.getChild('inputTxt').text = ''
    expect(await panel.sendBtnClick()).toBe(0)
  })

  it('a member can be ready and not ready; a new owner is not shown as ready, and in a skin that is newer than this client as his role', async () => {
    const { tester, game, room, player } = await enterRoom('free', 'btnHuman')
    const [mate] = game.residents
    const worn = mate.userInfo.useRole[RoleType.HUMAN]
    worn.skinID = 99_999
    seatResident(mate, room, game)
    const { panelLoader } = ModuleMgr.getOpenedModule(UIDefine.RoomModule)!.mainWin as unknown as { panelLoader: FuiLoader }
    const seat = panelLoader.component!.getChild<FuiComponent>('item2').getChild<FuiLoader>('roomItemLoader')
    const figure = () => seat.component && (FuiUtil.findChildRecursive<FuiComponent>(seat.component, 'pos')?.children[0] as AniDbSkin | undefined)
    await tester.until(() => figure()?.path === `skin${worn.roleID}01`)
    room.broadcast('roomOwnerInfo', { userID: mate.userID })
    await tester.reads('成为新房主！')
    expect([tester.words().includes('已点灯'), tester.sees('item2/closeBtn')]).toEqual([false, false])
    await tester.tap('prepareBtn')
    await tester.reads('已点灯')
    await tester.tap('cancleBtn')
    await tester.reads('未点灯')
    expect(room.members.get(player)?.status).toBe(RoomState.noReady)
  })

  it("a player who answers a resident's call becomes the owner of its room", async () => {
    const { tester, server, player } = client
    const call = MVCMgr.chatingProxy.getValidConveneList().find(({ userID }) => userID !== player.userID)
    void MatchHandler.instance.enterTeamRoom(call!.roomID!)
    await tester.reads('已点灯')
    expect(server.game.rooms.of(player)?.owner).toBe(player)
    GlobalValue.roomBackIsOpenSelectMode = true
    expect(tester.sees('panelLoader/startBtn')).toBe(true)
  })
})

it.each([
  ['free', 'btnGhost', GameModeID.free, RoleType.GHOST, null],
  ['hunting', 'btnEnter', GameModeID.hunting, RoleType.GHOST, FrontIndexDefine.huntingRule],
  ['battleground', 'btnEnter', GameModeID.battleground, RoleType.HUMAN, FrontIndexDefine.battlegroundRule],
] as const)('%s by %s opens its room, which starts a match', async (name, button, mode, camp, rulesFlag) => {
  if (rulesFlag) forgetFlag(rulesFlag)
  const { tester, game, room, player } = await enterRoom(name, button)
  expect(room.info).toMatchObject({ mode, camp })
  await tester.reads(player.userInfo.userName)
  expect(tester.sees('microBoxBtn')).toBe(rulesFlag !== null)
  await tester.wait(400)
  // The first visit begins with the rules, which can be read again.
  for (const again of rulesFlag ? [false, true] : []) {
    if (again) await tester.tap('panelLoader/ruleBtn')
    await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.GameRuleModule) && GlobalDefine.getFrontFlag(rulesFlag!))
    ModuleMgr.closeModule(UIDefine.GameRuleModule)
    await tester.wait(400)
  }
  await tester.tap('panelLoader/startBtn')
  await tester.until(() => game.matchmaker.isWaiting(room))
})

describe.each<[string, Omit<Fault, 'at'>]>([
  ['is refused', { reply: { code: 1, errMsg: '服务器正忙' } }],
  ['comes late', { delay: 1000 }],
  ['is lost with the connection', { drop: true }],
])('when the answer %s', (_how, fault) => {
  /** Taps the button twice, and once more if these requests have failed. */
  async function insist(button: string, route: string, isDone: () => boolean): Promise<void> {
    const { tester, server } = client
    const answer = vi.spyOn(server.game, 'answer')
    server.game.faults.add({ at: route, ...fault })
    await tester.tap(button)
    if (fault.delay && tester.sees(button)) await tester.tap(button)
    if (fault.reply) await tester.reads('服务器正忙')
    await tester.wait(8000)
    if (!isDone()) await tester.tap(button)
    await tester.until(isDone)
    if (!fault.drop) expect(answer.mock.calls.filter(([, asked]) => asked === route)).toHaveLength(1)
    answer.mockRestore()
  }

  it('a room is opened once, the commentator is the same as on the server, and a call is sent once', async () => {
    const { tester, server, serverLog } = client
    ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: ENTRIES.custom })
    await insist('btnEnter', 'WispwoldArea.matchHandler.createTeamRoom', () => tester.sees('exitBtn'))
    await tester.tap('btnApply')
    server.game.faults.add({ at: 'WispwoldMatching.matchHandler.agreeCommentator', ...fault })
    await tester.tap('btnAgree')
    await tester.wait(8000)
    expect([!!MVCMgr.roomProxy.commentator, tester.sees('btnAgree')]).toEqual([!fault.reply, false])
    MVCMgr.inputCacheProxy.prevConveneTime = 0
    await tester.tap('inviteBtn')
    await insist('btnSend', 'WispwoldArea.chatHandler.worldChat', () => !tester.sees('btnSend'))
    expect(serverLog.splice(0).filter((line) => !line.startsWith('client:'))).toEqual([])
  })
})

it('a custom room can have robots, a chosen map and a commentator, and its owner can take any seat', async () => {
  const { tester, room, player } = await enterRoom('custom', 'btnEnter')
  const levelsFit = () => {
    const { panelLoader } = ModuleMgr.getOpenedModule(UIDefine.RoomModule)!.mainWin as unknown as { panelLoader: FuiLoader }
    const levels = panelLoader.component!.getChild<FuiComponent>('robotLevelCom')
    const { y } = levels.localToGlobal()
    return y >= 0 && y + levels.height <= FuiRoot.inst.height
  }
  await tester.tap('item6/btnRobot')
  expect(levelsFit()).toBe(true)
  await tester.tap('item3/btnRobot')
  await tester.tap('btnDegree3')
  await tester.reads('困难机器人')
  await tester.tap('item3/nameLabel')
  expect(levelsFit()).toBe(true)
  await tester.tap('btnDegree1')
  await tester.reads('简单机器人')
  await tester.tap('map0')
  await tester.tap('map8')
  await tester.until(() => tester.sees('map8') && !tester.sees('map0'))
  for (const name of ['map8', 'map8']) await tester.tap(name)
  expect([tester.sees('map0'), tester.sees('microBoxBtn')]).toEqual([false, false])
  // Another map, and back to the old one before the answer.
  client.server.game.faults.add({ at: 'WispwoldMatching.matchHandler.selectMapID', delay: 1000 })
  for (const name of ['map8', 'map0', 'map8']) await tester.tap(name)
  await tester.wait(3000)

  await tester.tap('btnApply')
  await tester.tap('btnAgree')
  await tester.until(() => !!MVCMgr.roomProxy.commentator && !tester.sees('btnApply') && !tester.sees('btnAgree'))
  await tester.tap('btnLook')
  await tester.until(() => tester.textOf('btnPer/title') === '2')
  await tester.tap('startBtn')
  await tester.reads('你也要坐上参赛席')
  await tester.tap('item6/btnBattle')
  await tester.until(() => tester.sees('item6/nameTxt'))
  expect(MVCMgr.roomProxy.myRoomMemberVo?.typeData?.type).toBe(RoleType.GHOST)
  expect(room.info).toMatchObject({
    mapID: 8,
    audienceArr: [],
    userArr: [
      { userID: player.userID, pos: 6 },
      { pos: 3, aiLevel: 1 },
    ],
  })

  await tester.tap('item3/closeBtn')
  await tester.until(() => tester.sees('item3/btnRobot'))
  await tester.tap('btnPer')
  await tester.tap('btnRemove')
  await tester.tap('sureBtn')
  await tester.reads('虚位以待')
  await tester.until(() => !tester.sees('sureBtn'))
  await tester.tap('btnClose')
})

it('the late answer about a new commentator leaves applications open that are read by then', async () => {
  const { tester, game, room, player } = await enterRoom('custom', 'btnEnter')
  await tester.tap('btnApply')
  await tester.tap('btnAgree')
  await tester.until(() => !!MVCMgr.roomProxy.commentator)
  room.applicants.add(player)
  const open = () => ModuleMgr.openModule(UIDefine.Commentator, true, { type: 0 })
  open()
  await tester.tap('btnAgree')
  game.faults.add({ at: 'WispwoldMatching.matchHandler.agreeCommentator', delay: 3000 })
  await tester.tap('sureBtn')
  await tester.until(() => !tester.sees('sureBtn'))
  await tester.tap('btnClose')
  await tester.until(() => !tester.sees('applyList'))
  open()
  await tester.until(() => String(MVCMgr.roomProxy.commentator?.userID) === player.userID)
  await tester.wait(1000)
  expect(tester.sees('applyList')).toBe(true)
  await tester.tap('btnClose')
})

it('shows role and item only if the server has accepted them; the rights of the owner are refused to others', async () => {
  const { tester, game, room, player } = await enterRoom('custom', 'btnEnter')
  const own = MVCMgr.roomProxy.myRoomMemberVo!
  const [item] = MVCMgr.itemProxy.getItemDatasBySubType([ItemSubType.DaoJu])
  MatchHandler.instance.selectRole(102, 10201)
  MatchHandler.instance.selectItem([{ rid: item.rid, amount: 1 }])
  await tester.until(() => own.roleID === 102 && own.itemList?.[0]?.id === item.id)

  const [, onlooker] = room.members.keys()
  const { roomID } = game.rooms.create(game.residents[3], USUAL_ROOM)
  onlooker.userInfo.creditScore = 59
  const refusals: [Player, string, Body, string][] = [
    [onlooker, 'Area.matchHandler.enterTeamRoom', { roomID }, '你的信誉分<60分，无法组队'],
    [player, 'Area.matchHandler.selectRole', { roleID: 301, skinID: 30101 }, '该角色不属于你的阵营'],
    [player, 'Area.matchHandler.selectRole', { roleID: 115, skinID: 11501 }, '尚未拥有该角色或皮肤'],
    [player, 'Area.matchHandler.selectItem', { itemList: [{ rid: 'none' }] }, '不能携带该物品'],
    [player, 'Matching.matchHandler.addAI', { pos: own.pos, aiLevel: 1 }, '这个座位已经有人了'],
    [player, 'Matching.matchHandler.selectMapID', { mapID: 99 }, '没有这张地图'],
    [onlooker, 'Matching.matchHandler.audienceEnterGameSeat', { seatPos: own.pos }, '这个座位已经有人了'],
    [onlooker, 'Matching.matchHandler.TeamRoomPrepare', {}, '你不在游戏座位上'],
    [onlooker, 'Matching.matchHandler.TeamRoomKick', { userID: player.userID }, '你不是房主'],
    [onlooker, 'Matching.matchHandler.agreeCommentator', { agreeUserID: onlooker.userID }, '你不是房主'],
  ]
  for (const [asker, route, body, errMsg] of refusals) {
    expect(await game.answer({ endpoint: 'connector', player: asker } as Peer, `Wispwold${route}`, body), route).toEqual({ code: 1, errMsg })
  }
  onlooker.userInfo.creditScore = 100
  game.rooms.leave(game.residents[3])

  const { modeData } = player.userInfo
  updateUser(player, { modeData: { ...modeData, 1: { ...modeData[1], humanStar: 77 } } }, game)
  expect(room.members.get(player)?.humanStar).toBe(77)
  updateUser(player, { modeData }, game)
})

it('a player who has nothing to carry can buy something', async () => {
  const { tester, game, player } = await enterRoom('free', 'btnHuman')
  for (const { id, amount } of MVCMgr.itemProxy.getItemDatasBySubType([ItemSubType.DaoJu])) takeItems(player, id, amount, game)
  await tester.tap('item1/itemIcon')
  await tester.reads('是否前往购买')
  await tester.tap('sureBtn')
  await tester.reads('可能获得')
  ModuleMgr.closeModule(UIDefine.BuyGiftBag)
})

it('who changes his role back before his seat shows the other one plays the one that he has chosen last', async () => {
  const { tester, game, room, player } = await enterRoom('free', 'btnHuman')
  const { roleID = 0 } = MVCMgr.roomProxy.myRoomMemberVo!
  game.faults.add({ at: 'WispwoldArea.matchHandler.selectRole', delay: 4000 })
  for (const id of [roleID === 102 ? 103 : 102, roleID]) {
    await tester.tap('btnChangeRole')
    await tester.until(() => tester.sees('btnSure'))
    const chooser = ModuleMgr.getOpenedModule(UIDefine.ChangeRole)!.mainWin!
    const heads = chooser.getChildRecursive<FuiList>('headList')
    await tester.tapRow(heads.children.find((head) => Reflect.get(head, 'roleTD')?.id === id)!)
    await tester.tap('btnSure')
    await tester.until(() => !tester.sees('btnSure'))
  }
  await tester.wait(5000)
  expect(room.members.get(player)?.roleID).toBe(roleID)
})

it('a mode that is tapped again because its answer is late opens one room', async () => {
  const { tester, server } = client
  const answer = vi.spyOn(server.game, 'answer')
  server.game.faults.add({ at: 'WispwoldArea.matchHandler.createTeamRoom', delay: 2000 })
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: ENTRIES.free })
  await tester.tap('btnHuman')
  await tester.wait(1100)
  await tester.tap('btnHuman')
  await tester.until(() => tester.sees('btnLeave'))
  await tester.wait(2000)
  expect(answer.mock.calls.filter(([, asked]) => asked.endsWith('createTeamRoom'))).toHaveLength(1)
  answer.mockRestore()
})

it('who has watched a match from the lobby has his voice again when he comes back, and a speaker that he has switched off stays off', async () => {
  const { tester } = await enterRoom('free', 'btnHuman')
  const hasVoice = () => !!AgoraReMgr.instance.getMyVoiceData()
  await tester.until(hasVoice)
  await tester.wait(2000)
  await tester.tap('radioBoxBtn')
  await tester.until(() => AgoraReMgr.instance.selfRadioStatus === MicroStatus.Mute)
  await tester.tap('btnLeave')
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
  // As every battle does when it closes.
  void AgoraReMgr.instance.leaveChannel()
  await tester.tap('btnMC')
  await tester.until(() => !tester.sees('btnMC') && tester.sees('exitBtn'))
  await tester.until(hasVoice)
  expect(AgoraReMgr.instance.selfRadioStatus).toBe(MicroStatus.Mute)
  await tester.tap('radioBoxBtn')
  await tester.until(() => AgoraReMgr.instance.selfRadioStatus === MicroStatus.Camp)
})

it('who taps the speaker twice hears the others as before', async () => {
  const { tester, game, room, player } = await enterRoom('free', 'btnHuman')
  const status = () => room.members.get(player)!.loudspeakerStatus
  await tester.wait(2000)
  await tester.tap('radioBoxBtn')
  await tester.until(() => status() === MicroStatus.Mute)
  await tester.wait(500)
  game.faults.add({ at: 'WispwoldMatching.matchHandler.changeVoiceStatus', delay: 500 })
  for (const _ of [1, 2]) await tester.tap('radioBoxBtn')
  await tester.wait(4000)
  expect(status()).toBe(MicroStatus.Mute)
})
