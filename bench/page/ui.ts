/*
 * Measures the user interface against counterparts made by hand in the drawing library: drawn
 * frames, built screens, a scrolled list, measured texts and touches. Loading the module registers
 * a small package named "bench", from which the pair functions later create their parts. To
 * rebuild a screen for the reference, `copierOf` walks our finished tree once and returns a
 * function that just creates library objects. `textureOf`, which the battle pairs use too, lets
 * both sides show the same part of the same picture.
 */
import { Container, Graphics, NineSliceSprite, Point, Rectangle, Sprite, Text, Texture } from 'pixi.js'
import type { SpriteFrame } from '#platform/engine/render/SpriteFrame'
import type { SceneNode } from '#platform/engine/SceneNode'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiImage } from '#platform/ui/FuiImage'
import type { FuiList } from '#platform/ui/FuiList'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiTextField } from '#platform/ui/FuiTextField'
import type { ObjectData } from '#platform/ui/format'
import { addTestPackage } from '#platform/ui/testing'
import type { Pair } from '../measure'
import type { Stages } from './Stages'

const FONT = { fontFamily: 'Noto Sans SC', fill: 'white' }
const ROW = { width: 600, height: 80 }
/**
 * Eight rows of 80 fill it exactly; `listByHand` relies on a whole number here when it counts its
 * rows.
 */
const VIEW = 640

/** Item cells with all their marks, 25 objects each. */
const cells = Array.from({ length: 20 }, (_, i): ObjectData => ({ is: 'component', item: 'ui://commui/ItemBox', at: [(i % 7) * 150, Math.floor(i / 7) * 150] }))

// Runs on loading, before any pair function asks for "bench". The cells stand seven to a row, so
// cell 8 is at 150, 150.
addTestPackage('bench', {
  Bag: { kind: 'component', size: [1280, 720], children: cells },
  Row: {
    kind: 'component',
    size: [ROW.width, ROW.height],
    children: [
      { is: 'graph', at: [0, 0], size: [ROW.width, ROW.height - 4], set: { fill: '#202b55' } },
      { is: 'text', name: 'title', at: [20, 20] },
    ],
  },
  Ranks: {
    kind: 'component',
    size: [ROW.width, VIEW],
    children: [{ is: 'list', name: 'list', at: [0, 0], size: [ROW.width, VIEW], scroll: { axis: 'y' }, set: { defaultItem: 'ui://bench/Row' } }],
  },
})

const create = (pkg: string, item: string) => FuiPackage.create(pkg, item) as FuiComponent

/** Children, and what loaders show. */
function objectsOn(node: SceneNode): FuiObject[] {
  // Stops at the first node with an owner on each branch and looks through nodes without one. The
  // result is the nearest objects below, not all of them; `everyObject` and `copierOf` go deeper
  // by calling it again for each object found.
  return node.children.flatMap((child) => (child.owner as FuiObject | null) ?? objectsOn(child))
}

function everyObject(object: FuiObject): FuiObject[] {
  return [object, ...objectsOn(object.node).flatMap(everyObject)]
}

/** The same part of the same page, for the bare library. */
export function textureOf({ texture, rect }: SpriteFrame): Texture {
  const [x, y, width, height] = [rect.x, rect.y, rect.width, rect.height].map((length) => length * texture.engScale)
  // The frame is in pixels of the source, hence the scaling above. Pixi keeps one source for each
  // picture, so textures cut from the same page share it and can be drawn in one batch.
  return new Texture({ source: Texture.from(texture.engSource as ImageBitmap).source, frame: new Rectangle(x, y, width, height) })
}

/** How to make the library's one object that shows the same. */
function faceOf(object: FuiObject): () => Container {
  const { width, height } = object
  if (object instanceof FuiTextField) {
    const { text, fontSize } = object
    return () => new Text({ text, style: { ...FONT, fontSize } })
  }
  // Whatever shows no text or picture itself becomes an empty container, so that its children keep
  // their parent and their place.
  if (!(object instanceof FuiImage) || !object.spriteFrame) return () => new Container()
  const texture = textureOf(object.spriteFrame)
  return object.spriteType === 'sliced' ? () => new NineSliceSprite({ texture, width, height }) : () => new Sprite({ texture, width, height })
}

/** Prepared before the measurement, so that the reference only creates objects. */
function copierOf(object: FuiObject): () => Container {
  const face = faceOf(object)
  const { fuiLeft, fuiTop, fuiShown } = object
  const children = objectsOn(object.node).map(copierOf)
  // Can be called again and again: each call creates a whole new tree, with the children in the
  // order of ours, from values read beforehand.
  return () => {
    const copy = face()
    copy.position.set(fuiLeft, fuiTop)
    copy.visible = fuiShown
    for (const child of children) copy.addChild(child())
    return copy
  }
}

function frame(stages: Stages): Pair {
  // An empty array adds nothing in `flatMap`, so texts, containers and images without a picture
  // drop out.
  const pictures = everyObject(create('bench', 'Bag')).flatMap((one) => (one instanceof FuiImage && one.spriteFrame) || [])
  const textures = pictures.map(textureOf)
  const images: FuiImage[] = []
  const sprites: Sprite[] = []
  for (let i = 0; i < 2000; i++) {
    // Fifty to a row: picture 120 stands in column 20 of row 2, at 500, 36.
    const [x, y] = [(i % 50) * 25, Math.floor(i / 50) * 18]
    const image = stages.ours.addChild(new FuiImage())
    image.spriteFrame = pictures[i % pictures.length]
    image.setSize(16, 16)
    image.setPosition(x, y)
    images.push(image)
    sprites.push(stages.theirs.addChild(new Sprite({ texture: textures[i % pictures.length], x, y, width: 16, height: 16 })))
  }
  let at = 0
  return {
    name: 'frame: 10 with 2,000 pictures of which 300 move, beside the drawing library alone',
    // A move here also keeps touches, relations and layout right.
    goal: 1.7,
    ours() {
      for (let n = 0; n < 10; n++, at++) {
        // Every sixth picture moves, up to number 1,794, so the moving ones are spread among those
        // that rest. The remainders keep them within 1280 by 720.
        for (let i = 0; i < 300; i++) images[i * 6].setPosition((at + i * 4) % 1280, (at + i) % 720)
        stages.drawOurs()
      }
    },
    theirs() {
      for (let n = 0; n < 10; n++, at++) {
        for (let i = 0; i < 300; i++) sprites[i * 6].position.set((at + i * 4) % 1280, (at + i) % 720)
        stages.drawTheirs()
      }
    },
    afterRun: () => stages.finish(),
  }
}

function building(what: string, pkg: string, item: string, goal: number): (stages: Stages) => Pair {
  return (stages) => {
    const sample = stages.ours.addChild(create(pkg, item))
    const copy = copierOf(sample)
    return {
      name: `screen: building ${what} of ${everyObject(sample).length} objects, beside creating the drawing library's own`,
      goal,
      ours: () => stages.ours.addChild(create(pkg, item)).ensureSize(),
      theirs: () => stages.theirs.addChild(copy()),
      // Each run adds one more screen to a stage, so the stages are emptied and not just finished.
      // The sample may go with them, because the copier has read all it needs.
      afterRun: () => stages.clear(),
    }
  }
}

const ROWS = 500
/** Each trip through the list has titles of its own, because texts that were drawn before cost less. */
const rowTitle = (index: number, trip: number) => `第 ${ROWS * trip + index + 1} 名`

/** A list written by hand for just this case: it has one row more than the view holds, and each row shows every ninth item. */
function listByHand(stage: Container): (position: number, trip: number) => void {
  const list = stage.addChild(new Container())
  list.mask = list.addChild(new Graphics().rect(0, 0, ROW.width, VIEW).fill())
  const content = list.addChild(new Container())
  const titles = Array.from({ length: VIEW / ROW.height + 1 }, () => {
    const row = content.addChild(new Container())
    row.addChild(new Graphics().rect(0, 0, ROW.width, ROW.height - 4).fill('#202b55'))
    // `addChild` returns the text, so the list holds titles, and a row is reached as its title's
    // parent. The resolution follows the stage's scale, to draw the letters as large as they
    // appear.
    return row.addChild(new Text({ x: 20, y: 20, resolution: stage.scale.x, style: { ...FONT, fontSize: 22 } }))
  })
  return (position, trip) => {
    content.y = -position
    const first = Math.floor(position / ROW.height)
    for (let index = first; index < first + titles.length; index++) {
      // The remainder ties an item to one of the nine rows. At position 100 the items 1 to 9 show,
      // and item 9 takes row 0, which item 0 has left. A step of one row thus changes one title,
      // and the other eight get the text they had.
      const title = titles[index % titles.length]
      title.text = rowTitle(index, trip)
      title.parent!.y = index * ROW.height
    }
  }
}

/** How far the list can be scrolled. */
const LENGTH = ROWS * ROW.height - VIEW

function scrolling(stages: Stages): Pair {
  const list = stages.ours.addChild(create('bench', 'Ranks')).getChild('list') as FuiList
  const rows = new Set<FuiObject>()
  const way = { ours: 0, theirs: 0 }
  list.itemRenderer = (index, row) => {
    // A set keeps each row object once, however often it is filled again, so its size is the
    // number of rows that were ever created.
    rows.add(row)
    // The trip is how often the whole length has been passed: 39,360 units, or 1,230 frames of 32.
    // `ours` raises `way` before it sets the scroll position, so titles filled by that scroll
    // belong to the new trip.
    row.text = rowTitle(index, Math.floor(way.ours / LENGTH))
  }
  list.setVirtual()
  list.numItems = ROWS
  // Between two rests the view shows parts of one row more.
  list.scrollPane!.posY = ROW.height / 2
  // Taken after the scroll by half a row, so that the ninth row counts as part of the first
  // screenful and not as one created later.
  const screenful = rows.size
  const scrollByHand = listByHand(stages.theirs)
  return {
    name: 'list: 20 frames of scrolling through 500 virtual rows, beside rows reused by hand in the drawing library',
    goal: 1.3,
    ours() {
      for (let i = 0; i < 20; i++) {
        way.ours += 32
        list.scrollPane!.posY = way.ours % LENGTH
        stages.drawOurs()
      }
    },
    theirs() {
      for (let i = 0; i < 20; i++) {
        way.theirs += 32
        scrollByHand(way.theirs % LENGTH, Math.floor(way.theirs / LENGTH))
        stages.drawTheirs()
      }
    },
    afterRun: () => stages.finish(),
    counts: [{ name: `list: rows created after the first screenful of ${screenful}`, goal: 0, read: () => rows.size - screenful }],
  }
}

function texts(stages: Stages): Pair {
  const fields = Array.from({ length: 100 }, () => stages.ours.addChild(new FuiTextField()))
  const labels = fields.map(() => stages.theirs.addChild(new Text({ style: { ...FONT, fontSize: 22 } })))
  // A field gets every hundredth text, and its number rises once in a thousand. Field 7 is given 7
  // ten times, then 8 ten times, so nine of ten writes repeat the text that is there.
  const words = Array.from({ length: 5000 }, (_, i) => `剩余 ${(i % 100) + Math.floor(i / 1000)} 秒`)
  const write = (into: { text: string; width: number }[]) =>
    words.reduce((sum, text, i) => {
      into[i % 100].text = text
      // Reading the width right after each write asks for a measurement every time, so neither
      // side can put it off until the last text.
      return sum + into[i % 100].width
    }, 0)
  return {
    name: "texts: 5,000 set and measured, 90 % equal, beside the drawing library's own",
    goal: 1,
    ours: () => write(fields),
    theirs: () => write(labels),
  }
}

function hitByHand(container: Container, point: Point, local: Point): boolean {
  if (!container.visible) return false
  // From last to first, because later children are drawn above earlier ones. The first hit ends
  // the walk, and a container itself is tested after all its children.
  for (let i = container.children.length - 1; i >= 0; i--) if (hitByHand(container.children[i], point, local)) return true
  return container instanceof Sprite && container.containsPoint(container.toLocal(point, undefined, local))
}

function touches(stages: Stages): Pair {
  const copy = stages.theirs.addChild(copierOf(stages.ours.addChild(create('bench', 'Bag')))())
  const points = Array.from({ length: 200 }, (_, i) => new Point((i * 37) % 1280, (i * 53) % 720))
  // `hitByHand` takes global points, so the stage's own scaling is applied beforehand and not
  // timed.
  const onCanvas = points.map((point) => stages.theirs.toGlobal(point))
  const local = new Point()
  return {
    name: "touches: 200 points on a screen of 500 objects, beside a walk through the drawing library's tree",
    goal: 1,
    ours() {
      // Our input counts y from the other edge, so 53 becomes 667.
      for (const { x, y } of points) stages.ours.input.hit(x, 720 - y)
    },
    theirs() {
      for (const point of onCanvas) hitByHand(copy, point, local)
    },
  }
}

export default [frame, building('a bag', 'bench', 'Bag', 3), building('the lobby', 'HudMain', 'HudMainUI', 5), scrolling, texts, touches]
