/** Lines that come while the player reads something else: numbers on tabs, rows and the hint, and what remains of them afterwards. */
import { beforeAll, beforeEach, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import {
  ChatContentType,
  ChatingType,
  ConveneShowType,
  DISPLAY_TYPE,
  GameModeID,
  RoleType,
  ShareType,
  USER_STATUS,
  WORLD_CHAT_TYPE,
} from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import { findSight, sightsUnder } from '#platform/ui/sights'
import type { Body } from '#server/answers'
import { give, updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { circleLedBy, dissolveCircle } from '#server/social/circles'
import { mailsOf, sendMail } from '#server/social/mail'
import { unreadOf } from '#server/social/privateLines'
import { follow, speakerOf, unfollow } from '#server/social/ties'
import { TestClient } from '#server/testing'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'

/**
 * Waited before a line is typed, by write and by the step that writes on before the answer, so
 * that two lines typed this way are at least 3.1 seconds apart.
 */
const LINE_PAUSE_MS = 3100
/** The lobby asks for win streaks this often. */
const STREAK_POLL_MS = 60_000
/**
 * The fields for updateUser, with one count for each side. The player starts with 8 and 8, one
 * star short of the 9 that a call in 'team calls' asks for.
 */
const starsOf = (human: number, ghost: number) => ({ modeData: { [GameModeID.free]: modeRecord(human, ghost) } })

/**
 * Assigned in beforeAll and shared by all cases of this file. The steps below are built while the
 * module loads, before there is a pair, so they reach it through functions that run later.
 */
let pair: TwoPlayers
/** A third player. */
let other: TestClient
beforeAll(async () => {
  pair = await TwoPlayers.start('plain')
  // Logs in on the same server and clock as the pair, so that all three are in one game and their
  // lines reach each other.
  other = await TestClient.logIn(pair.client.server, pair.client.ports.clock, 'other')
  // These stars last for the whole file, because watch puts back nothing but useRole and money.
  // The player's own stars can change within a case, so beforeEach sets them again.
  for (const one of [pair.mate.player, other.player]) updateUser(one, starsOf(12, 8), game())
  updateUser(other.player, { displayType: DISPLAY_TYPE.free }, game())
  updateUser(player(), starsOf(8, 8), game())
  // Each return to the lobby brings the next popup about what the stars have unlocked.
  for (let popups = 0; popups < 5; popups++) await pair.watch([open(ChatingType.LittleCircle), close])
})
/** Each case begins with an empty chat. */
beforeEach(() => {
  // Undoes the follow step of 'streaks' and 'room', which would otherwise bring the resident's
  // wins into later cases.
  unfollow(player(), streakHolder(), game())
  // Sets back what cases change: 'drafts' leaves 7 and 0 stars, 'partners' leaves bubble 202, and
  // 'repeating' runs into a gag. As watch turns the clock back to the same noon, an end time left
  // from one case could still lie ahead in the next.
  updateUser(player(), { ...starsOf(8, 8), gagEndTime: 0, chatFrameID: 201 }, game())
  // The circle of the third player outlives 'circles', which ends with a kick, and a case that
  // fails halfway may leave both. The player's own circle isn't covered here: the case that
  // creates it also dissolves it.
  for (const { player: leader } of [pair.mate, other]) {
    const circle = circleLedBy(leader)
    if (circle) dissolveCircle(circle, leader, game())
  }
  // The client keeps running from case to case, and so do its proxies. What they hold has to be
  // cleared by hand from here on.
  MVCMgr.activityProxy.isNewRewardTipDelayed = false
  const chat = MVCMgr.chatingProxy
  chat.delAllChat()
  // The server's own counts of unread lines. Object.keys makes a list of the senders first, so
  // deleting during the loop skips none. It relies on unreadOf handing out the stored record
  // itself.
  for (const sender of Object.keys(unreadOf(player()))) delete unreadOf(player())[sender]
  // Words that 'drafts' typed but didn't send must not turn up in the input of a later case.
  chat.inputCacheTxt = ''
  // Setting the length empties the arrays in place, so whoever holds a reference to one of them
  // sees it empty too. A new array would leave them with the old lines.
  chat.worldDataList.length = chat.giftDataList.length = chat.friendWinningList.length = 0
  // The counts are kept apart from the lists and don't follow when those are emptied. Left as they
  // were, they would put numbers into the notes of the next case.
  chat.worldNewCount = chat.giftNewCount = chat.winNewCount = chat.littleCircleBtnRedCount = 0
})

/**
 * A function, since the pair doesn't exist yet when this line runs. The same goes for player and
 * streakHolder.
 */
const game = () => pair.client.server.game
const player = () => pair.client.player
/** A resident who wins one match after another. */
const streakHolder = () => game().residents.find(({ status }) => status === USER_STATUS.OnlineBattle)!
/**
 * Makes steps for a player without a screen, who sends requests straight to the server. It takes a
 * function instead of the client, because mate and third are made before beforeAll has logged
 * anyone in.
 */
const speaks = (client: () => TestClient, name: string) => ({
  // The title tells how many lines were sent, not what they say: two lines give "mate in the
  // world: 2". The words appear in the notes only where the player's screen shows them.
  world: (...lines: string[]): Step => [
    `${name} in the world: ${lines.length}`,
    async () => {
      // Waits for the answer to one line before sending the next, so that they arrive in the order
      // given.
      for (const content of lines) await client().area('chatHandler.worldChat', { content, type: WORLD_CHAT_TYPE.all })
    },
  ],
  privately: (...lines: string[]): Step => [
    `${name} privately: ${lines.length}`,
    async () => {
      // The receiver is looked up when the step runs; his ID isn't known while the steps are
      // built.
      for (const content of lines) await client().lobby('friend.friendHandler.chat', { recvId: player().userID, content })
    },
  ],
  // A circle goes by the user ID of its leader, so the speaker's own ID is the default and both
  // leaders can share these steps. The body comes last and may override it. It is a function
  // because it often holds the player's ID.
  circle: (operation: string, body: () => Body = () => ({})): Step => [
    `${name}: ${operation}`,
    () => client().area(`areaSmallCircleHandler.${operation}`, { circleID: client().player.userID, ...body() }),
  ],
})
const mate = speaks(() => pair.mate, 'mate')
const third = speaks(() => other, 'other')
/**
 * Goes from mate to the third player, so that the player comes across it as an onlooker and not as
 * the receiver.
 */
const gift: Step = ['mate sends a precious gift', () => pair.mate.area('giftHandler.sendGift', { giftID: 3, num: 1, receiveUserID: other.player.userID })]
/**
 * The partner is optional and given as a function, which is called when the step runs. Without it
 * the chat opens on a channel with no partner chosen.
 */
const open = (type: ChatingType, userID?: () => string): Step => [
  'open the chat',
  () => ModuleMgr.openModule(UIDefine.Chating, false, { type, userID: userID?.() }),
]
/** Until hints have gone, and the chat has asked again who is there. */
const afterAWhile: Step = ['after a while', () => pair.client.tester.wait(6000)]
/**
 * Unloads the card, where close below merely closes the chat and leaves its window loaded for the
 * next opening.
 */
const closeCard: Step = ['close the card', () => ModuleMgr.disposeModule(UIDefine.PersonalInfo)]
const close: Step = ['close the chat', () => ModuleMgr.closeModule(UIDefine.Chating)]
/**
 * Types into a field but sends nothing; say adds the tap on the button. The default is the input
 * of the chat, and forms pass the name of their own field.
 */
const write = async (content: string, field = 'inputCom/inputTxt') => {
  const { tester } = pair.client
  await tester.wait(LINE_PAUSE_MS)
  await tester.type(field, content)
}
/**
 * Some contents end in a line break, as '等我写完了\n' does. It is typed as given, but trimmed from the
 * title so that it doesn't split a line of the notes.
 */
const type = (content: string, field?: string): Step => [`type "${content.trim()}"`, () => write(content, field)]
/**
 * Sends through the visible input and button, unlike the steps of mate and third, so the client's
 * own checks before sending are part of what is noted.
 */
const say = (content: string): Step => [
  `say "${content}"`,
  async () => {
    await write(content)
    await pair.client.tester.tap('sendBtn')
  },
]
/** Moves a list with a finger, by a part of the screen's height. */
const pull = (list: string, way: number): Step => [
  `pull the lines ${way > 0 ? 'down' : 'up'}`,
  async () => {
    const { tester, ports } = pair.client
    const { width, height } = app.getCanvasSize()
    // Sights are placed in fractions of the screen, hence the products with width and height
    // below. The list has to be on screen, or taking x and y from nothing throws.
    const { x, y } = findSight(sightsUnder(app.scene.root), list)!
    const finger = ports.input.press(x * width, y * height)
    // Five moves, each measured from the starting point. With y at 0.5 and way at 0.4 the finger
    // passes 0.58, 0.66, 0.74 and 0.82 and ends at 0.9.
    for (let i = 1; i <= 5; i++) {
      ports.input.move(finger, x * width, (y + (way * i) / 5) * height)
      await tester.wait(50)
    }
    // The finger rests before it lets go, so that the release doesn't come out of a movement.
    await tester.wait(200)
    ports.input.release(finger)
  },
]
/** Taps these words, for rows of a list. */
const tapWords = (words: string): Step => [
  `tap "${words}"`,
  () => {
    const { width, height } = app.getCanvasSize()
    // Compares the whole text, so a name inside a longer line doesn't count. Where the same words
    // are seen several times, the last one is tapped; where they are missing, the step throws.
    const { x, y } = sightsUnder(app.scene.root)
      .filter(({ text }) => text === words)
      .at(-1)!
    pair.client.ports.input.tap(x * width, y * height)
  },
]
/**
 * The first ID names the circle and the second the one who invites. Both are the leader's, as a
 * circle goes by the ID of its leader.
 */
const joinCircle = (leader: () => Player): Step => ['join the circle', () => ChatHandler.instance.agreeInviteSmallCircle(leader().userID, leader().userID)]
/**
 * Passed on uncalled as the body of an invite, so that the ID is read when the step runs.
 */
const invited = () => ({ beInviteUserID: player().userID })
/** A call to join a room, as other clients write it. */
const callTo = (roomID: number, call: Body = {}) =>
  game().push(player(), 'msgWorldChat', {
    ...speakerOf(pair.mate.player),
    chatType: ChatContentType.CONVENE,
    content: '缺人，来了就开',
    type: WORLD_CHAT_TYPE.all,
    createTime: game().seconds,
    roomID,
    mode: GameModeID.free,
    camp: RoleType.HUMAN,
    curNum: 1,
    totalNum: 5,
    minStarID: 1,
    roleID: 101,
    ...call,
  })
/**
 * Room 77 can't be mistaken for one that a case opens, because watch has rooms numbered on from
 * 100. The fields of the call replace the defaults of callTo, even the speaker, as in the player's
 * own call.
 */
const teamCall = (title: string, call: () => Body): Step => [title, () => callTo(77, call())]
/**
 * Needs no step to clean up: watch dissolves the rooms of both players before and after a case.
 */
const mateRoom: Step = ['mate opens a room', () => pair.mate.area('matchHandler.createTeamRoom', { extra: { mode: GameModeID.free, camp: RoleType.HUMAN } })]
const mateInRoom = (content: string): Step => [
  `mate in the room: ${content}`,
  async () => {
    await pair.mate.area('chatHandler.roomChat', { content })
    // Until the line has flown across the room.
    await pair.client.tester.wait(12_000)
  },
]
/**
 * Written on the server without a battle. The count is for the human side, and the ghost side
 * drops to 0: 6 stars means 6 and 0.
 */
const stars = (count: number): Step => [`${count} stars`, () => updateUser(player(), starsOf(count, 0), game())]
/**
 * The void drops what sendMail returns, so that the step gives nothing back to whoever runs it.
 */
const letter = (words: Parameters<typeof sendMail>[1]): Step => [`a letter: ${words.title}`, () => void sendMail(player(), words, game())]
/**
 * Both ends are included: 13 to 14 has the length 14 - 13 + 1 = 2 and gives 第13句 and 第14句. The
 * numbers in the words let the notes tell which part of a list is in view.
 */
const numbered = (from: number, to: number) => Array.from({ length: to - from + 1 }, (_, i) => `第${from + i}句`)

/**
 * Each key is both the name of the test and that of its file of notes. A plain string is something
 * to tap by name, a pair is a title with what to do. The arrays are built at load, so anything
 * about a player has to wait inside a function.
 */
const cases: Record<string, Step[]> = {
  away: [
    mate.world('有人在吗？', '去不去夜市？'),
    mate.privately('一起走吗？', '我在桥头', '等你'),
    third.privately('你好'),
    gift,
    open(ChatingType.WorldChannel),
    'tabGiftBtn',
    'grabBtn',
    afterAWhile,
    'PersonalInfoWindow/btnGift',
    closeCard,
    mate.world('那我先走了'),
    'tabPrivateBtn',
    mate.privately('到了吗？'),
    third.privately('在忙？'),
    'tabWorldBtn',
    gift,
    mate.privately('我回去了'),
    close,
    mate.world('晚安'),
    open(ChatingType.WorldChannel),
    'tabGiftBtn',
    'grabBtn',
  ],
  hints: [mate.privately('在吗？'), third.privately('你好'), 'iconContainer'],
  reading: [
    mate.world(...numbered(1, 12)),
    open(ChatingType.WorldChannel),
    pull('msgListWorld', 0.4),
    mate.world(...numbered(13, 14)),
    pull('msgListWorld', 0.1),
    mate.world(...numbered(15, 15)),
    'newMsgCom',
    mate.world(...numbered(16, 16)),
    pull('msgListWorld', 0.4),
    mate.world(...numbered(17, 17)),
    say('我也来一句'),
    pull('msgListWorld', 0.4),
    mate.world(...numbered(18, 18)),
    pull('msgListWorld', -0.6),
    mate.world(...numbered(19, 19)),
    pull('msgListWorld', 0.4),
    mate.world(...numbered(20, 20)),
    'tabGiftBtn',
    mate.world(...numbered(21, 21)),
    'tabWorldBtn',
  ],
  partners: [
    mate.privately('一起走吗？'),
    third.privately('你好'),
    open(ChatingType.PrivateChannel, () => pair.mate.player.userID),
    'chatSetBtn',
    tapWords('灯客0003'),
    mateRoom,
    afterAWhile,
    'pushBlackBtn',
    'chatSetBtn',
    'tabWorldBtn',
    'tabPrivateBtn',
    [
      'a cut, during which mate writes',
      async () => {
        // Only the connection of the player is cut. What mate writes next can't be delivered at
        // once and has to reach the chat after the client is back.
        game().drop(player())
        for (const content of ['在吗？', '怎么没声了？']) await pair.mate.lobby('friend.friendHandler.chat', { recvId: player().userID, content })
        // Time for the client to connect again before the next step taps a row.
        await pair.client.tester.wait(5000)
      },
    ],
    tapWords('灯客0002'),
    mate.privately(...numbered(1, 9)),
    pull('msgListPrivate', 0.4),
    [
      'mate leaves his room',
      async () => {
        // There is a room to find because mateRoom came earlier in this case. It is dissolved on
        // the server, without a request from mate.
        game().rooms.dissolve(game().rooms.of(pair.mate.player)!)
        // As long as afterAWhile, so that the chat has asked again who is there and noticed that
        // the room is gone.
        await pair.client.tester.wait(6000)
      },
    ],
    mate.privately('还在吗？'),
    'newMsgCom',
    'ChatMsgItemCom/complain',
    ...['言语辱骂', '广告刷屏', '欺诈行为', '使用外挂', '广告刷屏'].map(tapWords),
    type('天天这样', 'txtReason'),
    'btnOk',
    'sureBtn',
    pull('msgListPrivate', 0.4),
    mate.privately('喂？'),
    say('来了'),
    ['another bubble', () => updateUser(player(), { chatFrameID: 202 }, game())],
    'chatSetBtn',
    tapWords('灯客0003'),
    // The first tap only closes the menu.
    'ChatMsgItemCom/complain',
    'ChatMsgItemCom/complain',
    'btnCancle',
    'chatSetBtn',
    'removeBlackBtn',
    'chatSetBtn',
    'emptyBtn',
    third.privately('又是我'),
    'tabWorldBtn',
    'tabPrivateBtn',
  ],
  circles: [
    mate.circle('createSmallCircle'),
    third.circle('createSmallCircle'),
    mate.circle('invite', invited),
    third.circle('invite', invited),
    joinCircle(() => pair.mate.player),
    joinCircle(() => other.player),
    third.circle('chat', () => ({ content: '晚上好' })),
    third.circle('chat', () => ({ content: '有人吗？' })),
    open(ChatingType.WorldChannel),
    'tabCircleBtn',
    mate.circle('chat', () => ({ content: '夜市开了' })),
    'btnSetCircle',
    tapWords('灯客0002'),
    'btnSetCircle',
    'btnNoPrompt',
    'btnSetCircle',
    'tabWorldBtn',
    mate.circle('chat', () => ({ content: '快来' })),
    third.circle('chat', () => ({ content: '我也去' })),
    'tabCircleBtn',
    'btnSetCircle',
    tapWords('灯客0002'),
    'btnSetCircle',
    'btnNoPrompt',
    tapWords('灯客0003'),
    mate.circle('chat', () => ({ content: '人呢？' })),
    ['create an own circle', () => ChatHandler.instance.createSmallCircle()],
    tapWords('我的小圈'),
    'btnSetCircle',
    tapWords('灯客0002'),
    'btnSetCircle',
    ['dissolve the own circle', () => ChatHandler.instance.dissolutionSmallCircle(player().userID)],
    mate.circle('dissolutionSmallCircle'),
    third.circle('kickSmallCircle', () => ({ beKickUserID: player().userID })),
  ],
  'team calls': [
    open(ChatingType.WorldChannel),
    teamCall('for the ladder', () => ({
      mode: GameModeID.match5v1,
      minStarID: 12,
      conveneShowType: ConveneShowType.EQUIP_FINISH,
      equipsValue: 88,
      lastBattleTitles: [2, { id: 1 }],
    })),
    'convLeft',
    teamCall('with more stars than the player has', () => ({ minStarID: 9, camp: RoleType.GHOST, roleID: 301 })),
    'convLeft',
    teamCall('for the hunt', () => ({ mode: GameModeID.hunting, camp: RoleType.GHOST, roleID: 301, skinID: 30102 })),
    teamCall('for an activity', () => ({ activityID: 43, conveneShowType: ConveneShowType.SHOW_DAN })),
    'convLeft',
    afterAWhile,
    'convLeft',
    teamCall("the player's own", () => speakerOf(player())),
    teamCall('a title', () => ({ chatType: ChatContentType.SHARE, shareType: ShareType.TITLE, titleID: 1, titleLevel: 6 })),
    teamCall('an achievement', () => ({ chatType: ChatContentType.SHARE, shareType: ShareType.ACHIEVEMENT, achID: 1, achLevel: 2, achNum: 70 })),
    mate.world(...numbered(1, 6)),
    teamCall('coloured words', () => ({ chatType: 0, chatContentFrameID: 402 })),
    teamCall('equipment', () => ({ chatType: ChatContentType.SHARE, shareType: ShareType.EQUIP, skinID: 10101, equipsValue: 88 })),
    ...[1, 2, 3, 4].map(() => pull('msgListWorld', 0.6)),
  ],
  repeating: [
    open(ChatingType.WorldChannel),
    say('来人'),
    type('来人'),
    mate.world('来人'),
    'sendBtn',
    'sureBtn',
    ...[1, 2, 3, 4, 5, 6].map(() => say('来人')),
    tapWords('确定'),
    say('怎么了'),
    tapWords('确定'),
    ['after the gag', () => pair.client.tester.wait(61_000)],
    say('好了'),
  ],
  drafts: [
    open(ChatingType.WorldChannel),
    type('等我写完'),
    close,
    open(ChatingType.WorldChannel),
    stars(6),
    'sendBtn',
    stars(7),
    type('等我写完了\n'),
    say('卖外挂'),
    say('卖灯笼'),
    afterAWhile,
    'sendBtn',
    ['say something at once', () => pair.client.tester.type('inputCom/inputTxt', '便宜卖了\n')],
    [
      'write on before the answer has come',
      async () => {
        const { ports, tester } = pair.client
        const { edit } = ports
        await tester.wait(LINE_PAUSE_MS)
        await tester.tap('inputCom/inputTxt')
        // Goes to the edit field directly, with nothing awaited before the next replace. The
        // second text is therefore in the field before any answer to the first can be handled;
        // with write, a pause would lie between them.
        edit.replace('最后三盏\n')
        edit.replace('还有两盏')
        // Leaves the field without a line break, so the second text stays a draft.
        edit.blur()
      },
    ],
  ],
  streaks: [
    ['follow a player with a win streak', () => follow(player(), streakHolder(), game())],
    ['after a while', () => pair.client.tester.wait(STREAK_POLL_MS)],
    'chatCom',
    'tabWorldBtn',
    'comNotice',
    'btnZan',
    'btnWinRefresh',
    'btnWinRefresh',
    ['three seconds after the first', () => pair.client.tester.wait(1000)],
    'btnWinRefresh',
    'btnGift',
    [
      'close the gifts, and wait until the lobby has asked again',
      async () => {
        ModuleMgr.closeModule(UIDefine.Gift)
        // A full period, so that the lobby asks at least once meanwhile, wherever in its period
        // the wait begins.
        await pair.client.tester.wait(STREAK_POLL_MS)
      },
    ],
    'tabWorldBtn',
  ],
  room: [
    mateRoom,
    open(ChatingType.WorldChannel),
    ['mate calls for players', () => callTo(game().rooms.of(pair.mate.player)!.roomID)],
    'convLeft',
    'msgRecordBtn',
    mateInRoom('来了'),
    'tabWorldBtn',
    mateInRoom('准备好了吗？'),
    'tabRoomBtn',
    close,
    ['after a while', () => pair.client.tester.wait(LINE_PAUSE_MS)],
    'btnLeave',
    ['follow a player with a win streak', () => follow(player(), streakHolder(), game())],
    afterAWhile,
    open(ChatingType.WinChannel),
    'btnLook',
    'tabWorldBtn',
    'convLeft',
  ],
  'own calls': [
    ['open a room', () => MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.free)],
    'btnConvene',
    'contentCombo',
    ['leave the dialog', () => ModuleMgr.closeModule(UIDefine.Convene)],
    'btnConvene',
    'btnSend',
    ['after the pause', () => pair.client.tester.wait(30_000)],
    'btnConvene',
    'btnSend',
    'btnConvene',
    'btnSend',
  ],
  letters: [
    letter({ title: '巡夜安排', content: '三更敲锣。<br>夜路湿滑，请结伴同行。' }),
    letter({ title: '小镇问卷', content: '住得还习惯吗？', misc: { questionNaire: 1 } }),
    letter({ title: '一封没写完的信', content: '' }),
    ['open the newest', () => ModuleMgr.openModule(UIDefine.Mail, false, { openRid: mailsOf(player()).at(-1)!.rid })],
    'btnDelete',
    tapWords('小镇问卷'),
    'btnClose',
    tapWords('巡夜安排'),
    letter({ title: '夜市开张', content: '来逛逛吧。', bonusInfo: { money: 5 } }),
    'btnClose',
    'btnReceiveAll',
    'ItemGainUI/txtClose',
    'btnDeleteReceived',
    letter({ title: '早市开张', content: numbered(1, 20).join('<br>'), bonusInfo: { money: 7 } }),
    letter({ title: '茶会', content: numbered(1, 20).join('<br>'), bonusInfo: { money: 9 } }),
    tapWords('早市开张'),
    pull('contentBox', -0.2),
    'btnReceive',
    'ItemGainUI/txtClose',
    'btnClose',
    tapWords('茶会'),
  ],
  'a survey': [
    ['open it', () => ModuleMgr.openModule(UIDefine.Survey, false, { questionNaire: 1 })],
    ...['都喜欢', '正合适'].map(tapWords),
    type('灯再亮一点', 'txtInput'),
    'btnClose',
    ['open it again', () => ModuleMgr.openModule(UIDefine.Survey, false, { questionNaire: 1 })],
    'btnNext',
    'btnNext',
  ],
  gifts: [
    ['three cups of tea', () => give(player(), { itemList: [{ id: 101, amount: 3 }] }, game())],
    ['send tea', () => ModuleMgr.openModule(UIDefine.Gift, false, { userID: pair.mate.player.userID, userName: '灯客0002', giftID: 1 })],
    'cbbSendNum',
    'list/10',
    'cbbSendNum',
    'list/1314',
    'btnSend',
    'cancelBtn',
    tapWords('长明灯'),
    tapWords('一盏清茶'),
    'btnSend',
    afterAWhile,
    'cbbSendNum',
    'list/10',
    [
      'send tea to another player',
      () => {
        // Closed first, so that the window opens anew for the other receiver instead of being open
        // already when the new parameters come.
        ModuleMgr.closeModule(UIDefine.Gift)
        ModuleMgr.openModule(UIDefine.Gift, false, { userID: other.player.userID, userName: '灯客0003', giftID: 1 })
      },
    ],
    'cbbSendNum',
    'list/10',
    'btnSend',
    'sureBtn',
    afterAWhile,
    tapWords('满城烟火'),
    'btnSend',
    'sureBtn',
    open(ChatingType.GiftChannel),
  ],
  feedback: [
    ['open the form for a battle', () => ModuleMgr.openModule(UIDefine.Feedback, true, { preStr: '昨晚的自由赛' })],
    type('12345', 'txtQQ'),
    type('门打不开，加微信', 'txtDesc'),
    tapWords('登录问题'),
    'btnSubmit',
    ['open it anew', () => ModuleMgr.openModule(UIDefine.Feedback)],
    type('123', 'txtQQ'),
    type('没事了', 'txtDesc'),
    'btnBack',
    [
      'open it once more, after the window was unloaded',
      () => {
        // Going back, as the step before does, leaves the window loaded. After this, the next
        // opening has to build it from the start, and the notes show whether the form then looks
        // the same.
        ModuleMgr.disposeModule(UIDefine.Feedback)
        ModuleMgr.openModule(UIDefine.Feedback)
      },
    ],
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // The notes of a case are compared with a file of its own, so renaming a case means renaming its
  // file. Errors of the client or the server make watch throw before anything is compared.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/talks/${name}.txt`)
})
