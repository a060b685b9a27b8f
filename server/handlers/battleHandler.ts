import type { GuestAnswer } from '#server/answers'
import { forGuests, refuse } from '#server/answers'

/** A battle connection has no login of its own: it belongs to somebody who is in the lobby. */
const enter: GuestAnswer = (peer, { userID }, game) => {
  const player = game.findPlayer(userID)
  if (!player || !game.isOnline(player)) return refuse('请先登录')
  game.attach(peer, player)
}

const answers = forGuests({
  connect: enter,
  entry: enter,
  readyOk() {},
  /** A second connection of a phone that has changed its network takes over. */
  addNetworkTerminal(peer, request, game) {
    const player = game.findPlayer(request.userID)
    if (player) game.push(player, 'MSG_NOTIFY_NETWORK_SWITCH', {}, 'battle')
    return enter(peer, request, game)
  },
  getBattleData: (_peer, _request, { battle }) => (battle ? { code: 0, battleData: battle.battleData } : refuse('战斗已结束')),
  loginBattle: (peer, request, game) =>
    enter(peer, request, game) ?? (game.battle ? { code: 0, battleData: game.battle.battleData, loadData: game.battle.loadData } : refuse('战斗已结束')),
})

export const WispwoldBattle = answers
/** Behind a connector of their own battles are asked under its name. */
export const battleConnector = answers
