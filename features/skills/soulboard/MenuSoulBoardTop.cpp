#include "features/skills/soulboard/MenuSoulBoardTop.h"

#include "assets/GameSound.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/base/Late.h"
#include "features/deck/MenuDeckEdit2.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/skills/ExtraWindowForm.h"
#include "features/skills/ExtraWindowRes.h"
#include "features/skills/SkillLearnWindow.h"
#include "features/skills/soulboard/MenuSBUnitWindow.h"
#include "features/skills/soulboard/SoulBoardAccess.h"
#include "features/skills/soulboard/SoulBoardTopForm.h"
#include "features/status/MenuBaseUiStatusEquip.h"
#include "features/status/MenuUiStatusItem.h"
#include "game/GameUpdate.h"
#include "net/Refusal.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/Ask.h"
#include "ui/ComInput.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Tab = SceneHome::SceneTab;
using Kind = SoulBoardPanels::Kind;
using Gain = MenuSBUnitWindow::eUnlockSkillType;

std::vector<int32_t> Ids(const ReplyList<NetCharacterGetSoulBoard::sOpenId>& open) {
    std::vector<int32_t> ids;
    for (auto& one : open) ids.push_back(one.soulBoardId);
    return ids;
}
bool PlaysTutorial() {
    auto* tutorial = GameTuto::Instance();
    return tutorial && tutorial->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
}
// Once for each player.
void TellAnalytics(GameUpdate::eAdjustType type) {
    if (GameOption::GetAdjustFlg(type)) return;
    GameUpdate::SetAdjustRequest(type);
    GameOption::SetAdjustFlg(type);
}
void SetFrameActive(bool active) {
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(active);
}
}  // namespace

// --- The stack

void MenuStackSoulBoardTopTypes::Open(int64_t unitDbId) {
    SceneHome::Transition(Tab::SCENE_UNIT_EDIT, New<sSoulBoardTransitionArgument>(unitDbId),
                          SceneHome::GetNowScene() == Tab::SCENE_UNIT_EDIT);
}

void MenuStackSoulBoardTop::ComInsert() {
    auto* argument = As<sSoulBoardTransitionArgument>(SceneHome::NowSceneArgment());
    if (!argument || !GameUser::GetOwnerCharaFromDbIdOrNull(argument->unitDbId)) return;
    m_SoulBdCom = ComCreate<CommandCom<NetCharacterGetSoulBoard>>();
    m_SoulBdCom->m_Keys.userCharacterId = argument->unitDbId;
}

void MenuStackSoulBoardTop::MenuInsert() {
    MenuCreate<MenuUiStatusItem>();
    MenuCreate<MenuSBUnitWindow>();
    MenuCreate<MenuUiStatusUnit>(MenuType::UI_STATUS);
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    CreateHeaderAndBar(*this)->SetSubLayoutMode(HomeResource::eModeType::STRENG);
    auto menu = MenuCreate<MenuSoulBoardTop>();
    if (!m_SoulBdCom || !m_SoulBdCom->SuccessFg()) return;
    ApplyReply(m_SoulBdCom->m_DecodeData);
    menu->m_CurUnitDbId = m_SoulBdCom->m_Keys.userCharacterId;
    menu->m_Board = m_SoulBdCom->m_DecodeData;
}

// --- The menu

void MenuSoulBoardTop::ResInsert() {
    if (m_CurUnitDbId > 0) {
        m_SoulBdRes = ResCreate<SoulBoardTopRes>();
        m_SoulBdRes->m_UnitDbId = m_CurUnitDbId;
        m_ExtraWinRes = ResCreate<ExtraWindowRes>();
    }
    MenuHomeBase::ResInsert();
}

void MenuSoulBoardTop::FormInsert() {
    if (!m_SoulBdRes) return;
    m_SoulBdForm = FormCreate<SoulBoardTopForm>();
    auto& form = *m_SoulBdForm;
    form.m_Panels.m_UnitDbId = m_CurUnitDbId;
    form.m_Panels.SetUnlockIdList(Ids(m_Board.openId));
    form.m_Panels.SetStrenghtBoostList(m_Board.strengthBoostList);
    GameUser::m_StrengBoostFlag = form.m_Panels.IsReduced();
    form.SetResBase(m_SoulBdRes);

    m_ExtraWinForm = FormCreate<ExtraWindowForm>();
    m_ExtraWinForm->SetResBase(m_ExtraWinRes);
    m_ExtraWinRes->SetUi();
    m_ExtraWinForm->m_CurUnitDbId = m_CurUnitDbId;
    m_ExtraWinForm->m_SoulBdForm = m_SoulBdForm;

    form.OnChangeUnit = Late(this, &MenuSoulBoardTop::ChangeUnit);
    form.OnLevelUp = Late(this, &MenuSoulBoardTop::LevelUp);
    form.OnOpenPanel = Late(this, &MenuSoulBoardTop::OpenPanel);
    form.OnExtraAdd = Late(m_ExtraWinForm.Get(), &ExtraWindowForm::ViewExtraAdd);
    form.OnExtraUp = Late(m_ExtraWinForm.Get(), &ExtraWindowForm::ViewExtraUp);
    form.OnSkillLearn =
        Late(this, [this] { MenuMan::MenuStackPush(New<SkillLearnWindowMenuStack>(m_CurUnitDbId, m_SoulBdForm)); });
    SetHeaderActions();
    ListenToEquipment();
}

void MenuSoulBoardTop::SetHeaderActions() {
    const auto leave = Late(this, [this] {
        if (PlaysTutorial()) GameTuto::Instance()->SetStepScriptNext();
        m_SoulBdForm->StartAnim(SoulBoardTopForm::eAnim::OUT);
    });
    m_HeaderBack.Set([leave] {
        leave();
        SceneHome::PrevTransition();
    });
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = leave;
}

void MenuSoulBoardTop::ContMain() {
    if (SceneHome::GetNowScene() != Tab::SCENE_UNIT_EDIT) return;
    if (m_CurUnitDbId < 1) {  // a card that is gone, or none was ever shown
        m_Stands = true;
        if (!m_Started && SceneHome::IsSeen() && !SceneHome::IsTransition()) {
            m_Started = true;
            SceneHome::PrevTransition();
        }
        return;
    }
    if (!m_SoulBdForm || !m_SoulBdForm->InitForm()) return;
    if (!m_Started) {
        m_SoulBdForm->StartAnim(SoulBoardTopForm::eAnim::IN);
        GameSound::Instance()->PlayBgm(eBgm::UNIT_ENHANCE);
        m_Started = true;
        m_IsTutorial = PlaysTutorial();
        if (m_IsTutorial) SetFrameActive(false), m_SoulBdForm->SetTutorialActive(false);
    }
    if (m_IsTutorial) return ContTutorial();
    m_Stands = true;
    if (!m_Status.HasClosed()) return;
    m_SoulBdForm->SetUnit(false);
    ListenToEquipment();
}

// The window about equipment serves the one about the character, too, while that is open.
void MenuSoulBoardTop::ListenToEquipment() {
    if (auto* window = MenuBaseUiStatusEquip::Instance())
        window->SetChangedAction(Late(m_SoulBdForm.Get(), [form = m_SoulBdForm.Get()] { form->SetUnit(false); }));
}

// --- The tutorial: its script waits for what the player does here, and the screen for the script

void MenuSoulBoardTop::ContTutorial() {
    using Wait = TutoCommandStepList::eTutoCommandStepDef;
    auto& tutorial = *GameTuto::Instance();
    auto& form = *m_SoulBdForm;
    if (!PlaysTutorial()) {
        m_IsTutorial = false;
        return form.SetTutorialActive(true);
    }
    if (m_WaitsForReport) {
        if (!tutorial.ChkClearAccessComp()) return;
        m_WaitsForReport = false;
        return tutorial.SetStepScriptNext();
    }
    switch (tutorial.GetStepScriptNeedInput()) {
        case Wait::STEP_SOUL_OPEN_WAIT:
            m_Stands = true;
            if (SceneHome::IsSeen()) tutorial.SetStepScriptNext();
            return;
        case Wait::STEP_SOUL_LEVEL_UP_BTN_WAIT:
            if (!form.m_LevelUp.CanAdd()) {  // he has spent what it takes, and would stand here for ever
                SetFrameActive(true);
                tutorial.SetClearAccessReq(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
                return tutorial.SetPlayFinish();
            }
            return form.SetTutorialActive(false, true);
        case Wait::STEP_SOUL_LEVEL_UP_WAIT:
            if (!form.m_LevelUp.CanAdd()) return tutorial.SetStepScriptNext();  // there was just enough for these
            return form.SetTutorialActive(false, true);
        case Wait::STEP_SOUL_LEVEL_UP_ACCESS_WAIT: {
            // Nothing is left to send when the server has refused: then the player raises it again.
            const bool raised = form.m_LevelUp.AddLevel() > 0;
            form.SetTutorialActive(false, !raised && !m_IsAsking);
            if (raised && !form.IsPressed() && !std::exchange(m_IsAsking, true)) LevelUp();
            return;
        }
        case Wait::STEP_SOUL_LEVEL_UP_ACCESS_END:
            form.SetTutorialActive(false);
            return tutorial.SetStepScriptNext();
        case Wait::STEP_SOUL_TUTORIAL_END:
            SetFrameActive(true);
            if (auto* header = HomeResource::Instance()) {
                header->SetButtonActive(false);
                header->SetButtonActive(true, eUiBtnType::Btn06);  // home
            }
            return tutorial.SetStepScriptNext();
        default:
            return;
    }
}

// The server hears that the tutorial is over; then its script goes on.
void MenuSoulBoardTop::TutorialRaised() {
    auto& tutorial = *GameTuto::Instance();
    TellAnalytics(GameUpdate::eAdjustType::TUTORIAL);
    m_WaitsForReport = tutorial.SetClearAccessReq(GameTuto::eTutoDef::STEP_TUTO_FLAG004);
    if (!m_WaitsForReport) tutorial.SetStepScriptNext();
}

void MenuSoulBoardTop::ChangeUnit() {
    m_SoulBdForm->StartAnim(SoulBoardTopForm::eAnim::OUT);
    CardList list = MenuDeckEdit2::ToStrengthen();
    list.chosen = {m_CurUnitDbId};
    AskCards(std::move(list), this, [this](const std::vector<int64_t>& chosen) {
        if (!chosen.empty()) return MenuStackSoulBoardTop::Open(chosen[0]);
        // He may have given it away for another one's skill.
        if (!GameUser::GetOwnerCharaFromDbIdOrNull(m_CurUnitDbId)) return SceneHome::PrevTransition();
        m_SoulBdForm->StartAnim(SoulBoardTopForm::eAnim::IN);
    });
}

// --- Levels

void MenuSoulBoardTop::LevelUp() {
    if (m_IsTutorial && !m_IsAsking) return;  // its script says when
    const OwnerChara* unit = m_SoulBdForm->m_Panels.Unit();
    const auto& added = m_SoulBdForm->m_LevelUp;
    if (!unit) return;
    m_SoulBdForm->StartAnime(eSoulBoardAnimeNo::LEVEL_UP);
    MenuMan::MenuStackPush(New<SoulBoardAccess<NetCharacterCharacterLevelUp>>(
        NetCharacterCharacterLevelUp::Keys{.userCharacterId = m_CurUnitDbId,
                                           .level = static_cast<int16_t>(unit->Level() + added.AddLevel()),
                                           .useFunds = static_cast<int32_t>(added.UseMoney())},
        Late(this, &MenuSoulBoardTop::LevelUpDone)));
}

void MenuSoulBoardTop::LevelUpDone(const Raised&, bool success, int32_t code) {
    auto& form = *m_SoulBdForm;
    const int32_t added = form.m_LevelUp.AddLevel();
    success ? form.m_LevelUp.Accepted() : form.m_LevelUp.GiveBack();
    form.UpdataSkillPanel();
    if (code == eRefusal::OLD_PRICE) GetSoulBoard();
    const OwnerChara* unit = form.m_Panels.Unit();
    m_IsAsking = false;
    if (!success || !unit) return;
    if (m_IsTutorial) return TutorialRaised();
    TellAnalytics(GameUpdate::eAdjustType::CHARA_LEVEL_UP);
    const bool most = unit->Level() >= unit->LevelMax();
    ShowStep({.addLevel = added, .type = most ? Gain::LEVEL_MAX : Gain::LEVEL_UP});
    if (!most) return;
    // At its cap the next thing to do is to raise that.
    const int32_t limit = form.m_Panels.GetLimitBreakPanelNo();
    form.SelectPanel(limit > 0 ? limit : form.m_Panels.GetLevelBreakPanelNo());
}

// Nothing can be touched until the window is there.
void MenuSoulBoardTop::Show(eSoulBoardAnimeNo anime, MenuSBUnitWindow::Step step) {
    m_SoulBdForm->SetActive(false);
    m_BarsOff.Set(true);
    m_SoulBdForm->StartAnime(anime, Late(this, [this, step] {
                                 m_SoulBdForm->SetActive(true);
                                 m_BarsOff.Set(false);
                                 ShowStep(step);
                             }));
}
void MenuSoulBoardTop::ShowStep(MenuSBUnitWindow::Step step) {
    step.unitDbId = m_CurUnitDbId;
    if (auto* window = MenuSBUnitWindow::Instance()) window->Open(step, GameUiObject::eCanvasType::OVER);
}

// --- Panels

void MenuSoulBoardTop::OpenPanel(bool byCard) {
    const auto isOpen = [](const StatusWindowMenu* window) { return window && window->IsOpen(); };
    if (isOpen(MenuUiStatusItem::Instance()) || isOpen(MenuBaseUiStatusEquip::Instance())) return;
    m_OpeningPanelNo = m_SoulBdForm->SelectSkillPanelNo();
    m_SelectLBUnitDbId = 0;
    if (byCard) return SelectCard();
    SoulBoardPanels::IsBreak(m_OpeningPanelNo) ? AskForBreak() : Access();
}

void MenuSoulBoardTop::AskForBreak() {
    const int32_t panel = m_OpeningPanelNo;
    const bool level = SoulBoardPanels::KindOf(panel) == Kind::LEVEL_BREAK;
    const auto* used = m_SelectLBUnitDbId > 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(m_SelectLBUnitDbId) : nullptr;
    std::string text;
    if (used) {
        const auto& card = *used->POwnerChara()->GetMasterParam();
        text = ComMes(level ? common_MaxLevelReleaseWithCard : common_LimitBreakWithCard,
                      {card.GetRarityString(), card.GetCardName()});
    } else {
        const int32_t rarity = m_SoulBdForm->m_Panels.Unit()->GetMasterParam(ParamChara::RARITY);
        const std::string name =
            ComMes(SoulBoardPanels::LookOf(panel).name, {m_SoulBdForm->m_Panels.GetSamePanelBtnCountNo(panel)});
        text = level ? ComMes(rarity == 4   ? common_MaxLevelReleaseRareConfirm
                              : rarity == 5 ? common_MaxLevelReleaseVeryRareConfirm
                                            : common_MaxLevelReleaseConfirm)
                     : ComMes(rarity == 4   ? common_SoulBoardRareConfirm
                              : rarity == 5 ? common_SoulBoardVeryRareConfirm
                                            : common_SoulBoardUseConfirm,
                              {name});
    }
    Ask({.text = text}, this, &MenuSoulBoardTop::Answered);
}
void MenuSoulBoardTop::Answered(eUiBtnType answer) {
    if (answer == eUiBtnType::Yes) Access();
}

void MenuSoulBoardTop::Access() {
    const int32_t panel = m_OpeningPanelNo;
    MenuMan::MenuStackPush(New<SoulBoardAccess<NetCharacterOpenSoulBoard>>(
        NetCharacterOpenSoulBoard::Keys{.userCharacterId = m_CurUnitDbId,
                                        .soulBoardId = panel,
                                        .useFunds = static_cast<int32_t>(m_SoulBdForm->m_Panels.GetNeedMoney(panel)),
                                        .materialId = m_SelectLBUnitDbId,
                                        .userItem = static_cast<int16_t>(m_SelectLBUnitDbId > 0 ? 0 : 1)},
        Late(this, &MenuSoulBoardTop::PanelDone)));
}

void MenuSoulBoardTop::PanelDone(const Opened& reply, bool success, int32_t code) {
    auto& form = *m_SoulBdForm;
    if (success) form.m_Panels.SetUnlockIdList(Ids(reply.openId));
    const int32_t panel = m_OpeningPanelNo, kind = SoulBoardPanels::KindOf(panel);
    if (success && code != eRefusal::OLD_PRICE && kind != Kind::LEVEL_BREAK)
        form.RequestPanelUnlockEffect();  // where it still is
    form.UpdataSkillPanel();
    if (code == eRefusal::OLD_PRICE) return GetSoulBoard();
    if (!success) return;
    const auto shown = SoulBoardPanels::LookOf(panel).shown;
    if (kind == Kind::AWAKE)
        Show(shown, {.addAwake = 1, .type = LearnedByAwaking()});
    else if (kind == Kind::LIMIT)
        Show(shown, {.addLimit = 1, .type = Gain::LIMIT_BREAK});
    else if (kind == Kind::LEVEL_BREAK)
        Show(shown, {.addLevel = 1, .type = Gain::LEVEL_BREAK});
    else
        form.StartAnime(shown);
    if (kind == Kind::LIMIT) TellAnalytics(GameUpdate::eAdjustType::CHARA_LIMIT_BREAK);
    if (kind == Kind::LEVEL_BREAK) form.SelectPanel(form.m_Panels.GetLevelBreakPanelNo());
}

// What the last awakening has taught it, if anything.
MenuSBUnitWindow::eUnlockSkillType MenuSoulBoardTop::LearnedByAwaking() const {
    constexpr int32_t TEACHES_OUGI = 3, TEACHES_ABILITY = 5;
    const OwnerChara* unit = m_SoulBdForm->m_Panels.Unit();
    if (!unit) return Gain::NONE;
    const int32_t kind = GameParam::GetAwakeStrenghDataFromRarity(
        unit->GetMasterParam(ParamChara::RARITY), unit->AwakeNum(), GameParam::eAwakeStrenghtItem::STRENGHT_TYPE);
    if (kind == TEACHES_OUGI && unit->GetSkillParam(eSkillKind::OUGI, OwnerChara::SKILL_DATA_ID) > 0) return Gain::OUGI;
    const int32_t slot = kind - TEACHES_ABILITY;
    if (slot < 0 || slot > 2 || unit->GetAbilityParam(slot, OwnerChara::ABILITY_DATA_ID) < 1) return Gain::NONE;
    return static_cast<Gain>(Gain::ABILITY_1 + slot);
}

// --- Prices that have changed

void MenuSoulBoardTop::GetSoulBoard() {
    Ask({.text = ComMes(common_StrengthCostChanged), .buttons = eAsk::OK}, this, [this](eUiBtnType) {
        MenuMan::MenuStackPush(New<SoulBoardAccess<NetCharacterGetSoulBoard>>(
            NetCharacterGetSoulBoard::Keys{.userCharacterId = m_CurUnitDbId},
            Late(this, &MenuSoulBoardTop::BoardDone)));
    });
}
void MenuSoulBoardTop::BoardDone(const Board& reply, bool, int32_t) {
    m_SoulBdForm->m_Panels.SetUnlockIdList(Ids(reply.openId));
    m_SoulBdForm->m_Panels.SetStrenghtBoostList(reply.strengthBoostList);
    GameUser::m_StrengBoostFlag = m_SoulBdForm->m_Panels.IsReduced();
    m_SoulBdForm->UpdataSkillPanel();
}

// --- A break for a second card

void MenuSoulBoardTop::SelectCard() {
    if (auto* input = ComInput::Instance()) input->SetAndroidBackKeyStop();
    AskCards({.use = CardList::eUseListType::LIMIT_BREAK,
              .limits = &CallbackUnitSelectFilter,
              .offered = GameUser::GetSameCharaOwnerCharaDbIdListFromDbId(m_CurUnitDbId)},
             this, [this](const std::vector<int64_t>& chosen) {
                 const auto* card = chosen.empty() ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(chosen[0]);
                 if (!card || card->POwnerChara()->FavoriteFlag() == 1) return;  // as if he had left without a choice
                 m_SelectLBUnitDbId = chosen[0];
                 AskForBreak();
             });
}
