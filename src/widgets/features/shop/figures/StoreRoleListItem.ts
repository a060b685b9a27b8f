import { AlignType, BundleDefine, FixType, ItemQuality } from '#common/define/Enums'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { FuiButton } from '#platform/ui/FuiButton'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { RoleSkinTypeData } from '#tables/readers/RoleSkinConfig'
import type { ShopTypeData } from '#tables/readers/ShopConfig'
import { FigureOffer } from '#widgets/features/shop/figures/FigureOffer'
import type { FigureGoods } from '#widgets/features/shop/figures/figureGoods'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { BOTTOM, showPicture, TOP } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'
import type { AniDbSkin } from '#widgets/skins/AniDbSkin'
import { DBParser } from '#widgets/skins/DBParser'

const PICTURE_SCALE = 0.65

/** A role or a skin in the grid: its picture or its moving figure, and how it can be had. */
export class StoreRoleListItem extends MyComponent(FuiButton) {
  protected nameCom!: FuiComponent
  protected imgName!: FuiComponent
  private roleDbCom!: FuiComponent
  private roleBgImg!: FuiComponent
  private qualityCom!: FuiComponent
  private effectCom!: FuiComponent
  private ground!: ImageLoaderCom
  private picture!: ImageLoaderCom
  private offer!: FigureOffer
  private preview: AniDbSkin | null = null

  override onConstruct(): void {
    super.onConstruct()
    this.ground = ImageLoaderCom.createLite(this.roleBgImg)
    this.ground.setAlign(TOP)
    this.picture = ImageLoaderCom.createLite(this.roleBgImg)
    this.picture.setAlign(BOTTOM)
    this.offer = new FigureOffer(this)
  }

  initView(figure: FigureGoods): void {
    const { goods, skin, isSkin } = figure
    this.name = `goods${goods.id}`
    this.picture.setOffset(goods.misc?.x, goods.misc?.y, goods.misc?.scale)
    this.picture.setImageScale(PICTURE_SCALE)
    this.loadRoleImg(skin)
    this.showEffect(goods.effect)
    this.showPreview(figure)
    this.offer.show(figure, isSkin)
  }

  private loadRoleImg({ bigIcon, bgRes, roleOrSkinIcon, restrict }: RoleSkinTypeData): void {
    this.picture.loadBundle(BundleDefine.SKIN_LARGE_IMG, bigIcon)
    this.ground.loadBundle(BundleDefine.SKIN_BG_IMG, bgRes)
    const name = ImageLoaderCom.inside(this.imgName)
    name.setAlign(AlignType.H_LEFT)
    name.loadBundle(BundleDefine.ROLE_NAME, roleOrSkinIcon, ({ originalSize }) => this.placeName(name, originalSize.height))
    this.qualityCom.visible = !!restrict
    if (restrict) showPicture(this.qualityCom, BundleDefine.SKIN_BG_IMG, `${restrict}_quality`)
  }

  /** A tall name gets the larger plate. */
  protected placeName(name: ImageLoaderCom, height: number): void {
    const isTall = height > this.imgName.height
    selectPage(this.nameCom, 'type', isTall)
    name.setOffset(isTall ? 5 : 3)
  }

  private showEffect(effect: string): void {
    this.effectCom.visible = !!effect
    if (!effect) return
    const loader = ImageLoaderCom.inside(this.effectCom)
    loader.setFixed(FixType.FIX_HEIGHT)
    loader.loadFuiObj(BundleDefine.SHOP_ICON, effect, 'effect', null, null, null, effect)
  }

  /** Goods with a skeleton of their own, and skins of the best quality, are shown as moving figures. */
  private showPreview({ goods, skin }: FigureGoods): void {
    this.dropPreview()
    if (goods.dbUrl) this.createDbSkin(BundleDefine.SHOP_ICON, goods.dbUrl, goods)
    else if (skin.quality === ItemQuality.Orange) this.createDbSkin(BundleDefine.DB_ASSETS, `skin${skin.id}`, goods)
    this.roleDbCom.visible = !!this.preview
    this.picture.visible = !this.preview
  }

  private createDbSkin(bundle: string, path: string, { misc }: ShopTypeData): void {
    this.preview = DBParser.instance.getDbSkin(bundle, path)
    if (!this.preview) return
    const { x = 0, y = 0, scale = 1 } = misc ?? {}
    this.preview.show()
    this.preview.play('newAnimation')
    this.preview.setScale(scale, scale)
    this.roleDbCom.addChildAt(this.preview, 0).setPosition(this.roleDbCom.width / 2 + x, this.roleDbCom.height / 2 + y)
  }

  private dropPreview(): void {
    this.preview?.dispose()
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
