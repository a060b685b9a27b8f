import { settingsOf } from '#tables/getters'

const place = settingsOf('iconPosData')

/** Icons without a place come after all others. */
const LAST = 100_000

/** A row that may bring an icon into the lobby: of an activity, or of a module. */
export class IconTypeData {
  /** A component of a package of its own, or a picture for the common one. */
  iconUrlData: { pkgName?: string; resName?: string; url?: string } | null = null
  iconPosData: { index?: number; subIndex?: number; area?: number } | null = null

  /** Order within the area. */
  @place.value(LAST, 'index') readonly hudIndex!: number
  /** Row of the right block. */
  @place.value(LAST) readonly subIndex!: number
  /** See `IconAreaType`. */
  @place.value(0, 'area') readonly showAreaType!: number

  get iconPkgName(): string {
    return this.iconUrlData?.pkgName ?? ''
  }

  get iconResName(): string {
    return this.iconUrlData ? (this.iconUrlData.resName ?? 'IconCom') : ''
  }

  get iconUrl(): string {
    return this.iconUrlData?.url ?? ''
  }
}
