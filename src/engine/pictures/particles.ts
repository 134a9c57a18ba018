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
  lifetime: number;
  speedX: number;
  speedY: number;
  spin: number;
  scale: number;
}

const randomBetween = ([from, to]: Range) => from + Math.random() * (to - from);

const FADE_IN_SECONDS = 0.25;
const FADE_OUT_SECONDS = 0.5;

/** Rain of small things, such as snow or gold. */
export class ParticleSystem extends Component {
  private readonly view = new Container();
  private readonly particles: Particle[] = [];
  private spec: ParticleSpec | null = null;
  /** The shape that all particles share. */
  private shapeContext: GraphicsContext | null = null;
  /** Number of new particles that are due, with the fraction of the next one. */
  private dueParticles = 0;

  override attach(node: Component['node']) {
    super.attach(node);
    node.addView(this.view);
  }

  get count() {
    return this.particles.length;
  }

  /** Starts anew with this kind of particle. */
  play(spec: ParticleSpec) {
    this.stop();
    this.spec = spec;
    this.shapeContext = new GraphicsContext();
    for (const { at = [0, 0], radius, color, alpha = 1 } of spec.shape)
      this.shapeContext.ellipse(at[0], -at[1], ...radius).fill({ color, alpha });
  }

  stop() {
    for (const { view } of this.particles.splice(0)) view.destroy();
    this.shapeContext?.destroy();
    this.shapeContext = null;
    this.spec = null;
    this.dueParticles = 0;
  }

  protected override update(dt: number) {
    const { spec, shapeContext } = this;
    if (!spec || !shapeContext) return;
    this.dueParticles += spec.rate * dt;
    while (this.dueParticles >= 1) {
      this.addParticle(spec, shapeContext);
      this.dueParticles -= 1;
    }
    for (const particle of [...this.particles]) {
      particle.age += dt;
      if (particle.age >= particle.lifetime) {
        this.particles.splice(this.particles.indexOf(particle), 1);
        particle.view.destroy();
        continue;
      }
      particle.speedY -= (spec.gravity ?? 0) * dt;
      particle.view.x += particle.speedX * dt;
      particle.view.y -= particle.speedY * dt;
      particle.view.angle -= particle.spin * dt;
      if (spec.flip) particle.view.scale.x = particle.scale * Math.cos(particle.age * spec.flip * 2 * Math.PI);
      const remaining = particle.lifetime - particle.age;
      particle.view.alpha = Math.min(1, particle.age / FADE_IN_SECONDS, remaining / FADE_OUT_SECONDS);
    }
  }

  protected override onDestroy() {
    this.stop();
  }

  private addParticle(spec: ParticleSpec, shapeContext: GraphicsContext) {
    const view = new Graphics(shapeContext);
    const [width, height] = spec.area;
    const scale = randomBetween(spec.scale);
    view.position.set((Math.random() - 0.5) * width, (Math.random() - 0.5) * height);
    view.scale.set(scale);
    view.alpha = 0;
    this.view.addChild(view);
    this.particles.push({
      view,
      age: 0,
      lifetime: randomBetween(spec.life),
      speedX: randomBetween(spec.speedX),
      speedY: randomBetween(spec.speedY),
      spin: randomBetween(spec.spin ?? [0, 0]),
      scale,
    });
  }
}
