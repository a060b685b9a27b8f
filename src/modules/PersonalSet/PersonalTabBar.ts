import type { FrameType } from '#common/define/Enums'
import { PersonalTabType } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import type { BaseWindow } from '#framework/module/BaseWindow'
import { acknowledgeAchievements, acknowledgeDecorations, acknowledgeKind, unseenDecorations } from '#modules/PersonalSet/news'
import type { RedButton } from '#modules/PersonalSet/RedButton'
import type { Tab } from '#modules/PersonalSet/tabs'
import { TABS } from '#modules/PersonalSet/tabs'
import type { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { RedDotCom } from '#widgets/marks/RedDotCom'

/** Each button stands for several pages. A press leads to the first of them. */
const SHARED_BUTTONS = { tabDecorateBtn: PersonalTabType.Decorate, tabGiftBtn: PersonalTabType.Gift1, tabRecordBtn: PersonalTabType.Record }

/** The buttons at the side and above the page, with their red dots. All other buttons are tied to their pages in the package. */
export class PersonalTabBar {
  /** Its page is the chosen tab. */
  readonly tab: FuiController
  private readonly tabAchiBtn: RedButton
  private readonly tabDecorateBtn: RedButton
  private readonly giftDot: RedDotCom
  private readonly kindButtons: [FrameType, RedButton][]

  /** `onKindPressed`: the player has pressed the button of a kind of decorations. */
  constructor(
    private readonly window: BaseWindow,
    onKindPressed: (kind: FrameType) => void,
  ) {
    this.tab = window.getChildRecursive<FuiComponent>('leftCom').getController('tab')
    this.tabAchiBtn = window.getChildRecursive('tabAchiBtn')
    this.tabDecorateBtn = window.getChildRecursive('tabDecorateBtn')
    this.giftDot = RedDotCom.create(window.getChildRecursive<FuiComponent>('tabGiftBtn').getChild('redDotBox'))
    this.kindButtons = Object.values(TABS).flatMap(({ kind, button = '' }) => (kind ? [[kind, window.getChildRecursive(button)]] : []))

    this.tabAchiBtn.onClick(this.clearAchiDot, this)
    this.tabDecorateBtn.onClick(this.clearDecorateDot, this)
    for (const [name, page] of Object.entries(SHARED_BUTTONS)) this.sharedButton(name).onClick(() => this.onSharedButton(page))
    for (const [kind, button] of this.kindButtons) {
      button.onClick(() => {
        this.clearDecorateSubDot(kind)
        onKindPressed(kind)
      })
    }
    this.tab.onChanged(this.lightSharedButtons, this)
  }

  private sharedButton(name: string): FuiButton {
    return this.window.getChildRecursive(name)
  }

  private get chosen(): Tab | undefined {
    return TABS[this.tab.selectedPageId as PersonalTabType]
  }

  /** The decorations stay at the kind that is shown. */
  private onSharedButton(page: PersonalTabType): void {
    if (page !== PersonalTabType.Decorate || !this.chosen?.kind) this.tab.selectedPageId = page
  }

  private lightSharedButtons(): void {
    for (const [name, page] of Object.entries(SHARED_BUTTONS)) {
      const button = this.sharedButton(name)
      // A package can tie the button to a page, which decides then.
      if (!button.relatedController) button.selected = this.chosen?.name === TABS[page].name
    }
  }

  // --- red dots

  updateRedDot(): void {
    this.giftDot.num = Number(MVCMgr.userProxy.giftRedDot)
    this.updateDecorateRed()
    this.updateAchiRed()
  }

  updateAchiRed(): void {
    this.tabAchiBtn.redDot = MVCMgr.userProxy.AchieveRedDot
  }

  /** Only switches dots on, except for the first check of a run. They are switched off by the player's taps. */
  updateDecorateRed(): void {
    // What arrives while its page is shown has been seen.
    const shown = this.chosen?.kind
    if (shown && unseenDecorations().kinds.has(shown)) this.clearKind(shown)
    const { kinds, isUnseen } = unseenDecorations()
    for (const [kind, button] of this.kindButtons) if (kinds.has(kind)) button.redDot = true
    if (isUnseen) this.tabDecorateBtn.redDot = true
    if (!MVCMgr.inputCacheProxy.personalSetWindowOpened) this.tabDecorateBtn.redDot = isUnseen || kinds.size > 0
  }

  /** Switches off the dot of the page that has just been shown. */
  onPageShown(): void {
    const kind = this.chosen?.kind
    if (kind && this.kindButton(kind)?.redDot) this.clearKind(kind)
  }

  private kindButton(kind: FrameType): RedButton | undefined {
    return this.kindButtons.find(([own]) => own === kind)?.[1]
  }

  /** The server confirms each decoration by itself. Noted here too, so that those it hasn't come to don't bring the dot back. */
  private clearKind(kind: FrameType): void {
    this.kindButton(kind)!.redDot = false
    acknowledgeKind(kind)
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
