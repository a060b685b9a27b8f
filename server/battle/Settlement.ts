import { BATTLE_STATUS, GameModeID, RoleType } from '#common/define/Enums'
import type { IBattleSettlement, SettlementUser } from '#common/define/settlement'
import { BattleResult } from '#common/define/settlement'
import { TypeDefine } from '#common/define/TypeDefine'
import type { Body } from '#server/answers'
import { bookBattle, logBattle } from '#server/battle/booking'
import type { Match } from '#server/battle/Match'
import { scoreOf } from '#server/battle/modes/Mode'
import { least } from '#server/battle/points'
import { isPractice, isTeamBattle } from '#server/battle/seating'
import type { Seat } from '#server/battle/state'
import { featTitles } from '#server/battle/titles'
import { updateUser } from '#server/belongings'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { Resident } from '#server/residents'
import { noteRescues } from '#server/social/ties'

enum Presence {
  InPlay = 1,
  Out,
}

/** The tabs of the combat log. */
enum LogLabel {
  Standard = 1,
  Other,
}

/** The results of a match, in the client's format. */
export class Settlement {
  /** What the match has changed for those whose result is decided, for their own records. */
  private readonly booked = new Map<Seat, Body>()

  /** `game` may be missing for matches of bots, which change no player. */
  constructor(
    private readonly match: Match,
    private readonly game?: Game,
  ) {}

  /** The record for spectators. Before the end it has the present state of the match. */
  record(): IBattleSettlement {
    const { plan, outcome, frameId, seats, mode, boxes } = this.match
    return {
      frameId,
      battleStatus: outcome ? BATTLE_STATUS.ENDED : BATTLE_STATUS.RUNNING,
      battleType: plan.battleType,
      videoID: plan.battleID,
      achievementAddInfo: {},
      teamResult: outcome?.teamResult ?? {},
      teamRank: plan.battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND ? { ...mode.teamRank } : undefined,
      completeSafes: boxes.fullCoffers.map(({ uid }) => uid),
      userData: Object.fromEntries(seats.map((seat) => [seat.userID, this.entryOf(seat)])),
      settlementData: {},
    }
  }

  /** The player's own record. Called once for each person, when he leaves the battle. His account changes now, or at the end if his result is still open. */
  settle(player: Player, seat: Seat): IBattleSettlement {
    const { plan, outcome, mode } = this.match
    Object.assign(
      player.part('lastBattle', () => ({})),
      { id: plan.battleID, label: labelOf(plan.mode) },
    )
    const isOpen = !outcome && !seat.hasFled && !mode.teamRank[seat.camp]
    const own = this.booked.get(seat) ?? this.book(player, seat, !isOpen)
    return { ...this.record(), ...own, settlementUserID: outcome ? undefined : seat.userID }
  }

  /** At the end, before anybody gets his results, because these name the grades that all have now: also for those who left while their result was open. */
  bookAll(): void {
    for (const seat of this.match.seats) if (!seat.isBot && !this.booked.has(seat)) this.book(this.game!.findPlayer(seat.userID)!, seat)
  }

  /** Changes the player's account by the result, unless nothing is to count yet. */
  private book(player: Player, seat: Seat, isDecided = true): Body {
    const { plan } = this.match
    const result = this.resultOf(seat)
    const counts = isDecided && this.counts(result)
    const booked = bookBattle(player, { plan, seat, result, score: scoreOf(seat), counts }, this.game!)
    if (counts) this.bookTitles(player, seat)
    if (isDecided) this.booked.set(seat, booked)
    return booked
  }

  private counts(result: BattleResult): boolean {
    const { mode, battleType } = this.match.plan
    return mode !== GameModeID.customRoom && !isPractice(battleType) && result !== BattleResult.CALLED_OFF
  }

  /** At the end: whom residents have helped up. A person's own result reports that. */
  noteResidentsRescues(): void {
    for (const seat of this.match.seats) {
      const player = this.game!.findPlayer(seat.userID)
      if (player instanceof Resident && this.counts(this.resultOf(seat))) noteRescues(player, seat.rescues, this.game!)
    }
  }

  private bookTitles(player: Player, seat: Seat): void {
    const { titleList = [] } = this.entryOf(seat)
    const battleTitles = { ...player.userInfo.battleTitles }
    for (const { id } of titleList) battleTitles[id] = (battleTitles[id] ?? 0) + 1
    if (titleList.length > 0) updateUser(player, { battleTitles }, this.game!)
  }

  /** At the end, for all persons: also for those who have left. */
  log(): void {
    const { plan, seats, startTime } = this.match
    if (isPractice(plan.battleType) || !startTime) return
    for (const { userID } of seats.filter(({ isBot }) => !isBot)) logBattle(this.game!.findPlayer(userID)!, this.logEntry())
  }

  logEntry(): Body {
    const { plan, seats, startTime, outcome } = this.match
    const users = seats.map((seat) => {
      const { userID, roleID, mode, camp, result, rankID, titleList } = this.entryOf(seat)
      const teamResult = isTeamBattle(plan.battleType) ? this.resultOf({ ...seat, hasFled: false }) : outcome?.teamResult[seat.roleType]
      return { userID, roleID, mode, camp, status: Presence.Out, result, teamResult, rankID, titleList }
    })
    const times = { startTime: Math.floor(startTime / 1000), endTime: Math.floor(this.match.toServerTime() / 1000) }
    return { id: plan.battleID, videoID: plan.battleID, mode: plan.mode, label: labelOf(plan.mode), ...times, misc: { users } }
  }

  /** A player who leaves before the end has lost, even if his side wins. */
  private resultOf({ userID, hasFled }: Seat): BattleResult {
    const { outcome } = this.match
    if (hasFled) return BattleResult.FLED
    if (outcome?.teamResult[RoleType.HUMAN] === BattleResult.CALLED_OFF) return BattleResult.CALLED_OFF
    return outcome?.winners.some((winner) => winner.userID === userID) ? BattleResult.WON : BattleResult.LOST
  }

  private entryOf(seat: Seat): SettlementUser {
    const { plan, mode, outcome } = this.match
    const { userName, sex, avatar, headFrameID, backgroundFrameID, noble, useTitle, displayType, aiLevel = 0 } = seat.card
    const userInfo = this.game?.findPlayer(seat.userID)?.userInfo
    // Custom rooms call computer players by their level.
    const botLevel = plan.mode === GameModeID.customRoom && seat.isBot ? seat.botLevel : undefined
    const contenders = outcome?.winners.filter((winner) => !winner.hasFled && winner !== outcome.escape?.seat) ?? []
    const isMvp = seat === least(contenders, (winner) => -scoreOf(winner))
    const feats = outcome && !seat.hasFled ? featTitles(seat, this.match.seats) : []
    return {
      userName,
      sex,
      avatar,
      headFrameID,
      backgroundFrameID,
      noble,
      useTitle,
      displayType,
      modeData: userInfo?.modeData ?? seat.card.modeData,
      aiLevel: botLevel ?? aiLevel,
      userID: seat.userID,
      level: userInfo?.roleData[seat.roleId]?.level ?? 1,
      roleID: seat.roleId,
      skinId: seat.skinId,
      camp: seat.camp,
      roleType: seat.roleType,
      fiveElemId: seat.element,
      mode: plan.mode,
      result: this.resultOf(seat),
      status: seat.overTime === null ? Presence.InPlay : Presence.Out,
      overTime: seat.overTime ?? 0,
      evaluate: seat.evaluate,
      titleList: [...(isMvp ? [{ id: mode.mvpTitle(seat), cnt: scoreOf(seat) }] : []), ...feats],
      combatLogLabel: labelOf(plan.mode),
      openEscapeDoor: outcome?.escape?.seat === seat ? outcome.escape.doorUid : undefined,
      ...mode.summaryOf(seat),
    }
  }
}

function labelOf(mode: number): LogLabel {
  return mode === GameModeID.match5v1 || mode === GameModeID.free ? LogLabel.Standard : LogLabel.Other
}
