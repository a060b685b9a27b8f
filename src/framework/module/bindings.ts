/** Binds children, buttons, controllers and notifications to members of a class by their names. */

import { FuiUtil } from '#framework/ui/FuiUtil'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiList } from '#platform/ui/FuiList'
import { FuiObject } from '#platform/ui/FuiObject'
import { noteMissing, reportMissing } from '#platform/ui/missingNames'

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

// --- declarations, stored once for each class

/** By prototype: the bindings that this class declares itself. */
const declaredBindings = new WeakMap<object, Bindings>()

function bindingsOf(prototype: object): Bindings {
  let own = declaredBindings.get(prototype)
  if (!own) {
    own = { clicks: [], controllers: [] }
    declaredBindings.set(prototype, own)
  }
  return own
}

/** Calls the method when the child with that name is clicked; without a name, when the object itself is. */
export function Click(child?: string, options?: Options): MethodDecorator {
  return (prototype, method) => {
    bindingsOf(prototype).clicks.push({ child, method: String(method), ...options })
  }
}

/** The method also handles that notification, as a method "$" + name does: `@Notification(MainNotes.USER_DATA_UPDATE)`. */
export function Notification(name: string): MethodDecorator {
  return (prototype, method) => {
    // Calls the method by its name, so that a subclass may replace it.
    const handler = function (this: Record<string | symbol, Method>, body: unknown) {
      return this[method](body)
    }
    Object.defineProperty(prototype, `$${name}`, { value: handler, writable: true, configurable: true })
  }
}

/** Sets the member to a controller of the named child, or of the object itself. */
export function Controller(name: string, child?: string, options?: Options): PropertyDecorator {
  return (prototype, member) => {
    bindingsOf(prototype).controllers.push({ child, name, member: String(member), ...options })
  }
}

// --- shared classes

/**
 * Pages can share a class although their packages call its children and controllers otherwise. The page's subclass tells its own names:
 * `static packageNames = { btnGet: 'btnReceive' }`.
 */
export function nameInPackage(target: object, name: string): string {
  const { packageNames } = target.constructor as { packageNames?: Record<string, string> }
  return packageNames?.[name] ?? name
}

/** Makes renamed children members under the names that the shared class uses. */
function bindRenamed(target: FuiComponent): void {
  const { packageNames = {} } = target.constructor as { packageNames?: Record<string, string> }
  for (const [member, name] of Object.entries(packageNames)) {
    const child = FuiUtil.findChildRecursive(target, name)
    if (child) (target as unknown as Members)[member] = child
  }
}

// --- applying them

/** The base class comes first. */
function prototypesOf(object: object): object[] {
  const chain: object[] = []
  let prototype = Object.getPrototypeOf(object)
  while (prototype && prototype !== Object.prototype) {
    chain.unshift(prototype)
    prototype = Object.getPrototypeOf(prototype)
  }
  return chain
}

/** Call it after the named children have become members. */
export function applyBindings(target: FuiComponent): void {
  bindRenamed(target)
  const bindings = prototypesOf(target).flatMap((prototype) => declaredBindings.get(prototype) ?? [])
  for (const controller of bindings.flatMap(({ controllers }) => controllers)) bindController(target, controller)
  for (const click of bindings.flatMap(({ clicks }) => clicks)) bindClick(target, click)
  reportUnbound(target)
}

/** Whether the class listens to clicks on that child. */
export function hearsClicksOn(target: FuiComponent, child: string): boolean {
  return prototypesOf(target).some((prototype) => declaredBindings.get(prototype)?.clicks.some((click) => click.child === child))
}

/** null for a child that the package lacks. */
function findBoundObject(target: FuiComponent, { child }: Binding): FuiObject | null {
  const holder = child === undefined ? target : (target as unknown as Members)[child]
  return holder instanceof FuiObject ? holder : null
}

function bindController(target: FuiComponent, binding: ControllerBinding): void {
  const holder = findBoundObject(target, binding)
  const child = nameInPackage(target, binding.child ?? target.constructor.name)
  if (!holder) {
    if (!binding.optional) reportMissing(target, 'child', child, `组件 ${child} 不存在`)
    return
  }
  const name = nameInPackage(target, binding.name)
  const controller = holder instanceof FuiComponent ? holder.findController(name) : null
  if (controller) (target as unknown as Members)[binding.member] = controller
  else if (!binding.optional) reportMissing(holder, 'controller', name, `组件 ${child} 的控制器 ${name} 不存在`)
}

function bindClick(target: FuiComponent, binding: ClickBinding): void {
  const button = findBoundObject(target, binding)
  if (button) button.onClick((target as unknown as Record<string, Method>)[binding.method], target)
  else if (!binding.optional) noteMissing(target, 'child', nameInPackage(target, String(binding.child)))
}

/** Members declared as `btnBuy!: FuiButton` that no child has filled. Only tests list them, in `boundNames` of their class. */
function reportUnbound(target: FuiComponent): void {
  for (const { constructor: type } of prototypesOf(target)) {
    const names: string[] = Object.getOwnPropertyDescriptor(type, 'boundNames')?.value ?? []
    for (const name of names) if ((target as unknown as Members)[name] === undefined) reportMissing(target, 'child', nameInPackage(target, name))
  }
}

// --- notifications by method name

const interestsOfClass = new WeakMap<object, string[]>()

/**
 * Names of the notifications that methods of the object handle: "$USER_DATA_UPDATE" does so for "USER_DATA_UPDATE". For a method that handles
 * several, the class has `$ITEM_DATA_UPDATE = this.showPrice`, or the method is declared with `@Notification`.
 */
export function declaredInterests(object: object): string[] {
  const prototype = Object.getPrototypeOf(object)
  let names = interestsOfClass.get(prototype)
  if (!names) {
    const methods = prototypesOf(object).flatMap((type) => {
      const members = Object.getOwnPropertyDescriptors(type)
      return Object.keys(members).filter((name) => name.startsWith('$') && typeof members[name].value === 'function')
    })
    names = [...new Set(methods)].map((name) => name.slice(1))
    interestsOfClass.set(prototype, names)
  }
  const own = Object.entries(object).filter(([name, value]) => name.startsWith('$') && typeof value === 'function')
  return [...names, ...own.map(([name]) => name.slice(1))]
}

// --- children by name

/** Names that the UI editor gives to children without a name. */
const DEFAULT_NAME = /^n\d+\b/

/**
 * Makes every named descendant of `component` the member of that name of `target`. Of several with the same name the last one is used, but rows of
 * lists come after all others: packages may leave sample rows, whose buttons are often called like those beside the list.
 */
export function BindFuiNameToMember(target: object, component: FuiComponent): void {
  const outsideLists: FuiObject[] = []
  const visit = (parent: FuiComponent, isInList: boolean) => {
    for (const child of parent.children) {
      if (child.name && !DEFAULT_NAME.test(child.name)) {
        if (isInList) bindChild(target, child)
        else outsideLists.push(child)
      }
      if (child instanceof FuiComponent) visit(child, isInList || child instanceof FuiList)
    }
  }
  visit(component, false)
  for (const child of outsideLists) bindChild(target, child)
}

function bindChild(target: object, child: FuiObject): void {
  if (canBind(target, child.name)) (target as Members)[child.name] = child
}

/**
 * A child called "mask" would clip its window, and one called "node" break it: names that the class uses itself aren't bound. `getChild` finds
 * such children. A field with an initialiser counts as used, `= null` and `= undefined` too, so a child fills only fields that have none.
 */
function canBind(target: object, name: string): boolean {
  if (!(name in target)) return true
  if (name in Object.getPrototypeOf(target)) return false
  // Of several children with one name the last is bound.
  const value = (target as Members)[name]
  return value instanceof FuiObject && value.name === name
}
