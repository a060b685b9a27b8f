import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { current, ports } from '#platform/engine/current'
import { buildGlyphs } from '#platform/engine/render/glyphs'
import { Renderable } from '#platform/engine/render/Renderable'
import type { TextBlock, TextStyle } from '#platform/engine/render/text'
import { PICTURE_VERTEX } from '#platform/engine/render/vertex'
import type { MeshFace, TextFace } from '#platform/ports'
import type { Align } from '#platform/util/align'
import { ROOM_BEFORE } from '#platform/util/align'
import { Color } from '#platform/util/Color'

/** Texts are laid out in white and tinted, so that another colour needs no new layout. */
const WHITE = 0xffffff

/** Labels that show `string`. They are measured again when the page has loaded more characters of a font. */
const labels = new Set<Label>()
let listenedPort: object | null = null

function listenForFonts(): void {
  const port = ports().text
  if (listenedPort === port) return
  listenedPort = port
  port.onFonts(() => {
    for (const label of labels) label.engLayOut()
  })
}

/** A text on a node. It shows `string`, whose size the node takes, or a `block` that somebody else has laid out. */
export class Label extends Renderable {
  private _string = ''
  private _fontSize = 20
  private _font: string | BitmapFont = ''
  private _align: Align = 'center'
  private _color = new Color()
  private _block: TextBlock | null = null
  private shown: TextBlock | null = null
  private bitmap: BitmapFont | null = null

  /** "\n" breaks lines. */
  get string(): string {
    return this._string
  }

  set string(text: string) {
    if (text === this._string) return
    this._string = text
    this.engLayOut()
  }

  get fontSize(): number {
    return this._fontSize
  }

  set fontSize(size: number) {
    if (size === this._fontSize) return
    this._fontSize = size
    this.engLayOut()
  }

  /** A bitmap font, or the name of a font of the page; "" for its default font. */
  get font(): string | BitmapFont {
    return this._font
  }

  set font(font: string | BitmapFont) {
    if (font === this._font) return
    this._font = font
    this.engLayOut()
  }

  get align(): Align {
    return this._align
  }

  set align(align: Align) {
    if (align === this._align) return
    this._align = align
    this.engLayOut()
  }

  /** Colour of `string`. A `block` has its own colours. */
  get color(): Color {
    return this._color.clone()
  }

  set color(color: Color) {
    if (this._color.equals(color)) return
    this._color = color.clone()
    this.engLookChanged()
  }

  /**
   * A text that has been laid out, shown from the top left corner of the node's box instead of `string`. All of its runs
   * have to be in bitmap fonts, or none.
   */
  get block(): TextBlock | null {
    return this._block
  }

  set block(block: TextBlock | null) {
    if (block === this._block) return
    this._block = block
    this.engLayOut()
  }

  protected override engRemoved(): void {
    labels.delete(this)
    super.engRemoved()
  }

  override engBoxChanged(): void {
    super.engBoxChanged()
    if (this.bitmap) this.pushGlyphs(this.bitmap)
  }

  override engLookChanged(): void {
    if (!this.engFace) return
    const color = this.node.color
    if (labels.has(this) && this.bitmap?.tint !== false) {
      color.r = (color.r * this._color.r) / 255
      color.g = (color.g * this._color.g) / 255
      color.b = (color.b * this._color.b) / 255
      color.a = (color.a * this._color.a) / 255
    }
    this.engFace.setLook(color, this.gray, this.srcBlend, this.dstBlend)
  }

  engLayOut(): void {
    if (!this.isValid) return
    const hadText = labels.has(this)
    const hasText = !this._block && this._string !== ''
    if (hasText) {
      labels.add(this)
      listenForFonts()
    } else labels.delete(this)
    this.shown = hasText ? this.layLines() : this._block
    // The node takes the size of `string`, but not that of a `block`.
    if (hasText || (hadText && !this._block)) this.node.setSize(this.shown?.width ?? 0, this.shown?.height ?? 0)
    this.push(hadText === hasText)
  }

  protected override engMakeFace(): TextFace | MeshFace | null {
    if (this.bitmap) return current.draw?.createMesh() ?? null
    const face = current.draw?.createText() ?? null
    if (this.shown) face?.setBlock(this.shown)
    return face
  }

  private layLines(): TextBlock {
    const port = ports().text
    const style: TextStyle = { font: this._font, size: this._fontSize, color: WHITE }
    const { lineHeight } = port.metrics(style)
    const lines = this._string.split('\n')
    const widths = lines.map((line) => port.measure(line, style))
    const width = Math.max(...widths)
    const runs = lines.map((text, i) => ({ text, x: (width - widths[i]) * ROOM_BEFORE[this._align], y: i * lineHeight, style }))
    return { width, height: lines.length * lineHeight, runs }
  }

  /** Page fonts and bitmap fonts need different faces of the drawing port. */
  private push(sameSource: boolean): void {
    const font = this.shown?.runs[0]?.style.font
    const bitmap = font instanceof BitmapFont ? font : null
    const sameKind = (bitmap === null) === (this.bitmap === null)
    this.bitmap = bitmap
    const old = this.engFace
    if (!old) return
    if (!sameKind) this.engRenewFace()
    else if (bitmap) this.pushGlyphs(bitmap)
    else (old as TextFace).setBlock(this.shown)
    // A bitmap font's `tint` may have changed.
    if (sameKind && (!sameSource || bitmap)) this.engLookChanged()
  }

  private pushGlyphs(font: BitmapFont): void {
    const { width, height, anchorX, anchorY } = this.node
    const { vertices, indices } = buildGlyphs(this.shown as TextBlock, font, -anchorX * width, (1 - anchorY) * height)
    const face = this.engFace as MeshFace | null
    face?.setTexture(font.texture)
    face?.setMesh(PICTURE_VERTEX, vertices, indices, indices.length)
  }
}
