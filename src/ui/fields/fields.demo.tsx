/*
 * Renders the text, date, rating and stepping fields, and one progress marker, each with sample
 * values that bring out an edge case. Most examples sit in a `Held`, which hands its child a value
 * and a setter; the field shows the value and reports changes through the setter, so the example
 * can be used by hand. Where two values change apart from each other, one `Held` lies inside
 * another. Examples without a `Held` show fields that get a fixed value or none.
 */
import { faEnvelope } from "@fortawesome/free-regular-svg-icons";
import { faEye } from "@fortawesome/free-solid-svg-icons";
import { DurationParts } from "@/text/durations";
import { IconTapButton } from "../buttons/IconTapButton";
import { ProgressMarker } from "../charts/ProgressMarker";
import { type Demos, Held } from "../demo";
import { Icon } from "../icons/Icon";
import { AutocompleteField } from "./AutocompleteField";
import { DateCalendar } from "./DateCalendar";
import { DateField } from "./DateField";
import { DurationInput } from "./DurationInput";
import { LabelledSlider } from "./LabelledSlider";
import { LabelledTextField } from "./LabelledTextField";
import { SearchField } from "./SearchField";
import { StarRatingSection } from "./StarRatingSection";
import { StepSlider } from "./StepSlider";
import { ValueStepper } from "./ValueStepper";
import { YearRecordDropdown } from "./YearRecordDropdown";

/**
 * Shared by the examples that stack several fields. `alignContent: "start"` keeps the rows at
 * their own height when the box around them is taller.
 */
const column = { display: "grid", alignContent: "start", gap: 24 };

/**
 * Each entry tries something else: "Abc" and "ab" differ in case, "xab" has the same letters
 * further in, the long one has to wrap, and the last is written from right to left.
 */
const publishers = [
  "Abc",
  "ab",
  "xab",
  "A publisher whose name goes over more than one line on a phone",
  "دار",
];
/**
 * Taken once when the module loads, so the calendar's last day stays the same however often the
 * example is drawn.
 */
const today = new Date();

/**
 * In the last entry the stepper starts at 7, which is not among 1, 5 and 10: back leads to 5 and
 * on to 10. The years beside it skip 2024, and the chosen one must be among the records, or the
 * dropdown would draw nothing.
 */
export const demos: Demos = {
  // Both ends of the range and a place between them; the bar inside is what the marker is set
  // against.
  ProgressMarker: () => (
    <div style={column}>
      {[0, 0.4, 1].map((fraction) => (
        <ProgressMarker key={fraction} fraction={fraction}>
          <div style={{ blockSize: 8, background: "var(--line)" }} />
        </ProgressMarker>
      ))}
    </div>
  ),
  // Only the first field is given its `value` from outside. The others start from `initialText` or
  // empty, with no `onChange`. The eye button is there for its looks: its tap does nothing.
  LabelledTextField: () => (
    <div style={column}>
      <Held start="">
        {(text, set) => <LabelledTextField label="Title" value={text} onChange={set} isClearable />}
      </Held>
      <LabelledTextField label="Author" initialText="Ursula" isClearable enterKeyHint="next" />
      <LabelledTextField
        label="E-mail"
        type="email"
        prefix={<Icon icon={faEnvelope} size={16} />}
        enterKeyHint="next"
      />
      <LabelledTextField
        label="Password"
        type="password"
        initialText="secret"
        suffix={<IconTapButton icon={faEye} size={16} label="Show" onTap={() => {}} />}
      />
      <LabelledTextField label="From page" placeholder="0" inputMode="numeric" />
      <LabelledTextField
        label="No band, and a label that is longer than the line of a small phone"
        bandColor="none"
      />
    </div>
  ),
  // 3725 seconds are 1 hour, 2 minutes and 5 seconds, so each of the three parts has a number of
  // its own and a mix-up would show.
  DurationInput: () => (
    <div style={column}>
      {(["hms", "hm", "ms"] as const).map((unit) => (
        <Held key={unit} start={DurationParts.ofSeconds(3725, unit)}>
          {(duration, set) => <DurationInput initial={duration} onChange={set} />}
        </Held>
      ))}
    </div>
  ),
  // The held text is ignored, as the field takes only a starting query. The first one reports
  // through `onChange`, the second through `onSubmit`.
  SearchField: () => (
    <div style={{ marginInline: -16 }}>
      <Held start="">{(_, set) => <SearchField hint="Search your books" onChange={set} />}</Held>
      <Held start="">{(_, set) => <SearchField hint="Search" initialQuery="sea" onSubmit={set} />}</Held>
    </div>
  ),
  // The outer `Held` keeps the suggestions, the inner one the typed text. Deleting filters into a
  // new array, so `publishers` itself stays whole.
  AutocompleteField: () => (
    <Held start={publishers}>
      {(suggestions, setSuggestions) => (
        <Held start="">
          {(text, set) => (
            <AutocompleteField
              label="Publisher"
              value={text}
              onChange={set}
              suggestions={suggestions}
              onDelete={(suggestion) => setSuggestions(suggestions.filter((each) => each !== suggestion))}
            />
          )}
        </Held>
      )}
    </Held>
  ),
  // Months count from 0, so this is 29 February 2024, a leap day. The second field answers `false`
  // to whatever is chosen and stays at `null`.
  DateField: () => (
    <div style={column}>
      <Held<Date | null> start={new Date(2024, 1, 29)}>
        {(date, set) => (
          <DateField label="Started on" value={date} pattern="yMMMd" onChange={set} isClearable />
        )}
      </Held>
      <DateField label="Cannot be changed" value={null} pattern="yMd" onChange={() => false} />
    </div>
  ),
  // Begins with no day chosen; the range runs from 1 January 1926 to `today`.
  DateCalendar: () => (
    <Held<Date | null> start={null}>
      {(day, set) => <DateCalendar selected={day} first={new Date(1926, 0, 1)} last={today} onChange={set} />}
    </Held>
  ),
  // Stars and comment are held apart, so that setting one leaves the other alone. 3.5 shows a half
  // star.
  StarRatingSection: () => (
    <Held start={3.5}>
      {(stars, setStars) => (
        <Held start="Kept me awake until four.">
          {(comment, setComment) => (
            <StarRatingSection
              stars={stars}
              onStarsChange={setStars}
              label="What did you think of it?"
              comment={comment}
              onCommentChange={setComment}
            />
          )}
        </Held>
      )}
    </Held>
  ),
  "Sliders and steppers": () => (
    <div style={column}>
      <Held start={3}>
        {(value, set) => (
          <LabelledSlider
            title="Size of the picture"
            description="Larger ones take longer to send."
            value={value}
            min={1}
            max={5}
            step={1}
            onChange={set}
          />
        )}
      </Held>
      <Held start={16}>
        {(value, set) => (
          <StepSlider
            title="Space between paragraphs"
            values={[0, 4, 8, 16, 24, 32]}
            value={value}
            onChange={set}
          />
        )}
      </Held>
      <Held start={7}>
        {(value, set) => <ValueStepper values={[1, 5, 10]} value={value} onChange={set} />}
      </Held>
      <Held start={2025}>
        {(year, set) => (
          <YearRecordDropdown
            records={[{ year: 2026 }, { year: 2025 }, { year: 2023 }]}
            year={year}
            onSelect={(record) => set(record.year)}
          />
        )}
      </Held>
    </div>
  ),
};
