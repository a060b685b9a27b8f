/*
 * Keeps one selected figure in step across a carousel, a large figure with its background and
 * sound, and the offer's price and buttons. A subclass hands its figures to `showLists`, which
 * fills both lists and selects a card; a turn by the player comes back through the carousel's
 * callback. Both ways end in `setSelectRole`, which redraws everything that depends on the
 * selection. The selection itself lives only in the carousel, as an index into `figures`, so the
 * two must change together.
 */
import { above } from '#common/above'
import { BundleDefine } from '#common/define/Enums'
import { MVCMgr } from '#framework/MVCMgr'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { Tagged } from '#platform/ui/text/Tagged'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { ShopConfig } from '#tables/readers/ShopConfig'
import { ShopRecommendConfig } from '#tables/readers/ShopRecommendConfig'
import { showRoleName } from '#widgets/features/items/showRoleName'
import { AT_ORIGIN, RoleFigure } from '#widgets/features/roles/RoleFigure'
import { Carousel } from '#widgets/features/shop/figures/Carousel'
import { FigureOffer } from '#widgets/features/shop/figures/FigureOffer'
import type { RecommendedFigure } from '#widgets/features/shop/figures/figureGoods'
import { figureOf } from '#widgets/features/shop/figures/figureGoods'
import type { StoreRecommendItem } from '#widgets/features/shop/figures/StoreRecommendItem'
import type { StoreRecommendRoleItem } from '#widgets/features/shop/figures/StoreRecommendRoleItem'
import { SkinBackgroundMgr } from '#widgets/frames/SkinBackgroundMgr'
import { showPicture, TOP_LEFT } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** In the table's own order. */
export function recommendedFigures(): RecommendedFigure[] {
  return ShopRecommendConfig.inst.roleDataList.flatMap((row) => {
    // A row whose goods, role or skin can't be found yields an empty array, which `flatMap` drops,
    // so the result may be shorter than the table.
    const figure = figureOf(ShopConfig.inst.getTypeData(row.shopID))
    return figure ? { ...figure, row } : []
  })
}

/** A carousel of recommended roles and skins with the selected one at large, and a list of recommended goods. */
export abstract class RecommendPage extends MyFuiComponent {
  protected descCom!: FuiComponent
  private roleList!: FuiList
  private itemList!: FuiList
  private descBgCom!: FuiComponent
  private nameImg!: FuiComponent
  private skinBgCom!: FuiComponent
  private roleSkinCom!: FuiComponent
  private txtSkin?: FuiObject
  private txtGoods?: FuiObject
  protected carousel!: Carousel
  private offer!: FigureOffer
  private figure!: RoleFigure
  private figures: readonly RecommendedFigure[] = []
  /** The currency of a `selectRole` that came before the lists were filled. */
  private awaitedCurrency: string | undefined = undefined
  private shownSkinId = 0

  /** Scale of the cards at the carousel's sides. */
  protected abstract readonly farScale: number
  protected abstract describe(role: RoleTypeData): void

  override onConstruct(): void {
    super.onConstruct()
    // `farScale` is read once, here, so a subclass must have set it before `onConstruct` runs.
    this.carousel = new Carousel(this.roleList, this.farScale, () => this.setSelectRole())
    this.roleList.itemRenderer = (index, card: StoreRecommendRoleItem) => card.setData(this.figures[index])
    this.offer = new FigureOffer(this)
    this.figure = new RoleFigure(this.roleSkinCom, AT_ORIGIN)
  }

  /**
   * With no selection the index is -1, which no array element has, so the result is undefined and
   * callers must allow for it.
   */
  protected get selected(): RecommendedFigure | undefined {
    return this.figures[this.carousel.selectedIndex]
  }

  /** `first` is selected, unless the player has a selection already. */
  protected showLists(figures: readonly RecommendedFigure[], first: number): void {
    // This must come before `figures` is replaced, because `selected` looks up the old index in
    // the old array. If the selected goods move from place 2 to place 4, `kept` is 4; if they are
    // gone or nothing was selected, it is -1 and `first` is used.
    const kept = figures.findIndex(({ goods }) => goods === this.selected?.goods)
    this.figures = figures
    // The renderer reads `figures`, and `turnTo` takes its index modulo `numItems`, so the array,
    // the count and the selection are set in this order.
    this.roleList.numItems = figures.length
    this.select(kept < 0 ? first : kept)
    const goods = ShopRecommendConfig.inst.itemDataList
    this.itemList.itemRenderer = (index, cell: StoreRecommendItem) => cell.setData(goods[index].shopID)
    this.itemList.numItems = goods.length
    // This has to follow `select`, since `selectRole` gives up without a selection. If no currency
    // was awaited, the call returns at once.
    this.selectRole(this.awaitedCurrency)
    this.awaitedCurrency = undefined
  }

  /** Selects the next card, from the present one on, that is on sale for that currency. If there is none, nothing changes. */
  selectRole(moneyType?: string): void {
    if (moneyType && this.figures.length === 0) this.awaitedCurrency = moneyType
    if (!moneyType || !this.selected) return
    const { figures } = this
    // With five figures and index 3 selected, the ring is 3, 4, 0, 1, 2. The present card
    // therefore wins if it qualifies, and as `ring[0]` it is also the fallback.
    const ring = figures.map((_, step) => (this.carousel.selectedIndex + step) % figures.length)
    const isOffered = ({ id, onlyShow, showCurrencyType }: ShopTypeData) =>
      !onlyShow && showCurrencyType === moneyType && !MVCMgr.roleProxy.getRoleInfo(id)?.forever
    this.select(ring.find((index) => isOffered(figures[index].goods)) ?? ring[0])
  }

  /**
   * An index outside the list is ignored, which covers an empty list too. `turnTo` doesn't report
   * back, so the views are updated here.
   */
  private select(index: number): void {
    if (!this.figures[index]) return
    this.carousel.turnTo(index)
    this.setSelectRole()
  }

  /**
   * Can be repeated for the same selection: words and price are drawn afresh, while the figure and
   * its sound don't start over.
   */
  setSelectRole(): void {
    const { selected } = this
    if (!selected) return
    const { goods, role, skin, isSkin } = selected
    selectPage(this, 'roleType', role.type)
    showRoleName(this.nameImg, role)
    showPicture(this.descBgCom, BundleDefine.ROLE_RECOMM_DESC, role.type, TOP_LEFT)
    if (this.txtSkin) this.txtSkin.text = isSkin ? `皮肤 · ${skin.name}` : ''
    if (this.txtGoods) this.txtGoods.text = Tagged.of(goods.desc)
    this.describe(role)
    this.onSelectSkinChange(skin)
    this.offer.show(selected)
  }

  private onSelectSkinChange({ id, bigBgRes }: RoleSkinTypeData): void {
    // `showLists` selects again even when the selection is kept. Without this check the figure
    // would be shown anew and its sound replayed each time.
    if (id === this.shownSkinId) return
    this.shownSkinId = id
    this.figure.show(id)
    const scenery = bigBgRes || 'BgTown'
    SkinBackgroundMgr.inst.createSkinBgRes(this.skinBgCom, scenery, scenery)
    above.SkinSoundMgr?.inst.playSound(id)
  }

  /** Forgets the selection, so that the next showing begins anew. */
  reset(): void {
    above.SkinSoundMgr?.inst.stopSound()
    // With 0 here the next selection counts as a new skin, so figure, background and sound start
    // again even if it is the same one.
    this.shownSkinId = 0
    this.carousel.reset()
  }

  override dispose(): void {
    // The figure is made in `onConstruct`, so a page disposed before that has none to free.
    this.figure?.free()
    super.dispose()
  }
}
