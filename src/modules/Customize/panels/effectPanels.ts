/** The pages of effects that are shown on a role. They differ in their layouts and in little else. */
import { CustomizeRolePanel } from '#modules/Customize/panels/CustomizeRolePanel'

export class CustomizeMoveFxPanel extends CustomizeRolePanel {
  protected readonly label = '移动特效'
}

export class CustomizeHallwayFxPanel extends CustomizeRolePanel {
  protected readonly label = '玄关幻影'
  protected override readonly hasOneSound = true
}

export class CustomizeReviveFxPanel extends CustomizeRolePanel {
  protected readonly label = '重生特效'
  protected override readonly hasOneSound = true
}

export class CustomizeKnockoutFxPanel extends CustomizeRolePanel {
  protected readonly label = '淘汰特效'
}
