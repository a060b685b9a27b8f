import { OpenTarnApi } from '#framework/host/OpenTarnApi'

export interface VoiceRoom {
  id: string | number
  token: string
}

/**
 * Brings the service to the room that is wanted last, one request at a time. Wishes overtake each other all the
 * time, and one that has been overtaken must not put the player into a room that he has left.
 */
export class RoomKeeper {
  private _wanted: VoiceRoom | null = null
  private _work: Promise<void> | null = null

  /** Whether the player is in a room and not on the way out of it. */
  get isSettled(): boolean {
    return !this._work && OpenTarnApi.IsRoomEntered()
  }

  /** null: none. Resolves when the service has answered to the latest wish, with whatever result. */
  want(room: VoiceRoom | null): Promise<void> {
    this._wanted = room
    this._work ??= this._follow()
    return this._work
  }

  wants(room: VoiceRoom): boolean {
    return this._wanted === room
  }

  private async _follow(): Promise<void> {
    let served: VoiceRoom | null
    do {
      await OpenTarnApi.leaveChannel().catch(console.error)
      served = this._wanted
      if (served) await OpenTarnApi.joinChannel(served.id, served.token).catch(console.error)
    } while (served !== this._wanted)
    this._work = null
  }
}
