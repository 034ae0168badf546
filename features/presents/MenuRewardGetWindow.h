#pragma once
#include <array>

#include "features/presents/ListWindow.h"
#include "presentation/CardILayoutForm.h"

class CardItemLayoutForm;
class CardWideItemLayoutForm;
class MenuRewardGetWindow;
class RewardGetWindowForm;
class RewardGetWindowRes;

struct MenuRewardGetWindowTypes {
    struct sRewardDataList {
        int32_t kind = 0, value = 0;                                  // kind: eRewardKind
        int64_t count = 0;                                            // of a whole box: more than a single one can be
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
                     std::string winTopText = {}, int32_t seReq = 1);

    RewardList rewardDataList;
    MenuSetFunc menuSetFunc;
    int32_t numRender;       // 0: without counts
    std::string titleText;   // name of a header slice
    int32_t rewardGetSeReq;  // 0: the sound of a plain window
    std::string winTopTxt;   // above the list
};

class MenuRewardGetWindow : public ListWindowMenu, public MenuRewardGetWindowTypes {
public:
    void ResInsert() override;
    void FormInsert() override;

    // Before its form is made
    void SetRewardDataList(RewardList list) { m_RewardDataList = std::move(list); }
    void SetTitleText(std::string text) { m_TitleText = std::move(text); }
    void SetNumRenderFlg(int32_t flg) { m_NumRenderFlg = flg; }
    void SetRewardGetSeReq(int32_t req) { m_RewardGetSeReq = req; }
    void SetWinTopText(std::string text) { m_WinTopText = std::move(text); }
    std::function<void()> PushYesBtnFunc, PushNoBtnFunc;

private:
    RewardList m_RewardDataList;
    int32_t m_NumRenderFlg = 1, m_RewardGetSeReq = 1;
    std::string m_TitleText, m_WinTopText;
    Ptr<RewardGetWindowRes> m_WindowRes;
};

class RewardGetWindowRes : public ListWindowRes {
public:
    ENUM(ePart, PANEL, CARD_I, ITEM, PLATE, STAMP, BONUS, NUM);
    static constexpr int32_t WINDOW_S = 1, WINDOW_M = 3, WINDOW_L = 9;  // panels
    void Setup(size_t panelNum);                                        // the number of rewards
    void Destroy() override;
    const std::vector<Ptr<GameUiObject>>& Parts(ePart part) const { return m_Parts[part]; }

private:
    void InitLayout() override;
    std::array<std::vector<Ptr<GameUiObject>>, ePart::NUM> m_Parts;  // one of each a panel
};

class RewardGetWindowForm : public ListWindowForm, public MenuRewardGetWindowTypes {
public:
    static constexpr const char* WIN_HD_26 = "img_c_win_hd_26";

    // The forms of its cards, by panel.
    struct Cards {
        std::vector<Ptr<CardILayoutForm>> m_CardIObjList;
        std::vector<Ptr<CardItemLayoutForm>> m_CardItemList;
        std::vector<Ptr<CardWideItemLayoutForm>> m_CardItemWideListPlate, m_CardItemWideListStamp;
    };
    void Setup(Ptr<RewardGetWindowRes> res, Cards cards);
    void ChangePanelData(const sRewardDataList& reward, int32_t panel);
    RewardGetWindowForm* GetRewardWindowForm(int32_t& index);  // for the next cell

    std::function<void()> PushYesBtnFunc, PushNoBtnFunc;
    RewardList m_RewardList;
    int32_t m_NumRenderFlg = 1;
    std::string m_TitleText, m_WinTopText;
    GameUiObject* Panel(int32_t index) const;

private:
    void InitWindow(GameUiObject& window) override;
    void Pressed(eUiBtnType type) override;
    int32_t Count() const override { return static_cast<int32_t>(m_RewardList.size()); }
    ScrollValue Item(int32_t index) const override { return &m_RewardList[static_cast<size_t>(index)]; }

    Ptr<RewardGetWindowRes> m_Res;
    Cards m_Cards;
    int32_t m_SetIndex = 0;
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
