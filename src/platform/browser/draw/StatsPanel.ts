import type { WebGLRenderer } from 'pixi.js'

/** Shows frame rate, frame time, draw calls and the number of nodes in a corner of the page. */
export class StatsPanel {
  private readonly panel = document.createElement('pre')
  private readonly draw: WebGLRenderer['geometry']['draw']
  private calls = 0

  constructor(private readonly renderer: WebGLRenderer) {
    this.draw = renderer.geometry.draw
    this.panel.style.cssText = 'position:fixed;left:4px;bottom:4px;margin:0;padding:4px;font:11px monospace;color:#fff;background:#0009;pointer-events:none'
  }

  /** Called once a second. null removes the panel. */
  show(stats: { frameRate: number; frameTime: number } | null, nodes: number): void {
    const { geometry } = this.renderer
    if (!stats) {
      this.panel.remove()
      geometry.draw = this.draw
      return
    }
    if (!this.panel.isConnected) {
      document.body.append(this.panel)
      geometry.draw = (...args) => {
        this.calls++
        return this.draw.apply(geometry, args)
      }
    }
    const calls = Math.round(this.calls / Math.max(1, stats.frameRate))
    this.panel.textContent = `${stats.frameRate.toFixed(0)} fps  ${stats.frameTime.toFixed(1)} ms\n${calls} draw calls  ${nodes} nodes`
    this.calls = 0
  }
}
