#include "data/messages/GameNgWord.h"

#include <algorithm>
#include <set>

#include "data/messages/GameMessage.h"
#include "data/messages/PlainText.h"
#include "engine/base/Text.h"
#include "framework/util/MessageManager.h"

int32_t GameNgWord::m_NgWordNum, GameNgWord::m_NgNameWordNum, GameNgWord::m_NgChatWordNum;
std::vector<std::string> GameNgWord::m_NgList, GameNgWord::m_ChatNgList;

namespace {
using Pair = std::pair<std::u16string, std::u16string>;
using Pairs = std::vector<Pair>;

// clang-format off
constexpr struct { char16_t first, last; } EMOJI[] = {
    {0x00A9, 0x00A9}, {0x00AE, 0x00AE}, {0x2002, 0x2003}, {0x2005, 0x2005}, {0x203C, 0x203C}, {0x2049, 0x2049},
    {0x2122, 0x2122}, {0x2139, 0x2139}, {0x2194, 0x2199}, {0x21A9, 0x21AA}, {0x231A, 0x231B}, {0x23E9, 0x23EC},
    {0x23F0, 0x23F0}, {0x23F3, 0x23F3}, {0x24C2, 0x24C2}, {0x25AA, 0x25AB}, {0x25B6, 0x25B6}, {0x25C0, 0x25C0},
    {0x25FB, 0x25FE}, {0x2600, 0x2601}, {0x260E, 0x260E}, {0x2611, 0x2611}, {0x2614, 0x2615}, {0x261D, 0x261D},
    {0x263A, 0x263A}, {0x2648, 0x2653}, {0x2660, 0x2660}, {0x2663, 0x2663}, {0x2665, 0x2666}, {0x2668, 0x2668},
    {0x267B, 0x267B}, {0x267F, 0x267F}, {0x2693, 0x2693}, {0x26A0, 0x26A1}, {0x26AA, 0x26AB}, {0x26BD, 0x26BE},
    {0x26C4, 0x26C5}, {0x26CE, 0x26CE}, {0x26D4, 0x26D4}, {0x26EA, 0x26EA}, {0x26F2, 0x26F3}, {0x26F5, 0x26F5},
    {0x26FA, 0x26FA}, {0x26FD, 0x26FD}, {0x2702, 0x2702}, {0x2705, 0x2705}, {0x2708, 0x270C}, {0x270F, 0x270F},
    {0x2712, 0x2712}, {0x2714, 0x2714}, {0x2716, 0x2716}, {0x2728, 0x2728}, {0x2733, 0x2734}, {0x2744, 0x2744},
    {0x2747, 0x2747}, {0x274C, 0x274C}, {0x274E, 0x274E}, {0x2753, 0x2755}, {0x2757, 0x2757}, {0x2764, 0x2764},
    {0x2795, 0x2797}, {0x27A1, 0x27A1}, {0x27B0, 0x27B0}, {0x2934, 0x2935}, {0x2B05, 0x2B07}, {0x2B1B, 0x2B1C},
    {0x2B50, 0x2B50}, {0x2B55, 0x2B55}, {0x3030, 0x3030}, {0x303D, 0x303D}, {0x3297, 0x3297}, {0x3299, 0x3299},
    {0xFE0E, 0xFE0F},};
// clang-format on

bool IsEmoji(char16_t unit) {
    return std::any_of(std::begin(EMOJI), std::end(EMOJI),
                       [&](auto& range) { return unit >= range.first && unit <= range.last; });
}

constexpr std::u16string_view VOICEABLE[] = {u"かきくけこさしすせそたちつてとはひふへほ",
                                             u"カキクケコサシスセソタチツテトハヒフヘホ"};
constexpr std::u16string_view HALF_VOICEABLE = u"ｶｷｸｹｺｻｼｽｾｿﾀﾁﾂﾃﾄﾊﾋﾌﾍﾎ";
constexpr size_t HA = 15;  // from here on they take the half-voiced mark too
constexpr std::u16string_view LARGE[] = {u"ぁあぃいぅうぇえぉおっつ", u"ァアィイゥウェエォオッツャヤュユョヨ"};
constexpr std::u16string_view DASHES = u"ー‐－―";
constexpr std::u16string_view MARKS = u"゛゜ﾞﾟ";

// A kana with a voicing mark behind it, and the kana that both make. `whole`: the katakana of the same sound.
void AddVoiced(Pairs& pairs, std::u16string_view bases, std::u16string_view whole, char16_t voiced,
               char16_t halfVoiced) {
    for (size_t i = 0; i < bases.size(); ++i)
        pairs.push_back({{bases[i], voiced}, {static_cast<char16_t>(whole[i] + 1)}});
    for (size_t i = HA; i < bases.size(); ++i)
        pairs.push_back({{bases[i], halfVoiced}, {static_cast<char16_t>(whole[i] + 2)}});
}
void AddVoicedKatakana(Pairs& pairs, std::u16string_view bases, char16_t u, char16_t voiced, char16_t halfVoiced) {
    AddVoiced(pairs, bases, VOICEABLE[1], voiced, halfVoiced);
    pairs.push_back({{u, voiced}, u"ヴ"});
}
void AddLarge(Pairs& pairs, std::u16string_view letters) {
    for (size_t i = 0; i < letters.size(); i += 2) pairs.push_back({{letters[i]}, {letters[i + 1]}});
}

// Written forms of a banned word: composed and large ...
const Pairs& Composed() {
    static const Pairs pairs = [] {
        Pairs all;
        AddVoiced(all, VOICEABLE[0], VOICEABLE[0], u'゛', u'゜');
        AddVoicedKatakana(all, VOICEABLE[1], u'ウ', u'゛', u'゜');
        AddLarge(all, LARGE[0]);
        AddLarge(all, LARGE[1]);
        AddLarge(all, u"ヮワдД");
        return all;
    }();
    return pairs;
}
// ... or with the marks apart.
const Pairs& Decomposed() {
    static const Pairs pairs = [] {
        Pairs all;
        AddVoiced(all, VOICEABLE[0], VOICEABLE[0], u'゛', u'゜');
        AddVoicedKatakana(all, VOICEABLE[1], u'ウ', u'゛', u'゜');
        for (auto& pair : all) std::swap(pair.first, pair.second);
        AddLarge(all, LARGE[0]);
        AddLarge(all, u"ァアィイゥウェエォオヵカヶケッツャヤュユョヨヮワДд");
        return all;
    }();
    return pairs;
}

void ReplaceAll(std::u16string& text, std::u16string_view from, std::u16string_view to) {
    for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) text.replace(at, from.size(), to);
}

// A text while it is folded: each of its characters remembers which typed unit it came from.
struct Folded {
    std::u16string text;
    std::vector<size_t> unit;

    void Replace(std::u16string_view from, std::u16string_view to) {
        for (size_t at = 0; (at = text.find(from, at)) != text.npos; at += to.size()) {
            text.replace(at, from.size(), to);
            unit.erase(unit.begin() + static_cast<ptrdiff_t>(at + to.size()),
                       unit.begin() + static_cast<ptrdiff_t>(at + from.size()));
        }
    }
};

const Pairs& Widened() {
    static const Pairs pairs = [] {
        Pairs all;
        for (auto [voiced, halfVoiced] : {std::pair{u'゛', u'゜'}, {u'ﾞ', u'ﾟ'}})
            AddVoiced(all, VOICEABLE[0], VOICEABLE[0], voiced, halfVoiced);
        for (auto [voiced, halfVoiced] : {std::pair{u'゛', u'゜'}, {u'ﾞ', u'ﾟ'}})
            AddVoicedKatakana(all, VOICEABLE[1], u'ウ', voiced, halfVoiced);
        for (auto [voiced, halfVoiced] : {std::pair{u'ﾞ', u'ﾟ'}, {u'゛', u'゜'}})
            AddVoicedKatakana(all, HALF_VOICEABLE, u'ｳ', voiced, halfVoiced);
        constexpr std::u16string_view half = u"･ｦｧｨｩｪｫｬｭｮｯｰｱｲｳｴｵｶｷｸｹｺｻｼｽｾｿﾀﾁﾂﾃﾄﾅﾆﾇﾈﾉﾊﾋﾌﾍﾎﾏﾐﾑﾒﾓﾔﾕﾖﾗﾘﾙﾚﾛﾜﾝ";
        constexpr std::u16string_view full =
            u"・ヲァィゥェォャュョッーアイウエオカキクケコサシスセソタチツテトナニヌネノハヒフヘホマミムメモヤユヨラリ"
            u"ルレロワン";
        static_assert(half.size() == 57 && full.size() == half.size());
        for (size_t i = 0; i < half.size(); ++i) all.push_back({{half[i]}, {full[i]}});
        for (char16_t dash : DASHES) all.push_back({{dash}, u"-"});
        all.push_back({u"．", u"."});
        return all;
    }();
    return pairs;
}

// Full-width letters and digits become ASCII, all letters small.
char16_t Narrow(char16_t unit) {
    if (unit >= u'ａ' && unit <= u'ｚ') return unit - u'ａ' + u'a';
    if (unit >= u'Ａ' && unit <= u'Ｚ') return unit - u'Ａ' + u'a';
    if (unit >= u'０' && unit <= u'９') return unit - u'０' + u'0';
    return unit;
}
std::u16string Lower(const std::u16string& text) { return ToUtf16(ToLower(FromUtf16(text))); }

void ToKatakana(std::u16string& text) {
    for (char16_t& unit : text)
        if (unit >= 0x3041 && unit <= 0x3093) unit += 0x60;
}

// The typed text in units: a character together with the voicing mark behind it.
struct Typed {
    explicit Typed(const std::u16string& typed) {
        for (size_t i = 0; i < typed.size(); ++i) {
            const bool joins = i > 0 && MARKS.find(typed[i]) != MARKS.npos && units.back().size() == 1;
            if (joins)
                units.back() += typed[i];
            else
                units.push_back({typed[i]});
            unitOf.push_back(units.size() - 1);
        }
    }
    std::u16string Join() const {
        std::u16string text;
        for (auto& unit : units) text += unit;
        return text;
    }
    std::vector<std::u16string> units;
    std::vector<size_t> unitOf;  // by character
};

constexpr const char* MARKUP[] = {"<b>",     "<i>",      "<size",       "<color",      "<material", "<quad", "<B>",
                                  "<I>",     "<SIZE",    "<COLOR",      "<MATERIAL",   "<QUAD",     "[{*",   "</b>",
                                  "</i>",    "</size>",  "</color>",    "</material>", "</quad>",   "</B>",  "</I>",
                                  "</SIZE>", "</COLOR>", "</MATERIAL>", "</QUAD>",     "*}]"};

// What is left of the markup-free text after folding, with the way back to the typed units.
Folded Fold(const std::u16string& typed, const Typed& units) {
    Folded folded{typed, units.unitOf};
    for (const char* tag : MARKUP) folded.Replace(ToUtf16(tag), u"");
    // Letter by letter, so that no mapping changes the count.
    for (char16_t& unit : folded.text) {
        const std::u16string lower = Lower({unit});
        if (lower.size() == 1) unit = lower[0];
        unit = Narrow(unit);
    }
    for (auto& [from, to] : Widened()) folded.Replace(from, to);
    return folded;
}

bool IsWord(std::u16string_view word) { return word.find_first_not_of(u'*') != word.npos; }

void Mask(const Folded& folded, std::u16string_view word, Typed& units) {
    if (!IsWord(word)) return;
    for (size_t at = 0; (at = folded.text.find(word, at)) != folded.text.npos; at += word.size())
        for (size_t i = 0; i < word.size(); ++i) {
            std::u16string& unit = units.units[folded.unit[at + i]];
            unit.assign(unit.size(), u'*');
        }
}

constexpr const char* SEPARATOR = "n-g_w-o-r-d";

std::u16string BankWord(int32_t type, int32_t index) { return ToUtf16(GameMessage::GetMes(type, index)); }
int32_t WordCount(const char* bank) {
    auto* manager = MessageManager::Instance();
    return manager && manager->IsExistBank(bank) ? manager->GetMesNum(bank) : 0;
}
}  // namespace

void GameNgWord::InitStart() {
    m_NgWordNum = WordCount("NGWORD");
    // Separator, words for names only, separator, general words.
    auto next = [](const std::string& text) {
        int32_t i = 1;
        while (i < m_NgWordNum && GameMessage::GetMes(GameMessage::eMesType::NGWORD, i) != text) ++i;
        return i;
    };
    m_NgNameWordNum = next(SEPARATOR);
    if (const std::string first = GameMessage::GetMes(GameMessage::eMesType::NGWORD, 0); !first.empty())
        if (int32_t again = next(first); again < m_NgWordNum) m_NgNameWordNum = again + 1;
    m_NgList = CreateNgWord(GameMessage::eMesType::NGWORD, m_NgNameWordNum, m_NgWordNum);
    m_NgChatWordNum = WordCount("CHATNGWORD");
    m_ChatNgList = CreateNgWord(GameMessage::eMesType::CHATNGWORD, 0, m_NgChatWordNum);
}

std::vector<std::string> GameNgWord::CreateNgWord(int32_t msgType, int32_t startPos, int32_t endPos) {
    std::vector<std::u16string> base, result;
    std::set<std::u16string> inBase, inResult;
    auto add = [](auto& list, auto& known, const std::u16string& word) {
        if (known.insert(word).second) list.push_back(word);
    };
    for (int32_t i = startPos; i < endPos; ++i) {
        const std::u16string word = BankWord(msgType, i);
        if (!IsWord(word) || inBase.contains(word)) continue;
        add(base, inBase, word);
        std::u16string dashed = word, composed = word;
        for (char16_t dash : DASHES) std::replace(dashed.begin(), dashed.end(), dash, u'-');
        for (auto& [from, to] : Composed()) ReplaceAll(composed, from, to);
        for (auto& variant : {dashed, composed})
            if (variant != word && !inResult.contains(variant)) {
                add(result, inResult, variant);
                add(base, inBase, variant);
            }
    }
    for (auto& word : base) {
        std::u16string variant = word;
        for (auto& [from, to] : Decomposed()) ReplaceAll(variant, from, to);
        if (!inBase.contains(variant)) add(result, inResult, variant);
    }
    for (auto& word : base) {
        std::u16string variant = word;
        std::transform(variant.begin(), variant.end(), variant.begin(), Narrow);
        variant = Lower(variant);
        if (!inBase.contains(variant)) add(result, inResult, variant);
    }
    std::vector<std::string> words;
    for (auto& word : result) words.push_back(FromUtf16(word));
    return words;
}

std::string GameNgWord::ConvKatakana(const std::string& source) {
    std::u16string text = ToUtf16(source);
    for (auto& [from, to] : Widened()) ReplaceAll(text, from, to);
    return FromUtf16(text);
}

void GameNgWord::ChkRichTag(std::string& text) {
    for (const char* tag : MARKUP) text = Replace(text, tag, "");
}

bool GameNgWord::IsCharEmoji(char16_t ch) {
    // The emoji of the other check without one selector, and what phones draw as one on top of them.
    static constexpr std::u16string_view more =
        u"#\u0FCA\u20E3\u23CF\u23ED\u23EE\u23EF\u23F8\u23F9\u23FA\u2618\u2622\u2623\u262F\uE110\uE741";
    return (IsEmoji(ch) && ch != 0xFE0E) || more.find(ch) != more.npos;
}

std::string GameNgWord::DeletaSurrogateWord(const std::string& inputWord) {
    std::u16string text = ToUtf16(inputWord);
    std::erase_if(
        text, [](char16_t unit) { return (unit >= 0xD800 && unit <= 0xDFFF) || IsCharEmoji(unit) || IsEmoji(unit); });
    return FromUtf16(text);
}

std::string GameNgWord::ChkSurrogate(const std::string& text, const std::string& replace) {
    std::string result;
    for (auto& element : TextElements(text)) {
        const std::u16string units = ToUtf16(element);
        bool keep = units.size() == 1 && units[0] != 0xFFFD && !IsEmoji(units[0]);
        if (keep) {
            const std::string_view category = CharacterCategory(units[0]);
            keep = category != "Co" && category != "So" && category != "Cn";
        }
        result += keep ? element : replace;
    }
    return result;
}

bool GameNgWord::ChkSpaceOnly(const std::string& text) { return IsBlank(text); }

bool GameNgWord::ChkPassword(const std::string& input) {
    // Input fields may leave one line feed behind.
    const std::string_view text = std::string_view(input).substr(0, input.size() - input.ends_with('\n'));
    auto has = [&](char first, char last) {
        return std::any_of(text.begin(), text.end(), [&](char c) { return c >= first && c <= last; });
    };
    const bool plain = std::all_of(text.begin(), text.end(), [](char c) {
        return (c >= '0' && c <= '9') || (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z');
    });
    return plain && has('0', '9') && has('a', 'z') && has('A', 'Z');
}

namespace {
// Masks the words of a bank and their written forms; true when there were any (or markup).
bool MaskWords(const Folded& folded, Typed& units, int32_t type, int32_t first, int32_t end,
               const std::vector<std::string>& variants, std::string& text1) {
    Folded katakana = folded;
    ToKatakana(katakana.text);
    for (int32_t i = first; i < end; ++i) Mask(katakana, BankWord(type, i), units);
    for (auto& word : variants) Mask(katakana, ToUtf16(word), units);
    const std::string masked = FromUtf16(units.Join());
    if (masked == text1) return false;
    text1 = masked;
    return true;
}

// Looks at a plain text as it was typed; none: it is no such text.
template <class Check>
std::optional<GameNgWord::eResult> CheckTyped(std::string& text1, Check check) {
    std::string typed = AsTyped(text1);
    if (typed == text1) return {};
    const GameNgWord::eResult result = check(typed);
    text1 = MakePlain(typed);
    return result;
}

GameNgWord::eResult CheckSurrogate(std::string& text1) {
    std::string replaced = GameNgWord::ChkSurrogate(text1, "*");
    if (replaced == text1) return GameNgWord::eResult::OK;
    text1 = std::move(replaced);
    return GameNgWord::eResult::SURROGATE_CHARA;
}
}  // namespace

GameNgWord::eResult GameNgWord::ChkNgWord(std::string& text1, eSearchType type) {
    if (auto result = CheckTyped(text1, [&](auto& typed) { return ChkNgWord(typed, type); })) return *result;
    const std::u16string typed = ToUtf16(text1);
    Typed units(typed);
    const Folded folded = Fold(typed, units);
    ChkRichTag(text1);
    const bool isName = type == eSearchType::CHECK_NAME;
    if (isName && text1.empty()) return eResult::NO_INPUT;
    if (MaskWords(folded, units, GameMessage::eMesType::NGWORD, m_NgNameWordNum, m_NgWordNum, m_NgList, text1))
        return eResult::NG_WORD;
    if (isName) {
        for (int32_t i = 0; i < m_NgNameWordNum; ++i) {
            const std::u16string word = BankWord(GameMessage::eMesType::NGWORD, i);
            if (IsWord(word) && folded.text.find(word) != folded.text.npos) return eResult::NG_NAME;
        }
        if (ChkSpaceOnly(text1)) return eResult::SPACE;
    }
    return CheckSurrogate(text1);
}

GameNgWord::eResult GameNgWord::ChkChatNgWord(std::string& text1) {
    if (auto result = CheckTyped(text1, &ChkChatNgWord)) return *result;
    const std::u16string typed = ToUtf16(text1);
    Typed units(typed);
    const Folded folded = Fold(typed, units);
    ChkRichTag(text1);
    if (text1.empty()) return eResult::NO_INPUT;
    if (MaskWords(folded, units, GameMessage::eMesType::CHATNGWORD, 0, m_NgChatWordNum, m_ChatNgList, text1))
        return eResult::NG_WORD;
    return CheckSurrogate(text1);
}
