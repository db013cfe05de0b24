import { time } from '@talvino/time';
import { type Material, type Mesh, MeshBasicMaterial } from 'three';

export type MaterialTable = Record<string, Material | undefined>;

/** Missing names are reported together, this many milliseconds after the first. */
const REPORT_DELAY = 2000;

/** Shows a mesh whose material is not in the table: in white, whether or not its geometry has colours. */
export const defaultMaterial = new MeshBasicMaterial({ wireframe: true });

const missing: string[] = [];
let isReported = true;

function report(): void {
  if (isReported) return;
  isReported = true;
  console.warn(`MISSING MATERIALS: ${missing.join(', ')}`);
}

/** Gives a mesh the material that it names. */
export function MaterialAssigner(mesh: Mesh & { materialName?: string }, table: MaterialTable): void {
  const name = mesh.materialName ?? (mesh.material as Material).name;
  const material = Object.hasOwn(table, name) ? table[name] : undefined;
  mesh.material = material ?? defaultMaterial;
  if (material || missing.includes(name)) return;
  missing.push(name);
  isReported = false;
  time.setTimeout(report, REPORT_DELAY);
}
