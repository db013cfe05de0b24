import { paints } from '../paints/kind';
import type { PaintChoice } from './recipes';

/** The numbers of a paint or of a metal, as the app keeps them. */
export interface Finish {
  diffuse: string;
  cubemapDiffuseReflectivity?: number;
  metalBaseColor?: string;
  metalBaseReflectivity?: number;
  cubemapDiffuseMetalBaseMix?: number;
  topCoatReflectivity: number;
  topCoatFilterColor: string;
  topCoatEnvMap?: 'diffuse' | 'metalBase' | 'topCoat' | 'environment';
  fresnelPower?: number;
  fresnelMin?: number;
  paintName?: string;
  standardColor?: boolean;
}

const COMMON = 'basic';

const library: Record<string, Record<string, Finish>> = {};
await paints.make((_, content) => Object.assign(library, JSON.parse(content.toString())), {
  read: () => Buffer.of(),
});

/** A finish of the library, as it is in a surrounding. */
export function getFinish(name: string, surrounding = COMMON): Finish {
  const variants = library[name];
  const finish = variants?.[surrounding] ?? variants?.[COMMON];
  if (!finish) throw new Error(`the paint library has no "${name}"`);
  return finish;
}

/** What the app's colour menu makes of a choice: an own colour takes the place of both layers' colours. */
export function mixPaint({ paint, color }: PaintChoice, surrounding?: string): Finish {
  const finish = getFinish(paint, surrounding);
  return color
    ? { ...finish, diffuse: color, metalBaseColor: color, paintName: 'Custom Color', standardColor: false }
    : finish;
}
