#pragma once
#include "features/pvp/ArenaCardRow.h"
#include "features/ranking/RankingRows.h"
#include "net/AskServer.h"
#include "net/CommandCom.h"
#include "net/commands/Pvp.h"
#include "net/commands/ScoutArena.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeWindow.h"

// What others did to the player's defence, in either arena.
struct ArenaLog {
    static constexpr int32_t WIN = 2;  // in the scout arena and above
    DateTime interceptTime;
    int32_t seasonNum = 0, points = 0, battleResult = 0;
    CorpsUserCharacterList corpList, opCorpList;
    std::vector<int32_t> hpRateList, opHpRateList;  // in percent; a member without one counts as beaten
    std::string corpName, opUserName;
    int32_t opPoints = 0, opRank = 0;
};
struct ArenaLogPage {
    static ArenaLogPage Of(const NetPvpGetDefenseLog::DecodeData& reply);
    static ArenaLogPage Of(const NetScoutArenaGetDefenseLog::DecodeData& reply);
    std::vector<ArenaLog> logs;
    std::vector<RankingRow> rows;  // the logs between the ways to other pages
};

class InterceptLogWindowForm : public HomeWindowForm {
public:
    InterceptLogWindowForm(eArena arena, ArenaLogPage page);
    void SetPage(ArenaLogPage page);
    std::function<void(int32_t number)> PageChange;

protected:
    void Fill() override;
    void FillList() override { Cont(); }
    void Cont() override;

private:
    void MakeCells();
    const eArena m_Arena;
    std::shared_ptr<const ArenaLogPage> m_LogData;
    Ref<UiScrollList> m_ScrollList;
    bool m_Filled = false;
};

class InterceptLogWindowCell : public UiScrollList::CellBase {
public:
    struct Page {
        std::shared_ptr<const ArenaLogPage> data;
        eArena arena;
        Ref<InterceptLogWindowForm> window;
        std::shared_ptr<size_t> count;  // cells made so far
    };
    ~InterceptLogWindowCell() override;
    void Create(const ScrollValue& option) override;
    bool IsReady() override;
    void Release() override;
    Vec2 GetSize() override;
    void ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) override;
    void Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) override;
    void Hide() override;

private:
    enum { OWN, OTHER };
    bool IsLog() const { return m_Row.type == RankingRow::eType::ENTRY; }
    bool HasDate() const;  // the first of its day
    std::string Name(const char* part) const;
    void ShowLog(const ArenaLog& log);
    void ShowMembers(int32_t side, const CorpsUserCharacterList& corps, const std::vector<int32_t>& hpRates);

    Page m_Page;
    RankingRow m_Row;
    Ptr<GameUiObject> m_UiDateObject;
    std::array<Ptr<GameUiObject>, 2> m_UiDeckObjectArray;
    std::array<Ptr<ArenaCardRow>, 2> m_Cards;
};

template <class C, eArena arena>
class ArenaLogWindowStack : public HomeWindowStack {
public:
    void ComInsert() override {
        auto com = ComCreate<CommandCom<C>>();
        com->m_Keys = {.number = 1};
        com->onSucceeded =
            Late(this, [this](const typename C::DecodeData& reply) { m_Page = ArenaLogPage::Of(reply); });
    }

protected:
    Ptr<HomeWindowForm> CreateForm() override {
        auto form = New<InterceptLogWindowForm>(arena, std::move(m_Page));
        form->PageChange = Late(form.Get(), [form = form.Get()](int32_t number) {
            AskServer<C>({.number = number}, form,
                         [form](const typename C::DecodeData& reply) { form->SetPage(ArenaLogPage::Of(reply)); });
        });
        return form;
    }

private:
    ArenaLogPage m_Page;
};
using InterceptLogWindowMenuStack = ArenaLogWindowStack<NetPvpGetDefenseLog, eArena::PVP>;
using ScoutArenaInterceptLogWindowMenuStack = ArenaLogWindowStack<NetScoutArenaGetDefenseLog, eArena::SCOUT>;
