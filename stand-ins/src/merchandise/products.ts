/** What the shop prints on: the choices for each thing, the first one taken unless said. */
export const products = [
  {
    id: 'mug',
    price: 16,
    colors: { legend: 'Inside', names: ['red', 'black', 'white'] },
    sizes: ['11 oz', '15 oz'],
    size: '11 oz',
  },
  {
    id: 'shirt',
    price: 28,
    colors: { legend: 'Color', names: ['white', 'heather', 'sand'] },
    sizes: ['S', 'M', 'L', 'XL'],
    size: 'M',
  },
  {
    id: 'poster',
    price: 35,
    colors: { legend: 'Frame', names: ['oak', 'black', 'white'] },
    sizes: ['14 × 12 in', '28 × 24 in'],
    size: '28 × 24 in',
  },
] as const;
