import { cssFont } from '#platform/browser/cssFont'
import { KeyboardRoom } from '#platform/browser/KeyboardRoom'
import { LaidOver } from '#platform/browser/LaidOver'
import { lineOfType } from '#platform/engine/render/text'
import type { EditBox } from '#platform/engine/widgets/EditBox'
import type { EditField, EditPort } from '#platform/ports'
import { Color } from '#platform/util/Color'

type Handlers = Parameters<EditPort['open']>[1]
type TextElement = HTMLInputElement | HTMLTextAreaElement

/** The key code that browsers send while an input method handles the keys. */
const INPUT_METHOD_KEY = 229

export class PageEdit implements EditPort {
  private readonly room: KeyboardRoom | null

  constructor(
    private readonly canvas: HTMLCanvasElement,
    isMobile: boolean,
  ) {
    this.room = isMobile ? new KeyboardRoom() : null
  }

  open(box: EditBox, on: Handlers): EditField {
    return new Field(this.canvas, box, on, this.room)
  }
}

function makeElement(box: EditBox): TextElement {
  const element = document.createElement(box.multiline ? 'textarea' : 'input')
  if (element instanceof HTMLInputElement && box.password) element.type = 'password'
  element.value = box.string
  element.placeholder = box.promptText
  if (box.maxLength > 0) element.maxLength = box.maxLength
  element.autocomplete = 'off'
  // Phones would change names, codes and slang.
  element.autocapitalize = 'off'
  element.setAttribute('autocorrect', 'off')
  element.spellcheck = false
  const { r, g, b } = new Color(box.style.color >> 16, (box.style.color >> 8) & 255, box.style.color & 255)
  Object.assign(element.style, {
    font: cssFont(box.style),
    lineHeight: `${lineOfType(1).lineHeight}`,
    color: `rgb(${r} ${g} ${b})`,
    background: 'none',
    outline: 'none',
    padding: '0',
    resize: 'none',
  })
  return element
}

class Field extends LaidOver<TextElement> implements EditField {
  private readonly listening = new AbortController()
  private composing = false
  /** The text that was last reported to the game. */
  private reportedText: string
  private hasBegun = false
  /** Whether a key has been pressed since the field opened. */
  private hasKey = false
  /** What the game has replaced while an input method was composing. It becomes visible afterwards, because a change would end the composition. */
  private replacedText: string | undefined

  constructor(
    canvas: HTMLCanvasElement,
    box: EditBox,
    private readonly on: Handlers,
    private readonly room: KeyboardRoom | null,
  ) {
    super(canvas, makeElement(box))
    this.reportedText = box.string
    const { element } = this
    element.addEventListener('compositionstart', () => {
      this.composing = true
    })
    element.addEventListener('compositionend', () => {
      this.composing = false
      this.showReplacement()
      this.reportChange()
    })
    element.addEventListener('input', () => this.reportChange())
    element.addEventListener('keydown', (event) => {
      const e = event as KeyboardEvent
      this.hasKey ||= !e.repeat
      // A key that has been held since before, to walk, doesn't write. Tab would go on to the browser's own buttons.
      if (!this.hasKey || e.key === 'Tab') {
        e.preventDefault()
        return
      }
      if (e.key === 'Enter' && !box.multiline && !e.isComposing && e.keyCode !== INPUT_METHOD_KEY) this.on.enter()
    })
    const blurred = () => {
      // If the element is still the active one, only the window has lost the focus, and editing goes on when it gets it back.
      if (document.activeElement !== element) this.on.blur()
    }
    const { signal } = this.listening
    element.addEventListener('blur', blurred, { signal })
    // The game itself ends the editing. This event also follows the tap that has just begun it, and would take the focus away.
    canvas.addEventListener('mousedown', (event) => event.preventDefault(), { signal })
    this.room?.keepHeight(element)
  }

  /** The editing begins once the field has its place, because phones then move the page so that the keyboard doesn't cover it. */
  override place(...where: Parameters<EditField['place']>): void {
    super.place(...where)
    if (this.hasBegun) return
    this.hasBegun = true
    this.element.focus({ preventScroll: !this.room })
    this.moveCaretTo(this.element.value.length)
  }

  /** The caret stays between the same characters, or at the end of a text that has become shorter. */
  setText(text: string): void {
    const { element } = this
    if (this.composing) {
      this.replacedText ??= this.reportedText
      this.reportedText = text
      return
    }
    const caret = element.selectionEnd ?? element.value.length
    const behind = element.value.slice(caret)
    this.reportedText = text
    element.value = text
    this.moveCaretTo(text.endsWith(behind) ? text.length - behind.length : caret)
  }

  override remove(): void {
    this.listening.abort()
    // Makes an input method confirm its text.
    this.element.blur()
    super.remove()
    this.room?.release()
    if (document.activeElement === document.body) this.canvas.focus({ preventScroll: true })
  }

  /** What the player has composed behind the old text now follows the new one. */
  private showReplacement(): void {
    const { element, replacedText: old } = this
    this.replacedText = undefined
    if (old !== undefined && element.value.startsWith(old)) element.value = this.reportedText + element.value.slice(old.length)
  }

  /** Reports a change once: some browsers send an input event after the end of a composition, others don't. */
  private reportChange(): void {
    const text = this.element.value
    if (this.composing || text === this.reportedText) return
    this.reportedText = text
    this.on.change(text)
  }

  private moveCaretTo(at: number): void {
    this.element.setSelectionRange(at, at)
  }
}
