import { Log } from '#common/Log'
import { SceneNode } from '#platform/engine/SceneNode'
import { ArmatureDisplay, armatureFactory } from '#platform/skeleton/ArmatureDisplay'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { DBAssetLoader } from '#widgets/skins/DBAssetLoader'

export type SkinClass<Skin extends AniDbSkin = AniDbSkin> = new (bundleName: string, path: string, armatureName: string) => Skin

/** Creates the skins of one skeleton, and keeps returned ones for reuse. */
export class DBAssetFactroy {
  /** Set by the latest request. */
  useInBattle = false
  /** Given to every skin. */
  premultipliedAlpha = false

  /** null while it loads. */
  private assetData: DBAssetLoader | null = null
  /** By armature; the ones that were returned first come first. */
  private readonly pools = new Map<string, AniDbSkin[]>()
  private readonly inUse = new Set<AniDbSkin>()

  constructor(
    readonly bundleName: string,
    readonly path: string,
  ) {}

  key(): string {
    return this.bundleName + this.path
  }

  get assetUseNum(): number {
    return this.inUse.size
  }

  /** true: other code has released the skeleton. */
  get isAssetDataDisposed(): boolean {
    return !!this.assetData && !this.assetData.skeletonAsset?.isValid
  }

  getNewAsset<Skin extends AniDbSkin = AniDbSkin>(armatureName: string, skinClass?: SkinClass<Skin> | null): Skin | null {
    if (!armatureName) return null
    const type = skinClass || AniDbSkin
    const pool = this.pools.get(armatureName) ?? []
    const index = pool.findIndex((one) => one.constructor === type)
    const skin = index >= 0 ? pool.splice(index, 1)[0] : new type(this.bundleName, this.path, armatureName)
    this.inUse.add(skin)
    this.addDisplay(skin)
    return skin as Skin
  }

  /** Called when the skeleton is loaded. Waiting skins get their displays, the latest first. */
  onInitData(loader: DBAssetLoader, premultipliedAlpha = false): void {
    this.assetData = loader
    this.premultipliedAlpha = premultipliedAlpha
    for (const skin of [...this.inUse].reverse()) if (this.inUse.has(skin)) this.addDisplay(skin)
  }

  private addDisplay(skin: AniDbSkin): void {
    skin.premultipliedAlpha = this.premultipliedAlpha
    if (!this.assetData || skin.isValidate() || skin.isDisposed) return
    const display = this.createArmatureDisplay(this.assetData, skin.armatureName())
    if (display) skin.setData(display)
  }

  createArmatureDisplay({ skeletonAsset, atlasAssets, autoSearch }: DBAssetLoader, armatureName: string): SceneNode | null {
    Log.d('DBAssetFactroy', `DBAssetFactroy/createArmatureDisplay:${this.key()}`)
    if (!skeletonAsset?.isValid) return null
    const node = new SceneNode(armatureName)
    const display = node.addComponent(ArmatureDisplay)
    display.skeletonAsset = skeletonAsset
    for (const atlas of atlasAssets) {
      atlas.autoSearch = autoSearch
      display.atlasAsset = atlas
    }
    armatureFactory.autoSearch = autoSearch
    display.buildArmature(armatureName, node)
    armatureFactory.autoSearch = false
    return node
  }

  /** Takes a skin back for reuse, but not one whose skeleton never arrived. */
  recover(skin: AniDbSkin): void {
    if (!this.inUse.delete(skin) || !skin.armature) return
    const name = skin.armatureName()
    this.pools.set(name, [...(this.pools.get(name) ?? []), skin])
  }

  /** Forgets a skin that is being destroyed, in use or kept for reuse. */
  remove(skin: AniDbSkin): void {
    this.inUse.delete(skin)
    const pool = this.pools.get(skin.armatureName()) ?? []
    if (pool.includes(skin)) pool.splice(pool.indexOf(skin), 1)
  }

  dispose(): void {
    const skins = [...[...this.pools.values()].flat(), ...this.inUse]
    this.pools.clear()
    this.inUse.clear()
    for (const skin of skins) skin.dispose()
    this.assetData?.destroy()
    this.assetData = null
    this.useInBattle = false
    this.premultipliedAlpha = false
  }
}
