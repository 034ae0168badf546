/*
 * Turns amounts of money and counts into display text, with small helpers for sums, row sorting,
 * colours and aspect ratios beside it. The money builders cut an amount into groups of four digits
 * at 10^4 and 10^8 and pass each group to a numbered message, so the wording comes from the
 * message table and not from here. Message 734 then wraps the finished text where the yen form is
 * wanted. The helpers share no state.
 */
#include "framework/util/UtilGame.h"

#include <numeric>

#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "framework/util/GameClock.h"

namespace {
std::string Mes(int32_t id, const TextArgs& args = {}) { return GameMessage::GetComMes(id, args); }
std::string Four(int64_t number) { return ToTextPadded(number, 4); }
constexpr int64_t MAN = 10'000, OKU = 100'000'000, CHOU = 1'000'000'000'000;
}  // namespace

void UtilGame::AddCount(int32_t& num, int32_t add) {
    // The sum is made in 64 bits, where two 32-bit values cannot overflow, and then held at the
    // limits: INT32_MAX plus 1 stays INT32_MAX.
    num = static_cast<int32_t>(std::clamp<int64_t>(int64_t(num) + add, INT32_MIN, INT32_MAX));
}

float UtilGame::GetPerRange(float num, float min, float max, bool type) {
    // Equal bounds would divide by zero. Bounds in falling order work: 8 between 10 and 0 gives
    // 0.2.
    if (max == min) return 0;
    float part = (num - min) / (max - min);
    return type ? std::clamp(part, 0.0f, 1.0f) : part;
}
void UtilGame::GetSort(std::vector<int32_t>& dt1, int32_t param_num, bool fg1, int32_t list_num) {
    if (param_num <= 0) return;
    // A row is param_num neighbouring values. The integer division leaves an incomplete row at the
    // end where it is, and a negative list_num means all complete rows.
    auto rows = static_cast<int32_t>(dt1.size()) / param_num;
    if (list_num >= 0) rows = std::min(rows, list_num);
    for (int32_t i = 0; i < rows; ++i)
        for (int32_t j = i + 1; j < rows; ++j) {
            auto a = dt1.begin() + i * param_num, b = dt1.begin() + j * param_num;
            // Only the first value of a row is its key; fg1 sorts upwards. Equal keys go on to the
            // swap, so rows with the same key need not keep their order.
            if (fg1 ? *a < *b : *a > *b) continue;
            std::swap_ranges(a, a + param_num, b);
        }
}

std::string UtilGame::GetNumberMsgComma(int64_t number) { return ToTextGrouped(number); }
std::string UtilGame::GetNumberMsgCommaPlus(int64_t number, int64_t max) {
    return GetNumberMsgComma(std::min(number, max)) + (number > max ? "+" : "");
}
std::string UtilGame::GetMoneyMsgComma(int64_t money, bool icon) {
    return icon ? GetMoneyMsgIcon(money) : GetNumberMsgComma(money);
}
std::string UtilGame::GetMoneyMsgIcon(int64_t money) { return Mes(742, {GetNumberMsgComma(money)}); }

std::string UtilGame::GetMoneyMsg(int64_t money, bool yen, bool kirisute, bool) {
    std::string text;
    // 123,456,789 splits into oku 1, man 2345 and one 6789.
    int64_t oku = money % CHOU / OKU, man = money % OKU / MAN, one = money % MAN;
    // Zero and negative amounts are written as plain digits; the other branch would leave zero
    // without any text.
    if (money < 1) {
        text = ToText(money);
    } else {
        bool small = oku == 0 && money % OKU < MAN;
        if (oku > 0) {
            text = Mes(737, {oku});
            // With kirisute this group goes only when everything below oku is zero: 100,000,000
            // ends after the first group, while 100,000,005 keeps a padded zero here and a padded
            // 5 behind it.
            if (!kirisute || money % OKU != 0) text += Mes(736, {Four(man)});
        } else if (small) {
            if (one > 0) text = Mes(735, {one});
        } else {
            text = Mes(736, {man});
        }
        // A small amount already has its last group. For 20,000, kirisute drops the zero group
        // that would otherwise follow.
        if (!small && (!kirisute || one != 0)) text += Mes(735, {Four(one)});
    }
    return yen ? Mes(734, {text}) : text;
}

std::string UtilGame::GetMoneyMsgShort(int64_t money) {
    if (money < 0) return "0";
    std::string text;
    // At most the two highest groups are shown: 123,456,789 keeps 1 and 2345 and drops 6789.
    if (money < MAN) text = Mes(735, {money});
    else if (money < OKU) text = Mes(736, {money / MAN}) + Mes(735, {Four(money % MAN)});
    else text = Mes(737, {money / OKU}) + Mes(736, {Four(money % OKU / MAN)});
    return Mes(734, {text});
}

std::string UtilGame::GetMoneyMsg2(int64_t money, bool yen, int32_t fontSize) {
    int32_t unit = fontSize < 1 ? 20 : fontSize - 2;
    std::string text;
    if (money < 1) {
        text = Mes(738, {Mes(739, {money, unit}), unit});
    } else {
        // Groups of zero are left out here and none is padded, so 100,000,005 shows 1 and 5.
        if (money % CHOU >= OKU) text += Mes(741, {money % CHOU / OKU, unit});
        if (money % OKU >= MAN) text += Mes(740, {money % OKU / MAN, unit});
        text += money % MAN > 0 ? Mes(739, {money % MAN, unit}) : "0000<size=" + ToText(unit) + ">萬</size>";
        if (yen) text = Mes(734, {text});
    }
    return fontSize < 1 ? text : "<size=" + ToText(fontSize) + ">" + text + "</size>";
}

Color UtilGame::GetColor(int32_t inColor) {
    // The shift binds before the mask, which then keeps one byte: 0xFF8000 gives red 1, green
    // 128/255 and blue 0. Bits above the lowest 24 have no effect.
    auto part = [&](int shift) { return static_cast<float>(inColor >> shift & 255) / 255; };
    return {part(16), part(8), part(0), 1};
}

std::string UtilGame::GetStrikeLineString(int32_t inTextLenght) {
    std::string text, line = Mes(2132);
    // Counting from 1 makes one piece fewer than half the length: 10 gives four, and below 4 the
    // text stays empty.
    for (int32_t i = 1; i < inTextLenght / 2; ++i) text += line;
    return text;
}

std::optional<std::string> UtilGame::GetGachaChanceRestTime(DateTime in_chanceEndDt) {
    TimeSpan rest = DateTimeExtension::GetRestTime(in_chanceEndDt);
    if (rest <= TimeSpan()) return std::nullopt;
    return Mes(175, {DateTimeExtension::ToStringHHMMSS(rest)});
}

int32_t UtilGame::GetGCD(int32_t x, int32_t y) { return std::gcd(x, y); }
Vec2 UtilGame::GetAspect(float width, float height) {
    int32_t w = ToInt(width), h = ToInt(height), divisor = GetGCD(w, h);
    // The divisor is 0 only when both sides are 0. 1920 by 1080 has the divisor 120 and gives 16
    // by 9.
    return divisor ? Vec2{static_cast<float>(w / divisor), static_cast<float>(h / divisor)} : Vec2();
}

std::string UtilGame::GetSkillContext(int32_t, int32_t, int32_t, int32_t, int32_t, int32_t) {
    NotBuilt("UtilGame::GetSkillContext");
    return {};
}
bool UtilGame::IsValidEquipAbility(int32_t) {
    NotBuilt("UtilGame::IsValidEquipAbility");
    return false;
}
void UtilGame::BannerTransition(const BannerList&, const std::function<void()>&) { NotBuilt("UtilGame::BannerTransition"); }
void UtilGame::ShowTutorialWindow(const std::vector<std::string>&) { NotBuilt("UtilGame::ShowTutorialWindow"); }
void UtilGame::SetDisbleBackBtn() { NotBuilt("UtilGame::SetDisbleBackBtn"); }
void UtilGame::ClearBackBtn() { NotBuilt("UtilGame::ClearBackBtn"); }
void UtilGame::OpenEquipAbilityStatus(ParamAbility*, int32_t, int32_t, int32_t) { NotBuilt("UtilGame::OpenEquipAbilityStatus"); }
void UtilGame::OpenPotentialAbilityStatus(ParamAbility*, ParamAbility*, ParamAbility*) {
    NotBuilt("UtilGame::OpenPotentialAbilityStatus");
}
