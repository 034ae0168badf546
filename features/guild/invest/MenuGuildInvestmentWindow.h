#pragma once
#include "features/guild/GuildScreen.h"

class GuildListLayoutRes;

// What the ranks of a guild grant, added up by kind.
struct GuildEffects {
    ENUM(eEffectType, NONE, HP, ATK, DEF, GVG_PT, EXP, KIZUNA_PT, ORDER, GUILD_PT, GVG_PT_DOWN_1, GVG_PT_DOWN_2,
         GVG_PT_DOWN_3);
    struct sPanelData {
        int32_t effectType = 0, effectValue = 0;
        bool effectOnFlg = false;
    };
    static std::vector<sPanelData> Of(int32_t guildRank);
    static int32_t OrdersBetween(int32_t before, int32_t after);  // orders that the ranks after `before` grant
    static void Show(GameUiObject& panel, const sPanelData& effect);
};

// The gauge of the rewards for investing: points run over into the next one.
struct GuildSupportGauge {
    int32_t points = 0, size = 0, carried = 0;
    // Adds them; where it was filled to, from 0 to 1. At 1 its reward shows, and it goes on with what was carried, a few
    // times at most.
    float Add(int32_t value);
    float Rate() const { return size > 0 ? static_cast<float>(points) / static_cast<float>(size) : 0; }
};

// Members give points, which bring the guild to its next rank and fill the gauge of its rewards.
class MenuGuildInvestmentWindow : public GuildWindow {
public:
    ENUM(eStep, IDLE, TOUCHED, LEVER, EXP_GAUGE, SEND, LV_UP, MONEY, REWARD_GAUGE, REWARD_SHOW, REWARDS);
    MenuGuildInvestmentWindow() : GuildWindow("root_m_guild_inv") {}
    void ResInsert() override;
    void ContRelease() override;

protected:
    void InitLayout() override;
    void ContWindow() override;
    void Pressed(eUiBtnType type) override;
    bool CanClose() override { return m_Step <= eStep::LEVER; }

private:
    const int32_t* NextRank();  // its row in the table
    int32_t NextRankPoint();  // the guild's points at its next rank
    int32_t Most();           // that can be given at once
    void SetPoint(int32_t point);
    void ShowAll();
    void ShowTexts();
    void ShowSupport();
    void ShowEffects();
    void RunExpGauge(int32_t added);
    void SetGauge(const char* layer, float from, float to);
    void RunGauge(const char* layer, float from, float to);
    bool Moves(const char* layer);
    void Invest();
    void Invested(const NetGuildSetRankUp::DecodeData& reply);
    void TellMoney();
    void FillSupport(int32_t points);
    void TellRewards();
    void Rest();

    Ptr<GuildListLayoutRes> m_Panels;
    eStep m_Step = eStep::IDLE;
    bool m_Filled = false;
    int32_t m_InvPoint = 0, m_HavePoint = 0, m_Sent = 0;
    int64_t m_BeforeMoney = 0;
    GuildSupportGauge m_Support;
    ReplyList<RewardList> m_SupportRewardList;
};
class MenuGuildInvestmentWindowStack : public GuildScreenStack<MenuGuildInvestmentWindow> {
public:
    using GuildScreenStack::GuildScreenStack;
};
