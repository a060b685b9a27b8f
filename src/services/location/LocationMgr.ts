import type { CallBackVo } from '#common/CallBackVo'
import { Config } from '#common/Config'
import { Log } from '#common/Log'
import { hostHooks } from '#framework/host/hostHooks'
import { OpenTarnApi } from '#framework/host/OpenTarnApi'
import { Toasts } from '#framework/ui/Toasts'
import { CMD } from '#net/CMD'
import type { ReplyFn } from '#net/reply'

const PERMISSION = 'android.permission.ACCESS_FINE_LOCATION'

export enum GpsState {
  CLEARED,
  LISTENING,
  FAILED,
}

/** The player's place, for finding others nearby. */
export class LocationMgr {
  static readonly instance = new LocationMgr()
  /** Whether the player has been asked for the permission, even if he refused. He is asked once in a run. */
  hasPermission = false
  GPSState = GpsState.CLEARED
  private _latitude = 0
  private _longitude = 0

  get latitude(): number {
    return this._latitude
  }

  get longitude(): number {
    return this._longitude
  }

  get isKnown(): boolean {
    return this._latitude !== 0 || this._longitude !== 0
  }

  async checkAndRequestPermission(): Promise<boolean> {
    if (!Config.isAndroid || OpenTarnApi.checkPermission(PERMISSION)) return true
    if (this.hasPermission) {
      Toasts.show('请前往手机设置中打开位置权限')
      return false
    }
    const granted = await new Promise<boolean>((answer) => OpenTarnApi.requestPermission(PERMISSION, answer))
    this.hasPermission = true
    return granted
  }

  /** Sets the position to 0, 0 until the host has found the new one. */
  refreshLocation(): void {
    this.setLocation(0, 0)
    this.GPSState = OpenTarnApi.locationListener() === 'GPS_error' ? GpsState.FAILED : GpsState.LISTENING
  }

  setLocation(latitude: number, longitude: number): void {
    this._latitude = latitude
    this._longitude = longitude
  }

  /** Sends the position to the server; `done` is called only if that worked. */
  updateUserCoordinates(done?: CallBackVo | null, failed?: ReplyFn): void {
    const { longitude, latitude } = this
    CMD.instance.sendClientRequest('WispwoldArea.playerHandler.updateUserCoordinates', { longitude, latitude }, (reply) => {
      if (!reply.code) return void done?.apply()
      Log.i('LocationMgr', 'updateUserCoordinates', reply)
      failed?.(reply)
    })
  }
}

hostHooks.setLocation = (latitude, longitude) => LocationMgr.instance.setLocation(latitude, longitude)
