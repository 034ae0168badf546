#include "presentation/CardLLayoutForm.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/CanvasRect.h"
#include "features/status/StatusWindows.h"
#include "presentation/CardRank.h"
#include "scenes/GameSceneBase.h"
#include "story/GameTuto.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"

// --- What they need

CardLLayoutRes::~CardLLayoutRes() = default;

CardLLayoutRes::Slot CardLLayoutRes::GetRtSpineType(int32_t spine_id) {
    return static_cast<Slot>(Slot::CARD_SMALL0 + (spine_id >= 1 && spine_id <= 10 ? spine_id : 0));
}
CardLLayoutRes* CardLLayoutRes::Setup(const std::string& path, int32_t setObjectNum, int32_t startSpineId) {
    for (int32_t i = 0; i < setObjectNum; ++i) {
        Slot slot = GetRtSpineType(startSpineId + i);
        auto gage = New<CardGageLayout>();
        gage->SetLayout();
        m_Entries.push_back({GameUiObject::Create(path, GameUiObject::eCanvasType::NONE), gage,
                             New<GameUiSpine>(slot, GameUiSpine::eCategory::Scene), New<BoostSRes>(), slot});
    }
    return this;
}
void CardLLayoutRes::ResExec() {
    auto show = [&](bool shown) {
        for (auto& entry : m_Entries)
            if (entry.card) entry.card->SetActive(shown);
    };
    if (m_mode == MODE::LOAD) {
        show(true);
        m_mode = MODE::WAIT;
    } else if (m_mode == MODE::WAIT && std::ranges::all_of(m_Entries, [](Entry& entry) {
                   return entry.card->ChkInitLayout() && entry.gage->GetIsReadyLayout() && entry.boost->IsReady();
               })) {
        show(false);
        m_mode = MODE::END;
    }
}
Ptr<GameUiSpine> CardLLayoutRes::RenewSpine(int32_t index) {
    auto& entry = m_Entries.at(index);
    entry.spine->SetRelease();
    return entry.spine = New<GameUiSpine>(entry.slot, GameUiSpine::eCategory::Scene);
}
void CardLLayoutRes::Release(int32_t index) {
    auto& entry = m_Entries.at(index);
    if (auto card = std::exchange(entry.card, nullptr)) card->SetRelease();
    if (auto model = std::exchange(entry.spine, nullptr)) model->SetRelease();
}
void CardLLayoutRes::Destroy() {
    ResBase::Destroy();
    for (int32_t i = 0; i < ObjNum(); ++i) Release(i);
    for (auto& entry : std::exchange(m_Entries, {})) {
        entry.boost->Destroy();
        entry.gage->ReleaseLayout();
    }
}

// --- Binding

CardLLayoutForm* CardLLayoutForm::SetLayout(CardLLayoutRes* res, int32_t index, int32_t callBackIndex) {
    auto& entry = res->At(index);
    m_Res = res;
    m_Entry = index;
    m_IsReadyLayout = false;
    m_RootLayout = entry.card;
    m_SpineObj = entry.spine;
    m_GageLayout = entry.gage;
    m_BoostSObj = entry.boost->UiObject();
    if (m_BoostSObj) CardBoostMark::Nest(*m_RootLayout, *m_BoostSObj);
    BindFace(entry.slot);
    m_GageLayout->NestInto(m_RootLayout);
    Vec2 size = m_Image ? m_Image->Owner()->GetRect()->Size() : Vec2();
    m_InitSizeX = size.x, m_InitSizeY = size.y;
    m_Mode = MODE::INIT;
    m_Index = callBackIndex >= 0 ? callBackIndex : index;
    return this;
}

void CardLLayoutForm::JobExec() {
    if (m_Mode == MODE::INIT && m_RootLayout && m_RootLayout->ChkInitLayout()) {
        InitLayout();
        m_Mode = MODE::EFFECT_INIT;
    } else if (m_Mode == MODE::EFFECT_INIT) {
        m_Mode = MODE::UPDATE;
    } else if (m_Mode == MODE::UPDATE) {
        Update();
    }
}
void CardLLayoutForm::InitLayout() {
    m_IsReadyLayout = true;
    m_GageLayout->ShowEmpty();
    MakeLargeBoost();
    if (m_UnitDbid > 0 || m_UnitId > 0) SetPicture();
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen);
    if (auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00))
        button->SetCallbackUpdate(
            [self = Ref<CardLLayoutForm>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnPressDecideUpdate(sender, args);
            },
            m_Index);
}
void CardLLayoutForm::Update() {
    if (GameSceneBase::ChkErrorAccess()) return;
    StepModel(GameUiSpine::eSpineAnimType::MENU, [self = Ref<CardLLayoutForm>(this)] {
        if (self && self->m_RootLayout) ShowImage(*self->m_RootLayout, "res_card_l", true);
    });
    if (m_SpineObj && m_SpineObj->GetModSpineGameObject() && m_Effect->IsSet()) m_Effect->CardUpdate();
}

void CardLLayoutForm::Destroy() {
    ReleaseLayout();
    m_Mode = MODE::IDLE;
    FormBase::Destroy();
}
void CardLLayoutForm::ReleaseLayout() {
    ReleaseFace();
    m_RootLayout = m_BoostSObj = nullptr;
    m_SpineObj = nullptr;
    m_GageLayout = nullptr;
    if (auto* res = std::exchange(m_Res, nullptr).Get()) res->Release(m_Entry);
}

// --- What it shows

void CardLLayoutForm::SetUnitDbid(int64_t id) {
    m_UnitDbid = id;
    m_UnitId = GameUser::GetOwnerCharaFromDbId(id)->POwnerChara()->GetMasterParam(ParamChara::DATA_ID);
    if (m_IsReadyLayout) SetPicture();
}
void CardLLayoutForm::SetUnitId(int32_t id) {
    m_UnitId = id;
    if (m_IsReadyLayout) SetPicture();
}
void CardLLayoutForm::SetPicture() {
    if (!m_RootLayout || !m_SpineObj) return;
    auto* owner = m_UnitDbid > 0 ? GameUser::GetOwnerCharaFromDbId(m_UnitDbid)->POwnerChara() : nullptr;
    const ParamChara* chara = owner ? owner->GetMasterParam() : CharaOfCard(m_UnitId);
    if (!chara) return;
    if (owner) m_UnitId = chara->GetParam(ParamChara::DATA_ID);
    if (m_SpineObj->GetModSpineGameObject() && m_Res) m_SpineObj = m_Res->RenewSpine(m_Entry);
    LoadModel(*chara);
    View view{*chara};
    view.stars = owner ? owner->AwakeNum() : 0;
    view.bossSkill = GameParam::HaveBossSkill(m_UnitId);
    view.isEvent = GameUser::ChkEventCharaId(m_UnitId);
    view.eventIcon = !GameTuto::Instance() || !GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG003);
    Draw(view, m_BoostSObj);
}

void CardLLayoutForm::SetTouchCharaStatusOpen(bool flg) {
    m_TouchCharaStatusOpen = flg;
    if (m_IsReadyLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, flg);
}
void CardLLayoutForm::SetActiveFlg(bool flg) {
    if (m_RootLayout) m_RootLayout->SetActive(flg);
}

// --- Touch

void CardLLayoutForm::CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!m_TouchCharaStatusOpen || !update || !m_GageLayout) return;
    if (auto act = CallBackBtnPressDecideUpdateFunc) return act(sender, *update);
    if (!m_GageLayout->Hold(sender, update->Stat(), m_UiCardLongPressTimer)) return;
    Ptr<CardGageLayout> gage = m_GageLayout;
    MenuUiStatusUnit::Request([self = Ptr<CardLLayoutForm>(this)] { self->OpenUnitStatus(); });
    gage->ShowEmpty();
}
void CardLLayoutForm::OpenUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    if (m_UnitDbid > 0)
        window->Open(m_UnitDbid, GameUpdateTypes::eCanvasType::OVER);
    else if (m_UnitId > 0)
        window->Open(m_UnitId, m_StatusLevel, GameUpdateTypes::eCanvasType::OVER, m_StatusAwake, m_StatusLimit, false,
                     false);
}
