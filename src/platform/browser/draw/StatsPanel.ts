import type { WebGLRenderer } from 'pixi.js'

/** Frame rate, frame time, draw calls and nodes in a corner of the page. */
export class StatsPanel {
  private readonly _panel = document.createElement('pre')
  private readonly _draw: WebGLRenderer['geometry']['draw']
  private _calls = 0

  constructor(private readonly _renderer: WebGLRenderer) {
    this._draw = _renderer.geometry.draw
    this._panel.style.cssText = 'position:fixed;left:4px;bottom:4px;margin:0;padding:4px;font:11px monospace;color:#fff;background:#0009;pointer-events:none'
  }

  /** Called once a second; null closes the panel. */
  show(stats: { frameRate: number; frameTime: number } | null, nodes: number): void {
    const { geometry } = this._renderer
    if (!stats) {
      this._panel.remove()
      geometry.draw = this._draw
      return
    }
    if (!this._panel.isConnected) {
      document.body.append(this._panel)
      geometry.draw = (...args) => {
        this._calls++
        return this._draw.apply(geometry, args)
      }
    }
    const calls = Math.round(this._calls / Math.max(1, stats.frameRate))
    this._panel.textContent = `${stats.frameRate.toFixed(0)} fps  ${stats.frameTime.toFixed(1)} ms\n${calls} draw calls  ${nodes} nodes`
    this._calls = 0
  }
}
