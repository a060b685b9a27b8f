import { SoundEnum } from '#common/define/SoundEnum'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { VIPParams } from '#modules/VIP/noble'
import { myNoble, Privilege, privilegesAt, showBadge, wornFor } from '#modules/VIP/noble'
import { listPrivileges, PrivilegeBox } from '#modules/VIP/PrivilegeBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import { SoundMgr } from '#services/sound/SoundMgr'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { NobleLevelUpExpConfig } from '#tables/readers/NobleLevelUpExpConfig'
import { showNamedRewards } from '#widgets/features/offers/showNamedRewards'
import { selectPage } from '#widgets/selectPage'

/** At first only the new emblem is shown; taps continue after this time. */
const EMBLEM_MS = 2500

/** Colours are always put on; frame and bubble only if the player wears the default ones. */
function isWornAtOnce(privilege: number): boolean {
  return privilege === Privilege.CHAT_COLOR || privilege === Privilege.BARRAGE_COLOR || !!wornFor(privilege)?.isDefault
}

/** Announces a new VIP level and puts on its decorations. */
export class VIPUpWindow extends MyModuleWindow {
  override showModal = false

  private loader!: FuiComponent
  private lstPriv!: FuiList
  private lstBene!: FuiList
  private cookie: number | undefined = undefined
  private isShownLongEnough = false

  protected override initComponents(): void {
    this.registerComponent('PrivBox', PrivilegeBox)
  }

  override onStartUp(params?: VIPParams): void {
    const { level } = myNoble()
    const privileges = privilegesAt(level)
    this.cookie = params?.delayCookie
    listPrivileges(this.lstPriv, privileges, level)
    showNamedRewards(this.lstBene, NobleLevelUpExpConfig.inst.getTypeData(level)?.weekBonus)
    for (const row of privileges) if (isWornAtOnce(row.id)) FrameHandler.instance.setFrame(row.data[level - 1])

    selectPage(this, 'showC', 0)
    showBadge(this.loader, level, true)
    this.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.VIP_LEVEL_UP)
    this.isShownLongEnough = false
    this.unScheduleAll()
    this.scheduleOnce(() => {
      this.isShownLongEnough = true
    }, EMBLEM_MS)
  }

  @Click('comBg')
  onBackground(): void {
    if (this.isShownLongEnough) selectPage(this, 'showC', 1)
  }

  @Click('btnSet')
  onClickSet(): void {
    FrameHandler.instance.oneKeyLoad()
    this.onClickIKnow()
  }

  /** The entry of the popup queue is released last, because the next popup can be this window again. */
  @Click('btnIKnow')
  onClickIKnow(): void {
    const cookie = this.cookie
    const isOnlyWindow = !this.moduleMediator.relatedViews.some((window) => window !== this && window.isShowing)
    if (isOnlyWindow) this.closeWindow()
    else this.hide()
    MVCMgr.delayProxy.delDelayNotice(cookie)
  }
}
