import { BundleDefine } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { Log } from '#common/Log'
import { addPackage, withPackage } from '#framework/load/bundles'
import { bindToCommUi } from '#framework/load/uiClasses'
import type { AchievementInfo } from '#models/vo/userRecords'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { AchievementIDConfig } from '#tables/readers/AchievementIDConfig'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** The medal of an achievement: a picture, for some levels inside a moving effect. */
export class AchIcon extends FuiComponent {
  achId = 0
  imgIcon!: ImageLoaderCom
  compIcon: FuiComponent | null = null

  /** The latest request. Effects that were loaded for an earlier one are ignored. */
  private request: object | null = null
  /** Tells whether the next medal looks the same. */
  private look = ''

  /** In the middle of the container, as large as fits. */
  static create(container: FuiComponent): AchIcon {
    const icon = container.addChild(FuiPackage.create(UIDefine.commui, 'AchIcon', AchIcon)!)
    const scale = Math.min(container.width / icon.width, container.height / icon.height)
    icon.setPivot(0.5, 0.5, true)
    icon.setPosition(container.width / 2, container.height / 2)
    icon.setScale(scale, scale)
    return icon
  }

  override onConstruct(): void {
    super.onConstruct()
    this.imgIcon = ImageLoaderCom.createLite(this)
  }

  /** An achievement that isn't reached yet shows its first level. */
  setData(achId: number, achievement?: Partial<AchievementInfo> | null): void {
    const progress = achievement?.ach?.[achId]?.num ?? 0
    this.setLv(achId, AchievementIDConfig.inst.getTypeData(achId)?.getLevel(progress) || 1)
  }

  setLv(achId: number, level: number): void {
    const row = AchievementIDConfig.inst.getTypeData(achId)
    const effect: string | undefined = row?.effect?.[level - 1]
    const icon: string | undefined = row?.icon?.[level - 1]
    const request = {}
    const look = `${effect} ${icon}`
    // The last medal doesn't stay until the effect has loaded.
    if (effect && look !== this.look) this.showMedal(null, undefined)
    this.look = look
    this.achId = achId
    this.request = request
    if (!effect) {
      this.showMedal(null, icon)
      return
    }
    const folder = `effect/${effect}`
    const failed = (error: Error) => Log.e('AchIcon', error)
    withPackage(
      BundleDefine.ACH_ICON,
      folder,
      effect,
      (bundle) => {
        if (request !== this.request || this.isDisposed) return
        const error = addPackage(bundle, folder, effect, effect)
        if (error) failed(error)
        else this.showMedal(FuiPackage.create<FuiComponent>(effect, effect), icon)
      },
      failed,
    )
  }

  private showMedal(effect: FuiComponent | null, icon: string | undefined): void {
    const { imgIcon } = this
    // Moved first, because disposing the old effect would dispose the picture inside it.
    const holder = effect?.findChild<FuiComponent>('box') ?? this
    holder.addChild(imgIcon)
    imgIcon.setSize(holder.width, holder.height)
    this.compIcon?.dispose()
    this.compIcon = effect
    if (effect) this.addChild(effect).center(true, false)
    if (icon) imgIcon.loadBundle(BundleDefine.ACH_ICON, `icon/${icon}`)
    else imgIcon.clear()
  }
}

bindToCommUi(AchIcon, 'AchIcon')
