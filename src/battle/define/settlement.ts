/** The record lives on a lower floor, for the screens after a battle read it without loading the battle's code. */
export * from '#common/define/settlement'
