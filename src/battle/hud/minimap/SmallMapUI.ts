/*
 * Connects the minimap corner of the HUD to the running battle. Construction looks up the child
 * controls and registers the map with BattleMapMgr; a snapshot then fills the map and the coffer
 * icons, so it must come after construction. From then on each tick is passed down to the manager,
 * the map, the icons and the network displays. A touch on the map turns into a signal to the camp
 * through mapSignals, which keeps its cooldown in battleProxy rather than here.
 */
import { bindToBattleChild } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { checkIsMyControlHero, hudBus, logAction } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import type { PingRecord } from '#battle/define/requests'
import type { BattleData, Id } from '#battle/define/snapshot'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import { BattleMapMgr } from '#battle/hud/minimap/BattleMapMgr'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { logRefusedSignal, MapSignalType, sendMapSignal, signalCooldownLeft } from '#battle/hud/minimap/mapSignals'
import type { BattleFiveMapComp } from '#battle/hud/minimap/marks/BattleFiveMapComp'
import { cofferMarkersIn, coffersOf } from '#battle/hud/minimap/marks/BattleFiveMapComp'
import type { BattleSmallMapArrowUI } from '#battle/hud/minimap/marks/BattleSmallMapArrowUI'
import type { BattleBatteryUI } from '#battle/hud/minimap/network/BattleBatteryUI'
import type { BattleSignalUI } from '#battle/hud/minimap/network/BattleSignalUI'
import { MobileDataSwitch } from '#battle/hud/minimap/network/MobileDataSwitch'
import type { BattleMicroRadioComp } from '#battle/hud/talk/voice/BattleMicroRadioComp'
import { Config } from '#common/Config'
import { LogId, MapType, RoleType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { RawTouch } from '#platform/engine/input'
import { selectPage } from '#widgets/selectPage'

/** What the operation log calls a tap on the minimap. */
const SIGNAL_SOURCE = '小地图'

/** The corner of the HUD: minimap, the state of the five coffers, settings, voice, ping and battery. It drives the minimap manager. */
export class SmallMapUI extends BaseBattleUI<BattleData> {
  mapComp!: BattleSmallMapComp
  private signalUI!: BattleSignalUI
  private microRadioComp!: BattleMicroRadioComp
  /** By element, from 1. */
  private cofferIcons: BattleFiveMapComp[] = []
  private readonly mobileData = new MobileDataSwitch()

  override onConstruct(): void {
    super.onConstruct()
    this.mapComp = this.getChild('mapComp')
    this.signalUI = this.getChild('signalUI')
    this.cofferIcons = cofferMarkersIn(this)
    this.microRadioComp = this.getChild('microRadioComp')
    // An audience member gets no voice control. It is only hidden, so setData and
    // agoraStatusChange can go on using it.
    if (GlobalValue.isAudience) this.microRadioComp.visible = false
    BattleMapMgr.instance.setMapComp(BattleMapMgr.KEY_SMALL_MAP_UI, this.mapComp)
    this.mapComp.node.on('touch-start', this.onMapTouched, this)
    CombatApi.scope.listen(hudBus(), BattleEvent.VIEWER_CHANGED, () => this.mapComp.points.followViewer())
    this.getChild('settingBtn').onClick(this.openSettings, this)

    const battery = this.getChild<BattleBatteryUI>('battery')
    // The battery display is kept on Android only. Elsewhere the signal display moves to 8 units
    // left of the battery's x, which has to be read before the battery is disposed.
    if (Config.isAndroid) battery.init()
    else {
      this.signalUI.x = battery.x - 8
      battery.dispose()
    }
  }

  /**
   * A null snapshot still reaches the base class, but the map and the icons then keep what they
   * last showed.
   */
  override setData(snapshot: BattleData | null): void {
    super.setData(snapshot)
    if (!snapshot) return
    const { mapComp } = this
    mapComp.setData(snapshot.mapId, mapComp.width, mapComp.height, MapType.SMALL)
    mapComp.initFiveComp(snapshot.boxList)
    // Coffer icons start hidden, so an element without a coffer in the snapshot gets no icon. If
    // two coffers shared a colour, the later one would take over the icon.
    for (const { boxId, color } of coffersOf(snapshot.boxList)) {
      this.getFiveComp(color).setData(boxId)
      this.getFiveComp(color).visible = true
    }
    this.showSide()
    this.microRadioComp.setData()
  }

  /** Also called later, because players change sides in a hunt. */
  showSide(): void {
    // While the player's role info is missing, the comparison is true and the page is the same as
    // for a role that isn't human.
    selectPage(this, 'c1', CombatApi.battleProxy.getMyRoleInfo()?.roleType !== RoleType.HUMAN)
  }

  override OnEcsUpdate(elapsed: number, engineTime: number): void {
    BattleMapMgr.instance.onUpdate()
    this.signalUI.OnEcsUpdate(elapsed, engineTime)
    this.mapComp.ecsUpdate(elapsed)
    // The icons only need their opening count and grey state. Position and visibility by viewer,
    // which updateOnMap handles, concern the markers on a map.
    for (let i = 0; i < this.cofferIcons.length; i++) this.cofferIcons[i].ecsUpdate()
    this.mobileData.update(elapsed)
  }

  someoneHurtOnFloor(entity: CoreEntity): void {
    this.mapComp.points.checkKillAvailable(entity)
  }

  aliveUpdate(): void {
    this.mapComp.points.checkKillAvailable()
  }

  setAudienceNum(count: number): void {
    selectPage(this, 'hasAudience', count > 0)
    this.getChild('lblAudienceNum').text = count
  }

  agoraStatusChange(voiceType: number): void {
    this.microRadioComp.updateStatus(voiceType)
  }

  reconnect(): void {
    this.signalUI.checkNetType()
  }

  /** A role has been teleported. */
  flashPos<Flash extends { heroUid: Id }>({ heroUid }: Flash): void {
    // Points are looked up by string key, hence the conversion. A role without a point is passed
    // over silently.
    this.mapComp.points.find(String(heroUid))?.flashPos()
  }

  updateSignalUI(record: PingRecord): void {
    this.signalUI.updateWatchSignalColor(record)
  }

  addSkillArrow(item: string): BattleSmallMapArrowUI | null {
    return this.mapComp.addSkillArrow(item)
  }

  /**
   * Elements count from 1 and the array from 0, so element 3 gives cofferIcons[2]. An element
   * outside 1 to 5 gives undefined despite the return type.
   */
  getFiveComp(element: number): BattleFiveMapComp {
    return this.cofferIcons[element - 1]
  }

  /**
   * The cooldown is tested first, so a tap during it is logged as refused even if nobody could
   * receive the signal. With the cooldown over and nobody to signal, the tap leaves no log entry
   * and starts no new cooldown.
   */
  private onMapTouched(touch: RawTouch): void {
    if (signalCooldownLeft() > 0) logRefusedSignal(SIGNAL_SOURCE)
    else if (hasSomeoneToSignal()) sendMapSignal(MapSignalType.NOTE, this.mapComp.toScene(this.mapComp.viewPointOf(touch)), SIGNAL_SOURCE)
  }

  private openSettings(): void {
    // Logged before the check below, so a press counts even when there is no controlled entity and
    // the settings stay closed.
    logAction(LogId.Log_1101)
    const { controlEntity, battleProxy, sceneProxy } = CombatApi
    if (!controlEntity) return
    const { meList, descList } = battleProxy.getHelpData()
    ModuleMgr.openModule(UIDefine.BattleSettingModule, true, {
      meList,
      descList,
      roleType: controlEntity.roleType,
      die: controlEntity.attributeComp?.isDie ? 1 : 0,
      beginTime: sceneProxy.beginTime,
      battleType: battleProxy.battleType,
      battleMode: battleProxy.mode,
    })
  }
}

/**
 * Signals need a player who controls his own hero in a battle that isn't being settled. The camp's
 * list must hold more than one role: with a single role there is no teammate to read the signal.
 */
function hasSomeoneToSignal(): boolean {
  const { battleProxy, viewEntity, controlEntity } = CombatApi
  const me = battleProxy.getMyRoleInfo()
  if (!me || !viewEntity || GlobalValue.isInSettlement || !checkIsMyControlHero(controlEntity?.key)) return false
  return battleProxy.getRolesByCamp(me.camp).length > 1
}

bindToBattleChild(SmallMapUI, 'UISkin', 'smallMapUI')
