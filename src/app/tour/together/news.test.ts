/** What reaches a player who stands in the lobby: from others, from the server, and from its game managers. */
import { beforeAll, expect, it } from 'vitest'
import type { Step } from '#app/tour/together/StepNotes'
import { close } from '#app/tour/together/StepNotes'
import { TwoPlayers } from '#app/tour/together/testing'
import { GameModeID, RoleType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_MS } from '#common/durations'
import type { Body } from '#server/answers'
import { grant, updateUser } from '#server/belongings'
import { midnightBefore } from '#server/days'
import { modeRecord } from '#server/guestKinds'
import { KICKED } from '#server/managers/penalties'
import { sendMail } from '#server/social/mail'
import { noteLike } from '#server/social/ties'
import { gag } from '#server/speech'
import { TestClient } from '#server/testing'
import { closeCenter } from '#widgets/features/activity/testing'

/**
 * Shared by all cases in their order, so gifts, follows and mails of one case are still there in
 * the next.
 */
let pair: TwoPlayers
/**
 * A third player, for news that must not come from the mate, such as a second invitation or a gift
 * of which the player is only a witness.
 */
let other: TestClient
beforeAll(async () => {
  pair = await TwoPlayers.start('plain')
  // Logs in to the same server with the same clock, or neither would the others meet him nor would
  // time pass alike for all.
  other = await TestClient.logIn(pair.client.server, pair.client.ports.clock, 'other')
  pair.notes.isLobbyShown = true
  // With some matches behind him a player may join a team, and with many stars he may hunt.
  updateUser(other.player, { emoney: 200, modeData: { [GameModeID.free]: modeRecord(2, 30) } }, game())
  updateUser(player(), { newEmail: 0, modeData: { [GameModeID.free]: modeRecord(2, 0) } }, game())
})

/**
 * Declared below beforeAll although it is used there. That works because the callback runs only
 * after the whole module has loaded.
 */
const game = () => pair.client.server.game
const player = () => pair.client.player
/**
 * The body is a function because the table of cases is built while pair is still unset. Reading
 * player().userID at that time would throw; inside the function it is read when the step runs.
 */
const mate = (operation: string, body: () => Body): Step => [`mate: ${operation}`, () => pair.mate.area(operation, body())]
/**
 * Friends are handled by the lobby and not by the area, so the request takes another way. Only the
 * last part of its name is given and shown in the title.
 */
const friend = (operation: string, body: () => Body): Step => [`mate: ${operation}`, () => pair.mate.lobby(`friend.friendHandler.${operation}`, body())]
/**
 * Noted directly on the server, since a real like would need a match that both have played.
 */
const like = (): Step => ['mate: like', () => noteLike(player(), pair.mate.player, { roleID: 102, cureCnt: 2 }, game())]
const wait = (ms: number): Step => ['after a while', () => pair.client.tester.wait(ms)]
/**
 * Sends the bare message to the client. Nothing else happens in the game, so this tests how the
 * client shows it and not when the server would send it.
 */
const push = (name: string, body: () => Body): Step => [name, () => game().push(player(), name, body())]

/**
 * The room has to exist before the mate can invite to it. The two steps are kept together because
 * one case spreads them three times, with a different answer in between.
 */
const invitation: Step[] = [
  mate('matchHandler.createTeamRoom', () => ({ extra: { mode: GameModeID.free, camp: RoleType.HUMAN } })),
  friend('invite', () => ({ recvId: player().userID })),
]

/**
 * The keys name the tests and their records. The cases share their players, so moving one can
 * change what the others find.
 */
const cases: Record<string, Step[]> = {
  invitation: [
    ...invitation,
    'btnbig',
    'btnIgnore',
    'btnRefuse',
    ...invitation,
    'btnRefuse',
    ...invitation,
    [
      'other: invite to the hunt',
      async () => {
        // Unlike the invitation above, a hunt needs its battle type beside the mode. This player
        // invites as a ghost, so the two invitations differ in mode, camp and sender.
        await other.area('matchHandler.createTeamRoom', {
          extra: { mode: GameModeID.hunting, camp: RoleType.GHOST, battleType: TypeDefine.BATTLE_TYPE_BATTLE_HUNTING },
        })
        // Sent after the room is there, while the mate's last invitation is still unanswered. The
        // player then has two to choose from.
        await other.lobby('friend.friendHandler.invite', { recvId: player().userID })
      },
    ],
    wait(2500),
    'btnRefresh',
    'btnAccept',
  ],
  people: [
    friend('addFollow', () => ({ fuserID: player().userID })),
    like(),
    friend('chat', () => ({ recvId: player().userID, content: '一起走吗？' })),
    mate('chatHandler.worldChat', () => ({ content: '有人在吗？', type: WORLD_CHAT_TYPE.all })),
    mate('giftHandler.sendGift', () => ({ giftID: 1, num: 3, receiveUserID: player().userID })),
    mate('giftHandler.sendGift', () => ({ giftID: 3, num: 1, receiveUserID: player().userID })),
    ['other: a precious gift for mate', () => other.area('giftHandler.sendGift', { giftID: 6, num: 2, receiveUserID: pair.mate.player.userID })],
    'btnQuang',
    close(UIDefine.PersonalInfo),
    like(),
    'HintCom',
    close(UIDefine.PersonalSet),
    'HintCom',
    close(UIDefine.Friend),
    ['other: addFollow', () => other.lobby('friend.friendHandler.addFollow', { fuserID: player().userID })],
    'HintCom',
    close(UIDefine.Friend),
    mate('giftHandler.sendGift', () => ({ giftID: 1, num: 1, receiveUserID: player().userID })),
    'HintCom',
  ],
  server: [
    ['mail', () => sendMail(player(), { title: '夜市开张', content: '来逛逛吧。', bonusInfo: { money: 5 } }, game())],
    'btnMail',
    close(UIDefine.Mail),
    ['another mail', () => sendMail(player(), { title: '夜市收摊', content: '明晚再来。' }, game())],
    push('MSG_ONLINE_ANNOUNCE', () => ({ content: '服务器将于今晚更新' })),
    push('MSG_ONLINE_ANNOUNCE', () => ({ content: '更新改到明早' })),
    ['reward', () => grant(player(), { money: 5, itemList: [{ id: 21, amount: 3 }] }, game())],
    'ItemGainUI/txtClose',
    ['an activity has a new reward', () => game().emit(player(), { type: 'inviteFriend', count: 10 })],
    'newRewardTipCom/btn',
    ['back to the lobby', () => closeCenter(pair.client)],
    'btnMail',
    [
      'meanwhile he has earned another reward',
      () => game().emit(player(), { type: 'finishCombat', mode: GameModeID.free, roleType: RoleType.HUMAN, count: 1 }),
    ],
    close(UIDefine.Mail),
    'newRewardTipCom/btn',
    ['back to the lobby', () => closeCenter(pair.client)],
    push('msgPackFullSendEmailTip', () => ({ bonusType: 1 })),
    push('msgPackFullSendEmailTip', () => ({ bonusType: 2 })),
    'cancelBtn',
    push('msgPackFullSendEmailTip', () => ({ bonusType: 2 })),
    'sureBtn',
  ],
  midnight: [
    [
      'a new day',
      async () => {
        const { ports, tester } = pair.client
        // Three seconds before the next midnight: the last midnight plus a day, less 3000 ms. At
        // 14:00 this gives 23:59:57 of the same day. The wait of 20 s then crosses midnight and
        // ends about 17 s after it.
        ports.clock.setWall(midnightBefore(game().seconds) * 1000 + DAY_MS - 3000)
        // It begins with the client's next request.
        await tester.wait(20_000)
      },
    ],
  ],
  managers: [
    push('msgWarning', () => ({ reason: '挂机' })),
    'sureBtn',
    push('msgWarning', () => ({ reason: '恶意送分' })),
    'sureBtn',
    ['gagged', () => gag(player(), game().seconds + 3600, '刷屏', game())],
    'btnSure',
    ['gagged for ever', () => gag(player(), -1, '辱骂', game())],
    ['only for a day', () => gag(player(), game().seconds + 86_400, '刷屏', game())],
    ['no longer gagged', () => gag(player(), 0, '', game())],
    push('msgSeal', () => ({ isFreezed: KICKED.isFreezed, sealEndTime: game().seconds + 600, sealReason: '' })),
  ],
  // Ends the session, so it has to be the last one.
  'another login': [['another device signs in', () => TestClient.logIn(pair.client.server, pair.client.ports.clock, player().uid)]],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  // Compares the notes of the whole case at once, so a change in one step shows up in the record
  // beside its neighbours.
  await expect(await pair.watch(steps)).toMatchFileSnapshot(`records/news/${name}.txt`)
})
