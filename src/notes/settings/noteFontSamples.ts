/** A sentence with the letters that are special to each language. */
const SAMPLES: Record<string, string> = {
  ar: "الحياةُ قصيرةٌ، فاغتنِمْ كُلَّ لحظةٍ وكأنها نِعمةٌ. لا تؤجّل عمل اليوم إلى الغد، فكلّ ثانيةٍ ثمينةٌ.",
  de: "„Grüße“ aus der schönsten Straße Münchens! Übermäßige Ängste führen selten zu glücklichen Lösungen – sei entschlossen.",
  en: "Don’t wait for opportunity — create it. Even when it’s difficult, keep going: you’re stronger than you think.",
  es: "El niño pidió piña, ñandú y jalapeños en el menú. ¿Quién diría que el corazón late más fuerte con pasión?",
  fr: "L’élève naïf a dit : « J’ai vu l’île où l’oiseau rêvait d’être libre. » Grâce à l’amitié, on grandit chaque jour.",
  id: "Kejernihan hati menciptakan keseimbangan dalam kehidupan. Jangan ragu mengucap kata “syukur” meski dalam gelap.",
  it: "L’anziano saggio disse: «È nell’anima che troviamo la verità.» Gli dèi ci parlano attraverso le emozioni più sottili.",
  ja: "心が穏やかであれば、世界も静かに見える。がんばることは美しい――努力は裏切らない。",
  ko: "느림의 미학은 바쁜 세상 속의 여유를 의미한다. “괜찮아, 잘하고 있어.”라는 말이 큰 위로가 된다.",
  pt: "O coração sábio reconhece a beleza nas pequenas coisas. Às vezes, a solução está onde menos se espera: na alma.",
  ru: "Съёмка началась в ёлочной роще у края ущелья. Не бойся трудностей — в терпении рождается сила.",
  tr: "İçten gelen bir “teşekkür” bin kelimeden değerlidir. Özgürlük, gönülden geçenleri ifade edebilmektir: ç, ğ, ş, ü, ö, ı.",
  uk: "Їжачок ґречно йшов повз озеро, де лунала ніжна пісня. Справжнє щастя — це спокій у душі, а не багатство в руках.",
  zh: "静以修身，俭以养德。心若止水，万物皆明；愿你在浮躁中觅得一份安宁。",
};

/**
 * Gives the font page the text that it begins with. The page asks once, when it opens, and then
 * keeps what the reader types, so a later change of language doesn't overwrite the reader's own
 * words.
 */
export function noteFontSampleText(language: string): string {
  // The code must match a key exactly: "pt" gets the Portuguese sentence, while "pl" and "pt-BR"
  // have no entry and get the English one. The English entry must therefore stay, or the function
  // would return undefined against its type.
  return SAMPLES[language] ?? SAMPLES.en!;
}
