/*
 * Fills one place of a ranking with a player's name, score, colours and a short tag, all as seen
 * from the viewed hero. `setNameUI` must hand over the two texts before the first `setData`, which
 * writes to them without a check.
 */
import { bindToBattleUi } from '#battle/context/battleUi'
import { CombatApi } from '#battle/context/CombatApi'
import { hasRule } from '#battle/context/player'
import type { CoreEntity } from '#battle/ecs/CoreEntity'
import type { BattleRoleInfo } from '#battle/model/BattleRoleInfo'
import { BattlePlugPkgName, RoleType } from '#common/define/Enums'
import { StatusDefine } from '#common/define/StatusDefine'
import { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import { selectPage } from '#widgets/selectPage'

const GREY = '#BABBBC'
const BLUE = '#5ec3ec'
const RED = '#e4523a'
const NAME_LENGTH = 4

/** One place of the live ranking. Its name and score stand in the panel, where all texts are drawn at once. */
export class BattleEvaluateRankItem extends FuiComponent {
  private nameTxt!: FuiObject
  private scoreTxt!: FuiObject
  /**
   * What was written last, so that the texts change only when their values do. NaN equals no
   * score, so even a first score of 0 is written.
   */
  private readonly shown = { name: '', score: Number.NaN, color: '' }

  setNameUI(nameTxt: FuiObject, scoreTxt: FuiObject): void {
    this.nameTxt = nameTxt
    this.scoreTxt = scoreTxt
  }

  setData(player: BattleRoleInfo | undefined, viewer: CoreEntity | null): void {
    // The two texts aren't children of this item, so they have to be hidden along with it.
    this.visible = this.nameTxt.visible = this.scoreTxt.visible = !!player
    const role = player && CombatApi.creator.getEntity(player.heroUid)
    // A player whose hero has no entity keeps the place visible with its last contents.
    if (!player || !role || !viewer) return
    const { shown } = this
    const { userName: name, evaluateTotalScore: score } = player
    const isFriend = role.camp === viewer.camp
    const humanColor = isFriend ? BLUE : GREY
    // The role outweighs the camp: a ghost is red even in the viewer's own camp.
    const color = role.roleType === RoleType.GHOST ? RED : humanColor
    // Spreading splits by code points, so an emoji made of a surrogate pair isn't cut in half.
    // 'Alexander' becomes 'Alex'.
    if (name !== shown.name) this.nameTxt.text = [...name].slice(0, NAME_LENGTH).join('')
    if (score !== shown.score) this.scoreTxt.text = `${score}分`
    if (color !== shown.color) this.nameTxt.color = this.scoreTxt.color = color
    // The full name is kept, because the comparison above uses it.
    shown.name = name
    shown.score = score
    shown.color = color
    selectPage(this, 'bg', isFriend)
    this.getChild('txt').text = tagOf(role, viewer)
  }
}

/**
 * The first match wins, so the order matters: a viewer in the ghost state is tagged '淘汰' rather
 * than '我', and a ghost of the other camp keeps its tag whatever its state.
 */
function tagOf(role: CoreEntity, viewer: CoreEntity): string {
  const isFriend = role.camp === viewer.camp
  if (!isFriend && role.roleType === RoleType.GHOST) return '审判者'
  if (hasRule(role, StatusDefine.STATUS_TYPE_GHOST_STATE)) return '淘汰'
  if (role === viewer) return '我'
  return isFriend ? '友' : ''
}

bindToBattleUi(BattleEvaluateRankItem, BattlePlugPkgName.HuntingUI, 'BattleEvaluateRankItem')
