#pragma once
#include "features/guild/members/GuildUserList.h"
#include "framework/util/OfPlayer.h"

// Who wants to join the player's guild, for its leaders, and which guilds want him.
class MenuGuildApplicationApproval : public GuildUserList {
public:
    MenuGuildApplicationApproval();
    void ComInsert() override;
    void ContMain() override;

protected:
    bool IsLoaded() const override { return m_Scouts && (m_Applications || !m_IsLeader); }
    const Rows& Listed() const override { return IsGuild() ? *m_Applications : *m_Scouts; }
    std::string NoPanelText() const override;
    eCanApprovalType CanApproval(const Row& row) const override;
    void Act(eUserPanelBtn button, const Row& row) override;
    void ShowFrame() override;

private:
    bool IsGuild() const { return m_MenuState == eMenuState::GUILD_APPROVAL; }
    bool RefusedByGuild();
    void AskApplication(const Row& row, bool accept);
    void AskScout(const Row& row, bool accept);
    void SendApplication(int64_t applyId, bool accept);
    void ReadGuild();
    void SendScout(int64_t applyId, bool accept);
    void Drop(int64_t applyId);
    const bool m_IsLeader;
    std::optional<Rows> m_Applications, m_Scouts;
};

class MenuGuildApplicationApprovalStack : public GuildScreenStack<MenuGuildApplicationApproval> {
public:
    ENUM(ApplyListType, NONE, GUILD, SCOUT);
    explicit MenuGuildApplicationApprovalStack(GuildScreen* host) : GuildScreenStack(host) {
        UpDataApplyList(ApplyListType::NONE, {});
    }
    // What another screen has answered meanwhile.
    static void UpDataApplyList(ApplyListType type, std::vector<int64_t> applyIds) {
        m_UpDateType = type, m_applyId = std::move(applyIds);
    }
    static inline OfPlayer<ApplyListType> m_UpDateType = ApplyListType::NONE;
    static inline OfPlayer<std::vector<int64_t>> m_applyId;
};
