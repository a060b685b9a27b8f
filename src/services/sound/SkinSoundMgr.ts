import { above } from '#common/above'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import type { AudioItem } from '#services/sound/AudioItem'
import { SoundMgr } from '#services/sound/SoundMgr'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** A role that is shown says one of its skin's lines, never the same line twice in a row. */
export class SkinSoundMgr {
  private static _inst: SkinSoundMgr | undefined

  private timer: TimerId = 0
  private lastSoundDialogue = 0
  private lastRole: number | undefined
  private speaking: AudioItem | undefined

  static get inst(): SkinSoundMgr {
    SkinSoundMgr._inst ??= new SkinSoundMgr()
    return SkinSoundMgr._inst
  }

  /** `delay` in ms. */
  playSound(skinId: number, delay = 0): void {
    const skin = RoleSkinConfig.inst.getTypeData(skinId)
    if (!skin) return
    if (skin.roleID !== this.lastRole) this.initSound()
    this.lastRole = skin.roleID
    this.stopSound()
    this.timer = timers.once(() => this.say(skin.sound_dialogue ?? []), delay)
  }

  stopSound(): void {
    timers.clear(this.timer)
    this.speaking?.stopEffect()
    this.speaking = undefined
  }

  /** Forgets the last line. */
  initSound(): void {
    this.lastSoundDialogue = 0
  }

  private say(lines: readonly number[]): void {
    if (lines.length === 0) return
    const pick = Math.floor(Math.random() * lines.length)
    const line = lines[pick] === this.lastSoundDialogue ? lines[(pick + 1) % lines.length] : lines[pick]
    this.lastSoundDialogue = line
    // An item of its own, so that stopping it doesn't stop the same clip elsewhere.
    this.speaking = SoundMgr.instance.playEffect(line, { cache: false })
  }
}

declare module '#common/above' {
  interface Above {
    SkinSoundMgr: typeof SkinSoundMgr
  }
}
above.SkinSoundMgr = SkinSoundMgr
