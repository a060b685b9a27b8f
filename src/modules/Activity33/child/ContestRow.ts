/*
 * Draws one place of the contest's list and, through showGrade, the grade that belongs to a number
 * of stars. showGrade works on any view with the three GradeView fields, so the row and the
 * contest panel share it. The row keeps the user's id from show, because a later click on the head
 * opens the personal info with it.
 */
import { DISPLAY_TYPE } from '#common/define/Enums'
import { UIDefine } from '#common/define/UIDefine'
import { isMe } from '#common/users'
import { Click } from '#framework/module/bindings'
import { ModuleMgr } from '#framework/module/ModuleMgr'
import type { FuiComponent } from '#platform/ui/FuiComponent'
import type { FuiObject } from '#platform/ui/FuiObject'
import type { RankEntry } from '#session/handlers/RankHandler'
import { Star1Config } from '#tables/readers/Star1Config'
import { PlayerRow } from '#widgets/features/social/PlayerRow'
import { CommHelper } from '#widgets/ranks/CommHelper'
import { selectPage } from '#widgets/selectPage'

export interface GradeView {
  comGradeIcon: FuiComponent
  txtGrade: FuiObject
  txtStar: FuiObject
}

/** Shows a grade of the ranked match, for which the contest is held. */
export function showGrade({ comGradeIcon, txtGrade, txtStar }: GradeView, camp: number, stars: number): void {
  const grade = Star1Config.inst.getInfoByStar(stars)
  // The old emblem goes before a new one is set, or they could pile up when a view is drawn again.
  // The spread copies the children, so the loop doesn't depend on an array that may shrink as they
  // are disposed.
  for (const emblem of [...comGradeIcon.children]) emblem.dispose()
  CommHelper.setGradeLittleStar(comGradeIcon).setData(camp, stars, DISPLAY_TYPE.dan)
  // Without a grade for these stars both texts are emptied, so no old value stays on show.
  txtGrade.text = grade?.typeData.name ?? ''
  txtStar.text = grade?.curDanStar ?? ''
}

/** The player, or a neighbour on the list. */
export class ContestRow extends PlayerRow implements GradeView {
  comGradeIcon!: FuiComponent
  txtGrade!: FuiObject
  txtStar!: FuiObject
  private txtRank1!: FuiObject
  private txtRank2!: FuiObject
  private comHead!: FuiComponent
  private txtName!: FuiObject
  private userID = ''

  show(entry: RankEntry, camp: number): void {
    this.userID = entry.userID
    selectPage(this, 'me', isMe(entry.userID))
    selectPage(this, 'sex', entry.sex ?? 0)
    this.txtRank1.text = this.txtRank2.text = entry.ranking
    this.txtName.text = entry.userName
    this.showHead(this.comHead, entry)
    showGrade(this, camp, entry.score)
  }

  @Click('comHead')
  onHead(): void {
    ModuleMgr.openModule(UIDefine.PersonalInfo, true, { userID: this.userID })
  }
}
