import { beforeEach, expect, test, vi } from 'vitest'
import { ChatContentType, ChatingType, ConveneShowType, DISPLAY_TYPE, FRIENDINDEX, GameModeID, RoleType, ShareType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { disableRootTouches, resetRootTouches } from '#framework/ui/rootTouches'
import { find } from '#framework/ui/testing'
import type { UIInputText2 } from '#framework/ui/UIInputText2'
import { WorldItemCom } from '#modules/Chating/rows/WorldItemCom'
import { FuiRoot } from '#platform/ui/FuiRoot'
import { tagged, tagsOf } from '#platform/ui/text/Tagged'
import type { Body } from '#server/answers'
import { circleLedBy } from '#server/social/circles'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { TipOffHandler } from '#session/handlers/TipOffHandler'
import { callRowText } from '#widgets/features/social/invitationTexts'
import { HOSTILE, Town } from '#widgets/features/social/testing'

const town = new Town()
const chat = () => MVCMgr.chatingProxy
const WORLD_CHAT = 'WispwoldArea.chatHandler.worldChat'
const CIRCLE = 'WispwoldArea.areaSmallCircleHandler.'
const FIELD = 'inputCom/inputTxt'

const open = (type: ChatingType, userID?: string) => ModuleMgr.openModule(UIDefine.Chating, false, { type, userID })
const hear = (line: Body) => town.game.push(town.client.player, 'msgWorldChat', { userID: '9002', userName: '豆花不加糖', ...line })
const lines = () => town.textsOf('msgTxt')

async function say(text: string): Promise<void> {
  await town.tester.wait(3100)
  await town.tester.type(FIELD, text)
  await town.tester.tap('sendBtn')
}

/** Whose card a tap on this head opens. */
async function cardBehind(head: string): Promise<string> {
  await town.tester.tap(head)
  await town.tester.until(() => town.tester.sees('labName'))
  const name = town.tester.textOf('labName')!
  ModuleMgr.disposeModule(UIDefine.PersonalInfo)
  return name
}

beforeEach(() => {
  chat().inputCacheTxt = ''
})

test('the strip opens the world, where a line reaches the others; the checks come in their order', async () => {
  const { tester } = town
  const other = await town.meet('other')
  await tester.tap('chatCom')
  await tester.reads('自由赛5v1·五行者队伍(')
  expect(tester.sees('tabRoomBtn')).toBe(false)
  await tester.tap('sendBtn')
  await tester.reads('你还没输入内容')
  await town.tester.type(FIELD, `👨‍👩‍👧${'灯'.repeat(30)}`)
  expect(chat().inputCacheTxt).toBe('灯'.repeat(20))

  await say('有人吗')
  await tester.until(() => lines().at(-1) === '有人吗' && chat().inputCacheTxt === '')
  expect(other.pushesOf('msgWorldChat').at(-1)).toMatchObject({ content: '有人吗', userID: town.me.userID })
  await tester.tap('sendBtn')
  await tester.reads('消息发太快了')
  await tester.wait(3100)
  hear({ content: '有人吗', createTime: town.game.seconds })
  await tester.type(FIELD, '有人吗')
  await tester.tap('sendBtn')
  await town.agree('这句重复了呦')
  await say('卖[b]外挂')
  const { title } = find<UIInputText2>(ModuleMgr.getOpenedModule(UIDefine.Chating)!.mainWin!.contentPane, FIELD)
  await tester.until(() => tagsOf(title.writtenText) === tagged`${'卖[b]'}[color=#ff0000]外挂[/color]`.tags)
  town.game.faults.add({ at: WORLD_CHAT, reply: { code: 200, errMsg: '网络异常' } })
  await say('还在吗')
  await tester.reads('网络异常')
  await tester.tap('backBtn')
  expect([chat().tabType, chat().inputCacheTxt]).toEqual([-1, '还在吗'])
})

test('a card goes with its label, and goes away with it', async () => {
  const { tester } = town
  const offer = async (card: Body) => {
    Object.assign(chat(), { inputCacheTxt: '[名片]', shareContent: { chatType: ChatContentType.SHARE, ...card } })
    open(ChatingType.WorldChannel)
    await tester.wait(3100)
  }
  await offer({ shareType: ShareType.TITLE, titleID: 1, titleLevel: 6 })
  await tester.tap('sendBtn')
  await tester.until(() => tester.textOf('txtLvSymbol') === '2')
  expect([chat().worldDataList.at(-1)?.content, chat().inputCacheTxt, town.me.shareTimes]).toEqual(['[名片]', '', 1])

  await offer({ shareType: ShareType.ACTIVITY })
  await town.tester.type(FIELD, '[名片]好')
  await town.tester.type(FIELD, '[名]好')
  expect([chat().inputCacheTxt, chat().shareContent]).toEqual(['好', null])

  const share = { chatType: ChatContentType.SHARE, content: '' }
  hear({ ...share, shareType: ShareType.ACHIEVEMENT, achID: 1, achLevel: 1, achNum: 37 })
  hear({ ...share, shareType: ShareType.EQUIP, roleID: 101, skinID: 10101, equipsValue: 88 })
  hear({ ...share, shareType: ShareType.ACTIVITY, actData: { cnt: 6 } })
  await tester.until(() => tester.textOf('txtCount') === '6' && tester.textOf('txtDegree') === '88' && tester.words().includes('已救起37名'))

  const { userID } = (await town.meet('reader')).player.userInfo
  await offer({ shareType: ShareType.TITLE, titleID: 1, titleLevel: 6 })
  open(ChatingType.PrivateChannel, userID)
  await tester.wait(500)
  await tester.type(FIELD, '在吗')
  await tester.tap('sendBtn')
  await tester.until(() => chat().getUserDataByUserId(userID)?.record.length === 1 && chat().inputCacheTxt === '')
  expect(chat().shareContent).toBeNull()
  chat().delChatByUserId(userID)
})

test('an achievement that is still to be reached can be shown in the chat', async () => {
  // Some servers leave a 0 out, others don't.
  chat().updateWorldChat({ userID: '9002', chatType: ChatContentType.SHARE, content: '', shareType: ShareType.ACHIEVEMENT, achID: 1, achLevel: 0, achNum: 3 })
  open(ChatingType.WorldChannel)
  await town.tester.wait(500)
  expect(town.tester.words()).toContain('已救起3名')
})

test('hostile lines and cards stay inside their rows, and a report holds no forged lines', async () => {
  const { tester } = town
  const report = vi.spyOn(TipOffHandler.instance, 'cmdTipOff')
  const fill = vi.spyOn(WorldItemCom.prototype, 'initData')
  open(ChatingType.WorldChannel)
  const nonsense = { curNum: '[url=x]', camp: {}, minStarID: 'x', conveneShowType: 99, roleID: [], titleID: 1, titleLevel: 1e9, achID: 1, achLevel: 99 }
  for (const line of [
    { ...nonsense, chatType: ChatContentType.CONVENE, content: HOSTILE },
    ...[1, 2, 3, 4, 9].map((shareType) => ({ ...nonsense, chatType: ChatContentType.SHARE, shareType, content: '' })),
    { content: '长\n'.repeat(5000), userName: '名'.repeat(10_000), sex: 9, headFrameID: 999, chatFrameID: 1 },
    { content: '', userName: '' },
    { content: '不该看见', hide: 1 },
    { content: HOSTILE },
    { content: '骂人的话', userName: HOSTILE },
  ]) {
    hear(line)
    await tester.wait(200)
    expect(Math.max(0, ...fill.mock.contexts.map((row) => (row as WorldItemCom).height))).toBeLessThan(360)
  }
  expect(tester.words()).not.toContain('不该看见')
  fill.mockRestore()

  await town.tapAt('骂人的话', 'complain')
  await tester.reads('正在举报[b]')
  await tester.tap('btnOk')
  await tester.reads('请至少勾选1项举报原因')
  for (const reason of ['言语辱骂', '广告刷屏', '欺诈行为', '使用外挂']) await town.tapAt(reason)
  await tester.reads('最多选择3项举报原因')
  await tester.tap('btnOk')
  await town.agree('您的举报已经收到')
  const { beUserID, ids, content, context } = report.mock.calls[0][0]
  expect([beUserID, ids, content]).toEqual(['9002', [1, 2, 4], '骂人的话'])
  expect(context?.split('</br>').slice(2)).toEqual(['', '不该看见', HOSTILE.replace('</br>', ' ')])
  expect(ModuleMgr.moduleIsOpen(UIDefine.Complain)).toBe(false)
})

test('a report can be touched in a battle, which locks the screen again after it', async () => {
  const atClosing: unknown[] = []
  const closeCb = () => atClosing.push(FuiRoot.inst.touchable)
  disableRootTouches('battle')
  ModuleMgr.openModule(UIDefine.Complain, true, { userID: '9001', closeCb })
  await town.tester.tap('btnCancle')
  ModuleMgr.disposeModule(UIDefine.Complain)
  expect(atClosing).toEqual([false])
  resetRootTouches()
})

test('a thousand lines are drawn once a frame; a reader further up is left there and told', async () => {
  const { tester } = town
  open(ChatingType.WorldChannel)
  await tester.wait(1000)
  const fill = vi.spyOn(WorldItemCom.prototype, 'initData')
  for (let i = 1; i <= 1000; i++) chat().updateWorldChat({ content: `第${i}句`, userID: '9002' })
  await tester.until(() => lines().at(-1) === '第1000句')
  expect([chat().worldDataList.length, fill.mock.calls.length < 40]).toEqual([50, true])

  const list = (fill.mock.contexts.at(-1) as WorldItemCom).parent!
  fill.mockRestore()
  list.scrollPane?.scrollUp(30)
  await tester.wait(200)
  const [top] = lines()
  for (const content of ['甲', '乙']) hear({ content })
  await tester.until(() => tester.textOf('newMsgTxt') === '2')
  await tester.wait(100)
  expect(lines()[0]).toBe(top)
  await tester.tap('newMsgCom')
  await tester.until(() => lines().at(-1) === '乙' && !tester.sees('newMsgCom'))
})

test('a tap is for the line on which the finger came down, though a new one has moved all others before it was lifted', async () => {
  const { tester, client } = town
  const { input } = client.ports
  open(ChatingType.WorldChannel)
  for (let i = 1; i <= 50; i++) hear({ content: `第${i}句话`, userName: `灯客${i}` })
  const { x, y } = await town.placeOf('第50句话', 'complain')
  const finger = input.press(x, y)
  hear({ content: '新来的话', userName: '新来的' })
  await tester.wait(200)
  input.release(finger)
  await tester.reads('正在举报灯客50')
  ModuleMgr.disposeModule(UIDefine.Complain)
  await tester.reads('新来的话')

  // A finger that scrolls up after a new line has come stays there, and one that scrolls down sees the line.
  const drag = async (dy: number, content: string) => {
    const scrolling = input.press(x, y)
    hear({ content })
    for (let i = 1; i <= 10; i++) {
      input.move(scrolling, x, y + (dy * i) / 10)
      await tester.wait(40)
    }
    input.release(scrolling)
    await tester.wait(1000)
  }
  await drag(200, '没人看见的话')
  expect(lines()).not.toContain('没人看见的话')
  await drag(-400, '最后的话')
  expect(lines().at(-1)).toBe('最后的话')

  // The same among the partners: a stranger who writes comes first.
  const [first, second] = [await town.meet('first', '先来的灯客'), await town.meet('second', '后到的灯客')]
  const write = (from: typeof first) => from.lobby('friend.friendHandler.chat', { recvId: town.me.userID, content: '在吗' })
  await write(first)
  open(ChatingType.PrivateChannel, '9001')
  const partner = await town.placeOf('先来的灯客')
  const other = input.press(partner.x, partner.y)
  await write(second)
  await tester.wait(200)
  input.release(other)
  await tester.until(() => tester.textOf('titleCom/nameTxt') === '先来的灯客')
  await tester.reads('后到的灯客')
  for (const { player } of [first, second]) chat().delChatByUserId(player.userID)
})

test('private lines go both ways; a partner is followed, blocked and deleted', async () => {
  const { tester } = town
  const other = await town.meet('partner', '对门的灯客')
  const write = (content: string) => other.lobby('friend.friendHandler.chat', { recvId: town.me.userID, content })
  const choose = async (button: string) => {
    await tester.tap('chatSetBtn')
    await tester.tap(button)
    await tester.wait(300)
  }
  open(ChatingType.PrivateChannel)
  await tester.until(() => tester.textOf('titleCom/nameTxt') === '提灯的阿婆' && lines().length === 1)
  await write('在吗')
  await tester.reads('对门的灯客')
  expect([lines().length, chat().privateNewCount]).toEqual([1, 1])
  await tester.tap('chatSetBtn')
  await town.tapAt('对门的灯客')
  // The open menu is for him now.
  await tester.tap('followBtn')
  await say('在的')
  await tester.until(() => String(lines()) === '在吗,在的')
  expect(other.pushesOf('FRIEND_NEW_CHAT').at(-1)?.content).toBe('在的')
  other.player.userInfo.userName = '改了名的灯客'
  open(ChatingType.PrivateChannel, other.player.userID)
  await tester.until(() => tester.textOf('titleCom/nameTxt') === '改了名的灯客')

  expect(other.player.userInfo.fansNum).toBe(9)
  await choose('pushBlackBtn')
  expect(await write('喂')).toMatchObject({ code: 1 })
  town.game.drop(other.player)
  await tester.reads('离线')
  await choose('emptyBtn')
  await choose('emptyBtn')
  expect([chat().tabType, tester.sees('tabPrivateBtn')]).toEqual([ChatingType.WorldChannel, false])
})

test('a line to somebody who hides his details goes to him and stays on the screen', async () => {
  const { tester } = town
  const other = await town.meet('hidden', '深居的灯客')
  other.player.userInfo.friendIndex = 1 << (FRIENDINDEX.FORBIDDETAIL - 1)
  open(ChatingType.PrivateChannel, other.player.userID)
  await say('晚上好')
  await tester.until(() => lines().at(-1) === '晚上好' && tester.textOf('titleCom/nameTxt') === '深居的灯客')
  expect(other.pushesOf('FRIEND_NEW_CHAT').at(-1)?.content).toBe('晚上好')
})

test("somebody's line, while a conversation with another player is being opened, doesn't take its place", async () => {
  const { tester } = town
  const [talker, wanted] = [await town.meet('talker', '爱说话的灯客'), await town.meet('wanted', '要找的灯客')]
  const write = (content: string) => talker.lobby('friend.friendHandler.chat', { recvId: town.me.userID, content })
  await write('在吗')
  await tester.until(() => !!chat().getUserDataByUserId(talker.player.userID))
  const ask = PlayerHandler.instance.getUserDetails.bind(PlayerHandler.instance)
  let answer = () => {}
  const slowly = new Promise<void>((done) => (answer = done))
  vi.spyOn(PlayerHandler.instance, 'getUserDetails').mockImplementationOnce((userID) => slowly.then(() => ask(userID)))
  open(ChatingType.PrivateChannel, wanted.player.userID)
  await tester.until(() => tester.sees('sendBtn'))
  await write('在不在')
  await tester.until(() => chat().getUserDataByUserId(talker.player.userID)?.record.length === 2)
  answer()
  await tester.reads('要找的灯客')
  expect(tester.textOf('titleCom/nameTxt')).toBe('要找的灯客')
})

test('red packets and win streaks', async () => {
  const { tester, client } = town
  open(ChatingType.WorldChannel)
  await tester.tap('tabGiftBtn')
  await tester.until(() => tester.sees('grabBtn'))
  expect([await cardBehind('sendIcon'), await cardBehind('receiveIcon')]).toEqual(['更夫老周', '提灯的阿婆'])
  town.game.push(client.player, 'msgGrabRedPaper', { paperID: chat().giftDataList[0].paperID, canGrap: false })
  await tester.until(() => !tester.sees('grabBtn'))

  await tester.tap('tabWinBtn')
  expect(await cardBehind('comHead')).toBe('霜降')
  await tester.tap('btnWinRefresh')
  await tester.reads('当前没有好友连胜可更新')
  await tester.tap('btnWinRefresh')
  await tester.reads('刷新太频繁了')
  await tester.tap('btnZan')
  await tester.reads('成功向霜降祝贺5连胜！')
  town.refuse('WispwoldArea.audienceTVHandler.enterAudienceTVRoom')
  await tester.tap('btnLook')
  await tester.until(() => tester.count('btnLook') === 1 && tester.count('btnZan') === 1)

  // From his room a player would take his seat along.
  MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.match5v1)
  await tester.reads('换角色')
  open(ChatingType.RoomChannel)
  await tester.reads('还没有人说话')
  await tester.tap('tabWinBtn')
  await tester.tap('btnLook')
  await tester.reads('你当前在房间里，无法回放')
  MatchHandler.instance.exitTeamRoom()
  await tester.until(() => !ModuleMgr.moduleIsOpen(UIDefine.RoomModule))
})

test('dictated words reach the world, though a stranger has written to the player while he spoke', async () => {
  const { tester } = town
  const speech = vi.spyOn(OpenTarnApi, 'speechToText').mockResolvedValue(null)
  const stranger = await town.meet('whisperer')
  open(ChatingType.WorldChannel)
  await tester.wait(3100)
  await tester.tap('speedToTextBtn')
  await stranger.lobby('friend.friendHandler.chat', { recvId: town.me.userID, content: '在吗' })
  await tester.until(() => chat().selectedChatUserId === stranger.player.userID)
  speech.mock.calls[0][1]('说出来的话')
  speech.mockRestore()
  await tester.until(() => lines().at(-1) === '说出来的话')
  chat().delChatByUserId(stranger.player.userID)
})

test('the way back to his room leaves the first red packet to the player', async () => {
  const { tester } = town
  MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.match5v1)
  await tester.until(() => tester.sees('btnLeave'))
  await tester.tap('btnLeave')
  await tester.until(() => tester.sees('btnMC'))
  open(ChatingType.GiftChannel)
  town.game.push(town.client.player, 'msgGrabRedPaper', { paperID: chat().giftDataList[0].paperID, canGrap: true })
  await tester.until(() => tester.sees('grabBtn'))
  await tester.wait(500)
  await tester.tap('grabBtn')
  await tester.until(() => ModuleMgr.moduleIsOpen(UIDefine.PersonalInfo))
})

test.each([
  ['tabWorldBtn', WORLD_CHAT, 'msgWorldChat'],
  ['tabPrivateBtn', 'friend.friendHandler.chat', 'FRIEND_NEW_CHAT'],
  ['tabCircleBtn', `${CIRCLE}chat`, 'msgSmallCircleChat'],
])('%s: a line whose answer is lost with the connection is said once, and stands among those that come after the reconnect', async (tab, at, push) => {
  const { tester, game, client } = town
  const words = `进隧道了${tab}`
  const said = () => lines().filter((line) => line === words)
  open(ChatingType.PrivateChannel, '9001')
  await tester.tap(tab)
  await tester.wait(1000)
  game.faults.add({ at, drop: true })
  await say(words)
  await tester.until(() => said().length === 1 && chat().inputCacheTxt === '')
  // A server may also send a line again that has arrived.
  const [line] = chat().ownLines(words)
  game.push(client.player, push, { ...line })
  await tester.wait(500)
  expect(said()).toHaveLength(1)
})

test('a line that never reached the server stays in the field, and the player reads that he may try again', async () => {
  const { tester, game } = town
  open(ChatingType.WorldChannel)
  game.faults.add({ at: WORLD_CHAT, reply: { code: 0 }, drop: true })
  await say('没说出去')
  await tester.reads('网络异常，请稍后再试')
  expect([lines().includes('没说出去'), chat().inputCacheTxt]).toEqual([false, '没说出去'])
})

test('a line whose answer is overdue on a living connection may still be said, and isn’t called failed', async () => {
  const { tester, game } = town
  open(ChatingType.WorldChannel)
  game.faults.add({ at: WORLD_CHAT, reply: { code: 0 }, silent: true })
  await say('还在路上')
  await tester.until(() => tester.words().includes('操作结果正在确认'), 35_000)
})

test('a circle is founded, joined by another player, managed and dissolved', async () => {
  const { tester, me, client } = town
  const other = await town.meet('member', '新来的灯客')
  const circleID = me.userID
  const choose = async (button: string) => {
    await tester.tap('btnSetCircle')
    await tester.tap(button)
  }
  open(ChatingType.WorldChannel)
  await tester.tap('tabCircleBtn')
  await tester.reads('/50')
  await tester.tap('btnCreateCircle')
  await town.agree('你确定要创建自己的小圈吗？')
  await town.tapAt('我的小圈')
  expect(await other.lobby(`${CIRCLE}agreeInvite`, { circleID })).toMatchObject({ code: 1 })
  ChatHandler.instance.inviteSmallCircle(circleID, other.player.userID)
  await other.waitForPush('msgSmallCircleInvite')
  await other.lobby(`${CIRCLE}agreeInvite`, { circleID })
  expect(await other.lobby(`${CIRCLE}dissolutionSmallCircle`, { circleID })).toMatchObject({ code: 1 })
  await other.lobby(`${CIRCLE}chat`, { circleID, content: '大家好' })
  await say('欢迎')
  await tester.until(() => String(lines()) === '大家好,欢迎')
  // The size of a circle that isn't chosen.
  const size = () => Number.parseInt(town.textsOf('txtMembers')[1], 10)
  const before = size()
  await other.lobby(`${CIRCLE}leaveSmallCircle`, { circleID: '9001' })
  await tester.until(() => size() === before - 1)
  // Who is new in town belongs to it from his first login.
  await town.meet('late')
  await tester.until(() => size() === before)

  await choose('btnManeger')
  await tester.tap('btnKick')
  await town.agree('踢出你的小圈吗？')
  await other.waitForPush('msgSmallCircleLeave')
  await tester.until(() => !tester.sees('btnKick'))
  await tester.tap('btnAction')
  await tester.reads('新来的灯客,被请出小圈')
  await tester.tap('btnClose')
  await tester.wait(500)

  town.refuse(`${CIRCLE}dissolutionSmallCircle`)
  await choose('btnDismiss')
  await town.agree('解散自己的小圈')
  expect(lines()).toHaveLength(2)
  await choose('btnDismiss')
  await town.agree('解散自己的小圈')
  await tester.until(() => !tester.words().includes('我的小圈'))
  expect(circleLedBy(client.player)).toBe(null)

  // Sent away during a cut, which no push tells.
  ChatHandler.instance.agreeInviteSmallCircle('9003', '9003')
  await tester.until(() => chat().myJoinCircleInfoList.length === 2)
  await town.tapAt(town.game.findPlayer('9003')!.userInfo.userName)
  await tester.type(FIELD, '只说给你们听')
  delete circleLedBy(town.game.findPlayer('9003'))?.members[me.userID]
  town.game.drop(client.player)
  await tester.until(() => chat().myJoinCircleInfoList.length === 1)
  // What he was typing there isn't for the circle that is shown now.
  await tester.until(() => tester.textOf(FIELD) === '')
  delete circleLedBy(town.game.findPlayer('9001'))?.members[me.userID]
  await tester.tap('tabWorldBtn')
  await tester.tap('tabCircleBtn')
  await tester.until(() => chat().myJoinCircleInfoList.length === 0)
})

test('a call into a custom room names the ranked grades that its sender has chosen and attached, though he shows his free ones elsewhere', async () => {
  const sender = { displayType: DISPLAY_TYPE.free, modeData: { [DISPLAY_TYPE.dan]: { humanStar: 60 }, [DISPLAY_TYPE.free]: { humanStar: 8 } } }
  const asked = { mode: GameModeID.customRoom, camp: 1, minStarID: 13, minStarIDType: DISPLAY_TYPE.dan, conveneShowType: ConveneShowType.SHOW_DAN, roleID: 101 }
  chat().updateWorldChat({ userID: '9002', chatType: ChatContentType.CONVENE, content: '来', ...sender, ...asked })
  open(ChatingType.WorldChannel)
  await town.tester.until(() => town.tester.textOf('starTxt') === '段位要求≥琉璃')
  expect([town.tester.textOf('txtDan'), callRowText(asked)]).toEqual(['琉璃', '召集琉璃一段以上五行者加入自定义比赛'])
})

test('a team call in the world leads into its room, where the room channel is shown', async () => {
  const { tester, game, client } = town
  const room = game.residents.map((resident) => game.rooms.of(resident)).find(Boolean)!
  hear({ chatType: ChatContentType.CONVENE, content: '来', roomID: room.roomID, mode: 2, camp: 1, curNum: 1, totalNum: 5, minStarID: 1 })
  open(ChatingType.WorldChannel)
  await tester.wait(500)
  await tester.tap('convLeft')
  await tester.reads('换角色')
  await tester.wait(2500)
  await tester.tap('msgRecordBtn')
  await say('我来了')
  await tester.until(() => lines().length === 2 && tester.sees('tabRoomBtn'))
  expect(game.rooms.of(client.player)).toBe(room)
})

test('a private chat begins from a card that was opened in the chat', async () => {
  const { tester } = town
  open(ChatingType.WorldChannel)
  await tester.tap('tabGiftBtn')
  await tester.tap('sendIcon')
  await tester.tap('btnChat')
  await tester.until(() => tester.sees('sendBtn'))
})

test('a line that is sent again because its answer is late is said once', async () => {
  const { tester } = town
  const other = await town.meet('listener')
  open(ChatingType.WorldChannel)
  await tester.wait(1000)
  town.game.faults.add({ at: WORLD_CHAT, delay: 5000 })
  await say('有人在吗')
  await tester.wait(3100)
  await tester.tap('sendBtn')
  await tester.reads('这句还在发送')
  await tester.wait(6000)
  expect(other.pushesOf('msgWorldChat').filter(({ content }) => content === '有人在吗')).toHaveLength(1)
})

test('a line that had nobody to go to can be sent when there is somebody', async () => {
  const { tester } = town
  for (const { userDetails } of [...chat().chatUserList]) chat().delChatByUserId(userDetails.userID)
  open(ChatingType.PrivateChannel)
  await say('今晚一起玩吗')
  await tester.reads('请选择一个聊天对象')
  open(ChatingType.PrivateChannel, '9001')
  await tester.wait(3100)
  await tester.tap('sendBtn')
  await tester.until(() => chat().inputCacheTxt === '')
})
