#pragma once
#include "features/guild/members/GuildUserList.h"

// Players without a guild, whom the leaders of one can make an offer, and the offers that wait for an answer.
class MenuGuildUserList : public GuildUserList {
public:
    static constexpr int32_t SCOUT_MAX_NUM = GuildData::SCOUT_MAX_NUM;
    explicit MenuGuildUserList(eMenuState state = eMenuState::SCOUT) : GuildUserList(state) {}
    void ComInsert() override;
    void FormInsert() override;

    void SetGuildAcceptDataListAndUpdate(const ReplyList<GuildMemberList>& players);  // found by a search

protected:
    bool IsLoaded() const override { return m_Found && m_Sent; }
    const Rows& Listed() const override { return m_MenuState == eMenuState::SCOUT ? *m_Found : *m_Sent; }
    std::string NoPanelText() const override;
    std::string PanelNumText() const override;
    eCanApprovalType CanApproval(const Row& row) const override;
    void Act(eUserPanelBtn button, const Row& row) override;
    void Search(eUiBtnType button) override;
    void ShowFrame() override;

private:
    bool IsFull() const { return std::ssize(*m_Sent) >= SCOUT_MAX_NUM; }
    void SetSent(const ReplyList<GuildEntryList>& offers);
    void Sent();
    template <class Then>
    void AskMessage(const std::string& title, Then then);
    void GuildScout(int64_t userId, const std::string& name);
    void GuildScoutMulti();
    void GuildScoutCancel(const Row& row);
    void UpDateGuildScoutList(const NetGuildApplyScout::DecodeData& reply, int64_t userId);
    void SearchRandom();
    std::optional<Rows> m_Found, m_Sent;
};
