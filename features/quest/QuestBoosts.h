#pragma once
#include "ui/BoostForms.h"

// What a campaign grants on a quest or on the quests of a folder. False: nothing.
template <class Record>
bool ShowQuestBoosts(BoostDtlForm& form, const Record& record, bool ofCharacter = false) {
    using T = BoostDtlForm::eBoostType;
    std::pair<int32_t, int32_t> marks[] = {{record.rewardRateUpFlg, T::REWARD_ITEM_GET_UP},
                                           {record.rewardCountUpFlg, T::REWARD_ITEM_NUM_UP},
                                           {record.fundsUpFlg, T::AFFINITY_UP_UP},
                                           {record.bondPointUpFlg, T::KIZUNA_P_GET_UP},
                                           {record.playerExpUpFlg, T::EXP_GET_UP},
                                           {record.costDownFlg, ofCharacter ? T::COST_CUT : T::STAMINA_CUT}};
    if (ofCharacter) std::reverse(std::begin(marks), std::end(marks));
    form.StopBoostAnime();
    form.BoostTypeListClear();
    bool any = false;
    for (auto [flag, type] : marks)
        if (flag == 1) form.AddBoostType(type), any = true;
    if (any) form.StartBoostAnime();
    form.SetDispActive(any);
    return any;
}
