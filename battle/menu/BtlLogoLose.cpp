#include "battle/menu/BtlLogoLose.h"

#include "assets/GameSound.h"
#include "battle/GameBattle.h"
#include "battle/calc/BtlCalcMain.h"
#include "battle/effect/BtlEffectMain.h"
#include "battle/effect/BtlSound.h"
#include "battle/menu/TowerEventResult.h"
#include "battle/net/BtlComAccess.h"
#include "battle/scene/SceneBtl.h"
#include "data/master/GameParam.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/messages/GameTextData.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "features/events/NetTowerCache.h"
#include "features/shop/MenuMiniShop.h"
#include "framework/screen/MenuButton.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "game/UtilGame.h"
#include "presentation/CardItemLayout.h"
#include "presentation/EffectManager.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/GameUiDialogMain.h"
#include "ui/UiButtonAnimeBase.h"

namespace {
using Long = GameBattle::eQuestLong;
using Int = GameBattle::eQuestInt;
using Kind = eBattleKind;
using Dialog = GameUiDialogMain;
using Button = eUiBtnType;
constexpr auto CONTINUE = Button::Btn00, RETIRE = Button::Btn01, TOKUSHOU = Button::Btn02;

int32_t ContinueItems() { return GameUser::GetOwnerItemNumFromItemKind(eItemKind::BTL_CONTINUE); }
bool IsKnownToServer() { return GameBattle::m_QuestListLong[Long::USER_QUEST_ID] >= 0; }
std::string ItemName(const ParamItem* item) { return item ? item->GetItemName() : ""; }
std::string Comma(int64_t number) { return UtilGame::GetNumberMsgComma(number); }
}  // namespace

// --- Steps

void BtlResultLogoLose::ContMain() {
    using Step = eStepMain;
    auto* calc = SceneBtl::CalcMain();
    if (!calc) return;
    ContStepMain();
    calc->m_ResultLogoLoseStepMain = m_StepMain;
    if (auto* input = ComInput::Instance()) input->SetAndroidBackKeyStop();
    switch (m_StepMain) {
        case Step::INIT_START:
            m_FinishAnimFg = m_ContinueReq = m_RetireReq = false;
            if (calc->GetBattleKind() != Kind::TOWER) GameBattle::m_BtlAutoRepeatFg = false;
            calc->SetPlayVoice(0, 0, eVoice::BTL_DEFEATED);
            return SetStepMainNext();
        case Step::CONT_WAIT_LOSE_LOGO:
            if (m_StepMainSec > WIN_LOGO_DISP_SEC) SetStepMainNext();
            return;
        case Step::CONT_WAIT_LOSE_MENU:
            if (m_ContinueReq) {
                calc->SetPlayVoice(0, 0, eVoice::BTL_CONTINUE);
                SetStepMainReq(Step::CONT_WAIT_CONTINUE);
            } else if (m_RetireReq || calc->ChkBtlReplay()) {
                SetStepMainReq(Step::CONT_WAIT_ERASE1);
            }
            return;
        case Step::CONT_WAIT_CONTINUE:
            return ContContinue();
        case Step::CONT_WAIT_ERASE1:
        case Step::CONT_WAIT_ERASE2:
            if (m_FinishAnimFg) SetStepMainReq(Step::FINISH_ALL);
            return;
        default:
            return SetStepReleaseReq();
    }
}

void BtlResultLogoLose::ContContinue() {
    if (First() && !GameBattle::m_GvGAIBattle) {
        m_AccessReq = true;
        m_AccessEndFg = false;
        SceneBtl::CalcMain()->m_Sound->SetPlaySe(eSeBattle::CONTINUE);
    } else if (m_AccessEndFg || GameBattle::m_GvGAIBattle) {
        SetStepMainReq(eStepMain::CONT_WAIT_ERASE2);
    }
}

// --- Layouts

BtlResUiLogoLoseMain::BtlResUiLogoLoseMain() = default;
BtlResUiLogoLoseMain::~BtlResUiLogoLoseMain() = default;

void BtlResUiLogoLoseMain::ContInitLayout() {
    auto& battle = *SceneBtl::CalcMain()->m_BattleMain;
    int32_t kind = SceneBtl::CalcMain()->GetBattleKind();
    bool timed = kind == Kind::RAID || kind == Kind::DISPATCH || kind == Kind::DUNGEON;
    m_TimeUpFg = timed && battle.m_Setting->m_Result == eBattleResult::RAID_TIMEUP;
    m_NoButtonFg =
        timed || kind == Kind::ARENA || battle.m_ContinueNum >= GameBattle::m_QuestListInt[Int::CONTINUE_COUNT];
    m_UiObject = Load(m_TimeUpFg     ? "m_result/root_m_result_timeup2"
                      : m_NoButtonFg ? "m_result/root_m_result_lose3"
                                     : "m_result/root_m_result_lose");
    m_InOutLayer = m_TimeUpFg     ? "root_m_result_timeup2_img_btl_logo_timeup"
                   : m_NoButtonFg ? "root_m_result_lose3_img_battle_end_lose"
                                  : "root_m_result_lose_img_battle_end_lose";
    m_CardItemObject = New<CardItemLayout>();
    m_CardItemObject->SetLayout();
}

bool BtlResUiLogoLoseMain::ChkCards() { return m_CardItemObject->GetIsReadyLayout(); }

void BtlResUiLogoLoseMain::Destroy() {
    UtilGame::SafeRelease(m_CardItemObject);
    BtlScreenRes::Destroy();
}

// --- Form

BtlFormUiLogoLoseMain::BtlFormUiLogoLoseMain(Ptr<BtlResultLogoLose> steps, Ptr<BtlResUiLogoLoseMain> res)
    : m_ResultLogoLose(steps), m_ResUiLogoLoseMain(res) {
    GameManager::InitVibration();
}

void BtlFormUiLogoLoseMain::ContForm() {
    if (m_StepMain == eStepForm::CONT_WAIT) ContWait();
    if (m_StepMain == eStepForm::DISP_SHOP && !MenuMan::FindStackType<MenuMiniShopStack>()) {
        SetStepMainReq(eStepForm::CONT_WAIT);
        SetChoice(true);
    }
}

void BtlFormUiLogoLoseMain::ContInitStart() {
    auto& object = *m_ResUiLogoLoseMain->m_UiObject;
    object.SetInOutLayer(m_ResUiLogoLoseMain->m_InOutLayer);
    object.SetInOutAnime("s_00", "e_00");
    GameManager::StartVibration();
    if (!m_ResUiLogoLoseMain->m_NoButtonFg) InitButtons();
    object.SetCanvasType(GameUiObject::eCanvasType::OVER);
    object.SetActive(true);
    SceneBtl::CalcMain()->m_Sound->SetPlaySe(eSeBattle::BTL_LOSE);
}

void BtlFormUiLogoLoseMain::InitButtons() {
    auto& object = *m_ResUiLogoLoseMain->m_UiObject;
    m_MenuButton->AddButton(&object,
                            [this](UiButtonAnimeBase*, const UiButtonAnimeEventArgs& args) { OnButton(args.btnType); });
    if (auto* button = object.GetButton(CONTINUE))
        button->SetOnClickSeReq(eSeSys::NONE);  // its own sound is the choice's
    object.SetBtnText(CONTINUE, GameMessage::GetUiMes(ui_Revive));
    object.SetBtnText(RETIRE, GameMessage::GetUiMes(ui_GiveUp));
    auto& card = *m_ResUiLogoLoseMain->m_CardItemObject;
    int32_t owned = ContinueItems();
    bool stones = owned < CONTINUE_ITEM_NEED_NUM;
    if (stones) {
        SetMagStoneData();
        object.SetBtnText(TOKUSHOU, GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW));
        card.SetRewardItem(eRewardKind::MAG_STONE, 0);
    } else {
        const auto* item = GameParam::GetItemFromItemKind(eItemKind::BTL_CONTINUE);
        object.SetText(0, GameMessage::GetComMes(common_ContinueWithItem, {ItemName(item), CONTINUE_ITEM_NEED_NUM}));
        object.SetText(
            1, GameMessage::GetComMes(common_HeldCountFromTo, {Comma(owned), Comma(owned - CONTINUE_ITEM_NEED_NUM)}));
        object.SetText(2, "");
        m_ShortageDiaFlg = false;
        card.SetRewardItem(eRewardKind::ITEM, item ? item->GetParam(ParamItem::DATA_ID) : 0);
    }
    object.SetButtonVisible(TOKUSHOU, stones);
    object.SetText(3, GameMessage::GetComMes(common_ContinueHint));
    object.SetAddView(card.m_RootLayout, "sw_temp_res_card_item_01_res_card_item_00");
}

void BtlFormUiLogoLoseMain::SetMagStoneData() {
    auto& object = *m_ResUiLogoLoseMain->m_UiObject;
    int32_t cost = GameOption::BtlContinueCost(), owned = GameUser::AllStone(), rest = owned - cost;
    object.SetText(
        0, GameMessage::GetComMes(common_ContinueWithItem, {ItemName(GameParam::GetItemFromDataIdOrNull(1)), cost}));
    object.SetText(
        1, GameMessage::GetComMes(rest < 0 ? common_HeldFromToShort : common_HeldFromTo, {Comma(owned), Comma(rest)}));
    object.SetText(2, "");
    m_ShortageDiaFlg = SceneBtl::CalcMain()->m_ShortageDiaFlg = rest < 0;
}

void BtlFormUiLogoLoseMain::ContWait() {
    using Step = eStepMain;
    auto& steps = *m_ResultLogoLose;
    auto& object = *m_ResUiLogoLoseMain->m_UiObject;
    bool buttons = !m_ResUiLogoLoseMain->m_NoButtonFg;
    GameManager::Vibration();
    if (steps.m_StepMain == Step::CONT_WAIT_LOSE_MENU) {
        if (steps.First()) object.SetInOutAnime("s_02", "e_02");
        if (!buttons && steps.m_StepMainSec > LOGO_AUTO_ERASE_SEC) steps.SetRetireReq();
        if (buttons && ContinueItems() < CONTINUE_ITEM_NEED_NUM) SetMagStoneData();  // stones bought just now count
    }
    if (steps.m_StepMain == Step::CONT_WAIT_ERASE1 || steps.m_StepMain == Step::CONT_WAIT_ERASE2) {
        if (steps.First())
            object.SetInOutAnime("s_04", "e_04");
        else if (!object.ChkInOutAnimPlayingAll())
            steps.SetFinishAnim();
    }
}

// To the soul board, to the events, or back to where he came from.
void BtlFormUiLogoLoseMain::AskRetire() {
    const auto ask = [](Dialog& dialog) {
        dialog.SetDispDialogButton3Cancel(eDialogSize::SIZE_S, ComMes(common_GiveUpConfirm), UiMes(ui_TrainCharas),
                                          UiMes(ui_ToWeekdayQuests), UiMes(ui_LoseGiveUp));
    };
    Ask(ask, this, [this](Button answer) {
        int32_t& scene = GameBattle::m_QuestListInt[Int::RETURN_SCENE];
        if (answer == Button::Btn03) scene = GameBattle::eReturnScene::SOULBOARD;
        if (answer == Button::Btn04) scene = GameBattle::eReturnScene::EVENT;
        const bool retires = answer == Button::Btn03 || answer == Button::Btn04 || answer == Button::Btn05;
        retires ? m_ResultLogoLose->SetRetireReq() : SetChoice(true);
    });
}

void BtlFormUiLogoLoseMain::SetChoice(bool open) {
    m_DialogButtonInputFg = !open;
    auto& object = *m_ResUiLogoLoseMain->m_UiObject;
    if (open)
        object.SetButtonTouchEnableTempRecover();
    else
        object.SetButtonTouchEnableTempOff();
}

void BtlFormUiLogoLoseMain::OnButton(int32_t type) {
    if (m_StepMainReq != eStepForm::CONT_WAIT || m_DialogButtonInputFg) return;
    if (type == CONTINUE) {
        GameSound::Instance()->PlaySeSys(eSeSys::DECIDE);
        if (m_ShortageDiaFlg) {
            SetStepMainReq(eStepForm::DISP_DIALOG);
            Ask({.text = ComMes(common_StonesShortGoToShop)}, this, [this](Button answer) {
                const bool buys = answer == Button::Yes;
                SetStepMainReq(buys ? eStepForm::DISP_SHOP : eStepForm::CONT_WAIT);
                buys ? MenuMan::MenuStackPush(New<MenuMiniShopStack>()) : SetChoice(true);
            });
        } else {
            m_ResultLogoLose->SetContinueReq();
        }
        SetChoice(false);
    } else if (type == RETIRE) {
        AskRetire();
        SetChoice(false);
    } else if (type == TOKUSHOU) {
        Dialog::Instance()->SetDispDialogTransactionLaw(
            Dialog::eDialogSize::SIZE_L, GameMessage::GetComMes(common_TransactionLawText),
            GameTextData::GetTextData(GameTextData::eTextNo::TITLE_BTN_TEXT_TRANSACTION_LAW_2));
    }
}

// --- Menu

BtlMenuLogoLoseMain::~BtlMenuLogoLoseMain() = default;

void BtlMenuLogoLoseMain::SetContinueReq() {
    if (IsKnownToServer()) m_ComContinueAccess = ComCreate<BtlComContinueAccess>();
}

bool BtlMenuLogoLoseMain::ChkContinueAccessFinish() const {
    return !IsKnownToServer() || (m_ComContinueAccess && m_ComContinueAccess->IsReady());
}

void BtlMenuLogoLoseMain::ContUpdate() {
    bool ended = m_Steps->UpdateMain();
    if (std::exchange(m_Steps->m_AccessReq, false)) SetContinueReq();
    m_Steps->m_AccessEndFg = ChkContinueAccessFinish();
    auto* calc = SceneBtl::CalcMain();
    if (!ended) return;
    if (calc && calc->GetBattleKind() == Kind::TOWER && !ContTowerLost()) return;
    m_FinishFg = true;
    MenuMan::MenuStackPop();
    if (!calc) return;
    if (calc->GetBattleKind() == Kind::TOWER) {
        MenuMan::MenuStackPush(New<TowerEventResultStack>());
    } else if (m_Steps->m_ContinueReq) {
        calc->SetContinueAfterLose();
    } else {
        calc->SetRetireAfterLose();
    }
}

bool BtlMenuLogoLoseMain::ContTowerLost() {
    if (std::exchange(m_FirstFg, false)) {
        SceneBtl::CalcMain()->m_EffectMain->SetEffectClearAll();
        EffectManager::SetForcedDispClearAllReq(true);
        GameManager::FadeOut(1);
        return false;
    }
    if (!GameManager::IsFadeOut()) return false;
    if (auto* cache = NetTowerCache::Instance()) cache->Loosed = true;
    return true;
}
