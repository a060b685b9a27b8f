import type { ESTree, Plugin } from 'vite'
import { parseSync, Visitor } from 'vite'

/**
 * A declaration like `btnBuy!: FuiButton` doesn't exist at run time, so nothing would notice that the package has no such child. For tests, each
 * class gets the names of these members as `boundNames`; the binding then reports those that stay empty.
 */
export function boundNames(): Plugin {
  return {
    name: 'bound-names',
    enforce: 'pre',
    // Put in behind the brace that opens the class, so that every line keeps its number.
    transform: { filter: { id: /\/src\/.*\.ts$/, code: /\w!: / }, handler: (source) => ({ code: withBoundNames(source), map: null }) },
  }
}

function withBoundNames(source: string): string {
  const lists: [at: number, names: string[]][] = []
  const visitor = new Visitor({
    ClassDeclaration({ superClass, body }) {
      if (superClass) lists.push([body.start + 1, body.body.flatMap((member) => childName(member, source) ?? [])])
    },
  })
  visitor.visit(parseSync('file.ts', source).program)
  return lists.reduceRight(
    (code, [at, names]) => (names.length > 0 ? `${code.slice(0, at)} static boundNames = ${JSON.stringify(names)};${code.slice(at)}` : code),
    source,
  )
}

/** Members that a decorator or the file itself fills are no children. */
function childName(member: ESTree.ClassElement, source: string): string | null {
  if (member.type !== 'PropertyDefinition' || !member.definite || member.decorators.length > 0 || member.key.type !== 'Identifier') return null
  const { name } = member.key
  return new RegExp(`this\\.${name.replaceAll('$', '\\$')} (?:\\?\\?)?= `).test(source) ? null : name
}
