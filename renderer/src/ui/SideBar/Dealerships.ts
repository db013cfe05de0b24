import { colors } from '../colors';
import { ManagedImage } from './common/ManagedImage';
import { PageBreak } from './common/PageBreak';
import { SubTitle } from './common/SubTitle';
import { Title } from './common/Title';
import { MenuBase } from './MenuBase';
import type { MenuParams } from './types';

/** Of the cars' pictures. */
const ASPECT = 1.9;

/** Beside the dealers who have cars like the one that it shows. */
export class Dealerships extends MenuBase {
  readonly carImage: ManagedImage;
  readonly title: Title;
  readonly subtitle: SubTitle;

  constructor(params: MenuParams) {
    super(params);
    const { controller, renderRegion } = params;
    const width = controller.mobile ? 80 : 106;
    this.carImage = new ManagedImage({
      renderRegion,
      fitUvs: true,
      width,
      height: width / ASPECT,
      heightMin: width + 20,
      heightMax: width + 20,
      marginTop: 40,
      marginBottom: 30,
    });
    this.title = new Title({ text: 'TOP 3 MATCHES', marginTop: 10 });
    this.subtitle = new SubTitle({ text: 'NEAR YOU', marginTop: 10, fontSize: 12, color: colors.gray });
    this.add(this.carImage);
    this.add(new PageBreak({ scaleWidthFactor: 0.25, marginTop: 10, heightMin: 20, heightMax: 30 }));
    this.add(this.title);
    this.add(this.subtitle);
  }

  /** A message leads to dealers for the car that it tells of, the summary to those for the current one. */
  override reset(): void {
    super.reset();
    const { navigation, dataProvider, paths } = this.controller;
    const url =
      navigation.getCurrentSectionName() === 'dealershipSummary'
        ? dataProvider.getCurrentCar()?.images?.medium
        : dataProvider.getNotificationCarImage();
    this.carImage.replaceImage(url || paths.defaultCarImage);
  }
}
