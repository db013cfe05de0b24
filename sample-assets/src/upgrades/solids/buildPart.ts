/*
 * Walks a tree of nodes and collects all their solids in one mesh. Each node may stand in several
 * places; for each of them its matrix is joined to that of its parent, its children follow with
 * that matrix and its material, and then its own shapes are added. Every shape gets an entry in
 * `axes`, whose position is the number its triangles carry.
 */
import type { PartNode } from '../design';
import { addBlade } from './blade';
import { addCog } from './cog';
import { addBox, addExtrusion } from './extruded';
import { addLoft } from './loft';
import { IDENTITY, type Matrix, multiply, place } from './placement';
import { PartMesh, Solid } from './Solid';
import { addTube } from './tube';
import { addLathe } from './turned';

/**
 * For nodes that name no material and have no ancestor that does.
 */
const MATERIAL = 'steel';

/** How each kind of solid is made, and which axis of its own a lathe would have turned it about. */
const kinds: {
  [Kind in keyof PartNode]?: {
    add(solid: Solid, shape: NonNullable<PartNode[Kind]>, node: PartNode): void;
    axis?: 'y' | 'z';
  };
} = {
  lathe: { add: addLathe, axis: 'y' },
  extrude: { add: addExtrusion },
  box: { add: addBox },
  tube: { add: addTube },
  loft: { add: addLoft },
  blade: { add: addBlade },
  cog: { add: addCog, axis: 'z' },
};

/**
 * `around` goes before `copies`, and an `around` of 0 counts as none. An empty list of either
 * gives no places, so the node and its children vanish.
 */
function placesOf(node: PartNode): Matrix[] {
  const own = place(node);
  const { around, copies } = node;
  if (around) {
    // A number spreads the places evenly: 3 gives 0, 120 and 240 degrees. The node is placed first
    // and turned about the parent's axis afterwards, so its distance from the axis becomes the
    // radius of the ring.
    const angles =
      typeof around === 'number' ? Array.from({ length: around }, (_, i) => (i * 360) / around) : around;
    return angles.map((angle) =>
      multiply(place({ turn: node.about === 'z' ? [0, 0, angle] : [0, angle, 0] }), own),
    );
  }
  if (copies) return copies.map((at) => multiply(place({ at }), own));
  return [own];
}

/** `numberOf` gives the materials their numbers. */
export function buildPart(
  nodes: PartNode[],
  pieces: Record<string, PartNode[]>,
  numberOf: (material: string) => number,
): PartMesh {
  const mesh = new PartMesh();
  const addNode = (node: PartNode, within: Matrix, inherited: string) => {
    const material = node.material ?? inherited;
    for (const own of placesOf(node)) {
      const matrix = multiply(within, own);
      // No `use` means no shared nodes, while an unknown name gives undefined and stops the build.
      const shared = node.use ? pieces[node.use] : [];
      if (!shared) throw new Error(`no piece ${node.use}`);
      for (const child of [...shared, ...(node.parts ?? [])]) addNode(child, matrix, material);
      for (const [kind, { add, axis = node.turned ? 'z' : undefined }] of Object.entries(kinds)) {
        const shape = node[kind as keyof PartNode];
        if (!shape) continue;
        // The matrix has rows of four: its column 1 is where the solid's y axis points, column 2
        // its z axis, and column 3 its origin.
        const column = axis === 'y' ? 1 : 2;
        // Has to come before `add`, as `addTriangle` takes the last entry's position as the
        // solid's number. Shapes without an axis push undefined to keep the count right.
        mesh.axes.push(
          axis && [
            [matrix[3]!, matrix[7]!, matrix[11]!],
            [matrix[column]!, matrix[4 + column]!, matrix[8 + column]!],
          ],
        );
        add(new Solid(mesh, matrix, numberOf(material)), shape as never, node);
      }
    }
  };
  for (const node of nodes) addNode(node, IDENTITY, MATERIAL);
  return mesh;
}
