/*
 * Turns raw game values into the texts, colours and ratios that screens show, and carries out a
 * tap on a banner. Wording comes from the common message table by number through Mes; the money
 * methods split an amount into units of 10^8, 10^4 and 1 and choose which messages to join.
 * Notices go through ShowOk to the main dialog. A banner that leads to a scene passes a fixed
 * series of checks, and only when it passes them all does the caller's callback run, followed by
 * the scene change. The class keeps no state of its own.
 */
#include "game/UtilGame.h"

#include <numeric>

#include "data/GameClock.h"
#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/master/ParamSkill.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/events/UtilEvent.h"
#include "features/gacha/MenuGacha2Types.h"
#include "features/quest/MenuQuest2Types.h"
#include "framework/screen/MenuMan.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiDialogMain.h"
#include "ui/WebViewLayoutStack.h"

namespace {
std::string Mes(int32_t id, const TextArgs& args = {}) { return ComMes(id, args); }
// For a unit that follows a higher one: 5 becomes 0005, so the digits keep their places.
std::string Four(int64_t number) { return ToTextPadded(number, 4); }
// Each unit is 10^4 times the one before, so the amount left below a unit fits the four digits
// that Four pads to.
constexpr int64_t MAN = 10'000, OKU = 100'000'000, CHOU = 1'000'000'000'000;
}  // namespace

void UtilGame::AddCount(int32_t& num, int32_t add) {
    // The sum is made in 64 bits because it may not fit in 32; a negative add stops at INT32_MIN
    // in the same way.
    num = static_cast<int32_t>(std::clamp<int64_t>(int64_t(num) + add, INT32_MIN, INT32_MAX));
}

float UtilGame::GetPerRange(float num, float min, float max, bool type) {
    // An empty range would divide by zero. The 0 makes GetPerConv answer its r_min.
    if (max == min) return 0;
    float part = (num - min) / (max - min);
    // 15 in the range 0 to 10 gives 1.5, or 1 when type is set.
    return type ? std::clamp(part, 0.0f, 1.0f) : part;
}
void UtilGame::GetSort(std::vector<int32_t>& dt1, int32_t param_num, bool fg1, int32_t list_num) {
    if (param_num <= 0) return;
    // Values at the end that do not fill a whole row stay where they are.
    auto rows = static_cast<int32_t>(dt1.size()) / param_num;
    // Only the leading list_num rows are sorted, among themselves; later rows are neither compared
    // nor moved.
    if (list_num >= 0) rows = std::min(rows, list_num);
    for (int32_t i = 0; i < rows; ++i)
        for (int32_t j = i + 1; j < rows; ++j) {
            auto a = dt1.begin() + i * param_num, b = dt1.begin() + j * param_num;
            // Only a strictly correct order skips the swap, so equal keys are swapped. Ascending,
            // (3,30) (1,10) (1,11) (2,20) ends as (1,11) (1,10) (2,20) (3,30). A library sort
            // would order the ties differently.
            if (fg1 ? *a < *b : *a > *b) continue;
            std::swap_ranges(a, a + param_num, b);
        }
}

std::string UtilGame::GetNumberMsgComma(int64_t number) { return ToTextGrouped(number); }
// The plus appears only above max: with a max of 999, 999 stays "999" and 1500 becomes "999+".
std::string UtilGame::GetNumberMsgCommaPlus(int64_t number, int64_t max) {
    return GetNumberMsgComma(std::min(number, max)) + (number > max ? "+" : "");
}
std::string UtilGame::GetMoneyMsgComma(int64_t money, bool icon) {
    return icon ? GetMoneyMsgIcon(money) : GetNumberMsgComma(money);
}
std::string UtilGame::GetMoneyMsgIcon(int64_t money) { return Mes(742, {GetNumberMsgComma(money)}); }

std::string UtilGame::GetMoneyMsg(int64_t money, bool yen, bool kirisute, bool) {
    std::string text;
    // 123456789 splits into oku 1, man 2345 and one 6789.
    int64_t oku = money % CHOU / OKU, man = money % OKU / MAN, one = money % MAN;
    // Zero and negative amounts are shown as plain digits without unit messages.
    if (money < 1) {
        text = ToText(money);
    } else {
        // True when the amount has only a ones part. That part is then written without padding,
        // and the last step must not add it again.
        bool small = oku == 0 && money % OKU < MAN;
        if (oku > 0) {
            text = Mes(737, {oku});
            // With kirisute the middle unit goes only if everything below 10^8 is 0. 100000005
            // keeps its 0000, because the ones still follow.
            if (!kirisute || money % OKU != 0) text += Mes(736, {Four(man)});
        } else if (small) {
            if (one > 0) text = Mes(735, {one});
        } else {
            text = Mes(736, {man});
        }
        // 50000 ends after its 10^4 part with kirisute; without it, 0000 ones are added.
        if (!small && (!kirisute || one != 0)) text += Mes(735, {Four(one)});
    }
    return yen ? Mes(734, {text}) : text;
}

// Shows at most the two highest units and cuts the rest without rounding: 123456789 keeps 1 and
// 2345 and loses 6789.
std::string UtilGame::GetMoneyMsgShort(int64_t money) {
    if (money < 0) return "0";
    std::string text;
    if (money < MAN)
        text = Mes(735, {money});
    else if (money < OKU)
        text = Mes(736, {money / MAN}) + Mes(735, {Four(money % MAN)});
    else
        text = Mes(737, {money / OKU}) + Mes(736, {Four(money % OKU / MAN)});
    return Mes(734, {text});
}

std::string UtilGame::GetMoneyMsg2(int64_t money, bool yen, int32_t fontSize) {
    // Unit signs are two sizes smaller than the digits; without a font size they get 20.
    int32_t unit = fontSize < 1 ? 20 : fontSize - 2;
    std::string text;
    if (money < 1) {
        text = Mes(738, {Mes(739, {money, unit}), unit});
    } else {
        if (money % CHOU >= OKU) text += Mes(741, {money % CHOU / OKU, unit});
        if (money % OKU >= MAN) text += Mes(740, {money % OKU / MAN, unit});
        // When nothing remains below 10^4, the zeros and their sign are written directly instead
        // of through message 739.
        text += money % MAN > 0 ? Mes(739, {money % MAN, unit}) : "0000<size=" + ToText(unit) + ">萬</size>";
        if (yen) text = Mes(734, {text});
    }
    return fontSize < 1 ? text : "<size=" + ToText(fontSize) + ">" + text + "</size>";
}

Color UtilGame::GetColor(int32_t inColor) {
    // 0xFF0033 gives 1, 0 and 51/255 = 0.2. The mask drops the bits above each part, so the top
    // byte has no effect, and alpha is fixed at 1.
    auto part = [&](int shift) { return static_cast<float>(inColor >> shift & 255) / 255; };
    return {part(16), part(8), part(0), 1};
}

std::string UtilGame::GetStrikeLineString(int32_t inTextLenght) {
    std::string text, line = Mes(2132);
    // Counting from 1 gives one copy fewer than half the length: 6 gives two, 4 gives one, and 3
    // or less gives none.
    for (int32_t i = 1; i < inTextLenght / 2; ++i) text += line;
    return text;
}

std::optional<std::string> UtilGame::GetGachaChanceRestTime(DateTime in_chanceEndDt) {
    TimeSpan rest = DateTimeExtension::GetRestTime(in_chanceEndDt);
    // A rest of exactly zero already counts as over.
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

std::string UtilGame::GetSkillContext(int32_t contextType, int32_t lv, int32_t lv_1_value, int32_t lv_add_value,
                                      int32_t lv_1_time_value, int32_t lv_add_time_value) {
    return ParamSkillContext::GetText(contextType, lv, lv_1_value, lv_add_value, lv_1_time_value, lv_add_time_value);
}

bool UtilGame::IsValidEquipAbility(int32_t equip_id) {
    auto* equip = GameParam::GetEquipFromDataIdOrNull(equip_id);
    // The order matters: an unknown equip_id gives null, which the first test catches before the
    // record is read.
    return equip && equip->GetEquipAbility() && equip->GetParam(ParamEquip::ABILITY_ID) > 0;
}

namespace {
using Tran = SceneHome::eSceneTranType;

void ShowOk(GameUiDialogMain::eDialogSize size, const std::string& text) {
    if (auto* dialog = GameUiDialogMain::Instance()) dialog->SetDispDialogOk(size, text);
}

bool IsWebAddress(std::string_view address) {
    std::string lower = ToLower(address.substr(0, 8));
    return lower.starts_with("http://") || lower.starts_with("https://");
}

// The text that says why the target is closed; none when it is open.
std::optional<std::string> ClosedText(int32_t tranType) {
    // Built at each call so that it holds the player's current flags; a static table would freeze
    // them.
    const struct {
        int32_t type;
        bool open;
        int32_t bank, message;
    } conditions[] = {
        {Tran::SCENE_GUILD, GameUser::GuildFlag(), GameMessage::eMesType::COMMON, 692},
        {Tran::SCENE_DISPATCH, GameUser::DispatchFlag(), GameMessage::eMesType::COMMON, 693},
        {Tran::SCENE_GVG, GameUser::GuildFlag(), GameMessage::eMesType::COMMON, 694},
        {Tran::SCENE_SALON, GameUser::SalonFlag(), GameMessage::eMesType::COMMON, 695},
        {Tran::SCENE_BATTING_CAGE, GameUser::SalonFlag(), GameMessage::eMesType::COMMON, 696},
        {Tran::SCENE_LEGION_TOP, GameUser::LegionFlag(), GameMessage::eMesType::LEGION, 44},
    };
    // A target without a row here counts as open, so a new locked scene needs its own row.
    for (auto& condition : conditions)
        if (condition.type == tranType && !condition.open)
            return GameMessage::GetMes(condition.bank, condition.message);
    return std::nullopt;
}

SceneHome::Argument BannerArgument(const BannerList& banner) {
    switch (banner.tranType) {
        case Tran::SCENE_GACHA_RARE:
        case Tran::SCENE_GACHA_TOKU:
        case Tran::SCENE_GACHA_ITEM:
        case Tran::SCENE_GACHA_STEPUP:
        case Tran::SCENE_GACHA_TIME:
        case Tran::SCENE_GACHA_GUILD:
        case Tran::SCENE_GACHA_LIMIT:
        case Tran::SCENE_GACHA_BOX:
            return New<MenuGacha2Types::sTransitionGachaId>(banner.tranId);
        case Tran::SCENE_EVENT_QUEST:
            return New<MenuQuest2Types::QuestArgumentInfo>(MenuQuest2Types::eTabKind::LIMIT_EVENT, "", banner.tranId,
                                                           25, false);
        default:
            return {};
    }
}

void OpenBannerLink(const BannerList& banner) {
    // Display type 1 does not stack a second web view on one that is already there. This comes
    // before the address check, so such a tap leaves no warning.
    if (banner.linkDisplayType == 1 && MenuMan::FindStackType<WebViewLayoutStack>()) return;
    if (!IsWebAddress(banner.link)) return LogWarning("refused the address of banner " + ToText(banner.bannerId));
    MenuMan::MenuStackPush(New<WebViewLayoutStack>("", banner.link, true, banner.linkDisplayType == 2));
}

}  // namespace

void UtilGame::BannerTransition(const BannerList& in_bannerList, const std::function<void()>& transFunc) {
    // A banner without a target scene only opens its link; transFunc is not called.
    if (in_bannerList.tranType == Tran::NONE) return OpenBannerLink(in_bannerList);
    if (auto closed = ClosedText(in_bannerList.tranType)) return ShowOk(GameUiDialogMain::eDialogSize::SIZE_S, *closed);
    if (!SceneHome::HasWay(static_cast<Tran>(in_bannerList.tranType)))
        return LogWarning("banner " + ToText(in_bannerList.bannerId) + " leads nowhere");
    if (SceneHome::IsTransition()) return;  // the loading screen still fades out
    // By copy: the callback may end the screen that holds the banner.
    BannerList banner = in_bannerList;
    // Comes after all the checks, so a refused tap has no side effects from the callback. From
    // here on only the copy may be read.
    if (transFunc) transFunc();
    SceneHome::Transition(static_cast<Tran>(banner.tranType), BannerArgument(banner), false);
}

void UtilGame::ShowTutorialWindow(const std::vector<std::string>& imgList) { UtilEvent::ShowTutorialWindow(imgList); }

void UtilGame::OpenEquipAbilityStatus(ParamAbility* ability, int32_t abiLv, int32_t abiMaxLv, int32_t nextLv) {
    if (!ability) return;
    std::string text = ability->GetContentText(abiLv, false);
    // Without a higher level to compare, the small dialog shows the current text alone; otherwise
    // the medium one shows both levels.
    if (nextLv - abiLv < 1)
        return ShowOk(GameUiDialogMain::eDialogSize::SIZE_S, Mes(2184, {ability->GetName(), abiLv, abiMaxLv, text}));
    std::string next = ability->GetContentText(nextLv, false);
    ShowOk(GameUiDialogMain::eDialogSize::SIZE_M,
           Mes(2185, {ability->GetName(), abiLv, nextLv, abiMaxLv, TrimEnd(text), TrimEnd(next)}));
}

void UtilGame::OpenPotentialAbilityStatus(ParamAbility* pa1, ParamAbility* pa2, ParamAbility* pa3) {
    std::string text = Mes(2647) + "\n\n";
    // There are three bullets in every case; a null ability leaves its bullet without text.
    for (auto* ability : {pa1, pa2, pa3}) text += "・" + (ability ? ability->GetContentText(1, false) : std::string());
    ShowOk(GameUiDialogMain::eDialogSize::SIZE_S, text);
}
