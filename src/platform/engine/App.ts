import { current, guard } from '#platform/engine/current'
import { usePatches } from '#platform/engine/files'
import { startInput } from '#platform/engine/input'
import { life } from '#platform/engine/life'
import { frameListeners, frames, runFrame } from '#platform/engine/loop'
import type { Scene } from '#platform/engine/scenes'
import { buildScene, hasScene } from '#platform/engine/scenes'
import { now, startTime, stopAllTimers, timers } from '#platform/engine/time'
import type { ResolutionPolicy } from '#platform/engine/view'
import { view } from '#platform/engine/view'
import type { NetworkType, Ports } from '#platform/ports'
import type { Rect, Size } from '#platform/util/geometry'

export { ResolutionPolicy } from '#platform/engine/view'
export { NetworkType } from '#platform/ports'

type FrameFn = (dt: number) => void

/** A longer time between two frames is a pause, not the display's period, and isn't measured. */
const LONGEST_PERIOD_MS = 50

export class App {
  onScriptError: ((file: string, line: number, message: string, error: unknown) => void) | null = null

  private _ports: Ports | null = null
  private _scene: Scene | null = null
  private _firstScene = ''
  private sceneName = ''
  private stopped = false
  private onResize: (() => void) | null = null
  private targetPeriod = 1000 / 60
  private displayPeriod = 1000 / 60
  private lastDisplayFrame = 0
  private framesSinceDrawn = 0
  /** The n of "every n-th frame of the display". */
  private every = 1
  private lastFrame = 0
  private measuredRate = 0
  private rateFrames = 0
  private rateSince = 0
  private stats = false

  /** `firstScene` is also the scene after every restart. */
  boot(ports: Ports, firstScene: string): void {
    this._ports = ports
    this._firstScene = firstScene
    current.ports = ports
    current.draw = ports.draw
    current.report = (error) => this.reportError(error)
    startTime()
    if (usePatches()) {
      ports.restart()
      return
    }
    view.update()
    startInput()
    ports.screen.onResize(() => this.resize())
    ports.screen.onVisibility((shown) => {
      // A page in the background draws nothing, and that time isn't measured.
      this.measureFrom(now())
      life.emit(shown ? 'show' : 'hide')
    })
    ports.clock.onFrame(() => this.displayFrame())
    ports.onError((file, line, message, error) => this.onScriptError?.(file, line, message, error))
    this.loadScene(firstScene)
  }

  get ports(): Ports {
    if (!this._ports) throw new Error('the application has not been started')
    return this._ports
  }

  get isNative(): boolean {
    return this.ports.facts.isNative
  }

  get isBrowser(): boolean {
    return !this.isNative
  }

  get isMobile(): boolean {
    return this.ports.facts.isMobile
  }

  get os(): Ports['facts']['os'] {
    return this.ports.facts.os
  }

  getNetworkType(): NetworkType {
    return this.ports.facts.networkType()
  }

  // --- the run

  loadScene(name: string, onReady?: () => void): void {
    this.sceneName = name
    timers.once(() => {
      if (!hasScene(name)) {
        this.reportError(new Error(`unknown scene "${name}"`))
        return
      }
      this._scene?.root.destroy()
      this._scene = buildScene(name)
      current.draw?.setRoot(this._scene.root.engDraw as NonNullable<typeof this._scene.root.engDraw>)
      this._scene.root.engEnterScene()
      onReady?.()
    })
  }

  get scene(): Scene {
    if (!this._scene) throw new Error(`scene "${this.sceneName}" has not been built yet`)
    return this._scene
  }

  /** No callback of the old run fires after this. */
  restart(): void {
    this.stopped = true
    life.emit('stop')
    stopAllTimers()
    this.ports.restart()
  }

  get firstScene(): string {
    return this._firstScene
  }

  /** Phones only: a page stays until its user closes it. */
  exit(): void {
    this.ports.host?.call('engine', 'exit', 'void')
  }

  keepScreenAwake(on: boolean): void {
    this.ports.host?.call('engine', 'keepScreenAwake', 'void', on)
  }

  openUrl(address: string): void {
    this.ports.page?.openWindow(address)
    this.ports.host?.call('engine', 'openUrl', 'void', address)
  }

  // --- screen

  setDesignResolution(width: number, height: number, policy: ResolutionPolicy): void {
    view.setDesign(width, height, policy)
  }

  /** Visible size in design units. */
  getScreenSize(): Size {
    return { width: view.size.width, height: view.size.height }
  }

  /** Device pixels. */
  getCanvasSize(): Size {
    return this.ports.screen.canvas()
  }

  /** Design units. */
  getSafeArea(): Rect {
    return view.safeArea()
  }

  setResizeCallback(fn: (() => void) | null): void {
    this.onResize = fn
  }

  setStatsVisible(on: boolean): void {
    this.stats = on
    if (!on) current.draw?.showStats(null)
  }

  /** Gives back the text textures that nothing uses any more. */
  clearTextCache(): void {
    current.draw?.clearTextCache()
  }

  // --- frames

  /** The number of the current frame. */
  get frameCount(): number {
    return frames.count
  }

  /** Measured, mean of the last second. */
  get frameRate(): number {
    return this.measuredRate
  }

  /** 30 or 59; 59 stands for 60. */
  setFrameRate(fps: number): void {
    this.targetPeriod = 1000 / (fps >= 59 ? 60 : fps)
  }

  onFrame(fn: FrameFn, owner?: object): void {
    frameListeners.add(fn, owner)
  }

  /** null removes all listeners of that owner. */
  offFrame(fn: FrameFn | null, owner?: object): void {
    frameListeners.remove(fn, owner)
  }

  // --- events

  on(type: 'hide' | 'show', fn: () => void, owner?: object): void {
    life.on(type, fn, owner)
  }

  off(type: 'hide' | 'show', fn: () => void, owner?: object): void {
    life.off(type, fn, owner)
  }

  /** Without an `onScriptError` the error is thrown again by a timer, so that the page or the test run sees it. */
  reportError(error: unknown): void {
    if (!this.onScriptError) {
      this.throwLater(error)
      return
    }
    const { message, stack } = error instanceof Error ? error : { message: String(error), stack: '' }
    const place = /([^\s(]+):(\d+):\d+\)?\s*$/m.exec(stack ?? '')
    try {
      this.onScriptError(place?.[1] ?? '', Number(place?.[2] ?? 0), message, error)
    } catch (failure) {
      // Not thrown here, because the caller is handling an error already.
      this.throwLater(failure)
    }
  }

  private throwLater(error: unknown): void {
    this._ports?.clock.setTimer(() => {
      throw error
    }, 0)
  }

  private resize(): void {
    view.update()
    if (this.onResize) guard(this.onResize)
  }

  /**
   * Draws every n-th frame of the display. Asking "has 1/60 s passed" instead would skip every second
   * frame of a 60 Hz display whenever a frame comes a trifle early. At 90 Hz the quotient lies in the middle
   * between 1 and 2: the smaller n is taken, because 45 frames a second count as a slow device, and n stays until it
   * is clearly wrong.
   */
  private displayFrame(): void {
    if (this.stopped) return
    const time = now()
    const period = time - this.lastDisplayFrame
    this.lastDisplayFrame = time
    if (period > 0 && period < LONGEST_PERIOD_MS) this.displayPeriod += (period - this.displayPeriod) * 0.05
    const quotient = this.targetPeriod / this.displayPeriod - 0.1
    if (Math.abs(quotient - this.every) > 0.55) this.every = Math.max(1, Math.round(quotient))
    if (++this.framesSinceDrawn < this.every) return
    this.framesSinceDrawn = 0

    const dt = (time - this.lastFrame) / 1000
    this.lastFrame = time
    runFrame(dt)
    this.measure(time)
  }

  private measure(time: number): void {
    this.rateFrames++
    const span = time - this.rateSince
    if (span < 1000) return
    this.measuredRate = (this.rateFrames * 1000) / span
    this.measureFrom(time)
    if (this.stats) current.draw?.showStats({ frameRate: this.measuredRate, frameTime: now() - time })
  }

  private measureFrom(time: number): void {
    this.rateFrames = 0
    this.rateSince = time
  }
}

/** The one application object. */
export const app = new App()
