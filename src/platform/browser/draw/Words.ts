import type { WebGLRenderer } from 'pixi.js'
import { cssFont } from '#platform/browser/cssFont'
import type { Place } from '#platform/browser/draw/TextPages'
import { GAP, TextPages } from '#platform/browser/draw/TextPages'
import type { TextStyle } from '#platform/engine/render/text'

/** A long text lies in several places. */
const WIDEST = 1000

/** White words on the text pages, which every text that says the same shares. Lengths are pixels. */
export interface Word {
  readonly key: string
  readonly text: string
  readonly font: string
  /** Width of the outline; 0: the letters themselves. */
  readonly outline: number
  /** From the beginning of the text on its base line to the upper left corner of the picture. */
  readonly left: number
  readonly up: number
  readonly parts: readonly { x: number; place: Place }[]
  users: number
}

/** Draws texts, each once, on a small canvas, and copies them to their places. */
export class Words {
  /** Pixels per design unit. */
  scale = 1
  private readonly _words = new Map<string, Word>()
  private readonly _all = new Set<Word>()
  private readonly _pages = new TextPages()
  private readonly _canvas = document.createElement('canvas')
  private readonly _context = this._canvas.getContext('2d') as CanvasRenderingContext2D

  constructor(private readonly _renderer: WebGLRenderer) {
    this._canvas.width = WIDEST + 2 * GAP
    this._canvas.height = 128
  }

  take(text: string, style: TextStyle, outline: number): Word {
    const font = cssFont({ ...style, size: style.size * this.scale })
    const key = `${font}|${outline}|${text}`
    let word = this._words.get(key)
    if (!word) {
      word = this._make(key, text, font, outline * this.scale)
      this._words.set(key, word)
      this._all.add(word)
      this._draw(word)
    }
    word.users++
    return word
  }

  give(word: Word): void {
    if (--word.users > 0) return
    this._all.delete(word)
    if (this._words.get(word.key) === word) this._words.delete(word.key)
    for (const part of word.parts) this._pages.give(part.place)
  }

  /** More characters or another scale: who asks again gets a new drawing. */
  forget(): void {
    this._words.clear()
  }

  freeEmptyPages(): void {
    this._pages.freeEmpty()
  }

  /** The pages are empty after the graphics device was lost. */
  redraw(): void {
    for (const word of this._all) this._draw(word)
  }

  private _make(key: string, text: string, font: string, outline: number): Word {
    this._context.font = font
    const box = this._context.measureText(text)
    const left = Math.ceil(box.actualBoundingBoxLeft + outline) + 1
    const up = Math.ceil(box.actualBoundingBoxAscent + outline) + 1
    const width = left + Math.ceil(box.actualBoundingBoxRight + outline) + 1
    const height = up + Math.ceil(box.actualBoundingBoxDescent + outline) + 1
    const parts: { x: number; place: Place }[] = []
    for (let x = 0; x < width; x += WIDEST) parts.push({ x, place: this._pages.take(Math.min(WIDEST, width - x), height) })
    return { key, text, font, outline, left, up, parts, users: 0 }
  }

  private _draw({ text, font, outline, left, up, parts }: Word): void {
    const context = this._context
    if (parts[0].place.height > this._canvas.height) this._canvas.height = parts[0].place.height
    context.font = font
    context.fillStyle = context.strokeStyle = 'white'
    context.lineJoin = 'round'
    context.lineWidth = outline * 2
    for (const { x, place } of parts) {
      context.clearRect(0, 0, place.width, place.height)
      if (outline > 0) context.strokeText(text, left - x + GAP, up + GAP)
      else context.fillText(text, left - x + GAP, up + GAP)
      place.page.source.copy(this._renderer, this._canvas, place)
    }
  }
}
