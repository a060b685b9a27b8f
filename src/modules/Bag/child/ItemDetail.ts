import { ItemPageType, ItemSubType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { StringUtil } from '#common/StringUtil'
import { MVCMgr } from '#framework/MVCMgr'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { wholeOf } from '#models/itemUse/pieces'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { BagItemAttachedCom } from '#modules/Bag/attach/BagItemAttachedCom'
import { isPiece } from '#modules/Bag/BagDefine'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { ItemTypeData } from '#tables/readers/ItemConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import type { ItemBaseBox } from '#widgets/cells/ItemBaseBox'
import { describeLevels } from '#widgets/cells/ItemTips'
import { quietCell } from '#widgets/features/items/cells'
import { selectPage } from '#widgets/selectPage'

/** The page of the attachments' "state" on which they show nothing. */
const NO_ATTACHMENTS = 3

/** The sheet that describes the selected entry. */
export class ItemDetail {
  private readonly _cell: ItemBaseBox
  private _attached: BagItemAttachedCom | undefined

  constructor(
    private readonly _view: FuiComponent,
    private readonly _exchBtn: FuiComponent,
  ) {
    this._cell = quietCell(_view.getChild('itemInfoBox'))
  }

  show(item: ItemInfo): void {
    const row = item.itemTypeData
    const user = userOf(row)
    this._write('nameTxt', row.name)
    this._write('descTxt', row.daoAndShuFive || row.guiAndShuJudge ? describeLevels(row) : item.desc)
    this._write('roleTxt', user ? `使用:${user}` : '')
    this._write('itemId', `ID:${item.id}`)
    this._write('txtUseCnt', row.subType === ItemSubType.LimitCntBag ? `使用次数:${MVCMgr.itemProxy.getItemGiftCnt(item.id)}` : '')
    selectPage(this._view, 'state', !!user)
    if (isPiece(row)) this._showPieces(item)
    this._cell.initView(item)
    this._setAttached(item)
  }

  private _write(child: string, text: string): void {
    this._view.getChild(child).text = text
  }

  private _showPieces({ amount, itemTypeData: row }: ItemInfo): void {
    const isOwned = !!wholeOf(row).forever
    const isComplete = amount >= row.totalPiece
    this._exchBtn.grayed = !isOwned && !isComplete && !(row.precePriceType && row.preceExchPro)
    selectPage(this._exchBtn, 'color', !isOwned)
    if (!isOwned) this._write('txtUseCnt', StringUtil.toUbbHEX(`${amount}/${row.totalPiece}`, isComplete ? '#00FF00' : '#FFFFFF'))
  }

  private _setAttached(item: ItemInfo): void {
    if (!this._cell.isEquip) {
      selectPage(this._attached, 'state', NO_ATTACHMENTS)
      return
    }
    this._attached ??= this._view
      .getChild<FuiComponent>('attachedContainer')
      .addChild(FuiUtil.createObject<BagItemAttachedCom>(UIDefine.Bag, 'ItemAttachedCom')!)
    selectPage(this._attached, 'state', item.entryRoles.length > 0 ? Math.min(item.entryIDs.length, NO_ATTACHMENTS) : NO_ATTACHMENTS)
    this._attached.initView(item, false)
  }
}

/** The users of the item; undefined if everybody can use it. */
function userOf({ owner, pageType }: ItemTypeData): string | undefined {
  const role = owner ? RoleConfig.inst.getTypeData(owner) : null
  if (role) return `${GlobalValue.campName[role.type]}-${role.name}`
  return pageType === ItemPageType.FiveEle || pageType === ItemPageType.Judge ? GlobalValue.campName[pageType] : undefined
}
