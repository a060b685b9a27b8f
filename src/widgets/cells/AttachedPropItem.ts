/*
 * Fills one row of the equipment tips with the property for a single level. The row's index picks
 * the level from STAGES, and the item's entry for that level decides between the text of an active
 * property and that of a possible one. An entry narrows the roles to its own; otherwise the item's
 * candidates are used. One role gets a large portrait, any other number goes to a list of
 * AttachedPicItem cells.
 */
import { BundleDefine } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { ItemEntry, ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { TextValue } from '#platform/ui/text/Tagged'
import { tagged } from '#platform/ui/text/Tagged'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { AttachedPicItem } from '#widgets/cells/AttachedPicItem'
import { isHumanEquip } from '#widgets/cells/equipShapes'
import { describeEntry, isSkillEquip } from '#widgets/features/items/equipment'
import { firstSkinOf } from '#widgets/features/roles/roleFacts'
import { PictureSlot } from '#widgets/pictures/PictureSlot'
import { selectPage } from '#widgets/selectPage'

/** In the order of the list. */
const STAGES = [
  { level: 4, numeral: 'IV', color: '#AA9EED' },
  { level: 5, numeral: 'V', color: '#FEBC49' },
]

/** The property that equipment gains at one level, with the role that has it or the roles that may get it. */
export class AttachedPropItem extends FuiComponent {
  readonly humanPicW = 60
  readonly ghostPicW = 73

  private portrait!: PictureSlot

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
    this.portrait = new PictureSlot(this.getChild<FuiComponent>('iconCom').getChild('box'))
    this.portrait.container?.setScale(1.6, 1.6)
  }

  initView(index: number, item: ItemInfo): void {
    const { level, numeral, color } = STAGES[index]
    // Just the first entry of the level is used; an empty one counts as missing.
    const [first] = item.getEntryListByLevel(level)
    const entry = first?.length ? first : undefined
    const roles = entry ? [entry[0]] : item.entryRoles
    // An entry whose second value is 0 or missing still fixes the role shown, but the text remains
    // that of a chance.
    const text = entry?.[1] ? describeActive(numeral, entry) : describeChance(numeral, item)
    this.getChild('propTxt').text = text && StringUtil.toUbbHEX(text, color, 20)
    selectPage(this, 'state', roles.length === 1)
    if (roles.length === 1) this.showRole(roles[0])
    else this.showRoles(roles, item)
  }

  private showRole(roleId: number): void {
    const skin = firstSkinOf(roleId)
    if (skin) this.portrait.load(BundleDefine.SKIN_LARGE_IMG, skin.tipSmallIcon)
    else this.portrait.clear()
  }

  private showRoles(roles: readonly number[], item: ItemInfo): void {
    const { subType } = item.itemTypeData
    const [gap, width] = isHumanEquip(subType) ? [2, this.humanPicW] : [6, this.ghostPicW]
    const list = this.getChild<FuiList>('roleList')
    // The last column has no gap after it: three human pictures need 3 * (60 + 2) - 2 = 184, two
    // of the others 2 * (73 + 6) - 6 = 152.
    list.width = roles.length * (width + gap) - gap
    list.columnGap = gap
    // Setting numItems below fills the rows through this renderer, so it must be in place first.
    list.itemRenderer = (index, row) => {
      const picture = row as AttachedPicItem
      picture.width = width
      picture.initView(roles[index], subType, item.closeList.includes(roles[index]))
    }
    list.numItems = roles.length
  }
}

function describeActive(numeral: string, entry: ItemEntry): TextValue {
  const gain = describeEntry(entry)
  return gain ? tagged`已突破${numeral}级，属性激活\n${gain}` : ''
}

function describeChance(numeral: string, { entryRoles, itemTypeData: { subType } }: ItemInfo): string {
  if (entryRoles.length === 0) return ''
  // Skill equipment names its first candidate; for other kinds the text points to the roles on the
  // right.
  const role = isSkillEquip(subType) ? RoleConfig.inst.getTypeData(entryRoles[0]) : null
  return `突破${numeral}级\n${role ? `可激活${role.name}的1条属性` : '可随机激活右侧角色1条属性'}`
}

bindToCommUi(AttachedPropItem, 'AttachedPropItem')
