import { BATTLE_UI, bindToBattleUi } from '#battle/context/battleUi'
import { Log } from '#common/Log'
import { FuiComponent } from '#platform/ui/FuiComponent'

/** Names of the fields of the two rows, each followed by a digit. */
const ROWS = ['txt', 'desc']
const FIELDS = 5
const ROW_HEIGHT = 26
const LINE_BREAK = 'br'

/** A prompt of up to two rows with five text fields each. Its height depends on the number of rows. */
export class BattlePromptTxt extends FuiComponent {
  private m_pHeight = 0

  override get height(): number {
    return this.m_pHeight
  }

  override set height(_ignored: number) {}

  setData(lines: readonly string[] | null): void {
    if (!lines) return
    this.clearTxt()
    this.m_pHeight = ROW_HEIGHT
    let [row, field] = [0, 0]
    for (const line of lines) {
      if (line === LINE_BREAK) {
        ;[row, field] = [1, 0]
        continue
      }
      Log.d('BattlePromptTxt', `文本1：${line}`)
      this.m_pHeight = ROW_HEIGHT * (row + 1)
      if (field < FIELDS) this.getChild(ROWS[row] + field++).text = line === ' ' ? '' : line
    }
  }

  clearTxt(): void {
    for (const row of ROWS) for (let field = 0; field < FIELDS; field++) this.getChild(row + field).text = ''
  }
}

bindToBattleUi(BattlePromptTxt, BATTLE_UI, 'BattlePromptTxt')
