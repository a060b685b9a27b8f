/*
 * Holds a sorted list of FrameInfo snapshots for one kind and feeds it to a virtual list.
 * `initData` builds the snapshots from the table, `updateAllList` takes new ones of the same rows,
 * and both go through `show` to `selItem`, which fills the large view. The button's page and its
 * click both follow `actionFor`. Using an item leaves the id in `unlocking` until an update finds
 * that decoration owned, and then its cell plays the effect.
 */
import type { FrameType } from '#common/define/Enums'
import { LogId } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { Toasts } from '#framework/ui/Toasts'
import type { DecorateBaseItem } from '#modules/PersonalSet/decorations/DecorateBaseItem'
import type { FrameInfo } from '#modules/PersonalSet/decorations/frameInfo'
import { actionFor, compareFrames, DECORATION_KINDS, FrameAction, getFrameInfo, isFrameListed, isFrameNew } from '#modules/PersonalSet/decorations/frameInfo'
import { UnlockEffects } from '#modules/PersonalSet/decorations/UnlockEffects'
import { CMD } from '#net/CMD'
import { isAccepted } from '#net/reply'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged } from '#platform/ui/text/Tagged'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { RecommendRuleParser } from '#session/rules/RecommendRuleParser'
import type { FrameTypeData } from '#tables/readers/FrameConfig'
import { FrameConfig } from '#tables/readers/FrameConfig'
import { selectPage } from '#widgets/selectPage'

/** Lists all decorations of one kind, with a large view of the selected one and its button. */
export abstract class PersonalDecorateBaseCom extends MyFuiComponent {
  abstract readonly kind: FrameType
  selFrame: FrameInfo | undefined = undefined

  private lstList!: FuiList
  private txtName!: FuiTextField
  private txtLimit!: FuiTextField
  private txtWay!: FuiTextField
  private btnGet!: FuiButton

  private dataList: FrameInfo[] = []
  /** The decorations whose items were used. Their cells are highlighted when the server has unlocked them. */
  private readonly unlocking = new Set<number>()
  private readonly effects = new UnlockEffects()

  protected abstract showPreview(row: FrameTypeData): void

  override onConstruct(): void {
    super.onConstruct()
    this.lstList.setVirtual()
    // Reads `dataList` at the time of drawing, so the array can be replaced without setting the
    // renderer again.
    this.lstList.itemRenderer = (index, cell) => (cell as DecorateBaseItem).initData(this.dataList[index])
    this.lstList.onItemClick(this.onCellClick, this)
  }

  initData(): void {
    this.dataList = FrameConfig.inst.getDatasByType(this.kind).filter(isFrameListed).map(getFrameInfo).sort(compareFrames)
    // Has to be cleared before `show`, which then picks the first entry and draws its preview.
    this.selFrame = undefined
    this.show()
    if (this.dataList.length > 0) this.lstList.scrollToView(0)
  }

  /** Sorts the list again only if a decoration was unlocked. */
  updateAllList(): void {
    // The old snapshots are compared with the new ones by index, so the comparison has to come
    // before the sort.
    const before = this.dataList
    this.dataList = before.map(({ data }) => getFrameInfo(data))
    // Owned is 0, so a step from Locked (1) or Unlockable (2) to 0 counts. A step from 1 to 2,
    // when the player gets the item, does not.
    const unlocked = this.dataList.filter(({ isLocked }, i) => !isLocked && before[i].isLocked)
    if (unlocked.length > 0) this.dataList.sort(compareFrames)
    this.show()
    // `delete` returns true only for an id that was waiting, so this finds the entry and takes it
    // off the set in one step. Decorations unlocked in another way get no effect.
    const used = unlocked.find(({ data }) => this.unlocking.delete(data.id))
    if (!used) return
    // Looked up after the sort, which may have moved the entry. The scroll comes next because a
    // virtual list has cells only for rows in or near the view.
    const index = this.dataList.indexOf(used)
    this.lstList.scrollToView(index)
    const cell = this.lstList.itemAt(index)
    if (cell) this.effects.playUnLockAni(cell as DecorateBaseItem)
  }

  private show(): void {
    this.lstList.numItems = this.dataList.length
    // Passes the id and not the entry, since an update replaces the entries. With an empty list
    // the id is undefined and `selItem` returns at once.
    this.selItem((this.selFrame ?? this.dataList[0])?.data.id)
  }

  private onCellClick({ fData }: DecorateBaseItem): void {
    if (!fData) return
    if (isFrameNew(fData.data)) void FrameHandler.instance.clearNew(fData.data.id)
    this.selItem(fData.data.id)
  }

  selItem(id: number | undefined): void {
    const index = this.dataList.findIndex(({ data }) => data.id === id)
    if (index < 0) return
    const entry = this.dataList[index]
    // Compared before `selFrame` is overwritten. An update of the same decoration renews the texts
    // and the button but leaves the preview as it is.
    const isAnother = id !== this.selFrame?.data.id
    this.selFrame = entry
    this.lstList.selectedIndex = index
    this.txtName.text = entry.data.name
    this.txtLimit.text = entry.dayStr
    this.txtWay.text = Tagged.of(entry.data.getSource)
    this.doSelItem(entry)
    if (isAnother) this.showPreview(entry.data)
  }

  private doSelItem(entry: FrameInfo): void {
    const action = actionFor(entry)
    selectPage(this, 'state', action)
    this.btnGet.touchable = action !== FrameAction.Ended
  }

  @Click('btnGet')
  onGet(): void {
    if (!this.selFrame) return
    // Worn, Ended and None match no branch below, so a press does nothing for them.
    const [action, row] = [actionFor(this.selFrame), this.selFrame.data]
    if (action === FrameAction.Wear) void this.guarded(`use ${row.id}`, () => this.wear(row))
    if (action === FrameAction.Unlock) void this.guarded(`use ${row.id}`, () => this.unlock(row))
    if (action === FrameAction.Get && row.gotoScript) {
      CMD.instance.operlog(LogId.Log_2432)
      RecommendRuleParser.parseRule(row.gotoScript)
    }
  }

  private async wear({ id }: FrameTypeData): Promise<void> {
    CMD.instance.operlog(LogId.Log_2431)
    if (await isAccepted(FrameHandler.instance.setFrame(id))) Toasts.show(`成功设置${DECORATION_KINDS[this.kind].name}`)
  }

  private unlock({ id, itemID }: FrameTypeData): Promise<void> {
    // Noted before the request goes out, so an update that arrives before the promise settles
    // still finds the id.
    this.unlocking.add(id)
    return MVCMgr.itemProxy.useItem(MVCMgr.itemProxy.getFirstItemByItemId(itemID))
  }

  override dispose(): void {
    this.effects.clearAllLockAni()
    super.dispose()
  }
}
