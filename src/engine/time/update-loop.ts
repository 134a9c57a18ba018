interface UpdatedComponent {
  readonly isRunning: boolean;
  readonly hasUpdate: boolean;
  callStart(): void;
  callUpdate(dt: number): void;
}

/** Calls `start` and `update` of the enabled components, in the order in which they were enabled. */
class UpdateLoop {
  /** Components that were enabled since the last tick. */
  private readonly enabledComponents = new Set<UpdatedComponent>();
  /** Components whose `update` runs in every tick. */
  private readonly updatedComponents = new Set<UpdatedComponent>();

  add(component: UpdatedComponent) {
    this.enabledComponents.add(component);
  }

  /** Called when a component is disabled. */
  remove(component: UpdatedComponent) {
    this.enabledComponents.delete(component);
    this.updatedComponents.delete(component);
  }

  tick(dt: number) {
    const newlyEnabled = [...this.enabledComponents];
    // A `start` may enable other components. Their own `start` runs in the next tick.
    this.enabledComponents.clear();
    for (const component of newlyEnabled) {
      if (component.isRunning) component.callStart();
      if (component.isRunning && component.hasUpdate) this.updatedComponents.add(component);
    }
    for (const component of this.updatedComponents) component.callUpdate(dt);
  }
}

export const updateLoop = new UpdateLoop();
