import { RedDotType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { StringUtil } from '#common/StringUtil'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { RedDotTypeData } from '#tables/readers/RedDotConfig'
import { RedDotConfig } from '#tables/readers/RedDotConfig'
import { RedDotMgr } from '#widgets/marks/RedDotMgr'
import { selectPage } from '#widgets/selectPage'

const MAX_NUMBER = 99
/** The widest page of "txtLen". */
const MAX_TEXT_PAGE = 3

/** The badge on controls that have news. The owner sets its content. A dot with a table row is only shown if `RedDotMgr` allows it. */
export class RedDotCom extends FuiLabel {
  private _type: RedDotType | undefined
  private _num: number | undefined
  private row: RedDotTypeData | undefined

  /** Controls that can have news keep an empty "redDotBox" for it. */
  static create(parent?: FuiComponent | null): RedDotCom {
    const dot = FuiPackage.create(UIDefine.commui, 'RedDotCom', RedDotCom) as RedDotCom
    dot.touchable = false
    parent?.addChild(dot)
    return dot
  }

  /** undefined while the dot shows free text. */
  get num(): number | undefined {
    return this._num
  }

  /** The number of news: 1 is shown as a plain dot, more as a number. */
  set num(num: number | undefined) {
    if (num === this._num) return
    this._num = num
    this.setText(shortened(num ?? 0))
    if (num) this.showType(num === 1 ? RedDotType.EXCLAM : RedDotType.TEXT)
    else this.showType(RedDotType.NONE)
  }

  /** For unread messages: always a number, also a single one. */
  showCount(count: number): void {
    this.text = count > 0 ? shortened(count) : ''
  }

  get type(): RedDotType | undefined {
    return this._type
  }

  /** If `TEXT` is set before a count of 1, the 1 is shown as a number. */
  set type(type: RedDotType) {
    if (type === this._type) return
    this._num = type === RedDotType.NONE ? 0 : this._num || 1
    super.text = this._num
    this.showType(type)
  }

  override get text(): string {
    return super.text
  }

  /** Shows a short word instead of a number. */
  override set text(text: string) {
    // At first the text is the package's sample.
    if (text === this.text && this._type !== undefined) return
    this._num = undefined
    this.setText(text)
    this.showType(text ? RedDotType.TEXT : RedDotType.NONE)
  }

  get redDotId(): number | undefined {
    return this.row?.id
  }

  set redDotId(id: number) {
    this.redDotTD = RedDotConfig.inst.getTypeData(id)
  }

  get redDotTD(): RedDotTypeData | undefined {
    return this.row
  }

  set redDotTD(row: RedDotTypeData | null | undefined) {
    if (!row || row === this.row) return
    if (this.row) RedDotMgr.inst.unregister(this)
    this.row = row
    RedDotMgr.inst.register(this)
  }

  /** For `RedDotMgr`. */
  set visibleByPriority(hasPlace: boolean) {
    selectPage(this, 'type', (hasPlace && this._type) || RedDotType.NONE)
  }

  override dispose(): void {
    if (this.row) RedDotMgr.inst.unregister(this)
    super.dispose()
  }

  private setText(text: string): void {
    super.text = text
    selectPage(this, 'txtLen', Math.min(StringUtil.getLength(text ?? ''), MAX_TEXT_PAGE))
  }

  private showType(type: RedDotType): void {
    this._type = type
    if (this.row) RedDotMgr.inst.update()
    else selectPage(this, 'type', type)
  }
}

function shortened(count: number): string {
  return count > MAX_NUMBER ? `${MAX_NUMBER}+` : String(count)
}

bindToCommUi(RedDotCom, 'RedDotCom')
