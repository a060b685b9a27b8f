/**
 * Makes objects from the items of packages. A component's description is first turned into a list of steps, in which
 * children are referred to by number. Objects can be built at once or over several frames; both ways run the same steps.
 */
import { guard, reportError } from '#platform/engine/current'
import { now, timers } from '#platform/engine/time'
import { fuiConfig } from '#platform/ui/config'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { bindGears, building } from '#platform/ui/FuiGears'
import type { FuiGroup } from '#platform/ui/FuiGroup'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiScrollPane } from '#platform/ui/FuiScrollPane'
import { FuiTransition } from '#platform/ui/FuiTransition'
import type { ComponentData, ObjectData } from '#platform/ui/format'
import { fuiHooks } from '#platform/ui/hooks'
import type { FuiClass } from '#platform/ui/kinds'
import { classOfKind } from '#platform/ui/kinds'
import { unfinished } from '#platform/ui/layouts'
import type { PackageItem } from '#platform/ui/PackageItem'

// --- classes

const bindings = new Map<string, FuiClass>()

export function bindClass(item: PackageItem, cls: FuiClass): void {
  bindings.set(item.url, cls)
}

/** Looked up for each object, because the game may bind another class at any time. null for an item that isn't an object. */
export function classOfItem(item: PackageItem): FuiClass | null {
  const data = item.fuiData
  if (data.kind === 'font' || data.kind === 'sound') return null
  return bindings.get(item.url) ?? classOfKind(data.kind === 'component' ? (data.as ?? 'component') : data.kind)
}

// --- steps

/** Where the finished object is added. */
interface Place {
  site: ComponentSite
  number: number
  data: ObjectData
}

/** A component that is being built. */
interface ComponentSite {
  readonly component: FuiComponent
  readonly steps: readonly BuildStep[]
  at: number
  /** The children by their number in the description. One that couldn't be made is missing. */
  readonly made: (FuiObject | undefined)[]
  /** null for the outermost component. */
  readonly place: Place | null
}

export type BuildStep = (site: ComponentSite, build: Build) => void

function stepsOf(item: PackageItem): readonly BuildStep[] {
  item.fuiSteps ??= compileComponent(item.owner, item.fuiData as ComponentData)
  return item.fuiSteps
}

function compileComponent(pkg: FuiPackage, data: ComponentData): BuildStep[] {
  return [
    ({ component }) => applyData(component, data),
    ...data.children.map((child, number) => compileChild(pkg, child, number)),
    ({ component }) => {
      for (const controller of data.controllers ?? []) component.fuiAddController(controller)
      if (data.scroll) component.fuiSetScrollPane(new FuiScrollPane(component, data.scroll))
    },
    ...data.children.map((child, number) => compileTies(data.children, child, number)),
    ({ component }) => {
      for (const transition of data.transitions ?? []) component.fuiAddTransition(new FuiTransition(component, transition))
      if (data.hitArea) component.hitArea = component.findChild(data.hitArea)
      if (data.mask) component.mask = component.findChild(data.mask)
      component.fuiParts(data.options ?? {})
    },
    ({ component }) => component.onConstruct(),
  ]
}

/** A list isn't an item of its own, but may have rows and scroll. */
function compileList(pkg: FuiPackage, data: ObjectData): BuildStep[] {
  return compileComponent(pkg, { kind: 'component', size: data.size ?? [0, 0], children: data.rows ?? [], scroll: data.scroll })
}

/** Applies the component's own data, before its first child is made. */
function applyData(component: FuiComponent, data: ComponentData): void {
  component.fuiInitSize(...data.size)
  component.opaque = data.opaque !== false
  if (data.pivot) component.setPivot(data.pivot[0], data.pivot[1], data.pivot[2] === 1)
  if (data.margins) component.fuiSetMargins(...data.margins)
  if (data.grow) component.fuiSetGrow(data.grow)
  if (data.clip) component.clipChildren = true
  if (data.data !== undefined) component.fuiSetCustomData(data.data)
}

function compileChild(pkg: FuiPackage, data: ObjectData, number: number): BuildStep {
  const listSteps = data.is === 'list' && !data.item ? compileList(pkg, data) : null
  return (site, build) => {
    if (data.optional && fuiConfig.skipsOptional) return
    const item = data.item ? pkg.fuiItemOf(data.item) : null
    if (data.item && !item) fuiHooks.log('error', 'FuiPackage.create', `unknown item "${data.item}" in ${site.component.resourceUrl}`)
    const object = construct((item && classOfItem(item)) ?? classOfKind(data.is), item)
    const place = { site, number, data }
    const steps = item?.kind === 'component' ? stepsOf(item) : listSteps
    if (steps) build.open(object as FuiComponent, steps, place)
    else addToParent(object, place)
  }
}

function construct(cls: FuiClass, item: PackageItem | null): FuiObject {
  const object = new cls()
  if (!item) return object
  object.fuiItem = item
  item.owner.fuiAddUser()
  object.fuiFromItem(item)
  return object
}

/** A finished child gets the properties of its layout before it is added, because some parents look at the names of added children. */
function addToParent(object: FuiObject, { site, number, data }: Place): void {
  object.fuiSetup(data)
  site.made[number] = object
  site.component.addChild(object)
}

/** Connects a child with its siblings and with the controllers, all of which exist by now. */
function compileTies(children: ObjectData[], data: ObjectData, number: number): BuildStep {
  const numberOf = (name: string) => children.findIndex((child) => child.name === name)
  const group = data.group === undefined ? -1 : numberOf(data.group)
  const relations = (data.relations ?? []).map(([kind, target, percent]) => ({
    kind,
    target: target ? numberOf(target) : null,
    percent: percent === 1,
  }))
  return ({ component, made }) => {
    const object = made[number]
    if (!object) return
    if (group >= 0) object.group = (made[group] as FuiGroup | undefined) ?? null
    for (const { kind, target, percent } of relations) {
      const other = target === null ? component : made[target]
      if (other) object.addRelation(other, kind, percent)
    }
    bindGears(object, data, component)
  }
}

// --- building

class Build {
  readonly result: FuiObject
  /** The components being built, the innermost last. None of them has a parent yet. */
  private readonly sites: ComponentSite[] = []

  constructor(item: PackageItem, cls: FuiClass) {
    this.result = construct(cls, item)
    if (item.kind === 'component') this.open(this.result as FuiComponent, stepsOf(item), null)
  }

  /** Begins a component. Its steps run before the remaining steps of its parent. */
  open(component: FuiComponent, steps: readonly BuildStep[], place: Place | null): void {
    unfinished.add(component)
    this.sites.push({ component, steps, at: 0, made: [], place })
  }

  /** Runs one step; false if nothing is left. An error in a step only costs that part of the screen. */
  step(): boolean {
    const site = this.sites[this.sites.length - 1]
    if (!site) return false
    const step = site.steps[site.at++]
    building.depth++
    if (step) guard(step, null, site, this)
    else {
      this.sites.pop()
      unfinished.delete(site.component)
      if (site.place) guard(addToParent, null, site.component, site.place)
    }
    building.depth--
    return this.sites.length > 0
  }

  abandon(): void {
    for (const { component } of this.sites.reverse()) {
      unfinished.delete(component)
      component.dispose()
    }
    this.result.dispose()
  }
}

/** null if the item isn't an object or its constructor throws. */
function startBuild(item: PackageItem, cls: FuiClass | null): Build | null {
  if (!cls) {
    fuiHooks.log('error', 'FuiPackage.create', `"${item.url}" is a ${item.kind}, no object`)
    return null
  }
  try {
    return new Build(item, cls)
  } catch (error) {
    reportError(error)
    return null
  }
}

export function buildNow(item: PackageItem, cls: FuiClass | null = classOfItem(item)): FuiObject | null {
  const build = startBuild(item, cls)
  while (build?.step());
  return build?.result ?? null
}

// --- building between frames

interface Job {
  item: PackageItem
  done: (object: FuiObject) => void
  failed?: () => void
  build: Build | null
  cancelled: boolean
}

/** The oldest first. Only the first one is being built. */
const jobs: Job[] = []

/** Calls `done` in a later frame, or `failed` if there won't be an object. */
export function buildLater(item: PackageItem, done: (object: FuiObject) => void, failed?: () => void): { cancel(): void } {
  const job: Job = { item, done, failed, build: null, cancelled: false }
  jobs.push(job)
  if (jobs.length === 1) timers.once(work)
  return {
    cancel() {
      job.cancelled = true
    },
  }
}

/** False if the job is done. */
function advance(job: Job): boolean {
  if (!job.cancelled && job.item.owner.fuiRemoved) {
    fuiHooks.log('error', 'FuiPackage.createAsync', `the package of "${job.item.url}" has been removed meanwhile`)
    job.cancelled = true
    if (job.failed) guard(job.failed)
  }
  if (job.cancelled) {
    job.build?.abandon()
    return false
  }
  job.build ??= startBuild(job.item, classOfItem(job.item))
  if (job.build?.step()) return true
  if (job.build) guard(job.done, null, job.build.result)
  else if (job.failed) guard(job.failed)
  return false
}

/** Builds for a limited time. It is repeated by a timer and not once per frame, because on a slow device that would take too long. */
function work(): void {
  const start = now()
  do if (!advance(jobs[0])) jobs.shift()
  while (jobs.length > 0 && now() - start < fuiConfig.asyncBuildBudget)
  if (jobs.length > 0) timers.once(work)
}
