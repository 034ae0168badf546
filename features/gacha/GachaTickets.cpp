#include "features/gacha/GachaTickets.h"

#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/player/GameUser.h"

namespace {
constexpr const char *SR_OR_MORE = "img_m_gacha_txt_0039", *BLACK_UP50 = "img_m_gacha_txt_0045",
                     *BLACK = "img_m_gacha_txt_0046";
constexpr GachaTickets::Row ROWS[] = {
    {122, "img_m_gacha_txt_0021", false, nullptr},
    {123, "img_m_gacha_txt_0025", false, nullptr},
    {255, "img_m_gacha_txt_0040", false, nullptr},
    {108, "img_m_gacha_txt_0036", false, nullptr},
    {109, "img_m_gacha_txt_0037", false, nullptr},
    {110, "img_m_gacha_txt_0022", false, nullptr},
    {111, "img_m_gacha_txt_0038", false, nullptr},
    {112, "img_m_gacha_txt_0026", false, nullptr},
    {113, "img_m_gacha_txt_0027", false, nullptr},
    {114, "img_m_gacha_txt_0028", false, nullptr},
    {115, "img_m_gacha_txt_0029", false, nullptr},
    {116, "img_m_gacha_txt_0030", false, nullptr},
    {117, "img_m_gacha_txt_0031", false, nullptr},
    {118, "img_m_gacha_txt_0032", false, nullptr},
    {119, "img_m_gacha_txt_0033", false, nullptr},
    {120, "img_m_gacha_txt_0034", false, nullptr},
    {121, "img_m_gacha_txt_0035", false, nullptr},
    {233, "img_m_gacha_txt_0031", false, SR_OR_MORE},
    {234, "img_m_gacha_txt_0032", false, SR_OR_MORE},
    {235, "img_m_gacha_txt_0033", false, SR_OR_MORE},
    {236, "img_m_gacha_txt_0034", false, SR_OR_MORE},
    {237, "img_m_gacha_txt_0035", false, SR_OR_MORE},
    {298, "img_m_gacha_txt_0042", true, SR_OR_MORE},
    {325, "img_m_gacha_txt_0048", true, SR_OR_MORE},
    {326, "img_m_gacha_txt_0049", true, SR_OR_MORE},
    {299, "img_m_gacha_txt_0043", true, SR_OR_MORE},
    {327, "img_m_gacha_txt_0050", true, SR_OR_MORE},
    {300, "img_m_gacha_txt_0044", true, nullptr},
    {301, "img_m_gacha_txt_0041", true, "img_m_gacha_txt_0047", BLACK_UP50},
    {302, "img_m_gacha_txt_0041", true, nullptr, BLACK},
    {368, "img_m_gacha_txt_0051", true, nullptr},
    {369, "img_m_gacha_txt_0052", true, nullptr},
    {370, "img_m_gacha_txt_0053", true, nullptr},
    {371, "img_m_gacha_txt_0054", true, nullptr},
    {372, "img_m_gacha_txt_0055", true, nullptr},
    {373, "img_m_gacha_txt_0056", true, nullptr},
    {415, "img_m_gacha_txt_0057", true, nullptr},
    {416, "img_m_gacha_txt_0058", true, nullptr},
    {417, "img_m_gacha_txt_0059", true, nullptr},
    {418, "img_m_gacha_txt_0060", true, nullptr},
    {419, "img_m_gacha_txt_0061", true, nullptr},
    {420, "img_m_gacha_txt_0062", true, nullptr},
};
static_assert(std::size(ROWS) == MenuGacha2Types::eGachaTicketType::NUM);
}  // namespace

const GachaTickets::Row& GachaTickets::Of(int32_t kind) {
    return ROWS[kind >= 0 && kind < Kind::NUM ? kind : Kind::NORMAL_RARE_GACHA];
}

std::vector<MenuGacha2Types::sGachaTicketData> GachaTickets::Held() {
    std::vector<MenuGacha2Types::sGachaTicketData> held;
    for (int32_t kind = 0; kind < Kind::NUM; ++kind) {
        const int32_t item = ROWS[kind].itemId, count = GameUser::GetOwnerItemNumFromDbId(item);
        auto* param = GameParam::GetItemFromDataIdOrNull(item);
        if (count > 0)
            held.push_back({item, count, static_cast<Kind>(kind), param ? param->GetItemName() : std::string()});
    }
    return held;
}

bool GachaTickets::IsTaken(int32_t lineupTicketType, int32_t kind) {
    switch (lineupTicketType) {
        case 0:
            return false;
        case 1:
            return kind != Kind::EVENT_RARE_GACHA && kind < Kind::SSR_UP10_PROFIT_GACHATICKET;
        case 2:
            return kind == Kind::EVENT_RARE_GACHA;
        case 3:
            return kind >= Kind::SSR_UP10_PROFIT_GACHATICKET && kind < Kind::VEZ_UP10_PROFIT_GACHATICKET;
        case 4:
            return kind >= Kind::VEZ_UP10_PROFIT_GACHATICKET && kind < Kind::VEZ_RATEUP10_GACHATICKET;
        case 5:
            return kind >= Kind::VEZ_RATEUP10_GACHATICKET;
        default:
            return kind < Kind::SSR_UP10_PROFIT_GACHATICKET;
    }
}
