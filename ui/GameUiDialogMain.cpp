#include "ui/GameUiDialogMain.h"

#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "features/events/ScoutArenaMgr.h"
#include "framework/screen/MenuMan.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/ErrorPageStackBase.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/ComInput.h"
#include "ui/GameUiContDialog.h"
#include "ui/GameUiDialogJobs.h"
#include "ui/home/HomeUtil.h"

namespace {
using B = GameUiDialogMain::eBtnType;
using Set = GameUiDialogMain::eBtnSet;
using Size = GameUiDialogMain::eDialogSize;
using T = GameTextData::eTextNo;

std::string Label(int32_t text) { return GameTextData::GetTextData(text); }
std::string Label(int32_t message, int32_t instead) {
    return message < 0 ? Label(instead) : GameMessage::GetUiMes(message);
}
std::string Money(int64_t amount) { return UtilGame::GetMoneyMsgComma(amount, false); }
int64_t Held(int32_t kind, int32_t id, int64_t given) {
    return given < 0 ? HomeUtil::GetRewardNumNow(static_cast<eRewardKind>(kind), id) : given;
}
bool IsTutorial() { return GameTuto::Instance() && GameTuto::Instance()->ChkPlay(); }
}  // namespace

GameUiDialogMain::GameUiDialogMain() { m_Instance = this; }
GameUiDialogMain::~GameUiDialogMain() { GameUiContDialog::SetReleaseLayout(); }

// --- What all requests share

void GameUiDialogMain::ClearRequest() {
    m_DialogData = {};
    m_DialogData.m_ItemValue = m_DialogData.m_AbilityImageId = -1;
    m_DialogData.m_CloseSec = -1;
    m_DialogData.m_BtnSe.fill(eSeSys::NONE);
    m_DialogExtraData = {};
}

void GameUiDialogMain::SetDispDialogBase(eDialogSize size, Text message, Text title, float sec, Text header) {
    // Whoever asked before gets no answer any more, nor the one to this question.
    Unanswered(m_AnswerNext);
    // The guild buff's caller disables a button before he asks.
    auto disabled = m_DialogData.m_BtnDisableFg;
    ClearRequest();
    if (size == Size::GUILD_BUFF) m_DialogData.m_BtnDisableFg = disabled;
    auto& data = m_DialogData;
    data.m_TextMain = message;
    data.m_TextTitle = title;
    data.m_HeaderImageName = header;
    data.m_TextMainAnchor = eTextAnchor::MIDDLE_CENTER;
    data.m_DialogSize = size;
    data.m_CanvasType = GameUpdateTypes::eCanvasType::SYSTEM;
    data.m_CloseSec = sec;
    data.m_ScrCloseReq = false;
    data.m_RewardList = std::make_shared<std::vector<sRewardList>>();
    data.m_BtnUseFg[B::SCR] = true;
    data.m_SetDataFg = m_DispStartBeforeFg = true;
    m_BtnSet = Set::OTHER;
    AndroidBackKeyBtn = eUiBtnType::None;
    m_BackKey.Block();
}

void GameUiDialogMain::Use(std::initializer_list<Button> buttons) {
    for (auto& button : buttons) {
        m_DialogData.m_BtnUseFg[button.type] = true;
        m_DialogData.m_TextBtn[button.type] = button.label;
    }
}

void GameUiDialogMain::Request(eDialogSize size, Text message, Text title, Text header, bool dialogBackup, eBtnSet set,
                               std::initializer_list<Button> buttons, float sec) {
    SetDispDialogBase(size, message, title, sec, header);
    Use(buttons);
    m_BtnSet = set;
    Backup(dialogBackup);
}

namespace {
GameUiDialogMain::GameUiDialogData Copy(const GameUiDialogMain::GameUiDialogData& data) {
    auto copy = data;
    copy.m_RewardList = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>(*data.m_RewardList);
    return copy;
}
}  // namespace

void GameUiDialogMain::Backup(bool dialogBackup) {
    if (!dialogBackup) return;
    m_DialogDataBk = Copy(m_DialogData);
    m_BtnSetBk = m_BtnSet;
}

void GameUiDialogMain::OpenBackupDialog() {
    if (!m_DialogDataBk) return;
    m_DialogData = Copy(*m_DialogDataBk);
    m_BtnSet = m_BtnSetBk;
    if (m_DialogExtraDataBk) m_DialogExtraData = *m_DialogExtraDataBk;
    m_DispStartBeforeFg = true;
    m_BackKey.Block();
}

// --- Messages

void GameUiDialogMain::SetDispDialogOk(eDialogSize size, Text message, Text title, Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::OK_ONLY, {{B::OK, Label(T::TITLE_BTN_TEXT_OK)}});
}
void GameUiDialogMain::SetDispDialogYesNo(eDialogSize size, Text message, Text title, Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::YES_NO,
            {{B::YES, Label(T::TITLE_BTN_YES)}, {B::NO, Label(T::TITLE_BTN_NO)}});
}
void GameUiDialogMain::SetDispDialogDecideCancel(eDialogSize size, Text message, Text title, Text header,
                                                 bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::DECIDE_CANCEL,
            {{B::DECIDE, Label(T::TITLE_BTN_DECIDE)}, {B::CANCEL, Label(T::TITLE_BTN_CANCEL)}});
}
void GameUiDialogMain::SetDispDialogClose(eDialogSize size, Text message, Text title, Text header, bool dialogBackup) {
    Request(size, message, title, header, false, Set::CLOSE_ONLY, {{B::CLOSE, {}}});
    m_DialogData.m_ScrCloseReq = true;
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogTouchScr(eDialogSize size, Text message, Text title, Text header,
                                             bool dialogBackup) {
    SetDispDialogClose(size, message, title, header, dialogBackup);
}
void GameUiDialogMain::SetDispDialogTransactionLaw(eDialogSize size, Text message, Text title, Text header,
                                                   bool dialogBackup) {
    Request(size, message, title, header, false, Set::CLOSE_ONLY, {{B::CLOSE, {}}});
    m_DialogData.m_BtnUseFg[B::SCR] = false;
    m_DialogData.m_TextMainAnchor = eTextAnchor::MIDDLE_LEFT;
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogButtonNone(eDialogSize size, float sec, Text message, Text title, Text header,
                                               bool dialogBackup) {
    Request(size, message, title, header, false, Set::NONE, {}, sec);
    m_DialogData.m_BtnUseFg[B::SCR] = false;
    Backup(dialogBackup);
}

// --- Buttons with the caller's own texts

void GameUiDialogMain::SetDispDialogButton1(eDialogSize size, Text message, Text but1, Text title, Text header,
                                            bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::OTHER, {{B::BTN1_1, but1}});
}
void GameUiDialogMain::SetDispDialogButton2(eDialogSize size, Text message, Text but1, Text but2, Text title,
                                            Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::OTHER, {{B::BTN2_1, but1}, {B::BTN2_2, but2}});
}
void GameUiDialogMain::SetDispDialogButton2Close(eDialogSize size, Text message, Text but1, Text but2, Text title,
                                                 Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::OTHER,
            {{B::BTN2_1, but1}, {B::BTN2_2, but2}, {B::CLOSE, {}}});
}
void GameUiDialogMain::SetDispDialogButton3(eDialogSize size, Text message, Text but1, Text but2, Text but3, Text title,
                                            Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::OTHER,
            {{B::BTN3_1, but1}, {B::BTN3_2, but2}, {B::BTN3_3, but3}});
}
void GameUiDialogMain::SetDispDialogButtonDispatch(eDialogSize size, Text message, Text but1, Text but2, Text but3,
                                                   Text title, Text header) {
    SetDispDialogButton3(size, message, but1, but2, but3, title, header, false);
    m_DialogData.m_DispatchFg[B::BTN3_3] = true;
}
void GameUiDialogMain::SetDispDialogButton2Cancel(eDialogSize size, Text message, Text but1, Text but2, Text title,
                                                  Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::CANCEL,
            {{B::BTN3_1, but1}, {B::BTN3_2, but2}, {B::CANCEL, Label(T::TITLE_BTN_CANCEL)}});
}
void GameUiDialogMain::SetDispDialogButton3Cancel(eDialogSize size, Text message, Text but1, Text but2, Text but3,
                                                  Text title, Text header, bool dialogBackup) {
    Request(size, message, title, header, dialogBackup, Set::CANCEL,
            {{B::BTN3_1, but1}, {B::BTN3_2, but2}, {B::BTN3_3, but3}, {B::CLOSE, {}}});
}
void GameUiDialogMain::SetDispDialogAppReviewAndroid(eDialogSize size, Text message, Text but1, Text but2, Text title,
                                                     Text header, bool dialogBackup) {
    Request(size, message, title, header, false, Set::YES_NO, {{B::YES, but1}, {B::NO, but2}});
    m_DialogData.m_BtnUseFg[B::SCR] = false;
    m_DialogData.m_ScrCloseReq = true;
    Backup(dialogBackup);
}

// --- Text entry and rewards

void GameUiDialogMain::SetDispDialogInput2(Text msg, Text title, Text header, bool dialogBackup) {
    Request(Size::INPUT_2, msg, title, header, dialogBackup, Set::YES_NO,
            {{B::YES, Label(T::TITLE_BTN_YES)}, {B::NO, Label(T::TITLE_BTN_NO)}, {B::BTN1_1, {}}, {B::BTN2_1, {}}});
}
void GameUiDialogMain::SetDispDialogRewardList(RewardList list, Text title, Text header, bool dialogBackup) {
    Request(Size::SIZE_L, {}, title, header, false, Set::CLOSE_ONLY, {{B::CLOSE, {}}});
    m_DialogData.m_ScrCloseReq = true;
    if (list) m_DialogData.m_RewardList = std::move(list);
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogRewardListYesNo(RewardList list, Text title, Text header, bool dialogBackup) {
    SetDispDialogRewardList(std::move(list), title, header, false);
    Use({{B::YES, Label(T::TITLE_BTN_YES)}, {B::NO, Label(T::TITLE_BTN_NO)}});
    m_BtnSet = Set::YES_NO;
    Backup(dialogBackup);
}

// --- Use of items

void GameUiDialogMain::SetItem(int32_t item_kind, int32_t item_value) {
    m_DialogData.m_ItemKind = item_kind;
    m_DialogData.m_ItemValue = item_value;
}
void GameUiDialogMain::LegalNotice(int32_t item_kind) {
    m_DialogData.m_BtnUseFg[B::BTN1_1] = false;
    if (item_kind == eRewardKind::MAG_STONE) Use({{B::BTN1_1, Label(T::TITLE_BTN_TEXT_TRANSACTION_LAW)}});
}

void GameUiDialogMain::SetDispDialogUse(int32_t item_kind, int32_t item_value, int32_t use_num, Text mainText,
                                        Text subMessage, Text title, int32_t yes_label, int32_t no_label,
                                        int64_t haveNum, bool dialogBackup) {
    int64_t held = Held(item_kind, item_value, haveNum);
    Request(Size::USE_2, mainText, title, {}, false, Set::YES_NO,
            {{B::YES, Label(yes_label, T::TITLE_BTN_YES)}, {B::NO, Label(no_label, T::TITLE_BTN_NO)}});
    SetItem(item_kind, item_value);
    LegalNotice(item_kind);
    m_DialogData.m_TextSub = use_num == 0 ? GameMessage::GetComMes(common_HaveNum001, {Money(held)})
                                          : GameMessage::GetComMes(common_FromTo, {Money(held), Money(held - use_num)});
    m_DialogData.m_TextSub2 = subMessage;
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogUseOk(int32_t ItemId, Text mainText, Text subMessage, Text sub2Message, Text title,
                                          bool dialogBackup) {
    Request(Size::USE_2, mainText, title, {}, false, Set::OK_ONLY, {{B::OK, Label(T::TITLE_BTN_TEXT_OK)}});
    SetItem(eRewardKind::ITEM, ItemId);
    m_DialogData.m_TextSub = subMessage;
    m_DialogData.m_TextSub2 = sub2Message;
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogUseThreeButton(int32_t item_kind, int32_t item_value, int32_t use_num,
                                                   Text mainText, Text subMessage, Text title, Text but3, int32_t,
                                                   int32_t, int64_t haveNum, bool dialogBackup) {
    int64_t held = Held(item_kind, item_value, haveNum);
    Request(Size::USE_2, mainText, title, {}, false, Set::OTHER,
            {{B::BTN3_1, Label(T::TITLE_BTN_NO)}, {B::BTN3_2, Label(T::TITLE_BTN_YES)}, {B::BTN3_3, but3}});
    SetItem(item_kind, item_value);
    m_DialogData.m_BtnDisableFg[B::BTN3_2] = held < 1;
    m_DialogData.m_TextSub =
        GameMessage::GetComMes(common_FromTo, {Money(held), Money(held < 1 ? held : held - use_num)});
    m_DialogData.m_TextSub2 = subMessage;
    Backup(dialogBackup);
}
void GameUiDialogMain::SetDispDialogUseFourButton(int32_t item_kind, int32_t item_value, int32_t use_num,
                                                  int32_t use_num2, Text mainText, Text subMessage, Text title,
                                                  Text but1, Text but2, Text but4, int64_t haveNum, bool dialogBackup) {
    int64_t held = Held(item_kind, item_value, haveNum);
    Request(Size::USE_8, mainText, title, {}, false, Set::OTHER,
            {{B::BTN3_1, but2}, {B::BTN3_2, but1}, {B::BTN3_3, Label(T::TITLE_BTN_NO)}, {B::BTN4_4, but4}});
    SetItem(item_kind, item_value);
    m_DialogData.m_BtnDisableFg[B::BTN3_2] = held < use_num;
    m_DialogData.m_BtnDisableFg[B::BTN3_1] = held < use_num2;
    m_DialogData.m_TextSub = GameMessage::GetComMes(common_HaveNum001, {Money(held)});
    m_DialogData.m_TextSub2 = subMessage;
    Backup(dialogBackup);
}

void GameUiDialogMain::SetDispDialogGuildBuff(int32_t item_kind, int32_t item_value, int32_t use_num, int32_t now_value,
                                              int32_t max_value, bool is_over, bool already_exec, int32_t yes_label,
                                              int32_t no_label, int64_t haveNum, bool dialogBackup) {
    auto* arena = ScoutArenaMgr::Instance();
    int32_t now[] = {arena->m_AttackBonus, arena->m_DefenseBonus, arena->m_CriticalBonus, arena->m_BSCTBonus};
    int32_t step[] = {arena->m_AttackBonusConst, arena->m_DefenseBonusConst, arena->m_CriticalBonusConst,
                      arena->m_BSCTBonusConst};
    int32_t kinds = arena->m_BSCTBonusConst >= 1 ? 4 : 3;
    auto bonuses = [&](int32_t message3, int32_t message4, auto value) {
        TextArgs values;
        for (int32_t i = 0; i < kinds; ++i) values.emplace_back(value(i)), values.emplace_back(max_value * step[i]);
        return GameMessage::GetUiMes(kinds == 4 ? message4 : message3, values);
    };
    std::string current = bonuses(585, 573, [&](int32_t i) { return now[i]; });

    bool stone = item_kind == eRewardKind::MAG_STONE;
    auto* item = stone ? nullptr : GameParam::GetItemFromDataIdOrNull(item_value);
    int64_t held = Held(item_kind, item_value, haveNum);
    Request(Size::GUILD_BUFF,
            stone  ? GameMessage::GetUiMes(ui_CallBackStones)
            : item ? item->m_Name
                   : "",
            "確認", {}, false, Set::YES_NO,
            {{B::YES, Label(yes_label, T::TITLE_BTN_YES)}, {B::NO, Label(no_label, T::TITLE_BTN_NO)}});
    SetItem(item_kind, item_value);
    LegalNotice(item_kind);
    m_DialogData.m_ScrCloseReq = true;
    m_DialogData.m_TextSub =
        stone ? GameMessage::GetUiMes(ui_ScoutArena_GuildBuff05, {use_num}) : GameMessage::GetUiMes(ui_UseItems);
    m_DialogExtraData = {GameMessage::GetUiMes(ui_GuildBlessing), "", current, current,
                         GameMessage::GetComMes(common_UsesPieces, {use_num})};
    if (is_over || already_exec) {
        m_DialogData.m_TextSub2 = GameMessage::GetUiMes(is_over ? ui_NoFurtherStrength : ui_AlreadyStrengthened);
    } else {
        m_DialogData.m_TextSub2 = GameMessage::GetComMes(common_FromTo, {Money(held), Money(held - use_num)});
        m_DialogExtraData.m_TextExtra4 = bonuses(586, 574, [&](int32_t i) { return (now_value + 1) * step[i]; });
    }
    Backup(dialogBackup);
    if (dialogBackup) m_DialogExtraDataBk = m_DialogExtraData;
}

void GameUiDialogMain::SetDispDialogUnlockSkill(const std::vector<int32_t>& inSkillPanel, int64_t inUnitDbId,
                                                bool dialogBackup) {
    using Kind = GameCardDataAdapter::SkillKind;
    struct Row {
        int32_t panel;
        Kind skill;
        bool fixedIcon;
    };
    constexpr Row ROWS[] = {{2, Kind::SKILLATTACK, true}, {3, Kind::HEATACTION, true}, {4, Kind::OUGI, false},
                            {6, Kind::ABILITYA, false},   {7, Kind::ABILITYB, false},  {8, Kind::ABILITYC, false}};
    int32_t panel = inSkillPanel.size() > 1 ? inSkillPanel[1] : -1, ability = 1;
    auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(inUnitDbId);
    std::string name;
    bool fixedIcon = false;
    for (auto& row : ROWS) {
        if (row.panel != panel || !card) continue;
        auto& skill = card->GetCardSkillData(GameCardDataAdapter::SkillDataKind::CURRENT, row.skill);
        if (skill.Id >= 0) name = "【" + skill.Name() + "】";
        fixedIcon = row.fixedIcon;
        if (!fixedIcon) ability = skill.Id;
    }
    Request(Size::ITEM, name + "を解放しました。", {}, {}, false, Set::OK_ONLY, {{B::OK, Label(T::TITLE_BTN_TEXT_OK)}});
    m_DialogData.m_SkillTextrue = fixedIcon;
    if (auto* record = fixedIcon ? nullptr : GameParam::GetAbilityFromDataIdOrNull(ability))
        m_DialogData.m_AbilityImageId = record->GetIconNo();
    Backup(dialogBackup);
}

// --- Changes before the next frame

void GameUiDialogMain::SetDispDialogScrButton() { m_DialogData.m_ScrCloseReq = true; }
void GameUiDialogMain::SetTextMainAnchor(eTextAnchor anchor) { m_DialogData.m_TextMainAnchor = anchor; }
void GameUiDialogMain::SetGreyButtonImageUseFg(eBtnType btn, bool use) { m_DialogData.m_BtnImageGreyFg[btn] = use; }
void GameUiDialogMain::SetRedButtonImageUseFg(eBtnType btn, bool use) { m_DialogData.m_BtnImageRedFg[btn] = use; }
void GameUiDialogMain::SetCanvasChange(GameUpdateTypes::eCanvasType type) { m_DialogData.m_CanvasType = type; }
void GameUiDialogMain::SetButtonDisable(eBtnType btn) { m_DialogData.m_BtnDisableFg[btn] = true; }
void GameUiDialogMain::SetButtonEnable(eBtnType btn) { m_DialogData.m_BtnDisableFg[btn] = false; }
void GameUiDialogMain::SetOpenSe(eSeSys se) { m_DialogData.m_OpenSe = se; }
void GameUiDialogMain::SetOkSe(eSeSys se) { m_DialogData.m_OkSe = se; }
void GameUiDialogMain::SetYesSe(eSeSys se) { m_DialogData.m_YesSe = se; }
void GameUiDialogMain::SetBtnSe(eBtnType btnType, eSeSys se) { m_DialogData.m_BtnSe[btnType] = se; }
void GameUiDialogMain::SetBtnSet(eBtnSet inSet) { m_BtnSet = inSet; }

GameUiDialogMain::GameUiDialogData GameUiDialogMain::TakeRequest() {
    m_DialogData.m_SetDataFg = m_DispStartBeforeFg = false;
    Unanswered(m_AnswerShown);
    m_AnswerShown = std::exchange(m_AnswerNext, nullptr);
    auto request = m_DialogData;
    m_DialogData.m_BtnDisableFg = {};  // those that are set from now on are meant for the next one
    return request;
}

// --- Answers

bool GameUiDialogMain::GetDialogInitialize() const { return m_DialogData.m_SetDataFg || m_DispFg; }
bool GameUiDialogMain::GetDialogOpen() const { return m_DispFg; }
bool GameUiDialogMain::GetDialogCloseComp() const { return !m_DispStartBeforeFg && !m_DispFg; }
std::string GameUiDialogMain::GetInputString() const { return GameUiContDialog::GetInputString(); }
GameUiDialogMain::eBtnSet GameUiDialogMain::GetDialogBtnSet() const { return m_BtnSet; }
GameUiDialogMain::eDialogSize GameUiDialogMain::GetDialogSize() const { return m_DialogData.m_DialogSize; }

eUiBtnType GameUiDialogMain::StandardBackButton() const {
    switch (m_BtnSet) {
        case Set::CLOSE_ONLY:
            return eUiBtnType::Close;
        case Set::OK_ONLY:
            return eUiBtnType::Ok;
        case Set::YES_NO:
            return eUiBtnType::No;
        case Set::CANCEL:
            return eUiBtnType::Cancel;
        case Set::SCR:
            return eUiBtnType::Scr;
        default:
            return eUiBtnType::None;
    }
}
eUiBtnType GameUiDialogMain::GetBackButton() const {
    auto standard = StandardBackButton();
    return standard == eUiBtnType::None ? AndroidBackKeyBtn : standard;
}

// --- The shown window

void GameUiDialogMain::UpdateTextMain(Text body) { GameUiContDialog::SetTextMain(body); }
void GameUiDialogMain::UpdateTextTitle(Text title) { GameUiContDialog::SetTextTitle(title); }
void GameUiDialogMain::Close() {
    if (m_StackDialog) GameUiContDialog::CloseReq();
}
void GameUiDialogMain::ForceClose() {
    if (m_CloseReq || !m_StackDialog) return;
    GameUiContDialog::ForceClose();
    m_CloseReq = true;
}

void GameUiDialogMain::Finish() {
    MenuMan::MenuStackPop(m_StackDialog);
    m_StackDialog = nullptr;
    m_DispFg = m_CloseReq = false;
    if (!m_DialogData.m_SetDataFg) Unanswered(m_AnswerNext);  // ended before it was shown
    if (m_AnswerShown) Answered();
}

void GameUiDialogMain::Answered() {
    eUiBtnType button = GameUiContDialog::GetPushBtnType();
    if (GameUiContDialog::IsTextEntry(button)) return;  // the window comes back after it
    std::exchange(m_AnswerShown, nullptr)(button);
}
void GameUiDialogMain::Unanswered(Answer& answer) {
    if (answer) m_Unanswered.push_back(std::exchange(answer, nullptr));
}

// Once a window.
void GameUiDialogMain::ContBackKey() {
    auto* input = ComInput::Instance();
    if (!m_AndroidBackEnable || !input || !input->ChkAndroidBackKey() || IsTutorial()) return;
    m_AndroidBackEnable = false;
    auto button = AndroidBackKeyBtn != eUiBtnType::None ? AndroidBackKeyBtn : StandardBackButton();
    if (button != eUiBtnType::None) GameUiContDialog::SetPushBtnType(button);
}

void GameUiDialogMain::ContMain() {
    if (!m_Unanswered.empty()) {
        auto answer = std::move(m_Unanswered.front());
        m_Unanswered.pop_front();
        answer(eUiBtnType::None);
    }
    if (GameUiContDialog::IsAlone()) {
        if (!m_BackKey.IsSet()) m_BackKey.Block(), m_AndroidBackEnable = true;
        ContBackKey();
        if (!GameUiContDialog::ContAlone() && m_AnswerShown) Answered();
    } else if (m_AnswerShown && !m_DispFg && !ComKeyboard::GetInstance()) {
        Unanswered(m_AnswerShown);  // the text entry went without a word
    }
    if (m_DispFg) {
        bool gone = MenuMan::m_MenuCurrent != m_StackDialog &&
                    std::ranges::find(MenuMan::m_MenuStackTbl, m_StackDialog) == MenuMan::m_MenuStackTbl.end();
        if (gone) {  // with all the scene's screens
            ForceClose();
        } else if (m_StackDialog->IsCreate()) {
            ContBackKey();
        }
        if (m_StackDialog->IsClosed() || m_CloseReq) Finish();
    } else if (m_DialogData.m_SetDataFg) {
        m_DispStartBeforeFg = false;
        m_AndroidBackEnable = true;
        if (!GameUpdate::IsAccessRetry && SceneHome::IsTransition() && !MenuMan::FindStackType<ErrorPageStackBase>()) {
            ClearRequest();
            Unanswered(m_AnswerNext);
            m_DispFg = m_CloseReq = false;
        } else {
            m_StackDialog = New<GameUiStackDialog>();
            MenuMan::MenuStackPush(m_StackDialog);
            m_DialogData.m_SetDataFg = false;
            m_DispFg = true;
        }
    }
    if (!GetDialogInitialize() && !GameUiContDialog::IsAlone()) m_BackKey.Clear();
}
