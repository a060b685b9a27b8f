import { ChatContentType } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import { objectionTo } from '#server/speech'

/** Notices and win streaks are shown with their markup, so no player may send one. */
const OF_PLAYERS: readonly unknown[] = [undefined, ChatContentType.MSG, ChatContentType.CONVENE, ChatContentType.SHARE]

export const WispwoldArea: Answers = {
  /** Nobody wins battles here. */
  friendWinningStreak: () => ({ code: 0, list: [] }),

  worldChat(player, { logChat: _forTheLog, ...line }, game) {
    if (!OF_PLAYERS.includes(line.chatType)) return refuse('没有这种消息')
    const said = { ...line, ...cardOf(player), modeData: player.userInfo.modeData, createTime: game.seconds }
    return objectionTo(player, line.content, game) ?? game.pushAll('msgWorldChat', said)
  },

  roomChat(player, { content }, game) {
    const room = game.rooms.of(player)
    if (!room) return refuse('你不在房间中')
    return objectionTo(player, content, game) ?? room.tell('msgRoomChat', { ...cardOf(player), content, createTime: game.seconds })
  },
}
