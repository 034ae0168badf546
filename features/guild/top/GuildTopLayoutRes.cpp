#include "features/guild/top/GuildTopLayoutRes.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "features/guild/GuildData.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiSpine.h"

void GuildTopLayoutRes::ContLoad() {
    using At = AnchorPosition;
    static constexpr std::pair<const char*, At> CORNERS[eCorner::NUM] = {
        {"cl", At::LEFT_CENTER},  {"bc", At::CENTER_BOTTOM}, {"bl", At::LEFT_BOTTOM},
        {"br", At::RIGHT_BOTTOM}, {"tl", At::LEFT_TOP},      {"tr", At::RIGHT_TOP}};
    const auto path = [](const std::string& name) { return "Layout/m_guild/" + name + "_layout_root"; };
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        const bool war = i == eCorner::TL && m_Guild->IsTournament();
        m_UiObject[i] = CreateUI(path(std::string("root_m_guild_top_") + CORNERS[i].first + (war ? "_02" : "")),
                                 eCanvasType::UI, false, CORNERS[i].second);
    }
    m_BgObj = CreateUI("Layout/res_bg/root_res_bg_0000001_layout_root", eCanvasType::BOTTOM);
    m_BannerStrip = CreateUI(path("sub_home_banner"), eCanvasType::NONE);
    m_MvpStrip = CreateUI(path("sub_m_guild_info_mvp_scroll"), eCanvasType::NONE);
    for (size_t i = 0; i < PANELS; ++i) {
        m_BannerPanel[i] = CreateUI("Layout/home/sub_home_banner_panel_layout_root", eCanvasType::NONE);
        m_MvpPanel[i] = CreateUI(path("sub_m_guild_info_mvp"), eCanvasType::NONE);
        m_MvpCard[i] = New<CardILayout>();
        m_MvpCard[i]->SetLayout();
    }

    auto* chara = GameParam::GetCharaFromDataIdOrNull(m_Guild->bossMCharaId);
    if (!chara) return;
    m_SpineId = chara->GetSpineNo();
    constexpr int32_t CAMERA = 2;
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, m_SpineId);
    m_Spine = New<GameUiSpine>(CAMERA, true, GameUiSpine::eCategory::Scene);
    m_Spine->InitModelStartAssetbundle(model, asset);
}

bool GuildTopLayoutRes::IsResReady() { return AllReady(m_MvpCard) && HomeResBase::IsResReady(); }

void GuildTopLayoutRes::Destroy() {
    UtilGame::SafeReleaseArray(m_MvpCard);
    UtilGame::SafeRelease(m_Spine);
    HomeResBase::Destroy();
    m_UiObject = {}, m_BannerPanel = {}, m_MvpPanel = {};
    m_BgObj = m_BannerStrip = m_MvpStrip = nullptr;
}
