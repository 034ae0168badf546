#pragma once
#include "ui/home/HomeResBase.h"

// The layouts of the quest start window: the window, and the cards of rewards and costs in it.
class QuestDetailsRes : public HomeResBase {
public:
    static constexpr const char *SUB_RES_CARD_ITEM_LAYOUT = "Layout/res_card/Resources/sub_res_card_item_layout_root",
                                *SUB_RES_CARD_I_LAYOUT = "Layout/res_card/Resources/sub_res_card_i_layout_root",
                                *SUB_RES_REWARD_LAYOUT = "Layout/m_quest/sub_m_quest_reward_layout_root";
    static constexpr size_t CYCLE_DISP_REWARD_NUM = 5;
    ENUM(eItemKind, FIRST_REWARD, COMP_REWARD, CONSUME_RES, MAX_ITEM);
    ENUM(eRewardFrameKind, FIRST_REWARD, COMP_REWARD, MAX_ITEM);

    virtual QuestDetailsRes* Setup(const std::string& path, bool circlingEventFlg);
    void ContInit() override { Init(); }
    virtual void Init();  // puts them together
    void Destroy() override;

    Ptr<GameUiObject> m_UiObject, m_CycleBonusIcon;
    std::vector<Ptr<GameUiObject>> m_CardItemObj, m_CardIObj, m_RewardObj, m_CycleRewardObj;
};
