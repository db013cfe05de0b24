import { Multi } from '@talvino/power-band-curves';
import curves from '../../../assets/data/game-car-power-band-curves/high-peaks-spinout.json';
import { CarPhysicsSimulation } from '../../game/CarPhysicsSimulation';
import { CarDashboardInstruments } from '../../game/gui/CarDashboardInstruments';
import { EVENTS } from '../../game/utils/RaceDataModel';
import { tweenerPhysics } from '../../util/tween-clocks';
import { AnimatedObject3D } from '../meshes/AnimatedObject3D';
import type { KitTools } from './KitPage';

/** As large as a page of the kit can show it on a phone. */
const WIDTH = 640;
const HEIGHT = 340;
const HALF_MILE = 805;
const LINE = 1305;
/** From metres a second to what the dashboard shows. */
const DASHBOARD_SPEED = 1.609344 * 1.4;

const nothing = () => {};

/** A race without cars and track. The first gas counts down to the start; who has stopped, starts again. */
export class SampleRace extends AnimatedObject3D {
  readonly opponentRaceData = null;
  readonly player: CarPhysicsSimulation;
  readonly gui: CarDashboardInstruments;

  constructor(tools: KitTools) {
    super();
    this.player = new CarPhysicsSimulation({
      gearRpmToHpCurves: curves.map((anchors) => new Multi(anchors)),
      distanceEvents: [{ distance: HALF_MILE, action: () => this.gui.changeMode('braking', nothing) }],
      onCarStop: () => this.begin(),
    });
    const drive = (code: number) => () => this.player.userInput(code);
    this.gui = new CarDashboardInstruments({
      ...tools,
      carRaceController: this,
      buttonBehaviours: {
        gasButton: { onDown: () => this.giveGas(), onUp: drive(EVENTS.gasEnd) },
        brakePedal: { onDown: drive(EVENTS.brakesStart) },
        shifterPlus: { onSelect: drive(EVENTS.shiftUp) },
        shifterMinus: { onSelect: drive(EVENTS.shiftDown) },
        nitroButton: {
          onSelect: () => {
            this.player.userInput(EVENTS.useNitro);
            this.gui.nitroButton.nitroTimerValue.hide(nothing);
          },
        },
      },
      onReady: () => this.begin(),
    });
    this.player.startEvaluationSignal.add(this.gui.onStartEvaluation);
    this.player.shiftEvaluationSignal.add(this.gui.onShiftEvaluation);
    this.gui.onResize(WIDTH, HEIGHT);
    this.gui.position.set(-WIDTH / 2, -HEIGHT / 2, 0);
    this.add(this.gui);
  }

  override onEnterFrame(): void {
    const { gui, player } = this;
    gui.setRpm(player.engine.rpm);
    gui.setGear(player.gear);
    gui.setSpeed((-player.road.rpm / 60) * DASHBOARD_SPEED);
    gui.setNitroStrength(player.inputNitro.value);
    gui.setPosition(player.lastTirePosition / LINE);
    gui.update();
  }

  private begin(): void {
    const { gui, player } = this;
    player.reset();
    player.start();
    gui.setIdealShiftingRpms(player.calculateIdealShiftingRpms());
    gui.nitroButton.nitroTimerValue.setValue(1);
    gui.changeMode('starting', nothing);
  }

  private giveGas(): void {
    if (!this.player.gasHasBeenPressed) this.countDown(3);
    this.player.userInput(EVENTS.gasStart);
  }

  private countDown(seconds: number): void {
    this.gui.raceTimer.announce(seconds);
    if (seconds) tweenerPhysics.to({}, 1, { onComplete: () => this.countDown(seconds - 1) });
    else this.launch();
  }

  private launch(): void {
    for (const code of [EVENTS.clutchEnd, EVENTS.shiftUp, EVENTS.gasStart]) this.player.userInput(code);
    this.gui.changeMode('shifting', nothing);
  }
}
