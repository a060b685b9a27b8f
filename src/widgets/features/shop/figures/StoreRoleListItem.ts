/*
 * Shows one figure in a cell that the virtual list of the grid reuses for other goods as it
 * scrolls. `initView` is therefore the only entry for new data, and each step in it must also undo
 * what the former goods left behind. Badge and effect loaders are made when first needed, then
 * kept and merely hidden. The skeleton is the exception: it is disposed and fetched again for each
 * figure. Price, buttons and the way to the role book are left to the `FigureOffer`.
 */
import { AlignType, BundleDefine, FixType, ItemQuality } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { Size } from '#platform/util/geometry'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { FigureOffer } from '#widgets/features/shop/figures/FigureOffer'
import type { FigureGoods } from '#widgets/features/shop/figures/figureGoods'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { BOTTOM, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

const PICTURE_SCALE = 0.65
/** The size of the quality's badge. */
const BADGE = { width: 44, height: 32 }
/** The effect's place among the cell's children: behind words and buttons. */
const EFFECT_LAYER = 2

/** A role or a skin in the grid: its picture or its moving figure, and how it can be had. */
export class StoreRoleListItem extends MyComponent(FuiButton) {
  /** The role that the cell shows, if only in a skin. */
  roleID = 0
  protected nameCom!: FuiComponent
  private roleBox!: FuiComponent
  private roleDbCom!: FuiComponent
  private roleBgImg!: FuiComponent
  private figureName!: ImageLoaderCom
  private badge: ImageLoaderCom | undefined = undefined
  private effect: ImageLoaderCom | undefined = undefined
  private ground!: ImageLoaderCom
  private picture!: ImageLoaderCom
  private offer!: FigureOffer
  /**
   * null while the still picture is shown. The cell owns the skeleton and has to dispose it.
   */
  private preview: AniDbSkin | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.ground = ImageLoaderCom.createLite(this.roleBgImg)
    this.ground.setAlign(TOP)
    this.picture = ImageLoaderCom.createLite(this.roleBgImg)
    this.picture.setAlign(BOTTOM)
    this.figureName = this.makeName()
    this.figureName.setAlign(AlignType.H_LEFT)
    this.offer = new FigureOffer(this)
    // It lies over the picture that leads to the role.
    this.roleDbCom.touchable = false
  }

  initView(figure: FigureGoods): void {
    const { goods, role, skin, isSkin } = figure
    this.name = `goods${goods.id}`
    this.roleID = role.id
    this.picture.setOffset(goods.misc?.x, goods.misc?.y, goods.misc?.scale)
    this.picture.setImageScale(PICTURE_SCALE)
    this.loadRoleImg(skin)
    this.showEffect(goods.effect)
    this.showPreview(figure)
    // Passing `isSkin` lets skins show that their activity hasn't begun, which `salePage` doesn't
    // report for roles.
    this.offer.show(figure, isSkin)
  }

  private loadRoleImg({ bigIcon, bgRes, roleOrSkinIcon, restrict }: RoleSkinTypeData): void {
    this.picture.loadBundle(BundleDefine.SKIN_LARGE_IMG, bigIcon)
    this.ground.loadBundle(BundleDefine.SKIN_BG_IMG, bgRes)
    // The height of the name is known only once its picture has loaded, so the plate is chosen in
    // the callback.
    this.figureName.loadBundle(BundleDefine.ROLE_NAME, roleOrSkinIcon, ({ originalSize }) => this.placeName(this.figureName, originalSize.height))
    // Hides a badge left from earlier goods before the early return below. A cell that has never
    // needed one has no loader yet.
    if (this.badge) this.badge.visible = !!restrict
    if (!restrict) return
    // Inserting at `numChildren` puts the badge above all present children.
    this.badge ??= this.addLoader(BADGE, this.numChildren)
    this.badge.loadBundle(BundleDefine.SKIN_BG_IMG, `${restrict}_quality`)
  }

  /** The picture of the name takes the place of the package's image. */
  protected makeName(): ImageLoaderCom {
    const image = this.nameCom.getChild('imgName')
    const loader = ImageLoaderCom.createLite(null, image.width, image.height)
    // Taking the image's index keeps the name at the same depth within the plate, and its `y`
    // keeps it at the same height. The image is hidden rather than removed.
    this.nameCom.addChildAt(loader, this.nameCom.getChildIndex(image)).y = image.y
    image.visible = false
    return loader
  }

  /** A tall name gets the larger plate. */
  protected placeName(name: ImageLoaderCom, height: number): void {
    // `name.height` is that of the replaced image. If it is 40, a picture 52 high selects the tall
    // page and offset 5, and one of 40 or less gets offset 3.
    const isTall = height > name.height
    selectPage(this.nameCom, 'type', isTall)
    name.setOffset(isTall ? 5 : 3)
  }

  private showEffect(effect: string): void {
    if (this.effect) this.effect.visible = !!effect
    if (!effect) return
    this.effect ??= this.addLoader(this.roleBox, EFFECT_LAYER)
    // Taps must pass through the effect to the picture that opens the role book.
    this.effect.touchable = false
    this.effect.setFixed(FixType.FIX_HEIGHT)
    this.effect.loadFuiObj(BundleDefine.SHOP_ICON, effect, 'effect', null, null, null, effect)
  }

  /** Lies over the figure. */
  private addLoader({ width, height }: Size, layer: number): ImageLoaderCom {
    const loader = this.addChildAt(ImageLoaderCom.createLite(null, width, height), layer)
    loader.setPosition(this.roleBox.x, this.roleBox.y)
    return loader
  }

  /** Goods with a skeleton of their own, and skins of the best quality, are shown as moving figures. */
  private showPreview({ goods, skin }: FigureGoods): void {
    // Comes first so that the skeleton of the former goods doesn't stay in a reused cell.
    this.dropPreview()
    if (goods.dbUrl) this.createDbSkin(BundleDefine.SHOP_ICON, goods.dbUrl, goods)
    else if (skin.quality === ItemQuality.Orange) this.createDbSkin(BundleDefine.DB_ASSETS, `skin${skin.id}`, goods)
    // Exactly one of the two is visible. When no skeleton is to be had, `preview` is null and the
    // still picture stays.
    this.roleDbCom.visible = !!this.preview
    this.picture.visible = !this.preview
  }

  private createDbSkin(bundle: string, path: string, { misc }: ShopTypeData): void {
    this.preview = DBParser.instance.getDbSkin(bundle, path)
    if (!this.preview) return
    const { x = 0, y = 0, scale = 1 } = misc ?? {}
    this.preview.show()
    this.preview.play()
    this.preview.setScale(scale, scale)
    // The table's offsets count from the middle of the box: in one of 200 by 300, `x` 10 and no
    // `y` give (110, 150). Without `misc` the skeleton stands in the middle at scale 1.
    this.roleDbCom.addChildAt(this.preview, 0).setPosition(this.roleDbCom.width / 2 + x, this.roleDbCom.height / 2 + y)
  }

  private dropPreview(): void {
    this.preview?.dispose()
    // Clearing the field matters as much as disposing: `showPreview` reads it to choose between
    // skeleton and picture, and a second drop then does nothing.
    this.preview = null
  }

  @Click('roleBgImg')
  onGoToRole(): void {
    this.offer.onGoToRole()
  }

  override dispose(): void {
    this.dropPreview()
    super.dispose()
  }
}
