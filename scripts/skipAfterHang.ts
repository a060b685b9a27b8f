/**
 * What hangs in one test mostly hangs in the next ones of its file too, and each would take its whole time limit to say so. They are skipped, so that the
 * run ends in time.
 */
import { afterEach, beforeEach } from 'vitest'

/** The waits of journeys end after three minutes. */
const HANG_SECONDS = 175

let beganAt = 0
let hasHung = false

beforeEach(({ skip }) => {
  skip(hasHung, 'a test before it hung')
  // A clock that no test replaces.
  beganAt = process.uptime()
})

afterEach(({ task }) => {
  hasHung ||= task.result?.state === 'fail' && process.uptime() - beganAt > HANG_SECONDS
})
