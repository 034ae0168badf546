#include "features/pvp/PvPRankingDeckWindow.h"

#include "data/master/GameParam.h"
#include "data/master/ParamFeature.h"
#include "data/messages/GameMessage.h"
#include "features/pvp/ArenaCardRow.h"
#include "game/UtilGame.h"
#include "ui/GameUiObject.h"

PvPRankingDeckWindowMenuStack::PvPRankingDeckWindowMenuStack(std::span<const int32_t> charaIds) {
    for (int32_t id : charaIds) m_UserCharaList.emplace_back().mCharaId = id;
}
Ptr<HomeWindowForm> PvPRankingDeckWindowMenuStack::CreateForm() {
    return New<PvPRankingDeckWindowForm>(m_UserCharaList);
}

PvPRankingDeckWindowForm::PvPRankingDeckWindowForm(std::vector<UserCharaList> members)
    : HomeWindowForm({"m_pvp_rank/root_m_pvp_rank_deck_win", "m_pvp_rog_win/sub_m_pvp_deck"}),
      m_CharaList(std::move(members)) {}
PvPRankingDeckWindowForm::~PvPRankingDeckWindowForm() = default;

void PvPRankingDeckWindowForm::Fill() {
    const int32_t leader = m_CharaList.empty() ? 0 : m_CharaList[0].mCharaId;
    if (leader >= 1) {
        auto* boss = GameParam::GetPvPBossCharaFromCharaIdOrNull(leader);
        for (auto [text, words] : {std::pair{0, ComMes(common_CWinCommonHdText01)},
                                   {1, std::string()},
                                   {2, std::string()},
                                   {3, boss ? boss->GetSkillContentText() : ComMes(common_PvPOpDeckBossSkill)}})
            Window().SetText(text, words);
    }
    m_Cards = New<ArenaCardRow>(eArena::PVP);
}
bool PvPRankingDeckWindowForm::IsFilled() const { return m_Cards->IsReady(); }
void PvPRankingDeckWindowForm::FillList() {
    m_Cards->PutInto(Part(1));
    m_Cards->SetStatusOnPress();
    m_Cards->ShowOthers(m_CharaList);
    Part(1).SetActive(true);
    Window().SetAddLayout("sub_m_pvp_deck", &Part(1));
}
void PvPRankingDeckWindowForm::ContRelease() {
    UtilGame::SafeRelease(m_Cards);
    HomeWindowForm::ContRelease();
}
