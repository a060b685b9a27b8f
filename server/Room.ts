import { GameModeID, RoomPauseStatus, RoomState } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import type { MemberRecord, RoomInfo, RoomUpdate } from '#models/vo/rooms'
import type { Body } from '#server/answers'
import { modeFor } from '#server/battle/seating'
import { cardOf } from '#server/cards'
import type { Game } from '#server/Game'
import type { Player } from '#server/Player'
import { rows } from '#server/tables'

/** A team room. Its members are told of everything that happens in it. */
export class Room {
  readonly members = new Map<Player, MemberRecord>()
  private readonly createTime: number
  private readonly changes: RoomUpdate = {}

  /** `wish`: what its creator has asked for. */
  constructor(
    readonly roomID: number,
    readonly wish: Body,
    private readonly game: Game,
  ) {
    this.createTime = game.seconds
  }

  /** Who has been here longest. */
  get owner(): Player {
    return [...this.members.keys()][0]
  }

  get isFull(): boolean {
    const { mode, camp } = this.wish
    const { humanNum = 0, ghostNum = 0 } = rows('mode').find((row) => row.id === mode) ?? {}
    const ofCamp = [0, humanNum, ghostNum][camp]
    return this.members.size >= (mode === GameModeID.customRoom ? humanNum + ghostNum : ofCamp)
  }

  get info(): RoomInfo {
    const { camp, mode, battleType = TypeDefine.BATTLE_TYPE_NORMAL, clientData } = this.wish
    const { roomID, createTime } = this
    const room = { roomID, ownerUserID: this.owner.userID, roomStatus: 1, voiceID: `room${roomID}`, createTime, isHumanNewPlayerAIRoom: false }
    return { ...room, ...this.changes, camp, mode: modeFor({ mode, battleType }), battleType, clientData, userArr: [...this.members.values()] }
  }

  tell(push: string, body: Body): void {
    for (const player of this.members.keys()) this.game.push(player, push, body)
  }

  change(fields: RoomUpdate): void {
    Object.assign(this.changes, fields)
    this.tell('updateRoomInfo', fields)
  }

  /** On the first free seat, with the role that is asked for or else the one played last. */
  enter(player: Player, { role, skin, microphone, loudspeaker }: Body): void {
    const { camp } = this.wish
    const { userID, useRole, roleData } = player.userInfo
    const { roleID, skinID } = role ? { roleID: role, skinID: skin } : (useRole[camp] ?? {})
    const taken = [...this.members.values()].map((member) => member.pos)
    let pos = 1
    while (taken.includes(pos)) pos++
    const seat = { roomID: this.roomID, camp, pos, status: RoomState.noReady, pauseStatus: RoomPauseStatus.inRoom }
    const voice = { microphoneStatus: microphone, loudspeakerStatus: loudspeaker }
    const userInfo = { ...cardOf(player), userID, ...seat, ...voice, roleID, skinID, roleInfo: roleData[roleID] }
    this.tell('enterGameSeats', { userInfo })
    this.members.set(player, userInfo)
    this.game.push(player, 'enterRoom', {})
  }

  /** Those who stay are told. */
  leave(player: Player): void {
    const wasOwner = player === this.owner
    this.members.delete(player)
    this.tell('leaveRoom', { userID: player.userID })
    if (wasOwner && this.members.size > 0) this.tell('roomOwnerInfo', { userID: this.owner.userID })
  }

  update(player: Player, fields: Partial<MemberRecord>): void {
    Object.assign(this.members.get(player) ?? {}, fields)
  }
}
