#pragma once
#include "features/cards/MenuListStack.h"
#include "features/profile/MenuUiStatusPlayer.h"
#include "features/profile/ProfileParts.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

class CardItemLayout;
struct Question;

class MenuUiStatusPlayerRes : public ProfileRes {
public:
    ENUM(eRootLayout, TOP_OBI, BOT_OBI, SCROLL, STATUS, CARD, LIKE, NUM);
    MenuUiStatusPlayerRes();
    void Destroy() override;
    void ContLoad() override;

    Ptr<CardItemLayout> m_ItemLayout;
};

// What the player's own profile tells, and the buttons that change it.
class MenuUiStatusPlayerForm : public HomeForm<MenuUiStatusPlayerRes> {
public:
    using Data = NetUserGetUserData::DecodeData;
    using Root = MenuUiStatusPlayerRes::eRootLayout;
    static constexpr int32_t NAME_LENGTH = 10, COMMENT_LENGTH = 100;
    // The one action in progress: the type of the button that began it, and 10 more for those outside the sheet.
    ENUM(eStep, NONE, CHECK_GUILD = 10, CHANGE_PLATE, EDIT_COMMENT1, EDIT_COMMENT2, CHANGE_HELPER, ID_COPY = 21,
         EDIT_NAME = 23, LIKE, NOOBIE);

    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void Open(bool noAdd);
    void Close();
    bool IsOpen() const { return m_IsOpen; }
    void SetIsOpen(bool open);
    bool IsClose() const;
    bool IsInitEnd() const { return m_InitEndFlag; }
    void SetInOutAnim(bool isIn);
    void SetPlayerData(const Data& data) { m_PlayerData = data; }
    int32_t SiblingIndexMax() const { return m_Res ? m_Res->m_SiblingIndexMax : 0; }
    int32_t SiblingIndexMin() const { return m_Res ? m_Res->m_SiblingIndexMin : 0; }
    bool AllButtonTouchSet(bool enable);
    void CloseRevertHdAction() {}
    void ShowPlate(int32_t plateId, bool shown);

    // Set by the menu: each sends its request.
    std::function<void(const std::string&text, std::function<void()> done)> UserProfileAccess, UserNameAccess;
    std::function<void(int64_t avatarId, int64_t helperId)> UserCardAccess;  // 0: that one stays
    std::function<void(std::function<void(const NetUserGetLikeList::DecodeData&)> done)> UserLikeLogAccess;
    std::function<void(const std::string& name)> UpDateUserName;

private:
    using Btn = eUiBtnType;
    GameUiObject& Layout(Root which) const { return *m_Res->m_UiObject[which]; }
    GameUiObject& Sheet() const { return *m_Res->m_UiSubObject; }
    void SetStep(eStep step);
    void Rest() { SetStep(eStep::NONE); }
    void TellAndRest(const Question& notice);
    void LiftButton(eStep step);
    void CallbackDecide(eStep step);
    void SetCards();
    void SetTexts();
    void SetStatusTexts();

    void CopyId();
    void EditName();
    void DecideName(std::string name);
    void EditComment();
    void DecideComment(std::string comment);
    void OpenLikeLog();
    void TellBeginner();
    void CheckGuild();
    void ChangeCard(CardList::eUseListType use);

    Data m_PlayerData;
    HeaderAndBarOff m_BarsOff;
    eStep m_Step = eStep::NONE;
    bool m_IsOpen = false, m_CloseReq = false, m_InitEndFlag = false;
};
