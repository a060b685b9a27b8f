import { ChannelFun } from '#common/ChannelFun'
import { Config } from '#common/Config'
import { FullViewLoading } from '#framework/load/FullViewLoading'
import { netSettings } from '#net/netSettings'
import { app } from '#platform/engine/App'
import type { WebReply } from '#platform/net/web'
import { web } from '#platform/net/web'
import type { TextValue } from '#platform/ui/text/Tagged'
import { Tagged } from '#platform/ui/text/Tagged'
import { topAlert } from '#session/alerts'
import { STEP_TIMEOUT_MS } from '#session/login/loginRecords'
import { QQGroupConfig } from '#tables/readers/QQGroupConfig'

/** Some companies and schools let no game through, which looks the same from here. */
const NETWORK_HINT = '\n也可能是当前网络不允许连接'

interface Board {
  /** 1: there is a message. */
  damBoardStatus?: number
  /** Channels for which it is meant, separated by commas; none: all. */
  pids?: string
  content?: string
}

/** The gate can't be reached. Shows the operators' message about it, without a button, because the login ends here. */
export function doCheckDamBoard(): void {
  const url = app.isNative ? Config.damBoardUrl : `${netSettings.webResourceHost}/app_remote_assets/getDamBoard.php?v=${Math.random()}`
  web.request({ url, timeout: STEP_TIMEOUT_MS }, (reply) => {
    const text = messageOf(reply, url)
    if (text === null) return
    FullViewLoading.hideProgressUI()
    topAlert(text)
  })
}

/** null: the board is meant for others. */
function messageOf({ status, failure, text }: WebReply, url: string): TextValue {
  const { qqGroup } = QQGroupConfig.inst
  if (failure || (status !== 200 && status !== 0)) {
    console.log(`download failed: ${url}, status: ${status}(no response)`)
    return `当前游戏服务器已关闭\n如有疑问可前往玩家交流Q群：${qqGroup}咨询${NETWORK_HINT}`
  }
  const { damBoardStatus, pids, content = '' } = readBoard(text)
  if (damBoardStatus !== 1) return `游戏维护中，给您带来的不便敬请谅解\n具体情况可前往玩家交流Q群：${qqGroup}咨询${NETWORK_HINT}`
  return !pids || String(pids).split(',').includes(String(ChannelFun.getPid())) ? Tagged.of(content) : null
}

function readBoard(text: string): Board {
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}
