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
#include "features/deck/MenuDeckEditStack.h"
#include "features/events/ImageName.h"
#include "features/events/LatePicture.h"
#include "features/events/UtilEvent.h"
#include "features/home/OpenWindow.h"
#include "features/raid/NetRaidComs.h"
#include "features/raid/RaidLogs.h"
#include "features/raid/RaidRelief.h"
#include "features/raid/UtilRaid.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiLoadingMain.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Form = RaidSallyConfirmationForm;

namespace {
RaidCorpsData& Corps() {
    auto& decks = GameUser::RaidCorps().m_CorpsList;
    return decks[std::clamp<size_t>(GameUser::m_SelectRaidCorpsNo, 0, decks.size() - 1)];
}
}  // namespace

Form::RaidSallyConfirmationForm(ShowBelow showBelow)
    : HomeWindowForm({"m_raid/root_m_raid_sortie_pop_cc"}),
      m_Boss(NetRaidCache::IdOf(*NetRaidCache::Instance()->raidBossList())),
      m_ShowBelow(std::move(showBelow)) {
    for (auto& card : m_Cards) (card = New<CardILayout>())->SetLayout();
    m_Picture = New<LatePicture>();
}
void Form::ContRelease() {
    for (auto& card : m_Cards)
        if (auto released = std::exchange(card, nullptr)) released->ReleaseLayout();
    HomeWindowForm::ContRelease();
}
const RaidBossList* Form::Boss() const { return NetRaidCache::Instance()->Find(m_Boss); }

void Form::Fill() {
    auto& window = Window();
    window.SetText(1, ComMes(1831));
    window.SetText(9, "Lv.");
    window.SetText(21, ComMes(1907));
    for (auto [button, text] : {std::pair{Btn::Btn01, 228}, {Btn::Btn04, 229}, {Btn::Btn05, 230}})
        window.SetBtnText(button, UiMes(text));
    for (size_t i = 0; i < m_Cards.size(); ++i) {
        window.SetAddLayout("m_raid_unit_0" + ToText(static_cast<int32_t>(i)), m_Cards[i]->RootLayout());
        m_Cards[i]->SetTouchCharaStatusOpen(true);
    }
    Renew();
    RenewCorps();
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
    window.SetText(20, !fought && !asked ? ComMes(1857) : fought && asked ? ComMes(1858) : "");
    window.SetButtonForceOff(Btn::Btn01, fought && !asked);
}

void Form::RenewCorps() {
    auto& window = Window();
    const RaidCorpsData& corps = Corps();
    const int32_t cost = corps.GetTotalCost(), bonus = corps.GetTotalDropUpRate();
    window.SetText(4, bonus > 0 ? ComMes(1854, {bonus}) : "");
    window.SetText(11, corps.m_CorpsName);
    window.SetText(12, UtilGame::GetNumberMsgComma(corps.GetTotalBattlePower()));
    window.SetText(13, "");
    window.SetText(19, cost < 1 ? "" : ToText(cost));
    bool first = true;
    for (int32_t i = 0; i < 5; ++i) {
        auto* unit = corps.GetOwnerChara(i);
        window.SetText(14 + i, unit ? ToText(unit->POwnerChara()->GetCharaCost()) : "");
        unit ? m_Cards[i]->SetUnitDbid(corps.m_CharaDbId[i]) : m_Cards[i]->NoSetUnit(false);
        if (unit && std::exchange(first, false)) window.SetText(13, unit->GetLeaderAbilityContentTextCut(25));
    }
    window.SetButtonForceOff(Btn::Btn03, corps.isSallyEnable());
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
    const auto& cost = cache->m_Stamina;
    UtilRaid::ShowCost(window, 2, "sw_anim_m_raid_bar5_gauge_bar");
    window.SetText(3, cost.next == DateTime() ? "" : cache->eventCostRecoverRestTimeStr());
    window.SetText(6, UtilEvent::GetRestTimeStr(boss->questEndDt, "0:00"));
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

void Form::TurnCorps(int32_t by) {
    const auto count = static_cast<int32_t>(GameUser::RaidCorps().m_CorpsList.size());
    GameUser::m_SelectRaidCorpsNo = (GameUser::m_SelectRaidCorpsNo + by + count) % count;
    RenewCorps();
}

void Form::Sally() {
    const auto* boss = Boss();
    if (!boss) return;
    if (NetRaidCache::Instance()->m_Stamina.now < Corps().GetTotalCost()) return RecoverCost();
    SetActive(false);
    GameBattle::SetParamBeforeRaidBattle2(*boss, GameUser::m_SelectRaidCorpsNo);
    SceneHome::Transition(SceneHome::SceneTab::BATTLE_SCENE);
}

void Form::RecoverCost() { UtilRaid::OpenRecovery(Corps().GetTotalCost(), Late(this, &Form::Recovered)); }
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

// --- The corps screen takes the place of all below it

void Form::EditCorps() {
    SetActive(false);
    UtilRaid::Covered(Late(this, [this] {
        Window().SetActive(false);
        m_ShowBelow(false);
        SceneHome::SetNowSceneArgment({});
        MenuMan::MenuStackPush(
            New<MenuDeckEditStack>([](MenuDeckEdit2* menu) { menu->SetEditType(DeckEditTypes::DeckEditType::RAID); }));
        if (auto* header = HomeResource::Instance()) header->PushBackUniqueEvent = Late(this, &Form::CorpsEdited);
    }));
}
void Form::CorpsEdited() {
    UtilRaid::Covered(Late(this, [this] {
        if (auto stack = MenuMan::FindStackType<MenuDeckEditStack>()) MenuMan::MenuStackPop(stack);
        Window().SetActive(true);
        SetActive(true);
        m_ShowBelow(true);
        RenewCorps();
        UtilRaid::PlayRaidBgm();
        if (auto* header = HomeResource::Instance()) header->SetSubLayoutMode(HomeResource::eModeType::RAID);
        GameUiLoadingMain::Instance()->SetLoadingFinish();
    }));
}
