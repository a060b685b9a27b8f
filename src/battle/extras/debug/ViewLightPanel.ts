/*
 * Builds a testers' panel from two tables: rows, whose text is written into live battle objects,
 * and buttons, which switch flags. The tables' keys are also the names of the panel's children, so
 * a key without a matching child breaks the lookup. A submitted text goes to its entry's `apply`,
 * and then the shadow data is updated. Row targets are looked up at each use, so the tables can be
 * built when the module loads, before there is an entity to view.
 */
import { BATTLE_UI, bindToBattleChild, bindToBattleUi, createBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { DebugInputItem } from '#battle/extras/debug/DebugInputItem'
import { DebugMeshMap } from '#battle/extras/debug/DebugMeshMap'
import { LightMgr } from '#battle/light/LightMgr'
import { ShadowRenderMgr } from '#battle/light/ShadowRenderMgr'
import { DebugValue } from '#common/DebugValue'
import { GlobalValue } from '#common/GlobalValue'
import { enableRootTouches, restoreRootTouches } from '#framework/ui/rootTouches'
import type { FuiButton } from '#platform/ui/FuiButton'
import { FuiComponent } from '#platform/ui/FuiComponent'
import { Color } from '#platform/util/Color'

/**
 * The button's state is read from this flag and its clicks write the same flag, so both have to
 * use one name.
 */
const TEST_JAM = 'testFrameJam'

interface Entry {
  shown(): number | undefined
  apply(text: string): void
}

interface Toggle {
  isOn(): boolean
  set(isOn: boolean): void
}

/** A number in an object that may not exist in this battle. Texts that aren't numbers are ignored. */
function numberOf<Field extends string>(holder: () => Record<Field, number> | undefined, field: Field, then?: () => void): Entry {
  return {
    // Undefined if the holder is missing, which leaves the row empty. `viewRange` replaces this
    // function, because its shown value comes from the shadow manager and not from the field it
    // writes.
    shown: () => holder()?.[field],
    apply(text) {
      const target = holder()
      // `Number('')` and `Number(' ')` are 0, so blank text has to be stopped separately, or
      // clearing a row would write 0. 'wide' becomes NaN and is ignored; '300' is written as 300.
      if (!target || !text.trim() || Number.isNaN(Number(text))) return
      target[field] = Number(text)
      then?.()
    },
  }
}

/** Takes RRGGBB. */
function colorFor(use: (color: Color) => void): Entry {
  return {
    shown: () => undefined,
    apply: (text) => {
      // 'ff8800' is used; '#ff8800' and 'f80' are ignored.
      if (/^[0-9a-f]{6}$/i.test(text)) use(Color.fromHex(text))
    },
  }
}

/**
 * These are functions so that a row follows whichever entity is viewed when it is submitted.
 */
const fan = () => CombatApi.viewEntity?.fanViewComp
const circle = () => CombatApi.viewEntity?.pointViewComp
const shadows = () => ShadowRenderMgr.inst

/** By the name of the panel's row. */
const ENTRIES: Record<string, Entry> = {
  viewRange: { ...numberOf(fan, 'angle', () => shadows().setViewRangeAngle()), shown: () => shadows().viewRange },
  viewIntensity: numberOf(() => LightMgr.inst.viewLight, 'intensity'),
  viewColor: colorFor((color) => LightMgr.inst.setViewColor(color)),
  viewDist: numberOf(() => LightMgr.inst.viewLight, 'range'),
  fanRange: numberOf(fan, 'viewRange'),
  fanOffset: numberOf(fan, 'offsetBehind'),
  centerRange: numberOf(circle, 'viewRange'),
  centerIntensity: numberOf(circle, 'lightIntensity'),
  centerPointLightRange: numberOf(circle, 'lightRange'),
  centerLightLimit: numberOf(shadows, 'centerLightLimit'),
  centerColor: colorFor((color) => Object.assign(circle() ?? {}, { lightColor: color })),
  envColor: colorFor((color) => {
    // `setEnvColor` takes no argument, so the colour is stored before the call.
    shadows().envColor = color
    shadows().setEnvColor()
  }),
  darkColor: colorFor((color) => {
    const { shadowDark } = shadows().materials
    // The colour is kept in the field even if there is no dark material yet to receive it.
    shadows().darkShadowColor = color
    if (shadowDark) shadows().setDarkShadowColor(shadowDark)
  }),
}

/** By the name of the panel's button. */
const TOGGLES: Record<string, Toggle> = {
  btnDebugLine: {
    isOn: () => DebugMeshMap.DEBUG,
    set(isOn) {
      DebugMeshMap.DEBUG = isOn
    },
  },
  btnRecordPath: { isOn: () => DebugMeshMap.DEBUG_PATH, set: DebugMeshMap.recordPaths },
  btnJamFrame: { isOn: () => CombatApi.frameJam.hasFlag(TEST_JAM), set: (isOn) => CombatApi.frameJam.setFlagValue(TEST_JAM, isOn) },
}

/** Lets testers change sight, lights and shadows in a running battle. */
export class ViewLightPanel extends FuiComponent {
  /** Its text fields need the UI root to take touches. Several panels may be open. */
  private readonly touchReason = `ViewLightPanel${this.node.id}`

  override onConstruct(): void {
    super.onConstruct()
    for (const [name, entry] of Object.entries(ENTRIES)) {
      const row = this.getChild<DebugInputItem>(name)
      // With `??`, a value of 0 is shown as '0'; only a missing one gives an empty text.
      row.inputContent = String(entry.shown() ?? '')
      row.setCallBack((text) => {
        entry.apply(text)
        // Runs after each submit, also when the entry ignored the text.
        shadows().updateData()
      })
    }
    for (const [name, toggle] of Object.entries(TOGGLES)) {
      const button = this.getChild<FuiButton>(name)
      // Flags can outlive a panel, so the button starts from the flag's present state.
      button.selected = toggle.isOn()
      button.onClick(() => toggle.set(button.selected))
    }
    this.getChild('exitBtn').onClick(this.dispose, this)
    enableRootTouches(this.touchReason)
  }

  override dispose(): void {
    // Has to be the reason given in `onConstruct`. It contains the node's id, so closing one panel
    // doesn't withdraw the request of another.
    restoreRootTouches(this.touchReason)
    super.dispose()
  }
}

/** Each call opens another panel. */
export function openViewLightPanel(host: FuiComponent | null): void {
  // Without debugging or a host, no panel is created at all.
  const panel = DebugValue.isDebug && host ? createBattleUi('ViewLightPanel') : null
  if (panel) host?.addChild(panel).setPosition(GlobalValue.screenPaddingWidth, 0)
}

bindToBattleUi(ViewLightPanel, BATTLE_UI, 'ViewLightPanel')
// A new row therefore needs only an entry in the table and a child of the same name in the panel.
bindToBattleChild(DebugInputItem, 'ViewLightPanel', ...Object.keys(ENTRIES))
