import { BaseConfig } from '#tables/BaseConfig'
import { settingsOf } from '#tables/getters'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'
import type { ScriptRef } from '#tables/ScriptRef'

const misc = settingsOf('misc')

/** A state that the server puts on an entity for a while. */
export class StatusTypeData extends rowOf<'status'>() {
  icon = ''
  /** 0 and 2: not in the status bar. */
  showArea = 0
  /** ms; 0: until it is removed. */
  keepTime = 0
  /** Names of rules in `StatusDefine` that apply while it lasts. */
  clientRule!: string[] | null
  clientScriptList!: ScriptRef[] | null
  statusProps!: [property: number, value: number][] | null
  applyArg!: { effectStatusList?: { DASH?: object; TRANSFIGURATION?: { skinIds: number[] } } } | null

  /** Whether it is removed after a reconnect if the server no longer lists it. */
  @misc.isAbsent() readonly reconnectRemove!: boolean
  /** Whether the client ends this status by itself. */
  @misc.flag(false) readonly isClient!: boolean
  /** The skills that its rules forbid; undefined: all. */
  @misc.list() readonly forBidSkillList!: number[] | undefined
  @misc.value() readonly pairVisible!: { camp: number; statusId: number } | undefined
  @misc.list() readonly promptList!: { id: number; subType: number }[] | undefined
  /** Alpha of a role that this status hides. */
  @misc.value(0.3) readonly visableAlpha!: number
  @misc.value(0, 'item_view_distance') readonly itemViewDistance!: number
  @misc.value(0, 'box_view_distance') readonly boxViewDistance!: number
  /** Shown when the number of its layers grows or shrinks. */
  @misc.value(0) readonly floorAddEffectId!: number
  @misc.value(0) readonly floorSubEffectId!: number

  get isforever(): boolean {
    return !this.keepTime
  }

  get Dash(): object | undefined {
    return this.applyArg?.effectStatusList?.DASH
  }
}

export class StatusConfig extends BaseConfig<StatusTypeData> {
  declare static readonly inst: StatusConfig
  protected readonly typeDataClass = StatusTypeData
}

registerTable('status', StatusConfig)
