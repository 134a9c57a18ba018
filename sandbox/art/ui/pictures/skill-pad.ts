import { medallion } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../../kit/paint';
import { symbol } from '../../kit/symbol';
import { crescent, flame, glowing, light, type Tint, tints } from '../../world/magic/brushes';
import { always, button, iconButton, marker, painted, panel, type Recipe, roundButton } from '../recipes';

/** The round skill slots around the attack button, and the window that sets them up. */

/** Fire around a slot whose skill waits for a tap on the ground. The middle stays free for the skill's icon. */
const armed = painted(102, 102, (g) => {
  g.translate(51, 51);
  g.fillStyle = radialGradient(
    g,
    0,
    0,
    51,
    [0.56, 'rgba(255,90,20,0)'],
    [0.68, 'rgba(255,120,30,.75)'],
    [1, 'rgba(255,70,10,0)'],
  );
  g.fillRect(-51, -51, 102, 102);
  for (let i = 0; i < 26; i++)
    paintAndRestore(g, () => {
      g.rotate((i / 26) * FULL_CIRCLE);
      g.translate(0, -33);
      g.rotate(0.35);
      flame(g, 0, 0, 15 + (i % 3) * 2.4, 3, tints.fire);
    });
  glowing(g, 2, tints.fire, 1, () => g.arc(0, 0, 33, 0, FULL_CIRCLE));
});

/** A ring of light around the slot under the mouse. */
const underMouse = painted(70, 70, (g) => glowing(g, 1.5, tints.holy, 1, () => g.arc(35, 35, 32, 0, FULL_CIRCLE)));

/** The button for striking on the spot as long as it is held: whirling blades. */
const storm: Recipe = painted(62, 62, (g, state) => {
  medallion(g, 31, 31, 30, state);
  g.translate(31, 31);
  if (state === 'down') g.globalAlpha = 0.75;
  for (const i of [0, 1, 2])
    paintAndRestore(g, () => {
      g.rotate((i * FULL_CIRCLE) / 3);
      crescent(g, 20, 0, 1.8, 9, i ? tints.steel : tints.holy, 1);
    });
  light(g, 0, 0, 8, tints.holy);
});

/** A curved arrow with a head at each end: it shows that the wheel of skills can be turned. */
const turnSign = painted(96, 96, (g) => {
  // The centre of the curve lies outside the picture, to the lower right.
  const middle = 218;
  const radius = 240;
  const drawArrow = (width: number, color: string) => {
    g.lineWidth = width;
    g.strokeStyle = color;
    g.fillStyle = color;
    g.beginPath();
    g.arc(middle, middle, radius, Math.PI * 1.2, Math.PI * 1.3);
    g.stroke();
    for (const [angle, direction] of [
      [Math.PI * 1.19, -1],
      [Math.PI * 1.31, 1],
    ] as const)
      paintAndRestore(g, () => {
        g.translate(middle + radius * Math.cos(angle), middle + radius * Math.sin(angle));
        g.rotate(angle);
        g.beginPath();
        g.moveTo(0, direction * 7);
        g.lineTo(9, direction * -7);
        g.lineTo(-9, direction * -7);
        g.closePath();
        g.lineJoin = 'round';
        g.lineWidth = width - 5;
        g.fill();
        g.stroke();
      });
  };
  drawArrow(9, 'rgba(28,10,4,.85)');
  drawArrow(5, '#f0c468');
});

/** Half a ring that flashes over the attack button when a swipe picks a target; `angle` is that of its middle. */
const picked =
  (tint: Tint, angle: number, paintSign: (g: Context) => void) =>
  (t: number): Recipe =>
    painted(120, 120, (g) => {
      const strength = Math.sin(Math.PI * Math.min(1, 0.15 + t * 0.85));
      g.translate(60, 60);
      for (const [i, radius] of [34, 42, 50].entries())
        glowing(g, 2.4 - i * 0.5, tint, strength * (1 - Math.abs(t * 3 - i) * 0.3), () =>
          g.arc(0, 0, radius, angle - 1.3 + i * 0.25, angle + 1.3 - i * 0.25),
        );
      g.globalAlpha = Math.max(0, strength);
      g.translate(Math.cos(angle) * 34, Math.sin(angle) * 34);
      light(g, 0, 0, 24, tint, 0.9);
      paintSign(g);
    });
export const pickedPlayer = picked(tints.ice, -Math.PI / 4, (g) => symbol(g, 'figure', -12, -12, 24));
export const pickedMonster = picked(tints.blood, (Math.PI * 3) / 4, (g) => symbol(g, 'skull', -12, -12, 24));

export const skillPad: Record<string, Recipe> = {
  'SetSkill/setskill_left': iconButton(36, 44, 'up', { turn: -90 }),
  'SetSkill/setskill_right': iconButton(36, 44, 'up', { turn: 90 }),
  'SetSkill/setskill_bg': panel(760, 480, { title: '技能设置', fields: [[24, 56, 330, 400]] }),
  'SetSkill/setskill_reset': button(100, 36, '重置'),
  'SetSkill/btn_att': roundButton(96, 'sword'),
  'SetSkill/att_base': painted(66, 66, (g) => medallion(g, 33, 33, 32)),
  'SetSkill/setskill_chosen': marker(318, 68),
  'SetSkill/storm': storm,
  'SetSkill/slidetiparrow': turnSign,
  'SetSkill/armed': armed,
  'SetSkill/over': underMouse,
  'SetSkill/default_sprite_splash': painted(60, 60, (g) => {
    g.fillStyle = '#fff';
    g.fillRect(0, 0, 60, 60);
  }),
  'SetSkill/alt_btn_mainskill_01': roundButton(96, 'blade'),
  'SetSkill/alt_btn_mainskill_02': always('down', roundButton(96, 'blade')),
  'SetSkill/alt_btn_mainskill_03': painted(66, 66, (g) => medallion(g, 33, 33, 32)),
  'SetSkill/alt_btn_mainskill_04': storm,
  'SetSkill/alt_btn_mainskill_05': always('down', storm),
  'SetSkill/alt_icon_mainskill_01': turnSign,
};
