/** Does one thing after the other, and notes what the screen says after each. */

import type { Tester } from '#app/testing'
import { Notebook } from '#app/tour/Notebook'
import { LOBBY_WINDOW, readScreen, TOASTS, untilScreenRests } from '#app/tour/readScreen'
import { seedDice } from '#app/tour/sameEverywhere'
import { UIDefine } from '#common/define/UIDefine'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { SkinSoundMgr } from '#services/sound/SkinSoundMgr'

/** The name of something to tap, or what else happens. */
export type Step = string | [title: string, act: () => unknown]

export const close = (id: string): Step => [`close ${id}`, () => ModuleMgr.closeModule(id)]

const BATTLE_WINDOW = `${UIDefine.BattleModule}/UISkin`
/** What every battle's window shows, and what changes with each frame. */
const IN_EVERY_BATTLE = /^UID|^[WASD]$|^\d+s$|^\d?$|^\d\d:|^:$|mallMapPoint|^\((?:drawing|lamp|voice|sound)|切换|^麦克风/
const CLOCK = /\d\d:\d\d/g
const SETTLE_MS = 400
const MAX_SETTLE_MS = 5000

export class StepNotes {
  isLobbyShown = false
  private readonly notebook = new Notebook()

  constructor(private readonly tester: Tester) {}

  async take(steps: readonly Step[]): Promise<string> {
    this.notebook.begin()
    this.notebook.note('', readScreen().set('music', this.tester.music()))
    this.notebook.tearOut()
    this.tester.asides()
    // Roles never say the same twice.
    SkinSoundMgr.inst.initSound()
    let toastBefore = ''
    for (const step of steps) {
      // Each step has its own dice, so that random texts depend on nothing before it.
      seedDice()
      if (typeof step === 'string') await this.tester.tap(step)
      else await step[1]()
      const windows = (await untilScreenRests(this.tester, SETTLE_MS, MAX_SETTLE_MS)).set('music', this.tester.music())
      // Toasts go by themselves, and the lobby stands behind everything else.
      let toast = ''
      for (const [window, lines] of windows) if (TOASTS.test(window) && windows.delete(window)) toast += lines
      const battle = windows.get(BATTLE_WINDOW)?.flatMap((line) => (IN_EVERY_BATTLE.test(line) ? [] : line.replace(CLOCK, 'mm:ss')))
      if (battle) windows.set(BATTLE_WINDOW, battle)
      if (!this.isLobbyShown) windows.delete(LOBBY_WINDOW)
      const aside = this.tester.asides()
      const title = (typeof step === 'string' ? `tap ${step}` : step[0]) + (battle ? '' : aside)
      const isNew = toast !== '' && toast !== toastBefore
      this.notebook.note(isNew ? `${title}: "${toast}"` : title, windows, isNew)
      toastBefore = toast
    }
    return this.notebook.tearOut()
  }
}
