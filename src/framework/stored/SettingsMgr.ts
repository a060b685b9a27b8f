import { Config } from '#common/Config'
import { RenderQuailty } from '#common/define/Enums'
import { LocalStorageMgr } from '#framework/stored/LocalStorageMgr'
import { storedHooks } from '#framework/stored/storedHooks'
import { CommConfig } from '#tables/readers/CommConfig'

const QUALITIES: Record<RenderQuailty, Pick<typeof Config, 'useNormalMap' | 'useInteractiveGrass' | 'useWeatherEffect'>> = {
  [RenderQuailty.LOW]: { useNormalMap: false, useInteractiveGrass: false, useWeatherEffect: false },
  [RenderQuailty.MID]: { useNormalMap: false, useInteractiveGrass: true, useWeatherEffect: true },
  [RenderQuailty.HIght]: { useNormalMap: true, useInteractiveGrass: true, useWeatherEffect: true },
}

/** The camera's scale in per cent with the slider at 100, and what is added to it at 0. */
const SCALE_AT_100 = 110
const SCALE_ADDED_AT_0 = 10
/** Middle of a slider from 0 to 100. */
const MIDDLE = 50
/** Pixels between the controls and the screen's edge with the slider in the middle. */
const WHEEL_MARGIN = 135
const SKILL_MARGIN = 90

/** The player's settings for the display and the controls of battles. */
export class SettingsMgr {
  private static _inst: SettingsMgr | undefined

  /** When Wi-Fi is slow, a battle may use mobile data without asking. */
  isOpenWanSpeed = false
  private wheelSlider = 0
  private skillSlider = 0

  static get inst(): SettingsMgr {
    SettingsMgr._inst ??= new SettingsMgr()
    return SettingsMgr._inst
  }

  /** Reads the stored settings. Called after each login. */
  init(): void {
    const quality = read('RenderQuailty')
    if (quality) applyQuality(Number(quality))
    else this.setRenderQuailty(Config.isPhone ? RenderQuailty.MID : RenderQuailty.HIght)
    this.wheelSlider = readSlider('WheelSideDistance')
    this.skillSlider = readSlider('SkillSideDistance')
    Config.SCENE_SCALE_BASE = Number(read('SceneScale')) || Config.SCENE_SCALE_BASE
    this.isOpenWanSpeed = read('openWanKey') === '1'
  }

  // --- camera

  /** The slider's value for the stored scale. */
  get sceneScaleValue(): number {
    const percent = 100 * Number(read('SceneScale')) || SCALE_AT_100
    return 100 - Math.round(((percent - SCALE_AT_100) / SCALE_ADDED_AT_0) * 100)
  }

  setSceneScaleValue(slider: number, store = false): void {
    this.setSceneScaleBase((SCALE_AT_100 + Math.round(((100 - slider) * SCALE_ADDED_AT_0) / 100)) / 100, store)
  }

  setSceneScaleBase(scale: number, store = false): void {
    Config.SCENE_SCALE_BASE = scale
    storedHooks.setBasicScale(scale)
    if (store) write('SceneScale', scale)
  }

  get renderQuailty(): RenderQuailty {
    return Number(read('RenderQuailty'))
  }

  setRenderQuailty(quality: RenderQuailty): void {
    applyQuality(quality)
    write('RenderQuailty', quality)
  }

  // --- places of the controls, in pixels

  setWheelSideDistance(slider: number, store = false): void {
    this.wheelSlider = slider
    if (store) write('WheelSideDistance', slider)
  }

  setSkillSideDistance(slider: number, store = false): void {
    this.skillSlider = slider
    if (store) write('SkillSideDistance', slider)
  }

  /** The sliders' values for the joystick and for the skill buttons. */
  get sideSliders(): { wheel: number; skill: number } {
    return { wheel: this.wheelSlider, skill: this.skillSlider }
  }

  /** Distance of the joystick from its usual place. */
  get wheelSideDic(): number {
    return offsetFor(this.wheelSlider, WHEEL_MARGIN, CommConfig.inst.wheelSideMaxDic)
  }

  /** Distance of the skill panel from the right edge. */
  get skillSideDic(): number {
    return SKILL_MARGIN + this.dropSideDic
  }

  /** Distance of the drop button from its usual place. */
  get dropSideDic(): number {
    return offsetFor(this.skillSlider, SKILL_MARGIN, CommConfig.inst.skillSideMaxDic)
  }

  setOpenWanSpeed(on: boolean): void {
    this.isOpenWanSpeed = on
    write('openWanKey', Number(on))
  }
}

function read(name: string): string | null {
  return LocalStorageMgr.instance.getLocalStorage(name)
}

function write(name: string, value: number): void {
  LocalStorageMgr.instance.setLocalStorage(name, value)
}

function readSlider(name: string): number {
  const stored = Number.parseFloat(read(name) ?? '')
  if (!Number.isNaN(stored)) return stored
  write(name, MIDDLE)
  return MIDDLE
}

function applyQuality(quality: RenderQuailty): void {
  Object.assign(Config, QUALITIES[quality])
}

/** `-outwards` with the slider at 0, 0 in the middle, `inwards` at 100. */
function offsetFor(slider: number, outwards: number, inwards: number): number {
  return ((slider - MIDDLE) / MIDDLE) * (slider < MIDDLE ? outwards : inwards)
}
