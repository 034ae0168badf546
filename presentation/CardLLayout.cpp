#include "presentation/CardLLayout.h"

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "data/player/ScoutArenaGameUser.h"
#include "engine/canvas/CanvasImage.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/status/StatusWindows.h"
#include "presentation/CardRank.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"

CardLLayout::~CardLLayout() = default;

// --- Binding

void CardLLayout::SetLayout(Ptr<GameUiObject> obj, int32_t, Slot type) {
    m_RootLayout = std::move(obj);
    m_Type = type;
    m_GageLayout = New<CardGageLayout>();
    m_GageLayout->SetLayout();
    BindFace(type);
    auto self = Ref<CardLLayout>(this);
    m_RootLayout->SetCallbackUpdate([self](UiMenuBase*, const UiMenuEventArgs&) {
        if (self) self->CallbackUpdate();
    });
    m_RootLayout->AfterClick([self](UiButtonAnimeBase*, const UiButtonAnimeEventArgs&) {
        if (!self) return;
        if (auto action = self->m_BtnAction) action();
    });
    m_BoostSRes = New<BoostSRes>();
    if (m_RootLayout->ChkInitLayout()) return CallbackInitLayout();
    m_RootLayout->SetCallbackInitLayout([self](UiMenuBase*, const UiMenuEventArgs&) {
        if (self) self->CallbackInitLayout();
    });
}
void CardLLayout::CallbackInitLayout() {
    if (!m_RootLayout) return;
    MakeLargeBoost();
    m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, m_TouchCharaStatusOpen || m_BtnAction);
    if (auto* button = m_RootLayout->GetButton(eUiBtnType::Btn00))
        button->SetCallbackUpdate(
            [self = Ref<CardLLayout>(this)](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnPressDecideUpdate(sender, args);
            });
}

void CardLLayout::CallbackUpdate() {
    if (!m_RootLayout || !m_GageLayout) return;
    if (!m_GageNested && m_GageLayout->NestInto(m_RootLayout)) m_GageNested = m_IsReady = true;
    auto* boost = m_BoostSRes ? m_BoostSRes->UiObject() : nullptr;
    if (!m_BoostNested && boost && boost->ChkInitLayout() && m_RootLayout->ChkInitLayout()) {
        m_BoostNested = true;
        CardBoostMark::Nest(*m_RootLayout, *boost);
        CardBoostMark::Play(*boost, GameUser::ChkEventCharaId(m_UnitId));
    }
    auto shown = [self = Ref<CardLLayout>(this)] {
        if (!self) return;
        ShowImage(*self->m_RootLayout, "res_card_l", true);
        self->m_IsSpineAssetLoadFinished = true;
    };
    if (StepModel(GameUiSpine::eSpineAnimType::CARD, shown)) {
        m_Effect->ResetClock();
        ShowModel(m_ShowsModel);
    }
    if (m_SpineObj && m_Effect->IsSet()) m_Effect->CardUpdate();
}
void CardLLayout::SetCallbackInitLayout(const std::function<void(CardLLayout*)>& callback) {
    if (m_IsReady && callback) callback(this);
}

void CardLLayout::ReleaseLayout() {
    ReleaseFace();
    if (auto model = std::exchange(m_SpineObj, nullptr)) model->SetRelease();
    if (auto badge = std::exchange(m_BoostSRes, nullptr)) badge->Destroy();
    if (auto gage = std::exchange(m_GageLayout, nullptr)) gage->ReleaseLayout();
    if (auto released = std::exchange(m_RootLayout, nullptr)) released->SetRelease();
    m_IsReady = false;
}

// --- Whose card it is

GameCardDataAdapter* CardLLayout::OwnerCard() const {
    if (m_UnitDbid < 0) return nullptr;
    return m_FromArena ? ScoutArenaGameUser::GetOwnerCharaFromDbId(m_UnitDbid)
                       : GameUser::GetOwnerCharaFromDbId(m_UnitDbid);
}
void CardLLayout::DrawNow() {
    if (m_IsReady) DrawFor(ScoutArenaMgr::IsCardFromArena());
}
void CardLLayout::SetUnitId(int32_t id) {
    m_UnitDbid = -1;
    m_UnitId = id;
    DrawNow();
}
void CardLLayout::SetUnitDbId(int64_t id) {
    m_UnitDbid = id;
    m_FromArena = ScoutArenaMgr::IsCardFromArena();
    if (auto* card = OwnerCard()) m_UnitId = card->POwnerChara()->GetMasterParam(ParamChara::DATA_ID);
    DrawNow();
}
void CardLLayout::SetScoutArenaUnitId(int32_t id) {
    m_UnitDbid = -1;
    m_UnitId = id;
    if (m_IsReady) SetScoutArenaPicture();
}
void CardLLayout::SetDispRaidIconFlg(bool flg) {
    m_DispRaidIconFlg = flg;
    if (m_IsReady) SetPicture();
}
void CardLLayout::SetDispTowerIconFlg(bool flg) {
    m_DispTowerIconFlg = flg;
    if (m_IsReady) SetPicture();
}
void CardLLayout::SetBgActive(bool active) {
    if (auto* bg = m_Effect ? m_Effect->CardBg() : nullptr) bg->Get<RawImageEx>()->SetEnabled(active);
}

void CardLLayout::ShowModel(bool shown) {
    m_ShowsModel = shown;
    SetBgActive(shown);
    if (m_SpineObj) m_SpineObj->SetActiveFg(shown);
    // A card that shared its place may have ended.
    if (shown && m_SpineIsReady) RenderTextureMan::Instance()->EnableDrawRect(m_Type);
}

void CardLLayout::DrawFor(bool scoutArena) {
    if (!m_RootLayout) return;
    auto* owned = OwnerCard();
    const ParamChara* chara = owned ? owned->POwnerChara()->GetMasterParam() : CharaOfCard(m_UnitId);
    if (auto before = std::exchange(m_SpineObj, nullptr)) {
        before->SetRelease();
        m_Effect->CardSettingRelease();
    }
    m_SpineIsReady = false;
    if (!chara) return;
    if (owned) m_UnitId = chara->GetParam(ParamChara::DATA_ID);
    m_SpineObj = New<GameUiSpine>(m_Type, GameUiSpine::eCategory::Scene);
    LoadModel(*chara);
    View view{*chara};
    view.stars = owned       ? owned->POwnerChara()->AwakeNum()
                 : m_MaxFlag ? chara->GetParam(ParamChara::LIMIT_BREAK_MAX)
                             : 0;
    view.bossSkill = !m_CardCapture && GameParam::HaveBossSkill(m_UnitId);
    view.isEvent = scoutArena ? ScoutArenaGameUser::ChkEventCharaId(m_UnitId) : GameUser::ChkEventCharaId(m_UnitId);
    view.eventIcon = m_DispEventIconFlg;
    view.nameImage = m_DispNameImage;
    view.raid = m_DispRaidIconFlg;
    view.tower = m_DispTowerIconFlg;
    Draw(view, m_BoostSRes ? m_BoostSRes->UiObject() : nullptr);
    m_IsReady = true;
}

// --- Touch

void CardLLayout::SetTouchCharaStatusOpen(bool flg) {
    m_TouchCharaStatusOpen = flg;
    if (m_IsReady) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, flg);
}
void CardLLayout::SetBtnCallback(std::function<void()> action) {
    m_BtnAction = std::move(action);
    if (m_BtnAction && m_RootLayout) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, true);
}
void CardLLayout::SetCustomLongPressCallback(std::function<void()> action) {
    m_CustomLongPressAction = std::move(action);
    m_TouchCharaStatusOpen = true;
    if (m_CustomLongPressAction && m_IsReady) m_RootLayout->SetButtonEnableTouch(eUiBtnType::Btn00, true);
}

void CardLLayout::CallBackBtnPressDecideUpdate(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    if (!m_TouchCharaStatusOpen || !update || !m_GageLayout) return;
    if (!m_GageLayout->Hold(sender, update->Stat(), m_UiCardLongPressTimer)) return;
    Ptr<CardGageLayout> gage = m_GageLayout;
    if (auto action = m_CustomLongPressAction)
        action();
    else
        MenuUiStatusUnit::Request([self = Ptr<CardLLayout>(this)] { self->OpenUnitStatus(); });
    gage->ShowEmpty();
}
void CardLLayout::OpenUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window || (m_UnitDbid < 0 && m_UnitId <= 0)) return;
    window->m_DispEventIconFlg = m_DispEventIconFlg;
    if (m_UnitDbid >= 0)
        window->Open(m_UnitDbid, GameUpdateTypes::eCanvasType::OVER);
    else
        window->Open(m_UnitId, 1, GameUpdateTypes::eCanvasType::OVER, 0, 0, false, false);
}
