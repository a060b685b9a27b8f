import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { TextFont } from '#platform/engine/assets/TextFont'
import { Label } from '#platform/engine/render/Label'
import type { TextRun, TextStyle } from '#platform/engine/render/text'
import type { ColorValue } from '#platform/ui/color'
import { toColor } from '#platform/ui/color'
import { fuiConfig, registeredFont } from '#platform/ui/config'
import { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { ObjectData } from '#platform/ui/format'
import { registerKind } from '#platform/ui/kinds'
import type { TextLayout, TextLook, TextRoom } from '#platform/ui/text/layout'
import { layoutText, shrinkText } from '#platform/ui/text/layout'
import type { MarkupSpan } from '#platform/ui/text/markup'
import { darkened, parseMarkup, plainSpan } from '#platform/ui/text/markup'
import { keepMeasured, lineMetrics } from '#platform/ui/text/measure'
import type { TextValue } from '#platform/ui/text/Tagged'
import { isSameText, Tagged, tagsOf } from '#platform/ui/text/Tagged'
import type { Align, VerticalAlign } from '#platform/util/align'
import type { Color } from '#platform/util/Color'

export type TextAutoSize = 'none' | 'both' | 'height' | 'shrink'

const EMPTY: TextLayout = { width: 0, height: 0, runs: [], links: [] }
const ENDLESS: TextRoom = { width: 0, height: 0, wrap: false }
const BLACK = toColor('#000000')
const VARIABLE = /\{([^{}]+)\}/g

/** A registered name may stand for a page font or for a bitmap font. */
function resolveFont(font: string | BitmapFont): string | BitmapFont {
  if (typeof font !== 'string') return font
  const name = font || fuiConfig.defaultFont
  const found = name.startsWith('ui://') ? (FuiPackage.itemByUrl(name)?.font ?? resolveFont('')) : (registeredFont(name) ?? name)
  return found instanceof TextFont ? found.family : found
}

function sameStyle(a: TextStyle, b: TextStyle): boolean {
  const isSame = a.size === b.size && a.color === b.color && a.bold === b.bold && a.stroke === b.stroke && a.strokeColor === b.strokeColor
  // A bitmap font may have changed its scale or tint.
  return isSame && a.font === b.font && typeof a.font === 'string'
}

function sameRuns(a: readonly TextRun[], b: readonly TextRun[]): boolean {
  if (a.length !== b.length) return false
  for (let i = 0; i < a.length; i++) {
    const one = a[i]
    const other = b[i]
    if (one.text !== other.text || one.x !== other.x || one.y !== other.y || !sameStyle(one.style, other.style)) return false
  }
  return true
}

/** A text. Size and lines are up to date right after each change. */
export class FuiTextField extends FuiObject {
  private _text: string | Tagged = ''
  private vars: Map<string, string | Tagged> | null = null
  private spans: MarkupSpan[] | null = null
  private _font: string | BitmapFont = ''
  private _fontSize = 22
  private _bold = false
  private _stroke = 0
  private _strokeColor = BLACK
  private _lineGap = 0
  private _align: Align = 'left'
  private _verticalAlign: VerticalAlign = 'top'
  /** A text that takes its size from its words is broken at this width; 0: nowhere. Set it before the text. */
  maxWidth = 0

  private _autoSize: TextAutoSize = 'both'
  private _markup = false
  /**
   * 0 to 1: colours in tags that are brighter are darkened to this, because most were chosen for a dark background and
   * can't be read on a light one.
   */
  brightestTag = 1
  private layout = EMPTY
  /**
   * The style of the last layout. Setters that change the style call `fuiRefresh`; other changes reuse it, because
   * counters change only their text.
   */
  private look: TextLook | null = null
  private label: Label | null = null
  /** True while the package's members are set, so that the text is laid out only once. */
  private isSettingUp = false
  /** True while the field takes the size of its text. */
  private isFitting = false

  constructor() {
    super()
    this.touchable = false
  }

  /** The words without their tags. */
  override get text(): string {
    return String(this._text)
  }

  override set text(value: TextValue) {
    const text = value instanceof Tagged ? value : String(value ?? '')
    if (isSameText(text, this._text) || this.isDisposed) return
    this._text = text
    this.vars = null
    this.spans = null
    this.fuiPropertyWritten('text')
    this.layOut(this.look)
  }

  override get writtenText(): string | Tagged {
    return this._text
  }

  /** With its variables filled in. Their values bring no tags, unless they are `Tagged` themselves. */
  get filledText(): string | Tagged {
    const { vars } = this
    if (!vars) return this._text
    return Tagged.of(tagsOf(this._text).replace(VARIABLE, (whole, name) => (vars.has(name) ? tagsOf(vars.get(name)) : whole)))
  }

  /** A registered name, the URL of a font item, or a font asset. */
  get font(): string | BitmapFont {
    return this._font
  }

  set font(value: string | BitmapFont) {
    if (value === this._font) return
    this._font = value
    this.fuiRefresh()
  }

  get fontSize(): number {
    return this._fontSize
  }

  /** Also has an effect if the value is equal, because bitmap fonts may have changed their scale. */
  set fontSize(value: number) {
    const isNew = value !== this._fontSize
    this._fontSize = value
    if (isNew) this.fuiPropertyWritten('fontSize')
    this.fuiRefresh()
  }

  get bold(): boolean {
    return this._bold
  }

  set bold(value: boolean) {
    if (value === this._bold) return
    this._bold = value
    this.fuiRefresh()
  }

  /** Width of the outline; 0 for none. */
  get stroke(): number {
    return this._stroke
  }

  set stroke(value: number) {
    if (value === this._stroke) return
    this._stroke = value
    this.fuiRefresh()
  }

  get strokeColor(): Color {
    return this._strokeColor.clone()
  }

  set strokeColor(value: ColorValue) {
    this._strokeColor = toColor(value)
    this.fuiRefresh()
  }

  get lineGap(): number {
    return this._lineGap
  }

  set lineGap(value: number) {
    if (value === this._lineGap) return
    this._lineGap = value
    this.fuiRefresh()
  }

  get align(): Align {
    return this._align
  }

  set align(value: Align) {
    if (value === this._align) return
    this._align = value
    this.fuiRefresh()
  }

  get verticalAlign(): VerticalAlign {
    return this._verticalAlign
  }

  set verticalAlign(value: VerticalAlign) {
    if (value === this._verticalAlign) return
    this._verticalAlign = value
    this.fuiRefresh()
  }

  /** both: takes the text's size. height: breaks lines at its width and takes their height. shrink: reduces the font size until the text fits. */
  get autoSize(): TextAutoSize {
    return this._autoSize
  }

  set autoSize(value: TextAutoSize) {
    if (value === this._autoSize) return
    this._autoSize = value
    this.fuiRefresh()
  }

  /** Whether the package's own texts for this field may have tags. What code sets has them if it is `Tagged`. */
  get markup(): boolean {
    return this._markup
  }

  set markup(value: boolean) {
    this._markup = value
    // The package may say so after it has set the text.
    if (value && this.isSettingUp) this.text = Tagged.of(this._text)
  }

  override get fuiReadsTags(): boolean {
    return this._markup
  }

  get textWidth(): number {
    return this.layout.width
  }

  get textHeight(): number {
    return this.layout.height
  }

  /** Sets the value of "{name}" in the text. Shown after `flushVars`. */
  setVar(name: string, value: TextValue): this {
    this.vars ??= new Map()
    this.vars.set(name, value instanceof Tagged ? value : String(value ?? ''))
    return this
  }

  flushVars(): void {
    this.spans = null
    this.fuiRefresh()
  }

  protected override fuiResized(): void {
    if (!this.isFitting) this.fuiRefresh()
  }

  protected override setup(data: ObjectData): void {
    this.isSettingUp = true
    super.setup(data)
    this.isSettingUp = false
    this.fuiRefresh()
  }

  protected override fuiApplyColor(): void {
    this.fuiRefresh()
  }

  /** The text's parts with their styles. */
  protected fuiSpans(): readonly MarkupSpan[] {
    if (!this.spans) {
      const text = this.filledText
      this.spans = text instanceof Tagged ? darkened(parseMarkup(text.tags), this.brightestTag) : [plainSpan(text)]
    }
    return this.spans
  }

  protected get fuiLook(): TextLook {
    const style: TextStyle = { font: resolveFont(this._font), size: this._fontSize, color: this.color.toNumber(), bold: this._bold }
    if (this._stroke > 0) {
      style.stroke = this._stroke
      style.strokeColor = this._strokeColor.toNumber()
    }
    return { style, lineGap: this._lineGap, align: this._align, verticalAlign: this._verticalAlign }
  }

  protected get fuiTextLayout(): TextLayout {
    return this.layout
  }

  /** Lays out the text, takes its size and draws it. */
  fuiRefresh(): void {
    this.layOut(null)
  }

  private layOut(known: TextLook | null): void {
    if (this.isSettingUp || this.isDisposed) return
    const spans = this.fuiSpans()
    // A field that has never had a text keeps the package's size.
    if (this.layout === EMPTY) {
      if (spans.every((span) => span.text === '')) return
      keepMeasured(this)
    }
    // The font's name may have been registered for another font since.
    const look = known?.style.font === resolveFont(this._font) ? known : this.fuiLook
    this.look = look
    if (this._autoSize === 'both') {
      const layout = layoutText(spans, look, this.maxWidth > 0 ? { width: this.maxWidth, height: 0, wrap: true } : ENDLESS)
      this.fit(layout, layout.width)
    } else if (this._autoSize === 'height') {
      this.fit(layoutText(spans, look, { width: this.width, height: 0, wrap: true }), this.width)
    } else {
      // In a box with the height of one line the text isn't broken, because a second line would be cut off.
      const wrap = this.height >= 2 * lineMetrics(look.style).lineHeight + look.lineGap
      const room = { width: this.width, height: this.height, wrap }
      this.layout = this._autoSize === 'shrink' ? shrinkText(spans, look, room) : layoutText(spans, look, room)
    }
    this.show()
  }

  /** Size listeners may change the text again, so only the newest layout is kept. */
  private fit(layout: TextLayout, width: number): void {
    this.layout = layout
    this.isFitting = true
    this.setSize(width, layout.height)
    this.isFitting = false
  }

  /** Draws only if the text looks different. */
  private show(): void {
    const { runs } = this.layout
    if (sameRuns(runs, this.label?.block?.runs ?? EMPTY.runs)) return
    if (!this.label) {
      this.label = this.node.addComponent(Label)
      this.fuiApplyGray()
    }
    this.label.block = runs.length > 0 ? this.layout : null
  }
}

registerKind('text', FuiTextField)
