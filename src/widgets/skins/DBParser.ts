import { TypeDefine } from '#common/define/TypeDefine'
import { Log } from '#common/Log'
import { app } from '#platform/engine/App'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SkinClass } from '#widgets/skins/DBAssetFactroy'
import { DBAssetFactroy } from '#widgets/skins/DBAssetFactroy'
import { DBAssetLoader } from '#widgets/skins/DBAssetLoader'
import { skinHooks } from '#widgets/skins/skinHooks'

/** By bundle name and path. */
type Factories = Map<string, DBAssetFactroy>

interface SkinOptions<Skin extends AniDbSkin> {
  /** The name of the armature in the skeleton, by default "Armature". */
  armature?: string
  skinClass?: SkinClass<Skin> | null
  /** Whether the skeleton is released together with the battle instead of the lobby. */
  useInBattle?: boolean
  premultipliedAlpha?: boolean
}

/** Creates and reuses the skins of the whole client. Skeletons of the lobby are released when many are unused, those of a battle at its end. */
export class DBParser {
  private static _instance: DBParser | null = null

  /** Skeletons that are loading. Failed ones stay here and are not tried again. */
  private readonly loading: Factories = new Map()
  /** The least recently requested comes first. */
  private readonly registry: Factories = new Map()

  static get instance(): DBParser {
    DBParser._instance ??= new DBParser()
    return DBParser._instance
  }

  // --- getting skins

  /** The skin has to be returned with `free` or `dispose`. null if `armature` is empty. */
  getDbSkin<Skin extends AniDbSkin = AniDbSkin>(
    bundleName: string,
    path: string,
    { armature = 'Armature', skinClass, useInBattle = false, premultipliedAlpha = false }: SkinOptions<Skin> = {},
  ): Skin | null {
    return this.getAssetNow(bundleName, path, useInBattle, premultipliedAlpha && app.isNative).getNewAsset(armature, skinClass)
  }

  recoverDB(bundleName: string, path: string, skin: AniDbSkin): void {
    this.getFactory(bundleName + path)?.recover(skin)
  }

  removeDB(bundleName: string, path: string, skin: AniDbSkin): void {
    this.getFactory(bundleName + path)?.remove(skin)
  }

  // --- factories

  /** false: the factory was released, and all its skins with it. */
  hasAssetFactroy(bundleName: string, path: string): boolean {
    return !!this.getFactory(bundleName + path)
  }

  getFactory(key: string, takeOut = false): DBAssetFactroy | null {
    const factory = this.loading.get(key) ?? this.registry.get(key) ?? null
    if (takeOut) this.registry.delete(key)
    return factory
  }

  getAssetNow(bundleName: string, path: string, useInBattle = false, premultipliedAlpha = false): DBAssetFactroy {
    const key = bundleName + path
    const factory = this.getFactory(key, true)
    if (!factory || factory.isAssetDataDisposed) {
      factory?.dispose()
      return this.load(bundleName, path, useInBattle, premultipliedAlpha)
    }
    if (!this.loading.has(key)) this.registry.set(key, factory)
    factory.useInBattle = useInBattle
    return factory
  }

  private load(bundleName: string, path: string, useInBattle: boolean, premultipliedAlpha: boolean): DBAssetFactroy {
    const factory = new DBAssetFactroy(bundleName, path)
    const key = factory.key()
    factory.useInBattle = useInBattle
    this.loading.set(key, factory)
    const arrived = (loader: DBAssetLoader) => {
      if (this.loading.get(key) !== factory) return
      if (!useInBattle) this.tryDestory()
      this.loading.delete(key)
      this.registry.set(key, factory)
      factory.onInitData(loader, premultipliedAlpha)
    }
    const loader = new DBAssetLoader()
    loader.expectsPreload = useInBattle
    loader.premultipliedAlpha = premultipliedAlpha
    loader.load(bundleName, path, arrived, (error) => console.error(`DBParser: bundle:${bundleName} path:${path}`, error))
    return factory
  }

  // --- releasing

  getNoBattleNum(): number {
    return [...this.registry.values()].filter((factory) => !factory.useInBattle).length
  }

  /** Releases unused skeletons of the lobby, the oldest first, while there are too many. */
  tryDestory(): void {
    const idle = [...this.registry.values()].filter((factory) => !factory.useInBattle && factory.assetUseNum === 0)
    for (const factory of idle.slice(0, Math.max(0, this.getNoBattleNum() - TypeDefine.DB_MAX))) {
      Log.d('DBParser', 'DBParser/tryDestory', factory.key())
      this.destoryAsset(factory.bundleName, factory.path)
    }
  }

  destoryAsset(bundleName: string, path: string): void {
    const key = bundleName + path
    const factory = this.getFactory(key, true)
    this.loading.delete(key)
    factory?.dispose()
  }

  /** Removes the skeletons of the battle, or those of the lobby, with all their skins. */
  destoryAllFactory(useInBattle: boolean): void {
    for (const factories of [this.registry, this.loading]) disposeWhere(factories, (factory) => factory.useInBattle === useInBattle)
  }

  destoryAllNoUseFatory(): void {
    disposeWhere(this.registry, (factory) => factory.assetUseNum === 0)
  }

  destoryAll(): void {
    disposeWhere(this.registry, () => true)
    this.loading.clear()
  }
}

function disposeWhere(factories: Factories, isUnneeded: (factory: DBAssetFactroy) => boolean): void {
  for (const [key, factory] of factories) {
    if (!isUnneeded(factory)) continue
    factories.delete(key)
    factory.dispose()
  }
}

skinHooks.registry = () => DBParser.instance
