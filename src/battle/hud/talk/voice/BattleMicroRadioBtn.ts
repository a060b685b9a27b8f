import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { MicroStatus } from '#common/define/Enums'
import { VoiceType } from '#common/define/Enums'
import { GameTextTipsMgr } from '#framework/ui/GameTextTipsMgr'
import { UIButton } from '#framework/ui/UIButton'
import { selectPage } from '#widgets/selectPage'

/** Shows a status of microphone or speaker. As an option of a list it asks the server for that status. */
export class BattleMicroRadioBtn extends UIButton {
  /** True after the player has asked for a change. The next change is then explained to him. */
  static clickStatusFlag = false

  private type = VoiceType.Micro
  private _status: MicroStatus | 0 = 0
  private canChange = true

  override onConstruct(): void {
    super.onConstruct()
    this.onClick(this.choose, this)
  }

  get status(): MicroStatus | 0 {
    return this._status
  }

  setData(type: VoiceType, status: MicroStatus | 0): void {
    this.setType(type)
    this.updateState(status)
    this.setChangeEnable(true)
  }

  setType(type: VoiceType): void {
    this.type = type
    selectPage(this, 'type', type)
  }

  updateState(status: MicroStatus | 0): void {
    this._status = status
    selectPage(this, 'state', status)
  }

  setChangeEnable(canChange: boolean): void {
    this.canChange = canChange
  }

  private choose(): void {
    if (!this.canChange || GameTextTipsMgr.getInstance().checkGagSpeak()) return
    BattleMicroRadioBtn.clickStatusFlag = true
    CombatApi.link.requests.changeVoiceStatus(this.type, this._status)
  }
}

bindToBattleChild(BattleMicroRadioBtn, 'UISkin', 'microBtn', 'radioBtn', 'microList', 'radioList')
