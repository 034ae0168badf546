#pragma once
#include <optional>

#include "features/profile/ProfileParts.h"
#include "framework/screen/UiButtonTypes.h"
#include "net/commands/Guild.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"
#include "ui/home/UniqueBack.h"

class CardILayout;
class CardWideItemLayout;
class GameUiDialogMain;

// The layouts and the player whom they show.
class MenuUiStatusFriendRes : public HomeResBase {
public:
    struct Header {
        std::function<void()> m_PrevUniqueAction, m_PrevHomeAction, m_ShopUniqueAction;
        bool m_IsHdSubMode = false;
        void Restore() const;
    };
    ENUM(eRootLayout, TOP_OBI, BOT_OBI, SCROLL, BUTTON, STATUS, L_ARROW, R_ARROW, LIKE, NUM);
    void Destroy() override;
    void ContLoad() override;

    std::array<Ptr<GameUiObject>, eRootLayout::NUM> m_UiMainObject;
    Ptr<GameUiObject> m_UiSubObject;  // the sheet in the scroll area
    Ptr<GameUiObject> m_CardL;
    Ptr<CardLLayout> m_CardLayout;
    Ptr<CardILayout> m_HelperCardILayout;
    Ptr<CardWideItemLayout> m_PlateCardILayout;
    Ptr<RankingTitleLayout> m_TitlePanel;
    ProfileCard m_Card;

    std::optional<NetUserGetUserData::DecodeData> m_UserData;
    int64_t m_SelectUserId = -1;
    UniqueBack m_UniqueBack;
    Header m_Header, m_GuildHeader;  // as it was before the page, and before a chart over it
    int32_t m_PrevHdCount = 0;
    bool m_IsSetUp = false, m_IsOpen = false, m_HasHeader = false, m_OpenGuildFlag = false, m_Active = true,
         m_SetOpenSameGuildMenbersStatusFlag = false;  // opened from the chart of the player's guild
};

// What is told of another player. Two forms share the layouts and the player; one of them is in use, and has the
// buttons: what can be done with anybody, or the answer to an application.
class MenuUiStatusFriendFormBase : public HomeFormBase {
public:
    using Data = NetUserGetUserData::DecodeData;
    using Root = MenuUiStatusFriendRes::eRootLayout;

    void SetActive(bool active) override;
    void SetRootLayout(ResBase* res) override { m_UiStatusFriendRes = As<MenuUiStatusFriendRes>(res); }
    void ContInitStart() override;
    void ContWaitMain() override;
    void ContRelease() override;

    void Open(int64_t userId);
    void Close();
    bool IsOpen() const { return m_UiStatusFriendRes && m_UiStatusFriendRes->m_IsOpen; }
    bool IsLoading() const { return m_NeedOpenFlag; }  // the player whom it is to show has not come yet
    Data* GetUserData() const { return IsOpen() && Page().m_UserData ? &*Page().m_UserData : nullptr; }
    int64_t SelectUserId() const { return m_UiStatusFriendRes ? Page().m_SelectUserId : -1; }
    void SetUserData(int64_t userId, const Data& data);
    void SetInOutRootLayout(bool isIn);
    void AllButtonTouchSet(bool touchEnable, bool skipResident = false);
    void SetArrowVisible(bool visible);
    void SetActiveSpine(bool active);
    bool IsInOutPlaying() const;
    void UpdateFriendIcon();
    virtual void UpDataFriendAppBtn() {}

    // Set by the menu: each sends its request.
    std::function<void(int64_t userId)> UserDataAccess;
    std::function<void(int64_t guildId, std::function<void(const NetGuildGetGuildInfo::DecodeData&)> task,
                       std::function<void()> taskError)>
        GuildDataAccess;
    std::function<void(int64_t userId, std::function<void(const NetUserExecLike::DecodeData&)> task)> UserLikeAccess;

    Ptr<MenuUiStatusFriendRes> m_UiStatusFriendRes;
    int32_t m_SiblingIndexMax = 0, m_SiblingIndexMin = 0;

protected:
    using Btn = eUiBtnType;
    MenuUiStatusFriendRes& Page() const { return *m_UiStatusFriendRes; }
    GameUiObject& Layout(Root which) const { return *m_UiStatusFriendRes->m_UiMainObject[which]; }
    GameUiObject& Sheet() const { return *m_UiStatusFriendRes->m_UiSubObject; }
    void ShowButtons(std::initializer_list<Btn> shown);  // of all below
    virtual void InitStatusLayout() = 0;
    virtual bool CallBackBtnDecideLayout(Btn button) = 0;  // whether it begins something

private:
    void Open();
    void SetUpSheet();
    void SetLastSibling();
    void TakeHeader(bool wasOpen);
    void UnitTextureSet();
    void UnitInfoSet();
    void SetStatusTexts();
    void SetLikeInfo(bool likeExecutable);
    void CallBackBtnCheck(Btn button);
    void CallbackTRLayout(Btn button);
    void CallbackTLLayout(Btn button);
    void TellAndWait(const std::function<void(GameUiDialogMain&)>& ask);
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
