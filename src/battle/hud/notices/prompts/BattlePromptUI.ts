/*
 * Keeps a sorted queue of battle prompts and shows its first entries in a fixed set of lines.
 * `addInfo` filters a prompt by mode and viewer, then renews or appends an entry. Each change of
 * the queue ends in `updateListSize`, which deals the entries out to the lines again.
 * `OnEcsUpdate` advances the countdowns and drops expired entries, and a change of viewer filters
 * the queue once more.
 */
import { BattlePromptInfo } from '#battle/comps/BattlePromptInfo'
import { bindToBattleChild, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hudBus } from '#battle/context/player'
import { BattleEvent } from '#battle/define/BattleEvent'
import { CombatDefine } from '#battle/define/CombatDefine'
import type { Id } from '#battle/define/snapshot'
import { BaseBattleUI } from '#battle/hud/BaseBattleUI'
import type { BattlePromptComp } from '#battle/hud/notices/prompts/BattlePromptComp'
import type { PromptValues } from '#battle/hud/notices/prompts/replaceStr'
import { replaceStr } from '#battle/hud/notices/prompts/replaceStr'
import { passedTime } from '#common/BattleTime'
import { RoleType } from '#common/define/Enums'
import { TypeDefine } from '#common/define/TypeDefine'
import { GlobalValue } from '#common/GlobalValue'
import { Tagged } from '#platform/ui/text/Tagged'
import type { BattlePromptTypeData } from '#tables/readers/BattlePromptConfig'
import { BattlePromptConfig } from '#tables/readers/BattlePromptConfig'
import { CommConfig } from '#tables/readers/CommConfig'

/** Who sees a prompt, by its `showType`. 0 isn't listed: only the player whom the prompt is about. */
const ROLE_TYPES: Record<number, RoleType | undefined> = { 1: RoleType.HUMAN, 2: RoleType.GHOST }
/**
 * Includes the entries that wait without a line.
 */
const MAX_ENTRIES = 32

/** A short list of what has just happened and of what is going on. */
export class BattlePromptUI extends BaseBattleUI {
  /** The entries in the order in which they are shown; those beyond the lines wait. */
  private readonly m_pDataArr: BattlePromptInfo[] = []
  private readonly lines: BattlePromptComp[] = []

  override onConstruct(): void {
    super.onConstruct()
    for (let i = 0; i < CommConfig.inst.battlePromptDispLimit; i++) {
      const line = createBattleUi<BattlePromptComp>('PromptComp')
      // `lines` can therefore be shorter than the configured limit.
      if (!line) continue
      this.addChild(line).y = i * line.height
      this.lines.push(line)
    }
    this.updateListSize()
    CombatApi.scope.listen(hudBus(), BattleEvent.VIEWER_CHANGED, this.keepForViewer, this)
  }

  addInfo(id: number, userId: Id | null = null, exData: object | null = null): void {
    const { mode, battleType } = CombatApi.battleProxy
    const row = BattlePromptConfig.inst.getTypeData(id, false)
    const values: PromptValues | null = exData
    // A refused prompt isn't stored, so it doesn't turn up later when the viewer changes to
    // somebody whom it would fit.
    if (GlobalValue.isInSettlement || !row?.checkShowByMode(mode) || !isForViewer(row, userId, values?.heroUid)) return
    const template = (battleType === TypeDefine.BATTLE_TYPE_BATTLE_GROUND && row.battleGroundDesc) || row.showDesc
    // A row with `isOnlyOne` reuses its present entry: the text and the start time are renewed,
    // and no second line is taken.
    const entry = (row.isOnlyOne && this.getInfo(id)) || this.append(row)
    Object.assign(entry, { userId, exData, startTime: passedTime(), desc: replaceStr(template, values) })
    // Without a `totalTime` the duration isn't touched, so a reused entry keeps the one it had.
    if (values?.totalTime !== undefined) entry.times = values.totalTime
    this.sort()
  }

  /** For testers: shows a prompt to everybody, without values. */
  addTestInfo(id: number = CombatDefine.PROMPT_TYPE_BE_SKILL, text = ''): void {
    const row = BattlePromptConfig.inst.getTypeData(id, false)
    if (!row) return
    this.append(row).desc = Tagged.of(text || row.showDesc)
    this.sort()
  }

  getInfo(id: number): BattlePromptInfo | null {
    // `lastIndex` gives -1 if no entry fits; the array has nothing at -1, which becomes null.
    return this.m_pDataArr[this.lastIndex((entry) => entry.id === id)] ?? null
  }

  /**
   * If several entries share the id, only the last one goes.
   */
  removeInfo(id: number): void {
    this.removeAt(this.lastIndex((entry) => entry.id === id))
  }

  clearAll(): void {
    this.m_pDataArr.length = 0
    this.updateListSize()
  }

  updateUI(): void {
    for (let i = 0; i < this.lines.length; i++) this.lines[i].OnUpdate()
  }

  /** At most one entry is removed in a tick. */
  override OnEcsUpdate(): void {
    this.updateUI()
    // Of several expired entries, the one furthest down goes first.
    this.removeAt(this.lastIndex(hasExpired))
  }

  /** If the list is full, the last entry that would expire by itself is removed. */
  private append(typeData: BattlePromptTypeData): BattlePromptInfo {
    const entries = this.m_pDataArr
    // If no entry expires by itself, the index is -1 and `splice(-1, 1)` takes the last entry, so
    // the list stays within its limit in either case.
    if (entries.length >= MAX_ENTRIES) entries.splice(this.lastIndex(expiresByItself), 1)
    const entry = Object.assign(new BattlePromptInfo(), { id: typeData.id, typeData, startTime: passedTime() })
    entries.push(entry)
    return entry
  }

  /** The player follows another hero now, and reads no longer what was for the last one alone. */
  private keepForViewer(): void {
    const entries = this.m_pDataArr
    // Runs backwards, because a splice shifts only the entries behind it, and those have been
    // checked already.
    for (let i = entries.length - 1; i >= 0; i--) {
      const { typeData, userId, exData } = entries[i]
      if (!isForViewer(typeData, userId, (exData as PromptValues | null)?.heroUid)) entries.splice(i, 1)
    }
    // The splices don't touch the lines; this call also deals them out again.
    this.sort()
  }

  /**
   * Searches from the end and gives -1 if nothing passes, which `removeAt` ignores.
   */
  private lastIndex(test: (entry: BattlePromptInfo) => boolean): number {
    let index = this.m_pDataArr.length - 1
    while (index >= 0 && !test(this.m_pDataArr[index])) index--
    return index
  }

  private removeAt(index: number): void {
    if (index < 0) return
    this.m_pDataArr.splice(index, 1)
    this.updateListSize()
  }

  private sort(): void {
    // Ascending by `num`. The sort is stable, so entries with equal numbers stay in their order of
    // arrival.
    this.m_pDataArr.sort((a, b) => a.num - b.num)
    this.updateListSize()
  }

  updateListSize(): void {
    // Lines beyond the last entry get null and hide. `setData` runs even for entries that haven't
    // moved, so a blink in progress starts afresh, with the count kept in its entry.
    for (const [i, line] of this.lines.entries()) line.setData(this.m_pDataArr[i] ?? null)
    this.height = this.lines.reduce((sum, line) => sum + (line.info ? line.height : 0), 0)
  }
}

function expiresByItself({ times }: BattlePromptInfo): boolean {
  return times > 0
}

/**
 * With 0 an entry never expires. One that started at 10000 with `times` 3000 is still valid at
 * 13000 and has expired at 13001.
 */
function hasExpired({ times, startTime }: BattlePromptInfo): boolean {
  return times !== 0 && startTime + times < passedTime()
}

function isForViewer({ showType }: BattlePromptTypeData, userId: Id | null, heroUid: Id | undefined): boolean {
  const viewer = CombatApi.viewEntity
  // As long as nobody is viewed, every prompt passes.
  if (!viewer) return true
  // Ids are compared as text, so 7 and '7' are the same. A prompt that names a hero must fit the
  // viewed hero as well as its owner.
  if (showType === 0) return String(userId) === viewer.ownerBattleUserId && (!heroUid || String(heroUid) === viewer.key)
  // A `showType` that isn't listed falls back to the viewer's own role, so the comparison holds
  // for everybody; with 1 only a human passes.
  return viewer.roleType === (ROLE_TYPES[showType] ?? viewer.roleType)
}

bindToBattleChild(BattlePromptUI, 'UISkin', 'promptUI')
