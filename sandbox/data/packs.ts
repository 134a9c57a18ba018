/** Packs of pictures that messages and records name by their place in this list. */
export const packs = ['items', 'magic', 'prguse2', 'magicon', 'mon3', 'buff', 'dialog', 'title', 'itemglow'];
