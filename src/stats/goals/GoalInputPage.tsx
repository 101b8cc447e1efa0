import { useEffect, useState } from "react";
import { LogEntryPage } from "@/books/log/LogEntryPage";
import { beganOn, type GoalEntry } from "@/model/goals/dailyGoal";
import type { GoalUnit } from "@/model/goals/GoalModel";
import { readingDayStart } from "@/model/stats/readingDays";
import { locate } from "@/platform/locator";
import { useSettings } from "@/state/useSettings";
import { DurationParts } from "@/text/durations";
import { formatNumberCompact } from "@/text/numbers";
import { translate } from "@/text/texts";
import { parseDoubleLenient } from "@/text/typedNumbers";
import { ChipChoiceGroup } from "@/ui/choices/ChipChoiceGroup";
import { showMessageDialog, tellIfFailing } from "@/ui/dialogs/dialogs";
import { DurationInput } from "@/ui/fields/DurationInput";
import { keyboards } from "@/ui/fields/keyboards";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import { TitledSection } from "@/ui/headers/TitledSection";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { GetDailyGoalAtUseCase, type GoalSubmitType, SaveDailyGoalUseCase } from "./dailyGoalUseCases";

declare module "@/ui/navigation/screens" {
  interface Screens {
    goal_input: { args: { title: string; unit: GoalUnit; value: number } };
  }
}

const UNITS: readonly GoalUnit[] = ["time", "page", "percent", "bookCount"];
const SUBMIT_TYPES: readonly GoalSubmitType[] = ["editOldGoal", "addNewGoal"];

/** How much the reader wants to read each day. */
export default function GoalInputPage({ title, ...given }: ScreenArgs<"goal_input">) {
  const [unit, setUnit] = useState(given.unit);
  const [value, setValue] = useState(given.value);
  const [submitType, setSubmitType] = useState<GoalSubmitType>("editOldGoal");
  const [present, setPresent] = useState<GoalEntry | null>(null);
  useEffect(() => {
    void locate(GetDailyGoalAtUseCase).call(new Date()).then(setPresent);
  }, []);
  const hasChanges = unit !== given.unit || value !== given.value;

  function chooseUnit(chosen: GoalUnit): void {
    if ((unit === "time") !== (chosen === "time")) setValue(0);
    setUnit(chosen);
  }

  async function save(): Promise<boolean> {
    if (value > 0) return tellIfFailing(() => locate(SaveDailyGoalUseCase).call({ unit, value }, submitType));
    await showMessageDialog(translate("goal.input.error.invalidGoal"));
    return false;
  }

  return (
    <LogEntryPage title={title} hasChanges={hasChanges} onSave={save}>
      <TitledSection title={translate("goal.input.selectCondition")} padding={16}>
        <ChipChoiceGroup
          label={translate("goal.input.selectCondition")}
          options={UNITS.map((each) => translate(`goal.${each}.title`))}
          selectedIndex={UNITS.indexOf(unit)}
          onSelect={(index) => chooseUnit(UNITS[index]!)}
        />
      </TitledSection>
      <AmountField key={unit} unit={unit} value={value} onChange={setValue} />
      {canChooseSubmitType(present, unit, value) && (
        <TitledSection title={translate("goal.edit.selectSubmitType")} padding={16}>
          <ChipChoiceGroup
            label={translate("goal.edit.selectSubmitType")}
            options={[translate("goal.edit.editOldGoal"), translate("goal.edit.daily.addNewGoal")]}
            selectedIndex={SUBMIT_TYPES.indexOf(submitType)}
            onSelect={(index) => setSubmitType(SUBMIT_TYPES[index]!)}
          />
        </TitledSection>
      )}
    </LogEntryPage>
  );
}

/** Only a goal that ruled earlier days can be left to them. */
function canChooseSubmitType(present: GoalEntry | null, unit: GoalUnit, value: number): boolean {
  if (!present || beganOn(present, readingDayStart(new Date()))) return false;
  return unit !== present.value.condition || value !== present.value.goal;
}

interface AmountFieldProps {
  unit: GoalUnit;
  value: number;
  onChange: (value: number) => void;
}

function AmountField({ unit, value, onChange }: AmountFieldProps) {
  const { percentWithDecimalPoints } = useSettings();
  if (unit === "time") {
    return (
      <TitledSection title={translate("goal.time.subtitle")} padding={16}>
        <DurationInput
          initial={DurationParts.ofSeconds(value, "hm")}
          onChange={({ totalSeconds }) => onChange(totalSeconds)}
        />
      </TitledSection>
    );
  }
  const hasDecimals = unit === "percent" && percentWithDecimalPoints;
  const text = formatNumberCompact(hasDecimals ? value : Math.floor(value));
  return (
    <LabelledTextField
      label={translate(`goal.${unit}.subtitle`)}
      initialText={value > 0 ? text : ""}
      {...keyboards[hasDecimals ? "decimal" : "whole"]}
      enterKeyHint="done"
      onChange={(typed) => onChange(parseDoubleLenient(typed) ?? 0)}
    />
  );
}
