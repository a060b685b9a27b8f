/** Keeps code that the first screen does not need out of what the player waits for. */
import { readFileSync } from 'node:fs'
import type { ESTree, Plugin } from 'vite'
import { parseSync } from 'vite'

const NOTHING = '\0nothing'

/**
 * The client's list loads whole floors, so that their files can enter themselves. One that only declares things has
 * no need of that: it comes with the code that imports it, which may be a module's.
 */
export function declarationsOnDemand(list: string): Plugin {
  return {
    name: 'declarations-on-demand',
    apply: 'build',
    enforce: 'pre',
    async resolveId(source, importer, { kind }) {
      // Only file patterns import by relative paths.
      if (!importer?.endsWith(list) || !source.startsWith('.') || kind !== 'import-statement') return null
      const file = await this.resolve(source, importer)
      return file && onlyDeclares(readFileSync(file.id, 'utf8')) ? NOTHING : file
    },
    load: (id) => (id === NOTHING ? '' : null),
  }
}

/** In doubt it does more: a call at the top of the file, or a static block, may be its way of entering itself. */
export function onlyDeclares(source: string): boolean {
  return parseSync('file.ts', source).program.body.every(isDeclaration)
}

function isDeclaration(node: ESTree.Node): boolean {
  switch (node.type) {
    case 'ImportDeclaration':
      return node.specifiers.length > 0
    case 'ExportNamedDeclaration':
      return !node.declaration || isDeclaration(node.declaration)
    case 'ClassDeclaration':
      return node.decorators.length === 0 && node.body.body.every(({ type }) => type !== 'StaticBlock')
    case 'VariableDeclaration':
      return node.declarations.every(({ init }) => init?.type !== 'CallExpression')
    default:
      return node.type === 'FunctionDeclaration' || node.type.startsWith('TS')
  }
}

/**
 * The drawing library switches on all its extensions when it is imported: events, filters, accessibility, loaders.
 * We draw with its bare renderer, so a file of it counts only when something of it is used.
 */
export function usedPartsOnly(library: string): Plugin {
  return {
    name: 'used-parts-only',
    apply: 'build',
    transform: { filter: { id: `**/node_modules/${library}/**` }, handler: () => ({ moduleSideEffects: false }) },
  }
}
