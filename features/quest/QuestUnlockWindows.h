#pragma once
#include "framework/screen/FormBase.h"
#include "framework/screen/MenuBase.h"
#include "framework/screen/MenuStackBase.h"
#include "framework/screen/UiButtonTypes.h"
#include "game/BackKey.h"
#include "ui/GameUiDialogMain.h"
#include "ui/home/HomeResBase.h"

class CardItemLayoutForm;

// A folder's chain breaks, by itself: OpenTime seconds into it the folder is to be shown.
class QuestFolderUnlockRes : public HomeResBase {
public:
    Ptr<QuestFolderUnlockRes> Setup();
    void ContInit() override;
    void OpenAnimStart() { m_UiObject->SetInOutAnime("s_00", "e_01"); }
    float OpenTime = 0;
    Ptr<GameUiObject> m_UiObject;
};

// Asks whether something is to be opened: its owner fills it, and looks which button closed it.
class QuestUnlockDialogRes : public HomeResBase {
public:
    Ptr<QuestUnlockDialogRes> Setup();
    void ContInit() override;
    Ptr<GameUiObject> m_UiObject, m_CardItem;
};
class QuestUnlockDialogForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, IDLE, OUT, END);
    QuestUnlockDialogForm() { JobAdd(&QuestUnlockDialogForm::JobExec); }
    Ptr<QuestUnlockDialogForm> Setup(Ptr<QuestUnlockDialogRes> res);
    void Open();
    void SetText(int32_t textNo, const std::string& text) { UiObject()->SetText(textNo, text); }
    void Destroy() override;
    GameUiObject* UiObject() const { return m_Res->m_UiObject; }
    eUiBtnType PushBtn() const { return m_PushBtn; }
    MODE Mode() const { return m_Mode; }

private:
    void JobExec();
    void Pressed(eUiBtnType type);
    Ptr<QuestUnlockDialogRes> m_Res;
    MODE m_Mode = MODE::INIT;
    eUiBtnType m_PushBtn = eUiBtnType::None;
};

// Names what the first clear of a quest has brought.
class QuestFirstCkearItemRes : public HomeResBase {
public:
    void ContLoad() override;
    void ContInit() override;
    Ptr<GameUiObject> m_UiObject, m_ItemObj;
};
class QuestFirstClearItemWindowForm : public FormBase {
public:
    ENUM(MODE, INIT, BTN_INIT, UPDATE, IDLE);
    QuestFirstClearItemWindowForm() { JobAdd(&QuestFirstClearItemWindowForm::JobExec); }
    void Setup(Ptr<GameUiObject> obj, Ptr<CardItemLayoutForm> cardItem);
    void SetRewardInfo(int32_t kind, int32_t id, int32_t count, const std::string& title = {}) {
        m_RewardKind = kind, m_RewardId = id, m_RewardCount = count, m_Title = title;
    }
    void Destroy() override;
    static std::string RewardText(int32_t kind, int32_t id, int32_t count);
    std::function<void()> MenuClose;

private:
    void JobExec();
    void Fill();
    void Pressed(eUiBtnType type);
    Ptr<GameUiObject> m_UiObj;
    Ptr<CardItemLayoutForm> m_CardObj;
    MODE m_Mode = MODE::INIT;
    int32_t m_RewardKind = -1, m_RewardId = -1, m_RewardCount = -1;
    std::string m_Title;
    BackKey m_BackKey;
};
class MenuQuestFirstClearItem : public MenuBase {
public:
    void ResInsert() override;
    void FormInsert() override;
    void SetRewardInfo(int32_t kind, int32_t id, int32_t count, const std::string& title = {}) {
        m_RewardKind = kind, m_RewardId = id, m_RewardCount = count, m_Title = title;
    }
    std::function<void()> WindowCloseFunc;

private:
    Ptr<QuestFirstCkearItemRes> m_WindowRes;
    Ptr<QuestFirstClearItemWindowForm> m_WindowForm;
    int32_t m_RewardKind = -1, m_RewardId = -1, m_RewardCount = -1;
    std::string m_Title;
};
// Lies over another screen until its owner, told by the callback, takes it away.
class MenuQuestFirstClearItemStack : public MenuStackBase {
public:
    MenuQuestFirstClearItemStack(std::function<void()> close, int32_t kind, int32_t id, int32_t count,
                                 std::string title = {})
        : MenuCloseFunc(std::move(close)),
          m_RewardKind(kind),
          m_RewardId(id),
          m_RewardCount(count),
          m_Title(std::move(title)) {}
    void MenuInsert() override;
    std::function<void()> MenuCloseFunc;
    int32_t m_RewardKind, m_RewardId, m_RewardCount;
    std::string m_Title;  // none: the reward of a first clear
};
// Tells what a story or a chapter has brought.
void TellQuestRewards(std::vector<GameUiDialogMain::sRewardList> rewards, const std::string& title,
                      std::function<void()> read);

// A menu without anything to see.
class MenuQuestTop : public MenuBase {
public:
    ENUM(JOB_MODE, IDLE, FINISH);
    void FormInsert() override { m_JobMode = JOB_MODE::IDLE; }
    void Release();

private:
    JOB_MODE m_JobMode = JOB_MODE::IDLE;
};
