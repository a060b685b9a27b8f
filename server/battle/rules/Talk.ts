import { BattleBarrageType, BattleChatChannel, BattleLikeType, CustomizeType, clientCommHandleOperEnums } from '#common/define/Enums'
import { STICKER_MOMENTS } from '#content/tables/rows/stickerAutoUse'
import type { Point } from '#server/battle/points'
import type { Refusal } from '#server/battle/refusals'
import { GARBLED, NO_SUCH } from '#server/battle/refusals'
import { Rule } from '#server/battle/rules/Rule'
import type { Hero, Seat, Timer } from '#server/battle/state'
import { RECORD } from '#server/battle/state'
import type { Request } from '#server/requests'
import { rowOf } from '#server/tables'

const CHANNELS = [BattleChatChannel.Camp, BattleChatChannel.Entire, BattleChatChannel.Audience]
const WARNING = { durationTime: 2500, type: 1 }

/** Messages between players, and marks that a camp sees on its minimaps. */
export class Talk extends Rule {
  /** By camp and hero uid. */
  private readonly reveals = new Map<string, Timer>()

  /** By seat: who has liked it last. A reply to a like names only its own sender. */
  private readonly unanswered = new Map<Seat, Seat>()

  /** The line is sent to everybody: clients drop those of the other camp, unless a disguise lets them through. */
  say({ userID, card }: Pick<Seat, 'userID' | 'card'>, { channel: hearers, type, desc }: Request): Refusal {
    const channel = Number(hearers)
    if (!CHANNELS.includes(channel) || !desc) return GARBLED
    this.match.push('BATTLE_BRO_CHANNEL', { channel, type, barrageType: BattleBarrageType.BARRAGE, userID, userName: card.userName, desc })
  }

  signal({ camp }: Seat, { index = 0, type, x, y }: Request): Refusal {
    if (type === undefined || x === undefined || y === undefined) return GARBLED
    this.match.push('BATTLE_BRO_MINIMAP', { index, type, camp, x, y }, this.match.campOf(camp))
  }

  /** Only one that the player has put into his slots. In a hunt he plays both sides, and his chat offers the stickers of either. */
  showSticker({ userID, card }: Seat, { customizeID = 0 }: Request): Refusal {
    const sides = Object.values<object>(card.useCustomize?.[CustomizeType.sticker] ?? {})
    if (!rowOf('sticker', customizeID) || !sides.some((slots) => Object.values(slots).includes(customizeID))) return NO_SUCH
    this.match.push('BATTLE_BRO_STICKER', { userID, stickerId: customizeID })
  }

  /** Sends the sticker that the player has chosen for this moment. */
  showStickerFor({ userID, roleType, card }: Seat, moment: string): void {
    const id = STICKER_MOMENTS[moment as keyof typeof STICKER_MOMENTS]
    const stickerId = id && card.useCustomize?.[CustomizeType.sticker]?.[roleType]?.[id]
    if (stickerId) this.match.push('BATTLE_BRO_STICKER', { userID, stickerId })
  }

  like(seat: Seat, { userID, likeType = BattleLikeType.LIKE }: Request): Refusal {
    const isReply = likeType === BattleLikeType.REPLY_LIKE
    const liked = isReply ? this.unanswered.get(seat) : this.match.seatOf(userID)
    if (!liked || liked === seat || !BattleLikeType[likeType]) return NO_SUCH
    if (!isReply) liked.likes++
    this.match.push('BATTLE_BRO_BEHAVIOR_LIKE', { userID: seat.userID, likeUserID: liked.userID, likeType, likeCnt: liked.likes, index: 0, sex: seat.card.sex })
    if (isReply) this.unanswered.delete(seat)
    else this.unanswered.set(liked, seat)
  }

  offerLike({ userID }: Seat, likeType: BattleLikeType, to: readonly Seat[]): void {
    this.match.push('BATTLE_BRO_OPEN_BEHAVIOR_LIKE', { userID, likeType }, to)
  }

  learnElement(seat: Seat, { userID = '' }: Request): Refusal {
    if (!this.match.seatOf(userID)) return NO_SUCH
    if (seat.knownUsers.includes(userID)) return
    seat.knownUsers.push(userID)
    this.match.push('BATTLE_USER_ATTRIB_UPDATE', { userID: seat.userID, knowFiveElemIdUserList: [...seat.knownUsers] })
  }

  // --- voice

  setVoice({ userID, voice }: Seat, { voiceType, status }: Request): Refusal {
    if (!voiceType || status === undefined) return GARBLED
    voice[`${voiceType}Status`] = status
    this.match.push('MSG_VOICE_STATUS_CHANGE', { userID, voiceType, status })
  }

  shield({ userID, voice }: Seat, { shieldUserID = '', flag }: Request): Refusal {
    if (!this.match.seatOf(shieldUserID)) return NO_SUCH
    voice.shieldList = [...voice.shieldList.filter((other) => other !== shieldUserID), ...(flag ? [shieldUserID] : [])]
    this.match.push('MSG_VOICE_SHIELDLIST_CHANGE', { userID, shieldList: voice.shieldList })
  }

  // --- what is only written into the record, for those who watch it

  noteSpeech({ userID }: Seat, { oper }: Request): Refusal {
    if (oper !== clientCommHandleOperEnums.speak) return GARBLED
    this.match.push('BATTLE_BRO_CLIENT_HANDLE', { oper, userID }, [RECORD])
  }

  notePing(seat: Seat, { ping, frameID = this.match.frameId, color = 0 }: Request): void {
    const isFirstPerson = seat === this.match.seats.find(({ isBot }) => !isBot)
    if (isFirstPerson && ping !== undefined) this.match.push('BATTLE_BRO_USER_PING', { ping, frameID, color }, [RECORD])
  }

  // --- from the rules

  /** Shows a mark on the camp's minimaps, and tells its bots. */
  warn(camp: number, pos: Point): void {
    this.match.push('BATTLE_BRO_MINIMAP_WARN', { pos, ...WARNING }, this.match.campOf(camp))
    this.match.bots.report(camp, pos)
  }

  reveal(hero: Hero, camp: number, time: number): void {
    const key = `${camp} ${hero.uid}`
    const to = this.match.campOf(camp)
    this.match.push('BATTLE_BRO_MINIMAP_SHOW_HERO', { showUid: hero.uid, endTime: this.match.toServerTime() + time }, to)
    this.warn(camp, hero.pos)
    this.reveals.get(key)?.cancel()
    const hide = () => this.match.push('BATTLE_BRO_MINIMAP_UNSHOW_HERO', { showUid: hero.uid }, to)
    this.reveals.set(key, this.match.after(time, hide))
  }
}
