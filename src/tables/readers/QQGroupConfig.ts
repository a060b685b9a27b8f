/*
 * Gives the player group and the service contact for the channel that the client runs on. Both
 * getters go through `ownChannel`, which looks the row up again on each read.
 */
import { ChannelFun } from '#common/ChannelFun'
import { BaseConfig } from '#tables/BaseConfig'
import { registerTable } from '#tables/registry'
import { rowOf } from '#tables/rowOf'

const OTHER_CHANNELS = '-1'

/** The groups in which the players of a channel meet and get help. */
export class QQGroupTypeData extends rowOf<'qd'>() {}

export class QQGroupConfig extends BaseConfig<QQGroupTypeData> {
  declare static readonly inst: QQGroupConfig
  protected readonly typeDataClass = QQGroupTypeData

  get qqGroup(): string | undefined {
    return this.ownChannel?.qq
  }

  get qqService(): string | undefined {
    return this.ownChannel?.qq1
  }

  /**
   * The channel's own row wins as a whole: if its `qq` is empty, the shared row isn't asked.
   */
  private get ownChannel(): QQGroupTypeData | null {
    return this.getTypeData(ChannelFun.getPid(), false) ?? this.getTypeData(OTHER_CHANNELS)
  }
}

registerTable('qd', QQGroupConfig)
