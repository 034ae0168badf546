// What the player does with a guild battle deck: its name, its copies, who stands in it.
#include <algorithm>

#include "battle/GameBattle.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/CharacterUtils.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "features/cards/MenuListStack.h"
#include "features/gvg/org/GvGOrgWindows.h"
#include "features/gvg/org/MenuGvGOrg.h"
#include "features/status/MenuUiStatusUnit.h"
#include "game/GameUpdate.h"
#include "game/UtilGame.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/ComKeyboard.h"
#include "ui/home/HeaderAndBar.h"

using Btn = eUiBtnType_;
using Tab = SceneHome::SceneTab;
using List = MenuListStack;
using Limit = CardListLayoutFormTypes::eLimitType;

namespace {
constexpr int32_t SIDE = OwnerGvGCorps::CORPS_UNIT_MAX_PER_TYPE;
std::string ButtonView(eUiBtnType type) {
    return "root_m_gvg_top_unit_bg_con_btn_" + ToTextPadded(type - Btn::Btn00, 2);
}
}  // namespace

// --- Buttons

// Tells why nothing may be changed now.
bool MenuGvGOrg::Refused(bool needsLeaders) {
    if (m_gvgCombatLock) return Tell(ComMes(common_GvGOrgLockErrorMsg001)), true;
    if (needsLeaders && !HasLeaders()) return Tell(ComMes(common_LeadersMissing)), true;
    return false;
}

void MenuGvGOrg::Pressed(eUiBtnType type) {
    if (m_Step != IDLE) return;
    switch (type) {
        case Btn::Btn00:
            if (Refused(false)) return;
            if (GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG012)) {
                OpenAuto(false);
                GameTuto::Instance()->SetStepScriptNext();
            }
            return MenuMan::MenuStackPush(New<MenuStackDeckEditRecommendWindow>(
                MenuDeckEditRecommendWindow::DecideFunc(Late(this, &MenuGvGOrg::Recommended))));
        case Btn::Btn01:
            m_StatusShown = !m_StatusShown;
            ForPanels([this](GvGOrgPanel& panel) {
                panel.ShowStatus(m_StatusShown);
                panel.SetDrag(!m_StatusShown && !m_gvgCombatLock);
            });
            return;
        case Btn::Btn02:
            return MenuMan::MenuStackPush(New<MenuGvGOrgOugiListStack>(m_SelectCorpsNo));
        case Btn::Btn04:
            return EnterName();
        case Btn::Btn05:
            return AskOugiSide();
        case Btn::Btn06:
            if (Refused(true)) return;
            SetCopyCorpMode(true);
            return Tell(UiMes(ui_CorpsCopyHint));
        case Btn::Btn07:
        case Btn::Btn08:
            return Turn(type == Btn::Btn07 ? -1 : 1);
        case Btn::Btn10:
            return AskTestFight();
        case Btn::Btn12:
            return Decide();
        case Btn::Btn13:
            return SetCopyCorpMode(false);
        case Btn::Btn14:
            return Paste();
        case Btn::Btn20:
        case Btn::Btn21:
            if (!Refused(false)) OpenList(type == Btn::Btn20 ? eCorpType::ATTACK : eCorpType::DEFENCE, -1);
            return;
        default:
            return;
    }
}

void MenuGvGOrg::Save(std::function<void()> done) {
    MenuMan::MenuStackPush(
        New<MenuGvGOrgCorpsEditGvGCoprsStack>(std::move(done), Late(this, [this](const std::string& why) {
                                                  ShowTabs();
                                                  ShowCorps();
                                                  Tell(why);
                                              })));
}

void MenuGvGOrg::EnterName() {
    constexpr int32_t LENGTH = 10;
    if (Refused(false)) return;
    ComKeyboard::Instance()->Open(GameUpdate::GetCanvasOver(), Corps().CorpsName(),
                                  ComKeyboard::eHeaderType::INPUT_CORPS_NAME,
                                  Late(this,
                                       [this](ComKeyboard* sender, const ComKeyboardEventArgs& entry) {
                                           if (!entry.Canceled) Named(CutUnits(sender->Text(), LENGTH));
                                       }),
                                  LENGTH, true, ComMes(common_InputDialogComment001), ComMes(common_InputDialogExp001));
}
void MenuGvGOrg::Named(const std::string& name) {
    if (name == Corps().CorpsName() || Refused(true)) return;
    Corps().SetCorpsName(name);
    Ui(ePart::ROOT).SetText(0, name);
    Save();
}

void MenuGvGOrg::Decide() {
    if (Refused(true)) return;
    GameUser::GvGCorps().m_ActiveDataNo = GameUser::m_SelectGvGCorpsNo = m_SelectCorpsNo;
    Save(Late(this, [this] {
        ShowTabs();
        ShowQuestion({.text = UiMes(ui_CorpsChosen), .title = "完了", .buttons = eAsk::OK});
    }));
}

// --- Copies

// Those of the copies and those of the deck change places.
void MenuGvGOrg::MoveButtons(std::initializer_list<eUiBtnType> types, bool in) {
    auto& root = Ui(ePart::ROOT);
    for (auto type : types) {
        root.SetButtonVisible(type, true);
        root.SetButtonEnableTouch(type, in);
        root.SetLayerAnime(ButtonView(type), in ? "s_00" : "s_02", in ? "e_00" : "e_02", false);
    }
    if (!in) m_Leaving = types;
}
void MenuGvGOrg::ContButtons() {
    if (m_Leaving.empty() || Ui(ePart::ROOT).ChkLayerAnimePlaying(ButtonView(m_Leaving[0]))) return;
    for (auto type : std::exchange(m_Leaving, {})) Ui(ePart::ROOT).SetButtonVisible(type, false);
}
void MenuGvGOrg::SetCopyCorpMode(bool on) {
    auto& root = Ui(ePart::ROOT);
    m_CopyFrom = on ? m_SelectCorpsNo : -1;
    MoveButtons({Btn::Btn02, Btn::Btn05, Btn::Btn06, Btn::Btn10}, !on);
    for (auto type : {Btn::Btn00, Btn::Btn01, Btn::Btn04, Btn::Btn11, Btn::Btn12}) root.SetButtonForceOff(type, !on);
    MoveButtons({Btn::Btn13, Btn::Btn14}, on);
    ForPanels([on](GvGOrgPanel& panel) { panel.SetActive(!on); });
    for (size_t page : {0, 1})
        for (auto type : {Btn::Btn20, Btn::Btn21}) (*m_Res)[ePart::PAGE + page].SetButtonEnableTouch(type, !on);
    if (auto* header = HomeResource::Instance()) header->SetButtonActive(!on);
    ShowTabs();
}
void MenuGvGOrg::Paste() {
    if (m_CopyFrom < 0) return;
    Corps().CopyCorps(*GameUser::GvGCorps().GetCorps(m_CopyFrom));
    SetCopyCorpMode(false);
    Save(Late(this, [this] {
        ShowCorps();
        Tell(UiMes(ui_CorpsCopied));
    }));
}

// --- A test fight

void MenuGvGOrg::AskTestFight() {
    if (Refused(true)) return;
    Ask({.text = UiMes(ui_CorpsTestConfirm)}, this, [this](eUiBtnType answer) {
        if (answer != Btn::Yes || SceneHome::IsTransition()) return;
        GameUser::m_GvGAIBattleCorpsNo = m_SelectCorpsNo;
        StartAnime(false);
        GameBattle::SetParamBeforeGvGAIBattle();
        SceneHome::Transition(Tab::BATTLE_SCENE);
        m_Step = FINISH;
    });
}
void MenuGvGOrg::TellTestFight() {
    if (!std::exchange(MenuGvGOrgStack::m_GvGAiBattleResult, false)) return;
    const auto fight = GameBattle::AIGvGBattleResultData.value_or(GameBattle::AIGvGBattleResultDataClass{});
    const auto number = [](int32_t value) { return UtilGame::GetNumberMsgComma(value); };
    ShowQuestion(
        {.text = UiMes(ui_CorpsTestResult, {number(fight.bonus), number(fight.defeatNum), number(fight.chain)}),
         .title = UiMes(ui_CorpsTest),
         .buttons = eAsk::OK});
}

// --- Put together by itself

void MenuGvGOrg::Recommended(GvGOrgUtil::eRecommendType type) {
    if (type == GvGOrgUtil::eRecommendType::CANCEL) return;
    const auto sides = GvGOrgUtil::GetAtkDefDbIdList(type, GvGOrgUtil::Candidates());
    Corps().SetChara(eCorpType::ATTACK, sides.attack);
    Corps().SetChara(eCorpType::DEFENCE, sides.defence);
    ShowCorps();
    Save();
}

// --- The card list

void MenuGvGOrg::AskOugiSide() {
    if (Refused(false)) return;
    Ask(
        [](auto& dialog) {
            dialog.SetDispDialogButton2(eDialogSize::SIZE_S, ComMes(common_ChooseOugiOfCorps), UiMes(ui_AttackCorps),
                                        UiMes(ui_DefenceCorps), {}, "img_c_win_hd_41");
            dialog.SetDispDialogScrButton();
            dialog.AndroidBackKeyBtn = Btn::Scr;  // neither of them
        },
        this,
        [this](eUiBtnType answer) {
            if (answer != Btn::Btn01 && answer != Btn::Btn02) return;
            OpenList(answer == Btn::Btn01 ? eCorpType::ATTACK : eCorpType::DEFENCE, -1, true);
        });
}

void MenuGvGOrg::OpenList(int32_t side, int32_t place, bool byOugi) {
    if (m_Step != IDLE) return;
    m_Side = side, m_Place = place;
    CardList list{.use = CardList::eUseListType::GVG_CORP,
                  .tab = Tab::SCENE_GVG_ORG,
                  .limits = Late(this, &MenuGvGOrg::LimitOf),
                  .mayRemove = place > 0 && place % SIDE != 0,
                  .marks = {.boosts = false}};
    if (place < 0) {
        list.use = CardList::eUseListType::MULTI_CORP;
        list.count = SIDE, list.side = side, list.byOugi = byOugi;
        const int32_t first = side == eCorpType::ATTACK ? 0 : SIDE;
        for (int32_t i = 0; i < SIDE; ++i) list.chosen.push_back(Shown()[size_t(first + i)]->DbId());
        list.limits = Late(this, &MenuGvGOrg::LimitForSide);
        list.mayJoin = [](const std::vector<int64_t>& selection, int64_t dbid) {
            const auto dataId = [](int64_t id) {
                auto* card = GameUser::GetOwnerCharaFromDbIdOrNull(id);
                return card ? card->POwnerChara()->DataID() : -1;
            };
            const int32_t id = dataId(dbid);
            return id >= 0 && std::ranges::none_of(selection, [&](int64_t other) { return dataId(other) == id; });
        };
    }
    StartAnime(false);
    m_Step = LIST;
    AskCards(std::move(list), this, &MenuGvGOrg::Chosen);
}

void MenuGvGOrg::Chosen(const std::vector<int64_t>& cards) {
    if (!cards.empty()) TakeChoice(cards);
    ShowCorps();
    StartAnime(true);
    m_Step = IDLE;
    if (!cards.empty()) Save();
}

void MenuGvGOrg::TakeChoice(const std::vector<int64_t>& chosen) {
    if (m_Place < 0) return Corps().SetChara(static_cast<eCorpType>(m_Side), chosen);
    const int64_t id = std::max<int64_t>(chosen[0], 0);
    auto& ids = Corps().m_CharaDbId;
    // Who is in the deck already changes places.
    if (auto found = std::ranges::find(ids, id); id > 0 && found != ids.end())
        Corps().SetChara(static_cast<int32_t>(found - ids.begin()), ids[size_t(m_Place)]);
    Corps().SetChara(m_Place, id);
}

// --- Who may stand where

int32_t MenuGvGOrg::LimitForSide(int64_t dbid) const {
    auto* card = dbid >= 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbid) : nullptr;
    if (dbid < 0 || (card && card->POwnerChara()->GetMasterParam(ParamChara::CARD_TYPE) != 0)) return Limit::OTHER;
    if (card && card->POwnerChara()->JobType() > 0) return Limit::AREA_CHARACTER_ANY_JOB;
    const auto& decks = GameUser::GvGCorps();
    const auto other = m_Side == eCorpType::ATTACK ? eCorpType::DEFENCE : eCorpType::ATTACK;
    if (m_Mode == MenuGvGOrgStack::eMode::GVG && (decks.CheckCharacterCoop(other, dbid, m_SelectCorpsNo) ||
                                                  decks.CheckSameCardCharacter(other, dbid, m_SelectCorpsNo)))
        return Limit::OTHER;
    return CharacterUtils::IsSetSupportDeck(dbid) ? Limit::SUPPORT : 0;
}

int32_t MenuGvGOrg::LimitOf(int64_t dbid) const {
    auto* card = dbid >= 0 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbid) : nullptr;
    if (!card) return dbid < 0 ? Limit::OTHER : 0;
    const OwnerChara& offered = *card->POwnerChara();
    if (offered.JobType() >= 1) return Limit::AREA_CHARACTER_ANY_JOB;
    const auto learned = [](const OwnerChara& one) { return one.UseLearnSkill() ? one.LearnSkillCharaDataId() : -1; };
    const bool empty = Shown()[size_t(m_Place)]->DbId() < 1;
    int32_t flags = 0;
    for (int32_t place = 0; place < std::ssize(Shown()); ++place) {
        const int64_t id = Shown()[size_t(place)]->DbId();
        // A leader goes to no empty place.
        if (id == dbid) flags |= place % SIDE == 0 && empty ? Limit::CORPS_MAIN1 : Limit::CORPS_SELECT;
        auto* member = place == m_Place ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(id);
        if (!member) continue;
        const OwnerChara& other = *member->POwnerChara();
        if (CharacterUtils::isSameChara_SameSkill(other.DataID(), learned(other), offered.DataID(), learned(offered))) {
            flags |= Limit::CORPS_SAME_CHARA;
            break;
        }
        if (CharacterUtils::isSameChara_SupportCharac(other.DataID(), offered.DataID(), other.m_SupportCharaList,
                                                      offered.m_SupportCharaList)) {
            flags |= Limit::SUPPORT;
            break;
        }
    }
    if (CharacterUtils::IsSetSupportDeck(dbid)) flags |= Limit::SUPPORT;
    return flags;
}

// --- Leaving

void MenuGvGOrg::TakeHeader() {
    m_HeaderBack.Set(Late(this, &MenuGvGOrg::GoBack));
    if (auto* header = HomeResource::Instance()) header->PushBackHomeEvent = Late(this, [this] { StartAnime(false); });
}
void MenuGvGOrg::GoBack() {
    if (m_Step != IDLE || m_Pulled >= 0 || m_CopyFrom >= 0) return;
    if (!HasLeaders()) return Tell(ComMes(common_LeadersMissing));
    StartAnime(false);
    if (!m_HeaderBack.Pass()) SceneHome::PrevTransition();
}

// --- The tutorials: what the decks are for, and how one is filled at a touch

void MenuGvGOrg::OpenAuto(bool open) {
    Ui(ePart::ROOT).SetButtonEnableTouch(Btn::Btn00, open);
    Ui(ePart::ROOT).SetBtnRaycastTarget("con_btn_00", open);
}
void MenuGvGOrg::ContTutorial() {
    using Tuto = GameTuto::eTutoDef;
    enum eInput : int32_t { SEEN = 1104, REWARD = 1105, BEGIN = 1150, AUTO = 1151, DONE = 1155, END = 1156 };
    GameTuto& tuto = *GameTuto::Instance();
    const int32_t waits = tuto.GetStepScriptNeedInput();
    if (!GameUiDialogMain::Instance()->GetDialogCloseComp()) return;
    if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG011)) {
        if (waits == SEEN) tuto.SetStepScriptNext();
        if (waits == REWARD) EndTutorial(Tuto::STEP_TUTO_FLAG011);
    } else if (tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG012)) {
        if (waits == BEGIN || waits == DONE) tuto.SetStepScriptNext();
        if (waits == AUTO) OpenAuto(true);
        if (waits == END) EndTutorial(Tuto::STEP_TUTO_FLAG012);
    }
}

// The player sees what it has brought him before it goes on. Behind that the second one gets ready, so that the screen
// never stands open without the guide.
void MenuGvGOrg::EndTutorial(int32_t id) {
    using Tuto = GameTuto::eTutoDef;
    GameTuto& tuto = *GameTuto::Instance();
    const bool last = id == Tuto::STEP_TUTO_FLAG012;
    const auto leave = [this, last] {
        if (!last) return;
        SceneHome::Transition(Tab::SCENE_GUILD);
        m_Step = FINISH;
    };
    const auto tell = [this, last, leave](const std::vector<GameTuto::sRewardList>& rewards) {
        GameTuto::Instance()->SetPlayFinish();
        if (!last) GameTuto::Instance()->SetStartReq(Tuto::STEP_TUTO_FLAG012);
        if (rewards.empty()) return leave();
        auto shown = std::make_shared<std::vector<GameUiDialogMain::sRewardList>>();
        for (auto& reward : rewards) shown->push_back({reward.kind, reward.value, reward.count});
        Ask([&](auto& dialog) { dialog.SetDispDialogRewardList(shown, {}, "img_c_win_hd_06"); }, this, leave);
    };
    tuto.SetStepScriptNext();
    tuto.ComAccessFunc = Late(this, tell);
    if (tuto.SetClearAccessReq(id)) return;
    tuto.ComAccessFunc = {};
    tuto.SetClearFg(id, GameTuto::eClearFg::CLEAR);
    tell({});
}
