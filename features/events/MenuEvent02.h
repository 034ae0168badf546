#pragma once
#include "features/events/MenuEventQuestList.h"
#include "framework/screen/MenuStackBase.h"

class HomeWindowRes;

// The layouts of an event's plain screen: its quests on the left, what it is about and where it leads on the right.
class EventLayoutRes : public EventLayoutResBase {
public:
    EventLayoutRes();
    GameUiObject& Main() const { return (*this)[0]; }
};

// The bar of a folder; a touch opens or closes it.
class EventListTitleForm : public FormBase {
public:
    using Folder = std::shared_ptr<MenuQuest2Types::sUserQuestFolderList>;
    ENUM(eOrb, OPEN, CLEAR, COMP, WON);  // of a fight: its picture's number
    void Setup(Ptr<GameUiObject> bar, Folder folder);
    void OpenState(bool open);
    void Show();
    void SetActive(bool active) override;
    bool OpenFlg() const { return m_OpenFlg; }
    const Folder& GetFolder() const { return m_FolderData; }
    GameUiObject* UiObject() const { return m_UiObj; }
    // As many as the folder has fights, in the order in which they open.
    static std::vector<eOrb> Orbs(const MenuQuest2Types::sUserQuestFolderList& folder);
    std::function<void()> FolderUpdate;

private:
    Ptr<GameUiObject> m_UiObj;
    Folder m_FolderData;
    bool m_OpenFlg = false;
};

// An event with any number of folders on one plain screen. No kind of event leads here yet.
class MenuEvent02 : public MenuEventQuestList {
public:
    explicit MenuEvent02(int32_t eventType);
    ~MenuEvent02() override;
    void ResInsert() override;
    void FormInsert() override;

private:
    bool IsFormReady() const override { return m_FormFg; }
    void ShowGuide() override;
    void Retry(const Quest& quest) override { m_Road->Fetch(quest->userQuestId); }
    void SelectQuest(const Quest& quest) override;
    void UpdateRankingText() override {}
    std::vector<Quest> Quests() const override;
    bool HasFolders() const;  // else all quests are listed at once

    void ShowEvent();
    void ListQuests();
    void OpenFolder(size_t folder);
    void Pressed(eUiBtnType type);
    void AskForItem(const Quest& quest);
    void AskUnlock(const Quest& quest);
    void Scratch(bool gold);

    const int32_t m_Type;
    Ptr<EventLayoutRes> m_EventLayoutRes;
    Ptr<HomeWindowRes> m_EventListTitleRes;
    std::vector<Ptr<EventListTitleForm>> m_EventTitleForm;
    bool m_FormFg = false;
};

class MenuEvent02Stack : public MenuStackBase {
public:
    explicit MenuEvent02Stack(int32_t eventType) : m_Type(eventType) {}
    void MenuInsert() override;

private:
    const int32_t m_Type;
};
