/** The interface of the voice service that a page may provide as `WebGMEAPI`. */
export type VoiceEventName =
  | 'ITMG_MAIN_EVENT_TYPE_ENTER_ROOM'
  | 'ITMG_MAIN_EVENT_TYPE_EXIT_ROOM'
  | 'ITMG_MAIN_EVENT_TYPE_MICROPHONE_ENABLE_RESULT'
  | 'ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_IN'
  | 'ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_OUT'

export interface WebVoice {
  Init(document: unknown, appId: string, userId: string): void
  SetTMGDelegate(fn: (event: number, data: unknown) => void): void
  EnterRoom(roomId: string, roomType: number, token: string): void
  ExitRoom(): void
  EnableMic(on: boolean): void
  SetMicVolume(volume: number): void
  EnableSpeaker(on: boolean): void
  readonly event: Record<VoiceEventName, number>
}

/** The static member `Param` of the service's class. */
export interface WebVoiceParam {
  isInRoom: boolean
  localStream_: VoiceStream | null
  trtc?: { checkSystemRequirements(): Promise<boolean> }
}

export interface VoiceStream {
  getUserId(): string
  /** 0 to 1. */
  getAudioLevel(): number
}
