/*
 * Runs the game's physics and dashboard as a widget, in a loop. Buttons send event codes to the
 * simulation, the simulation's signals go to the dashboard, and onEnterFrame copies the current
 * readings across. A RaceCoordinator leads through the race: it is told to brake at HALF_MILE, and
 * begin resets and restarts it when the dashboard is ready and whenever the car stops.
 */
import { Multi } from '@talvino/power-band-curves';
import curves from '../../../assets/data/game-car-power-band-curves/high-peaks-spinout.json';
import { CarPhysicsSimulation } from '../../game/CarPhysicsSimulation';
import { CarDashboardInstruments } from '../../game/gui/CarDashboardInstruments';
import { RaceCoordinator } from '../../game/RaceCoordinator';
import { EVENTS } from '../../game/utils/RaceDataModel';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import type { KitTools } from './KitPage';

/** As large as a page of the kit can show it on a phone. */
const WIDTH = 640;
const HEIGHT = 340;
const HALF_MILE = 805;
const LINE = 1305;
/** From metres a second to what the dashboard shows. */
const DASHBOARD_SPEED = 1.609344 * 1.4;

/** A race without cars and track, and without an end: who has stopped, starts again. */
export class SampleRace extends AnimatedObject3D {
  /**
   * This object is itself the dashboard's carRaceController, so this field and player can be read
   * from there.
   */
  readonly opponentRaceData = null;
  readonly player: CarPhysicsSimulation;
  readonly gui: CarDashboardInstruments;
  private readonly coordinator: RaceCoordinator;

  constructor(tools: KitTools) {
    super();
    this.player = new CarPhysicsSimulation({
      gearRpmToHpCurves: curves.map((anchors) => new Multi(anchors)),
      distanceEvents: [{ distance: HALF_MILE, action: () => this.coordinator.goToBraking() }],
      onCarStop: () => this.begin(),
    });
    const drive = (code: number) => () => this.player.userInput(code);
    this.gui = new CarDashboardInstruments({
      ...tools,
      carRaceController: this,
      buttonBehaviours: {
        gasButton: { onDown: drive(EVENTS.gasStart), onUp: drive(EVENTS.gasEnd) },
        brakePedal: { onDown: drive(EVENTS.brakesStart) },
        shifterPlus: { onSelect: drive(EVENTS.shiftUp) },
        shifterMinus: { onSelect: drive(EVENTS.shiftDown) },
        nitroButton: { onSelect: drive(EVENTS.useNitro) },
      },
      // Needs the coordinator, which is created further down, so it must not be called before the
      // constructor gets there.
      onReady: () => this.begin(),
    });
    this.player.startEvaluationSignal.add(this.gui.onStartEvaluation);
    this.player.shiftEvaluationSignal.add(this.gui.onShiftEvaluation);
    // Stands in for the pause control: it never reports a pause and ignores requests.
    const pause = { isPaused: () => false, setDesire() {} };
    this.coordinator = new RaceCoordinator([this.player], this.gui, pause);
    this.gui.onResize(WIDTH, HEIGHT);
    // Moves the dashboard back by half its size, to (-320, -170), so that its middle lies at this
    // widget's origin.
    this.gui.position.set(-WIDTH / 2, -HEIGHT / 2, 0);
    this.add(this.gui);
  }

  override onEnterFrame(): void {
    const { gui, player } = this;
    gui.setRpm(player.engine.rpm);
    gui.setGear(player.gear);
    // The sign is turned and minutes become seconds: a road rpm of -1800 gives 30, shown as about
    // 67.6.
    gui.setSpeed((-player.road.rpm / 60) * DASHBOARD_SPEED);
    gui.setNitroStrength(player.inputNitro.value);
    // The position is a share of LINE, so braking begins at 805 / 1305, about 0.62.
    gui.setPosition(player.lastTirePosition / LINE);
    gui.update();
  }

  private begin(): void {
    this.coordinator.reset();
    // The reset is over when everything has gone.
    this.gui.changeMode('nothing', () => this.coordinator.startRace());
  }
}
