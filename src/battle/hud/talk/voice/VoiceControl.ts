import { CombatApi } from '#battle/context/CombatApi'
import { BattleMicroRadioBtn } from '#battle/hud/talk/voice/BattleMicroRadioBtn'
import { MicroStatus, VoiceType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { Toasts } from '#framework/ui/Toasts'
import type { TimerId } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { TextValue } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { AgoraReMgr } from '#services/voice/AgoraReMgr'
import { selectPage } from '#widgets/selectPage'

/** `name` begins the names of its children and controllers. */
const KINDS = {
  [VoiceType.Micro]: {
    name: 'micro',
    field: 'microStatus',
    muted: '麦克风已关闭',
    channels: { [MicroStatus.Team]: '队伍发言', [MicroStatus.Camp]: '阵营发言', [MicroStatus.All]: '全场发言' },
    turnedOn: '开启麦克风，同阵营队友可以听到你的说话声音',
    turnedOff: '关闭麦克风，你的说话声音将不会被其他人听到',
  },
  [VoiceType.Radio]: {
    name: 'radio',
    field: 'radioStatus',
    muted: '扬声器已关闭',
    channels: { [MicroStatus.Team]: '队伍收听', [MicroStatus.Camp]: '阵营收听', [MicroStatus.All]: '全场收听' },
    turnedOn: '开启扬声器，你可以听到同阵营队友的说话声音',
    turnedOff: '关闭扬声器，你无法听到同阵营队友的说话声音',
  },
} as const

const OFFERED = [MicroStatus.Camp, MicroStatus.Mute]
const OPTION_WIDTH = 55
const TIP_MS = 2000
const TIP = { size: 16, frame: '#95C0D3', channel: '#C69441' }

/** The microphone or the speaker: its button, its list of options and its tip. */
export class VoiceControl {
  readonly button: BattleMicroRadioBtn
  private readonly kind: (typeof KINDS)[VoiceType]
  private readonly list: FuiList
  private options: MicroStatus[] = []
  private tipTimer: TimerId = 0

  constructor(
    private readonly host: FuiComponent,
    type: VoiceType,
  ) {
    this.kind = KINDS[type]
    this.button = host.getChild(`${this.kind.name}Btn`)
    this.button.setType(type)
    this.button.setChangeEnable(false)
    this.list = host.getChild(`${this.kind.name}List`)
    this.list.itemRenderer = (index, row) => (row as BattleMicroRadioBtn).setData(type, this.options[index])
  }

  /** In the player's voice record, if he has one. */
  get status(): MicroStatus | 0 | undefined {
    return AgoraReMgr.instance.getMyVoiceData()?.[this.kind.field]
  }

  /** Closes the list too. */
  show(status: MicroStatus | 0): void {
    this.button.updateState(status)
    this.listPage.selectedIndex = 0
  }

  toggleList(): void {
    const page = this.listPage
    if (page.selectedIndex === 0) {
      const { status } = this
      this.options = status === undefined ? [] : OFFERED.filter((option) => option !== status)
      this.list.numItems = this.options.length
      this.list.width = OPTION_WIDTH * this.options.length
    }
    page.selectedIndex = 1 - page.selectedIndex
  }

  announce(status: MicroStatus | 0): void {
    const tip = `${this.kind.name}Tip`
    this.host.getChild<FuiComponent>(tip).getChild('msgTxt').text = this.tipFor(status)
    selectPage(this.host, tip, 1)
    CombatApi.scope.cancel(this.tipTimer)
    this.tipTimer = CombatApi.scope.once(() => selectPage(this.host, tip, 0), TIP_MS)
    if (BattleMicroRadioBtn.clickStatusFlag) Toasts.show(status === MicroStatus.Mute ? this.kind.turnedOff : this.kind.turnedOn)
    BattleMicroRadioBtn.clickStatusFlag = false
  }

  private get listPage() {
    return this.host.getController(`${this.kind.name}State`)
  }

  private tipFor(status: MicroStatus | 0): TextValue {
    if (status === MicroStatus.Mute) return this.kind.muted
    const styled = (words: string, color: string) => StringUtil.toUbbHEX(words, color, TIP.size)
    return tagged`${styled('切换', TIP.frame)}${status ? styled(this.kind.channels[status], TIP.channel) : ''}${styled('频道', TIP.frame)}`
  }
}
