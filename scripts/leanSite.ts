/** Keeps code that the first screen does not need out of what the player waits for. */
import { readFileSync } from 'node:fs'
import type { ESTree, Plugin } from 'vite'
import { parseSync } from 'vite'

const NOTHING = '\0nothing'

/**
 * The client's list loads whole floors, so that their files can register themselves. Files that only declare things don't need that: they are
 * loaded with the code that imports them, which may be a module's.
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

/** When in doubt the answer is no: any code that runs while the file loads may register something, even a constructor. */
export function onlyDeclares(source: string): boolean {
  return !runsAtLoad(parseSync('file.ts', source).program)
}

/** Constructors that certainly register nothing. */
const CONTAINERS = /^(?:Map|Set|WeakMap|WeakSet|Color|\w+Array)$/

function runsAtLoad(part: unknown): boolean {
  if (typeof part !== 'object' || part === null) return false
  const node = part as ESTree.Node
  switch (node.type) {
    case 'ExpressionStatement':
    case 'CallExpression':
    case 'StaticBlock':
      return true
    case 'NewExpression':
      return node.callee.type !== 'Identifier' || !CONTAINERS.test(node.callee.name) || runsAtLoad(node.arguments)
    case 'ImportDeclaration':
      return node.specifiers.length === 0
    case 'ClassDeclaration':
      return node.decorators.length > 0 || runsAtLoad(node.body)
    case 'PropertyDefinition':
      return node.static && runsAtLoad(node.value)
    case 'MethodDefinition':
    case 'FunctionDeclaration':
    case 'FunctionExpression':
    case 'ArrowFunctionExpression':
      return false
    default:
      return Object.values(node).some(runsAtLoad)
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
