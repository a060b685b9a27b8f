import { RedPointButton } from '#widgets/marks/RedPointButton'

/** A tab that can have news. The tab bar says which ones are selected. */
export class RedButton extends RedPointButton {}
