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
  private wanted: VoiceRoom | null = null
  private work: Promise<void> | null = null

  /** Whether the player is in a room and not on the way out of it. */
  get isSettled(): boolean {
    return !this.work && OpenTarnApi.IsRoomEntered()
  }

  /** null: none. Resolves when the service has answered to the latest wish, with whatever result. */
  want(room: VoiceRoom | null): Promise<void> {
    this.wanted = room
    this.work ??= this.follow()
    return this.work
  }

  wants(room: VoiceRoom): boolean {
    return this.wanted === room
  }

  private async follow(): Promise<void> {
    let served: VoiceRoom | null
    do {
      await OpenTarnApi.leaveChannel().catch(console.error)
      served = this.wanted
      if (served) await OpenTarnApi.joinChannel(served.id, served.token).catch(console.error)
    } while (served !== this.wanted)
    this.work = null
  }
}
