#include "features/ranking/MenuStackRanking.h"

#include "features/profile/MenuPlayerStatusStack.h"
#include "features/raid/NetRaidComs.h"
#include "features/ranking/MenuBaseRanking.h"
#include "features/ranking/NetRankingCache.h"
#include "features/ranking/RankingKinds.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "scenes/SceneHome.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/HomeUtil.h"

using Get = RankingQuery::eGetType;

const MenuStackRankingTypes::sRankingTransitionArgument& MenuStackRanking::Opened() {
    static const Ptr<sRankingTransitionArgument> none = New<sRankingTransitionArgument>();
    auto* argument = As<sRankingTransitionArgument>(SceneHome::NowSceneArgment());
    return argument ? *argument : *none;
}

void MenuStackRanking::ComInsert() {
    constexpr int32_t HISCORE = 1;
    const eRankingType opened = Opened().rankingType;
    const bool guilds = RankingKind::Of(opened).IsGuilds(), over = opened == eRankingType::GVG_WAR_END;
    if (const auto event = RankingQuery::EventKind(opened))
        ComCreate<NetEventCommonGetRewardCom>()->InitializeByNetEventKind(
            static_cast<MenuEventStack::eNetEventKind>(event));
    if (opened == eRankingType::RAID && !NetRaidCache::raidEventList()) ComCreate<NetRaidGetRaidEventListCom>();

    RankingQuery query{.kind = over ? eRankingType::GVG_WAR : opened,
                       .type = guilds && !over ? Get::OWN : Get::TOP,
                       .group = opened == eRankingType::TOWER ? HISCORE : 0};
    ComAdd(query.Com(Late(this, [this](const RankingPagePtr& page) { m_First = page, m_Answered = true; })));
    if (opened != eRankingType::SCOUT_ARENA) return;
    query.type = Get::GUILD_MEMBER;
    ComAdd(query.Com(Late(this, [this](const RankingPagePtr& page) { m_Members = page; })));
}

void MenuStackRanking::MenuInsert() {
    if (HomeUtil::IsErrorPage() || !m_Answered) return;
    CreateHeaderAndBar(*this);
    eRankingType kind = Opened().rankingType;
    // The server has no such event: the header's back button leads home.
    if (RankingQuery::EventKind(kind) && m_First && m_First->StartDt.Year() < 2000)
        m_HeaderBack.Set([] {
            SceneHome::ResetPrevList();
            SceneHome::Transition(SceneHome::SceneTab::SCENE_HOME, {}, true);
        });
    CreatePlayerWindows(*this);
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreateMissing<MenuBaseUiStatusEquip>(*this);
    if (kind == eRankingType::GVG_WAR && m_First && m_First->isEndEvent()) kind = eRankingType::GVG_WAR_END;
    MenuCreate<MenuBaseRanking>()->Setup(RankingKind::Of(kind), m_First, m_Members);
}
