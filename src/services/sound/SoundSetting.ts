import { MusicStute } from '#common/define/Enums'
import { GlobalValue } from '#common/GlobalValue'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { storage } from '#platform/engine/storage'

/** Under this key is the uid of whoever logged in last on this device. */
const LAST_PLAYER = 'soundLastPlayer'

/** The player's switch and volume for one kind of sound. Off until they have been read. */
export class SoundSetting {
  on = false
  /** 0 to 1; stays what it is while the switch is off. */
  volume = 0.3

  constructor(
    private readonly switchName: string,
    private readonly volumeName: MusicStute,
  ) {}

  get audible(): number {
    return this.on ? this.volume : 0
  }

  static rememberPlayer(): void {
    storage.setItem(LAST_PLAYER, String(GlobalValue.userInfo.uid))
  }

  /** What the last player has heard on this device. */
  lastAudible(absent: number): number {
    const uid = storage.getItem(LAST_PLAYER)
    const isOff = storage.getItem(uid + this.switchName) === MusicStute.CLOSE_MUSIC
    return isOff ? 0 : volumeIn(storage.getItem(`${uid}${uid}${this.volumeName}`), absent)
  }

  readVolume(absent: number): void {
    this.volume = volumeIn(LocalStorageMgr.instance.getLocalStorage(this.volumeKey), absent)
  }

  /** A new player's is on. */
  readSwitch(): void {
    const stored = storage.getItem(this.switchKey)
    if (!stored) this.turn(true)
    else if (stored === MusicStute.OPEN_MUSIC || stored === MusicStute.CLOSE_MUSIC) this.on = stored === MusicStute.OPEN_MUSIC
  }

  turn(on: boolean): void {
    this.on = on
    storage.setItem(this.switchKey, on ? MusicStute.OPEN_MUSIC : MusicStute.CLOSE_MUSIC)
  }

  /** Changes the volume only while the switch is on. */
  choose(volume: number, save: boolean): void {
    if (!this.on) return
    this.volume = volume
    if (save) LocalStorageMgr.instance.setLocalStorage(this.volumeKey, volume)
  }

  private get switchKey(): string {
    return GlobalValue.userInfo.uid + this.switchName
  }

  /** A stored key contains the uid twice; that is how existing devices have it. */
  private get volumeKey(): string {
    return GlobalValue.userInfo.uid + this.volumeName
  }
}

function volumeIn(stored: string | null, absent: number): number {
  const volume = Number.parseFloat(stored ?? '')
  return Number.isNaN(volume) ? absent : volume
}
