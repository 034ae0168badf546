#include "features/raid/RaidBossModels.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "features/raid/NetRaidCache.h"

void RaidBossModels::Create(int32_t imageId, const std::string& place, eShown shown) {
    Release();
    const int32_t second = NetRaidCache::GetBossImageId2(imageId);
    const auto add = [this](int32_t enemyId, const std::string& at) {
        auto* enemy = GameParam::GetEnemyFromDataIdOrNull(enemyId);
        if (!enemy) return;
        m_Models.push_back(New<EventUiSpine>());
        m_Models.back()->Create(enemy->GetSpineNo(), at, static_cast<int32_t>(m_Models.size()));
    };
    add(imageId, second > 0 ? place + "_2_0" : place);
    if (second > 0 && shown == eShown::ALL) add(second, place + "_2_1");
}
bool RaidBossModels::ContLoad() {
    bool ready = true;
    for (auto& model : m_Models) {
        if (model->IsReady() && model->SpineObj())
            model->SpineObj()->ContMain();
        else
            model->ExecLoad();
        ready &= model->IsReady();
    }
    return ready;
}
void RaidBossModels::Show(bool shown) {
    for (auto& model : m_Models)
        if (auto* spine = model->SpineObj()) spine->SetActiveFg(shown);
}
void RaidBossModels::Fall() {
    for (auto& model : m_Models)
        if (auto* spine = model->SpineObj()) {
            spine->SetAnimeType(GameUiSpine::eCharaAnimeType::DOWN, true);
            spine->SetSkin("41_srw_dmg");
        }
}
void RaidBossModels::Release() {
    for (auto& model : std::exchange(m_Models, {})) model->Release();
}
