/*
 * Fills the sheet beside the bag's list for one item at a time. Each call of show rewrites the
 * name, description, user, id and count, then the cell, then the attachments. The order matters,
 * because pieces reuse the count's text field and the attachments depend on what the cell holds.
 * The attachments' component is created for the first equipment and reused afterwards.
 */
import { ItemPageType, ItemSubType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { MVCMgr } from '#framework/MVCMgr'
import { wholeOf } from '#models/itemUse/pieces'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { BagItemAttachedCom } from '#modules/Bag/attach/BagItemAttachedCom'
import { isPiece } from '#modules/Bag/BagDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { describeLevels } from '#widgets/cells/ItemTips'
import { cellWithoutTips } from '#widgets/features/items/cells'
import { writeColored } from '#widgets/features/items/writeColored'
import { selectPage } from '#widgets/selectPage'

/** The page of the attachments' "state" on which they show nothing. */
const NO_ATTACHMENTS = 3

/** The sheet that describes the selected entry. */
export class ItemDetail {
  private readonly cell: ItemBaseBox
  /**
   * Undefined until the first equipment is shown.
   */
  private attached: BagItemAttachedCom | undefined

  constructor(
    private readonly view: FuiComponent,
    private readonly exchBtn: FuiComponent,
  ) {
    this.cell = cellWithoutTips(view.getChild('itemInfoBox'))
  }

  show(item: ItemInfo): void {
    const row = item.itemTypeData
    const user = userOf(row)
    this.write('nameTxt', row.name)
    this.write('descTxt', row.daoAndShuFive || row.guiAndShuJudge ? describeLevels(row) : Tagged.of(item.desc))
    this.write('roleTxt', user ? `使用:${user}` : '')
    this.write('itemId', `ID:${item.id}`)
    // Written for other items too, as an empty text, so that the count of the item shown before
    // doesn't stay.
    this.write('txtUseCnt', row.subType === ItemSubType.LimitCntBag ? `使用次数:${MVCMgr.itemProxy.getItemGiftCnt(item.id)}` : '')
    selectPage(this.view, 'state', !!user)
    // Has to follow the writing of "txtUseCnt", because pieces of something not yet owned put
    // their progress there.
    if (isPiece(row)) this.showPieces(item)
    // The cell must hold the new item before setAttached asks it whether this is equipment.
    this.cell.initView(item)
    this.setAttached(item)
  }

  private write(child: string, text: TextValue): void {
    this.view.getChild(child).text = text
  }

  /**
   * With 30 of 50 pieces and nothing owned, the text is "30/50" in white, and the button is grayed
   * unless both price type and exchange value are set. At 50 of 50 the text is green and the
   * button active. Once the whole is owned, the button is never grayed and no progress is written.
   */
  private showPieces({ amount, itemTypeData: row }: ItemInfo): void {
    const isOwned = !!wholeOf(row).forever
    const isComplete = amount >= row.totalPiece
    this.exchBtn.grayed = !isOwned && !isComplete && !(row.precePriceType && row.preceExchPro)
    selectPage(this.exchBtn, 'color', !isOwned)
    if (!isOwned) writeColored(this.view.getChild('txtUseCnt'), `${amount}/${row.totalPiece}`, isComplete ? '#00FF00' : '#FFFFFF')
  }

  private setAttached(item: ItemInfo): void {
    if (!this.cell.isEquip) {
      selectPage(this.attached, 'state', NO_ATTACHMENTS)
      return
    }
    this.attached ??= this.view.getChild<FuiComponent>('attachedContainer').addChild(FuiPackage.create<BagItemAttachedCom>(UIDefine.Bag, 'ItemAttachedCom')!)
    // The page number is the count of entry ids, capped at 3: two ids select page 2. Without entry
    // roles it is page 3 whatever the count.
    selectPage(this.attached, 'state', item.entryRoles.length > 0 ? Math.min(item.entryIDs.length, NO_ATTACHMENTS) : NO_ATTACHMENTS)
    this.attached.initView(item, false)
  }
}

/** The users of the item; undefined if everybody can use it. */
function userOf({ owner, pageType }: ItemTypeData): string | undefined {
  // An owner found in the role table wins over the page type. Otherwise the page type itself is
  // the key into campName, so its two values have to agree with the camp keys there.
  const role = owner ? RoleConfig.inst.getTypeData(owner) : null
  if (role) return `${GlobalValue.campName[role.type]}-${role.name}`
  return pageType === ItemPageType.FiveEle || pageType === ItemPageType.Judge ? GlobalValue.campName[pageType] : undefined
}
