import { LogId } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { OwnedWindow } from '#framework/module/OwnedWindow'
import type { WindowFrame } from '#framework/module/WindowFrame'
import { CMD } from '#net/CMD'
import { tagged } from '#platform/ui/text/Tagged'

/** Asks before roles are sent to their training. */
export class CostTrainingTicketWindow extends OwnedWindow {
  private answered: ((starts: boolean) => void) | null = null

  constructor() {
    super(UIDefine.commui, 'CostTrainingTicketWindow')
    this.adaptScreen = true
    this.createContent(null, false)
    const frame = this.getComponent<WindowFrame>('winFrame')
    frame.showClose = true
    frame.onCloseClick = () => this.answer(false)
  }

  setData(tickets: string, roleNames: readonly string[], answered: (starts: boolean) => void): void {
    this.answered = answered
    this.getComponent('btnStart').text = tickets
    this.getComponent('txtContent').text = tagged`确认${StringUtil.toUbbHEX(roleNames.join('、'), '#F5dd81')}参加训练？`
  }

  @Click('btnStart')
  onStart(): void {
    this.answer(true)
  }

  private answer(starts: boolean): void {
    this.dispose()
    this.answered?.(starts)
    CMD.instance.operlog(starts ? LogId.Log_3515 : LogId.Log_3514)
  }
}
