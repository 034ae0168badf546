/*
 * Creates the layouts of the quest start window and nests them in each other. Setup must come
 * before Init, because Init dereferences the window and indexes the card lists that Setup fills.
 * Destroy lets go of everything, after which Setup can build a new set.
 */
#include "features/quest/QuestDetailsRes.h"

#include "engine/base/Number.h"

QuestDetailsRes* QuestDetailsRes::Setup(const std::string& path, bool circlingEventFlg) {
    // Fills a list up to the count and never shrinks it, so a repeated Setup keeps the cards
    // already there, while the window itself is created anew.
    const auto make = [this](std::vector<Ptr<GameUiObject>>& list, size_t count, const char* layout) {
        while (list.size() < count) list.push_back(CreateUI(layout, eCanvasType::NONE));
    };
    m_UiObject = CreateUI(path, eCanvasType::NONE);
    make(m_CardItemObj, eItemKind::MAX_ITEM, SUB_RES_CARD_ITEM_LAYOUT);
    // Without the circling event the list stays empty and the bonus icon null, and Init then skips
    // both.
    if (circlingEventFlg) {
        make(m_CycleRewardObj, CYCLE_DISP_REWARD_NUM, SUB_RES_CARD_ITEM_LAYOUT);
        m_CycleBonusIcon = CreateUI(SUB_RES_CARD_ITEM_LAYOUT, eCanvasType::NONE);
    }
    make(m_CardIObj, eRewardFrameKind::MAX_ITEM, SUB_RES_CARD_I_LAYOUT);
    make(m_RewardObj, eRewardFrameKind::MAX_ITEM, SUB_RES_REWARD_LAYOUT);
    return this;
}

void QuestDetailsRes::Init() {
    auto& window = *m_UiObject;
    // One index serves three lists, so the first two values of eItemKind must keep the order of
    // eRewardFrameKind. Each reward frame gets both kinds of card in the same place.
    for (size_t frame = 0; frame < m_RewardObj.size(); ++frame)
        for (auto* card : {m_CardItemObj[frame].Get(), m_CardIObj[frame].Get()})
            m_RewardObj[frame]->SetAddView(card, "sw_temp_res_card_item_01_res_card_item_01");
    // The third item card, index 2, has no reward frame and goes straight into the window.
    window.SetAddLayout("res_card_item_00", m_CardItemObj[eItemKind::CONSUME_RES], "temp_res_card_item_00");
    window.SetInOutLayer("root_m_quest_start_set_m_quest_start");
    for (auto [frame, place] :
         {std::pair{eRewardFrameKind::FIRST_REWARD, "sw_set_m_quest_detail_nml_sub_m_quest_reward_a"},
          {eRewardFrameKind::COMP_REWARD, "sw_set_m_quest_detail_nml_sub_m_quest_reward_b"}}) {
        window.SetAddView(m_RewardObj[size_t(frame)], place);
        m_RewardObj[size_t(frame)]->SetLayerAnime("sub_m_quest_reward_img_m_quest_reward_fr_ef_04", "s_00", "e_00",
                                                  true);
    }
    for (size_t i = 0; i < m_CycleRewardObj.size(); ++i) {
        // The layout names carry two digits, so index 3 becomes 03.
        const std::string no = ToTextPadded(int32_t(i), 2);
        window.SetAddView(m_CycleRewardObj[i], "sw_temp_res_card_item_" + no + "_res_card_item_" + no,
                          "sw_set_m_quest_detail_rote_temp_res_card_item_" + no);
    }
    if (m_CycleBonusIcon)
        window.SetAddView(m_CycleBonusIcon, "sw_temp_res_card_item_00_res_card_item_00",
                          "sw_set_m_event_rote_bonus_temp_res_card_item_00");
}

void QuestDetailsRes::Destroy() {
    HomeResBase::Destroy();
    m_UiObject = m_CycleBonusIcon = nullptr;
    // Emptying the lists matters for reuse: full ones would make the next Setup keep the old
    // cards.
    for (auto* list : {&m_CardItemObj, &m_CardIObj, &m_RewardObj, &m_CycleRewardObj}) list->clear();
}
