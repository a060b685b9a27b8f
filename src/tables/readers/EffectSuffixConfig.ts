import { CustomizeType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { assets } from '#platform/engine/assets/assets'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, derivedFor, indexBy } from '#tables/derived'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

/** The entry in use by `CustomizeType`; of `itemFx` one for each item. */
export type Customizations = Readonly<Record<number, unknown>>

type Rows = readonly EffectSuffixTypeData[]

const WITHOUT_EFFECTS: readonly number[] = [CustomizeType.sticker, CustomizeType.honorTip]

/** What a customization or a skin appends to the paths of effects and the ids of sounds to get its own variants. */
export class EffectSuffixTypeData extends rowOf<'effectSuffix'>() {
  customizeType!: CustomizeType
  suffix = ''
  /** The highest wins. */
  priority = 0
}

export class EffectSuffixConfig extends BaseConfig<EffectSuffixTypeData> {
  declare static readonly inst: EffectSuffixConfig
  protected readonly typeDataClass = EffectSuffixTypeData

  private readonly byEntry = derived((rows: Rows) => indexBy(rows, (row) => this.getKey(row.customizeType, row.customizeId)))

  /** Every effect that is made asks, and most have no variant at all: so each is looked for once. */
  private readonly variantsIn = derivedFor((rows: Rows, bundleName: string) => {
    const bundle = assets.getBundle(bundleName)
    const byPath = new Map<string, Rows>()
    return (path: string): Rows => {
      const variants = byPath.get(path) ?? rows.filter((row) => bundle?.has(skeletonOf(path, row), SkeletonAsset))
      byPath.set(path, variants)
      return variants
    }
  })

  getKey(type: CustomizeType, id: number): string {
    return `${type}-${id}`
  }

  getSubffixTypeData(type: CustomizeType, id: number): EffectSuffixTypeData | null {
    return this.byEntry(this.dicList).get(this.getKey(type, id)) ?? null
  }

  getSuffix(type: CustomizeType, id: number): string {
    return this.getSubffixTypeData(type, id)?.suffix ?? ''
  }

  /** "": the plain effect. With `loaded`, variants of customizations count only when their skeleton is there already. */
  getCustomizeSuffix(
    ofPlayer: Customizations | null | undefined,
    ofHero: Customizations | null | undefined,
    skin: Pick<RoleSkinTypeData, 'effectSuffix'> | null | undefined,
    bundleName: string,
    path: string,
    loaded: boolean,
  ): string {
    const bundle = assets.getBundle(bundleName)
    if (!bundle || (!ofPlayer && !skin)) return ''
    const variants = this.variantsIn(this.dicList, bundleName)(path)
    if (variants.length === 0) return ''
    const canShow = (row: EffectSuffixTypeData) => row.suffix && variants.includes(row) && (!loaded || bundle.get(skeletonOf(path, row), SkeletonAsset))
    const ofSkin = variants.find((row) => String(row.id) === skin?.effectSuffix)
    const candidates = [this.rowsOf(ofPlayer).find(canShow), this.rowsOf(ofHero).find(canShow), ofSkin].filter((row) => row !== undefined)
    return candidates.sort((a, b) => b.priority - a.priority)[0]?.suffix ?? ''
  }

  private rowsOf(customizations: Customizations | null | undefined): EffectSuffixTypeData[] {
    return Object.entries(customizations ?? {}).flatMap(([kind, inUse]) => {
      const type = Number(kind)
      if (!inUse || WITHOUT_EFFECTS.includes(type)) return []
      const ids = type === CustomizeType.itemFx ? Object.values(inUse) : [inUse]
      return ids.flatMap((id) => this.getSubffixTypeData(type, id) ?? [])
    })
  }
}

function skeletonOf(path: string, { suffix }: EffectSuffixTypeData): string {
  return path + suffix + TypeDefine.DB_SKE
}

registerTable('effectSuffix', EffectSuffixConfig)
