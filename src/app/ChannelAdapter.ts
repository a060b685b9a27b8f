import { pageNotice } from '#app/pageNotice'
import { Channel } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { NodeComponent } from '#platform/engine/NodeComponent'

/** Those of apps and partners. A browser needs only its own, which comes with the start. */
const appChannels = import.meta.glob(['./channels/*Main.ts', '!./channels/H5Main.ts'])

/** Adds the main component of the channel through which the client was published. */
export class ChannelAdapter extends NodeComponent {
  /** Each channel's file registers its component here. `WEBTARN` has none. */
  static readonly ChannelMap = new Map<Channel, new () => NodeComponent>()
  static main: NodeComponent | undefined

  override start(): void {
    if (Config.inited) void this.addMain()
    else Config.initConfig(() => void this.addMain())
  }

  private async addMain(): Promise<void> {
    const { ChannelMap } = ChannelAdapter
    const loaded = ChannelMap.has(Config.channel) ? [] : await Promise.allSettled(Object.values(appChannels).map((load) => load()))
    const Entry = ChannelMap.get(Config.channel)
    if (Entry) ChannelAdapter.main = this.node.addComponent(Entry)
    else if (loaded.some(({ status }) => status === 'rejected')) pageNotice('游戏加载失败，请检查网络后重试。')
    else console.warn(`no main component for channel ${Channel[Config.channel] ?? Config.channel}`)
  }
}
