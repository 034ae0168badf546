#include "features/quest/MenuQuestHelperSelect.h"

#include <algorithm>

#include "data/Records.h"
#include "data/master/GameParam.h"
#include "data/master/ParamChara.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "engine/base/Late.h"
#include "engine/base/Text.h"
#include "engine/canvas/ScrollArea.h"
#include "features/deck/MenuUiResultEquipReleasePotentail.h"
#include "features/status/CardDataUtil.h"
#include "features/status/StatusWindows.h"
#include "framework/screen/MenuCreateMissing.h"
#include "framework/screen/MenuMan.h"
#include "game/GameManager.h"
#include "presentation/CardILayoutForm.h"
#include "scenes/SceneHome.h"
#include "story/GameTuto.h"
#include "ui/GameUiObject.h"
#include "ui/UiButtonAnimeBase.h"
#include "ui/UiMenuBase.h"
#include "ui/UiScrollList.h"
#include "ui/home/HomeBottomButton.h"
#include "ui/home/HomeResource.h"

using Menu = MenuQuestHelperSelect;
using Btn = eUiBtnType_;
using Canvas2D = GameUpdateTypes::eCanvasType;

void MenuQuestHelperSelectStack::MenuInsert() {
    CreateHeaderAndBar(*this);
    MenuCreateMissing<MenuUiStatusUnit>(*this);
    MenuCreate<MenuBaseUiStatusEquip>();
    MenuCreate<MenuUiResultEquipReleasePotentail>();
    auto menu = MenuCreate<MenuQuestHelperSelect>();
    m_SetMenu(menu);
}

// --- Around the list

void QuestHelperSelectRes::ContLoad() {
    static constexpr struct {
        const char* name;
        AnchorPosition anchor;
    } PARTS[] = {{"tr", AnchorPosition::RIGHT_TOP},
                 {"tl", AnchorPosition::LEFT_TOP},
                 {"fr", AnchorPosition::RIGHT_TOP},
                 {"tc", AnchorPosition::CENTER_TOP},
                 {"bc", AnchorPosition::CENTER_BOTTOM}};
    for (size_t i = 0; i < m_UiObject.size(); ++i)
        m_UiObject[i] = CreateUI(Replace("Layout/m_quest/root_m_quest_helper_{0}_layout_root", "{0}", PARTS[i].name),
                                 eCanvasType::NONE, false, PARTS[i].anchor, true);
    m_BgObj = CreateBackground(eCanvasType::NONE);
}
void QuestHelperSelectRes::ContInit() {
    static constexpr const char* LAYERS[] = {
        "root_m_quest_helper_tr_set_m_quest_helper_tr", "root_m_quest_helper_tl_set_m_quest_helper_tl",
        "root_m_quest_helper_fr_set_m_quest_helper_fr", "root_m_quest_helper_tc_img_mw_list_obi_1",
        "root_m_quest_helper_bc_img_mw_list_obi_2"};
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        m_UiObject[i]->SetInOutLayer(LAYERS[i]);
        m_UiObject[i]->SetInOutAnime("s_00", "s_00");
    }
}
void QuestHelperSelectRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = {};
    m_BgObj = nullptr;
}

void QuestHelperSelectForm::SetActive(bool active) {
    if (!m_Res) return;
    for (auto& part : m_Res->m_UiObject)
        if (part) part->SetRaycastTargetTemp(active);
}
void QuestHelperSelectForm::PlayAll(const char* from, const char* to) {
    for (auto& part : m_Res->m_UiObject) part->SetInOutAnime(from, to);
}
bool QuestHelperSelectForm::IsOutAnimEnd() const {
    return !m_Res ||
           std::ranges::none_of(m_Res->m_UiObject, [](auto& part) { return part && part->ChkInOutAnimPlayingAll(); });
}

void QuestHelperSelectForm::ContInitStart() {
    for (auto& part : m_Res->m_UiObject)
        part->AfterClick([self = Ref<QuestHelperSelectForm>(this)](auto*, const UiButtonAnimeEventArgs& args) {
            if (self) self->CallBackBtnDecideLayout(args.BtnType());
        });
    InitLayout();
}
void QuestHelperSelectForm::InitLayout() {
    SetInAnim();
    m_Res->m_UiObject[eAnchorPos::fr]->SetText(0, "");
    m_Res->m_UiObject[eAnchorPos::tr]->SetText(1, GameMessage::GetComMes(common_ChooseHelper));
    auto& buttons = *m_Res->m_UiObject[eAnchorPos::tl];
    SetBoostText();
    buttons.SetBtnText(Btn::Btn01, GameMessage::GetUiMes(ui_Sort));
    buttons.SetButtonVisible(Btn::Btn03, m_EventBoostFlg);
    SetSortText();
}
void QuestHelperSelectForm::SetBoostText() {
    m_Res->m_UiObject[eAnchorPos::tl]->SetBtnText(
        Btn::Btn03, GameMessage::GetComMes(m_EventBoostSortFlg ? common_SortSpecial_On : common_SortSpecial_Off));
}

void QuestHelperSelectForm::SetSortText() {
    static constexpr int32_t NAMES[] = {532, 17, 1072, 0, 301, 302, 303, 304, 305, 26};
    const int32_t sort = GetSortFunc ? GetSortFunc() : -1;
    if (sort >= 0 && sort < int32_t(std::size(NAMES)) && NAMES[sort])
        m_Res->m_UiObject[eAnchorPos::tl]->SetText(3, GameMessage::GetComMes(NAMES[sort]));
}

void QuestHelperSelectForm::CallBackBtnDecideLayout(eUiBtnType type) {
    if (type == Btn::Btn01) PushSortBtn();
    if (type == Btn::Btn02) PushOrderChangeBtn();
    if (type != Btn::Btn03) return;
    m_EventBoostSortFlg = !m_EventBoostSortFlg;
    SetBoostText();
    PushEventBoostSortBtnFunc(m_EventBoostSortFlg);
}

// --- Which helpers, and in which order

namespace {
const ParamChara* Chara(const Menu::Helper& helper) { return GameParam::GetCharaFromDataIdOrNull(helper.mCharaId); }
int32_t Column(const Menu::Helper& helper, int32_t column) {
    auto* chara = Chara(helper);
    return chara ? chara->GetParam(column) : -1;
}
}  // namespace

bool Menu::IsEventChara(int32_t charaId, int32_t eventId) {
    auto& charas = GameUser::m_EventCharaList;
    return charas &&
           std::ranges::any_of(*charas, [&](auto& one) { return one.mCharaId == charaId && one.eventId == eventId; });
}

Menu::Helpers Menu::Filter(const Helpers& all, int32_t attributes, int32_t types) {
    constexpr int32_t ATTRIBUTES = 5, TYPES = 4;
    const auto shown = [](int32_t filter, int32_t bit, int32_t count) {
        return filter == 0 || (bit >= 0 && bit < count && (filter >> bit & 1));
    };
    Helpers list;
    for (auto& helper : all)
        if (shown(attributes, Column(helper, ParamChara::TYPE) - 1, ATTRIBUTES) &&
            shown(types, Column(helper, ParamChara::ATK_TYPE), TYPES))
            list.push_back(helper);
    return list;
}

void Menu::Sort(Helpers& list, const Order& order) {
    if (order.sort == eSort::HOGE || order.sort < 0 || order.sort >= eSort::NUM ||
        (order.alignment != eAlignmentSequence::UP && order.alignment != eAlignmentSequence::DOWN))
        return;
    const auto main = [&](const Helper& helper) -> int32_t {
        switch (order.sort) {
            case eSort::RARE:
                return helper.rare;
            case eSort::LV:
                return helper.level;
            case eSort::FIGHTING:
                return helper.battlePower;
            case eSort::PHYSICAL:
                return helper.hp;
            case eSort::OFFENSIVE:
                return helper.atk;
            case eSort::DEFENSE:
                return helper.def;
            case eSort::SPEED:
                return helper.spd;
            default:
                return Column(helper, order.sort == eSort::TYPE ? ParamChara::ATK_TYPE : ParamChara::TYPE);
        }
    };
    // The larger comes first.
    const auto keys = [&](const Helper& helper) {
        const int32_t value = main(helper);
        return std::tuple(order.eventFirst && IsEventChara(helper.mCharaId, order.eventId), helper.IsFriend(),
                          order.alignment == eAlignmentSequence::DOWN ? value : -value, helper.rare,
                          Column(helper, ParamChara::TYPE), helper.mCharaId, helper.lastAccessDate.ticks);
    };
    std::ranges::stable_sort(list, [&](auto& a, auto& b) { return keys(a) > keys(b); });
}

bool Menu::OtherSort(const Helper& support01, const Helper& support02) {
    const auto keys = [](const Helper& helper) {
        return std::tuple(Column(helper, ParamChara::RARITY), helper.level, Column(helper, ParamChara::TYPE),
                          helper.mCharaId, -helper.lastAccessDate.ticks);
    };
    return keys(support01) > keys(support02);
}

void Menu::FilterAndSort() {
    m_FriendDataList = Filter(m_FriendDataListOriginal, m_FilterAttribute, m_FilterType);
    if (m_FriendDataList.empty()) return;
    Sort(m_FriendDataList, {m_Sort, m_Aliment, m_EventBoostSortFlg && m_EventBoostFlg, m_EventId});
    using Line = CardILayoutForm::eDispStatusType;
    static constexpr Line LINES[] = {Line::LEVEL, Line::LEVEL, Line::TOTAL, Line::NONE,  Line::HP,
                                     Line::ATK,   Line::DEF,   Line::SPD,   Line::LEVEL, Line::LEVEL};
    if (m_Sort < 0 || m_Sort >= eSort::NUM || m_Sort == eSort::HOGE) return;
    for (auto& card : m_CardForm) {
        card->SetDispType(Line::NONE);
        card->SetDispType(LINES[m_Sort]);
    }
}

// --- Life

Menu::MenuQuestHelperSelect() = default;
Menu::~MenuQuestHelperSelect() = default;

void Menu::SetFriendData(const Helpers& friendDataList) {
    m_FriendDataListOriginal = friendDataList;
    for (auto& helper : m_FriendDataListOriginal) helper.Recompute(), helper.UpdateBattlePower();  // as it is shown
    m_FriendDataList = m_FriendDataListOriginal;
    m_CellCacheCount = std::min(int32_t(friendDataList.size()), CELL_CACHE_COUNT);
}
void Menu::SetFriendData(const std::vector<RsvUnitList>& in_friendDataList, int32_t cost) {
    Helpers list;
    for (auto& unit : in_friendDataList) {
        list.emplace_back(unit);
        if (cost < 1) list.back().rewardCount = 0;
    }
    SetFriendData(list);
}
void Menu::SetEventId(int32_t eventId) {
    m_EventId = eventId;
    for (auto& panel : m_PanelForm) panel->SetEventId(eventId);
}

void Menu::ResInsert() {
    m_HelperSelectRes = ResCreate<QuestHelperSelectRes>();
    (m_HelperPanelRes = ResCreate<QuestHelperPanelRes>())->Setup(PANEL_LAYOUT, m_CellCacheCount);
    (m_CardILayoutRes = ResCreate<CardILayoutRes>())->Setup(CARD_LAYOUT, m_CellCacheCount);
}

void Menu::FormInsert() {
    auto* header = HomeResource::Instance();
    if (header) {
        header->ChangeLayout(true);
        header->SetSubLayoutMode(HomeResource::eModeType::HELPER_SELECT);
    }
    using Tab = SceneHome::SceneTab;
    const Tab now = SceneHome::GetNowScene();
    m_EventBoostFlg = now != Tab::SCENE_QUEST && now != Tab::SCENE_HOME;
    if (auto& charas = GameUser::m_EventCharaList; charas && !charas->empty())
        m_EventBoostFlg = std::ranges::any_of(*charas, [this](auto& one) { return one.eventId == m_EventId; });
    m_EventBoostSortFlg = GameOption::m_QuestHelperEventBoostSortFlg;
    m_Sort = GameOption::m_QuestHelperSortType, m_Aliment = GameOption::m_QuestHelperAlignmentSequence;
    m_FilterAttribute = GameOption::m_QuestHelperAttributeFilter >> 1,
    m_FilterType = GameOption::m_QuestHelperTypeFilter >> 1;
    JobAdd(&Menu::JobExec);

    Ref<Menu> self = this;
    m_HelperSelectForm = FormCreate<QuestHelperSelectForm>();
    m_HelperSelectForm->SetResBase(m_HelperSelectRes);
    m_HelperSelectForm->Setup(m_EventBoostFlg, m_EventBoostSortFlg);
    m_HelperSelectForm->PushSortBtn = [self] {
        if (self) self->HelperSortMenuOpen();
    };
    m_HelperSelectForm->PushOrderChangeBtn = [self] {
        if (self) self->OrderChange();
    };
    m_HelperSelectForm->PushEventBoostSortBtnFunc = [self](bool first) {
        if (self) self->EventBoostSortChange(first);
    };
    m_HelperSelectForm->GetSortFunc = [self] { return self ? self->m_Sort : -1; };
    for (int32_t i = 0; i < m_CellCacheCount; ++i) {
        auto card = FormCreate<CardILayoutForm>();
        card->SetLayout(m_CardILayoutRes, i);
        card->SetDispType(CardILayoutForm::eDispStatusType::LEVEL);
        auto panel = FormCreate<QuestHelperPanelForm>();
        panel->Setup(m_HelperPanelRes->UiObject()[size_t(i)], m_FriendDataList[size_t(i)], i, card, m_EventBoostFlg,
                     m_EventId);
        panel->UnitTextureSetFunc = [self](const Helper& unit, int32_t index, int32_t power) {
            if (self) self->UnitTextureSet(unit, index, power);
        };
        panel->SelectHelper = [self](const Helper& helper) {
            if (self) self->SelectHelper(helper);
        };
        panel->UiObject()->SetAddView(card->RootLayout(), "sw_set_res_card_i_res_card_i");
        card->SetBoostEnableFlg(m_EventBoostFlg, false);
        m_PanelForm.push_back(panel);
        m_CardForm.push_back(card);
    }
    auto& frame = *m_HelperSelectRes->m_UiObject[QuestHelperSelectRes::eAnchorPos::fr];
    m_UiScrollList = UiScrollList::Create(frame.UguiRuntime(), frame.UiBase()->ScrollSp(), UiScrollList::eDirection::V);
    if (m_UiScrollList)
        m_UiScrollList->Initialize<QuestHelperPanelCell>(
            m_CellCacheCount, SIDE_LINE_UP, 0, 0, 0, 0,
            QuestHelperPanelCell::QuestHelperArgument{[self] { return self ? self->GetForm() : nullptr; }});
    SetOrderText();
    FilterAndSort();
    m_JobMode = JOB_MODE::LIST_ADD;

    m_HeaderBack.Set(Late(this, &Menu::Prev));
    m_BackKey.Set(Late(this, &Menu::Prev));
}

void Menu::DisplayEnable(bool onFlg) {
    const auto show = [onFlg](GameUiObject* part) {
        if (!part) return;
        part->SetActive(onFlg);
        part->SetCanvasType(onFlg ? Canvas2D::UI : Canvas2D::NONE);
    };
    show(m_HelperSelectRes->m_BgObj);
    for (auto& part : m_HelperSelectRes->m_UiObject) show(part);
}
void Menu::SetFinish() {
    DisplayEnable(false);
    m_JobMode = JOB_MODE::FINISH;
    m_BackKey.Clear();
    m_HeaderBack.Clear();
    if (auto stack = MenuMan::FindStackType<MenuQuestHelperSelectStack>()) MenuMan::MenuStackPop(stack);
}
void Menu::Release() {
    m_JobMode = JOB_MODE::FINISH;
    m_BackKey.Clear();
    m_HeaderBack.Clear();
    if (auto* sort = m_MenuSort.Get()) m_MenuSort = nullptr, sort->Release();
    if (m_UiScrollList) m_UiScrollList->ContReleaseMain();
    if (auto stack = MenuMan::FindStackType<MenuQuestHelperSelectStack>()) MenuMan::MenuStackPop(stack);
}
void Menu::SetIdle() {
    DisplayEnable(true);
    m_JobMode = JOB_MODE::IDLE;
}
void Menu::ReloadSet() {
    m_PanelFormIndex = 0;
    BindList(true);
    m_ListStep = eListStep::LOAD;
    m_JobMode = JOB_MODE::LIST_ADD;
}
void Menu::SetOutAnim() {
    m_HelperSelectForm->SetOutAnim();
    for (auto& panel : m_PanelForm) panel->UiObject()->SetInOutAnime("s_02", "e_02");
    if (auto* header = HomeResource::Instance()) header->SetInOutAnime(false);
}

// --- The list

QuestHelperPanelForm* Menu::GetForm() {
    return m_PanelFormIndex < int32_t(m_PanelForm.size()) ? m_PanelForm[size_t(m_PanelFormIndex++)].Get() : nullptr;
}

void Menu::BindList(bool resetScroll) {
    if (!m_UiScrollList || m_CellCacheCount == 0) return;
    m_UiScrollList->SetItemList(
        int32_t(m_FriendDataList.size()),
        [self = Ref<Menu>(this)](int32_t i) -> ScrollValue {
            const Helper* helper = &self->m_FriendDataList[size_t(i)];
            return helper;
        },
        resetScroll);
    m_UiScrollList->ForceUpdateCells();
}

void Menu::ShowList() {
    BindList(true);
    DisplayEnable(true);
    if (ReadyMenuFunc) ReadyMenuFunc();
    for (auto& panel : m_PanelForm) panel->UiObject()->SetInOutAnime("s_00", "s_00", true);
    m_JobMode = JOB_MODE::PANEL_ANIM;
    if (m_UiScrollList && GameTuto::Instance()->ChkPlayId(GameTuto::eTutoDef::STEP_TUTO_FLAG002))
        m_UiScrollList->SetEnableScrollV(false);
    m_IsReady = true;
}

void Menu::JobExec() {
    if (m_JobMode == JOB_MODE::LIST_ADD) {
        const bool loaded = !m_UiScrollList || m_UiScrollList->ContLoadMain();
        if (m_ListStep == eListStep::LOAD && loaded)
            m_ListStep = eListStep::SET_ITEM;
        else if (m_ListStep == eListStep::SET_ITEM)
            m_ListStep = eListStep::END, ShowList();
    } else if (m_JobMode == JOB_MODE::PANEL_ANIM) {
        if (m_AnimPanelIndex < int32_t(m_PanelForm.size()))
            m_PanelForm[size_t(m_AnimPanelIndex++)]->UiObject()->SetInOutAnime("s_00", "e_00");
        else
            m_JobMode = JOB_MODE::FINISH;
    }
}

void Menu::UnitTextureSet(const Helper& unit, int32_t cardIIndex, int32_t totalPower) {
    auto& card = *m_CardForm[size_t(cardIIndex)];
    card.SetExSkillStatus(CardDataUtil::GetExSkillStatus(*CardDataUtil::GetReserveUnit2CardDataAdapter(unit)));
    card.SetLv(unit.level, unit.levelMax);
    card.SetTotalPower(totalPower);
    card.SetStatus(unit.hp, unit.atk, unit.def, unit.spd);
    card.SetLearnSkillCharaId(unit.learnMCharacterId, unit.learnSkillEnableFlg == 1);
    card.SetUnitId(unit.mCharaId, CardILayoutForm::eDispLeaderType::NONE);
    card.SetBoostEnableFlg(m_EventId >= 1 && IsEventChara(unit.mCharaId, m_EventId), m_EventId >= 1);
}

// --- Choosing, ordering, going back

void Menu::SelectHelper(const Helper& friendData) {
    if (SelectHelperFunc) SelectHelperFunc(friendData);
}

void Menu::HelperSortMenuOpen() {
    MenuMan::MenuStackPush(New<MenuQuestHelperSortStack>([self = Ref<Menu>(this)](MenuQuestHelperSort* menu) {
        if (self) self->SetMenuSort(menu);
    }));
}
void Menu::SetMenuSort(MenuQuestHelperSort* menu) {
    Ref<Menu> self = this;
    m_MenuSort = menu;
    menu->SetSort(m_Sort);
    menu->SetFilter(m_FilterAttribute, m_FilterType);
    menu->PrevFunc = [self] {
        if (self) self->MenuPrev();
    };
    menu->SortSetFunc = [self](int32_t sort, int32_t attribute, int32_t type) {
        if (self) self->SetSortAndFilter(sort, attribute, type);
    };
}
void Menu::MenuPrev() {
    if (auto* sort = m_MenuSort.Get()) m_MenuSort = nullptr, sort->Release();
}

void Menu::Remember() {
    GameOption::m_QuestHelperSortType = static_cast<int16_t>(m_Sort);
    GameOption::m_QuestHelperAttributeFilter = m_FilterAttribute << 1,
    GameOption::m_QuestHelperTypeFilter = m_FilterType << 1;
    GameOption::m_QuestHelperAlignmentSequence = static_cast<int16_t>(m_Aliment);
    GameOption::m_QuestHelperEventBoostSortFlg = m_EventBoostSortFlg;
    GameOption::ContSave();
}
void Menu::SetSortAndFilter(int32_t sort, int32_t filterAttribute, int32_t filterType) {
    if (std::tie(sort, filterAttribute, filterType) == std::tie(m_Sort, m_FilterAttribute, m_FilterType)) return;
    m_Sort = sort, m_FilterAttribute = filterAttribute, m_FilterType = filterType;
    FilterAndSort();
    BindList(true);
    m_HelperSelectForm->SetSortText();
    Remember();
}
void Menu::SetOrderText() {
    m_HelperSelectRes->m_UiObject[QuestHelperSelectRes::eAnchorPos::tl]->SetBtnText(
        Btn::Btn02,
        GameMessage::GetUiMes(m_Aliment == eAlignmentSequence::DOWN ? ui_DescendingOrder : ui_AscendingOrder));
}
void Menu::OrderChange() {
    m_Aliment = m_Aliment == eAlignmentSequence::DOWN ? eAlignmentSequence::UP : eAlignmentSequence::DOWN;
    SetOrderText();
    Remember();
    FilterAndSort();
    BindList(true);
}
void Menu::EventBoostSortChange(bool boostSortFlg) {
    m_EventBoostSortFlg = boostSortFlg;
    Remember();
    FilterAndSort();
    BindList(true);
}

void Menu::Prev() {
    if (PrevFunc) PrevFunc();
}
