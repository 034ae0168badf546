/*
 * Builds the panels of the quest window and answers the touches on them. Resources are created
 * first, then the forms that draw on them, then one panel for each place in the corps, five in a
 * normal quest and ten in a PvE one. The details form calls back with a corps number whenever the
 * panels must be redrawn, and a long press on a panel leads to the status window. m_JobMode ties
 * this together: each step that opens another window sets a mode of its own, and FINISH means that
 * the window is ready again.
 */
#include <algorithm>

#include "battle/GameBattle.h"
#include "data/master/ParamChara.h"
#include "data/player/GameCardDataAdapter.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "data/player/OwnerCorps.h"
#include "data/player/OwnerGvGCorps.h"
#include "engine/base/Late.h"
#include "engine/base/Number.h"
#include "features/presents/MenuRewardGetWindow.h"
#include "features/quest/MenuQuestDetails.h"
#include "features/quest/QuestComs.h"
#include "features/quest/QuestPvEDetailsForm.h"
#include "features/status/CardDataUtil.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuMan.h"
#include "presentation/CardILayoutForm.h"
#include "presentation/CardItemLayoutForm.h"
#include "presentation/CardRank.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "story/TutoCommandStepList.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/home/HomeBar.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Btn = eUiBtnType_;
using Tuto = GameTuto::eTutoDef;
using Wait = TutoCommandStepList::eTutoCommandStepDef;
using Line = CardILayoutForm::eDispStatusType;
using Canvas2D = GameUpdateTypes::eCanvasType;

namespace {
constexpr const char* LEADER = "img_res_card_icon_leader";
// Turns the server's reply into the window's own list, in the same order. The up-front request and
// the one behind the info button both go through here, so their results have the same shape.
std::vector<MenuQuestDetailsTypes::sQuestRewardList> Drops(const NetQuestGetQuestReward::DecodeData& reply) {
    std::vector<MenuQuestDetailsTypes::sQuestRewardList> drops;
    for (auto& drop : reply.questRewardList)
        drops.push_back({drop.kind, drop.value, static_cast<int16_t>(drop.addFlg)});
    return drops;
}
}  // namespace

// --- Setting up

void MenuQuestDetails::ComInsert() {
    // For any other kind of quest m_DropItemList stays unset, and PushItemInfoBtn fetches the list
    // when the player first asks for it.
    if (m_QuestDetailKind != eQuestDetailKind::CIRCLING_EVENT) return;
    // From here on the list exists but is empty, so GetRewardList hands out a valid pointer even
    // before the reply has filled it.
    m_DropItemList.emplace();
    auto com = ComCreate<QuestGetQuestRewardCom>();
    com->SetData(m_QuestDetailsData->userQuestId);
    // The reply comes later, so the callback keeps a Ref and tests it instead of relying on the
    // window still being there.
    com->SetFunc([self = Ref<MenuQuestDetails>(this)](auto& reply) {
        if (self) self->m_DropItemList = Drops(reply);
    });
}

// The quest data must have been set before this runs, for it decides the number of panels and
// which details resource is made. FormInsert makes the same choice by pveFlg, so resource and form
// belong together.
void MenuQuestDetails::ResInsert() {
    const auto& quest = *m_QuestDetailsData;
    const int32_t count = quest.pveFlg ? PVE_UNITS : UNITS;
    (m_UnitRes = ResCreate<QuestUnitRes>())->Setup(SUB_UNIT_LAYOUT, count);
    (m_CardILayoutRes = ResCreate<CardILayoutRes>())->Setup(SUB_RES_CARD_LAYOUT, count);
    if (quest.pveFlg)
        m_QuestDetailsRes = ResCreate<QuestPvEDetailsRes>();
    else
        m_QuestDetailsRes = ResCreate<QuestDetailsRes>();
    m_QuestDetailsRes->Setup(LAYOUT_PATH_QUEST_DETAIL, m_QuestDetailKind == eQuestDetailKind::CIRCLING_EVENT);
    // A limit of 0 or less means no limit panel. FormInsert tests whether this resource exists and
    // not the limit itself, so the condition stands in one place.
    if (quest.sallyLimit > 0)
        (m_QuestLimitPanelRes = ResCreate<QuestLimitPanelRes>())->Setup(LAYOUT_PATH_QUEST_LIMIT_PANEL, 1);
    m_BoostSRes = ResCreate<BoostSRes>();
    m_BoostDtlRes = ResCreate<BoostDtlRes>();
    if (_vipEffect) _boostVipRes = ResCreate<BoostVipRes>();
    JobAdd(&MenuQuestDetails::JobExec);
}

void MenuQuestDetails::FormInsert() {
    if (auto* header = HomeResource::Instance()) header->SetBtnEnable(true);
    if (auto* bar = HomeBottomButton::Instance()) bar->SetBtnEnable(true);
    // Without a list m_EventBoostFlg keeps its default of true. An empty list turns it off in the
    // quest and home scenes and leaves it on elsewhere; a filled list turns it on when one of its
    // entries belongs to this window's event.
    if (auto& charas = GameUser::m_EventCharaList) {
        const Tab now = SceneHome::GetNowScene();
        m_EventBoostFlg = charas->empty()
                              ? now != Tab::SCENE_QUEST && now != Tab::SCENE_HOME
                              : std::ranges::any_of(*charas, [this](auto& one) { return one.eventId == m_EventId; });
    }
    auto& res = *m_QuestDetailsRes;
    // Makes one item icon form for each object and keeps the order, so the details form can match
    // icons to places by index.
    const auto items = [this](const std::vector<Ptr<GameUiObject>>& objects) {
        QuestDetailsForm::ItemIcons icons;
        for (auto& object : objects) {
            icons.push_back(FormCreate<CardItemLayoutForm>());
            icons.back()->SetLayout(object);
        }
        return icons;
    };
    auto itemIcons = items(res.m_CardItemObj);
    QuestDetailsForm::CharaIcons charaIcons;
    for (auto& object : res.m_CardIObj) {
        charaIcons.push_back(FormCreate<CardILayoutForm>());
        charaIcons.back()->SetLayout(object);
    }
    // The bonus icon shows a fixed picture without frame or rarity, and it is not handed to the
    // details form. The helper takes a list, hence the list of one and the [0].
    if (res.m_CycleBonusIcon) {
        auto icon = items({res.m_CycleBonusIcon})[0];
        icon->SetNeedFrame(false);
        icon->SetItemPicture(BONUS_ICON_TEXTURE_ID);
        icon->SetRenderFlgRarePicture(false);
    }
    const bool pve = m_QuestDetailsData->pveFlg;
    if (pve)
        m_QuestDetailsForm = FormCreate<QuestPvEDetailsForm>();
    else
        m_QuestDetailsForm = FormCreate<QuestDetailsForm>();
    auto form = m_QuestDetailsForm;
    form->Setup(m_QuestDetailsRes, m_QuestDetailsData, m_HelperData, itemIcons, charaIcons,
                items(res.m_CycleRewardObj));

    // Each callback below that leads back to this window holds this Ref and tests it, so a late
    // call after the window has gone does nothing.
    Ref<MenuQuestDetails> self = this;
    // The details form knows just a corps number. Which cards belong to it, and on which panels,
    // is settled here by the kind of quest.
    form->ChangeUnitTextureFunc = [self, pve](int32_t no) {
        if (self) pve ? self->SetPvEUnitTexture(no) : self->SetUnitTexture(no);
    };
    form->PrevFunc = [self] {
        if (self) self->PrevMode();
    };
    form->SceneTransitionFunc = [self](Tab tab) {
        if (self) self->SceneTransitionDecision(tab);
    };
    form->PushDropItemInfoBtn = [self] {
        if (self) self->PushItemInfoBtn();
    };
    form->SetHelperBtnEnableFunc = [self](bool enable) {
        if (self) self->SetHelperBtnDisable(enable);
    };
    form->PushCancelBtnFunc = PushCancelBtnFunc;
    form->GetRewardListFunc = [self] { return self ? self->GetRewardList() : nullptr; };
    form->SetBonusData(m_BonusPoint, m_BonusFlg, m_BonusEndTime);
    form->_vipCostDownEffect = _vipCostDownEffect;
    form->m_BoostSForm = FormCreate<BoostSForm>();
    form->m_BoostSForm->SetResBase(m_BoostSRes);
    form->m_BoostDtlForm = FormCreate<BoostDtlForm>();
    form->m_BoostDtlForm->SetResBase(m_BoostDtlRes);
    form->_boostVipRes = _boostVipRes;
    form->m_CancelBtnType = m_CancelBtnType, form->m_DetailKind = m_QuestDetailKind;

    // The panels hang themselves into the details form's layout, so that form has to exist and be
    // set up before this call.
    BuildPanels();
    if (m_QuestLimitPanelRes) {
        m_QuestLimitPanelForm = FormCreate<QuestLimitPanelForm>();
        // The panel gets the number of runs left: with a limit of 3 and 1 clear it is given 2.
        m_QuestLimitPanelForm->Setup(m_QuestLimitPanelRes->UiObject()[0],
                                     m_QuestDetailsData->sallyLimit - m_QuestDetailsData->clearCount);
        form->UiObject()->SetAddLayout("sub_m_quest_limit", m_QuestLimitPanelForm->UiObject());
    }
    // StartTutorial may leave the window in TUTO_5. In that case the back key stays unbound and
    // the mode does not become FINISH here.
    StartTutorial();
    if (m_JobMode == JOB_MODE::TUTO_5) return;
    m_BackKey.Set(Late(this, &MenuQuestDetails::AndroidPrevMode));
    m_JobMode = JOB_MODE::FINISH;
}

// The tutorials leave only the start button.
void MenuQuestDetails::StartTutorial() {
    auto& tuto = *GameTuto::Instance();
    // The first war that the guide leads is explained where it is started.
    const bool led = m_QuestDetailsData->pveFlg && m_QuestDetailsData->mQuestId <= GameBattle::EnPvEClass::上級;
    // The request is made just for a led war, since && stops before SetStartReq otherwise. It
    // comes before the checks below, which ask whether this same tutorial is playing.
    if (led && tuto.SetStartReq(Tuto::STEP_TUTO_FLAG014)) tuto.InitPlayStart();
    const bool first =
        tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG002) && tuto.GetStepScriptNeedInput() == Wait::STEP_SELECT_QUEST_1_2;
    const bool later = tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG005) || tuto.ChkPlayId(Tuto::STEP_TUTO_FLAG014);
    if (!first && !later) return;
    auto* window = m_QuestDetailsForm->UiObject();
    // The order matters: touch is taken from the whole window first, and then the first tutorial
    // gives it back to the one button it needs.
    window->SetRaycastTargetTempOff();
    if (first) window->SetBtnRaycastTarget("con_btn_decide", true);
    tuto.SetStepScriptNext();
    // Panels are barred in two ways, at the button and by the form's own flag, so neither a tap
    // nor a hold on a card leads away from the tutorial.
    for (auto& panel : m_UnitForm) {
        panel->UiObject()->SetButtonEnableTouch(Btn::Btn00, false);
        panel->m_BtnEnabled = false;
    }
    // The first tutorial goes on to FINISH in FormInsert like an ordinary opening; the later ones
    // wait in TUTO_5.
    if (!first) m_JobMode = JOB_MODE::TUTO_5;
}

// --- The members of the corps, and the helper

void MenuQuestDetails::BuildPanels() {
    // The count comes from the resources made in ResInsert, so timers, panels and cards have equal
    // length and share one index.
    const auto count = int32_t(m_UnitRes->UiObject().size());
    m_UiCardLongPressTimer.assign(size_t(count), 0);
    for (int32_t i = 0; i < count; ++i) BuildPanel(i);
}

// Makes panel i with its card, hangs both into the window and, where the player's own corps
// fights, connects the touches. It must be called in rising order from 0, because the forms are
// appended and later found by that index.
void MenuQuestDetails::BuildPanel(int32_t i) {
    const bool pve = m_QuestDetailsData->pveFlg,
               own = !pve || m_QuestDetailsData->corpsUseType == MenuQuest2Types::eCorpsUseType::NORMAL;
    auto panel = FormCreate<QuestUnitForm>();
    panel->Setup(m_UnitRes->UiObject()[size_t(i)]);
    auto card = FormCreate<CardILayoutForm>();
    if (pve)
        card->SetLayout(m_CardILayoutRes->UiObject()[size_t(i)]);
    else
        card->SetLayout(m_CardILayoutRes, i);
    panel->UiObject()->SetAddLayout("res_card_i", card->RootLayout());
    // PvE places are numbered from 5 in the layout: panel 0 goes to place 05 and panel 9 to 14,
    // while a normal quest uses 00 to 04.
    m_QuestDetailsForm->UiObject()->SetAddLayout("m_quest_unit_" + ToTextPadded(i + (pve ? PVE_UNIT_NUM_START : 0), 2),
                                                 panel->UiObject());
    // Panel 0 of a normal quest keeps its leader mark for now; SetUnitTexture decides on it once
    // the corps is known.
    if (pve || i != 0) ShowImage(*card->RootLayout(), LEADER, false);
    card->SetDispType(Line::NONE);
    card->SetDispType(Line::LEVEL);
    if (pve || !m_EventBoostFlg) card->SetBoostEnableFlg(false, false);
    m_UnitForm.push_back(panel);
    m_CardILayoutForm.push_back(card);
    // A fixed PvE corps is there to look at, so its panels get no callbacks. The forms are stored
    // before this return because SetPvEUnitTexture still fills them.
    if (!own) return;

    Ref<MenuQuestDetails> self = this;
    if (!pve)
        panel->SetCallBackBtnAnimEndLayout(
            [self](auto*, const UiButtonAnimeEventArgs& args) {
                if (self) self->CallBackBtnAnimEndLayout(args.BtnType(), args.Id());
            },
            i);
    // A tap on a member does nothing by itself, so its click sound is muted. The helper's panel in
    // a normal quest keeps its sound, as a tap there leads to the choice of a helper.
    if (auto* button = panel->UiObject()->GetButton(Btn::Btn00); button && (pve || i != HELPER))
        button->SetOnClickSeReq(eSeSys::NO_SOUND);
    panel->SetCallBackBtnUpdateLayout(
        [self, pve](UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
            if (self)
                pve ? self->CallBackBtnPressDecideLayoutPvEUnit(sender, args)
                    : self->CallBackBtnPressDecideLayout(sender, args);
        },
        i);
    // This is the first half of a tap on the helper: it locks touch at the click, and
    // CallBackBtnAnimEndLayout unlocks it when the button's animation is over.
    if (!pve && i == HELPER)
        panel->SetCallBackBtnOnClickLayout(
            [self](auto*, auto&) {
                if (self) self->CallBackBtnOnClickLayout();
            },
            i);
}

// Both the character and the event must match in the same entry; being listed for another event
// does not count. Without a list the answer is false.
bool MenuQuestDetails::IsEventChara(int32_t charaId) const {
    auto& charas = GameUser::m_EventCharaList;
    return charas &&
           std::ranges::any_of(*charas, [&](auto& one) { return one.mCharaId == charaId && one.eventId == m_EventId; });
}
// Event ids start at 1. With the default of -1 both flags are false, whatever the character.
void MenuQuestDetails::MarkBoost(int32_t i, int32_t charaId) {
    const bool event = m_EventId >= 1;
    m_CardILayoutForm[size_t(i)]->SetBoostEnableFlg(event && IsEventChara(charaId), event);
}

// Shows one of the player's cards by its database id. An id below 1, or one that the player no
// longer owns, empties the panel, so callers may pass -1 for a vacant place.
void MenuQuestDetails::ShowOwnCard(int32_t i, int64_t dbId) {
    auto& card = *m_CardILayoutForm[size_t(i)];
    auto* owned = dbId >= 1 ? GameUser::GetOwnerCharaFromDbIdOrNull(dbId) : nullptr;
    if (!owned) return card.NoSetUnit();
    card.SetUnitDbid(dbId, CardILayoutForm::eDispLeaderType::NONE);
    card.SetLv(owned->POwnerChara()->Level(), owned->POwnerChara()->LevelMax());
    card.SetLvTextureRender(true);
}

// The first four panels come from the corps and the fifth from the helper data. A corps number
// outside the list gives -1 for each member and so shows four empty panels.
void MenuQuestDetails::SetUnitTexture(int32_t corpsNo) {
    auto& list = GameUser::Corps().m_CorpsList;
    for (int32_t i = 0; i < HELPER; ++i) {
        const int64_t id =
            corpsNo >= 0 && corpsNo < int32_t(list.size()) ? list[size_t(corpsNo)].m_CharaDbId[size_t(i)] : -1;
        ShowOwnCard(i, id);
        auto& card = *m_CardILayoutForm[size_t(i)];
        auto* owned = id >= 1 ? GameUser::GetOwnerCharaFromDbIdOrNull(id) : nullptr;
        // The mark is set again on each change of corps, since a leader's place that was filled
        // may be vacant in the next one.
        ShowImage(*card.RootLayout(), LEADER, owned && i == 0);
        if (!owned) continue;
        if (i == 0) card.RootLayout()->SetTextureSlice(LEADER, LEADER);
        MarkBoost(i, owned->POwnerChara()->GetMasterParam()->GetParam(ParamChara::DATA_ID));
    }
    ShowHelper();
}

// There are three outcomes: the panel is hidden where the quest allows no helper, empty while none
// is chosen, and filled otherwise.
void MenuQuestDetails::ShowHelper() {
    auto& card = *m_CardILayoutForm[HELPER];
    if (m_QuestDetailsData->noSupportFlg) return card.SetActiveFlg(false);
    if (m_HelperData.mCharaId < 1) return card.NoSetUnit();
    // The helper is not among the player's cards, so skill, level and picture are taken from the
    // reserve record and not looked up by database id.
    card.SetExSkillStatus(CardDataUtil::GetExSkillStatus(*CardDataUtil::GetReserveUnit2CardDataAdapter(m_HelperData)));
    card.SetLearnSkillCharaId(m_HelperData.learnMCharacterId, m_HelperData.learnSkillEnableFlg == 1);
    card.SetLv(m_HelperData.level, m_HelperData.levelMax);
    card.SetUnitId(m_HelperData.mCharaId, CardILayoutForm::eDispLeaderType::NONE);
    card.SetLvTextureRender(true);
    MarkBoost(HELPER, m_HelperData.mCharaId);
}

// A NORMAL corps is read from the player's ten-member corps; any other use type shows the units
// that the quest itself prescribes.
void MenuQuestDetails::SetPvEUnitTexture(int32_t corpsNo) {
    const auto& quest = *m_QuestDetailsData;
    if (quest.corpsUseType == MenuQuest2Types::eCorpsUseType::NORMAL) {
        auto* corps = corpsNo >= 0 && corpsNo < int32_t(GameUser::Corps().m_CorpsList.size())
                          ? GameUser::GvGCorps().GetCorps(corpsNo)
                          : nullptr;
        for (int32_t i = 0; i < PVE_UNITS; ++i) ShowOwnCard(i, corps ? corps->m_CharaDbId[size_t(i)] : -1);
    } else {
        // The quest's list need not name each place, so the panels are emptied first and then
        // those that are named get filled.
        for (auto& card : m_CardILayoutForm) card->NoSetUnit();
        for (auto& unit : quest.pveFixedCorpsList) {
            // unitNo counts from 1: unit 1 goes to panel 0 and unit 10 to panel 9. Entries outside
            // that range or without a character are passed over, which keeps the index within the
            // ten cards.
            if (unit.mCharaId < 1 || unit.unitNo < 1 || unit.unitNo > PVE_UNITS) continue;
            auto& card = *m_CardILayoutForm[size_t(unit.unitNo - 1)];
            card.SetLv(unit.level, 100);
            card.SetUnitId(unit.mCharaId, CardILayoutForm::eDispLeaderType::NONE);
            card.SetLvTextureRender(true);
        }
    }
    for (auto& card : m_CardILayoutForm) ShowImage(*card->RootLayout(), LEADER, false);
}

// --- A finger on a panel

int64_t MenuQuestDetails::CardAt(int32_t panel) const {
    // Tells whose card lies on a panel, but with two kinds of id: a database id for the player's
    // own cards and a character id for the helper. A result below 1 means that the place is
    // vacant.
    if (m_QuestDetailsData->pveFlg) {
        auto* corps = GameUser::GvGCorps().GetCorps(SelectCorps());
        return corps ? corps->m_CharaDbId[size_t(panel)] : -1;
    }
    if (panel == HELPER) return m_QuestDetailsData->noSupportFlg ? 0 : m_HelperData.mCharaId;
    auto& list = GameUser::Corps().m_CorpsList;
    const int32_t no = SelectCorps();
    return no >= 0 && no < int32_t(list.size()) ? list[size_t(no)].m_CharaDbId[size_t(panel)] : -1;
}

// Runs on each update of a panel's button and waits for a long press. While a status window is
// open or the closing animation runs, presses are ignored.
void MenuQuestDetails::CallBackBtnPressDecideLayout(UiButtonAnimeBase* sender, const UiButtonAnimeEventArgs& args) {
    auto* update = dynamic_cast<const UiButtonAnimeUpdateEventArgs*>(&args);
    const bool busy = m_JobMode == JOB_MODE::CHARA_INFO_OPEN || m_JobMode == JOB_MODE::CHARA_INFO ||
                      m_JobMode == JOB_MODE::CLOSE_ANIM_START || m_JobMode == JOB_MODE::CLOSE_ANIM;
    if (!update || busy) return;
    using State = UiButtonTypes::eState;
    const int32_t panel = args.Id();
    const bool pve = m_QuestDetailsData->pveFlg;
    int64_t card = CardAt(panel);
    const bool helper = !pve && panel == HELPER;
    // The helper is left out of this test because his number is a character id and would not be
    // found among the player's cards.
    if (card > 0 && !helper && !GameUser::GetOwnerCharaFromDbIdOrNull(card)) card = 0;  // he is gone
    // In a normal quest a finger laid on a vacant place stops here, so the gauge does not start to
    // fill. In PvE it goes on and is dealt with further down.
    if (!pve && card < 1 && (update->Stat() == State::Down || update->Stat() == State::DownIdle)) return;
    auto gage = m_CardILayoutForm[size_t(panel)]->m_GageLayout;
    if (!gage || !gage->LongTapGaugeAnim() ||
        !gage->Hold(sender, update->Stat(), m_UiCardLongPressTimer[size_t(panel)]))
        return;
    gage->ShowEmpty();
    // A completed hold on a vacant place opens nothing. CallBackBtnAnimEndLayout accepts IDLE as
    // well as FINISH, so a helper can still be chosen afterwards.
    if (card < 1) {
        m_JobMode = JOB_MODE::IDLE;
        return;
    }
    ShowStatus(panel);
}
void MenuQuestDetails::CallBackBtnPressDecideLayoutPvEUnit(UiButtonAnimeBase* sender,
                                                           const UiButtonAnimeEventArgs& args) {
    CallBackBtnPressDecideLayout(sender, args);
}

// Asks for the status window and hides this one meanwhile. The member's id is kept in a field
// because the window is opened from a callback; the helper needs none, as m_HelperData holds him.
void MenuQuestDetails::ShowStatus(int32_t panel) {
    const bool helper = !m_QuestDetailsData->pveFlg && panel == HELPER;
    if (!helper) m_OpenCharaStatusUnitDbId = CardAt(panel);
    MenuUiStatusUnit::Request([self = Ref<MenuQuestDetails>(this), helper] {
        if (self) helper ? self->OpenHelperUnitStatus() : self->OpenUnitStatus();
    });
    if (m_QuestDetailsData->pveFlg)
        m_QuestDetailsForm->SetActive(false);
    else
        SetActiveFlg(false);
    // This mode bars further presses and starts ContCharaInfo, which brings the window back.
    m_JobMode = JOB_MODE::CHARA_INFO_OPEN;
}

void MenuQuestDetails::OpenUnitStatus() {
    auto* owned = GameUser::GetOwnerCharaFromDbIdOrNull(m_OpenCharaStatusUnitDbId);
    auto* window = MenuUiStatusUnit::Instance();
    if (!owned || !window) return;
    const int32_t chara = owned->POwnerChara()->GetMasterParam()->GetParam(ParamChara::DATA_ID);
    // In PvE the general flag is enough for the event icon. A normal quest also needs an event and
    // a character that belongs to it.
    window->m_DispEventIconFlg =
        m_EventBoostFlg && (m_QuestDetailsData->pveFlg || (m_EventId > 0 && IsEventChara(chara)));
    window->Open(m_OpenCharaStatusUnitDbId, Canvas2D::OVER, m_HomeLayout);
}
// The helper has no database id here, so the status window is given his character id together with
// his data in the form of a user's character.
void MenuQuestDetails::OpenHelperUnitStatus() {
    auto* window = MenuUiStatusUnit::Instance();
    if (!window) return;
    window->m_DispEventIconFlg = m_EventBoostFlg && m_EventId > 0 && IsEventChara(m_HelperData.mCharaId);
    window->Open(m_HelperData.mCharaId, m_HelperData.ToUserChara(), Canvas2D::OVER);
}

// Has two stages. CHARA_INFO_OPEN waits for the status window to be fully open; CHARA_INFO then
// waits until nothing fills the screen any more and brings this window in again.
void MenuQuestDetails::ContCharaInfo() {
    auto* ui = m_QuestDetailsForm->UiObject();
    if (m_JobMode == JOB_MODE::CHARA_INFO_OPEN) {
        const auto* window = MenuUiStatusUnit::Instance();
        // Until the status window is complete nothing is changed, so this window plays its way out
        // and becomes active again behind it.
        if (!window || !window->IsOpenComplete()) return;
        ui->SetInOutAnimOutReq();
        m_QuestDetailsData->pveFlg ? m_QuestDetailsForm->SetActive(true) : SetActiveFlg(true);
        m_JobMode = JOB_MODE::CHARA_INFO;
    } else {
        if (FillsScreen::IsAny()) return CheckRelease();  // the window, or what it has led to
        ui->SetInOutAnimInReq();
        ui->SetActive(true);
        // The corps is refreshed before FINISH opens the window to the next step, so the panels do
        // not keep what they showed before the status window.
        m_QuestDetailsForm->UpdateUnitData();
        m_JobMode = JOB_MODE::FINISH;
    }
}

// --- Another helper

void MenuQuestDetails::CallBackBtnOnClickLayout() { m_QuestDetailsForm->SetEnableTouch(false); }
// The second half of a tap on the helper's panel; the members' panels are registered here too but
// go no further than the first test.
void MenuQuestDetails::CallBackBtnAnimEndLayout(eUiBtnType type, int32_t panel) {
    if (panel != HELPER) return;
    // With no helper allowed the tap leads nowhere, but the touch that the click locked must still
    // be given back.
    if (m_QuestDetailsData->noSupportFlg) return m_QuestDetailsForm->SetEnableTouch(true);
    if (type != Btn::Btn00 || (m_JobMode != JOB_MODE::FINISH && m_JobMode != JOB_MODE::IDLE)) return;
    m_QuestDetailsForm->SetEnableTouch(true);
    CallBackBtnHelperDecideLayout(type);
}
void MenuQuestDetails::CallBackBtnHelperDecideLayout(eUiBtnType type) {
    if (type == Btn::Btn00 && HelperSelectTransitionFunc) HelperSelectTransitionFunc();
}
// The flag means what the parameter says and not what the method's name says: true enables the
// buttons, false disables them.
void MenuQuestDetails::SetHelperBtnDisable(bool enable) {
    for (auto& panel : m_UnitForm) panel->SetBtnEnable(enable);
}

// --- What the quest's enemies may leave behind

void MenuQuestDetails::PushItemInfoBtn() {
    // Shows the rewards, fetching them first if need be. The mode is set before either window is
    // pushed, and RewardGetWindowClose sets it back.
    if (m_JobMode == JOB_MODE::DECK_EDIT_TRANSITION) return;
    Ref<MenuQuestDetails> self = this;
    m_JobMode = JOB_MODE::DISP_ITEM_DIALOG;
    // Once the reply is here the request is taken off the stack, the list is stored and this
    // method runs again, now past this branch. Later presses use the stored list without asking
    // the server.
    if (!m_DropItemList) {
        MenuMan::MenuStackPush(New<QuestGetQuestRewardComStack>(m_QuestDetailsData->userQuestId, [self](auto& reply) {
            MenuMan::MenuStackPop();
            if (!self) return;
            self->m_DropItemList = Drops(reply);
            self->PushItemInfoBtn();
        }));
        return;
    }
    std::vector<MenuRewardGetWindow::sRewardDataList> rewards;
    // An empty list is shown as an empty window. The drop's addFlg is not passed on.
    for (auto& drop : *m_DropItemList) rewards.push_back({drop.kind, drop.value, 1});
    MenuMan::MenuStackPush(New<MenuRewardGetWindowStack>(
        std::move(rewards),
        [self](MenuRewardGetWindow* window) {
            if (self) self->SetRewardGetMenu(window);
        },
        false, "", false, ""));
}
void MenuQuestDetails::SetRewardGetMenu(MenuRewardGetWindow* window) {
    m_RewardGetWindow = window;
    window->MenuClose = [self = Ref<MenuQuestDetails>(this)] {
        if (self) self->RewardGetWindowClose();
    };
}
void MenuQuestDetails::RewardGetWindowClose() {
    // The reference is cleared before Release, so if closing led back here no window would be
    // found and it would not be released twice.
    if (auto* window = m_RewardGetWindow.Get()) m_RewardGetWindow = nullptr, window->Release();
    m_QuestDetailsForm->SetEnableTouch(true);
    m_JobMode = JOB_MODE::FINISH;
}
