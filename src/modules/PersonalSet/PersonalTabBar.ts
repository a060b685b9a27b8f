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

  private tabs: [id: string, tab: Tab][] = []
  /** The player has pressed the button of a kind of decorations. */
  onKindPressed: (kind: FrameType) => void = () => {}

  setTabs(tabs: Record<string, Tab>): void {
    this.tabs = Object.entries(tabs)
    for (const name of new Set(this.tabs.map(([, { button }]) => button))) this.listen(name, () => this.onSideButton(name))
    for (const [id, tab] of this.tabs) if (tab.subButton) this.listen(tab.subButton, () => this.onSubButton(id, tab))
    this.tab.onChanged(this.showSelection, this)
  }

  private get chosen(): Tab | undefined {
    return this.tabs.find(([id]) => id === this.tab.selectedPageId)?.[1]
  }

  private get kindButtons(): [FrameType, RedButton][] {
    return this.tabs.flatMap(([, { kind, subButton = '' }]) => (kind ? [[kind, this.getChild(subButton)]] : []))
  }

  private kindButton(kind: FrameType | undefined): RedButton | undefined {
    return this.kindButtons.find(([own]) => own === kind)?.[1]
  }

  private listen(name: string, pressed: () => void): void {
    const button = this.getChild<FuiButton>(name)
    button.changeStateOnClick = false
    button.onClick(pressed)
  }

  private showSelection(): void {
    const { button: side, subButton: above } = this.chosen ?? {}
    for (const [, { button, subButton }] of this.tabs) {
      this.getChild<FuiButton>(button).selected = button === side
      if (subButton) this.getChild<FuiButton>(subButton).selected = subButton === above
    }
  }

  private onSideButton(name: string): void {
    if (name === this.tabAchiBtn.name) this.clearAchiDot()
    if (name === this.tabDecorateBtn.name) this.clearDecorateDot()
    if (name === this.tabDecorateBtn.name && this.chosen?.kind) return
    this.tab.selectedPageId = this.tabs.find(([, { button }]) => button === name)![0]
  }

  private onSubButton(id: string, { kind }: Tab): void {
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
    const isFlowSeen = this.chosen?.kind === FrameType.Flow && kinds.delete(FrameType.Flow)
    for (const [kind, button] of this.kindButtons) if (kinds.has(kind)) button.redDot = true
    if (isUnseen) this.tabDecorateBtn.redDot = true
    if (!MVCMgr.inputCacheProxy.personalSetWindowOpened) this.tabDecorateBtn.redDot = isUnseen || kinds.size > 0
    if (isFlowSeen) this.clearKind(FrameType.Flow)
  }

  /** Switches off the dot of the page that has just been shown. */
  onPageShown(): void {
    const kind = this.chosen?.kind
    if (kind && this.kindButton(kind)?.redDot) this.clearKind(kind)
  }

  private clearKind(kind: FrameType): void {
    this.kindButton(kind)!.redDot = false
    this.clearDecorateDot()
    void FrameHandler.instance.clearNew(null, kind)
  }

  clearDecorateDot(): void {
    this.tabDecorateBtn.redDot = false
    acknowledgeDecorations()
  }

  clearDecorateSubDot(kind: FrameType): void {
    const button = this.kindButton(kind)!
    if (button.redDot) acknowledgeKind(kind)
    button.redDot = false
    if (!this.kindButtons.some(([, other]) => other.redDot)) this.clearDecorateDot()
  }

  clearAchiDot(): void {
    this.tabAchiBtn.redDot = false
    acknowledgeAchievements()
  }
}
