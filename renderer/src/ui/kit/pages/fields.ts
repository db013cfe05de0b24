/*
 * Shows text fields, search fields, drop-downs and boxes in the states that a menu can give them:
 * empty, filled, wrong, and hidden as a password. Two of the examples are columns inside a menu,
 * and the field with a caption stands alone. Constructor parameters start with the spread menu or
 * tools where a widget needs them, so that the options after the spread win.
 */
import { LabelledToggleSwitch } from '../../SideBar/ColorPicker/LabelledToggleSwitch';
import { DropDownTextMenu } from '../../SideBar/common/DropDownTextMenu';
import { InputField } from '../../SideBar/common/InputField';
import { InputFieldBox } from '../../SideBar/common/InputFieldBox';
import { LabelledCheckBox } from '../../SideBar/common/LabelledCheckBox';
import { LocationSearchField } from '../../SideBar/common/LocationSearchField';
import { SearchField } from '../../SideBar/common/SearchField';
import { InputFieldWithUnderText } from '../../SideBar/meshes/InputFieldWithUnderText';
import type { KitPageContent } from '../KitPage';
import { columnExample } from '../menuExample';

/**
 * Puts the field in its error state without any validation, and returns the same field so that the
 * call can stand inside a list.
 */
const wrong = (field: InputField): InputField => {
  field.errorValue.setValue(1);
  return field;
};

/**
 * The location fields differ in their icons: one is without the magnifying glass, one without the
 * compass, and the one among the choices keeps the defaults for both.
 */
export const fields: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'FIELDS, CHOICES AND BOXES TO TICK',
      examples: {
        fields: columnExample((menu) => [
          new SearchField(menu),
          new LocationSearchField({ ...menu, hasMagnifyingGlassIcon: false, marginBottom: 20 }),
          new LocationSearchField({ ...menu, text: 'Paris', hasCompass: false, marginBottom: 20 }),
          new InputField({ ...menu, text: '', underline: true, height: 56, lineTopPosition: 18 }),
          wrong(new InputField({ ...menu, text: 'Wrong', underline: true, height: 56, lineTopPosition: 18 })),
          new InputField({ ...menu, text: 'secret', inputType: 'password', underline: true, height: 56 }),
        ]),
        'box and caption': (tools) => {
          // The default text and the caption have the same words, and the field is filled, so the
          // caption can be judged beside a real value.
          const field = new InputFieldWithUnderText({
            ...tools,
            text: 'zoe@example.com',
            defaultText: 'Enter email address',
            underline: true,
            underText: { text: 'Enter email address', size: 7, topOffet: 6 },
          });
          // This field is not in a menu, so no `onResize` of a menu reaches it from here and its
          // width has to be set by hand.
          field.setWidth(150);
          return field;
        },
        'choices and boxes': columnExample((menu) => [
          new DropDownTextMenu({
            ...menu,
            text: 'latest',
            texts: ['latest', 'most popular', 'alphabetical', 'most shared'],
          }),
          new LocationSearchField({ ...menu, marginTop: 20 }),
          new InputFieldBox({ ...menu, text: '1,500', align: 'center', weight: 'bold', height: 50 }),
          new LabelledCheckBox({ labelText: 'MATCH COLOR' }),
          new LabelledCheckBox({ labelText: 'A label that goes on in a second line', align: 'left' }),
          new LabelledToggleSwitch({
            ...menu,
            labelText: 'CHROMIFY',
            switchWidth: 55,
            switchHeight: 23,
            fontSize: 9.5,
            spacingBetweenSwitchAndLabelX: 20,
          }),
        ]),
      },
    },
  ],
};
