/** Small circles. Each is kept with its leader; a real member of a resident's circle also keeps his own place in it. */
import { CIRCLE_CHANGE_TYPE, CircleTipType } from '#common/define/Enums'
import { DAY_SECONDS } from '#common/durations'
import type { Body } from '#server/answers'
import type { Game } from '#server/Game'
import { isSeasoned } from '#server/guestKinds'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { pushLine } from '#server/social/missedLines'
import { arrivalOf, friendCardOf, hasBlocked } from '#server/social/ties'
import { constant } from '#server/tables'

interface Membership {
  createTime: number
  tipFlag: CircleTipType
  /** The member's activity, which grows by one with each line. */
  actValue: number
}

export interface Circle {
  /** The leader's user id, because nobody leads two circles. */
  circleID: string
  members: Record<string, Membership>
  log: { changeType: CIRCLE_CHANGE_TYPE; userName: string; createTime: number }[]
}

const MAX_LOG_LENGTH = 50
/** The residents' own circles, by leader. A seasoned guest is in the first, if it has a seat left, and invited to the second. */
const TOWN_CIRCLES: Record<string, string[] | undefined> = { 9001: ['9002', '9005', '9008', '9011'], 9003: ['9006', '9007'] }

const newMembership = (createTime: number): Membership => ({ createTime, tipFlag: CircleTipType.tip, actValue: 0 })

function placeFor(leader: Player): { circle: Circle | null } {
  return leader.part('circle', () => {
    const others = leader instanceof Resident && TOWN_CIRCLES[leader.userID]
    if (!others) return { circle: null }
    const members = [leader.userID, ...others].map((id, i) => [id, { ...newMembership(leader.userInfo.firstLoginTime), actValue: 120 - 17 * i }])
    return { circle: { circleID: leader.userID, members: Object.fromEntries(members), log: [] } }
  })
}

export function circleLedBy(leader: Player | undefined): Circle | null {
  return leader ? placeFor(leader).circle : null
}

/** By circle id. */
function townMemberships(player: Player, game: Game): Record<string, Membership> {
  return player.part('townCircles', (): Record<string, Membership> => {
    const first = circleLedBy(game.residents[0])!
    return isSeasoned(player.kind) && !isFull(first, game) ? { [first.circleID]: newMembership(arrivalOf(player) - 9 * DAY_SECONDS) } : {}
  })
}

/** When each came, by the id of the circle; its leader is who invites. */
export function invitationsOf(player: Player): Record<string, number> {
  return player.part('circleInvitations', (): Record<string, number> => (isSeasoned(player.kind) ? { 9003: arrivalOf(player) } : {}))
}

/** For a new player, and for all when the server starts, because residents are made anew with each run. */
export function rejoinTownCircles(player: Player, game: Game): void {
  for (const [circleID, membership] of Object.entries(townMemberships(player, game))) {
    const circle = circleLedBy(game.findPlayer(circleID))
    if (!circle || player.userID in circle.members) continue
    circle.members[player.userID] = membership
    broadcastSize(circle, game)
  }
}

export function circlesOf(player: Player, game: Game): Circle[] {
  return game.everybody.flatMap((leader) => circleLedBy(leader) ?? []).filter(({ members }) => player.userID in members)
}

/** Without those who are forgotten because they have only looked in. */
export function membersOf(circle: Circle, game: Game): Player[] {
  return Object.keys(circle.members).flatMap((userID) => game.findPlayer(userID) ?? [])
}

export function isFull(circle: Circle, game: Game): boolean {
  return membersOf(circle, game).length >= constant('smallCircleMaxMembers')
}

export function circleRecord(circle: Circle, game: Game): Body {
  const { circleID } = circle
  const leader = game.findPlayer(circleID)!
  const users = membersOf(circle, game).map((one) => [one.userID, { ...friendCardOf(one, leader, game), ...circle.members[one.userID], circleID }])
  return { circleID, leaderUserID: circleID, name: leader.userInfo.userName, num: users.length, users: Object.fromEntries(users) }
}

function broadcastToCircle(circle: Circle, push: string, body: Body, game: Game): void {
  for (const member of membersOf(circle, game)) game.push(member, push, body)
}

/** Members who have blocked the speaker don't hear him. */
export function sayInCircle(circle: Circle, line: Body, game: Game): void {
  for (const member of membersOf(circle, game)) if (!hasBlocked(member, { userID: line.userID })) pushLine(member, 'msgSmallCircleChat', line, game)
}

function logChange(circle: Circle, changeType: CIRCLE_CHANGE_TYPE, { userInfo }: Player, game: Game): void {
  circle.log = [{ changeType, userName: userInfo.userName, createTime: game.seconds }, ...circle.log].slice(0, MAX_LOG_LENGTH)
}

export function createCircle(leader: Player, game: Game): Circle {
  const circle: Circle = { circleID: leader.userID, members: { [leader.userID]: newMembership(game.seconds) }, log: [] }
  logChange(circle, CIRCLE_CHANGE_TYPE.create, leader, game)
  placeFor(leader).circle = circle
  return circle
}

export function dissolveCircle(circle: Circle, leader: Player, game: Game): void {
  const { circleID } = circle
  broadcastToCircle(circle, 'msgSmallCircleLeave', { circleID, leaderUserID: circleID }, game)
  placeFor(leader).circle = null
  for (const player of game.players) delete invitationsOf(player)[circleID]
}

function broadcastSize(circle: Circle, game: Game): void {
  const { circleID } = circle
  broadcastToCircle(circle, 'msgSmallCircleUpdate', { circleID, leaderUserID: circleID, num: membersOf(circle, game).length }, game)
}

export function addMember(circle: Circle, player: Player, game: Game): void {
  const membership = newMembership(game.seconds)
  circle.members[player.userID] = membership
  if (circle.circleID in TOWN_CIRCLES) townMemberships(player, game)[circle.circleID] = membership
  logChange(circle, CIRCLE_CHANGE_TYPE.enter, player, game)
  broadcastToCircle(circle, 'msgSmallCircleEnter', circleRecord(circle, game), game)
}

export function removeMember(circle: Circle, player: Player, how: CIRCLE_CHANGE_TYPE, game: Game): void {
  const { circleID, members } = circle
  delete members[player.userID]
  delete townMemberships(player, game)[circleID]
  logChange(circle, how, player, game)
  game.push(player, 'msgSmallCircleLeave', { circleID, leaderUserID: circleID })
  broadcastSize(circle, game)
}
