/**
 * Hot paths beside a general-purpose way to do the same job. Each file of this folder gives a list of pairs, each one
 * in `page/` a function that makes those which need a browser.
 */
import { Console } from 'node:console'
import { createWriteStream } from 'node:fs'
import { preview } from 'vite'
import provideBrowser, { launchBrowser } from '../e2e/findBrowser'
import { CONTESTS, measureBalance } from './balance'
import { measureFirstMatch } from './firstMatch'
import { measureFirstScreen } from './firstScreen'
import type { Pair, Result } from './measure'
import { measure } from './measure'

const files = import.meta.glob<{ default: Pair[] }>(['./*.ts', '!./{index,balance,measure,line,match,first*}.ts'], { eager: true })

/** These headers isolate the page, without which browsers make its clock less exact. */
const ISOLATED = { 'Cross-Origin-Opener-Policy': 'same-origin', 'Cross-Origin-Embedder-Policy': 'require-corp' }

async function measureInPage(outDir: string, wanted: string): Promise<Result[]> {
  const host = await preview({ configFile: false, build: { outDir }, preview: { port: 0, headers: ISOLATED } })
  await provideBrowser()
  const browser = await launchBrowser()
  try {
    const page = await browser.newPage({ viewport: { width: 1280, height: 720 } })
    page.on('pageerror', (error) => console.error(error))
    await page.goto(`${host.resolvedUrls?.local[0]}bench/page/index.html`)
    return await page.evaluate<Result[]>(`measureAll(${JSON.stringify(wanted)})`)
  } finally {
    await browser.close()
    await host.close()
  }
}

const terminal = { ...console }

function print(results: Result[]): void {
  for (const { line, isGood } of results) terminal.log(`${isGood ? 'good  ' : 'MISSED'} ${line}`)
}

/** `site`: where the page has been built to. `wanted`: only pairs with these words in their name. `log`: a file for what the client and its server say. */
export async function runBenches(site: string, wanted: string | undefined, log: string): Promise<void> {
  Object.assign(console, new Console(createWriteStream(log)))
  try {
    await measureAll(site, wanted ?? '')
  } finally {
    Object.assign(console, terminal)
  }
}

async function measureAll(site: string, wanted: string): Promise<void> {
  if (wanted === 'balance') {
    for (const contest of CONTESTS) print(measureBalance(contest))
    return
  }
  for (const pair of Object.values(files).flatMap((file) => file.default)) if (pair.name.includes(wanted)) print(measure(pair))
  // It starts the client, which can be done only once in a process.
  if ('match'.includes(wanted)) print(await (await import('./match')).measureMatch())
  print(await measureInPage(site, wanted))
  if ('first screen'.includes(wanted)) print([await measureFirstScreen()])
  if ('first match'.includes(wanted)) print(await measureFirstMatch())
}
