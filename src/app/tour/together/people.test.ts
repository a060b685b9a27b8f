/** What two players see of each other outside of rooms: in the chat, among friends, and with gifts. */
import { beforeAll, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { ChatContentType, ChatingType, ConveneShowType, GameModeID, RoleType, ShareType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Body } from '#server/answers'
import { updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import { noteLike } from '#server/social/ties'
import { ChatHandler } from '#session/handlers/ChatHandler'
import { FriendHandler } from '#session/handlers/FriendHandler'
import { MatchHandler } from '#session/handlers/MatchHandler'

/**
 * Both players keep their ties, chats and gifts from case to case, so the order of the cases is
 * part of what the records show.
 */
let pair: TwoPlayers
beforeAll(async () => {
  pair = await TwoPlayers.start('plain')
  // Enough stars to speak in the world channel.
  updateUser(player(), { modeData: { [GameModeID.free]: modeRecord(8, 8) } }, game())
  // His two camps have different grades.
  updateUser(pair.mate.player, { modeData: { [GameModeID.match5v1]: modeRecord(30, 12), [GameModeID.free]: modeRecord(30, 12) } }, game())
})

/**
 * Read at each call, since pair is set only in beforeAll and the table below is built earlier.
 */
const game = () => pair.client.server.game
const player = () => pair.client.player
/**
 * The body is built when the step runs, because ids of the players are unknown while the table is
 * being written. The title shows only the operation, so two calls with different bodies look alike
 * there.
 */
const mate = (operation: string, body: () => Body): Step => [`mate: ${operation}`, () => pair.mate.area(operation, body())]
/**
 * Following, blocking and unblocking all take just the id of the player, which is why that is the
 * default body. Others, such as a chat, bring their own.
 */
const friend = (operation: string, body: () => Body = () => ({ fuserID: player().userID })): Step => [
  `mate: ${operation}`,
  () => pair.mate.lobby(`friend.friendHandler.${operation}`, body()),
]
/**
 * The circle of the mate goes by his user id, so each request carries that. The given body is
 * spread after it and could name another circle.
 */
const circle = (operation: string, body: () => Body = () => ({})) =>
  mate(`areaSmallCircleHandler.${operation}`, () => ({ circleID: pair.mate.player.userID, ...body() }))
/**
 * Typing has to be finished before the button is tapped, or it would send an unfinished line.
 */
const write = async (field: string, content: string, button: string) => {
  const { tester } = pair.client
  await tester.type(field, content)
  await tester.tap(button)
}
const say = (content: string): Step => [
  `say "${content}"`,
  async () => {
    // There has to be a pause between two lines.
    await pair.client.tester.wait(3100)
    // Both the world channel and private talks use this field, so the same step speaks in
    // whichever tab is open.
    await write('inputCom/inputTxt', content, 'sendBtn')
  },
]
const search = (name: string): Step => [`search "${name}"`, () => write('txtFind', name, 'btnFind')]
/**
 * The mate calls for others to join him. Role and camp have to fit together: the cases pass 101
 * with the human camp and 301 with the ghost one.
 */
const call = (roleID: number, camp: RoleType) =>
  mate('chatHandler.worldChat', () => ({
    content: '缺人，来了就开',
    chatType: ChatContentType.CONVENE,
    type: WORLD_CHAT_TYPE.all,
    roomID: 1,
    mode: GameModeID.free,
    camp,
    curNum: 1,
    totalNum: 5,
    minStarID: 1,
    roleID,
    conveneShowType: ConveneShowType.SHOW_DAN,
  }))
/**
 * Disposes of the card and does not merely close it, so the next one is built anew.
 */
const closeCard: Step = ['close the card', () => ModuleMgr.disposeModule(UIDefine.PersonalInfo)]
/** Three free ones, and one who is playing. */
const RESIDENTS = ['9001', '9002', '9003', '9004']
/**
 * Takes the id as a function for the same reason as the bodies above: that of the mate exists only
 * after the login.
 */
const openCard = (title: string, userID: () => string): Step => [title, () => ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: userID() })]

/**
 * The keys name the tests and their records. Within a case the steps depend on each other: a
 * button can be tapped only if the steps before it have opened its screen.
 */
const cases: Record<string, Step[]> = {
  chat: [
    ['open the chat', () => ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.WorldChannel })],
    call(101, RoleType.HUMAN),
    call(301, RoleType.GHOST),
    mate('chatHandler.worldChat', () => ({ content: '[名片]', chatType: ChatContentType.SHARE, shareType: ShareType.TITLE, titleID: 1, titleLevel: 6 })),
    'WorldItemCom/iconCom',
    closeCard,
    say('我来'),
    friend('chat', () => ({ recvId: player().userID, content: '一起走吗？' })),
    'tabPrivateBtn',
    'ChatItemCom/iconCom',
    closeCard,
    say('好呀'),
    'chatSetBtn',
    'pushBlackBtn',
    friend('chat', () => ({ recvId: player().userID, content: '还在吗？' })),
    say('先不了'),
    'chatSetBtn',
    'removeBlackBtn',
    say('那走吧'),
    'chatSetBtn',
    'emptyBtn',
  ],
  circle: [
    circle('createSmallCircle'),
    ['open the circles', () => ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.LittleCircle })],
    circle('invite', () => ({ beInviteUserID: player().userID })),
    'btnCircleInvite',
    'btnAccept',
    ['close the invitations', () => ModuleMgr.closeModule(UIDefine.Invite)],
    circle('chat', () => ({ content: '晚上好' })),
    say('大家好'),
    'btnSetCircle',
    'btnExit',
    'cancelBtn',
    circle('kickSmallCircle', () => ({ beKickUserID: player().userID })),
    circle('invite', () => ({ beInviteUserID: player().userID })),
    'btnCircleInvite',
    'InviteCircleItem/btnIgnore',
    circle('invite', () => ({ beInviteUserID: player().userID })),
    'btnAccept',
    'btnMyCircle',
    'btnExit',
    'sureBtn',
    ['create an own circle', () => ChatHandler.instance.createSmallCircle()],
    'btnMyCircle',
    circle('invite', () => ({ beInviteUserID: player().userID })),
    ['join again', () => ChatHandler.instance.agreeInviteSmallCircle(pair.mate.player.userID, pair.mate.player.userID)],
    ['dissolve the own circle', () => ChatHandler.instance.dissolutionSmallCircle(player().userID)],
    'btnExit',
    'sureBtn',
  ],
  'own circle': [
    friend('chat', () => ({ recvId: player().userID, content: '一起走吗？' })),
    ['open the conversation', () => ModuleMgr.openModule(UIDefine.Chating, false, { type: ChatingType.PrivateChannel })],
    'chatSetBtn',
    'btnInviteCircle',
    'sureBtn',
    'chatSetBtn',
    'btnInviteCircle',
    'sureBtn',
    'chatSetBtn',
    'unfollowBtn',
    ['the mate accepts', () => pair.mate.area('areaSmallCircleHandler.agreeInvite', { circleID: player().userID, inviteUserID: player().userID })],
    'tabCircleBtn',
    'btnSetCircle',
    'btnManeger',
    'btnAction',
    'btnMember',
    'btnKick',
    'sureBtn',
    'btnAction',
    ['close the members', () => ModuleMgr.closeModule(UIDefine.Invite)],
    'btnSetCircle',
    'btnManeger',
    ['close the members', () => ModuleMgr.closeModule(UIDefine.Invite)],
    'btnSetCircle',
    'btnDismiss',
    'sureBtn',
  ],
  friends: [
    mate('matchHandler.createTeamRoom', () => ({ extra: { mode: GameModeID.free, camp: RoleType.HUMAN } })),
    ['open the friends', () => ModuleMgr.openModule(UIDefine.Friend)],
    friend('addFollow'),
    'btnFans',
    'lstFans/FriendItem/btnFollow',
    'FriendUI/btnFollow',
    'btnInfo',
    'btnSendGift',
    'btnSend',
    'sureBtn',
    [
      'close the card',
      async () => {
        // Goes through both, as the window for gifts was opened from the card. The gift goes
        // first, so the card is not taken away beneath it.
        for (const id of [UIDefine.Gift, UIDefine.PersonalInfo]) ModuleMgr.disposeModule(id)
        // Meanwhile the hint about the gift has gone.
        await pair.client.tester.wait(5000)
      },
    ],
    ['mate: like', () => noteLike(player(), pair.mate.player, { roleID: 102, cureCnt: 2 }, game())],
    'btnZan',
    friend('addBlack'),
    'btnSecret',
    friend('delBlack'),
    // The block has ended that.
    ['follow him again', () => void FriendHandler.instance.addFollow(pair.mate.player.userID)],
    [
      'open them anew while the mate plays',
      async () => {
        // The match has to run before the list opens. Closing and opening then lets the list show
        // the mate as playing, and the next step finds the button for watching.
        await pair.playMatchOf(pair.mate.player)
        ModuleMgr.closeModule(UIDefine.Friend)
        ModuleMgr.openModule(UIDefine.Friend)
      },
    ],
    [
      'watch',
      async () => {
        const { tester } = pair.client
        await tester.tap('btnLookon')
        // Both conditions are needed: the button to leave must be there and the list of friends
        // gone, as one alone may hold while the screens still change. Loading a battle may take
        // long, hence the 60 s.
        await tester.until(() => tester.sees('btnExit1') && !tester.sees('btnLookon'), 60_000)
      },
    ],
    'btnExit1',
    'sureBtn',
    ['back among the friends', () => pair.client.tester.until(() => pair.client.tester.sees('btnLookon'), 60_000)],
    [
      'watch when the match is over',
      async () => {
        // The match ends right before the tap, with no wait between them, so the list still offers
        // to watch. This records the answer to a request that comes too late.
        pair.endMatchOf(pair.mate.player)
        await pair.client.tester.tap('btnLookon')
      },
    ],
    friend('addFollow'),
    'btnZan',
    'btnFans',
    'FriendUI/btnFollow',
    'btnDel',
    'sureBtn',
    'btnFans',
    ['mate: like', () => noteLike(player(), pair.mate.player, { roleID: 301, killCnt: 3 }, game())],
    'btnZan',
    'btnRecommend',
    search('灯客0002'),
    search('豆花'),
    'btnFindReset',
    search('豆花'),
    ['look for somebody who could get a gift', () => ModuleMgr.openModule(UIDefine.Recommend, false, { itemId: 101 })],
    [
      'look for somebody to follow',
      () => {
        // The module is still open for the gift. It is closed first, so that it opens without the
        // item and looks for people to follow.
        ModuleMgr.closeModule(UIDefine.Recommend)
        ModuleMgr.openModule(UIDefine.Recommend)
      },
    ],
    ['back to the friends', () => ModuleMgr.closeModule(UIDefine.Recommend)],
    'FriendUI/btnZan',
    'lstZan/ZanItem/btnFollow',
    ['follow him no longer', () => void FriendHandler.instance.delFollow(pair.mate.player.userID)],
  ],
  follows: [
    [
      'follow four residents, of whom three are known',
      async () => {
        // The requests go out at once and nobody awaits them, which void makes plain. The second
        // of waiting below gives the answers time to arrive.
        for (const userID of RESIDENTS) void FriendHandler.instance.addFollow(userID)
        await pair.client.tester.wait(1000)
        // Set after the follows have been handled, so that they do not change the number again.
        updateUser(player(), { newFollowNum: 1 }, game())
      },
    ],
    ['open the friends', () => ModuleMgr.openModule(UIDefine.Friend)],
    ['follow the mate', () => void FriendHandler.instance.addFollow(pair.mate.player.userID)],
    'FriendUI/btnBack',
    ['open them again', () => ModuleMgr.openModule(UIDefine.Friend)],
    [
      'follow nobody',
      () => {
        // All five go out in one go, the four residents and the mate, whom an earlier step has
        // added. After that the list should be empty, which is the state this case ends with.
        for (const userID of [...RESIDENTS, pair.mate.player.userID]) void FriendHandler.instance.delFollow(userID)
      },
    ],
  ],
  cards: [
    ['the mate gets a title', () => updateUser(pair.mate.player, { useTitle: { id: 1, lv: 6 } }, game())],
    openCard('open his card', () => pair.mate.player.userID),
    'PersonalInfoWindow/btnClose',
    openCard("open a resident's", () => '9002'),
    'PersonalInfoWindow/btnClose',
    [
      'the mate gets another title, and has no ghost',
      () => {
        // Picks the data of role 101 alone. The new roleData holds nothing else, so the mate is
        // left without any ghost whose looks or grade the card could show.
        const { 101: human } = pair.mate.player.userInfo.roleData
        updateUser(pair.mate.player, { useTitle: { id: 3, lv: 1 }, roleData: { 101: human } }, game())
      },
    ],
    openCard('open his card again', () => pair.mate.player.userID),
    'PersonalInfoWindow/btnInvite',
    ['the room ends', () => game().rooms.dissolve(game().rooms.of(player())!)],
    ['open another room', () => MatchHandler.instance.createTeamRoom(RoleType.HUMAN, GameModeID.free)],
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // Watching returns the notes of both sides as one text. A deliberate change on the screen
  // therefore means renewing the record of the case as well.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/people/${name}.txt`)
})
