import { Channel } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { NodeComponent } from '#platform/engine/NodeComponent'

/** Starts the client the way of the channel that it was published through. */
export class ChannelAdapter extends NodeComponent {
  /** Every channel's file enters its component. `WEBTARN` has none: its platform starts nothing here. */
  static readonly ChannelMap = new Map<Channel, new () => NodeComponent>()
  static main: NodeComponent | undefined

  override start(): void {
    if (Config.inited) this.addMain()
    else Config.initConfig(() => this.addMain())
  }

  private addMain(): void {
    const Entry = ChannelAdapter.ChannelMap.get(Config.channel)
    if (Entry) ChannelAdapter.main = this.node.addComponent(Entry)
    else console.warn(`nothing starts the client on channel ${Channel[Config.channel] ?? Config.channel}`)
  }
}
