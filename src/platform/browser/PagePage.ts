/*
 * Gives the game access to the page around it: its address, title, focus, clipboard and what the
 * browser tells of itself. Apart from the canvas it keeps no state, so getters read the browser's
 * globals at each call. `query` takes the address apart itself and relies on `decode` to survive
 * malformed escapes.
 */
import { loadPageAnew } from '#platform/browser/pageHost'
import type { PagePort } from '#platform/ports'

type Connection = { type?: string; effectiveType?: string }

/** The browser page that contains the game. */
export class PagePage implements PagePort {
  constructor(private readonly canvas: HTMLCanvasElement) {}

  /** The name's letter case doesn't matter. A value that can't be decoded is returned as it is. */
  query(name: string): string | null {
    const wanted = name.toLowerCase()
    // Splitting comes before decoding, so an escaped `&` or `=` stays inside its value. The first
    // match wins: with `?Lang=a%26b&lang=c`, `lang` gives `a&b`. A name without `=` gives an empty
    // string, a missing one null.
    for (const pair of location.search.slice(1).split('&')) {
      const at = pair.indexOf('=')
      const key = at < 0 ? pair : pair.slice(0, at)
      if (decode(key).toLowerCase() === wanted) return at < 0 ? '' : decode(pair.slice(at + 1))
    }
    return null
  }

  get address(): string {
    return location.origin + location.pathname
  }

  get search(): string {
    return location.search.slice(1)
  }

  reload(): void {
    loadPageAnew()
  }

  openWindow(address: string): void {
    window.open(address, '_blank', 'noopener')
  }

  alert(text: string): void {
    window.alert(text)
  }

  get title(): string {
    return document.title
  }

  set title(text: string) {
    document.title = text
  }

  /** Selects and copies a hidden text field, which works in every browser, but only inside a click. */
  copyText(text: string): boolean {
    const field = document.createElement('textarea')
    field.readOnly = true
    field.value = text
    field.style.cssText = 'position:fixed;top:0;opacity:0'
    // Only a field that is in the document can be selected, so it is appended first and removed
    // after copying.
    document.body.append(field)
    field.select()
    let done = false
    try {
      done = document.execCommand('copy')
    } catch {
      done = false
    }
    field.remove()
    if (!done) console.warn('the browser did not let us copy')
    return done
  }

  jpegDataUrl(pixels: Uint8Array, width: number, height: number): string {
    const canvas = document.createElement('canvas')
    canvas.width = width
    canvas.height = height
    // `ImageData` takes four bytes per pixel, RGBA, and throws if their number doesn't fit width
    // and height.
    canvas.getContext('2d')?.putImageData(new ImageData(new Uint8ClampedArray(pixels), width, height), 0, 0)
    return canvas.toDataURL('image/jpeg')
  }

  get platform(): string {
    return navigator.platform
  }

  get userAgent(): string {
    return navigator.userAgent
  }

  get hasMediaDevices(): boolean {
    return Boolean(navigator.mediaDevices)
  }

  get connection(): Connection | null {
    return (navigator as Navigator & { connection?: Connection }).connection ?? null
  }

  onFocus(fn: (inside: boolean) => void): void {
    // Unlike `focus` and `blur`, these events bubble up to the body. A move from one field to
    // another reports false, then true.
    document.body.addEventListener('focusin', () => fn(true))
    document.body.addEventListener('focusout', () => fn(false))
  }

  focusCanvas(): void {
    this.canvas.focus({ preventScroll: true })
  }
}

function decode(text: string): string {
  try {
    // Throws on a malformed escape, such as the lone percent sign in `100%`.
    return decodeURIComponent(text)
  } catch {
    return text
  }
}
