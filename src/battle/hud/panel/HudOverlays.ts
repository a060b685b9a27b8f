import { createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import type { FindGhostBoyTips } from '#battle/hud/modes/altar/FindGhostBoyTips'
import type { BattleSkillPromptUI } from '#battle/hud/notices/novice/BattleSkillPromptUI'
import type { GameUIPanle } from '#battle/hud/panel/GameUIPanle'
import { Config } from '#common/Config'
import { GlobalValue } from '#common/GlobalValue'
import { centred, xCentredAt } from '#framework/ui/centred'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'

/** A hint of a tutorial or trial step. Fields of type `unknown` are switches: they are on if the record has the key, whatever its value. */
export interface GuideOverlay {
  /** The overlay's key, which is also its item unless it has a `type`. */
  name: string
  packName?: string
  /** Makes it the text item "CommTxtCom" + `type`. */
  type?: number | string
  desc?: string
  /** Replaces `desc` where there is a keyboard. */
  keyDesc?: string
  playTimes?: number
  /** Child names joined by "-", from the HUD root. */
  parent?: string
  /** If set, the content lies below the parent's other children. */
  addBg?: unknown
  /** Lifts the parent above its siblings. */
  uplayer?: unknown
  centerX?: unknown
  centerY?: unknown
  /** The screen's margin is added to `posX`. */
  left?: unknown
  /** Negative: from the parent's far edge. */
  posX?: number
  posY?: number
  /** ms until the hint disappears by itself. */
  delayTime?: number
}

type GuideView = FuiComponent & { setTxt?(text: string): void }

/** What lies over the HUD for a while: hints of the tutorial, the ghost boy's tips, the skill prompt and the cover of an inactive window. */
export class HudOverlays {
  private readonly m_pGuideUIDic = new Map<string, FuiComponent>()
  private m_pskillPromptUI: BattleSkillPromptUI | null = null
  private m_pFocusOutUI: FuiObject | null = null

  constructor(private readonly root: GameUIPanle) {}

  // --- hints

  createGuideUI(record: GuideOverlay): void {
    if (this.m_pGuideUIDic.has(record.name)) return
    const isText = 'type' in record
    const overlay = createBattleUi<GuideView>(isText ? `CommTxtCom${record.type}` : record.name, record.packName ?? 'guide')
    if (!overlay) return
    if (isText) overlay.setTxt?.(('keyDesc' in record && !Config.isPhone ? record.keyDesc : record.desc) ?? '')
    overlay.data = record
    overlay.name = record.name
    overlay.findTransition('t0')?.play(null, record.playTimes ?? 1)
    place(overlay, record, this.addToParent(overlay, record))
    this.m_pGuideUIDic.set(record.name, overlay)
    if (!('delayTime' in record)) return
    // The name may belong to a newer overlay by then.
    CombatApi.scope.once(() => {
      if (this.m_pGuideUIDic.get(record.name) === overlay) this.removeGuideUI(record)
    }, record.delayTime)
  }

  removeGuideUI({ name }: Pick<GuideOverlay, 'name'>): void {
    const overlay = this.m_pGuideUIDic.get(name)
    this.m_pGuideUIDic.delete(name)
    if (!overlay || overlay.isDisposed) return
    const leaving = overlay.findTransition('t1')
    if (leaving) leaving.play(() => overlay.dispose())
    else overlay.dispose()
  }

  removeAllGuideUI(): void {
    for (const name of this.m_pGuideUIDic.keys()) this.removeGuideUI({ name })
  }

  /** Returns the parent: the HUD root, unless the record's path leads to another component. */
  private addToParent(overlay: FuiObject, record: GuideOverlay): FuiComponent {
    const host = childAtPath(this.root, record.parent)
    if (!host) {
      this.root.addChild(overlay)
      return this.root
    }
    host.addChildAt(overlay, 'addBg' in record ? 0 : host.numChildren)
    if ('uplayer' in record) host.parent?.addChild(host)
    return host
  }

  // --- popups

  /** `times`: 1 to 3. Each tip is a new object, which removes itself. */
  findGhostBoyTips(times: number): void {
    const tips = createBattleUi<FindGhostBoyTips>('FindGhostBoyTips')
    if (!tips) return
    this.root.layout.popUp(tips)
    tips.setTimes(times)
  }

  detachSkillPrompt(): void {
    this.m_pskillPromptUI = this.root.findChild<BattleSkillPromptUI>('skillPromptUI')
    this.m_pskillPromptUI?.removeFromParent()
  }

  /** Shown once a battle. */
  showSkillPromptUI({ skillId, roleId }: { skillId: number; roleId: number }): void {
    const prompt = this.m_pskillPromptUI
    if (!prompt || prompt.isShowed) return
    this.root.addChild(prompt).setSkillInfo(skillId, roleId)
    this.root.layout.placeSkillPrompt(prompt)
  }

  // --- the window's focus

  onGameFocusOut(): void {
    if (Config.isPhone || GlobalValue.isInSettlement) return
    this.m_pFocusOutUI ??= createBattleUi('focusoutUI')
    if (this.m_pFocusOutUI) this.root.addChild(this.m_pFocusOutUI)
    this.onResize()
  }

  onGameFocusIn(): void {
    this.m_pFocusOutUI?.removeFromParent()
  }

  onResize(): void {
    const { width, height } = GlobalValue.getScreenSize()
    this.m_pFocusOutUI?.setSize(width, height)
  }

  /** The hints are children of the root and go with it. */
  dispose(): void {
    this.m_pFocusOutUI?.dispose()
    this.m_pskillPromptUI?.dispose()
    this.m_pFocusOutUI = this.m_pskillPromptUI = null
    this.m_pGuideUIDic.clear()
  }
}

/** `path`: child names joined by "-". */
export function childAtPath(root: FuiComponent, path: string | undefined): FuiComponent | undefined {
  let child: FuiObject | null = path ? root : null
  for (const name of path?.split('-') ?? []) child = child instanceof FuiComponent ? child.findChild(name) : null
  return child instanceof FuiComponent ? child : undefined
}

function place(overlay: FuiObject, record: GuideOverlay, parent: FuiObject): void {
  const along = (position: number, length: number) => (position < 0 ? length + position : position)
  const inset = 'left' in record ? GlobalValue.screenPaddingWidth : 0
  if ('centerX' in record && 'centerY' in record) centred(overlay)
  const { posX = 0, posY = 0 } = record
  if ('centerX' in record) overlay.x = xCentredAt(parent.width / 2, overlay)
  else if (record.posX !== undefined) overlay.x = along(posX, parent.width) + inset
  if ('centerY' in record) overlay.y = parent.height / 2
  else if (record.posY !== undefined) overlay.y = along(posY, parent.height)
  // The words of a lesson stay at their place when the window changes or a phone is unfolded.
  if ('centerX' in record) overlay.addRelation(parent, 'center-center')
  else if (posX < 0) overlay.addRelation(parent, 'left-right')
  if ('centerY' in record) overlay.addRelation(parent, 'middle-middle')
  else if (posY < 0) overlay.addRelation(parent, 'top-bottom')
}
