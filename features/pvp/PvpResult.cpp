#include "features/pvp/PvpResult.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "assets/LayoutCache.h"
#include "battle/GameBattle.h"
#include "battle/core/BtlCalcDefine.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamFeature.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "engine/canvas/CanvasText.h"
#include "features/pvp/PvPMgr.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "ui/GameUiObject.h"

using Bonus = BtlCalcDefine::ePvpBonusType;

namespace {
constexpr const char* NONE = "‐";
PvPMgr& Arena() { return *PvPMgr::Instance(); }
const PvPBattleDataClass* Battle() { return GameBattle::PvPBattleData.get(); }
const PvPBattleResultDataClass* Fight() { return GameBattle::PvPBattleResultData.get(); }
bool IsTest() { return Battle()->isAIMode; }
// Opened without a fight behind it there is nothing to tell.
bool HasResult() {
    return Battle() && Fight() && (IsTest() ? Battle()->aiBtlData.has_value() : Battle()->data && Fight()->data);
}
}  // namespace

void PvpResultStack::MenuInsert() { MenuCreate<PvpResultMenu>(); }

// --- Bonuses

int32_t PvpResultMenu::GetBonusRate(int32_t type, const ReplyList<PvpAtkBonusList>& bonusList) {
    auto found = std::ranges::find(bonusList, type, &PvpAtkBonusList::type);
    return found == bonusList.end() ? 0 : found->bonusValue;
}
int32_t PvpResultMenu::GetBonusRate(int32_t type, int32_t chain) {
    const bool attack = type == Bonus::ATK;
    const auto value = [chain](int32_t constant, int64_t times) {
        auto* record = GameParam::GetPvPConst(constant);
        const int32_t digits = record ? record->GetParam(ParamPvPConst::DIGITS_SIZE) : 0;
        return digits == 0
                   ? 0.0f
                   : static_cast<float>(times * record->GetParam(ParamPvPConst::PARAM)) / static_cast<float>(digits);
    };
    const float rate = value(attack ? ePvPConstType::COMBO_RATE_ATK : ePvPConstType::COMBO_RATE_DEF, chain),
                most = value(attack ? ePvPConstType::COMBO_RATE_ATK_MAX : ePvPConstType::COMBO_RATE_DEF_MAX, 1);
    return ToInt(std::min(rate, most) * 100);
}

// --- The opponent's four

void PvpResultDeck::Init() {
    m_UiObject = GameUiObject::Create("Layout/m_pvp_rog_win/sub_m_pvp_deck_list_layout_root",
                                      GameUiObject::eCanvasType::NONE, true, GameUiObject::AnchorPosition::AUTO);
    m_Cards = New<ArenaCardRow>(eArena::PVP);
}
bool PvpResultDeck::IsReady() const { return m_UiObject && m_UiObject->ChkInitLayout() && m_Cards->IsReady(); }
void PvpResultDeck::Set(const PvpOpList& opponent) {
    m_Cards->ShowOthers(opponent.pvpCorps);
    m_Cards->SetRaycastTarget(false);
    m_Cards->PutInto(*m_UiObject);
}
void PvpResultDeck::Destroy() {
    UtilGame::SafeRelease(m_Cards);
    UtilGame::SafeRelease(m_UiObject);
}

// --- The flow

PvpResultMenu::~PvpResultMenu() { GameBattle::PvPBattleResultData = nullptr; }

void PvpResultMenu::ComInsert() {
    if (HasResult() && !IsTest()) Arena().IsRankUp = Fight()->data->pvpLevel < Arena().GetPvpLevel();
}

void PvpResultMenu::ResInsert() {
    if (HasResult()) {
        int32_t leader = Arena().GetLeadeSpineId(PvPMgr::eDeckType::Attack);
        if (IsTest()) {
            const auto& deck = Battle()->aiBtlData->atkCorpList;
            auto* card = deck.empty() ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(deck[0]);
            auto* master = card ? card->POwnerChara()->GetMasterParam() : nullptr;
            leader = master ? master->GetSpineNo() : 0;
        }
        m_Res = ResCreate<ArenaResultRes>();
        m_Res->Setup(eArena::PVP, Fight()->result == eBattleResult::WIN, leader);
    }
    MenuHomeBase::ResInsert();
}

void PvpResultMenu::FormInsert() {
    if (!m_Res) return;
    m_Form = FormCreate<PvpResultForm>();
    m_Form->SetResBase(m_Res);
    m_Form->OnClickNext = Late(this, &PvpResultMenu::Next);
}

void PvpResultMenu::ContMain() {
    if (m_BaseMode != BASEMODE::MENU_IDLE) return;
    switch (m_Step) {
        case eStep::LOAD:
            if ((m_Form && !m_Form->IsShown()) || !SceneHome::IsSeen()) return;
            m_Step = eStep::LOGO;
            if (!m_Form) return SceneHome::Transition(SceneHome::SceneTab::SCENE_PVP_TOP, {}, true);
            return m_Form->ShowOutcome();
        case eStep::LOGO:
            if (!m_Form || !m_Form->IsLogoEnd()) return;
            m_Step = eStep::COUNT;
            return IsTest() ? CountTest() : CountBattle();
        case eStep::COUNT: {
            auto running = std::ranges::find_if(countUpList, [](auto& one) { return one.time < 1; });
            if (m_IsSkip)
                for (auto& one : countUpList) one.End();
            else if (running != countUpList.end())
                return void(running->Step(Clock::FrameSeconds()));
            m_Step = eStep::END;
            return ContRelease();
        }
        default:
            return;
    }
}
void PvpResultMenu::ContRelease() {
    if (m_GaugeSe >= 0) GameSound::Instance()->StopSeSysLoop(std::exchange(m_GaugeSe, -1));
}

void PvpResultMenu::Next() {
    if (m_Step == eStep::END) SceneHome::Transition(SceneHome::SceneTab::SCENE_PVP_TOP, {}, true);
    m_IsSkip = true;
}

// --- Counting

bool PvpResultMenu::CountUp::Step(float seconds) {
    time = std::min(time + seconds, 1.0f);
    if (time >= 1) return End(), true;
    cbUpdate(ToInt(time * static_cast<float>(after - before)) + before);
    return false;
}
void PvpResultMenu::CountUp::End() {
    time = 1;
    cbUpdate(after);
    if (auto end = std::exchange(cbEnd, nullptr)) end();
}

// What does not change is not counted; a skip still shows it.
void PvpResultMenu::Add(int32_t before, int32_t after, std::function<void(int32_t)> update, std::function<void()> end) {
    const auto arrived = [end] {
        if (end) end();
        GameSound::Instance()->PlaySeSys(eSeSys::RESULT_GET);
    };
    countUpList.push_back({before, after, std::move(update), arrived, before == after ? 1.0f : 0.0f});
}

void PvpResultMenu::CountBattle() {
    const auto& reply = *Fight()->data;
    auto* form = m_Form.Get();
    if (m_Res->m_Win) Add(reply.atkNum - Fight()->chain, reply.atkNum, [form](int32_t now) { form->SetChain(now); });
    for (int32_t type : {Bonus::ATK, Bonus::DEF}) {
        const int32_t before = GetBonusRate(type, Battle()->data->pvpAtkBonusList),
                      after = GetBonusRate(type, reply.pvpAtkBonusList);
        if (before < after) Add(before, after, [form, type](int32_t now) { form->SetChainBonus(type, now); });
    }
    Add(0, reply.pvpPt, [form](int32_t now) {
        const int32_t missing = Arena().IsUltimateLevel() ? 0 : std::max(Arena().m_NextLevelPt - now, 0);
        form->SetPvpPt(now);
        form->SetPvpTotalPt(ToText(now + Arena().GetPvpPt()));
        form->SetPvpNextPt(ToText(missing));
    });
    if (Arena().IsUltimateLevel())
        Add(
            Arena().GetPvpRank(), reply.pvpRank, [form](int32_t now) { form->SetRanking(now); },
            [form, level = reply.pvpLevel] { form->SetRank(level); });
    m_GaugeSe = GameSound::Instance()->PlaySeSysLoop(eSeSys::GAUGE_UP);
}

void PvpResultMenu::CountTest() {
    if (!m_Res->m_Win) return;
    auto* form = m_Form.Get();
    const int32_t chain = Fight()->chain;
    Add(0, chain, [form](int32_t now) { form->SetChain(now); });
    for (int32_t type : {Bonus::ATK, Bonus::DEF}) {
        const auto& battle = *Battle()->aiBtlData;
        const int32_t before = type == Bonus::ATK ? battle.atkBonus : battle.defBonus, more = GetBonusRate(type, chain);
        if (more > 0) Add(before, before + more, [form, type](int32_t now) { form->SetChainBonus(type, now); });
    }
}

// --- What is shown

void PvpResultForm::SetFit(Part part, int32_t text, const std::string& words) {
    Ui(part).SetText(text, words);
    Ui(part).SetTextBestFit(text, true);
}
void PvpResultForm::SetPvpPt(int32_t pt) {
    SetFit(Part::FOOT, 21, (pt > 0 ? "+" : pt < 0 ? "-" : "") + GetAutoHiligth(std::abs(pt)));
}
void PvpResultForm::SetPvpTotalPt(const std::string& pt) { SetFit(Part::HEAD, 2, UiMes(ui_PvPTopPt, {pt})); }
void PvpResultForm::SetPvpNextPt(const std::string& pt) { SetFit(Part::HEAD, 1, UiMes(ui_PvpTopAfterRankUpPt, {pt})); }
void PvpResultForm::SetRanking(int32_t rank) {
    SetFit(Part::HEAD, 3, UiMes(ui_PvPTopRankingName));
    SetFit(Part::HEAD, 4, rank >= 1 ? UiMes(ui_PvPTopRanking, {rank}) : ComMes(common_RaidRankingMsg04));
}
void PvpResultForm::SetRank(int32_t level) {
    Ui(Part::HEAD).SetTextureSlice("img_m_pvp_c_parts_rank_icon_0", PvPMgr::GetPvPRankImagePath(level));
}
void PvpResultForm::SetChain(int32_t count) { SetFit(Part::LIST, 35, UiMes(ui_PvpCount, {GetAutoHiligth(count)})); }
void PvpResultForm::SetChainBonus(int32_t type, int32_t percent) {
    const bool attack = type == Bonus::ATK;
    const std::string more = (percent < 10 ? " " : "") + ToText(percent);
    SetFit(Part::LIST, attack ? 37 : 39,
           UiMes(attack ? ui_PvPAtkName : ui_PvPDefName) +
               ComMes(common_PercentNum, {percent == 0 ? "100" : GetHiligth(ToText(100 + percent))}) + "+" +
               UiMes(ui_PvpPercent, {percent == 0 ? more : GetHiligth(more)}));
}

void PvpResultForm::Fill() {
    constexpr int32_t MEDAL = 278;
    auto &list = Ui(Part::LIST), &foot = Ui(Part::FOOT);
    for (auto [text, words] : {std::pair{30, 426}, {32, 427}, {34, 428}, {36, 429}}) list.SetText(text, UiMes(words));
    foot.SetText(20, ComMes(common_PointsWon));
    foot.SetText(22, ComMes(common_PvPDeckBonus));
    LayoutCache::GetIconItem(GameParam::GetRewardIconFromRewardKind(eRewardKind::ITEM, MEDAL),
                             list.GetRawImageEx("res_item_0247"));
    Ui(Part::OWN).SetTextureSlice("img_m_pvp_c_parts_deck", PvPMgr::GetDeckBaseImage(PvPMgr::eDeckType::Attack));
    Ui(Part::DECK).SetText(40, ComMes(common_PvPDeckBonus));
    SetRank(Arena().GetPvpLevel());
    IsTest() ? FillTest(*Battle()->aiBtlData) : FillBattle(*Fight()->data);
    for (int32_t text : {15, 16})
        if (auto* words = list.GetText(text)) words->SetItalic(true);
}

void PvpResultForm::FillBattle(const NetPvpEndPvpBattle::DecodeData& reply) {
    const auto& own = Arena().GetRaidCorpData();
    const std::string bonus = GetHiligth(ToText(Arena().GetTotalDeckBonus(own.m_CharaDbId)));
    Ui(Part::TITLE).SetLayerDisp("root_m_result_unit_tl_img_result_titletxt_pvp", false);
    ShowOwn(own.m_CorpsName, own.m_CharaDbId);
    ShowOpponent(reply.pvpOpList, Battle()->data->opCorpList);
    Arena().ShowCrown(Ui(Part::OTHER).GetRawImageEx("img_m_pvp_c_parts_crown_icon_s"),
                      reply.prevSeasonPvpRankData.prevSeasonPvpRankImageId, false);
    SetFit(Part::LIST, 31, ComMes(common_ItemNum, {GetAutoHiligth(reply.pvpMedalNum)}));
    SetFit(Part::LIST, 33, UiMes(ui_PvpWins, {GetAutoHiligth(reply.winNum)}));
    SetChain(m_Res->m_Win ? reply.atkNum - Fight()->chain : 0);
    for (int32_t type : {Bonus::ATK, Bonus::DEF}) {
        const int32_t after = PvpResultMenu::GetBonusRate(type, reply.pvpAtkBonusList);
        const auto& before = Battle()->data->pvpAtkBonusList;
        SetChainBonus(type, after == 0 || before.empty() ? after : PvpResultMenu::GetBonusRate(type, before));
    }
    SetFit(Part::LIST, 15, UiMes(ui_PvPTopAtkBonusNum, {GetAutoHiligth(reply.bonusNum), reply.maxBonusNum}));
    SetFit(Part::LIST, 16, ComMes(common_PercentNum, {GetAutoHiligth(reply.winBonus)}));
    SetPvpPt(0);
    SetPvpTotalPt(ToText(Arena().GetPvpPt()));
    SetPvpNextPt(ToText(Arena().IsUltimateLevel() ? 0 : Arena().m_NextLevelPt));
    SetRanking(Arena().IsUltimateLevel() ? Arena().GetPvpRank() : 0);
    SetFit(Part::FOOT, 23, bonus);
    Ui(Part::DECK).SetText(41, bonus);
}

// Against the player's own defence nothing is won or lost.
void PvpResultForm::FillTest(const PvPAIBattleDataClass& battle) {
    CorpsUserCharacterList defence;
    UserCharaList* places[] = {&defence.ucharaData1, &defence.ucharaData2, &defence.ucharaData3, &defence.ucharaData4};
    for (size_t i = 0; i < std::size(places) && i < battle.defCorpList.size(); ++i)
        if (auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(battle.defCorpList[i]))
            if (auto record = card->POwnerChara()->CharaList()) *places[i] = *record;
    Ui(Part::TITLE).SetLayerDisp("root_m_result_unit_tl_img_result_titletxt", false);
    Ui(Part::TITLE).SetLayerDisp("root_m_result_unit_tl_img_result_titletxt_pvp", true);
    ShowOwn(battle.corpName, battle.atkCorpList);
    ShowOpponent({}, defence);
    Arena().ShowCrown(Ui(Part::OTHER).GetRawImageEx("img_m_pvp_c_parts_crown_icon_s"), 0, false);
    SetFit(Part::LIST, 31, NONE);
    SetFit(Part::LIST, 33, UiMes(ui_PvpWins, {NONE}));
    SetChain(0);
    SetChainBonus(Bonus::ATK, battle.atkBonus);
    SetChainBonus(Bonus::DEF, battle.defBonus);
    SetFit(Part::LIST, 15, NONE);
    SetFit(Part::LIST, 16, ComMes(common_PercentNum, {NONE}));
    for (int32_t text : {21, 23}) SetFit(Part::FOOT, text, NONE);
    Ui(Part::DECK).SetText(41, NONE);
    SetPvpTotalPt(NONE);
    SetPvpNextPt(NONE);
    SetRanking(0);
}
