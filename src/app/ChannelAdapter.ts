import { Channel } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { NodeComponent } from '#platform/engine/NodeComponent'

/** Adds the main component of the channel through which the client was published. */
export class ChannelAdapter extends NodeComponent {
  /** Each channel's file registers its component here. `WEBTARN` has none. */
  static readonly ChannelMap = new Map<Channel, new () => NodeComponent>()
  static main: NodeComponent | undefined

  override start(): void {
    if (Config.inited) this.addMain()
    else Config.initConfig(() => this.addMain())
  }

  private addMain(): void {
    const Entry = ChannelAdapter.ChannelMap.get(Config.channel)
    if (Entry) ChannelAdapter.main = this.node.addComponent(Entry)
    else console.warn(`no main component for channel ${Channel[Config.channel] ?? Config.channel}`)
  }
}
