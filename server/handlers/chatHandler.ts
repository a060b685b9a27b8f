import { ChatContentType, WORLD_CHAT_TYPE } from '#common/define/Enums'
import type { Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import type { Hears } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { answerTeamCall } from '#server/residentRooms'
import { Resident } from '#server/residents'
import { objectionTo } from '#server/speech'

/** What each kind of line may carry beside its words. Notices and win streaks are shown with their markup, so no player may send one. */
const FIELDS = new Map<unknown, readonly string[]>([
  [undefined, []],
  [ChatContentType.MSG, []],
  [
    ChatContentType.CONVENE,
    'roomID mode battleType camp curNum totalNum activityID minStarID minStarIDType conveneShowType equipsValue roleID skinID'.split(' '),
  ],
  [
    ChatContentType.SHARE,
    'shareType titleID titleLevel achID achLevel achNum roleID roleLevel skinID equipList equipInfoList equipsValue activityID actData'.split(' '),
  ],
])
/** As JSON: a share card with twelve pieces of equipment fits. */
const LONGEST_CARD = 8000
const GREETERS = 3

function worldLine(speaker: Player, line: Body, game: Game): Body {
  return { ...line, ...cardOf(speaker), modeData: speaker.userInfo.modeData, createTime: game.seconds }
}

/** Only this player hears it, so that the town is as talkative with two browsers as with one. */
function hearNextResident(player: Player, game: Game): void {
  if (player.kind === 'plain') return
  const free = game.residents.filter((resident) => resident.isFree)
  const resident = free[player.part('worldLines', () => ({ heard: 0 })).heard++ % free.length]
  game.push(player, 'msgWorldChat', worldLine(resident, { content: resident.nextLine(), type: WORLD_CHAT_TYPE.all }, game))
}

export const hears: Hears = (player, { type }, game) => {
  if (type === 'login') for (let i = 0; i < GREETERS; i++) hearNextResident(player, game)
}

export const WispwoldArea: Answers = {
  friendWinningStreak(player, _request, game) {
    hearNextResident(player, game)
    return { code: 0, list: [] }
  },

  worldChat(player, request, game) {
    const fields = FIELDS.get(request.chatType)
    if (!fields) return refuse('没有这种消息')
    const line = Object.fromEntries(['content', 'chatType', 'type', ...fields].map((field) => [field, request[field]]))
    if (JSON.stringify(line).length > LONGEST_CARD) return refuse('发言内容过长')
    const objection = objectionTo(player, line.content, game)
    if (objection) return objection
    game.pushAll('msgWorldChat', worldLine(player, line, game))
    return line.chatType === ChatContentType.CONVENE ? answerTeamCall(player, game) : undefined
  },

  roomChat(player, { content }, game) {
    const room = game.rooms.of(player)
    if (!room) return refuse('你不在房间中')
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    const say = (speaker: Player, words: string) => room.tell('msgRoomChat', { ...cardOf(speaker), content: words, createTime: game.seconds })
    say(player, content)
    const resident = [...room.members.keys()].find((member) => member instanceof Resident)
    return resident && say(resident, resident.nextLine())
  },
}
