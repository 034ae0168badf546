#include "features/profile/MenuUiStatusPlayerBase.h"

#include "features/guild/chart/MenuGuildOrganizationChart.h"
#include "features/home/MenuHome2.h"
#include "features/home/MenuHomeStack.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/MenuUiStatusPlayerForm.h"
#include "features/profile/StatusCharaList.h"
#include "features/profile/StatusPlateList.h"
#include "framework/screen/MenuMan.h"

void MenuUiStatusPlayerBase::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
    CloseRevertHdAction();
}

MenuUiStatusPlayerPlateListForm* MenuUiStatusPlayerBase::Plates() const {
    return As<MenuUiStatusPlayerPlateListForm>(m_PlateListForm);
}

// --- Opening

void MenuUiStatusPlayerBase::Initialize() {
    m_Page = ePage::NONE, m_Step = eStep::INIT;
    m_IsByChat = MenuMan::FindStackType<MenuGuildOrganizationChartStack_NoGuild>() != nullptr;
    SetActive(true);
}

void MenuUiStatusPlayerBase::CreatePages() {
    auto self = Ref<MenuUiStatusPlayerBase>(this);
    if (!m_PlateListForm) {
        auto plates = CreatePage<MenuUiStatusPlayerPlateListForm, StatusPlateListRes>();
        CreatePlateActions(*plates);
        plates->EditFavoritePlateAct = [self](auto& ids, auto done) {
            if (self)
                self->ComCreate<NetEventPlateEditFavoriteEventPlateComAccess>()->SetSendData(ids, std::move(done));
        };
        m_PlateListForm = plates;
    }
    if (!m_CharaListForm) {
        auto charas = CreatePage<MenuUiStatusPlayerCharaListForm, StatusCharaListRes>();
        CreateCharaActions(*charas);
        charas->EditFavoriteCharaAct = [self](auto& ids, auto done) {
            if (self)
                self->ComCreate<NetUserEditProfileFavoriteCharaCorpsComAccess>()->SetSendData(ids, std::move(done));
        };
        m_CharaListForm = charas;
    }
}

void MenuUiStatusPlayerBase::GoHome() {
    if (!m_Form || !m_Form->IsOpen() || (Plates() && Plates()->IsFavoriteEditMode())) return;
    if (auto* header = HomeResource::Instance()) header->BackHomeEvent();
}

void MenuUiStatusPlayerBase::TakeHeader() {
    const auto close = Late(this, &MenuUiStatusPlayerBase::Close);
    m_Header.Set({.name = HomeResource::eModeType::PLAYER_STATUS, .back = close, .home = [] {}, .shop = close});
}

void MenuUiStatusPlayerBase::ContStep() {
    auto* page = MenuUiStatusPlayer::Instance();
    if (!page) return;
    if (m_Step == eStep::INIT) {
        m_BackKey.Set(Late(this, &MenuUiStatusPlayerBase::GoHome));
        CreatePages();
        m_IsOpen = true;
        m_Page = ePage::MAIN;
        m_Step = eStep::MAIN_OPEN;
    } else if (m_Step == eStep::MAIN_OPEN) {
        page->SetActive(true);
        m_Res->m_BgLayout->Root()->SetLastSibling();  // also over what has opened since the last time
        page->Open(false);
        m_Step = eStep::BASE_OPEN;
    } else if (auto* form = page->StatusPlayerForm(); form && form->IsOpen()) {
        m_Form->Open();
        SetForceSibling();
        TakeHeader();
        m_Step = eStep::IDLE;
    }
}

// --- The pages

void MenuUiStatusPlayerBase::ShowMain(bool shown) {
    auto* page = MenuUiStatusPlayer::Instance();
    if (!page) return;
    shown ? page->Show() : page->Hide();
    if (shown && m_IsPlateChanged) UpdateFavoritePlateId();
}
void MenuUiStatusPlayerBase::ShowFigure(bool shown) { MenuUiStatusPlayer::SetActiveSpine(shown); }
void MenuUiStatusPlayerBase::OpenPlate() { Plates()->Open(std::exchange(m_DirectPlateEditModeOpen, false)); }
void MenuUiStatusPlayerBase::OpenChara() { m_CharaListForm->Open(); }
void MenuUiStatusPlayerBase::ContPage() {
    if (m_Page == ePage::PLATE && m_IsOpen && m_Form && Plates()) m_Form->ArrowActive(!Plates()->IsFavoriteEditMode());
}

void MenuUiStatusPlayerBase::OpenPlatePage(bool isDirectEditMode) {
    SetPrevPage(m_Page);
    SetPage(ePage::PLATE);
    m_Form->SwitchIndicatorTexture();
    m_DirectPlateEditModeOpen = isDirectEditMode;
}
void MenuUiStatusPlayerBase::UpdateFavoritePlateId() {
    m_IsPlateChanged = false;
    MenuUiStatusPlayer::Instance()->UpdatePlate(Plates()->FavoritePlateId(), Plates()->FavoritePlateFlag());
}

// --- Closing

void MenuUiStatusPlayerBase::CloseRevertHdAction() {
    m_BackKey.Clear();
    m_Header.Clear();
}

void MenuUiStatusPlayerBase::Close() {
    if (Plates() && Plates()->IsFavoriteEditMode()) Plates()->CancelFavoriteEditMode();
    CloseRevertHdAction();
    if (m_Form) m_Form->Close();
    if (auto home = MenuMan::FindStackType<MenuHomeStack>(); home && MenuMan::IsCurrentMenuType<MenuHomeStack>())
        if (auto menu = home->MenuFind<MenuHome2>()) menu->SetActive(true);
    if (auto* header = HomeResource::Instance()) header->SetBtnForceEnableTouch(true);
    if (m_Page == ePage::MAIN && MenuUiStatusPlayer::Instance())
        MenuUiStatusPlayer::Instance()->Close();
    else
        ClosePage(m_Page);
    m_IsOpen = false;
    StopOpening();
}

void MenuUiStatusPlayerBase::SetForceSibling() {
    auto& form = *MenuUiStatusPlayer::Instance()->StatusPlayerForm();
    const int32_t min = form.SiblingIndexMin(), max = form.SiblingIndexMax();
    PlaceAround(max == min ? min - 5 : min, max, std::exchange(m_Init, false));
}
