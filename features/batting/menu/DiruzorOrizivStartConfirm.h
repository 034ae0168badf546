#pragma once
#include "features/batting/menu/DiruzorOrizivScreen.h"
#include "net/CommandCom.h"
#include "presentation/RewardCard.h"
#include "ui/home/HomeWindow.h"

// The tickets with which a course can be challenged; the first kind that suffices is taken.
struct DiruzorOrizivTicketInfo {
    struct ItemInfo {
        int32_t item_id, use_num, have_num;
        std::string item_name;
    };
    explicit DiruzorOrizivTicketInfo(int32_t battingId);
    int32_t GetUseItemIdx() const;  // -1: none
    const ItemInfo* Shown() const;  // the one to be spent, else the first; none without tickets
    std::vector<ItemInfo> m_ItemInfoList;

private:
    void AddUseItemInfo(int32_t itemId, int32_t useNum);
};

// A window of the batting centre, with cards in its places.
class DiruzorOrizivWindowForm : public HomeWindowForm {
public:
    using HomeWindowForm::HomeWindowForm;
    void ContRelease() override;

protected:
    bool IsFilled() const override;
    void FillList() override;
    void AddCard(const std::string& place, int32_t kind, int32_t value);
    void SetCourse(int32_t text);  // the one that is played: its name, and a label in its colour

private:
    struct Shown {
        std::string place;
        int32_t kind, value;
    };
    std::vector<RewardCard> m_CardItemBuf;
    std::vector<Shown> m_Shown;
};

// Takes the ticket for a challenge, after asking whether it may, and tells whether the game begins. When the event has
// ended it leads home instead.
class DiruzorOrizivStartConfirmMenuStack : public MenuStackBase {
public:
    using OnExit = std::function<void(bool start)>;
    DiruzorOrizivStartConfirmMenuStack(int32_t battingId, OnExit onExit, bool asks = true)
        : m_BattingId(battingId), m_Asks(asks), m_OnExit(std::move(onExit)) {}
    void MenuInsert() override;

private:
    const int32_t m_BattingId;
    const bool m_Asks;
    const OnExit m_OnExit;
};

// A chosen course: a challenge for a ticket, or practice. Whoever only closes the window is heard as `false`.
class DiruzorOrizivPracticeStartConfirmMenuStack : public HomeWindowStack {
public:
    using OnExit = DiruzorOrizivStartConfirmMenuStack::OnExit;
    DiruzorOrizivPracticeStartConfirmMenuStack(int32_t batting_id, OnExit on_exit)
        : m_BattingId(batting_id), m_OnExit(std::move(on_exit)) {}

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    const int32_t m_BattingId;
    const OnExit m_OnExit;
};

// What each course brings when it is cleared.
class DiruzorOrizivRewardListMenuStack : public HomeWindowStack {
protected:
    Ptr<HomeWindowForm> CreateForm() override;
};
