import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'

interface Missed {
  name: string
  line: Body
  holds: () => boolean
}

const MAX_MISSED = 100

/** The pushes that players haven't got, or may not have got, since they lost their connection. */
const missed = new WeakMap<Player, Missed[]>()

/**
 * Shows a line to the player. Without a connection he gets it when his client is back, if it still `holds` then: his own lines are lost together with their
 * answer.
 */
export function pushLine(player: Player, name: string, line: Body, game: Game, holds = () => true): void {
  if (player instanceof Resident) return
  game.pushOrElse(player, name, line, () => {
    const lines = [...(missed.get(player) ?? []), { name, line, holds }]
    missed.set(player, lines.slice(-MAX_MISSED))
  })
}

/** For a client that is back. It shows those that it knows already only once. */
export function pushMissedLines(player: Player, game: Game): void {
  const lines = missed.get(player) ?? []
  missed.delete(player)
  for (const { name, line, holds } of lines) if (holds()) pushLine(player, name, line, game, holds)
}

/** For a client that begins anew, with empty channels. */
export function forgetMissedLines(player: Player): void {
  missed.delete(player)
}
