/** What a player reads and sees, as lines of text that can be compared. */

import type { Tester } from '#app/testing'
import { colorByCode, lockByCode, motionsByCode, pagesByCode, placeByCode, tintOf } from '#app/tour/setByCode'
import { UIDefine } from '#common/define/UIDefine'
import { MyLayerMgr } from '#framework/ui/MyLayerMgr'
import type { Sprite } from '#platform/engine/render/Sprite'
import type { SceneNode } from '#platform/engine/SceneNode'
import { VideoPlayer } from '#platform/engine/widgets/VideoPlayer'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGauge } from '#platform/ui/FuiGauge'
import { FuiImage } from '#platform/ui/FuiImage'
import { FuiList } from '#platform/ui/FuiList'
import { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { Tagged, tagsOf } from '#platform/ui/text/Tagged'
import { FrameBox } from '#widgets/frames/FrameBox'
import { FingerTip } from '#widgets/marks/FingerTip'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'

export const LOBBY_WINDOW = `${UIDefine.HudMain}/HudMainUI`
/** Names of short messages, which go by themselves. */
export const TOASTS = /^commui\/BlackTips/
export const CHOSEN = '[on]'
const BARRED = '[barred]'
/** Surfaces and shadows, which say nothing. */
const SURFACE = /^(?:hud\.|(?:shade|button|disc|slip|glow|well|white|paper|toast|amount|cell|frame)\b|frame_)/
/** Of running clocks only the seconds change. */
const SECONDS = /^((?:\d+:)?\d\d):\d\d$/

/** The lines of every window, and of everything else above them, by its package item. */
export function readScreen(read: (top: SceneNode) => string[] = (top) => linesOf(top)): Map<string, string[]> {
  const { windowLayer, loaderLayer, gameMessageLayer, topBonusLayer } = MyLayerMgr.instance
  const windows = new Map<string, string[]>()
  for (const layer of [windowLayer, loaderLayer, gameMessageLayer, topBonusLayer]) {
    for (const child of layer.children) {
      const lines = read(child.node)
      if (lines.length === 0) continue
      let name = nameOf(child)
      while (windows.has(name)) name += "'"
      windows.set(name, lines)
    }
  }
  return windows
}

/** The same without pages and places, and with all of a row on one line. */
export const readWords = (): Map<string, string[]> => readScreen((top) => linesOf(top, describe, ({ words, cells }) => [[...words, ...cells].join(' · ')]))

function nameOf(object: FuiObject): string {
  const item = object.packageItem ?? (object instanceof FuiComponent ? object.children.find(({ packageItem }) => packageItem)?.packageItem : undefined)
  return item ? `${item.owner.name}/${item.name}` : object.constructor.name
}

/** Waits until two readings are equal, at most for a while, because some screens never rest. Returns the last one. */
export async function untilScreenRests(tester: Tester, stepMs: number, limitMs: number): Promise<Map<string, string[]>> {
  for (let waited = 0, before = ''; ; waited += stepMs) {
    await tester.wait(stepMs)
    const windows = readScreen()
    const now = JSON.stringify([...windows])
    if (now === before || waited + stepMs >= limitMs) return windows
    before = now
  }
}

/** What a button or a row of a list says itself, and the lines of its cells: the components in it that say several things. */
interface Row {
  words: string[]
  cells: string[]
}

/** A line for each button, each row of a list and each other text, from back to front. Cells have lines of their own below their row. */
function linesOf(top: SceneNode, tell = tellAll, tellRow = rowWithCells): string[] {
  const lines: string[] = []
  const walk = (node: SceneNode, outer: Row | undefined) => {
    if (!node.active || node.opacity === 0) return
    const object = node.owner as FuiObject | null
    const isObject = object?.node === node && !!object.root
    const isRow = isObject && (outer ? object instanceof FuiComponent : object instanceof FuiButton || object.parent instanceof FuiList)
    const row = isRow ? { words: [], cells: [] } : outer
    const said = isObject && tell(object)
    if (said) (row?.words ?? lines).push(said)
    for (const child of node.children) walk(child, row)
    if (!isRow) return
    const { words, cells } = row!
    if (outer) {
      if (words.length > 1) outer.cells.push(words.join(' · '))
      else outer.words.push(...words)
      outer.cells.push(...cells)
    } else if (words.length + cells.length > 0) lines.push(...tellRow(row!))
  }
  walk(top, undefined)
  return lines
}

function rowWithCells({ words, cells }: Row): string[] {
  const [first, ...others] = words.length > 0 ? [words.join(' · '), ...cells] : cells
  return [first, ...others.map((cell) => `  ${cell}`)]
}

const tellAll = (object: FuiObject) =>
  [describe(object), lockByCode(object), ...pagesByCode(object), ...motionsByCode(object), ...placeByCode(object), filmOf(object)].filter(Boolean).join(' ')

function describe(object: FuiObject): string {
  if (object instanceof FingerTip) return `finger at ${targetOf(object)}`
  if (object instanceof FuiTextField) return wordsOf(object)
  if (object instanceof AniDbSkin) return `(${[object.path, object.curretnAnimationName].filter(Boolean).join(' ')})`
  if (object instanceof ImageLoaderCom) return picture(object.source) + tintOf(object) + shareOf(object.sprite)
  if (object instanceof FrameBox) return `(${object.m_pUrl && `face ${nameIn(object.m_pUrl)} in `}frame ${object.fData?.id})`
  if (object instanceof FuiLoader) return picture(object.packageItem?.name ?? object.url)
  if (object instanceof FuiGauge) return `${Math.round(object.value)} of ${object.max}${object.grayed ? BARRED : ''}`
  if (object instanceof FuiButton) return `${object.selected ? CHOSEN : ''}${object.grayed ? BARRED : ''}`
  if (!(object instanceof FuiImage)) return object.grayed && !object.parent?.grayed ? BARRED : ''
  // Code can show and hide a picture that has a name. A gauge tells its own.
  const isSwitched = object.fuiGears || (object.name && !object.name.startsWith('$') && !(object.parent instanceof FuiGauge)) || isAlone(object)
  return (isSwitched ? picture(object.packageItem?.name ?? '') : '') + (object.fillAmount < 1 ? ` ${Math.round(100 * object.fillAmount)}%` : '')
}

/** Films lie above the canvas. */
function filmOf({ node }: FuiObject): string {
  const player = node.getComponent(VideoPlayer)
  return player ? `(film${player.isPlaying() ? '' : ' paused'})` : ''
}

/** Code shows and hides a named part that has nothing but a picture. */
const isAlone = ({ packageItem, parent }: FuiImage) => !!packageItem && !!parent?.name && parent.numChildren === 1

/** How full a ring is. */
function shareOf({ type, fillRange }: Sprite): string {
  const share = type === 'filled' ? Math.abs(fillRange) : 1
  return share < 1 ? ` ${Math.round(100 * share)}%` : ''
}

/** The finger lies over one of its neighbours, or belongs to its target. */
function targetOf(finger: FuiObject): string {
  const isBelow = ({ x, y, width, height }: FuiObject) => x <= finger.x && finger.x <= x + width && y <= finger.y && finger.y <= y + height
  const neighbours = finger.parent?.children.filter((one) => one !== finger && one.visible && one.name && isBelow(one)) ?? []
  return neighbours.at(-1)?.name ?? (finger.parent?.name || `${Math.round(finger.x)},${Math.round(finger.y)}`)
}

/** The lines leave out the seconds, so whether a clock runs is seen by reading it twice. */
export function clocksOf(top: SceneNode): string[] {
  if (!top.active || top.opacity === 0) return []
  const own = top.owner instanceof FuiTextField && SECONDS.test(top.owner.text) ? [top.owner.text] : []
  return [...own, ...top.children.flatMap(clocksOf)]
}

/** With the tags that are read. Before those that a player sees as letters stands a backslash. */
function withTags(text: string | Tagged): string {
  return text instanceof Tagged || String(Tagged.of(text)) !== text ? tagsOf(text) : text
}

function wordsOf(field: FuiTextField): string {
  const words = withTags(field.filledText)
  return words && `${words.replaceAll('\n', ' / ').replace(SECONDS, '$1:ss')}${colorByCode(field)}`
}

const nameIn = (path: string) => path.slice(Math.max(path.lastIndexOf('/'), path.lastIndexOf('=')) + 1)

/** By its name, without folder and size. */
function picture(path: string): string {
  const name = nameIn(path)
    .replace(/^kit\./, '')
    .replace(/^icon\./, '')
    .replace(/\.\d+$/, '')
  return name && !SURFACE.test(name) ? `(${name})` : ''
}
