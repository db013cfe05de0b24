/*
 * Shows the counters, progress bars and pictures of menus in three columns, with buttons that
 * change some of them. The SPEND button does not touch a counter: it changes the credits in the
 * controller's user data. The NEXT STEP button drives its progress bar directly, with the current
 * step kept in a closure.
 */
import { CarStatPanel } from '../../SideBar/common/CarStatPanel';
import { CarStatsWidgets } from '../../SideBar/common/CarStatsWidgets';
import { CircularImage } from '../../SideBar/common/CircularImage';
import { CreditsCounter } from '../../SideBar/common/CreditsCounter';
import { ManagedImage } from '../../SideBar/common/ManagedImage';
import { PartsProgressIndicator } from '../../SideBar/common/PartsProgressIndicator';
import { ProgressBar } from '../../SideBar/common/ProgressBar';
import { SlotButton } from '../../SideBar/common/SlotButton';
import type { KitPageContent } from '../KitPage';
import { columnExample } from '../menuExample';

export const counters: KitPageContent = {
  background: 0xe9e9e9,
  rows: [
    {
      title: 'COUNTERS OF MENUS',
      examples: {
        amounts: columnExample(({ controller, renderRegion }) => {
          // This is the controller's own user data, not a copy, so a press changes the credits for
          // whatever else reads them.
          const { userData } = controller;
          const spend = new SlotButton({ controller, text: 'SPEND 1,500' });
          // The balance is read at the time of the press, so repeated presses add up: 5000 becomes
          // 3500 and then 2000.
          spend.onSelect = () => userData.changeUserCredits(userData.data.userCredits - 1500);
          return [
            new PartsProgressIndicator({ renderRegion, text: 'brakes', progress: 0.8 }),
            new PartsProgressIndicator({ renderRegion, text: 'speed', progress: 0.3 }),
            new CreditsCounter({
              controller,
              counterType: 'cost',
              title: 'COST',
              listenToMethod: userData.listenToGamePartCost,
            }),
            new CreditsCounter({ controller }),
            spend,
          ];
        }),
        'steps and results': columnExample((tools) => {
          const steps = new ProgressBar({ thickness: 5, height: 35 });
          const next = new SlotButton({ ...tools, text: 'NEXT STEP' });
          let step = 0;
          next.onSelect = () => {
            // Wraps by the bar's real number of steps, so the count is not repeated here: with
            // four steps, 3 is followed by (3 + 1) % 4 = 0.
            step = (step + 1) % steps.barArray.length;
            steps.setStep(step);
          };
          return [
            steps,
            next,
            new CarStatsWidgets({ ...tools, heightMax: 90 }),
            new CarStatPanel({ ...tools, iconName: 'trophy-wins.png' }),
          ];
        }),
        pictures: columnExample(({ controller, renderRegion }) => {
          const portrait = new CircularImage({ renderRegion, height: 120 });
          const car = new ManagedImage({ width: 106, height: 150 });
          // The pictures are requested separately from construction, which sets just the sizes;
          // the paths are the controller's defaults.
          portrait.prepareAndShowImage(controller.paths.defaultUserImage);
          car.prepareAndShowImage(controller.paths.defaultCarImage);
          return [portrait, car];
        }),
      },
    },
  ],
};
