/*
 * Runs the small circles: founding, inviting, joining, leaving, kicking and chat. A circle is
 * found through its leader, whose user id is also the circle's id. `asMember` and `asLeader` find
 * the circle and check the player's standing before the wrapped answer runs. An invitation waits
 * with the invited player under the circle's id until he agrees or ignores it. At login, `onEvent`
 * sends the player his circles first and then the lines said in them.
 */
import { CIRCLE_CHANGE_TYPE, CircleTipType, FRIENDINDEX, GameModeID } from '#common/define/Enums'
import type { Reply } from '#net/reply'
import type { Answer, Answers, Body } from '#server/answers'
import { refuse } from '#server/answers'
import { cardOf } from '#server/cards'
import type { EventHandler } from '#server/events'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import type { Request } from '#server/requests'
import { isAround, isTalkative, Resident } from '#server/residents'
import type { Circle } from '#server/social/circles'
import {
  addMember,
  circleLedBy,
  circleRecord,
  circlesOf,
  createCircle,
  dissolveCircle,
  invitationsOf,
  isFull,
  membersOf,
  rejoinTownCircles,
  removeMember,
  sayInCircle,
} from '#server/social/circles'
import { pushMissedLines } from '#server/social/missedLines'
import { forbids, hasBlocked, speakerOf } from '#server/social/ties'
import { objectionTo } from '#server/speech'
import { constant, rowOf } from '#server/tables'

type CircleAnswer = (circle: Circle, player: Player, request: Request, game: Game) => ReturnType<Answer>

function lineOf(circle: Circle, speaker: Player, content: string, game: Game): Body {
  // `actValue` counts the member's lines in this circle, and `residentLine` chooses by it. The
  // count rises as the line is built, so build only lines that will be sent. The speaker must be a
  // member.
  circle.members[speaker.userID].actValue++
  return { ...speakerOf(speaker), circleID: circle.circleID, content, createTime: game.seconds }
}

/** From somebody whom the player wants to hear. */
function residentLine(circle: Circle, player: Player, game: Game): Body | undefined {
  const around = membersOf(circle, game)
    .filter((member) => !hasBlocked(player, member))
    .filter((member) => isTalkative(member, game))
  // With counts of 4, 1 and 3 the resident with 1 speaks and then stands at 2, so the residents
  // take turns. If the filters leave nobody, the result is undefined and callers skip it.
  const [quietest] = around.sort((a, b) => circle.members[a.userID].actValue - circle.members[b.userID].actValue)
  return quietest && lineOf(circle, quietest, quietest.nextLine(), game)
}

/** The client counts a line as news only for a circle that it knows. */
export const onEvent: EventHandler = (player, { type }, game) => {
  if (type !== 'login') return
  // Comes before `circlesOf`, so that circles rejoined here are among those sent below.
  rejoinTownCircles(player, game)
  const circles = circlesOf(player, game)
  // The greetings are built before `circleRecord` runs, so they are already counted by then. They
  // are sent last, after the missed lines, because they are the newest.
  const greetings = circles.map((circle) => residentLine(circle, player, game))
  for (const circle of circles) game.push(player, 'msgSmallCircleEnter', circleRecord(circle, game))
  pushMissedLines(player, game, 'msgSmallCircleChat')
  for (const line of greetings) if (line) game.push(player, 'msgSmallCircleChat', line)
}

function asMember(answer: CircleAnswer): Answer {
  return (player, request, game) => {
    const circle = circleLedBy(game.findPlayer(request.circleID))
    // A circle that doesn't exist and one that the player isn't in get the same refusal.
    return circle && player.userID in circle.members ? answer(circle, player, request, game) : refuse('你不在这个小圈中')
  }
}

function asLeader(answer: CircleAnswer): Answer {
  return asMember((circle, player, request, game) => (circle.circleID === player.userID ? answer(circle, player, request, game) : refuse('只有圈主才能这样做')))
}

/**
 * Reaching the limit is enough: with a limit of 3, a player in 3 circles can neither found nor
 * join a fourth.
 */
const hasEnoughCircles = (player: Player, game: Game) => circlesOf(player, game).length >= constant('jionSmallCircleMaxNum')

function objectionToJoining(circle: Circle, player: Player, game: Game): Reply | undefined {
  if (player.userID in circle.members) return refuse('已经在这个小圈中了')
  if (isFull(circle, game)) return refuse('小圈人数已满')
  return hasEnoughCircles(player, game) ? refuse('加入的小圈已达上限') : undefined
}

const invitationBy = (leader: Player, createTime: number): Body => ({ ...cardOf(leader), circleID: leader.userID, createTime })

export const WispwoldArea: Answers = {
  getSmallCircleList: (player, _request, game) => ({ code: 0, list: circlesOf(player, game).map((circle) => circleRecord(circle, game)) }),

  getSmallCircleDetail: asMember((circle, _player, _request, game) => ({ code: 0, list: [circleRecord(circle, game)] })),

  getSmallCircleChangeList: asMember((circle) => ({ code: 0, data: circle.log })),

  createSmallCircle(player, _request, game) {
    // The better camp decides: stars of 3 and 12 are judged as 12. A player without a record in
    // this mode counts as 0.
    const { humanStar = 0, ghostStar = 0 } = player.userInfo.modeData[GameModeID.free] ?? {}
    const grade: Body | undefined = rowOf('star_2', constant('createCircleFreeLevel'))
    if (Math.max(humanStar, ghostStar) < grade?.rang[0]) return refuse(`任意阵营自由赛等级达到${grade?.name}，才能创建小圈哦`)
    if (circleLedBy(player)) return refuse('你已经创建了小圈')
    return hasEnoughCircles(player, game) ? refuse('加入的小圈已达上限') : { code: 0, data: circleRecord(createCircle(player, game), game) }
  },

  dissolutionSmallCircle: asLeader((circle, player, _request, game) => dissolveCircle(circle, player, game)),

  leaveSmallCircle: asMember((circle, player, _request, game) => {
    // The circle is found through its leader, so it can't go on without him. His way out is to
    // dissolve it.
    if (circle.circleID === player.userID) return refuse('圈主不能退出小圈')
    removeMember(circle, player, CIRCLE_CHANGE_TYPE.leave, game)
  }),

  kickSmallCircle: asLeader((circle, player, { beKickUserID }, game) => {
    // The leader himself is passed over, so he can't get round the rule of `leaveSmallCircle` by
    // kicking himself.
    const member = membersOf(circle, game).find((one) => one !== player && one.userID === beKickUserID)
    if (!member) return refuse('对方不在小圈中')
    removeMember(circle, member, CIRCLE_CHANGE_TYPE.kick, game)
  }),

  tipFlag: asMember((circle, player, { tipType }) => {
    circle.members[player.userID].tipFlag = tipType ? CircleTipType.tip : CircleTipType.noTip
  }),

  chat: asMember((circle, player, { content = '' }, game) => {
    const objection = objectionTo(player, content, game)
    if (objection) return objection
    // Both lines are built before the first is sent, and the player's is counted before a resident
    // is chosen. Without a willing resident only the player's line goes out.
    for (const line of [lineOf(circle, player, content, game), residentLine(circle, player, game)]) if (line) sayInCircle(circle, line, game)
    return undefined
  }),

  /** A resident who is there joins at once. */
  invite: asLeader((circle, player, { beInviteUserID }, game) => {
    const other = game.findPlayer(beInviteUserID)
    if (!other) return refuse('该玩家不存在')
    if (hasBlocked(other, player) || forbids(other, FRIENDINDEX.SMALLCIRCLEINVITE)) return refuse('对方不接受小圈邀请')
    // Checked here and again in `agreeInvite`, since the circle may fill up, or the invited player
    // reach his limit, in between.
    const objection = objectionToJoining(circle, other, game)
    if (objection) return objection
    if (other instanceof Resident) {
      if (!isAround(other, game)) return refuse('对方不在线')
      addMember(circle, other, game)
      return
    }
    // Kept by circle, so a repeated invitation only renews the time.
    invitationsOf(other)[circle.circleID] = game.seconds
    game.push(other, 'msgSmallCircleInvite', { code: 0, ...invitationBy(player, game.seconds) })
  }),

  getSmallCircleInviteList(player, _request, game) {
    const entries = Object.entries(invitationsOf(player)).flatMap(([circleID, createTime]) => {
      const leader = game.findPlayer(circleID)
      // An invitation whose leader no longer has a circle is left out of the list but not deleted.
      // The double brackets are needed because `flatMap` removes one level and
      // `Object.fromEntries` needs pairs.
      return leader && circleLedBy(leader) ? [[circleID, { [circleID]: invitationBy(leader, createTime) }]] : []
    })
    game.push(player, 'msgSmallCircleInviteList', { data: Object.fromEntries(entries) })
  },

  agreeInvite(player, { circleID }, game) {
    const circle = circleLedBy(game.findPlayer(circleID))
    // The request only names a circle; the stored invitation is what gives the right to join it.
    if (!circle || !(circle.circleID in invitationsOf(player))) return refuse('邀请已失效')
    const objection = objectionToJoining(circle, player, game)
    if (objection) return objection
    // Removed only after the objections, so a player who was refused because the circle was full
    // can try again later.
    delete invitationsOf(player)[circle.circleID]
    addMember(circle, player, game)
  },

  ignoreInvite(player, { circleID = '' }) {
    delete invitationsOf(player)[circleID]
  },

  ignoreAllInvite(player) {
    const invitations = invitationsOf(player)
    for (const circleID of Object.keys(invitations)) delete invitations[circleID]
  },
}
