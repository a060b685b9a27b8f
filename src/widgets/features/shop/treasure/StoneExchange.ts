/*
 * Fills the window where stones are spent on prizes: it lists the entries, previews the selected
 * one and starts buying it or trying it in battle. Rows come in through showEntries, which stores
 * them and passes an index to selectItem. That index is the only record of the choice; the getters
 * for the prize and its skin derive from it. The click handlers read those getters, so they act on
 * whatever is selected at that moment. The sorting helper works on its own, and showEntries keeps
 * the order it is given.
 */
import { BundleDefine, CreateRoomSourceType, GameModeID, LogId, MoneyType, StorePage } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { CMD } from '#net/CMD'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { TreasureHandler } from '#session/handlers/TreasureHandler'
import { CreateRoomRule } from '#session/rules/CreateRoomRule'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'
import type { TreasureExchangeTypeData } from '#tables/readers/TreasureExchangeConfig'
import { TreasureSubPage } from '#widgets/features/shop/StoreDefine'
import { PrizePreview } from '#widgets/features/shop/treasure/PrizePreview'
import { ownedFigure, PrizeType, skinIdOf } from '#widgets/features/shop/treasure/prizes'
import type { StorePoolItem } from '#widgets/features/shop/treasure/StorePoolItem'
import { MoneyCom } from '#widgets/money/MoneyCom'
import { BOTTOM_LEFT, showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** null is an empty frame. */
export type ExchangeEntry = TreasureExchangeTypeData | null

// Prizes are sorted by id.
const EMPTY_SORT_INDEX = 50
const OWNED_SORT_OFFSET = 100

/**
 * An unowned prize with id 3 gets 3, an empty frame 50 and an owned role with id 3 gets 103, so
 * they appear in that order. The groups stay apart only while ids are below 50.
 */
function getSortIndex(entry: ExchangeEntry): number {
  return entry ? entry.id + (ownedFigure(entry)?.hasRole ? OWNED_SORT_OFFSET : 0) : EMPTY_SORT_INDEX
}

/** Roles and skins that the player has come last. */
export function sortedForExchange(entries: readonly ExchangeEntry[]): ExchangeEntry[] {
  // Sorting works in place, so a copy protects the caller's array. Empty frames tie at 50 and keep
  // their relative order, as the sort is stable.
  return [...entries].sort((a, b) => getSortIndex(a) - getSortIndex(b))
}

/** The content of the window in which stones buy prizes. */
export class StoneExchange extends MyFuiComponent {
  /** Set by the window. */
  declare close: () => void

  private lstPool!: FuiList
  private ldrItem!: FuiLoader
  private moneyBox!: FuiComponent
  private btnBuy!: FuiButton
  private btnPlay!: FuiButton
  private txtPrice!: FuiObject
  private txtPropAdd!: FuiObject
  private comDesc!: FuiComponent
  private comDescBg!: FuiComponent
  /** Only in designs that have a separate description for roles. */
  private comName?: FuiComponent
  private txtPrize?: FuiObject
  private money!: MoneyCom
  private preview!: PrizePreview
  private poolList: readonly ExchangeEntry[] = []
  /**
   * -1 means that nothing has been selected yet; the getters then yield null.
   */
  private selIndex = -1

  override onConstruct(): void {
    super.onConstruct()
    this.money = MoneyCom.create(this.moneyBox, true, [MoneyType.stone])
    this.money.setChargeBtnVisible(null, false)
    this.preview = new PrizePreview(this.ldrItem, this.packageItem!.owner.name)
    this.lstPool.setVirtual()
    // The renderer looks up the current poolList on each call, so showEntries can swap the array
    // without setting a new renderer.
    this.lstPool.itemRenderer = (index, cell: StorePoolItem) => cell.setData(this.poolList[index])
    this.lstPool.onItemClick(() => this.selectItem(this.lstPool.selectedIndex))
  }

  /** Selects the row `id`, else the first; an id that no row has leaves the selection alone. */
  showEntries(entries: readonly ExchangeEntry[], id?: number): void {
    this.poolList = entries
    this.updateBelongings()
    // A missing id and 0 both mean the first row. Empty frames do not match an id, because
    // entry?.id is undefined for them.
    const index = id ? entries.findIndex((entry) => entry?.id === id) : 0
    if (index >= 0) this.selectItem(index)
  }

  updateBelongings(): void {
    this.lstPool.numItems = this.poolList.length
    this.money.updateMoney()
  }

  selectAgain(): void {
    this.selectItem(this.selIndex)
  }

  private get selected(): ExchangeEntry {
    return this.poolList[this.selIndex] ?? null
  }

  /** The skin of the selected prize, if that is a role or a skin. */
  private get skin(): RoleSkinTypeData | null {
    const { selected } = this
    return selected?.type === PrizeType.Skin || selected?.type === PrizeType.Role ? RoleSkinConfig.inst.getTypeData(skinIdOf(selected)) : null
  }

  private selectItem(index: number): void {
    // Must come before the getters below are read, as both look up selIndex.
    this.selIndex = index
    this.lstPool.selectedIndex = index
    const { selected: prize, skin } = this
    // An empty frame stays selected, but the texts, buttons and preview are not touched.
    if (!prize) return
    const isOwned = !!ownedFigure(prize)?.hasRole
    selectPage(this, 'type', prize.type)
    this.txtPrice.text = prize.amount
    if (this.txtPrize) this.txtPrize.text = prize.name
    this.btnBuy.enabled = !isOwned
    this.btnPlay.visible = !isOwned
    const view = this.preview.show(prize)
    // For stones bigRes is read as a role id, and the role's figure is shown in the view only
    // while the player lacks that role.
    if (view && prize.type === PrizeType.Stone && !MVCMgr.roleProxy.hasRole(Number(prize.bigRes))) this.preview.showFigure(view.getChild('skinCom'), prize)
    if (skin) this.describe(skin, prize.type === PrizeType.Role)
  }

  /**
   * A role with id 12 uses the pictures 12_d and 12_n if the design has comName, else just 12. A
   * skin of that role uses 12 too, the id of the role and not its own. It also shows its bonus:
   * the second value of the first entry in skinProps, or +0 without one.
   */
  private describe(skin: RoleSkinTypeData, isRole: boolean): void {
    const { id, type } = skin.roleTypeData as RoleTypeData
    const nameHolder = isRole ? this.comName : undefined
    showPicture(this.comDesc, BundleDefine.ROLE_RECOMM_DESC, nameHolder ? `${id}_d` : id, BOTTOM_LEFT)
    showPicture(this.comDescBg, BundleDefine.ROLE_RECOMM_DESC, type, TOP_LEFT)
    if (nameHolder) showPicture(nameHolder, BundleDefine.ROLE_RECOMM_DESC, `${id}_n`, TOP_LEFT)
    if (!isRole) this.txtPropAdd.text = `+${skin.skinProps?.[0]?.[1] ?? 0}`
  }

  @Click('btnBuy')
  onBuy(): void {
    const { selected } = this
    CMD.instance.operlog(LogId.Log_3434)
    if (!selected) return
    // The entry names both the item to pay with and the price; holding exactly that amount is
    // enough.
    if (MVCMgr.itemProxy.getCanItemTotalAmount(selected.itemID) >= selected.amount)
      void this.guarded(`exchange ${selected.id}`, () => TreasureHandler.instance.exchange(selected.id))
    else askSure('很抱歉，您的灵石不足\n是否前往夺宝获取？', () => this.goToDraw())
  }

  private goToDraw(): void {
    ModuleMgr.openModule(UIDefine.Store, true, { gotoPage: StorePage.Treasure })
    this.close()
  }

  @Click('btnVideo')
  onVideo(): void {
    const { skin } = this
    if (skin) ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: skin.roleID })
  }

  /** Starts a battle in which the prize can be tried; its end leads back here. */
  @Click('btnPlay')
  onPlay(): void {
    const { skin } = this
    if (!skin) return
    const { id: tryRoleID, type: camp } = skin.roleTypeData as RoleTypeData
    // Stored before the room is opened, so that it is in place whenever the battle ends.
    GlobalValue.exitBattleOpen = { moduleName: UIDefine.Store, startUpParams: { gotoPage: StorePage.Treasure, subPage: TreasureSubPage.Exchange } }
    const wish = { createRoomSourceID: CreateRoomSourceType.ShiYong, tryRoleID, skinID: skin.id, battleType: TypeDefine.BATTLE_TYPE_TRY_TO_PLAY }
    CreateRoomRule.inst.openRoomWin(camp, GameModeID.match5v1, -1, -1, wish)
  }

  @Click('btnClose')
  onClose(): void {
    this.close()
  }

  override dispose(): void {
    this.preview?.clear()
    super.dispose()
  }
}
