import type { Plugin } from 'vite'

/**
 * Only Chromium asks again for a script that it once couldn't get. In Firefox it stays missing until the page is loaded anew, so there the files of an import
 * are fetched first, and it only begins when they have come. Safari asks again once somebody else has fetched them.
 */
export function lastingImports(): Plugin {
  let isTaken = false
  return {
    name: 'lasting-imports',
    apply: 'build',
    transform: {
      // Vite's own one is longer, because it also loads styles, which no screen has.
      filter: { id: /vite\/preload-helper/ },
      handler: () => {
        isTaken = true
        return `const loaded = new Set();const linked = new Set();export const __vitePreload = ${importLasting}`
      },
    },
    /** Another version of Vite may call its helper otherwise, and would then build the page with its own. */
    buildEnd(error) {
      if (!error && !isTaken) this.error('Vite no longer takes the import helper of scripts/lastingImports.ts')
    },
  }
}

/** The files that have come with earlier imports. */
declare const loaded: Set<string>
/** Those that the browser has been told of. */
declare const linked: Set<string>

/** Called for each import in the code. `files`: its own, and those that it imports in turn. */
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
  // All at once, instead of one after the other as the browser comes to know of them.
  else
    for (const href of missing.filter((file) => !linked.has(file))) {
      linked.add(href)
      document.head.append(Object.assign(document.createElement('link'), { rel: 'modulepreload', crossOrigin: '', href }))
    }
  const module = await load().catch(async (error) => {
    if (isFirefox) throw error
    await fetchMissing('reload')
    return load()
  })
  for (const file of missing) loaded.add(file)
  return module
}
