import type { Page } from 'playwright-core'

export interface Line {
  bytesPerSecond: number
  /** ms. */
  latency: number
}

/** Gives the page a phone's connection, whose speed the browser keeps down by itself. */
export async function limitSpeed(page: Page, { bytesPerSecond, latency }: Line): Promise<void> {
  const devTools = await page.context().newCDPSession(page)
  await devTools.send('Network.enable')
  await devTools.send('Network.emulateNetworkConditions', { offline: false, latency, downloadThroughput: bytesPerSecond, uploadThroughput: -1 })
}
