import type { Draft } from './Book'
import { Book, declared } from './Book'
import type { ComponentPiece } from './parts'
import type { Asset } from './pictures'
import { panelShade } from './surfaces'
import type { Box } from './types'

interface Where {
  /** The module's bundle; named like the package at first. */
  bundle?: string
  /** Folder in the bundle. */
  folder?: string
  /** Further folders that hold the same package. */
  alsoIn?: string[]
}

export interface PackageSource extends Required<Where> {
  name: string
  items: Record<string, Box | Asset>
}

/** All packages that have been declared, for the build. */
export const packages = new Map<string, PackageSource>()

/** Declares a package. Its items are what game code creates or binds classes to. */
export function uiPackage(name: string, items: Record<string, Box | Asset>, where: Where = {}): void {
  packages.set(name, { name, items, bundle: where.bundle ?? name, folder: where.folder ?? 'fui', alsoIn: where.alsoIn ?? [] })
  for (const [item, made] of Object.entries(items)) declared.set(`${name}/${item}`, made)
}

/** Writes all items of a package, and with them whatever they need. */
export function writePackage({ name, items }: PackageSource): Book {
  const book = new Book(name, `content/ui/${name}.ts`)
  for (const [item, made] of Object.entries(items)) {
    if ('asset' in made) book.add(item, withoutMark(made as Asset & Draft))
    else book.add(item, (made as ComponentPiece).component(book, item, 'night'))
  }
  for (const row of rowsOfLists(book)) book.removePicture(panelShade, row)
  return book
}

/** What this package's lists show. */
function rowsOfLists({ name, items }: Book): Set<string> {
  const lists = [...items.values()].flatMap((item) => (item.kind === 'component' ? item.children.filter(({ is }) => is === 'list') : []))
  return new Set(lists.map(({ set }) => String(set?.defaultItem ?? '').replace(`ui://${name}/`, '')))
}

function withoutMark({ asset: _, ...draft }: Asset & Draft): Draft {
  return draft
}
