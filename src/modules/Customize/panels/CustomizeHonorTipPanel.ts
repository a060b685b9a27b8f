import { BundleDefine, ELEMENTS, FixType, RoleType } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import type { EntryRow } from '#modules/Customize/CustomizeData'
import { CustomizeRolePanel } from '#modules/Customize/panels/CustomizeRolePanel'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { selectPage } from '#widgets/selectPage'

const STAGES = 3
const MAX_KILLS = 15
const HUMANS = 5

/** Plays the broadcast of a battle on the selected background, each time with other sample figures. */
export class CustomizeHonorTipPanel extends CustomizeRolePanel {
  protected readonly label = '荣耀播报'
  private humanUi!: FuiComponent
  private ghostUi!: FuiComponent
  private avatarComp!: FuiComponent
  private bgCom!: FuiComponent
  private colorComp!: FuiComponent
  private lblKillCnt!: FuiLabel
  private txtIndex!: FuiTextField

  /** The avatar has loaded, or can't be loaded. */
  private isAvatarReady = false
  /** The entry that is shown as soon as the avatar is ready. */
  private waiting: EntryRow | null = null
  /** How many previews of each camp have been shown. */
  private humanTurn = 0
  private ghostTurn = 0

  override onConstruct(): void {
    super.onConstruct()
    const { avatar } = GlobalValue.userInfo
    const picture = ImageLoaderCom.createLite(this.avatarComp.getChild('box'))
    picture.setFixed(FixType.NO_BORDER)
    const ready = () => {
      this.isAvatarReady = true
      if (this.waiting) this.updatePreview(this.waiting)
    }
    if (avatar) picture.loadUrl(avatar, ready, ready)
    else ready()
    selectPage(this.bgCom, 'openCnt', 1)
  }

  protected override updatePreview(entry: EntryRow): void {
    this.waiting = this.isAvatarReady ? null : entry
    if (!this.waiting) this.loadGround(entry)
  }

  private loadGround({ resId }: EntryRow): void {
    const name = `HonorTip${resId}`
    const [human, ghost] = [this.bgCom, this.ghostUi].map((around) => ImageLoaderCom.inside(around.getChild('bgContainer')))
    this.humanUi.visible = this.ghostUi.visible = false
    // Both are cleared, so that a figure which is still loading for the other camp is never shown.
    human.clear()
    ghost.clear()
    if (this.choice.roleType === RoleType.HUMAN) human.loadFuiObj(BundleDefine.HONOR_TIP_UI, name, name, null, () => this.playHuman(), null, name)
    else ghost.loadFuiObj<FuiComponent>(BundleDefine.HONOR_TIP_UI, name, name, null, (ground) => this.playGhost(ground), null, name)
  }

  private playHuman(): void {
    const turn = this.humanTurn++
    selectPage(this.colorComp, 'step', (turn % STAGES) + 1)
    selectPage(this.colorComp, 'color', Math.floor(turn / STAGES) % ELEMENTS.length)
    this.humanUi.visible = true
    this.humanUi.getTransition('t0').play()
  }

  private playGhost(ground: FuiComponent): void {
    const turn = this.ghostTurn++
    this.lblKillCnt.title = String((turn % MAX_KILLS) + 1)
    this.txtIndex.text = (turn % HUMANS) + 1
    this.ghostUi.visible = true
    for (const motion of [this.ghostUi.getTransition('t0'), ground.findTransition('t0') ?? this.ghostUi.getTransition('bgShow')]) motion.play()
  }
}
