/** Checks the names in a step. A step with a wrong one would leave a new player stuck. */
import { GuideDefine } from '#common/define/GuideDefine'
import { MainNotes } from '#common/define/MainNotes'
import type { Book } from '#content/ui/kit/Book'
import { declared } from '#content/ui/kit/Book'
import { ContentError } from '#content/ui/kit/ContentError'
import { packages, writePackage } from '#content/ui/kit/uiPackage'
import '#content/ui/content'
import type { Step } from './steps'

type Fields = Record<string, unknown>
/** Returns what is wrong with the value of a field, if anything. */
type Check = (value: string, around: { record: Fields; kind: unknown; isAhead(id: string): boolean }) => string | false

/**
 * The scripts are read as text, so that checking a table runs none of them.
 */
const scriptFiles = import.meta.glob<string>('../../src/battle/extras/guide/scripts/*Scripts.ts', { eager: true, query: '?raw', import: 'default' })
/**
 * Takes the words between the braces of the first `registerScripts({…})` in a file; a file without
 * one adds nothing.
 */
const SCRIPTS = Object.values(scriptFiles).flatMap((source) => /registerScripts\(\{([^}]*)\}/.exec(source)?.[1].match(/\w+/g) ?? [])

/** Widgets of the HUD whose item has another name than the one on the screen. */
const WIDGETS: Record<string, string | undefined> = { joystickUI: 'BattleMoveUI', ghostControlUI: 'GhostControlUI' }
/**
 * Fields whose value is the id of a step. A new field of that sort goes unchecked until it is
 * listed here.
 */
const JUMPS = [
  'step',
  'skinStep',
  'battleFail',
  'isBattle',
  'isNoBattle',
  'guideGhost',
  'getGhost',
  'guideHuman',
  'getHuman',
  'overID',
  'clientGuideBattleOver',
]

/**
 * A package is written once and then kept, since many steps point into the same one.
 */
const books = new Map<string, Book>()

/**
 * Goes down one name at a time within one package. For `HumanControlUI-openBoxBtn` the item needs
 * a child `openBoxBtn`; a further name would be sought in the item which that child shows. Without
 * names it is enough that the item exists.
 */
function hasPath(pkg: string, item: string, names: string[]): boolean {
  const source = packages.get(pkg)
  if (source && !books.has(pkg)) books.set(pkg, writePackage(source))
  const draft = books.get(pkg)?.items.get(item)
  if (draft?.kind !== 'component' || names.length === 0) return draft !== undefined
  const child = draft.children.find(({ name }) => name === names[0])
  return !!child && (names.length === 1 || hasPath(pkg, child.item ?? '', names.slice(1)))
}

const jump: Check = (id, { isAhead }) => !isAhead(id) && `jumps to ${id}, which is no later step`
const note: Check = (name) => !Object.values<string>(MainNotes).includes(name) && `names the unknown notification "${name}"`
const module: Check = (id) => !packages.has(id) && `names the module "${id}", which has no package`

/**
 * Looked up by field name at any depth of a step, so an entry here applies wherever that name
 * occurs. False means that all is well, and a field without a check passes.
 */
const CHECKS: Record<string, Check | undefined> = {
  ...Object.fromEntries(JUMPS.map((field) => [field, jump])),
  noticeName: note,
  noticeList: note,
  module,
  moduleList: module,
  typeFun: (kind) => !Object.values<string>(GuideDefine).includes(kind) && `is of the unknown kind "${kind}"`,
  // `role_` and digits is a script. Where something is shown, the name is an item of the package,
  // unless there is a `type`: then `type: 1` means `CommTxtCom1` and the name isn't checked.
  // Elsewhere it is free.
  name(name, { record, kind }) {
    if (/^role_\d+$/.test(name)) return !SCRIPTS.includes(name) && `names the unknown script "${name}"`
    const isShown = kind === GuideDefine.CREATE_GUI || kind === GuideDefine.CREATE_GUI_EX || 'parent' in record
    const item = 'type' in record ? `CommTxtCom${record.type}` : name
    return isShown && !declared.has(`guide/${item}`) && `shows "${item}", which the package lacks`
  },
  // The part before the first dash is the widget: `ghostControlUI-attackComp` is sought as the
  // child `attackComp` of `GhostControlUI`.
  parent(path) {
    const [widget, ...inside] = path.split('-')
    return !hasPath('battleModule', WIDGETS[widget] ?? widget, inside) && `points at "${path}", which the battle's HUD lacks`
  },
  key: (path, { kind }) =>
    kind === GuideDefine.GET_MODULE_COMP && !hasPath('HudMain', 'HudMainUI', path.split('-')) && `points at "${path}", which the lobby lacks`,
}

/**
 * Yields plain values with the innermost object around them, by which `name` is judged. Entries of
 * an array count as values of its field: `noticeList: ['A', 'B']` yields two.
 */
function* fieldsOf(record: Fields): Generator<[field: string, value: unknown, record: Fields]> {
  for (const [field, cell] of Object.entries(record)) {
    for (const value of [cell].flat()) {
      if (typeof value === 'object' && value) yield* fieldsOf(value as Fields)
      else if (value !== undefined) yield [field, value, record]
    }
  }
}

export function checkSteps(table: string, steps: readonly Step[]): void {
  for (const [i, { id, typeFun: kind, param, args }] of steps.entries()) {
    const later = steps.slice(i + 1)
    const isAhead = (target: string) => later.some((one) => String(one.id) === target)
    const problems = [...fieldsOf({ typeFun: kind, param, args })].map(([field, value, record]) => CHECKS[field]?.(String(value), { record, kind, isAhead }))
    // Ids must rise strictly, and this is reported before anything else. After the last step the
    // comparison is with NaN and so false, which leaves the other problems to decide.
    const problem = Number(later[0]?.id) <= Number(id) ? 'runs into the next section' : problems.find(Boolean)
    if (problem) throw new ContentError(`content/tables/rows/${table}.ts: step ${id} ${problem}`)
  }
}
