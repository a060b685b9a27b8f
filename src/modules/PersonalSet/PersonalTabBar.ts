import { FrameType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { Controller } from '#framework/module/bindings'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { acknowledgeAchievements, acknowledgeDecorations, acknowledgeKind, unseenDecorations } from '#modules/PersonalSet/news'
import type { RedButton } from '#modules/PersonalSet/RedButton'
import type { Tab } from '#modules/PersonalSet/tabs'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiController } from '#platform/ui/FuiController'
import { FrameHandler } from '#session/handlers/FrameHandler'

/** The buttons at the side and above the page, with their red dots. Its controller "tab" holds the chosen page. */
export class PersonalTabBar extends MyFuiComponent {
  @Controller('tab') tab!: FuiController
  private tabGiftBtn!: RedButton
  private tabAchiBtn!: RedButton
  private tabDecorateBtn!: RedButton

  private _tabs: [id: string, tab: Tab][] = []
  /** The player has pressed the button of a kind of decorations. */
  onKindPressed: (kind: FrameType) => void = () => {}

  setTabs(tabs: Record<string, Tab>): void {
    this._tabs = Object.entries(tabs)
    for (const name of new Set(this._tabs.map(([, { button }]) => button))) this._listen(name, () => this._onSideButton(name))
    for (const [id, tab] of this._tabs) if (tab.subButton) this._listen(tab.subButton, () => this._onSubButton(id, tab))
    this.tab.onChanged(this._showSelection, this)
  }

  private get _chosen(): Tab | undefined {
    return this._tabs.find(([id]) => id === this.tab.selectedPageId)?.[1]
  }

  private get _kindButtons(): [FrameType, RedButton][] {
    return this._tabs.flatMap(([, { kind, subButton = '' }]) => (kind ? [[kind, this.getChild(subButton)]] : []))
  }

  private _kindButton(kind: FrameType | undefined): RedButton | undefined {
    return this._kindButtons.find(([own]) => own === kind)?.[1]
  }

  private _listen(name: string, pressed: () => void): void {
    const button = this.getChild<FuiButton>(name)
    button.changeStateOnClick = false
    button.onClick(pressed)
  }

  private _showSelection(): void {
    const { button: side, subButton: above } = this._chosen ?? {}
    for (const [, { button, subButton }] of this._tabs) {
      this.getChild<FuiButton>(button).selected = button === side
      if (subButton) this.getChild<FuiButton>(subButton).selected = subButton === above
    }
  }

  private _onSideButton(name: string): void {
    if (name === this.tabAchiBtn.name) this.clearAchiDot()
    if (name === this.tabDecorateBtn.name) this.clearDecorateDot()
    if (name === this.tabDecorateBtn.name && this._chosen?.kind) return
    this.tab.selectedPageId = this._tabs.find(([, { button }]) => button === name)![0]
  }

  private _onSubButton(id: string, { kind }: Tab): void {
    if (kind) {
      this.clearDecorateSubDot(kind)
      this.onKindPressed(kind)
    }
    this.tab.selectedPageId = id
  }

  // --- red dots

  updateRedDot(): void {
    this.tabGiftBtn.redDot = MVCMgr.userProxy.giftRedDot
    this.updateDecorateRed()
    this.updateAchiRed()
  }

  updateAchiRed(): void {
    this.tabAchiBtn.redDot = MVCMgr.userProxy.AchieveRedDot
  }

  /** Only switches dots on, except for the first check of a run. They are switched off by the player's taps. */
  updateDecorateRed(): void {
    const { kinds, isUnseen } = unseenDecorations()
    const isFlowSeen = this._chosen?.kind === FrameType.Flow && kinds.delete(FrameType.Flow)
    for (const [kind, button] of this._kindButtons) if (kinds.has(kind)) button.redDot = true
    if (isUnseen) this.tabDecorateBtn.redDot = true
    if (!MVCMgr.inputCacheProxy.personalSetWindowOpened) this.tabDecorateBtn.redDot = isUnseen || kinds.size > 0
    if (isFlowSeen) this._clearKind(FrameType.Flow)
  }

  /** A page that has come up with its dot still on has shown its news. */
  onPageShown(): void {
    const kind = this._chosen?.kind
    if (kind && this._kindButton(kind)?.redDot) this._clearKind(kind)
  }

  private _clearKind(kind: FrameType): void {
    this._kindButton(kind)!.redDot = false
    this.clearDecorateDot()
    void FrameHandler.instance.clearNew(null, kind)
  }

  clearDecorateDot(): void {
    this.tabDecorateBtn.redDot = false
    acknowledgeDecorations()
  }

  clearDecorateSubDot(kind: FrameType): void {
    const button = this._kindButton(kind)!
    if (button.redDot) acknowledgeKind(kind)
    button.redDot = false
    if (!this._kindButtons.some(([, other]) => other.redDot)) this.clearDecorateDot()
  }

  clearAchiDot(): void {
    this.tabAchiBtn.redDot = false
    acknowledgeAchievements()
  }
}
