/** What was owned for a time and has run out: it is taken off, and the player is told. */
import { CustomizeType } from '#common/define/Enums'
import type { Body } from '#server/answers'
import { isOwnedForEver, updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import { endExpiredFrames } from '#server/handlers/frameHandler'
import { endExpiredTitles } from '#server/handlers/titleHandler'
import type { Player } from '#server/Player'
import { sendMail } from '#server/social/mail'
import { rowOf, rows } from '#server/tables'
import { endExpiredEffects } from '#server/usedEffects'
import { takeOffExpired } from '#server/usedRoles'

/** Roles, skins, effects, cards and what an item has added for a time, each with its record or end. Titles and decorations have windows of their own, and doubled experience, which lasts for half an hour, has its countdown. */
function lent({ userInfo }: Player): [name: string | undefined, record: Body][] {
  const roles = Object.values<Body>(userInfo.roleData)
  const nameOf = ({ id }: Body) => rowOf('role', id)?.name
  return [
    ...roles.map((role): [string | undefined, Body] => [nameOf(role), role]),
    ...roles.flatMap((role) =>
      Object.entries<Body>(role.skins).map(([id, skin]): [string, Body] => [`${nameOf(role)}·${rowOf('skin', Number(id))?.name}`, skin]),
    ),
    ...Object.entries<Body>(userInfo.haveCustomize).flatMap(([type, owned]) => {
      const entries = rows(CustomizeType[Number(type)] as keyof typeof CustomizeType)
      return Object.entries<Body>(owned).map(([id, record]): [string | undefined, Body] => [entries.find((entry) => entry.id === Number(id))?.name, record])
    }),
    ...rows('monthAndWeeklyCard').map(({ name, fileName = '' }): [string | undefined, Body] => [name, { endTime: userInfo[fileName] }]),
    ['幕眼', { endTime: userInfo.muYanTime }],
  ]
}

/** One letter names everything that has run out since the last letter, also while the player was away. */
function tellExpired(player: Player, game: Game): void {
  const last = player.part('expiry', () => ({ look: game.seconds }))
  // The clock of this computer may have been wrong.
  last.look = Math.min(last.look, game.seconds)
  const names = lent(player).flatMap(([name, record]) =>
    name && !isOwnedForEver(record) && record.endTime > last.look && record.endTime <= game.seconds ? [name] : [],
  )
  if (names.length === 0) return
  last.look = game.seconds
  sendMail(player, { title: '到期提醒', content: `这些已经到期：<br>${names.join('、')}` }, game)
}

/** The client offers the next card only once this is 0. The last one isn't over yet if the clock of this computer was ahead. */
function endDoubledExperience(player: Player, game: Game): void {
  const { seconds } = game
  const last = player.part('doubled experience', () => ({ begin: 0, end: 0 }))
  const { douExpTime = 0 } = player.userInfo
  if (douExpTime && douExpTime !== last.end) Object.assign(last, { begin: seconds, end: douExpTime })
  // A card that was used by the wrong clock would last until that time comes.
  if (last.begin > seconds) Object.assign(last, { begin: seconds, end: douExpTime && seconds + last.end - last.begin })
  const end = last.end > seconds ? last.end : 0
  if (end !== douExpTime) updateUser(player, { douExpTime: end }, game)
}

/** For each request in the lobby. */
export function endExpired(player: Player, game: Game): void {
  tellExpired(player, game)
  takeOffExpired(player, game)
  endExpiredEffects(player, game)
  endExpiredFrames(player, game)
  endExpiredTitles(player, game)
  endDoubledExperience(player, game)
}
