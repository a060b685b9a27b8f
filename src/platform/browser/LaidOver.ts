import type { Overlay } from '#platform/ports'
import type { Matrix } from '#platform/util/Matrix'

/**
 * Without a graphics card, Chromium leaves out what an opaque film or web page covers, but mirrors that area: a bar shows
 * beside it. So these are made a trace transparent.
 */
export const ALMOST_OPAQUE = 'opacity(0.999)'

/** An HTML element above the canvas, at the position of a node. Lengths inside it are design units. */
export class LaidOver<E extends HTMLElement> implements Overlay {
  private style = ''

  constructor(
    protected readonly canvas: HTMLCanvasElement,
    protected readonly element: E,
  ) {
    Object.assign(element.style, { position: 'absolute', left: '0', top: '0', transformOrigin: '0 0', boxSizing: 'border-box', margin: '0', border: '0' })
    // High contrast would put words on black bars, though the game below stays as it is.
    element.style.setProperty('forced-color-adjust', 'none')
    canvas.after(element)
  }

  place(world: Matrix, width: number, height: number, opacity: number, visible: boolean): void {
    const { canvas, element } = this
    const { a, b, c, d, tx, ty } = world
    const perPixel = canvas.clientWidth / canvas.width
    // Not by the transform: a sweep that leaves a text field at its left or upper edge would mark the words on the other side.
    const left = `${canvas.offsetLeft + perPixel * tx}px`
    const top = `${canvas.offsetTop + perPixel * ty}px`
    const transform = `scale(${perPixel}) matrix(${a}, ${b}, ${c}, ${d}, 0, 0)`
    const style = `${left} ${top} ${transform} ${width} ${height} ${opacity} ${visible}`
    if (style === this.style) return
    this.style = style
    Object.assign(element.style, {
      left,
      top,
      transform,
      width: `${width}px`,
      height: `${height}px`,
      opacity: `${opacity}`,
      visibility: visible ? '' : 'hidden',
    })
  }

  remove(): void {
    this.element.remove()
  }
}
