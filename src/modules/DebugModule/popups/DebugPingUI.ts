/*
 * Builds a row with an address and an editable ping for each known battle server, and puts the
 * button under the last one. The button reads the fields back and gives one list to both the ping
 * cache and `updatePingList`.
 */
import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { DebugPage } from '#modules/DebugModule/DebugPage'
import { PingMgr, updatePingList } from '#net/PingMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'

const UNREACHABLE = 9999
const ROWS = { x: 20, y: 20, pitch: 30 }

/** Replaces the pings that the client has measured and told the matchmaker. */
export class DebugPingUI extends DebugPage {
  override onConstruct(): void {
    super.onConstruct()
    const measured = PingMgr.instance.getPingCacheList()
    const hosts = GlobalValue.userInfo.battleServerPingInfo ?? []
    // Without measurements the rows come from the server list and start at 0.
    const pings = measured.length > 0 ? measured : hosts.map(({ host, port }) => ({ ip: `${host}:${port}`, ping: 0 }))
    const fields = pings.map(({ ip, ping }, i) => {
      const row = this.addChild(FuiPackage.create<FuiComponent>(UIDefine.DebugModule, 'InputItemEx')!)
      row.setPosition(ROWS.x, ROWS.y + i * ROWS.pitch)
      const field = row.getChild('inputTxt')
      row.getChild('titleTxt').text = ip
      field.text = String(Math.round(ping))
      return { ip, field }
    })
    this.getChild('btn').y = ROWS.y + pings.length * ROWS.pitch
    this.buttons({
      btn() {
        // An empty field, a word or 0 counts as unreachable: "35" gives 35, "0" gives 9999.
        const list = fields.map(({ ip, field }) => ({ ip, ping: Number(field.text) || UNREACHABLE }))
        PingMgr.instance.setPingCacheList(list)
        updatePingList(list)
      },
    })
  }
}
