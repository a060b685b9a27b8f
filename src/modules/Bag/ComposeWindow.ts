import { ItemQuality, ItemSubType, SortType, shopItem } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { fingerSpot } from '#framework/module/fingerSpot'
import { Toasts } from '#framework/ui/Toasts'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { canAfford, offerMore } from '#models/wallet'
import type { ComposeParams } from '#modules/Bag/BagDefine'
import { ComposeBox } from '#modules/Bag/child/ComposeBox'
import { isAccepted } from '#net/reply'
import { timers } from '#platform/engine/time'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { askWithTick } from '#widgets/features/items/askAgain'
import { cellsInView } from '#widgets/features/items/cells'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
import { RequestGuard } from '#widgets/features/RequestGuard'
import { StoreMgr } from '#widgets/features/shop/StoreMgr'
import { FingerTip } from '#widgets/marks/FingerTip'
import { selectPage } from '#widgets/selectPage'

/** By page of "tab". */
const TABS: Record<number, { subType: ItemSubType; word: string }> = {
  1: { subType: ItemSubType.GuiJu, word: '诡具' },
  2: { subType: ItemSubType.DaoJu, word: '道具' },
}
const SLOTS = [0, 1, 2]
const POINTING_MS = 1000
/** The reward waits for the flash. */
const EFFECT_MS = 1200

function price(): number {
  return Number(CommConfig.inst.getTypeData('compoundItemNeedNum')?.value)
}

/** Makes one prop of three plain ones. */
export class ComposeWindow extends ScreenWindow {
  private itemList!: FuiList
  private composeCom!: FuiComponent
  private effectCom!: FuiObject
  private needtxt!: FuiObject
  private costTxt!: FuiObject
  private composeBtn!: FuiComponent
  private buyFingerBox!: FuiComponent

  private readonly _guard = new RequestGuard()
  /** Tabs whose buy button the player has found. */
  private readonly _bought = new Set<number>()
  private _tab = 1
  private _first: ItemInfo | undefined
  private _entries: readonly ItemInfo[] = []
  private _slots: (ItemInfo | undefined)[] = []
  declare private _composeFinger: FingerTip

  protected override initComponents(): void {
    this.registerComponent('ComposeBox', ComposeBox)
  }

  protected override initView(): void {
    super.initView()
    this.itemList.itemRenderer = (index, box: ItemBox) => box.initView(this._entries[index], 1)
    this.itemList.onItemClick(({ itemInfo }: ItemBox) => {
      SoundMgr.instance.playEffect(SoundEnum.buttonSound)
      if (itemInfo) this._put(itemInfo)
    })
    for (const key of SLOTS) this._slotView(key).onClick(() => (this._slots[key] ? this._set(key, undefined) : this._pointAtNext()))
    FingerTip.on(this.buyFingerBox)
    this._composeFinger = FingerTip.on(this.composeBtn)
  }

  override onStartUp({ itemInfo, subType }: ComposeParams = {}): void {
    this._bought.clear()
    this.effectCom.visible = false
    this._setTab((subType || itemInfo?.itemTypeData.subType) === ItemSubType.GuiJu ? 1 : 2)
    this._first = itemInfo
  }

  /** Shown first, because the first prop may bring a question, which has to be above the window. */
  override show(): void {
    super.show()
    if (this._first && this._entries.includes(this._first)) this._put(this._first)
    this._first = undefined
  }

  private _setTab(tab: number): void {
    this._tab = tab
    selectPage(this, 'tab', tab)
    this.onBagUpdate()
  }

  onBagUpdate(): void {
    const bag = MVCMgr.itemProxy
    const props = bag.getItemDatasBySubType([TABS[this._tab].subType], SortType.INCREASE)
    this._entries = bag.pauseRoomfilterItem(props.filter(({ itemTypeData }) => itemTypeData.quality <= ItemQuality.Green))
    this.itemList.numItems = Math.max(cellsInView(this.itemList), this._entries.length)
    this.buyFingerBox.visible = this._entries.length === 0 && !this._bought.has(this._tab)
    this._slots = SLOTS.map(() => undefined)
    this._showSlots()
  }

  $ITEM_DATA_UPDATE = this.onBagUpdate
  $ROOM_UPDATE_SELECT_ITEMS = this.onBagUpdate

  override $USER_DATA_UPDATE(): void {
    super.$USER_DATA_UPDATE()
    this._showSlots()
  }

  // --- the slots

  private get _word(): string {
    return TABS[this._tab].word
  }

  private _slotView(key: number): ComposeBox {
    return this.composeCom.getChild(`part${key}`)
  }

  private _copiesOf(item: ItemInfo | undefined): number {
    return this._slots.filter((held) => held === item).length
  }

  /** If there is no room for the item, one of its kind is taken out. */
  private _put(item: ItemInfo): void {
    const free = this._slots.indexOf(undefined)
    const copies = this._copiesOf(item)
    if (free >= 0 && copies < item.amount) {
      this._set(free, item)
      if (copies === 0 && item.itemTypeData.quality >= ItemQuality.Green && !GlobalDefine.selectItemCompose) this._warnOfGreen(item)
      return
    }
    const alike = this._slots.map((held) => held?.id).lastIndexOf(item.id)
    if (alike >= 0) this._set(alike, undefined)
    else Toasts.show('已经满了...')
  }

  private _warnOfGreen(item: ItemInfo): void {
    const word = this._word
    askWithTick(
      `系统检测到放入了[color=#2AE261]绿色品质[/color]${word},是否继续?\n[size=21](提示:绿色品质${word}合成后，仍然得到绿色品质${word})[/size]`,
      '不再提示',
      (isTicked) => isTicked && PlayerHandler.instance.setFrontIndex(FrontIndexDefine.selectItemCompose, 1),
      () => !this.isDisposed && this._slots.includes(item) && this._set(this._slots.indexOf(item), undefined),
    )
  }

  private _set(key: number, item: ItemInfo | undefined): void {
    this._slots[key] = item
    this._showSlots()
  }

  private _showSlots(): void {
    for (const key of SLOTS) this._slotView(key).initView(this._slots[key])
    for (const box of this.itemList.children as ItemBox[]) box.setSelected(!!box.itemInfo && this._slots.includes(box.itemInfo))
    const missing = this._copiesOf(undefined)
    const isEnough = canAfford('money', price())
    this.needtxt.text = missing > 0 ? `还需选择${missing}种${this._word}` : '请点击合成'
    this.costTxt.text = missing === SLOTS.length ? 0 : price()
    selectPage(this, 'state', missing > 0)
    selectPage(this.composeCom, 'money', missing > 0 ? 'missing' : isEnough ? 'enough' : 'short')
    this._composeFinger.visible = missing === 0 && isEnough
  }

  private _pointAtNext(): void {
    const index = this._entries.findIndex((item) => this._copiesOf(item) < item.amount)
    const cell = this.itemList.getChildAt<FuiComponent>(index)
    if (!cell) {
      Toasts.show(`当前没有${this._word}可以合成`)
      return
    }
    const spot = fingerSpot(cell)
    const corner = cell.localToGlobal(spot.x, spot.y)
    const { x, y } = this.globalToLocal(corner.x, corner.y)
    const finger = FingerTip.create(this, x, y)
    this.scheduleOnce(() => finger.remove(), POINTING_MS)
  }

  // --- buttons

  /** The bag beneath is out of sight, but still there. */
  @Click('backBtn')
  onBack(): void {
    if (this.moduleMediator.relatedViews.some((window) => window !== this && window.isShowing)) this.hide()
    else this.closeWindow()
  }

  @Click('composeBtn')
  onCompose(): void {
    this._guard.run(() => this._compose())
  }

  @Click('buyFiveBtn')
  onBuyProps(): void {
    this._buy(shopItem.daoItemId)
  }

  @Click('buyJudgeBtn')
  onBuyTools(): void {
    this._buy(shopItem.guiItemId)
  }

  @Click('tabGhostBtn')
  onGhostTab(): void {
    this.openTab(1)
  }

  @Click('tabHumanBtn')
  onHumanTab(): void {
    this.openTab(2)
  }

  private openTab(tab: number): void {
    this._setTab(tab)
    if (this._entries.length > 0) this._put(this._entries[0])
  }

  private _buy(shopID: number): void {
    this.buyFingerBox.visible = false
    this._bought.add(this._tab)
    StoreMgr.inst.buyItem(shopID)
  }

  private async _compose(): Promise<void> {
    const missing = this._copiesOf(undefined)
    if (missing > 0) Toasts.show(`${missing === SLOTS.length ? '请先' : '需'}放入3种${this._word}，才可合成哦`)
    else if (!canAfford('money', price())) offerMore('money')
    else await this._send()
  }

  private async _send(): Promise<void> {
    const { delayProxy } = MVCMgr
    const itemList = [...new Set(this._slots)].flatMap((item) => (item ? [{ rid: item.rid, amount: this._copiesOf(item) }] : []))
    const cookie = delayProxy.addDelayHandler(() => {})
    const isDone = await isAccepted(ItemHandler.instance.compoundItem(itemList))
    // Not a timer of the window, which would stop when it closes, and keep the popup queue waiting.
    timers.once(() => delayProxy.delDelayNotice(cookie), isDone ? EFFECT_MS : 0)
    if (!isDone || this.isDisposed) return
    this.effectCom.visible = true
    this.composeCom.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.Item_Hecheng)
  }
}
