import { CombatApi } from '#battle/context/CombatApi'
import type { MinimapSignal } from '#battle/define/requests'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleSmallMapComp } from '#battle/hud/minimap/BattleSmallMapComp'
import { MapFog } from '#battle/hud/minimap/MapFog'
import { BattleTime, battleTimeOf, passedTime } from '#common/BattleTime'
import { Log } from '#common/Log'
import type { Vec2 } from '#platform/util/geometry'
import type { SmallMapTagTypeData } from '#tables/readers/SmallMapTagConfig'
import { SmallMapTagConfig } from '#tables/readers/SmallMapTagConfig'

export interface MapWarning {
  pos: Vec2
  /** Battle ms. */
  endTime: number
}

export interface WarningRequest {
  pos?: Vec2
  type?: number
  /** Server ms. */
  endTime?: number
  durationTime?: number
}

const WARN = 1
const WARNING_TIME_MS = 2500

/** Passes everything that happens on the map to the battle's minimap views. It keeps tags, warnings and fog, so that a view made later has them too. */
export class BattleMapMgr {
  static readonly KEY_SMALL_MAP_UI = 'SMALL_MAP_UI'
  static readonly KEY_SELECT_POS_UI = 'SELECT_POS_UI'
  static readonly KEY_SELECT_POS_UI_MAGNIFIER = 'SELECT_POS_UI_MAGNIFIER'

  readonly warningTipDic = new Map<string, MapWarning>()
  /** Increases whenever `warningTipDic` changes. */
  warningRevision = 0
  private readonly views = new Map<string, BattleSmallMapComp>()
  /** By the entity's hash code. */
  private readonly tags = new Map<string, { entity: CoreEntity; row: SmallMapTagTypeData }>()
  private hasNewTags = false
  private nextExpiry = Infinity
  private sharedFog: MapFog | undefined

  /** The map of the running battle, made on first use. */
  static get instance(): BattleMapMgr {
    CombatApi.minimap ??= CombatApi.scope.own(new BattleMapMgr())
    return CombatApi.minimap
  }

  get fog(): MapFog {
    this.sharedFog ??= new MapFog(CombatApi.battleProxy.battleID)
    return this.sharedFog
  }

  setMapComp(key: string, view: BattleSmallMapComp): void {
    this.views.set(key, view)
    this.hasNewTags = true
  }

  /** Without an item name, the point is the one that the battle gives to that kind of role. */
  createHeroMapPoint(resName: string | null | undefined, entity: CoreEntity): void {
    for (const view of this.views.values()) view.points.create(resName, entity)
  }

  removeHeroMapPoint(key: string | number): void {
    for (const view of this.views.values()) view.points.remove(String(key))
  }

  /** The views get the tag in the next update, when the entity is complete. */
  addCommTag(entity: CoreEntity, tagId: number): void {
    const row = SmallMapTagConfig.inst.getTypeData(tagId)
    if (!row) return
    this.tags.set(entity.hashCode, { entity, row })
    this.hasNewTags = true
  }

  removeCommTag(hashCode: string): void {
    if (this.tags.delete(hashCode)) for (const view of this.views.values()) view.removeCommTag(hashCode)
  }

  helpSingle(signal: MinimapSignal): void {
    for (const view of this.views.values()) view.signalMarks.show(signal)
  }

  showWarn({ pos, type = WARN, endTime, durationTime }: WarningRequest): void {
    if (!pos) return
    const clock = BattleTime.inst
    if (type === WARN) this.addWarningTip(pos, endTime ? battleTimeOf(endTime) : clock.passedTime + (durationTime || WARNING_TIME_MS))
    else Log.w('未支持的提示类型', type)
  }

  /** Shows the other camps where somebody is being rescued. */
  showSaveComp({ camp, positionComp }: CoreEntity): void {
    const me = CombatApi.battleProxy.getMyRoleInfo()
    if (me && me.camp !== camp && positionComp) this.showWarn({ pos: { x: positionComp.sceneX, y: positionComp.sceneY } })
  }

  restFiveComp(): void {
    for (const view of this.views.values()) view.rest()
  }

  onUpdate(): void {
    if (this.nextExpiry < passedTime()) this.expireWarnings()
    if (!this.hasNewTags) return
    this.hasNewTags = false
    for (const view of this.views.values()) for (const { entity, row } of this.tags.values()) view.addCommTag(entity, row)
  }

  dispose(): void {
    this.views.clear()
    this.tags.clear()
    this.warningTipDic.clear()
    this.sharedFog = undefined
  }

  private addWarningTip({ x, y }: Vec2, endTime: number): void {
    this.warningTipDic.set(`${x}_${y}_${endTime}`, { pos: { x, y }, endTime })
    this.nextExpiry = Math.min(this.nextExpiry, endTime)
    this.warningRevision++
  }

  private expireWarnings(): void {
    this.nextExpiry = Infinity
    for (const [key, { endTime }] of this.warningTipDic) {
      if (endTime < passedTime()) this.warningTipDic.delete(key)
      else this.nextExpiry = Math.min(this.nextExpiry, endTime)
    }
    this.warningRevision++
  }
}
