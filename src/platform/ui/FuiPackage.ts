import type { Asset, AssetType } from '#platform/engine/assets/Asset'
import { AudioClip } from '#platform/engine/assets/AudioClip'
import { assets } from '#platform/engine/assets/assets'
import { BitmapFont } from '#platform/engine/assets/BitmapFont'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { TextFont } from '#platform/engine/assets/TextFont'
import { Texture } from '#platform/engine/render/Texture'
import { bindClass, buildLater, buildNow, classOfItem } from '#platform/ui/build'
import { fuiConfig } from '#platform/ui/config'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { PackageData } from '#platform/ui/format'
import { fuiHooks } from '#platform/ui/hooks'
import type { FuiClass } from '#platform/ui/kinds'
import { registerKind } from '#platform/ui/kinds'
import { PackageItem } from '#platform/ui/PackageItem'
import { itemsAt } from '#platform/ui/placedItems'
import { utf8 } from '#platform/util/ByteArray'

export type { FuiClass } from '#platform/ui/kinds'
export type { ItemKind, PackageItem } from '#platform/ui/PackageItem'

const FORMAT = 1
const SCHEME = 'ui://'

const byName = new Map<string, FuiPackage>()
const byPath = new Map<string, FuiPackage>()
const removedListeners: ((pkg: FuiPackage) => void)[] = []

/**
 * How many packages use each asset. A removed package keeps its textures while objects made from it exist, and if it is
 * added again meanwhile, both use the same textures.
 */
const assetUsers = new Map<Asset, number>()

function lastPart(path: string): string {
  return path.slice(path.lastIndexOf('/') + 1)
}

function folderOf(path: string): string {
  return path.slice(0, path.lastIndexOf('/') + 1)
}

function readPackage(file: BufferAsset): PackageData {
  const data = JSON.parse(utf8(file.bytes, 0, file.bytes.length)) as PackageData
  if (data?.format !== FORMAT) throw new Error(`format ${data?.format} instead of ${FORMAT}`)
  return data
}

/** Components, pictures, fonts and sounds that are loaded together. Objects are made from its items. */
export class FuiPackage {
  /** Writable, because a window may replace a package by its own. */
  static readonly byId = new Map<string, FuiPackage>()

  readonly id: string
  readonly name: string
  private readonly items = new Map<string, PackageItem>()
  private readonly pages: string[]
  private readonly heldAssets = new Set<Asset>()
  private objects = 0
  private removed = false

  private constructor(
    data: PackageData,
    /** Path of the package's description file in the bundle. */
    readonly path: string,
    private readonly bundle: Bundle | null,
  ) {
    this.id = data.id
    this.name = data.name
    this.pages = data.pages ?? []
    for (const [name, item] of Object.entries(data.items)) this.items.set(name, new PackageItem(this, name, item))
  }

  item(name: string): PackageItem | null {
    return this.items.get(name) ?? null
  }

  // --- what it stands on

  fuiPagePath(page: number): string {
    return folderOf(this.path) + (this.pages[page] ?? '')
  }

  fuiPage(page: number): Texture | null {
    return this.asset(this.pages[page], Texture)
  }

  fuiSound(file: string): AudioClip | null {
    return this.asset(file, AudioClip)
  }

  fuiFont(file: string): BitmapFont | TextFont | null {
    return this.asset(file, BitmapFont) ?? this.asset(file, TextFont)
  }

  /** For tests: it has to be used as if somebody else had made it. Packages that a test has written itself are spared. */
  get fuiIsForeign(): boolean {
    return fuiConfig.skipsOptional && this.bundle !== null
  }

  get fuiRemoved(): boolean {
    return this.removed
  }

  /** Called for each new object that uses something of this package. */
  fuiAddUser(): void {
    this.objects++
  }

  fuiRemoveUser(): void {
    this.objects--
    if (this.removed) this.release()
  }

  private asset<A extends Asset>(file: string | undefined, type: AssetType<A>): A | null {
    const asset = file === undefined ? null : (this.bundle?.get(folderOf(this.path) + file, type) ?? null)
    if (asset && !this.heldAssets.has(asset)) {
      this.heldAssets.add(asset)
      assetUsers.set(asset, (assetUsers.get(asset) ?? 0) + 1)
    }
    return asset
  }

  /** Also keeps textures that were never shown, because they have been loaded too. */
  private holdAll(): void {
    this.pages.forEach((_, page) => {
      this.fuiPage(page)
    })
    for (const { fuiData } of this.items.values()) {
      if (fuiData.kind === 'sound') this.fuiSound(fuiData.file)
      if (fuiData.kind === 'font') this.fuiFont(fuiData.file)
    }
  }

  private release(): void {
    if (this.objects > 0) return
    for (const asset of this.heldAssets) {
      const left = (assetUsers.get(asset) ?? 1) - 1
      if (left > 0) {
        assetUsers.set(asset, left)
        continue
      }
      assetUsers.delete(asset)
      assets.release(asset)
    }
    this.heldAssets.clear()
  }

  // --- adding and removing

  /** `path`: of the description file, or of a folder with a description file of the same name. Adding a path again returns the same package. */
  static add(bundle: Bundle, path: string): FuiPackage | null {
    const key = `${bundle.name}/${path}`
    const known = byPath.get(key)
    if (known) return known
    const inside = `${path}/${lastPart(path)}`
    const file = bundle.get(path, BufferAsset) ?? bundle.get(inside, BufferAsset)
    if (!file) {
      fuiHooks.log('error', 'FuiPackage.add', `no package loaded at "${key}"`)
      return null
    }
    try {
      const pkg = new FuiPackage(readPackage(file), bundle.has(path, BufferAsset) ? path : inside, bundle)
      pkg.register(key)
      pkg.holdAll()
      fuiHooks.packageAdded(bundle.name, pkg.name)
      return pkg
    } catch (error) {
      fuiHooks.log('error', 'FuiPackage.add', `"${key}" is no package that can be read:`, error)
      assets.reject(file)
      return null
    }
  }

  /** Adds a package without pictures, fonts and sounds. */
  static fuiAddData(data: PackageData, path: string): FuiPackage {
    const pkg = new FuiPackage(data, path, null)
    pkg.register(path)
    return pkg
  }

  /** Loads bundle and package: "mainLoading/MainLoading". */
  static addBuiltIn(path: string, done: (pkg: FuiPackage | null) => void): void {
    const fail = (error: unknown) => {
      fuiHooks.log('error', 'FuiPackage.addBuiltIn', `"${path}" was not loaded:`, error)
      done(null)
    }
    assets.loadBundle(folderOf(path).slice(0, -1), null, (error, bundle) => {
      const file = bundle?.list('', BufferAsset).find((entry) => lastPart(entry.path) === lastPart(path))
      if (!bundle || !file) return fail(error ?? new Error('no such package in the bundle'))
      bundle.loadDir(folderOf(file.path), null, (failed) => (failed ? fail(failed) : done(FuiPackage.add(bundle, file.path))))
    })
  }

  private register(key: string): void {
    FuiPackage.byId.set(this.id, this)
    byName.set(this.name, this)
    byPath.set(key, this)
  }

  static get(idOrName: string): FuiPackage | null {
    return FuiPackage.byId.get(idOrName) ?? byName.get(idOrName) ?? null
  }

  static remove(idOrName: string): void {
    const pkg = FuiPackage.get(idOrName)
    if (!pkg) {
      fuiHooks.log('warning', 'FuiPackage.remove', `No package found: ${idOrName}`)
      return
    }
    fuiHooks.packageRemoving(idOrName)
    for (const table of [FuiPackage.byId, byName, byPath]) {
      for (const [key, value] of table) if (value === pkg) table.delete(key)
    }
    pkg.removed = true
    for (const fn of removedListeners) fn(pkg)
    pkg.release()
  }

  /** `fn` is called with each package that is removed, so that pools can dispose its objects. */
  static fuiOnRemoved(fn: (pkg: FuiPackage) => void): void {
    removedListeners.push(fn)
  }

  static has(packageName: string, itemName?: string): boolean {
    const pkg = FuiPackage.get(packageName)
    return pkg !== null && (itemName === undefined || pkg.item(itemName) !== null)
  }

  // --- addresses

  static itemUrl(packageName: string, itemName: string): string {
    return `${SCHEME}${packageName}/${itemName}`
  }

  /** Returns the same key for URLs by name and by id; null if the URL names no loaded item. */
  static normalizeUrl(url: string): string | null {
    return FuiPackage.itemByUrl(url)?.url ?? null
  }

  static itemByUrl(url: string): PackageItem | null {
    if (!url?.startsWith(SCHEME)) return null
    const cut = url.indexOf('/', SCHEME.length)
    if (cut < 0) return null
    return FuiPackage.get(url.slice(SCHEME.length, cut))?.item(url.slice(cut + 1)) ?? null
  }

  /** Finds an item by the reference that this package's descriptions use: "Row", or "ui://other/Row". */
  fuiItemOf(reference: string): PackageItem | null {
    return reference.startsWith(SCHEME) ? FuiPackage.itemByUrl(reference) : this.item(reference)
  }

  // --- making objects

  static create<T extends FuiObject = FuiObject>(packageName: string, itemName: string, cls?: FuiClass<T>): T | null {
    return FuiPackage.createFromUrl(FuiPackage.itemUrl(packageName, itemName), cls)
  }

  static createFromUrl<T extends FuiObject = FuiObject>(url: string, cls?: FuiClass<T>): T | null {
    const item = FuiPackage.itemByUrl(url)
    if (item) return buildNow(item, cls) as T | null
    fuiHooks.log('error', 'FuiPackage.create', `unknown item "${url}"`)
    return null
  }

  /** Builds the object over several frames and calls `done` in a later one. `failed` is called if an existing item can't be built. */
  static createAsync(packageName: string, itemName: string, done: (object: FuiObject) => void, failed?: () => void): { cancel(): void } {
    const item = FuiPackage.get(packageName)?.item(itemName)
    if (item) return buildLater(item, done, failed)
    fuiHooks.log('error', 'FuiPackage.createAsync', `unknown item "${FuiPackage.itemUrl(packageName, itemName)}"`)
    return { cancel() {} }
  }

  /** Objects of this item are made with this class from now on. Throws for an unknown package or item. */
  static bindItem(url: string, cls: FuiClass): void {
    const item = FuiPackage.itemByUrl(url)
    if (!item) throw new Error(`no item "${url}" to bind ${cls.name} to`)
    bindClass(item, cls)
  }

  /**
   * Like `bindItem`, for what stands at the children of that name in the item, at any depth; of a list for its rows. False if nothing does.
   * A name that several children have gets those around it: "statusUI/list".
   */
  static bindChild(url: string, childName: string, cls: FuiClass): boolean {
    const outer = FuiPackage.itemByUrl(url)
    let items = outer ? [outer] : []
    for (const name of childName.split('/')) items = items.flatMap((item) => [...itemsAt(item, name)])
    for (const item of items) bindClass(item, cls)
    return items.length > 0
  }

  static bindKind(kind: 'button' | 'comboBox' | 'text' | 'inputText', cls: FuiClass): void {
    registerKind(kind, cls)
  }

  /** The class of objects made from that URL; null for an unknown item. */
  static fuiClassOf(url: string): FuiClass | null {
    const item = FuiPackage.itemByUrl(url)
    return item && classOfItem(item)
  }
}
