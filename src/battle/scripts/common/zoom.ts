/** Two scripts that zoom the camera: one to a radius, where it stays, and one back. */
import { registerScripts } from '#battle/context/ScriptDefine'
import { hasEarlier, isOwnHeroInView } from '#battle/scripts/common/viewers'
import { LastingScript } from '#battle/scripts/LastingScript'
import { GlobalValue } from '#common/GlobalValue'
import { SceneViewPortMgr } from '#services/scene/SceneViewPortMgr'

/** The names of the scripts. They are also the keys of their scales in the viewport. */
const ZOOM = 'comm_1006'
const ZOOM_BACK = 'comm_1005'
const NEAR_ENOUGH = 0.01

/** Zooms until half the screen's height shows `cameraRadius`. The zoom stays when the script ends. */
class comm_1006 extends LastingScript<{ cameraRadius: number; tweenValue: number }> {
  private target = 1

  protected override start(): boolean {
    if (!isOwnHeroInView(this.m_pEntity)) return true
    const { scriptComp } = this.m_pEntity
    this.target = GlobalValue.getScreenSize().height / (2 * this.m_pParam.cameraRadius)
    // A script that zooms back from the last zoom would work against this one.
    if (hasEarlier(this.m_pEntity, ZOOM_BACK)) {
      SceneViewPortMgr.inst.setScale(SceneViewPortMgr.inst.getSceneScale(), ZOOM)
      scriptComp?.removeScript(ZOOM_BACK)
    }
    return false
  }

  protected override step(): boolean {
    const direction = Math.sign(this.target - 1)
    const current = SceneViewPortMgr.inst.getSceneScale()
    if (direction === 0) return false
    if ((this.target - current) * direction <= NEAR_ENOUGH) return true
    SceneViewPortMgr.inst.setScale(current + direction * this.m_pParam.tweenValue, ZOOM)
    return false
  }
}

/** Takes the zoom over after `delay` ms and eases it to the basic scale; `tweenValue` has the sign of the way. */
class comm_1005 extends LastingScript<{ delay?: number; tweenValue?: number }> {
  private delay = 0
  private basic: number | undefined

  protected override start(): boolean {
    if (!isOwnHeroInView(this.m_pEntity)) return true
    this.delay = this.m_pParam.delay ?? 0
    if (this.delay <= 0) this.takeOver()
    return false
  }

  protected override step(sliceMs: number): boolean {
    const { tweenValue = 0 } = this.m_pParam
    this.delay -= sliceMs
    if (this.delay > 0) return false
    const basic = this.basic ?? this.takeOver()
    const current = SceneViewPortMgr.inst.getSceneScale()
    if (tweenValue !== 0 && (basic - current) * Math.sign(tweenValue) <= Math.abs(tweenValue)) return true
    SceneViewPortMgr.inst.setScale(current + tweenValue, ZOOM_BACK)
    return false
  }

  /** Only ends the zoom of the player's own role. */
  protected override release(): void {
    if (this.basic !== undefined) SceneViewPortMgr.inst.removeScale(ZOOM_BACK)
  }

  private takeOver(): number {
    const viewport = SceneViewPortMgr.inst
    viewport.setScale(viewport.getSceneScale(), ZOOM_BACK)
    viewport.removeScale(ZOOM)
    // A zoom that is still under way would set its scale again, which nothing would remove.
    this.m_pEntity.scriptComp?.removeScript(ZOOM)
    this.basic = viewport.getBasicScale()?.value ?? 1
    return this.basic
  }
}

registerScripts({ comm_1005, comm_1006 })
