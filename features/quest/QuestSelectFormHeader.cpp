// The header of the quest map: the parts of a kind or the events, difficulty, order and keys.
#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameOption.h"
#include "data/player/GameUser.h"
#include "data/player/OwnerItem.h"
#include "engine/base/Number.h"
#include "engine/base/Text.h"
#include "engine/canvas/CanvasImage.h"
#include "features/quest/QuestSelectForm.h"
#include "features/shop/MenuShop2Types.h"
#include "scenes/SceneHome.h"
#include "ui/BoostForms.h"
#include "ui/GameUiObject.h"
#include "ui/UiBadges.h"
#include "ui/UiButtonAnimeBase.h"

using Form = QuestSelectForm;
using Btn = eUiBtnType_;
using Tab = MenuQuest2Types::eTabKind;

namespace {
constexpr int32_t ORDER_UP = 0, ORDER_DOWN = 1, HIGH_LEVEL_KEY = 240, WEEKDAY_KEY = 209;
eUiBtnType TabButton(int32_t place) { return static_cast<eUiBtnType>(Btn::Btn01 + place); }
}  // namespace

std::string Form::DifficultyName() const {
    return ComMes(m_DifficultyState == eDifficultyState::NORMAL ? common_DifficultyNormal : common_DifficultyHard);
}
void Form::DifficultyDispUpdate(eDifficultyState difState) {
    m_DifficultyState = difState;
    if (m_Res->m_HdLayoutObj01) m_Res->m_HdLayoutObj01->SetBtnText2(Btn::Btn00, DifficultyName());
}

void Form::HdInitLayout() {
    auto& header = *m_Res->m_HdLayoutObj01;
    header.SetBtnText(Btn::Btn00, ComMes(common_Difficulty));
    header.SetBtnText2(Btn::Btn00, DifficultyName());
    header.SetBtnText(Btn::Btn06, UiMes(ui_Sort));
    m_AlignmentSwquence = GameOption::m_CharaQuestAlignmentSequence;
    header.SetBtnText(Btn::Btn07, UiMes(m_AlignmentSwquence == ORDER_DOWN ? ui_DescendingOrder : ui_AscendingOrder));
    const auto sound = [&](eUiBtnType type, int32_t se) {
        if (auto* button = header.GetButton(type)) button->SetOnClickSeReq(se);
    };
    sound(Btn::Btn00, 58);
    for (int32_t place = 0; place < HD_TAB_MAX; ++place) sound(TabButton(place), 59);
    sound(Btn::Btn06, -1);
    sound(Btn::Btn07, 43);
    for (auto type : {Btn::Btn06, Btn::Btn07}) header.SetButtonVisible(type, m_NowTab == Tab::CHARA);
    header.SetTextBestFit(0, true);
    SetKeyItemHaveActive(m_NowTab == Tab::HIGH_LEVEL || m_NowTab == Tab::EVENT);
}

// Out, filled anew, and in again.
void Form::HdTabChange() {
    if (m_Mode == MODE::UPDATE || m_View == eView::CHARACTER) {
        if (m_View == eView::LIST)
            for (auto* bar : {m_Res->m_HdLayoutObj01.Get(), m_Res->m_HdLayoutObj02.Get()}) Play(bar, "s_02", "e_02");
        m_Mode = MODE::HD_TAB_CHANGE;
    } else if (HdTabUpdateFunc) {
        HdTabUpdateFunc();
    }
}

void Form::HdTabUpdate(const Parts& partList) {
    m_HdTabs.clear();
    if (m_NowTab != Tab::CHARA)
        for (auto& part : partList) m_HdTabs.push_back({part->partName, part->unreadFlg && m_NowTab != Tab::EVENT});
    ShowHdTabs();
    auto* data = DataOf(m_NowTab);
    const bool hasDifficulty = m_NowTab == Tab::STORY || m_NowTab == Tab::GOLD || m_NowTab == Tab::VASK;
    m_Res->m_HdLayoutObj01->SetButtonVisible(Btn::Btn00, hasDifficulty && data && data->userDifficultyList.size() > 1);
    const bool boosted = m_NowTab == Tab::EVENT && data && data->dayLimitOverwriteFlg == 1;
    for (size_t i = 0; i < m_PartBoostDtl.size(); ++i) m_PartBoostDtl[i]->SetDispActive(boosted && i < partList.size());
    SetKeyItemHaveActive(m_NowTab == Tab::EVENT || m_NowTab == Tab::HIGH_LEVEL);
}
void Form::HdTabUpdate(const Events& eventList) {
    m_HdTabs.clear();
    for (auto& event : eventList) m_HdTabs.push_back({event->eventName, event->unreadFlg});
    ShowHdTabs();
    m_Res->m_HdLayoutObj01->SetButtonVisible(Btn::Btn00, false);
    for (auto& boost : m_PartBoostDtl) boost->SetDispActive(false);
    SetKeyItemHaveActive(false);
}

void Form::ShowHdTabs() {
    constexpr int32_t NAME_LENGTH = 7;
    auto& header = *m_Res->m_HdLayoutObj01;
    for (int32_t place = 0; place < HD_TAB_MAX; ++place) {
        const auto index = static_cast<size_t>(TabScrVal() + place);
        const bool shown = index < m_HdTabs.size();
        header.SetButtonVisible(TabButton(place), shown);
        m_Res->m_Hd01NewObject[static_cast<size_t>(place)]->UiObject()->SetActive(shown && m_HdTabs[index].unread);
        if (!shown) continue;
        const std::string& name = m_HdTabs[index].name;
        header.SetBtnText(TabButton(place), Units(name) > NAME_LENGTH ? "<size=18>" + name + "</size>" : name);
        SetHdTab(place, static_cast<int32_t>(index) == SelectedIndex());
    }
    for (auto type : {Btn::Btn06, Btn::Btn07}) header.SetButtonVisible(type, m_NowTab == Tab::CHARA);
    InitArrowBtn();
}
void Form::SetHdTab(int32_t place, bool selected) {
    if (place < 0 || place >= HD_TAB_MAX) return;
    auto& header = *m_Res->m_HdLayoutObj01;
    header.SetButtonEnableTouch(TabButton(place), !selected && m_BtnEnable);
    for (const char* face : {"btn", "btn_ef"})
        header.SetTextureSlice("layer", selected ? "btn_m_quest_tab_base_on" : "btn_m_quest_tab_base_off", face,
                               "con_btn_" + ToTextPadded(place + 1, 2));
}
void Form::InitArrowBtn() {
    auto& header = *m_Res->m_HdLayoutObj01;
    header.SetButtonVisible(Btn::Btn09, TabScrVal() + HD_TAB_MAX < static_cast<int32_t>(m_HdTabs.size()));
    header.SetButtonVisible(Btn::Btn10, TabScrVal() > 0);
}

void Form::CallBackHd01BtnDecide(eUiBtnType type) {
    if (type >= Btn::Btn01 && type <= Btn::Btn05) {
        SetHdTab(SelectedIndex() % HD_TAB_MAX, false);
        SetHdTab(type - Btn::Btn01, true);
        if (PartSelectFunc) PartSelectFunc(TabScrVal() + type - Btn::Btn01);
        return;
    }
    switch (type) {
        case Btn::Btn00:
            DifficultyDispUpdate(m_DifficultyState == eDifficultyState::NORMAL ? eDifficultyState::HARD
                                                                               : eDifficultyState::NORMAL);
            if (DifficultyStateChangeFunc) DifficultyStateChangeFunc(m_DifficultyState);
            break;
        case Btn::Btn06:
            if (PushSortBtnFunc) PushSortBtnFunc();
            break;
        case Btn::Btn07:
            m_AlignmentSwquence = m_AlignmentSwquence == ORDER_DOWN ? ORDER_UP : ORDER_DOWN;
            m_Res->m_HdLayoutObj01->SetBtnText(
                type, UiMes(m_AlignmentSwquence == ORDER_DOWN ? ui_DescendingOrder : ui_AscendingOrder));
            if (PushOrderChangeBtnFunc) PushOrderChangeBtnFunc(m_AlignmentSwquence);
            break;
        case Btn::Btn08: {
            using Shop = MenuShop2Types;
            if (m_NowTab != Tab::HIGH_LEVEL && m_NowTab != Tab::EVENT) break;
            const auto kind = m_NowTab == Tab::HIGH_LEVEL ? Shop::eShopKind::ULTIMATE : Shop::eShopKind::ITEM;
            SceneHome::Transition(SceneHome::SceneTab::SCENE_SHOP, New<Shop::sShopTransitionArgument>(kind));
            break;
        }
        case Btn::Btn09:
        case Btn::Btn10: {
            const int32_t first = TabScrVal() + (type == Btn::Btn09 ? HD_TAB_MAX : -HD_TAB_MAX);
            if (first < 0 || first >= static_cast<int32_t>(m_HdTabs.size())) break;
            if (PartSelectFunc) PartSelectFunc(first);
            ShowHdTabs();
            break;
        }
        default:
            break;
    }
}

// --- Keys that open folders

void Form::KeyItemHaveTextUpdate() {
    constexpr int32_t SHOWN_MAX = 99999;
    if (m_NowTab != Tab::HIGH_LEVEL && m_NowTab != Tab::EVENT) return;
    auto& header = *m_Res->m_HdLayoutObj01;
    const bool high = m_NowTab == Tab::HIGH_LEVEL;
    auto* owned = GameUser::GetOwnerItemFromDbIdOrNull(high ? HIGH_LEVEL_KEY : WEEKDAY_KEY);
    const int32_t count = owned ? owned->GetParam(1) : 0;
    header.SetText(0, !owned ? "0" : !high ? owned->GetHaveNumText() : count > SHOWN_MAX ? "99999+" : ToText(count));
    for (const char* face : {"btn", "btn_ef"})
        header.SetTextureSlice("layer", high ? "btn_c_parts_add_off" : "btn_c_parts_add", face, "con_btn_08");
}
void Form::SetKeyItemHaveActive(bool flg) {
    auto& header = *m_Res->m_HdLayoutObj01;
    flg ? KeyItemHaveTextUpdate() : header.SetText(0, "");
    header.SetButtonVisible(Btn::Btn08, flg);
    header.SetImageDisp("img_mw_list_capa_back", flg);
    header.SetLayerDisp("sw_temp_res_card_item_00_res_card_item_00", flg);
}

void Form::SetPartBoostDtl(std::vector<Ptr<BoostDtlForm>> boost) {
    m_PartBoostDtl = std::move(boost);
    for (size_t i = 0; i < m_PartBoostDtl.size(); ++i) {
        auto& mark = *m_PartBoostDtl[i];
        m_Res->m_HdLayoutObj01->SetAddLayout(std::string("c_parts_boost_dtl_") + static_cast<char>('a' + i),
                                             mark.RootLayout());
        mark.AddBoostType(BoostDtlForm::eBoostType::ALL_UNLOCK);
        mark.StartBoostAnime();
        mark.SetDispActive(false);
    }
}
