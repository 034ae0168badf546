#include "features/gacha/GachaComs.h"

#include "net/ApplyReply.h"

namespace {
template <class Reply>
void Apply(const Reply& reply) {
    GameParam::SetKizunaLevelUpListAccess(reply.charaBondList);
    ApplyReply(reply);
}
}  // namespace

void ApplyGachaReply(const NetGachaGacha::DecodeData& reply) { Apply(reply); }
void ApplyGachaReply(const NetGachaGetSelectGacha::DecodeData& reply) { Apply(reply); }
void ApplyGachaReply(const NetGachaGetScout::DecodeData& reply) { Apply(reply); }

void GachaGetGachaLogCom::SetArgment(std::optional<DateTime> date, int32_t page,
                                     std::function<void(const Reply&)> func) {
    m_Keys = {.ym = date ? std::to_string(date->Year() * 100 + date->Month()) : std::string(), .page = page};
    ComEndFunc = std::move(func);
}
