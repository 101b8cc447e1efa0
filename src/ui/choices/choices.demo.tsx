/*
 * Builds samples of the controls in this folder, grouped under the names that are the keys of
 * `demos`. Where a sample should keep what is chosen, `Held` takes a `start` and hands its child
 * function a value and a setter, so a choice leaves the control through `set` and comes back in as
 * a prop. The other samples get fixed values, with handlers that do nothing, agree or refuse.
 */
import { faBell } from "@fortawesome/free-regular-svg-icons";
import { faChevronRight, faShareNodes } from "@fortawesome/free-solid-svg-icons";
import { type Demos, Held } from "../demo";
import { AnimatedToggleSwitch } from "./AnimatedToggleSwitch";
import { CheckSwitchRow } from "./CheckSwitchRow";
import { ChipChoiceGroup, ChoiceChipsView } from "./ChipChoiceGroup";
import { ChoiceChipsWithAll } from "./ChoiceChipsWithAll";
import { ChoiceField } from "./ChoiceField";
import { CornerCheckTile } from "./CornerCheckTile";
import { NoteSortSelector } from "./NoteSortSelector";
import { OptionChipGroup } from "./OptionChipGroup";
import { OptionRow } from "./OptionRow";
import { OptionTileList } from "./OptionTileList";
import { SegmentedToggle } from "./SegmentedToggle";
import { SegmentSelector } from "./SegmentSelector";
import { SelectableCard } from "./SelectableCard";
import { SettingsTile } from "./SettingsTile";
import { SpinnerChoiceField } from "./SpinnerChoiceField";
import { SwitchRow } from "./SwitchRow";
import { SwitchTile, SwitchTileList } from "./SwitchTile";
import { ViewTypeIcon } from "./ViewTypeIcon";

/**
 * With `alignContent` at start the rows stay packed at the top instead of stretching when the grid
 * is taller than they are.
 */
const column = { display: "grid", alignContent: "start", gap: 16 };
/**
 * Resolves with no value once the time is over and never rejects. Nothing clears the timer, so it
 * runs on even when the demo has gone.
 */
const wait = (millis: number) => new Promise((resolve) => setTimeout(resolve, millis));
/**
 * Several samples count into this order with fixed indexes: 0 is "Not started", 1 is "Reading",
 * and -1 matches none, which gives an empty value. Moving an entry changes what those samples show
 * as chosen.
 */
const statuses = ["Not started", "Reading", "Finished", "Given up", "Paused"];

/**
 * Each entry is a function, so its elements are built only when it is called.
 */
export const demos: Demos = {
  // `start` and `value` written without a value mean true, so the first, the locked and the tiled
  // switch begin as on. The tile gives only `onIcon`; its off side keeps the default cross from
  // `AnimatedToggleSwitch`.
  Switches: () => (
    <div style={column}>
      <Held<boolean> start>
        {(value, set) => (
          <CheckSwitchRow title="Show the remaining time" value={value} onToggle={set} startDelay={300} />
        )}
      </Held>
      <Held start={false}>
        {(value, set) => (
          <SwitchRow
            title="Logo"
            description="Shows a small logo in the corner of the card that you share"
            value={value}
            onToggle={set}
          />
        )}
      </Held>
      <CheckSwitchRow
        title="Refuses after a second"
        value={false}
        onToggle={async () => {
          // The handler is async, so its answer is a promise. `AnimatedToggleSwitch` ignores taps
          // for as long as `useChoice` reports the choice as pending.
          await wait(1000);
          // The late form of the refusal that the locked row below gives at once.
          return false;
        }}
      />
      <SwitchRow title="Locked" isLocked value onToggle={() => false} />
      <SettingsTile
        title="A switch alone"
        trailing={<AnimatedToggleSwitch aria-label="A switch alone" value={false} onToggle={() => true} />}
      />
      <SwitchTile title="In a tile" value onToggle={() => true} onIcon={faBell} />
    </div>
  ),
  // The list sets `startDelay` from the position, here 0, 100 and 200 ms, and overrides one given
  // in an entry. The delay is for switches that are on, hence `value: true`. Titles serve as React
  // keys and so have to differ.
  SwitchTileList: () => (
    <SwitchTileList
      entries={["Ratings", "Reading status", "Titles"].map((title) => ({
        title,
        description: "Shown on every cover",
        value: true,
        // Agrees without storing anything, so the `value` passed in stays true whatever is tapped.
        onToggle: () => true,
      }))}
    />
  ),
  // The empty handlers matter: a row with `onTap` is drawn as a `TapArea`, while "Version", which
  // has none, becomes a plain div. The swinging icon waits for a random delay, drawn once per row
  // with the bounds 500 and 800 ms. The outer div gives the rows their shared background and round
  // corners.
  SettingsTile: () => (
    <div style={{ borderRadius: 8, background: "var(--card-bg)" }}>
      <SettingsTile title="Language" subtitle="English" icon={faChevronRight} onTap={() => {}} />
      <SettingsTile title="Share the app" icon={faShareNodes} isSwinging onTap={() => {}} />
      <SettingsTile title="Version" subtitle="1.0.0" />
    </div>
  ),
  "Choice groups": () => (
    <div style={column}>
      <Held start={0}>
        {(value, set) => (
          <ChipChoiceGroup label="Status" options={statuses} selectedIndex={value} onSelect={set} />
        )}
      </Held>
      <ChipChoiceGroup
        label="Year"
        options={statuses}
        selectedIndex={1}
        onSelect={() => {}}
        isOneRow
        radius={16}
      />
      <ChoiceChipsView options={["Yes", "No"]} selectedIndex={0} />
      <Held start={[1]}>
        {(value, set) => (
          <OptionChipGroup label="Statuses" options={statuses} selectedIndexes={value} onChange={set} />
        )}
      </Held>
      <Held start={[1]}>
        {(value, set) => (
          <ChoiceChipsWithAll
            label="Kinds"
            options={["Paper book", "E-book"]}
            selectedIndexes={value}
            onChange={set}
          />
        )}
      </Held>
      <Held start={0}>
        {(value, set) => (
          <SegmentedToggle
            label="Layout"
            options={[<ViewTypeIcon key="grid" type="grid" />, <ViewTypeIcon key="list" type="list" />]}
            selectedIndex={value}
            onSelect={set}
          />
        )}
      </Held>
      <Held start={1}>
        {(value, set) => (
          <SegmentSelector
            label="Books on one day"
            options={["Grid", "Stack", "Grid and stack"]}
            selectedIndex={value}
            onSelect={set}
          />
        )}
      </Held>
      <Held start={0}>
        {(value, set) => (
          <OptionTileList
            label="Order of days"
            options={["Monday first", "Sunday first"]}
            selectedIndex={value}
            onSelect={set}
          />
        )}
      </Held>
    </div>
  ),
  "Choice tiles": () => (
    <Held<boolean> start>
      {(value, set) => (
        <div style={{ display: "grid", gridTemplateColumns: "1fr 1fr", alignItems: "start", gap: 16 }}>
          <SelectableCard isSelected={value} onSelect={() => set(!value)}>
            A collection of books with a long name that goes over several lines
          </SelectableCard>
          <CornerCheckTile aria-label="Blue" isSelected={value} onSelect={() => set(!value)}>
            <span style={{ display: "block", blockSize: 100, background: "steelblue" }} />
          </CornerCheckTile>
        </div>
      )}
    </Held>
  ),
  "Fields that open a list": () => (
    <div style={column}>
      <Held start={-1}>
        {(value, set) => (
          <SpinnerChoiceField
            title="Where are you with it?"
            footnote="You can change this later."
            options={statuses}
            selectedIndex={value}
            onSelect={set}
          />
        )}
      </Held>
      <SpinnerChoiceField isCompact title="Status" options={statuses} selectedIndex={1} onSelect={() => {}} />
      <OptionRow title="Format" options={["XLSX", "CSV"]} selectedIndex={0} onSelect={() => {}} />
      <ChoiceField
        title="When a book is there twice"
        options={["Keep mine", "Take the new one"]}
        selectedIndex={0}
        onSelect={() => false}
      />
      <Held start="PAGE_ASC">
        {(value, set) => (
          <NoteSortSelector
            sortKeys={["CREATED_AT_DESC", "CREATED_AT_ASC", "PAGE_DESC", "PAGE_ASC"]}
            selectedKey={value}
            onChange={set}
          />
        )}
      </Held>
    </div>
  ),
};
