#include "features/salon/entrance/SalonDoorModel.h"

#include "engine/render/Camera.h"
#include "engine/skeleton/SkelPlayer.h"
#include "features/salon/SalonMenuBase.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "presentation/ModSpine.h"
#include "ui/GameUiSpine.h"

bool SalonDoorModel::Load(int32_t modelId) {
    constexpr int32_t LAYER = 9;
    if (m_SpineModData) return true;
    if (!m_SpineObject) m_SpineObject = New<SalonHostessDlSpine>();
    if (!m_SpineObject->Load(modelId)) return false;
    m_SpineModData = ModSpine::Create(m_SpineObject->SpineObject(), {}, {}, false, nullptr, ModSpine::eCategory::Scene);
    m_SpineObject = nullptr;
    if (!m_SpineModData) return true;
    m_ModelId = modelId;
    Place();
    m_SpineModData->SetLayer(LAYER);
    if (auto* player = m_SpineModData->SkAnime(); player && player->Pose()) {
        player->Pose()->m_Color.a = 1;
        player->m_DefaultBlend = 1;
        // Only the same motion blends into itself.
        for (auto& from : player->m_Data->m_Clips)
            for (auto& to : player->m_Data->m_Clips)
                if (&from != &to) player->SetBlend(from.name, to.name, 0);
    }
    m_SpineModData->SetActive(true);
    m_SpineModData->SetAnimation("00_wait", true, "00_nml");
    return true;
}

void SalonDoorModel::Place() {
    constexpr float DEPTH = 10;
    if (!m_SpineModData) return;
    GameUiSpine::GetDispPos(m_ModelId, "caba_entrance", m_SpineModData, SalonMenuBase::Info()->m_SpineCamera, DEPTH);
}

void SalonDoorModel::SetActive(bool active) {
    if (m_SpineModData) m_SpineModData->SetActive(active);
}
void SalonDoorModel::Look(int32_t face) {
    if (const char* name = SalonHostessInfo::FaceName(face); name && m_SpineModData) m_SpineModData->SetSkin(name);
}
void SalonDoorModel::Release() {
    m_SpineObject = nullptr;
    CharactorDrawBase::Delete(m_SpineModData);
}
