#include "scenes/TitleResTitleLogo.h"

#include "engine/canvas/CanvasImage.h"
#include "engine/device/Device.h"
#include "framework/sys/CachedResourcesManager.h"

using A = TitleResTitleLogo::AnchorPosition;
using eCanvasType = GameUiObject::eCanvasType;

const std::vector<TitleResTitleLogo::Part> TitleResTitleLogo::PARTS = {
    {"CC3", LAYOUT_PATH_TITLE_CREST_CC3, A::CENTER_CENTER, "root_title_crest_cc3_img_title_bg_02", "go_in", "st_in",
     "logo_act_01", "loen_act_01", true},
    {"CLOUD_BC", LAYOUT_PATH_CLOUD_BC, A::CENTER_BOTTOM, "root_title_cloud_bc3_img_title_bg_eff_2_B01", "s_00", "e_00",
     "s_01", "e_01", true},
    {"CLOUD_TC", LAYOUT_PATH_CLOUD_TC, A::CENTER_TOP, "root_title_cloud_tc3_img_title_bg_eff_2_T01", "s_00", "e_00",
     "s_01", "e_01", true},
    {"CC1", LAYOUT_PATH_TITLE_CREST_CC1, A::CENTER_CENTER, "root_title_crest_cc1_img_title_bk", "go_in", "st_in",
     "logo_act_01", "logo_act_01", false},
    {"BC", LAYOUT_PATH_TITLE_BC, A::CENTER_BOTTOM, "root_title_bc_set_title_cstmcodetxt", "go_in", "st_in",
     "logo_act_01", "loen_act_01", false},
    {"BL", LAYOUT_PATH_TITLE_BL, A::LEFT_BOTTOM, "root_title_bl_con_btn_05", "go_in", "st_in", "st_in", "logo_act_01",
     false},
    {"BR", LAYOUT_PATH_TITLE_BR, A::RIGHT_BOTTOM, "root_title_br_con_btn_03", "go_in", "st_in", "st_in", "logo_act_01",
     false},
    {"TL", LAYOUT_PATH_TITLE_TL, A::LEFT_TOP, "root_title_tl_set_title_id", "go_in", "st_in", "st_in", "logo_act_01",
     false},
    {"TR", LAYOUT_PATH_TITLE_TR, A::RIGHT_TOP, "root_title_tr_img_title_logo_cri", "go_in", "st_in", "st_in",
     "logo_act_01", false},
};

const std::vector<TitleResTitleLogo::Part> TitleResTitleLogo::COLLAB_PARTS = {
    {"CC3", LAYOUT_PATH_TITLE_COLLAB_CC3, A::CENTER_CENTER, "root_title_collab_cc3_img_title_bg_08", "go_in", "st_in",
     "st_in", "logo_act_01", false},
    {"CC1", LAYOUT_PATH_TITLE_COLLAB_CC1, A::CENTER_CENTER, "root_title_collab_cc1_img_title_logo_02", "go_in", "st_in",
     "logo_act_01", "logo_act_01", false, "root_title_collab_cc1_img_title_bk"},
};

TitleResTitleLogo::TitleResTitleLogo() { JobAdd(&TitleResTitleLogo::CallbackLayoutInitAll); }

std::vector<GameUiObject*> TitleResTitleLogo::All() const {
    std::vector<GameUiObject*> all;
    for (auto& [key, part] : m_UiObjectList) all.push_back(part);
    for (auto* one : {&m_UiEfParticleObject, &m_UiTermsService1, &m_UiTermsService2, &m_UiConnect[0], &m_UiConnect[1],
                      &m_UiConnect[2], &m_UiLoading})
        if (*one) all.push_back(*one);
    return all;
}

void TitleResTitleLogo::CallbackLayoutInitAll() {
    if (m_StepInit == eStepInit::START) {
        ContInitLayout();
        for (const char* view : {"img_title_bk", "img_title_bg_03", "img_title_bg_08"})
            UiObject("CC3")->SetImageDisp("layer", false, view);
        for (auto* one : All()) one->SetActive(true);
        m_StepInit = eStepInit::WAIT;
    } else if (m_StepInit == eStepInit::WAIT) {
        for (auto* one : All())
            if (!one->ChkInitLayout()) return;
        m_StepInit = eStepInit::COMPLETE;
    }
}

void TitleResTitleLogo::ContInitLayout() {
    for (auto& part : PARTS)
        m_UiObjectList.emplace_back(part.key, GameUiObject::Create(part.path, eCanvasType::TOP, false, part.anchor));
    m_UiEfParticleObject = GameUiObject::Create(LAYOUT_PATH_EF_PARTICLE, eCanvasType::NONE);
    m_UiTermsService1 = GameUiObject::Create(LAYOUT_PATH_TERMS_SERVICE1, eCanvasType::TOP);
    m_UiTermsService2 = GameUiObject::Create(LAYOUT_PATH_TERMS_SERVICE2, eCanvasType::TOP);
    for (int32_t i = 0; i < AccountWindows::eWindow::NUM; ++i)
        m_UiConnect[i] =
            GameUiObject::Create(AccountWindows::LayoutPath(static_cast<AccountWindows::eWindow>(i)), eCanvasType::TOP);
    m_UiLoading = GameUiObject::Create(LAYOUT_PATH_LOADING, eCanvasType::OVER);
    CreateBgFilter();
}

void TitleResTitleLogo::CreateBgFilter() {
    SceneObject* window = m_UiConnect[AccountWindows::eWindow::TOP]->Root();
    auto* filter = SceneObject::CreateRect("ServiceBgFilter", window->Parent());
    filter->SetLayer(window->Layer());
    filter->GetRect()->SetSizeDelta(
        {2.0f * static_cast<float>(Screen::Width()), 2.0f * static_cast<float>(Screen::Height())});
    auto* image = filter->Add<RawImageEx>();
    image->SetColor({0, 0, 0, 0});
    image->SetRaycastTarget(false);
    filter->SetSiblingIndex(window->SiblingIndex());
    m_ServiceBgFilter = filter;
}

void TitleResTitleLogo::ServiceBgFilterEnable(bool flg) {
    if (m_ServiceBgFilter) m_ServiceBgFilter->Get<RawImageEx>()->SetRaycastTarget(flg);
}

GameUiObject* TitleResTitleLogo::UiObject(const std::string& key) const {
    for (auto& [name, part] : m_UiObjectList)
        if (name == key) return part;
    return nullptr;
}

void TitleResTitleLogo::Destroy() {
    for (auto* one : All()) one->SetRelease();
    m_UiObjectList.clear();
    for (auto* one : {&m_UiEfParticleObject, &m_UiTermsService1, &m_UiTermsService2, &m_UiConnect[0], &m_UiConnect[1],
                      &m_UiConnect[2], &m_UiLoading})
        *one = nullptr;
    if (m_ServiceBgFilter) m_ServiceBgFilter->Destroy();
    ResBase::Destroy();
    if (auto* cache = CachedResourcesManager::Instance()) cache->ClearCache(false);
}
