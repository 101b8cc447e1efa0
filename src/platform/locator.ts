// biome-ignore lint/suspicious/noExplicitAny: a class is looked up whatever its constructor takes
export type Class<T> = abstract new (...args: any[]) => T;

const makers = new Map<Class<unknown>, () => unknown>();
const instances = new Map<Class<unknown>, unknown>();

/** Registers how the one instance of a class is made. It is made when first asked for. */
export function register<T>(type: Class<T>, make: () => T): void {
  makers.set(type, make);
  instances.delete(type);
}

/** Registers instances that are there already, each under its own class. */
export function registerAll(instances: Record<string, object>): void {
  for (const instance of Object.values(instances)) {
    register(instance.constructor as Class<object>, () => instance);
  }
}

/** The one instance of a class. One that needs no arguments is made without having been registered. */
export function locate<T>(type: Class<T>): T {
  if (instances.has(type)) return instances.get(type) as T;
  const make = makers.get(type);
  if (!make && type.length > 0) throw new Error(`${type.name} is not registered`);
  const instance = (make ? make() : new (type as new () => T)()) as T;
  instances.set(type, instance);
  return instance;
}

export function isRegistered(type: Class<unknown>): boolean {
  return makers.has(type);
}

/** Forgets everything. Waits for the instances that have a `dispose`: they finish what they are about. */
export async function resetLocator(): Promise<void> {
  const all = [...instances.values()] as { dispose?: () => unknown }[];
  makers.clear();
  instances.clear();
  await Promise.all(all.map((instance) => instance.dispose?.()));
}
