/** How the player's roles look and sound: on the screen for customization, in the role book, in its films and after a new level. */
import { beforeAll, expect, it } from 'vitest'
import { enterLobby } from '#app/testing'
import { SameStart } from '#app/tour/SameStart'
import { sameEverywhere } from '#app/tour/sameEverywhere'
import type { Step } from '#app/tour/together/StepNotes'
import { StepNotes } from '#app/tour/together/StepNotes'
import { CustomizeType } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { DAY_SECONDS } from '#common/durations'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import { app } from '#platform/engine/App'
import type { SceneNode } from '#platform/engine/SceneNode'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { WebView } from '#platform/engine/widgets/WebView'
import type { DeviceFacts } from '#platform/ports'
import { NetworkType } from '#platform/ports'
import { FuiRoot } from '#platform/ui/FuiRoot'
import type { Sight } from '#platform/ui/sights'
import { sightsUnder } from '#platform/ui/sights'
import { grant, updateRole } from '#server/belongings'
import { listOf } from '#widgets/features/items/testing'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

/**
 * The pause between two looks at the screen, and so the precision of the times in a film. A figure
 * or sound that comes and goes between two looks leaves neither a + nor a -.
 */
const FRAME_MS = 100

/**
 * All cases share this one client, one after another. What must not pass from case to case is put
 * back at the start of the test at the end: the notes, the device facts, and whatever
 * start.renew() renews.
 */
let client: Awaited<ReturnType<typeof enterLobby>>
let start: SameStart
let facts: DeviceFacts
beforeAll(async () => {
  client = await enterLobby(await sameEverywhere('seasoned'))
  start = new SameStart(client)
  // A copy, because openFilm writes into client.ports.facts itself. A shallow one is enough, since
  // whole fields are replaced there.
  facts = { ...client.ports.facts }
})

/**
 * A function and not a constant: the client exists only after beforeAll, while the table of cases
 * is built as soon as the module loads.
 */
const game = () => client.server.game
const player = () => client.player

/** What moves on the screen, from back to front. The lobby has a figure too. */
function figuresIn(node: SceneNode): string[] {
  const { active, opacity, owner, children } = node
  // Returning here drops the whole subtree, so a figure below a hidden or fully transparent parent
  // does not count either. The last condition cuts off the lobby's main window in the same way.
  if (!active || opacity === 0 || owner === ModuleMgr.getOpenedModule(UIDefine.HudMain)?.mainWin) return []
  // Searches the source as JSON text, so it does not matter how deep the name lies in it. Only
  // lower-case letters right before the ending count: "films/intro.mp4" gives "intro.mp4". For a
  // node without a source JSON.stringify returns undefined, hence the fallback.
  const nameIn = (source: unknown) => /[a-z]+\.mp4/.exec(JSON.stringify(source) ?? '')?.[0]
  const film = nameIn(node.getComponent(VideoPlayer)?.source)
  const page = nameIn(node.getComponent(WebView)?.url)
  // A node that is no skin reports its own film and page first and then its children in their
  // order, which keeps the list sorted from back to front. A skin is a leaf here: nothing below it
  // is searched.
  if (!(owner instanceof AniDbSkin)) return [...(film ? [film] : []), ...(page ? [`${page} in a web page`] : []), ...children.flatMap(figuresIn)]
  // Rounded, so that a shift within the same pixel is no change. A skin at 12.4,0 gets " at 12,0",
  // and one at exactly 0,0 gets no place.
  const place = owner.x || owner.y ? ` at ${Math.round(owner.x)},${Math.round(owner.y)}` : ''
  // Animation and place are part of the text that gets compared. A skin that merely changes its
  // animation therefore shows up twice, once as ended under the old name and once as begun under
  // the new one.
  return owner.isValidate() ? [`${owner.path} ${owner.curretnAnimationName}${place}`] : []
}

/**
 * The text of all films of the running case. It goes into the record below the notes of the steps.
 */
let films = ''
/**
 * The last look of the previous film. It outlives the film, so whatever changed during the steps
 * in between appears at 0.0 s of the next one.
 */
let before: string[] = []
/** How many sounds had begun at the end of the last film. */
let heard = 0

/** Notes for this many seconds what begins (+) and ends (-) to move or to sound; beside the title, what was heard since the last film. */
const film = (title: string, seconds: number): Step => [
  title,
  async () => {
    const { audio } = client.ports
    // Sounds that began between two films may be over by now, so they come from the log and not
    // from what is playing. The click of buttons is dropped, or nearly every tap would add one.
    const meanwhile = audio.log.slice(heard).flatMap(({ clip }) => (clip === 'buttonSound' ? [] : `♪ ${clip}`))
    films += `${[title, ...meanwhile].join(' ')}\n`
    // Counts the waits and reads no clock. With 2 seconds there are 20 looks, stamped 0.0 to 1.9.
    for (let ms = 0; ms < seconds * 1000; ms += FRAME_MS) {
      const now = [...figuresIn(FuiRoot.inst.node), ...audio.playing.map(({ clip }) => `♪ ${clip}`)]
      // Ended ones come before those that began. Both directions are needed, as each call finds
      // only what its first list has in excess.
      const changes = [...lacking(before, now).map((one) => `- ${one}`), ...lacking(now, before).map((one) => `+ ${one}`)]
      // A look without changes writes nothing, so a title with no lines below it means that all
      // stayed as it was.
      if (changes.length > 0) films += `  ${(ms / 1000).toFixed(1)} s: ${changes.join(', ')}\n`
      before = now
      await client.tester.wait(FRAME_MS)
    }
    // Sounds that began during this film must not turn up again beside the title of the next one.
    heard = audio.log.length
  },
]

/** Those of `some` that `others` lack. */
function lacking(some: readonly string[], others: readonly string[]): string[] {
  // A copy, since the matches are taken out of it one by one.
  const left = [...others]
  // Each entry of the others cancels only one equal entry, so duplicates are counted: of two equal
  // sounds with one left, exactly one is reported. The splice both removes the match and, as its
  // result is an array and thus truthy, makes the condition false.
  return some.filter((one) => !left.includes(one) || !left.splice(left.indexOf(one), 1))
}

/** The last one that fits. */
function spotOf(fits: (sight: Sight) => boolean): [x: number, y: number] {
  // If nothing fits, the destructuring throws and the step fails, so wait for the thing before
  // asking for its spot.
  const { x, y } = sightsUnder(app.scene.root).filter(fits).at(-1)!
  const { width, height } = app.getCanvasSize()
  // Sights give their place as a share of the canvas, while taps take canvas units: 0.25 on a
  // width of 1000 becomes 250.
  return [x * width, y * height]
}

const tapWords = (words: string): Step => [
  `tap "${words}"`,
  async () => {
    await client.tester.reads(words)
    await client.tester.wait(400)
    // The spot is looked up after the pause, so a text that was still moving is tapped where it is
    // now. Part of a text is enough to match, and the last match wins.
    client.ports.input.tap(...spotOf(({ text }) => text.includes(words)))
  },
]
/** It closes only after a while. */
async function closePopup(): Promise<void> {
  await client.tester.wait(4000)
  // A fixed spot near the left edge, as no particular button is meant.
  client.ports.input.tap(8, 360)
}
/**
 * The index counts from 0. The list is looked up when the step runs, because its module has to be
 * open by then.
 */
const tapRow = (module: string, list: string, index: number) => client.tester.tapRow(listOf(module, list).children[index])
async function swipeSkins(distance: number): Promise<void> {
  const { ports, tester } = client
  // Takes the last skin outside the rightmost fifth of the screen. The x inside the filter is a
  // share of the width, the x on the left is in canvas units.
  const [x, y] = spotOf(({ path, x }) => path.at(-1) === 'RoleSkinItem' && x < 0.8)
  const finger = ports.input.press(x, y)
  // Ten small moves instead of one jump: a distance of -150 becomes steps of 15 to the left, 20 ms
  // apart, so the drag lasts about 200 ms. The sum of the tenths ends just below 1, so the tenth
  // move still takes place.
  for (let moved = 0.1; moved <= 1; moved += 0.1) {
    ports.input.move(finger, x + distance * moved, y)
    await tester.wait(20)
  }
  ports.input.release(finger)
}
const swipe = (distance: number): Step => [`swipe the skins by ${distance}`, () => swipeSkins(distance)]
const openFilm = (title: string, others: Partial<DeviceFacts>): Step => [
  `open a film in ${title}`,
  () => {
    // The changed facts stay for the following steps of the case. That is why the last film in the
    // app can pass an empty object and still run as an app.
    Object.assign(client.ports.facts, others)
    ModuleMgr.openModule(UIDefine.RoleSkillVideo, false, { roleID: 101, skillID: 1011 })
  },
]
/**
 * Indexing the enum with its value gives the name for the title, as in "open the looks: itemFx
 * 7220".
 */
const openLooks = (type: CustomizeType, id?: number): Step => [
  `open the looks: ${CustomizeType[type]} ${id ?? ''}`,
  () => ModuleMgr.openModule(UIDefine.Customize, false, { type, id }),
]
const openBook = (roleID: number, skinID?: number): Step => [
  `open the role book: ${skinID ?? roleID}`,
  () => ModuleMgr.openModule(UIDefine.RoleBook, false, { roleID, skinID }),
]

/**
 * The title counts from 1 and the index from 0, so tapRole(1) is noted as role 2.
 */
const tapRole = (index: number): Step => [`tap role ${index + 1} in the list`, () => tapRow(UIDefine.RoleBook, 'roleList', index)]

const daysPass = (title: string, days: number): Step => [
  title,
  async () => {
    // The clock wants milliseconds, while the game counts in seconds. The days are added to the
    // present time of the game, so two such steps in a case add up: 1 and then 3 days make 4.
    client.ports.clock.setWall((game().seconds + days * DAY_SECONDS) * 1000)
    await client.tester.wait(70_000)
  },
]

/**
 * The keys name both the test and its record, so renaming a case also means another file. A step
 * is either a pair of title and action or a bare string such as 'btnUse'. Their order matters, as
 * each builds on the screen its predecessor left.
 */
const cases: Record<string, Step[]> = {
  previews: [
    openLooks(CustomizeType.moveFx),
    film('footprints', 2),
    'honorTipTab',
    tapWords('碧水传音'),
    'btnGhost',
    'btnHuman',
    'hallwayFxTab',
    film('at the gate', 5),
    'reviveFxTab',
    film('revival', 5),
    tapWords('春风又绿'),
    film('another one', 4),
    'moneyBox/money',
    film('below the shop', 4),
    'MainWindow/btnClose',
    film('shown again', 4),
    'moveFxTab',
    film('still the ghost', 1),
    'reviveFxTab',
    film('revival once more', 4),
    'btnBack',
    film('closed', 1),
  ],
  'limited effects': [
    openLooks(CustomizeType.itemFx, 7220),
    'btnUse',
    [
      'its last seconds',
      async () => {
        const { endTime } = player().userInfo.haveCustomize[CustomizeType.itemFx][7220]
        // The end is kept in seconds. The clock goes to 3 s before it and the wait uses up one of
        // them, so the effect still runs when this step ends and runs out within the 15 s of the
        // next.
        client.ports.clock.setWall((endTime - 3) * 1000)
        await client.tester.wait(1000)
      },
    ],
    ['it ends', () => client.tester.wait(15_000)],
    'moveFxTab',
    'itemFxTab',
    'reviveFxTab',
    'btnRandom',
    'moveFxTab',
    'reviveFxTab',
    'stickerTab',
    tapWords('喝口茶'),
  ],
  'limited titles': [
    ['open the titles', () => ModuleMgr.openModule(UIDefine.TitleSetting)],
    tapWords('灯会常客'),
    'btnSet',
    daysPass('a day passes', 1),
    daysPass('its last day ends', 3),
  ],
  'role book': [
    openBook(101),
    film('her greeting', 3),
    openBook(105, 10502),
    film('another skin', 3),
    'btnDress',
    'btnBattle',
    'btnAttribute',
    tapRole(1),
    openBook(301),
    openBook(105),
    tapRole(1),
    openBook(112),
    openBook(105),
    ['a role for three days', () => grant(player(), { roleList: [{ id: 111, day: 3 }] }, game())],
    ['close the popup', closePopup],
    openBook(111),
    daysPass('her last day ends', 3),
    openBook(112),
  ],
  'strip of skins': [
    openBook(101),
    film('her first skin', 1),
    swipe(-150),
    film('the second one', 1),
    swipe(-150),
    film('there is no third', 1),
    swipe(300),
    film('the first one', 1),
    openBook(105),
    swipe(-150),
    swipe(-150),
    film('his third one', 1),
    swipe(-150),
    film('his first one', 1),
    [
      'swipe on, and close the book before he speaks',
      async () => {
        // All in one step, so that the pause before closing is the 400 ms set here. The film after
        // it shows whether a voice still starts.
        await swipeSkins(-150)
        await client.tester.wait(400)
        await client.tester.tap('btnClose')
      },
    ],
    film('closed', 1),
    openBook(105),
    film('opened again', 1),
    'btnClose',
    openBook(105),
    film('and once more', 1),
  ],
  experience: [openBook(105), 'roleSkinPanel/expCom', film('his own book', 3), openBook(102), 'roleSkinPanel/expCom', 'btnUse2', film('a general one', 1)],
  'effects of several roles': [
    openLooks(CustomizeType.moveFx),
    tapWords('踏浪而行'),
    'btnUse',
    'btnChangeRole',
    ['choose the second role', () => tapRow(UIDefine.ChangeRole, 'headList', 1)],
    'btnSkill',
    ['choose the third one', () => tapRow(UIDefine.ChangeRole, 'headList', 2)],
    'btnSkill',
    'btnSure',
    tapWords('踏浪而行'),
    'btnUse',
    tapWords('足印'),
    'btnUse',
    'hallwayFxTab',
    'btnBack',
    ['a new effect arrives', () => grant(player(), { customizeList: [{ customizeType: CustomizeType.hallwayFx, id: 7030 }] }, game())],
    'ItemGainUI/txtClose',
    openLooks(CustomizeType.moveFx),
  ],
  'new levels': [
    openBook(102),
    'btnStory',
    openBook(101),
    [
      'two new levels',
      () => {
        // Both levels arrive without a wait between them, so two popups are due at once. The films
        // that follow record them one after the other.
        updateRole(player(), 101, { level: 31, exp: 20 }, game())
        updateRole(player(), 102, { level: 13, exp: 0 }, game())
      },
    ],
    film('the first popup', 2),
    ['close it', closePopup],
    film('the second one', 5),
    ['close that too', closePopup],
    film('closed', 1),
    openBook(102),
  ],
  'skill film': [
    openBook(101),
    ['tap the first skill', () => tapRow(UIDefine.RoleBook, 'skillIconList', 0)],
    film('the film', 2),
    ['tap the second one', () => tapRow(UIDefine.RoleSkillVideo, 'skillList', 1)],
    film('it has none', 1),
    ['tap the first one', () => tapRow(UIDefine.RoleSkillVideo, 'skillList', 0)],
    film('the film again', 1),
    'closeBtn',
    film('closed', 2),
    openBook(301),
    ['tap the second skill of a ghost', () => tapRow(UIDefine.RoleBook, 'skillIconList', 1)],
    'closeBtn',
    openFilm('an iPhone’s browser', { os: 'ios' }),
    film('before the tap', 1),
    'btnPlayMovie',
    film('after the tap', 1),
    'closeBtn',
    openFilm('the app, without a local network', { isNative: true, networkType: () => NetworkType.WWAN }),
    film('before the first tap', 1),
    'btnPlayMovie',
    film('after the first tap', 1),
    'closeBtn',
    openFilm('the app, once more', {}),
    film('at once', 1),
  ],
}

it.each(Object.entries(cases))('%s', async (name, steps) => {
  films = ''
  // With an empty last look, the first film of a case lists everything that already moves as
  // begun.
  before = []
  // Undoes what openFilm changed in an earlier case, before the new start can read the facts.
  Object.assign(client.ports.facts, facts)
  await start.renew()
  // The tip about new rewards goes by itself.
  await client.tester.wait(8000)
  // Set after the wait, so that sounds of the fresh start do not appear beside the first title.
  heard = client.ports.audio.log.length
  const notes = await new StepNotes(client.tester).take(steps)
  await expect(`${notes}\n${films}`).toMatchFileSnapshot(`records/looks/${name}.txt`)
  // The splice empties both lists while reading them, so that errors are counted for the case they
  // belong to.
  expect([client.errors.splice(0), client.serverLog.splice(0)]).toEqual([[], []])
})
