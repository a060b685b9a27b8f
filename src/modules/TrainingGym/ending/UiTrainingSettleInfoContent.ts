/*
 * Shows what one role earned and animates it frame by frame. setData fills the texts and stores
 * the sums still to be counted; after a short delay onFrame moves experience from addExp to curExp
 * and raises currentCoin towards addCoin, each at its own pace. Reaching a level's limit leads
 * through levelUp, which may end the counting early. The experience sound is played here, whereas
 * the coin sound is only requested by notes, which the settlement panel answers.
 */
import { BundleDefine, RoleType } from '#common/define/Enums'
import { SoundEnum } from '#common/define/SoundEnum'
import { UIDefine } from '#common/define/UIDefine'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { playSound } from '#modules/TrainingGym/gameLogic/sounds'
import { sendGymNote } from '#modules/TrainingGym/gameLogic/TrainingEventDefine'
import type { TrainingSettlementData } from '#modules/TrainingGym/gameLogic/TrainingSettlementData'
import { skinOf } from '#modules/TrainingGym/portraits'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiLoader } from '#platform/ui/FuiLoader'
import type { FuiObject } from '#platform/ui/FuiObject'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { AudioItem } from '#services/sound/AudioItem'
import type { RoleTypeData } from '#tables/readers/RoleConfig'
import { RoleConfig } from '#tables/readers/RoleConfig'
import { RoleLevelUpExpConfig } from '#tables/readers/RoleLevelUpExpConfig'
import { hideUntilPlayed, showAndPlay } from '#widgets/effects'
import { ExpHintState } from '#widgets/hints/ExpHintCom'
import { HintMgr } from '#widgets/hints/HintMgr'
import { showPicture } from '#widgets/pictures/showPicture'
import { selectPage } from '#widgets/selectPage'

/** In each frame this much experience is added, and a random number of coins below this. */
const EXP_STEP = 6
const COIN_STEP = 8
const MVP_POSITION = { x: 97, y: -10 }

/** On the title of the button that the loader shows. */
function write(loader: FuiLoader, text: string | number): void {
  if (loader.component) loader.component.text = text
}

/** One role's results. Its coins and its experience are counted up. */
export class UiTrainingSettleInfoContent extends MyFuiComponent {
  private iconBox!: FuiComponent
  private txtName?: FuiObject
  private txtScore1!: FuiObject
  private txtScore2!: FuiObject
  private txtExpAdd!: FuiObject
  private coinLoader!: FuiLoader
  private levelComLoader!: FuiLoader
  private levelUpAnim!: FuiComponent
  private expProgress!: FuiProgressBar

  /** Seconds until the counting begins. */
  private delay = 1
  private role: RoleTypeData | null = null
  private level = 0
  private curExp = 0
  /** The experience that is still to be added. */
  private addExp = 0
  private addCoin = 0
  /** null until the counting has begun. */
  private currentCoin: number | null = null
  /** null until it has been started. */
  private expSound: AudioItem | undefined | null = null
  private m_pStopAudioFlag = false

  private get expOfLevel(): number {
    // 0 if the table has no row for the level. isMaxLevel takes that as the end of the levels,
    // which also keeps showLevel from dividing by 0.
    return RoleLevelUpExpConfig.inst.getTypeData(this.level, false)?.levelUpExp ?? 0
  }

  private get isMaxLevel(): boolean {
    // An unknown role has the limit 0, so it counts as fully levelled and gains nothing.
    return this.level >= (this.role?.maxLevel ?? 0) || this.expOfLevel === 0
  }

  override onConstruct(): void {
    super.onConstruct()
    hideUntilPlayed(this.levelUpAnim)
  }

  setData(record: TrainingSettlementData, isBest: boolean, isWin: boolean): void {
    const { roleId, addCoin, addExp, oldLevel, oldExp } = record
    this.role = RoleConfig.inst.getTypeData(roleId)
    const isGhost = this.role?.type === RoleType.GHOST
    selectPage(this, 'ctrlRoleType', isGhost ? 2 : 1)
    if (this.txtName) this.txtName.text = this.role?.name
    this.txtScore1.text = isGhost ? record.knockDownCnt : record.openSafeBoxCnt
    this.txtScore2.text = isGhost ? record.weedOutCnt : record.saveCnt
    showPicture(this.iconBox, BundleDefine.SKIN_LARGE_IMG, skinOf(roleId, true)?.smallIcon ?? '')
    if (isBest) this.addChild(FuiPackage.create(UIDefine.TrainingGym, isWin ? 'MvpAnim' : 'SvpAnim')!).setPosition(MVP_POSITION.x, MVP_POSITION.y)

    this.addCoin = addCoin
    selectPage(this, 'ctrlCoin', addCoin > 0 ? 1 : 2)
    write(this.coinLoader, '0')

    this.level = oldLevel
    this.curExp = oldExp
    // isMaxLevel reads the role and the level, so both must be set before this line.
    this.addExp = this.isMaxLevel ? 0 : addExp
    selectPage(this, 'ctrlAddExp', this.addExp > 0)
    this.txtExpAdd.text = `+${addExp}`
    this.showLevel()
  }

  override onFrame(dt: number): void {
    if (this.delay > 0) {
      // The frame that uses up the delay still returns: with a dt of 0.4 it falls to 0.6, 0.2 and
      // -0.2, and counting starts in the fourth frame.
      this.delay -= dt
      return
    }
    if (this.addExp > 0) this.countExp()
    if (this.addCoin > (this.currentCoin ?? 0)) this.countCoins()
  }

  stopAudioItem(): void {
    this.m_pStopAudioFlag = true
    this.expSound?.stopEffect()
  }

  private countExp(): void {
    // playSound may give undefined, which differs from null, so a sound that could not be started
    // isn't requested again in each frame.
    if (this.expSound === null && !this.m_pStopAudioFlag) this.expSound = playSound(SoundEnum.xunlianguanjinyantiao)
    // The last step takes just the rest: 20 is added as 6, 6, 6 and 2.
    const step = Math.min(this.addExp, EXP_STEP)
    this.addExp -= step
    this.curExp += step
    if (this.curExp >= this.expOfLevel) this.levelUp()
    this.showLevel()
  }

  /** The experience beyond this level counts for the next one. */
  private levelUp(): void {
    // Has to come before the level is raised, because expOfLevel depends on it. With 104 of 100
    // reached, 4 is carried over.
    this.curExp -= this.expOfLevel
    this.level++
    // Drops the rest, so onFrame stops counting at the highest level.
    if (this.isMaxLevel) this.addExp = 0
    showAndPlay(this.levelUpAnim)
    const point = this.localToGlobal(0.4 * this.width, 0.3 * this.height)
    void HintMgr.instance.showExpHint(ExpHintState.LEVEL, this.role, { addExp: 0, level: this.level }, point)
  }

  private showLevel(): void {
    selectPage(this, 'ctrlFullLevel', this.isMaxLevel)
    write(this.levelComLoader, this.level)
    this.expProgress.value = this.isMaxLevel ? 100 : (this.curExp / this.expOfLevel) * 100
  }

  private countCoins(): void {
    if (this.currentCoin === null) sendGymNote('PLAY_ADD_GOLD_SOUND')
    // Adds 0 to 7 coins. A first step of 0 still turns null into 0, so the start note is sent
    // once; the minimum makes the count end exactly on addCoin, so the stop note is sent once,
    // too.
    this.currentCoin = Math.min(this.addCoin, (this.currentCoin ?? 0) + Math.floor(COIN_STEP * Math.random()))
    write(this.coinLoader, `+${this.currentCoin}`)
    if (this.currentCoin === this.addCoin) sendGymNote('STOP_ADD_GOLD_SOUND')
  }
}
