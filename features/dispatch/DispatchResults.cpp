#include "features/dispatch/DispatchResults.h"

#include <algorithm>

#include "assets/GameSound.h"
#include "battle/core/BtlMasterEnums.h"
#include "data/master/GameParam.h"
#include "data/master/ParamArea.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/dispatch/DispatchRes.h"
#include "framework/sys/SystemManager.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiScrollList.h"

using Btn = eUiBtnType_;

namespace {
constexpr int32_t VOICE_ID = 1;
constexpr const char* STORE = "m_travel/sub_m_travel_tenant";

const ParamChara* CardOf(int64_t member) {
    auto* card = member > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(member) : nullptr;
    return card ? card->POwnerChara()->GetMasterParam() : nullptr;
}
}  // namespace

// --- What both windows have

DispatchPartyForm::DispatchPartyForm(std::vector<std::string> layouts, std::string way, DispatchTown::Party party,
                                     const char* figurePlace)
    : HomeWindowForm(std::move(layouts), std::move(way)), m_Party(std::move(party)), m_Place(figurePlace) {}

// The figure stands before it, and other windows before both.
void DispatchPartyForm::Fill() {
    m_NoBackKey.Block();
    Window().SetCanvasType(GameUiObject::eCanvasType::TOP);
    m_BuildingTexture = ShowBuilding(Window(), m_Party->areaId, true);
    auto* leader = CardOf(Leader());
    if (leader && leader->GetPerson()) GameSound::Instance()->LoadVoice(leader->GetPerson()->m_VoiceFileName, VOICE_ID);
}
void DispatchPartyForm::LoadFigure(int32_t spineId) {
    constexpr int32_t CAMERA = 2;
    m_Figure->Load(spineId, CAMERA);
}
bool DispatchPartyForm::IsFilled() const {
    if (m_Figure->Chara() && !m_Figure->IsReady(m_Place)) return false;
    m_Figure->Stand(m_Place);
    return true;
}
void DispatchPartyForm::ContRelease() {
    m_NoBackKey.Clear();
    m_Figure->Release();
    if (auto* sound = GameSound::Instance()) sound->UnloadVoiceFile(VOICE_ID);
    UtilGame::SafeRelease(m_BuildingTexture);
    HomeWindowForm::ContRelease();
}

// --- A result

DispatchResultForm::DispatchResultForm(DispatchTown::Party party, Result result, std::function<void()> rankedUp)
    : DispatchPartyForm({"m_travel/root_m_travel_reward", STORE}, "root_m_travel_reward_set_m_travel_reward",
                        std::move(party), "town_result"),
      m_Result(std::move(result)),
      m_RankedUp(std::move(rankedUp)) {}

void DispatchResultForm::Fill() {
    DispatchPartyForm::Fill();
    auto &window = Window(), &panel = Part(1);
    const auto& store = *GameParam::GetTennantFromDataId(m_Party->storeId);
    for (auto [text, message] : {std::pair{0, 1944}, {1, 1945}, {3, 2338}}) window.SetText(text, ComMes(message));
    window.SetAddLayout("sub_m_travel_tenant", &panel);
    panel.SetText(0, "<size=20>推奨総戦力:</size><size=24>" +
                         ToTextGrouped(store.GetParam(ParamTennant::STANDARD_POWER)) + "</size>");
    panel.SetText(1, "");
    panel.SetText(2, DispatchTown::TimeText(store.GetParam(ParamTennant::NEED_TIME)));
    panel.SetButtonEnableTouch(Btn::Btn00, false);
    panel.SetLayerDisp("sub_m_travel_tenant_anim_m_travel_area_sel", false);
    m_Boost = UiBoostSLayout::Create(&window, "c_parts_boost_s", "");
    m_Boost->SetActive(m_Result.boosted);
    if (auto* leader = CardOf(Leader())) LoadFigure(leader->GetSpineNo());
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<DispatchResultListCell>(CELLS, 5, 0, 0, 0, 0);
}
void DispatchResultForm::FillList() {
    m_List->SetItemList(
        static_cast<int32_t>(m_Result.rewards.size()),
        [this](int32_t i) -> ScrollValue { return m_Result.rewards[static_cast<size_t>(i)]; }, true);
    m_List->SetEnableScrollV(false);
}

std::string DispatchResultForm::Banner(bool great) {
    return great ? "sw_set_m_travel_reward_anim_m_travel_result_02" : "sw_set_m_travel_reward_anim_m_travel_result_01";
}
void DispatchResultForm::Begin() {
    constexpr int32_t EXCELLENT = 9, GOOD = 10;
    Window().SetLayerDisp(Banner(!m_Result.great), false);
    Window().SetLayerDisp(Banner(m_Result.great), true);
    Window().SetLayerAnime(Banner(m_Result.great), "s_00", "e_00", false);
    const Vec2 middle = SystemManager::BaseScreenHalfSize;
    EffectManager::SetEffectReqCanvas(m_Result.great ? EXCELLENT : GOOD, middle.x, middle.y,
                                      EffectManager::eEffectLayer::CANVAS_UI_OVER);
    auto& sound = *GameSound::Instance();
    sound.PlaySeSys(m_Result.great ? eSeSys::PENDAR_HAKEN_EXCELLENT : eSeSys::PENDAR_HAKEN_GOOD);
    sound.PlayVoice(m_Result.great ? eVoice::TALK_HAKEN_SUC : eVoice::TALK_HAKEN_NML, VOICE_ID);
}
void DispatchResultForm::Cont() {
    DispatchPartyForm::Cont();
    if (!std::exchange(m_Begun, true)) Begin();
    const auto rows = static_cast<int32_t>(m_Result.rewards.size());
    if (m_RewardCount >= rows) {
        if (m_Waits || Window().ChkLayerAnimePlaying(Banner(m_Result.great))) return;
        m_Waits = true;
        Window().SetLayerAnime(Banner(m_Result.great), "s_01", "e_01", true);
        return m_NoBackKey.Clear();
    }
    m_RewardAnimSec += GameUpdate::GetFrameSec();
    if (m_RewardAnimSec <= REWARD_PANEL_ANIM_SEC) return;
    m_RewardAnimSec = 0;
    RevealNext();
    if (m_RewardCount < rows) return;
    m_List->SetEnableScrollV(true);
    if (m_Result.rankUp) RankUp();
}
// One after the other; beyond ten all the others at once.
void DispatchResultForm::RevealNext() {
    const bool one = m_RewardCount < ONE_BY_ONE;
    const auto& cells = m_List->Cells();
    const int32_t end = one ? m_RewardCount + 1 : static_cast<int32_t>(m_Result.rewards.size());
    for (int32_t i = m_RewardCount; i < static_cast<int32_t>(cells.size()) && (i < end || !one); ++i)
        static_cast<DispatchResultListCell&>(*cells[static_cast<size_t>(i)]).Reveal(!one);
    if (one) {  // heard when it has landed
        GameSound::Instance()->SetBattleSpeed(GameUpdate::GetFrameSec());
        GameSound::Instance()->PlaySeBattle(eSeBattle::RESULT_GET, false, 1, 1, 0.3f);
    }
    m_RewardCount = end;
}

void DispatchResultForm::RankUp() {
    m_Result.rankUp = false;
    Window().SetSibilingLayerAnime("sw_anim_m_travel_lvup_img_m_travel_lvup_b", "s_00", "e_00", false);
    GameSound::Instance()->PlaySeSys(eSeSys::LEVELUP);
    m_RankedUp();
}
// The first touch shows the new rank.
bool DispatchResultForm::MayClose() {
    if (!m_Result.rankUp) return true;
    RankUp();
    return false;
}
void DispatchResultForm::ContRelease() {
    UtilGame::SafeRelease(m_Boost);
    DispatchPartyForm::ContRelease();
}

// --- A reward of it

void DispatchResultListCell::Create(const ScrollValue&) {
    m_UiObject = CreateUi("Layout/m_travel/sub_m_result_get_item_layout_root");
    m_ItemPanel = New<CardItemLayout>();
    m_ItemPanel->SetLayout();
    m_ItemPanel->BoostSLayout()->SetType(UiBoostSLayout::eBoostSType::BOUNE);
    _boostVipIcon = CreateUi("Layout/m_result/sub_m_result_vip_get_item_layout_root");
}
bool DispatchResultListCell::IsReady() {
    return UiScrollCell::IsReady() && m_ItemPanel->GetIsReadyLayout() && _boostVipIcon->ChkInitLayout();
}
void DispatchResultListCell::Release() {
    UtilGame::SafeRelease(m_ItemPanel);
    UtilGame::SafeRelease(_boostVipIcon);
    UiScrollCell::Release();
}
void DispatchResultListCell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    constexpr const char* PLACE = "sw_temp_res_card_item_00_res_card_item_00";
    m_UiObject->SetImageDisp("col", false);
    m_UiObject->SetText(0, "");
    m_ItemPanel->SetRaycastTarget(false);  // the window takes the touch
    m_UiObject->SetAddView(m_ItemPanel->RootLayout(), PLACE);
    m_UiObject->SetAddView(_boostVipIcon, PLACE);
    m_UiObject->SetInOutLayer("sw_anim_result_item_open_img_result_eff_1");
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}

void DispatchResultListCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& reward = *item.Get<DispatchRewardCell::sParam>();
    const bool any = reward.item_num > 0;
    const std::string count = !any ? ""
                              : reward.item_kind == eRewardKind::MONEY
                                  ? UtilGame::GetMoneyMsgComma(reward.item_num, false)
                                  : ComMes(common_ItemNum, {reward.item_num});
    m_ItemPanel->SetRewardItem(any ? reward.item_kind : eRewardKind::NONE, any ? reward.item_value : 0);
    m_UiObject->SetText(0, any && reward.is_boost ? ComMes(common_BoostTextColor, {count}) : count);
    m_ItemPanel->BoostSLayout()->SetActive(any && reward.is_boost);
    m_UiObject->SetActive(m_Active);
    _boostVipIcon->SetActive(reward.vipFlg);
    UpdateOffset(scrollRect, offsetX, offsetY);
}
void DispatchResultListCell::Reveal(bool atOnce) {
    m_Active = true;
    m_UiObject->SetActive(true);
    m_UiObject->SetInOutAnimReq(atOnce ? "e_00" : "s_00", "e_00");
}

// --- A trouble

DispatchTroubleForm::DispatchTroubleForm(DispatchTown::Party party, std::function<void(bool)> decided)
    : DispatchPartyForm({"m_travel/root_m_travel_event_cc", "m_travel/sub_m_travel_event_obi"},
                        "root_m_travel_event_cc_set_m_travel_event_all", std::move(party), "town_event"),
      m_Decided(std::move(decided)) {
    Gone = [decided = m_Decided] { decided(false); };
}

void DispatchTroubleForm::Fill() {
    DispatchPartyForm::Fill();
    LoadFigure(GameParam::GetTrouble(m_Party->troubleId)->GetParam(ParamTrouble::ENEMY_PIC_ID));
    auto& band = Part(1);
    band.SetCanvasType(GameUiObject::eCanvasType::OVER);
    band.SetInOutLayer("sub_m_travel_event_obi_img_m_travel_event_obi_set_02_b");
    band.SetInOutAnimReq("logo_act", "loen_act");
    auto& sound = *GameSound::Instance();
    sound.StopBgm();
    sound.PlaySeSys(eSeSys::PENDAR_WARNING);
    ShowEnemy();
    ShowParty();
}
bool DispatchTroubleForm::IsFilled() const {
    return !Part(1).ChkInOutAnimPlayingAll() && DispatchPartyForm::IsFilled();
}
void DispatchTroubleForm::FillList() {
    Part(1).SetActive(false);
    GameSound::Instance()->PlayBgm(eBgm::CITYDEVELOP_TROUBLE);
    GameSound::Instance()->PlayVoice(eVoice::TALK_HAKEN_EV, VOICE_ID);
}

void DispatchTroubleForm::ShowEnemy() {
    auto& window = Window();
    const auto& trouble = *GameParam::GetTrouble(m_Party->troubleId);
    for (auto [text, message] : {std::pair{0, 1972}, {1, 1959}, {4, 1983}, {8, 1073}})
        window.SetText(text, ComMes(message));
    window.SetText(2, trouble.m_TroubleName);
    window.SetText(3, trouble.m_EnemySelifu);
    window.SetText(5, ToTextGrouped(trouble.GetParam(ParamTrouble::ENEMY_POWER)));
    for (int32_t i = 0; i < 3; ++i) {
        const std::string icon = "img_c_parts_ico_style_0";
        window.SetTextureSlice(icon + ToText(i), icon + ToText(trouble.GetParam(ParamTrouble::ENEMY_TYPE_01 + i)));
    }
    window.SetBtnText(Btn::Btn00, UiMes(ui_TroubleFight));
    window.SetBtnText(Btn::Btn01, UiMes(ui_TroubleGoHome));
    std::vector<sTownReward> shown;
    for (auto& reward : m_Party->troubleRewardList)
        if (std::ranges::none_of(shown,
                                 [&](auto& known) { return known.kind == reward.kind && known.value == reward.value; }))
            shown.push_back({reward.kind, reward.value});
    for (size_t i = 0; i < std::min(shown.size(), ITEMS); ++i) {
        auto& icon = m_Items.emplace_back(New<CardItemLayout>());
        const std::string number = ToTextPadded(static_cast<int32_t>(i), 2);
        icon->SetLayout();
        icon->SetRewardItem(shown[i].kind, shown[i].value);
        window.SetAddView(icon->RootLayout(), "sw_temp_res_card_item_" + number + "_res_card_item_" + number);
    }
}

void DispatchTroubleForm::ShowParty() {
    constexpr int32_t LONGEST = 25;
    auto& window = Window();
    const auto& town = GameUser::Town();
    const int32_t index = town.GetAreaCorpIndex(m_Party->areaId);
    window.SetTextureSlice("img_m_travel_unit_name", "img_m_travel_unit_name_" + ToTextPadded(index + 1, 2));
    window.SetText(6, "<color=#FFF883>" + ToTextGrouped(town.GetCorpTotalPower(index)) + "</color>");
    if (!m_Party->troubleWinCondList.empty()) {
        const auto& goal = m_Party->troubleWinCondList[0];
        window.SetText(9, goal.winCond == eBattleWaveWinTerms::SURVIVE ? ComMes(common_HoldOutFor, {goal.winCondNum})
                          : goal.winCond == eBattleWaveWinTerms::LIMIT_TIME
                              ? ComMes(common_WinWithin, {goal.winCondNum})
                              : "");
    }
    auto* leader = Leader() > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(Leader()) : nullptr;
    window.SetText(12, leader ? leader->GetLeaderAbilityContentTextCut(LONGEST) : "");
    int32_t place = 0;
    for (int64_t member : town.GetDispatchCorpDbIdList(index)) {
        auto& card = m_Cards.emplace_back(New<CardILayout>());
        card->SetLayout();
        card->SetUnitDbid(member);
        card->SetCallbackInitLayout([](CardILayout* drawn) { drawn->SetPicture(), drawn->SetRaycastTarget(false); });
        window.SetAddView(card->RootLayout(), "sw_temp_res_card_i_res_card_i",
                          "sw_set_m_travel_unit_01_temp_res_card_i_" + ToTextPadded(++place, 2));
    }
}

void DispatchTroubleForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn02) OpenWindow<DispatchRewardDetailForm>(*m_Party);
    if (type == Btn::Btn00) Gone = [decided = m_Decided] { decided(true); };
    if (type == Btn::Btn00 || type == Btn::Btn01) Close();
}
void DispatchTroubleForm::ContRelease() {
    UtilGame::SafeReleaseArray(m_Cards);
    UtilGame::SafeReleaseArray(m_Items);
    DispatchPartyForm::ContRelease();
}

// --- What it can bring

DispatchRewardDetailForm::DispatchRewardDetailForm(const DispatchList& party) : HomeWindowForm({"c_win/root_c_win_m"}) {
    const auto add = [this](const auto& list, bool added) {
        for (auto& reward : list)
            if (std::ranges::none_of(m_TroubleRewardDetailList, [&](auto& known) {
                    return known.IsAddReward == added && known.Kind == reward.kind && known.Value == reward.value;
                }))
                m_TroubleRewardDetailList.push_back({reward.value, reward.kind, added});
    };
    add(party.troubleRewardList, true);
    add(party.dispatchRewardList, false);
}
void DispatchRewardDetailForm::Fill() {
    constexpr int32_t REWARD_DTL_DISP_MAX = 8, REWARD_DTL_PER_MAX = 1;
    auto& window = Window();
    window.SetText(0, "");
    window.SetText(1, "");
    window.SetText(2, ComMes(common_Rewards));
    for (auto& button : window.ButtonList())
        if (button->UiBtnType() != Btn::Close && button->UiBtnType() != Btn::Scr)
            window.SetButtonVisible(button->UiBtnType(), false);
    m_List = CreateList<UiScrollList>();
    m_List->Initialize<DispatchRewardDetailCell>(REWARD_DTL_DISP_MAX, REWARD_DTL_PER_MAX, 0, 0, 0, 0);
}
void DispatchRewardDetailForm::FillList() {
    m_List->SetItemList(
        static_cast<int32_t>(m_TroubleRewardDetailList.size()),
        [this](int32_t i) -> ScrollValue { return m_TroubleRewardDetailList[static_cast<size_t>(i)]; }, true);
}

void DispatchRewardDetailCell::Create(const ScrollValue& option) {
    GameUiRewardDialogCell::Create(option);
    m_UiObject->SetImageDisp("col", false);
}
std::string DispatchRewardDetailCell::ShortName(const std::string& name) {
    constexpr size_t LONGEST = 10;
    const auto letters = ToUtf32(name);
    return letters.size() > LONGEST ? FromUtf32(letters.substr(0, LONGEST - 1)) + "…" : name;
}
void DispatchRewardDetailCell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& reward = *item.Get<DispatchDetail>();
    GameUiRewardDialogCell::Show(scrollRect, RewardValue{reward.Kind, reward.Value, 0}, offsetX, offsetY);
    m_UiObject->SetText(0, ShortName(GameParam::GetRewardNameFromRewardKind(reward.Kind, reward.Value, false)));
    m_UiObject->SetText(1, ComMes(reward.IsAddReward ? common_DispatchBonus : common_DispatchReward));
}
