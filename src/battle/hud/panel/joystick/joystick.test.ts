/*
 * Drives the battle joysticks with simulated fingers and keys and checks which events they emit. A
 * test first calls `create`, which builds one joystick in the shared `area` and records its events
 * in `received`. It then feeds `input`, advances `clock` where time matters, and compares the
 * record. Both variables outlive a test, so `afterEach` disposes the one and empties the other.
 */
import { afterEach, beforeAll, describe, expect, it } from 'vitest'
import { BattleMoveJoystick } from '#battle/hud/panel/joystick/BattleMoveJoystick'
import { KeyboardUI } from '#battle/hud/panel/joystick/KeyboardUI'
import { MyJoystick } from '#battle/hud/panel/joystick/MyJoystick'
import type { JoystickData } from '#battle/hud/panel/joystick/stick'
import { MainNotes } from '#common/define/MainNotes'
import { GlobalValue } from '#common/GlobalValue'
import { packageData } from '#content/ui/content'
import { packages, writePackage } from '#content/ui/kit/uiPackage'
import { globalBus } from '#framework/LocalEventDispatcher'
import { startUi } from '#framework/ui/testing'
import { KeyCode } from '#platform/engine/input'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'

const { input, clock } = await startUi()
const { W, A, S, D, UP } = KeyCode
const [X, Y] = [200, 500]
const received: [event: string, data: JoystickData][] = []
let area: FuiComponent

beforeAll(() => {
  FuiPackage.fuiAddData(packageData(writePackage(packages.get('battleModule')!)), 'fui/battleModule')
  FuiRoot.inst.touchable = false
})

// Relies on each test calling `create`; one that doesn't would dispose the previous test's area a
// second time.
afterEach(() => {
  area.dispose()
  received.length = 0
})

/** At (X, Y) of an area that covers the left of the screen. The moving one's slide radius is 54, the other's 90. */
function create(kind: 'moving' | 'aiming', mode = 'Normal', noMoveRadius?: number): MyJoystick {
  GlobalValue.gameStart = true
  area = FuiRoot.inst.addChild(new FuiComponent())
  area.setSize(600, 720)
  const made =
    kind === 'moving' ? FuiPackage.create('battleModule', 'MoveJoystick', BattleMoveJoystick) : FuiPackage.create('battleModule', 'skillJoystick', MyJoystick)
  const stick = area.addChild(made!)
  stick.setPosition(X, Y)
  stick.init(90, 90, mode, false, false, area, noMoveRadius)
  for (const event of ['Begin', 'Move', 'End']) stick.on(`onTouch${event}`, (data: JoystickData) => received.push([event, data]))
  if (kind === 'aiming') return stick
  // `MyJoystick.init` listens to the area afresh and turns the keyboard off, so these calls have
  // to follow it.
  stick.setJoyStickScensitity(MyJoystick.joyStickScensitity)
  stick.addTouchEventOnRoot()
  stick.keyboardEnable = true
  return stick
}

/** The events since the last call, as "Begin 90, Move 45, End". */
function takeEvents(): string {
  return received
    .splice(0)
    .map(([event, { angle }]) => (event === 'End' ? event : `${event} ${angle}`))
    .join(', ')
}

describe('a finger', () => {
  // With a slide radius of 90, 45 gives a share of 0.5, while 200 is cut to the rim and gives 1.
  // For (-30, 30) the share is 30 / 90 = 0.33 and the unit direction 30 / 42.43 = 0.71.
  it.each([
    [45, 0, { deltaX: 0.5, deltaY: 0, velocityX: 1, velocityY: 0, angle: 0, rotation: 90 }],
    [0, -200, { deltaX: 0, deltaY: -1, velocityX: 0, velocityY: -1, angle: 270, rotation: 0 }],
    [-30, 30, { deltaX: -0.33, deltaY: 0.33, velocityX: -0.71, velocityY: 0.71, angle: 135, rotation: 225 }],
  ])('at %i, %i from the centre', (dx, dy, data) => {
    create('aiming')
    const finger = input.press(X, Y)
    input.move(finger, X + dx, Y + dy)
    input.release(finger)
    // A press on the very centre has no direction, hence NaN. The end zeroes the shares but keeps
    // the last angle.
    expect(received.map(([, one]) => one)).toMatchObject([{ radian: Number.NaN, angle: undefined }, data, { deltaX: 0, deltaY: 0, angle: data.angle }])
  })

  it('counts only inside the touch radius, and moves nothing until it has left the no-move radius', () => {
    // 400 is a squared length, so the finger must get 20 away from where it came down, at 10. At
    // 29 it is 19 away (361) and sends nothing; at 30 it is exactly 20 away and counts.
    const stick = create('aiming', 'Normal', 400)
    input.tap(X + 91, Y)
    const finger = input.press(X + 10, Y)
    input.move(finger, X + 29, Y)
    expect([takeEvents(), stick.thumb.x]).toEqual(['Begin 0', 0])
    input.move(finger, X + 30, Y)
    // The aiming joystick keeps its turn threshold of -1, so a second move in the same direction
    // is sent too. The no-move radius no longer applies, so the thumb follows back to 12.
    input.move(finger, X + 12, Y)
    expect([takeEvents(), stick.thumb.x]).toEqual(['Move 0, Move 0', 12])
    input.release(finger)
  })

  it('steers alone, over the whole screen, and tiny turns are not sent', () => {
    create('moving')
    const first = input.press(X, Y + 40)
    const second = input.press(X - 40, Y)
    input.move(second, X - 50, Y)
    input.release(second)
    // From -400 to -403 the direction turns by about 0.003 radians, less than the 0.01 set in
    // `create`, so the second move isn't sent.
    for (const y of [Y - 400, Y - 403, Y]) input.move(first, X + 800, y)
    input.release(first)
    expect(takeEvents()).toBe('Begin 90, Move 333, Move 0, End')
  })

  it('that is down before the battle starts steers from its first move afterwards', () => {
    create('moving')
    GlobalValue.gameStart = false
    const finger = input.press(X, Y + 40)
    input.move(finger, X, Y + 50)
    GlobalValue.gameStart = true
    input.move(finger, X, Y + 60)
    input.release(finger)
    expect(takeEvents()).toBe('Move 90, End')
  })

  // Only Normal mode sends Begin on the press. In Follow mode the finger ends 100 away, 46 beyond
  // the slide radius of 54, and the joystick moves by those 46.
  it.each([
    ['Normal', [300, 400], [X, Y], 'Begin 315, Move 333'],
    ['Free', [300, 400], [300, 400], 'Move 0'],
    ['Free', [10, Y], [10, Y], 'Move 0'],
    ['Follow', [X, Y], [X + 46, Y], 'Move 0'],
  ])('in mode %s, from %j 100 to the right, leaves the joystick at %j', (mode, [x, y], place, events) => {
    const stick = create('moving', mode)
    // An earlier drag: the first direction is compared with the last one.
    input.key('down', S)
    clock.advance(20)
    input.key('up', S)
    takeEvents()
    const finger = input.press(x, y)
    input.move(finger, x + 100, y)
    expect([takeEvents(), stick.x, stick.y]).toEqual([events, ...place])
    input.release(finger)
    expect([stick.x, stick.y]).toEqual([X, Y])
  })
})

describe('keys', () => {
  const play = (...steps: [way: 'down' | 'up', key: number][]) => {
    for (const [way, key] of steps) {
      input.key(way, key)
      clock.advance(60)
    }
    return takeEvents()
  }

  it('give one move for each change of direction; of two opposite ones the later wins, and a third changes nothing', () => {
    create('moving')
    expect(play(['down', UP], ['down', D], ['up', UP], ['up', D])).toBe('Begin 270, Move 270, Move 315, Move 0, End')
    // No Move 0 follows Begin 0, because the last drag also ended at 0 and the end of a key drag
    // leaves that direction stored.
    expect(play(['down', D], ['down', A], ['down', S], ['up', S], ['up', A], ['up', D])).toBe('Begin 0, Move 180, Move 0, End')
    expect(play(['down', W], ['down', S], ['up', W], ['down', W], ['up', S], ['up', W])).toBe('Begin 270, Move 270, Move 90, Move 270, End')
  })

  it('steer on after a click on the joystick', () => {
    create('moving')
    play(['down', D])
    const click = input.press(X, Y - 40)
    clock.advance(60)
    input.release(click)
    // The key was held throughout, so its steering resumes without a Begin. The finger's end
    // forgot the last direction, which lets the unchanged 0 be sent again.
    expect(play(['down', D])).toBe('Begin 270, Move 0, End, Move 0')
    play(['up', D])
  })

  it('move the thumb, never drag a following joystick away, and let go when the window loses the focus', () => {
    const stick = create('moving', 'Follow')
    play(['down', D])
    expect(stick.thumb.x).toBe(54)
    play(['down', S])
    // Only a finger's move shifts a following joystick, so it stays put however long the keys are
    // held.
    clock.advance(2000)
    expect([stick.x, stick.y, stick.getChild<FuiButton>('keyS').selected]).toEqual([X, Y, true])
    globalBus().dispatchEvent(MainNotes.CANVAS_FOCUS_OUT)
    // The single End comes from the lost focus; the keys released afterwards add none.
    expect([play(['up', S], ['up', D]), stick.getChild<FuiButton>('keyS').selected]).toEqual(['End', false])
  })

  it('on the screen act like real ones', () => {
    create('moving')
    const pad = area.addChild(FuiPackage.create('battleModule', 'KeyboardUI', KeyboardUI)!)
    pad.x = 700
    const finger = input.press(730, 100)
    clock.advance(60)
    input.release(finger)
    expect(takeEvents()).toBe('Begin 180, Move 180, End')
  })
})
