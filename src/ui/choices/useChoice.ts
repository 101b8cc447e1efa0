import { useState } from "react";
import { isSameValue } from "@/model/isSameValue";
import { tellIfFailing } from "../dialogs/dialogs";

/**
 * What a control shows, how the reader changes it, and whether its owner still decides about the change. A choice is
 * shown at once; it stands unless `onChange` answers `false`, now or later, or fails, which the reader is told. A new
 * `value` always holds.
 */
export function useChoice<T>(
  value: T,
  onChange: (choice: T) => unknown,
): [shown: T, choose: (choice: T) => Promise<void>, isPending: boolean] {
  const [own, setOwn] = useState<{ given: T; settled: T; pending?: { choice: T } }>({
    given: value,
    settled: value,
  });
  if (!isSameValue(own.given, value)) setOwn({ given: value, settled: value });

  async function choose(choice: T): Promise<void> {
    const pending = { choice };
    let isAccepted = false;
    setOwn((now) => ({ ...now, pending }));
    await tellIfFailing(async () => {
      isAccepted = (await onChange(choice)) !== false;
    });
    setOwn((now) =>
      now.pending === pending ? { given: now.given, settled: isAccepted ? choice : now.settled } : now,
    );
  }

  return [own.pending ? own.pending.choice : own.settled, choose, own.pending !== undefined];
}
