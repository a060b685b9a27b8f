import { GlobalValue } from '#common/GlobalValue'
import { DebugPage } from '#modules/DebugModule/DebugPage'
import { PingMgr, updatePingList } from '#net/PingMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiList } from '#platform/ui/FuiList'

const UNREACHABLE = 9999

/** Replaces the pings that the client has measured and told the matchmaker. */
export class DebugPingUI extends DebugPage {
  private lstPing!: FuiList

  override onConstruct(): void {
    super.onConstruct()
    const measured = PingMgr.instance.getPingCacheList()
    const hosts = GlobalValue.userInfo.battleServerPingInfo ?? []
    const pings = measured.length > 0 ? measured : hosts.map(({ host, port }) => ({ ip: `${host}:${port}`, ping: 0 }))
    const fields = pings.map(({ ip, ping }) => {
      const row = this.lstPing.addFromPool() as FuiComponent
      const field = row.findChild('inputTxt')!
      row.findChild('titleTxt')!.text = ip
      field.text = String(Math.round(ping))
      return { ip, field }
    })
    this.buttons({
      btn() {
        const list = fields.map(({ ip, field }) => ({ ip, ping: Number(field.text) || UNREACHABLE }))
        PingMgr.instance.setPingCacheList(list)
        updatePingList(list)
      },
    })
  }
}
