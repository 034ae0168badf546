#include "features/quest/QuestListRes.h"

#include <algorithm>

#include "features/quest/QuestDropBalloon.h"
#include "game/UtilGame.h"
#include "ui/UiBadges.h"

namespace {
constexpr const char *ITEM = "Layout/res_card/Resources/sub_res_card_item_layout_root",
                     *CHARA = "Layout/res_card/Resources/sub_res_card_i_layout_root";
constexpr auto SMALL = QuestDropBalloon::eSize::SMALL;

bool AreReady(const std::vector<Ptr<UiNew02Layout>>& marks) {
    return std::ranges::all_of(marks, [](auto& mark) { return mark->UiObject()->ChkInitLayout(); });
}
}  // namespace

bool QuestSelectPanelRes::ContLoadPart() {
    const auto make = [this](std::vector<Ptr<GameUiObject>>& list, const char* path) {
        list.push_back(CreateUI(path, eCanvasType::NONE));
    };
    if (std::ssize(m_PanelObject) < m_PanelNum) {
        make(m_PanelObject, "Layout/m_quest/sub_m_quest_list_layout_root");
        make(m_NoBattleObject, "Layout/m_quest/sub_m_quest_list_02_layout_root");
        make(m_LockObject, "Layout/m_quest/sub_m_quest_list_lock_layout_root");
        make(m_DropItemIcon, ITEM);
        make(m_CardIObj, CHARA);
        make(m_RewardObj, "Layout/m_quest/sub_m_quest_reward_layout_root");
        auto& items = m_CardItemObj.emplace_back();
        while (items.size() < eItemKind::NUM) make(items, ITEM);
        m_NewObject.push_back(UiNew02Layout::Create());
    }
    return std::ssize(m_PanelObject) >= m_PanelNum;
}

void QuestSelectPanelRes::ContInit() {
    constexpr const char* REWARD = "sw_temp_res_card_item_01_res_card_item_01";
    for (size_t i = 0; i < m_PanelObject.size(); ++i) {
        auto &panel = *m_PanelObject[i], &reward = *m_RewardObj[i];
        panel.SetInOutLayer("sub_m_quest_list_set_m_quest_list");
        m_NoBattleObject[i]->SetInOutLayer("sub_m_quest_list_02_set_m_quest_list_02");
        m_LockObject[i]->SetInOutLayer("sub_m_quest_list_lock_set_m_quest_list_lock");
        panel.SetAddView(&reward, "sw_set_m_quest_list_mission_sub_m_quest_reward");
        reward.SetAddView(m_CardIObj[i], REWARD);
        reward.SetAddView(m_CardItemObj[i][eItemKind::COMP], REWARD);
        QuestDropBalloon::Nest(panel, m_DropItemIcon[i]);
        panel.SetAddView(m_CardItemObj[i][eItemKind::COST], "sw_temp_res_card_item_00_res_card_item_00",
                         "sw_set_m_quest_list_temp_res_card_item_00");
        QuestDropBalloon::SetShown(panel, "sw_set_m_quest_list", SMALL, false);
        QuestDropBalloon::SetShown(*m_NoBattleObject[i], "sw_set_m_quest_list_02", SMALL, false);
        QuestDropBalloon::SetShown(*m_LockObject[i], "sw_set_m_quest_list_lock", SMALL, false);
    }
}
bool QuestSelectPanelRes::IsResReady() { return AreReady(m_NewObject) && HomeResBase::IsResReady(); }

void QuestSelectPanelRes::Destroy() {
    UtilGame::SafeReleaseArray(m_NewObject);
    HomeResBase::Destroy();
    for (auto* list : {&m_PanelObject, &m_NoBattleObject, &m_LockObject, &m_DropItemIcon, &m_CardIObj, &m_RewardObj})
        list->clear();
    m_CardItemObj.clear();
}

Ptr<QuestSelectTitleRes> QuestSelectTitleRes::Setup(const std::string& path, int32_t panelNum, eTitleKind titleKind) {
    m_Path = path, m_PanelNum = panelNum, m_TitleKind = titleKind;
    return this;
}
bool QuestSelectTitleRes::ContLoadPart() {
    if (std::ssize(m_UiObject) < m_PanelNum) {
        m_UiObject.push_back(CreateUI(m_Path, eCanvasType::NONE));
        m_NewObject.push_back(UiNew02Layout::Create());
        if (m_TitleKind == eTitleKind::NORMAL) m_DropItemIcon.push_back(CreateUI(ITEM, eCanvasType::NONE));
    }
    return std::ssize(m_UiObject) >= m_PanelNum;
}

void QuestSelectTitleRes::ContInit() {
    const bool chara = m_TitleKind == eTitleKind::CHARA;
    for (size_t i = 0; i < m_UiObject.size(); ++i) {
        auto& bar = *m_UiObject[i];
        bar.SetInOutLayer(chara ? "sub_m_quest_list_ch_set_m_quest_list_ch"
                                : "sub_m_quest_titlebar_set_m_quest_titlebar");
        bar.SetInOutAnimReq("st_wait", "st_wait");
        if (!chara) QuestDropBalloon::Nest(bar, m_DropItemIcon[i]);
        QuestDropBalloon::SetShown(bar, "sw_set_m_quest_titlebar", SMALL, false);
    }
}
bool QuestSelectTitleRes::IsResReady() { return AreReady(m_NewObject) && HomeResBase::IsResReady(); }

void QuestSelectTitleRes::Destroy() {
    UtilGame::SafeReleaseArray(m_NewObject);
    HomeResBase::Destroy();
    m_UiObject.clear(), m_DropItemIcon.clear();
}
