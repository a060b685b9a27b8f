/** Starts the whole client without a page. One call for each test file. */
import { moduleCodes } from '#app/client'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { app } from '#platform/engine/App'
import { assets } from '#platform/engine/assets/assets'
import { during } from '#platform/headless/activity'
import type { HeadlessOptions, HeadlessPorts } from '#platform/headless/index'
import { headlessPorts } from '#platform/headless/index'

export interface StartedClient {
  ports: HeadlessPorts
  /** Errors that nobody caught; a test that expects none checks that it is empty. */
  errors: unknown[]
}

/** From the entry scene until the loading view has gone: the first module is open. */
export async function startClient(options: Partial<HeadlessOptions> = {}): Promise<StartedClient> {
  const ports = headlessPorts(options)
  // Their source is translated while the stepped clock would run away.
  for (const { id, load } of moduleCodes) assets.registerCode(id, () => during(`code of ${id}`, load()))
  const errors: unknown[] = []
  app.boot(ports, 'gameEntrance')
  await ports.clock.until(() => FullViewLoading.getLoadItemData('mainStartup') !== undefined)
  const report = app.onScriptError
  app.onScriptError = (file, line, message, error) => {
    errors.push(error)
    report?.(file, line, message, error)
  }
  await ports.clock.until(() => FullViewLoading.getLoadItemData('mainStartup') === undefined)
  return { ports, errors }
}
