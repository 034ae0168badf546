#include "features/gacha/GachaLineup.h"

#include "engine/base/Number.h"

bool MenuGacha2Types::sGachaList::IsBoxExec() const {
    if (!IsBox()) return false;
    const auto& box = boxGachaData[0];
    if (box.boxResetKind == eBoxGachaKind::ONCE_ONLY) return box.boxCount != 0;
    if (box.boxResetKind != eBoxGachaKind::RESET_LIMIT) return true;
    return box.resetCount < box.maxResetCount || box.boxCount != 0;
}

std::string MenuGacha2Types::sGachaList::BannerImageId() const { return ToTextPadded(bannerImageId, 8); }

MenuGacha2Types::sGachaData::sGachaData(const ReplyList<GachaList>& reply) {
    for (auto& lineup : reply) gachaList.push_back(std::make_shared<sGachaList>(lineup));
}
