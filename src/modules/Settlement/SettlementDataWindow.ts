import type { SettlementUser } from '#common/define/settlement'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { MyComponent } from '#framework/module/MyComponent'
import { MyFuiComponent } from '#framework/module/MyFuiComponent'
import { MyModuleWindow } from '#framework/module/MyModuleWindow'
import type { UiTextField } from '#framework/ui/UiTextField'
import { isInPlay } from '#modules/Settlement/cardRules'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import { FuiLabel } from '#platform/ui/FuiLabel'
import type { FuiList } from '#platform/ui/FuiList'
import { FuiPackage } from '#platform/ui/FuiPackage'
import type { FuiProgressBar } from '#platform/ui/FuiProgressBar'
import type { FuiTextField } from '#platform/ui/FuiTextField'
import { nameWithDots } from '#widgets/features/profile/playerName'
import { CountUp, counted } from '#widgets/features/results/CountUp'
import { showMasked } from '#widgets/features/results/looks'
import { bestTitleOf, totalScoreOf } from '#widgets/features/results/record'
import { openProfile } from '#widgets/features/results/resultActions'
import type { ScoreLine } from '#widgets/features/results/scoreLines'
import { eventLines, skillLine } from '#widgets/features/results/scoreLines'
import { removeAvatar, showAvatar } from '#widgets/frames/avatars'
import { selectPage } from '#widgets/selectPage'

const COUNT_SECONDS = 1
const NARROW = 740
/** Rows that fit the narrow layout. Not all packages have them. */
const NARROW_ROW = 'DataDetailNarrowCom'

class SettlementDataEvaluateItem extends MyComponent(FuiLabel) {
  private txtScore!: FuiTextField
  private txtCnt!: FuiTextField
  private txtN!: FuiTextField
  private txtY!: FuiTextField
  /** One of them for the player's own row. */
  private progressBar!: FuiProgressBar
  private meprogressBar!: FuiProgressBar

  declare private line: ScoreLine

  setData(line: ScoreLine): void {
    this.line = line
    this.title = line.name
    this.txtY.text = '分/'
    this.txtN.text = line.unit
    for (const bar of [this.progressBar, this.meprogressBar]) bar.max = line.maxScore || 1
  }

  showShare(share: number): void {
    const { score, count } = this.line
    this.txtScore.text = counted(score, share)
    this.txtCnt.text = counted(count, share)
    for (const bar of [this.progressBar, this.meprogressBar]) bar.value = score * share
  }
}

class SettlementDataDetailCom extends MyFuiComponent {
  private avatarBox!: FuiComponent
  private titleCom!: FuiComponent
  private txtUsername!: UiTextField
  private lblScore!: FuiLabel
  private lstEvaluate!: FuiList

  private user: SettlementUser | undefined = undefined
  private readonly countUp = new CountUp()

  setData(user: SettlementUser): void {
    this.user = user
    showMasked(this.txtUsername, nameWithDots(user.userName))
    showAvatar(this.avatarBox, user)
    selectPage(this, 'isMe', isMe(user.userID))
    selectPage(this, 'gender', user.sex || 1)
    selectPage(this, 'inGame', isInPlay(user))
    selectPage(this.titleCom, 'title', bestTitleOf(user))
    const lines = [...eventLines(user), skillLine(user)]
    this.lstEvaluate.itemRenderer = (i, row: SettlementDataEvaluateItem) => row.setData(lines[i])
    this.lstEvaluate.numItems = lines.length
    const total = totalScoreOf(user)
    this.countUp.run(COUNT_SECONDS, (share) => {
      this.lblScore.text = counted(total, share)
      for (const row of this.lstEvaluate.children) (row as SettlementDataEvaluateItem).showShare(share)
    })
  }

  @Click('avatarBox')
  onAvatar(): void {
    openProfile(this.user)
  }

  override dispose(): void {
    this.countUp.stop()
    removeAvatar(this.avatarBox)
    super.dispose()
  }
}

/** Lists the events and skills that have given each human his score. */
export class SettlementDataWindow extends MyModuleWindow {
  override _autoSize = false
  override touchModalToClose = true
  private uiCom!: FuiComponent
  private lstData!: FuiList

  protected override initComponents(): void {
    this.registerComponent('DataDetailCom', SettlementDataDetailCom)
    this.registerComponent('DataEvaluateItem', SettlementDataEvaluateItem)
  }

  /** `type`: 1 for the narrow layout after a battleground. */
  override onStartUp({ data, type }: { data: SettlementUser[]; type: number }): void {
    if (type === 1) {
      for (const part of [this, this.uiCom]) part.width = NARROW
      this.center()
      this.useNarrowRows()
    }
    this.lstData.itemRenderer = (i, row: SettlementDataDetailCom) => row.setData(data[i])
    this.lstData.numItems = data.length
  }

  private useNarrowRows(): void {
    const url = FuiPackage.itemUrl(this.contentPkgName, NARROW_ROW)
    if (!FuiPackage.itemByUrl(url)) return
    this.registerComponent(NARROW_ROW, SettlementDataDetailCom)
    this.lstData.defaultItem = url
  }
}
