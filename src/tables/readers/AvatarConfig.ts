/*
 * Builds the list of portraits to offer a player: the current one leads, then those that
 * `canChoose` admits, by ascending id. Nothing is kept between calls, so a changed portrait or
 * skin shows in the next list.
 */
import { GlobalValue } from '#common/GlobalValue'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import { tableHooks } from '#tables/tableHooks'

const FOR_ALL = 1
const FOR_OWNERS_OF_SKIN = 2

/** A portrait that players may choose. */
export class AvatarTypeData extends rowOf<'avatar'>() {}

export class AvatarConfig extends BaseConfig<AvatarTypeData> {
  declare static readonly inst: AvatarConfig
  protected readonly typeDataClass = AvatarTypeData

  /** The player's own first, even if it could no longer be chosen. */
  getAvatarList(): AvatarTypeData[] {
    const own = this.dicList.filter((row) => row.avatar === GlobalValue.userInfo.avatar)
    const others = this.dicList.filter((row) => !own.includes(row) && canChoose(row))
    // If rows 3 and 7 both carry the current portrait, only 7, the later in `dicList`, is listed;
    // `others` has dropped both.
    return [...own.slice(-1), ...others.sort((a, b) => a.id - b.id)]
  }
}

function canChoose({ type, skinId }: AvatarTypeData): boolean {
  // Other types are never offered, and missing skin info counts as not owned.
  return type === FOR_ALL || (type === FOR_OWNERS_OF_SKIN && !!tableHooks.roles.getSkinInfo(skinId)?.forever)
}

registerTable('avatar', AvatarConfig)
