import { Log } from '#common/Log'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'
import type { RedDotTypeData } from '#tables/readers/RedDotConfig'
import type { RedDotCom } from '#widgets/marks/RedDotCom'

/** ms after the last change: a burst of news is looked at once. */
const SETTLE = 100
const TAG = '受优先级影响的红点'

interface Entry {
  dot: RedDotCom
  row: RedDotTypeData
}

interface Verdict extends Entry {
  hasNews: boolean
  hasPlace: boolean
}

/** Keeps the screen calm: of the dots that are bound to a row, each area shows only its most important ones. */
export class RedDotMgr {
  private static _inst: RedDotMgr | undefined

  static get inst(): RedDotMgr {
    RedDotMgr._inst ??= new RedDotMgr()
    return RedDotMgr._inst
  }

  static getInstance(): RedDotMgr {
    return RedDotMgr.inst
  }

  /** The dots by area, the most important first. */
  private readonly areas = new Map<number, Entry[]>()
  private readonly limits = CommConfig.inst.redDotLimit
  private timer: TimerId | undefined

  register(dot: RedDotCom): void {
    const row = dot.redDotTD
    if (!row) return
    const entries = [...this.others(dot, row), { dot, row }].sort((a, b) => a.row.priority - b.row.priority)
    this.areas.set(row.areaType, entries)
    Log.d(TAG, '+', row.desc)
    this.update()
  }

  unregister(dot: RedDotCom): void {
    const row = dot.redDotTD
    if (!row) return
    this.areas.set(row.areaType, this.others(dot, row))
    Log.d(TAG, '-', row.desc)
    this.update()
  }

  update(): void {
    timers.clear(this.timer)
    this.timer = timers.once(() => this.evaluate(), SETTLE)
  }

  /** Tells why each dot shows or not. */
  debug(): void {
    log(this.verdicts())
  }

  private others(dot: RedDotCom, row: RedDotTypeData): Entry[] {
    return this.areas.get(row.areaType)?.filter((entry) => entry.dot !== dot) ?? []
  }

  private evaluate(): void {
    const verdicts = this.verdicts()
    for (const { dot, hasNews, hasPlace } of verdicts) dot.visibleByPriority = hasNews && hasPlace
    log(verdicts.filter((verdict) => verdict.hasPlace))
  }

  private verdicts(): Verdict[] {
    return [...this.areas].flatMap(([area, entries]) => {
      let places = this.limits?.[area] ?? 0
      return entries.map((entry) => {
        const verdict = { ...entry, hasNews: (entry.dot.num ?? 0) > 0, hasPlace: places > 0 }
        if (verdict.hasNews) places--
        return verdict
      })
    })
  }
}

function log(verdicts: Verdict[]): void {
  Log.group(TAG)
  for (const { row, hasNews, hasPlace } of verdicts) {
    const withNews = hasPlace ? '显示' : '超过数量限制'
    Log.d(row.id, row.desc, row.priority, hasNews ? withNews : '隐藏')
  }
  Log.groupEnd()
}
