import { Config } from '../../defs/config';
import type { OBJECT_Type } from '../../defs/enums';
import type { TAbility } from '../../defs/records/ability';
import { EventMgr } from '../../engine/event-bus';
import { Animationmodule } from '../../res/animation/animation-module';
import { playMusicFormat } from '../../res/sound/sounds';
import type { HealthValues } from '../actors/actor-labels';
import { ObjectRole } from '../actors/object-role';
import { findobject, object_list } from './object-list';

/** Plays animation and sound of a level-up. */
export function levelup(id: number) {
  const actor = findobject(id);
  if (!actor) return;
  Animationmodule.playframe({
    root: actor.node,
    path: 'data/prguse2/',
    start: 110,
    end: 124,
    time: 100,
    loop: false,
  });
  playMusicFormat(Config.S_ROLE_LEVEL);
  // Some host applications are told about the player's own level-ups.
  if (actor.labels?.text === Config.g_RoleName) Config.g_RoleLevelUp += 1;
}

/** Renames an actor, and shows the button for pets if the name is that of an own pet. */
export function setObjectName(id: number, name: string, colour?: number | string) {
  findobject(id)?.labels?.changename(name, colour);
  const ownName = ObjectRole.own?.labels?.text;
  if (ownName && (name.includes(`(${ownName})`) || name.includes(`${ownName}的宝宝`)))
    EventMgr.raiseEvent('show_petBtn');
}

/** Called when what actors look like has changed: draws all, or those of one type, anew. Their actions go on. */
export function rebuildFrames(type?: OBJECT_Type) {
  for (const actor of object_list)
    if (type === undefined || actor.type === type) actor.updateskin({ endEvent: actor.call_str });
}

export const setObjectNameColor = (id: number, index: number) => findobject(id)?.labels?.setNameColour(index);

/** Stores and shows an actor's health. A health of 0 only empties the bar: the stored value stays. */
export function updateObjectHp(id: number, values: HealthValues) {
  const actor = findobject(id);
  if (!actor) return;
  if (values.hp !== 0) actor.m_Abil.HP = values.hp;
  actor.m_Abil.MaxHP = values.maxHp;
  actor.labels?.updateObjectBlood(values);
}

/** Stores all abilities of an actor. */
export function SetAttribute(id: number, ability: TAbility) {
  const actor = findobject(id);
  if (actor) actor.m_Abil = ability;
}

/** @public */
export const GetAttr = (id: number) => findobject(id)?.m_Abil ?? null;

/** Shows a chat bubble over an actor. */
export const showChatTxt = (id: number, text: string) => findobject(id)?.labels?.showChatTxt(text);

/** Applies the display settings to all labels. */
export function applyLabelSettings() {
  for (const { labels } of object_list) labels?.applySettings();
}
