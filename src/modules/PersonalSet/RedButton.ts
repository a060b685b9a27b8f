import { RedPointButton } from '#widgets/marks/RedPointButton'

/** A tab with a red dot for news. The tab bar sets which one is selected. */
export class RedButton extends RedPointButton {}
