import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { ItemInfo } from '#models/vo/ItemInfo'
import type { BagAttachedPicItem } from '#modules/Bag/attach/BagAttachedPicItem'
import type { BagAttachedPropItem } from '#modules/Bag/attach/BagAttachedPropItem'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'

const ENTRY_LEVELS = [4, 5]
const GENERAL_TIP = '突破IV/V级，将激活额外属性'

/** What the next breakthrough brings. */
export function breakthroughTip(active: number, roles: readonly number[]): string {
  if (active >= ENTRY_LEVELS.length) return ''
  if (active === 0 && roles.length === 0) return GENERAL_TIP
  const stage = active === 0 ? '突破IV级' : '突破V级'
  if (roles.length !== 1) return `${stage},将随机激活以上任一角色属性`
  return `${stage},将额外激活${RoleConfig.inst.getTypeData(roles[0])?.name ?? ''}1条随机属性`
}

/** The roles that a piece of equipment may gain entries for, and the entries that it has. */
export class BagItemAttachedCom extends MyFuiComponent {
  private roleList!: FuiList
  private propList!: FuiList
  private tipTxt!: FuiObject

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  initView(data: ItemInfo | ItemTypeData, isTips = true): void {
    if (!(data instanceof ItemInfo)) {
      this.tipTxt.text = GENERAL_TIP
      return
    }
    const { entryRoles, closeList } = data
    const active = ENTRY_LEVELS.flatMap((level) =>
      data
        .getEntryListByLevel(level)
        .slice(0, 1)
        .map((entry) => ({ level, entry })),
    )
    this.roleList.itemRenderer = (i, row: BagAttachedPicItem) => row.initView(entryRoles[i], closeList.includes(entryRoles[i]))
    this.roleList.numItems = entryRoles.length
    this.propList.itemRenderer = (i, row: BagAttachedPropItem) => row.initView(active[i], isTips)
    this.propList.numItems = active.length
    this.tipTxt.text = breakthroughTip(data.entryIDs.length, entryRoles)
  }
}
