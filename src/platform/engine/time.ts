import { current, guard, ports } from '#platform/engine/current'

let startedAt = 0

/** Called once when the application starts; `now()` counts from then on. */
export function startTime(): void {
  startedAt = ports().clock.now()
}

/** ms since the engine started. Never stands still, not even in the background or while a battle is paused. */
export function now(): number {
  return current.ports ? current.ports.clock.now() - startedAt : 0
}

/** ms since 1970, by the device's clock. */
export function wallNow(): number {
  return ports().clock.wall()
}

/**
 * The result tells how many ms have passed since. For times in which the device may sleep: in some browsers `now()` stands still then, and only the
 * device's clock goes on.
 */
export function stopwatch(): () => number {
  const [start, wallStart] = [now(), wallNow()]
  // The longer one, because the device's clock may have been set back.
  return () => Math.max(now() - start, wallNow() - wallStart)
}

/** From 1 up, never reused; 0 means none. */
export type TimerId = number

interface Timer {
  fn: () => void
  /** 0 for one that fires once. */
  period: number
  handle: unknown
}

const running = new Map<TimerId, Timer>()
let lastId = 0

/** About 24 days. Browsers run timers with a longer delay at once, so those are made of several shorter ones. */
const LONGEST_DELAY_MS = 2 ** 31 - 1

function arm(id: TimerId, timer: Timer, ms: number): void {
  const { clock } = ports()
  const due = clock.now() + ms
  const isLong = ms > LONGEST_DELAY_MS
  timer.handle = clock.setTimer(() => (isLong ? arm(id, timer, due - clock.now()) : fire(id, timer)), isLong ? LONGEST_DELAY_MS : ms)
}

function fire(id: TimerId, timer: Timer): void {
  // Set again before the call, so that the callback may clear it. The period counts from now, so that a
  // timer which is late by several periods runs only once.
  if (timer.period > 0) arm(id, timer, timer.period)
  else running.delete(id)
  guard(timer.fn)
}

function add(fn: () => void, delay: number, period: number): TimerId {
  const id = ++lastId
  const timer: Timer = { fn, period, handle: null }
  running.set(id, timer)
  arm(id, timer, delay)
  return id
}

/** Timers run between frames, never inside a frame or the call that set them. */
export const timers = {
  once(fn: () => void, ms = 0): TimerId {
    return add(fn, Math.max(0, ms), 0)
  },
  every(fn: () => void, ms: number): TimerId {
    const period = Math.max(1, ms)
    return add(fn, period, period)
  },
  /** For timers of both kinds. Ignores ids that have run, are unknown or empty. */
  clear(id: TimerId | null | undefined): void {
    const timer = id ? running.get(id) : undefined
    if (!timer) return
    running.delete(id as TimerId)
    ports().clock.clearTimer(timer.handle)
  },
}

export function stopAllTimers(): void {
  for (const id of [...running.keys()]) timers.clear(id)
}

/** For finding leaks. */
export function countTimers(): number {
  return running.size
}

export function sleep(ms: number): Promise<void> {
  return new Promise((resolve) => {
    timers.once(resolve, ms)
  })
}
