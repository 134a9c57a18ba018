import { drawMedallion } from '../../kit/lacquer';
import { type Context, FULL_CIRCLE, paintAndRestore, radialGradient } from '../../kit/paint';
import { drawSymbol } from '../../kit/symbol';
import { drawCrescent, drawFlame, drawGlow, drawGlowingPath, type Tint, tints } from '../../world/magic/brushes';
import {
  button,
  createRecipe,
  iconButton,
  type Recipe,
  roundButton,
  selectionFrame,
  windowPanel,
  withFixedState,
} from '../recipes';

/** The round skill slots around the attack button, and the window that sets them up. */

/** Fire around a slot whose skill waits for a tap on the ground. The middle stays free for the skill's icon. */
const armedSlotFire = createRecipe(102, 102, (g) => {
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
      drawFlame(g, 0, 0, 15 + (i % 3) * 2.4, 3, tints.fire);
    });
  drawGlowingPath(g, 2, tints.fire, 1, () => g.arc(0, 0, 33, 0, FULL_CIRCLE));
});

/** A ring of light around the slot under the mouse. */
const hoveredSlotRing = createRecipe(70, 70, (g) =>
  drawGlowingPath(g, 1.5, tints.holy, 1, () => g.arc(35, 35, 32, 0, FULL_CIRCLE)),
);

/** The button for striking on the spot as long as it is held: whirling blades. */
const whirlwindButton: Recipe = createRecipe(62, 62, (g, state) => {
  drawMedallion(g, 31, 31, 30, state);
  g.translate(31, 31);
  if (state === 'down') g.globalAlpha = 0.75;
  for (const i of [0, 1, 2])
    paintAndRestore(g, () => {
      g.rotate((i * FULL_CIRCLE) / 3);
      drawCrescent(g, 20, 0, 1.8, 9, i ? tints.steel : tints.holy, 1);
    });
  drawGlow(g, 0, 0, 8, tints.holy);
});

/** A curved arrow with a head at each end: it shows that the wheel of skills can be turned. */
const rotationArrow = createRecipe(96, 96, (g) => {
  // The centre of the curve lies outside the picture, to the lower right.
  const center = 218;
  const radius = 240;
  const drawArrow = (width: number, color: string) => {
    g.lineWidth = width;
    g.strokeStyle = color;
    g.fillStyle = color;
    g.beginPath();
    g.arc(center, center, radius, Math.PI * 1.2, Math.PI * 1.3);
    g.stroke();
    for (const [angle, direction] of [
      [Math.PI * 1.19, -1],
      [Math.PI * 1.31, 1],
    ] as const)
      paintAndRestore(g, () => {
        g.translate(center + radius * Math.cos(angle), center + radius * Math.sin(angle));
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

/** Half a ring that flashes over the attack button when a swipe picks a target. */
const targetPickedAnimation =
  (tint: Tint, centerAngle: number, drawSign: (g: Context) => void) =>
  (progress: number): Recipe =>
    createRecipe(120, 120, (g) => {
      const opacity = Math.sin(Math.PI * Math.min(1, 0.15 + progress * 0.85));
      g.translate(60, 60);
      // The brightest light passes from the inner arc to the outer one.
      for (const [i, radius] of [34, 42, 50].entries())
        drawGlowingPath(g, 2.4 - i * 0.5, tint, opacity * (1 - Math.abs(progress * 3 - i) * 0.3), () =>
          g.arc(0, 0, radius, centerAngle - 1.3 + i * 0.25, centerAngle + 1.3 - i * 0.25),
        );
      g.globalAlpha = Math.max(0, opacity);
      g.translate(Math.cos(centerAngle) * 34, Math.sin(centerAngle) * 34);
      drawGlow(g, 0, 0, 24, tint, 0.9);
      drawSign(g);
    });
export const playerPickedAnimation = targetPickedAnimation(tints.ice, -Math.PI / 4, (g) =>
  drawSymbol(g, 'figure', -12, -12, 24),
);
export const monsterPickedAnimation = targetPickedAnimation(tints.blood, (Math.PI * 3) / 4, (g) =>
  drawSymbol(g, 'skull', -12, -12, 24),
);

export const skillPadRecipes: Record<string, Recipe> = {
  'SetSkill/setskill_left': iconButton(36, 44, 'up', { rotationDegrees: -90 }),
  'SetSkill/setskill_right': iconButton(36, 44, 'up', { rotationDegrees: 90 }),
  'SetSkill/setskill_bg': windowPanel(760, 480, { title: '技能设置', fields: [[24, 56, 330, 400]] }),
  'SetSkill/setskill_reset': button(100, 36, '重置'),
  'SetSkill/btn_att': roundButton(96, 'sword'),
  'SetSkill/att_base': createRecipe(66, 66, (g) => drawMedallion(g, 33, 33, 32)),
  'SetSkill/setskill_chosen': selectionFrame(318, 68),
  'SetSkill/storm': whirlwindButton,
  'SetSkill/slidetiparrow': rotationArrow,
  'SetSkill/armed': armedSlotFire,
  'SetSkill/over': hoveredSlotRing,
  'SetSkill/default_sprite_splash': createRecipe(60, 60, (g) => {
    g.fillStyle = '#fff';
    g.fillRect(0, 0, 60, 60);
  }),
  'SetSkill/alt_btn_mainskill_01': roundButton(96, 'blade'),
  'SetSkill/alt_btn_mainskill_02': withFixedState('down', roundButton(96, 'blade')),
  'SetSkill/alt_btn_mainskill_03': createRecipe(66, 66, (g) => drawMedallion(g, 33, 33, 32)),
  'SetSkill/alt_btn_mainskill_04': whirlwindButton,
  'SetSkill/alt_btn_mainskill_05': withFixedState('down', whirlwindButton),
  'SetSkill/alt_icon_mainskill_01': rotationArrow,
};
