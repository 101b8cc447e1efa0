import { EventStream } from "@/platform/EventStream";
import { register } from "@/platform/locator";
import { SettingsBloc } from "@/state/SettingsBloc";
import type { SettingsRepo } from "@/storage/single/SettingsRepo";
import type { Demos } from "@/ui/demo";
import { HIGHLIGHTS } from "./highlights";
import { NoteText } from "./NoteText";

register(SettingsBloc, () => new SettingsBloc({ changes: new EventStream() } as SettingsRepo));

const line = (text: string, attributes?: object) => [{ insert: text }, { insert: "\n", attributes }];

const everything = [
  ...line("The harbour at night", { header: 1 }),
  ...line("What the keeper saw", { header: 2 }),
  { insert: "She wrote " },
  { insert: "every", attributes: { bold: true } },
  { insert: " evening, and " },
  { insert: "nobody answered", attributes: { highlight: HIGHLIGHTS[0] } },
  { insert: ". That was " },
  { insert: "the rule", attributes: { italic: true, highlight: HIGHLIGHTS[1] } },
  { insert: " of the house, " },
  { insert: "not hers", attributes: { strike: true } },
  { insert: ", see " },
  { insert: "the letters", attributes: { link: "https://example.com" } },
  { insert: ".\n" },
  ...line("The lamp", { list: "ordered" }),
  ...line("The bell", { list: "ordered" }),
  ...line("Salt", { list: "bullet" }),
  ...line("ملح", { list: "bullet" }),
  ...line("The sea forgives nothing", { blockquote: true }),
  ...line("and forgets everything.", { blockquote: true }),
  ...line("57° 41′ N", { "code-block": true }),
  ...line("كل مساء كتبت رسالة، ولم يجبها أحد."),
  ...line("느림의 미학은 바쁜 세상 속의 여유를 의미한다."),
];

export const demos: Demos = {
  NoteText: () => <NoteText content={JSON.stringify(everything)} />,
  "NoteText, half as large and in a colour": () => (
    <NoteText content={JSON.stringify(everything)} scale={0.5} color="#3b739f" />
  ),
};
