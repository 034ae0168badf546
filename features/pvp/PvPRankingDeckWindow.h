#pragma once
#include "data/Records.h"
#include "ui/home/HomeWindow.h"

class ArenaCardRow;

// Somebody's deck in the arena, and what its first character does to those who attack him.
class PvPRankingDeckWindowForm : public HomeWindowForm {
public:
    explicit PvPRankingDeckWindowForm(std::vector<UserCharaList> members);
    ~PvPRankingDeckWindowForm() override;
    void ContRelease() override;

protected:
    void Fill() override;
    bool IsFilled() const override;
    void FillList() override;

private:
    const std::vector<UserCharaList> m_CharaList;
    Ptr<ArenaCardRow> m_Cards;
};

class PvPRankingDeckWindowMenuStack : public HomeWindowStack {
public:
    explicit PvPRankingDeckWindowMenuStack(std::vector<UserCharaList> members) : m_UserCharaList(std::move(members)) {}
    // Of players of whom only their characters are known.
    explicit PvPRankingDeckWindowMenuStack(std::span<const int32_t> charaIds);

protected:
    Ptr<HomeWindowForm> CreateForm() override;

private:
    std::vector<UserCharaList> m_UserCharaList;
};
