import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'

interface Missed {
  name: string
  line: Body
  holds: () => boolean
}

/** Of each kind, because a town's talk would push out what was said in a circle. */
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
    const sameKind = lines.filter((one) => one.name === name)
    if (sameKind.length > MAX_MISSED) lines.splice(lines.indexOf(sameKind[0]), 1)
    missed.set(player, lines)
  })
}

/**
 * For a client that is back. It shows those that it knows already only once. `only`: the kind that still matters to a client that begins anew, which would
 * count the player's own lines as news.
 */
export function pushMissedLines(player: Player, game: Game, only?: string): void {
  const lines = missed.get(player) ?? []
  missed.delete(player)
  const matters = ({ name, line }: Missed) => !only || (name === only && line.userID !== player.userID)
  for (const one of lines) if (matters(one) && one.holds()) pushLine(player, one.name, one.line, game, one.holds)
}
