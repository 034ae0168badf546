#include "ui/GameUiInstallMain.h"

#include <algorithm>

#include "assets/ComAssetBundle.h"
#include "data/messages/GameMessage.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/scene/AssetBundle.h"
#include "engine/scene/ResourceStore.h"
#include "framework/screen/GameUpdateTypes.h"
#include "game/UtilGame.h"
#include "ui/ComInput.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
constexpr char BUNDLE[] = "res_spot_set";
using eCanvasType = GameUpdateTypes::eCanvasType;
}  // namespace

Asset ResSpotSetting::Make(const std::string& name, ByteView bytes) {
    auto pictures = AssetBundle::Over(bytes, name);
    if (!pictures) return nullptr;
    auto setting = std::make_shared<ResSpotSetting>();
    for (auto& picture : pictures->Names())
        if (auto texture = pictures->Load(picture).As<Texture>()) setting->tex_list.push_back({texture});
    return setting;
}

// --- Setting up

bool GameUiInstallMain::ContLoadMain(bool stop) {
    switch (m_StepInit) {
        case eStepInit::START:
            LoadPictures();
            break;
        case eStepInit::INIT:
            CreateLayouts();
            break;
        case eStepInit::WAIT:
            ShowLayouts(stop);
            break;
        case eStepInit::COMPLETE:
            m_StopButtonFg = false;
            return true;
        default:
            break;
    }
    return false;
}

void GameUiInstallMain::LoadPictures() {
    ResourceStore::AddMaker(".spots", &ResSpotSetting::Make);
    m_StepInit = eStepInit::WAIT_DOWNLOAD;
    m_Handle =
        ComAssetBundle::Load(BUNDLE, "ResSpotSetting", [self = Ref<GameUiInstallMain>(this)](const Asset& asset) {
            if (!self || self->m_StepInit != eStepInit::WAIT_DOWNLOAD) return;
            self->m_ResSpotSetting = asset.As<ResSpotSetting>();
            self->m_StepInit = eStepInit::INIT;
        });
}

void GameUiInstallMain::CreateLayouts() {
    auto create = [](const char* path) { return GameUiObject::Create(path, eCanvasType::NONE, true); };
    m_UiObjectCC = create("Layout/c_load/root_c_load_03_cc_layout_root");
    m_UiObjectTR = create("Layout/c_load/root_c_load_03_tr_layout_root");
    m_UiObjectBL = create("Layout/c_load/root_c_load_03_bl_layout_root");
    auto call = [this](void (GameUiInstallMain::*act)(UiButtonAnimeBase*, const UiButtonAnimeEventArgs&)) {
        return
            [self = Ref<GameUiInstallMain>(this), act](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                if (self) (self->*act)(sender, args);
            };
    };
    for (size_t i = 0; i < m_UiButton.size(); ++i) {
        m_UiButton[i] = m_UiObjectCC->GetButton(m_UiBtnTypeList[i]);
        if (m_UiButton[i]) m_UiButton[i]->SetCallbackAnimEnd(call(&GameUiInstallMain::CallbackBtnAnimEnd));
    }
    eUiBtnType stop = m_UiBtnTypeListTR[eBtnTypeTR::STOP];
    if (auto* button = m_UiObjectTR->GetButton(stop))
        button->SetCallbackAnimEnd(call(&GameUiInstallMain::CallbackTRBtnAnimEnd));
    m_UiObjectTR->SetBtnText(stop, GameMessage::GetUiMes(ui_DownloadStop));
    m_PageMax = m_ResSpotSetting ? static_cast<int32_t>(m_ResSpotSetting->tex_list.size()) - 1 : -1;
    m_PageNo = 0;
    ShowPage();
    m_UiObjectBL->SetText(0, std::string());
    m_StepInit = eStepInit::WAIT;
}

void GameUiInstallMain::ShowLayouts(bool stop) {
    std::pair<GameUiObject*, const char*> layouts[] = {{m_UiObjectCC, "root_c_load_03_cc_set_c_load_03_cc"},
                                                       {m_UiObjectTR, "root_c_load_03_tr_set_c_load_03_tr"},
                                                       {m_UiObjectBL, "root_c_load_03_bl_set_c_load_03_bl"}};
    if (!std::ranges::all_of(layouts, [](auto& one) { return one.first->ChkInitLayout(); })) return;
    for (auto& [element, layer] : layouts) {
        element->SetLayerAnime(layer, "s_00", "e_00", false);
        element->SetCanvasType(eCanvasType::OVER);
    }
    m_UiObjectCC->SetSibilingLayerAnime("sw_anim_c_load_arrow_con_btn_02", "s_00", "e_00", true);
    m_UiObjectTR->SetLayerDisp("sw_set_c_load_03_con_btn_00", stop);
    m_StepInit = eStepInit::COMPLETE;
}

// --- Every frame

void GameUiInstallMain::ContMain() {
    if (!m_UiObjectBL) return;
    m_UiObjectBL->SetSibilingLayerAnimeLabelPer("sw_anim_c_load_gauge_l_cover", "s_00", "e_00",
                                                static_cast<float>(m_DownloadPer) / 100);
    m_UiObjectBL->SetText(0, m_MesGaugeNum + "/" + m_MesGaugeMax);
    if (ComInput::Instance() && ComInput::Instance()->ChkAndroidBackKey()) m_StopButtonFg = true;
}

void GameUiInstallMain::ShowPage() {
    if (m_PageNo <= m_PageMax) m_UiObjectCC->SetTextureChange("res_spot", m_ResSpotSetting->tex_list[m_PageNo].texture);
}
void GameUiInstallMain::CallbackBtnAnimEnd(UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) {
    if (args.BtnType() == m_UiBtnTypeList[eBtnType::RIGHT])
        m_PageNo = m_PageNo < m_PageMax ? m_PageNo + 1 : 0;
    else if (args.BtnType() == m_UiBtnTypeList[eBtnType::LEFT])
        m_PageNo = m_PageNo > 0 ? m_PageNo - 1 : std::max(m_PageMax, 0);
    else
        return;
    ShowPage();
}

void GameUiInstallMain::SetRelease() {
    m_StepInit = eStepInit::START;
    if (auto handle = std::exchange(m_Handle, nullptr)) {
        handle->Release();
        ComAssetBundle::ComAssetBundleUnload(BUNDLE);
    }
    m_ResSpotSetting = nullptr;
    for (auto* layout : {&m_UiObjectCC, &m_UiObjectBL, &m_UiObjectTR}) UtilGame::SafeRelease(*layout);
}
