import { Privilege } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { MVCMgr } from '#framework/MVCMgr'
import { Click } from '#framework/module/bindings'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { ItemInfo } from '#models/vo/ItemInfo'
import type { VIPParams } from '#modules/VIP/noble'
import { myNoble, privilegesAt, wornFor } from '#modules/VIP/noble'
import { listPrivileges, PrivilegeBox } from '#modules/VIP/PrivilegeBox'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { SoundMgr } from '#services/sound/SoundMgr'
import { FrameHandler } from '#session/handlers/FrameHandler'
import { RewardUtil } from '#session/rules/RewardUtil'
import { NobleLevelUpExpConfig } from '#tables/readers/NobleLevelUpExpConfig'
import { itemBoxIn } from '#widgets/features/items/cells'
import { fillList } from '#widgets/features/offers/fillList'
import { selectPage, selectPageIfThere } from '#widgets/selectPage'

/** At first only the new emblem is shown; taps continue after this time. */
const EMBLEM_MS = 2500

/** Colours are always put on; frame and bubble only if the player wears the default ones. */
function isWornAtOnce(privilege: number): boolean {
  return privilege === Privilege.CHAT_COLOR || privilege === Privilege.BARRAGE_COLOR || !!wornFor(privilege)?.isDefault
}

function showBenefit(row: FuiComponent, reward: ItemInfo): void {
  itemBoxIn(row.getChild('itemIcon')).initView(reward)
  row.getChild('labName').text = reward.itemTypeData.name
}

/** Announces a new VIP level and puts on its decorations. */
export class VIPUpWindow extends MyModuleWindow {
  /** A payment in a room also brings this window. */
  protected override opensLobby = false

  private uiCom!: FuiComponent
  private comBg!: FuiObject
  private loader!: FuiLoader
  private lstPriv!: FuiList
  private lstBene!: FuiList
  private cookie: number | undefined = undefined

  protected override initComponents(): void {
    this.registerComponent('PrivBox', PrivilegeBox)
  }

  /** Both lie over "comBg". */
  protected override initView(): void {
    super.initView()
    this.uiCom.opaque = false
    this.loader.touchable = false
  }

  override onStartUp(params?: VIPParams): void {
    const { level } = myNoble()
    const privileges = privilegesAt(level)
    this.cookie = params?.delayCookie
    const rewards = RewardUtil.analysisBonus(NobleLevelUpExpConfig.inst.getTypeData(level)?.weekBonus) ?? []
    listPrivileges(this.lstPriv, 'vipUpPrivItem', 'box', privileges, level)
    fillList(this.lstBene, 'VIP/vipUpBeneItem', rewards, showBenefit)
    for (const row of privileges) if (isWornAtOnce(row.id)) FrameHandler.instance.setFrame(row.data[level - 1])

    selectPage(this.uiCom, 'showC', 0)
    selectPageIfThere(this.contentPane, 'level', level)
    this.getTransition('t0').play()
    this.loader.component?.getTransition('t0').play()
    SoundMgr.instance.playEffect(SoundEnum.VIP_LEVEL_UP)
    this.comBg.touchable = false
    this.unScheduleAll()
    this.scheduleOnce(() => {
      this.comBg.touchable = true
    }, EMBLEM_MS)
  }

  @Click('comBg')
  onBackground(): void {
    selectPage(this.uiCom, 'showC', 1)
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
    this.uncoverOthers()
    MVCMgr.delayProxy.delDelayNotice(cookie)
  }
}
