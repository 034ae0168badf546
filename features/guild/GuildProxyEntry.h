#pragma once
#include "data/GameClock.h"
#include "data/messages/GameMessage.h"
#include "ui/Ask.h"

struct GuildProxyEntry {
    static constexpr const char* HEADER = "img_c_win_hd_02";
    static void Tell(int32_t message) {
        ShowQuestion({.text = ComMes(message), .buttons = eAsk::OK, .header = HEADER});
    }
};

// A guild may fight its next battle without its members' entry: tells that it does already, or asks and then sends it.
template <class T>
void AskProxyEntry(T* asker, bool entered, DateTime from, DateTime to, void (T::*send)()) {
    if (entered) return GuildProxyEntry::Tell(1516);
    Ask(
        [&](auto& dialog) {
            dialog.SetDispDialogButton2(
                eDialogSize::SIZE_M,
                ComMes(common_ProxyConfirm,
                       {DateTimeExtension::ToStringYYYYMMDDHHMM(from), DateTimeExtension::ToStringHHMM(to)}),
                ComMes(common_ProxyJoin), ComMes(common_ProxyCancel), {}, GuildProxyEntry::HEADER);
            dialog.SetBtnSe(GameUiDialogMain::eBtnType::BTN2_2, eSeSys::CANCEL);
            dialog.AndroidBackKeyBtn = eUiBtnType::Btn02;
        },
        asker,
        [asker, send](eUiBtnType answer) {
            if (answer == eUiBtnType::Btn01) (asker->*send)();
        });
}
