/*
 * Checks in which order StartHandshake calls the window, the pass and `prepareBattle`. `play`
 * turns a string of event names into calls on a real handshake, and the stage notes its calls by
 * name in one list, which is joined and compared with the expected string. The fake pass keeps a
 * little state, because the handshake reads its flags to choose the next step.
 */
import { expect, it } from 'vitest'
import type { BattleData } from '#battle/define/snapshot'
import type { BattleWindow } from '#battle/main/StartHandshake'
import { StartHandshake } from '#battle/main/StartHandshake'

const start = { startTime: 1000, endTime: 9000 }
const snapshot = (battleStatus: number) => ({ battleStatus }) as BattleData

/** Plays the events against a stage that only records its calls. Its pass ends at an event, as the real one reports its end. */
function play(events: string, isNormal = true): string {
  const done: string[] = []
  const note = (name: string) => () => void done.push(name)
  const handshake = new StartHandshake(note('prepareBattle'))
  const pass: BattleWindow['pass'] = {
    isPlaying: false,
    isNormal: false,
    firstTargetPlayed: false,
    beginAnim() {
      // A pass that is already playing isn't noted again, so "window loaded snapshot3" would give
      // a single "pass".
      if (pass.isPlaying) return
      Object.assign(pass, { isPlaying: true, isNormal, firstTargetPlayed: false })
      done.push('pass')
    },
    skipAnim: note('skip'),
    // The handshake calls this itself when it cuts the pass short. That is why "window loaded
    // snapshot4" notes "hud" twice: once from `passEnded`, once from the handshake right after it.
    backToGame() {
      pass.isPlaying = false
      handshake.passEnded()
    },
  }
  const stage = {
    pass,
    startBattle: note('battle'),
    startGame: note('hud'),
    // Leaves no trace, so preparing shows up in the results only as "pass".
    hideHud: () => {},
    continueFrom: note('rebuild'),
    setReconnectData: note('rebuild'),
    showBattleView: note('fog'),
  }
  const steps: Record<string, () => void> = {
    window: () => handshake.windowOpened(stage),
    loaded: () => handshake.allLoaded(),
    zoomed: () => Object.assign(pass, { firstTargetPlayed: true }),
    passEnds: () => pass.backToGame(),
    start: () => handshake.battleStarted(start),
    snapshot3: () => handshake.snapshotArrived(snapshot(3)),
    snapshot4: () => handshake.snapshotArrived(snapshot(4)),
    record: () => handshake.recordLoaded(snapshot(4)),
    foreground: () => handshake.cameBackFromBackground(),
  }
  for (const event of events.split(' ')) steps[event]()
  return done.join(' ')
}

it.for([
  ['window loaded zoomed passEnds start', 'pass hud prepareBattle battle'],
  ['window loaded start passEnds', 'pass battle skip hud prepareBattle'],
  ['window loaded zoomed start passEnds', 'pass battle hud prepareBattle'],
  ['start window', 'battle prepareBattle hud'],
  ['start window loaded', 'battle prepareBattle hud'],
  ['window snapshot3', 'pass'],
  ['window snapshot4 loaded', 'rebuild fog'],
  ['window loaded snapshot4', 'pass rebuild hud prepareBattle hud fog'],
  ['window record', 'rebuild prepareBattle hud'],
  ['window foreground', ''],
  ['window loaded zoomed passEnds foreground', 'pass hud prepareBattle pass'],
  ['window loaded zoomed start foreground', 'pass battle hud prepareBattle hud'],
  ['window loaded zoomed passEnds start foreground', 'pass hud prepareBattle battle'],
])('%s: %s', ([events, expected]) => {
  expect(play(events)).toBe(expected)
})

// With `isNormal` false, the end of the pass only reports `prepareBattle`, and the HUD has to wait
// for `battleStarted`.
it('starts the HUD with the battle when the pass is only a curtain', () => {
  expect(play('window loaded zoomed passEnds start', false)).toBe('pass prepareBattle battle hud')
})
