#pragma once
#include <optional>

#include "features/profile/ProfileParts.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "net/commands/Guild.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeFormBase.h"

struct Question;

// The layouts and the player whom they show.
class MenuUiStatusFriendRes : public ProfileRes {
public:
    ENUM(eRootLayout, TOP_OBI, BOT_OBI, SCROLL, BUTTON, STATUS, L_ARROW, R_ARROW, LIKE, NUM);
    MenuUiStatusFriendRes();

    std::optional<NetUserGetUserData::DecodeData> m_UserData;
    int64_t m_SelectUserId = -1;
    OwnHeader m_Header;
    BackKey m_BackKey;
    HeaderAndBarOff m_BarsOff;
    bool m_IsSetUp = false, m_IsOpen = false, m_OpenGuildFlag = false,
         m_SetOpenSameGuildMenbersStatusFlag = false;  // opened from the chart of the player's guild
};

// What is told of another player. Two forms share the layouts and the player; one of them is in use, and has the
// buttons: what can be done with anybody, or the answer to an application.
class MenuUiStatusFriendFormBase : public HomeForm<MenuUiStatusFriendRes> {
public:
    using Data = NetUserGetUserData::DecodeData;
    using Root = MenuUiStatusFriendRes::eRootLayout;

    void SetActive(bool active) override;
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void Open(int64_t userId);
    void Close();
    bool IsOpen() const { return m_Res && m_Res->m_IsOpen; }
    bool IsLoading() const { return m_NeedOpenFlag; }  // the player whom it is to show has not come yet
    Data* GetUserData() const { return IsOpen() && m_Res->m_UserData ? &*m_Res->m_UserData : nullptr; }
    int64_t SelectUserId() const { return m_Res ? m_Res->m_SelectUserId : -1; }
    int32_t SiblingIndexMax() const { return m_Res ? m_Res->m_SiblingIndexMax : 0; }
    int32_t SiblingIndexMin() const { return m_Res ? m_Res->m_SiblingIndexMin : 0; }
    void SetUserData(int64_t userId, const Data& data);
    void SetInOutRootLayout(bool isIn);
    void AllButtonTouchSet(bool touchEnable, bool skipResident = false);
    void SetArrowVisible(bool visible);
    bool IsInOutPlaying() const;
    void UpdateFriendIcon();
    virtual void UpDataFriendAppBtn() {}

    // Set by the menu: each sends its request.
    std::function<void(int64_t userId)> UserDataAccess;
    std::function<void(int64_t guildId, std::function<void(const NetGuildGetGuildInfo::DecodeData&)> task,
                       std::function<void()> taskError)>
        GuildDataAccess;
    std::function<void(int64_t userId, std::function<void(const NetUserExecLike::DecodeData&)> task)> UserLikeAccess;

protected:
    using Btn = eUiBtnType;
    GameUiObject& Layout(Root which) const { return *m_Res->m_UiObject[which]; }
    GameUiObject& Sheet() const { return *m_Res->m_UiSubObject; }
    void ShowButtons(std::initializer_list<Btn> shown);  // of all below
    virtual void InitStatusLayout() = 0;
    virtual bool CallBackBtnDecideLayout(Btn button) = 0;  // whether it begins something

private:
    void Open();
    void GiveBack();
    void TakeHeader(bool wasOpen);
    void UnitTextureSet();
    void UnitInfoSet();
    void SetStatusTexts();
    void SetLikeInfo(bool likeExecutable);
    void CallBackBtnCheck(Btn button);
    void CallbackTRLayout(Btn button);
    void CallbackTLLayout(Btn button);
    void TellAndWait(const Question& notice);
    void CopyId();
    void CallBackSubBtnDecideLayout(Btn button);
    void ShowGuildChart(const NetGuildGetGuildInfo::DecodeData& guild);
    void CloseUnderChart();
    void LeaveChart();

    bool m_NeedOpenFlag = false;
};

class MenuUiStatusFriendForm_Normal : public MenuUiStatusFriendFormBase {
public:
    void SetDisableScoutBtn(bool disable) { m_DisableScoutBtn = disable; }
    void UpDataFriendAppBtn() override;

private:
    void InitStatusLayout() override;
    bool CallBackBtnDecideLayout(Btn button) override;
    bool m_DisableScoutBtn = false;
};

class MenuUiStatusFriendForm_Apply : public MenuUiStatusFriendFormBase {
public:
    bool m_IsScout = false;
    int64_t m_ApplyId = -1;

private:
    void InitStatusLayout() override;
    bool CallBackBtnDecideLayout(Btn button) override;
};
