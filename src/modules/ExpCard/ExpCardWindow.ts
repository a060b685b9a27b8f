/*
 * Spends experience books on the role whose card is chosen. The cards are built at the start and
 * again when the camp changes, and use looks up the chosen one at the moment of the tap. The
 * window does not count books or levels itself: it sends the request and redraws when item or role
 * data are updated. A rebuild puts a new array in place of the old one, which showCards needs to
 * notice it.
 */
import { ItemId, LogId, RoleType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { Toasts } from '#framework/ui/Toasts'
import type { RoleChange } from '#models/RoleProxy'
import type { RoleInfo } from '#models/vo/RoleInfo'
import { RoleCard } from '#modules/ExpCard/RoleCard'
import { CMD } from '#net/CMD'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { expToNextLevel, ownedRoles, roleInUse } from '#widgets/features/roles/roleFacts'

export interface ExpCardParams {
  /** The role that is chosen at first. */
  roleID?: number | string
}

/** `suffix` ends the names of the item's button and count. */
const BOOKS = [
  { itemId: ItemId.EXP_CARD, suffix: '', logId: LogId.Log_3023 },
  { itemId: ItemId.EXP_CARD2, suffix: '2', logId: LogId.Log_3024 },
  { itemId: ItemId.EXP_CARD3, suffix: '3', logId: LogId.Log_3025 },
]

const MIN_CARDS = 5
/** Between the appearance of two cards. */
const CARD_INTERVAL_MS = 120
/** After this time a button can be tapped again even if the server hasn't answered. */
const BUTTON_TIMEOUT_MS = 1000

/** Roles below the top level come first. Within each group those owned for ever come first, then the one in use, then higher levels. */
function compareRoles(a: RoleInfo, b: RoleInfo): number {
  // Gives 0 to 3. A role below the top level that is not owned for ever gets 1, and one at the top
  // that is gets 2, so the level weighs more than the ownership.
  const group = (role: RoleInfo) => (expToNextLevel(role.level) > 0 ? 0 : 2) + (role.forever ? 0 : 1)
  const inUse = (role: RoleInfo) => Number(roleInUse(role.type)?.roleID === role.id)
  // The id comes last, so roles that are equal in all else keep the same order at each rebuild.
  return group(a) - group(b) || inUse(b) - inUse(a) || b.level - a.level || a.id - b.id
}

/** Uses the three general experience books on a role, one for each tap. */
export class ExpCardWindow extends MyModuleWindow {
  @Controller('c1', 'comPage') private campPage!: FuiController
  private lstRole!: FuiList
  private cards: RoleCard[] = []
  protected override frameOptions = { showClose: true }

  protected override initComponents(): void {
    this.registerComponent('卡', RoleCard)
  }

  protected override initEvent(): void {
    this.lstRole.onItemClick((card: RoleCard) => {
      // Cards that only fill up the list have no role and cannot be chosen.
      if (card.role) this.select(card)
    })
    this.campPage.onChanged(() => this.rebuildCards())
    for (const book of BOOKS) {
      // The empty suffix gives btnUse, and "2" gives btnUse2.
      const button = this.getChildRecursive(`btnUse${book.suffix}`)
      button.onClick(() => this.use(book, button))
    }
  }

  override onStartUp({ roleID }: ExpCardParams = {}): void {
    this.resetClosing(this.getTransition('t1'))
    this.campPage.selectedIndex = RoleType.ALL
    this.rebuildCards(roleID)
    this.$ITEM_DATA_UPDATE()
  }

  $ITEM_DATA_UPDATE(): void {
    for (const { itemId, suffix } of BOOKS) this.getChildRecursive(`labCard${suffix}`).text = MVCMgr.itemProxy.getCanItemTotalAmount(itemId)
  }

  $ROLE_DATA_UPDATE(change?: RoleChange): void {
    // Only the card of that role is updated. The order stays as it is until the next rebuild, even
    // if the role has just reached the top level.
    if (change) this.cards.find((card) => card.role?.id === change.info.id)?.updateRole(change.info)
  }

  private rebuildCards(roleID?: number | string): void {
    const { lstRole } = this
    const camp: RoleType = this.campPage.selectedIndex
    const roles = ownedRoles(camp).sort(compareRoles)
    lstRole.removeChildren(0, -1, true)
    // Beyond the roles roles[i] is undefined, which makes the filling cards: 2 roles give 2 cards
    // with a role and 3 without.
    const cards = Array.from({ length: Math.max(MIN_CARDS, roles.length) }, (_, i) => lstRole.addChild(RoleCard.create(roles[i], this, camp)))
    // Must be stored before select and showCards, which both read this field.
    this.cards = cards
    lstRole.scrollPane?.scrollToLeft()
    // Without an id the first role is chosen. An id that is not listed gives -1, and then, as with
    // an empty camp, no card is chosen.
    const index = roleID ? roles.findIndex(({ id }) => id === Number(roleID)) : 0
    if (roles[index]) {
      this.select(cards[index])
      lstRole.scrollToView(index)
    }
    void this.showCards(cards)
  }

  /** Shows one card after another. Stops when the list is rebuilt. */
  private async showCards(cards: readonly RoleCard[]): Promise<void> {
    for (const card of cards) {
      card.playEnterAni1()
      await this.sleep(CARD_INTERVAL_MS)
      // Compares the arrays themselves. After a rebuild during the wait this older run ends here
      // and leaves the new cards to the newer one.
      if (cards !== this.cards) return
    }
    for (const card of cards) card.playEnterAni2()
  }

  private select(chosen: RoleCard): void {
    for (const card of this.cards) card.isChosen = card === chosen
  }

  private async use({ itemId, logId }: (typeof BOOKS)[number], button: FuiObject): Promise<void> {
    const entry = MVCMgr.itemProxy.getFirstItemByItemId(itemId)
    const role = this.cards.find((card) => card.isChosen)?.role
    // The books are checked before the role. With books at hand but no role chosen, the tap does
    // nothing.
    if (!entry || entry.amount <= 0) Toasts.show('经验书不足，无法升级')
    else if (role && expToNextLevel(role.level) === 0) Toasts.show('该角色等级已达上限')
    else if (role) {
      CMD.instance.operlog(logId)
      button.touchable = false
      // Whichever comes first frees the button: an answer after 300 ms does so at once, one after
      // 3 seconds is not waited for beyond the first.
      await Promise.race([ItemHandler.instance.costItem(entry.rid, 1, role.id), this.sleep(BUTTON_TIMEOUT_MS)])
      button.touchable = true
    }
  }

  protected override onFrameClose(): void {
    const fading = this.getTransition('t1')
    // A second tap during the fade must not start it again. The window closes when the transition
    // has ended.
    if (!fading.playing) fading.play(() => this.closeWindow())
  }
}
