/*
 * Lists the players whom someone can invite to his room, either plainly or with their distance.
 * Both requests filter through `candidatesFor` and build the same friend card, and the nearby one
 * adds a `distance` in km, which may be undefined.
 */
import { FRIENDINDEX, USER_STATUS } from '#common/define/Enums'
import type { Answers } from '#server/answers'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { objectionToInviting } from '#server/social/invitations'
import { forbids, friendCardOf, hasBlocked, othersOf } from '#server/social/ties'

const KM_PER_DEGREE = 111

function candidatesFor(player: Player, game: Game): Player[] {
  const isFree = (other: Player) => game.statusOf(other) === USER_STATUS.OnlineFree
  const isWanted = (other: Player) => !hasBlocked(player, other) && !forbids(other, FRIENDINDEX.FORBIDRECOMMEND)
  return othersOf(player, game).filter((other) => isFree(other) && isWanted(other) && !objectionToInviting(player, other, game))
}

/** In km. Residents live along the main street. For real players it is known only if both clients have sent their position. */
function distanceTo(other: Player, player: Player, game: Game): number | undefined {
  // Residents stand 0.55 km apart in list order: the third, at index 2, is 0.12 + 1.1 = 1.22 km
  // away.
  if (other instanceof Resident) return 0.12 + 0.55 * game.residents.indexOf(other)
  const [a, b] = [player, other].map((one) => one.part<{ longitude?: number; latitude?: number }>('place', () => ({})))
  // Testing the latitude is enough, because `updateUserCoordinates` stores both figures together
  // or neither.
  if (a.latitude === undefined || b.latitude === undefined) return undefined
  // Degrees of longitude shrink towards the poles: at latitude 60 the cosine is 0.5, so one degree
  // counts as 55.5 km.
  const east = ((a.longitude ?? 0) - (b.longitude ?? 0)) * Math.cos((a.latitude * Math.PI) / 180)
  return KM_PER_DEGREE * Math.hypot(east, a.latitude - b.latitude)
}

export const WispwoldArea: Answers = {
  getInviteUsers: (player, _request, game) => ({ code: 0, inviteUsers: candidatesFor(player, game).map((other) => friendCardOf(other, player, game)) }),

  getInviteUsersByNearby: (player, _request, game) => ({
    code: 0,
    inviteUsers: candidatesFor(player, game).map((other) => ({ ...friendCardOf(other, player, game), distance: distanceTo(other, player, game) })),
  }),
}
