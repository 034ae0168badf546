#pragma once
#include <array>

#include "framework/screen/MenuStackBase.h"
#include "game/BackKey.h"
#include "presentation/CardILayoutForm.h"
#include "ui/UiScrollList.h"

class CardItemLayoutForm;
class CardWideItemLayoutForm;
class MenuRewardGetWindow;
class RewardGetWindowForm;
class RewardGetWindowRes;

struct MenuRewardGetWindowTypes {
    struct sRewardDataList {
        int32_t kind = 0, value = 0, count = 0;                       // kind: eRewardKind
        int32_t levelMax = 0, level = 0, awaken = 0, transcends = 0;  // of a character
        bool bonusFlg = false;
    };
    using RewardList = std::vector<sRewardDataList>;
    // From a reply's record. What is there already becomes more.
    template <class Record>
    static void AddReward(RewardList& rows, const Record& reward) {
        for (auto& row : rows)
            if (row.kind == reward.kind && row.value == reward.value) {
                row.count += reward.count;
                return;
            }
        rows.push_back(
            {reward.kind, reward.value, reward.count, reward.levelMax, reward.level, reward.awaken, reward.transcends});
    }
};

// The window that lists what the player received, or could. Push it over any screen:
//     MenuRewardGetWindowStack::Open(rewards, Late(this, &Menu::GoOn), "img_c_win_hd_06");
// Whoever makes the stack himself and sets MenuClose has to call Release there.
class MenuRewardGetWindowStack : public MenuStackBase, public MenuRewardGetWindowTypes {
public:
    using MenuSetFunc = std::function<void(MenuRewardGetWindow*)>;
    MenuRewardGetWindowStack(RewardList reward, MenuSetFunc menuSet, int32_t numRenderFlg = 1,
                             std::string setTitleText = {}, int32_t seReq = 1, std::string setWinTopText = {})
        : rewardDataList(std::move(reward)),
          menuSetFunc(std::move(menuSet)),
          numRender(numRenderFlg),
          titleText(std::move(setTitleText)),
          rewardGetSeReq(seReq),
          winTopTxt(std::move(setWinTopText)) {}
    void MenuInsert() override;
    static void Open(RewardList rewards, std::function<void()> closed, std::string titleText,
                     std::string winTopText = {});

    RewardList rewardDataList;
    MenuSetFunc menuSetFunc;
    int32_t numRender;       // 0: without counts
    std::string titleText;   // name of a header slice
    int32_t rewardGetSeReq;  // 0: the sound of a plain window
    std::string winTopTxt;   // above the list
};

class MenuRewardGetWindow : public MenuBase, public MenuRewardGetWindowTypes {
public:
    ENUM(JOB_MODE, IDLE, CLOSE, FINISH);
    using Action = std::function<void()>;

    void ResInsert() override;
    void FormInsert() override;
    bool IsFinish() override;
    void Close();    // with its animation
    void Release();  // takes it away

    // Before its form is made
    void SetRewardDataList(RewardList list) { m_RewardDataList = std::move(list); }
    void SetTitleText(std::string text) { m_TitleText = std::move(text); }
    void SetNumRenderFlg(int32_t flg) { m_NumRenderFlg = flg; }
    void SetRewardGetSeReq(int32_t req) { m_RewardGetSeReq = req; }
    void SetWinTopText(std::string text) { m_WinTopText = std::move(text); }
    JOB_MODE JobMode() const { return m_JobMode; }

    Action MenuClose, PushYesBtnFunc, PushNoBtnFunc;
    Ref<MenuStackBase> m_Stack;

private:
    void JobExec();

    JOB_MODE m_JobMode = JOB_MODE::IDLE;
    RewardList m_RewardDataList;
    int32_t m_NumRenderFlg = 1, m_RewardGetSeReq = 1;
    std::string m_TitleText, m_WinTopText;
    Ptr<RewardGetWindowRes> m_WindowRes;
    Ptr<RewardGetWindowForm> m_WindowForm;
    bool m_Closed = false;
    BackKey m_BackKey;
};

// As many panels as fit into a window of that size; longer lists use them again.
class RewardGetWindowRes : public ResBase {
public:
    ENUM(eWindowSize, S, M, L);
    ENUM(MODE, LOAD, WAIT, ANIM_OUT, END);
    ENUM(ePart, PANEL, CARD_I, ITEM, PLATE, STAMP, BONUS, NUM);
    static constexpr int32_t WINDOW_S = 1, WINDOW_M = 3, WINDOW_L = 9;

    RewardGetWindowRes() { JobAdd(&RewardGetWindowRes::ResExec); }
    void Setup(size_t panelNum);  // the number of rewards
    bool IsReady() override { return m_mode == MODE::END; }
    void Destroy() override;
    GameUiObject* Window() const { return m_Window; }
    const std::vector<Ptr<GameUiObject>>& Parts(ePart part) const { return m_Parts[part]; }

private:
    void ResExec();
    void InitLayout();
    MODE m_mode = MODE::LOAD;
    eWindowSize m_WindowSize = eWindowSize::S;
    Ptr<GameUiObject> m_Window;
    std::array<std::vector<Ptr<GameUiObject>>, ePart::NUM> m_Parts;  // one of each a panel
};

class RewardGetWindowForm : public FormBase, public MenuRewardGetWindowTypes {
public:
    ENUM(MODE, INIT, LAYOUT_INIT, LIST_ADD, IDLE, CLOASE, FINISH);
    ENUM(eListStep, LOAD, SET_ITEM, END);
    static constexpr const char* WIN_HD_26 = "img_c_win_hd_26";

    RewardGetWindowForm() { JobAdd(&RewardGetWindowForm::JobExec); }
    // The forms of its cards, by panel.
    struct Cards {
        std::vector<Ptr<CardILayoutForm>> m_CardIObjList;
        std::vector<Ptr<CardItemLayoutForm>> m_CardItemList;
        std::vector<Ptr<CardWideItemLayoutForm>> m_CardItemWideListPlate, m_CardItemWideListStamp;
    };
    void Setup(Ptr<RewardGetWindowRes> res, Cards cards);
    void SetActive(bool active) override;
    void Destroy() override;
    bool IsEnd() const { return m_Mode == MODE::FINISH; }
    void Close();
    void ChangePanelData(const sRewardDataList& reward, int32_t panel);
    RewardGetWindowForm* GetRewardWindowForm(int32_t& index);  // for the next cell

    std::function<void()> PushYesBtnFunc, PushNoBtnFunc;
    RewardList m_RewardList;
    int32_t m_NumRenderFlg = 1;
    std::string m_TitleText, m_WinTopText;
    GameUiObject* Panel(int32_t index) const;

private:
    void JobExec();
    void PanelInitLayout();
    void BtnInitLayout();
    void CallBackWindowBtnDecideLayout(eUiBtnType type);

    Ptr<RewardGetWindowRes> m_Res;
    Cards m_Cards;
    MODE m_Mode = MODE::INIT;
    eListStep m_ListStep = eListStep::LOAD;
    int32_t m_SetIndex = 0;
    Ref<UiScrollList> m_UiScrollList;
};

class RewardGetPanelCell : public UiScrollList::CellBase {
public:
    struct RewardGetArgument {
        Ref<RewardGetWindowForm> form;
    };
    void Create(const ScrollValue& option) override;
    bool IsReady() override { return true; }
    void Release() override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;

private:
    Ref<RewardGetWindowForm> m_RewardGetForm;
    int32_t m_Index = -1;
};
