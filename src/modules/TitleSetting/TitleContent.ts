/*
 * Shows one selected title in large and lets the player wear it, take it off, upgrade it, share it
 * or read how to get it. The window hands over a list item through select(), and the display is
 * built from that item's titleInfo, so the list and the large view work on the same entry. An
 * upgrade runs from onUpgrade through the server's reply to a TitleGrowth, which onFrame advances
 * until endUpgrade. Meanwhile preventUpdateUI holds back updates of the selected item, and
 * stopUpgrade catches up by reading the entry anew.
 */
import { DateUtil } from '#common/DateUtil'
import { DebugValue } from '#common/DebugValue'
import { ShareType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { StringUtil } from '#common/StringUtil'
import { Click } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { askSure } from '#framework/ui/alerts'
import { Toasts } from '#framework/ui/Toasts'
import { explain } from '#modules/TitleSetting/explain'
import { TitleGrowth } from '#modules/TitleSetting/TitleGrowth'
import type { TitleSettingListItem } from '#modules/TitleSetting/TitleSettingListItem'
import type { ClientTitleInfo } from '#modules/TitleSetting/titleInfo'
import { canUpgrade, currentEntry, expOfLevel, isWorn, materialHeld, materialToUse, reachesNextLevel } from '#modules/TitleSetting/titleInfo'
import { isAccepted } from '#net/reply'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import type { FuiTextInput } from '#platform/ui/FuiTextInput'
import { Tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { TitleHandler } from '#session/handlers/TitleHandler'
import { CommStrConfig } from '#tables/readers/CommStrConfig'
import { TitleLevelConfig } from '#tables/readers/TitleLevelConfig'
import { addTypedAmount } from '#widgets/features/profile/debugItems'
import { goToGet } from '#widgets/features/profile/goToGet'
import { offerCard } from '#widgets/features/profile/offerCard'
import { showTitleEmblem, showTitleName } from '#widgets/features/profile/titlePictures'
import { RedDotCom } from '#widgets/marks/RedDotCom'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** From "0" to "A": the font has a second set of digits there, for the current value. */
const DIGIT_SHIFT = 17

/** The large view of the selected title, with its buttons. The list of titles belongs to the window. */
export class TitleContent extends MyFuiComponent {
  /** Called with true when an upgrade is requested, and with false when the server has answered. */
  onBusy: (isBusy: boolean) => void = () => {}

  private iconContainer!: FuiComponent
  private nameContainer!: FuiComponent
  private nameBgContainer!: FuiComponent
  private txtLvSymbol!: FuiTextField
  private txtExp!: FuiTextField
  private txtDate!: FuiTextField
  private pbExp!: FuiProgressBar
  private redDotBox!: FuiComponent
  private btnShare!: FuiObject
  private dbgTxt!: FuiTextField
  private dbgInput!: FuiTextInput

  declare private upgradeDot: RedDotCom
  private _selectedItem: TitleSettingListItem | null = null
  /** From the confirmation of an upgrade to the end of its animation. In this time the selected item keeps its old entry. */
  private preventUpdateUI = false
  /**
   * Set only after the server has accepted an upgrade, so preventUpdateUI can already be true
   * while this is still null. onFrame does nothing until it exists.
   */
  private growth: TitleGrowth | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.upgradeDot = RedDotCom.create(this.redDotBox)
    this.btnShare.visible = true
  }

  get selectedItem(): TitleSettingListItem | null {
    return this._selectedItem
  }

  private get entry(): ClientTitleInfo | undefined {
    return this._selectedItem?.titleInfo
  }

  select(item: TitleSettingListItem | null): void {
    // Comes first, while _selectedItem still points to the old item, so that this one gets the
    // entry that was held back. It also clears preventUpdateUI, without which updateDetail at the
    // end would return at once.
    this.stopUpgrade()
    this._selectedItem = item
    selectPageIfThere(this, 'hasChoice', !!item)
    if (!item) return
    showTitleEmblem(this.iconContainer, item.titleInfo.typeData)
    showTitleName(this.nameContainer, this.nameBgContainer, item.titleInfo.typeData)
    for (const name of ['showDetail', 'showButtons']) this.getTransition(name).play()
    this.updateDetail()
  }

  /** The server has changed the title that an item shows. */
  updateItem(item: TitleSettingListItem): void {
    const isSelected = item === this._selectedItem
    // The update is dropped, not queued. Nothing is lost, because stopUpgrade later builds a new
    // entry from the player's current data.
    if (isSelected && this.preventUpdateUI) return
    item.setData(currentEntry(item.titleInfo.typeData))
    if (isSelected) this.updateDetail()
  }

  /** Shows the title after a change. The player sees it, so it isn't new any more. */
  updateDetail(): void {
    if (!this.entry || this.preventUpdateUI) return
    this.showDetail(this.entry)
    this._selectedItem?.clearRedDot()
  }

  private showDetail(entry: ClientTitleInfo): void {
    const { typeData, isOwned, lv = 0, exp = 0, time } = entry
    // The time is in seconds, hence the factor 1000. Only an entry that isn't owned but has a time
    // gets this text, as historyEntries builds them; for the others the field keeps what it had.
    if (time && !isOwned) this.txtDate.text = DateUtil.millisecondsToDate(time * 1000, 'yyyy年M月d日获得')
    if (isOwned && typeData.materialId) this.showLevel(lv, exp)
    selectPage(this, 'isLocked', !isOwned)
    this.selectOnWindow('allowUpgrade', !!typeData.materialId)
    selectPage(this, 'canGo2Get', typeData.how2GetType === 0)
    // The check of maxLv keeps a title whose maxLv is 0 off the top-level page, which 0 >= 0 would
    // otherwise select.
    selectPage(this, 'isLvMax', !!typeData.maxLv && lv >= typeData.maxLv)
    this.showUpgradeButton(canUpgrade(entry), reachesNextLevel(entry))
    this.updateUsing()
    this.updateDebugText()
  }

  /** These controllers belong to the window; a package can have them here too. */
  private selectOnWindow(name: 'allowUpgrade' | 'debug', page: boolean): void {
    selectPage(this.parent, name, page)
    selectPageIfThere(this, name, page)
  }

  updateUsing(): void {
    selectPage(this, 'isUsing', !!this.entry && isWorn(this.entry))
  }

  private showLevel(level: number, exp: number): void {
    // 0 when the table has no experience for this level. The bar then gets a max of 1, so that its
    // range isn't empty, while the text still shows 0.
    const need = expOfLevel(level)
    this.txtLvSymbol.text = TitleLevelConfig.inst.getSymbolCombineStr(level)
    this.pbExp.max = need || 1
    this.pbExp.value = exp
    // The animation passes fractions, so the value is rounded down first: 25.6 becomes "25", and
    // the shift by 17 turns that into "CF".
    this.txtExp.setVar('cur', StringUtil.addCharCodeOffset(String(Math.floor(exp)), DIGIT_SHIFT)).setVar('max', need)
    this.txtExp.flushVars()
  }

  private showUpgradeButton(isPossible: boolean, reachesLevel: boolean): void {
    selectPage(this, 'canUpgrade', isPossible)
    // The button can appear without a dot: a single piece of material allows an upgrade, but the
    // dot asks for enough to reach the next level.
    this.upgradeDot.num = Number(reachesLevel)
  }

  // --- wearing

  @Click('btnSet')
  onWear(): void {
    if (this.entry) this.wear(this.entry.id, '成功佩戴称号')
  }

  @Click('btnUnset')
  onTakeOff(): void {
    // Taking off is the same request as wearing, sent with the id 0.
    this.wear(0, '取消佩戴称号')
  }

  private wear(id: number, success: string): void {
    void this.guarded(`wear ${id}`, async () => {
      if (await isAccepted((answered) => TitleHandler.instance.setTitle(id, answered))) Toasts.show(success)
      // The view may have been disposed of while the answer was awaited. The toast doesn't need
      // it, but the steps below do. They run after a refusal too.
      if (this.isDisposed) return
      this.getTransition('showButtons').play()
      this.updateDetail()
    })
  }

  // --- upgrading

  @Click('btnUpgrade')
  onUpgrade(): void {
    const entry = this.entry
    // The window also calls this method directly for a title it was told to upgrade, so it can't
    // rely on the button being visible. The amount is 0 or less for a title that isn't owned, an
    // empty bag or the top level, and then no question is asked.
    const amount = entry?.isOwned ? materialToUse(entry) : 0
    const material = entry?.materialItemTypeData
    if (!entry || !material || amount <= 0) return
    // Amount and gain are fixed when the question opens, so the player confirms exactly what is
    // sent, even if the bag changes meanwhile.
    const question = askSure(Tagged.of(CommStrConfig.inst.titleUpgradeConfirm), () => this.upgrade(entry, amount, amount * material.exp))
    question.setContentVars({ materialName: material.name, materialNum: amount })
  }

  private upgrade({ id, lv = 1, exp = 0, typeData }: ClientTitleInfo, amount: number, gain: number): void {
    if (this.isDisposed) return
    this.onBusy(true)
    // Set before the request, because the new level may reach updateItem before the reply does.
    // The display would then jump to the result, and the animation would start from there again.
    this.preventUpdateUI = true
    TitleHandler.instance.upgradeTitle(id, amount, (reply) => {
      if (this.isDisposed) return
      this.onBusy(false)
      // Two cases end here without an animation: the server has refused, or stopUpgrade has
      // already cleared the flag, for example because another title was selected. In the second
      // case only the detail of the present selection is refreshed.
      if (!isAccepted(reply) || !this.preventUpdateUI) return this.endUpgrade()
      // onBusy(false) has made the view touchable again, so the button is hidden to keep a second
      // upgrade from starting during the animation. endUpgrade brings it back through updateDetail
      // if more is possible.
      this.showUpgradeButton(false, false)
      this.growth = new TitleGrowth(lv, exp, gain, typeData.maxLv, expOfLevel)
      SoundMgr.instance.playEffect(SoundEnum.TITLE_EXP_ADD)
    })
  }

  override onFrame(dt: number): void {
    const growth = this.growth
    if (!growth) return
    // One long frame can pass several levels, but sound and transition play just once for it.
    if (growth.advance(dt)) {
      SoundMgr.instance.playEffect(SoundEnum.TITLE_UP)
      this.pbExp.getTransition('lvUp').play()
    }
    this.showLevel(growth.lv, growth.exp)
    this._selectedItem?.showLevel(growth.lv, growth.exp)
    if (!growth.isOver) return
    // Must run before the check below, since only then does the entry hold the stored level
    // instead of the old one. The local constant keeps the growth readable, although the field is
    // null afterwards.
    this.endUpgrade()
    // At the top level the last bar has already sounded.
    if (!growth.isAtTop && (this.entry?.lv ?? 0) > growth.fromLevel) SoundMgr.instance.playEffect(SoundEnum.TITLE_UP)
  }

  private endUpgrade(): void {
    // This order matters: updateDetail returns early as long as preventUpdateUI is set.
    this.stopUpgrade()
    this.updateDetail()
  }

  /** Shows the updates that were held back during the animation. */
  stopUpgrade(): void {
    // Without an upgrade under way there is nothing to catch up on, so select and the window's
    // onHide can call this at any time. It refreshes the list item only; endUpgrade adds the large
    // view.
    if (!this.preventUpdateUI) return
    this.preventUpdateUI = false
    this.growth = null
    this._selectedItem?.setData(currentEntry(this._selectedItem.titleInfo.typeData))
  }

  // --- the other buttons

  @Click('btnHow2Get')
  onHowToGet(): void {
    if (this.entry) explain(this.entry.typeData.how2GetType, this.entry.typeData.how2GetDesc)
  }

  @Click('btnHow2Upgrade')
  onHowToUpgrade(): void {
    if (this.entry) explain(this.entry.typeData.how2UpType, this.entry.typeData.how2UpDesc)
  }

  @Click('btnGo2Get')
  onGoToGet(): void {
    goToGet(this.entry?.typeData.go2GetArgs)
  }

  @Click('btnShare')
  onShare(): void {
    const entry = this.entry
    if (entry) offerCard('称号', entry.typeData.name, { shareType: ShareType.TITLE, titleID: entry.id, titleLevel: entry.lv })
  }

  // --- for testers

  updateDebugText(): void {
    const entry = this.entry
    // Done before the early return, so that a call after debugging was switched off also changes
    // the page.
    this.selectOnWindow('debug', DebugValue.isDebugOnUI)
    if (!entry || !DebugValue.isDebugOnUI) return
    const { id, lv, typeData, materialItemTypeData: material } = entry
    const level = lv ? `\u3000\u3000Lv：${lv}/${typeData.maxLv}` : ''
    this.dbgTxt.text = `ID：${id}${level}${material ? `\n材料：${material.id} ${material.name}\n拥有：${materialHeld(entry)}` : ''}`
  }

  @Click('dbgBtnAddMaterial')
  onAddMaterial(): void {
    const material = this.entry?.materialItemTypeData
    if (material) addTypedAmount(material.id, this.dbgInput.text)
  }
}
