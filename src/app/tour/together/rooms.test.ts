/** What a player sees in every kind of room, as its owner and as a guest. */

import { beforeAll, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { ByteTool } from '#common/ByteTool'
import { GameModeID, ONLINE_STATUS, RoleType } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { Body } from '#server/answers'
import { takeAllMatches } from '#server/battle/testing'
import { updateUser } from '#server/belongings'
import { modeRecord } from '#server/guestKinds'
import { TestClient } from '#server/testing'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { listOf } from '#widgets/features/items/testing'

/**
 * One pair serves all cases of this file, so whatever a case leaves behind, such as a room, a
 * title or a played record, is still there when the next one starts.
 */
let pair: TwoPlayers
/**
 * The mode records as they were before any case ran. The beginner case overwrites them, and needs
 * this copy to turn the player back into an experienced one.
 */
let modeData: Body
beforeAll(async () => {
  pair = await TwoPlayers.start()
  // A deep copy, because a mere reference would follow later changes to the live records and leave
  // nothing to go back to.
  modeData = structuredClone(player().userInfo.modeData)
})

/**
 * These are functions, not values, because the steps below are put together while the module
 * loads, when beforeAll has not yet assigned the pair.
 */
const game = () => pair.client.server.game
const player = () => pair.client.player
/**
 * Looks up the room at the moment of the call. The player must be in one by then: the exclamation
 * mark only quiets the type checker, and reading roomID from nothing would throw.
 */
const roomID = (one = player()) => game().rooms.of(one)!.roomID

/**
 * Numbers that the mode selection takes as selectModeId. Rooms made by the mate don't use them:
 * visit passes a GameModeID to the server instead.
 */
const MODES = { ranked: 1, battleground: 3, custom: 4, hunting: 5, free: 6 }
/**
 * Goes through the mode selection as a player would, then taps the button that leads into the
 * room. For example, open('free', 'btnHuman') opens the selection at 6 and taps btnHuman, while
 * open('custom') opens it at 4 and taps btnEnter.
 */
const open = (mode: keyof typeof MODES, button = 'btnEnter'): Step => [
  `open a ${mode} room by ${button}`,
  async () => {
    ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: MODES[mode] })
    await pair.client.tester.tap(button)
  },
]
/**
 * Makes the player a guest: the mate creates the room, and the player follows him through his own
 * handler. The battle type matters only to callers whose mode needs another than the normal one,
 * such as hunting and battleground.
 */
const visit = (mode: GameModeID, camp: RoleType, battleType: number = TypeDefine.BATTLE_TYPE_NORMAL): Step => [
  "enter the mate's room",
  async () => {
    // Has to be awaited, since the next line asks for the mate's room, which exists only after the
    // server has created it.
    await pair.mate.area('matchHandler.createTeamRoom', { extra: { mode, camp, battleType } })
    // The room number is worked out here and not when the step is built. The entry itself isn't
    // awaited; the step ends once the request is on its way.
    void MatchHandler.instance.enterTeamRoom(roomID(pair.mate.player))
  },
]
/**
 * The body is a function so that values such as the player's userID are read when the step runs,
 * not while the cases are being listed. Without a body, undefined is passed on. The title shows
 * only the operation, so two calls that differ in their body look alike by title.
 */
const mate = (operation: string, body?: () => Body): Step => [`mate: ${operation}`, () => pair.mate.matching(operation, body?.())]
/**
 * Like mate, with the same late body, but sent through the mate's area call, which takes the full
 * name of handler and method, such as 'chatHandler.roomChat'.
 */
const mateInArea = (operation: string, body?: () => Body): Step => [`mate: ${operation}`, () => pair.mate.area(operation, body?.())]

/**
 * Enters the room where the player is at that moment, so the same step serves every case, whether
 * he owns the room or is a guest in it. He must not have left it before.
 */
const mateEnters = mateInArea('matchHandler.enterTeamRoom', () => ({ roomID: roomID(), extra: {} }))
/**
 * Covers one stay only: the sequences below repeat it after the mate has left and come back.
 */
const mateIsReady = mate('TeamRoomPrepare')
const mateWears = (id: number) => mateInArea('titleHandler.setTitle', () => ({ id }))
/** What moves behind his figure. */
const mateMoves = (id: number): Step => [`mate: flow ${id}`, () => updateUser(pair.mate.player, { backgroundFrameID: id }, game())]
const mateLeaves = mateInArea('matchHandler.exitTeamRoom')
/** The button does nothing in the first two seconds after a start, and the room's screen closes in a queue. */
const leave: Step = [
  'tap exitBtn',
  async () => {
    await pair.client.tester.wait(2000)
    await pair.client.tester.tap('exitBtn')
    await pair.client.tester.wait(2500)
  },
]
/**
 * Kept apart as a path because it is used in two ways: as a step of its own, and as the target of
 * the tap in startWhenFull.
 */
const start = 'panelLoader/startBtn'
const startWhenFull: Step = [
  'start while the server is full',
  async () => {
    // Occupies the matches just for one tap and returns the function that frees them. The order
    // counts: they must be taken before the tap, and given back after it, or the following steps
    // and cases would still find the server full.
    const giveBack = takeAllMatches(game())
    await pair.client.tester.tap(start)
    giveBack()
  },
]
/**
 * Pushed by the server to everybody, not asked for by the player, so it can be placed anywhere in
 * a case. In team-calls it comes once after a wait of 70 seconds, and once right after the refused
 * start.
 */
const matchHasEnded: Step = ['a match has ended', () => game().pushAll('MSG_CANCEL_MATCH_WAIT')]
const later = (ms: number): Step => ['a while later', () => pair.client.tester.wait(ms)]
const { HUMAN, GHOST } = RoleType
const { BATTLE_TYPE_BATTLE_GROUND, BATTLE_TYPE_BATTLE_HUNTING } = TypeDefine
/**
 * The owner's full round, shared by several modes. The mate gets ready, leaves, returns and gets
 * ready again, so the room is seen filling up twice before the start. It takes the same arguments
 * as open: ownerOf('ranked', 'btnHuman') yields nine steps, the first being that open, the last
 * being leave, so the round ends outside the room.
 */
const ownerOf = (...room: Parameters<typeof open>) => [open(...room), mateEnters, mateIsReady, mateLeaves, mateEnters, mateIsReady, start, 'btnExit', leave]
/**
 * The guest's counterpart, with the arguments of visit. It stops while the mate's search for a
 * match is running, so callers go on with TeamRoomCancelMatch before they do anything else in the
 * room.
 */
const guestOf = (...room: Parameters<typeof visit>) => [visit(...room), 'prepareBtn', mate('TeamRoomMatch')]

const cases: Record<string, Step[]> = {
  'humans-owner': [
    open('free', 'btnHuman'),
    mateEnters,
    start,
    'item2/userBox',
    'PersonalInfoWindow/btnClose',
    mateIsReady,
    mateInArea('matchHandler.selectRole', () => ({ roleID: 102, skinID: 10201 })),
    mateInArea('chatHandler.roomChat', () => ({ content: '走吧' })),
    ['the mate loses the connection', () => game().rooms.setLine(pair.mate.player, ONLINE_STATUS.OFF)],
    ['the mate is back', () => game().rooms.setLine(pair.mate.player, ONLINE_STATUS.ON)],
    mate('TeamRoomCancelPrepare'),
    start,
    mateIsReady,
    'item1/itemIcon',
    'takeBtn',
    'item1/itemIcon',
    'itemList/ItemBox',
    'takeBtn',
    'item1/itemIcon',
    'cancelBtn',
    ['choose a role', () => MatchHandler.instance.selectRole(105, 10502)],
    'radioBoxBtn',
    'microBoxBtn',
    'radioBoxBtn',
    'microBoxBtn',
    'cancelBtn',
    'microBoxBtn',
    'cancelBtn',
    start,
    'btnExit',
    'item2/closeBtn',
    'sureBtn',
    mateEnters,
    'item2/closeBtn',
    'selectedBox',
    'sureBtn',
    mateEnters,
    leave,
    ...ownerOf('ranked', 'btnHuman'),
  ],
  'humans-guest': [
    visit(GameModeID.free, HUMAN),
    'prepareBtn',
    mate('TeamRoomMatch'),
    mate('TeamRoomCancelMatch'),
    'btnLeave',
    mate('TeamRoomMatch'),
    mate('TeamRoomCancelMatch'),
    'btnLeave',
    'btnMC',
    'cancleBtn',
    later(2000),
    'btnLeave',
    'btnMC',
    mate('TeamRoomKick', () => ({ userID: player().userID })),
    visit(GameModeID.match5v1, HUMAN),
    mateLeaves,
    mateEnters,
  ],
  'team-calls': [
    open('free', 'btnHuman'),
    'btnConvene',
    'contentCombo',
    'lstContent/ContentItem',
    'starCombo',
    ['pull the grades up', () => listOf(UIDefine.Convene, 'lstStar').scrollToView(8)],
    'lstStar/StarItem',
    'chkMyDan',
    'chkFinishDegree',
    'btnSend',
    'btnConvene',
    'btnSend',
    'contentCombo',
    'lstContent/ContentItem',
    'btnClose',
    'item3',
    'btnInvite',
    'btnInviteAll',
    'btnBack',
    startWhenFull,
    later(70_000),
    matchHasEnded,
    open('free', 'btnHuman'),
    startWhenFull,
    matchHasEnded,
    // Other rooms have other texts.
    open('hunting'),
    'btnConvene',
    'contentCombo',
    'lstContent/ContentItem',
    ['the server is busy', () => game().faults.add({ at: 'WispwoldArea.chatHandler.worldChat', reply: { code: 1, errMsg: '服务器繁忙' } })],
    'btnSend',
    'btnSend',
  ],
  ghost: [
    open('free', 'btnGhost'),
    'item',
    'takeBtn',
    ['choose a role', () => MatchHandler.instance.selectRole(302, 30201)],
    start,
    'btnExit',
    leave,
    open('ranked', 'btnGhost'),
    start,
    'btnExit',
    leave,
    // Now on the other side.
    open('free', 'btnHuman'),
    start,
  ],
  // He reads the rules of his side while the match is made, and is shown only once how to turn the pages.
  beginner: [
    [
      'he has hardly played yet',
      () => {
        // Clears the single bit that remembers the first look at the loading pages, so that the
        // hint with the hand is due again. The other bits stay as they are.
        const frontIndex = ByteTool.setBytesBit(player().userInfo.frontIndex, FrontIndexDefine.firstOpenSpecialLoad + 1, 0)
        // Replaces only the record of the free mode, by modeRecord(3, 3), and keeps the others
        // from the saved copy. Both fields go into one update. A later step puts the whole copy
        // back.
        updateUser(player(), { frontIndex, modeData: { ...modeData, [GameModeID.free]: modeRecord(3, 3) } }, game())
      },
    ],
    open('free', 'btnHuman'),
    start,
    [
      'turn the pages',
      async () => {
        const { tester } = pair.client
        // The hint must be on screen before the pages are turned; otherwise the wait for its
        // disappearance would succeed at once and prove nothing.
        await tester.until(() => tester.sees('HandMoveAni'))
        // Moves the pane directly instead of dragging it, and goes to the far end in one go.
        listOf(UIDefine.BattleLoadModule, 'imgList').scrollPane!.scrollToRight()
        await tester.until(() => !tester.sees('HandMoveAni'))
      },
    ],
    'btnExit',
    later(2000),
    start,
    ['no hand any more', () => expect(pair.client.tester.sees('HandMoveAni')).toBe(false)],
    'btnExit',
    leave,
    open('free', 'btnGhost'),
    start,
    'btnExit',
    ['he has played for a month', () => updateUser(player(), { modeData }, game())],
    later(2000),
    start,
  ],
  hunting: [
    ...ownerOf('hunting'),
    ...guestOf(GameModeID.hunting, GHOST, BATTLE_TYPE_BATTLE_HUNTING),
    mate('TeamRoomCancelMatch'),
    mateMoves(501),
    // Now he matches alone.
    mateLeaves,
    mateMoves(0),
    start,
  ],
  battleground: [
    ...ownerOf('battleground'),
    ...guestOf(GameModeID.battleground, HUMAN, BATTLE_TYPE_BATTLE_GROUND),
    mate('TeamRoomCancelMatch'),
    mateWears(0),
    mateWears(1),
    // He hasn't come from the choice of modes this time.
    leave,
  ],
  'custom-owner': [
    open('custom'),
    mateEnters,
    mate('roomEntereSeatsByPos', () => ({ seatPos: 6 })),
    mate('roomEnterAudienceSeats'),
    'btnPer',
    mate('audienceEnterGameSeat', () => ({ seatPos: 2 })),
    'btnClose',
    // The list of levels moves from one seat to the other.
    'item4/btnRobot',
    'item3/btnRobot',
    'btnDegree3',
    'map0',
    'map8',
    'map8',
    // Only one of the two lists is open at a time.
    'item4/btnRobot',
    'item4/btnRobot',
    'map8',
    'map8',
    'map4',
    'btnApply',
    'btnAgree',
    'btnLook',
    'btnPer',
    'btnClose',
    'item6/btnBattle',
    'item3/closeBtn',
    // Nothing of the robot is left there.
    mate('roomEntereSeatsByPos', () => ({ seatPos: 3 })),
    'item3/userBox',
    'PersonalInfoWindow/btnClose',
    'btnInvite',
    'btnBack',
    'item4/btnRobot',
    leave,
    open('custom'),
    'btnApply',
    'btnIgnore',
    'btnClose',
    'btnPer',
    'btnRemove',
    'sureBtn',
  ],
  'custom-guest': [
    visit(GameModeID.customRoom, HUMAN),
    'item6/btnBattle',
    mate('addAI', () => ({ pos: 3, aiLevel: 2 })),
    mate('selectMapID', () => ({ mapID: 8 })),
    'btnLook',
    ['apply as a commentator', () => MatchHandler.instance.applyCommentator()],
    mate('agreeCommentator', () => ({ agreeUserID: player().userID })),
    'btnPer',
    'btnClose',
    mateLeaves,
  ],
  // The last case, because the third player stays, and would be offered in lists.
  'two others': [
    [
      'enter a room of two others',
      async () => {
        const { server, ports } = pair.client
        // Built by hand rather than with visit, because the third player has to come in between
        // the creation of the room and the entry of the player.
        const extra = { mode: GameModeID.free, camp: HUMAN }
        await pair.mate.area('matchHandler.createTeamRoom', { extra })
        // Logs in to the same server and runs on the same clock as the pair, so that all three
        // share one world and one time.
        const third = await TestClient.logIn(server, ports.clock, 'third')
        // The third enters before the player, who therefore finds two others there already. When
        // the mate leaves afterwards, the player stays behind with somebody who is not the creator
        // of the room.
        await third.area('matchHandler.enterTeamRoom', { roomID: roomID(pair.mate.player), extra: {} })
        void MatchHandler.instance.enterTeamRoom(roomID(pair.mate.player))
      },
    ],
    mateLeaves,
  ],
}

// Object.entries keeps the order in which the cases are written, so "two others" really does run
// last. A new case belongs above it.
it.each(Object.entries(cases))('%s', async (name, steps) => {
  // The name of a case is also the name of its record, so renaming one means renaming the file as
  // well. The outer await is needed because the comparison with a file is asynchronous; without it
  // a difference could go unnoticed.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/rooms/${name}.txt`)
})
