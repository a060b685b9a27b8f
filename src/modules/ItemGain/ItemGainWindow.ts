/*
 * Shows a set of rewards as cards that turn over one after another, and closes on a tap once the
 * first second has passed. onStartUp takes the items and resets the timers, then show fills the
 * list from these items and schedules the cards. The order counts: onStartUp cancels all timers of
 * the window, so cards scheduled before it would stay hidden. All ways out go through
 * onBackground, which plays the closing animation and then closes the module.
 */
import { ItemSubType, PersonalTabType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MVCMgr } from '#framework/MVCMgr'
import { Click, Controller } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { ItemInfo } from '#models/vo/ItemInfo'
import { ItemGainBox } from '#modules/ItemGain/ItemGainBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

export interface ItemGainParams {
  delayCookie?: number
  data: { itemList: readonly ItemInfo[] }
}

const CARD_GAP_MS = 125
/** Taps are ignored at first, because they probably belong to the action that brought the reward. */
const IGNORE_TAPS_MS = 1000
/** By sub-type: the page of "state" for a single reward that can be used at once. */
const SINGLE_REWARD_PAGES: Partial<Record<number, number>> = { [ItemSubType.Gift]: 1, [ItemSubType.Head]: 2 }

/** Shows the rewards that the player has just got. */
export class ItemGainWindow extends MyModuleWindow {
  private gainCom!: FuiComponent
  private rewardBg!: FuiObject
  private itemList!: FuiList
  @Controller('showC') private showC!: FuiController
  private items: readonly ItemInfo[] = []

  protected override initComponents(): void {
    this.registerChild('itemList', ItemGainBox)
  }

  protected override initView(): void {
    super.initView()
    this.gainCom.opaque = false
  }

  protected override AdaptAfter(): void {
    this.rewardBg.width = this.width
  }

  override onStartUp(params?: ItemGainParams): void {
    this.items = params?.data.itemList ?? []
    const single = this.items.length === 1 ? this.items[0] : undefined
    // Only a lone reward gets a button. A single gift gives page 1 and a single head page 2; two
    // gifts, another sub-type or an empty list give page 0.
    selectPage(this, 'state', SINGLE_REWARD_PAGES[single?.itemTypeData.subType ?? 0] ?? 0)
    this.showC.selectedIndex = 0
    this.unScheduleAll()
    this.scheduleOnce(() => {
      this.showC.selectedIndex = 1
    }, IGNORE_TAPS_MS)
  }

  override show(): void {
    super.show()
    MyLayerMgr.instance.topBonusLayer.addChild(this)
    this.itemList.touchable = true
    this.itemList.itemRenderer = (index, card: ItemGainBox) => {
      card.initView(this.items[index])
      // The timer belongs to the window and not to the card, so unScheduleAll in onStartUp cancels
      // it too. The first card turns at 0 ms, the ninth at 125 × 8 = 1000 ms.
      this.scheduleOnce(() => card.turnOver(), CARD_GAP_MS * index)
    }
    this.itemList.numItems = this.items.length
    // A closing animation that still ran would play against the opening one, and onBackground
    // would ignore taps because of it.
    this.gainCom.getTransition('t1').stop(false)
    this.gainCom.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.Item_Got)
  }

  @Click('bgCom')
  @Click('itemList')
  onBackground(): void {
    const end = this.gainCom.getTransition('t1')
    // Page 0 of "showC" means that the first second isn't over. The check of `playing` keeps a
    // second tap from starting the closing animation again.
    if (this.showC.selectedIndex === 0 || end.playing) return
    this.itemList.touchable = false
    end.play(() => ModuleMgr.closeModule(UIDefine.ItemGain))
  }

  @Click('giveBtn')
  onGive(): void {
    this.onBackground()
    MVCMgr.itemProxy.useItem(this.items[0])
  }

  @Click('useBtn')
  onUse(): void {
    this.onBackground()
    ModuleMgr.openModule(UIDefine.PersonalSet, true, { type: PersonalTabType.Main, openChangeProfile: true })
  }
}
