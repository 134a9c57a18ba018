import { dresses, HORSE_NUMBER, SHIELD_NUMBER, weapons } from '../../data/cast';
import { glowFields } from '../../data/item-glows';
import { FULL_DURABILITY, type ItemKind, withStdMode } from '../item-kind';

const newDurability = { DuraMax: FULL_DURABILITY };
/** `NeedLevel` of items for one job: the job and the least value of an ability, in one number. */
const jobRequirement = (job: number, minValue: number) => job + minValue * 0x10000;
const WARRIOR = 0;
const WIZARD = 1;
const TAOIST = 2;
/** `AniCount` of hats that nobody can wear. */
const UNWEARABLE_HAT = 2;
/** The horse decides how its rider looks on his own screen. With 2 he looks like other riders who wear clothes. */
const RIDER_LOOK = 2;

const clothes = (Name: string, sex: number, kind: Partial<ItemKind>): ItemKind => ({
  Name,
  StdMode: 10 + sex,
  ...newDurability,
  ...kind,
});

/** Weapons, clothes and what else is held or carried on the body. For weapons, `MaxAC` is accuracy. */
export const arms: ItemKind[] = [
  ...withStdMode(5, [
    { Name: '木剑', Shape: weapons.木剑, DC: 2, MaxDC: 5, Price: 50, Weight: 8, ...newDurability },
    { Name: '铁剑', Shape: weapons.铁剑, DC: 4, MaxDC: 10, Price: 800, Weight: 12, NeedLevel: 10, ...newDurability },
    {
      Name: '赤炎刀',
      Shape: weapons.赤炎刀,
      DC: 8,
      MaxDC: 24,
      MaxAC: 2,
      Price: 9000,
      Weight: 40,
      ...newDurability,
      Need: 11,
      NeedLevel: jobRequirement(WARRIOR, 20),
      btUpgradeCount: 13,
      btValue: [3],
      NewValue: [5, 4],
      initialFields: {
        nFlutCount: 3,
        nGemCount: 1,
        GemItem: [{ Name: '虎睛石', StdMode: 46, Shape: 3, AniCount: 3, MaxMAC: 2, w26: 250 }],
        TUserItemAdd: {
          nMakeIndex: 1,
          sTitle: '烈阳铸',
          nColor: 249,
          arrAbilType: [1],
          arrAbilValue: [5],
          arrAbilMethod: [1],
          arrAbilColor: [250],
        },
      },
    },
  ]),
  ...withStdMode(6, [
    { Name: '战斧', Shape: weapons.战斧, MaxDC: 18, Price: 2000, Weight: 30, NeedLevel: 18, ...newDurability },
    {
      Name: '流云剑',
      icon: '银鳞剑',
      Shape: weapons.流云剑,
      DC: 5,
      MaxDC: 12,
      SC: 3,
      MaxSC: 8,
      Price: 9000,
      Weight: 18,
      Need: 13,
      NeedLevel: jobRequirement(TAOIST, 15),
      ...newDurability,
    },
    {
      Name: '凝霜杖',
      icon: '寒冰杖',
      ...glowFields.staff,
      Shape: weapons.凝霜杖,
      DC: 3,
      MaxDC: 9,
      MC: 4,
      MaxMC: 9,
      Price: 9000,
      Weight: 14,
      Need: 12,
      NeedLevel: jobRequirement(WIZARD, 15),
      ...newDurability,
    },
  ]),
  clothes('布衣', 0, { Shape: dresses.布衣, AC: 1, MaxAC: 2, Price: 50, Weight: 5 }),
  clothes('素布裙', 1, { Shape: dresses.布衣, AC: 1, MaxAC: 2, Price: 50, Weight: 5 }),
  ...[0, 1].flatMap((sex) => [
    clothes(['学徒法衣', '学徒法裙'][sex] ?? '', sex, {
      Shape: dresses.学徒法衣,
      AC: 1,
      MaxAC: 2,
      Price: 50,
      Weight: 5,
    }),
    clothes(['青布道衣', '青布道裙'][sex] ?? '', sex, {
      Shape: dresses.青布道衣,
      AC: 1,
      MaxAC: 2,
      Price: 50,
      Weight: 5,
    }),
  ]),
  clothes('皮甲', 0, { Shape: dresses.皮甲, AC: 3, MaxAC: 5, Price: 900, Weight: 8, NeedLevel: 11 }),
  clothes('轻皮甲', 1, { Shape: dresses.皮甲, AC: 3, MaxAC: 5, Price: 900, Weight: 8, NeedLevel: 11 }),
  ...[0, 1].flatMap((sex) => [
    clothes(['重锁铠', '银鳞战裙'][sex] ?? '', sex, {
      Shape: dresses.重锁铠,
      AC: 5,
      MaxAC: 9,
      MAC: 1,
      MaxMAC: 2,
      Price: 5000,
      Weight: 23,
      Need: 10,
      NeedLevel: jobRequirement(WARRIOR, 22),
    }),
    clothes(['星纹法袍', '星纹法裙'][sex] ?? '', sex, {
      Shape: dresses.星纹法袍,
      AC: 3,
      MaxAC: 5,
      MAC: 3,
      MaxMAC: 4,
      MC: 1,
      MaxMC: 4,
      Price: 5000,
      Weight: 12,
      Need: 10,
      NeedLevel: jobRequirement(WIZARD, 22),
    }),
    clothes(['清风道袍', '清风道裙'][sex] ?? '', sex, {
      Shape: dresses.清风道袍,
      AC: 4,
      MaxAC: 6,
      MAC: 2,
      MaxMAC: 3,
      SC: 1,
      MaxSC: 4,
      Price: 5000,
      Weight: 15,
      Need: 10,
      NeedLevel: jobRequirement(TAOIST, 22),
    }),
  ]),
  ...withStdMode(15, [{ Name: '青铜头盔', AC: 1, MaxAC: 2, Price: 400, Weight: 4, ...newDurability }]),
  ...withStdMode(16, [
    { Name: '斗笠', MaxAC: 1, Price: 300, ...newDurability },
    { Name: '残破斗笠', icon: '斗笠', AniCount: UNWEARABLE_HAT, Price: 10, ...newDurability },
  ]),
  ...withStdMode(27, [{ Name: '皮腰带', AC: 1, MaxAC: 1, Price: 200, Weight: 2, ...newDurability }]),
  ...withStdMode(54, [
    { Name: '回气腰带', icon: '金腰带', MaxAC: 1, MaxMAC: 1, Price: 1500, Weight: 2, ...newDurability },
  ]),
  ...withStdMode(64, [{ Name: '金腰带', MaxAC: 2, MaxMAC: 1, Price: 1800, Weight: 2, ...newDurability }]),
  ...withStdMode(28, [{ Name: '皮靴', AniCount: 20, MaxAC: 1, Price: 900, Weight: 3, ...newDurability }]),
  ...withStdMode(52, [{ Name: '疾风靴', MaxMAC: 2, Price: 2500, Weight: 2, ...newDurability }]),
  ...withStdMode(62, [{ Name: '布鞋', MaxAC: 1, Price: 150, Weight: 2, ...newDurability }]),
  ...withStdMode(29, [{ Name: '勇气勋章', MaxDC: 1, MaxMC: 1, MaxSC: 1, Price: 2000, ...newDurability }]),
  ...withStdMode(30, [{ Name: '荣誉勋章', MaxAC: 1, MaxMAC: 1, HP: 20, Price: 2600, ...newDurability }]),
  ...withStdMode(48, [
    { Name: '圆盾', Shape: SHIELD_NUMBER, AC: 1, MaxAC: 3, Price: 2400, Weight: 10, ...newDurability },
  ]),
  ...withStdMode(51, [{ Name: '三清符囊', icon: '护身符', MaxSC: 1, Price: 1200, ...newDurability }]),
  ...withStdMode(53, [{ Name: '血玉', icon: '红宝石', AniCount: 1, DuraMax: 60_000, Price: 3000 }]),
  ...withStdMode(63, [{ Name: '守护石', MaxAC: 1, HP: 15, Price: 1600, ...newDurability }]),
  ...withStdMode(65, [{ Name: '军鼓', MaxDC: 1, HP: 30, Price: 2600, Weight: 5, ...newDurability }]),
  ...withStdMode(78, [{ Name: '骏马', Shape: HORSE_NUMBER, Reserved: RIDER_LOOK, Price: 20_000, ...newDurability }]),
  ...withStdMode(95, [{ Name: '青竹钓竿', icon: '长枪', AC: 1, MaxAC: 3, Price: 300, Weight: 3, ...newDurability }]),
  ...withStdMode(96, [{ Name: '香饵', icon: '灵草', AC: 2, MaxAC: 5, DuraMax: 100, Price: 60 }]),
];
