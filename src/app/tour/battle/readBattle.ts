/** What a battle and its results say, widget by widget. */

import type { TestBattle } from '#app/battles/testing'
import { readScreen } from '#app/tour/readScreen'
import { colorByCode, pagesByCode, placeByCode, tintOf } from '#app/tour/setByCode'
import { CombatApi } from '#battle/context/CombatApi'
import { EntityType } from '#battle/define/EntityType'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import { BattleCircleBarUI } from '#battle/hud/controls/bars/BattleCircleBarUI'
import type { GameMainUI } from '#battle/main/GameMainUI'
import { CofferBoxAniSkin } from '#battle/skins/CofferBoxAniSkin'
import { RoleType } from '#common/define/Enums'
import { ShaderDefine } from '#common/define/ShaderDefine'
import type { SceneNode } from '#platform/engine/SceneNode'
import { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiGauge } from '#platform/ui/FuiGauge'
import { FuiImage } from '#platform/ui/FuiImage'
import { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiTextField } from '#platform/ui/FuiTextField'
import { ImageLoaderCom } from '#widgets/pictures/ImageLoaderCom'
import { AniDbSkin } from '#widgets/skins/AniDbSkin'
import type { SceneSprite } from '#widgets/skins/SceneSprite'

const HUD = 'battleModule/UISkin'
const HUB = 'battleMiscUI'
/** It announces the rewards of daily tasks, which depend on the battles before. */
const REWARDS = 'TopLayerModule/MainUI'
/** They change by themselves or with daily tasks, or always look the same. */
const LEFT_OUT = /^(?:unameTxt|txtPing|txtTime|dieTxt|joystickUI|debugUI|signalUI|timeLab|likeLoader|__hpBar|cdProgress|txtTips|UiPassCheckIconMediator)$/
/** The clock's last digit. */
const LAST_SECONDS = 'redCom/mc'
const PAGES_LEFT_OUT = /\.(?:ctrlOperationMode|isFilled|spaceCtrl|element|gender|haveTitle|ctrlStyleColor|showWord)=|^PromptComp\.c1=|=(?:none|plain)$/
/** Places for something, which say nothing by themselves. */
const PLACE = /^(?:itembg\d|bg|bgTips|skillIconBg\d?|itemBg|greenCom|cdMc|startCd|effect|Bg|evaluateBg|modalLayer|ModalLayer)$/
/** The large map, the loading screen, and windows of a single component. */
const CROWDED = /^(?:container|MapSelectPosUI|UISkin|uiCom)$/
/** In battles they advance by themselves. */
export const WORK_BAR = /^(?:(?:Plain|Fast|Slow)Progress|bar|progressBar)$/
const RESULTS = /^(?:Evaluate|Settlement|DanUpdate)$/
/** Pictures whose names tell what they show. */
const PICTURE = /^kit\.(?:icon|brush)\.([^.]+)/
/** Effects that every figure has, and those that last only for a moment. */
const BRIEF_EFFECT = /^(?:shadow|pop_|glow_|ring_|burst_)/
/** Map units: what a hero can use is nearer. */
const NEAR = 130
const { CofferBox, KeyBox, ItemBox, SuperKeyBox, Door, Item, ELEMENT } = EntityType
const THINGS: number[] = [CofferBox, KeyBox, ItemBox, SuperKeyBox, Door, Item, ELEMENT]
const CRITTER = 301
const CLOCK = /(?:\d+:)?\d\d:\d\d$/
/** The last second of a countdown. */
const TENTHS = /^0\.\d$/
const COOLING = 'cooling down'
const PERCENT = /\d+%/
/** Lies over the sign of an element whose player is out. */
const CROSS = 'cross'

/** In the running battle, each widget counts as a window. */
export function readBattle({ window, client }: Partial<TestBattle> & Pick<TestBattle, 'client'>): Map<string, string[]> {
  const screen = readScreen((top) => linesOf(shownIn(top)))
  screen.delete(REWARDS)
  if (!screen.delete(HUD) || !window) return screen
  const loops = client.ports.audio.playing.filter(({ loop }) => loop).map(({ clip }) => clip)
  const town = [...heroesInSight(), ...thingsNearBy(), ...widgetsInTown(window)]
  return new Map([['town', town], ['sounds', loops], ...readWidgets(window), ...screen, ...aimsIn(window)])
}

/** Those of the HUD that say something. */
export function readWidgets({ panel }: GameMainUI, names = /^/): [string, string[]][] {
  const widgets = panel.children.flatMap((widget) => (nameOf(widget) === HUB ? partsOf(widget) : [[nameOf(widget), shownIn(widget.node)] as const]))
  return widgets.map(([name, nodes]): [string, string[]] => [name, linesOf(nodes)]).filter(([name, lines]) => names.test(name) && lines.length > 0)
}

/** Notices go by themselves. What has buttons waits for the player, so it counts as a widget of its own. */
function partsOf({ node }: FuiObject): (readonly [string, readonly SceneNode[]])[] {
  const children = shownIn(node)
  const panels = children.filter((child) => buttonsUnder(child) > 0)
  const named = panels.map((panel) => [nameOf(panel.owner as FuiObject), [panel]] as const)
  return [[HUB, children.filter((child) => !panels.includes(child))], ...named]
}

const isSeen = ({ displayComp }: CoreEntity) => !!displayComp?.content.node.activeInHierarchy && displayComp.content.alpha > 0

/** What the heroes in sight do, and what marks them. */
function heroesInSight(): string[] {
  const entities = CombatApi.creator.getEntityList().filter(isSeen)
  const heroes = entities.filter((entity) => entity.isRole())
  return heroes.map((hero) => {
    const marks = entities.filter((entity) => entity.effectComp?.source === hero).map(({ effectComp }) => effectComp!.typeData.url)
    const name = hero.roleType === RoleType.GHOST ? 'ghost' : CombatApi.battleProxy.getRoleInfo(hero.ownerBattleUserId)?.index
    const { content } = hero.displayComp
    return [name, content.curretnAnimationName, ...darkIf(content), ...marks.filter((mark) => !BRIEF_EFFECT.test(mark)).sort()].join(' · ')
  })
}

/** Who is down looks like a shadow to others. */
const darkIf = ({ materialVariant }: SceneSprite) => (materialVariant?.name === ShaderDefine.getShaderName(ShaderDefine.Shadow) ? ['dark'] : [])

/** How doors, boxes, lamps and the like look that stand beside the viewed hero. */
function thingsNearBy(): string[] {
  const { creator, viewEntity } = CombatApi
  const here = viewEntity?.positionComp
  if (!here) return []
  const entities = creator.getEntityList().filter(isSeen)
  const isNear = ({ positionComp: at }: CoreEntity) => !!at && Math.hypot(at.x - here.x, at.y - here.y) < NEAR
  const things = entities.filter((entity) => THINGS.includes(entity.type) && entity.subType !== CRITTER && isNear(entity))
  return things.map((thing) => {
    const { x, y } = thing.positionComp!
    const isMark = ({ type, effectComp, positionComp: at }: CoreEntity) => effectComp && !THINGS.includes(type) && at?.x === x && at.y === y
    const marks = entities.filter(isMark).map(({ effectComp }) => effectComp!.typeData.url)
    const { content } = thing.displayComp!
    const look = content instanceof AniDbSkin ? content.curretnAnimationName : ''
    return [thing.effectComp?.typeData.url || 'door', look, ...starsOn(content), ...marks].join(' · ')
  })
}

/** The arrows, circles and figures around the hero with which a player chooses a target. */
function aimsIn({ contentPane }: GameMainUI): [string, string[]][] {
  const lines = linesOf(shownIn(contentPane!.getChild('uiScaleLayer').node))
  return lines.length > 0 ? [['aims', lines]] : []
}

/** A coffer has one for each stage that has been opened. */
function starsOn(figure: SceneSprite): string[] {
  return figure instanceof CofferBoxAniSkin ? ['star1', 'star2', 'star3'].filter((name) => figure.getSlot(name)?.visible) : []
}

/** Bars and the like that stand over heroes and things. */
function widgetsInTown({ panel }: GameMainUI): string[] {
  const widgets = CombatApi.creator.getEntityList().flatMap(({ uiComp }) => uiComp?.skin ?? [])
  return widgets.filter(({ node }) => node.activeInHierarchy && !isUnder(node, panel.node)).flatMap(({ node }) => linesUnder(node))
}

function isUnder(node: SceneNode | null, top: SceneNode): boolean {
  return !!node && (node === top || isUnder(node.parent, top))
}

export const nameOf = ({ name, packageItem }: FuiObject) => name || packageItem?.name.replace(/^.*\./, '') || ''

const shownIn = (node: SceneNode) => (objectAt(node) === 'hidden' ? [] : node.children)

/** Equal lines are counted. */
function linesOf(nodes: readonly SceneNode[]): string[] {
  const counts = new Map<string, number>()
  for (const line of nodes.flatMap(linesUnder)) counts.set(line, (counts.get(line) ?? 0) + 1)
  return [...counts].map(([line, count]) => (count > 1 ? `${line} (${count})` : line))
}

/** A line for each component that draws something itself. If it has several buttons, its parts get lines of their own. */
function linesUnder(node: SceneNode): string[] {
  const object = objectAt(node)
  if (object === 'hidden') return []
  if (!object || !draws(object) || CROWDED.test(nameOf(object)) || buttonsUnder(node) > 1) return node.children.flatMap(linesUnder)
  const label = object instanceof FuiComponent && !(object instanceof ImageLoaderCom) && !PLACE.test(nameOf(object)) ? [nameOf(object)] : []
  return [[...label, ...wordsUnder(node)].filter(Boolean).join(' · ')].filter(Boolean)
}

function buttonsUnder(node: SceneNode): number {
  return node.children.reduce(
    (sum, child) => (objectAt(child) === 'hidden' ? sum : sum + buttonsUnder(child) + Number(objectAt(child) instanceof FuiButton)),
    0,
  )
}

function wordsUnder(node: SceneNode): string[] {
  const object = objectAt(node)
  return object === 'hidden' ? [] : [...(object ? wordsOf(object).filter(Boolean) : []), ...node.children.flatMap(wordsUnder)]
}

function objectAt(node: SceneNode): FuiObject | 'hidden' | undefined {
  if (!node.active || node.opacity === 0) return 'hidden'
  const object = node.owner as FuiObject | null
  if (object?.node !== node || !object.root) return undefined
  return LEFT_OUT.test(object.name) || `${object.parent?.name}/${object.name}` === LAST_SECONDS ? 'hidden' : object
}

function draws(object: FuiObject): boolean {
  const isDrawn = (one: FuiObject) => (one instanceof FuiImage || one instanceof FuiTextField || one instanceof FuiLoader) && one.node.active
  return isDrawn(object) || object instanceof ImageLoaderCom || (object instanceof FuiComponent && object.children.some(isDrawn))
}

function wordsOf(object: FuiObject): string[] {
  if (object instanceof FuiTextField) return [object.name === 'cdTxt' ? COOLING : plain(String(object.filledText)) + colorByCode(object)]
  if (object instanceof ImageLoaderCom) return [object.source && `(${object.source.replace(/^.*\//, '')})${tintOf(object)}`]
  if (object instanceof FuiLoader) return [object.url && `(${object.url.replace(/^.*\//, '')})`]
  if (object instanceof FuiImage) return [pictureOf(object)]
  if (!(object instanceof FuiComponent)) return []
  const gauge = object instanceof FuiGauge && !isWorkBar(object) ? `${Math.round(object.value)} of ${object.max}` : ''
  const ring = object instanceof BattleCircleBarUI ? `ring ${25 * Math.round(4 * object.value)}%` : ''
  return [object.name === CROSS ? '×' : '', object.grayed ? 'barred' : '', gauge, ring, ...pagesOf(object), ...placeByCode(object)]
}

/** Those of results stand still. */
const isWorkBar = (object: FuiObject) => WORK_BAR.test(nameOf(object)) && !RESULTS.test(object.parent?.packageItem?.owner.name ?? '')

function plain(text: string): string {
  return text.replaceAll('\n', ' / ').replace(CLOCK, 'a clock').replace(PERCENT, '%').replace(TENTHS, COOLING)
}

/** Code draws pictures without a package item, such as those of statuses and the ring around them. */
function pictureOf({ packageItem, spriteFrame, fuiGears }: FuiImage): string {
  if (packageItem) return PICTURE.exec(fuiGears ? packageItem.name : '')?.[1] ?? ''
  return spriteFrame?.name && spriteFrame.name !== 'mask' ? `(${spriteFrame.name})` : ''
}

/** Pages stand for pictures and colours, whose names say less. */
function pagesOf(component: FuiComponent): string[] {
  const pages = pagesByCode(component).filter((page) => !PAGES_LEFT_OUT.test(`${component.packageItem?.name}.${page}`))
  return component instanceof FuiButton && component.selected ? ['on', ...pages] : pages
}
