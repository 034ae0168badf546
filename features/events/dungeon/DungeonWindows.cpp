#include "features/events/dungeon/DungeonWindows.h"

#include <algorithm>

#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Number.h"
#include "engine/scene/SceneObject.h"
#include "features/events/UtilEvent.h"
#include "framework/layout/Layout.h"
#include "framework/layout/LayoutUGUIRuntime.h"
#include "framework/util/AllReady.h"
#include "game/UtilGame.h"
#include "presentation/CardILayout.h"
#include "ui/GameUiObject.h"
#include "ui/GameUiSpine.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeUtil.h"

using Btn = eUiBtnType;

namespace {
// Whom one meets: bosses have boxes of their own.
void ShowTrends(GameUiObject& window, const std::array<int32_t, 3>& trends) {
    constexpr int32_t ICONS = 6;
    for (int32_t i = 0; i < 3; ++i)
        for (bool boss : {true, false}) {
            const std::string box = "set_m_quest_enemybox_" + std::string(boss ? "a_0" : "b_0") + ToText(i + 1);
            const bool shown = (trends[i] >= ICONS) == boss;
            window.SetLayerDisp("sw_set_m_quest_list_info_detail_" + box, shown);
            if (shown)
                window.SetTextureSlice("img_c_parts_ico_style_01",
                                       "img_c_parts_ico_style_" + ToTextPadded(trends[i] % ICONS, 2), box);
        }
}
int32_t PowerOf(int64_t dbid) {
    auto* card = dbid > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbid) : nullptr;
    return card ? card->POwnerChara()->GetBattlePower(-1, true) : 0;
}
std::string Red(int64_t number, bool red) {
    const std::string text = UtilGame::GetNumberMsgComma(number);
    return red ? ComMes(common_ErrorTextColor, {text}) : text;
}
}  // namespace

// --- A member

using Cell = DungeonDetailCorpCell;
Cell::~DungeonDetailCorpCell() = default;
void Cell::Create(const ScrollValue& option) {
    m_ChkHpFlg = *option.Get<bool>();
    m_UiObject = CreateUi("Layout/m_event_bd/sub_m_event_bd_member_layout_root");
    m_PanelLayout = New<CardILayout>();
    m_PanelLayout->SetLayout();
}
bool Cell::IsReady() { return UiScrollCell::IsReady() && m_PanelLayout->GetIsReadyLayout(); }
void Cell::Release() {
    UtilGame::SafeRelease(m_PanelLayout);
    UiScrollCell::Release();
}
void Cell::ConnectScroll(LayoutUGUIScrollSupport* scrollSupport, float offsetX, float offsetY) {
    m_UiObject->SetAddLayout("res_card_i", m_PanelLayout->RootLayout());
    UiScrollCell::ConnectScroll(scrollSupport, offsetX, offsetY);
}
void Cell::Show(ScrollArea* scrollRect, const ScrollValue& item, float offsetX, float offsetY) {
    const auto& member = *item.Get<UChalCrpList>();
    const bool stands = !m_ChkHpFlg || member.hp > 0;
    m_UiObject->SetActive(true);
    m_PanelLayout->SetUnitDbid(member.ucharaId);
    m_PanelLayout->SetDispType(CardILayout::eDispStatusType::LEVEL);
    m_PanelLayout->SetPicture();
    m_PanelLayout->SetBtnAct([this, id = member.ucharaId, stands] {
        if (stands && m_Click) m_Click(id);
    });
    m_PanelLayout->SetTouchCharaStatusOpen(stands);
    const float light = stands ? 1 : 0.6f;
    if (auto& layout = m_PanelLayout->RootLayout()->UguiRuntime()->m_layout)
        layout->m_Root->SetColor(light, light, light, 1);
    UpdateOffset(scrollRect, offsetX, offsetY);
}

// --- A dungeon

DungeonSallyForm::DungeonSallyForm(UChalList dungeon)
    : HomeWindowForm({"m_event_bd/root_m_event_bd_win_1"}), m_SelectEvent(std::move(dungeon)) {}

void DungeonSallyForm::Fill() {
    const auto& dungeon = m_SelectEvent;
    auto& ui = Window();
    int32_t power = 0;
    for (auto& member : dungeon.uChalCrpList) power += PowerOf(member.ucharaId);
    const auto limit = [&](size_t i) {
        return i < dungeon.chalSallyLimitList.size() ? dungeon.chalSallyLimitList[i].name : std::string();
    };
    const std::string texts[] = {"出撃確認",
                                 dungeon.chalName,
                                 "バトル数:" + ToText(dungeon.battleNoMax),
                                 ToText(dungeon.recommendForce),
                                 limit(0),
                                 limit(1),
                                 limit(2),
                                 "",
                                 "総戦力 " + UtilGame::GetNumberMsgComma(power)};
    for (int32_t i = 0; auto& text : texts) ui.SetText(i++, text);
    for (auto [button, text] :
         {std::pair{Btn::Decide, "出撃"}, {Btn::Cancel, "キャンセル"}, {Btn::Btn00, "編成画面へ"}})
        ui.SetBtnText(button, text);
    ShowTrends(ui, {dungeon.enemyTrend1, dungeon.enemyTrend2, dungeon.enemyTrend3});
    if (auto* go = ui.GetButton(Btn::Decide)) go->ForceOff(!dungeon.uChalCrpList.empty());
    m_CorpList = CreateList<UiScrollList>();
    m_CorpList->Initialize<Cell>(25, 5, 0, 0, 0, 0, false);
}
void DungeonSallyForm::FillList() {
    m_CorpList->SetItemList(
        static_cast<int32_t>(m_SelectEvent.uChalCrpList.size()),
        [members = m_SelectEvent.uChalCrpList](int32_t i) -> ScrollValue { return members[static_cast<size_t>(i)]; },
        true);
}
void DungeonSallyForm::PushBtn(eUiBtnType type) {
    if (type == Btn::Decide || type == Btn::Btn00)
        Gone = [chosen = Chosen, press = type == Btn::Decide ? ePress::GO : ePress::CORPS] { chosen(press); };
    Close();
}

// --- What a try costs

DungeonTryItemForm::DungeonTryItemForm(UChalList dungeon)
    : HomeWindowForm({"m_travel/root_m_travel_return_win"}), m_SelectEvent(std::move(dungeon)) {}

void DungeonTryItemForm::Fill() {
    const auto& dungeon = m_SelectEvent;
    auto& ui = Window();
    auto* item = GameParam::GetItemFromDataIdOrNull(dungeon.useItemId);
    const int64_t owned = GameUser::GetOwnerItemNumFromDbId(dungeon.useItemId), stones = GameUser::AllStone();
    const std::pair<int32_t, std::string> texts[] = {
        {3, "挑戦用アイテムか" + ComMes(common_MagicStone) + "を消費して挑戦しますか？"},
        {6, ComMes(common_HaveNum)},
        {7, ComMes(common_HaveNum)},
        {10, "ダンジョン挑戦"},
        {9, ComMes(common_NameTimesCount, {item ? item->m_Name : std::string(), dungeon.useItemCost})},
        {5, ComMes(common_HeldOfNeeded, {Red(owned, owned < 1), dungeon.useItemCost})},
        {8, ComMes(common_NameTimesCount, {ComMes(common_MagicStone), dungeon.useCost})},
        {2, ComMes(common_HeldOfNeeded, {Red(stones, stones < dungeon.useCost), dungeon.useCost})}};
    for (auto& [text, words] : texts) ui.SetText(text, words);
    ui.SetBtnText(Btn::Btn00, UiMes(ui_CallBackItem));
    ui.SetBtnText(Btn::Btn01, UiMes(ui_CallBackStones));
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, dungeon.useItemId, ui.GetRawImageEx("res_card_item_01"));
    HomeUtil::GetRewardTexture(eRewardKind::ITEM, 1, ui.GetRawImageEx("res_card_item_02"));
    if (auto* pay = ui.GetButton(Btn::Btn00)) pay->ForceOff(owned >= dungeon.useItemCost);
}
void DungeonTryItemForm::PushBtn(eUiBtnType type) {
    Gone = [chosen = Chosen, type] { chosen(type); };
    Close();
}

// --- A fight

using Detail = BattleDungeonForm_Detail;

// A try that names no fight of its own shows one without an enemy.
Detail::BattleDungeonForm_Detail(ChalTryList challenge)
    : HomeWindowForm({"m_event_bd/root_m_event_bd_win_2"}), m_ChallangeTryData(std::move(challenge)) {
    const auto& battles = m_ChallangeTryData.chalBattleList;
    auto next = std::ranges::find(battles, m_ChallangeTryData.battleNo, &ChalBattleList::battleNo);
    if (next != battles.end()) m_BattleData = *next;
    for (auto& member : m_ChallangeTryData.uChalCrpList)
        if (member.pos >= 1 && member.pos <= static_cast<int32_t>(PLACES) && member.hp > 0)
            m_BtlCorp[static_cast<size_t>(member.pos) - 1] = member.ucharaId;
}
Detail::~BattleDungeonForm_Detail() = default;

void Detail::Fill() {
    auto& ui = Window();
    auto* enemy = GameParam::GetEnemyFromDataIdOrNull(m_BattleData.mCharaId);
    ui.SetBtnText(Btn::Decide, "戦う");
    ui.SetBtnText(Btn::Cancel, "やめる");
    ui.SetText(1, enemy ? enemy->m_CardName : std::string());
    ui.SetText(2, "ここは通さへんで！");
    ui.SetText(3, UtilGame::GetNumberMsgComma(m_BattleData.recommendForce));
    ShowTrends(ui, {m_BattleData.enemyTrend1, m_BattleData.enemyTrend2, m_BattleData.enemyTrend3});
    ShowHeat();
    for (auto& card : m_CardLayout) (card = New<CardILayout>())->SetLayout();
    if (enemy) m_DetailSpine = UtilEvent::SpineCreate(enemy->GetSpineNo(), 86);
    m_Corps = CreateList<UiScrollList>();
    m_Corps->Initialize<Cell>(20, 4, 0, 0, 0, 0, true);
}
bool Detail::IsFilled() const { return AllReady(m_CardLayout); }
void Detail::FillList() {
    for (size_t i = 0; i < PLACES; ++i) {
        CardILayout& card = *m_CardLayout[i];
        Window().SetAddLayout("res_card_i_" + ToTextPadded(i + 1, 2), card.RootLayout());
        card.SetBtnAct(Late(this, [this, i] {
            m_BtlCorp[i] = 0;
            UpdateCorp();
        }));
    }
    m_Corps->SetItemList(
        static_cast<int32_t>(m_ChallangeTryData.uChalCrpList.size()),
        [members = m_ChallangeTryData.uChalCrpList](int32_t i) -> ScrollValue {
            return members[static_cast<size_t>(i)];
        },
        true);
    m_Corps->SetOnClickEevnt(Late(this, [this](const ScrollValue& id) { Touch(*id.Get<int64_t>()); }));
    UpdateCorp();
}
void Detail::ContRelease() {
    UtilGame::SafeRelease(m_DetailSpine);
    UtilGame::SafeReleaseArray(m_CardLayout);
    HomeWindowForm::ContRelease();
}

// A level for each hundred, and a light for each ten of the rest.
void Detail::ShowHeat() {
    constexpr int32_t LIGHTS = 10;
    const int32_t level = m_ChallangeTryData.haGauge / 100, lights = m_ChallangeTryData.haGauge % 100 / 10;
    Window().SetText(6, level);
    for (int32_t i = 1; i < LIGHTS; ++i) Window().SetImageDisp("heat_" + ToText(i), i <= lights);
}

void Detail::Cont() {
    if (!m_DetailSpine) return;
    m_DetailSpine->ContMain();
    if (!m_DetailSpine->IsReady() || std::exchange(m_EnemyStands, true)) return;
    auto* enemy = GameParam::GetEnemyFromDataIdOrNull(m_BattleData.mCharaId);
    UtilEvent::SpineSetParam(*m_DetailSpine, enemy->GetSpineNo(), "kizuna");
    m_DetailSpine->SetLayer(Window().GetRawImageEx("layer", "res_ch"));
}

void Detail::UpdateCorp() {
    int32_t power = 0;
    for (size_t i = 0; i < PLACES; ++i) {
        CardILayout& card = *m_CardLayout[i];
        if (!GameUser::GetOwnerCharaFromDbIdOrNull(m_BtlCorp[i])) m_BtlCorp[i] = 0;  // given away over the window
        card.SetUnitDbid(m_BtlCorp[i]);
        card.SetPicture();
        power += PowerOf(m_BtlCorp[i]);
    }
    auto* leader = m_BtlCorp[0] > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(m_BtlCorp[0]) : nullptr;
    Window().SetText(4, ComMes(common_TotalPowerSpace) + UtilGame::GetNumberMsgComma(power));
    Window().SetText(5, leader ? leader->GetLeaderAbilityContentTextCut(25) : "リーダーキャラクタを設定してください。");
    if (auto* fight = Window().GetButton(Btn::Decide)) fight->ForceOff(leader != nullptr);
}
void Detail::Touch(int64_t dbid) {
    auto place = std::ranges::find(m_BtlCorp, dbid);
    const bool chosen = place != m_BtlCorp.end();
    if (!chosen) place = std::ranges::find(m_BtlCorp, 0);
    if (place == m_BtlCorp.end()) return;
    *place = chosen ? 0 : dbid;
    UpdateCorp();
}

void Detail::PushBtn(eUiBtnType type) {
    if (type == Btn::Cancel) return Close();
    if (type != Btn::Decide || m_BtlCorp[0] < 1) return;
    std::vector<int64_t> corp;
    for (int64_t id : m_BtlCorp)
        if (id > 0) corp.push_back(id);
    GotoBattle(corp);
}
