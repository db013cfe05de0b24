export { EaseRemapper, type TimeRemapper } from './EaseRemapper';
export { RafTweener } from './RafTweener';
export { RawTweener, type Tween, type TweenOptions } from './RawTweener';
export { timingMakerOverlappedStagger } from './timingMakerOverlappedStagger';
