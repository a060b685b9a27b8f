import { current, guard, ports } from '#platform/engine/current'

let startedAt = 0

/** Called once by the application when it starts: from there `now()` counts. */
export function startTime(): void {
  startedAt = ports().clock.now()
}

/** ms since the engine started; grows inside a call, in the background and while a battle is paused. */
export function now(): number {
  return current.ports ? current.ports.clock.now() - startedAt : 0
}

/** ms since 1970: the only source for server and calendar time. */
export function wallNow(): number {
  return ports().clock.wall()
}

/** 1 and up, never reused; 0 means "none". */
export type TimerId = number

interface Timer {
  fn: () => void
  /** 0 for one that fires once. */
  period: number
  handle: unknown
}

const running = new Map<TimerId, Timer>()
let lastId = 0

/** ms, 24 days. Browsers call at once what is to wait longer, so longer times are waited for in several parts. */
const LONGEST = 2 ** 31 - 1

function arm(id: TimerId, timer: Timer, ms: number): void {
  const { clock } = ports()
  const due = clock.now() + ms
  const isLong = ms > LONGEST
  timer.handle = clock.setTimer(() => (isLong ? arm(id, timer, due - clock.now()) : fire(id, timer)), isLong ? LONGEST : ms)
}

function fire(id: TimerId, timer: Timer): void {
  // Armed again before the call, so that the callback may clear it; counted from now, so that a
  // timer that is late by several periods fires once.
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
  /** For both kinds; used, unknown and empty ids are fine. */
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

/** How many timers wait; leaks show here. */
export function countTimers(): number {
  return running.size
}

export function sleep(ms: number): Promise<void> {
  return new Promise((resolve) => {
    timers.once(resolve, ms)
  })
}
