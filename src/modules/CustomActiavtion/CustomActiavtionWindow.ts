import { GameModeID, SelectModeID } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import { SoundMgr } from '#services/sound/SoundMgr'
import { RoleConfig } from '#tables/readers/RoleConfig'

export interface CustomActiavtionParams {
  /** The custom room unless given. */
  modeID?: GameModeID
}

interface Popup {
  item: string
  /** Of the mode selection. */
  entry: SelectModeID
}

const CUSTOM_ROOM: Popup = { item: 'CustomUI', entry: SelectModeID.custom }
const POPUPS: Partial<Record<GameModeID, Popup>> = {
  [GameModeID.battleground]: { item: 'BattlegroundUI', entry: SelectModeID.battlegroundHuman },
  [GameModeID.match5v1]: { item: 'Match5v1UI', entry: SelectModeID.match5v1 },
}

export function popupOf({ modeID = GameModeID.customRoom }: CustomActiavtionParams = {}): Popup {
  return POPUPS[modeID] ?? CUSTOM_ROOM
}

/** Tells that a mode has opened, and leads to it. */
export class CustomActiavtionWindow extends MyModuleWindow {
  override adaptScreen = true
  override showModal = false
  private _entry = CUSTOM_ROOM.entry

  override onStartUp(params?: CustomActiavtionParams): void {
    this._entry = popupOf(params).entry
    SoundMgr.instance.playEffect(SoundEnum.CUSTOM_OPEN)
  }

  @Click('btnGoto')
  onGoto(): void {
    const role = GlobalValue.userInfo.lastRoleId
    const campType = role && RoleConfig.inst.getTypeData(role.roleID)?.type
    ModuleMgr.openModule(UIDefine.SelectMode, false, { campType, selectModeId: this._entry, fingerTips: this._entry })
    this.onDismiss()
  }

  /** It is seen once, so nothing of it is kept. */
  @Click('bg')
  @Click('btnClose')
  onDismiss(): void {
    ModuleMgr.disposeModule(UIDefine.CustomActiavtion)
  }
}
