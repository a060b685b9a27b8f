import type { AudioClip } from '#platform/engine/assets/AudioClip'
import type { BitmapFont } from '#platform/engine/assets/BitmapFont'
import type { Bundle } from '#platform/engine/assets/Bundle'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemData, PackageData } from '#platform/ui/format'
import type { FuiClass } from '#platform/ui/kinds'

export type { FuiClass } from '#platform/ui/kinds'

export type ItemKind = 'component' | 'image' | 'movieClip' | 'font' | 'sound'

export interface PackageItem {
  readonly owner: FuiPackage
  readonly name: string
  readonly url: string
  readonly kind: ItemKind
  readonly width: number
  readonly height: number
  /** Path of its page, "dir/map1.png"; normal maps are named by it. */
  readonly atlasFile: string
  readonly spriteFrame: SpriteFrame | null
  readonly slice: [number, number, number, number] | null
  readonly tile: boolean
  readonly clip: AudioClip | null
  readonly font: BitmapFont | null
  /** The item as it stands in the package. */
  readonly fuiData: ItemData
  /** Pictures of a movie clip. */
  readonly fuiFrames: SpriteFrame[]
}

export class FuiPackage {
  /** Writable: a window may point an id at its own package. */
  static readonly byId = new Map<string, FuiPackage>()

  readonly id: string = ''
  readonly name: string = ''
  readonly path: string = ''

  item(_name: string): PackageItem | null {
    return null
  }

  static add(_bundle: Bundle, _path: string): FuiPackage | null {
    return null
  }

  /** Adds a package from its description alone, without pictures, fonts and sounds. */
  static fuiAddData(_data: PackageData, _path: string): FuiPackage {
    return new FuiPackage()
  }

  /** "mainLoading/MainLoading" */
  static addBuiltIn(_path: string, _done: (pkg: FuiPackage | null) => void): void {}

  static get(idOrName: string): FuiPackage | null {
    return FuiPackage.byId.get(idOrName) ?? null
  }

  static remove(_idOrName: string): void {}

  static has(_packageName: string, _itemName?: string): boolean {
    return false
  }

  static itemUrl(packageName: string, itemName: string): string {
    return `ui://${packageName}/${itemName}`
  }

  /** Name and id forms become one key; null for what names no item. */
  static normalizeUrl(_url: string): string | null {
    return null
  }

  static itemByUrl(_url: string): PackageItem | null {
    return null
  }

  static create<T extends FuiObject = FuiObject>(_packageName: string, _itemName: string, _cls?: FuiClass<T>): T | null {
    return null
  }

  static createFromUrl<T extends FuiObject = FuiObject>(_url: string, _cls?: FuiClass<T>): T | null {
    return null
  }

  static createAsync(_packageName: string, _itemName: string, _done: (object: FuiObject) => void): { cancel(): void } {
    return { cancel() {} }
  }

  /** Throws for an unknown package or item. */
  static bindItem(_url: string, _cls: FuiClass): void {}

  static bindKind(_kind: 'button' | 'comboBox' | 'text' | 'inputText', _cls: FuiClass): void {}

  /** Called with each package that goes, so that whoever keeps objects made from it lets them go too. */
  static fuiOnRemoved(_fn: (pkg: FuiPackage) => void): void {}

  /** What class an object made from that URL would have now; null for an unknown item. */
  static fuiClassOf(_url: string): FuiClass | null {
    return null
  }
}
