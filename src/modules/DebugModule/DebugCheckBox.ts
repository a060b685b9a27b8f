import type { DebugDisconnectType } from '#common/DebugValue'
import { DebugValue } from '#common/DebugValue'
import { MyComponent } from '#framework/module/MyComponent'
import type { PomeloScoket } from '#net/PomeloScoket'
import { FuiButton } from '#platform/ui/FuiButton'

/** A switch that the game may also flip. */
export interface Watched {
  /** For boxes whose words can change. */
  title?(): string
  /** undefined: it can't be used now. */
  isOn(): boolean | undefined
  set(isOn: boolean): void
}

type SocketOf = () => Pick<PomeloScoket, 'isHeartbeatEnabled' | 'isDebugHeartbeatTimeout'> | null | undefined

export class DebugCheckBox extends MyComponent(FuiButton) {
  private watched?: Watched = undefined

  watch(watched: Watched): void {
    this.watched = watched
    this.changeStateOnClick = false
    this.onClick(() => watched.set(!watched.isOn()))
    this.onFrame()
  }

  /** Cuts the connection at that point. */
  setDisconnectData(label: string, point: DebugDisconnectType): void {
    const { disconnectFlags } = DebugValue
    this.watch({ title: () => label, isOn: () => !!disconnectFlags.get(point), set: (isOn) => disconnectFlags.set(point, isOn) })
  }

  /** Lets the lobby's socket run into the timeout of its heartbeat. */
  setHeartbeatTimeoutData(label: string, socketOf: SocketOf): void {
    this.watch({
      title() {
        const socket = socketOf()
        const remark = socket?.isHeartbeatEnabled ? '' : '  (心跳未启用)'
        return label + (socket ? remark : ' (未连接)')
      },
      isOn() {
        const socket = socketOf()
        return socket?.isHeartbeatEnabled ? socket.isDebugHeartbeatTimeout : undefined
      },
      set(isOn) {
        const socket = socketOf()
        if (socket) socket.isDebugHeartbeatTimeout = isOn
      },
    })
  }

  /** The same for a battle's socket. */
  setBattleHeartbeatTimeoutData(label: string, socketOf: SocketOf): void {
    this.setHeartbeatTimeoutData(label, socketOf)
  }

  override onFrame(): void {
    if (!this.watched) return
    const isOn = this.watched.isOn()
    if (this.watched.title) this.title = this.watched.title()
    this.enabled = isOn !== undefined
    this.selected = !!isOn
  }
}
