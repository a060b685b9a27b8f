/** Rooms from inside: choosing a role there and elsewhere, inviting, talking, the badge of the best equipment; and the invitations of others. */
import { beforeAll, expect, it } from 'vitest'
import { spots } from '#app/monkey/spots'
import type { Step } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { FUNCTION_SWITCH, GameModeID, ItemSubType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_SECONDS } from '#common/durations'
import { MVCMgr } from '#framework/MVCMgr'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { ChangeRoleIcon } from '#modules/ChangeRole/child/ChangeRoleIcon'
import type { Reply } from '#net/reply'
import { app } from '#platform/engine/App'
import type { Body } from '#server/answers'
import { updateRole, updateUser } from '#server/belongings'
import { trainableRoles } from '#server/gym/camp'
import type { Room } from '#server/Room'
import { pushInvitation } from '#server/social/invitations'
import { gag } from '#server/speech'
import { listOf } from '#widgets/features/items/testing'

let pair: TwoPlayers
beforeAll(async () => {
  pair = await TwoPlayers.start()
  const { player, server } = pair.client
  updateRole(player, 102, { weekExp: 6000 }, server.game)
  const { skins } = player.userInfo.roleData[103]
  // Three days from now by the server's clock, used both for the player's borrowed skin and for
  // the mate's `muYanTime`.
  const endTime = server.game.seconds + 3 * DAY_SECONDS
  // The other skins are spread in again, so that the role keeps them beside the new one. With
  // `forever` at 0 and an `endTime`, skin 10302 is one that runs out.
  updateRole(player, 103, { skins: { ...skins, 10302: { id: 10302, day: 0, endTime, forever: 0 } } }, server.game)
  // The mate has better equipment, a season card and a title for ghosts.
  const mate = pair.mate.player
  for (const id of [101, 301]) updateRole(mate, id, { equipsValue: 900 }, server.game)
  updateUser(mate, { muYanTime: endTime, useTitle: { id: 2, lv: 3 } }, server.game)
})

const game = () => pair.client.server.game
const player = () => pair.client.player

const pick = (id: number): Step => [
  `tap role ${id}`,
  async () => {
    const { tester } = pair.client
    // Looked up when the step runs, so an earlier step must have opened the choice of roles.
    const list = listOf(UIDefine.ChangeRole, 'headList')
    const find = () => (list.children as ChangeRoleIcon[]).find(({ roleTD }) => roleTD?.id === id)
    // The rows may not be filled yet when the screen has just opened. `find` is called again for
    // the tap and its result isn't kept, since the list may have changed its rows while waiting.
    await tester.until(() => !!find())
    await tester.tapRow(find()!)
  },
]
/**
 * Values for `selectModeId` of the mode window, under the names that the step titles use. They are
 * not to be mixed up with `GameModeID`, which the invitations carry.
 */
const MODES = { ranked: 1, custom: 4, hunting: 5, free: 6 }
/**
 * The room is opened as a player would do it, through the mode window and one of its buttons, and
 * not by a call to the server.
 */
async function openRoom(mode: keyof typeof MODES, button: string): Promise<void> {
  ModuleMgr.openModule(UIDefine.SelectMode, false, { selectModeId: MODES[mode] })
  await pair.client.tester.tap(button)
}
const open = (mode: keyof typeof MODES, button = 'btnEnter'): Step => [`open a ${mode} room by ${button}`, () => openRoom(mode, button)]
/**
 * The room's ID is looked up at this moment, so the player must already be in a room; otherwise
 * the step throws. The mate joins by a direct call and needs no invitation.
 */
const mateEnters: Step = ['the mate enters', () => pair.mate.area('matchHandler.enterTeamRoom', { roomID: game().rooms.of(player())!.roomID, extra: {} })]
const mateLeaves: Step = ['the mate leaves', () => pair.mate.area('matchHandler.exitTeamRoom')]
const later = (title: string, ms: number): Step => [title, () => pair.client.tester.wait(ms)]
/** The button does nothing in the first two seconds, and the room's screen closes in a queue. */
const leave = [
  'tap exitBtn',
  async () => {
    await pair.client.tester.wait(2000)
    await pair.client.tester.tap('exitBtn')
    await pair.client.tester.wait(2500)
  },
] satisfies Step
/** The bar that runs until a player can be invited again would be different in each record. */
const invite = (button: string): Step => [
  `tap ${button}`,
  async () => {
    const { tester } = pair.client
    await tester.tap(button)
    // First the bar has to appear, then it has to go. Without this first wait the second could
    // pass at once, before the bar is there, and the record would catch it running.
    await tester.until(() => tester.sees('progCool'))
    await tester.until(() => !tester.sees('progCool'))
  },
]
/** An invitation of a resident; there is no such room. */
const invited = (index: number, mode: GameModeID, camp: RoleType): Step => [
  `an invitation into mode ${mode}`,
  () => pushInvitation(game().residents[index], player(), { info: { roomID: 900 + index, mode, camp } } as unknown as Room, game()),
]
/**
 * Here 1 switches off and 0 switches on. The voice case sends them in this order, so the voice is
 * on again for the cases after it.
 */
const switchVoice = (type: number): Step => [
  `the managers switch the voice ${type ? 'off' : 'on'}`,
  () => game().push(player(), 'msgGMFunctionSwitch', { ids: [FUNCTION_SWITCH.ROOM_VOICE], type, nationalType: 0 }),
]
const otherSkin: Step = [
  'another skin of the same role',
  () => {
    // Taps the first skin in the list, by its place on the canvas. It throws if no skin is shown,
    // so the choice of roles must be open.
    const { x, y } = spots().find(({ path }) => path.includes('SkinItemCom'))!
    const { width, height } = app.getCanvasSize()
    pair.client.ports.input.tap(x * width, y * height)
  },
]
/**
 * The mode window is closed, the data changed, and the window opened anew after half a second, so
 * that each state is shown from a fresh start. Setting `douExpTime` to 0 also ends what the
 * earlier step of the case had begun.
 */
const trials = (title: string, advancedTest: Body): Step => [
  title,
  async () => {
    ModuleMgr.closeModule(UIDefine.SelectMode)
    updateUser(player(), { advancedTest, douExpTime: 0 }, game())
    await pair.client.tester.wait(500)
    ModuleMgr.openModule(UIDefine.SelectMode)
  },
]

const { HUMAN, GHOST } = RoleType
/**
 * Steps run from top to bottom on the screen that the last one left, and so do the cases: nothing
 * is set back between them.
 */
const cases: Record<string, Step[]> = {
  gym: [
    [
      'open the gym while one role can not train',
      async () => {
        // The answer has all trainable roles except 104, with code 0, so it is taken as a normal
        // success and not as a refusal. It has to be in place before the tap that opens the gym
        // and asks for the list.
        const roleTrainingList = trainableRoles().filter((id) => id !== 104)
        game().faults.add({ at: 'WispwoldArea.trainingCampHandler.getTrainingList', reply: { code: 0, roleTrainingList } })
        await pair.client.tester.tap('trainingGymState')
      },
    ],
    ['close the rules', () => ModuleMgr.closeModule(UIDefine.GameRuleModule)],
    'btnTrainingHuman',
    pick(105),
    'SkinItemCom',
    'btnSure',
    'CostTrainingTicketWindow/btnClose',
    pick(103),
    'btnSure',
    'CostTrainingTicketWindow/btnClose',
    'MainUI/btnClose',
    'btnTrainingGhost',
  ],
  looks: [['open the looks', () => ModuleMgr.openModule(UIDefine.Customize)], 'btnChangeRole', pick(103), 'btnSure', 'btnChangeRole'],
  'copy of a level': [
    [
      'use a card',
      () => {
        // Takes the first card of this kind that the player owns. The seasoned belongings must
        // include one, or the window would open without an item.
        const itemInfo = MVCMgr.itemProxy.itemList.find(({ itemTypeData }) => itemTypeData.subType === ItemSubType.DjfzCard)!
        ModuleMgr.openModule(UIDefine.CopyLevel, false, { itemInfo })
      },
    ],
    'srcCom',
    'btnSure',
    'dstCom',
    pick(103),
    'btnSure',
    'srcCom',
    pick(105),
    'btnSure',
  ],
  'better equipment': [
    open('free', 'btnHuman'),
    mateEnters,
    'item2/muYanLoader',
    mateLeaves,
    mateEnters,
    leave,
    open('hunting'),
    mateEnters,
    later('a moment later', 1500),
    leave,
    open('custom'),
    mateEnters,
    later('a moment later', 1500),
  ],
  voice: [
    open('free', 'btnHuman'),
    'microBoxBtn',
    'cancelBtn',
    ['gagged', () => gag(player(), game().seconds + 3600, '刷屏', game())],
    'btnSure',
    'microBoxBtn',
    ['no longer gagged', () => gag(player(), 0, '', game())],
    'sureBtn',
    'microBoxBtn',
    switchVoice(1),
    'radioBoxBtn',
    switchVoice(0),
    'cancelBtn',
    'microBoxBtn',
    'cancelBtn',
    'radioBoxBtn',
    leave,
    open('free', 'btnHuman'),
    // Later rooms keep what is chosen here.
    'radioBoxBtn',
    'microBoxBtn',
  ],
  'season reward': [open('ranked', 'btnHuman'), mateEnters, 'btnSeasonReward', 'btnMC', later('a moment later', 2000), 'btnSeasonReward'],
  'double experience and trials': [
    ['a card will soon be used up', () => updateUser(player(), { douExpTime: game().seconds + 8 }, game())],
    ['choose a mode', () => ModuleMgr.openModule(UIDefine.SelectMode)],
    later('it is used up', 8000),
    trials('some trials are done', { finishTask: [1, 2, 3], waitAward: [3], index: 3 }),
    trials('all trials are done', { finishTask: [1, 2, 3, 4, 5, 6, 7, 8, 9], waitAward: [], index: 7 }),
    trials('all is as before', { finishTask: [], waitAward: [], index: 0 }),
  ],
  // The last cases: the invitations are gone then, the trial role stays, and inviting earns a reward, which the lobby announces.
  invitations: [
    ['choose a mode', () => ModuleMgr.openModule(UIDefine.SelectMode)],
    invited(0, GameModeID.match5v1, GHOST),
    // Each notice stays for its own five seconds.
    later('a moment later', 3500),
    invited(1, GameModeID.hunting, GHOST),
    'btnInvite',
    'btnIgnore',
    invited(2, GameModeID.customRoom, HUMAN),
    'btnRefresh',
    // Only the latest of each sender is listed.
    invited(1, GameModeID.free, HUMAN),
    later('the list can be refreshed again', 5000),
    'btnRefresh',
    'btnRefuse',
    'btnClear',
    'InviteMsgUI/btnClose',
    invited(1, GameModeID.battleground, HUMAN),
    ['open the invitations anew', () => ModuleMgr.openModule(UIDefine.Invite)],
    'btnRefresh',
    'btnRefuse',
  ],
  room: [
    open('free', 'btnHuman'),
    'btnChangeRole',
    'btnSkill',
    pick(105),
    'SkinItemCom',
    'btnSure',
    'btnChangeRole',
    otherSkin,
    'btnSure',
    'btnChangeRole',
    pick(115),
    'btnSure',
    [
      'close the new role',
      async () => {
        // The new role is presented on a screen of its own. It gets two seconds to come up before
        // the tap and one to go, so that the next step finds `btnChangeRole` free.
        await pair.client.tester.wait(2000)
        await pair.client.tester.tap('SkinHintCom')
        await pair.client.tester.wait(1000)
      },
    ],
    'btnChangeRole',
    pick(103),
    'btnClose',
    'btnChangeRole',
  ],
  'invited again': [
    open('free', 'btnHuman'),
    ['nobody else is online', () => game().faults.add({ at: 'WispwoldArea.inviteHandler.getInviteUsers', reply: { code: 0, inviteUsers: [] } as Reply })],
    'item3',
    'btnRefresh',
    'btnBack',
    'item3',
    ['the server is busy', () => game().faults.add({ at: 'friend.friendHandler.invite', reply: { code: 1, errMsg: '服务器繁忙' } })],
    'btnInvite',
    invite('btnInvite'),
    'btnChange',
    'btnBack',
    'item2/closeBtn',
    'selectedBox',
    'cancelBtn',
    'item2/closeBtn',
    'sureBtn',
    'item3',
    invite('btnInvite'),
  ],
  inviting: [
    open('free', 'btnHuman'),
    'item3',
    invite('btnInvite'),
    'btnChange',
    later('the list can be changed again', 5000),
    'btnChange',
    'tabFollow',
    invite('btnInvite'),
    'btnChange',
    later('the list can be changed again', 5000),
    'btnChange',
    'tabNearby',
    invite('btnInviteAll'),
    'btnBack',
    [
      'leave, and open a custom room',
      async () => {
        // `leave` is checked with `satisfies Step` and not declared as a `Step`, so its second
        // element is still known to be a function and can be called here. Its waits matter here
        // too: the custom room is opened only after the old room's screen has closed.
        await leave[1]()
        await openRoom('custom', 'btnEnter')
      },
    ],
    'btnInvite',
    'btnBack',
    leave,
    open('free', 'btnHuman'),
    'item3',
  ],
}

// One pair goes through all cases in the order of the table, without a renewal between them.
// Roles, voice settings and invitations left by one case are met by the next, so moving, adding or
// leaving out a case can change the records of those after it.
it.each(Object.entries(cases))('%s', async (name, steps) => {
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/rolesAndRooms/${name}.txt`)
})
