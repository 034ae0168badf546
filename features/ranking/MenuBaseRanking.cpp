#include "features/ranking/MenuBaseRanking.h"

#include "assets/GameSound.h"
#include "data/messages/GameMessage.h"
#include "features/raid/UtilRaid.h"
#include "features/ranking/MenuStackRanking.h"
#include "features/ranking/RankingForm.h"
#include "scenes/SceneHome.h"
#include "ui/Ask.h"

using Kind = RankingKind::eRankingType;

void MenuBaseRanking::Setup(const RankingKind& kind, RankingPagePtr first, RankingPagePtr members) {
    m_Kind = &kind, m_First = std::move(first), m_Members = std::move(members);
}

void MenuBaseRanking::ResInsert() {
    MenuHomeBase::ResInsert();
    if (!m_First) return;
    m_RankingRes = ResCreate<RankingRes>();
    m_RankingRes->SetKind(*m_Kind);
}

void MenuBaseRanking::FormInsert() {
    auto* header = HomeResource::Instance();
    header->SetSubLayoutMode(m_Kind->header);
    if (!m_First) return;
    m_RankingForm = FormCreate<RankingForm>();
    m_RankingForm->SetResBase(m_RankingRes);
    m_RankingForm->Setup(*m_Kind, m_First, m_Members);
    header->PushBackHomeEvent = Late(m_RankingForm.Get(), &RankingForm::Leave);
    PlayBgm();
}

void MenuBaseRanking::ContMain() {
    if (m_Shown || (m_First && (!m_RankingForm || !m_RankingForm->InitForm()))) return;
    if (m_BaseMode != BASEMODE::MENU_IDLE || !SceneHome::IsSeen() || SceneHome::IsTransition()) return;
    m_Shown = true;
    if (!m_First)
        Ask({.text = ComMes(common_TournamentOver), .buttons = eAsk::OK}, this, &MenuBaseRanking::LeaveForGuild);
}
void MenuBaseRanking::LeaveForGuild(eUiBtnType) { SceneHome::Transition(SceneHome::SceneTab::SCENE_GUILD, {}, true); }

void MenuBaseRanking::PlayBgm() const {
    auto* sound = GameSound::Instance();
    if (const std::string& music = MenuStackRanking::Opened().music; !music.empty()) return sound->PlayBgm(music);
    switch (m_Kind->type) {
        case Kind::GVG:
            return sound->PlayBgm(eBgm::CONF_TOP);
        case Kind::GVG_WAR:
        case Kind::GVG_WAR_END:
            return sound->PlayBgm(eBgm::GVG_WAR_WAIT_TOP);
        case Kind::RAID:
            return UtilRaid::PlayRaidBgm();
        case Kind::SCRATCH:
            return sound->PlayBgm(eBgm::EVENT_SCRATCH_TOP);
        case Kind::CIRCLING:
            return sound->PlayBgm(eBgm::EVENT_CIRCLING_TOP);
        case Kind::LEVEL_UP:
            return sound->PlayBgm(eBgm::EVENT_LVUP_TOP);
        default:
            return sound->PlayBgm(eBgm::RAID_TOP);
    }
}

void MenuBaseGvGRanking::SetGvGRankingMy(RankingPagePtr own) {
    Setup(RankingKind::OfGuildClasses(), std::move(own), {});
}
