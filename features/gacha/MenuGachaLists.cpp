#include "data/master/GameParam.h"
#include "data/messages/GameMessage.h"
#include "engine/base/Number.h"
#include "features/gacha/MenuGacha2.h"
#include "features/presents/MenuTextListDialog.h"
#include "framework/screen/MenuMan.h"

// What the lobby tells in lists: how likely each reward is, and the player's latest draws.

namespace {
std::string Percent(int32_t hundredths) {
    return std::to_string(hundredths / 100) + "." + ToTextPadded(hundredths % 100, 2) + "％";
}
std::string Name(int32_t kind, int32_t value) { return GameParam::GetRewardNameFromRewardKind(kind, value, true); }
void ShowList(std::vector<std::string> lines, int32_t title) {
    MenuMan::MenuStackPush(
        New<MenuTextListDialogStack>(std::move(lines), MenuTextListDialogStack::MenuSetFunc(), ComMes(title)));
}
std::string RarityName(int32_t rarity) {
    static constexpr int32_t NAMES[] = {71, 72, 73, 74, 2612, 2714};
    return rarity >= 0 && rarity < 6 ? ComMes(NAMES[rarity]) : "";
}
}  // namespace

// The rarest first. A box tells what is left of each reward.
void MenuGacha2::ShowRates(const NetGachaGetRate::DecodeData& rates) {
    std::vector<std::string> lines;
    for (auto& table : rates.gachaRateList) {
        if (table.targetType != 1) continue;
        for (size_t i = table.rarityList.size(); i-- > 0;) {
            const auto& rarity = table.rarityList[i];
            if (rarity.rarityRate < 1) continue;
            lines.push_back("<color=#ffe38c>" + RarityName(rarity.rarity) + "　" + Percent(rarity.rarityRate) +
                            "</color>");
            for (auto& reward : rarity.rewardList)
                lines.push_back(Name(reward.kind, reward.value) + "　" + Percent(reward.rate));
        }
    }
    for (auto& table : rates.boxGachaRateList)
        for (size_t i = table.rarityList.size(); i-- > 0;)
            for (auto& reward : table.rarityList[i].rewardList)
                lines.push_back(Name(reward.kind, reward.value) + "　" + Percent(reward.rateNow) + "　" +
                                ComMes(2631, {reward.count, reward.maxCount}));
    for (int32_t note : {157, 158, 159, 160}) lines.push_back(ComMes(note));
    ShowList(std::move(lines), 132);
}

void MenuGacha2::ShowHistory(const NetGachaGetGachaLog::DecodeData& log) {
    std::vector<std::string> lines;
    for (auto& draw : log.gachaLogList) {
        lines.push_back("<color=#ffe38c>" + draw.execDt.ToText("yyyy/MM/dd H:mm") + "　" + draw.gachaName + "　" +
                        ComMes(2453, {draw.gachaCount}) + "</color>");
        for (auto& reward : draw.rewardList) lines.push_back(Name(reward.kind, reward.value));
    }
    if (lines.empty()) lines.push_back(ComMes(2448));
    ShowList(std::move(lines), 2446);
}
