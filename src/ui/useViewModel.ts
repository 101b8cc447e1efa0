import { useLayoutEffect, useState, useSyncExternalStore } from "react";
import type { ViewModel } from "@/state/ViewModel";

/** Makes the view model of a screen, starts it once shown, and releases it when the screen goes. */
export function useViewModel<S extends object, VM extends ViewModel<S>>(
  make: () => VM & ViewModel<S>,
): [S, VM] {
  const [viewModel, replace] = useState(make);
  // Before the browser paints, so that what it loads is there sooner.
  // biome-ignore lint/correctness/useExhaustiveDependencies: it is made once, whatever `make` is later
  useLayoutEffect(() => {
    // While developing, an edited screen goes and comes back with its old state.
    if (!viewModel.isActive) return replace(make);
    viewModel.start();
    return () => viewModel.dispose();
  }, [viewModel]);
  return [useSyncExternalStore(viewModel.subscribe, viewModel.getState), viewModel];
}

/** Follows a view model that somebody else owns. */
export function useViewModelState<S extends object>(viewModel: ViewModel<S>): S {
  return useSyncExternalStore(viewModel.subscribe, viewModel.getState);
}
