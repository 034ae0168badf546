#include "features/profile/MenuUiStatusFriendBase.h"

#include "features/profile/MenuUiStatusFriend.h"
#include "features/profile/StatusCharaList.h"
#include "features/profile/StatusPlateList.h"

void MenuUiStatusFriendBase::ContRelease() {
    if (m_Instance == this) m_Instance = nullptr;
}

void MenuUiStatusFriendBase::Initialize(int64_t userId, bool isFriend, bool isGuildMember, int64_t applyId,
                                        bool isScout) {
    m_UserID = userId, m_ApplyID = applyId;
    m_IsFriend = isFriend, m_IsGuildMember = isGuildMember, m_IsScout = isScout;
    if (m_Form && m_Form->IsOpen()) ClosePage(m_Page);  // the player shown so far
    m_Page = ePage::NONE;
    m_Step = eStep::INIT;
    m_OpeningKey.Block();
    SetActive(true);
}

void MenuUiStatusFriendBase::ContStep() {
    auto* page = MenuUiStatusFriend::Instance();
    if (!page) return;
    if (m_Step == eStep::INIT) {
        m_Page = ePage::MAIN;
        m_Step = eStep::MAIN_OPEN;
    } else if (m_Step == eStep::MAIN_OPEN) {
        page->SetActive(true);
        page->Open(m_UserID, false, false, m_ApplyID, m_IsScout);
        m_Step = eStep::BASE_OPEN;
    } else if (page->IsOpen(true)) {
        if (!m_PlateListForm) {
            auto plates = CreatePage<MenuUiStatusFriendPlateListForm, StatusPlateListRes>();
            plates->m_FriendUserId = m_UserID;
            CreatePlateActions(*plates);
            m_PlateListForm = plates;
        }
        if (!m_CharaListForm) {
            auto charas = CreatePage<MenuUiStatusFriendCharaListForm, StatusCharaListRes>();
            charas->SetFriendUserId(m_UserID);
            CreateCharaActions(*charas);
            m_CharaListForm = charas;
        }
        m_Form->Open();
        SetForceSibling();
        m_OpeningKey.Clear();
        m_Step = eStep::IDLE;
    }
}

void MenuUiStatusFriendBase::ShowMain(bool shown) {
    if (auto* page = MenuUiStatusFriend::Instance()) page->SetInOutAnim(shown);
}
void MenuUiStatusFriendBase::ShowFigure(bool shown) { MenuUiStatusFriend::SetActiveSpine(shown); }
void MenuUiStatusFriendBase::OpenPlate() {
    auto* plates = As<MenuUiStatusFriendPlateListForm>(m_PlateListForm);
    plates->m_FriendUserId = m_UserID;
    plates->Open();
}
void MenuUiStatusFriendBase::OpenChara() {
    auto* charas = As<MenuUiStatusFriendCharaListForm>(m_CharaListForm);
    charas->SetFriendUserId(m_UserID);
    charas->Open();
}

void MenuUiStatusFriendBase::Close() {
    m_OpeningKey.Clear();
    if (m_Form) m_Form->Close();
    ClosePage(m_Page);
    StopOpening();
}
void MenuUiStatusFriendBase::SetButtonActive(bool enable) {
    if (m_Form) m_Form->AllButtonTouchSet(enable);
}

void MenuUiStatusFriendBase::SetForceSibling() {
    const int32_t min = MenuUiStatusFriend::Instance()->SiblingIndexMin(),
                  max = MenuUiStatusFriend::Instance()->SiblingIndexMax();
    PlaceAround(max == min ? min - 7 : min, max, true);
}
