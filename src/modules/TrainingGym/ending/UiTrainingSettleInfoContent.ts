import { BundleDefine, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { FuiUtil } from '#framework/ui/FuiUtil'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { tell } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { skinOf } from '#modules/TrainingGym/portraits'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { AudioItem } from '#services/sound/AudioItem'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { ExpHintState } from '#widgets/hints/ExpHintCom'
import { HintMgr } from '#widgets/hints/HintMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** What is added in each frame: this much experience, and fewer than so many coins. */
const EXP_STEP = 6
const COIN_STEP = 8
const MARK_AT = { x: 97, y: -10 }

/** One role's counts, with its coins and its experience running up. */
export class UiTrainingSettleInfoContent extends MyFuiComponent {
  private iconBox!: FuiComponent
  private txtName!: FuiObject
  private txtScore1!: FuiObject
  private txtScore2!: FuiObject
  private txtExpAdd!: FuiObject
  private coinLoader!: FuiObject
  private levelComLoader!: FuiObject
  private levelUpAnim!: FuiComponent
  private expProgress!: FuiProgressBar

  /** Seconds until the counting begins. */
  private _delay = 1
  private _role: RoleTypeData | null = null
  private _level = 0
  private _curExp = 0
  /** What is yet to be added. */
  private _addExp = 0
  private _addCoin = 0
  /** null until the counting has begun. */
  private _currentCoin: number | null = null
  /** null until it has been started. */
  private _expSound: AudioItem | undefined | null = null
  private m_pStopAudioFlag = false

  private get _need(): number {
    return RoleLevelUpExpConfig.inst.getTypeData(this._level, false)?.levelUpExp ?? 0
  }

  private get _isAtTop(): boolean {
    return this._level >= (this._role?.maxLevel ?? 0) || this._need === 0
  }

  setData(record: TrainingSettlementData, isBest: boolean, isWin: boolean): void {
    const { roleId, addCoin, addExp, oldLevel, oldExp } = record
    this._role = RoleConfig.inst.getTypeData(roleId)
    const isGhost = this._role?.type === RoleType.GHOST
    selectPage(this, 'ctrlRoleType', isGhost ? 2 : 1)
    this.txtName.text = this._role?.name
    this.txtScore1.text = isGhost ? record.knockDownCnt : record.openSafeBoxCnt
    this.txtScore2.text = isGhost ? record.weedOutCnt : record.saveCnt
    showPicture(this.iconBox, BundleDefine.SKIN_LARGE_IMG, skinOf(roleId, true)?.smallIcon ?? '')
    if (isBest) this.addChild(FuiUtil.createObject(UIDefine.TrainingGym, isWin ? 'MvpAnim' : 'SvpAnim')!).setPosition(MARK_AT.x, MARK_AT.y)

    this._addCoin = addCoin
    selectPage(this, 'ctrlCoin', addCoin > 0 ? 1 : 2)
    this.coinLoader.text = '0'

    this._level = oldLevel
    this._curExp = oldExp
    this._addExp = this._isAtTop ? 0 : addExp
    selectPage(this, 'ctrlAddExp', this._addExp > 0)
    this.txtExpAdd.text = `+${addExp}`
    this._showLevel()
  }

  override onFrame(dt: number): void {
    if (this._delay > 0) {
      this._delay -= dt
      return
    }
    if (this._addExp > 0) this._countExp()
    if (this._addCoin > (this._currentCoin ?? 0)) this._countCoins()
  }

  stopAudioItem(): void {
    this.m_pStopAudioFlag = true
    this._expSound?.stopEffect()
  }

  private _countExp(): void {
    if (this._expSound === null && !this.m_pStopAudioFlag) this._expSound = playSound(SoundEnum.xunlianguanjinyantiao)
    const step = Math.min(this._addExp, EXP_STEP)
    this._addExp -= step
    this._curExp += step
    if (this._curExp >= this._need) this.levelUp()
    this._showLevel()
  }

  /** What goes beyond the level's need counts for the next one. */
  private levelUp(): void {
    this._curExp -= this._need
    this._level++
    if (this._isAtTop) this._addExp = 0
    this.levelUpAnim.visible = true
    this.levelUpAnim.getTransitionAt(0)?.play()
    const point = this.localToGlobal(0.4 * this.width, 0.3 * this.height)
    void HintMgr.instance.showExpHint(ExpHintState.LEVEL, this._role, { addExp: 0, level: this._level }, point)
  }

  private _showLevel(): void {
    this.levelComLoader.text = this._level
    selectPage(this, 'ctrlFullLevel', this._isAtTop)
    this.expProgress.value = this._isAtTop ? 100 : (this._curExp / this._need) * 100
  }

  private _countCoins(): void {
    if (this._currentCoin === null) tell('PLAY_ADD_GOLD_SOUND')
    this._currentCoin = Math.min(this._addCoin, (this._currentCoin ?? 0) + Math.floor(COIN_STEP * Math.random()))
    this.coinLoader.text = `+${this._currentCoin}`
    if (this._currentCoin === this._addCoin) tell('STOP_ADD_GOLD_SOUND')
  }
}
