/** Effect numbers (`btEffect`) of skills. Several skills may share one. */
export const EFFECT = {
  PLAIN_BLOW: 0,
  HEALING: 2,
  POISON: 4,
  POWER_BLOW: 5,
  REPEL: 6,
  RAY: 8,
  LIGHTNING: 9,
  SOUL_CHARM: 10,
  MAGIC_WARD: 11,
  ARMOUR_WARD: 12,
  THRUST: 13,
  BINDING: 14,
  SUMMON_SKELETON: 15,
  HIDING: 16,
  GROUP_HIDING: 17,
  TRANSFER: 19,
  FIRE_WALL: 20,
  EXPLOSION: 21,
  WIDE_BLOW: 23,
  FIRE_BLOW: 24,
  CHARGE: 25,
  TELEPORT: 26,
  GROUP_HEALING: 27,
  SUMMON_BEAST: 28,
  SHIELD: 29,
  ICE_STORM: 31,
  DRAGON_BLOW: 38,
  REVIVAL: 40,
  SKY_BLOW: 43,
  POISON_CLOUD: 46,
  WHIRLWIND: 47,
  FIRE_RAIN: 51,
  SUN_BLOW: 53,
  CHARM_STORM: 85,
  THROWN_AXE: 99,
  CASTER_RING: 119,
  METEORS: 121,
} as const;

/** Ids (`wMagicId`) of the skills that need special treatment. */
export const MAGIC_ID = {
  POISON: 6,
  REPEL: 8,
  LIGHTNING: 11,
  THRUST: 12,
  SOUL_CHARM: 13,
  HIDING: 18,
  GROUP_HIDING: 19,
  FIRE_WALL: 22,
  FIRE_BLOW: 26,
  SHIELD: 31,
  ICE_STORM: 33,
  POISON_CLOUD: 38,
  DRAGON_BLOW: 43,
  REVIVAL: 57,
  TAOIST_SHIELD: 58,
  SACRED_SHIELD: 75,
  SUN_BLOW: 76,
  SKY_BLOW: 95,
} as const;

/** The poisons from which the player chooses, by their texts in the assistant's window. */
export const POISON_CHOICE = { BOTH_IN_TURN: '互换', RED: '红毒', GREEN: '绿毒' } as const;

/** How a skill is used, as the skill table says. */
export const SKILL_MODE = { SINGLE_TARGET: 0, AREA: 1, HEALING: 3, SUMMONING: 4, OTHER: 5, MOVES_CASTER: 6 } as const;

/** Above this level, some skills have other pictures. */
export const MAX_BASIC_LEVEL = 3;
