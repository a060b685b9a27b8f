/*
 * Decides which of the registered dots may be seen, using a limit per area. Dots register and
 * unregister themselves and ask for an update when their content changes; these requests end in
 * one delayed evaluation, which hands the result back to each dot.
 */
import { Log } from '#common/Log'
import type { TimerId } from '#platform/engine/time'
import { timers } from '#platform/engine/time'
import { CommConfig } from '#tables/readers/CommConfig'
import type { RedDotTypeData } from '#tables/readers/RedDotConfig'
import type { RedDotCom } from '#widgets/marks/RedDotCom'

/** Changes that come shortly after one another are handled together. */
const UPDATE_DELAY_MS = 100
const TAG = '受优先级影响的红点'

interface Entry {
  dot: RedDotCom
  row: RedDotTypeData
}

interface DotState extends Entry {
  hasNews: boolean
  hasPlace: boolean
}

/** Limits the number of red dots: of those with a row of the table, each area of the screen shows only the most important ones. */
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
    // The old entry is dropped first, so a dot is never listed twice. A smaller priority number
    // comes first, and equal ones keep their order of registration.
    const entries = [...this.entriesWithout(dot, row), { dot, row }].sort((a, b) => a.row.priority - b.row.priority)
    this.areas.set(row.areaType, entries)
    Log.d(TAG, '+', row.desc)
    this.update()
  }

  unregister(dot: RedDotCom): void {
    // The area is read from the dot, so a dot must unregister before it takes another row.
    const row = dot.redDotTD
    if (!row) return
    this.areas.set(row.areaType, this.entriesWithout(dot, row))
    Log.d(TAG, '-', row.desc)
    this.update()
  }

  update(): void {
    // Restarting the timer means that the evaluation runs 100 ms after the last change.
    timers.clear(this.timer)
    this.timer = timers.once(() => this.evaluate(), UPDATE_DELAY_MS)
  }

  /** Logs why each dot is shown or hidden. */
  debug(): void {
    log(this.dotStates())
  }

  private entriesWithout(dot: RedDotCom, row: RedDotTypeData): Entry[] {
    return this.areas.get(row.areaType)?.filter((entry) => entry.dot !== dot) ?? []
  }

  private evaluate(): void {
    const dotStates = this.dotStates()
    // This setter only switches the dot's page. Changing its type instead would request another
    // update.
    for (const { dot, hasNews, hasPlace } of dotStates) dot.visibleByPriority = hasNews && hasPlace
    log(dotStates.filter((state) => state.hasPlace))
  }

  private dotStates(): DotState[] {
    return [...this.areas].flatMap(([area, entries]) => {
      let places = this.limits?.[area] ?? 0
      return entries.map((entry) => {
        const state = { ...entry, hasNews: (entry.dot.num ?? 0) > 0, hasPlace: places > 0 }
        // Only dots with news use up a place. With 2 places and news on the first, third and
        // fourth dot, the fourth gets none.
        if (state.hasNews) places--
        return state
      })
    })
  }
}

function log(dotStates: DotState[]): void {
  Log.group(TAG)
  for (const { row, hasNews, hasPlace } of dotStates) {
    const withNews = hasPlace ? '显示' : '超过数量限制'
    Log.d(row.id, row.desc, row.priority, hasNews ? withNews : '隐藏')
  }
  Log.groupEnd()
}
