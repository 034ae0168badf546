#include "features/gacha/GachaLineup.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "engine/base/Number.h"
#include "story/GameTuto.h"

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

bool IsFirstDrawGuided() {
    auto* tutorial = GameTuto::Instance();
    return tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG003);
}

int32_t GachaRarityOf(int32_t kind, int32_t value) {
    if (kind == eRewardKind::CHARA) return GameParam::GetCharaFromDataId(value)->m_Param[ParamChara::RARITY];
    if (kind == eRewardKind::EQUIP) return GameParam::GetEquipFromDataId(value)->m_Param[ParamEquip::RARITY];
    auto* item = kind == eRewardKind::ITEM ? GameParam::GetItemFromDataIdOrNull(value) : nullptr;
    return item ? item->m_Param[ParamItem::RARITY] : 0;
}
