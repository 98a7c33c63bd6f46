import { booleanAttribute, signal, type WritableSignal } from '@angular/core';

/**
 * Makes a property behave like a boolean HTML attribute. It takes what a template may write (`""`, `"false"`, a boolean)
 * and reads as its own name or null, ready to be bound to the host: `'[attr.disabled]': 'disabled'`.
 *
 * For an `input()` use its transform `booleanAttribute`; this is for a plain property that code sets too.
 */
export function BooleanAttribute(): (target: object, name: string, accessor?: PropertyDescriptor) => void {
  return (_, name, accessor) => {
    const states = new WeakMap<object, WritableSignal<boolean>>();
    const stateOf = (instance: object) => {
      const state = states.get(instance) ?? signal(false);
      states.set(instance, state);
      return state;
    };
    return {
      configurable: true,
      enumerable: true,
      get(this: object) {
        return (accessor?.get ? accessor.get.call(this) : stateOf(this)()) ? name : null;
      },
      set(this: object, value: unknown) {
        if (accessor?.set) accessor.set.call(this, booleanAttribute(value));
        else stateOf(this).set(booleanAttribute(value));
      },
    };
  };
}
