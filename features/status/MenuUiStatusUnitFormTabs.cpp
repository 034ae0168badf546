// The tabs of the character window, and what its buttons do.
#include "assets/GameSound.h"
#include "data/master/GameParam.h"
#include "data/master/ParamAbility.h"
#include "data/master/ParamChara.h"
#include "data/master/ParamItem.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerChara.h"
#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasImage.h"
#include "engine/canvas/ScrollArea.h"
#include "features/cards/MenuListStack.h"
#include "features/deck/EquipStackTypes.h"
#include "features/dispatch/DispatchRewardCell.h"
#include "features/events/ScoutArenaMgr.h"
#include "features/gacha/MenuNewCardGet.h"
#include "features/skills/MenuStackSoulBoardTopTypes.h"
#include "features/status/MenuCardViewerStack.h"
#include "features/status/MenuUiStatusUnit.h"
#include "features/status/MenuUiStatusUnitForm.h"
#include "features/status/UnitProfileCell.h"
#include "framework/layout/LayoutUGUIScrollSupport.h"
#include "framework/screen/MenuMan.h"
#include "game/UtilGame.h"
#include "scenes/MenuBootStack.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/Ask.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

namespace {
using Btn = eUiBtnType;
using Step = MenuUiStatusUnitForm::eStep;
using Tab = SceneHome::SceneTab;

void Play(GameUiObject* layout, bool shown) {
    if (layout) shown ? layout->SetInOutAnimReq("s_00", "e_00") : layout->SetInOutAnimReq("e_01", "e_01");
}
float ColumnHeight(GameUiObject* box) {
    auto* column = box ? box->GetRawImageEx("col") : nullptr;
    return column ? column->Owner()->GetRect()->Size().y * column->Owner()->LocalScale().y : 0;
}
void SetSlices(GameUiObject& layout, const std::string& button, const std::string& slice) {
    for (const char* face : {"btn", "btn_ef"}) layout.SetTextureSlice("layer", slice, face, button);
}
}  // namespace

int32_t MenuUiStatusUnitForm::Rarity() const { return m_UnitParam ? m_UnitParam->GetParam(ParamChara::RARITY) : 0; }

// --- Tabs

void MenuUiStatusUnitForm::ChangeTabImage(int32_t type) {
    static constexpr struct {
        Step tab;
        Btn button;
        const char* name;
    } TABS[] = {{Step::CHANGE_STATUS, Btn::Btn04, "con_btn_04"},
                {Step::CHANGE_PROFILE, Btn::Btn05, "con_btn_05"},
                {Step::EQUIP, Btn::Btn06, "con_btn_06"},
                {Step::SKILL, Btn::Btn09, "con_btn_09"},
                {Step::SUPPORT, Btn::Btn10, "con_btn_10"}};
    auto& res = *m_StatusUnitRes;
    m_NowDispType = type;
    for (auto& [tab, button, name] : TABS) {
        SetSlices(*Main(Root::STATUS), name, tab == type ? "btn_m_store_tab_on" : "btn_m_store_tab_off");
        const bool offered = tab != Step::EQUIP || m_EnableEquipFlg;
        if (offered && tab != Step::SUPPORT) Main(Root::STATUS)->SetButtonEnableTouch(button, tab != type);
    }
    ShowProfile(type == Step::CHANGE_PROFILE);  // first: its list sets the content's size
    Play(res.StatusLayout(), type == Step::CHANGE_STATUS);
    if (type == Step::CHANGE_STATUS) ResizeingStatusLayoutScr();
    Play(res.EquipLayout(), type == Step::EQUIP);
    if (type == Step::EQUIP) SetContentSize(m_EquipContentSize);
    Play(res.SkillLayout(), type == Step::SKILL);
    if (type == Step::SKILL) ShowSkillPage();
    Play(res.SupportLayout(), type == Step::SUPPORT);
    if (type == Step::SUPPORT) SetContentSize(m_SupportContentSize);
    ResetScroll();
}

void MenuUiStatusUnitForm::ShowSkillPage() {
    auto& res = *m_StatusUnitRes;
    const bool two = Rarity() > 4, third = Rarity() > 3;
    res.UpdateSkillList(two);
    res.SubHeatActionLayout()->SetActive(!two);
    res.SubHeatAction2_01Layout()->SetActive(two);
    res.SubHeatAction2_02Layout()->SetActive(two);
    res.SubAbilityCLayout()->SetActive(third);
    ResizeingSkillLayoutScr();
}

void MenuUiStatusUnitForm::SetContentSize(Vec2 size) {
    if (auto* scroll = Main(Root::SCROLL)->UiBase()->ScrollSp()) scroll->SetContentSize(size);
}
void MenuUiStatusUnitForm::ResetScroll() {
    if (auto* scroll = Main(Root::SCROLL)->UiBase()->ScrollSp()) scroll->ResetPosition();
}
void MenuUiStatusUnitForm::ResizeingStatusLayoutScr() {
    constexpr float SINGLE = 200;  // of the box in place of the frame for two
    auto* window = MenuUiStatusUnit::Instance();
    const bool two = window && window->IsOugi2Chara();
    const float less = two ? 0 : ColumnHeight(m_StatusUnitRes->SubOugiFrameLayout()) - SINGLE;
    SetContentSize({m_StatusContentSize.x, m_StatusContentSize.y - less});
}
void MenuUiStatusUnitForm::ResizeingSkillLayoutScr() {
    constexpr float GAP = 10;
    float less = 0;
    if (Rarity() <= 3) less += ColumnHeight(m_StatusUnitRes->SubAbilityCLayout()) + GAP;
    if (Rarity() <= 4) less += ColumnHeight(m_StatusUnitRes->SubHeatAction2_02Layout()) + GAP;
    SetContentSize({m_SkillContentSize.x, m_SkillContentSize.y - less});
}

void MenuUiStatusUnitForm::ShowProfile(bool shown) {
    auto& res = *m_StatusUnitRes;
    const bool voices = shown && m_EnablePreview;
    Play(res.ProfileLayout(), shown);
    Play(res.IntroLayout(), voices);
    Play(res.VoiceTitleLayout(), voices);
    for (auto& category : res.m_VoiceCategory) {
        Play(category, voices);
        category->SetActive(false);  // the rows show them
    }
    auto* list = res.ProfileScrollList.Get();
    if (!list) return;
    for (auto& cell : list->Cells())
        if (cell->m_UiObject) Play(cell->m_UiObject, voices);
    if (voices) {
        list->SetItemList(
            static_cast<int32_t>(VoiceRows().size()),
            [rows = VoiceRows()](int32_t i) { return rows[static_cast<size_t>(i)]; }, true);
        return;
    }
    list->SetItemList(0, {}, false);
    list->ForceHideCells();
    if (shown) SetContentSize({0, 0});
    HideSpeaker();
    StopVoice();
}

// --- Asking for an action, and carrying it out

void MenuUiStatusUnitForm::SetStep(eStep step) {
    if (step != Step::NONE && m_Step != Step::NONE) return;
    m_Step = step;
    if (GameTuto::Instance() && GameTuto::Instance()->ChkPlay()) return;
    m_BarsOff.Set(step != Step::NONE);
}

void MenuUiStatusUnitForm::CallBackBtnDecideLayout(Args args) {
    if (m_Step != static_cast<int32_t>(args.BtnType())) return;
    switch (m_Step) {
        case Step::CLOSE:
            return Close();
        case Step::STRANGTH:
            return OpenSoulBoard();
        case Step::SELL:
            return OpenSellList();
        case Step::FAVORITE:
            return SwitchFavorite();
        case Step::SCOUT:
            if (auto yes = Yes_CallBackButtonPush) yes();
            return SetStep(Step::NONE);
        case Step::CANCEL:
            if (auto no = No_CallBackButtonPush) no();  // it closes the window
            return;
        case Step::CHANGE_STATUS:
        case Step::CHANGE_PROFILE:
        case Step::EQUIP:
        case Step::SKILL:
        case Step::SUPPORT:
            ChangeTabImage(m_Step);
            return SetStep(Step::NONE);
        case Step::NONE:
            break;
    }
}

bool MenuUiStatusUnitForm::IsTouchable() const {
    auto* header = HomeResource::Instance();
    return m_Step == Step::NONE && !SceneHome::IsTransition() && !(header && header->IsMoveBackBtn());
}

void MenuUiStatusUnitForm::OpenSoulBoard() {
    AllButtonTouchSet(false);
    MenuStackSoulBoardTopTypes::Open(m_UnitDbId);
}

// --- The sale

void MenuUiStatusUnitForm::OpenSellList() {
    auto& window = *m_StatusUnitRes->SellRewardLayout();
    std::vector<DispatchRewardCell::sParam> rows{
        {.item_kind = eRewardKind::MONEY, .item_num = m_UnitParam->GetParam(ParamChara::PLICE)}};
    using Column = GameParam::eCharaSaleItem;
    for (auto* row : GameParam::GetCharaSaleList(Rarity(), eRewardKind::ITEM))
        rows.push_back({.item_kind = row[Column::REWARD_KIND],
                        .item_value = row[Column::REWARD_VALUE],
                        .item_num = row[Column::REWARD_COUNT]});
    std::reverse(rows.begin(), rows.end());
    const auto count = static_cast<int32_t>(rows.size());
    if (auto* list = m_StatusUnitRes->m_SellRewardScrollList.Get())
        list->SetItemList(
            count, [rows = std::move(rows)](int32_t i) { return rows[static_cast<size_t>(i)]; }, true);
    m_SaleBackKey.Set(Late(this, [this] {
        CloseRewardLayout();
        AllButtonTouchSet(true);
    }));
    window.SetRaycastTargetTempRecover();
    window.SetInOutAnimInReq();
    AllButtonTouchSet(false);
}

void MenuUiStatusUnitForm::CallbackSellListLayoutClick(Args args) {
    if (m_Step != Step::SELL) return;
    const Btn type = args.BtnType();
    if (type == Btn::Close || type == Btn::No) AllButtonTouchSet(true);
    CloseRewardLayout();
    if (type != Btn::Yes) return;
    auto* window = MenuUiStatusUnit::Instance();
    m_IsSellComplete = false;
    if (UnitSellAccess) UnitSellAccess(m_UnitDbId);
    if (window && window->IsMenuListStackDoubled())
        m_IsSellWait = true;
    else
        Close();
}

void MenuUiStatusUnitForm::CloseRewardLayout() {
    SetStep(Step::NONE);
    m_StatusUnitRes->SellRewardLayout()->SetRaycastTargetTempOff();
    m_StatusUnitRes->SellRewardLayout()->SetInOutAnimOutReq();
    m_SaleBackKey.Clear();
}

// --- The lock

void MenuUiStatusUnitForm::ShowFavorite(bool on) {
    SetSlices(*Main(Root::ROCK), "con_btn_03", on ? "btn_mw_status_lock_on" : "btn_mw_status_lock_off");
    if (auto* button = Main(Root::ROCK)->GetButton(Btn::Btn03))
        button->SetOnClickSeReq(on ? eSeSys::CHECKBOX_CHECK_DEL : eSeSys::CHECKBOX_CHECK,
                                UiButtonAnimeBase::SoundCategory::SYSTEM);
}

void MenuUiStatusUnitForm::SwitchFavorite() {
    if (m_IsAccess) return;
    auto* card = ScoutArenaMgr::IsCardFromArena() ? nullptr : GameUser::GetOwnerCharaFromDbIdOrNull(m_UnitDbId);
    if (!card || !SetCharacterFavoriteAccess) return SetStep(Step::NONE);
    const bool on = card->POwnerChara()->FavoriteFlag() != 1;
    m_IsAccess = true;
    AllButtonTouchSet(false);
    SetCharacterFavoriteAccess(m_UnitDbId, on, [self = Ref<MenuUiStatusUnitForm>(this), on] {
        if (!self || !self->m_StatusUnitRes) return;
        self->m_IsAccess = false;
        self->SetStep(Step::NONE);
        self->AllButtonTouchSet(true);
        self->ShowFavorite(on);
        if (on || GameUser::IsEnableSellUnit(self->m_UnitDbId))
            self->Main(Root::BUTTON)->SetButtonEnableTouchAndGray(Btn::Btn01, !on);
    });
}

// --- The secret skill, and the show of a new card

void MenuUiStatusUnitForm::CallbackOugi2LayoutOnClick(Args args) {
    if (!IsTouchable() || args.BtnType() != Btn::Btn00) return;
    Ask({.text = ComMes(common_ChangeSecretSkill02)}, this, [](eUiBtnType answer) {
        if (auto* window = MenuUiStatusUnit::Instance(); window && answer == Btn::Yes) window->ComSwitchOugi();
    });
}

void MenuUiStatusUnitForm::CallbackSubLayoutOnClick(Args args) {
    if (!IsTouchable() || args.BtnType() != Btn::Btn00 || MenuMan::FindStackType<MenuCardViewerStack>()) return;
    auto show =
        New<MenuGachaNewCardGetStack>(std::vector{m_UnitParam->GetParam(ParamChara::DATA_ID)}, std::function<void()>());
    show->InitFunc = Late(this, [this] { SetVisible(false); });
    show->PrevFunc = Late(this, [this] { SetVisible(true); });
    MenuMan::MenuStackPush(show);
}

// --- Other screens

void MenuUiStatusUnitForm::OpenEquipChange(int32_t index) {
    using Change = MenuStackEquipChangeTypes;
    if (!GameUser::EquipUnlockFlag()) return Tell(ComMes(common_EquipLockMessage));
    SceneHome::Transition(Tab::SCENE_EQUIP_CHANGE,
                          New<Change::sEquipChangeTransitionArgument>(Change::EquipChangeValue{m_UnitDbId, index}));
}
void MenuUiStatusUnitForm::TransitionSupportScene(int32_t tab) {
    SceneHome::Transition(Tab::SCENE_SUPPORT_SELECTION, New<SupportSceneTransitionArguments>(m_UnitDbId, tab));
}
