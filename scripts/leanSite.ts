/** Keeps code that the first screen does not need out of what the player waits for. */
import { readFileSync } from 'node:fs'
import { basename } from 'node:path'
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
    // Decorators of methods run too, as does a call after `extends`, but all of them only change their own class.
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

/** Files of the drawing library with what they export. Nothing calls that, since `withoutEval.ts` has replaced its callers. */
const CODE_BUILDERS: Record<string, string> = {
  GenerateShaderSyncCode: 'generateShaderSyncCode',
  generateUniformsSync: 'generateUniformsSync',
  createUboSyncSTD40: 'createUboSyncFunctionSTD40',
}

/**
 * The drawing library switches on all its extensions when it is imported: events, filters, accessibility, loaders.
 * We draw with its bare renderer, so a file of it counts only when something of it is used.
 */
export function usedPartsOnly(library: string): Plugin {
  const filter = { id: `**/node_modules/${library}/**` }
  return {
    name: 'used-parts-only',
    apply: 'build',
    load: {
      filter,
      handler(id) {
        const name = CODE_BUILDERS[basename(id, '.mjs')]
        return name ? `export const ${name} = null` : null
      },
    },
    transform: { filter, handler: () => ({ moduleSideEffects: false }) },
  }
}

type Members = Map<string, string | number>

/**
 * Replaces members of enumerations, such as `GameModeID.free`, by their values, so that the built site can leave most enumerations out. It keeps
 * those that are also used as objects, for example to look up a name.
 */
export function enumValues(sources: readonly string[]): Plugin {
  const enums = new Map(sources.flatMap((source) => [...enumsOf(source)]))
  return {
    name: 'enum-values',
    apply: 'build',
    enforce: 'pre',
    transform: { filter: { id: /\.ts$/, code: '#common/define/' }, handler: (code) => ({ code: withEnumValues(code, enums), map: null }) },
  }
}

/** The members of each exported enumeration whose values stand in the source or follow from the member before. */
export function enumsOf(source: string): Map<string, Members> {
  const enums = new Map<string, Members>()
  for (const statement of parseSync('file.ts', source).program.body) {
    const declaration = statement.type === 'ExportNamedDeclaration' ? statement.declaration : null
    if (declaration?.type !== 'TSEnumDeclaration') continue
    const members: Members = new Map()
    let next: number | undefined = 0
    for (const { id, initializer } of declaration.body.members) {
      const value: string | number | undefined = initializer ? literalValue(initializer) : next
      next = typeof value === 'number' ? value + 1 : undefined
      if (id.type === 'Identifier' && value !== undefined) members.set(id.name, value)
    }
    enums.set(declaration.id.name, members)
  }
  return enums
}

function literalValue(node: ESTree.Expression): string | number | undefined {
  if (node.type === 'Literal' && (typeof node.value === 'number' || typeof node.value === 'string')) return node.value
  const negated = node.type === 'UnaryExpression' && node.operator === '-' ? literalValue(node.argument) : undefined
  return typeof negated === 'number' ? -negated : undefined
}

export function withEnumValues(code: string, enums: ReadonlyMap<string, Members>): string {
  const { program } = parseSync('file.ts', code)
  const imported = new Map<string, Members>()
  for (const statement of program.body) {
    if (statement.type !== 'ImportDeclaration' || !statement.source.value.startsWith('#common/define/')) continue
    for (const part of statement.specifiers) {
      const members = part.type === 'ImportSpecifier' && part.imported.type === 'Identifier' ? enums.get(part.imported.name) : undefined
      if (members) imported.set(part.local.name, members)
    }
  }
  const uses: { start: number; end: number; value: string | number }[] = []
  const visit = (part: unknown): void => {
    if (typeof part !== 'object' || part === null) return
    const node = part as ESTree.Node
    if (node.type === 'MemberExpression' && !node.computed && node.object.type === 'Identifier' && node.property.type === 'Identifier') {
      const value: string | number | undefined = imported.get(node.object.name)?.get(node.property.name)
      if (value !== undefined) uses.push({ start: node.start, end: node.end, value })
    } else Object.values(node).forEach(visit)
  }
  if (imported.size > 0) visit(program)
  let result = code
  // From the end, so that the earlier places stay right.
  for (const { start, end, value } of uses.sort((a, b) => b.start - a.start)) result = `${result.slice(0, start)}(${JSON.stringify(value)})${result.slice(end)}`
  return result
}
