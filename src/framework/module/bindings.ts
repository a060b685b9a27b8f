/** Ties what a package names to the members of the class that shows it. */

import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiObject } from '#platform/ui/FuiObject'
import { reportMissing } from '#platform/ui/missingNames'

type Members = Record<string, unknown>
type Method = (...args: unknown[]) => unknown

interface Options {
  /** The package may lack the child. */
  optional?: boolean
}
interface Binding extends Options {
  /** undefined: the object itself. */
  child: string | undefined
}
interface ClickBinding extends Binding {
  method: string
}
interface ControllerBinding extends Binding {
  name: string
  member: string
}
interface Bindings {
  clicks: ClickBinding[]
  controllers: ControllerBinding[]
}

// --- declarations, noted once for each class

/** By prototype: the bindings that this class declares itself. */
const declared = new WeakMap<object, Bindings>()

function bindingsOf(prototype: object): Bindings {
  let own = declared.get(prototype)
  if (!own) {
    own = { clicks: [], controllers: [] }
    declared.set(prototype, own)
  }
  return own
}

/** The method runs on clicks of the child with that name; without a name, on those of the object itself. */
export function Click(child?: string, options?: Options): MethodDecorator {
  return (prototype, method) => {
    bindingsOf(prototype).clicks.push({ child, method: String(method), ...options })
  }
}

/** The member gets that controller of the named child, or of the object itself. */
export function Controller(name: string, child?: string, options?: Options): PropertyDecorator {
  return (prototype, member) => {
    bindingsOf(prototype).controllers.push({ child, name, member: String(member), ...options })
  }
}

// --- applying them

/** From the base class down. */
function prototypesOf(object: object): object[] {
  const chain: object[] = []
  for (let one = Object.getPrototypeOf(object); one && one !== Object.prototype; one = Object.getPrototypeOf(one)) chain.unshift(one)
  return chain
}

/** Controllers first, then clicks; the named children must be members by now. */
export function applyBindings(target: FuiComponent): void {
  const bindings = prototypesOf(target).flatMap((prototype) => declared.get(prototype) ?? [])
  for (const { controllers } of bindings) for (const one of controllers) bindController(target, one)
  for (const { clicks } of bindings) for (const one of clicks) bindClick(target, one)
  reportUnbound(target)
}

/** null for a child that the package lacks. */
function holderOf(target: FuiComponent, { child, optional }: Binding): FuiObject | null {
  const holder = child === undefined ? target : (target as unknown as Members)[child]
  if (holder instanceof FuiObject) return holder
  return optional ? null : reportMissing(target, 'child', String(child))
}

function bindController(target: FuiComponent, binding: ControllerBinding): void {
  const holder = holderOf(target, binding)
  if (!holder) return
  const controller = holder instanceof FuiComponent ? holder.findController(binding.name) : null
  if (controller) (target as unknown as Members)[binding.member] = controller
  else if (!binding.optional) reportMissing(holder, 'controller', binding.name)
}

function bindClick(target: FuiComponent, binding: ClickBinding): void {
  holderOf(target, binding)?.onClick((target as unknown as Record<string, Method>)[binding.method], target)
}

/** Members declared as `btnBuy!: FuiButton` that no child has filled. Only tests list them, in `boundNames` of their class. */
function reportUnbound(target: FuiComponent): void {
  for (const { constructor: type } of prototypesOf(target)) {
    const names: string[] = Object.getOwnPropertyDescriptor(type, 'boundNames')?.value ?? []
    for (const name of names) if ((target as unknown as Members)[name] === undefined) reportMissing(target, 'child', name)
  }
}

// --- notifications by method name

const interests = new WeakMap<object, string[]>()

/**
 * Names of the notifications that methods of the object handle: "$USER_DATA_UPDATE" does so for "USER_DATA_UPDATE". For a method that handles
 * several, the class has `$ITEM_DATA_UPDATE = this.showPrice`.
 */
export function declaredInterests(object: object): string[] {
  const prototype = Object.getPrototypeOf(object)
  let names = interests.get(prototype)
  if (!names) {
    const methods = prototypesOf(object).flatMap((one) => {
      const members = Object.getOwnPropertyDescriptors(one)
      return Object.keys(members).filter((name) => name.startsWith('$') && typeof members[name].value === 'function')
    })
    names = [...new Set(methods)].map((name) => name.slice(1))
    interests.set(prototype, names)
  }
  const own = Object.entries(object).filter(([name, value]) => name.startsWith('$') && typeof value === 'function')
  return [...names, ...own.map(([name]) => name.slice(1))]
}

// --- children by name

/** Names that the UI editor gives to children without a name. */
const DEFAULT_NAME = /^n\d+\b/

/** Every named descendant of `component` becomes the member of that name of `target`; of several with one name the last. */
export function BindFuiNameToMember(target: object, component: FuiComponent): void {
  for (const child of component.children) {
    if (child.name && !DEFAULT_NAME.test(child.name) && isFree(target, child.name)) (target as Members)[child.name] = child
    if (child instanceof FuiComponent) BindFuiNameToMember(target, child)
  }
}

/**
 * A child called "mask" would clip its window, and one called "node" break it: names that the class uses itself aren't bound. `getChild` finds
 * such children. A field with an initialiser counts as used, `= null` and `= undefined` too, so a child fills only fields that have none.
 */
function isFree(target: object, name: string): boolean {
  if (!(name in target)) return true
  if (name in Object.getPrototypeOf(target)) return false
  // Of several children with one name the last is bound.
  const value = (target as Members)[name]
  return value instanceof FuiObject && value.name === name
}
