#include "features/raid/RaidSallyConfirmation.h"

#include "battle/GameBattle.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerRaidCorps.h"
#include "engine/base/Number.h"
#include "features/events/ImageName.h"
#include "features/events/UtilEvent.h"
#include "features/raid/NetRaidComs.h"
#include "features/raid/RaidLogs.h"
#include "features/raid/RaidRelief.h"
#include "features/raid/UtilRaid.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"
#include "ui/home/LatePicture.h"
#include "ui/home/OpenWindow.h"

using Btn = eUiBtnType_;
using Form = RaidSallyConfirmationForm;

namespace {
RaidCorpsData& RaidCorps() {
    auto& decks = GameUser::RaidCorps().m_CorpsList;
    return decks[std::clamp<size_t>(GameUser::m_SelectRaidCorpsNo, 0, decks.size() - 1)];
}
}  // namespace

Form::RaidSallyConfirmationForm()
    : SallyWindowForm({.layout = "m_raid/root_m_raid_sortie_pop_cc",
                       .place = "m_raid_unit_",
                       .type = DeckEditType::RAID,
                       .name = 11,
                       .power = 12,
                       .leader = 13,
                       .costs = 14,
                       .starts = {Btn::Btn03}}),
      m_Boss(NetRaidCache::IdOf(*NetRaidCache::Instance()->raidBossList())),
      m_Picture(New<LatePicture>()) {}
const RaidBossList* Form::Boss() const { return NetRaidCache::Instance()->Find(m_Boss); }

void Form::Fill() {
    auto& window = Window();
    window.SetText(1, ComMes(common_RaidTop_EventCost));
    window.SetText(9, "Lv.");
    window.SetText(21, ComMes(common_RaidSortiePopTitle));
    for (auto [button, text] : {std::pair{Btn::Btn01, 228}, {Btn::Btn04, 229}, {Btn::Btn05, 230}})
        window.SetBtnText(button, UiMes(text));
    SallyWindowForm::Fill();
    window.SetLayerAnime("sw_set_m_raid_unit_anim_m_raid_arrow", "logo_act", "loen_act", true);
    Renew();
    Cont();
}

// --- What it shows

void Form::Renew() {
    auto& window = Window();
    const auto* boss = Boss();
    if (!boss) return;
    UtilRaid::Boss::SetHp(&window, 5, "sw_anim_m_raid_bar4_gauge_bar", *boss);
    window.SetText(7, boss->findUserName);
    UtilRaid::Boss::SetTextureSlice_FindUser(&window, boss->findUserId);
    UtilRaid::SetBobticketItemIcon(&window, "res_item_0000", boss->findType != 0);
    window.SetImageDisp("img_m_raid_bobeff", boss->findType != 0);
    UtilRaid::Boss::SetText_ReliefCount(&window, 8, boss->rescueCount, "img_txt_m_raid_helper_sortie");
    window.SetText(10, boss->bossLevel);
    const auto* enemy = GameParam::GetEnemyFromDataIdOrNull(boss->imageId);
    window.SetTextureSlice("img_c_parts_ico_style_00",
                           UtilEvent::GetAttrTextureName_Small(enemy ? enemy->GetParam(ParamChara::TYPE) : 0));
    window.SetLayerDisp("sw_anim_m_raid_inbattle", boss->entryFlg != 0);
    m_Picture->Show(&window, "res_mtrl_raid_boss_l_0000", ImageNameExtension::BossTexName_Sally(*boss));

    const bool fought = boss->entryFlg > 0, asked = boss->rescueType != 0;
    window.SetText(20, !fought && !asked ? ComMes(common_RaidReleifMenu_NotEntry)
                       : fought && asked ? ComMes(common_RaidReleifMenu_AlreadyRelief)
                                         : "");
    window.SetButtonForceOff(Btn::Btn01, fought && !asked);
}

void Form::RenewCorps() {
    SallyWindowForm::RenewCorps();
    const RaidCorpsData& corps = RaidCorps();
    const int32_t cost = corps.GetTotalCost(), bonus = corps.GetTotalDropUpRate();
    Window().SetText(4, bonus > 0 ? ComMes(common_RaidSallyConfirmation_PointIncrease, {bonus}) : "");
    Window().SetText(19, cost < 1 ? "" : ToText(cost));
}

void Form::Cont() {
    auto* cache = NetRaidCache::Instance();
    const auto* boss = Boss();
    // After a break the event has been asked for anew, and another boss is the first.
    if (!boss) return Close();
    if (cache->raidBossList() != boss) {
        cache->Select(m_Boss);
        Renew();
    }
    auto& window = Window();
    UtilRaid::ShowCost(window, 2, "sw_anim_m_raid_bar5_gauge_bar");
    window.SetText(3, cache->eventCostRecoverRestTimeStr());
    window.SetText(6, DateTimeExtension::GetRestTimeString(boss->questEndDt, TimeSpan(), false));
}

// --- What the player does

void Form::PushBtn(eUiBtnType type) {
    switch (type) {
        case Btn::Btn01:
            return AskRelief();
        case Btn::Btn02:
            return RecoverCost();
        case Btn::Btn03:
            return Sally();
        case Btn::Btn04:
            return AskRaid<NetRaidGetRaidBattleLog>({m_Boss.userRaidDtlId, m_Boss.findUserId}, this, &Form::OpenLog);
        case Btn::Btn05:
            return EditCorps();
        case Btn::Btn06:
            return TurnCorps(-1);
        case Btn::Btn07:
            return TurnCorps(1);
        default:
            break;
    }
}

void Form::Sally() {
    const auto* boss = Boss();
    if (!boss) return;
    if (NetRaidCache::Instance()->m_Stamina.now < RaidCorps().GetTotalCost()) return RecoverCost();
    SetActive(false);
    GameBattle::SetParamBeforeRaidBattle2(*boss, GameUser::m_SelectRaidCorpsNo);
    SceneHome::Transition(SceneHome::SceneTab::BATTLE_SCENE);
}

void Form::RecoverCost() { UtilRaid::OpenRecovery(RaidCorps().GetTotalCost(), Late(this, &Form::Recovered)); }
void Form::Recovered() {
    NetRaidCache::Instance()->Select(m_Boss);
    Renew();
    if (Changed) Changed();
}

void Form::AskRelief() {
    OpenWindow<RaidReliefForm>(m_Boss)->Gone = Late(this, [this] {
        Renew();
        if (Changed) Changed();
    });
}
void Form::OpenLog(bool success) {
    if (success) OpenWindow<RaidBattleLogForm>();
}
