/*
 * Fills the panel that explains an item, given either an item or a bare table row. The row
 * supplies the cell, name, user and description, while the item can add its own description and
 * the bonuses for roles. Whether the inner cell finds an equipment shape decides if the
 * attachments are filled and which page is chosen. ItemTipsMgr creates the panel, fills it and
 * places it.
 */
import { ItemSubType, RoleType } from '#common/define/Enums'
import { StringUtil } from '#common/StringUtil'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Tagged, tagged } from '#platform/ui/text/Tagged'
import type { Vec2 } from '#platform/util/geometry'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { ItemConfig } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { CellData } from '#widgets/cells/cellItem'
import { itemIn, rowIn } from '#widgets/cells/cellItem'
import type { ItemAttachedCom } from '#widgets/cells/ItemAttachedCom'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { selectPage } from '#widgets/selectPage'

/**
 * Used as page numbers of "state", so the order must match the design.
 */
enum State {
  ATTACHMENTS,
  ITEM,
  EQUIPMENT,
}

const HUMANS = '五行者'
const GHOSTS = '审判者'
const CAMPS: Readonly<Record<number, string>> = {
  [ItemSubType.Dao]: HUMANS,
  [ItemSubType.DaoJu]: HUMANS,
  [ItemSubType.Gui]: GHOSTS,
  [ItemSubType.GuiJu]: GHOSTS,
}
const LOOKS: readonly number[] = [ItemSubType.SKIN, ItemSubType.RoleExperienceCard, ItemSubType.SkinExperienceCard]

/** What an item is, who can use it and what it does. */
export class ItemTips extends FuiComponent {
  itemInfo: ItemInfo | null = null
  itemTypeData: ItemTypeData | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.touchable = false
  }

  /**
   * Relative to this panel, not to the screen.
   */
  get attachPos(): Vec2 {
    return { x: this.attachments.x, y: this.attachments.y }
  }

  private get attachments(): ItemAttachedCom {
    return this.getChild('attachedCom')
  }

  initView(data: CellData): void {
    this.itemInfo = itemIn(data)
    this.itemTypeData = rowIn(data)
    const { itemInfo: item, itemTypeData: row } = this
    // Without a row the panel keeps its former texts and page.
    if (!row) return
    const cell = this.getChild<ItemBaseBox>('itemBaseBox')
    // The cell gets the bare row, so it draws no ring of experience, and setDay shows the days
    // that are granted rather than those left.
    cell.initView(row)
    cell.setDay()
    this.getChild('nameTxt').text = StringUtil.toUbbHEX(row.name, row.qualityColor, 20)
    this.getChild('useTxt').text = row.useDesc ? Tagged.of(row.useDesc) : `使用：${useOf(row) ?? '通用'}`
    this.getChild('descTxt').text = row.daoAndShuFive || row.guiAndShuJudge ? describeLevels(row) : Tagged.of(item?.desc || row.desc)
    if (cell.isEquip) this.attachments.initView(data)
    // A bare row has no item and thus no candidate roles, so its equipment gets the page without
    // attachments.
    const equipState = item?.entryRoles.length ? State.ATTACHMENTS : State.EQUIPMENT
    selectPage(this, 'state', cell.isEquip ? equipState : State.ITEM)
  }
}

/** Who uses the item, or for how long. */
function useOf(row: ItemTypeData): string | undefined {
  // The first match wins: owner, camp for anything that isn't a look, permanence, days, end date,
  // role. An undefined result becomes "通用" in initView.
  if (row.owner) return nameOfRole(row.owner)
  if (!LOOKS.includes(row.subType)) return CAMPS[row.subType]
  if (row.forever) return '永久'
  if (row.experienceDay) return `${row.experienceDay}天`
  if (!row.endDate) return nameOfRole(row.roleID)
  // "2024~5~1" becomes "2024年5月1日".
  const [year, month, day] = row.endDate.split('~')
  return `${year}年${month}月${day}日`
}

function nameOfRole(roleId: number): string | undefined {
  const role = RoleConfig.inst.getTypeData(roleId, false)
  return role ? `${role.type === RoleType.HUMAN ? HUMANS : GHOSTS}-${role.name}` : undefined
}

export function describeLevels(row: ItemTypeData): Tagged {
  // The highest level has no nextID, so its own description stands alone. Otherwise the next one
  // follows on a new line, in the colour of its own quality.
  const next = row.nextID ? ItemConfig.inst.getTypeData(row.nextID) : null
  const now = StringUtil.toUbbHEX(Tagged.of(row.desc), row.qualityLightColor)
  return next ? tagged`${now}\n${StringUtil.toUbbHEX(tagged`下一级：${Tagged.of(next.desc)}`, next.qualityLightColor)}` : now
}

bindToCommUi(ItemTips, 'ItemTips')
