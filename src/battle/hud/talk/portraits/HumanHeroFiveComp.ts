import type { AttributeComp } from '#battle/comps/AttributeComp'
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { CombatDefine } from '#battle/define/CombatDefine'
import { viewerKnowsElement } from '#battle/hud/pieces/elements'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { parseJson } from '#common/parseJson'
import { storage } from '#platform/engine/storage'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiController } from '#platform/ui/FuiController'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** Pages of "five". The loader shows another component on each but the first. */
enum Page {
  Empty,
  Marked,
  Known,
  Eliminated,
}

/** The animated ground of a known element, and the still one. */
const GROUNDS = ['bgCompMc', 'bgComp'] as const

/** The badge of a human's element: the true one once it is known, until then what the viewer has marked. */
export class HumanHeroFiveComp extends FuiComponent {
  /** Whether the viewer may still mark an element. */
  fiveSelectFlag = true

  private page!: FuiController
  private element = 0
  /** The only one who is known to know the element that is shown; "": everybody may. */
  private knownTo = ''
  /** The element that the player has marked; 0: none. */
  private marked = 0

  override onConstruct(): void {
    super.onConstruct()
    this.page = this.getController('five')
  }

  /** Marks that a device has kept from an earlier battle are dropped. */
  initData(): void {
    const key = `${Config.gameID}${GlobalValue.userInfo.userID}FiveCompView`
    const kept = storage.getItem(key)
    if (kept && !(parseJson(kept) as Record<string, unknown> | null)?.[CombatApi.battleProxy.battleID]) storage.removeItem(key)
  }

  /** The battle has been restarted, perhaps with other elements. */
  rest(): void {
    this.page.selectedIndex = Page.Empty
    this.knownTo = ''
    this.marked = 0
  }

  setSelectFiveValue(elementName: string): void {
    if (!this.fiveSelectFlag || this.page.selectedIndex === Page.Eliminated) return
    this.marked = CombatDefine.FIVE_NAME.indexOf(elementName)
    this.show(Page.Marked, this.marked)
  }

  OnEcsUpdate(life: AttributeComp, { userID, fiveElemId }: BattleRoleInfo): void {
    if (life.isDie) {
      this.show(Page.Eliminated, fiveElemId)
      return
    }
    this.fiveSelectFlag = !life.isElementExposed && !viewerKnowsElement(life, userID)
    const viewer = CombatApi.viewOwnerUserId
    if (this.fiveSelectFlag) {
      if (this.knownTo && this.knownTo !== viewer) this.forget()
      return
    }
    this.knownTo = life.isElementExposed ? '' : viewer
    const isNews = life.hp <= 0 && life.beRescueCount === 0 && this.page.selectedIndex !== Page.Known
    const badge = this.show(Page.Known, fiveElemId)
    if (!badge) return
    for (const ground of GROUNDS) selectPage(badge.getChild<FuiComponent>(ground), 'c1', Math.max(0, life.remainRescueCount + 1))
    if (isNews) playReveal(badge)
  }

  /** Somebody is watched now who doesn't know the element. */
  private forget(): void {
    this.knownTo = ''
    if (this.marked) this.show(Page.Marked, this.marked)
    else this.page.selectedIndex = Page.Empty
  }

  /** Returns the page's component. */
  private show(page: Page, element: number): FuiComponent | null {
    const loader = this.getChild<FuiLoader>('loader')
    const isShown = page === this.page.selectedIndex
    this.page.selectedIndex = page
    const badge = loader.component
    if (!badge || (isShown && element === this.element)) return badge
    this.element = element
    const holder = page === Page.Known ? badge.getChild<FuiComponent>('txtComp') : badge
    holder.getChild('txt').text = CombatDefine.FIVE_NAME[element]
    selectPageIfThere(badge, 'element', element)
    if (page === Page.Known && !isShown) showGround(badge, true)
    return badge
  }
}

/** The animated ground is replaced by the still one when a fall has been announced. */
function showGround(badge: FuiComponent, isAnimated: boolean): void {
  const [animated, still] = GROUNDS
  badge.getChild(animated).visible = isAnimated
  badge.getChild(still).visible = !isAnimated
}

/** A function of its own: written into `OnEcsUpdate`, the callback would make that allocate in every tick. */
function playReveal(badge: FuiComponent): void {
  badge.getTransition('t0').play(() => showGround(badge, false))
}

bindToBattleChild(HumanHeroFiveComp, 'HumanHeroComp', 'fiveComp')
