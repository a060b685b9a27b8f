import type { Plugin } from 'vite'

/**
 * Only Chromium asks again for a script that it once couldn't get. In Firefox it stays missing until the page is loaded anew, so there the files of an import
 * are fetched first, and it only begins when they have come. Safari asks again once somebody else has fetched them.
 */
export function lastingImports(): Plugin {
  return {
    name: 'lasting-imports',
    apply: 'build',
    transform: {
      filter: { id: /vite\/preload-helper/ },
      handler: (code) =>
        `${code.replace('export const __vitePreload', 'const preload')};const loaded = new Set();export const __vitePreload = ${importLasting}`,
    },
  }
}

/** What Vite calls for each import, and the files that have come with earlier ones. Both stand in Vite's helper, into which the function below is written. */
declare const preload: (load: () => Promise<unknown>, files: readonly string[], importer: string) => Promise<unknown>
declare const loaded: Set<string>

async function importLasting(load: () => Promise<unknown>, files: readonly string[] = [], importer: string): Promise<unknown> {
  const missing = files.map((file) => new URL(file, importer).href).filter((file) => !loaded.has(file))
  const fetchMissing = (cache: RequestCache) =>
    Promise.all(
      missing.map(async (file) => {
        const reply = await fetch(file, { cache })
        if (!reply.ok) throw new Error(`${file} answers with status ${reply.status}`)
        // Only what has come whole is in the browser's cache.
        await reply.arrayBuffer()
      }),
    )
  // An app's files lie on the device.
  const isFirefox = navigator.userAgent.includes('Firefox/') && location.protocol.startsWith('http')
  if (isFirefox) await fetchMissing('force-cache')
  const module = await preload(load, files, importer).catch(async (error) => {
    if (isFirefox) throw error
    await fetchMissing('reload')
    return preload(load, files, importer)
  })
  for (const file of missing) loaded.add(file)
  return module
}
