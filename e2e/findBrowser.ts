/** Finds a Chromium or Chrome on this machine, or installs one the ordinary way. */
import { spawnSync } from 'node:child_process'
import { existsSync } from 'node:fs'
import { delimiter, join } from 'node:path'
import type { Browser, LaunchOptions } from 'playwright-core'
import { chromium } from 'playwright-core'

const NAMES = ['chromium', 'chromium-browser', 'google-chrome', 'google-chrome-stable']

function* onPath(): Generator<LaunchOptions> {
  for (const folder of (process.env.PATH ?? '').split(delimiter)) {
    for (const name of NAMES) {
      const file = join(folder, name)
      if (existsSync(file)) yield { executablePath: file }
    }
  }
}

function* candidates(): Generator<LaunchOptions> {
  if (process.env.CHROMIUM) yield { executablePath: process.env.CHROMIUM }
  yield {}
  yield { channel: 'chrome' }
  yield { channel: 'msedge' }
  yield* onPath()
}

async function tryAll(args: string[]): Promise<Browser | null> {
  for (const options of candidates()) {
    try {
      return await chromium.launch({ ...options, args })
    } catch {
      // Not found, or unable to start: the next one is tried.
    }
  }
  return null
}

function install(): void {
  const isRoot = process.getuid?.() === 0
  const run = (name: string, args: string[]) => spawnSync(name, args, { stdio: 'inherit' }).status === 0
  console.log('No Chromium or Chrome found; installing one for the journeys.')
  if (isRoot && existsSync('/etc/debian_version') && !isUbuntu()) {
    if (run('apt-get', ['update', '-qq']) && run('apt-get', ['install', '-y', '-qq', '--no-install-recommends', 'chromium'])) return
  }
  // Windows starts no `npx` without a shell.
  run(process.execPath, ['node_modules/playwright-core/cli.js', 'install', ...(isRoot ? ['--with-deps'] : []), 'chromium-headless-shell'])
}

/** On Ubuntu, the package of that name only refers to another package system. */
function isUbuntu(): boolean {
  return spawnSync('grep', ['-qi', 'ubuntu', '/etc/os-release']).status === 0
}

export async function launchBrowser(args: string[] = []): Promise<Browser> {
  const found = await tryAll(args)
  if (found) return found
  throw new Error('This needs a Chromium or Chrome, and none could be installed. Install one, or name its file in the variable CHROMIUM.')
}

/** Runs once, before any journey: two installs at the same time would fight for the package manager's lock. */
export default async function provideBrowser(): Promise<void> {
  const found = await tryAll([])
  if (!found) install()
  await (found ?? (await launchBrowser())).close()
}
