import { Manager } from '../../environments/Manager';
import { FIRST_ENVIRONMENT } from '../../environments/names';
import type { ViewsAndUI } from '../ViewsAndUI';

type Done = () => void;

declare module '../ViewsAndUI' {
  interface ViewsAndUI {
    environment: EnvironmentManager;
    /** The world around the car; "" until the first one has loaded. */
    currentEnvironmentName: string;
    /** Runs once, before the next environment is loaded. */
    environmentInit?: (next: Done) => void;
  }
}

class EnvironmentManager extends Manager {
  constructor(private readonly owner: ViewsAndUI) {
    super(owner, {
      mobile: owner.mobile,
      path: owner.paths.environment,
      scene: owner.sceneCarAndEnvironment,
      renderer: owner.view.renderer,
    });
  }

  /** Goes to where the current car belongs. */
  changeToCustom(done?: Done, covered?: Done): void {
    const { dataProvider, Renderer } = this.owner;
    const name = dataProvider.getCustomEnvironmentName() || FIRST_ENVIRONMENT;
    if (this.isLoaded(name)) {
      covered?.();
      done?.();
    } else {
      Renderer.changeEnvironment(name, true, done, covered);
    }
  }
}

export function EnvironmentDecorator(controller: ViewsAndUI): void {
  controller.environment = new EnvironmentManager(controller);
}
