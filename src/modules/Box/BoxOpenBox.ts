import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MyComponent } from '#framework/module/MyComponent'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { BonusCard } from '#modules/Box/BonusCard'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { SoundMgr } from '#services/sound/SoundMgr'
import { selectPage } from '#widgets/selectPage'

const POP_MS = 700

/** The box from which the rewards pop, one for each tap. */
export class BoxOpenBox extends MyComponent(FuiComponent) {
  private ldrCard!: FuiLoader
  private labRemainCount!: FuiObject
  private comBox!: FuiComponent
  private _cards: readonly ItemInfo[] = []
  private _next = 0
  private _isPopping = false
  private _onEmpty: (() => void) | undefined

  setData(cards: readonly ItemInfo[], onEmpty: () => void): void {
    this._cards = cards
    this._onEmpty = onEmpty
    this._next = 0
    this._showRest()
    this.getTransition('t0').play()
  }

  popupCard(): void {
    const item = this._cards[this._next]
    if (this._isPopping || !item) return
    this._isPopping = true
    this.ldrCard.url = FuiPackage.itemUrl(UIDefine.Box, `卡牌等级${item.itemTypeData.quality || 1}`)
    ;(this.ldrCard.component as BonusCard).setItem(item)
    this.getTransition(this._next === 0 ? 't1' : 't2').play()
    SoundMgr.instance.playEffect(SoundEnum.Box_Reward)
    this.scheduleOnce(() => this._popped(), POP_MS)
  }

  private _popped(): void {
    this._next++
    this._isPopping = false
    this._showRest()
    if (this._next === this._cards.length) this._onEmpty?.()
  }

  private _showRest(): void {
    const left = this._cards.length - this._next
    this.labRemainCount.text = left
    selectPage(this.comBox, 'card', left <= 1)
  }
}
