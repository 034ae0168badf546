#include "features/salon/SalonMenuBase.h"

#include <algorithm>
#include <ranges>

#include "assets/ComAssetBundle.h"
#include "assets/UiDLTexture.h"
#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/player/GameUser.h"
#include "engine/canvas/CanvasText.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/ScenePlayer.h"
#include "features/salon/data/SalonHostessInfo.h"
#include "features/salon/data/SalonResourceLoad.h"
#include "features/salon/entrance/SalonFormEntrance.h"
#include "features/salon/framework/SalonMenuStackBase.h"
#include "features/salon/net/SalonAccess.h"
#include "features/salon/top/SalonFormTop.h"
#include "features/status/MenuUseItemStack.h"
#include "framework/screen/MenuMan.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Menu = SalonMenuBase;
using At = SalonFwResBase::AnchorPosition;
using On = SalonFwResBase::eCanvasType;
using eBG = SalonFormBg::eBG;
using eParam = ParamSalonHostess::eParam;

constexpr const char *m_Dl_EntranceBg_Path = "res_bg_0111201_set", *m_Dl_TopBg_Path = "res_bg_0000301_set",
                     *m_Dl_TalkBg_Path = "res_bg_0000302_set";
constexpr int32_t CARD_ITEM = 47, POINT_ITEM = 205;

std::string Path(const std::string& name) { return "Layout/m_guild_club/" + name + "_layout_root"; }

Ptr<UiDLTexture> LoadBg(const char* bundle) {
    auto texture = New<UiDLTexture>();
    texture->LoadAsyncBG(bundle);
    return texture;
}
}  // namespace

SalonMenuBase::SalonMenuBase() {
    constexpr int32_t TUTORIAL = GameTuto::eTutoDef::STEP_TUTO_FLAG010;
    if (!GameTuto::Instance()->ChkClear(TUTORIAL)) GameTuto::Instance()->SetStartReq(TUTORIAL);
}
SalonMenuBase::~SalonMenuBase() = default;

// --- Loading

Ptr<SalonFwResBase> SalonMenuBase::Load(const std::string& path, At anchor, On canvas) {
    return ResCreate<SalonFwResBase>()->Setup(Path(path), anchor, canvas);
}

void SalonMenuBase::ResInsert() {
    MenuHomeBase::ResInsert();
    m_BackBtnEnable = true;
    m_BackKey.Set(Late(this, &Menu::CallbackBackButton));
    if (!m_SalonBaseInfo) m_SalonBaseInfo = New<SalonBaseInfo>();
    m_SalonBaseInfo->Init();
    static constexpr struct {
        const char *place, *path;
        At anchor;
    } LECTURE[] = {{"BC", "root_m_guild_club_lec_bc", At::CENTER_BOTTOM},
                   {"TL", "root_m_guild_club_lec_tl", At::LEFT_TOP},
                   {"TR", "root_m_guild_club_lec_tr", At::RIGHT_TOP},
                   {"BC2", "root_m_guild_club_lec_bc2", At::CENTER_BOTTOM},
                   {"BC1", "root_m_guild_club_lec_bc1", At::CENTER_BOTTOM},
                   {"CL", "root_m_guild_club_lec_cl", At::LEFT_CENTER}},
      TOP[] = {{"BC", "root_m_guild_club_top_bc", At::CENTER_BOTTOM},
               {"TL", "root_m_guild_club_top_tl", At::LEFT_TOP},
               {"TL2", "root_m_guild_club_top_02_tl", At::LEFT_TOP},
               {"TR", "root_m_guild_club_top_tr", At::RIGHT_TOP}};
    for (auto& [place, path, anchor] : LECTURE) m_LecResList[place] = Load(path, anchor, On::UI);
    for (auto& [place, path, anchor] : TOP) m_TopResList[place] = Load(path, anchor, On::UI);
    m_BgRes = Load("root_m_guild_club_bg", At::CENTER_CENTER, On::UI);
    m_DlTexEntranceBg = LoadBg(m_Dl_EntranceBg_Path);
    for (auto* card : {&m_CardImage, &m_PointImage}) {
        *card = New<CardItemLayout>();
        (*card)->SetLayout();
    }
    m_RootUpdate = &Menu::UpdateSalonEntrance;
}

bool SalonMenuBase::IsLoaded() {
    auto* bar = HomeBottomButton::Instance();
    return m_DlTexEntranceBg->IsLoaded() && AllReady(m_TopResList | std::views::values) &&
           AllReady(m_LecResList | std::views::values) && m_BgRes->IsReady() && m_BgRes->UiObject() &&
           m_CardImage->GetIsReadyLayout() && m_PointImage->GetIsReadyLayout() && bar && bar->Is_Ready();
}

// --- Each frame

void SalonMenuBase::ContMain() {
    if (GameSceneBase::ChkErrorAccess()) m_RootUpdate = nullptr;
    if (!m_RootUpdate || m_FinishStarted) return;
    (this->*m_RootUpdate)();
    if (!m_RootUpdate) return;
    if (HomeBottomButton::IsExist() && HomeBottomButton::Instance()->Is_Ready()) WatchWindows();
    // The back key does not lead out while the hostesses' row is busy.
    if (m_FormEntrance && m_FormTop) m_FormEntrance->SetDisabeFinish(!m_FormTop->IsMainUpdate());
    if (m_FormEntrance) ShowCounts();
}

void SalonMenuBase::ShowCounts() {
    constexpr int32_t POINT_MAX = 99999;
    auto card = GameParam::GetSalonHostessLectureData(1);
    const int32_t points = std::clamp(GameUser::GetOwnerItemNumFromDbId(POINT_ITEM), 0, POINT_MAX);
    for (auto* place : {"TL", "TL2"}) {
        GameUiObject& layout = SalonLayout(m_TopResList, place);
        if (card) layout.SetText(0, GameUser::GetHaveNumText(card[GameParam::eSalonHostessLecture::ITEM]));
        layout.SetText(1, UtilGame::GetNumberMsgComma(points) + "Pt");
    }
}

// While the bar, the chat or the use of an item is open, the salon's own buttons rest.
void SalonMenuBase::WatchWindows() {
    auto& bar = *HomeBottomButton::Instance();
    const bool open = bar.IsOpen() || bar.IsOpenChat() || MenuMan::FindStackType<MenuUseItemStack>();
    if (std::exchange(m_WindowOpen, open) == open) return;
    if (open)
        for (auto& [place, loader] : m_TopResList)
            if (loader->UiObject())
                for (auto* part : loader->UiObject()->Root()->GetAllBelow<Graphic>())
                    if (part->RaycastTarget()) m_BtnImageList.push_back(part);
    for (auto& part : m_BtnImageList)
        if (part) part->SetRaycastTarget(!open);
    if (!open) m_BtnImageList.clear();
}

void SalonMenuBase::CallbackFastTopBtn() {
    m_BarsOff.Set(true);
    m_BackBtnEnable = false;
    if (m_FormTop) m_FormTop->m_BtnPressWait = true;
}

void SalonMenuBase::CallbackBackButton() {
    if (!m_BackBtnEnable || !m_FormEntrance) return;
    m_FormEntrance->Finish();
    if (m_FormTop && m_FormEntrance->IsZoveradOut()) m_FormTop->m_ZoveradOut = true;
}

// --- The entrance

void SalonMenuBase::UpdateSalonEntrance() {
    if (!m_FormEntrance) {
        if (IsLoaded()) EntranceFormInit();
        m_Update = nullptr;
        return;
    }
    if (m_FormEntrance->IsEnd()) return JobDestroy();
    if (m_FormEntrance->IsTopScene()) {
        if (m_FormTop) {
            m_SalonBaseInfo->m_FormBg->TexChange(eBG::TOP, m_DlTexTopBg);
            m_FormTop->StartFadeIn();
        }
        m_Update = &Menu::UpdateMain;
        m_RootUpdate = m_FormTop ? &Menu::UpdateSalonTopMain : &Menu::UpdateSalonTopInit;
    } else if (m_FormEntrance->IsTimeTableDisp() && !m_Update) {
        m_Update = &Menu::UpdateTimeTableInit;
    }
    if (!m_HostessLoadStarted) HostessLoadInit();
    if (m_Update) (this->*m_Update)();
}

void SalonMenuBase::MakeSpineCamera() {
    auto* main = ScenePlayer::Find("Main Camera");
    m_MainCamera = main ? main->Get<Camera>() : nullptr;
    if (m_MainCamera) {
        m_MainCameraClipSave = std::exchange(m_MainCamera->m_CullingMask, 1u << 11);
        m_MainCameraDepthSave = std::exchange(m_MainCamera->m_Depth, 1.0f);
    }
    m_SpineCameraObject = SceneObject::Create("Zoverad Spine Camera");
    m_SpineCameraObject->SetLocalPosition({0, 0, -5});
    m_SalonBaseInfo->m_SpineCamera = m_SpineCameraObject->Add<Camera>([](Camera& camera) {
        camera.m_Orthographic = true;
        camera.m_Clear = eCameraClear::NOTHING;
        camera.m_CullingMask = 1u << 9;
    });
}

void SalonMenuBase::EntranceFormInit() {
    if (auto* header = HomeResource::Instance()) {
        header->SetSubLayoutMode(HomeResource::eModeType::SALON, true);
        header->ChangeLayout(true);
    }
    m_SalonBaseInfo->m_TopResList = m_TopResList;
    m_SalonBaseInfo->m_LecResList = m_LecResList;
    MakeSpineCamera();
    m_FormEntrance = FormCreate<SalonFormEntrance>()->Setup(m_LecResList, m_TopResList, this);
    m_FormEntrance->m_CardImage = m_CardImage;
    m_FormEntrance->m_PointImage = m_PointImage;
    m_SalonBaseInfo->m_FormBg = FormCreate<SalonFormBg>()->Setup(m_BgRes);
    m_SalonBaseInfo->m_FormBg->TexChange(eBG::ENTRANCE, m_DlTexEntranceBg);
    m_SalonBaseInfo->m_SpineEvacuate = SceneObject::Create("SpineEvacuate", SalonLayout(m_LecResList, "BC").Root());
    m_SalonBaseInfo->m_SpineEvacuate->SetActive(false);
    m_DlTexTopBg = LoadBg(m_Dl_TopBg_Path);
    m_CardImage->SetItemId(CARD_ITEM);
    m_PointImage->SetItemId(POINT_ITEM);
    for (auto& card : {m_CardImage, m_PointImage}) card->SetRenderFlgRare(false);
    SalonLayout(m_LecResList, "BC2").SetCanvasType(On::BOTTOM);
}

// Whoever can designate nobody sees no hostess either.
void SalonMenuBase::HostessLoadInit() {
    if (SalonFormEntrance::CheckPlayCicket() <= 0 && !SalonNetData::CheckFirstHostess(-1)) return;
    m_HostessLoadStarted = true;
    auto& models = m_SalonBaseInfo->m_HostessDlImageList;
    for (auto& hostess : m_SalonBaseInfo->m_AllHostessList) models[hostess->m_HostessId] = New<SalonHostessDlSpine>();
    m_SalonBaseInfo->m_ImageResource = SalonLayout(m_TopResList, "BC").Root()->Add<SalonResourceLoad>();
    m_SalonBaseInfo->m_ImageResource->LoadStart(models);
}

// --- The hostesses

void SalonMenuBase::UpdateSalonTopInit() {
    for (int32_t i = 0; i < static_cast<int32_t>(SalonNetData::WorkHostessList().size()); ++i) {
        m_HostessResList.push_back(Load("sub_m_guild_club_ch_00_bc", At::CENTER_BOTTOM, On::NONE));
        m_HostessResList.back()->SetPanelNo(i);
    }
    m_RootUpdate = &Menu::UpdateSalonTopWait;
}
void SalonMenuBase::UpdateSalonTopWait() {
    if (AllReady(m_HostessResList)) m_RootUpdate = &Menu::UpdateSalonTopForm;
}
void SalonMenuBase::UpdateSalonTopForm() {
    if (!m_FormTop) {
        if (!m_DlTexTopBg->IsLoaded()) return;
        m_FormTop = FormCreate<SalonFormTop>()->Setup(m_TopResList, m_HostessResList, this);
        m_FormTop->m_CardImage = m_CardImage;
        m_FormTop->m_PointImage = m_PointImage;
        m_SalonBaseInfo->m_FormBg->TexChange(eBG::TOP, m_DlTexTopBg);
    }
    if (m_FormTop->IsInit()) m_RootUpdate = &Menu::UpdateSalonTopMain;
}
void SalonMenuBase::UpdateSalonTopMain() {
    if (m_FormTop->IsEnd()) return JobDestroy();
    if (m_Update) (this->*m_Update)();
}

void SalonMenuBase::UpdateMain() {
    if (!m_FormTop) return;
    if (m_FormEntrance->IsZoveradOut())
        m_FormTop->TopButtonEnable(false);
    else if (m_FormTop->m_IsTimeTableOn)
        m_Update = &Menu::UpdateTimeTableInit;
    else if (m_FormTop->m_NetDesignate)
        m_Update = &Menu::UpdateDesignateSend;
    else if (m_FormTop->m_SelHostessId >= 0)
        SelectHostessCallback();
    else if (!m_BackBtnEnable && !m_FormTop->m_BtnPressWait && m_FormTop->m_HostessSelectIdSave < 0)
        m_BackBtnEnable = true;
}

// --- Designating and talking

void SalonMenuBase::UpdateDesignateSend() {
    m_DesignateAccess = New<NetSalonDesignateHostessAccess>(m_FormTop->m_SelHostessId);
    m_Update = &Menu::UpdateDesignateWait;
}
void SalonMenuBase::UpdateDesignateWait() {
    // Every failure goes to the error page.
    if (m_DesignateAccess->ContMain() != GameNetStepBase::eAccessStat::COMPLETE) return;
    m_DesignateAccess = nullptr;
    m_FormTop->m_NetDesignate = false;
    m_Update = &Menu::UpdateMain;
}

void SalonMenuBase::SelectHostessCallback() {
    if (!m_DlTexTalkBg) m_DlTexTalkBg = LoadBg(m_Dl_TalkBg_Path);
    m_Update = &Menu::UpdateTalkBgWait;
}
void SalonMenuBase::UpdateTalkBgWait() {
    if (!m_DlTexTalkBg->IsLoaded()) return;
    m_SalonBaseInfo->m_FormBg->TalkBg(m_DlTexTalkBg);
    m_MenuStackBase = New<SalonMenuStackBase>(SalonDefine::eMenuStack::LECTURE);
    m_MenuStackBase->SetSelectHostessInfo(m_SalonBaseInfo->FindHostess(m_FormTop->m_SelHostessId));
    MenuMan::MenuStackPush(m_MenuStackBase);
    m_Update = &Menu::UpdateWait;
}

void SalonMenuBase::UpdateWait() {
    if (!m_MenuStackBase->IsEnd()) return;
    MenuMan::MenuStackPop(m_MenuStackBase);
    m_MenuStackBase = nullptr;
    m_Update = nullptr;
    m_RootUpdate = &Menu::UpdateSalonEntrance;
    SetBarsHidden(false);
    m_FormEntrance->ReStartInit();
    m_FormTop->TopButtonEnable(true);
    m_SalonBaseInfo->m_FormBg->TexChange(eBG::ENTRANCE, m_DlTexEntranceBg);
    m_FormTop->m_SelHostessId = -1;
    m_FormTop->SetAttendance();
    m_FormTop->HostessDraw(false);
}

// --- The time table

void SalonMenuBase::UpdateTimeTableInit() {
    if (m_FormEntrance->IsZoveradOut()) {
        m_Update = &Menu::UpdateTimeTableEnd;
    } else if (m_TimeTableForm) {
        m_Update = &Menu::UpdateTimeTableOpen;
    } else {
        m_TT_RootRes = Load("root_m_guild_club_tt", At::CENTER_CENTER, On::NONE);
        for (auto& hostess : GameParam::GetParamSalonHostess())
            if (hostess.GetParam(eParam::ID) > 0 && hostess.GetParam(eParam::PICTURE_ID) > 0)
                m_TT_PanelList.push_back(New<SalonTimeTablePanelInfo>(
                    Load("sub_m_guild_club_tt_chara", At::CENTER_CENTER, On::NONE), &hostess));
        m_Update = &Menu::UpdateTimeTableWait;
    }
}
void SalonMenuBase::UpdateTimeTableWait() {
    if (!m_TT_RootRes->IsReady() ||
        !std::ranges::all_of(m_TT_PanelList, [](auto& panel) { return panel->PanelRes()->IsReady(); }))
        return;
    m_TimeTableForm = FormCreate<SalonFormTimeTable>()->Setup(m_TT_RootRes, m_TT_PanelList);
    m_Update = &Menu::UpdateTimeTableOpen;
}
void SalonMenuBase::UpdateTimeTableOpen() {
    m_TimeTableForm->Open();
    m_Update = &Menu::UpdateTimeTableEnd;
}
void SalonMenuBase::UpdateTimeTableEnd() {
    if (m_TimeTableForm && m_TimeTableForm->IsActive()) return;
    if (m_RootUpdate == &Menu::UpdateSalonEntrance) {
        m_FormEntrance->EndTimeTable();
        m_Update = nullptr;
    } else {
        m_FormTop->SetIsTimeTableOn(false);
        m_Update = &Menu::UpdateMain;
    }
    m_BackBtnEnable = true;
}

// --- Leaving

void SalonMenuBase::StartFinish() {
    if (std::exchange(m_FinishStarted, true)) return;
    // By a button of the header or the bar: the salon's own way out has not been played yet.
    if (m_FormEntrance && !m_FormEntrance->IsZoveradOut()) {
        m_FormEntrance->UiOut();
        if (m_FormTop) m_FormTop->UiOut();
    }
}

bool SalonMenuBase::Stands() { return m_FormEntrance && m_FormEntrance->Stands(); }

bool SalonMenuBase::MayLeave() {
    if (m_SalonBaseInfo->m_ImageResource && !m_SalonBaseInfo->m_ImageResource->IsLoaded()) return false;
    StartFinish();
    if (FillsScreen::IsAny()) return true;  // below a list nothing moves
    return (!m_FormTop || m_FormTop->IsUiOut()) && (!m_FormEntrance || m_FormEntrance->IsUiOut());
}

void SalonMenuBase::ContRelease() {
    if (m_SalonBaseInfo && m_SalonBaseInfo->m_FormBg) m_SalonBaseInfo->m_FormBg->End(true);
    SalonNetData::Clear();
    for (auto* texture : {&m_DlTexEntranceBg, &m_DlTexTopBg, &m_DlTexTalkBg}) UtilGame::SafeRelease(*texture);
    for (auto* bundle : {"guild_club", m_Dl_EntranceBg_Path, m_Dl_TopBg_Path, m_Dl_TalkBg_Path})
        ComAssetBundle::ComAssetBundleUnload(bundle);
    if (m_SpineCameraObject) m_SpineCameraObject->Destroy();
    if (const auto camera = std::exchange(m_MainCamera, nullptr)) {
        camera->m_CullingMask = m_MainCameraClipSave;
        camera->m_Depth = m_MainCameraDepthSave;
    }
    if (m_FormTop) m_FormTop->Release();
    if (m_FormEntrance) m_FormEntrance->Release();
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
    m_BarsOff.Set(false);
    m_BackKey.Clear();
    MenuHomeBase::ContRelease();
    for (auto* card : {&m_CardImage, &m_PointImage}) UtilGame::SafeRelease(*card);
    JobDestroy();
}
