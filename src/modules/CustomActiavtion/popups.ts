import { GameModeID, SelectModeID } from '#common/define/Enums'

export interface CustomActiavtionParams {
  /** The custom room unless given. */
  modeID?: GameModeID
}

interface Popup {
  item: string
  /** Id of the mode's entry in the mode selection. */
  entry: SelectModeID
}

const CUSTOM_ROOM: Popup = { item: 'CustomUI', entry: SelectModeID.custom }
const POPUPS: Partial<Record<GameModeID, Popup>> = {
  [GameModeID.battleground]: { item: 'BattlegroundUI', entry: SelectModeID.battlegroundHuman },
  [GameModeID.match5v1]: { item: 'Match5v1UI', entry: SelectModeID.match5v1 },
}

export function popupOf({ modeID = GameModeID.customRoom }: CustomActiavtionParams = {}): Popup {
  return POPUPS[modeID] ?? CUSTOM_ROOM
}
