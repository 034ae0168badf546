#pragma once
#include "features/pvp/ArenaCardRow.h"
#include "ui/home/HomeFormBase.h"
#include "ui/home/HomeResBase.h"

class EventUiSpine;
class UiDLTexture;

// What the results of fights in both arenas have in common: the logo, the leader who cheers or grieves, and both decks.
class ArenaResultRes : public HomeResBase {
public:
    ENUM(ePart, BG, TITLE, QUEST, HEAD, LOGO, DECK, LIST, FOOT, OWN, OTHER, NUM);
    ArenaResultRes();
    ~ArenaResultRes() override;
    void Setup(eArena arena, bool win, int32_t leaderModel);
    void ContLoad() override;
    bool IsResReady() override;
    void Destroy() override;
    GameUiObject& Ui(ePart part) const { return *m_UiObjects[part]; }

    eArena m_Arena = eArena::PVP;
    bool m_Win = false;
    int32_t m_LeaderModel = 0;
    std::array<Ptr<GameUiObject>, ePart::NUM> m_UiObjects;
    std::array<Ptr<ArenaCardRow>, 2> m_Cards;  // the player's, the opponent's
    Ptr<EventUiSpine> m_UiSpine;
    Ptr<UiDLTexture> m_BgTexture;
};

class ArenaResultForm : public HomeForm<ArenaResultRes> {
public:
    void SetActive(bool active) override;
    void ContInitStart() override;
    std::function<void()> OnClickNext;
    bool IsShown() const { return m_Shown; }
    void ShowOutcome();
    bool IsLogoEnd() const { return !Ui(Part::LOGO).ChkInOutAnimPlayingAll(); }

    // A number that stands out; 0 does not.
    static std::string GetHiligth(const std::string& text);
    static std::string GetAutoHiligth(int32_t number);

protected:
    using Part = ArenaResultRes::ePart;
    virtual void Fill() = 0;
    GameUiObject& Ui(Part part) const { return m_Res->Ui(part); }
    void ShowOwn(const std::string& name, std::span<const int64_t> ids);
    void ShowOpponent(const PvpOpList& opponent, const CorpsUserCharacterList& corps);

private:
    bool m_Shown = false;
};
