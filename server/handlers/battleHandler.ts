import { FUNCTION_SWITCH } from '#common/define/Enums'
import type { GuestAnswer } from '#server/answers'
import { forGuests, refuse } from '#server/answers'
import type { BattleHost } from '#server/battle/BattleHost'
import type { Operation } from '#server/battle/operations'
import { heroOperations, playerOperations } from '#server/battle/operations'
import { BATTLE_IS_OVER, battleHostOf } from '#server/battles'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { objectionTo } from '#server/speech'

/** Statistics and sightings, of which this server keeps none. */
const ONLY_ANSWERED = [
  'removeLimitMove',
  'substitute',
  'recordEscapeDoor',
  'seeKeyItem',
  'touchSceneElement',
  'cancelDialogue',
  'useSbprayLacquer',
  'fps',
  'clientPing',
  'useNetWork',
  'loadOut40',
]

/** A battle connection has no login of its own. It belongs to a player whose client is connected to the lobby. */
const connect: GuestAnswer = (peer, { userID }, game) => {
  const player = game.findPlayer(userID)
  if (!player || !game.isClientOf(player, peer.caller)) return refuse('请先登录')
  game.attach(peer, player)
}

/** For a player who has a battle. `host` is missing where a test scripts that battle. */
function inBattle(answer: (player: Player, host: BattleHost | undefined, request: Request, game: Game) => ReturnType<GuestAnswer>): GuestAnswer {
  return ({ player }, request, game) =>
    player && game.battles.has(player) ? answer(player, battleHostOf(player, game), request, game) : refuse(BATTLE_IS_OVER)
}

function entering(answer: GuestAnswer): GuestAnswer {
  return (peer, request, game) => {
    const refusal = connect(peer, request, game)
    if (refusal) return refusal
    return answer(peer, request, game)
  }
}

const operations = Object.keys({ ...heroOperations, ...playerOperations }) as Operation[]

const answers = forGuests({
  ...Object.fromEntries(ONLY_ANSWERED.map((operation) => [operation, () => {}])),
  ...Object.fromEntries(operations.map((operation) => [operation, inBattle((player, host, request) => host?.act(player, operation, request))])),
  broadcastChannel: inBattle((player, host, request, game) => {
    const objection = objectionTo(player, request.desc, game)
    if (objection) return objection
    return host?.act(player, 'broadcastChannel', request)
  }),
  /**
   * The player's seat in the room keeps his speaker for the next match, unless his client has switched it off by itself, as while battles have no voice.
   * When they have it again, the client only repeats that.
   */
  changeVoiceStatus: inBattle((player, host, request, game) => {
    const speaker = () => host?.match.seatOf(player.userID)?.voice.loudspeakerStatus
    const before = speaker()
    const reply = host?.act(player, 'changeVoiceStatus', request)
    const isOwnWish = speaker() !== before && !player.userInfo.gmFunctionSwitch?.[FUNCTION_SWITCH.GAME_VOICE]
    if (isOwnWish) game.rooms.of(player)?.update(player, { loudspeakerStatus: speaker() })
    return reply
  }),
  getServerTime: (_peer, _request, game) => ({ code: 0, time: game.now() }),

  connect,
  /** A second connection of a phone that has changed its network takes over. */
  addNetworkTerminal(peer, request, game) {
    const player = game.findPlayer(request.userID)
    if (player && game.isClientOf(player, peer.caller)) game.push(player, 'MSG_NOTIFY_NETWORK_SWITCH', {}, 'battle')
    return connect(peer, request, game)
  },
  entry: entering(inBattle((player, host) => host?.enter(player))),
  loginBattle: entering(
    inBattle((player, host, _request, game) => {
      const battle = game.battles.get(player)!
      return { code: 0, battleData: host?.rejoin(player) ?? battle.battleData, loadData: battle.loadData }
    }),
  ),
  broadcastLoadProgress: inBattle((player, host, { progress = 0 }) => host?.sendProgress(player, progress)),
  readyOk: inBattle((player, host) => host?.onLoaded(player)),
  prepareBattle: inBattle((player, host) => host?.onOpeningSeen(player)),
  getBattleData: inBattle((player, host, _request, game) => ({ code: 0, battleData: host?.resume(player) ?? game.battles.get(player)!.battleData })),
})

export const WispwoldBattle = answers
/** Behind a connector of their own battles are asked under its name. */
export const battleConnector = answers
