#include "features/gvg/battle/GvGBtlDialogs.h"

#include <algorithm>

#include "assets/LayoutCache.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Clock.h"
#include "engine/base/Number.h"
#include "features/gvg/GameNetWSCmdBase.h"
#include "features/gvg/GvGBtlStateContext.h"
#include "features/gvg/MenuGvGBtl.h"
#include "features/gvg/battle/GvGBtlCells.h"
#include "features/gvg/battle/MenuGvGBtlCom.h"
#include "features/gvg/battle/MenuGvGBtlFormRoot.h"
#include "features/gvg/battle/MenuPvEBtlTutorial.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "ui/Ask.h"
#include "ui/GameUiObject.h"
#include "ui/UiMenuBase.h"

namespace {
using State = GvGBtlStateContext;
using Corps = OwnerGvGCorps::eCorpType;
constexpr int32_t BP_TOP = State::MAX_BP;
constexpr auto BTN = eUiBtnType::Btn00;
State& TheState() { return *State::Instance(); }
auto& Player() { return TheState().PlayerBtlInfoOwner; }
int32_t AttackersCost() { return TheState().GetRevivalCost(EnGvGRevivalCostType::Attacker); }

template <class Cell>
UiScrollList* MakeList(GameUiObject& frame, int32_t cells) {
    auto* list = UiScrollList::Create(frame.UguiRuntime(), frame.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    list->Initialize<Cell>(cells, 1, 0, 0, 0, 0);
    return list;
}
template <class T>
void SetItems(UiScrollList* list, const std::vector<T>& items) {
    if (list)
        list->SetItemList(
            static_cast<int32_t>(items.size()),
            [items](int32_t i) -> ScrollValue { return items[static_cast<size_t>(i)]; }, true);
}
void ReleaseList(Ref<UiScrollList>& list) {
    if (auto* held = std::exchange(list, nullptr).Get()) held->ContReleaseMain();
}
}  // namespace

// --- Recovery

void MenuGvGBtlFormRecoveryDialog::Init() {
    Setup(LayoutRecoveryGvGDialog, CLOSES_IN_BATTLES);
    auto& window = Window();
    for (auto [text, message] : {std::pair{0, 1695}, {1, 1696}, {3, 1788}}) window.SetText(text, ComMes(message));

    struct Section {
        ePart part;
        const char *place, *picture;
    };
    for (const Section& section :
         {Section{GameUiRecoverHP, "sw_set_m_gvg_recovery_sub_m_gvg_rec_hp_1", "btn_m_gvg_rec_1"},
          Section{GameUiRecoverCost50, "sw_set_m_gvg_recovery_sub_m_gvg_rec_cost_1", "btn_m_gvg_rec_4"},
          Section{GameUiRecoverCostMax, "sw_set_m_gvg_recovery_sub_m_gvg_rec_cost_2", "btn_m_gvg_rec_5"},
          Section{LayoutRecoverComment, "sw_set_m_gvg_recovery_sub_m_gvg_rec_cost_l", nullptr}}) {
        auto& ui = Ui(section.part);
        window.SetAddView(&ui, section.place);
        if (section.picture)
            for (const char* face : {"btn", "btn_ef"}) ui.SetTextureSlice("layer", section.picture, face, "con_btn_00");
        ui.AfterClick(Late(this, [this, part = section.part](eUiBtnType type) {
            if (m_State != NONE || !IsOpen()) return;
            if (part == GameUiRecoverHP && type == eUiBtnType::Btn01) OpenConfirmDialog(eMode::SPEND_COST_REV);
            if (type != BTN) return;
            if (part == LayoutRecoverComment) return AskHelp();
            OpenConfirmDialog(part == GameUiRecoverHP       ? eMode::RECOVER_ATTACKER
                              : part == GameUiRecoverCost50 ? eMode::ITEM_BP_HALF
                                                            : eMode::ITEM_BP_FULL);
        }));
    }
    auto& attackers = Ui(GameUiRecoverHP);
    for (int32_t text : {0, 2, 3}) attackers.SetText(text, "");
    attackers.SetText(4, ComMes(common_GvGBtlRecoveryDialog_AttackInfo_02_Label) + "\r\n" +
                             ComMes(common_GvGBtlRecoveryDialog_AttackIntervalLabel));
    auto& state = TheState();
    for (auto [i, part, item, title] : {std::tuple{0, GameUiRecoverCost50, state.BP_RECOV_50_ITEM_ID(), 1706},
                                        {1, GameUiRecoverCostMax, state.BP_RECOV_FULL_ITEM_ID(), 1707}}) {
        auto& icon = m_ItemIconList[i] = New<CardItemLayout>();
        icon->SetCallbackInitLayout([item = item](CardItemLayout* card) { card->SetItemId(item); });
        icon->SetLayout();
        Ui(part).SetAddLayout("res_card_item", icon->RootLayout());
        Ui(part).SetText(0, ComMes(title));
        Ui(part).SetText(1, ComMes(common_GvGBtlRecoveryDialog_PossessionCount_00_Label));
    }
    Ui(LayoutRecoverComment).SetText(0, ComMes(common_GvGBtlRecoveryDialog_RecoveryCommentNotation));
    Ui(LayoutRecoverComment).SetText(1, ComMes(common_GvGBtlRecoveryDialog_AttackInfoComment_Label));
}

void MenuGvGBtlFormRecoveryDialog::Destroy() {
    UtilGame::SafeReleaseArray(m_ItemIconList);
    GvGBtlDialog::Destroy();
}

void MenuGvGBtlFormRecoveryDialog::Open() {
    auto& state = TheState();
    if (State::m_GoBattle) return;
    State::m_GvGBtlFState = EnGvGBtlFState::OpenRecoveryDialog;
    m_State = NONE;
    Show();
    auto& attackers = Ui(GameUiRecoverHP);
    attackers.SetButtonEnableTouchAndGray(eUiBtnType::Btn01,
                                          Player().BP() >= AttackersCost() && !state.IsAttackerFullHp());
    attackers.SetButtonEnableTouchAndGray(BTN, state.IsEnableRecoverAtk());
    UpdateCostRecoveryButton();
    Ui(LayoutRecoverComment)
        .SetButtonEnableTouchAndGray(BTN, Player().BP() < Player().BPMax() && state.IsEnableRecoveryComment);
}

void MenuGvGBtlFormRecoveryDialog::Close() {
    if (m_State == OPEN_CONFIRM_DLG) GameUiDialogMain::Instance()->Close();
    GvGBtlDialog::Close();
}

void MenuGvGBtlFormRecoveryDialog::UpdateCostRecoveryButton() {
    auto& state = TheState();
    for (auto [part, item] : {std::pair{GameUiRecoverCost50, state.BP_RECOV_50_ITEM_ID()},
                              {GameUiRecoverCostMax, state.BP_RECOV_FULL_ITEM_ID()}}) {
        int32_t count = GameUser::GetOwnerItemNumFromDbId(item);
        Ui(part).SetText(2, ToText(count) + "個");
        Ui(part).SetButtonEnableTouchAndGray(BTN, !State::IsPvE() && count > 0 && Player().BP() < Player().BPMax());
    }
}

void MenuGvGBtlFormRecoveryDialog::Update() {
    GvGBtlDialog::Update();
    if (!IsOpen()) return;
    Ui(GameUiRecoverHP).SetText(1, ComMes(common_GvGBtlRecoveryDialog_SpendCostLabel, {AttackersCost()}));
    for (auto& icon : m_ItemIconList)
        if (icon->GetItemId() > 0)
            icon->SetItemNumTxt(ComMes(common_ItemNum, {GameUser::GetOwnerItemNumFromDbId(icon->GetItemId())}));
    constexpr float TOLD_SEC = 0.5f;
    if (m_OpenConfirmTimer < 0 || (m_OpenConfirmTimer += Clock::FrameSeconds()) <= TOLD_SEC) return;
    m_OpenConfirmTimer = -1;
    State::m_GvGBtlFState = EnGvGBtlFState::RecoveryOffenseButtonPush;
}

void MenuGvGBtlFormRecoveryDialog::OpenConfirmDialog(int32_t mode) {
    auto& state = TheState();
    int32_t bp = Player().BP(), max = Player().BPMax();
    auto after = [&](float share, float rounds = 0) {
        return std::min(bp + ToInt(static_cast<float>(max) * share + rounds), std::max(BP_TOP, bp));
    };
    auto byItem = [&](int32_t percent, int32_t item) {
        return ComMes(common_GvGBtlRecoveryDialog_BPX_Confirm, {percent, GameUser::GetOwnerItemNumFromDbId(item), bp,
                                                                after(static_cast<float>(percent) / 100), BP_TOP});
    };
    int32_t full = GameUser::GetOwnerItemNumFromDbId(state.BP_RECOV_FULL_ITEM_ID());
    Question question{.size = eDialogSize::SIZE_M};
    switch (mode) {
        case eMode::RECOVER_ATTACKER:
            question.text =
                ComMes(common_GvGBtlRecoveryDialog_Break_Atk_Confirm, {bp, after(State::m_SystemRecoveryRate, 0.5f)});
            break;
        case eMode::ITEM_BP_FULL:
            question.text = ComMes(common_GvGBtlRecoveryDialog_BPFull_Confirm, {full, bp, after(1), BP_TOP});
            question.header = ComMes(common_GvGBtlRecoveryDialog_CostFullRecoveryLabel);
            break;
        case eMode::ITEM_BP_HALF:
            question.text = byItem(50, state.BP_RECOV_50_ITEM_ID());
            break;
        case eMode::ITEM_BP_10:
            question.text = byItem(10, state.BP_RECOV_10_ITEM_ID());
            break;
        case eMode::ITEM_BP_30:
            question.text = byItem(30, state.BP_RECOV_30_ITEM_ID());
            break;
        case eMode::RECOVER_DEFENDER:
            if (state.IsChanceTime(EnGvGGuild::Enemy))
                return Tell(ComMes(common_GvGBtlRecoveryDialog_Disable_Recovery));
            question.text = ComMes(common_GvGBtlRecoveryDialog_Break_Def_Confirm, {full});
            break;
        case eMode::SPEND_COST_REV:
            if (bp < AttackersCost()) return Tell(ComMes(common_GvGBtlRevivalWithBP2_Waring));
            question.size = eDialogSize::SIZE_S;
            question.text = ComMes(common_GvGBtlRevivalWithBP2_Confirm, {AttackersCost()});
            break;
        default:
            return;
    }
    m_Mode = mode;
    m_State = OPEN_CONFIRM_DLG;
    m_OpenConfirmTimer = 0;
    State::m_BlockAttack = true;
    Ask(question, this, &MenuGvGBtlFormRecoveryDialog::Confirmed);
    if (State::m_GvGAuxControl == EnGvGAuxControl::YesOnly)
        GameUiDialogMain::Instance()->SetButtonDisable(GameUiDialogMain::eBtnType::NO);
}

void MenuGvGBtlFormRecoveryDialog::Confirmed(eUiBtnType answer) {
    auto& state = TheState();
    State::m_BlockAttack = false;
    m_State = NONE;
    m_OpenConfirmTimer = -1;
    if (answer != eUiBtnType::Yes || !m_Res) return;
    auto send = [this](auto command, int32_t target) {
        command.ParamSend.TARGET = target;
        MenuGvGBtl::Send(std::move(command));
        Close();
    };
    switch (m_Mode) {
        case eMode::RECOVER_ATTACKER:
            state.IsPlayingRecoverySeAttacker = true;
            MenuGvGBtlFormRoot::m_ButtonTimer = 2;
            return send(NetWSCmd<GvG::RUN_RECOVERY>(), Corps::ATTACK);
        case eMode::RECOVER_DEFENDER:
            state.IsPlayingRecoverySeDefender = true;
            return send(NetWSCmd<GvG::RUN_RECOVERY>(), Corps::DEFENCE);
        case eMode::SPEND_COST_REV:
            State::m_GvGBtlFState = EnGvGBtlFState::RecoveryOffenseExecute;
            state.ForceStopRecoveryLoopSe();
            return send(NetWSCmd<GvG::RUN_REVIVAL_WITH_BP>(), Corps::ATTACK);
        case eMode::ITEM_BP_FULL:
            return UseItem(state.BP_RECOV_FULL_ITEM_ID());
        case eMode::ITEM_BP_HALF:
            return UseItem(state.BP_RECOV_50_ITEM_ID());
        case eMode::ITEM_BP_10:
            return UseItem(state.BP_RECOV_10_ITEM_ID());
        case eMode::ITEM_BP_30:
            return UseItem(state.BP_RECOV_30_ITEM_ID());
        default:
            return;
    }
}

void MenuGvGBtlFormRecoveryDialog::UseItem(int32_t item) {
    if (Player().BP() >= Player().BPMax()) {
        Close();
        return Tell(ComMes(common_GvGBtlRecoveryDialog_BP_Warning), eDialogSize::SIZE_M);
    }
    m_State = WAIT_COM;
    UseGvGResource(item, Late(this, [this] {
                       MenuGvGBtl::Send(NetWSCmd<GvG::USE_BP_RECOVERY_ITEM>());
                       m_State = NONE;
                       if (m_Res) Close();
                   }));
}

void MenuGvGBtlFormRecoveryDialog::AskHelp() {
    Close();
    TheState().UseRecoveryComment = 1;
    if (auto* chat = MenuGvGChat::Instance()) chat->OpenChat(GvGChatLayoutForm::eChatType::GVG_CHAT);
}

void MenuGvGBtlFormRecoveryDialog::ButtonDisable() {
    for (auto part :
         {LayoutRecoveryGvGDialog, GameUiRecoverHP, GameUiRecoverCost50, GameUiRecoverCostMax, LayoutRecoverComment})
        Ui(part).SetRaycastTargetTempOff();
}
void MenuGvGBtlFormRecoveryDialog::ButtonEnable() { Ui(GameUiRecoverHP).SetBtnRaycastTarget("con_btn_01", true); }

// --- Special moves and orders

void MenuGvGBtlFormOugiDialog::Init() {
    Setup(LayoutOugiDialog, CLOSES_IN_BATTLES);
    auto& window = Window();
    for (auto [text, message] : {std::pair{4, 1792}, {5, 1794}, {6, 1793}}) window.SetText(text, ComMes(message));
    window.SetAddView(&Ui(LayoutOugiScrRoot_Gourei), "sw_set_m_gvg_hg_sub_m_gvg_hg_scr_00");
    window.SetAddView(&Ui(LayoutOugiScrRoot_Ougi), "sw_set_m_gvg_hg_sub_m_gvg_hg_scr_01");
    m_ScrollListGourei = MakeList<MenuGvGBtlCellGourei>(Ui(LayoutOugiScrRoot_Gourei), 5);
    m_ScrollListOugi = MakeList<MenuGvGBtlCellOugi>(Ui(LayoutOugiScrRoot_Ougi), 5);
    for (auto& list : {m_ScrollListGourei, m_ScrollListOugi})
        list->SetOnClickEevnt(Late(this, [this](const ScrollValue& item) {
            if (auto* ougi = item.Get<GvG::sOugi>(); ougi && IsOpen()) Use(*ougi);
        }));
}
void MenuGvGBtlFormOugiDialog::Destroy() {
    ReleaseList(m_ScrollListGourei);
    ReleaseList(m_ScrollListOugi);
    GvGBtlDialog::Destroy();
}

void MenuGvGBtlFormOugiDialog::Open() {
    auto& window = Window();
    window.SetText(1, "/" + ToText(Player().HGMax()));
    window.SetText(2, ToText(Player().HG()));
    window.SetText(
        3, "<color=#ffff00><size=30>" + ToText(TheState().GuildBtlInfoOwner().GoreiCount()) + "</size></color>");
    m_GoreiOugiList.clear();
    m_NormalOugiList.clear();
    for (auto& ougi : Player().UsableOugiList)
        (GameParam::IsGoureiOugi(ougi.ABILITY_ID) ? m_GoreiOugiList : m_NormalOugiList).push_back(ougi);
    Show();
    SetItems(m_ScrollListGourei, m_GoreiOugiList);
    SetItems(m_ScrollListOugi, m_NormalOugiList);
    window.SetText(0, ComMes(common_GvGOrgOugiListMessage001));
    window.SetLayerDisp("sw_set_m_gvg_hg_con_txt_00", m_NormalOugiList.empty());
    TheState().InterimDispOugiDialog = false;
    State::m_GvGBtlFState = EnGvGBtlFState::OugiListButtonPush;
}

void MenuGvGBtlFormOugiDialog::Update() {
    GvGBtlDialog::Update();
    for (auto& list : {m_ScrollListGourei, m_ScrollListOugi}) {
        if (!list || !list->ContLoadMain() || !IsOpen()) continue;
        for (auto& cell : list->Cells())
            if (auto* ougi = As<MenuGvGBtlCellOugiSelectDialog>(cell)) ougi->UpdateCell();
    }
}

void MenuGvGBtlFormOugiDialog::Use(const GvG::sOugi& ougi) {
    MenuGvGBtl::Send(NetWSCmd<GvG::USE_ABILITY>([&](auto& send) { send.ABILITY_ID = ougi.ABILITY_ID; }));
    if (GameParam::IsKachikomiOugi(ougi.ABILITY_ID)) {
        TheState().KachikomiOugiID = ougi.ABILITY_ID;
        TheState().KachikomiOugiLevel = ougi.LEVEL;
        MenuGvGBtlFormRoot::m_ButtonTimer = 7;
    }
    State::m_GvGBtlFState =
        GameParam::IsGoureiOugi(ougi.ABILITY_ID) ? EnGvGBtlFState::GoureiExecute : EnGvGBtlFState::OugiExecute;
    // A lesson gives back what is touched next; other wars of quests have none.
    if (MenuPvEBtlTutorial::Instance) MenuGvGBtl::Instance()->NotifyButtonDisable();
    Close();
}

void MenuGvGBtlFormOugiDialog::AllDisable() {
    Window().SetRaycastTargetTempOff();
    for (auto& list : {m_ScrollListGourei, m_ScrollListOugi}) {
        list->SetEnableScrollV(false);
        for (auto& cell : list->Cells())
            if (cell->m_UiObject) cell->m_UiObject->SetRaycastTargetTempOff();
    }
}
void MenuGvGBtlFormOugiDialog::EnableCells(UiScrollList* list, bool raidsOnly) {
    for (auto& cell : list->Cells())
        if (cell->m_UiObject && (!raidsOnly || static_cast<MenuGvGBtlCellOugiSelectDialog&>(*cell).IsRaid()))
            cell->m_UiObject->SetBtnRaycastTarget("con_btn_00", true);
}

// --- Both guilds

namespace {
// The texts of a guild's half, from `first` on.
void FillGuild(GameUiObject& window, int32_t first, const std::string& name,
               const GvG::GET_SENKYOU::SENKYOU_DATA& data) {
    enum { PLAYER, POINT, ATTACK, DEFENCE, NAME, JOINED, JOINED_COUNT, RAIDERS, RAIDERS_COUNT, GUARDS, GUARDS_COUNT };
    auto of = [](int32_t now, int32_t all) {
        return "<color=#fee300>" + ToText(now) + "</color>/<size=20>" + ToText(all) + "</size>";
    };
    for (const auto& [text, value] : {std::pair<int32_t, std::string>{PLAYER, "プレイヤー"},
                                      {POINT, "獲得Pt"},
                                      {ATTACK, "攻撃"},
                                      {DEFENCE, "迎撃"},
                                      {NAME, name},
                                      {JOINED, "参加"},
                                      {RAIDERS, "襲撃部隊"},
                                      {GUARDS, "迎撃部隊"},
                                      {JOINED_COUNT, of(data.JOIN_NOW, data.JOIN_ALL)},
                                      {RAIDERS_COUNT, of(data.OFFENSE_NOW, data.OFFENSE_ALL)},
                                      {GUARDS_COUNT, of(data.DEFENSE_NOW, data.DEFENSE_ALL)}})
        window.SetText(first + text, value);
}
}  // namespace

void MenuGvGBtlFormGuildStatusDialog::Init() {
    Setup(LayoutGuildStatusDialog);
    Window().SetText(30, ComMes(common_BothGuilds));
    Window().SetAddView(&Ui(LayoutStatusScr0), "sw_set_m_gvg_status_sub_m_gvg_status_scr_00");
    Window().SetAddView(&Ui(LayoutStatusScr1), "sw_set_m_gvg_status_sub_m_gvg_status_scr_01");
    m_ScrollList[0] = MakeList<MenuGvGBtlCellGuildStatusDialog>(Ui(LayoutStatusScr1), 12);
    m_ScrollList[1] = MakeList<MenuGvGBtlCellGuildStatusDialog>(Ui(LayoutStatusScr0), 12);
    for (auto& list : m_ScrollList) list->SetOnClickEevnt(Late(this, [this] { Close(); }));
}
void MenuGvGBtlFormGuildStatusDialog::Destroy() {
    for (auto& list : m_ScrollList) ReleaseList(list);
    GvGBtlDialog::Destroy();
}

void MenuGvGBtlFormGuildStatusDialog::Open() {
    m_IsOpen = m_IsWaiting = true;
    m_TimeOutTimer = 0;
    TheState().m_SenkyouParam = nullptr;
    constexpr int32_t BOTH = 3;
    MenuGvGBtl::Send(NetWSCmd<GvG::GET_SENKYOU>([](auto& send) { send.TARGET = BOTH; }));
}
void MenuGvGBtlFormGuildStatusDialog::Close() {
    if (std::exchange(m_IsWaiting, false)) m_IsOpen = false;  // nothing to be seen yet
    GvGBtlDialog::Close();
}

void MenuGvGBtlFormGuildStatusDialog::Update() {
    GvGBtlDialog::Update();
    for (auto& list : m_ScrollList)
        if (list) list->ContLoadMain();
    if (!m_IsWaiting) return;
    constexpr float TIME_OUT_SEC = 10;
    m_TimeOutTimer += Clock::FrameSeconds();
    if (auto& reply = TheState().m_SenkyouParam; reply && reply->SENKYOU_LIST.size() >= 2) {
        m_IsWaiting = false;
        Show();
        Fill();
    } else if (m_TimeOutTimer > TIME_OUT_SEC) {
        Close();
    }
}

void MenuGvGBtlFormGuildStatusDialog::Fill() {
    constexpr int32_t FIRST_TEXT[] = {11, 0};
    constexpr const char* EMBLEM[] = {"res_emb_0001_b", "res_emb_0001_a"};
    for (int32_t guild : {0, 1}) {
        const auto& data = TheState().m_SenkyouParam->SENKYOU_LIST[static_cast<size_t>(guild)];
        const auto& info = TheState().GuildInfoList[guild];
        FillGuild(Window(), FIRST_TEXT[guild], info.Name, data);
        LayoutCache::GetIconEmblem(info.EmblemNo, Window().GetRawImageEx(EMBLEM[guild]));
        auto players = data.PLAYER_LIST;
        std::ranges::stable_sort(players, {}, &GvG::GET_SENKYOU::PLAYER::POST);
        SetItems(m_ScrollList[guild], players);
    }
}

// --- What lasts now

void MenuGvGBtlFormOugiDuringDialog::Init() {
    Setup(LayoutOugiDuringDialog);
    Window().SetText(0, ComMes(common_GvGBtlOugiDuringDialogTitle));
    Window().SetText(10, ComMes(common_GvGBtlDialogLabelDuringOugiOwn));
    Window().SetImageDisp("img_m_gvg_hg_cost", false);
    for (int32_t text : {1, 2}) Window().SetText(text, "");
}
void MenuGvGBtlFormOugiDuringEnemyDialog::Init() {
    Setup(LayoutOugiDuringEnemyDialog);
    Window().SetText(0, ComMes(common_GvGBtlOugiDuringDialogTitle));
    Window().SetText(3, ComMes(common_GvGBtlDialogLabelDuringOugiEnemy));
}
void MenuGvGBtlFormOugiDuringEnemyDialog::Open() {
    Window().SetText(1, ToText(Player().HG()) + "/" + ToText(Player().HGMax()));
    Show();
}

void MenuGvGBtlFormOugiDuringInfoDialog::Open(int32_t ougiId) {
    auto* ougi = GameParam::GetOugiFromDataIdOrNull(ougiId);
    if (IsOpen() || !ougi) return;
    Show();
    LayoutCache::GetIconOugi(ougi->GetParam(ParamOugi::eParam::ICON_NO), Window().GetRawImageEx("res_hg_0001"));
    Window().SetText(0, ougi->GetName());
    Window().SetText(1, ougi->GetComment());
    Window().SetText(2, ComMes(common_GvGBtlDialogLabelOugiDetail));
    m_WaitTimer = 0;
}
void MenuGvGBtlFormOugiDuringInfoDialog::Close() {
    if (m_WaitTimer > 1) GvGBtlDialog::Close();
}
void MenuGvGBtlFormOugiDuringInfoDialog::Update() {
    m_WaitTimer += Clock::FrameSeconds();
    GvGBtlDialog::Update();
}
