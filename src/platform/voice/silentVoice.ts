import { timers } from '#platform/engine/time'
import { globals } from '#platform/util/globals'
import type { VoiceEventName, WebVoice, WebVoiceParam } from '#platform/voice/WebVoice'

type Delegate = (event: number, data: unknown) => void

/** A voice service without sound. It answers each enter and exit once, as the real one does, even outside of rooms. */
class SilentVoice implements WebVoice {
  static readonly Param: WebVoiceParam = {
    isInRoom: false,
    localStream_: null,
    trtc: { checkSystemRequirements: async () => true },
  }

  readonly event: Record<VoiceEventName, number> = {
    ITMG_MAIN_EVENT_TYPE_ENTER_ROOM: 1,
    ITMG_MAIN_EVENT_TYPE_EXIT_ROOM: 2,
    ITMG_MAIN_EVENT_TYPE_MICROPHONE_ENABLE_RESULT: 3,
    ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_IN: 4,
    ITMG_MAIN_EVENT_TYPE_REMOTESTREAM_OUT: 5,
  }
  private delegate: Delegate | null = null

  Init(): void {}

  SetTMGDelegate(fn: Delegate): void {
    this.delegate = fn
  }

  EnterRoom(): void {
    SilentVoice.Param.isInRoom = true
    this.answer('ITMG_MAIN_EVENT_TYPE_ENTER_ROOM', 0)
  }

  ExitRoom(): void {
    SilentVoice.Param.isInRoom = false
    this.answer('ITMG_MAIN_EVENT_TYPE_EXIT_ROOM', 0)
  }

  /** The service reports 1 for "on" and 0 for "off". */
  EnableMic(on: boolean): void {
    this.answer('ITMG_MAIN_EVENT_TYPE_MICROPHONE_ENABLE_RESULT', on ? 1 : 0)
  }

  SetMicVolume(): void {}

  EnableSpeaker(): void {}

  private answer(name: VoiceEventName, errorCode: number): void {
    timers.once(() => this.delegate?.(this.event[name], { errorCode }))
  }
}

/** Installs it if the page provides no voice service, so that the game needn't distinguish. */
export function installSilentVoice(): void {
  if (!globals.lookup('WebGMEAPI')) globals.publish('WebGMEAPI', SilentVoice)
}
