/*
 * Turns the records of a preview into skins in layers and keeps them moving. `build` empties the
 * layers and starts the record of each one. After that `update` has to be called with the current
 * time, because waits, phase changes, inner loops and chains are checked there. Figures are placed
 * and then left alone, while an effect gets a state that `update` follows. A sequence has no
 * state: while it waits, it is a callback that runs its remaining steps.
 */
import { BundleDefine, RoleType } from '#common/define/Enums'
import type { PreviewLayer } from '#modules/Customize/preview/PreviewLayer'
import type { CustomizePreviewArgs, LayerName, PreviewConfig } from '#modules/Customize/preview/previewArgs'
import { layerRecords } from '#modules/Customize/preview/previewArgs'
import type { EffectTypeData } from '#tables/readers/EffectConfig'
import { EffectConfig } from '#tables/readers/EffectConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleSkinConfig } from '#tables/readers/RoleSkinConfig'

/** An effect that runs in a layer. */
export interface CustomizePreviewState {
  layer: PreviewLayer
  id?: CustomizePreviewArgs['id']
  startFx: EffectTypeData
  endFx?: EffectTypeData | null
  /** Suffix of the entry's own variant of the effect. */
  suffix?: string
  duration?: number[]
  /**
   * May be neither `startFx` nor `endFx`, once a chain has moved on through `nextId`.
   */
  curFx?: EffectTypeData
  /** ms at which the start or the end effect began. */
  startTime?: number
  isOver?: boolean
  /** It has jumped back in an inner loop, which never ends. */
  isLooping?: boolean
}

/**
 * Told of effects that have a sound id for that moment. The suffix is empty unless the effect
 * comes from a "customFx" record.
 */
export interface PreviewListener {
  started(effect: EffectTypeData, suffix: string): void
  ended(effect: EffectTypeData, suffix: string): void
}

/** What a preview shows. */
export interface PreviewSubject {
  config: PreviewConfig | null | undefined
  skinId: number
  suffix: string
}

/** A loop jumps back this long before its end, because otherwise the frame after it would be visible. */
const LOOP_MARGIN_MS = 25

/** A figure and effects in layers, with their phases, chains and sequences. Time passes only in `update`. */
export class CustomizePreview {
  private subject: PreviewSubject = { config: null, skinId: 0, suffix: '' }
  private states: CustomizePreviewState[] = []
  /** Sequences that are at a waiting step. */
  private waiting: { until: number; resume(): void }[] = []
  /**
   * Set by `build` and `update`, so both need times from the same clock.
   */
  private now = 0

  constructor(
    private readonly layers: Partial<Record<LayerName, PreviewLayer>>,
    private readonly listener: PreviewListener,
  ) {}

  /**
   * The waiting steps must go too, or an old sequence would go on and add its skins to the next
   * preview. The turns of the layers aren't reset.
   */
  clear(): void {
    this.waiting = []
    this.states = []
    for (const layer of Object.values(this.layers)) layer.clear()
  }

  build(subject: PreviewSubject, now: number): void {
    this.clear()
    this.subject = subject
    this.now = now
    for (const [name, record] of layerRecords(subject.config ?? {})) {
      const layer = this.layers[name]
      if (layer) this.updatePreviewWithArgs(record, layer)
    }
  }

  private updatePreviewWithArgs(record: CustomizePreviewArgs, layer: PreviewLayer): void {
    const turn = layer.nextTurn(record.ids?.length)
    if (record.type === 'role') this.showRole(record, layer, record.ids?.[turn] ?? this.subject.skinId)
    if (record.type === 'fx' || record.type === 'customFx') this.startEffect(record, layer, turn)
    if (record.type === 'remove') layer.remove(record.id)
    if (record.type === 'seq') this.runSteps(record, layer, 0)
  }

  private showRole({ id, x = 0, y = 0, angle = 0, anim, loop }: CustomizePreviewArgs, layer: PreviewLayer, skinId: number): void {
    // The shadow and the walk come from the subject's own skin, even when `ids` shows another one.
    const own = RoleSkinConfig.inst.getTypeData(this.subject.skinId)
    if (!own) return
    // The figure that walks in battles. The large one of the shop only stands.
    const path = RoleSkinConfig.inst.getTypeData(skinId, false)?.dbRes || String(skinId)
    // With the same path the held skin stays and is just placed and played again. Another path
    // replaces it, and a record without an id adds a further skin.
    const held = id === undefined ? undefined : layer.find(id)
    if (held && held.path !== path) layer.remove(id)
    const placed = held?.path === path ? held : layer.add(id, BundleDefine.DB_ASSETS, path, 'Armature')
    const shadow = !held && own.shadowEffectId && EffectConfig.inst.getTypeData(own.shadowEffectId)
    if (shadow && this.layers.shadow) this.begin({ layer: this.layers.shadow, startFx: shadow })
    const walk = RoleConfig.inst.getTypeData(own.roleID)?.type === RoleType.HUMAN ? 'run' : 'move'
    if (!placed) return
    placed.skin.setPosition(x, y)
    // Not `setAngle`: that turns the other way, and the figure would keep it when another screen uses it.
    placed.skin.rotation = angle
    placed.skin.play(anim ?? walk, loop === 0 ? 1 : -1)
  }

  private startEffect({ type, id, ids, endIds, duration }: CustomizePreviewArgs, layer: PreviewLayer, turn: number): void {
    const [startFx, endFx] = [ids?.[turn], endIds?.[turn]].map((effectId) => (effectId ? EffectConfig.inst.getTypeData(effectId) : undefined))
    // Undefined means that the record has no end effect. Null can come only from the table lookup,
    // and then the start effect doesn't run either.
    if (!startFx || endFx === null) return
    const replaced = id === undefined ? undefined : this.states.find((state) => state.id === id)
    // Otherwise the old state would go on driving the new skin, which has the same id.
    this.states = this.states.filter((state) => state !== replaced)
    this.begin({ layer, id, startFx, endFx, duration, suffix: type === 'customFx' ? this.subject.suffix : '' })
  }

  /**
   * Runs the steps up to the next wait and leaves the rest to `update`. A wait counts from the
   * frame that reaches it: if one of 100 ms is reached at 0 and noticed at 120, a second one right
   * after it lasts until 220.
   */
  private runSteps(sequence: CustomizePreviewArgs, layer: PreviewLayer, from: number): void {
    const steps = sequence.data ?? []
    for (let at = from; at < steps.length; at++) {
      if (steps[at].type === 'wait') {
        this.waiting.push({ until: this.now + (steps[at].time ?? 0), resume: () => this.runSteps(sequence, layer, at + 1) })
        return
      }
      this.updatePreviewWithArgs(steps[at], layer)
    }
    // A sequence without a waiting step would repeat for ever within one frame.
    if (sequence.loop && from > 0) this.runSteps(sequence, layer, 0)
  }

  private begin(state: CustomizePreviewState): void {
    this.states.push(state)
    this.playEffect(state, state.startFx)
  }

  private playEffect(state: CustomizePreviewState, effect: EffectTypeData): void {
    const { layer, curFx, id, suffix = '' } = state
    // Effects with the same bundle and url share a skin, and just the animation changes. Otherwise
    // a running effect empties its whole layer, not just its own id, before the new skin is added.
    if (curFx?.bundleName !== effect.bundleName || curFx?.url !== effect.url) {
      if (curFx) layer.clear()
      layer.remove(id)
      layer.add(id, effect.bundleName, effect.url + suffix, effect.armature)
    }
    layer.find(id)?.skin.play(effect.animation, effect.loop)
    // A chained effect normally keeps the old start time, so the length of a phase covers the
    // whole chain.
    if (effect === state.startFx || effect === state.endFx) state.startTime = this.now
    state.isOver = state.isLooping = false
    state.curFx = effect
    if (effect.customizeStartSoundId) this.listener.started(effect, suffix)
  }

  update(now: number): void {
    this.now = now
    const due = this.waiting.filter(({ until }) => until <= now)
    // Taken out before they resume, because a resumed sequence may push its next wait.
    if (due.length > 0) this.waiting = this.waiting.filter(({ until }) => until > now)
    for (const { resume } of due) resume()
    for (const state of this.states) if (!this.changePhase(state)) this.followSkin(state)
  }

  private changePhase(state: CustomizePreviewState): boolean {
    const { curFx, startFx, endFx, duration, startTime = 0 } = state
    const length = duration?.[curFx === endFx ? 1 : 0]
    if (!length || this.now <= startTime + length) return false
    // Without an end effect the start effect begins again after its length.
    this.playEffect(state, !endFx || curFx === endFx ? startFx : endFx)
    return true
  }

  private followSkin(state: CustomizePreviewState): void {
    const { curFx, suffix = '' } = state
    const skin = state.layer.find(state.id)?.skin
    if (!skin || !curFx) return
    // With [500, 1500] the skin jumps back to 500 once it has reached 1475.
    const [from = 0, to] = curFx.loopData ?? []
    if (to !== undefined && skin.currentTime() >= to - LOOP_MARGIN_MS) {
      skin.gotoAndPlayByTime(curFx.animation, from)
      state.isLooping = true
    }
    // A jump can make a skin count as complete, so a looping effect must not get past this line.
    // `isOver` keeps the same end from being reported again in later updates.
    if (state.isLooping || state.isOver || !skin.playComplete()) return
    state.isOver = true
    if (curFx.customizeEndSoundId) this.listener.ended(curFx, suffix)
    const next = curFx.nextId && EffectConfig.inst.getTypeData(curFx.nextId)
    if (next) this.playEffect(state, next)
  }
}
