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
  private readonly words = new Map<string, Word>()
  private readonly all = new Set<Word>()
  private readonly pages = new TextPages()
  private readonly canvas = document.createElement('canvas')
  private readonly context = this.canvas.getContext('2d') as CanvasRenderingContext2D

  constructor(private readonly renderer: WebGLRenderer) {
    this.canvas.width = WIDEST + 2 * GAP
    this.canvas.height = 128
  }

  take(text: string, style: TextStyle, outline: number): Word {
    const font = cssFont({ ...style, size: style.size * this.scale })
    const key = `${font}|${outline}|${text}`
    let word = this.words.get(key)
    if (!word) {
      word = this.make(key, text, font, outline * this.scale)
      this.words.set(key, word)
      this.all.add(word)
      this.draw(word)
    }
    word.users++
    return word
  }

  give(word: Word): void {
    if (--word.users > 0) return
    this.all.delete(word)
    if (this.words.get(word.key) === word) this.words.delete(word.key)
    for (const part of word.parts) this.pages.give(part.place)
  }

  /** More characters or another scale: who asks again gets a new drawing. */
  forget(): void {
    this.words.clear()
  }

  freeEmptyPages(): void {
    this.pages.freeEmpty()
  }

  /** The pages are empty after the graphics device was lost. */
  redraw(): void {
    for (const word of this.all) this.draw(word)
  }

  private make(key: string, text: string, font: string, outline: number): Word {
    this.context.font = font
    const box = this.context.measureText(text)
    const left = Math.ceil(box.actualBoundingBoxLeft + outline) + 1
    const up = Math.ceil(box.actualBoundingBoxAscent + outline) + 1
    const width = left + Math.ceil(box.actualBoundingBoxRight + outline) + 1
    const height = up + Math.ceil(box.actualBoundingBoxDescent + outline) + 1
    const parts: { x: number; place: Place }[] = []
    for (let x = 0; x < width; x += WIDEST) parts.push({ x, place: this.pages.take(Math.min(WIDEST, width - x), height) })
    return { key, text, font, outline, left, up, parts, users: 0 }
  }

  private draw({ text, font, outline, left, up, parts }: Word): void {
    const context = this.context
    if (parts[0].place.height > this.canvas.height) this.canvas.height = parts[0].place.height
    context.font = font
    context.fillStyle = context.strokeStyle = 'white'
    context.lineJoin = 'round'
    context.lineWidth = outline * 2
    for (const { x, place } of parts) {
      context.clearRect(0, 0, place.width, place.height)
      if (outline > 0) context.strokeText(text, left - x + GAP, up + GAP)
      else context.fillText(text, left - x + GAP, up + GAP)
      place.page.source.copy(this.renderer, this.canvas, place)
    }
  }
}
