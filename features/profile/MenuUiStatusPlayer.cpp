#include "features/profile/MenuUiStatusPlayer.h"

#include "data/player/GameUser.h"
#include "features/guild/GuildOtherUserDataGetCom.h"
#include "features/profile/LikeLogWindow.h"
#include "features/profile/MenuUiStatusPlayerForm.h"
#include "features/profile/ProfileCom.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardLLayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/home/HomeResource.h"

using Tab = SceneHome::SceneTab;

MenuUiStatusPlayer::MenuUiStatusPlayer() { m_Instance = this; }
MenuUiStatusPlayer::~MenuUiStatusPlayer() = default;

void MenuUiStatusPlayer::SetActive(bool active) {
    m_IsActive = active;
    MenuHomeBase::SetActive(active);
}

// --- Opening

void MenuUiStatusPlayer::ContMain() {
    if (!m_IsActive) return;
    if (m_CreateFlag) ContCreate();
    if (!m_WaitLikeLog || MenuMan::FindStackType<LikeLogWindowMenuStack>()) return;
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(true);
    if (m_StatusPlayerForm) m_StatusPlayerForm->SetActive(true);
    m_WaitLikeLog = false;
}

void MenuUiStatusPlayer::ContCreate() {
    switch (m_Step) {
        case eCreateStep::COM: {
            auto com = ComCreate<GuildOtherUserDataGetCom>();
            com->SetUserId(GameUser::m_UserId);
            com->ComEndFunc = Late(this, &MenuUiStatusPlayer::Received);
            m_Step = eCreateStep::COM_WAIT;
            break;
        }
        case eCreateStep::RES_CREATE:
            if (!m_StatusPlayerRes) m_StatusPlayerRes = ResCreate<MenuUiStatusPlayerRes>();
            if (m_StatusPlayerRes->IsReady()) m_Step = eCreateStep::FORM_CREATE;
            break;
        case eCreateStep::FORM_CREATE:
            CreateForm();
            break;
        default:
            break;
    }
}

void MenuUiStatusPlayer::Received(const NetUserGetUserData::DecodeData& data) {
    m_UserData = data;
    GameUser::m_ApplyGuildScoutFlg = data.applyGuildScoutFlg;
    m_Step = eCreateStep::RES_CREATE;
}

void MenuUiStatusPlayer::CreateForm() {
    if (!m_StatusPlayerForm) {
        m_StatusPlayerForm = FormCreate<MenuUiStatusPlayerForm>();
        auto& form = *m_StatusPlayerForm;
        form.SetResBase(m_StatusPlayerRes);
        auto self = Ref<MenuUiStatusPlayer>(this);
        form.UserProfileAccess = [self](auto& text, auto done) {
            if (self)
                self->ComCreate<UserEditUserProfileCom>()->SetSendData(text, 0, 0, GameUser::m_ApplyGuildScoutFlg,
                                                                       std::move(done));
        };
        form.UserCardAccess = [self](int64_t avatar, int64_t helper) {
            if (self)
                self->ComCreate<UserEditUserProfileCom>()->SetSendData(GameUser::m_Profile, avatar, helper,
                                                                       GameUser::m_ApplyGuildScoutFlg);
        };
        form.UserNameAccess = [self](auto& name, auto done) {
            if (self) self->ComCreate<UserEditUserNameCom>()->SetSendData(name, std::move(done));
        };
        form.UserLikeLogAccess = [self](auto done) {
            if (self) self->ComCreate<UserGetLikeListCom>()->SetSendData(std::move(done));
        };
    }
    if (!m_StatusPlayerForm->IsInitEnd()) return;
    m_Step = eCreateStep::END;
    m_CreateFlag = false;
    m_StatusPlayerForm->UpDateUserName = UpDateUserName;
    m_StatusPlayerForm->SetPlayerData(m_UserData);
    m_StatusPlayerForm->Open(m_NoAddFlg);
}

// --- Open, hidden, closed

bool MenuUiStatusPlayer::IsOpen() const { return m_StatusPlayerForm && m_StatusPlayerForm->IsOpen(); }
bool MenuUiStatusPlayer::IsClose() const { return !m_ReqHide && m_StatusPlayerForm && m_StatusPlayerForm->IsClose(); }
void MenuUiStatusPlayer::Close() {
    if (!m_StatusPlayerForm) return;
    m_ReqHide = false;
    m_StatusPlayerForm->Close();
}
void MenuUiStatusPlayer::Hide() {
    if (m_StatusPlayerForm) m_StatusPlayerForm->SetInOutAnim(false);
    m_ReqHide = true;
}
void MenuUiStatusPlayer::Show() {
    if (m_StatusPlayerForm) m_StatusPlayerForm->SetInOutAnim(true);
    m_ReqHide = false;
}

void MenuUiStatusPlayer::SetActiveSpine(bool active) {
    auto* res = m_Instance ? m_Instance->m_StatusPlayerRes.Get() : nullptr;
    if (res && res->m_CardLayout) res->m_CardLayout->ShowModel(active && m_Instance->IsOpen());
}
void MenuUiStatusPlayer::UpdatePlate(int32_t plateId, bool favoriteFlag) {
    if (m_StatusPlayerForm) m_StatusPlayerForm->ShowPlate(plateId, favoriteFlag);
}

void MenuUiStatusPlayer::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
}
