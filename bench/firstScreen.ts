/** The time until the agreement screen on a modest line, beside the time that the bytes alone would take. */
import { Site } from '../e2e/Site'
import { limitSpeed } from './line'
import type { Result } from './measure'

const LINE = { bytesPerSecond: 500_000, latency: 100 }
const GOAL = 1.7

export async function measureFirstScreen(): Promise<Result> {
  const site = await Site.open()
  try {
    const visitor = await site.visit({
      width: 640,
      height: 360,
      prepare: (page) => limitSpeed(page, LINE),
    })
    await visitor.waitForText('登录')
    const seconds = (await visitor.page.evaluate(() => performance.now())) / 1000
    const ofBytes = site.sent.reduce((sum, file) => sum + file.bytes, 0) / LINE.bytesPerSecond
    const ratio = seconds / ofBytes
    return {
      line: `first screen: ${ratio.toFixed(2)} (goal ${GOAL}; ${seconds.toFixed(1)} s beside ${ofBytes.toFixed(1)} s of bytes in ${site.sent.length} files)`,
      isGood: ratio <= GOAL,
    }
  } finally {
    await site.close()
  }
}
