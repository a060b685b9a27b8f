import type { Unit, Words } from './kinds'

/** The characters that these bundles need in the page's fonts, or those of all bundles. */
export function wordsIn(units: readonly Unit[], bundles?: readonly string[]): Required<Words> {
  const all = units.filter(({ bundle }) => !bundles || bundles.includes(bundle))
  const characters = (kind: keyof Words) => [...new Set(all.map(({ words }) => words?.[kind] ?? '').join(''))].sort().join('')
  return { body: characters('body'), title: characters('title') }
}
