import { ItemQuality, ItemSubType, SortType, shopItem } from '#common/define/Enums'
import { FrontIndexDefine } from '#common/define/FrontIndexDefine'
import { SoundEnum } from '#common/define/SoundEnum'
import { GlobalDefine } from '#framework/GlobalDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { fingerSpot } from '#framework/module/fingerSpot'
import { askWithTick } from '#framework/ui/alerts'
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
import { tagged } from '#platform/ui/text/Tagged'
import { SoundMgr } from '#services/sound/SoundMgr'
import { ItemHandler } from '#session/handlers/ItemHandler'
import { PlayerHandler } from '#session/handlers/PlayerHandler'
import { CommConfig } from '#tables/readers/CommConfig'
import type { ItemBox } from '#widgets/cells/ItemBox'
import { cellsInView } from '#widgets/features/items/cells'
import { PricePage } from '#widgets/features/items/PricePage'
import { ScreenWindow } from '#widgets/features/items/ScreenWindow'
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
  /** It may lie above a room, which needs no lobby. */
  protected override opensLobby = false

  private itemList!: FuiList
  private composeCom!: FuiComponent
  private effectCom!: FuiObject
  private needtxt!: FuiObject
  private costTxt!: FuiObject
  private composeBtn!: FuiComponent
  private buyFingerBox!: FuiComponent

  /** Tabs on which the player has pressed the buy button, so that no finger points at it. */
  private readonly bought = new Set<number>()
  private tab = 1
  private first: ItemInfo | undefined = undefined
  private entries: readonly ItemInfo[] = []
  private slots: (ItemInfo | undefined)[] = []
  declare private composeFinger: FingerTip

  protected override initComponents(): void {
    this.registerComponent('ComposeBox', ComposeBox)
  }

  protected override initView(): void {
    super.initView()
    this.itemList.returnAllToPool()
    this.itemList.defaultItem = MVCMgr.itemProxy.itemResUrl
    this.itemList.itemRenderer = (index, box: ItemBox) => box.initView(this.entries[index], 1)
    this.itemList.onItemClick(({ itemInfo }: ItemBox) => {
      SoundMgr.instance.playEffect(SoundEnum.buttonSound)
      if (itemInfo) this.put(itemInfo)
    })
    for (const key of SLOTS) this.slotView(key).onClick(() => (this.slots[key] ? this.set(key, undefined) : this.pointAtNext()))
    FingerTip.on(this.buyFingerBox)
    this.buyFingerBox.touchable = this.effectCom.touchable = false
    this.composeFinger = FingerTip.on(this.composeBtn)
  }

  override onStartUp({ itemInfo, subType }: ComposeParams = {}): void {
    this.bought.clear()
    this.effectCom.visible = false
    this.setTab((subType || itemInfo?.itemTypeData.subType) === ItemSubType.GuiJu ? 1 : 2)
    this.first = itemInfo
  }

  /** The first prop is put in after the window is shown, because it may bring a question, which has to be on top. */
  override show(): void {
    super.show()
    if (this.first && this.entries.includes(this.first)) this.put(this.first)
    this.first = undefined
  }

  private setTab(tab: number): void {
    this.tab = tab
    selectPage(this, 'tab', tab)
    this.onBagUpdate()
  }

  onBagUpdate(): void {
    const bag = MVCMgr.itemProxy
    const props = bag.getItemDatasBySubType([TABS[this.tab].subType], SortType.INCREASE)
    this.entries = bag.pauseRoomfilterItem(props.filter(({ itemTypeData }) => itemTypeData.quality <= ItemQuality.Green))
    this.itemList.numItems = Math.max(cellsInView(this.itemList), this.entries.length)
    this.buyFingerBox.visible = this.entries.length === 0 && !this.bought.has(this.tab)
    this.slots = SLOTS.map(() => undefined)
    this.showSlots()
  }

  $ITEM_DATA_UPDATE = this.onBagUpdate
  $ROOM_UPDATE_SELECT_ITEMS = this.onBagUpdate

  override $USER_DATA_UPDATE(): void {
    super.$USER_DATA_UPDATE()
    this.showSlots()
  }

  // --- the slots

  private get word(): string {
    return TABS[this.tab].word
  }

  private slotView(key: number): ComposeBox {
    return this.composeCom.getChild(`part${key}`)
  }

  private copiesOf(item: ItemInfo | undefined): number {
    return this.slots.filter((held) => held === item).length
  }

  /** Puts the item into a free slot. If that isn't possible, one of its kind is removed. */
  private put(item: ItemInfo): void {
    const freeIndex = this.slots.indexOf(undefined)
    const copies = this.copiesOf(item)
    if (freeIndex >= 0 && copies < item.amount) {
      this.set(freeIndex, item)
      if (copies === 0 && item.itemTypeData.quality >= ItemQuality.Green && !GlobalDefine.selectItemCompose()) this.warnAboutGreenItem(item)
      return
    }
    const copyIndex = this.slots.map((held) => held?.id).lastIndexOf(item.id)
    if (copyIndex >= 0) this.set(copyIndex, undefined)
    else Toasts.show('已经满了...')
  }

  private warnAboutGreenItem(item: ItemInfo): void {
    const word = this.word
    askWithTick(
      tagged`系统检测到放入了[color=#2AE261]绿色品质[/color]${word},是否继续?\n[size=21](提示:绿色品质${word}合成后，仍然得到绿色品质${word})[/size]`,
      '不再提示',
      (isTicked) => {
        if (isTicked) PlayerHandler.instance.setFrontIndex(FrontIndexDefine.selectItemCompose, 1)
      },
      () => {
        if (!this.isDisposed && this.slots.includes(item)) this.set(this.slots.indexOf(item), undefined)
      },
    )
  }

  private set(key: number, item: ItemInfo | undefined): void {
    this.slots[key] = item
    this.showSlots()
  }

  private showSlots(): void {
    for (const key of SLOTS) this.slotView(key).initView(this.slots[key])
    for (const box of this.itemList.children as ItemBox[]) box.setSelected(!!box.itemInfo && this.slots.includes(box.itemInfo))
    const missing = this.copiesOf(undefined)
    const isEnough = canAfford('money', price())
    this.needtxt.text = missing > 0 ? `还需选择${missing}种${this.word}` : '请点击合成'
    this.costTxt.text = missing === SLOTS.length ? 0 : price()
    selectPage(this, 'state', missing > 0)
    selectPage(this.composeCom, 'money', missing > 0 ? PricePage.NONE : isEnough ? PricePage.ENOUGH : PricePage.SHORT)
    this.composeFinger.visible = missing === 0 && isEnough
  }

  private pointAtNext(): void {
    const index = this.entries.findIndex((item) => this.copiesOf(item) < item.amount)
    const cell = this.itemList.getChildAt<FuiComponent>(index)
    if (!cell) {
      Toasts.show(`当前没有${this.word}可以合成`)
      return
    }
    const { x, y } = fingerSpot(cell, this)
    const finger = FingerTip.create(this, x, y)
    this.scheduleOnce(() => finger.remove(), POINTING_MS)
  }

  // --- buttons

  @Click('backBtn')
  onBack(): void {
    this.uncoverOthers()
  }

  @Click('composeBtn')
  onCompose(): void {
    void this.guarded('compose', () => this.compose())
  }

  @Click('buyFiveBtn')
  onBuyProps(): void {
    this.buy(shopItem.daoItemId)
  }

  @Click('buyJudgeBtn')
  onBuyTools(): void {
    this.buy(shopItem.guiItemId)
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
    this.setTab(tab)
    if (this.entries.length > 0) this.put(this.entries[0])
  }

  private buy(shopID: number): void {
    this.buyFingerBox.visible = false
    this.bought.add(this.tab)
    StoreMgr.inst.buyItem(shopID)
  }

  private async compose(): Promise<void> {
    const missing = this.copiesOf(undefined)
    if (missing > 0) Toasts.show(`${missing === SLOTS.length ? '请先' : '需'}放入3种${this.word}，才可合成哦`)
    else if (!canAfford('money', price())) offerMore('money')
    else await this.send()
  }

  private async send(): Promise<void> {
    const { delayProxy } = MVCMgr
    const itemList = [...new Set(this.slots)].flatMap((item) => (item ? [{ rid: item.rid, amount: this.copiesOf(item) }] : []))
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
