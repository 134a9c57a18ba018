import { radialGradient, renderCanvas } from '../kit/paint';
import { daylight } from '../sculpt/light';
import { createMaterial } from '../sculpt/material';
import { type ModelPart, projectPoint, renderModel } from '../sculpt/render';
import { createArmorSuit } from '../world/hero/armour-suit';
import { createHead, createNeck, createPerson, enlargeHeadParts } from '../world/hero/body';
import { headgearFactories } from '../world/hero/gear';
import { createGownSuit } from '../world/hero/gown-suit';
import { FEMALE, JOB, type Sex } from '../world/hero/hero';
import { createRobeSuit } from '../world/hero/robe-suit';
import { createHair } from '../world/hero/wardrobe';

/** A person whose portrait is painted. Job and sex decide on the face and the cut of the clothes. */
export interface PortraitSubject {
  readonly job: number;
  readonly sex: Sex;
  readonly mainColor: string;
  readonly secondColor: string;
  readonly backgroundColor: string;
  /** Style of the hair, as on the paper doll. */
  readonly hairStyle?: number;
  /** Other things on the head, such as a beard, modelled for a head of life size. */
  readonly headParts?: readonly ModelPart[];
  /** Covers the hair. */
  readonly hat?: 'helmet';
}

const suitsByJob = [createArmorSuit, createRobeSuit, createGownSuit];
const WHITE_HAIR_STYLE = 2;
const BLACK_BROW_COLOR = '#19141c';
const gold = createMaterial('#b5842f', 0.6);

/** The model's parts from the head down to the waist. */
const createBustParts = ({
  job,
  sex,
  mainColor,
  secondColor,
  hairStyle = 0,
  headParts = [],
  hat,
}: PortraitSubject): ModelPart[] => {
  const defaultPerson = createPerson(job, sex);
  // Only people with white hair have white eyebrows.
  const person =
    hairStyle === WHITE_HAIR_STYLE
      ? defaultPerson
      : { ...defaultPerson, face: { ...defaultPerson.face, browColor: BLACK_BROW_COLOR } };
  const build = {
    sex,
    shoulderHalfWidth: sex === FEMALE ? 16 : 20,
    waistHalfWidth: sex === FEMALE ? 11 : 14,
    footOffset: 11,
  };
  const hatParts = hat ? headgearFactories[hat]?.(createMaterial(mainColor, 0.75), gold) : undefined;
  const materials = {
    // Warriors wear metal, the others cloth.
    main: createMaterial(mainColor, job === JOB.warrior ? 0.7 : 0),
    second: createMaterial(secondColor),
    trim: gold,
  };
  return [
    createNeck(person),
    ...(suitsByJob[job] ?? createArmorSuit)(materials, build).trunk,
    ...enlargeHeadParts([createHead(person), ...headParts]),
    ...createHair(hairStyle, sex).filter(({ isOccluderOnly }) => !isOccluderOnly),
    ...(hatParts ?? []),
  ];
};

/** Width and height in pixels. */
const BUST_SIZE = 110;
const camera = { pixelsPerUnit: 2.5, yaw: -0.22, tilt: 0.04, lighting: daylight };

/** Head and shoulders in front of a coloured background. */
export const renderBust = (subject: PortraitSubject) =>
  renderCanvas(BUST_SIZE, BUST_SIZE, (g) => {
    g.fillStyle = radialGradient(
      g,
      BUST_SIZE * 0.5,
      BUST_SIZE * 0.42,
      BUST_SIZE * 0.72,
      [0, subject.backgroundColor],
      [1, '#20120f'],
    );
    g.fillRect(0, 0, BUST_SIZE, BUST_SIZE);
    const { canvas, foot } = renderModel(createBustParts(subject), camera);
    const [chinX, chinY] = projectPoint([0, 154, 4], camera);
    g.drawImage(canvas, BUST_SIZE / 2 - foot[0] - chinX, BUST_SIZE * 0.81 - foot[1] - chinY);
  });
