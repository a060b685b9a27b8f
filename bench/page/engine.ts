/*
 * Measures the engine's nodes, tweens and skeletons, mostly against the drawing library's
 * containers doing the same work. Each pair function builds what lasts on the stages first and
 * returns closures over it, so this set-up stays outside `ours` and `theirs`. Counters and elapsed
 * times live in those closures and run on from one run to the next. The armatures are the
 * exception: both sides are our own frames, and they differ by extra steps of the clock.
 */
import { Container, Point } from 'pixi.js'
import { Texture } from '#platform/engine/render/Texture'
import { SceneNode } from '#platform/engine/SceneNode'
import { tween } from '#platform/engine/tween'
import { ArmatureDisplay } from '#platform/skeleton/ArmatureDisplay'
import { AtlasAsset } from '#platform/skeleton/AtlasAsset'
import type { ArmatureFile } from '#platform/skeleton/data'
import { SkeletonAsset } from '#platform/skeleton/SkeletonAsset'
import { worldClock } from '#platform/skeleton/worldClock'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { Pair } from '../measure'
import type { Stages } from './Stages'
import { FRAME } from './Stages'

/** A layer that is removed when the stage is cleared. */
function layerOf(stages: Stages): SceneNode {
  return stages.ours.addChild(new FuiComponent()).node
}

function addNode(parent: SceneNode): SceneNode {
  const node = new SceneNode()
  parent.addChild(node)
  return node
}

function addBoth(stages: Stages, count: number): [SceneNode[], Container[]] {
  const layer = layerOf(stages)
  return [Array.from({ length: count }, () => addNode(layer)), Array.from({ length: count }, () => stages.theirs.addChild(new Container()))]
}

function setters(stages: Stages): Pair {
  const [nodes, containers] = addBoth(stages, 2000)
  // Runs on over both sides and all runs and is not reset, so a node gets another x than at its
  // last move. A setter that skips equal values would gain nothing by it.
  let at = 0
  return {
    name: "nodes: 2,000 moved ten times, beside the drawing library's containers",
    // The goal allows more, because a node stores the place in addition to what the reference does.
    goal: 2.5,
    ours() {
      for (let i = 0; i < 10; i++, at++) for (const node of nodes) node.setPosition(at, i)
    },
    theirs() {
      for (let i = 0; i < 10; i++, at++) for (const container of containers) container.position.set(at, i)
    },
  }
}

function building(stages: Stages): Pair {
  const layer = layerOf(stages)
  return {
    name: "nodes: 1,000 built and destroyed, beside the drawing library's containers",
    goal: 2,
    ours() {
      // One top, 100 cells and nine leaves in each make 1,001 nodes. They go again within the same
      // run, so runs do not pile up on the layer.
      const top = addNode(layer)
      for (let i = 0; i < 100; i++) {
        const cell = addNode(top)
        for (let k = 0; k < 9; k++) addNode(cell).setPosition(i, k)
      }
      top.destroy()
    },
    theirs() {
      const top = stages.theirs.addChild(new Container())
      for (let i = 0; i < 100; i++) {
        const cell = top.addChild(new Container())
        for (let k = 0; k < 9; k++) cell.addChild(new Container()).position.set(i, k)
      }
      // Without `children`, Pixi would destroy the top alone and merely detach the cells.
      top.destroy({ children: true })
    },
  }
}

function toWorld(stages: Stages): Pair {
  const [top, otherTop] = [layerOf(stages), stages.theirs.addChild(new Container())]
  let [node, container] = [top, otherTop]
  // Each level hangs in the one before and is turned by 5 against it. After the loop both
  // variables hold the deepest of the eight, whose turn adds up to 40.
  for (let depth = 0; depth < 8; depth++) {
    node = addNode(node)
    node.angle = 5
    container = container.addChild(new Container({ angle: 5 }))
  }
  const point = new Point()
  return {
    name: "nodes: 10,000 points through 8 parents that move after every tenth, beside the drawing library's toGlobal",
    goal: 1,
    ours() {
      for (let i = 0; i < 10_000; i++) {
        // Points 0 to 9 see the top at 0, points 10 to 19 at 1. So one look-up in ten follows a
        // move of the outermost parent, and the other nine find the chain unchanged.
        top.x = Math.floor(i / 10)
        node.toWorld(i, 1, point)
      }
    },
    theirs() {
      for (let i = 0; i < 10_000; i++) {
        otherTop.x = Math.floor(i / 10)
        // One point is both input and output. Pixi reads both coordinates before it writes the
        // result, so this works and needs no new object.
        container.toGlobal(point.set(i, 1), point)
      }
    },
  }
}

function tweens(stages: Stages): Pair {
  const SECONDS = 600
  const [nodes, containers] = addBoth(stages, 1000)
  for (const node of nodes) tween(node).to(SECONDS, { x: 1000, opacity: 0 }, { easing: 'quadOut' }).start()
  const moves = containers.map((target) => ({ target, elapsed: 0 }))
  return {
    name: 'tweens: 10 frames with 1,000 of place and opacity, beside a loop written for just that',
    // The goal allows more, because tweens write fields that they only know by name.
    goal: 3,
    ours() {
      for (let i = 0; i < 10; i++) stages.drawOurs()
    },
    theirs() {
      for (let i = 0; i < 10; i++) {
        for (const move of moves) {
          move.elapsed += FRAME
          // The same curve as `quadOut`, t * (2 - t). Halfway, at 300 seconds, the share is 0.75,
          // so x is 750 and alpha 0.25. Beyond 600 seconds it would fall again, so the runs
          // together must stay below that.
          const share = (move.elapsed / SECONDS) * (2 - move.elapsed / SECONDS)
          move.target.x = 1000 * share
          move.target.alpha = 1 - share
        }
        stages.drawTheirs()
      }
    },
    afterRun: () => stages.finish(),
  }
}

/** Twenty limbs in a row, all of which swing. */
function snake(): ArmatureFile {
  const names = Array.from({ length: 20 }, (_, i) => `limb${i}`)
  // The keys are 0, 15 and 0 at frames 0, 15 and 30, because 30 % 30 is 0. The swing thus ends
  // where it began and can repeat without a jump.
  const rot = [0, 15, 30].map((frame): [number, number, string] => [frame, frame % 30, 'sineInOut'])
  return {
    bones: names.map((name, i) => [name, names[i - 1] ?? null, 8, 0, 0]),
    slots: names.map((name) => ({ name, bone: name, displays: [{ image: 'limb' }] })),
    animations: { swing: { frames: 30, bones: Object.fromEntries(names.map((name) => [name, { rot }])) } },
  }
}

function armatures(stages: Stages): Pair {
  const layer = layerOf(stages)
  const skeletonAsset = new SkeletonAsset({ fps: 30, armatures: { snake: snake() } })
  const atlasAsset = new AtlasAsset(new Texture(8, 8, new ImageData(8, 8)), { limb: [0, 0, 8, 8] })
  for (let i = 0; i < 40; i++) {
    const display = Object.assign(addNode(layer).addComponent(ArmatureDisplay), { skeletonAsset, atlasAsset })
    display.node.setPosition(i * 30, -300)
    display.buildArmature('snake', display.node)
    display.armature()?.animation.play('swing')
  }
  // Both sides draw the same 40 skeletons, so the ratio shows what 100 more clock steps in a run
  // add to ten frames.
  const frames = (extraSteps: number) => {
    for (let i = 0; i < 10; i++) {
      for (let step = 0; step < extraSteps; step++) worldClock.advanceTime(FRAME)
      stages.drawOurs()
    }
  }
  return {
    name: 'armatures: 10 frames of 40 with ten extra steps of the clock each, beside the same frames without',
    goal: 1.3,
    ours: () => frames(10),
    theirs: () => frames(0),
    afterRun: () => stages.finish(),
  }
}

export default [setters, building, toWorld, tweens, armatures]
