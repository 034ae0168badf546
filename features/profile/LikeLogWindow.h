#pragma once
#include "framework/screen/MenuStackBase.h"
#include "framework/util/ActMode.h"
#include "game/BackKey.h"
#include "net/CommandCom.h"
#include "net/commands/User.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/MenuHomeBase.h"

class CardILayout;
class LikeLogWindowForm;
class LikeLogWindowRes;
class UiButtonAnimeBase;

// The window that tells who liked the player's profile: ten a page, at most ten pages.
class LikeLogWindowMenuStack : public MenuStackBase {
public:
    void MenuInsert() override;
};

class LikeLogWindowMenu : public MenuHomeBase {
public:
    static constexpr int32_t MAX_LOG_LIST = 100, CELLS_PER_PAGE = 10, MAX_PAGE = 10;
    LikeLogWindowMenu();
    void ComInsert() override;
    void ResInsert() override;
    void FormInsert() override;
    void ContMain() override { m_ActMode.Exec(); }
    void ContRelease() override;
    void Close();
    static int32_t PageCount(size_t likes);

private:
    void Turn(int32_t by);
    void Reset(int32_t act);

    ActMode m_ActMode;
    Ptr<LikeLogWindowRes> m_Res;
    Ptr<LikeLogWindowForm> m_Form;
    NetUserGetLikeList::DecodeData m_LogData;
    BackKey m_BackKey;
    int32_t m_Page = 1;
    bool m_Closing = false;
};

class LikeLogWindowCom : public CommandCom<NetUserGetLikeList> {};

class LikeLogWindowRes : public ResBase {
public:
    using sLikeList = NetUserGetLikeList::sLikeList;
    bool IsReady() override;
    void Destroy() override;
    void CreateUI();
    void InitUI(const NetUserGetLikeList::DecodeData& data, bool init, int32_t page);
    void ShowPage(int32_t page);
    void InitScroll();
    bool ContLoadUI() { return !m_ScrollList || m_ScrollList->ContLoadMain(); }
    void FadeIn();
    void FadeOut();
    bool IsFadeEnd() const;
    int32_t AllPage() const { return m_AllPage; }

    Ptr<GameUiObject> m_UiObj;
    Ref<UiScrollList> m_ScrollList;
    Ref<UiButtonAnimeBase> m_ButtonPrevPage, m_ButtonNextPage, m_ButtonScreen, m_ButtonClose;

private:
    std::vector<sLikeList> m_LikeList;
    int32_t m_AllPage = 1;
};

class LikeLogWindowForm : public HomeFormBase {
public:
    void SetRootLayout(ResBase* res) override { m_Res = As<LikeLogWindowRes>(res); }
    void SetupAll(const NetUserGetLikeList::DecodeData& data);
    std::function<void()> OnClickPrevPage, OnClickNextPage, OnClickClose;

private:
    Ptr<LikeLogWindowRes> m_Res;
};

// One like: when, who, and the leader of his corps, whose long press opens his profile.
class LikeLogWindowCell : public UiScrollList::CellBase {
public:
    using CellData = std::shared_ptr<const NetUserGetLikeList::sLikeList>;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    static constexpr float m_CellMerginY = 15;
    Ptr<CardILayout> m_CardLayout;
};
