import { Container, Graphics, GraphicsContext } from 'pixi.js';
import { Component } from '../tree/component';

type Range = readonly [from: number, to: number];

/** A particle's picture is a few ellipses on top of each other. */
export interface ParticleSpec {
  readonly shape: readonly {
    readonly at?: readonly [x: number, y: number];
    readonly radius: readonly [x: number, y: number];
    readonly color: number;
    readonly alpha?: number;
  }[];
  /** Number of new particles per second. */
  readonly rate: number;
  /** Seconds. */
  readonly life: Range;
  /** Size of the box in which particles appear, around the node. */
  readonly area: readonly [width: number, height: number];
  /** Units a second, y up. */
  readonly speedX: Range;
  readonly speedY: Range;
  readonly gravity?: number;
  readonly scale: Range;
  /** Degrees a second. */
  readonly spin?: Range;
  /** Turns per second around the particle's vertical axis, like a spinning coin. */
  readonly flip?: number;
}

interface Particle {
  view: Graphics;
  age: number;
  life: number;
  speedX: number;
  speedY: number;
  spin: number;
  scale: number;
}

const between = ([from, to]: Range) => from + Math.random() * (to - from);

/** Rain of small things, such as snow or gold. */
export class ParticleSystem extends Component {
  private readonly view = new Container();
  private readonly living: Particle[] = [];
  private spec: ParticleSpec | null = null;
  private picture: GraphicsContext | null = null;
  /** Number of new particles that are due, with the fraction of the next one. */
  private due = 0;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  get count() {
    return this.living.length;
  }

  /** Starts anew with this kind of particle. */
  play(spec: ParticleSpec) {
    this.stop();
    this.spec = spec;
    this.picture = new GraphicsContext();
    for (const { at = [0, 0], radius, color, alpha = 1 } of spec.shape)
      this.picture.ellipse(at[0], -at[1], ...radius).fill({ color, alpha });
  }

  stop() {
    for (const { view } of this.living.splice(0)) view.destroy();
    this.picture?.destroy();
    this.picture = null;
    this.spec = null;
    this.due = 0;
  }

  protected override update(dt: number) {
    const { spec, picture } = this;
    if (!spec || !picture) return;
    this.due += spec.rate * dt;
    while (this.due >= 1) {
      this.addParticle(spec, picture);
      this.due -= 1;
    }
    for (const one of [...this.living]) {
      one.age += dt;
      if (one.age >= one.life) {
        this.living.splice(this.living.indexOf(one), 1);
        one.view.destroy();
        continue;
      }
      one.speedY -= (spec.gravity ?? 0) * dt;
      one.view.x += one.speedX * dt;
      one.view.y -= one.speedY * dt;
      one.view.angle -= one.spin * dt;
      if (spec.flip) one.view.scale.x = one.scale * Math.cos(one.age * spec.flip * 2 * Math.PI);
      // Particles fade in and out.
      one.view.alpha = Math.min(1, one.age * 4, (one.life - one.age) * 2);
    }
  }

  protected override onDestroy() {
    this.stop();
  }

  private addParticle(spec: ParticleSpec, picture: GraphicsContext) {
    const view = new Graphics(picture);
    const [width, height] = spec.area;
    const scale = between(spec.scale);
    view.position.set((Math.random() - 0.5) * width, (Math.random() - 0.5) * height);
    view.scale.set(scale);
    view.alpha = 0;
    this.view.addChild(view);
    this.living.push({
      view,
      age: 0,
      life: between(spec.life),
      speedX: between(spec.speedX),
      speedY: between(spec.speedY),
      spin: between(spec.spin ?? [0, 0]),
      scale,
    });
  }
}
