/*
 * Builds the page on which a tester chooses where the connection shall break, with a few tools for
 * sounds, skills and location. Each entry of the table becomes a check box in one of the lists,
 * and the boxes do their own work once they have their label and point.
 */
import { DebugValue, DebugDisconnectType as Point } from '#common/DebugValue'
import { UIDefine } from '#common/define/UIDefine'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { DebugCheckBox } from '#modules/DebugModule/DebugCheckBox'
import { asJson, asText, DebugPage, ZOOM } from '#modules/DebugModule/DebugPage'
import { testSounds } from '#modules/DebugModule/pages/testSounds'
import { CMD } from '#net/CMD'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'

/**
 * The boxes are added in this order, so within a list it is also the order on the screen.
 */
const POINTS: [list: string, point: Point, label: string][] = [
  ['lstNormal', Point.appPause, '失去焦点时掉线'],
  ['lstNormal', Point.battleServerInit, '战斗服连接初始化成功后掉线 (1次)'],
  ['lstNormal', Point.battleEntry, '正常连接战斗服成功后掉线 (1次)'],
  ['lstNormal', Point.prepareStartBattle, '收到服务端可以开始加载游戏后掉线 (1次)'],
  ['lstNormal', Point.readyOk, '加载完成向后端发送加载成功后掉线 (1次)'],
  ['lstNormal', Point.allLoadOk, '收到服务端全部加载完成后掉线 (1次)'],
  ['lstNormal', Point.prepareBattle, '请求后端准备战斗后掉线 (1次)'],
  ['lstNormal', Point.startBattle, '收到服务端开始战斗后掉线 (1次)'],
  ['lstMidway', Point.midwaySelectReconnect, '中途入场选择是否重新连接后掉线 (1次)'],
  ['lstMidway', Point.getBattleDataSuccess, '中途入场获取战场数据成功后掉线 (1次)'],
  ['lstReconnect', Point.reconnectClientInited, '重连Client服初始化成功后掉线 (1次)'],
  ['lstReconnect', Point.reconnectClientLoginSuccess, '重连Client服登陆验证成功后掉线 (1次)'],
  ['lstReconnect', Point.reconnectBattle, '收到服务器重连战斗服消息的时候后掉线 (1次)'],
  ['lstReconnect', Point.reconnectBattleSuccess, '战斗服重连成功后 (1次)'],
]

/**
 * Those to be fitted on each frame. A list that gets boxes but is missing here would keep its
 * original size.
 */
const LISTS = ['lstNormal', 'lstMidway', 'lstReconnect', 'lstOther']

export class DebugReconnectPanel extends DebugPage {
  protected override readonly zoom = ZOOM

  override onConstruct(): void {
    super.onConstruct()
    for (const [list, point, label] of POINTS) this.addBox(list).setDisconnectData(label, point)
    // The client is passed as a function, so the box can ask for the present one after a
    // reconnection instead of holding an old one.
    this.addBox('lstOther').setHeartbeatTimeoutData('Client服设定心跳超时', () => CMD.instance.clientPomelo)
    // A missing or non-numeric field becomes 0: `{"skillId":5}` sets the skill to 5 and the time
    // to 0. The debug bar's connection test writes the same `reconnectTime`, so the later of the
    // two counts.
    this.input('skillComp', asJson(), ({ skillId, time }) => {
      DebugValue.skillId = Number(skillId) || 0
      DebugValue.reconnectTime = Number(time) || 0
    })
    this.input('musicComp', asText, (threshold) => testSounds(Number(threshold)))
    this.buttons({
      gpsBtn: () => OpenTarnApi.requestPermission('android.permission.ACCESS_FINE_LOCATION', () => {}),
      gpsGetBtn: () => console.log(`---- GPS : ${OpenTarnApi.getProvince()}`),
      gpsRefBtn: () => OpenTarnApi.locationListener(),
      gpsRemoveBtn: () => OpenTarnApi.GPSRemoveListener(),
    })
  }

  override onFrame(): void {
    for (const name of LISTS) this.findChild<FuiList>(name)?.resizeToFit()
  }

  /**
   * Needs both the list and the `CheckBox` item of the package to exist. Returns the new box, for
   * the caller to fill in.
   */
  private addBox(list: string): DebugCheckBox {
    return this.findChild<FuiList>(list)!.addChild(FuiPackage.create(UIDefine.DebugModule, 'CheckBox', DebugCheckBox)!)
  }
}
