import { ClientGhostGuideMediator } from '#modules/guide/ClientGhostGuideMediator'

/** A further tutorial of the ghost, which no order of tutorials has at present. Like the second one, it invites the player to his first ghost. */
export class GhostGuideMediator extends ClientGhostGuideMediator {}
