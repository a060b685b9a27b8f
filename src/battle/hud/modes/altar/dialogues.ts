/** The dialogues with the ghost boy and the old man, who may appear after an offering. */
import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Tagged } from '#platform/ui/text/Tagged'

function closePopup(): void {
  hudBus().dispatchEvent(CombatDefine.EVT_CLOSE_GONG_STATION)
}

/** An answer is always sent to the server: a dialogue that is disposed without one sends a default. */
export abstract class TimedDialog extends FuiComponent {
  gongStationEntity: CoreEntity | null = null
  private userOption = false
  private remainTime = 10_000
  private remainTimeInt = 10

  override onConstruct(): void {
    super.onConstruct()
    for (const option of [0, 1, 2]) this.findChild(`btn${option}`)?.node.on('touch-start', () => this.choose(option))
  }

  setRemainTime(ms: number): void {
    this.remainTime = ms
    const seconds = Math.ceil(ms / 1000)
    if (ms <= 0) closePopup()
    else if (seconds !== this.remainTimeInt) this.getChild('txtTime').text = `${seconds}s`
    this.remainTimeInt = seconds
  }

  onEscUpdate(elapsed: number): void {
    this.setRemainTime(this.remainTime - elapsed)
  }

  override dispose(): void {
    if (!this.userOption && this.gongStationEntity && !CombatApi.scope.closed) this.sendDefaultAnswer(this.gongStationEntity)
    this.gongStationEntity = null
    super.dispose()
  }

  protected choose(option: number): void {
    if (this.userOption || !this.gongStationEntity) return
    this.userOption = true
    CombatApi.link.elements.dialogue(this.gongStationEntity, option, () => (this.userOption = false))
  }

  protected abstract sendDefaultAnswer(altar: CoreEntity): void
}

/** The ghost boy asks the player to play with him. */
export class DoubleOptionDialog extends TimedDialog {
  protected override choose(option: number): void {
    super.choose(option)
    closePopup()
  }

  protected sendDefaultAnswer(altar: CoreEntity): void {
    CombatApi.link.elements.dialogue(altar, 0)
  }
}

/** The old man answers one of three questions, on the popup's next page. */
export class MultOptionDialog extends TimedDialog {
  setTitle(questions: readonly Tagged[]): void {
    for (const option of [0, 1, 2]) this.getChild(`btn${option}`).text = questions[option]
  }

  protected sendDefaultAnswer(altar: CoreEntity): void {
    CombatApi.link.elements.cancelDialogue(altar)
  }
}

bindToBattleUi(DoubleOptionDialog, BATTLE_UI, 'DoubleOptionDialog')
bindToBattleUi(MultOptionDialog, BATTLE_UI, 'MultOptionDialog')
