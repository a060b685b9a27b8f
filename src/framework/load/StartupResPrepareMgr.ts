import { UIDefine } from '#common/define/UIDefine'
import { GlobalValue } from '#common/GlobalValue'
import { TaskQueueHelper } from '#common/TaskQueueHelper'
import { uiClasses } from '#framework/load/uiClasses'
import { centred } from '#framework/ui/centred'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { assets } from '#platform/engine/assets/assets'
import { BufferAsset } from '#platform/engine/assets/BufferAsset'
import type { Bundle } from '#platform/engine/assets/Bundle'
import type { RawTouch } from '#platform/engine/input'
import { Texture } from '#platform/engine/render/Texture'
import { fuiConfig } from '#platform/ui/config'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiMovieClip } from '#platform/ui/FuiMovieClip'
import { FuiPackage } from '#platform/ui/FuiPackage'
import { FuiRoot } from '#platform/ui/FuiRoot'

const COMMON_WEIGHT = 20
const BUNDLE_WEIGHT = 5

/** Loads the common package and the bundles that most screens need, before the first screen opens. */
export class StartupResPrepareMgr {
  static progressCallback: ((fraction: number) => void) | null = null
  static completeCallback: (() => void) | null = null
  /** Without the common package nothing can be shown; `startLoad` may be called again. */
  static failCallback: ((error: Error) => void) | null = null
  /** Loaded one after another, in this order. A missing one doesn't stop the start, because code that needs it asks again. */
  static readonly preloadBundles = ['itemIcon', 'skill', 'skinImg', 'bgImg', 'music', 'db', 'frameUi']

  static startLoad(): void {
    const queue = new TaskQueueHelper(
      () => StartupResPrepareMgr.completeCallback?.(),
      (fraction) => StartupResPrepareMgr.progressCallback?.(fraction),
    )
    queue.addTask(() => loadCommon(queue), 1, UIDefine.commui, COMMON_WEIGHT)
    StartupResPrepareMgr.preloadBundles.forEach((name, i) => {
      queue.addTask(() => assets.loadBundle(name, null, () => queue.finishTask(name)), i + 2, name, BUNDLE_WEIGHT)
    })
    queue.start()
  }

  /** Sets the classes from which all objects of the packages are made. */
  static initFui(): void {
    for (const [kind, type] of uiClasses.byKind) FuiPackage.bindKind(kind, type)
    for (const [item, type] of uiClasses.byItem) FuiUtil.setExtension(UIDefine.commui, item, type)
    fuiConfig.defaultButtonSound = FuiPackage.itemUrl(UIDefine.commui, 'buttonSound')
    FuiRoot.inst.node.on('touch-start', StartupResPrepareMgr.onGameStageClick)
  }

  /** A ripple under every finger, except in battles. */
  static onGameStageClick(touch: RawTouch): void {
    if (GlobalValue.isInBattle) return
    const ripple = FuiPackage.create<FuiComponent>(UIDefine.commui, 'MouseClickComp')
    if (!ripple) return
    ripple.touchable = false
    centred(ripple).setPosition(touch.x, FuiRoot.inst.height - touch.y)
    FuiRoot.inst.addChild(ripple)
    ripple.getChild<FuiMovieClip>('mc').playFrames(0, -1, 1, () => ripple.dispose())
  }
}

function loadCommon(queue: TaskQueueHelper): void {
  const fail = (error: Error) => {
    queue.dispose()
    StartupResPrepareMgr.failCallback?.(error)
  }
  assets.loadBundle(UIDefine.commui, null, (error, bundle) => {
    if (!bundle) {
      fail(error as Error)
      return
    }
    const progress = (finished: number, total: number) => queue.setProgress(UIDefine.commui, finished / total)
    bundle.loadDir('', progress, (loadError) => {
      // Missing sounds are tolerated. Without pictures dialogs would have neither background nor buttons.
      if (loadError) console.error(loadError)
      const hasPictures = bundle.list('', Texture).every(({ path }) => bundle.get(path, Texture))
      if (!hasPictures || !addPackage(bundle)) {
        fail(loadError ?? new Error(`bundle "${bundle.name}" holds no package`))
        return
      }
      StartupResPrepareMgr.initFui()
      queue.finishTask(UIDefine.commui)
    })
  })
}

function addPackage(bundle: Bundle): FuiPackage | null {
  const [file] = bundle.list('', BufferAsset)
  return file ? FuiPackage.add(bundle, file.path) : null
}
