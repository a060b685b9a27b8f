import type { Plugin } from 'vite'

/**
 * Only Chromium asks again for a script that it once couldn't get; in other browsers it stays missing until the page is loaded anew. So there the files of an
 * import are fetched first, and it only begins when they have come.
 */
export function lastingImports(): Plugin {
  return {
    name: 'lasting-imports',
    apply: 'build',
    transform: {
      filter: { id: /vite\/preload-helper/ },
      handler: (code) =>
        `${code.replace('export const __vitePreload', 'const preload')};const fetched = new Set();export const __vitePreload = ${importFetched}`,
    },
  }
}

/** What Vite calls for each import, and the files that have been fetched for it. Both stand in Vite's helper, into which the function below is written. */
declare const preload: (load: () => Promise<unknown>, files: readonly string[], importer: string) => Promise<unknown>
declare const fetched: Set<string>

async function importFetched(load: () => Promise<unknown>, files: readonly string[] = [], importer: string): Promise<unknown> {
  const fetchOnce = async (file: string) => {
    const address = new URL(file, importer).href
    if (fetched.has(address)) return
    const reply = await fetch(address, { cache: 'force-cache' })
    if (!reply.ok) throw new Error(`${address} answers with status ${reply.status}`)
    // Only what has come whole is in the browser's cache.
    await reply.arrayBuffer()
    fetched.add(address)
  }
  // An app's files lie on the device.
  if (location.protocol.startsWith('http') && !navigator.userAgent.includes('Chrome/')) await Promise.all(files.map(fetchOnce))
  return preload(load, files, importer)
}
