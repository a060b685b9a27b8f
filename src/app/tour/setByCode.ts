/** What code has changed on the screen's objects: their pages, places, sizes and colours. What the package itself says never changes, so it is left out. */
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { FuiWindow } from '#platform/ui/FuiWindow'
import type { ComponentData, ObjectData } from '#platform/ui/format'
import type { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'

/** Their pages follow touches, loading and the length of texts. */
const PASSING_PAGES = /^(?:button|loadStatus|txtLen)$/
/** They move or glow all the time, or for a moment after a press. */
const RESTLESS = /^(?:halo|hand|beckon|bannerList|battleScene|comContainer|HeroIcon|dirArrow|speedUpAnim|clickMc|startCd|cdMc)$/
/** The theme's colours of bad news, on night and on paper. */
const REDS = ['#ffb59e', '#b9382a']
/** Texts have it unless the package says otherwise. */
const WHITE = '#ffffff'
const packageColors = new WeakMap<FuiTextField, string>()

interface PlaceInPackage {
  layout: ComponentData
  data: ObjectData | undefined
  isAnimated: boolean | undefined
}
const places = new WeakMap<FuiObject, PlaceInPackage>()

const layoutOf = (object: FuiObject | null | undefined): ComponentData | undefined => {
  const data = object?.packageItem?.fuiData
  return data?.kind === 'component' ? data : undefined
}

/** Like `state=open`, for pages other than the first one. */
export function pagesByCode(object: FuiObject): string[] {
  if (!(object instanceof FuiComponent)) return []
  return (layoutOf(object)?.controllers ?? []).flatMap(({ name, pages, start = 0 }) => {
    const controller = object.findController(name)
    const isNew = controller && controller.selectedIndex !== start && !PASSING_PAGES.test(name)
    return isNew ? `${name}=${pages[controller.selectedIndex]?.[1] || controller.selectedIndex}` : []
  })
}

/** Animations that code has started and that go on. */
export function motionsByCode(object: FuiObject): string[] {
  if (!(object instanceof FuiComponent)) return []
  return (layoutOf(object)?.transitions ?? []).flatMap(({ name, auto }) => (!auto && object.findTransition(name)?.playing ? `~${name}` : []))
}

/** Where an object stands and how it is scaled, turned, faded and scrolled. What code has added to a component has no place in the package, so its place is always told. */
export function placeByCode(object: FuiObject): string[] {
  const { parent, packageItem } = object
  const name = object.name || packageItem?.name
  if (!name || RESTLESS.test(name)) return []
  // Rows are placed by their list, and texts by their words.
  const layout = parent instanceof FuiList || object instanceof FuiTextField ? undefined : layoutOf(parent)
  const { data, isAnimated } = layout ? placeInPackage(object, layout, name) : {}
  const notes = [...(data && object.name && !isAnimated ? changesOf(object, data) : []), ...scrollOf(object)]
  if (layout && !data && (object.x || object.y || isScenery(object))) notes.push(placeOf(object))
  return notes.length > 0 ? [`<${[name, ...notes].join(' ')}>`] : []
}

/** Remembered, because every look at the screen asks for all of them. */
function placeInPackage(object: FuiObject, layout: ComponentData, name: string): PlaceInPackage {
  const known = places.get(object)
  if (known?.layout === layout) return known
  const place = {
    layout,
    data: layout.children.find((child) => (object.name ? child.name === name : child.item?.endsWith(name))),
    isAnimated: layout.transitions?.some(({ tracks }) => tracks.some(({ target }) => target?.split('/')[0] === name)),
  }
  places.set(object, place)
  return place
}

/** Nothing but pictures, which say nothing by themselves. */
const isScenery = (object: FuiObject) =>
  object instanceof FuiComponent && object.numChildren > 0 && object.children.every((child) => child instanceof FuiImage && !child.fuiGears)

function changesOf(object: FuiObject, { at, size, scale = [1, 1], turn = 0, alpha = 1, color, relations, gears = {} }: ObjectData): string[] {
  const { x, y, width, height } = object
  const isMoved = !relations && !gears.position && Math.hypot(x - at[0], y - at[1]) > 2
  const isResized = !relations && !gears.size && size && Math.hypot(width - size[0], height - size[1]) > 2
  return [
    isMoved ? placeOf(object) : '',
    isResized ? `${Math.round(width)}x${Math.round(height)}` : '',
    // Buttons shrink while they are pressed.
    !(object instanceof FuiButton) && Math.abs(object.scaleX - scale[0]) > 0.01 ? `scaled ${object.scaleX.toFixed(2)}` : '',
    !gears.look && Math.abs(object.rotation - turn) > 1 ? `turned ${Math.round(object.rotation)}` : '',
    !gears.look && Math.abs(object.alpha - alpha) > 0.05 ? `faded ${object.alpha.toFixed(1)}` : '',
    !relations && !gears.color && object.color.toHex() !== (color ?? WHITE).toLowerCase() ? object.color.toHex() : '',
  ].filter(Boolean)
}

const placeOf = ({ x, y }: FuiObject) => `at ${Math.round(x)},${Math.round(y)}`

function scrollOf(object: FuiObject): string[] {
  const pane = object instanceof FuiComponent ? object.scrollPane : null
  const [x, y] = [pane?.posX ?? 0, pane?.posY ?? 0].map(Math.round)
  return x || y ? [`scrolled ${x},${y}`] : []
}

/** Whether code keeps the player from using it, as it does while a request is under way. */
export function lockByCode(object: FuiObject): string {
  const isUsed = object instanceof FuiButton || object instanceof FuiList || object instanceof FuiWindow
  if (!isUsed || object.touchable || object.grayed) return ''
  const data = layoutOf(object.parent)?.children.find(({ name }) => name && name === object.name)
  return data?.touch === false ? '' : '[locked]'
}

/** The colour of a text. The package's own colours belong to pages. */
export function colorByCode(field: FuiTextField): string {
  const color = field.color.toHex()
  if (!packageColors.has(field)) packageColors.set(field, colorsInPackage(field))
  if (packageColors.get(field)!.includes(color)) return ''
  return REDS.includes(color) ? ' [red]' : ` ${color}`
}

/** What the package says about the text, and about the component whose title it may be. */
function colorsInPackage(field: FuiTextField): string {
  const layouts = [field, field.parent].map((object) => layoutOf(object?.parent)?.children.filter(({ name = '' }) => name === object?.name))
  return `${WHITE}${JSON.stringify(layouts).toLowerCase()}`
}

/** The colour that darkens a picture or tints it. */
export function tintOf(loader: ImageLoaderCom): string {
  const color = loader.findChild('box')?.color.toHex() ?? WHITE
  return color === WHITE ? '' : ` ${color}`
}
