#include "features/shop/ShopLayoutRes.h"

#include "assets/ComImageLoad.h"
#include "data/GameDefine.h"
#include "data/master/ParamChara.h"
#include "framework/sys/CachedResourcesManager.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/ModSpine.h"
#include "ui/GameUiSpine.h"
#include "ui/home/HomeUtil.h"

void ShopTopLayoutRes::ContLoad() {
    using A = AnchorPosition;
    static constexpr std::pair<const char*, int32_t> PARTS[] = {
        {"cr", A::RIGHT_CENTER},  {"bl", A::LEFT_BOTTOM},  {"bl2", A::LEFT_BOTTOM}, {"fr", A::RIGHT_TOP},
        {"bc", A::CENTER_BOTTOM}, {"br", A::RIGHT_BOTTOM}, {"tr", A::RIGHT_TOP},    {"tl", A::LEFT_TOP}};
    const auto create = [this](const std::string& name, int32_t anchor, bool adjust) {
        return CreateUI("Layout/m_store/root_m_store_" + name + "_layout_root", eCanvasType::NONE, false,
                        static_cast<AnchorPosition>(anchor), adjust);
    };
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = create(PARTS[i].first, PARTS[i].second, i == eRootLayout::SCROLL);
    m_BgObj[eBGLayout::BG] = create("bg_cc", A::CENTER_CENTER, false);
    m_BgObj[eBGLayout::OBI] = create("bg_tc", A::CENTER_TOP, false);

    constexpr int32_t CAMERA = -3;
    m_SpineChara = New<GameUiSpine>(CAMERA, true, GameUiSpine::eCategory::Scene);
    std::string asset, model;
    ParamChara::GetSpineNameFromSpineNo(asset, model, GameDefine::SPINE_ID_SHOP);
    m_SpineChara->InitModelStartAssetbundle(model, asset);
}

bool ShopTopLayoutRes::IsResReady() {
    if (!m_SpineChara) return true;
    if (!m_SpineReady) {
        m_SpineChara->ContMain(false);
        m_SpineReady = m_SpineChara->IsReady();
        if (!m_SpineReady) return false;
    }
    return HomeResBase::IsResReady();
}

void ShopTopLayoutRes::ContInit() {
    m_SpineChara->SetNextAnimeType(GameUiSpine::eCharaAnimeType::WAIT, true);
    m_SpineChara->SetDispPos(GameDefine::SPINE_ID_SHOP, "shop_man");
    m_SpineChara->SetAlpha(0);  // until he comes in
}

void ShopTopLayoutRes::Destroy() {
    UtilGame::SafeRelease(m_SpineChara);
    HomeResBase::Destroy();
    m_UiObject = {}, m_BgObj = {};
}

Ptr<ShopLayoutRes> ShopLayoutRes::Setup(const std::string& path) {
    if (!HomeUtil::IsErrorPage()) m_UiObject = CreateUI(path, eCanvasType::NONE, true);
    return this;
}

// --- Panels

ShopPanelRes::ShopPanelRes() { JobAdd(&ShopPanelRes::ResExec); }
ShopPanelRes::~ShopPanelRes() = default;

Ptr<ShopPanelRes> ShopPanelRes::Setup(const std::string& path, int32_t panelNum) {
    for (int32_t i = 0; i < panelNum; ++i) {
        m_UiObject.push_back(GameUiObject::Create(path, GameUiObject::eCanvasType::NONE));
        m_ItemLayout.push_back(New<CardItemLayout>());
        m_ItemLayout.back()->SetLayout();
        m_UnitLayout.push_back(New<CardILayout>());
        m_UnitLayout.back()->SetLayout();
    }
    return this;
}
void ShopPanelRes::ResExec() {
    if (m_mode == MODE::LOAD) {
        for (auto& panel : m_UiObject) panel->SetActive(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && AllReady(m_UiObject)) {
        m_mode = MODE::END;
    }
}
bool ShopPanelRes::IsReady() { return m_mode == MODE::END || HomeUtil::IsErrorPage(); }
void ShopPanelRes::Destroy() {
    ResBase::Destroy();
    UtilGame::SafeReleaseArray(m_ItemLayout);
    UtilGame::SafeReleaseArray(m_UnitLayout);
    UtilGame::SafeReleaseArray(m_UiObject);
}

ShopSpineRes::~ShopSpineRes() { ModSpine::Delete(m_ModSpineChara); }
Ptr<ShopSpineRes> ShopSpineRes::Setup(const std::string& path) {
    if (auto* prefab = CachedResourcesManager::Instance()->LoadSync(path).Template())
        m_ModSpineChara = ModSpine::Create(prefab, false);
    return this;
}
bool ShopSpineRes::IsReady() { return !ComImageLoad::IsAccess(); }
void ShopSpineRes::Destroy() {
    ResBase::Destroy();
    ModSpine::Delete(std::exchange(m_ModSpineChara, nullptr));
}
