/*
 * Edits one purchase in local state and hands the result to the caller's `onSave`, without storing
 * the purchase itself. The fields pass partial changes to `change`, and comparing the form with
 * the purchase passed in tells the frame whether leaving would lose something. Two settings are
 * written from here directly: the latest currency, and the list of shops when a suggestion is
 * deleted.
 */
import { useState } from "react";
import { PurchaseModel } from "@/model/books/PurchaseModel";
import { isSameValue } from "@/model/isSameValue";
import { useSettings } from "@/state/useSettings";
import { defaultCurrencyCode } from "@/text/currencies";
import { roundMoney } from "@/text/money";
import { translate } from "@/text/texts";
import { UnderlinedTextButton } from "@/ui/buttons/UnderlinedTextButton";
import { AutocompleteField } from "@/ui/fields/AutocompleteField";
import { DateField } from "@/ui/fields/DateField";
import { LabelledTextField } from "@/ui/fields/LabelledTextField";
import type { ScreenArgs } from "@/ui/navigation/screens";
import { storeSetting } from "@/ui/settings/storeSetting";
import { showCurrencyPickerSheet } from "@/ui/sheets/showCurrencyPickerSheet";
import { forgetEntry } from "../form/rememberEntries";
import { LogEntryPage } from "../log/LogEntryPage";
import { PriceField } from "./PriceField";
import styles from "./PurchaseInputPage.module.css";

declare module "@/ui/navigation/screens" {
  interface Screens {
    book_purchase_log_input: {
      args: {
        title: string;
        purchase: PurchaseModel;
        /** Answers `false` when it could not be stored. */
        onSave: (purchase: PurchaseModel) => unknown;
      };
    };
  }
}

/** When and where a book was bought, and for how much. */
export default function PurchaseInputPage(props: ScreenArgs<"book_purchase_log_input">) {
  const { title, purchase, onSave } = props;
  const { dateFormat, purchaseFromList } = useSettings();
  const [form, setForm] = useState(purchase);
  // Building on `before` lets several changes in a row add up. A new model is made each time
  // because React skips the update when it gets the same object again, and because the purchase
  // passed in must stay as it was for the comparison.
  const change = (fields: Partial<PurchaseModel>) =>
    setForm((before) => new PurchaseModel({ ...before, ...fields }));
  // The fallback is kept out of the form, so opening a purchase without a currency does not yet
  // count as a change. It becomes part of the purchase in save().
  const currencyCode = form.currencyCode || defaultCurrencyCode();

  async function chooseCurrency(): Promise<void> {
    const chosen = await showCurrencyPickerSheet({
      title: translate("books.purchases.currency.select"),
      selected: currencyCode,
    });
    if (!chosen) return;
    const { code } = chosen;
    // Code and price change in one step, because the new currency may allow fewer decimals than
    // the amount was typed with.
    change({ currencyCode: code, price: roundMoney(form.price, code) });
    // Stays stored even if the purchase is then abandoned. The next new purchase starts with this
    // currency.
    await storeSetting("latestCurrencyCode", code);
  }

  function save(): unknown {
    const { from, memo } = form;
    // Trimming waits until now, since doing it while typing would swallow the space between two
    // words. The answer of `onSave` is passed on because a `false` keeps the page open.
    return onSave(new PurchaseModel({ ...form, from: from.trim(), memo: memo.trim(), currencyCode }));
  }

  return (
    <LogEntryPage title={title} hasChanges={!isSameValue(form, purchase)} onSave={save}>
      <DateField
        label={translate("books.purchases.purchasedAt")}
        value={form.purchasedAtDateTime()}
        pattern={dateFormat}
        isClearable
        onChange={(date) => change({ purchasedAt: date?.getTime() ?? 0 })}
      />
      <AutocompleteField
        label={translate("books.purchases.from")}
        value={form.from}
        suggestions={purchaseFromList}
        enterKeyHint="next"
        onChange={(from) => change({ from })}
        onDelete={(from) => forgetEntry("purchaseFromList", from)}
      />
      <div>
        <PriceField
          label={translate("books.purchases.price")}
          price={form.price}
          currencyCode={currencyCode}
          onChange={(price) => change({ price })}
        />
        <UnderlinedTextButton className={styles.currency} onTap={chooseCurrency}>
          {translate("books.purchases.currency.change", [currencyCode])}
        </UnderlinedTextButton>
      </div>
      <LabelledTextField
        label={translate("books.purchases.memo")}
        value={form.memo}
        enterKeyHint="done"
        onChange={(memo) => change({ memo })}
      />
    </LogEntryPage>
  );
}
