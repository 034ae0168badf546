#include "features/raid/RaidRelief.h"

#include <algorithm>

#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "features/raid/NetRaidComs.h"
#include "ui/Ask.h"

using Btn = eUiBtnType_;

int16_t RaidReliefForm::RescueType(int32_t mask) {
    constexpr int16_t TYPES[] = {1, 1, 2, 4, 3, 5, 6, 7};
    return TYPES[mask & 7];
}

void RaidReliefForm::Fill() {
    auto& window = Window();
    for (auto [text, message] : {std::pair{1, 1855}, {2, 1856}, {10, 1911}}) window.SetText(text, ComMes(message));
    window.SetBtnText(Btn::Btn01, UiMes(ui_RaidRelief_SendRequest));
    window.SetBtnText(Btn::Btn02, UiMes(ui_Cancel));
    for (int32_t i = 0; i < 3; ++i) window.SetText(3 + i, ComMes(common_RaidReleifMenu_TargetMember + i));
    ShowChecks();
}
void RaidReliefForm::ShowChecks() {
    for (int32_t i = 0; i < 3; ++i)
        Window().SetTextureSlice("layer", m_Asked[i] ? "btn_m_raid_check_on" : "btn_m_raid_check_off", "btn",
                                 "con_btn_" + ToTextPadded(3 + i, 2));
    Window().SetButtonForceOff(Btn::Btn01, std::ranges::count(m_Asked, true) > 0);
}

void RaidReliefForm::PushBtn(eUiBtnType type) {
    if (type >= Btn::Btn03 && type <= Btn::Btn05) {
        bool& asked = m_Asked[type - Btn::Btn03];
        asked = !asked;
        ShowChecks();
    }
    if (type == Btn::Btn01) Send();
    if (type == Btn::Btn02) Close();
}

void RaidReliefForm::Send() {
    if (m_Boss.findUserId != GameUser::m_UserId) return Tell(ComMes(common_RaidReleifMenu_ErrorBossNotFound)), Close();
    int32_t mask = 0;
    for (int32_t i = 0; i < 3; ++i) mask |= m_Asked[i] << i;
    AskRaid<NetRaidSendRaidRescue>({m_Boss.userRaidDtlId, RescueType(mask)}, this, &RaidReliefForm::Sent);
}
void RaidReliefForm::Sent(bool success) {
    if (!success) return;
    std::string groups;
    for (int32_t i = 0; i < 3; ++i)
        if (m_Asked[i]) groups += ComMes(common_RaidReleifMenu_TargetMember + i) + "\n";
    ShowQuestion({.size = eDialogSize::SIZE_M,
                  .text = ComMes(common_RaidReleifMenu_SendConfirmation, {groups}),
                  .buttons = eAsk::CLOSE});
    Close();
}
