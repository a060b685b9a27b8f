import { OpenTarnApi } from '#framework/host/OpenTarnApi'

export interface VoiceRoom {
  id: string | number
  token: string
}

/**
 * Brings the voice service to the room that was asked for last, with one request at a time. The service is slow and the player may have left
 * a room again before he has joined it, so only the last room counts.
 */
export class RoomSwitcher {
  private target: VoiceRoom | null = null
  private switching: Promise<void> | null = null

  /** Whether the player is in a room and isn't leaving it. */
  get isSettled(): boolean {
    return !this.switching && OpenTarnApi.IsRoomEntered()
  }

  /** null: leaves the room. Resolves when the service has answered to the latest call, even if it failed. */
  switchTo(room: VoiceRoom | null): Promise<void> {
    this.target = room
    this.switching ??= this.run()
    return this.switching
  }

  isTarget(room: VoiceRoom): boolean {
    return this.target === room
  }

  private async run(): Promise<void> {
    let joined: VoiceRoom | null
    do {
      await OpenTarnApi.leaveChannel().catch(console.error)
      joined = this.target
      if (joined) await OpenTarnApi.joinChannel(joined.id, joined.token).catch(console.error)
    } while (joined !== this.target)
    this.switching = null
  }
}
