/*
 * Cuts a piece out of a role's large picture, puts it on two image nodes and plays the window's
 * first transition. Loading takes two steps, the bundle and then the picture, so the result can
 * come late: it is dropped if the window has been disposed of or another role has been asked for
 * since. If either step fails, the transition still plays, only without the picture.
 */
import { BundleDefine } from '#common/define/Enums'
import { withBundle } from '#framework/load/bundles'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { Bundle } from '#platform/engine/assets/Bundle'
import { reportError } from '#platform/engine/current'
import { Sprite } from '#platform/engine/render/Sprite'
import { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { FuiObject } from '#platform/ui/FuiObject'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { LatestRequest } from '#widgets/features/LatestRequest'
import { defaultSkinOf } from '#widgets/features/roles/roleFacts'

/** Announces a role that the player has gained. */
export class NewRoleTipsWindow extends MyModuleWindow {
  private roleImg!: FuiObject
  private roleImgCopy!: FuiObject
  private bgCom!: FuiObject
  private readonly latest = new LatestRequest()

  protected override AdaptAfter(): void {
    this.bgCom.fillScreen()
  }

  /** The top middle of the role's picture, as large as its place. */
  setRoleTexture(roleID: number): void {
    const role = RoleConfig.inst.getTypeData(roleID)
    if (!role) return
    const picture = defaultSkinOf(role).bigIcon
    // Begun anew for each known role, so that the load callback can tell whether its answer is
    // still wanted.
    const isCurrent = this.latest.begin()
    // The Sprite is added at the first call and found again at later ones.
    const sprites = [this.roleImg, this.roleImgCopy].map(({ node }) => node.getComponent(Sprite) ?? node.addComponent(Sprite))
    // The last role's picture must not be seen until the new one has loaded.
    for (const sprite of sprites) sprite.spriteFrame = null
    // For a place of 600 by 800 and a frame of 1000 by 1200 at (0, 0), the cut starts at x = (1000
    // - 600) / 2 = 200 and y = 0, and is 600 by 800. A picture smaller than its place keeps its
    // own size. Both sprites take their measure from roleImg.
    const cutOut = ({ texture, rect }: SpriteFrame) => {
      const [width, height] = [Math.min(this.roleImg.width, rect.width), Math.min(this.roleImg.height, rect.height)]
      const cut = { x: rect.x + (rect.width - width) / 2, y: rect.y, width, height }
      for (const sprite of sprites) sprite.spriteFrame = new SpriteFrame(texture, cut)
    }
    const play = () => this.contentPane?.getTransitionAt(0)?.play()
    const show = (bundle: Bundle) =>
      bundle.load(picture, SpriteFrame, (_error, frame) => {
        // The window may have been closed for good meanwhile.
        if (this.isDisposed || !isCurrent()) return
        // A failed load gives no frame; the sprites then stay empty, but the transition below
        // still runs.
        if (frame) cutOut(frame)
        play()
      })
    withBundle(BundleDefine.SKIN_LARGE_IMG, show, (error) => {
      reportError(error)
      play()
    })
  }

  @Click('btnClose')
  onClose(): void {
    ModuleMgr.closeModule(this.moduleMediator.moduleName)
  }
}
