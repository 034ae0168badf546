#include "features/raid/RaidCallBoss.h"

#include "assets/LayoutCache.h"
#include "assets/SoundTypes.h"
#include "data/messages/GameMessage.h"
#include "data/player/GameUser.h"
#include "engine/base/Number.h"
#include "engine/base/Preferences.h"
#include "features/events/UtilEvent.h"
#include "features/raid/NetRaidComs.h"
#include "features/raid/RaidTopMenu.h"
#include "features/raid/UtilRaid.h"
#include "ui/UiButtonAnimeBase.h"

using Btn = eUiBtnType_;
using Form = RaidCallBossConfirmationForm;

namespace {
constexpr const char* KEY_RAID_BOSS_SKIP = "RAID_BOSS_SKIP_FLG";
}  // namespace

Form::RaidCallBossConfirmationForm(NetRaid::CallBossItem item)
    : HomeWindowForm({"m_raid/root_m_raid_bosscall_pop_cc"}, {}, PoolType::Resident), m_Item(std::move(item)) {}
bool Form::IsShowSkipped() { return AppPreferences().Int(KEY_RAID_BOSS_SKIP) == 1; }

void Form::Fill() {
    auto& window = Window();
    const int32_t held = GameUser::GetOwnerItemNumFromDbId(m_Item.itemId);
    const std::pair<int32_t, std::string> texts[] = {
        {0, ComMes(common_RaidCallBossConfirmation_Title)},
        {1, m_Item.itemName},
        {2, ToText(held) + " → " + ToText(held - 1)},
        {3, ComMes(common_RaidCallBossConfirmation_Inciting)},
        {4, UtilEvent::bobTicketNumText()},
        {5, ComMes(common_RaidCmn_NumberOwned)},
        {6, ComMes(common_RaidCmn_NumberOwned)},
        {7, ComMes(common_RaidCallBossConfirmation_UseBobTicket, {UtilRaid::GetBobticketItemName()})},
        {8, ComMes(common_RaidCallBossConfirmation_Skip)},
        {10, ComMes(common_RaidBossCallTitle)}};
    for (auto& [number, text] : texts) window.SetText(number, text);
    window.SetBtnText(Btn::Btn01, UiMes(ui_DialogYes));
    window.SetBtnText(Btn::Btn02, UiMes(ui_DialogNo));
    LayoutCache::GetIconItem(m_Item.itemTexId, window.GetRawImageEx("res_item_0156"));
    UtilRaid::SetBobticketItemIcon(&window, "res_item_0000", true);
    window.SetButtonForceOff(Btn::Btn00, UtilEvent::bobTicketNum() > 0);
    if (auto* yes = window.GetButton(Btn::Btn01)) yes->SetOnClickSeReq(eSeSys::RAID_PHONE_CALL);
    ShowChecks();
}
void Form::ShowChecks() {
    for (auto [button, on] : {std::pair{"con_btn_00", m_isUseBobTicket}, {"con_btn_03", m_isSkip}})
        Window().SetTextureSlice("layer", on ? "btn_m_raid_check_on" : "btn_m_raid_check_off", "btn", button);
}

void Form::PushBtn(eUiBtnType type) {
    if (type == Btn::Btn00) m_isUseBobTicket = !m_isUseBobTicket;
    if (type == Btn::Btn03) m_isSkip = !m_isSkip;
    ShowChecks();
    if (type == Btn::Btn01) Call();
    if (type == Btn::Btn02) Close();
}

void Form::Call() {
    if (GameUser::GetOwnerItemNumFromDbId(m_Item.itemId) < 1) return Close();
    AppPreferences().SetInt(KEY_RAID_BOSS_SKIP, m_isSkip);
    const bool ticket = m_isUseBobTicket && UtilEvent::bobTicketNum() > 0;
    AskRaid<NetRaidStartRaid>({static_cast<int16_t>(m_Item.rarity), static_cast<int16_t>(ticket)}, this, &Form::Called);
}
void Form::Called(bool success) {
    Gone = success ? onCallBoss : &RaidTopMenu::Reload;  // the fights have ended
    Close();
}
