/*
 * Builds small trial packages from the kit's boxes and checks the component data that would be
 * written for them. Boxes go through `writePackage` as a whole, so layout, anchors, conditions and
 * name checks are tested together and nothing is mocked. The first group of tests reads the
 * written children back by name and compares positions, relations and conditions. The second group
 * expects the build to throw, and checks that the message names the place of the mistake.
 */
import { describe, expect, it } from 'vitest'
import type { ComponentData, ObjectData } from '#platform/ui/format'
import { bare, button, check, column, grid, group, icon, list, loader, panel, part, row, screen, steps, text, use, well } from './index'
import type { Asset } from './pictures'
import type { Box } from './types'
import { writePackage } from './uiPackage'

/**
 * The name `Trial` is also what the tests of failures look for, as `content/ui/Trial.ts` in the
 * message.
 */
function write(items: Record<string, Box | Asset>) {
  return writePackage({ name: 'Trial', bundle: 'Trial', folder: 'fui', alsoIn: [], items })
}

/** The objects of one component by name. */
function children(box: Box): Record<string, ObjectData> {
  // The box under test is the item `Whole`; a part inside it is found as an item of its own, such
  // as `Whole.menu`.
  const { children } = write({ Whole: box }).items.get('Whole') as ComponentData
  // Children without a name all share the key '', and the last of them wins, so a test can read ''
  // only where it knows which one that is.
  return Object.fromEntries(children.map((child) => [child.name ?? '', child]))
}

/**
 * `w` and `h` come after `place`, so a size inside `place` would be overwritten.
 */
const spot = (name: string, w = 40, h = 20, place = {}) => part(name, { ...place, w, h })
const places = (box: Box) => Object.fromEntries(Object.entries(children(box)).map(([name, { at }]) => [name, at]))

describe('layout', () => {
  it('hands the conditions of a group without a name down to its members', () => {
    // Both conditions are set on the group, none on `a`. The group leaves no object behind, so
    // they must turn up on its member.
    const { a } = children(bare(400, 300, { controllers: { state: ['off', 'on'] } }, group('', { show: { state: 'on' }, hidden: true }, spot('a'))))
    expect(a).toMatchObject({ show: [['state', expect.any(String)]], hidden: true })
  })

  it('works out rows, columns and grids; their members are direct children', () => {
    const inner = column({ gap: 10, align: 'start' }, spot('b'), spot('c', 60))
    // The column is 60 x 50, since 20 + 10 + 20 = 50. The row is 70 high, so the column starts (70
    // - 50) / 2 = 10 lower: `b` is at x 10 + 30 + 8 = 48 and y 20 + 10 = 30, and `c` 30 below it.
    expect(places(bare(400, 300, {}, row({ x: 10, y: 20, gap: 8 }, spot('a', 30, 70), inner)))).toEqual({ a: [10, 20], b: [48, 30], c: [48, 60] })
    // Cells are 40 x 20, so the grid is 90 x 50 and its corner is at (155, 125) when centered in
    // 400 x 300. `b` is 20 narrower than its cell and moves 10 to the right: 155 + 50 + 10 = 215.
    expect(places(bare(400, 300, {}, grid({ at: 'center', columns: 2, gap: 10 }, spot('a'), spot('b', 20), spot('c'))))).toEqual({
      a: [155, 125],
      b: [215, 125],
      c: [155, 155],
    })
  })

  it('members of a row keep the anchor of the row; on a surface that fills its part, each keeps its own', () => {
    const made = children(
      bare(
        1280,
        720,
        {},
        row({ at: 'bottom-right', x: -10 }, spot('a')),
        panel({ at: 'fill' }, spot('b', 40, 20, { at: 'right' })),
        panel({ at: 'top', w: 90, h: 90 }, spot('c', 9, 9, { at: 'right' })),
      ),
    )
    // 1280 - 40 - 10 = 1230 and 720 - 20 = 700. `a` sets no anchor itself; both relations come
    // from the row.
    expect(made.a).toMatchObject({ at: [1230, 700], relations: [['right-right'], ['bottom-bottom']] })
    expect(made.b).toMatchObject({ at: [1240, 350], relations: [['right-right'], ['middle-middle']] })
    // The panel of 90 is centered at x 595, so `c` is at 595 + 90 - 9 = 676 and (90 - 9) / 2 =
    // 40.5. Its own `right` decides only where it lies on the panel; the relation is that of the
    // panel's `top`.
    expect(made.c).toMatchObject({ at: [676, 40.5], relations: [['center-center']] })
  })

  it('boxes at the sides of a screen move inside its margins, boxes that touch the sides stay there', () => {
    const { a, b, c, d, e, f } = children(
      screen(
        {},
        spot('a', 40, 20, { x: 24 }),
        group('', { w: 1280, h: 720 }, spot('e', 40, 20, { x: 24 }), spot('f')),
        row({ at: 'top-right', x: -24 }, spot('b')),
        spot('c', 40, 20, { at: 'top-right' }),
        spot('d', 900, 20, { x: 220, follow: { '': 'width' } }),
      ),
    )
    // The nameless group covers the screen from its corner, so `e` at x 24 must behave just like
    // `a`, which lies there without a group.
    expect(e.relations).toEqual(a.relations)
    // `f` has no x and touches the side, so it gets no relation that would move it inside the
    // margin.
    expect(f.relations).toBeUndefined()
    // A part that fills the screen passes the margins on: `entry` is written into a component of
    // its own, yet has to follow them as `b` does.
    const drawn = write({ Whole: screen({}, part('menu', { at: 'fill', w: 1280, h: 720 }, spot('entry', 40, 20, { at: 'top-right', x: -24 }))) })
    expect((drawn.items.get('Whole.menu') as ComponentData).children[0].relations).toEqual(b.relations)
    // Only `c` touches the side and follows the screen's edge itself. `d` asks to follow the
    // width, so it is tied to the room between the margins.
    expect([a, b, c, d].map(({ relations }) => relations)).toEqual([
      [['left-right', '$paddingLeft']],
      [['right-left', '$paddingRight']],
      [['right-right']],
      [
        ['left-left', '$betweenPaddings'],
        ['width', '$betweenPaddings'],
      ],
    ])
  })

  it('a page and the parts across its cut grow at the cut', () => {
    // The part spans x 200 to 900 and y 100 to 600, across the cut at (600, 400), so it grows both
    // ways. Seen from its own corner the cut is at (400, 300): `before` at (0, 0) stays, `beyond`
    // at (600, 440) moves with the far sides.
    const inside = part('part', { x: 200, y: 100, w: 700, h: 500 }, spot('before'), spot('beyond', 40, 20, { x: 600, y: 440 }))
    const drawn = write({
      Whole: screen({ cut: { x: 600, y: 400 } }, inside, spot('foot', 200, 60, { x: 1000, y: 620 }), spot('anchored', 40, 20, { at: 'top' })),
    })
    // Relations are read from both components, because the cut of the page has to reach the
    // children of the part too.
    const [outer, inner] = ['Whole', 'Whole.part'].map((item) => {
      const { children } = drawn.items.get(item) as ComponentData
      return Object.fromEntries(children.map(({ name, relations }) => [name, relations]))
    })
    // `foot` starts beyond the cut in both directions and moves without growing. `anchored` has an
    // anchor of its own, which counts instead of the cut.
    expect(outer).toMatchObject({
      part: [['left-left', '$betweenPaddings'], ['width', '$betweenPaddings'], ['height']],
      foot: [['right-left', '$paddingRight'], ['bottom-bottom']],
      anchored: [['center-center']],
    })
    expect(inner).toEqual({ before: undefined, beyond: [['right-right'], ['bottom-bottom']] })
  })

  it('on an even page surfaces grow, and everything else keeps its share of the room', () => {
    const cut = { x: 'even', y: 'even' } as const
    const made = children(
      bare(
        400,
        200,
        { cut },
        well({ x: 40, y: 20, w: 300, h: 100 }, text('words', '灯', { x: 8 })),
        spot('button'),
        part('inner', { w: 100, h: 100, cut }, spot('inside')),
      ),
    )
    // The key '' below is the face of the well, the nameless child here. It grows like `inner`,
    // which has an even cut of its own, while `words` and `button` only shift.
    const grows = ['left-left', 'width', 'top-top', 'height'].map((kind) => [kind, '', 1])
    const kept = (x: string) => [x, 'middle-middle'].map((kind) => [kind, '', 1])
    expect([made[''], made.words, made.button, made.inner].map(({ relations }) => relations)).toEqual([grows, kept('left-left'), kept('center-center'), grows])
  })

  it('conditions of a nameless row hold for its members, those of a named one for the group', () => {
    // A page given as a pair has its id first and its name second. `off` has no id of its own and
    // is written as its index, '0'.
    const controllers = { state: ['off', ['x7', 'on']] as [string, [string, string]] }
    const made = children(
      bare(
        400,
        100,
        { controllers },
        row({ show: { state: 'on' } }, spot('a', 40, 20, { show: { state: [0, 'on'] } })),
        row({ name: 'line', y: 50, hidden: true, show: { state: 'off' } }, spot('b')),
      ),
    )
    // The row's condition comes first and the member's own follows as a separate entry; they are
    // not merged into one.
    expect(made.a.show).toEqual([
      ['state', 'x7'],
      ['state', '0', 'x7'],
    ])
    expect(made.b).toMatchObject({ group: 'line' })
    // The condition must stand on the group object alone, so `b` carries just the name of its
    // group.
    expect(made.b.show).toBeUndefined()
    expect(made.line).toMatchObject({ is: 'group', hidden: true, show: [['state', '0']] })
  })

  it('other places and sizes by page are worked out from the same anchor', () => {
    const looks = { side: { far: { x: -50, w: 80, color: 'danger' } } }
    const { words } = children(bare(400, 100, { controllers: { side: ['near', 'far'] } }, text('words', '灯', { at: 'right', x: -10, w: 40, looks })))
    // 400 - 10 - 40 = 350. On page `far` the new x and width are both counted from the right side
    // again: 400 - 50 - 80 = 270. Moving the usual place by the difference in x alone would give
    // 310.
    expect(words.at[0]).toBe(350)
    expect(words.gears).toMatchObject({
      position: { by: 'side', pages: { 1: [270, words.at[1]] } },
      size: { pages: { 1: [80, 34] } },
      color: { pages: { 1: '#FFB59E' } },
    })
  })

  it('equal parts share an item, and code finds its own controllers first', () => {
    const book = write({ Whole: bare(600, 100, {}, row({}, button('yes', '好'), button('no', '不'))), Key: button('', '', { controllers: { kind: 2 } }) })
    const [yes, no] = (book.items.get('Whole') as ComponentData).children
    // The two buttons differ only in name and words, which belong to the child and not to the
    // shared item.
    expect(no.item).toBe(yes.item)
    // The order matters here: `kind` has to come before the `button` controller that the kit adds.
    expect((book.items.get('Key') as ComponentData).controllers?.map(({ name }) => name)).toEqual(['kind', 'button'])
  })
})

describe('the build stops', () => {
  const controllers = { state: ['off', 'on'] }
  // Each row has a title, a function that makes the faulty box, and a piece of the expected
  // message. The box is made inside the `expect` callback, so an error thrown while making it
  // counts as well as one thrown while writing.
  it.each<[string, () => Box, string]>([
    ['an unknown icon', () => icon('no-such-thing'), 'Whole: unknown icon "no-such-thing"'],
    ['an unknown item', () => list('rows', 'Nowhere', { w: 9, h: 9 }), 'Whole/rows: unknown item "Nowhere"'],
    ['an unknown address', () => loader('picture', { url: 'Nowhere' }), 'Whole/picture: unknown item "Nowhere"'],
    ['an item of another package', () => use('cell', 'elsewhere/Cell'), 'Whole/cell: unknown item "elsewhere/Cell"'],
    ['an unknown controller', () => spot('a', 9, 9, { show: { stat: 'on' } }), 'no page "on" of a controller "stat"'],
    ['an unknown page', () => spot('a', 9, 9, { show: { state: 'one' } }), 'no page "one" of a controller "state"'],
    ['two children of one name', () => row({}, spot('a'), column({}, spot('a'))), 'Whole/a: there are two children'],
    ['a name that the client skips', () => spot('n12'), 'Whole/n12: the client skips'],
    ['a box outside its part', () => spot('a', 40, 20, { x: 500 }), 'Whole/a: lies outside its part (500, 0, 40 x 20)'],
    ['words that do not fit', () => text('words', '太长的一句话', { w: 100 }), '"太长的一句话" at size 22 does not fit into 100 x 34'],
    ['a label that does not fit', () => button('go', '出发去找钥匙', { w: 100 }), 'Whole/go/title'],
    ['lines that do not fit', () => text('words', '一二三四五六七八九十', { w: 66, h: 70 }), 'does not fit into 66 x 70'],
    [
      'two controllers for one thing',
      () => spot('a', 9, 9, { looks: { state: { on: { alpha: 0 } }, other: { 1: { turn: 9 } } } }),
      '"other" and "state" both change its look',
    ],
    ['a follower of nobody', () => spot('a', 9, 9, { follow: { b: 'left-right' } }), 'Whole/a: follows the unknown child "b"'],
    ['an unknown colour', () => text('words', '灯', { color: 'pink' }), 'unknown colour "pink"'],
  ])('at %s, and names file and place', (_, box, message) => {
    // The part around the box is 400 x 200, which is why x 500 lies outside. `other` exists for
    // the row in which two controllers change one look.
    expect(() => write({ Whole: bare(400, 200, { controllers: { ...controllers, other: 2 } }, box()) })).toThrow(message)
    // `toThrow` with a string looks for a part of the message, so the file is checked in a second
    // run with a new box.
    expect(() => write({ Whole: bare(400, 200, { controllers: { ...controllers, other: 2 } }, box()) })).toThrow('content/ui/Trial.ts')
  })

  it('at a movement of nobody', () => {
    const transitions = { t0: steps({ lamp: [[0, { alpha: 0 }]] }) }
    // The group is called `lamps` and the transition moves `lamp`: a name that is merely similar
    // must not be accepted.
    expect(() => write({ Whole: bare(9, 9, { transitions }, group('lamps', {}, check('tick', ''))) })).toThrow('transition "t0" moves the unknown child "lamp"')
  })
})
