import type { WebGLRenderer } from 'pixi.js'
import { cssFont } from '#platform/browser/cssFont'
import type { Place } from '#platform/browser/draw/TextPages'
import { GAP, TextPages } from '#platform/browser/draw/TextPages'
import type { TextStyle } from '#platform/engine/render/text'

/** Longer texts are stored in several parts. */
const MAX_PART_WIDTH = 1000

/** A text drawn in white on the text pages, shared by all labels that show the same. Lengths are pixels. */
export interface CachedText {
  readonly key: string
  readonly text: string
  readonly font: string
  /** Width of the outline; 0 for the letters themselves. */
  readonly outline: number
  /** From the start of the text's baseline to the upper left corner of the picture. */
  readonly left: number
  readonly up: number
  readonly parts: readonly { x: number; place: Place }[]
  users: number
}

/** Draws each text once, on a small canvas, and copies it to a text page. */
export class TextCache {
  /** Pixels per design unit. */
  scale = 1
  private readonly words = new Map<string, CachedText>()
  private readonly all = new Set<CachedText>()
  private readonly pages = new TextPages()
  private readonly canvas = document.createElement('canvas')
  private readonly context = this.canvas.getContext('2d') as CanvasRenderingContext2D

  constructor(private readonly renderer: WebGLRenderer) {
    this.canvas.width = MAX_PART_WIDTH + 2 * GAP
    this.canvas.height = 128
  }

  take(text: string, style: TextStyle, outline: number): CachedText {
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

  give(word: CachedText): void {
    if (--word.users > 0) return
    this.all.delete(word)
    if (this.words.get(word.key) === word) this.words.delete(word.key)
    for (const part of word.parts) this.pages.give(part.place)
  }

  /** Called when there are more characters or another scale: texts are drawn anew when they are next needed. */
  forget(): void {
    this.words.clear()
  }

  freeEmptyPages(): void {
    this.pages.freeEmpty()
  }

  /** Draws all texts again, because the pages are empty after the graphics device was lost. */
  redraw(): void {
    for (const word of this.all) this.draw(word)
  }

  private make(key: string, text: string, font: string, outline: number): CachedText {
    this.context.font = font
    const box = this.context.measureText(text)
    const left = Math.ceil(box.actualBoundingBoxLeft + outline) + 1
    const up = Math.ceil(box.actualBoundingBoxAscent + outline) + 1
    const width = left + Math.ceil(box.actualBoundingBoxRight + outline) + 1
    const height = up + Math.ceil(box.actualBoundingBoxDescent + outline) + 1
    const parts: { x: number; place: Place }[] = []
    for (let x = 0; x < width; x += MAX_PART_WIDTH) parts.push({ x, place: this.pages.take(Math.min(MAX_PART_WIDTH, width - x), height) })
    return { key, text, font, outline, left, up, parts, users: 0 }
  }

  private draw({ text, font, outline, left, up, parts }: CachedText): void {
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
