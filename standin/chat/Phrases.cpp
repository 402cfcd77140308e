/*
 * Holds the stock of sentences and picks from it by number and language. Each occasion has its
 * table, each row is one sentence, and each column is one language in the order of kLanguages. Say
 * finds a row by remainder and a column by language, LanguageOf decides which language a speaker
 * uses, and Translate goes the other way, from a finished text back to its row. Nothing is changed
 * after the start, so the same arguments give the same words.
 */
#include "standin/chat/Phrases.h"

#include <algorithm>
#include <array>
#include <vector>

namespace {

using Phrase = std::array<std::string_view, 4>;
// The order is that of the columns in every row below. A further language needs a larger Phrase
// and one more text in each row; a row left short would yield an empty text.
constexpr std::string_view kLanguages[] = {"en", "zh-CN", "de", "fr"};

// Adding or removing a row changes which sentence a number stands for, because Say divides by the
// size of the table.
const std::vector<Phrase> kWorld{
    {"Good morning, everybody [#000]", "大家早上好 [#000]", "Guten Morgen zusammen [#000]",
     "Bonjour à tous [#000]"},
    {"Does anybody trade wood for food?", "有人用木材换粮食吗？", "Tauscht jemand Holz gegen Nahrung?",
     "Quelqu'un échange du bois contre de la nourriture ?"},
    {"The fields around 600:600 are full again. Send your people while it lasts, they are always empty by "
     "noon.",
     "600:600 附近的资源田又满了，趁现在快派人去采集吧，每天中午之前就会被采完。",
     "Die Felder um 600:600 sind wieder voll. Schickt eure Leute, solange es geht, mittags sind sie immer "
     "leer.",
     "Les champs autour de 600:600 sont de nouveau pleins. Envoyez vos gens, à midi ils sont toujours "
     "vides."},
    {"Who attacked my city last night?!", "昨晚是谁打了我的城？！",
     "Wer hat letzte Nacht meine Stadt angegriffen?!", "Qui a attaqué ma ville cette nuit ?!"},
    {"Our alliance has room for two active riders. Ask me!", "我们联盟还有两个位置，欢迎活跃玩家，私聊我！",
     "Unsere Allianz hat Platz für zwei aktive Reiter. Fragt mich!",
     "Notre alliance a deux places pour des cavaliers actifs. Demandez-moi !"},
    {"Castle 10 at last!", "终于十级城堡了！", "Endlich Burg Stufe 10!", "Enfin le château niveau 10 !"},
    {"How do I get more energy?", "体力怎么才能多一点？", "Wie bekomme ich mehr Energie?",
     "Comment obtenir plus d'énergie ?"},
    {"Use the bottles in your bag, or wait.", "用背包里的药水，或者等一等。",
     "Nimm die Flaschen im Beutel oder warte.", "Prends les bouteilles de ton sac, ou attends."},
    {"[#012] [#012] [#012]", "[#012] [#012] [#012]", "[#012] [#012] [#012]", "[#012] [#012] [#012]"},
    {"Bandits near the river, level 5 and easy.", "河边有五级匪徒，很好打。",
     "Banditen am Fluss, Stufe 5 und leicht.", "Des bandits près de la rivière, niveau 5 et faciles."},
    {"Good night!", "晚安！", "Gute Nacht!", "Bonne nuit !"},
};
const std::vector<Phrase> kAlliance{
    {"Don't forget to donate today", "今天别忘了捐献", "Vergesst heute nicht zu spenden",
     "N'oubliez pas de donner aujourd'hui"},
    {"Help with my research, please [#020]", "帮我加速一下研究，谢谢 [#020]",
     "Helft bitte bei meiner Forschung [#020]", "Aidez ma recherche, s'il vous plaît [#020]"},
    {"Thanks for the help, everybody!", "谢谢大家的帮助！", "Danke für die Hilfe!",
     "Merci à tous pour l'aide !"},
    {"We need more people at the flag. Whoever is near, send a few hundred until tomorrow.",
     "旗子那边需要更多人，离得近的派几百人过去守到明天。",
     "Wir brauchen mehr Leute an der Flagge. Wer nah ist, schickt ein paar Hundert bis morgen.",
     "Il faut plus de monde au drapeau. Ceux qui sont près, envoyez quelques centaines jusqu'à demain."},
    {"Who joins the next rally?", "下一次集结谁参加？", "Wer kommt zur nächsten Sammlung?",
     "Qui vient au prochain ralliement ?"},
    {"I'll be away until Monday.", "我周一之前不在。", "Ich bin bis Montag weg.",
     "Je suis absent jusqu'à lundi."},
    {"Welcome to the new ones!", "欢迎新人！", "Willkommen an die Neuen!", "Bienvenue aux nouveaux !"},
};
// Used for private replies and for those in the alliance alike, so a sentence here has to fit
// both.
const std::vector<Phrase> kAnswers{
    {"Sure!", "好的！", "Klar!", "Bien sûr !"},
    {"Not today, sorry.", "今天不行，抱歉。", "Heute nicht, tut mir leid.", "Pas aujourd'hui, désolé."},
    {"Let me think about it and ask my people first. I'll write again in the evening.",
     "让我想想，先问问我的人，晚上再回复你。",
     "Lass mich überlegen und erst meine Leute fragen. Ich schreibe am Abend wieder.",
     "Laisse-moi réfléchir et demander d'abord à mes gens. Je t'écris ce soir."},
    {"Ha! [#007]", "哈哈！[#007]", "Ha! [#007]", "Ha ! [#007]"},
    {"Where are you? I'm at 512:300.", "你在哪？我在 512:300。", "Wo bist du? Ich bin bei 512:300.",
     "Où es-tu ? Je suis à 512:300."},
};
// With a single row every number leads to the same greeting.
const std::vector<Phrase> kGreetings{
    {"Howdy, neighbour! Nice city you have there.", "你好，邻居！你的城真漂亮。",
     "Hallo Nachbar! Schöne Stadt hast du da.", "Salut voisin ! Belle ville que tu as là."},
};

// Greeting has no case of its own and comes out of the default. None of the tables may be empty,
// as Say takes a remainder by their size.
const std::vector<Phrase>& Of(Phrases::Occasion occasion) {
  switch (occasion) {
    case Phrases::World:
      return kWorld;
    case Phrases::Alliance:
      return kAlliance;
    case Phrases::Answer:
      return kAnswers;
    default:
      return kGreetings;
  }
}

size_t Column(std::string_view language) {
  auto found = std::ranges::find(kLanguages, language);
  // A language that isn't in the list is treated as the first one, English.
  return found == std::end(kLanguages) ? 0 : static_cast<size_t>(found - std::begin(kLanguages));
}

}  // namespace

std::string_view Phrases::Say(Occasion occasion, int64_t number, std::string_view language) {
  const auto& all = Of(occasion);
  // The number may be as large as it likes: in the world's eleven rows, 100 leaves 1 and picks the
  // question about wood and food. The view points to a literal, so it stays valid.
  return all[static_cast<size_t>(number) % all.size()][Column(language)];
}

std::string_view Phrases::LanguageOf(int64_t uid, std::string_view own) {
  constexpr size_t kOneIn = 3;
  const auto number = static_cast<size_t>(uid);
  // Uids that 3 doesn't divide speak the player's language. The others go through the list by uid
  // / 3: 9 gives 3, which is \"fr\", and 12 gives 4, which wraps to \"en\". The player's own
  // language passes through Column too, so the view returned never depends on the caller's string.
  return number % kOneIn > 0 ? kLanguages[Column(own)] : kLanguages[number / kOneIn % std::size(kLanguages)];
}

std::string Phrases::Translate(const std::string& text, std::string_view language) {
  for (auto* all : {&kWorld, &kAlliance, &kAnswers, &kGreetings}) {
    for (const Phrase& phrase : *all) {
      // The whole text must match, in whichever column it stands, so the source language needn't
      // be known. Shared reports and rallies match no row and come back unchanged.
      if (std::ranges::find(phrase, text) != phrase.end()) return std::string(phrase[Column(language)]);
    }
  }
  return text;
}
