import type { RoleType } from '#common/define/Enums'
import { BaseConfig } from '#tables/BaseConfig'
import { derived, groupByEach } from '#tables/derived'
import { settingsOf } from '#tables/getters'
import { listOf } from '#tables/listOf'
import { CommConfig } from '#tables/readers/CommConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const misc = settingsOf('misc')
const preLoadData = settingsOf('preLoadData')

/** A piece of music or a sound. The variant for a skin or a customization has the same id, followed by a suffix. */
export class MusicTypeData extends rowOf<'music'>() {
  loopNum = 0
  /** In battles it follows its entity and fades out over `soundRange`. */
  isDynamic!: boolean
  /** Only for voices: the seat and the side of the hero who is shown as speaking. */
  misc!: { roleIndex?: number; roleType?: RoleType } | null

  @misc.flag(false) readonly isSettlementRemainPlay!: boolean
  @preLoadData.filled(0, 'comm') readonly commPreLoad!: number
  @preLoadData.filled(0, 'role') readonly rolePreLoad!: number
  @preLoadData.list(undefined, 'itemList') readonly itemPreLoadList!: number[] | undefined
}

export class MusicConfig extends BaseConfig<MusicTypeData> {
  declare static readonly inst: MusicConfig
  protected readonly typeDataClass = MusicTypeData

  private readonly byOwner = derived((rows: readonly MusicTypeData[]) => groupByEach(rows, ownersOf))

  hasMusicData(id: number | string): boolean {
    return this.getTypeData(id, false) !== null
  }

  // --- what a battle loads beforehand

  getCommPreloadList(): readonly MusicTypeData[] | undefined {
    return this.byOwner(this.dicList).get('comm')
  }

  getListByItemId(itemId: number): readonly MusicTypeData[] | undefined {
    return this.byOwner(this.dicList).get(`item${itemId}`)
  }

  getListByRoleId(roleId: number): readonly MusicTypeData[] | undefined {
    return this.byOwner(this.dicList).get(`role${roleId}`)
  }

  isLobbyBgm(url: string): boolean {
    return listOf<number>(CommConfig.inst.getTypeData('lobbyMusic')?.list).some((id) => this.getTypeData(id)?.url === url)
  }
}

function ownersOf({ commPreLoad, rolePreLoad, itemPreLoadList }: MusicTypeData): string[] {
  const owners = listOf(itemPreLoadList).map((id) => `item${id}`)
  if (rolePreLoad) owners.push(`role${rolePreLoad}`)
  if (commPreLoad) owners.push('comm')
  return owners
}

registerTable('music', MusicConfig)
