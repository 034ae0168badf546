#include "features/salon/entrance/SalonFormBg.h"

#include <algorithm>

#include "assets/ComImageLoad.h"
#include "assets/UiDLTexture.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/SceneObject.h"
#include "story/AdvBgEffectManager.h"

namespace {
constexpr const char* TALK_VIEW = "root_m_guild_club_bg_bg_01";
constexpr const char* FLOWER_VIEW = "root_m_guild_club_bg_res_mtrl_club_hana";
constexpr const char* FLOWER_PICTURES[] = {"res_mtrl_club_hana_0001.png", "res_mtrl_club_hana_0000.png"};

RawImageEx* ImageIn(const GameUiObject* layout, const char* part) {
    SceneObject* found = layout && layout->Root() ? layout->Root()->FindBelow(part) : nullptr;
    return found ? found->GetBelow<RawImageEx>() : nullptr;
}
}  // namespace

Ptr<SalonFormBg> SalonFormBg::Setup(Ptr<SalonFwResBase> loader) {
    SetupBase(loader);
    m_UiObject = loader->UiObject();
    m_UiObject->SetCanvasType(GameUiObject::eCanvasType::BOTTOM);
    m_UiObject->SetActive(true);
    for (int32_t i : {eBG::ENTRANCE, eBG::TOP, eBG::TALK})
        m_BgEff[i] = AdvBgEffectManager::Create(m_BgEffId[i], m_UiObject, "sw_temp_adv_ef_bg_adv_ef_bg", "");
    for (int32_t i : {eFlowerType::WIN, eFlowerType::PROMOTION})
        ComImageLoad::SetRequest(FLOWER_PICTURES[i], m_Scope.Bind([this, i](const TexturePtr& picture) {
            m_FlowerImageList[i] = picture;
            if (m_Flower == i) SetFlowerImage(m_Flower);
        }));
    return this;
}

void SalonFormBg::JobExec() { Exec(&SalonFormBg::IsInit, &SalonFormBg::MainUpdate); }

bool SalonFormBg::IsInit() {
    if (!m_Resource->IsReady()) return false;
    m_UiObject->SetActive(true);
    SetFlowerEnable(false);
    return true;
}

bool SalonFormBg::MainUpdate() {
    SetDisable(m_CurrentBg);
    if (m_End) EndEffects();
    return !m_End;
}

void SalonFormBg::EndEffects() {
    for (int32_t i : {eBG::TALK, eBG::TOP, eBG::ENTRANCE})
        if (std::exchange(m_BgEff[i], nullptr)) AdvBgEffectManager::Destroy(m_BgEffId[i]);
}
void SalonFormBg::Destroy() {
    EndEffects();
    SalonFwFormBase::Destroy();
}

void SalonFormBg::PlayChange() {
    m_UiObject->SetLayerAnime("sw_anim_res_bg_ef_bg_temp_adv_ef_bg", "s_00", "e_00", false);
}

void SalonFormBg::TexChange(eBG type, UiDLTexture* texture) {
    if (auto* image = ImageIn(m_UiObject, "bg_00 (AbsoluteLayout)"); image && texture)
        texture->GetTextureData(image, "");
    m_UiObject->SetLayerAnime(TALK_VIEW, "st_wait", "st_wait", false);
    PlayChange();
    SetDisable(type);
}

void SalonFormBg::TalkBg(UiDLTexture* texture) {
    if (auto* image = ImageIn(m_UiObject, "bg_01 (AbsoluteLayout)"); image && texture)
        texture->GetTextureData(image, "");
}

void SalonFormBg::Change(eBG type) {
    if (type == eBG::TALK) m_UiObject->SetLayerAnime(TALK_VIEW, "s_00", "e_00", false);
    if (type == eBG::TOP) m_UiObject->SetLayerAnime(TALK_VIEW, "s_01", "e_01", false);
    PlayChange();
    SetDisable(type);
}

bool SalonFormBg::CheckChange() const { return IsMoving(*m_UiObject, TALK_VIEW); }

void SalonFormBg::SetDisable(eBG type) {
    m_CurrentBg = type;
    if (type != eBG::ENTRANCE) SetFlowerEnable(false);
    for (int32_t i = 0; i < eBG::NUM; ++i)
        if (m_BgEff[i]) m_BgEff[i]->m_Active = i == type;
}

void SalonFormBg::SetFlowerEnable(bool show) { m_UiObject->SetLayerDisp(FLOWER_VIEW, show); }

void SalonFormBg::SetFlowerImage(eFlowerType type) {
    m_Flower = type;
    if (type == eFlowerType::HIDE) return SetFlowerEnable(false);
    auto* image = ImageIn(m_UiObject, "res_mtrl_club_hana (AbsoluteLayout)");
    if (!image || !m_FlowerImageList[type]) return;
    image->SetTexture(m_FlowerImageList[type]);
    image->SetUvRect({0, 0, 1, 1});
    SetFlowerEnable(true);
}
