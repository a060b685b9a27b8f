import { FUNCTION_SWITCH, MicroStatus, VoiceType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { MVCMgr } from '#framework/MVCMgr'
import { isSwitchedOff, showIfSwitchedOff } from '#framework/ui/featureSwitches'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { Toasts } from '#framework/ui/Toasts'
import type { FuiButton } from '#platform/ui/FuiButton'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import type { VoiceUserStatus } from '#services/voice/records'
import { MatchHandler } from '#session/handlers/MatchHandler'
import { selectPage } from '#widgets/selectPage'

const toggled = (status: number) => (status === MicroStatus.Mute ? MicroStatus.Camp : MicroStatus.Mute)
const showMuted = (button: FuiButton, isMuted: boolean) => selectPage(button, 'mute', isMuted)

/** The buttons of speaker and microphone. They change only when the server has confirmed the tap. */
export class RoomVoice {
  private readonly voice = AgoraReMgr.instance
  /** What the player has asked for and the server hasn't confirmed yet. His next tap takes that back. */
  private readonly wished = new Map<VoiceType, MicroStatus>()

  constructor(
    private readonly speaker: FuiButton,
    private readonly microphone: FuiButton,
  ) {
    speaker.onClick(this.onSpeaker, this)
    microphone.onClick(() => void this.onMicrophone())
  }

  set visible(on: boolean) {
    this.speaker.visible = on
    this.microphone.visible = on
  }

  /** For another room, also if the confirmation has missed the player because he had left the last one. */
  reset(): void {
    this.wished.clear()
    showMuted(this.speaker, false)
    showMuted(this.microphone, true)
  }

  /** `isInited`: uses the player's last choice, because the room's data may not contain it yet. */
  updateMicroRadioStatus(isInited = false): void {
    const { voice } = this
    if (isSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)) this.muteBoth()
    const own = isInited ? { radioStatus: voice.selfRadioStatus, microStatus: voice.selfMicroStatus } : voice.getMyVoiceData()
    if (!own?.radioStatus || !own.microStatus) return
    if (this.wished.get(VoiceType.Radio) === own.radioStatus) this.wished.delete(VoiceType.Radio)
    if (this.wished.get(VoiceType.Micro) === own.microStatus) this.wished.delete(VoiceType.Micro)
    showMuted(this.speaker, own.radioStatus <= MicroStatus.Mute)
    showMuted(this.microphone, own.microStatus <= MicroStatus.Mute)
  }

  /** Also for who comes back from the lobby: a battle that he has watched there has taken him out of the channel. */
  async rejoin(): Promise<void> {
    if (!this.voice.getMyVoiceData()) await MVCMgr.roomProxy.initAgora()
  }

  /** The operators have switched the voice of rooms off or on again. */
  async switched(isOff: boolean): Promise<void> {
    if (!isOff) return this.rejoin()
    await this.voice.leaveChannel()
    this.muteBoth()
    if (!this.speaker.isDisposed) this.updateMicroRadioStatus(true)
  }

  gagged(): void {
    if (!GlobalValue.userInfo.checkGagSpeak()) return
    this.ask(VoiceType.Micro, MicroStatus.Mute)
    this.updateMicroRadioStatus(true)
  }

  private muteBoth(): void {
    this.voice.selfRadioStatus = MicroStatus.Mute
    this.voice.selfMicroStatus = MicroStatus.Mute
  }

  private recordFor(button: FuiButton): VoiceUserStatus | null {
    if (!showIfSwitchedOff(FUNCTION_SWITCH.ROOM_VOICE)) return this.voice.getMyVoiceData()
    showMuted(button, true)
    return null
  }

  private onSpeaker(): void {
    const own = this.recordFor(this.speaker)
    if (own) this.ask(VoiceType.Radio, toggled(this.wished.get(VoiceType.Radio) ?? own.radioStatus))
  }

  private ask(kind: VoiceType, status: MicroStatus): void {
    this.wished.set(kind, status)
    MatchHandler.instance.changeVoiceStatus(kind, status, ({ code }) => {
      if (code) this.wished.delete(kind)
    })
  }

  private async onMicrophone(): Promise<void> {
    const own = this.recordFor(this.microphone)
    if (!own) return
    const wanted = toggled(this.wished.get(VoiceType.Micro) ?? own.microStatus)
    if (wanted !== MicroStatus.Mute && !(await this.voice.checkAndRequestPermission())) return
    if (wanted !== MicroStatus.Mute && own.radioStatus === MicroStatus.Mute) Toasts.show('请先点击小喇叭按钮开启语音聊天')
    else if (!OpenTarnApi.IsRoomEntered()) Toasts.show('操作太频繁, 请稍后再试')
    else if (GameTextTipsMgr.getInstance().checkGagSpeak()) showMuted(this.microphone, true)
    else {
      this.ask(VoiceType.Micro, wanted)
      OpenTarnApi.webUserMedia()
    }
  }
}
