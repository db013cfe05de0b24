/*
 * Shows text fields in different states and the keyboard on its own. Every field comes from one
 * helper that adds shared settings to the kit's tools, so an example names only what is special
 * about it.
 */
import { EditableText, type EditableTextOptions } from '../../meshes/EditableText';
import { Keyboard } from '../../meshes/Keyboard';
import type { KitPageContent, KitTools } from '../KitPage';

/**
 * The order of the spreads decides: the shared settings win over the tools, and the example's
 * options win over both.
 */
const field = (options: Partial<EditableTextOptions>) => (tools: KitTools) =>
  new EditableText({
    ...tools,
    size: 12,
    weight: 'regular',
    color: 0x404040,
    caretOffsetY: 3,
    editable: true,
    ...options,
  });

export const typing: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'EDITABLE TEXT',
      examples: {
        text: field({ text: 'My new car' }),
        'two lines': field({ text: 'A text that goes on in the next line', width: 120, align: 'left' }),
        email: field({ text: 'zoe@example.com', inputType: 'email' }),
        password: field({ text: 'secret', inputType: 'password' }),
        'default text': field({ text: '', defaultText: 'SEARCH', enforceDefaultText: true }),
      },
    },
    {
      title: 'KEYBOARD',
      share: 2.4,
      examples: {
        '': (tools) => {
          const keyboard = new Keyboard(tools);
          // The keyboard is made from the tools alone, so its size is given before it is returned.
          keyboard.setSize(480, 190);
          return keyboard;
        },
      },
    },
  ],
};
